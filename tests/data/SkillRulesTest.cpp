/*
 * Checks when a skill may be cast, what it costs, and on which ground and targets it works. The
 * fixture puts its own History into the global pointer and its own rows into the tables of vxData,
 * then starts from a caster who passes the checks. A test changes one condition at a time and asks
 * the skill again. Changes pile up within a test, so the order of its steps matters and an earlier
 * hindrance must be lifted before the next is tried.
 */
#include "battle/flow/BattleControler.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "tests/data/TableFolder.h"

namespace {

// A caster on a small map in a running battle, in fair weather.
class SkillRules : public TableFolder {
protected:
    SkillRules() {
        history = &state;
        state.activeScreenId = 3;
        state.battleType = 1;
        state.setCurAir(1);
        caster.curMp = caster.baseMp = 50;
        caster.curHp = caster.baseHp = caster.maxHp = 100;
        jobRow.jobClass = &job;
        vxData->m_mOccupationAttr.slot(0) = &jobRow;
        hero.skill = 7;
        vxData->m_mDicHero.slot(0) = &hero;
        // The first index matches hero.skill, so a hero with skill 8 finds no entry and is refused
        // under limit 5.
        vxData->m_mHeroSkillLimit5.slot(7).slot(5) = 1;
        skill.skid = 4; // id 5
        skill.skill_type = 900;
        skill.mp_consume = 30;
    }
    ~SkillRules() override {
        // auto_run is static and would carry over into later tests, unlike the fixture's members.
        BattleControler::auto_run = 0;
        history = former;
    }

    // Replaces the parameters of this one effect and leaves the others in place, so tests clear
    // seidMap to be rid of them.
    void give(int effect, std::map<int, int> parameters = {}) { caster.seidMap[effect] = std::move(parameters); }

    History state;
    HistoryActor caster;
    OccupationAttr jobRow;
    OccupationType job;
    ActorAttr hero;
    SkillAttr skill;

private:
    // Set before the constructor body points history at state; the destructor must put it back
    // before state is gone.
    History* former = history;
};

TEST_F(SkillRules, CostFollowsTheCaster) {
    EXPECT_EQ(skill.GetMpConsume(&caster, 0), 30);
    // A quarter off 30 is 22.5, which is cut to 22.
    give(508, {{0, 25}});
    EXPECT_EQ(skill.GetMpConsume(&caster, 0), 22);
    // On screen 3 the cost is held to the caster's 50 MP, unless the second argument is 1. On
    // screen 2 the full 9999 stands either way.
    skill.mp_consume = 9999;
    EXPECT_EQ(skill.GetMpConsume(&caster, 0), 50);
    EXPECT_EQ(skill.GetMpConsume(&caster, 1), 9999);
    state.activeScreenId = 2;
    EXPECT_EQ(skill.GetMpConsume(&caster, 0), 9999);
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
}

TEST_F(SkillRules, LimitsAskForWeatherAndLeaders) {
    const struct {
        int limit;
        const char* plain; // by weather 1 to 5, for an ordinary general
        const char* leader;
    } cases[] = {
        {0, "+++++", "+++++"}, {2, "-----", "--+++"},  {3, "-----", "+----"},  {4, "-----", "-+---"},
        {5, "-----", "+++++"}, {6, "++---", "++---"},  {7, "--+++", "--+++"},  {8, "+-+++", "+-+++"},
        {9, "-++++", "-++++"}, {12, "-----", "-----"}, {30, "-----", "-----"}, {31, "-----", "-----"},
    };
    for (const auto& c : cases)
        for (int weather = 1; weather <= 5; ++weather) {
            SCOPED_TRACE(std::to_string(c.limit) + " in weather " + std::to_string(weather));
            skill.skill_limit = c.limit;
            state.setCurAir(weather);
            // The pass before ended with effect 423, which would turn the ordinary general into a
            // leader.
            caster.seidMap.clear();
            EXPECT_EQ(skill.BeingAbleToCastSpells(&caster), c.plain[weather - 1] == '+');
            give(423);
            EXPECT_EQ(skill.BeingAbleToCastSpells(&caster), c.leader[weather - 1] == '+');
        }

    // Who does not mind the weather, for all skills or for one kind.
    skill.skill_limit = 6;
    // The loop left weather 5, which limit 6 refuses. Effect 2012 lifts that only if its parameter
    // equals the skill_type, here 900.
    give(2012, {{0, 901}});
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    give(2012, {{0, 900}});
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
}

TEST_F(SkillRules, LeaderSkillsBelongToAGroup) {
    skill.skill_limit = 5;
    give(423);
    job.cid = 23;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    job.cid = 1;
    hero.skill = 8;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    hero.skill = 7;
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
    give(863);
    // With effect 863 only the locked skill stays open, and 9 is not this skill's id 5.
    caster.lockedSkillId = 9;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));

    // Without leading, orders alone can be given.
    caster.seidMap.clear();
    give(1317);
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    skill.skid = 91;
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
}

