// Whatever a general can have by birth, class, purchase, gear or formation shows in a battle. Each line
// puts a row of the effect table where its text says that it counts, and names what is measured there
// without it and with it. Whoever gives a new effect to somebody adds its line.
#include "battle/flow/Armies.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/rules/Resolution.h"
#include "battle/rules/States.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "script/ScriptHandler.h"
#include "script/commands/ActorStateCommands.h"
#include "tests/battle/rules/Encounter.h"
#include "tests/data/SampleGame.h"

namespace {

// For the table below, which stands outside the test.
class Situation : public Encounter {
public:
    using Encounter::a; // who acts
    using Encounter::action;
    using Encounter::ai;
    using Encounter::blow;
    using Encounter::equip;
    using Encounter::marks;
    using Encounter::nextRollIs;
    using Encounter::putIn;
    using Encounter::skill;
    using Encounter::t; // at whom
    using Encounter::walk;

    // The statistics are made once, if the history has none, and emptied for each new test object.
    Situation() {
        if (!history->battleStats) history->battleStats = new ActorBattleGainData;
        history->battleStats->clearData();
    }

    // One fixture object measures all lines of a table, so whatever a line may have changed is set
    // back here. Both random sources are seeded too, which makes a figure independent of the lines
    // before it.
    void start() {
        meet();
        // With 99 as the first roll a critical hit fails. A line that wants luck lowers these in
        // its arrangement, which runs later.
        firstRoll = secondRoll = 99;
        seedDice(1);
        ITools::getInstance()->resetHmRand(1);
        history->turnSide = 0;
        ai.clearMarks();
    }

    HistoryActor& friendAt(int x, int y) { return soldier(own(x, y)); }
    HistoryActor& foeAt(int x, int y) { return soldier(enemy(x, y)); }

    // --- what is measured ----------------------------------------------------
    int damage() { return -blow().gain_hp; }
    int hitChance() { return blow().probability; }
    // Losses are negative in an entry and are turned round here. A heal therefore reads as a
    // negative figure, such as -200 in the table.
    int harm() { return -cast().gain_hp; }
    int castChance() { return cast().probability; }

    // What a sure hit takes from the target after all rolls.
    int struck() { return resolve(std::make_unique<ActionSingleGain>(blow())); }
    int charmed() {
        // The action has to know the skill before it is weighed and resolved; for a blow it stays
        // without one.
        action.skill = &skill;
        return resolve(std::make_unique<ActionSingleGain>(cast()));
    }
    int leftAfterBlow() { return t->curHp - struck(); }

    // HP and MP that the start of a side's round brings.
    int hpOfRound() { return gainsOfRound(kOwnCamp).first; }
    // The same general is watched, but it is the other side whose round begins.
    int hpOfTheirRound() { return gainsOfRound(kEnemyCamp).first; }
    int mpOfRound() { return gainsOfRound(kOwnCamp).second; }

    // What all his figures together have gained since they were noted.
    int gained() { return abilities() - noted; }
    // Has to run before the effect is given, which is why the lines that use gained() call it in
    // their arrangement.
    void note() { noted = abilities(); }
    // Counts the generals that a blow from (4, 4) at (5, 4) would reach, without carrying it out.
    int reached() { return ai.actor = a, ai.GetAttackGain(4, 4, 5, 4, nullptr, false, 0)->singleGains.count(); }
    // The chance is cut to a whole number, to fit the common type of all measures.
    int secondBlow() { return ai.actor = a, static_cast<int>(ai.GetAttackTwiceProbably(t, true)); }
    int secondCast() { return ai.actor = a, static_cast<int>(ai.GetSkillTwiceProbably(a, &skill, true)); }
    // The skill is a template argument because a Measure is a plain function pointer and has no
    // room for further arguments.
    template <int skillId>
    int canCast() {
        return skillOf(skillId)->BeingAbleToCastSpells(a);
    }

    // The first roll of a hit is that for a critical one, which fails unless this is asked for.
    int firstRoll = 99;
    int secondRoll = 99; // of a thousand

private:
    // Makes the next two calls of rand() give firstRoll and secondRoll, by trying one seed after
    // another. With 100 * 1000 possible pairs this may take many tries, so a seed once found is
    // kept for the whole run.
    void seedRolls() {
        static std::map<std::pair<int, int>, unsigned> seeds;
        unsigned& seed = seeds[{firstRoll, secondRoll}];
        // A new map entry is 0, which means not searched yet, since the tried seeds begin at 1. If
        // the first roll does not fit, the second is not drawn and the next seed is tried.
        if (!seed) do
                srand(++seed);
            while (rand() % 100 != firstRoll || rand() % 1000 != secondRoll);
        // The search has used up the two rolls, or the seed was found earlier, so the sequence is
        // started again.
        srand(seed);
    }

