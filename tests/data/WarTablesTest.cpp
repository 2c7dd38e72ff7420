/*
 * Checks the loaders that gather the wars of different game modes in one store, m_mNetWarInfo,
 * keyed by war id. Tests write small table files, call the loaders on vxData and look records up,
 * mostly through war(). Beside the store the loaders keep indexes by map: m_mMapWarOrder lists war
 * ids by place, and m_mMapWarIds leads from a war id to its row number. The order of calls matters
 * for campaign wars, because chapter names must be loaded before them. Later tests cover chapters,
 * stories, conditions, rewards and ranks.
 */
#include "tests/data/TableFolder.h"

namespace {

class WarTablesTest : public TableFolder {
protected:
    // Looks a war up and fails the test if there is none. It then returns an empty record that
    // lives as long as the process, so the caller's checks go on without following a null pointer.
    const NetWarInfo& war(int id) {
        const NetWarInfo* found = vxData->m_mNetWarInfo[id];
        static const NetWarInfo kNone;
        EXPECT_NE(found, nullptr) << id;
        return found ? *found : kNone;
    }
};

TEST_F(WarTablesTest, MapWarsHaveTheirOwnCells) {
    // Only map 1 gets a name; the wars of map 2 show what happens without one.
    write("json/net_map_name.json", R"([{"mapid": 1, "name": "a"}])");
    // In arms_limit the first number is the limit and the rest the list: "2,5,7" gives 2 and {5,
    // 7}, "3" gives 3 and an empty list. Zeros in avoid_hid are skipped, and what remains becomes
    // a key for quick lookup. A reward of "0" means none.
    write("json/net_map_war.json", R"([
        {"warid": 101, "mapid": 1, "scenes": "R_01&S_01", "weather": "3,0,5,6|2,2", "arms_limit": "2,5,7", "first_reward": "5001,1|5002,3",
         "gk_lv": 2, "week": "0", "avoid_hid": "0,0,4"},
        {"warid": 102, "mapid": 2, "arms_limit": "3", "first_reward": "0"}, {"warid": 103, "mapid": 1, "first_reward": 0, "gk_lv": "2"}])");
    // The same loader reads this file as well. Its wars lose their own mapid: 501 says 1 but is
    // filed under 9998.
    write("json/dic_activity_war.json", R"([{"warid": 501, "mapid": 1}, {"warid": "x"}])");
    // Has to come first: it opens the order of each named map, and campaign wars only join an
    // order that exists.
    vxData->getNetMapName();
    vxData->getNetMapWar();

    const NetWarInfo& first = war(101);
    EXPECT_EQ(first.battleType, 1);
    EXPECT_EQ(first.scenes, (TextMap{{0, "R_01"}, {1, "S_01"}}));
    EXPECT_EQ(first.armsLimit, 2);
    EXPECT_EQ(first.armsLimitList, (IntMap{{0, 5}, {1, 7}}));
    EXPECT_EQ(first.first_reward[1][1], 3);
    EXPECT_EQ(first.avoid_hid, (IntMap{{4, 1}}));
    EXPECT_EQ(first.weather.size(), 5u);
    // The first weather group starts with 3 and stands at 3, with empty entries before it. The
    // second starts with 2, a place already passed, and simply follows at 4.
    EXPECT_EQ(first.weather[3], (IntMap{{0, 3}, {1, 0}, {2, 5}, {3, 6}}));
    EXPECT_EQ(first.weather[4], (IntMap{{0, 2}, {1, 2}}));
    EXPECT_EQ(war(102).armsLimit, 3);
    EXPECT_TRUE(war(102).armsLimitList.empty());
    EXPECT_TRUE(war(102).first_reward.empty());
    // The text "2" isn't taken for the number 2 in this column.
    EXPECT_EQ(war(103).gk_lv, 0);

    // Maps without a name keep no order.
    EXPECT_EQ(vxData->m_mMapWarOrder[1], (IntMap{{0, 101}, {1, 103}}));
    EXPECT_EQ(vxData->m_mMapWarOrder.size(), 1u);
    EXPECT_EQ(vxData->m_mMapWarIds[1], (IntMap{{101, 0}, {103, 2}}));
    EXPECT_EQ(vxData->m_mMapWarIds[2], (IntMap{{102, 1}}));
    EXPECT_EQ(war(501).mapid, 9998);
    EXPECT_EQ(war(501).battleType, 17);
}

