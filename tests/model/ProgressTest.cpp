/*
 * Checks a player's progress: stages passed and stars won, silver produced, and achievement steps,
 * also those earned in battle. The fixture writes small maps and step lists straight into the
 * tables; a test then feeds the tool a record or single events and compares its answers. In the
 * battle test the order matters: the tool is loaded, told that a battle begins, given one
 * `ActionGain` for each action, asked for the result, and only then made to book it.
 */
#include "battle/rules/ActionGain.h"
#include "core/EventDelegate.h"
#include "model/AchievementTool.h"
#include "model/HistoryActor.h"
#include "model/PassInfoTool.h"
#include "tests/model/PlayerTest.h"

namespace {

using Ids = std::map<int, int>;

class ProgressTest : public PlayerTest {
protected:
    // The wars all get the same figures, so that sums over a map can be worked out by hand.
    void addMap(int mapId, int type, std::initializer_list<int> wars) {
        NetMapName* map = vxData->m_mNetMapName.slot(mapId) = new NetMapName;
        map->maptype = type;
        map->startWarCnt = 2;
        for (const int warId : wars) {
            NetWarInfo* war = vxData->m_mNetWarInfo.slot(warId) = new NetWarInfo;
            war->mapid = mapId;
            war->silverProduce = 100;
            war->inventoryCeiling = 7;
            IntMap& order = vxData->m_mMapWarOrder.slot(mapId);
            // The size is read before `slot` adds the entry, so the positions run 0, 1, 2.
            order.slot(static_cast<int>(order.size())) = warId;
            vxData->m_mMapWarIds.slot(mapId).slot(warId) = 1;
        }
    }
    // An id is the type times 100 plus the step's number from 1: type 3 has 301 and 302, which the
    // records name in `Receive`.
    void addSteps(int type, std::initializer_list<int> needs) {
        int index = 0;
        for (const int need : needs) {
            auto* step = new NetAchievement;
            step->id = type * 100 + ++index;
            step->type = type;
            step->index = index;
            step->max_index = static_cast<int>(needs.size());
            step->num = need;
            vxData->m_mNetAchievement.slot(type).slot(step->id) = step;
        }
    }
};

} // namespace

TEST_F(ProgressTest, StagesFollowTheRecordAndTheBattlesWon) {
    addMap(1, 1, {101, 102, 103});
    addMap(8, 8, {3001});
    vxData->m_mNetWarInfo[102]->condition_war = {{0, 101}};
    vxData->m_mNetWarInfo[103]->condition_war = {{0, -1}};
    // Leftovers from before the load, which renews groups 1 to 3: group 2 loses its 9 and group 3
    // is filled from key 2003. Group 0 is left alone.
    history->playerInfo->weekHeroPlayCounts = {{0, {{1, 1}}}, {2, {{1, 9}}}};
    const Json::Value record = json(R"({
      "warWorldObj": {"1": [2, 3], "2": "x"}, "todayPlayNumObj": {"101": {"num": 3}, "dailyBuyNum": {"102": 4}},
      "warStar": {"101": 2, "999": 3}, "playOnlyObj": [101], "firstKillArr": [101, "x"],
      "weekPlayNumObj": {"receiveGoods": 5, "expeditionType": 2002, "3001": {"num": 1}, "2003": {"7": 2}, "44": {"num": 1}},
      "waitWarIDs": {"data": {"102": {"status": 1, "count": 0}, "103": {"status": 2, "count": 0}}}})");

    PassInfoTool passed;
    // War 999 has stars but no row in the tables, and adds no silver. If a second load added to
    // the first, 200 would come out.
    for (int login = 0; login < 2; ++login) {
        passed.loadMapJson(record);
        EXPECT_EQ(passed.getSilverOrigin(), 100) << "of the known war alone, at each login";
        EXPECT_EQ(passed.getSilverCoinStockNum(), 7);
    }
    EXPECT_EQ(history->playerInfo->weekHeroPlayCounts,
              (PlayerInfo::IdGroups{{0, {{1, 1}}}, {1, {}}, {2, {}}, {3, {{7, 2}}}}));
    EXPECT_EQ(passed.getWarStarItemRecord(1), (Ids{{2, 1}, {3, 1}}));
    EXPECT_EQ(passed.getspacialWeekPassCount(), 1);
    EXPECT_TRUE(passed.dayWarIsPassWar(101) && passed.dayWarIsPassWar(102) && !passed.dayWarIsPassWar(103));
    EXPECT_TRUE(passed.isWarOpen(101) && passed.isWarOpen(102) && !passed.isWarOpen(103));
    EXPECT_EQ(passed.getDayBuyMapWarNum(1), 6);
    EXPECT_EQ(passed.weekWarIsPassWarId(1), 101);
    EXPECT_FALSE(passed.isMapPassWar(1));

    // The second argument is the stars won. 101 keeps its 2, 102 gets 3 and 103 none, which makes
    // 5 for the map.
    passed.AddBattleWinDate(101, 1);
    passed.AddBattleWinDate(102, 3);
    passed.AddBattleWinDate(103, 0);
    passed.AddBattleWinDate(3001, 3);
    passed.AddBattleWinDate(555, 3);
    EXPECT_EQ(passed.getWarStarNumByWarId(101), 2) << "stars are never lost";
    EXPECT_EQ(passed.getMapAllPassWarStar(1), 5);
    // 101 had 3 passes in the record, and the wins above add one to each war: 4 + 1 + 1.
    EXPECT_EQ(passed.mapDayWarPassWarNum(1), 6);
    EXPECT_TRUE(passed.isMapPassWar(1) && passed.isFirstPass(555) && passed.spacialWeekEvent(3001));
    // War 3001 lies on a map of type 8, and its win shows neither in stars nor in daily passes.
    EXPECT_EQ(passed.getWarStarNumByWarId(3001) + passed.dayWarPassWarNum(3001), 0);
}

