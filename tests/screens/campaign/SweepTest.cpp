#include "tests/screens/campaign/CampaignTest.h"

#include "net/NetPromptTool.h"
#include "screens/campaign/Garrisons.h"
#include "screens/campaign/MainQuestSweepLayer.h"
#include "screens/campaign/SweepAllPromptLayer.h"
#include "screens/campaign/Sweeps.h"
#include "server/Clock.h"
#include "server/FormOrder.h"
#include "server/ServerFunctions.h"
#include "ui/kit/Countdown.h"

namespace {

const FormOrder amendForm("amendForSweepTest", "gameToken");
// Puts the members of "record" into the player's.
const ServesFunction amend("amendForSweepTest", [](ServerCall& call) {
    const Json::Value& record = call.fields["record"];
    for (const std::string& name : record.getMemberNames()) call.player[name] = record[name];
    return Json::Value(Json::objectValue);
});

class Sweeping : public CampaignTest {
protected:
    // Past the screens; whether the server did it.
    bool ask(const char* function, const NetForm& form, Json::Value* result = nullptr) {
        changesOneSide();
        std::optional<bool> done;
        const auto answered = [&](const Json::Value& told) {
            if (result) *result = told;
            done = true;
        };
        ITools::getInstance()->call(function, form, scene, answered, {.onFailure = [&] { done = false; }});
        until([&] { return done.has_value(); });
        return done.value_or(false);
    }
    static NetForm ofWar(int warId) { return NetForm::ofPlayer().add("warID", warId); }
    void logInWith(const std::string& record) {
        ASSERT_TRUE(ask("amendForSweepTest", NetForm::ofPlayer().add("record", record, kRawJson | kBodyOnly)));
        logInVeteran();
    }
    bool station(const char* mapId, const std::string& heroIds) {
        return ask("AddGarrison", NetForm::ofPlayer().add("mapID", mapId).add("heroID", heroIds));
    }
    std::string textOf(const char* name) const { return static_cast<Label*>(find(name))->getString(); }
    void confirm() { tapOn("sure", opened("SweepPromptLayer")); }
    void pick(int heroId) { tapOn("actor", find(Fmt("candidate%d", heroId))); }
};

TEST_F(Sweeping, OneStageAndThenAChapterSpendTheFreeSweepsAndThenTickets) {
    const int free = freeSweepsLeft(), tickets = history->getConsumeNum(kSweepTicket), silver = history->getMoney();
    const int level = history->getMasterLv();
    logInWith(Fmt(R"({"vipPrivilege": {"crusadeNum": %d}, "EXP": 500000})", free - 5));
    openCampaign(101);
    tapOn("102");
    tapOn("sweepBtn");
    confirm();
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    EXPECT_EQ(freeSweepsLeft(), 4);
    EXPECT_GT(history->getMasterLv(), level) << "the first gain settles the experience that he holds";

    tapOn("btn_sd");
    ASSERT_TRUE(until([&] { return opened("MainQuestSweepLayer"); }));
    tapOn("saodang");
    confirm();
    EXPECT_TRUE(says(LL("myktzdgk"))) << "nothing is ticked";
    tapOn("chooseAllItem");
    tapOn("saodang");
    confirm();
    ASSERT_TRUE(until([&] { return opened("TakeGoodsLayer"); }));
    EXPECT_FALSE(opened("MainQuestSweepLayer"));
    seconds(1);
    picture("sweep-results");
    close("TakeGoodsLayer");
    close("WarSelectLayer");

    const int earned = history->getMoney();
    EXPECT_GT(earned, silver);
    for (const char* when : {"as booked", "after the next login"}) {
        SCOPED_TRACE(when);
        EXPECT_EQ(progress->mapDayWarPassWarNum(1), 6) << "all but the two that lack stars";
        EXPECT_EQ(freeSweepsLeft(), 0);
        EXPECT_EQ(history->getConsumeNum(kSweepTicket), tickets - 1);
        EXPECT_EQ(history->getMoney(), earned);
        logInVeteran();
    }
    options.clock->advance(kDay);
    logInVeteran();
    EXPECT_EQ(freeSweepsLeft(), free);
}

TEST_F(Sweeping, ADayBeginsWithAllFreeSweepsBeforeThePollTellsOfIt) {
    const int free = freeSweepsLeft();
    options.clock->advance(leftOf(kDay, options.clock->now()) - 3);
    logInWith(Fmt(R"({"vipPrivilege": {"crusadeNum": %d}})", free));
    ASSERT_TRUE(until([free] { return freeSweepsLeft() == free; }));
    openCampaign(101);
    for (const char* stage : {"101", "102"}) {
        tapOn(stage);
        tapOn("sweepBtn");
        confirm();
        ASSERT_TRUE(close("TakeGoodsLayer", true));
    }
    EXPECT_EQ(freeSweepsLeft(), free - 2);
    NetPromptTool::getInstance()->StartSendNetData(0);
    untilAnswered();
    EXPECT_EQ(freeSweepsLeft(), free - 2);
}

TEST_F(Sweeping, WithoutSweepsThePromptStays) {
    changesOneSide();
    history->setVipSweepWarNum(freeSweepsLeft());
    history->consumableCounts[kSweepTicket] = 0;
    openCampaign(101);
    tapOn("101");
    tapOn("sweepBtn");
    confirm();
    EXPECT_TRUE(says(LL("taofajuanbuzu")));
    EXPECT_TRUE(opened("SweepPromptLayer"));
}

TEST_F(Sweeping, TheServerSweepsOnlyThreeStarsOnceADay) {
    Json::Value result;
    ASSERT_TRUE(ask("batchSweepWar", NetForm::ofPlayer().add("warIDs", "[103,108,103,7,101]", kRawJson), &result));
    EXPECT_EQ(result["warIDs"], parseJson("[103,101]"));
    for (const int warId : {101, 107, 501, 0}) EXPECT_FALSE(ask("sweepWar", ofWar(warId))) << warId;
}

TEST_F(Sweeping, AQueueIsCountedDownInTheOrderOfItsTimes) {
    changesOneSide();
    openScreen(MainQuestSweepLayer::create(parseJson(R"({"waitWarIDs": {"curTime": 1000, "data": {
        "101": {"resultTime": 3726000, "status": 0, "count": 1}, "501": {"resultTime": 3000, "status": 0}}}})"),
                                           nullptr, kNormalTab));
    EXPECT_EQ(textOf("timeLab"), "01:02:05");
    EXPECT_EQ(textOf("nameLab"), stageNameWithMap(501));
    EXPECT_TRUE(progress->dayWarIsPassWar(501));
    EXPECT_FALSE(progress->dayWarIsPassWar(101));
    seconds(3.5f);
    EXPECT_EQ(textOf("warTimeLab"), "01:02:02");
    EXPECT_EQ(textOf("nameLab"), stageNameWithMap(101));
}

