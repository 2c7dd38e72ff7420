/*
 * Runs short scripts and checks the way that control takes through them: tests with their blocks,
 * answers to choices, jumps, waits, and lists of commands that are put together without a script.
 * The results are read from script variables, generals and the battle's records. Variables, flags,
 * the test level and the stack of choices are state shared by the commands, so a test sets those
 * it relies on before it runs anything.
 */
#include "script/commands/FlowCommands.h"
#include "script/commands/TestCommands.h"
#include "tests/script/ScriptTest.h"

namespace {

using Steering = ScriptTest;

// Appends a digit to variable 0, so that it spells the way that the script took.
std::string step(int digit, int indent = 0) {
    // After the digits 1, 2 and 5 the variable reads 125, provided that it began at 0. The indent
    // keeps both lines in the same block.
    const std::string blanks(indent, ' ');
    return blanks + "variable 0 multiply 10\n" + blanks + "variable 0 add " + std::to_string(digit) + '\n';
}

TEST_F(Steering, TestsLeaveTheStackLevelWhetherTheyHoldOrNot) {
    setScriptFlag(1, true);
    setScriptVariable(7, -4);
    history->SetCurRound(3, 0);
    history->scriptGauge = 40;
    const std::pair<const char*, bool> cases[] = {
        {"if_flags", true},
        {"if_flags on=1 off=2,3", true},
        {"if_flags on=1,2", false},
        {"if_flags off=2,1", false},
        {"if_flags on=20000", false},
        {"if_flags off=-1", true},
        {"if_round 3", true},
        {"if_round 3 below", false},
        {"if_round 3 equal", true},
        {"if_round 3 5", false},
        {"if_turn own", true},
        {"if_turn enemies", false},
        {"if_chance 100", true},
        {"if_chance 0", false},
        {"if_value $7 equal -4", true},
        {"if_value $7 at_least -3", false},
        {"if_value -4 at_most $7", true},
        {"if_value $70000 equal 0", true},
        {"if_different 1 2", true},
        {"if_different 2 2", false},
        {"if_counter gauge 41 below", true},
        {"if_counter 3 0", false},
        {"case 1", false},
        {"if_answer", false},
        {"note nothing", true},
    };
    for (const auto& [test, expected] : cases) EXPECT_EQ(holds(test), expected) << test;
}

TEST_F(Steering, ElseFollowsTheBlockBeforeItAtAnyDepth) {
    const std::string script = "if_round 2\n" + step(1, 1) + " if_flags on=1\n" + step(2, 2) + " else\n" + step(3, 2) +
                               "else\n" + step(4, 1) + step(5);
    // Round 1 skips the outer block together with the inner `else` and takes the outer one: 4,
    // then 5. In round 2 the flag decides between 2 and 3, and the outer `else` is passed over.
    for (const auto& [round, flag, way] : {std::tuple{1, true, 45}, {2, true, 125}, {2, false, 135}}) {
        setScriptVariable(0, 0);
        history->SetCurRound(round, 0);
        setScriptFlag(1, flag);
        // The level begins at 5 and has to end at 4 by all three ways, so a skipped block must
        // leave it just as one that ran.
        Script::test_index = 5;
        run(script);
        EXPECT_EQ(scriptVariable(0), way);
        EXPECT_EQ(Script::test_index, 4);
    }
}

TEST_F(Steering, EachCaseTakesOneAnswer) {
    // A case takes its answer off the stack even when it doesn't match, so there must be one for
    // each case; only the second finds its 2.
    Chess::getInstance()->choiceStack = {2, 2, 2};
    run("case 1\n" + step(1, 1) + "case 2\n" + step(2, 1) + "case 3\n" + step(3, 1));
    EXPECT_EQ(scriptVariable(0), 2);
    EXPECT_TRUE(Chess::getInstance()->choiceStack.empty());
}

TEST_F(Steering, JumpsGoBackAndForthAndWaitsTakeTheirFrames) {
    // Variable 0 grows from 1 to 11 to 111; at 11 the jump back is still taken, at 111 no longer.
    // Three passes wait 3 frames each, which with one more makes 10, so waits of 0 and -5 add
    // nothing.
    EXPECT_EQ(run("label top\n" + step(1) + "wait 3\nif_value $0 at_most 11\n jump top\njump out\n" + step(2) +
                  "label out\nnote here\nwait 0\nwait -5\n" + step(3)),
              10);
    EXPECT_EQ(scriptVariable(0), 1113);
}

TEST_F(Steering, AGeneratedListIsTheHandlersOwnAndScenesSurviveIt) {
    load(step(1));
    int calls = 0;
    const auto witness = std::make_shared<int>();
    scripts.setScriptListIsNuLL();
    EXPECT_EQ(scripts.RunScript(), 0);
    scripts.add<ScriptDelaySet>(1);
    scripts.add<ScriptRunFun>([&calls, witness](int first, int second) { calls += first * second; }, 2, 3);
    EXPECT_EQ(finish(), 2);
    EXPECT_EQ(scripts.RunScript(), 0);
    EXPECT_EQ(calls, 12) << "a finished list runs its last command again";

    // Even from within one of its own commands.
    scripts.add<ScriptRunFun>([this, witness](int, int) { scripts.ClearScriptList(); });
    finish();
    // The local reference is the last one, so the clearing destroyed both functions, including the
    // one that was running.
    EXPECT_EQ(witness.use_count(), 1);
    scripts.SetScriptList(0);
    // Back in the scene, clearing must not touch the commands read from the script: the digit is
    // still added afterwards.
    scripts.ClearScriptList();
    finish();
    EXPECT_EQ(scriptVariable(0), 1);
}

TEST_F(Steering, VariablesAreSixteenBitsWide) {
    // Results are cut to sixteen bits: 300 * 300 = 90000 leaves 90000 - 65536 = 24464, and -32773
    // comes round to 32763. Dividing by 0 gives 0, while a remainder by 0 and the operation 9 keep
    // the value.
    const std::tuple<int, const char*, int> cases[] = {
        {-32768, "subtract 5", 32763}, {7, "add $1", 14},  {300, "multiply 300", 24464},
        {-7, "divide 2", -3},          {7, "divide 0", 0}, {7, "remainder 4", 3},
        {7, "remainder 0", 7},         {7, "9 1", 7},      {2, "multiply 2147483647", -2},
    };
    for (const auto& [before, operation, after] : cases) {
        setScriptVariable(1, before);
        run(std::string("variable 1 ") + operation + "\nvariable 9999 set 1\nvariable -1 set 1");
        EXPECT_EQ(scriptVariable(1), after) << operation;
    }
}

TEST_F(Steering, PropertiesGoBetweenGeneralsAndVariables) {
    own(1, 1);
    HistoryActor& second = own(2, 5);
    HistoryActor& guest = ally(3, 3);
    second.curDefence = 31;
    second.trainingBooks[kIntelligence] = 2;
    give(second, 33);
    setScriptVariable(50, second.actorId);
    const std::pair<int, int> reads[] = {
        {3, 31}, {11, second.GetAllBaseAbility(kIntelligence)}, {28, 1}, {29, 5}, {30, 2}, {36, 1}, {37, 0}, {20, -9},
    };
    for (const auto& [property, value] : reads) {
        run("variable 0 set -9\nread_property 0 $50 " + std::to_string(property));
        EXPECT_EQ(scriptVariable(0), value) << property;
    }

    run("variable 0 set 99\nwrite_property 0 2 33\nwrite_property 0 2 30\nwrite_property 0 2 17\n"
        "write_property 0 2500 33\nvariable 0 set 7\nwrite_property 0 3 32");
    EXPECT_EQ(second.GetCurHp(), 99);
    EXPECT_EQ(second.cellX, history->mapWidth - 1);
    EXPECT_NE(second.getJobId(), 99) << "there is no such job";
    // With 7 the guest joins the own army behind its two generals and is remembered under his
    // script number, 3; the 8 below sends him back and drops the record.
    EXPECT_EQ(history->ownBattleActors[2], &guest);
    EXPECT_EQ(guest.camp, kOwnCamp);
    EXPECT_EQ(history->friendBattleCount, 0);
    EXPECT_EQ(history->joinedFromFriends.count(3), 1u);

    run("variable 0 set 8\nwrite_property 0 3 32");
    EXPECT_EQ(history->friendBattleActors[0], &guest);
    EXPECT_EQ(history->ownBattleCount, 2);
    EXPECT_TRUE(history->joinedFromFriends.empty());
}

TEST_F(Steering, ALossIsMeasuredFromTheLastTimeThatItCounted) {
    HistoryActor& general = own(1, 1);
    const std::string test = "note \"he has lost 30 %\" #122 9,1,1,0,1 1,1,1,1,30";
    // Of 1000 HP, 299 lost is too little and 300 enough. That moment becomes the new start, so 500
    // counts as 200 lost since 700, and 400 as the next 300.
    for (const auto& [hp, expected] : {std::pair{1000, false}, {701, false}, {700, true}, {500, false}, {400, true}}) {
        general.SetCurHp(hp, 0);
        EXPECT_EQ(holds(test), expected) << hp;
    }
    history->clearSceneData();
    EXPECT_TRUE(ScriptExtendTest122::lastSeenStats.empty());
}

} // namespace
