/*
 * Plays scripts in a battle with its screen and answers them by taps. start hands the scenes to
 * the battle's own script handler and puts the battle in its opening; frames, run and runUntil
 * then move it on until the script waits, ends or gives the player his turn. The tests read
 * variables, generals and the state of the screen in between. Later groups let a scene save a
 * felled general, drive the run loop of a story with a handler of their own, and open the first
 * battle.
 */
#include "battle/records/WinConditionTool.h"
#include "battle/view/MapElem.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/scenes/RedeScreen.h"
#include "tests/battle/flow/FlowTest.h"
#include "tests/script/Assembled.h"
#include "ui/dialogs/ChoiceBoxLayer.h"

namespace {

class ScriptsOnScreen : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        openEmptyField(201);
        hero = &field(1, kOwnCamp, 3, 6);
        foe = &field(101, kEnemyCamp, 9, 6);
        history->CenterActor(hero);
    }

    // As a battle's opening, after which the player has his turn.
    static void start(const std::string& lines, const std::string& moreScenes = "scene\n") {
        // A failed ASSERT leaves only this function, not the test that called it.
        ASSERT_TRUE(controler().scripts.DecodeScenes(assembled(oneScene(lines) + moreScenes), true));
        controler().scripts.SetScriptList(ScriptHandler::kOpeningScene);
        controler().state = BattleControler::kOpening;
    }

    // False means that the player had no turn within 2000 frames, so a script that hangs fails
    // instead of running on.
    bool play(const std::string& lines) {
        start(lines);
        return runUntil(awaitsPlayer, 2000);
    }

    HistoryActor* hero = nullptr;
    HistoryActor* foe = nullptr;
};

TEST_F(ScriptsOnScreen, AQuestionWaitsForItsAnswer) {
    const Vec2 frame{200, 105}; // its lower left corner
    for (const bool yes : {true, false}) {
        // Without the reset the second pass would start with the 1 of the first and fail before it
        // is answered.
        setScriptVariable(0, 0);
        start("if_answer yes\n variable 0 set 1\nelse\n variable 0 set 2");
        frames(40);
        EXPECT_EQ(scriptVariable(0), 0);
        picture("script-question");
        // Yes lies at (550, 153) and no at (410, 153) on the screen.
        tap(frame + Vec2(yes ? 350 : 210, 48));
        frames(2);
        EXPECT_EQ(scriptVariable(0), yes ? 1 : 2);
        ASSERT_TRUE(runUntil(awaitsPlayer, 2000));
    }
}

TEST_F(ScriptsOnScreen, AChoiceLeadsToItsCase) {
    start("choice 出城迎战 坚守不出 speaker=2\ncase 1\n variable 0 set 1\ncase 2\n variable 0 set 2");
    frames(20);
    ASSERT_TRUE(screen().choiceBox);
    picture("script-choice");
    const Node* second = nullptr;
    // Goes through the whole tree below the box, since the label may lie at any depth. A
    // std::function is used so that the search can call itself.
    const std::function<void(const Node*)> search = [&](const Node* node) {
        const auto* label = dynamic_cast<const Label*>(node);
        if (label && label->getString().ends_with("坚守不出")) second = node;
        for (const Node* child : node->getChildren()) search(child);
    };
    search(screen().choiceBox);
    ASSERT_TRUE(second);
    tap(second);
    frames(2);
    EXPECT_EQ(scriptVariable(0), 2);
}

TEST_F(ScriptsOnScreen, AVictoryEndsOnceWhateverItsSceneHolds) {
    // The first ending is empty. The second holds another "end" and a command behind it: the
    // victory must still count once, and that command must still run, which makes variable 0 end
    // at 1.
    for (const char* scenes : {"scene\n", "scene\nscene\n end\n variable 0 add 1\n"}) {
        const int sceneNumber = history->sceneNumber;
        start("end", scenes);
        run();
        EXPECT_EQ(controler().state, BattleControler::kVictory);
        EXPECT_TRUE(WinConditionTool::getInstance()->battleWon);
        EXPECT_EQ(controler().scripts.RunScript(), 0);
        EXPECT_EQ(history->sceneNumber, sceneNumber + 1);
    }
    EXPECT_EQ(scriptVariable(0), 1);
}