TEST_F(WarTablesTest, EveryModeFillsTheOneStore) {
    // Expected results for each mode: the battle type, the map, the row number and whether the
    // cost is ignored. The rows written say map 4, so any other mapid here is set by the loader
    // itself.
    const struct {
        const char* file;
        void (WarTables::*load)();
        int type, mapid, value, ignoreCost;
    } cases[] = {
        {"json/net_wujin_war.json", &WarTables::getNetWuJinWar, 9, 4, 1, 0},
        {"json/net_story_war.json", &WarTables::getNetStoryWar, 4, 4, 1, 0},
        {"json/net_war_jtfb.json", &WarTables::getExtraWarData, 8, 2002, 1, 1},
        {"json/net_def_war.json", &WarTables::getDefensiveWarData, 13, 4, 1, 0},
        {"json/gauntlet_map_war.json", &WarTables::getGauntWarData, 19, 4, 1, 0},
        {"json/net_bosswar.json", &WarTables::getNetBossWar, 15, 160, 1, 1},
        {"json/net_chuangguan_war.json", &WarTables::getActPvpWarData, 21, 50000, 1, 0},
        {"json/net_jushachengta_war.json", &WarTables::getActPvpRankData, 22, 50000, 1, 0},
    };
    int id = 0;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.file);
        ++id;
        // Begins with a comma because it continues the object opened in the next statement.
        const std::string cells = R"(, "mapid": 4, "map": 9, "gk_lv": 3, "name": "n", "enemy_lv": "5,6", "rank": 8})";
        // War 7 comes first to give the war under test row number 1 and to leave one id that the
        // files share.
        write(c.file, R"([{"warid": 7},{"warid": )" + std::to_string(id) + cells + "]");
        (vxData->*c.load)();
        const NetWarInfo& loaded = war(id);
        EXPECT_EQ(loaded.battleType, c.type);
        EXPECT_EQ(loaded.mapid, c.mapid);
        EXPECT_EQ(loaded.ignore_cost, c.ignoreCost);
        EXPECT_EQ(loaded.map, 9);
        EXPECT_EQ(loaded.gk_lv, 3);
        EXPECT_EQ(loaded.enemy_lv, (IntMap{{0, 5}, {1, 6}}));
        EXPECT_EQ(loaded.rank, 1); // only campaign wars say it
        EXPECT_EQ(vxData->m_mMapWarIds[c.mapid][id], c.value);
        // The war that every file has belongs to the last one read.
        EXPECT_EQ(war(7).battleType, c.type);
    }
}

TEST_F(WarTablesTest, BossesAreFoundByGeneral) {
    // Groups of bossid are numbered from 0. General 61 appears in groups 0 and 2, and the later
    // one wins with index 2 and value 9; 62 has no second number and gets 0. The cells name,
    // explain and number_battle end up in members of other names.
    write("json/net_war_jtfb.json",
          R"([{"warid": 1, "name": "n", "explain": "e", "number_battle": 4, "bossid": "61,5|62|61,9"}, {"warid": 2}])");
    vxData->getExtraWarData();
    EXPECT_EQ(war(1).war_name, "n");
    EXPECT_EQ(war(1).describe, "e");
    EXPECT_TRUE(war(1).explain.empty());
    EXPECT_EQ(war(1).bossNumberBattle, 4);
    EXPECT_EQ(war(1).bossIndex, (IntMap{{61, 2}, {62, 1}}));
    EXPECT_EQ(war(1).bossValue, (IntMap{{61, 9}, {62, 0}}));
    EXPECT_TRUE(war(2).war_name.empty());
}

TEST_F(WarTablesTest, JourneyKeepsItsOwnOrder) {
    write("json/thousand_miles_walk.json",
          R"([{"id": 1, "warid": 3001, "mapid": 2001}, {"id": 2, "warid": 3002, "mapid": 2001}])");
    vxData->getThousandMilesWalk();
    // No chapter name was loaded, yet the order exists: this loader opens it itself, unlike the
    // one for campaign wars.
    EXPECT_EQ(vxData->m_mMapWarOrder[2001], (IntMap{{0, 3001}, {1, 3002}}));
    // The key is the row number, not the id: row 1 holds war 3002, whereas id 1 belongs to 3001.
    EXPECT_EQ(vxData->m_mThousandWarIds[1], (IntMap{{0, 3002}}));
    EXPECT_TRUE(vxData->m_mMapWarIds.empty());
    EXPECT_EQ(war(3001).ignore_cost, 1);
}

TEST_F(WarTablesTest, ConditionsKeepTheirOrder) {
    // War 5 stays ahead of war 4, since rows aren't sorted by id. The entry after the last
    // condition is null, and an empty data text gives a count of 0.
    write("json/net_war_conditions.json",
          R"([{"warid": 5, "c_type": 100, "data": "3,7"}, {"warid": 4, "c_type": 102, "data": ""}])");
    vxData->getNetWarCondition();
    ASSERT_EQ(vxData->m_nWarConditionNum, 2);
    EXPECT_EQ(vxData->m_pWarConditions[0]->data, (std::vector{3, 7}));
    EXPECT_EQ(vxData->m_pWarConditions[1]->dataCount, 0);
    EXPECT_EQ(vxData->m_pWarConditions[2], nullptr);
}

