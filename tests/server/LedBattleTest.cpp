// The referee of a battle that people lead.
#include "core/JsonText.h"
#include "server/LineUps.h"
#include "server/RoomBattle.h"
#include "server/SamplePlayers.h"
#include "tests/server/LocalServer.h"
#include "tests/server/RoomMember.h"

namespace {

class LedBattle : public LocalServer {
protected:
    static Json::Value sideOf(const Json::Value& player) {
        return describeSide(player, {strongestGenerals(player, LineUp::kPlaces), 0}, "");
    }
    static Json::Value battle(int seed) {
        return battle(seed, sideOf(rivalRecord(10, 1, 0)), sideOf(rivalRecord(12, 1, 0)));
    }
    static Json::Value battle(int seed, const Json::Value& first, const Json::Value& second) {
        Json::Value battle;
        describeBattle(first, second, battle);
        battle["firstRandom"] = true;
        battle["warID"] = 50000;
        battle["seed"] = seed;
        return battle;
    }
    static Json::Value ask(RefereeProcess& referee, const char* command, const Json::Value& value,
                           std::array<bool, 2> people = {true, true}) {
        Json::Value question;
        question[command] = value;
        for (const bool isPerson : people) question["people"].append(isPerson);
        const std::optional<std::string> answer = referee.ask(jsonToText(question));
        return answer ? parseJson(*answer) : Json::Value();
    }
};

TEST_F(LedBattle, TwoPeopleFightToTheEndByTapsAloneAndTheSameTapsGiveTheSameBattle) {
    RefereeProcess referee(patientSettings()), other(patientSettings());
    Json::Value state = ask(referee, "battle", battle(7));
    ASSERT_EQ(ask(other, "battle", battle(7)), state);
    int taps = 0;
    std::set<int> sides;
    while (state.isObject() && !state.isMember("won") && ++taps < 2000) {
        const int side = state["side"].asInt();
        sides.insert(side);
        const std::string tap = nextTap(side, state["click"], state["field"]);
        state = ask(referee, "tap", tap);
        ASSERT_EQ(ask(other, "tap", tap), state) << tap;
    }
    EXPECT_TRUE(state["won"].isBool()) << "after " << taps << " taps";
    EXPECT_EQ(sides.size(), 2u);
}

// He may have left him to the computer since then, or let his time pass.
TEST_F(LedBattle, TheComputerGoesOnWhateverALeaderHasBegun) {
    RefereeProcess referee(patientSettings());
    Json::Value state = ask(referee, "battle", battle(7));
    for (int turn = 0; turn < 60 && !state.isMember("won"); ++turn) {
        const int side = state["side"].asInt();
        state["click"] = Json::Value();
        for (int taps = turn % 3; taps > 0 && (state["click"].isNull() || state["steps"].empty()); --taps)
            state = ask(referee, "tap", nextTap(side, state["click"], state["field"]));
        std::array<bool, 2> people = {true, true};
        people[static_cast<size_t>(side)] = turn % 2 == 0;
        state = ask(referee, "play", true, people);
        ASSERT_TRUE(state.isObject()) << "turn " << turn;
    }
}

TEST_F(LedBattle, WhoHasActedIsToldUntilTheRoundEnds) {
    RefereeProcess referee(patientSettings());
    Json::Value state = ask(referee, "battle", battle(7));
    for (const int side : {0, 1, 0}) {
        while (state["side"] != side) state = ask(referee, "play", true);
        std::set<int> acted;
        for (const Json::Value& general : state["field"]["actorInfo"])
            if (general["actionFinished"] == 1) acted.insert(general["actorId"].asInt());
        EXPECT_EQ(acted.size(), side == 0 ? 0u : LineUp::kPlaces);
    }
}

// A skill of his grants its caster two blows.
TEST_F(LedBattle, ALeaderIsShownTheBlowThatHeHasYetToAim) {
    enum { kLvBu = 25, kGuanYu = 2, kGrantsBlows = 106, kAiming = 8 };
    const Json::Value veteran = veteranRecord(1, 0);
    const auto alone = [&](int heroId) { return describeSide(veteran, {{heroId}, 0}, ""); };
    std::vector<Json::Value> told;
    RoomBattle room(patientSettings(), battle(7, alone(kLvBu), alone(kGuanYu)),
                    {RoomBattle::Leader{"first"}, RoomBattle::Leader{"second"}},
                    [&](const std::string& name, const Json::Value& message) {
                        if (name == "battleClick") told.push_back(message["data"]);
                    });
    long now = 1000;
    room.begin();
    while (room.isStarting()) std::this_thread::sleep_for(std::chrono::milliseconds(20));
    const auto tap = [&](const std::string& where) {
        constexpr int kMostVideos = 20;
        for (int i = 0; i < kMostVideos; ++i)
            for (const char* viewer : {"first", "second"}) room.videoEnded(viewer);
        room.pass(++now);
        const std::string leader = jsonText(room.describeNow("", 1, now), "doActionCode");
        told.clear();
        room.tap(leader, where);
        return told.empty() ? Json::Value() : told.back();
    };
    const auto field = [&] { return room.describeNow("", 1, now)["pvpData"]["pvpReconnect"]; };
    const auto side = [&] { return jsonText(room.describeNow("", 1, now), "doActionCode") == "first" ? 0 : 1; };

    Json::Value click;
    const auto mayStrike = [&] { return click["battle_state"] == kAiming && !click["mostGain"].empty(); };
    for (int taps = 0; taps < 100 && !(side() == 0 && mayStrike()); ++taps) {
        click["mostGain"] = Json::Value(); // they only walk
        click = tap(nextTap(side(), click, field()));
        if (click.isMember("battleRecord")) click = Json::Value();
    }
    ASSERT_TRUE(mayStrike());
    click = tap(Fmt("0_%d_1", kGrantsBlows));
    for (int blows = 0; blows < 2; ++blows) {
        ASSERT_TRUE(mayStrike()) << blows;
        EXPECT_GT(told.size(), 1u) << "after the steps";
        click = tap(nextTap(0, click, field()));
    }
    EXPECT_TRUE(click.isMember("battleRecord")) << "and no third";
}

} // namespace