    // Carries out an entry that has already been worked out and tells what it took from the
    // target. The action must still be empty, because the result is read from its first entry.
    int resolve(std::unique_ptr<ActionSingleGain> entry) {
        // Rules out a miss, so that the figure depends on the damage rolls alone.
        entry->probability = 100;
        action.singleGains.add(std::move(entry));
        // Directly before the resolution, since working out the entry may have drawn numbers
        // itself.
        seedRolls();
        resolveAction(*a, action, marks);
        // Read again from the action, as the resolution changes the entry after it has been handed
        // over. Damage booked as attackOtherHp is part of what the target loses.
        const ActionSingleGain& result = *action.firstEntry();
        return -result.gain_hp - result.attackOtherHp;
    }

    int abilities() {
        // Brings the maxima up to date first, so that an effect given a moment ago is contained in
        // the sum.
        a->resetHpOrMp(3, true);
        int sum = 0;
        for (int ability = kPower; ability <= kMpAbility; ++ability)
            sum += a->getRealAbility(ability, true, true, -1, -1, -1, false, false);
        return sum;
    }

    // Builds the commands for the start of a side's round but does not run them, and sums up what
    // they would do to this one general. The commands hold losses, so subtracting them gives
    // gains: a poison comes out as -80, a healing as 80.
    std::pair<int, int> gainsOfRound(int side) {
        ScriptHandler scripts;
        scripts.GenerateScriptListActorState(side, history);
        std::pair<int, int> gains;
        for (const auto& command : *scripts.commandList) {
            const auto* change = dynamic_cast<const ScriptChangeActorState*>(command.get());
            if (!change || change->actorId != a->actorId) continue;
            gains.first -= change->hpLoss;
            gains.second -= change->mpLoss;
        }
        return gains;
    }

    // A fixture without a test of its own needs some body; the classes made by TEST_F put theirs
    // in its place.
    void TestBody() override {}