TEST_F(ProgressTest, SilverGrowsWithTheLordsLevelAndGarrisons) {
    vxData->m_mVipData.slot(0) = new VipData;
    vxData->m_mVipData[0]->silverProduce = 10;
    auto* general = history->actorMap[3] = new HistoryActor;
    general->SetActorLv(35, 0);
    // General 4 is the one under key 3, whose level 35 gives 44. There is no general 77, and he
    // adds nothing.
    history->playerInfo->stationActors = {{9, {4, 77}}};
    history->activeScreenId = 2; // as on the main page
    PassInfoTool passed;
    // 1000, 100 for the 10 percent and 4.4 for the garrison, cut to 1104.
    passed.addSilverCoinProduceNum(1000);
    EXPECT_EQ(passed.getSilverCoinProduceNum(), 1104) << "10 percent, and 44 ten-thousandths";
}

TEST_F(ProgressTest, AchievementsAreClaimableStepByStep) {
    addSteps(3, {5, 10});
    addSteps(AchievementTool::kVipRewards, {0, 0});
    RefPtr<AchievementTool> tool = new AchievementTool;
    // `RefPtr` holds a reference of its own, so the one from `new` is given back here.
    tool->release();
    // `Receive` is the last step claimed, and the one after it decides: with 9 reached and 301
    // claimed, 302 still asks for 10. After 302 nothing is left to claim.
    const struct {
        const char* record;
        bool claimable, vip;
    } cases[] = {
        {R"({"3": {"num": 4, "Receive": 0}})", false, false},   {R"({"3": {"num": 5, "Receive": 0}})", true, false},
        {R"({"3": {"num": 9, "Receive": 301}})", false, false}, {R"({"3": {"num": 99, "Receive": 302}})", false, false},
        {R"({"21": {"num": 99, "Receive": 0}})", false, false}, {"[]", false, false},
    };
    for (const auto& [record, claimable, vip] : cases) {
        tool->loadJson(json(record));
        EXPECT_EQ(tool->getAchievementReceive(), claimable) << record;
        EXPECT_EQ(tool->getVipReceive(), vip) << record;
    }
    // The last case left the tool empty, so this makes 12, enough for both steps.
    tool->addAchievementNum(3, 12);
    EXPECT_TRUE(tool->getAchievementReceive());
    tool->setAchievementData(3, 301);
    EXPECT_TRUE(tool->getAchievementReceive());
    tool->setAchievementData(3, 302);
    EXPECT_FALSE(tool->getAchievementReceive());
    EXPECT_EQ(tool->getAchievementData(), (PlayerInfo::IdGroups{{3, {{0, 12}, {1, 302}}}}));
}

