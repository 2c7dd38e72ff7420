#include "model/GuideDataModel.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "screens/main_page/GuidePlayLayer.h"
#include "screens/roster/RosterSettings.h"
#include "tests/battle/BattleTest.h"

namespace {

class Tutorial : public BattleTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        options.skipsTutorial = false;
        restartServer();
        logIn();
        overlay = GuidePlayLayer::getInstance();
    }

    Vec2 hole() const { return {overlay->getPassRect().getMidX(), overlay->getPassRect().getMidY()}; }
    Vec2 besideHole() const { return {hole().x < 480 ? 900.f : 60.f, 40}; }
    bool points() const { return overlay->isShowingStep() && overlay->getPassRect().size.width > 0; }
    std::string stepName() const { return model->getCurrentStepData()->stepName; }
    void readLines() {
        EXPECT_TRUE(untilAnswered());
        for (int i = 0; i < 10 && overlay->isShowingStep() && !points(); ++i) tap(Vec2(480, 270));
    }

    // Follows the guide until it is finished, though he first misses each place. The answer names the steps that
    // pointed.
    std::vector<std::string> follow(int guideId) {
        std::vector<std::string> pointed;
        for (int i = 0; i < 100 && !model->finished.count(guideId); ++i) {
            const auto isDue = [&] { return overlay->isShowingStep() || model->finished.count(guideId); };
            if (!(BattleScreen::current() ? runUntil(isDue) : until(isDue)) || !overlay->isShowingStep()) break;
            run(30);
            EXPECT_TRUE(untilAnswered());
            frames();
            picture(Fmt("tutorial-%d-%d", guideId, model->getCurrentStepData()->stepId));
            if (points()) {
                pointed.push_back(stepName());
                tap(besideHole());
                EXPECT_TRUE(points()) << pointed.back();
            }
            tap(points() ? hole() : Vec2(480, 270));
        }
        EXPECT_TRUE(model->finished.count(guideId)) << guideId;
        return pointed;
    }

    using Steps = std::vector<std::string>;
    GuideDataModel* const model = GuideDataModel::getInstance();
    GuidePlayLayer* overlay = nullptr;
};

TEST_F(Tutorial, LeadsANewPlayerThroughHisFirstBattleToTheNextBuilding) {
    const std::string code = history->playerInfo->getuniqueCode();
    history->playerInfo->setUniqueCode("the same account's on another server");
    writeLastTeam({{1, 1}, {2, 2}, {3, 3}}); // not to be taken out again by the taps on them
    history->playerInfo->setUniqueCode(code);
    openScreen(GameMainPage::create(false, false));
    ASSERT_EQ(follow(1), Steps{"战役"});
    ASSERT_EQ(follow(2), Steps{"首关"});
    ASSERT_EQ(follow(3), Steps{"进入"});
    ASSERT_EQ(follow(4), (Steps{"上阵", "上阵", "上阵", "出战"}));
    ASSERT_TRUE(until([&] { return kernel->getCurrentScreen() != nullptr; }));
    EXPECT_EQ(history->teamSlots.size(), 3u);
    skipStory();

    ASSERT_TRUE(runUntil([this] { return overlay->isShowingStep(); }));
    HistoryActor& target = *history->actorMap.at(102);
    target.pvpHp = target.curHp = 300; // two deadly blows would fell him before he has heard the line
    ASSERT_EQ(follow(5), (Steps{"选中", "移动", "攻击", "目标"}));
    const HistoryActor& striker = *history->actorMap.at(1);
    ASSERT_TRUE(runUntil([&] { return striker.action_finished() && awaitsPlayer(); }));
    EXPECT_EQ(std::pair(striker.cellX + 0, striker.cellY + 0), std::pair(6, 6));
    ASSERT_EQ(follow(9), Steps{}); // only now, when he has said his own line

    // The rest of the battle is not the tutorial's: the dice must not lose it.
    for (const int actorId : {0, 1, 2}) history->actorMap.at(actorId)->basePower += 500;
    seconds(0.5f);
    tap(find("auto"));
    ASSERT_TRUE(history->autoBattle);
    ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 60000));
    ASSERT_TRUE(until([] { return find("victory") != nullptr; }));
    for (const int actorId : {0, 1, 2}) {
        history->actorMap.at(actorId)->basePower -= 500;
        history->actorMap.at(actorId)->InitFiveAllAbility();
    }
    seconds(2);
    tap(find("confirm", find("victory")));
    ASSERT_EQ(follow(6), (Steps{"回城", "日常"}));
    EXPECT_FALSE(model->isPlayingGuide());

    seconds(0.5f);
    picture("tutorial-end");
}

TEST_F(Tutorial, LaterGuidesLeadBackToTheButtonsThatTheySpeakOf) {
    logInVeteran();
    Json::Value finished;
    for (const int guideId : {1, 2, 3, 4, 5, 6, 9}) finished.append(guideId);
    for (const auto& [guideId, button] : {std::pair(7, "武将"), std::pair(8, "宝物")}) {
        application->removeAllFunctionLayer();
        model->initPlayListData(finished);
        openScreen(GameMainPage::create(false, false));
        openScreen(WarSelectLayer::create(0));
        EXPECT_EQ(follow(guideId), (Steps{"回城", button}));
        finished.append(guideId);
    }
}

TEST_F(Tutorial, ATouchThatCannotReachTheWidgetLeavesTheStepStanding) {
    openScreen(GameMainPage::create(false, false));
    readLines();
    ASSERT_TRUE(points());
    const size_t screens = container->getChildren().size();
    tap(Vec2(900, 40)); // a button beside the hole
    ITools::getInstance()->addWaitLayer(true);
    tap(hole()); // the wait would keep it from the building
    ITools::getInstance()->removeWaitLayer();
    press(hole());
    moveTo(Vec2(20, 300));
    moveTo(hole());
    release(hole());
    seconds(0.2f);
    EXPECT_EQ(container->getChildren().size(), screens);
    EXPECT_TRUE(points());
    tap(hole());
    EXPECT_TRUE(model->finished.count(1));
}

TEST_F(Tutorial, AStepWhoseWidgetCannotBeTappedIsPassedOver) {
    const std::function<void(Node*)> spoilers[] = {
        [](Node* widget) { widget->setName("renamed"); },
        [](Node* widget) { widget->setVisible(false); },
        [](Node* widget) { widget->setPositionX(5000); },
    };
    for (const auto& spoil : spoilers) {
        application->removeAllFunctionLayer();
        model->initPlayListData(Json::arrayValue);
        openScreen(GameMainPage::create(false, false));
        spoil(find("building2"));
        readLines();
        EXPECT_FALSE(overlay->isShowingStep());
        run(130);
        EXPECT_FALSE(model->isPlayingGuide());
    }
}

} // namespace
