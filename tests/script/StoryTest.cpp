// Stories, duels and talk windows on the real screens.
#include "script/ScriptVariables.h"
#include "script/commands/PresentationCommands.h"
#include "script/scenes/ActorTalkLayer.h"
#include "script/scenes/PKScreen.h"
#include "script/scenes/RedeScreen.h"
#include "script/scenes/ShowInfoLayer.h"
#include "script/scenes/StoryCast.h"
#include "tests/battle/BattleTest.h"
#include "tests/script/Assembled.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/dialogs/ChoiceBoxLayer.h"

namespace {

// The using-declaration makes `label` public here, so that tests with another base can call it as
// Reader::label.
struct Reader : PlayedGameTest {
    using PlayedGameTest::label;
};

// Hero ids count from 1 and the keys of actorMap from 0; `at` throws for a hero who isn't there.
HistoryActor& hero(int heroId) { return *history->actorMap.at(heroId - 1); }
std::tuple<int, int, int> stanceOf(int heroId) { return {hero(heroId).cellX, hero(heroId).cellY, hero(heroId).facing}; }

// Enough lines for three pages, both in the talk window and in the information box.
const char* const kSevenLines = "一\n二\n三\n四\n五\n六\n七";

class Story : public BattleTest {
protected:
    static RedeScreen& story() { return *RedeScreen::current(); }

    // The story stays open after these lines.
    void stage(const std::string& lines, const char* ending = "\ngame_ending") {
        // startWar opens a story screen with a script of its own. The given lines take that
        // script's place in the running screen, and SetScriptList(0) starts them from the top.
        startWar(101);
        ASSERT_TRUE(story().handler.DecodeScenes(assembled(oneScene(lines + ending)), true));
        story().handler.SetScriptList(0);
    }