TEST_F(SkillRules, ChecksWhatTheSkillCosts) {
    caster.curMp = 29;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    // The caster still has 29 MP, so the later successes show that limit 10 does not ask for MP.
    // Camp 2 is not asked for silver either.
    skill.skill_limit = 10; // paid for with silver
    state.setMoney(29);
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    caster.camp = 2;
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
    caster.camp = 0;
    state.setMoney(30);
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));

    skill.skill_limit = 0;
    caster.curMp = 50;
    skill.seid = 24; // costs HP
    skill.prop_per = 30;
    caster.curHp = 29;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    caster.curHp = 30;
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));

    skill.skill_limit = 1; // a caster below his base HP needs more than 24
    caster.curHp = 30;
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
    // Takes the HP cost away, so that the refusal at 24 HP comes from limit 1 alone.
    skill.seid = 0;
    caster.curHp = 24;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));

    skill.skill_limit = 11;
    // The marks are indexed by skid, counted from 0, so five bytes are the fewest that reach index
    // 4.
    caster.skillMarks = std::string(5, '\0');
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
    caster.skillMarks[4] = 1;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
}

TEST_F(SkillRules, CountsUses) {
    const struct {
        int times, seid, casts;
        // A times of 0 sets no bound, so nine casts do no harm, but effect 124 allows a single
        // cast even then. The counts are keyed by the id, 5, not by skid.
        bool able;
    } cases[] = {{0, 0, 9, true}, {2, 0, 1, true}, {2, 0, 2, false}, {0, 124, 0, true}, {0, 124, 1, false}};
    for (const auto& c : cases) {
        skill.times = c.times;
        skill.seid = c.seid;
        caster.skillCastCounts[5] = c.casts;
        EXPECT_EQ(skill.BeingAbleToCastSpells(&caster), c.able) << c.times << ' ' << c.seid << ' ' << c.casts;
    }
}

TEST_F(SkillRules, SummonsOnlyWhoIsAway) {
    HistoryActor& machine = *new HistoryActor;
    skill.seid = 126;
    // The power names the actor one higher than his actorId, so 901 means actor 900.
    skill.power = 901;
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
    machine.actorId = 900;
    state.actorMap[900] = state.ownBattleActors[state.ownBattleCount++] = &machine;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    // A hidden actor counts as away for 126 but still as present for 42. Power 905 fails because
    // no actor 904 was entered.
    machine.hidden = 1;
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
    skill.seid = 42; // moves somebody who must be there
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
    skill.power = 905;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
}

TEST_F(SkillRules, WeatherLimitYieldsToGreatLeaders) {
    skill.weather_limit.slot(1) = 1;
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    // Effect 985 lifts the bar on weather 1 only together with 423.
    give(985);
    EXPECT_FALSE(skill.BeingAbleToCastSpells(&caster));
    give(423);
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
    state.setCurAir(2);
    caster.seidMap.clear();
    EXPECT_TRUE(skill.BeingAbleToCastSpells(&caster));
}

