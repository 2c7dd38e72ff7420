#include "model/JsonFields.h"
#include "server/FormOrder.h"
#include "server/Relay.h"
#include "server/ServerFunctions.h"
#include "tests/engine/TestServer.h"
#include "tests/server/LocalServer.h"
#include "tests/server/RoomMember.h"

namespace {

class ServerConnections : public LocalServer {};

TEST_F(ServerConnections, OutliveBadRequests) {
    CloudClient game = client();
    game.enter("machao01", "马孟起");
    const std::string post = "POST /1.1/functions/GameTimer HTTP/1.1\r\n";
    const std::tuple<const char*, std::string, int> requests[] = {
        {"no web client", "hello\r\n\r\n", 400},
        {"an endless head", post + "a: " + std::string(1 << 20, 'x'), 431},
        {"a huge body", post + "Content-Length: 99999999999\r\n\r\n", 413},
        {"no length", post + "Content-Length: -5\r\n\r\n", 400},
        {"two lengths", post + "Content-Length: 2\r\nContent-Length: 3\r\n\r\n{}", 400},
        {"pieces", post + "Transfer-Encoding: chunked\r\n\r\n0\r\n\r\n", 411},
        {"elsewhere", "GET /../../etc/passwd HTTP/1.1\r\n\r\n", 404},
    };
    for (const auto& [what, bytes, status] : requests) {
        CloudClient other = client();
        const int answered = other.send(bytes).status;
        EXPECT_TRUE(answered == status || (answered == 0 && bytes.size() > 65536)) << what << ": " << answered;
        EXPECT_EQ(game.call("GameTimer", {{"gameToken", game.gameToken}}).status, 200) << what;
    }
    // Requests that never end hold nobody up, nor do they keep the server from stopping.
    std::vector<std::unique_ptr<CloudClient>> halves;
    std::vector<std::thread> waiting;
    for (int i = 0; i < 20; ++i) {
        halves.push_back(std::make_unique<CloudClient>(server->getPort(), options));
        waiting.emplace_back(
            [&post, half = halves.back().get()] { half->send(post + "Content-Length: 10\r\n\r\nabc"); });
    }
    EXPECT_EQ(game.call("GameTimer", {{"gameToken", game.gameToken}}).status, 200);
    server.reset();
    for (std::thread& thread : waiting) thread.join();
}

TEST_F(ServerConnections, AnswerManyRequestsOfOneConnectionInTheirOrder) {
    CloudClient game = client();
    game.enter("jiangwei", "姜伯约");
    const std::string body = game.bodyOf({{"gameToken", game.gameToken}});
    const std::string request = "POST /1.1/functions/GameTimer HTTP/1.1\r\n" + game.headers() +
                                "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    EXPECT_EQ(game.send(request + "GET /none HTTP/1.1\r\n\r\n").status, 200);
    EXPECT_EQ(game.send("").status, 404);
}

// --- the message channel --------------------------------------------------

const ServesFunction shout("test_shout", [](ServerCall& call) {
    if (jsonText(call.fields, "text").empty()) return call.refuse("say something");
    tellPlayer(jsonText(call.fields, "to"), "test_heard", 0, call.fields["text"]);
    Json::Value result;
    result["said"] = call.fields["text"];
    return result;
});

TEST_F(ServerConnections, HangUpOnAPeerThatNeverReads) {
    CloudClient peer = client();
    ASSERT_EQ(peer.send("GET / HTTP/1.1\r\nSec-WebSocket-Key: a\r\n\r\n").status, 101);
    const std::string ping = std::string("\x89\xfd\0\0\0\0", 6) + std::string(125, 'x');
    std::string megabyte;
    while (megabyte.size() < 1 << 20) megabyte += ping;
    int taken = 0;
    while (taken < 100 && peer.write(megabyte)) ++taken;
    EXPECT_GE(taken, 4) << "the pings are in good form";
    EXPECT_LT(taken, 100);
    EXPECT_EQ(client().send("GET /none HTTP/1.1\r\n\r\n").status, 404);
}

struct Listener final : WebSocket::Delegate {
    void onMessage(WebSocket*, const WebSocket::Data& data) override {
        const std::string frame(data.bytes, static_cast<size_t>(data.len));
        frames.push_back(frame);
        const size_t id = frame.find('&'), payload = frame.find('&', id + 1), tail = frame.rfind('&');
        EXPECT_EQ(frame.substr(0, id), frame.substr(tail + 1));
        ids.push_back(frame.substr(id + 1, payload - id - 1));
        messages.push_back(parseJson(frame.substr(payload + 1, tail - payload - 1)));
        EXPECT_EQ(jsonText(messages.back(), "maId"), ids.back());
    }
    bool hasHeard(size_t count) {
        return stepUntil([&] { return messages.size() >= count; });
    }