    void tapStage(int cellX, int cellY) { tap(nodePoint(stagePoint(cellX, cellY))); }
};

TEST_F(Story, TheOathLeadsIntoTheBattleAndLeavesNothingBehind) {
    const short order = hero(3).aiType;
    startWar(101);
    // Waits up to 2000 frames for the moment, lets `later` more pass so that a movement is well
    // under way, then takes the picture. A failed ASSERT leaves only this lambda, not the test.
    const auto shoot = [this](const char* name, const std::function<bool()>& when, int later = 0) {
        ASSERT_TRUE(runUntil(when, 2000)) << name;
        run(later);
        frames();
        picture(std::string("story-") + name);
    };
    const auto readOn = [this] {
        while (story().dialogueLayer) tap({480, 300});
    };
    shoot("chapter", [] { return story().chapterText.has_value(); });
    shoot(
        "chart", [] { return history->storyActorCount == 2; }, 30);
    shoot(
        "walk", [] { return story().storyState == RedeScreen::kWalking; }, 50);
    shoot("talk", [] { return story().dialogueLayer; });
    readOn();
    shoot("choice", [] { return story().choiceBox; });
    tap(Reader::label("2. 同生共死，永不相负", story().choiceBox));
    ASSERT_TRUE(runUntil([] { return story().dialogueLayer; }));
    // These words belong to the second answer, so they show that the tap reached the script as the
    // choice made.
    EXPECT_THAT(static_cast<ActorTalkLayer*>(story().dialogueLayer)->entries[0].lines[0], testing::HasSubstr("骨肉"));
    readOn();
    shoot("oath", [] { return story().storyState == RedeScreen::kTelling; });
    shoot("alarm", [] { return story().dialogueLayer; });
    readOn();

    ASSERT_TRUE(runUntil([] { return !RedeScreen::current(); }));
    // The AI type noted at the start has to be back and the stage empty, or the story would change
    // how the third hero acts in the battle that follows.
    EXPECT_EQ(std::tuple(hero(3).aiType, history->storyActorCount), std::tuple(order, 0));
    ASSERT_TRUE(runUntil(awaitsPlayer));
    EXPECT_EQ(screen().loseTexts.size(), 2u);
    EXPECT_THAT(logged, testing::Each(testing::Not(testing::ContainsRegex("missing|damaged"))));
}

TEST_F(Story, OneThatIsBrokenOffLeavesNoTitleOverTheGame) {
    startWar(101);
    kernel->removeAllScreen();
    // `history` outlives the screens, so a title still set here would point to a layer whose
    // screen is gone.
    EXPECT_FALSE(history->battleTitleLayer);
}

TEST_F(Story, WalksStartTogetherAndTakeTheLongerWayFirst) {
    // Both walk one cell a frame. The first has 3 cells across and 5 down, so he goes down first;
    // the second has 5 across and 3 down and goes right first. Each needs 8 steps, but the second
    // loses a frame when the first arrives. The variable is set only after both walks have ended,
    // so it is still 0 after 9 frames.
    stage("appear 1 10 10\nappear 2 20 20\nmove 1 13 15\nmove 2 25 23 up\nvariable 0 set 1");
    run(2);
    EXPECT_EQ(stanceOf(1), std::tuple(10, 12, kFacingDown));
    EXPECT_EQ(stanceOf(2), std::tuple(22, 20, kFacingRight));
    run(7);
    EXPECT_EQ(stanceOf(1), std::tuple(13, 15, kFacingRight));
    EXPECT_EQ(hero(2).cellY, 22) << "he waits a frame for the one who arrived";
    EXPECT_EQ(scriptVariable(0), 0);
    run(2);
    EXPECT_EQ(stanceOf(2), std::tuple(25, 23, kFacingUp));
    EXPECT_EQ(scriptVariable(0), 1);

    // With walks switched off the general arrives within a frame, and the row -4 is brought back
    // to 0, the edge of the stage.
    history->settingFlags[kWalkSetting] = 0;
    stage("appear 1 10 10\nmove 1 90 -4");
    run();
    EXPECT_EQ(std::tuple(hero(1).cellX, hero(1).cellY, story().storyState), std::tuple(90, 0, RedeScreen::kRunning));
}

TEST_F(Story, InTheMenuATappedGeneralRunsHisBlock) {
    // The scene runs again after a tap, and flag 1 keeps the first block from placing the general
    // anew. The empty ending leaves out `game_ending`, so the story comes to rest in the menu and
    // waits for taps.
    stage(
        "if_flags off=1\n set_flag 1\n appear 2 100 100 left\n free_move 1\nif_clicked 2\n variable 0 add 1\n talk 甲",
        "");
    run(30);
    ASSERT_EQ(story().storyState, RedeScreen::kMenu);
    // Nobody stands here, so the tap must not run the block; the one at (100,95) meets the general
    // whose cell is (100,100).
    tapStage(30, 95);
    run(3);
    EXPECT_EQ(scriptVariable(0), 0);
    tapStage(100, 95);
    run(3);
    ASSERT_TRUE(story().dialogueLayer);
    tapStage(30, 95);
    run(30);
    EXPECT_EQ(std::tuple(scriptVariable(0), story().storyState), std::tuple(1, RedeScreen::kMenu));
    EXPECT_EQ(Script::test_index, 0);
}

TEST_F(Story, TheNarratorWaitsForHisCountdownOrATap) {
    stage("tell 甲\ntell 乙 keep=yes new_line=no\ntell 丙 keep=yes duration=9\ntell 丁 keep=yes duration=9");
    using Lines = std::vector<std::string>;
    run(100);
    EXPECT_EQ(story().tellLines, Lines{"甲"});
    run(101);
    // 乙 joined the line of 甲 because of `new_line=no`, while 丙 began another. The tap below cuts
    // the time of 丙 short, and 丁 appears within one frame.
    EXPECT_EQ(story().tellLines, (Lines{"甲乙", "丙"}));
    tapStage(30, 30);
    run();
    EXPECT_EQ(story().tellLines, Lines{"丁"});
}

TEST_F(Story, FacesComeAndGoAndBackgroundsFollowTheirKind) {
    stage("background kind=1\nface_appear 1 2 2\nface_appear 2 9 9\nface_move 1 7 4\nface_vanish 3\nface_vanish 2\n"
          "wait 5\nbackground kind=2 indoor=1");
    // Appearing, moving and vanishing take 18 frames each and follow one another. After the two
    // who appear, the third movement is under way; 37 frames later the second face is gone.
    // `face_vanish 3` names someone without a face and must not use up 18 frames of its own.
    run(2 * 18 + 3);
    EXPECT_EQ(std::tuple(history->storyMapId, story().storyState), std::tuple(115, RedeScreen::kFaceMoving));
    run(1 + 2 * 18);
    ASSERT_EQ(history->storyActorCount, 1);
    EXPECT_EQ(std::pair(story().storyLayer->hasFace(hero(1)), story().storyLayer->hasFace(hero(2))),
              std::pair(true, false));
    run(6);
    // The new background empties the stage, so the face that was left goes with it.
    EXPECT_EQ(std::tuple(history->storyMapId, history->storyActorCount), std::tuple(42, 0));
    EXPECT_TRUE(history->storyBackground);
}

TEST_F(Story, TheForceIsLimitedAndNobodyIsRequiredTwice) {
    stage("force_limit 20 needs1=1 needs2=1 needs3=4 bars1=9");
    run();
    EXPECT_EQ(history->forceMaxCount, 16);
    // Ids are stored one lower than written. The second mention of general 1 leaves -1 in its
    // place, and the entry behind it doesn't move up.
    EXPECT_THAT(std::vector(history->requiredGenerals, history->requiredGenerals + 4),
                testing::ElementsAre(0, -1, 3, -1));
    EXPECT_EQ(history->excludedGenerals[0], 8);
    stage("variable 5004 set 1\nvariable 5005 set 24\nforce_limit 20");
    run();
    // Asked for 20, the first script got 16. With variable 5004 set, the limit is taken from 5005
    // instead and may go above both.
    EXPECT_EQ(history->forceMaxCount, 24);
}

using TalkWindows = BattleTest;

TEST_F(TalkWindows, ScriptsArePartedIntoSpeeches) {
    // A speech reads as speaker/direction:text. What stands before the first `&` is dropped, a
    // later `&` counts only at the start of a line, and a `\n` spelt with two characters parts
    // lines like a real one. A missing direction and an unknown name both give 0. The colon tells
    // an empty text, `0/2:;`, from none at all, `1/0;`.
    const std::pair<const char*, const char*> cases[] = {
        {"", "0/1;"},
        {"甲", "0/1:甲;"},
        {"x&关羽|1\n甲\n乙&丙\n&张飞|2\n丁", "1/1:甲\n乙&丙;2/2:丁;"},
        {"&关羽|1\\n甲\\n乙\\n&张飞|3\\n丁", "1/1:甲\\n乙;2/3:丁;"},
        {"&关羽\n&无名|2\n", "1/0;0/2:;"},
        {"&张飞|1", "2/1;"},
    };
    for (const auto& [script, expected] : cases) {
        std::string parsed;
        for (const ActorTalkInfo& entry : ActorTalkLayer::create(script, nullptr)->entries)
            parsed += Fmt("%d/%d", entry.MACTORID, entry.DIRECTION) +
                      (entry.lines.empty() ? "" : ":" + entry.lines.at(0)) + ";";
        EXPECT_EQ(parsed, expected) << script;
    }
}

TEST_F(TalkWindows, TapsTurnPagesThenSpeechesAndCloseOnce) {
    std::vector<std::string> heard;
    auto* listener = director->getEventDispatcher()->addCustomListener("CHILD_LAYER_CLOSE", [&](EventCustom* event) {
        heard.push_back(*static_cast<std::string*>(event->getUserData()));
    });
    // The reference held here keeps the window alive after it closes, so that its parent can still
    // be asked for.
    const RefPtr<ActorTalkLayer> window = ActorTalkChildLayer::create("", nullptr);
    openScreen(window);
    window->addInfo(1, 2, {{0, kSevenLines}, {1, "末"}});
    window->nextTalk();
    for (int page = 0; page < 3; ++page) {
        // The label keeps the whole text on all three pages, so only the number of taps shows that
        // pages were turned; the next speech must not come before the third.
        EXPECT_TRUE(Reader::label(kSevenLines, window));
        tap({480, 300});
    }
    EXPECT_TRUE(Reader::label("末", window));
    window->onTouchBegan(nullptr, nullptr);
    // A second touch in the same frame arrives while the window is already closing and must not
    // send the event again.
    window->onTouchBegan(nullptr, nullptr);
    frames(2);
    EXPECT_FALSE(window->getParent());
    EXPECT_THAT(heard, testing::ElementsAre("ActorTalkChildLayer"));
    // The lambda refers to `heard`, which ends with this test, so the listener may not stay
    // behind.
    director->getEventDispatcher()->removeListener(listener);
}

TEST_F(TalkWindows, TheInformationBoxClosesAfterItsLastPage) {
    struct Opener : EventDelegate {
        void ChildCloseLayer(int) override { ++closings; }
        int closings = 0;
    } opener;
    const RefPtr<Layer> box = ShowInfoLayer::create(kSevenLines, &opener, 0);
    openScreen(box);
    for (int page = 0; page < 3; ++page) {
        EXPECT_TRUE(box->getParent());
        tap({480, 300});
    }
    EXPECT_FALSE(box->getParent());
    EXPECT_EQ(opener.closings, 1);
}

// 关羽 against 邓茂, with the script in the place of the battle's tests.
class OnTheMap : public BattleTest {
protected:
    void SetUp() override {
        BattleTest::SetUp();
        openEmptyField();
        field(2, kOwnCamp, 3, 5);
        // This general and the next stand side by side, so a walk to (6,5) finds both that cell
        // and the one to its right taken.
        field(65, kEnemyCamp, 6, 5);
        field(101, kEnemyCamp, 7, 5);
    }