TEST_F(SkillRules, SomeModesForbidSkills) {
    // The mode and difficulty stay set in state after the call; a difficulty left out goes back to
    // 0.
    const auto allowed = [this](int type, int difficulty = 0) {
        state.battleType = type;
        state.battleWarDifficulty = difficulty;
        return skill.BeingAbleToCastSpells(&caster);
    };
    skill.pvp_limit = 1;
    EXPECT_TRUE(allowed(1));
    for (const int type : {7, 12, 14, 16, 18, 19, 20, 21, 22}) EXPECT_FALSE(allowed(type)) << type;
    skill.pvp_limit = 0;
    skill.qlx_limit = 1;
    EXPECT_FALSE(allowed(13));
    // Mode 6 heeds qlx_limit only from a difficulty above 0, while mode 13 does so at 0 already.
    EXPECT_TRUE(allowed(6, 0));
    EXPECT_FALSE(allowed(6, 1));
    skill.qlx_limit = 0;

    skill.power = 100;
    vxData->m_aAtkRange.slot(0).count = -5;
    EXPECT_TRUE(allowed(1));
    for (const int type : {6, 13, 20, 21, 22}) EXPECT_FALSE(allowed(type)) << type;
    skill.power = 0;

    skill.skid = 54; // for players who choose themselves
    EXPECT_TRUE(allowed(7));
    BattleControler::auto_run = 1;
    EXPECT_FALSE(allowed(7));
    EXPECT_TRUE(allowed(1));
    BattleControler::auto_run = 0;
    // Refused although auto_run is off again: in mode 7 the camp counts as well.
    caster.camp = 2;
    EXPECT_FALSE(allowed(7));
}

TEST_F(SkillRules, TerrainAndWeatherAllowKindsOfSkills) {
    LandformAttr land;
    land.default_skilltype.slot(902) = 1;
    // Type 900 is missing from the default types, so it needs both this entry and a weather marked
    // in land.weather, here 3.
    land.weather_allow.slot(900) = 1;
    land.weather.slot(3) = 1;
    vxData->m_mLandformAttr.slot(6) = &land;
    state.mapWidth = 2;
    state.mapHeight = 1;
    // Rows are y and columns x: (0, 0) is terrain 6, and (1, 0) is terrain 7, which has no row in
    // the table.
    state.terrainGrid = {{6, 7}};

    EXPECT_FALSE(skill.landCanUseSkill(&caster, 0, 0));
    state.setCurAir(3);
    EXPECT_TRUE(skill.landCanUseSkill(&caster, 0, 0));
    EXPECT_FALSE(skill.landCanUseSkill(&caster, 1, 0)); // unknown terrain
    skill.skill_type = 901;
    EXPECT_FALSE(skill.landCanUseSkill(&caster, 0, 0));
    give(2012, {{0, 901}});
    EXPECT_TRUE(skill.landCanUseSkill(&caster, 0, 0));
    EXPECT_TRUE(skill.landCanUseSkill(&caster, 1, 0));
    // Each point lies one step outside the 2 by 1 map. Effect 2012 is still active, so it does not
    // override the bounds.
    for (const auto& [x, y] : {std::pair(-1, 0), {0, -1}, {2, 0}, {0, 1}})
        EXPECT_FALSE(skill.landCanUseSkill(&caster, x, y));
}

TEST_F(SkillRules, SomeTargetsAreImmune) {
    HistoryActor target;
    EXPECT_TRUE(skill.canUseSkillToEnemy(nullptr));
    EXPECT_TRUE(skill.canUseSkillToEnemy(&target));
    // The target keeps its default ids and so resolves to the same hero in slot 0 as the caster.
    hero.hero_grade = 2;
    skill.boss_limit.slot(2) = 1;
    EXPECT_FALSE(skill.canUseSkillToEnemy(&target));
    hero.hero_grade = 1;

    SeidType immunity;
    immunity.seidClass = 99;
    // With a width of 2 the heads are parameters 0, 2 and so on. A 5 at index 1 is passed over,
    // while at index 2 it matches the skill's id.
    immunity.groupWidth = 2;
    vxData->m_mSeidType.slot(443) = &immunity;
    target.seidMap[443] = {{0, 6}, {1, 5}};
    EXPECT_TRUE(skill.canUseSkillToEnemy(&target)); // only the heads of the groups count
    target.seidMap[443] = {{0, 6}, {1, 0}, {2, 5}, {3, 0}};
    EXPECT_FALSE(skill.canUseSkillToEnemy(&target));
    target.seidMap[443] = {{0, 99}, {1, 0}};
    EXPECT_FALSE(skill.canUseSkillToEnemy(&target));
}

TEST_F(SkillRules, StatesRememberTheirCaster) {
    caster.actorId = 8;
    EXPECT_EQ(skill.GetCasterActorId(&caster), 0);
    skill.seid = 118;
    // The result is actorId plus one, 8 giving 9, so actor 0 stays distinct from the 0 that means
    // no caster.
    EXPECT_EQ(skill.GetCasterActorId(&caster), 9);
}

} // namespace
