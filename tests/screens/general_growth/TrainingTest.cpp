// The training grounds, and the box that shows a general.
#include "net/GetNetDateTool.h"
#include "screens/general_growth/ActorElem.h"
#include "screens/general_growth/TrainingMainLayer.h"
#include "server/Clock.h"
#include "tests/ServerTest.h"
#include "ui/kit/Buttons.h"
#include "ui/kit/Pictures.h"

namespace {

constexpr int kTrainingToken = 5037;

TEST(QuickFinish, CostsAGoldForThreePointsThatTheLevelNeeds) {
    const struct {
        int minutesLeft, expLeft, price;
    } cases[] = {{10, 100, 4}, {9, 100, 3}, {0, 100, 0}, {1440, 100, 34}, {-10, 100, 0}, {60, -5, 0}};
    for (const auto& [minutesLeft, expLeft, price] : cases)
        EXPECT_EQ(quickFinishPrice(pointsToBuy(minutesLeft, expLeft)), price) << minutesLeft << " " << expLeft;
}

class TrainingGrounds : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }

    void enter() {
        close("TrainingMainLayer");
        GetNetDateTool::getInstance()->sendTrainingRequest();
        ASSERT_TRUE(untilAnswered());
    }
    void confirm(const char* button) {
        tapOn(button);
        ASSERT_TRUE(untilAnswered());
    }
    void start(int row) {
        tapOn("trainMenu");
        auto* types = dynamic_cast<ListLayer*>(opened("TrainingLayerTableView"));
        ASSERT_TRUE(types);
        tap(types->cellOf(row)->convertToWorldSpace({250, 32}));
        tapOn("menuSp");
        confirm("sure");
    }
    std::string shown(const char* name) { return find<Label>(name)->getString(); }
    // The percentages on power, intelligence and defence.
    static std::array<int, 3> percentsOf(int heroId) {
        const auto& percents = history->actorMap[heroId - 1]->effectPercent;
        return {percents[0], percents[1], percents[2]};
    }
};

TEST_F(TrainingGrounds, WaitingRaisesTheLevelAndTheGeneralsOfItsClasses) {
    constexpr int kRider = 2, kAdviser = 5;
    const auto rider = percentsOf(kRider), adviser = percentsOf(kAdviser);
    const int silver = history->getMoney();
    enter();
    EXPECT_EQ(shown("numLabel0"), "0%");
    EXPECT_TRUE(isShown("arrow0"));
    EXPECT_FALSE(isShown("arrow1"));
    start(2);
    EXPECT_EQ(history->getMoney(), silver - 10000);
    EXPECT_TRUE(isShown("useIcon0"));
    EXPECT_FALSE(isShown("trainMenu"));

    options.clock->advance(7 * kHour + 30);
    enter();
    EXPECT_EQ(shown("nameTxt1").substr(0, 6), "00:59:");
    EXPECT_EQ(percentsOf(kRider), rider);

    options.clock->advance(kHour);
    enter();
    EXPECT_EQ(shown("levelNum"), "3"); // 480 points are just 100, 160 and 220
    EXPECT_EQ(shown("trainNum"), "0/280");
    EXPECT_EQ(shown("numLabel0"), "2%");
    EXPECT_TRUE(isShown("trainMenu"));
    const std::array trained{rider[0] + 2, rider[1], rider[2] + 1};
    EXPECT_EQ(percentsOf(kRider), trained);
    EXPECT_EQ(percentsOf(kAdviser), adviser);

    close("TrainingMainLayer");
    history->trainings.clear();
    logInVeteran();
    EXPECT_EQ(percentsOf(kRider), trained);
}

TEST_F(TrainingGrounds, FinishingAtOnceCostsGoldAndGivesAllPoints) {
    const int gold = history->getGold(), tokens = history->getConsumeNum(kTrainingToken);
    enter();
    tapOn("chooseNemu2");
    tapOn("infMenuItem");
    EXPECT_TRUE(says(LL("xlgz3")));
    picture("training-rules");
    close("GuidePopLayer");
    start(3);
    EXPECT_EQ(history->getConsumeNum(kTrainingToken), tokens - 1);
    EXPECT_TRUE(isShown("useIcon2"));
    EXPECT_FALSE(isShown("useIcon0"));

    tapOn("qTrainMenu");
    picture("training-quick-finish");
    confirm("confirm");
    EXPECT_EQ(history->getGold(), gold - 34);
    EXPECT_EQ(shown("trainNum"), "240/280");
    EXPECT_EQ(history->trainings[3], 3);
}

TEST_F(TrainingGrounds, NobodyIsTrainedBeyondTheTopLevel) {
    const int top = vxData->m_mTrainingLvUpRow[1].size();
    for (const int level : {top - 1, top}) {
        close("TrainingMainLayer");
        openScreen(TrainingMainLayer::create(parseJson(Fmt(R"({"trainData": {"1": {"lv": %d}}})", level))));
        EXPECT_EQ(find<PictureButton>("trainMenu")->isEnabled(), level < top) << level;
    }
    changesOneSide();
}

TEST_F(TrainingGrounds, TheServerKeepsItsLimits) {
    CloudClient player = client();
    const int silver = jsonInt(player.enter("trainer1", "练兵人"), "silver");
    const auto ask = [&](const char* function, int ground, int type = 0) {
        CloudClient::Fields fields{{"gameToken", player.gameToken}, {"id", ground}};
        if (type) fields.emplace_back("type", type);
        return player.call(function, fields).result;
    };
    EXPECT_TRUE(ask("trainStart", 4, 1).isNull());
    EXPECT_TRUE(ask("trainStart", 1, 9).isNull());
    EXPECT_TRUE(ask("trainStart", 1, 4).isNull()) << "he has no token";
    EXPECT_TRUE(ask("trainQuickEnd", 1).isNull());
    EXPECT_EQ(ask("trainStart", 1, 1)["silver"], silver - 2000);
    EXPECT_TRUE(ask("trainStart", 1, 1).isNull()) << "it is running";

    for (int left = 2; left >= 0; --left) {
        EXPECT_EQ(ask("trainQuickEnd", 1)["trainQuickCount"], left);
        EXPECT_FALSE(ask("trainStart", 1, 1).isNull());
    }
    EXPECT_TRUE(ask("trainQuickEnd", 1).isNull());
    options.clock->advance(kDay);
    const Json::Value collected = ask("trainQuickEnd", 1);
    EXPECT_EQ(collected["trainQuickCount"], 3) << "one that is over costs nothing";
    EXPECT_FALSE(collected.isMember("gold"));
    EXPECT_EQ(collected["trainData"]["1"]["curExp"], 4 * 60 - 100);
}

TEST_F(TrainingGrounds, AGeneralsBoxSelectsItselfUnlessItsOwnerListens) {
    ActorElem* box = uiAdd(container, ActorElem::create(2), uiScreenCentre());
    frames();
    EXPECT_TRUE(says("关羽", box));
    tap(box);
    EXPECT_TRUE(box->isSelected());

    int taps = 0;
    box->setClickCallback([&] { ++taps; });
    tap(box);
    box->setTouchEnabled(false);
    tap(box);
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(box->isSelected());

    box->updateActorShow(0);
    EXPECT_FALSE(isShown("actorName", box));
}

} // namespace