TEST_F(ScriptsOnScreen, OnlyTheGuildsBossCannotBeLostTo) {
    for (const auto& [type, state] :
         {std::pair{kCampaignBattle, BattleControler::kDefeat}, {kGuildBossBattle, BattleControler::kVictory}}) {
        history->battleType = type;
        // In a campaign "lose" decides the battle and the "end" behind it comes too late. Against
        // the guild's boss "lose" has no effect, so the same script goes on to victory.
        start("lose\nend");
        controler().scripts.RunScript();
        EXPECT_EQ(controler().state, state);
    }
}

TEST_F(ScriptsOnScreen, PlacesArePointedOutAndBarriersRiseAndFall) {
    start("add_barrier 0 26 5 5\nadd_barrier 1 26 5 5 delay=2\nadd_barrier 3 26 6 6\nadd_barrier 0 26 7 7\n"
          "remove_barrier 7 7\nmessage 227 1 0 6,2 7,3\nvariable 1 set 4\nvariable 2 set 8\nmessage 222 2 1,2 1\n"
          "wait 1\nhighlight_area 8 5 10 7 once=no\nhighlight 101");
    ASSERT_TRUE(runUntil([] { return screen().flashTimer >= 0; }));
    // Variables 1 and 2 hold 4 and 8, so the centre is (4, 8) and its four neighbours flash with
    // it. The marked cells are the rectangle between the corners (6, 2) and (7, 3).
    EXPECT_EQ(screen().flashCells, (BattleScreen::CellSet{{3, {8}}, {4, {7, 8, 9}}, {5, {8}}}));
    EXPECT_EQ(screen().markCells, (BattleScreen::CellSet{{6, {2, 3}}, {7, {2, 3}}}));
    frames(2);
    picture("script-cells");
    // One element is left. On (5, 5) type 1 has taken the place of type 0, the one on (7, 7) was
    // removed again, and the one of type 3 is not counted here.
    ASSERT_EQ(history->mapElems.size(), 1);
    EXPECT_EQ(history->mapElems.elementAt(0)->type, 1u);

    ASSERT_TRUE(runUntil([this] { return screen().cellActor == foe; }));
    EXPECT_EQ(history->highlightArea.x1, 10);
    EXPECT_TRUE(runUntil(awaitsPlayer, 2000));
}

TEST_F(ScriptsOnScreen, SkillsAndExitsPlayToTheirEnd) {
    HistoryActor& second = field(2, kOwnCamp, 3, 7);
    const int hp = foe->GetCurHp();
    ASSERT_TRUE(play("message 200 1&9&6\nmessage 210 1|101|99\nmessage 210 2|101|99\n"
                     "message 228 3 9,6 3,7 102 1\nmessage 400 1 0,-3 0,0|19,12 101,101\n"
                     "message 202 2&1 1&0 7&1\nshow_item 801 1"));
    // The 10 HP are 7 from message 228 and 3 from message 400.
    EXPECT_EQ(foe->GetCurHp(), hp - 10);
    EXPECT_EQ(std::pair(hero->hidden + 0, second.hidden + 0), std::pair(0, 1));
}

// The sanitizers see it if the close-up reports its end to a command that is gone.
TEST_F(ScriptsOnScreen, ACloseUpHoldsItsScriptAndMayOutliveIt) {
    start("message 210 1|101|99\nset_flag 1");
    run(5);
    ASSERT_FALSE(scriptFlag(1));
    // Loading a new script replaces the commands while the close-up is still playing; the 300
    // frames let it come to its end.
    start("nothing");
    run(300);
}

TEST_F(ScriptsOnScreen, ABoxIsBookedOrFoundEmpty) {
    // Box 1 leads to slot 5 with its goods. Box 2 leads to slot 0, so it is found empty and must
    // not be booked as opened.
    history->boxSlotMap = {{1, 5}, {2, 0}};
    history->boxGoodsMap = {{5, {{801, 2}}}};
    history->curActor = hero;
    // A reference into the shared tool, which outlives single tests, so boxes opened earlier have
    // to be cleared.
    auto& opened = WinConditionTool::getInstance()->openedBoxes;
    opened.clear();
    start("message 231 1\nmessage 231 2");
    frames(8);
    EXPECT_EQ(hero->battleState, BattleActor::kUsingItem);
    picture("script-box");
    frames(14);
    EXPECT_TRUE(screen().tipBox->isVisible());
    EXPECT_EQ(opened, (std::map<int, int>{{1, 1}}));
}

