/*
 * Resolves forecast blows and skills between two generals and compares the outcome with worked
 * figures. A forecast goes into the shared action, the marks say what kind of action it is, and
 * resolving rolls the hit, changes that entry in place and appends the attacker's own entry at the
 * end. Table cases run in a fixed order: a new meeting, then the arrangement, then the effects of
 * both sides, then the figure. Because each case replaces the generals, the action and the marks,
 * the arrangements are stored as functions and run late. Tests of several actions in a row rely on
 * marks and counters that outlive one action.
 */
#include "battle/rules/Resolution.h"
#include "battle/rules/Figures.h"
#include "data/GameIds.h"
#include "tests/battle/rules/Encounter.h"

#include <random>

namespace {

// The forecast is a sure hit of 200 damage, which is critical only with the effect kCritical.
class ResolutionTest : public Encounter {
protected:
    using Arrange = std::function<void()>;

    // Losses are negative, so a positive hpGain makes the action a heal. The entry belongs to the
    // action, and the reference should not be used once the action is replaced.
    ActionSingleGain& forecast(HistoryActor& general, int hpGain = -200) {
        ActionSingleGain& entry = action.singleGains.addFor(&general);
        entry.gain_hp = hpGain;
        entry.baseDamage = -100;
        entry.probability = 100;
        return entry;
    }

    // Stands in for a whole action: it fills in what the case left open, resolves, and returns the
    // first target's entry. HP of the generals stay as they were, as the results are only written
    // into the entries.
    ActionSingleGain& resolve() {
        // A case that made its own forecasts, such as one with three targets, keeps them;
        // otherwise one plain hit on t is added.
        if (action.singleGains.empty()) forecast(*t);
        // Without this a chance critical could turn 200 into 300 and make the figures depend on
        // the dice. Whoever already has the effect, as with kCritical, keeps his own chance.
        for (const int criticalChance : {306, 451})
            if (!a->isHadSpecial(criticalChance)) give(*a, criticalChance, {-100});
        resolveAction(*a, action, marks);
        return *action.firstEntry();
    }

    // One more action between the same generals.
    ActionSingleGain& again(int hpGain = -200) {
        // The new action would forget the skill, so it is carried over. Marks, shields, counters
        // and current HP are left alone, which is what lets a test see the effect of one action on
        // the next.
        SkillAttr* const cast = action.skill;
        action = ActionGain();
        action.skill = cast;
        forecast(*t, hpGain);
        return resolve();
    }

    // Turns the sign round, so that the tables list damage as positive numbers.
    void checkDamage(const std::vector<Case>& cases) {
        check(cases, [this] { return -resolve().gain_hp; });
    }

    // Valid after resolve(), when the attacker's entry stands last. Before that the last entry is
    // a target's.
    int ownGain() const { return action.singleGains.back()->gain_hp; }
    ActionSingleGain& entryAt(int index) { return *action.singleGains.at(index); }

    // The kind is captured by value, since the function runs later, after meet() has cleared the
    // marks.
    Arrange as(int kind) {
        return [=, this] { marks.actionType = kind; };
    }
    // Points the action at the fixture's own skill, so a case may still change that skill's fields
    // before or after this runs.
    Arrange casting(int kind = ActionMarks::kMainCast) {
        return [=, this] { action.skill = &skill, marks.skillActionType = kind; };
    }
    // t is looked up when the function runs, not when it is made; by then meet() has put a new
    // general in its place.
    Arrange withHp(int hp) {
        return [=, this] { t->curHp = hp; };
    }