TEST_F(Sweeping, AWaitingStageIsCollectedWhenItsTimeIsOver) {
    ASSERT_TRUE(ask("holdOnStart", ofWar(101)));
    options.clock->advance(kHour);
    openCampaign(101);
    tapOn("btn_sd");
    ASSERT_TRUE(until([&] { return isShown("reSaoDang"); }));
    tapOn("reSaoDang");
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    EXPECT_TRUE(isShown("saodang"));
    EXPECT_EQ(progress->dayWarPassWarNum(101), 1);
    EXPECT_FALSE(ask("holdOnEnd", ofWar(101))) << "paid already";
    ASSERT_TRUE(ask("holdOnStart", ofWar(102)));
    EXPECT_FALSE(ask("holdOnEnd", ofWar(102))) << "too early";
    options.clock->advance(-kWeek);
    Json::Value queue;
    ASSERT_TRUE(ask("getWaitWarIDsData", NetForm::ofPlayer(), &queue));
    queue = queue["waitWarIDs"];
    EXPECT_LE(queue["data"]["102"]["resultTime"].asInt64(), queue["curTime"].asInt64() + kHour * 1000)
        << "it waits for no date to come again";
    logInWith(R"({"warStar": {"1101": 3}})");
    EXPECT_FALSE(ask("holdOnStart", ofWar(1101))) << "it would be done at once";
    EXPECT_TRUE(ask("sweepWar", ofWar(1101)));
}