    int noted = 0;
};

using S = Situation;
using Measure = int (*)(S&);

enum Holder { byAttacker, byTarget, byFriend, byTargetsFriend }; // the latter two stand beside them

// One expectation: what is measured without the row and with it, everything else being equal. By
// default the attacker holds the effect and nothing is arranged. The arrangement is a plain
// function pointer, so its lambdas capture nothing and reach the battle through their parameter.
struct Line {
    int row; // of the effect table, or a state
    int without, with;
    Measure measure;
    Holder holder = byAttacker;
    void (*arrange)(S&) = nullptr;
};

// Turns a member function into a plain function that a Line can hold.
template <int (S::*figure)()>
int of(S& s) {
    return (s.*figure)();
}

constexpr int kCavalry = 5, kArchers = 10;
constexpr unsigned char kForestCell = 2, kWall = 15;

// The figure without the effect is measured with the arrangement in place, so it need not be 100:
// against cavalry the blow starts at 90, and the 20 percent of row 256 make 108. Where a type has
// several lines, the last one also serves other rows of that type in AllChangeSomething. It must
// therefore be a line whose two figures differ, and lines such as the one with 75 and 75 have to
// stand before it.
const Line kLines[] = {
    // --- blows: the damage -----------------------------------------------------
    {251, 100, 110, of<&S::damage>},
    {341, 100, 90, of<&S::damage>, byTarget},
    {650, 100, 108, of<&S::damage>},
    {651, 100, 92, of<&S::damage>, byTarget},
    {264, 100, 110, of<&S::damage>, byAttacker, [](S& s) { s.a->baseSpeed = 5; }},
    {265, 100, 115, of<&S::damage>, byAttacker, [](S& s) { s.a->facing = s.a->getActionDirect(5, 4); }},
    {291, 100, 120, of<&S::damage>},
    {293, 100, 120, of<&S::damage>, byAttacker, [](S& s) { s.a->equipSlots[0]->setGoods(1); }},
    {294, 100, 122, of<&S::damage>},
    {307, 100, 150, of<&S::damage>},
    {256, 90, 108, of<&S::damage>, byAttacker, [](S& s) { s.t->setJobId(kCavalry); }},
    {344, 120, 96, of<&S::damage>, byTarget, [](S& s) { s.a->setJobId(kCavalry); }},
    {347, 110, 94, of<&S::damage>, byTarget, [](S& s) { s.a->setJobId(kArchers); }},
    {710, 100, 115, of<&S::damage>, byAttacker, [](S& s) { s.t->curHp = 800; }},
    {723, 100, 115, of<&S::damage>, byAttacker, [](S& s) { s.t->curHp = 499; }},
    {764, 95, 109, of<&S::damage>, byAttacker, [](S&) { history->terrainGrid[4][5] = kForestCell; }},
    {784, 100, 92, of<&S::damage>, byTargetsFriend},
    {552, 100, 204, of<&S::damage>, byAttacker, [](S& s) { s.a->curIntelligence = 800; }},
    {213, 100, 115, [](S& s) {
         // The raise is drawn anew for each blow, so the best of a hundred stands for its upper
         // end. The seeds set in start() keep the result the same from run to run.
         int most = 0;
         for (int i = 0; i < 100; ++i) most = std::max(most, s.damage());
         return most;
     }},
    {252, 100, 120, of<&S::struck>, byAttacker, [](S& s) { s.marks.assaultState = ActionMarks::kBlocked; }},
    {205, 100, 150, of<&S::struck>, byAttacker, [](S& s) { s.marks.actionType = ActionMarks::kPursuitAttack; }},
    {346, 75, 60, of<&S::struck>, byTarget,
     [](S& s) { s.marks.actionType = ActionMarks::kCounterAttack, history->turnSide = kEnemyCamp; }},
    {355, 100, 75, of<&S::struck>, byTarget, [](S& s) { s.t->maxHp = s.t->curHp = 300; }},
    {310, 100, 110, of<&S::struck>},
    {922, 100, 103, of<&S::struck>},
    {941, 100, 115, of<&S::struck>, byAttacker, [](S& s) { s.a->curHp = 400; }},
    {877, 100, 96, [](S& s) { return s.hpOfRound(), s.damage(); }, byTarget},
    // --- by chance ---------------------------------------------------------------
    {306, 100, 150, of<&S::struck>, byAttacker, [](S& s) { s.firstRoll = 2; }},
    {301, 150, 170, of<&S::struck>, byAttacker, [](S& s) { s.firstRoll = 0; }},
    {349, 150, 105, of<&S::struck>, byTarget, [](S& s) { s.firstRoll = 0; }},
    {741, 75, 75, of<&S::struck>, byAttacker,
     [](S& s) { s.marks.actionType = ActionMarks::kCounterAttack, history->turnSide = kEnemyCamp; }},
    {741, 100, 130, of<&S::struck>},
    {741, 100, 400, of<&S::struck>, byAttacker, [](S& s) { s.a->maxHp = 20000; }},
    {744, 180, 180, of<&S::struck>, byAttacker, // on top of a stronger one of its type
     [](S& s) { s.a->addSpecialEffect(824, 0, 0), s.secondRoll = 29; }},
    {744, 100, 150, of<&S::struck>, byAttacker, [](S& s) { s.secondRoll = 29; }},
    {744, 100, 400, of<&S::struck>, byAttacker, [](S& s) { s.t->maxHp = s.t->curHp = 20000, s.secondRoll = 29; }},
    {745, 100, 115, of<&S::struck>, byAttacker, [](S& s) { s.nextRollIs(29); }},
    {749, 100, 500, of<&S::struck>, byAttacker, [](S& s) { s.secondRoll = 19; }},
    {749, 100, 3000, of<&S::struck>, byAttacker, [](S& s) { s.t->maxHp = s.t->curHp = 20000, s.secondRoll = 19; }},
    {305, 3, 15, of<&S::secondBlow>},
    // --- blows: whether they land, and whom they reach -----------------------------
    {321, 65, 71, of<&S::hitChance>, byAttacker, [](S& s) { s.a->curExplosion = 50; }},
    {322, 95, 85, of<&S::hitChance>, byTarget},
    {211, 71, 77, of<&S::hitChance>, byAttacker, // a second time
     [](S& s) { s.a->addSpecialEffect(211, 0, 0), s.a->curExplosion = 50, s.walk(3); }},
    {211, 65, 71, of<&S::hitChance>, byAttacker, [](S& s) { s.a->curExplosion = 50, s.walk(3); }},
    {790, 100, 0, of<&S::struck>, byTarget},
    {208, 1, 2, of<&S::reached>, byAttacker, [](S& s) { s.foeAt(5, 5); }},
    {870, 1, 2, of<&S::reached>, byAttacker, [](S& s) { s.foeAt(6, 4); }},
    {852, 0, 25, [](S& s) {
         // Stands next to the attacker but is not the target of the blow. The sum is taken over
         // all entries that hit him, because the resolution may add some to the action.
         HistoryActor& beside = s.foeAt(4, 5);
         s.struck();
         int harm = 0;
         for (const auto& entry : s.action.singleGains)
             if (entry->hitActor == &beside) harm -= entry->gain_hp + entry->attackOtherHp;
         return harm;
     }},
    // --- what a blow earns -----------------------------------------------------------
    {203, 0, 1, [](S& s) { return s.struck(), static_cast<int>(s.marks.fightFollowMap.has_value()); }},
    {231, 0, 1, [](S& s) {
         // The type of attack is chosen for the best candidate, so mostGain has to be filled
         // before the loop. The second strike comes by chance, hence up to a hundred tries, ending
         // with the first success.
         s.ai.actor = s.a;
         s.ai.mostGain = s.ai.GetAttackGain(4, 4, 5, 4, nullptr, false, 0);
         int strikes = 0;
         for (int i = 0; i < 100 && !strikes; ++i) s.ai.GenerateAttackType(true), strikes = s.ai.chainAttackMap.has_value();
         return strikes;
     }},
    {616, 0, 1, [](S& s) { return s.t->curHp = 50, s.struck(), s.a->seidCounters[kActsAfterKill]; }},
    {753, 0, 2, [](S& s) {
         // Collects which states come up over a hundred blows. The figure is the number of
         // different ones, not how often they were given.
         std::set<int> states;
         for (int i = 0; i < 100; ++i)
             for (const auto& [buffId, _] : s.blow().addBuff) states.insert(buffId);
         return static_cast<int>(states.size());
     }},
    // --- savings from death ------------------------------------------------------------
    {548, 0, 50, of<&S::leftAfterBlow>, byTarget, [](S& s) { s.t->curHp = 50; }},
    {680, 0, 200, of<&S::leftAfterBlow>, byTarget, [](S& s) { s.t->curHp = 50; }},
    {821, 0, 1, of<&S::leftAfterBlow>, byTarget, [](S& s) { s.t->curHp = 50; }},
    // --- skills ----------------------------------------------------------------------------
    {401, 99, 113, of<&S::harm>, byAttacker, [](S& s) { s.skill.skill_type = 900, history->setCurAir(2); }},
    {457, 99, 108, of<&S::harm>, byAttacker, [](S& s) { s.skill.atk_type = {{2, 1}}; }},
    {788, 99, 92, of<&S::harm>, byTargetsFriend},
    {426, -200, -240, of<&S::harm>, byAttacker,
     [](S& s) { s.skill.object = 1, s.skill.seid = 60, s.skill.power = 0, s.skill.special_effe = {{0, 4}, {1, 100}}; }},
    {441, 90, 99, of<&S::castChance>, byAttacker, [](S& s) { s.a->curIntelligence = s.t->curIntelligence = 100; }},
    {442, 90, 81, of<&S::castChance>, byTarget, [](S& s) { s.a->curIntelligence = s.t->curIntelligence = 100; }},
    {454, 90, 93, of<&S::castChance>, byAttacker, [](S& s) { s.a->curIntelligence = s.t->curIntelligence = 100; }},
    {458, 0, 1, [](S& s) {
         // A lucky cast deals a quarter more than 99, cut to 123. Seeing that figure once in a
         // hundred casts is enough.
         int lucky = 0;
         for (int i = 0; i < 100; ++i) lucky |= s.harm() == 123;
         return lucky;
     }},
    {448, 75, 95, of<&S::charmed>, byAttacker, [](S& s) { s.marks.skillActionType = ActionMarks::kSecondCast; }},
    {451, 99, 148, of<&S::charmed>, byAttacker, [](S& s) { s.firstRoll = 2; }},
    {453, 148, 104, of<&S::charmed>, byTarget, [](S& s) { s.firstRoll = 0; }},
    {450, 0, 15, of<&S::secondCast>},
    {817, 0, 100, of<&S::secondCast>, byAttacker, [](S& s) { s.skill.power = 0, s.skill.seid = 60; }},
    {421, 0, 1, of<&S::canCast<1>>, byAttacker, [](S&) { history->setCurAir(3); }},
    {423, 0, 1, of<&S::canCast<92>>},
    {743, 0, 19, [](S& s) { return s.charmed(), -s.action.singleGains.back()->gain_hp; }, byTarget,
     [](S& s) { s.secondRoll = 29; }},
    {750, 99, 138, of<&S::charmed>, byAttacker,
     [](S& s) { s.skill.skill_type = 900, history->setCurAir(2), s.secondRoll = 29; }},
    {751, 0, 20, [](S& s) { return s.charmed(), s.action.gain_mp; }, byAttacker,
     [](S& s) {
         // The skill is made into a heal, the target is wounded and the caster has no MP left, so
         // there is room both for the healing and for the MP that are given back.
         s.skill.object = 1, s.skill.seid = 60, s.skill.power = 0, s.skill.special_effe = {{0, 4}, {1, 100}};
         s.t->curHp = 100, s.a->curMp = 0, s.secondRoll = 49;
     }},
    {752, 35, 55, [](S& s) { return s.charmed(), s.action.firstEntry()->buffProbability; }, byAttacker,
     [](S& s) { s.skill.skill_type = 906, s.secondRoll = 49; }},
    // --- rounds ------------------------------------------------------------------------------
    {503, 0, 50, of<&S::hpOfRound>, byAttacker, [](S& s) { s.a->curHp = 500; }},
    {546, 0, 50, of<&S::hpOfRound>, byAttacker, [](S& s) { s.a->curHp = 500; }},
    {869, 0, 50, of<&S::hpOfRound>, byAttacker, [](S& s) { s.a->curHp = 500, s.foeAt(9, 9); }},
    {890, 0, 40, of<&S::hpOfRound>, byFriend, [](S& s) { s.a->curHp = 500, s.putIn(*s.a, {101}); }},
    {504, 0, 5, of<&S::mpOfRound>, byAttacker, [](S& s) { s.a->curMp = 50; }},
    {672, 0, 60, of<&S::hpOfTheirRound>, byFriend, [](S& s) { s.a->curHp = 500; }},
    {566, 500, 550, [](S& s) {
         // The effect belongs to the general who ends his turn, but the HP are read from the
         // wounded friend beside him.
         HistoryActor& beside = s.friendAt(4, 5);
         beside.curHp = 500;
         s.a->set_action_finished(0);
         s.a->handleActionFinished();
         return beside.GetCurHp();
     }},
    {3407, 0, 1, [](S& s) {
         int rounds = 0;
         for (int round = 1; round <= 3; ++round) {
             history->SetCurRound(round, 0);
             // Emptied before each round, so that a skill granted in an earlier round is not
             // counted again. Of the three rounds one brings it.
             s.a->roundBossSkills.clear();
             s.a->getBossSkillByType(kBossSkills);
             rounds += !s.a->roundBossSkills.empty();
         }
         return rounds;
     }},
    // --- on the map -------------------------------------------------------------------------------
    {604, 3, 5, [](S& s) {
         // Walls off the whole field except for the cells 0 to 4 of row 4, a corridor that ends
         // under the general. The enemy beside it stops him at x = 2, so he reaches three cells;
         // with the effect he passes and reaches five.
         for (auto& row : history->terrainGrid) std::fill(row.begin(), row.end(), kWall);
         std::fill_n(history->terrainGrid[4].begin(), 5, 0);
         s.foeAt(2, 3); // beside the way to the left
         s.ai.GenerateMoveList(s.a, false);
         return BattleActor::moveList->size();
     }},
    {705, 0, 1, [](S& s) {
         // Two cells away, one more than the item reaches without the effect. A candidate in row 6
         // can therefore come only from the longer reach.
         s.friendAt(4, 6);
         s.ai.GenerateMoveList(s.a, false);
         s.ai.GenerateGoodGainList(vxData->m_mGoodsItem[801], 0);
         return static_cast<int>(std::ranges::count_if(s.ai.gainList, [](const auto& use) { return use->hit.y == 6; }));
     }},
    // --- abilities -----------------------------------------------------------------------------------
    {3131, 0, 30, of<&S::gained>, byAttacker, [](S& s) { s.note(); }},
    {3101, 0, 32, of<&S::gained>, byAttacker, [](S& s) { s.note(); }},
};

// The states that skills, items and the ground bring, by "buff_id".
const Line kStates[] = {
    {3, 1, 0, [](S& s) { return int{mayCast(s.a)}; }},
    {4, 1, 0, [](S& s) { return int{isAwake(s.a)}; }},
    {5, 1, 0, [](S& s) { return int{isAwake(s.a)}; }},
    {7, 0, -60, of<&S::hpOfRound>},
    {8, 0, 80, of<&S::hpOfRound>, byAttacker, [](S& s) { s.a->curHp = 500; }},
    {9, 0, -80, of<&S::hpOfRound>},
    {54, 5, 4, [](S& s) { return s.a->GetActorSpeed(1); }, byAttacker, [](S& s) { s.a->baseSpeed = 5; }},
    {111, 5, 6, [](S& s) { return s.a->GetActorSpeed(1); }, byAttacker, [](S& s) { s.a->baseSpeed = 5; }},
    {101, 100, 120, of<&S::damage>},
    {102, 100, 79, of<&S::damage>},
    {113, 100, 136, of<&S::damage>},
    {103, 99, 118, of<&S::harm>},
    {104, 99, 80, of<&S::harm>},
    {105, 100, 90, of<&S::damage>, byTarget},
    {106, 100, 110, of<&S::damage>, byTarget},
    {117, 100, 82, of<&S::damage>, byTarget},
    {107, 95, 97, of<&S::hitChance>},
    {109, 100, 150, of<&S::struck>, byAttacker, [](S& s) { s.firstRoll = 3; }},
};

// The rest is seen only in a running battle, by FollowUpsTest.
constexpr int kSeenElsewhere[] = {233};

// Gives 0 for a row that the table does not have.
int typeOf(int row) { return vxData->m_mSeid[row] ? vxData->m_mSeid[row]->type : 0; }

using Gives = std::function<void(HistoryActor&)>;

// Runs one line from a fresh battle up to its figure, with or without the gift. Called twice, it
// gives two figures that differ in nothing but the effect.
int measured(Situation& s, const Line& line, const Gives& give = nullptr) {
    s.start();
    // A neighbour is put on the field even when he is given nothing, so that his mere presence
    // cannot make the difference. He stands next to the general whom he helps, at (4, 3) or (6,
    // 4).
    HistoryActor& holder = line.holder == byFriend          ? s.friendAt(4, 3)
                           : line.holder == byTargetsFriend ? s.foeAt(6, 4)
                           : line.holder == byTarget        ? *s.t
                                                            : *s.a;
    // The arrangement comes before the gift: it may note the abilities as they were, or add a
    // first effect on top of which the new one has to count.
    if (line.arrange) line.arrange(s);
    if (give) give(holder);
    return line.measure(s);
}

// The row brings its own parameters, unlike the effects that other tests equip with figures of
// their choice.
Gives effect(int row) {
    return [=](HistoryActor& general) { general.addSpecialEffect(row, 0, 0); };
}

Gives state(int buffId) {
    return [=](HistoryActor& general) { general.updateActorBuff({{buffId, 1}}, nullptr, nullptr, false); };
}

using EffectsInUse = Situation;
constexpr int kCompound = 999; // has others for its parameters

// The rows of the effect table that the sample game gives to somebody for good.
class SampleEffects : public SampleGame {
public:
    // Gathers the row numbers from the tables listed in kSources, from items and from the
    // workshop. Compounds are then replaced by their parts, since a compound has no line of its
    // own.
    std::set<int> inUse() {
        std::set<int> rows;
        const auto take = [&](const Json::Value& cell, Reads reads) {
            for (const int row : numbers(cell, reads)) rows.insert(row);
        };
        for (const auto& [name, column, reads] : kSources)
            for (const Json::Value& row : table(name)) take(row[column], reads);
        for (const Json::Value& item : table("dic_item"))
            if (!item["ueid"].asInt()) take(item["seid"], each); // or it restores so much
        for (const Json::Value& row : table("dic_seid")) {
            if (row["ratg"].asInt()) rows.insert(row["seid"].asInt()); // drawn in the workshop
            // The erasing tells whether the compound was in use at all; the parts of one that
            // nobody has are left out.
            if (row["type"].asInt() == kCompound && rows.erase(row["seid"].asInt())) take(row["special_effe"], each);
        }
        // 0 names no row.
        rows.erase(0);
        return rows;
    }

