// The missions that a guild's members fulfil together.
#include "screens/guild/GuildMissionTableView.h"
#include "server/Clock.h"
#include "server/Guilds.h"
#include "tests/ServerTest.h"

namespace {

// To level 4.
const ServesFunction raise("test_raiseGuild", [](ServerCall& call) {
    addGuildExperience(*ownGuild(call), 9600);
    return Json::Value();
});

class GuildMissions : public ServerTest {
protected:
    Json::Value ask(const char* function) {
        Json::Value answer;
        ITools::getInstance()->call(function, NetForm::ofPlayer(), scene,
                                    [&](const Json::Value& result) { answer = result; });
        until([&] { return answer.isObject(); });
        return answer;
    }
    // How often the guild has paid him.
    int timesPaid() {
        const Json::Value mails = ask("getAllEmail")["allEmail"];
        return static_cast<int>(
            std::ranges::count_if(mails, [](const Json::Value& mail) { return mail["title"] == "军团任务"; }));
    }
};

TEST_F(GuildMissions, EachDayASmallGuildFinishesSomeAndPaysWhoeverHelped) {
    logInVeteran();
    changesOneSide(); // mails bring nothing until they are opened
    const long now = options.clock->now();
    options.clock->advance(startOfDay(now) + kDay - 60 - now);
    for (int day = 0; day < 3; ++day) {
        const Json::Value told = ask("getGuildMission");
        int finished = 0, helped = 0;
        for (const std::string& no : told["missions"].getMemberNames()) {
            int done = 0;
            bool isHelper = false;
            for (const Json::Value& share : told["userMissionOps"]) {
                if (share["no"] != no) continue;
                done += share["num"].asInt();
                isHelper |= share["nickName"] == history->playerInfo->getName();
            }
            if (done < guildMissionTarget(std::stoi(no), told["missions"][no].asInt(), 3)) continue;
            ++finished;
            helped += isHelper;
        }
        EXPECT_GT(finished, 0) << day;
        if (day == 0) {
            EXPECT_GT(helped, 0);
            EXPECT_EQ(timesPaid(), helped);
            ask("getGuildMission");
            EXPECT_EQ(timesPaid(), helped) << "once";
        }
        options.clock->advance(kDay);
    }
}

TEST_F(GuildMissions, AskWhatTheyAskedWhenTheDayBegan) {
    logInVeteran();
    changesOneSide(); // mails bring nothing until they are opened
    const auto look = [this](const char* name, int level) {
        openScreen(GuildMissionTableView::create(level));
        untilAnswered();
        frames(2);
        picture(name);
        const auto* board = dynamic_cast<GuildMissionTableView*>(opened("GuildMissionTableView"));
        const int dayLevel = board->getGuildLevel();
        close("GuildMissionTableView");
        return dayLevel;
    };
    EXPECT_EQ(look("guild_missions", 3), 3);
    ask("test_raiseGuild");
    EXPECT_EQ(look("guild_missions_risen", 4), 3);
    options.clock->advance(kDay);
    EXPECT_EQ(look("guild_missions_next_day", 4), 4);
}

TEST_F(GuildMissions, ASharesTextNeverPassesTheWhole) {
    const struct {
        int done, no, perMember;
        const char* text;
    } cases[] = {
        {14, 2, 5, "40.0%"}, {3, 1, 8, "37.5%"}, {8, 1, 8, "100.0%"}, {900, 2, 5, "100.0%"}, {0, 1, 0, "0.0%"}};
    vxData->ChessInitData();
    for (const auto& test : cases) // a guild of level 3 has 7 members
        EXPECT_EQ(missionShareText(test.done, guildMissionTarget(test.no, test.perMember, 3)), test.text);
}

} // namespace