// A battle in which the own general 1 and the enemies 2 and 3 act.
TEST_F(ProgressTest, BattlesCountFeats) {
    // One far-off step for each type, out of reach of the battles below.
    for (int type = 2; type <= 57; ++type) addSteps(type, {1000});
    // Hero 2 is the enemy with `actorId` 1. Felling him counts under 11, felling the other, who
    // has no grade here, under 10.
    auto* best = vxData->m_mDicHero.slot(2) = new ActorAttr;
    best->hero_grade = 5;
    HistoryActor own, enemy, other;
    const std::pair<HistoryActor*, int> all[] = {{&own, 0}, {&enemy, 1}, {&other, 2}};
    for (const auto& [general, id] : all) {
        general->actorId = static_cast<unsigned short>(id);
        general->camp = id == 0 ? 0 : 2;
        // With 100 points each, a damage of 100 fells and one of 9 does not.
        general->SetCurHp(100, 0);
    }
    SkillAttr fire;
    fire.power = 1;

    struct Action {
        HistoryActor* actor;
        std::vector<std::pair<HistoryActor*, int>> hits; // and the damage, 0 for a miss
        bool isDouble = false;
        SkillAttr* skill = nullptr;
        int ownLoss = 0; // by what he pays for it, or what is returned to him
        int figure = 0;  // the same in the action's own figures, where a loss is below 0
    };
    // In the expected figures, 3 counts the own side's blows without a skill, hit or miss, and 4
    // those with one. 55 comes from a run of misses that may span actions, here 2 + 4. 8 is an
    // enemy's miss. 57 takes at least one action and no blood lost by the own general: a hit, a
    // price paid or a negative figure cancels it.
    const struct {
        const char* what;
        std::vector<Action> actions;
        Ids earned;
    } cases[] = {
        {"nothing happened", {}, {}},
        {"a double attack fells one with each strike",
         {{&own, {{&enemy, 100}}}, {&own, {{&other, 100}}, true}},
         {{2, 2}, {3, 2}, {10, 1}, {11, 1}, {57, 1}}},
        {"a skill's hits", {{&own, {{&enemy, 9}, {&other, 100}}, false, &fire}}, {{4, 2}, {10, 1}, {57, 1}}},
        {"five misses in a row",
         {{&own, {{&enemy, 0}, {&enemy, 0}}}, {&own, {{&enemy, 0}, {&enemy, 0}, {&enemy, 0}, {&enemy, 0}}}},
         {{3, 6}, {55, 1}, {57, 1}}},
        {"a blow that costs its striker blood", {{&own, {{&enemy, 9}}, false, nullptr, 5}}, {{3, 1}}},
        {"a loss in the action's figures", {{&own, {{&enemy, 9}}, false, nullptr, 0, -5}}, {{3, 1}}},
        {"an enemy misses and hits", {{&enemy, {{&own, 0}}}, {&other, {{&own, 1}}}}, {{8, 1}}},
    };
    RefPtr<AchievementTool> tool = new AchievementTool;
    tool->release();
    for (const auto& [what, actions, earned] : cases) {
        SCOPED_TRACE(what);
        // One tool serves all the cases, so it is emptied and a new battle begun for each.
        tool->loadJson(json("{}"));
        tool->battleInitAchievementData();
        for (const Action& action : actions) {
            ActionGain gain;
            gain.skill = action.skill;
            gain.selfHpLoss = action.figure;
            for (const auto& [victim, damage] : action.hits) {
                ActionSingleGain* single = &gain.singleGains.addFor(victim);
                single->gain_hp = -damage;
                single->probability = damage > 0 ? 100 : 0;
            }
            // The actor's own entry comes last and is no blow. If it were counted, the single
            // strike of the fifth case would give 2 under type 3.
            ActionSingleGain& own = gain.singleGains.addFor(action.actor); // as the resolution appends it
            own.probability = 100;
            own.isExtraGain = 1;
            own.gain_hp = -action.ownLoss;
            if (action.isDouble) tool->setIsDoubleHit(action.actor->actorId + 1);
            tool->BattleAchievementData(&gain, action.actor);
        }
        Ids result = tool->getBattleEndAchievementData(true);
        // Types left at 0 are dropped, since the cases list only what was earned.
        std::erase_if(result, [](const auto& entry) { return entry.second == 0; });
        EXPECT_EQ(result, earned);
        EXPECT_EQ(tool->getBattleEndAchievementData(false).count(57), 0u);
        tool->loadJson(json(R"({"3": {"num": 50}})"));
        EXPECT_EQ(tool->getAchDataNumByType(3), 0) << "a poll during the battle changes nothing";
        tool->battleEndSetAchievementData(true);
        // The 50 from the poll never gets in: the battle's count is booked onto 0.
        EXPECT_EQ(tool->getAchDataNumByType(3), earned.count(3) ? earned.at(3) : 0);
    }
}
