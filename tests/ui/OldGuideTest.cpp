// The older tutorial over the screens.
#include "battle/hud/BattleTitleLayer.h"
#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/guide/GuideLayer.h"

namespace {

// A screen that a touch may reach, and that hears the tutorial.
class Below : public YxLayer {
public:
    // Counts the touches that come through to it and claims none, since false from onTouchBegan
    // lets a touch go on to whatever lies deeper.
    const char* className() const override { return "Below"; }
    bool onTouchBegan(Touch*, Event*) override {
        ++touches;
        return false;
    }
    // Keeps just the type of each message, in the order of arrival, so a test can compare the
    // whole list and notice a report sent twice.
    void childCallBack(Json::Value message) override { heard.push_back(message["type"].asString()); }
    int touches = 0;
    std::vector<std::string> heard;
};

// Puts Below on the screen before a guide can open. A rise in its counter therefore means that the
// guide let the touch through.
class OldGuide : public PlayedGameTest {
protected:
    void SetUp() override {
        PlayedGameTest::SetUp();
        below = show(createRef<Below>());
        // The points expected of the hand hold for this scroll; another one would move the bright
        // cell on the screen.
        history->mapScrollX = 120;
        history->mapScrollY = 360;
    }
    void begin() {
        history->guideActive = true;
        history->updateGuide();
        frames();
    }
    // Compares the counter before and after one tap, so earlier touches don't matter. The tap is a
    // real one: where the guide accepts it, the tutorial moves on as well.
    bool reaches(const Vec2& point) {
        const int before = below->touches;
        tap(point);
        return below->touches > before;
    }
    // The hand points at the middle of what is bright; null between two steps.
    const Node* hand() const {
        // Relies on the order of the guide's children, where the hand is the second. A closed
        // guide and a hidden hand both give null, so assert the result before using it.
        const auto guides = open<GuideLayer>();
        if (guides.empty()) return nullptr;
        const Node* found = guides[0]->getChildren()[1];
        return found->isVisible() ? found : nullptr;
    }

    Below* below = nullptr;
};

TEST_F(OldGuide, OpensOnlyWhileTheGameStateGuides) {
    // Without guideActive the same call that begin() makes must open nothing.
    history->updateGuide();
    EXPECT_TRUE(open<GuideLayer>().empty());
    begin();
    EXPECT_EQ(open<GuideLayer>().size(), 1u);
}

TEST_F(OldGuide, OnlyTheBrightPlaceCanBeTapped) {
    begin();
    ASSERT_TRUE(hand());
    EXPECT_EQ(hand()->getPosition(), Vec2(750, 210)); // cell 14, 11, as the map is scrolled
    EXPECT_FALSE(reaches({300, 300}));
    EXPECT_TRUE(reaches({750, 210}));
    // The accepted tap hides the hand at once, and the next step comes within 0.4 seconds. In
    // between, even the place just tapped is dark.
    EXPECT_FALSE(hand());
    EXPECT_FALSE(reaches({750, 210})); // dark until the next step
    seconds(0.4f);
    ASSERT_TRUE(hand());
    EXPECT_EQ(hand()->getPosition(), Vec2(390, 210));
}

TEST_F(OldGuide, WaitsForABattleThatIsBusy) {
    auto* battle = new BattleScreen;
    kernel->appendScreen(battle);
    begin();
    // The same point is tapped twice and just the state differs, so the refusal comes from the
    // battle and not from the place.
    battle->controler.state = 3;
    EXPECT_FALSE(reaches({750, 210}));
    battle->controler.state = 1;
    EXPECT_TRUE(reaches({750, 210}));
}

TEST_F(OldGuide, ReportsATapOnceAndSurvivesAHastySecondOne) {
    GuideLayer* guide = GuideLayer::getInstance();
    guide->setIsMainPage();
    for (int step = 0; step < 3; ++step) guide->updateGuide();
    guide->setDelegate(below);
    frames();
    // Taken before the taps, because the hand may be hidden after the first one and hand() would
    // then be null.
    const Vec2 place = hand()->getPosition();
    tap({100, 100});
    EXPECT_TRUE(below->heard.empty());
    tap(place);
    tap(place);
    // Two taps on the bright place and one beside it give exactly one report.
    EXPECT_EQ(below->heard, std::vector<std::string>{"guide"});
    seconds(0.4f);
    ASSERT_EQ(open<GuideLayer>().size(), 1u);

    guide->updateGuide(); // a picture over all
    tap(place);           // while it fades in
    seconds(0.3f);
    EXPECT_FALSE(reaches({100, 100}));
    seconds(0.7f);
    EXPECT_FALSE(hand()); // the next picture
}

TEST_F(OldGuide, EndsWithItsLastStepAndBeginsAnew) {
    begin();
    GuideLayer* guide = GuideLayer::getInstance();
    guide->setGuideIndx(3);
    guide->updateGuide(); // its second and last step
    frames();
    // The position is read before the tap is made. This tap ends the tutorial and is kept from the
    // layer below, unlike the one on the first step.
    EXPECT_FALSE(reaches(hand()->getPosition()));
    EXPECT_TRUE(open<GuideLayer>().empty());
    EXPECT_FALSE(history->guideActive);
    begin();
    EXPECT_EQ(hand()->getPosition(), Vec2(750, 210));
    // An index set from outside can close the guide too, here right after begin() had opened it
    // again.
    GuideLayer::getInstance()->setGuideIndx(7);
    EXPECT_TRUE(open<GuideLayer>().empty());
}

TEST_F(OldGuide, StartsTheBattleOfTheTutorial) {
    // The flag is the sign that the battle was started from here: it must be back at 0 afterwards.
    history->scriptFlags[5] = 1;
    GuideLayer::getInstance()->dispatchFunction();
    EXPECT_EQ(history->curWarId, 100);
    EXPECT_EQ(history->scriptFlags[5], 0);
    EXPECT_TRUE(kernel->getScreenByID(kBattleScreen));
    EXPECT_EQ(open<BattleTitleLayer>(container).size(), 1u);
}

} // namespace