    // Goes from the learned skills to the states they bring, and adds those of items and terrain.
    // The set of skills has to be complete before dic_skill is read, because skills that nobody
    // learns are skipped there.
    std::set<int> statesInUse() {
        std::set<int> skills, states;
        const auto take = [&](std::set<int>& found, const Json::Value& cell) {
            for (const int number : numbers(cell, each)) found.insert(number);
        };
        for (const Json::Value& learned : table("net_hero_skill")) take(skills, learned["skid"]);
        for (const Json::Value& skill : table("dic_skill"))
            if (skills.count(skill["skid"].asInt())) take(states, skill["buff_id"]);
        for (const Json::Value& item : table("dic_item")) take(states, item["buff_id"]);
        for (const Json::Value& ground : table("map_terrain")) take(states, ground["buff"]);
        states.erase(0);
        return states;
    }

private:
    // Lets the tests below create an object of this class directly, which an abstract class would
    // not allow.
    void TestBody() override {}

    // The columns that name effects, and how their cells are to be read. A new table that gives
    // effects has to be added here, or its rows escape the check for missing lines.
    static constexpr struct {
        const char* table;
        const char* column;
        Reads reads;
    } kSources[] = {
        {"dic_hero", "seid", each},
        {"dic_hero", "talent_seid", each},
        {"dic_job", "seid", each},
        {"net_hero_seid", "seid", each},
        {"net_jobclass_seid", "seid", each},
        {"dic_shizhuang_seid", "seid1", each},
        {"dic_shizhuang_seid", "cam_seid", each},
        {"dic_jewelry_add_attr", "attr_plus_seid", each},
        {"dic_strengthen_add_hp", "hp_plus_seid", each},
        {"dic_train_levelup", "seid", heads},
        {"net_fumo_show", "seid", each},
        {"net_interior_seid", "seid", each},
        {"net_post_actors", "effect", each},
        {"net_post_actors", "effectAdd", each},
        {"pvp_formation", "seid", each},
    };
};

// Compares both figures with fixed numbers, so a shift in the plain damage is noticed as well as
// one in the effect.
TEST_F(EffectsInUse, DoWhatTheirTextsSay) {
    for (const Line& line : kLines) {
        SCOPED_TRACE(vxData->m_mSeid[line.row]->Info);
        EXPECT_EQ(measured(*this, line), line.without) << "without " << line.row;
        EXPECT_EQ(measured(*this, line, effect(line.row)), line.with) << "with " << line.row;
    }
}

TEST_F(EffectsInUse, AllChangeSomething) {
    std::map<int, const Line*> lineOfType;
    // A later line of the same type replaces an earlier one.
    for (const Line& line : kLines) lineOfType[typeOf(line.row)] = &line;
    for (const int row : SampleEffects().inUse()) {
        const int type = typeOf(row);
        if (std::ranges::count(kSeenElsewhere, type)) continue;
        // An unknown type adds a null pointer to the map, which the assertion below reports before
        // it is used. That ends the test at the first missing line.
        const Line* line = lineOfType[type];
        ASSERT_TRUE(line) << "no line for " << row << ' ' << vxData->m_mSeid[row]->Info;
        // The row may be another one than that of the line and have other figures, so no number
        // can be expected here, just a difference. The two measurements may run in either order,
        // since both start afresh.
        EXPECT_NE(measured(*this, *line, effect(row)), measured(*this, *line)) << row << vxData->m_mSeid[row]->Info;
    }
}

TEST_F(EffectsInUse, StatesDoWhatTheirTextsSay) {
    std::set<int> seen;
    for (const Line& line : kStates) {
        SCOPED_TRACE(vxData->m_mBuffElem[line.row]->name);
        EXPECT_EQ(measured(*this, line), line.without) << "without " << line.row;
        EXPECT_EQ(measured(*this, line, state(line.row)), line.with) << "with " << line.row;
        // Remembers the measured states, so that the loop below can demand a line for each state
        // the sample game brings.
        seen.insert(line.row);
    }
    for (const int buffId : SampleEffects().statesInUse())
        EXPECT_TRUE(seen.count(buffId)) << "no line for " << buffId << ' ' << vxData->m_mBuffElem[buffId]->name;
}

// Nobody pays for what he has already.
TEST_F(EffectsInUse, AddToThoseThatHeWasBornWith) {
    for (const auto& [heroId, ownRows] : vxData->m_mHeroOpenSeid) {
        HistoryActor& general = fresh(heroId);
        const auto buy = [&](const auto& rows) {
            for (const auto& [_, offer] : rows) {
                // Takes away the row bought in the previous round of the loop and leaves him with
                // what he has by nature.
                general.UpdataGoodEffect(0);
                const int type = typeOf(offer->seid);
                const auto born = general.seidMap.find(type);
                // A type that he does not have yet is sure to be new to him, so there is nothing
                // to compare.
                if (born == general.seidMap.end()) continue;
                // A copy, because the purchase changes the entry in the map. If the figures were
                // equal afterwards, the offer would have been worthless to him.
                const auto before = born->second;
                general.addSpecialEffect(offer->seid, 0, 0);
                EXPECT_NE(general.seidMap[type], before)
                    << general.actorId + 1 << " buys " << vxData->m_mSeid[offer->seid]->Info;
            }
        };
        buy(ownRows);
        // The same question for the effects that his class offers.
        buy(vxData->m_mJobClassOpenSeid[general.getOccupationType()->cid]);
    }
}

// --- skills ----------------------------------------------------------------------

bool doesSomething(const SkillAttr& skill, const ActionSingleGain& entry) {
    // What this kind grants does not show in the entry that is examined here, so the skill is
    // accepted by its number.
    constexpr int kGrantsBlows = 71; // when it has been carried out
    if (entry.noEffect || !entry.hitActor) return false;
    if (skill.seid == kGrantsBlows) return true;
    // A cure counts if the target really has a state of that type; merely listing the type is not
    // enough.
    for (const auto& [type, _] : entry.eliminateBuff)
        if (isInStateOfType(*entry.hitActor, type)) return true;
    // The field has two values for no change, 0 and kNoWeather.
    const bool changesField = entry.effectParam29 && entry.effectParam29 != ActionSingleGain::kNoWeather;
    // Compared with 1 and not just with 0, since other values need not mean that somebody was
    // moved.
    const bool moves = entry.effect39 || entry.effect42 || entry.effect130 || entry.assault == 1 || entry.drag;
    return entry.gain_hp || entry.gain_mp || !entry.addBuff.empty() || !entry.eliminatePlusBuff.empty() ||
           entry.effect21 || entry.effectCode || entry.effect303 || entry.inductActorId || changesField || moves;
}

// Sets up a small battle in which almost any skill should find a use, and asks the computer's own
// search for candidates whether it does. Both sides are wounded, short of MP and in bad states, so
// that heals, cures and attacks all have something to work on.
class SkillsInUse : public Battlefield {
protected:
    // In this weather and on this ground, among wounded and afflicted generals of both sides.
    bool works(int heroId, SkillAttr& skill, int weather, unsigned char terrain) {
        constexpr int kSecondMachine = 902, kThirdMachine = 903, kGreatMachine = 904, kSkillSplitsMachine = 127;
        // First of all, since the weather, the ground and the generals below belong to the new
        // field.
        clearField();
        history->setCurAir(weather);
        for (auto& row : history->terrainGrid) std::fill(row.begin(), row.end(), terrain);
        HistoryActor& caster = veteran(heroId, 0, 5, 5);
        // The comrades stand in a row below the caster, from (4, 6) on. If he is one of the three
        // himself he is left out and the others close up.
        int x = 4;
        for (const int comrade : {1, 2, 3}) // the oath calls one of them
            if (comrade != heroId) afflict(veteran(comrade, 0, x++, 6));
        // Two enemies are next to the caster at (5, 5) and two are three cells away in a straight
        // line, for skills of short and of long reach.
        for (const auto& [foe, cell] : {std::pair(101, DPoint{6, 5}), {102, {5, 4}}, {103, {8, 5}}, {104, {5, 2}}})
            afflict(veteran(foe, 2, cell.x, cell.y));
        // The machines need a special cast. To be split, the great one must be on the field and
        // the other two hidden; to summon the great one, the other two must stand there.
        if (skill.seid == kSkillSplitsMachine) {
            veteran(kGreatMachine, 0, 4, 5);
            veteran(kSecondMachine, 0, 0, 0).hidden = veteran(kThirdMachine, 0, 0, 1).hidden = 1;
        } else if (skill.seid == kSkillSummonsMachine && skill.power == kGreatMachine) {
            veteran(kSecondMachine, 0, 4, 5), veteran(kThirdMachine, 0, 4, 4);
        }
        --caster.curMp; // there is a skill that brings MP
        activate(caster);
        // Not a failure yet: the weather or the ground may forbid the skill here and allow it in
        // another setting.
        if (!skill.BeingAbleToCastSpells(&caster)) return false;
        ai.GenerateSkillGainList(&skill, 0);
        for (const auto& candidate : ai.gainList)
            for (const auto& entry : candidate->singleGains)
                if (doesSomething(skill, *entry)) return true;
        return false;
    }

