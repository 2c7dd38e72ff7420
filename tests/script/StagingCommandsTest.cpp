// The commands for places, marks and texts, on a battlefield without a screen.
#include "battle/view/MapElem.h"
#include "script/scenes/StoryCast.h"
#include "tests/script/ScriptTest.h"

namespace {

using StagingCommands = ScriptTest;

// Scripts number the generals from 1 and the records from 0, so the general with actorId 0 is
// written as "1" in a line.
std::string hid(const HistoryActor& general) { return std::to_string(general.actorId + 1); }

// A command that read a byte too few or too many would lose those behind it.
TEST_F(StagingCommands, EachReadsWhatTheAssemblerWrites) {
    for (const char* line : {"force_limit 5",
                             "menu yes",
                             "talk 甲",
                             "say 1 甲",
                             "banner 甲",
                             "title 甲",
                             "subtitle 甲",
                             "synopsis 甲",
                             "objectives 甲",
                             "aside 甲",
                             "retreat_lines",
                             "palette",
                             "look_at 1 1",
                             "head_state 5",
                             "remove_mark 1 1",
                             "movie",
                             "sound 1",
                             "background",
                             "free_move 1",
                             "face_appear 1 1 1",
                             "face_move 1 1 1",
                             "face_vanish 1",
                             "tell 甲",
                             "chapter 1 甲",
                             "actor_property",
                             "unit_image 1 9",
                             "if_clicked 1",
                             "clear_stage",
                             "appear 1 1 1",
                             "vanish 1",
                             "vanish_area 0 0 1 1",
                             "move 1 1 1",
                             "move_own 7 1 1",
                             "turn 1 up",
                             "act 1 0",
                             "change_image 1 1",
                             "duel 1 2",
                             "duel_enter left 甲",
                             "duel_say left 甲",
                             "duel_pose left 1",
                             "duel_attack left 1",
                             "duel_attack2 left 1",
                             "duel_die left",
                             "duel_result",
                             "duel_end"}) {
        // Without this, the 77 left by the line before would pass for a result of this one.
        setScriptVariable(0, 0);
        run(std::string(line) + "\nvariable 0 set 77");
        EXPECT_EQ(scriptVariable(0), 77) << line;
        EXPECT_EQ(scripts.commandList->size(), 3u) << line;
    }
}

TEST_F(StagingCommands, TestsAskWhereGeneralsStand) {
    const std::string mine = hid(own(2, 2)), friendly = hid(ally(5, 5)), near = hid(enemy(3, 3));
    enemy(5, 6).hidden = 1;
    // A `$` value is taken as the actorId itself, one below the number that a line would spell
    // out, hence the subtraction.
    setScriptVariable(4, std::stoi(near) - 1);
    // The ally counts among `ours`, while the hidden general at (5,6) isn't found, so `enemies`
    // beside the ally at (5,5) fails. Neighbours may touch at a corner, as (2,2) and (3,3) do. An
    // area includes its edges, and one whose second corner lies before the first, 5 5 2 2, is
    // empty rather than turned round.
    const std::pair<std::string, bool> cases[] = {
        {"if_at " + mine + " 2 2", true},
        {"if_at " + mine + " 3 3", false},
        {"if_at $4 3 3", true},
        {"if_at ours 5 5", true},
        {"if_at current 5 5", false},
        {"if_at enemies 5 6", false},
        {"if_at anyone 2 2", false},
        {"if_in anyone 2 2 2 2", true},
        {"if_in enemies -5 -5 3 3", true},
        {"if_in enemies 4 0 30000 30000", false},
        {"if_in anyone 5 5 2 2", false},
        {"if_adjacent " + mine + " $4", true},
        {"if_adjacent " + mine + " " + mine, false},
        {"if_adjacent ours enemies", true},
        {"if_adjacent enemies " + friendly, false},
        {"if_adjacent current anyone", false},
    };
    // With nobody acting, `current` names no one, and the two tests that use it must fail instead
    // of reading through the null pointer.
    history->curActor = nullptr;
    for (const auto& [test, expected] : cases) EXPECT_EQ(holds(test), expected) << test;
}

TEST_F(StagingCommands, AMarkComesAfterItsDelayAndAShakeEndsAtRest) {
    load("add_mark 3 4 delay=2 hold=3");
    std::vector<std::pair<int, int>> calls;
    for (int i = 0; i < 6; ++i) {
        const int result = scripts.currentCommand->HandleScript();
        calls.emplace_back(result, history->mapElems.size());
    }
    // The first two calls are the delay and leave the map bare. The third puts the mark there and
    // returns the hold of 3, which the next calls count down to 0. The mark outlasts its command,
    // so it takes `remove_mark` to empty the list.
    EXPECT_EQ(calls, (decltype(calls){{3, 0}, {2, 0}, {3, 1}, {2, 1}, {1, 1}, {0, 1}}));
    run("remove_mark 3 4");
    EXPECT_EQ(history->mapElems.size(), 0);

    HistoryActor& general = own(1, 1);
    EXPECT_EQ(run("act " + hid(general) + " 4"), 1);
    // The pose is kept one higher than it is written, 4 as 5, which leaves 0 for the -1 below.
    EXPECT_EQ(general.actionPose, 5);
    load("act " + hid(general) + " -1");
    // The same command runs twice, so it has to begin its count of frames afresh: a leftover would
    // make the second round shorter than 23.
    for (int round = 0; round < 2; ++round) {
        scripts.SetScriptList(0);
        EXPECT_EQ(finish(), 23);
        EXPECT_EQ(std::tuple(history->shakeActor, history->shakeOffset, general.actionPose), std::tuple(-1, 0, 0));
    }
}

TEST_F(StagingCommands, PicturesAndKeptTexts) {
    HistoryActor& general = own(1, 1);
    run("unit_image " + hid(general) + " 402\nunit_image " + hid(general) + " 3");
    // One command feeds two fields: 402 becomes the image and 3 the variant, without undoing the
    // image. A 0 resets both, the image to that of his job.
    EXPECT_EQ(std::pair(general.getHistoryImageFight(false), general.imageVariant), std::pair(402, 3));
    run("unit_image " + hid(general) + " 0");
    EXPECT_EQ(general.getHistoryImageFight(false), vxData->m_pJobImgIds[general.getJobId()]);
    EXPECT_EQ(general.imageVariant, 0);

    run("subtitle 一二三四五六七八九十\nhead_state 4");
    EXPECT_EQ(history->scriptText1, "一二三四五六七八九");
    EXPECT_EQ(scriptGeneral(1)->headState, 217);
}

TEST_F(StagingCommands, TheCommanderStandsAloneBeforeTheOthers) {
    history->storyActorCount = 0;
    EXPECT_EQ(std::pair(ChiefCommander(), Actor_zero_hide()), std::pair(-1, 0));
    enterStory(*scriptGeneral(0), 2, 9);
    enterStory(*scriptGeneral(1), 8, 9);
    // Both stand in row 9, so neither is alone and there is no commander. The third, by himself in
    // row 3, is taken.
    EXPECT_EQ(std::pair(ChiefCommander(), Actor_zero_hide()), std::pair(-1, 1));
    enterStory(*scriptGeneral(2), 5, 3);
    EXPECT_EQ(ChiefCommander(), 2);
    history->storyActorCount = 0;
}

} // namespace
