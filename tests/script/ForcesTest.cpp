/*
 * Runs short scene scripts against the shared history and checks who ends up in which army, at
 * what level and in which cell, and when a battle counts as won or lost. Generals are put in place
 * by the helpers or by the script itself, and then read back from the army lists. Scripts number
 * heroes from 1 while actorId starts at 0, hence the steps of one between them.
 */
#include "tests/script/ScriptTest.h"

namespace {

class Forces : public ScriptTest {
protected:
    // The copy is made before the body changes the enemies' level, because members are initialised
    // in the order of their declaration. Swapping the two fields would break that.
    Forces() : war(*vxData->m_mNetWarInfo[history->curWarId]), formerWar(war) { war.enemy_lv = {{0, 30}}; }
    ~Forces() override { war = formerWar; }

    static std::vector<int> heroIdsOf(int camp) {
        std::vector<int> heroIds;
        for (const HistoryActor* general : armyOf(camp)) heroIds.push_back(general->actorId + 1);
        return heroIds;
    }

    static void chooseTeam(const std::vector<int>& heroIds) {
        // The size is read before the new entry goes in, so the slots are numbered 0, 1, 2 in the
        // order given. A second call would append.
        for (const int heroId : heroIds) history->teamSlots.emplace(history->teamSlots.size(), heroId - 1);
    }