    // Puts a general on the field in a known condition. Generals of the caster's camp get level 60
    // and the others level 1, which keeps skills from failing for lack of strength.
    static HistoryActor& veteran(int heroId, int camp, int x, int y) {
        HistoryActor& general = field(heroId, camp, x, y);
        general.SetActorLv(camp ? 1 : 60, 0);
        // A general may have been hidden or have used up his casts in an earlier setting, so both
        // are undone.
        general.hidden = 0;
        general.skillCastCounts.clear();
        general.skillHitCounts.clear();
        // The order matters: abilities follow from the level, effects build on them, and HP and MP
        // come last because they depend on both.
        general.InitFiveBaseAbility();
        general.UpdataGoodEffect(1);
        general.InitHPAndMPAbility();
        return general;
    }

    static void afflict(HistoryActor& general) {
        // The old states go first, so that each setting begins with the same two.
        general.CancleActorAllDebuff();
        general.updateActorBuff({{2, 1}, {13, 1}}, nullptr, nullptr, false);
        // A tenth and one point more, so he is badly wounded but alive even if the maximum is
        // below ten: 995 gives 99 + 1 = 100.
        general.curHp = general.maxHp / 10 + 1;
        // Leaves one point to be drained and nearly the whole maximum to be restored.
        general.curMp = 1;
    }
};

TEST_F(SkillsInUse, CanBeCastSomewhereByWhomeverLearnsThem) {
    constexpr int kWeathers = 5;
    constexpr unsigned char kPlain = 0, kForest = 2, kMountain = 4, kBridge = 8;
    for (const auto& [heroId, _] : vxData->m_mHeroOpenSeid) {
        HistoryActor& learner = fresh(heroId);
        // Starts from an empty list, so that it holds just what he learns up to level 99.
        learner.skills.clear();
        learner.UpdateSkills(99);
        // Loops over a copy, because works() sets up the same hero again and may change his skills
        // in the middle of the loop.
        for (const auto& [skillId, _] : HistoryActor::Ids(learner.skills)) {
            bool isOfUse = false;
            // Five kinds of weather on four kinds of ground make at most 20 settings. Once one of
            // them works, the || below keeps the others from being set up.
            for (int weather = 1; weather <= kWeathers; ++weather)
                for (const unsigned char terrain : {kPlain, kForest, kMountain, kBridge})
                    isOfUse = isOfUse || works(heroId, *skillOf(skillId), weather, terrain);
            EXPECT_TRUE(isOfUse) << vxData->m_mDicHero[heroId - 1]->name << " learns " << skillId << ' '
                                 << skillOf(skillId)->name;
        }
    }
}

} // namespace
