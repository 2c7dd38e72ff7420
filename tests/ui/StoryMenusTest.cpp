// What scripts ask, and the menus of the story scene.
#include "core/Chess.h"
#include "script/scenes/RedeScreen.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/dialogs/ChoiceBoxLayer.h"
#include "ui/dialogs/MenuBarLayer.h"
#include "ui/dialogs/RedeMenuLayer.h"

namespace {

// Runs the menus on a real story screen that is held in its menu state, so no script is needed.
class StoryMenus : public PlayedGameTest {
protected:
    void SetUp() override {
        PlayedGameTest::SetUp();
        story = new RedeScreen;
        kernel->appendScreen(story);
        story->storyState = RedeScreen::kMenu; // else a story without a script is over at once
        history->activeScreenId = kStoryScreen;
        // The answers lie in the kernel, not in the history that is new for each test, so those of
        // an earlier test would still be there.
        kernel->choiceStack.clear();
    }
    ChoiceBoxLayer* ask(const char* options) {
        // The story is given the box as its own, so that a test can see it let go of the box after
        // the answer.
        story->choiceBox = show(ChoiceBoxLayer::create(0, options));
        return story->choiceBox;
    }

    RedeScreen* story = nullptr;
};

TEST_F(StoryMenus, AnAnswerIsThereForEveryCaseOfTheScript) {
    // Empty lines are neither options nor counted: the four line breaks leave two options,
    // numbered 1 and 2.
    ChoiceBoxLayer* box = ask("\n出城迎战\n\n坚守不出\n");
    const Vec2 first = centreOf(label("1. 出城迎战", box));
    const Vec2 second = centreOf(label("2. 坚守不出", box));
    tap({480, 40});
    press(second);
    moveTo(first);
    moveTo(second); // slid off: only a new touch selects again
    release(second);
    press(second); // this finger's release is lost
    // The press before it never ended; a tap beside the options must not complete it.
    tap({480, 40});
    EXPECT_TRUE(kernel->choiceStack.empty());
    tap(second);
    // The chosen number is there twice, once for each of the two options, since each case of the
    // script takes one answer.
    EXPECT_EQ(kernel->choiceStack, (std::vector<int>{2, 2}));
    EXPECT_FALSE(story->choiceBox);
    EXPECT_TRUE(open<ChoiceBoxLayer>().empty());
}

TEST_F(StoryMenus, DisabledOptionsCannotBeChosenUntilTheNextQuestion) {
    // Option 1 is open, option 2 is barred. The answer empties the map, so the next question
    // begins with nothing barred.
    history->optionStates = {{1, 1}, {2, 0}};
    ChoiceBoxLayer* box = ask("甲\n乙");
    tap(label("2. 乙", box));
    EXPECT_TRUE(kernel->choiceStack.empty());
    tap(label("1. 甲", box));
    EXPECT_EQ(kernel->choiceStack, (std::vector<int>{1, 1}));
    EXPECT_TRUE(history->optionStates.empty());
}

TEST_F(StoryMenus, ATouchPutsTheBarAwayForThePreparationMenu) {
    story->setMenuVisible(true);
    frames();
    // Puts the menu away and brings the bar; the touch below does the reverse.
    story->menuLayer->callBackMenu(nullptr);
    EXPECT_FALSE(story->menuLayer->isVisible());
    EXPECT_TRUE(story->menuBar->isVisible());
    tap({480, 300});
    EXPECT_TRUE(story->menuLayer->isVisible());
    EXPECT_FALSE(story->menuBar->isVisible());

    const std::vector<Node*> groups = story->menuLayer->getChildren();
    // Reads the two groups anew at each call. Value 2 shows both, 1 the first alone, 0 neither.
    const auto shown = [&] { return std::pair(groups[0]->isVisible(), groups[1]->isVisible()); };
    for (const auto& [value, expected] :
         {std::pair(2, std::pair(true, true)), {1, {true, false}}, {0, {false, false}}}) {
        story->menuLayer->setLayerVisible(value);
        EXPECT_EQ(shown(), expected) << value;
    }
}

TEST_F(StoryMenus, TheBarChangesTheSpeedAndSlidesItsButtonAway) {
    // Starts at the highest speed, so the first tap already shows the step from 2 back to 0.
    history->settingFlags[kSpeedSetting] = 2;
    MenuBarLayer* bar = show(MenuBarLayer::create(story));
    const Node* speed = find("speed", bar);
    for (const int expected : {0, 1, 2, 0}) {
        tap(speed);
        EXPECT_EQ(history->settingFlags[kSpeedSetting], expected);
    }
    Node* button = find("menu", bar);
    const float home = button->getPositionX();
    const float away = home + button->getContentSize().width / 2;
    // Four seconds, a tap and four more make eight, yet the button is at home. Two later, six
    // after the tap, it has gone. So the wait is longer than four seconds and starts again with a
    // tap.
    seconds(4);
    tap(button);
    seconds(4);
    EXPECT_EQ(button->getPositionX(), home); // the tap began the wait anew
    seconds(2);
    EXPECT_EQ(button->getPositionX(), away);
}

} // namespace