    static void play(const std::string& lines) {
        // The bare scene in front takes the first place, so that the given lines become the second
        // scene.
        ASSERT_TRUE(controler().scripts.DecodeScenes(assembled("scene\n" + oneScene(lines)), true));
        controler().backToScript();
    }
    static PKScreen& duel() { return *PKScreen::current(); }
};

TEST_F(OnTheMap, GeneralsWalkToAFreeCellAndAnAreaIsCleared) {
    play("move_own 0 6 5 up\nvanish_area 0 0 9 9 enemies");
    ASSERT_TRUE(runUntil([] { return hero(101).hidden == 1; }, 600));
    EXPECT_EQ(std::pair(hero(65).hidden + 0, hero(2).hidden + 0), std::pair(1, 0));
    EXPECT_EQ(std::abs(hero(2).cellX - 6) + std::abs(hero(2).cellY - 5), 1);
    EXPECT_EQ(hero(2).facing, kFacingUp);
}

// The tests' scene runs again after each change, and so do its walks.
TEST_F(OnTheMap, AWalkToATakenCellIsMadeOnce) {
    // Both lines aim at the cell where general 65 stands, the second by an offset of 0 0. A walk
    // that counted as done only on that very cell would start again at each pass, and the player
    // would never get his turn.
    for (const char* walk : {"move 2 6 5", "move_beside 2 65 0 0"}) {
        SCOPED_TRACE(walk);
        play(walk);
        ASSERT_TRUE(runUntil(awaitsPlayer, 600));
        EXPECT_EQ(std::abs(hero(2).cellX - 6) + std::abs(hero(2).cellY - 5), 1);
    }
}

TEST_F(OnTheMap, ObjectivesAreSortedByTheirMarkers) {
    using Texts = std::map<int, std::string>;
    // The text before the first marker is dropped, and `&other` adds to the conditions of defeat
    // behind those of `&lost`, so both spellings give the same lists.
    for (const char* text : {"x\n&win\nP\n&lost\nQ\n&other\nR", "&win\\nP\\n&lost\\nQ\\nR"}) {
        screen().winTexts = screen().loseTexts = {};
        ScriptCommonInfo::GenerateTalkList(text, &screen());
        EXPECT_EQ(screen().winTexts, (Texts{{0, "P"}}));
        EXPECT_EQ(screen().loseTexts, (Texts{{0, "Q"}, {1, "R"}}));
    }
}

TEST_F(OnTheMap, ADuelPlaysItsMovesAndAnUnknownOneDoesNotHang) {
    play("duel 2 65\nduel_enter left 甲 state=2\nduel_attack left 4\nduel_attack2 left 9\nduel_die left\n"
         "variable 0 set 1\ngame_ending");
    ASSERT_TRUE(runUntil(PKScreen::current, 5));
    const PKActor &left = *duel().leftActor, &right = *duel().rightActor;
    // The general named second in `duel 2 65` is the one on the left.
    EXPECT_EQ(left.general, &hero(65));
    const int start = left.x;
    run(61 + 59);
    EXPECT_EQ(std::pair(left.state, left.x), std::pair(int{PKActor::kAppearing}, start));
    ASSERT_TRUE(runUntil([] { return scriptVariable(0) == 1; }, 60));
    EXPECT_EQ(left.x, start + 96);
    // The two have passed each other: the right actor now has the smaller x and has changed his
    // side. Variable 0 was reached too, so neither attack number held up the lines behind it.
    EXPECT_EQ(std::pair(right.x, right.side), std::pair(left.x - 100, int{PKActor::kLeft}));
    EXPECT_EQ(std::pair(left.fallen, right.fallen), std::pair(true, false));
}

TEST_F(OnTheMap, ADuelThatItsScriptForgetsToEndReturnsToTheBattle) {
    play("duel 2 65\nduel_enter left 甲 state=2");
    ASSERT_TRUE(runUntil(PKScreen::current, 5));
    // The script has no `duel_end`, so the screen has to close by itself once its commands are
    // used up.
    ASSERT_TRUE(runUntil([] { return !PKScreen::current(); }, 200));
    EXPECT_EQ(kernel->getCurrentScreen(), &screen());
}

TEST_F(OnTheMap, TheSampleDuelReturnsToTheBattle) {
    ASSERT_TRUE(controler().scripts.LoadSFileName("Duel"));
    // The sample reads its opponent from variable 0, so this must be set before the script starts.
    setScriptVariable(0, hero(65).actorId);
    history->scriptMusicId = 3;
    controler().backToScript();
    ASSERT_TRUE(runUntil(PKScreen::current, 5));
    for (const auto& [name, state] :
         {std::pair("parry", PKActor::kStriking), {"blow", PKActor::kStrikingHard}, {"end", PKActor::kArmsUp}}) {
        ASSERT_TRUE(runUntil([wanted = state] { return duel().rightActor->state == wanted; }, 600));
        frames(5);
        picture(std::string("duel-") + name);
    }
    ASSERT_TRUE(runUntil(awaitsPlayer, 600));
    EXPECT_EQ(kernel->getCurrentScreen(), &screen());
    EXPECT_TRUE(screen().mapLayer->isVisible());
    // The music named in scriptMusicId plays again after the duel, and the beaten opponent has
    // left the map.
    EXPECT_EQ(std::pair(hero(65).hidden + 0, history->curMusicId), std::pair(1, 3));
}

} // namespace