    std::vector<std::string> frames, ids;
    std::vector<Json::Value> messages;
};

TEST_F(ServerConnections, CarryMessagesBetweenPlayers) {
    CloudClient game = client(), otherGame = client();
    const std::string code = jsonText(game.enter("sunquan1", "孙仲谋"), "code");
    otherGame.enter("zhouyu01", "周公瑾");
    Listener own, other;
    WebSocket line, otherLine;
    ASSERT_TRUE(line.init(own, server->getChannelHost()));
    ASSERT_TRUE(otherLine.init(other, server->getChannelHost()));
    ASSERT_TRUE(own.hasHeard(1) && other.hasHeard(1));
    EXPECT_EQ(jsonText(own.messages[0], "funcname"), "ws-listening");

    // Who has not proved himself hears nothing that is meant for a player.
    const auto say = [](CloudClient& from, const std::string& text, const std::string& to) {
        return from.bodyOf(
            {{"functype", "1"}, {"funcname", "test_shout"}, {"text", text}, {"to", to}, {"gameToken", from.gameToken}});
    };
    otherLine.send(say(otherGame, "too early", code));
    ASSERT_TRUE(other.hasHeard(2));
    EXPECT_EQ(jsonText(other.messages[1]["messageData"], "said"), "too early");
    line.send(game.bodyOf({{"functype", "1"}, {"funcname", "reconnect"}, {"gameToken", game.gameToken}}));
    ASSERT_TRUE(own.hasHeard(2));
    EXPECT_EQ(jsonText(own.messages[1], "funcname"), "reconnect");
    EXPECT_FALSE(jsonText(own.messages[1]["messageData"], "id").empty());
    ASSERT_TRUE(own.hasHeard(5)) << "he sits in no room, and no battle goes on";

    otherLine.send(say(otherGame, "火攻 & 水攻", code));
    ASSERT_TRUE(own.hasHeard(6));
    EXPECT_EQ(jsonText(own.messages[5], "funcname"), "test_heard");
    EXPECT_EQ(jsonText(own.messages[5], "functype"), "0");
    EXPECT_EQ(jsonText(own.messages[5], "messageData"), "火攻 & 水攻");

    line.send(own.ids[5] + "&0"); // arrived damaged: once more, then it is done with
    ASSERT_TRUE(own.hasHeard(7));
    EXPECT_EQ(own.frames[6], own.frames[5]);
    line.send(own.ids[5] + "&0");
    line.send("ws-ping");
    ASSERT_TRUE(own.hasHeard(8));
    EXPECT_EQ(jsonText(own.messages[7], "funcname"), "ws-pong");

    const std::string refused[] = {
        say(game, "", code),
        game.bodyOf({{"funcname", "test_shout"}, {"text", "x"}, {"gameToken", "guessed"}}),
        "{\"funcname\":\"test_shout\",\"text\":\"x\",\"gameToken\":\"" + game.gameToken + "\",\"validateCode\":\"0\"}",
    };
    for (const std::string& message : refused) {
        const size_t before = own.messages.size();
        line.send(message);
        ASSERT_TRUE(own.hasHeard(before + 1));
        EXPECT_EQ(jsonText(own.messages.back(), "functype"), "999") << message;
        EXPECT_FALSE(jsonText(own.messages.back()["messageData"], "result").empty());
    }

    // One of them had a token like that of a login that has ended elsewhere.
    const size_t before = own.messages.size(), answers = other.messages.size();
    otherLine.send(say(otherGame, "夜袭", code));
    ASSERT_TRUE(other.hasHeard(answers + 1));
    line.send("ws-ping");
    ASSERT_TRUE(own.hasHeard(before + 1));
    EXPECT_EQ(jsonText(own.messages[before], "funcname"), "ws-pong") << "he hears nothing more of the player";
}

TEST_F(ServerConnections, EndWithHalfARequestAndNotWithSilence) {
    options.halfRequestSeconds = 1;
    restart();
    RoomMember listener(*server, client(), "ganning1", "甘兴霸");
    CloudClient game = client();
    game.enter("zhouyu01", "周公瑾");
    EXPECT_EQ(client().send("POST /1.1/functions/GameTimer HTTP/1.1\r\n").status, 0);
    // The listener has been silent as long. Of so many messages one is about to leave whenever the server looks for
    // lines to end.
    const auto begin = std::chrono::steady_clock::now();
    while (std::chrono::steady_clock::now() - begin < std::chrono::milliseconds(2500))
        game.call("test_shout", {{"text", "百骑劫营"}, {"to", listener.code}, {"gameToken", game.gameToken}});
    listener.sendRaw("ws-ping");
    EXPECT_TRUE(listener.hears("ws-pong"));
}

} // namespace
