// A player of the real-time rooms without a game: a bare web socket that answers for itself.
#pragma once

#include "model/JsonFields.h"
#include "server/GameServer.h"
#include "tests/engine/TestServer.h"
#include "tests/server/CloudClient.h"

class RoomMember final : public WebSocket::Delegate {
public:
    // A new player, connected and known to the relay.
    RoomMember(const GameServer& server, CloudClient account, const std::string& name, const std::string& nickname,
               int area = 1)
        : cloud(std::move(account)), channel(server.getChannelHost()) {
        code = jsonText(cloud.enter(name, nickname, area), "code");
        connect();
        EXPECT_TRUE(hears("findPVPRoom"));
        EXPECT_TRUE(hears("pvpWarSuccess")) << "whoever is in no room may still show a battle";
        forget("masterLeftPVPRoom");
    }
    ~RoomMember() override { line.close(); }

    void connect() {
        line.init(*this, channel);
        EXPECT_TRUE(hears("ws-listening"));
        prove();
        EXPECT_TRUE(hears("reconnect"));
    }
    void cut() { line.close(); }
    // Who fights hears with it how the battle stands.
    void prove() { send("reconnect", {}, "1"); }

    void send(const std::string& funcname, const CloudClient::Fields& fields = {}, const char* functype = "2") {
        CloudClient::Fields all = {{"functype", functype}, {"funcname", funcname}};
        all.insert(all.end(), fields.begin(), fields.end());
        all.emplace_back("gameToken", cloud.gameToken);
        line.send(cloud.bodyOf(all));
    }
    void sendRaw(const std::string& text) { line.send(text); }

    // Waits for the next message of that name, also one that has come already, and takes it.
    bool hears(const std::string& funcname) {
        const bool came = stepUntil([&] { return hasHeard(funcname); });
        const auto message = std::ranges::find_if(inbox, [&](const auto& each) { return each.first == funcname; });
        if (message == inbox.end()) return false;
        heard = message->second;
        inbox.erase(message);
        return came;
    }
    // Whether such a message waits to be taken.
    bool hasHeard(const std::string& funcname) const {
        return std::ranges::any_of(inbox, [&](const auto& message) { return message.first == funcname; });
    }
    void forget(const std::string& funcname) {
        std::erase_if(inbox, [&](const auto& message) { return message.first == funcname; });
    }
    Json::Value ask(const std::string& funcname, const CloudClient::Fields& fields = {}) {
        send(funcname, fields);
        EXPECT_TRUE(hears(funcname)) << funcname;
        return heard;
    }

    void onMessage(WebSocket*, const WebSocket::Data& data) override {
        const std::string frame(data.bytes, static_cast<size_t>(data.len));
        const size_t id = frame.find('&'), payload = frame.find('&', id + 1), tail = frame.rfind('&');
        const Json::Value message = parseJson(frame.substr(payload + 1, tail - payload - 1));
        line.send(jsonText(message, "maId") + "&1");
        const std::string funcname = jsonText(message, "funcname");
        const Json::Value& shown = message["messageData"];
        if (jsonText(message, "functype") == "1" && shown.empty()) return; // an answer that says nothing
        inbox.emplace_back(jsonText(message, "functype") == "999" ? "refusal" : funcname, message["messageData"]);
        if (funcname == "battleClick" || funcname == "playVideo") battle.push_back(shown);
        if (!jsonMember(shown, "doActionCode").isNull()) acting = jsonText(shown, "doActionCode");
        const bool isVideo = !jsonMember(jsonMember(shown, "data"), "battleRecord").isNull() || funcname == "playVideo";
        if (isVideo || funcname == "startPvpBattle") {
            turnRuns = false;
            send("playVideoEnd");
        }
        if (funcname == "countdownTime" && jsonBool(shown, "playVideoEnd")) turnRuns = true;
    }

    std::string code;
    Json::Value heard;               // the last message that was waited for
    std::vector<Json::Value> battle; // all that it was shown of one
    std::string acting;              // the code of whose turn it is
    bool turnRuns = false;           // all have seen what was done before

private:
    CloudClient cloud;
    const std::string channel;
    WebSocket line;
    std::deque<std::pair<std::string, Json::Value>> inbox;
};

// What a plain player does next: he strikes whom he reaches, else walks towards the nearest enemy. click and field
// are as the relay tells them.
inline std::string nextTap(int side, const Json::Value& click, const Json::Value& field) {
    constexpr int kFirstCopy = 2989, kTeam = 5;
    const auto sideOf = [](const Json::Value& general) { return (jsonInt(general, "actorId") - kFirstCopy) / kTeam; };
    const auto cellOf = [](const Json::Value& general) {
        return Fmt("%d_%d", jsonInt(general, "pointX"), jsonInt(general, "pointY"));
    };
    enum { kFreeCommand = 1, kChoosingWay = 20 };
    const Json::Value& generals = jsonMember(field, "actorInfo");
    const int state = jsonInt(click, "battle_state", kFreeCommand);
    if (state == kFreeCommand) {
        for (const Json::Value& general : generals)
            if (sideOf(general) == side && jsonInt(general, "curHp") > 0 && !jsonInt(general, "actionFinished"))
                return cellOf(general);
        return "0_0_3";
    }
    for (const Json::Value& forecast : jsonMember(click, "mostGain"))
        for (const Json::Value& general : generals)
            if (general["actorId"] == forecast["actorId"] && sideOf(general) != side) return cellOf(general);
    std::pair<int, std::string> nearest{INT_MAX, "0_0_3"};
    if (state != kChoosingWay) return nearest.second;
    const Json::Value& own = jsonMember(click, "curDestination");
    for (const Json::Value& way : jsonMember(click, "movePoint"))
        for (const Json::Value& general : generals) {
            if (sideOf(general) == side || jsonInt(general, "curHp") < 1) continue;
            const int x = jsonInt(way, "x"), y = jsonInt(way, "y");
            if (x == jsonInt(own, "pointX") && y == jsonInt(own, "pointY")) continue;
            const int distance = std::abs(x - jsonInt(general, "pointX")) + std::abs(y - jsonInt(general, "pointY"));
            nearest = std::min(nearest, {distance, Fmt("%d_%d", x, y)});
        }
    return nearest.second;
}