using Rescue = FlowTest;

// Who has fallen leaves the field only after the scenes have been asked.
TEST_F(Rescue, ASceneSavesWhoHasJustBeenFelled) {
    for (const bool isSaved : {true, false}) {
        openPlain();
        const std::string tests = "scene\n if_state 1 hp 0 is=equal\n  hurt 1 hp=-300\n";
        ASSERT_TRUE(controler().scripts.DecodeScenes(assembled("scene\n" + (isSaved ? tests : "scene\n")), true));
        // With 1 HP left the blow he gets in return fells him. The scene then sees 0 HP and its
        // loss of -300 gives him 300; without that scene he stays at 0 and is hidden.
        own(1, 5, 5).curHp = 1;
        enemy(2, 6, 5).curExplosion = 1000;
        attack(hero(1), hero(2)); // who strikes back
        settle();
        EXPECT_EQ(std::pair(hero(1).GetCurHp(), hero(1).hidden + 0), isSaved ? std::pair(300, 0) : std::pair(0, 1));
        frames(3);
        picture(Fmt("script-rescue-%d", isSaved));
    }
}

using Stories = BattleTest;

TEST_F(Stories, TheRunLoopGoesFromSceneToSceneOrStaysInTheMenu) {
    history->curWarId = 101;
    RedeScreen* const story = new RedeScreen;
    kernel->appendScreen(story);
    ScriptHandler scripts;
    history->storySceneIndex = -1;
    const std::string file =
        assembled("scene\n wait 1\n variable 0 add 1\nscene\n if_start_pressed\n  variable 0 add 10\n");
    ASSERT_TRUE(scripts.DecodeScenes(file, true));
    EXPECT_EQ(history->storySceneIndex, 1);
    scripts.SetScriptList(0);

    story->storyState = RedeScreen::kWalking;
    // While the story is walking the script stands still, and the call returns false.
    EXPECT_FALSE(scripts.RunRScript(story));
    story->storyState = RedeScreen::kRunning;
    // The first call spends the wait; the second finishes the scene and moves on to the next,
    // index 1.
    EXPECT_TRUE(scripts.RunRScript(story));
    EXPECT_TRUE(scripts.RunRScript(story));
    EXPECT_EQ(scripts.sceneIndex, 1);
    EXPECT_FALSE(scripts.RunRScript(story)) << "the last scene has no successor";

    // In menu mode the end of the last scene opens the menu instead, once; after that the calls
    // return false again.
    history->storyMenuMode = 1;
    EXPECT_TRUE(scripts.RunRScript(story));
    EXPECT_EQ(story->storyState, RedeScreen::kMenu);
    EXPECT_FALSE(scripts.RunRScript(story));
    EXPECT_EQ(scriptVariable(0), 1);
    // Now the test for the pressed start holds, so the last scene adds its 10 to the 1 from
    // before.
    story->storyState = RedeScreen::kStartingBattle;
    scripts.RunRScript(story);
    EXPECT_EQ(scriptVariable(0), 11);

    // The story that it asks for is not there, and the command goes with its own file.
    ASSERT_TRUE(scripts.DecodeScenes(assembled(oneScene("change_scene 7\nvariable 0 set 0")), true));
    scripts.SetScriptList(0);
    EXPECT_FALSE(scripts.RunRScript(story));
    // Variable 0 keeps its 11: the command behind the change of scene must not run any more.
    EXPECT_EQ(std::pair(history->sceneNumber, scriptVariable(0) + 0), std::pair(4, 11));
}

using FirstBattle = BattleTest;

TEST_F(FirstBattle, ItsScriptLeadsToThePlayersTurn) {
    ASSERT_TRUE(enterWar(101, {4, 3, 2, 1}));
    // Actor 0 is hero 1, who comes last in the line-up given above; the war's script has to put
    // him on (2, 6).
    EXPECT_EQ(generalOnCell(2, 6), scriptGeneral(0));
    EXPECT_EQ(history->getBattleEnemyNum(), 4);
    frames(2);
    picture("script-first-battle");
}

} // namespace