TEST_F(WarTablesTest, HugeWeatherCostsNothing) {
    // The leading numbers must not decide how many entries are made, or two billion would exhaust
    // memory. The group with 2 stands at 2, the one with -5 takes no place there, and the first
    // huge one follows at 3.
    write("json/net_map_war.json", R"([{"warid": 1, "weather": "2,1|-5,2|2000000000,3|2000000000,4"}])");
    write("json/dic_activity_war.json", "[]");
    vxData->getNetMapWar();
    EXPECT_EQ(war(1).weather[2][1], 1);
    EXPECT_EQ(war(1).weather[3][1], 3);
    EXPECT_TRUE(war(1).weather[0].empty());
}

TEST_F(WarTablesTest, ChapterMapsAndStories) {
    // Both rows describe map 5 and the later one stays. Its index is 2 because rows are counted
    // from one, including the row it replaced.
    write(
        "json/net_map_name.json",
        R"([{"mapid": 5, "name": "a", "en_lv_end": 9, "reward1": 0, "reward2": "1,2"}, {"mapid": 5, "name": "b", "map": 3}])");
    // Story 1 has no warid_con, so its other two conditions are dropped; story 2 has one and keeps
    // them.
    write(
        "json/net_story.json",
        R"([{"mapid": 1, "map_con": 2, "hero_con": "3"}, {"mapid": 2, "warid_con": 101, "map_con": 2, "hero_con": "3"}])");
    vxData->getNetMapName();
    vxData->getNetStory();
    EXPECT_EQ(vxData->m_mNetMapName[5]->name, "b");
    EXPECT_EQ(vxData->m_mNetMapName[5]->index, 2);
    EXPECT_EQ(vxData->m_mNetMapName[5]->map, 3);
    EXPECT_EQ(vxData->m_mNetMapName[5]->line, 1);
    EXPECT_TRUE(vxData->m_mMapWarOrder.count(5));
    EXPECT_EQ(vxData->m_mNetStory[1]->map_con, 0);
    EXPECT_TRUE(vxData->m_mNetStory[1]->hero_con.empty());
    EXPECT_EQ(vxData->m_mNetStory[2]->hero_con, (IntMap{{0, 3}}));
}

TEST_F(WarTablesTest, StageRewardsNest) {
    // A boolean title is turned into text, but a number for mult is not. The stage that is no
    // object still uses up its place, so the next one is found at 2.
    write("json/war_getitem_award.json", R"([{"name": "g", "stage": [{"title": true, "mult": 3, "award":
        [{"warId": 101, "id": 1, "normal_good": {"good_id": 5002, "count": 9}}]}, "odd", {"title": "t"}]}])");
    vxData->getWarGetItemData();
    const auto& stages = vxData->m_mWarGetItemAward[0]->stages;
    EXPECT_EQ(stages[0]->title, "true");
    EXPECT_EQ(stages[0]->mult, "");
    const auto& award = *stages[0]->awards[0];
    EXPECT_EQ(award.normal_good->count, 9);
    // An absent good is a record with zeros, not a null pointer.
    EXPECT_EQ(award.luxury_good->good_id, 0);
    EXPECT_EQ(stages[2]->title, "t");
}

TEST_F(WarTablesTest, ChallengeModes) {
    // The repeated id keeps one record, the last, but two places in the order.
    write("json/net_wujin.json", R"([{"id": 4, "floor": 1}, {"id": 4, "floor": 2}])");
    write("json/net_def_name.json", R"([{"mapid": 31}, {"mapid": 32}])");
    write("json/net_trailtower_rank.json", R"([{"dreward": "5001,2"}])");
    // Tabs with an empty warId, or with none, still get an entry, hence three in all.
    write("json/net_break_tab.json",
          R"([{"title": "a", "warId": [7, 8]}, {"title": "b", "warId": []}, {"title": "c"}])");
    vxData->getNetWuJin();
    vxData->getDefensiveMapData();
    vxData->getNetBossWarRankData();
    vxData->getBreakTabData();
    EXPECT_EQ(vxData->m_mTrialBase[4]->floor, 2);
    EXPECT_EQ(vxData->m_mTrialOrder, (IntMap{{0, 4}, {1, 4}}));
    EXPECT_EQ(vxData->m_mDefensiveMap[32]->order, 1);
    EXPECT_TRUE(vxData->m_mTrailTowerRank.empty()); // the file before it is missing
    EXPECT_EQ(vxData->m_mBreakTabWarIds[0], (IntMap{{0, 7}, {1, 8}}));
    EXPECT_EQ(vxData->m_mBreakTabWarIds.size(), 3u);

    // Now the file before the tower ranks can be read, so the same call reaches them too. The
    // dreward given here is ignored; only the tower file supplies it.
    write("json/net_bosswar_rank.json", R"([{"rank": "1,3", "reward": "5001,2|5002,1", "dreward": "1,1"}])");
    vxData->getNetBossWarRankData();
    EXPECT_TRUE(vxData->m_mBossWarRank[0]->dreward.empty());
    EXPECT_EQ(vxData->m_mTrailTowerRank[0]->dreward[0][1], 2);
}

} // namespace
