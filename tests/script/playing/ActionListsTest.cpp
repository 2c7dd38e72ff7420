// What the lists of actions consist of, and what building and running them changes.

#include "battle/records/ActorBattleGainData.h"
#include "battle/records/BattleRepelData.h"
#include "data/EffectTypes.h"
#include "model/BattleField.h"
#include "script/commands/ActorStateCommands.h"
#include "script/commands/FlowCommands.h"
#include "script/commands/PresentationCommands.h"
#include "script/commands/RevivalCommands.h"
#include "tests/script/ScriptTest.h"

namespace {

using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

// Turns a command into a short word, so that a whole list can be compared as text.
// `pose1:17(300)@2!` is actor 1 in pose 17 with the figure 300 shown at actor 2 and the mark of a
// critical blow; figures of 0 are left out. A command unknown here becomes "other" and so still
// shows up in a comparison.
std::string wordFor(const Script& command) {
    if (auto* pose = dynamic_cast<const ScriptBattleActorAction*>(&command)) {
        std::string word = Fmt("pose%d:%d", pose->actorId, pose->state);
        for (const int figure : {pose->hpFigure, pose->mpFigure, pose->shieldFigure, pose->otherFigure})
            if (figure) word += Fmt("(%d)", figure);
        if (pose->figureActorId >= 0) word += Fmt("@%d", pose->figureActorId);
        return pose->criticalMark ? word + '!' : word;
    }
    if (auto* change = dynamic_cast<const ScriptChangeActorState*>(&command))
        return Fmt("change%d(%d,%d)%s", change->actorId, change->hpLoss, change->mpLoss,
                   change->markFigure ? "miss" : "");
    if (auto* effect = dynamic_cast<const ScriptRunAction*>(&command))
        return Fmt("effect%d@%d/%d", effect->effectId, effect->target->actorId, effect->skillSoundId);
    if (auto* sound = dynamic_cast<const ScriptSoundSet*>(&command))
        return sound->heroVoice ? std::string("voice") : Fmt("sound%d", sound->soundId);
    if (auto* talk = dynamic_cast<const ScriptActorTalk*>(&command)) return Fmt("talk%d", talk->speaker);
    if (auto* delay = dynamic_cast<const ScriptDelaySet*>(&command)) return Fmt("wait%d", delay->frames);
    if (auto* state = dynamic_cast<const ScriptRunBuffAction*>(&command)) return Fmt("state%d", state->buffId);
    if (auto* relive = dynamic_cast<const ScriptBattleActorRelive*>(&command))
        return Fmt("relive%d:%d", relive->actorId, relive->summonMode);
    if (dynamic_cast<const ScriptBattleActorTurn*>(&command)) return "turn";
    if (dynamic_cast<const ScriptCommonInfo*>(&command)) return "banner";
    return dynamic_cast<const ScriptRunFun*>(&command) ? "call" : "other";
}

// The one who acts has the actor id 0, his two opponents 1 and 2.
class ActionLists : public ScriptTest {
protected:
    // `history` is shared with tests outside this class, so what the lists read or add to is reset
    // here, and the destructor takes the battle type back.
    ActionLists() {
        history->battleType = kCampaignBattle;
        history->battleStats->clearData();
        history->consumableCounts.clear();
        history->setMasterLv(80);
        skill.skid = 7;
        skill.name = "x";
        skill.mp3 = 9;
        newAction();
    }
    ~ActionLists() override { history->battleType = kNoBattle; }

    // This destroys the former gain with its entries, so a reference from `hit` is good only until
    // the next call of newAction or play.
    void newAction() {
        ai.actor = &actor;
        ai.mostGain = std::make_unique<ActionGain>();
    }
    ActionGain& gain() { return *ai.mostGain; }
    // A negative hpGain hurts. With a probability of 0 the entry is a miss, and the general
    // answers with pose 24 instead of 17.
    ActionSingleGain& hit(HistoryActor& general, int hpGain, int probability = 100) {
        ActionSingleGain& entry = gain().singleGains.addFor(&general);
        entry.gain_hp = hpGain;
        entry.probability = probability;
        return entry;
    }

