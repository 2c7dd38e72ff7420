// The referee of a battle that people lead.
#include "core/JsonText.h"
#include "server/LineUps.h"
#include "server/RefereeProcess.h"
#include "server/SamplePlayers.h"
#include "tests/server/LocalServer.h"
#include "tests/server/RoomMember.h"

namespace {

class LedBattle : public LocalServer {
protected:
    static Json::Value battle(int seed) {
        const auto side = [](int rival) {
            const Json::Value player = rivalRecord(rival, 1, 0);
            return describeSide(player, {strongestGenerals(player, LineUp::kPlaces), 0}, "");
        };
        Json::Value battle;
        describeBattle(side(10), side(12), battle);
        battle["firstRandom"] = true;
        battle["warID"] = 50000;
        battle["seed"] = seed;
        return battle;
    }
    static Json::Value ask(RefereeProcess& referee, const char* command, const Json::Value& value,
                           bool secondIsPerson) {
        Json::Value question;
        question[command] = value;
        question["people"].append(true);
        question["people"].append(secondIsPerson);
        const std::optional<std::string> answer = referee.ask(jsonToText(question));
        return answer ? parseJson(*answer) : Json::Value();
    }
    static RefereeProcess::Settings patient() {
        RefereeProcess::Settings settings = RefereeProcess::Settings::ofGame();
        settings.patience = std::chrono::minutes(3);
        return settings;
    }
};

TEST_F(LedBattle, TwoPeopleFightToTheEndByTapsAloneAndTheSameTapsGiveTheSameBattle) {
    RefereeProcess referee(patient()), other(patient());
    Json::Value state = ask(referee, "battle", battle(7), true);
    ASSERT_EQ(ask(other, "battle", battle(7), true), state);
    int taps = 0;
    std::set<int> sides;
    while (state.isObject() && !state.isMember("won") && ++taps < 2000) {
        const int side = state["side"].asInt();
        sides.insert(side);
        const std::string tap = nextTap(side, state["click"], state["field"]);
        state = ask(referee, "tap", tap, true);
        ASSERT_EQ(ask(other, "tap", tap, true), state) << tap;
    }
    EXPECT_TRUE(state["won"].isBool()) << "after " << taps << " taps";
    EXPECT_EQ(sides.size(), 2u);
}

} // namespace