TEST_F(Sweeping, HangingUpSweepsStageAfterStageForNothing) {
    logInWith(
        R"({"warStar": {"301": 3, "302": 3, "303": 2}, "todayPlayNumObj": {},
            "firstKillArr": [101,102,103,104,105,106,107,108,301,302]})");
    const int each = vxData->m_mPressTime[3] * vxData->m_mVipPressTime[history->playerInfo->getVIP()] / 100;
    ASSERT_GT(each, 10);
    const int sweeps = sweepsLeft();
    auto* dialog = SweepAllPromptLayer::create(nullptr);
    openScreen(dialog);
    frames();
    tapOn("chooseAll");
    EXPECT_TRUE(says(hoursText(2 * each)));
    tapOn("guaji");
    const auto isCounting = [each](Node* node) {
        const auto* label = dynamic_cast<Label*>(node);
        return label && label->getString().find(Fmt(":%02d(", (each - 1) % 60)) != std::string::npos;
    };
    for (const int warId : {301, 302}) {
        // The server's clock moves only once it has heard of the start.
        ASSERT_TRUE(until([&] { return findIf(dialog, isCounting); }));
        if (warId == 302) picture("sweep-hang-up");
        options.clock->advance(each);
        dialog->update(static_cast<float>(each));
        ASSERT_TRUE(until([&] { return says(stageNameWithMap(warId)); }));
    }
    EXPECT_TRUE(isShown("guaji"));
    logInVeteran();
    EXPECT_EQ(progress->mapDayWarPassWarNum(3), 2);
    EXPECT_EQ(sweepsLeft(), sweeps);
}

TEST_F(Sweeping, AHangUpThatIsStoppedLeavesItsStageWaiting) {
    logInWith(R"({"warStar": {"301": 3}, "todayPlayNumObj": {}, "firstKillArr": [101,102,103,104,105,106,107,108,301]})");
    openScreen(SweepAllPromptLayer::create(nullptr));
    frames();
    tapOn("chooseAll");
    tapOn("guaji");
    untilAnswered();
    tapOn("quxiaoguaji");
    ASSERT_TRUE(close("SweepAllPromptLayer"));
    EXPECT_TRUE(progress->dayWarIsPassWar(301)) << "as the next login will tell";
}

using Garrisoning = Sweeping;

TEST_F(Garrisoning, PickedGeneralsStayAndRaiseTheLevy) {
    const std::vector<int> heroes = garrisonCandidates(1);
    openCampaign(101);
    tapOn("station0");
    seconds(0.5f);
    for (const int i : {1, 0, 2, 3}) pick(heroes[i]);
    EXPECT_TRUE(says(LL("zhuzhaguoduo")));
    pick(heroes[1]);
    EXPECT_TRUE(says("2", find(Fmt("candidate%d", heroes[2])))) << "he moves up";
    pick(heroes[8]);
    picture("garrison-picker");
    tapOn("btn_confirm");
    ASSERT_TRUE(until([&] { return !opened("ActorStationSelectLayer"); }));
    EXPECT_TRUE(isShown("face", find("station2")));
    picture("garrison-row");
    close("WarSelectLayer");

    logInVeteran();
    EXPECT_EQ(history->playerInfo->stationActors[1], (std::vector{heroes[0], heroes[2], heroes[8]}));
    EXPECT_EQ(garrisonCandidates(1)[2], heroes[8]);
    EXPECT_EQ(garrisonCandidates(5).size(), heroes.size() - 3);

    Json::Value levy;
    ASSERT_TRUE(ask("Harvest", NetForm::ofPlayer()));
    options.clock->advance(10 * kHour);
    ASSERT_TRUE(ask("Harvest", NetForm::ofPlayer(), &levy));
    const int silver = jsonInt(levy["goods"][0], "count");
    EXPECT_GT(silver, 10 * progress->getSilverOrigin() * 101 / 100);
    EXPECT_NEAR(silver, 10 * progress->getSilverCoinProduceNum(), 20) << "as the city says it";
}

TEST_F(Garrisoning, NeedsAClearedChapterAndFreeGeneralsOfHisOwn) {
    openCampaign(501);
    EXPECT_TRUE(says(LL("wujiangzhuzha")));
    tapOn("station0");
    EXPECT_TRUE(says(LL("bunengzhuzha")));
    EXPECT_FALSE(opened("ActorStationSelectLayer"));

    EXPECT_TRUE(station("1", "[1,2]"));
    EXPECT_FALSE(station("5", "[3]"));
    for (const char* heroIds : {"[1,1]", "[1,2,3,4]", "[9999]", "[1.5]", "7"})
        EXPECT_FALSE(station("1", heroIds)) << heroIds;
}

} // namespace