    // Each word is followed by a blank, so an expected text that ends in one can't match half a
    // word, such as wait5 in wait58.
    std::string words() const {
        std::string all;
        for (const auto& command : *scripts.commandList) all += wordFor(*command) + ' ';
        return all;
    }
    std::string build() {
        scripts.GenerateScriptListFromAI(ai, true);
        return words();
    }
    // Builds and runs the action, and starts the next.
    std::string play() {
        // The words are taken before the run, and the new action comes last; tests that look at
        // the gain afterwards call build and finish themselves.
        const std::string built = build();
        finish();
        newAction();
        return built;
    }

    // Members are initialised in the order of their declaration, before the constructor's body, so
    // this order gives the three their actor ids 0, 1 and 2. Generals that a test adds follow with
    // 3 and up.
    HistoryActor& actor = own(5, 5);
    HistoryActor& first = enemy(6, 5);
    HistoryActor& second = enemy(5, 6);
    SkillAttr skill;
};

TEST_F(ActionLists, ADeadlyBlowIsAnnouncedOnceAndEveryTargetAnswers) {
    HistoryActor& fallen = enemy(4, 5);
    fallen.curHp = 0;
    gain().hasDeadly = 1;
    hit(first, -300).deadly_attack = 1;
    hit(second, 0, 0);
    hit(fallen, 0, 0);
    // An entry without a general must pass through the building without adding a word.
    gain().singleGains.addFor(nullptr).noEffect = 1;
    // The announcement comes once, then the blow, the miss and an effect for the fallen general,
    // who takes no hit pose. All go back to pose 0 before the first change of HP. The gain of -300
    // appears as a loss of 300.
    EXPECT_THAT(build(), StartsWith("turn voice talk0 pose0:18 pose0:19 sound36 pose1:17(300)! effect0@1/0 "
                                    "sound30 turn pose2:24 sound7 wait5 effect0@3/0 "
                                    "pose1:0 pose2:0 pose3:0 pose0:0 change1(300,0) "));
    EXPECT_EQ(first.curHp, 1000) << "only running the list hurts";
    finish();
    EXPECT_EQ(first.curHp, 700);
    EXPECT_EQ(second.curHp, 1000);
}

TEST_F(ActionLists, SharedDamageShieldsAndSideChangesGoToWhomTheyBelong) {
    ActionSingleGain& entry = hit(first, -100);
    entry.shareActor = &second;
    entry.gain_BShield = -40;
    entry.attackOtherHp = -30;
    entry.bgAttackReplyHp = 10;
    // The `@2` puts the shared damage and the shield's figure at the second general, though it is
    // the first who strikes the poses.
    EXPECT_THAT(build(), HasSubstr("pose1:17(100)@2 pose1:17(30) pose1:17(-10) effect0@1/0 pose1:0 pose1:0(40)@2 "));
    // All parts are added up: -100 - 30 + 10 = -120. The second general then pays the shared 100
    // and the first the other 20, which gives 900 and 980.
    EXPECT_EQ(entry.gain_hp, -120);
    finish();
    EXPECT_EQ(first.curHp, 980);
    EXPECT_EQ(second.curHp, 900);
}

TEST_F(ActionLists, TheSavedSpeakTheirOwnLineOrThatOfWhomTheyStandFor) {
    struct Case {
        int battleType;
        int probability;
        const char* line;
    };
    first.pvpCopyActorId = 19;
    // A campaign doesn't look at the copied id. In the arena it brings the other line, and in a
    // room battle the probability decides: 0 gives the other line, 100 the same as in the
    // campaign.
    for (const Case& c : {Case{kCampaignBattle, 0, "skyz"}, Case{kArenaBattle, 100, "qingchengjuewu"},
                          Case{kRoomBattle, 0, "qingchengjuewu"}, Case{kRoomBattle, 100, "skyz"}}) {
        history->battleType = c.battleType;
        // Set to a value other than 0, so that the reset made by building the list can be seen.
        first.savedHpLoss = 5;
        newAction();
        hit(first, 0, c.probability).avoidDeath = 1;
        build();
        std::vector<std::string> said;
        for (const auto& command : *scripts.commandList)
            if (auto* talk = dynamic_cast<ScriptActorTalk*>(command.get())) said.push_back(talk->text);
        EXPECT_THAT(said, testing::ElementsAre(LL(c.line))) << c.battleType;
        EXPECT_EQ(first.savedHpLoss, 0);
    }
}

TEST_F(ActionLists, BlowsHealThoseWithTheEffectsForIt) {
    give(actor, 1069, {2, 10});
    give(first, 1067, {0, 2, 10});
    give(first, kLessHealing, {30});
    first.seidCounters[1067] = 1;
    first.updateActorBuff({{1, 1}, {2, 1}, {3, 1}}, nullptr, nullptr, false);
    actor.curHp = 500;
    hit(first, -300);
    play();
    EXPECT_EQ(actor.curHp, 600);
    // 1000 - 300 = 700, and of a healing of 100 the effect against healing takes 30 %, so 70 are
    // added. The striker, who has no such effect, gets his full 100. The one charge in
    // seidCounters is then spent, and the next blow leaves 770 - 300 = 470.
    EXPECT_EQ(first.curHp, 770);
    hit(first, -300);
    play();
    EXPECT_EQ(first.curHp, 470) << "his charge is used up";
}

TEST_F(ActionLists, ACastShowsItsEffectsInOrderAndItsSoundOnce) {
    const auto cast = [&](std::vector<int> animation, bool skipIntro) {
        skill.animation = std::move(animation);
        newAction();
        gain().skill = &skill;
        gain().skipIntro = skipIntro;
        hit(first, -50);
        hit(second, -50, 0);
        return build();
    };
    // The expected words show what the six numbers do: effects 1 and 3 come before the banner with
    // sound 4, then a wait of 12 frames, then effect 2 with the skill's own sound 9. The plain
    // effect 0 behind it has no sound, and the second target, who was missed, gets no effect.
    // Without an animation it is effect 0 that carries the 9.
    EXPECT_THAT(
        cast({1, 2, 1, 3, 4, 12}, false),
        StartsWith("turn turn pose0:22 effect1@1/4 effect3@1/4 banner wait12 effect2@1/9 "
                   "pose1:17(50) effect0@1/0 pose2:24 pose1:0 pose2:0 pose0:0 change1(50,0) change2(0,0)miss "));
    EXPECT_THAT(cast({}, true), StartsWith("turn pose1:17(50) effect0@1/9 pose2:24 "));

    newAction();
    gain().skill = &skill;
    EXPECT_THAT(build(), StartsWith("turn turn pose0:22 banner pose0:0 ")) << "a cast that reached nobody";
}

TEST_F(ActionLists, KillsAreCountedEachAndRewardedOnce) {
    struct Case {
        int effect;
        std::vector<int> parameters;
        bool bySkill;
        int hp, mp, counter; // of the killer afterwards, from 500 HP and 100 MP less a cost of 40
    };
    // The cost leaves 100 - 40 = 60 MP. Effect 975 with 50 returns half of it, 60 + 20 = 80, and
    // 2015 with 25 a quarter, 60 + 10 = 70. The counter of 678 rises with each of the two kills,
    // that of 1124 once for the action. Some effects work only with a skill and 311 only without
    // one.
    const Case cases[] = {
        {678, {}, false, 500, 60, 2},      {1124, {}, false, 500, 60, 1},       {311, {10}, false, 800, 60, 0},
        {311, {30}, false, 1000, 60, 0},   {311, {50}, false, 500, 60, 0},      {311, {10}, true, 500, 60, 0},
        {894, {10}, true, 600, 60, 0},     {975, {50}, true, 500, 80, 0},       {975, {50}, false, 500, 60, 0},
        {2015, {0, 25}, true, 500, 70, 0}, {2015, {900, 25}, true, 500, 60, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.effect);
        // The effects of the case before would otherwise still be at work in this one.
        actor.seidMap.clear();
        give(actor, c.effect, c.parameters);
        actor.curHp = 500;
        actor.curMp = first.curHp = second.curHp = 100;
        newAction();
        gain().skill = c.bySkill ? &skill : nullptr;
        gain().gain_mp = -40;
        hit(first, -100);
        // Neither part is enough for 100 HP; the general falls only if 70 and 30 are added before
        // the kills are counted.
        hit(second, -70).attackOtherHp = -30;
        build();
        finish();
        EXPECT_EQ(gain().killCount, 2);
        EXPECT_EQ(std::tuple(actor.curHp, actor.curMp, actor.seidCounters[c.effect]),
                  std::tuple(c.hp, c.mp, c.counter));
        EXPECT_EQ(first.curHp + second.curHp, 0);
    }
}

TEST_F(ActionLists, ABossKeepsHisHpAndNobodyLearnsFromHim) {
    history->battleType = kBossBattle;
    gain().gainExp = 50;
    gain().gain_hp = -10;
    hit(first, -300);
    // "call" is the word for the function that hands out experience, so the 50 must not lead to
    // one here.
    EXPECT_THAT(play(), Not(HasSubstr("call")));
    EXPECT_EQ(first.curHp, 1000);
    EXPECT_EQ(actor.curHp, 990);
    // Though the boss loses nothing, the blow is recorded: 300 dealt under 1, and the 10 that the
    // actor lost under 2.
    EXPECT_EQ(history->battleStats->getActorGainList()[0], (std::map<int, int>{{1, 300}, {2, 10}}));
}

TEST_F(ActionLists, EachTypeOfBattleIsToldWhatItsServerAsksFor) {
    ActorBattleGainData& stats = *history->battleStats;
    const auto strikeIn = [&](int battleType) {
        history->battleType = battleType;
        stats.clearData();
        newAction();
        hit(first, -1000);
        hit(actor, -10);
        // The records are filled while the list is built. As it never runs, both generals still
        // have their full HP when the next type of battle begins.
        build();
    };
    actor.pvpCopyActorId = 7;
    first.pvpCopyActorId = 9;
    first.bossMarker = 1;

    strikeIn(kCampaignBattle);
    EXPECT_EQ(stats.getPveKillByActor(), R"({"cur_1":{"2_1":1000}})");
    EXPECT_EQ(stats.getPvpHurtList(), "{}");
    strikeIn(kBossBattle);
    EXPECT_EQ(stats.getBossHurt(), 1000);
    EXPECT_TRUE(stats.getWeaponExp().empty());
    strikeIn(kTrialBattle);
    EXPECT_EQ(stats.getPvpHurtList(), R"({"1_0":{"2_1_1":-1000,"1_1_2":-10}})");
    strikeIn(kArenaBattle);
    // Here the copied ids 7 and 9 stand in place of the script numbers 1 and 2, and the actor's
    // own loss isn't told. One part of the key varies, so the pattern takes any digits there. The
    // list of gains below uses 7 - 1 = 6.
    EXPECT_THAT(stats.getPvpHurtList(), testing::MatchesRegex(R"(\{"7_0":\{"9_2_1_1_0_[0-9]+_0_0":-1000\}\})"));
    EXPECT_EQ(stats.getActorGainList()[6][1], 1000);
    strikeIn(kDefensiveBattle);
    // The HP that will remain, 1000 - 10, is worked out in advance, since the loss hasn't been
    // applied yet.
    EXPECT_EQ(stats.getDefBattleHPList(), R"({"1":990})");

    history->curWarId = 200201;
    history->battleType = kGuildBossBattle;
    newAction();
    hit(first, -5);
    hit(field(91, kEnemyCamp, 9, 9), -20); // a boss of that war
    build();
    EXPECT_EQ(stats.getGuildHurtList(), R"({"1":{"1":20}})");
}

TEST_F(ActionLists, SkillsOfTheSpecialKindsDoTheirWork) {
    const auto entryFor = [&](HistoryActor& general) -> ActionSingleGain& {
        gain().skill = &skill;
        return hit(general, 0);
    };
    actor.curHp = 200;
    // The two exchange their HP, so the 200 of the caster go to his target and the 1000 come to
    // him.
    entryFor(first).effect303 = 1;
    play();
    EXPECT_EQ(std::pair(actor.curHp, first.curHp), std::pair(1000, 200));

    skill.seid_round = 2;
    skill.prop_per = 80;
    // This field holds the actor id plus 1. The general changes armies for the skill's 2 rounds at
    // 80 percent, and the steps below go on with him in the own camp.
    entryFor(first).inductActorId = first.actorId + 1;
    play();
    EXPECT_THAT(armyOf(kEnemyCamp), testing::ElementsAre(&second));
    EXPECT_THAT(armyOf(kOwnCamp), testing::ElementsAre(&actor, &first));
    EXPECT_EQ(std::tuple(first.camp, first.controlRounds, first.controlPercent), std::tuple(kOwnCamp, 2, 80));

    first.set_action_finished(1);
    history->setCurAir(1);
    entryFor(first).effect21 = 1;
    play();
    EXPECT_FALSE(first.action_finished());
    EXPECT_EQ(history->getCurAir(), 1);
    entryFor(actor).effectParam29 = 3;
    play();
    EXPECT_EQ(history->getCurAir(), 3);

    first.curHp = 0;
    first.hidden = first.stateBlock = 1;
    first.battleState = BattleActor::kDying;
    ActionSingleGain& revival = entryFor(first);
    revival.effect42 = 1;
    // Unlike inductActorId, this field takes the actor id as it is. The general is placed on (2,2)
    // with full HP, and his hidden and blocked state has to end.
    revival.effectValue42 = first.actorId;
    revival.placeX = revival.placeY = 2;
    play();
    EXPECT_EQ(generalOnCell(2, 2), &first);
    EXPECT_EQ(std::tuple(first.curHp, first.stateBlock), std::tuple(first.maxHp, 0));

    // All four entries go into one action, and their commands must come out in the same order:
    // kinds 3, 4 and 5 as modes 1, 2 and 3, and kind 6 as a call. The list is only built, not run.
    for (const int kind : {3, 4, 5, 6}) entryFor(actor).effectCode = static_cast<uint8_t>(kind);
    EXPECT_THAT(build(), HasSubstr("pose0:0 relive902:1 relive903:2 relive903:3 call"));
}

TEST_F(ActionLists, ASkillShieldsAndMarksAllButTheCastersOwnEntry) {
    skill.shield = 20;
    skill.times = skill.hero_times = 1;
    skill.cast_add_seid_id = {{0, kBurning}};
    gain().skill = &skill;
    gain().takenBuffs = {{2, 1}};
    hit(first, 0).addBuff = {{1, 1}};
    hit(second, 0);
    hit(actor, 0);
    EXPECT_THAT(play(), HasSubstr("state1 state2 "));
    // A shield of 20 gives 200 to targets with 1000 HP. The caster's own entry gets neither the
    // shield nor the burning.
    EXPECT_EQ(std::tuple(first.bloodShield, second.bloodShield, actor.bloodShield), std::tuple(200, 200, 0));
    EXPECT_EQ(first.seidStates[kBurning][0], 1);
    EXPECT_FALSE(actor.isHadSpecial(kBurning));
    // The counters are kept under the skill's id plus 1, so skill 7 is found at 8.
    EXPECT_EQ(actor.skillCastCounts[8], 1);
    EXPECT_EQ(second.skillHitCounts[8], 1);
}

TEST_F(ActionLists, ARestorativeIsTakenWhenItHelpsAndIsThere) {
    constexpr int kBread = 801; // 200 HP
    struct Case {
        const char* name;
        bool isOwn, isConsumed;
        int stock, damage, battleType;
        int hp, stockLeft;
    };
    // A restorative from the stock is taken only if more than its 200 HP are missing: after 300
    // lost, 700 + 200 = 900, but after 200 lost it stays unused. A free one is taken even when 100
    // are missing, and the HP stop at 1000. An enemy heals without touching the stock, which
    // belongs to the player's side, and a fallen general isn't brought back.
    const Case cases[] = {
        {"from the stock", true, true, 1, 300, kCampaignBattle, 900, 0},
        {"none left", true, true, 0, 300, kCampaignBattle, 700, 0},
        {"would be wasted", true, true, 1, 200, kCampaignBattle, 800, 1},
        {"free", true, false, 1, 100, kJourneyBattle, 1000, 1},
        {"the enemy's own", false, true, 1, 300, kCampaignBattle, 900, 1},
        {"fallen", true, false, 1, 1000, kCampaignBattle, 0, 1},
        {"barred", true, false, 1, 300, kTrialBattle, 700, 1},
    };
    for (const Case& c : cases) {
        first.camp = static_cast<signed char>(c.isOwn ? kOwnCamp : kEnemyCamp);
        // Each case really runs, so the HP have to be filled up again before the next.
        first.curHp = 1000;
        give(first, 706, {kBread, c.isConsumed});
        history->consumableCounts[kBread] = c.stock;
        history->battleType = c.battleType;
        hit(first, -c.damage);
        play();
        EXPECT_EQ(std::pair(first.curHp, history->consumableCounts[kBread]), std::pair(c.hp, c.stockLeft)) << c.name;
    }
}

TEST_F(ActionLists, ALevelIsCelebratedOnlyWithinGradeAndLordsLevel) {
    struct Case {
        int level, lordsLevel;
        bool gets, celebrates;
    };
    // At level 39 a lord of level 80 lets the next level be celebrated, a lord of level 40
    // doesn't, though the experience still comes. Level 40 of this grade takes experience without
    // a celebration; at 41 the gain itself is set to 0.
    for (const Case& c :
         {Case{39, 80, true, true}, Case{39, 40, true, false}, Case{40, 80, true, false}, Case{41, 80, false, false}}) {
        actor.grade = 2;
        actor.level = c.level;
        actor.exp = 0;
        history->setMasterLv(c.lordsLevel);
        // Enough for two levels at once, so a missing celebration can't be put down to too little
        // experience.
        gain().gainExp =
            vxData->getHeroGeneraExpData(1, c.level).exp + vxData->getHeroGeneraExpData(1, c.level + 1).exp;
        scripts.setScriptListIsNuLL();
        scripts.GenerateScriptActorGetExp(&gain(), &actor, 0);
        EXPECT_EQ(words().starts_with("call "), c.gets) << c.level;
        EXPECT_EQ(words().starts_with("call pose0:12 pose0:12 pose0:25 sound11 call wait58 pose0:0 "), c.celebrates)
            << c.level;
        EXPECT_EQ(gain().gainExp != 0, c.gets);
        // Building only announces the new level; the general's own level is still the old one.
        EXPECT_EQ(actor.level, c.level);
    }
}

TEST_F(ActionLists, ARecordedRoundStartPassesOverIdsThatNameNobodyInTheBattle) {
    BattleRepelData step;
    step.state = BattleRepelData::kRoundStart;
    int key = 0;
    // Hero ids are actor ids plus 1, so just the last, 2, names a general here. 65536 + 2 would
    // turn into 2 if it were cut to sixteen bits, and subtracting 1 from the smallest int would
    // overflow, so an id must be tested before it is converted.
    for (const int heroId : {0, -7, 30, 65536 + 2, std::numeric_limits<int>::min(), 2}) {
        BattleGainData& entry = step.gain[key += 2];
        entry.hitActorId = heroId;
        entry.gain_hp = 60;
        entry.addBuff = {{1, 1}, {99999, 1}};
        entry.oppo_DefShield = 25;
    }
    scripts.GenerateScriptListFromRepel(&step);
    // One entry of six is left, and of its two states only the known one; 99999 is passed over. A
    // positive gain_hp counts as a loss in this record.
    EXPECT_EQ(words(), "state1 change1(60,0) pose1:0(60) ");
    // The shield is there before the list has run, so it is set while building.
    EXPECT_EQ(first.getDefShield(), 25);

    step.state = BattleRepelData::kAction;
    scripts.GenerateScriptListFromRepel(&step);
    finish();
    // Built as a round's start and then as an action, but run once, the record costs him its 60 HP
    // a single time.
    EXPECT_EQ(first.curHp, 940);
}

} // namespace
