#include "server/Referee.h"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <sys/wait.h>

#include "model/JsonFields.h"
#include "server/Clock.h"
#include "server/LineUps.h"
#include "server/SamplePlayers.h"
#include "tests/server/LocalServer.h"

namespace {

const ServesFunction fight("fightForTest", [](ServerCall& call) {
    const auto sideOf = [&](const Json::Value& player) { return describeSide(player, defenceOf(player, "arena"), ""); };
    call.player["testFights"] = jsonInt(call.player, "testFights") + 1;
    const Json::Value attacker = sideOf(*call.world.findPlayer(rivalCode(jsonInt(call.fields, "rival"))));
    const Json::Value defender = sideOf(call.player);
    const std::optional<Fight> fight = letFight(call, attacker, defender, 50000);
    if (!fight) return Json::Value();
    Json::Value result;
    result["fights"] = call.player["testFights"];
    result["won"] = fight->won;
    result["fallen"] = static_cast<int>(fight->fallen.size());
    result["fallenDefenders"] = static_cast<int>(fight->fallenDefenders.size());
    result["defenders"] = defender["pos"].size();
    result["steps"] = fight->record["zdhf"].size();
    return result;
});

class RefereeTest : public LocalServer {
protected:
    void useReferee(const std::string& program, std::chrono::milliseconds patience) {
        options.referee =
            std::make_shared<RefereeProcess>(RefereeProcess::Settings{program, usual.gameFolder, patience});
        restart();
    }
    // In place of the real one.
    std::string program(const std::string& script) {
        const std::filesystem::path path = folder / "referee";
        std::ofstream(path) << "#!/bin/sh\n" << script;
        std::filesystem::permissions(path, std::filesystem::perms::owner_all);
        return path;
    }

    const RefereeProcess::Settings usual = patientSettings();
};

TEST_F(RefereeTest, DecidesAndIsStartedAnewWhenItHasDied) {
    // The first one dies over its first battle.
    useReferee(program("[ -e \"$0.died\" ] && exec '" + usual.program + "' \"$1\"\ntouch \"$0.died\"\nread battle\n"),
               usual.patience);
    CloudClient player = client();
    player.enter("player01", "刘玄德");
    const CloudClient::Fields strongest = {{"gameToken", player.gameToken}, {"rival", kRivals - 1}};
    const CloudClient::Reply refused = player.call("fightForTest", strongest);
    EXPECT_EQ(refused.status, 400) << refused.text;
    EXPECT_EQ(options.referee->getProcessId(), 0);

    const Json::Value result = player.call("fightForTest", strongest).result;
    EXPECT_EQ(result["fights"], 1) << "the refused one has left its mark";
    EXPECT_TRUE(result["won"].asBool());
    EXPECT_EQ(result["fallen"], 0);
    EXPECT_EQ(result["fallenDefenders"], result["defenders"]);
    EXPECT_GT(result["steps"].asInt(), 0);

    // One that has died since costs nobody a fight.
    const int former = options.referee->getProcessId();
    ::kill(former, SIGKILL);
    siginfo_t end;
    waitid(P_PID, static_cast<id_t>(former), &end, WEXITED | WNOWAIT);
    EXPECT_TRUE(player.call("fightForTest", strongest).result["won"].asBool());
    EXPECT_NE(options.referee->getProcessId(), former);
}

TEST_F(RefereeTest, OneThatFailsIsEndedAndOnlyTheFightRefused) {
    struct Case {
        const char* name;
        std::string program;
    };
    for (const Case& failing : {Case{"is missing", "/nowhere"}, {"takes too long", program("exec sleep 100\n")}}) {
        useReferee(failing.program, std::chrono::milliseconds(300));
        CloudClient player = client();
        player.enter("player01", "刘玄德");
        const CloudClient::Reply refused = player.call("fightForTest", {{"gameToken", player.gameToken}, {"rival", 0}});
        EXPECT_EQ(refused.status, 400) << failing.name << ": " << refused.text;
        EXPECT_EQ(options.referee->getProcessId(), 0) << failing.name;
        // Rivals would come for the defences.
        for (const bool isLater : {false, true}) {
            if (isLater) options.clock->advance(kDay);
            for (const char* ladder : {"arenaGetInfo", "getMyBloodInfo"})
                EXPECT_EQ(player.call(ladder, {{"gameToken", player.gameToken}}).status, 200) << failing.name;
        }
    }
}

} // namespace
