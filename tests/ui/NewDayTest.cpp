// The game stays open over midnight in China, from a Sunday to a Monday.
#include "ui/kit/NewDay.h"

#include "model/JsonFields.h"
#include "model/PassInfoTool.h"
#include "net/GetNetDateTool.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "screens/campaign/DailyElemLayer.h"
#include "screens/campaign/DailyInfoLayer.h"
#include "screens/campaign/WarSelectLayer.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"
#include "tests/ServerTest.h"

namespace {

constexpr int kStage = 101, kDailyMap = 11, kDailyStage = 1101;

// What a day and a week may have left in the record.
const ServesFunction spendDay("spendDayForNewDayTest", [](ServerCall& call) {
    const Json::Value counts = parseJson(R"({"dayGive": 1, "vipPrivilege": {"crusadeNum": 3},
        "todayPlayNumObj": {"101": {"num": 1}, "1101": {"num": 3}, "dailyBuyNum": {"1101": 1}},
        "weekPlayNumObj": {"2001": {"1": 2}, "60001": {"num": 1}, "receiveGoods": 60001, "expeditionType": 2001},
        "weekLimitGoodObj": {"5012": 2}, "weekLotteryCount": 30, "weekLotteryChestArr": [1],
        "heroEntryNumObj": {"1": 4}})");
    for (const std::string& name : counts.getMemberNames()) call.player[name] = counts[name];
    return Json::Value(Json::objectValue);
});

class NewDay : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        options.clock->advance(leftOf(kWeek, options.clock->now()) - kHour / 2);
        logInVeteran();
    }
    void poll() {
        NetPromptTool::getInstance()->StartSendNetData(0);
        untilAnswered();
        frames(2);
    }
    void passMidnight() {
        options.clock->advance(leftOf(kDay, options.clock->now()) + 1);
        poll();
    }
};

// The test's end compares all else with what a login brings.
TEST_F(NewDay, ReplacesTheCountsInTheGameAndOnItsScreens) {
    client().call("spendDayForNewDayTest", {{"gameToken", ServerTool::getInstance()->getGameToken()}});
    catchUp();
    openScreen(createRef<WarSelectLayer>(kStage));
    openScreen(createRef<DailyElemLayer>());
    openScreen(DailyInfoLayer::create(kDailyMap));
    const auto isStamped = [] { return find("spr_end", find(std::to_string(kStage)))->isVisible(); };
    const auto triesOnCard = [] { return find<Label>("numLab", find("elem1"))->getString(); };
    const auto tries = [] { return find<Text>("tex_cnt")->getString(); };
    poll();
    EXPECT_TRUE(isStamped());
    EXPECT_EQ(triesOnCard(), "今日可挑战1次");
    EXPECT_EQ(tries(), "1");

    passMidnight();
    EXPECT_FALSE(isStamped());
    EXPECT_EQ(triesOnCard(), "今日可挑战3次");
    EXPECT_EQ(tries(), "3");
    EXPECT_GT(PassInfoTool::getInstance()->getWarStarNumByWarId(kStage), 0) << "what he has won stays";
    EXPECT_EQ(history->playerInfo->getArmsChallengeTime(), startOfDay(options.clock->now()) + kDay);

    PassInfoTool::getInstance()->addDayWarData(kDailyStage, 1);
    poll();
    EXPECT_EQ(PassInfoTool::getInstance()->dayWarPassWarNum(kDailyStage), 1) << "only once a day";
    PassInfoTool::getInstance()->eraseDayWarData(kDailyStage);
}

TEST_F(NewDay, AScreenOfOneReplyIsAskedForAnewWhenItIsInFront) {
    GetNetDateTool* const requests = GetNetDateTool::getInstance();
    requests->sendPvpRequest(0);
    requests->SendDailyActiveNetRequest();
    until([this] { return opened("PvpMainLayer") && opened("DailyActiveLayer"); });
    const Weak<Node> arena(opened("PvpMainLayer")), tasks(opened("DailyActiveLayer"));
    const auto lower = [&] { return arena.get() == container->getChildren().front() ? arena : tasks; }();
    const auto upper = lower.get() == arena.get() ? tasks : arena;

    passMidnight();
    until([&] { return !upper.get(); });
    EXPECT_TRUE(lower.get());
    EXPECT_EQ(container->getChildrenCount(), 2);
    container->getChildren().back()->removeFromParent();
    until([&] { return !lower.get(); });
    EXPECT_EQ(container->getChildrenCount(), 1);
}

} // namespace