    // Such a blow does three quarters of the damage, 150 of 200, before any bonus.
    const Arrange secondBlow = [this] {
        marks.actionType = ActionMarks::kDoubleAttack;
        marks.attackTwiceMap = {1, 2, SecondBlow::kMainBlow};
    };
    // A chance of 100 makes the critical certain, and a critical is worth half as much again: 300
    // instead of 200.
    const Effect kCritical = {306, {100}};
    const Effect kCriticalSkill = {451, {100}};
};

// Most rows are a share of the 200. A second cast starts at 75 percent like a second blow, and 448
// adds its 10 to that share: 85 percent of 200 is 170.
TEST_F(ResolutionTest, TheKindOfHitScalesTheDamage) {
    // The side on turn matters for 346: the general struck by a counter is t, an enemy, so it has
    // to be the enemy's turn.
    const Arrange counter = [this] { marks.actionType = ActionMarks::kCounterAttack, history->turnSide = kEnemyCamp; };
    checkDamage({{"main", 200},
                 {"half", 100, {}, {}, as(ActionMarks::kHalfAttack)},
                 {"second blow", 150, {}, {}, secondBlow},
                 {"second blow with bonuses", 191, {{303, {10}}, {917, {10}}, {1305, {50}}}, {}, secondBlow},
                 {"second blow evaded", 0, {}, {{383}}, secondBlow},
                 {"mutual strike in full", 200, {{670}}, {}, as(ActionMarks::kMutualAttack)},
                 {"pursuit", 240, {{205, {20}}}, {}, as(ActionMarks::kPursuitAttack)},
                 {"sweep", 140, {{1343, {1, 30}}}, {}, as(ActionMarks::kSweepAttack)},
                 {"second cast", 170, {{448, {10}}}, {}, casting(ActionMarks::kSecondCast)},
                 {"answering cast", 100, {{412, {1, -50}}}, {}, casting(ActionMarks::kAnswerCast)},
                 {"blocked push", 230, {{252, {30}}}, {}, [this] { marks.assaultState = ActionMarks::kBlocked; }},
                 {"skills grow from level 30", 220, {}, {}, [this] { action.skill = &skill, a->level = 50; }},
                 {"but not those whose power names a machine",
                  200,
                  {},
                  {},
                  [this] { action.skill = &skill, skill.seid = 126, skill.power = 901, a->level = 50; }},
                 {"counter", 150, {}, {}, counter},
                 {"counter, resisted on his own turn", 100, {{234, {25}}}, {{346, {50}}}, counter}});
}

// The bonuses are added to the counter's share rather than multiplied: 75 + 15 + 10 makes 100
// percent, so the first counter does the full 200. The second has lost both and falls back to 75
// percent, or 150.
TEST_F(ResolutionTest, CounterBonusesServeOnce) {
    equip(*t, {{257, {15}}});
    // The missed blow is what earns the bonus of 257 for the one who was missed.
    forecast(*t).probability = 0;
    resolve();
    // The helpers let a strike t, so the two change places for the counter.
    std::swap(a, t);
    marks.followUpBonus = 10;
    marks.actionType = ActionMarks::kCounterAttack;
    EXPECT_EQ(again().gain_hp, -200);
    EXPECT_EQ(marks.actionType, ActionMarks::kMainAttack);
    // Resolving has set the kind back to a main attack, so a second counter has to be marked
    // again.
    marks.actionType = ActionMarks::kCounterAttack;
    EXPECT_EQ(again().gain_hp, -150);
}

// Tests both sides of each limit. A roll below the chance is critical: with fortune 150 the chance
// is 7, so a roll of 6 is critical and a roll of 7 is not.
TEST_F(ResolutionTest, CriticalChanceFollowsFortune) {
    const auto isCritical = [this](int fortune, int roll) {
        meet();
        a->curFortune = fortune;
        // A bonus of 0 changes nothing, but its presence keeps resolve() from adding the -100 that
        // would rule out criticals.
        equip(*a, {{306, {0}}});
        // Has to come right before resolve(), because any other draw from rand() in between would
        // use up the prepared roll.
        nextRollIs(roll);
        return resolve().deadly_attack == 1;
    };
    for (const auto& [fortune, chance] : {std::pair{10, 1}, {100, 2}, {150, 7}, {200, 12}, {250, 31}, {900, 50}}) {
        EXPECT_TRUE(isCritical(fortune, chance - 1)) << fortune;
        EXPECT_FALSE(isCritical(fortune, chance)) << fortune;
    }
}

// A cut of 50 turns the critical 300 into 150. Where two cuts meet, both are taken from the same
// 225, the critical second blow: 225 - 112 - 90 leaves 23. Taking one after the other would leave
// more. In the arena it is the bonus of 301 that is halved, so 300 + 160 becomes 300 + 80.
TEST_F(ResolutionTest, CriticalsAndSecondBlowsMeetTheirCuts) {
    const Arrange arena = [] { history->battleType = kArenaBattle; };
    // The map holds actor ids plus one, here and in the next arrangement.
    const Arrange inPincer = [this] { action.pincerMap = {own(0, 0).actorId + 1}; };
    const Arrange againstPincer = [this] { action.pincerMap = {t->actorId + 1}; };
    const Arrange secondCast = casting(ActionMarks::kSecondCast);
    const Effect cut = {349, {50}}, upheld = {856};
    checkDamage({{"critical", 300, {kCritical}},
                 {"harder", 460, {kCritical, {301, {80}}}},
                 {"but not against 855", 300, {kCritical, {301, {80}}}, {{855}}},
                 {"capped by 877", 400, {kCritical, {301, {80}}}, {{877}}},
                 {"critical skill", 320, {kCriticalSkill, {449, {100}}}, {}, casting()},
                 {"critical skill cut", 210, {kCriticalSkill}, {{453, {30}}}, casting()},
                 {"cut", 150, {kCritical}, {cut}},
                 {"cut to nothing leaves 1", 1, {kCritical}, {{349, {100}}}},
                 {"pierced", 300, {kCritical, {767}}, {cut}},
                 {"upheld", 150, {kCritical, {767}}, {cut, upheld}},
                 {"310 pierces and adds both parts", 390, {kCritical, {310, {10, 20}}}, {cut}},
                 {"or the first without a cut", 330, {kCritical, {310, {10, 20}}}},
                 {"and nothing when upheld", 150, {kCritical, {310, {10, 20}}}, {cut, upheld}},
                 {"a partner of a pincer is not cut", 300, {kCritical}, {cut}, inPincer},
                 {"a counter against it is", 150, {kCritical}, {cut}, againstPincer},
                 {"1201 always cuts", 240, {kCritical, {767}}, {cut, {1201, {20}}}, inPincer},
                 {"second blow cut", 90, {}, {{356, {40}}}, secondBlow},
                 {"both cuts are of the same damage", 23, {kCritical}, {cut, {356, {40}}}, secondBlow},
                 {"second cast warded off", 1, {}, {{447}}, secondCast},
                 {"ward pierced", 180, {{853}, {965, {20}}}, {{447}}, secondCast},
                 {"ward upheld", 1, {{853}}, {{447}, upheld}, secondCast},
                 {"halved between players", 380, {kCritical, {301, {80}}}, {}, arena},
                 {"and so is the cap", 300, {kCritical, {301, {80}}}, {{877}}, arena}});
}

// Several rows give another figure if two steps change places. A cap of a tenth of 1000 HP makes
// 100, and the critical then raises it to 150; the cap that comes later brings the critical 300
// down to 100. Likewise 542 leaves 1 damage and the 30 of true damage are added afterwards, giving
// 31.
TEST_F(ResolutionTest, DamageRulesMeetInTheirOrder) {
    const Arrange threeTargets = [this] {
        action.skill = &skill;
        skill.atk_share_max = 100;
        // Three forecasts of 300 each, with t first because the table reads the first entry.
        // Shared among three, each is left with 100.
        for (HistoryActor* struck : {t, &enemy(0, 0), &enemy(1, 0)}) forecast(*struck, -300);
    };
    checkDamage({{"the cap comes before the critical", 150, {kCritical}, {{351, {10}}}},
                 {"this one after it", 100, {kCritical}, {{754, {10}}}},
                 {"true damage comes on top of the least", 31, {{544, {30}}}, {{542, {500}}}},
                 {"own blood", 260, {{311, {5, 60}}}},
                 {"not his last", 200, {{311, {5}}}, {}, [this] { a->curHp = 50; }},
                 {"resisted by health", 180, {}, {{461, {20}}}, withHp(500)},
                 {"shared among three", 100, {}, {}, threeTargets},
                 {"percent and per mille add up", 260, {{926, {20}}, {938, {10, 15, 100}}}},
                 {"at least a share of his power", 300, {{775, {75}}}},
                 {"harder below a threshold", 160, {}, {{835, {50, 20}}}, withHp(400)},
                 {"nothing at it", 200, {}, {{835, {50, 20}}}, withHp(500)},
                 {"holds at a threshold", 100, {}, {{895, {30, 100}}}, withHp(400)},
                 {"unless charged", 200, {}, {{895, {30, 100}}}, [this] { t->curHp = 400, a->seidCounters[1078] = 1; }},
                 {"906 needs its counter", 200, {}, {{906, {1, 50}}}},
                 {"and then takes all", 0, {}, {{906, {1, 50}}}, [this] { t->seidCounters[906] = 0; }},
                 {"attuned to another element", 20, {}, {{850, {300, 10}}, {63}}, casting()},
                 {"a shot always suits", 600, {}, {{850, {300, 10}}}, [this] { makeArcher(*a); }},
                 {"no more than he has", 120, {}, {}, withHp(120)}});
}

// Extra damage has a field of its own and is not part of gain_hp. Effect 741 takes 5 percent of
// 1000 HP, so 50; with 776 it is 80, and a lessening of 40 percent leaves 30.
TEST_F(ResolutionTest, ExtraDamageStandsBesideTheHit) {
    const Effect byMaxHp = {741, {5, 999}};
    // The shield's size is copied into the inner function, which runs long after this call has
    // returned.
    const auto shielded = [this](int shield) { return [=, this] { t->setDefShield(shield); }; };
    check({{"adds up", 80, {byMaxHp, {776, {30}}}},
           {"none on who falls anyway", 0, {byMaxHp}, {}, withHp(200)},
           {"none in a counter", 0, {byMaxHp}, {}, as(ActionMarks::kCounterAttack)},
           {"none against 854", 0, {byMaxHp}, {{854}}},
           {"1079 replaces it, even then", 7, {byMaxHp, {1079, {7, 9}}}, {{854}}},
           {"none with a miss", 0, {byMaxHp}, {{740, {1000}}}},
           {"lessened", 30, {byMaxHp}, {{1062, {40}}}},
           {"a plain shield lets it pass", 50, {byMaxHp}, {}, shielded(20)},
           {"that of 1023 takes it first", 30, {byMaxHp}, {{1023}}, shielded(20)},
           {"of a skill, limited",
            90,
            {{619, {952, 50, 70}}, {1222, {20}}},
            {},
            [this] { action.skill = &skill, skill.seid = 1; }}},
          [this] { return -resolve().attackOtherHp; });
}

// Every gain is set to something other than zero beforehand, so that a zero afterwards proves it
// was cleared. The skill's MP are charged even on a miss, whereas a plain blow costs nothing.
TEST_F(ResolutionTest, AMissLeavesNothingButTheCostOfASkill) {
    for (const bool isSkill : {false, true}) {
        meet();
        if (isSkill) action.skill = &skill;
        ActionSingleGain& entry = forecast(*t);
        entry.probability = 0;
        entry.gain_mp = action.gain_hp = action.mpCost = 10;
        entry.addBuff = entry.eliminateBuff = action.reboundBuffId = {{1, 1}};
        resolve();
        EXPECT_EQ(std::tuple(entry.gain_hp, entry.gain_mp, ownGain()), std::tuple(0, 0, 0));
        EXPECT_TRUE(entry.eliminateBuff.empty() && action.reboundBuffId.empty());
        EXPECT_EQ(action.gain_mp, isSkill ? -10 : 0);
        EXPECT_EQ(entry.addBuff.size(), isSkill); // its states have a roll of their own
    }
}

// The hit and the critical draw from separate generators. Resetting the battle's generator to the
// same seed makes resolve() draw the very number read here, so a chance equal to the roll misses
// and one more hits.
TEST_F(ResolutionTest, TheHitIsRolledWithTheBattlesOwnDice) {
    ITools::getInstance()->resetHmRand(5);
    const int roll = ITools::getInstance()->getHmRand();
    for (const int chance : {roll, roll + 1}) {
        meet();
        ITools::getInstance()->resetHmRand(5);
        forecast(*t).probability = chance;
        // If the hit were rolled with rand() as well, two draws would be counted.
        EXPECT_EQ(drawsOf([this] { resolve(); }), 1); // the critical roll
        EXPECT_EQ(entryAt(0).probability, chance > roll ? 100 : 0);
    }
    // Chances to dodge are per mille and add up: 600 and 400 make a miss certain.
    checkDamage({{"dodged", 0, {}, {{740, {600}}, {1215, {400}}}},
                 {"but not in his sleep", 200, {}, {{740, {1000}}, {5}}},
                 {"dodges a listed class", 0, {}, {{786, {100, 77, 0, kAny}, 2}}},
                 {"evades once", 0, {}, {{790}}},
                 {"only once", 200, {}, {{790}}, [this] { t->evadeUseCount = 1; }},
                 {"a miss makes the second blow sure", 200, {}, {{790}}, [this] { a->seidCounters[868] = 1; }}});
}

// The figure is the HP left after both the hit and the extra damage. The hit alone takes no more
// than he has, so an unsaved general ends at 0, while extra damage can go below: 230 - 200 - 50 is
// -20.
TEST_F(ResolutionTest, SavingsFromDeathLeaveTheirHp) {
    // The first falls to the 200 of the hit itself. The second survives it with 30 HP and falls to
    // the extra 50, so the saving has to be tried again at that later point.
    const Arrange weak = withHp(150), lowEnough = withHp(230);
    const Effect extra = {741, {5, 999}};
    check({{"unsaved", 0, {}, {}, weak},
           {"unhurt", 150, {}, {{548, {1}}}, weak},
           {"and hardened", 250, {}, {{548, {1}}, {818, {10}}}, weak},
           {"fed by the blow", 350, {}, {{770, {1}}}, weak},
           {"one HP", 1, {}, {{821, {1}}}, weak},
           {"from a sure blow, too", 1, {}, {{821, {1}}}, [this] { t->curHp = 150, a->seidCounters[868] = 1; }},
           {"used up", 0, {}, {{821, {1}}}, [this] { t->curHp = 150, t->setAvoidDead(1); }},
           {"rises, lessened by the attacker", 200, {{555, {50}}}, {{977, {1, 40}}}, weak},
           {"680 comes on top", 300, {}, {{821, {1}}, {680, {1, 30}}}, [this] { t->curHp = 150, t->setAvoidDead(1); }},
           {"extra damage kills", -20, {extra}, {}, lowEnough},
           {"one HP after that, too", 1, {extra}, {{821, {1}}}, lowEnough},
           {"rises after that, whatever the blow took", 100, {extra}, {{977, {1, 10}}}, lowEnough},
           {"so does 880", 400, {extra}, {{880, {1, 40}}}, lowEnough},
           {"a miss needs no saving", 230, {{1079, {300}}}, {{821, {1}}, {740, {1000}}}, lowEnough}},
          [this] {
              const ActionSingleGain& entry = resolve();
              return t->GetCurHp() + entry.gain_hp + entry.attackOtherHp;
          });

    meet();
    t->curHp = 150;
    // Saved this way, the hit counts as missed, and the third parameter is passed on as the
    // special skill to show.
    equip(*t, {{880, {1, 40, 17}}});
    const ActionSingleGain& saved = resolve();
    EXPECT_EQ(std::tuple(saved.avoidDeath, saved.probability, saved.specialSkillId), std::tuple(1, 0, 17));
    EXPECT_EQ(marks.specialSkillGiven, 1);
    // The saving is spent. His HP are still 150, as nothing was applied, so this time the hit
    // takes them all. The checks on the saved entry have to come before this call, which replaces
    // the action.
    EXPECT_EQ(again().gain_hp, -150);
}

// Of 200 damage the blood shield takes 50, the next 60 and the last 70, which leaves 20. With two
// uses counted under 910 the last shield keeps its 70 after the first hit, and goes with the
// second even though that is a hit of only 10.
TEST_F(ResolutionTest, ShieldsTakeTheHitInTurn) {
    equip(*t, {{910}, {2029, {3}}});
    t->setBloodShield(50);
    t->setDefShield(60);
    t->setAvoidShield(70);
    t->seidCounters[910] = 2;
    const ActionSingleGain& entry = resolve();
    EXPECT_EQ(std::tuple(entry.gain_hp, entry.gain_BShield, entry.gain_DShield), std::tuple(-20, -50, -60));
    EXPECT_EQ(std::tuple(t->getBloodShield(), t->getDefShield(), t->getAvoidShield()), std::tuple(0, 0, 70));
    // Effect 2029 costs the attacker 3 percent of 1000 HP for each shield that bursts: 60 for two
    // here, 30 for the one below.
    EXPECT_EQ(ownGain(), -60); // two have burst
    EXPECT_EQ(again(-10).gain_hp, 0);
    EXPECT_EQ(t->getAvoidShield(), 0);
    EXPECT_EQ(ownGain(), -30);

    // Damage and shield are equal here, the border between a shield that holds and one that
    // bursts.
    t->setDefShield(200);
    EXPECT_EQ(again().gain_hp, 0);
    EXPECT_EQ(ownGain(), 0); // emptied exactly, not broken

    const Arrange shielded = [this] { t->setDefShield(500); };
    // The row without a shield shows what is left of the effect afterwards: one more hit lessened
    // by 25 percent, from 200 to 150.
    const Effect againstOthers = {794, {0, 25, 77}};
    checkDamage({{"passed at a cost", 140, {{798, {0, 30}}}, {}, shielded},
                 {"passed in full", 200, {{798, {0, 30}}, {944}}, {}, shielded},
                 {"not against his class", 200, {}, {againstOthers}, shielded},
                 {"against all classes", 0, {}, {againstOthers, {881}}, shielded},
                 {"never against skills", 200, {}, {againstOthers, {881}}, [&] { shielded(), action.skill = &skill; }},
                 {"spent, it serves once more", 150, {}, {againstOthers, {881}}},
                 {"MP take all", 0, {}, {{384, {100, 1}}}},
                 {"or what they can", 100, {}, {{384, {100, 2}}}}});
}

// The four reflections make 50 percent of 200, so 100. With 60 HP, of which 50 are paid for the
// blow, the reflection can take just 9 more: the total of 59 leaves him 1.
TEST_F(ResolutionTest, TheAttackerGetsHisOwnEntry) {
    // A drain heals no more than is missing, so at full HP these rows would show nothing.
    const Arrange hurt = [this] { a->curHp = 500; };
    check({{"reflections add up", -100, {}, {{703, {20}}, {1213, {10}}, {845, {10}}, {2053, {10}}}},
           {"but never kill", -29, {}, {{703, {50}}}, [this] { a->curHp = 30; }},
           {"nor with the HP paid for the blow", -59, {{311, {5}}}, {{703, {50}}}, [this] { a->curHp = 60; }},
           {"rage drains", 20, {{941, {25, 0, 5}}}, {}, hurt},
           {"a critical drains", 30, {kCritical, {1103, {0, 10}}}, {}, hurt},
           {"unless it is cut to nothing", 0, {kCritical, {1103, {0, 100}}}, {{349, {100}}}, hurt},
           {"no more than he lacks", 5, {{976, {50, 999}}}, {}, [this] { a->curHp = 995, action.skill = &skill; }},
           {"own blood", -50, {{311, {5}}}}},
          [this] {
              resolve();
              EXPECT_EQ(action.singleGains.back()->hitActor, a);
              return ownGain();
          });
}

// The weak guard has 100 HP and would fall, so he is passed over. The other's own effects then
// apply to the hit: 349 halves the critical 300, a further 20 come off, and a tenth of the
// remaining 130 goes back to the attacker. Extra damage is dropped.
TEST_F(ResolutionTest, TheFirstGuardWhoSurvivesTakesTheHit) {
    HistoryActor& weak = soldier(enemy(5, 3));
    HistoryActor& strong = soldier(enemy(5, 5));
    weak.curHp = 100;
    equip(weak, {{534, {2, 0}}});
    equip(strong, {{534, {2, 0, 20}}, {349, {50}}, {667, {0, 10}}});
    equip(*a, {kCritical, {741, {1, 999}}});
    const ActionSingleGain& entry = resolve();
    EXPECT_EQ(entry.shareActor, &strong);
    EXPECT_EQ(std::tuple(entry.gain_hp, entry.attackOtherHp, ownGain()), std::tuple(-130, 0, -13));

    // Nobody steps in against a counter. This call also sets the kind back, so the ones below are
    // main attacks again.
    marks.actionType = ActionMarks::kCounterAttack;
    EXPECT_EQ(again().shareActor, nullptr);

    // This guard takes a tenth of the 200, so even the weak one survives it, and he steps in for a
    // single hit.
    equip(weak, {{1011, {10, 0, 1}}});
    equip(*a, {{658}, {306, {-100}}});
    t->curHp = 10;
    EXPECT_EQ(again().shareActor, &weak);
    EXPECT_EQ(entryAt(0).gain_hp, -20);
    EXPECT_EQ(again().shareActor, nullptr);
}

// The second target's forecast of 50 is replaced by a figure drawn from the first hit. The shield
// of 40 tells the sources apart: 760 passes on the 160 that got through, while 872 takes 40
// percent of the full 200, which is 80. A miss on the first leaves 0 for the second.
TEST_F(ResolutionTest, FurtherTargetsFollowTheFirst) {
    const auto second = [this](const Effects& effects, int firstChance, bool isSkill = false) {
        meet();
        HistoryActor& beside = soldier(enemy(5, 5));
        equip(*a, effects);
        forecast(*t).probability = firstChance;
        forecast(beside, -50);
        if (isSkill)
            action.skill = &skill;
        else
            action.hitActorIds = action.aroundActorIds = {{0, t->actorId}, {1, beside.actorId}};
        t->setDefShield(40);
        resolve();
        return entryAt(1).gain_hp;
    };
    EXPECT_EQ(second({{760}}, 100), -160);
    EXPECT_EQ(second({{760}}, 0), 0);
    EXPECT_EQ(second({{760}}, 100, true), -50);
    EXPECT_EQ(second({{872, {0, 40}}}, 100), -80);
    EXPECT_EQ(second({{1036, {0, 0, 50, 120}}}, 100), -120);
}

// The fall of one hurts the other and the other way round, so without a limit of one burst each
// the chain would never end. The second general loses 50, no more than he has.
TEST_F(ResolutionTest, GeneralsWhoFellEachOtherBurstOnlyOnce) {
    constexpr int kBuff = 1;
    HistoryActor& beside = soldier(enemy(5, 5));
    for (HistoryActor* general : {t, &beside}) putIn(*general, {kBuff}), general->curHp = 50;
    equip(*a, {{1381, {kBuff, 2, 100, 999}}});
    action.skill = &skill;
    resolve();
    // Asserted rather than expected, since the lines below read an entry by its index.
    ASSERT_EQ(action.singleGains.count(), 4);
    EXPECT_EQ(entryAt(1).hitActor, &beside);
    EXPECT_EQ(entryAt(1).gain_hp, -50);
}

TEST_F(ResolutionTest, ACriticalStealsTwoNeighbouringStates) {
    std::vector<int> helpful;
    for (const auto& [buffId, buff] : vxData->m_mBuffElem) {
        // States are kept by type, so a type he already has is skipped; otherwise two of the three
        // could fall into one place and the count would be wrong.
        if (buff->debuff || helpful.size() == 3 || t->buffs.count(stateTypeOf(buffId))) continue;
        putIn(*t, {buffId});
        helpful.push_back(buffId);
    }
    equip(*a, {kCritical, {559}});
    unsigned seed = 0;
    // The first draw is the critical roll and is thrown away; the second picks the state. A result
    // of 2 picks the last of three, so its neighbour has to wrap round to the first.
    do srand(++seed), rand();
    while (rand() % 3 != 2);
    srand(seed);
    EXPECT_EQ(resolve().eliminatePlusBuff, (Ids{{stateTypeOf(helpful[2]), 1}, {stateTypeOf(helpful[0]), 1}}));
    EXPECT_EQ(action.takenBuffs, (Ids{{helpful[2], 1}, {helpful[0], 1}}));
}

// Values in braces are evaluated from left to right, so each list is a run of actions in which
// every call finds the marks and counters of the one before.
TEST_F(ResolutionTest, RecordsCarryOverToLaterActions) {
    equip(*a, {{1123, {50}}});
    EXPECT_EQ(std::vector({again().gain_hp, again().gain_hp, again().gain_hp}), std::vector({-200, -300, -200}));

    meet();
    equip(*t, {{832, {2, 10}}});
    // Two charges let 10 percent through, 20 of 200, and the third hit lands in full.
    EXPECT_EQ(std::vector({again().gain_hp, again().gain_hp, again().gain_hp}), std::vector({-20, -20, -200}));

    // A second heal does not renew a ward that has charges left.
    meet();
    // He has to be hurt, or the heal of 50 would have nothing to restore.
    t->curHp = 500;
    equip(*a, {{1206, {2, 30}}});
    // The last figure decides: had the second heal brought the charges back to two, it would be
    // -140 as well.
    EXPECT_EQ(std::vector({again(50).gain_hp, again().gain_hp, again(50).gain_hp, again().gain_hp, again().gain_hp}),
              std::vector({50, -140, 50, -140, -200}));

    // A heal of the unhurt becomes a shield.
    meet();
    equip(*a, {{1090, {25}}});
    EXPECT_EQ(std::vector({again(50).gain_hp, again().gain_hp}), std::vector({0, -100}));
}

// The blow does 200, so 200 HP is a kill and 201 is not. A kill earns two of the follow-ups, while
// the third needs no kill. A follow-up does not earn its own kind again, which keeps chains from
// feeding themselves.
TEST_F(ResolutionTest, KillsAndBlowsEarnFollowUps) {
    const auto earn = [this](int hp, int kind, const char* role = "") {
        meet();
        equip(*a, {{202}, {203}, {204}});
        t->curHp = hp;
        marks.actionType = kind;
        action.roleMap[role] = a->actorId + 1;
        resolve();
        // The striker is stored as actor id plus one.
        EXPECT_TRUE(!marks.inductFollowMap || marks.inductFollowMap->striker == a->actorId + 1);
        return std::tuple(marks.inductFollowMap.has_value(), marks.destroyFollowMap.has_value(),
                          marks.fightFollowMap.has_value());
    };
    EXPECT_EQ(earn(200, ActionMarks::kMainAttack), std::tuple(true, true, true));
    EXPECT_EQ(earn(201, ActionMarks::kMainAttack), std::tuple(false, false, true));
    EXPECT_EQ(earn(200, ActionMarks::kInductAttack), std::tuple(false, true, true));
    EXPECT_EQ(earn(200, ActionMarks::kMainAttack, "destroys"), std::tuple(true, false, true));
    for (const int kind : {ActionMarks::kFightAttack, ActionMarks::kCounterAttack, ActionMarks::kPursuitAttack})
        EXPECT_EQ(earn(100, kind), std::tuple(false, false, false)) << kind;
}

// Three other enemies stand around the attacker. To pick two of them dice are needed, beyond the
// one draw for the critical; when three are wanted no choice is left and nothing more is drawn.
// The set would expose a target listed twice.
TEST_F(ResolutionTest, SweepsAndRelaysListTheirTargets) {
    for (const int wanted : {2, 3}) {
        meet();
        enemy(3, 4), enemy(4, 3), enemy(4, 5);
        equip(*a, {{1343, {wanted}}});
        const int draws = drawsOf([this] { resolve(); });
        std::set<HistoryActor*> swept;
        swept.insert(marks.splashTargets.begin(), marks.splashTargets.end());
        EXPECT_EQ(std::ssize(swept), wanted);
        EXPECT_FALSE(swept.count(t));
        EXPECT_EQ(draws > 1, wanted < 3);
    }

    meet();
    equip(*a, {{937, {1}}});
    action.skill = &skill;
    // More targets than the list can take: place 0 is the attacker's, and the ninth target fills
    // place 9. The other three are left out.
    for (int x = 0; x < 12; ++x) forecast(enemy(x, 0));
    resolve();
    EXPECT_EQ(marks.strikeListCount, 9);
    EXPECT_EQ(marks.strikeList[0], a->actorId);
    EXPECT_EQ(marks.strikeList[9], entryAt(8).hitActor->actorId);
}

// Whole battles deal out only the types that the sample game has. Here all meet, with senseless parameters.
TEST_F(ResolutionTest, AnyMixOfEffectsEndsAndTakesNoMoreThanGeneralsHave) {
    constexpr int kTypes = 2100, kEffectsEach = 300;
    // Mixes zero, negative and very large values with the special codes, so that divisors, limits
    // and lookups meet their extremes.
    const std::vector<int> parameters = {0, 1, 2, 3, 50, 100, -20, 905, kPowerCode, kHpCode, kAny};
    // A generator of its own with a fixed seed deals the same effects in every run, however often
    // the rules themselves draw from rand().
    std::mt19937 dice(1);
    const auto oneOf = [&](const std::vector<int>& values) { return values[dice() % values.size()]; };
    for (int round = 0; round < 150; ++round) {
        meet();
        const std::vector<HistoryActor*> generals = {a, t, &soldier(enemy(5, 5)), &soldier(own(4, 5))};
        std::vector<int> hpBefore;
        for (HistoryActor* general : generals) {
            putIn(*general, {1, 100});
            general->setBloodShield(oneOf({0, 30})), general->setDefShield(oneOf({0, 30}));
            hpBefore.push_back(general->curHp = oneOf({1, 150, 1000}));
            for (int dealt = 0; dealt < kEffectsEach; ++dealt) {
                // From none to five parameters. With none the group width is 0 too, a case the
                // rules have to survive.
                Effect effect{static_cast<int>(dice() % kTypes), std::vector<int>(dice() % 6)};
                for (int& parameter : effect.parameters) parameter = oneOf(parameters);
                equip(*general, {effect});
            }
        }
        if (round % 2) action.skill = &skill, skill.seid = oneOf({1, kSkillHeals});
        marks.actionType = oneOf({0, 0, 2, 8, 16, 17});
        marks.skillActionType = oneOf({0, 2});
        marks.assaultState = oneOf({-1, 0, 1});
        for (HistoryActor* struck : {t, generals[2]}) forecast(*struck, oneOf({-200, -200, 50}));
        resolve();

        // Resolving computes and does not apply: HP must be just what they were.
        for (size_t place = 0; place < generals.size(); ++place) EXPECT_EQ(generals[place]->curHp, hpBefore[place]);
        for (const auto& entry : action.singleGains) {
            // The attacker's own entry is last and is not held to these limits.
            if (entry == action.singleGains.back()) break;
            // With a guard the HP are his to lose, while the MP are still those of the general
            // aimed at.
            const HistoryActor* bearer = entry->shareActor ? entry->shareActor : entry->hitActor;
            EXPECT_GE(bearer->GetCurHp() + entry->gain_hp, 0) << round;
            EXPECT_GE(entry->hitActor->GetCurMp() + entry->gain_mp, 0) << round;
            // After resolving, the field no longer holds a chance but the result of the roll.
            EXPECT_TRUE(entry->probability == 0 || entry->probability == 100) << round;
        }
    }
}

// Experience depends on how far the target's level is above or below the attacker's, on whether a
// skill was used and on whether it has power. The row that sets the battle's own bonus stands
// last, so no other row can inherit it.
TEST_F(ResolutionTest, ExperienceFollowsTheLevels) {
    // Without a power the action is a blow. A power of 0 is still a value, so it makes a skill
    // that does no harm.
    const auto against = [this](int lead, std::optional<int> power = {}) {
        return [=, this] {
            t->level = a->level + lead;
            if (power) action.skill = &skill, skill.power = *power;
        };
    };
    history->experienceBonus = 0;
    check({{"blow, capped", 17, {}, {}, against(20)},
           {"blow on a lower one", 1, {}, {}, against(-10)},
           {"skill", 30, {}, {}, against(5, 100)},
           {"skill on a lower one", 10, {}, {}, against(-5, 100)},
           {"skill, capped", 80, {}, {}, against(30, 100)},
           {"harmless skill", 10, {}, {}, against(0, 0)},
           {"three below", 4, {}, {}, against(-3, 0)},
           {"five below", 2, {}, {}, against(-5, 0)},
           {"imitated", 2, {}, {}, [this] { action.skill = &skill, action.skillMark = skill.skid + 1; }},
           {"link of a chain",
            0,
            {},
            {},
            [this] {
                action.skill = &skill, marks.skillFollowMap = {50, 2};
            }},
           {"on the fallen", 0, {}, {}, withHp(0)},
           {"bonuses", 15, {{804, {50}}}, {}, [this] { t->level = a->level, history->experienceBonus = 3; }}},
          [this] { return resolve(), action.gainExp; });
}

} // namespace