    // Refers to the entry in the shared tables, not to a copy, so changes reach the code under
    // test and must be undone for later tests.
    NetWarInfo& war;
    const NetWarInfo formerWar;
};

TEST_F(Forces, AlliesAndEnemiesGrowByTheirOffsets) {
    chooseTeam({1});
    fresh(1, 7);
    // Variables hold the number counted from 0, so $1 stands for hero 105.
    setScriptVariable(1, 104);
    run("allies\n unit 221 1 1 level=60\n unit 222 1 2 level=-5\n unit 2500 1 3\n unit 1 1 4 level=9\n"
        "enemies\n unit 101 5 5 level=50 facing=keep ai=-1\n unit 102 5 6 level=99\n unit $0 5 7\n"
        " unit $1 40 -3 assist=yes hidden=yes ai=4 target_x=2 target_y=3");
    // Four lines on each side leave three generals on each.
    EXPECT_EQ(heroIdsOf(kFriendCamp), (std::vector{221, 222, 1}));
    EXPECT_EQ(heroIdsOf(kEnemyCamp), (std::vector{101, 102, 105}));
    // The war's level for enemies is 30: hero 101 with an offset of 50 gets 80, and 105 without
    // one gets 30. Hero 1 is the player's own and keeps his 7.
    for (const auto& [heroId, level] : {std::pair{221, 20}, {222, 30}, {1, 7}, {101, 80}, {102, 1}, {105, 30}}) {
        HistoryActor& general = *scriptGeneral(heroId - 1);
        EXPECT_EQ(general.GetActorLv(), level) << heroId;
        EXPECT_EQ(general.GetCurHp(), general.getTotalAbility(kTotalHp));
    }
    EXPECT_EQ(scriptGeneral(0)->camp, kFriendCamp);
    const HistoryActor &first = *scriptGeneral(100), &last = *scriptGeneral(104);
    EXPECT_EQ(std::tuple(first.facing, first.aiType, first.camp), std::tuple(kFacingDown, 1, kEnemyCamp));
    // The cell 40, -3 lies off the map and is brought to its edge at 11, 0.
    EXPECT_EQ(std::tuple(last.cellX, last.cellY, last.hidden, last.assistFlag, last.aiType, last.aiTargetY),
              std::tuple(11, 0, 1, 1, 4, 3));

    // In the arena the command adds no enemies, so the three from before remain.
    history->battleType = kArenaBattle;
    run("enemies\n unit 110 1 1");
    EXPECT_EQ(history->battleEnemyNum(), 3);
}

TEST_F(Forces, OneOfThePlayersTeamMayStandAmongTheAllies) {
    own(1, 1), own(1, 2);
    // Hero 1 is moved out of the player's army, not doubled.
    run("allies\n unit 1 5 5");
    EXPECT_EQ(heroIdsOf(kOwnCamp), (std::vector{2}));
    EXPECT_EQ(heroIdsOf(kFriendCamp), (std::vector{1}));
}

TEST_F(Forces, AFullListTakesNobodyMore) {
    std::string script;
    // A new command starts at 101, 111 and 121, so the limit has to hold across commands. The
    // twenty from 101 to 120 fit, and the last two are dropped.
    for (int heroId = 101; heroId <= 122; ++heroId)
        script += (heroId % 10 == 1 ? "allies\n unit " : " unit ") + std::to_string(heroId) + " 1 1\n";
    HistoryActor& foe = enemy(5, 5);
    // The foe is hero 1. The full list turns him away too, and he must then still be an enemy
    // instead of belonging to nobody.
    run(script + "change_side 1 allies");
    EXPECT_EQ(history->friendBattleCount, History::kFriendLimit);
    EXPECT_EQ(heroIdsOf(kFriendCamp).back(), 120);
    EXPECT_EQ(foe.camp, kEnemyCamp);
    EXPECT_EQ(history->battleEnemyNum(), 1);
}

TEST_F(Forces, LeadersComeFirstAndTheMaximumBoundsTheRest) {
    chooseTeam({1, 2, 3, 4, 5, 6});
    // Leader 5 goes first, 9 is passed over as he is not in the team, 1 is barred, and 2 and 3
    // fill up to the maximum of 3.
    run("own_force 3 leads1=5 leads2=9 bars1=1");
    EXPECT_EQ(heroIdsOf(kOwnCamp), (std::vector{5, 2, 3}));
    // In the same scene the list is added to, and a leader joins even with a maximum of 0. Once
    // the scene counter has changed, the list starts afresh.
    run("own_force 0 leads1=6");
    EXPECT_EQ(heroIdsOf(kOwnCamp), (std::vector{5, 2, 3, 6}));
    run("change_counter scene add 1\nown_force 1");
    EXPECT_EQ(heroIdsOf(kOwnCamp), (std::vector{1}));
}

TEST_F(Forces, AWarBringsStrongGeneralsDownToItsLimit) {
    chooseTeam({1, 2});
    war.ownLvLimit = 22;
    HistoryActor &strong = fresh(1, 70), &weak = fresh(2, 21);
    strong.grade = 4;
    strong.exp = 77;
    // The last two lines name slots that nobody fills and change nothing.
    run("own_force 5\nplace_own 0 2 3 left\nplace_own 1 4 4 hidden=yes\nplace_own 2 1 1\nplace_own -1 1 1");
    // Level and grade are both lowered, and the old values are kept for restoreLevel. The weaker
    // general, below the limit at 21, stays as he is.
    EXPECT_EQ(std::tuple(strong.level, strong.oldLevel, strong.grade, strong.oldJobGrade), std::tuple(22, 70, 2, 4));
    EXPECT_EQ(strong.getJobId(), strong.GetActorInitialJob() + 1);
    // The experience is that of the entry one above the new level, 22 + 1.
    EXPECT_EQ(strong.exp, vxData->m_mGeneralExp[23]->exp);
    EXPECT_EQ(std::tuple(strong.cellX, strong.cellY, strong.facing, strong.hidden), std::tuple(2, 3, kFacingLeft, 0));
    EXPECT_EQ(std::tuple(weak.level, weak.hidden), std::tuple(21, 1));

    restoreLevel(strong), restoreLevel(weak);
    EXPECT_EQ(std::tuple(strong.level, strong.grade, strong.exp), std::tuple(70, 4, 77));
    // Zero marks that there is nothing to restore.
    EXPECT_EQ(std::pair(strong.oldLevel, strong.oldJobGrade), std::pair(0, 0));
    EXPECT_EQ(weak.level, 21);
}

TEST_F(Forces, APedigreeIsStrongerAgainstItsBoss) {
    const int favoured = vxData->m_mPedigree[1]->hero_list.begin()->first;
    chooseTeam({favoured, 101});
    war.great_hero = {{0, 1}};
    war.great_hero_add = {{kDefenceCode, 10}, {kHpCode, 50}};
    // The army is set up twice, but the defence bonus is 10 at the end and not 20.
    for (const int type : {kCampaignBattle, kBossBattle}) {
        history->battleType = type;
        run("own_force 5\nplace_own 0 1 1\nplace_own 1 1 2");
    }
    EXPECT_EQ(scriptGeneral(favoured - 1)->pvpAdditions, (History::Ids{{kDefence, 10}}));
    EXPECT_TRUE(scriptGeneral(100)->pvpAdditions.empty());
}

TEST_F(Forces, TheLivingChangeSidesAndTheTeamFollows) {
    // Heroes are numbered as they are made: 1 and 2 are his own, 3 the ally, 4 and 5 the enemies.
    // Hero 5 has no health left, so his change of side below is ignored.
    own(1, 1), own(1, 2), ally(2, 2), enemy(5, 5);
    enemy(6, 6).SetCurHp(0, 0);
    chooseTeam({1, 2});
    run("change_side 1 enemies\nchange_side 4 own\nchange_side 5 own\nchange_side 2 allies\nchange_side 3 enemies");
    EXPECT_EQ(heroIdsOf(kOwnCamp), (std::vector{4}));
    EXPECT_EQ(heroIdsOf(kFriendCamp), (std::vector{2}));
    EXPECT_EQ(heroIdsOf(kEnemyCamp), (std::vector{5, 1, 3}));
    // Heroes 1 and 2 have left the team and 4 has joined it, so the only slot is 0 again, holding
    // 4 - 1 = 3.
    EXPECT_EQ(history->teamSlots, (History::Ids{{0, 3}}));
    for (const int camp : {kOwnCamp, kFriendCamp, kEnemyCamp})
        for (const HistoryActor* general : armyOf(camp)) EXPECT_EQ(general->camp, camp);
}

TEST_F(Forces, VictoryAndDefeatAreJudgedByWhoIsLeft) {
    HistoryActor &hero = own(1, 1), &captive = own(1, 2), &leader = enemy(5, 5), &soldier = enemy(6, 6);
    setScriptFlag(255, true);
    setScriptFlag(256, true);
    history->roundBonus = 2;
    run("terms 18 key_enemy=3\nround_limit subtract 3");
    // The limit is 18 + 2 - 3 = 17. It stays so without the bonus, which was therefore counted in
    // when the terms were set.
    history->roundBonus = 0;
    EXPECT_EQ(history->GetMaxRound(), 17);
    EXPECT_EQ(std::pair(scriptFlag(255), scriptFlag(256)), std::pair(false, true));

    EXPECT_FALSE(holds("if_victory"));
    // The area runs from 1, 2 to 6, 6. It leaves out the hero at 1, 1 and holds the other three.
    EXPECT_TRUE(holds("if_count_in all 3 1 2 6 6 equal"));
    // Hero 3 is the key enemy, so his fall is enough although the soldier still stands.
    leader.battleState = BattleActor::kDying;
    EXPECT_TRUE(holds("if_victory"));
    leader.battleState = BattleActor::kStanding;
    leader.hidden = soldier.hidden = 1;
    EXPECT_TRUE(holds("if_victory"));
    // With no enemy in sight, one of his own generals under control still holds up the victory.
    captive.controlRounds = 1;
    EXPECT_FALSE(holds("if_victory"));

    // Round 17 is the last that may be played; defeat comes with 18.
    history->SetCurRound(17, 0);
    EXPECT_FALSE(holds("if_defeat"));
    history->SetCurRound(18, 0);
    EXPECT_TRUE(holds("if_defeat"));
    // Back within the limit, so that the next defeat can only come from having nobody left in
    // sight.
    history->SetCurRound(2, 0);
    hero.hidden = captive.hidden = 1;
    EXPECT_TRUE(holds("if_defeat"));
}

TEST_F(Forces, GaugeAndWeatherStayWithinTheirBounds) {
    history->scriptGauge = 90;
    history->storyMapId = 1;
    // 90 + 30 stops at 100, and 100 - 120 below stops at 0.
    EXPECT_EQ(run("change_counter gauge add 30"), 91);
    EXPECT_EQ(history->scriptGauge, 100);
    history->storyMapId = -1;
    EXPECT_EQ(run("change_counter gauge subtract 120"), 2);
    EXPECT_EQ(history->scriptGauge, 0);

    run("climate 4\nweather 0\nweather 6\nweather -1\nclimate 5\nweather 1");
    EXPECT_EQ(history->getCurAir(), 5);
}

} // namespace
