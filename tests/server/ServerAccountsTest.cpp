#include "model/JsonFields.h"
#include "server/Roles.h"
#include "server/Secrets.h"
#include "tests/server/LocalServer.h"

#include <csignal>
#include <fstream>
#include <sys/wait.h>

namespace {

namespace fs = std::filesystem;

class ServerAccounts : public LocalServer {
protected:
    using Fields = CloudClient::Fields;
    using Reply = CloudClient::Reply;

    static Fields login(const std::string& name, const std::string& password, int kind = 1) {
        return {{"kind", kind}, {"name", name}, {"password", password}, {"sign", ""}, {"clientInfo", "{\"a\":1}"},
                {"session", ""}};
    }
    static Fields info(const std::string& objId, int area = 1) {
        return {{"objID", objId}, {"deviceType", "android"}, {"serverID", area}};
    }
    static Json::Value coded(const std::string& text) { return base64Encode(text); }

    // As the client does it with the text as it stands.
    void expectGenuine(const Reply& reply) {
        const size_t mark = reply.text.find("\"validate\":");
        ASSERT_TRUE(reply.text.starts_with("{\"result\":")) << reply.text;
        ASSERT_NE(mark, std::string::npos) << reply.text;
        EXPECT_EQ(jsonText(reply.result, "validate"), md5Hex(options.salt + reply.text.substr(10, mark - 11) + "}"));
    }
};

TEST_F(ServerAccounts, TakeAPlayerFromHisRegistrationIntoTheGame) {
    CloudClient game = client();
    const Reply registered = game.call("userRegister", login("liubei01", "taoyuan1", 0));
    expectGenuine(registered);
    const std::string objId = jsonText(registered.result, "objID");
    EXPECT_EQ(registered.result["areaList"].size(), 3u);
    EXPECT_FALSE(jsonBool(registered.result, "isReferCardid")) << "he has yet to prove his name";

    const Reply again = game.call("userLogin", login("liubei01", "taoyuan1"));
    EXPECT_EQ(jsonText(again.result, "objID"), objId);
    const Fields mark = {{"markCode", jsonText(again.result, "markCode")}};
    EXPECT_EQ(jsonInt(game.call("getPlayerInfo", info(objId), mark).result, "t"), 2);

    Fields role = info(objId);
    role.insert(role.begin() + 1, {"nickname", "刘玄德"});
    role.push_back({"channelType", "test"});
    const Reply made = game.call("playerInit", role, mark);
    expectGenuine(made);
    EXPECT_EQ(made.result["heroes"].size(), 3u);
    EXPECT_GT(jsonInt(made.result, "silver"), 0);
    EXPECT_TRUE(made.result["newPlayer"].isObject());

    const Reply entered = game.call("getPlayerInfo", info(objId), mark);
    EXPECT_EQ(jsonInt(entered.result, "t"), 1);
    EXPECT_EQ(jsonText(entered.result, "nickname"), "刘玄德");
    EXPECT_EQ(jsonInt(game.call("getPlayerInfo", info(objId, 2), mark).result, "t"), 2) << "a role lives on one server";

    const std::string token = jsonText(entered.result, "gametoken");
    expectGenuine(game.call("GameTimer", {{"gameToken", token}}));
    expectGenuine(game.call("getPopupGift", {{"gameToken", token}}));
    EXPECT_EQ(game.call("GameTimer", {{"gameToken", jsonText(made.result, "gametoken")}}).status, 401)
        << "a later login ends it";
}

TEST_F(ServerAccounts, RefuseWhatIsWrong) {
    CloudClient game = client();
    const Json::Value player = game.enter("zhangfei", "张翼德");
    const std::string objId = jsonText(game.call("userLogin", login("zhangfei", "secret1")).result, "objID");

    const std::pair<const char*, Fields> logins[] = {
        {"userLogin", login("zhangfei", "secret2")},        {"userLogin", login("nobody01", "secret1")},
        {"userRegister", login("zhangfei", "other123", 0)}, {"userRegister", login("short", "secret1", 0)},
        {"userRegister", login("guanyu01", "12345", 0)},    {"userLogin", login("HuaWei", "12345", 7)},
    };
    for (const auto& [function, fields] : logins) {
        const Reply reply = game.call(function, fields);
        EXPECT_EQ(jsonInt(reply.body, "code"), -1) << fields[1].second << fields[2].second;
        EXPECT_FALSE(jsonText(reply.body, "msg").empty());
    }

    const Fields timer = {{"gameToken", game.gameToken}};
    const std::string body = game.bodyOf(timer);
    const std::string sign = "X-LC-Sign: " + md5Hex("1" + options.keys.begin()->second);
    const std::string id = "X-LC-Id: " + options.keys.begin()->first + "\r\n";
    EXPECT_EQ(game.post("GameTimer", body, id + sign + ",1\r\n").status, 200);
    std::string forged = body;
    forged[forged.size() - 3] = forged[forged.size() - 3] == '0' ? '1' : '0';
    const std::tuple<const char*, std::string, std::string> calls[] = {
        {"another time than was signed", id + sign + ",2\r\n", body},
        {"no signature", id, body},
        {"an unknown application", "X-LC-Id: other\r\n" + sign + ",1\r\n", body},
        {"a changed check value", game.headers(), forged},
        {"a changed field", game.headers(), "{\"more\":1," + body.substr(1)},
        {"no JSON", game.headers(), "{\"gameToken\":"},
        {"endless nesting", game.headers(), std::string(100000, '[')},
        {"a guessed token", game.headers(), game.bodyOf({{"gameToken", "0123456789abcdef0123456789abcdef"}})},
        {"no token", game.headers(), game.bodyOf({})},
    };
    for (const auto& [what, headers, text] : calls) {
        const Reply reply = game.post("GameTimer", text, headers);
        EXPECT_GE(reply.status, 400) << what;
        EXPECT_EQ(jsonInt(reply.body, "code"), 666) << what;
        EXPECT_FALSE(jsonText(reply.body, "error").empty()) << what;
    }
    EXPECT_EQ(game.call("getPlayerInfo", info(objId)).body["code"], -1) << "the object id alone proves nobody";
}

TEST_F(ServerAccounts, GiveNobodyANameThatOthersCannotRead) {
    constexpr size_t kLongest = 15;
    for (const char* name : {"刘玄德", "Liu_Bei", "刘·玄德"}) EXPECT_TRUE(isProperName(name, 2, kLongest)) << name;
    for (const char* name : {"刘", "刘玄德关云长", "刘 玄德", "刘\n玄德", "　　", "刘玄德\u200B", "刘玄德\u202E",
                             "刘\xE7\x8E", "刘\xC0\x80", "😀😀", "\u2F54星", "\uF9C4玄德"})
        EXPECT_FALSE(isProperName(name, 4, kLongest)) << name;
    EXPECT_TRUE(isOneLine("先占树林，别急着冲！ 😀"));
    for (const char* comment : {"先占\n树林", "先占\u2028树林", "先占\u202E树林"}) EXPECT_FALSE(isOneLine(comment));
}

TEST_F(ServerAccounts, ProveAPhoneByItsCode) {
    CloudClient game = client();
    game.enter("zhaoyun1", "赵子龙");
    const auto request = [](const std::string& password, int type, const std::string& phone) {
        return Fields{{"username", coded("zhaoyun1")},
                      {"password", coded(password)},
                      {"type", type},
                      {"mobilePhoneNumber", coded(phone)}};
    };
    const std::string phone = "13800000001";
    EXPECT_EQ(game.call("userBindingPhone", request("secret1", 0, phone)).status, 400) << "nobody sends codes";
    options.development = true;
    restart();
    game = client();
    const auto askCode = [&](const char* function, const std::string& password) {
        EXPECT_TRUE(jsonBool(game.call(function, request(password, 0, phone)).result, "isOk"));
        return lastLine().substr(lastLine().size() - 6);
    };

    const std::string code = askCode("userBindingPhone", "secret1");
    EXPECT_EQ(game.call("userBindingPhone", request("secret1", 1, phone), {{"smsCode", code + "0"}}).status, 400);
    EXPECT_TRUE(
        jsonBool(game.call("userBindingPhone", request("secret1", 1, phone), {{"smsCode", code}}).result, "isOk"));

    const std::string second = askCode("userPasswordChange", "");
    EXPECT_EQ(game.call("userPasswordChange", request("changed1", 1, phone), {{"smsCode", ""}}).status, 400);
    EXPECT_TRUE(
        jsonBool(game.call("userPasswordChange", request("changed1", 1, phone), {{"smsCode", second}}).result, "isOk"));
    EXPECT_EQ(game.call("userPasswordChange", request("changed2", 1, phone), {{"smsCode", second}}).status, 400)
        << "a code is good once";
    EXPECT_EQ(jsonInt(game.call("userLogin", login("zhaoyun1", "secret1")).body, "code"), -1);
    EXPECT_EQ(jsonText(game.call("userLogin", login("zhaoyun1", "changed1")).result, "mobilePhoneNumber"), phone);
}

TEST_F(ServerAccounts, GoWithAllTheirRoles) {
    CloudClient game = client();
    game.enter("caocao01", "曹孟德");
    const auto page = [&](const std::string& form) {
        return game
            .send("POST /userLogout HTTP/1.1\r\nContent-Length: " + std::to_string(form.size()) + "\r\n\r\n" + form)
            .text;
    };
    EXPECT_EQ(page("username=caocao01&password=wrong").find("账号已注销"), std::string::npos);
    EXPECT_EQ(game.call("GameTimer", {{"gameToken", game.gameToken}}).status, 200);
    EXPECT_NE(page("username=caocao01&password=secret%31").find("账号已注销"), std::string::npos);
    EXPECT_EQ(game.call("GameTimer", {{"gameToken", game.gameToken}}).status, 401);
    restart();
    EXPECT_EQ(jsonInt(client().call("userLogin", login("caocao01", "secret1")).body, "code"), -1);
}

// Two games on one machine: what the second would write is older than the first one's.
TEST_F(ServerAccounts, BelongToOneServerAtATime) {
    CloudClient game = client();
    game.enter("dianwei1", "典恶来");
    const GameServer second(options);
    const auto logInThere = [&] {
        return CloudClient(second.getPort(), options).call("userLogin", login("dianwei1", "secret1"));
    };
    EXPECT_NE(jsonText(logInThere().body, "error").find("另一个窗口"), std::string::npos);
    EXPECT_EQ(game.call("GameTimer", {{"gameToken", game.gameToken}}).status, 200);
    server.reset();
    EXPECT_EQ(logInThere().status, 200) << "the other window is closed";
}

TEST_F(ServerAccounts, TellWhyNobodyComesIn) {
    const auto reasonFor = [&](const char* name) {
        const Json::Value reply = client().call("userLogin", login(name, "secret1")).body;
        return jsonText(reply, "error") + jsonText(reply, "msg");
    };
    client().enter("dianwei1", "典恶来");
    client().enter("caocao01", "曹孟德");
    server.reset();
    const std::string file = accountFile("dianwei1");
    fs::rename(file, file + ".whole");
    std::ofstream(file) << "{\"name\": \"dianw";
    restart();
    EXPECT_NE(reasonFor("dianwei1").find("已损坏"), std::string::npos);
    EXPECT_EQ(reasonFor("caocao01"), "");
    fs::rename(file + ".whole", file);
    EXPECT_EQ(reasonFor("dianwei1"), "") << "mended while the server runs";

    server.reset();
    {
        std::ofstream(inStore("journal")) << "{}";
        const Unreadable journal(inStore("journal"));
        restart();
        EXPECT_NE(reasonFor("caocao01").find("权限"), std::string::npos);
        EXPECT_NE(reasonFor("nobody01").find("权限"), std::string::npos);
    }
    EXPECT_EQ(reasonFor("caocao01"), "");
}

const ServesFunction note("test_note", [](ServerCall& call) {
    call.player["notes"].append(call.fields["round"]);
    return Json::Value();
});

// The server dies in the middle of its work; whatever it answered is there afterwards.
TEST_F(ServerAccounts, OutliveAServerThatIsKilled) {
    CloudClient game = client();
    game.enter("huatuo01", "华元化");
    std::string token = game.gameToken;
    for (int round = 0; round < 3; ++round) {
        server.reset();
        int ports[2];
        ASSERT_EQ(pipe(ports), 0);
        const pid_t child = fork();
        if (child == 0) {
            GameServer own(options);
            const int port = own.getPort();
            if (write(ports[1], &port, sizeof port) != sizeof port) _exit(1);
            while (true) pause();
        }
        int port = 0;
        ASSERT_EQ(read(ports[0], &port, sizeof port), ssize_t{sizeof port});
        CloudClient mortal(port, options);
        int answered = 0;
        const auto writesNext = [&] {
            return mortal.call("test_note", {{"gameToken", token}, {"round", round}}).status == 200 && ++answered > 0;
        };
        EXPECT_TRUE(writesNext());
        std::thread killer([child, round] {
            std::this_thread::sleep_for(std::chrono::milliseconds(30 + 17 * round));
            kill(child, SIGKILL);
        });
        while (writesNext()) {
        }
        killer.join();
        waitpid(child, nullptr, 0);
        close(ports[0]);
        close(ports[1]);

        restart();
        game = client();
        const Json::Value record = game.call("userLogin", login("huatuo01", "secret1")).result;
        const Json::Value player =
            game.call("getPlayerInfo", info(jsonText(record, "objID")), {{"markCode", record["markCode"]}}).result;
        token = jsonText(player, "gametoken");
        const auto kept = std::ranges::count(player["notes"], Json::Value(round));
        EXPECT_TRUE(kept == answered || kept == answered + 1) << kept << " of " << answered;
    }
    for (const std::string& file : FileUtils::getInstance()->listFiles(options.store)) {
        std::ostringstream text;
        text << std::ifstream(options.store + "/" + file).rdbuf();
        for (const char* secret : {"secret1", token.c_str()}) EXPECT_EQ(text.str().find(secret), std::string::npos);
    }
}

} // namespace
