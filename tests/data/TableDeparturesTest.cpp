// Tables that do more than fill one map with one record a row.
#include "tests/data/TableFolder.h"

namespace {

class TableDepartures : public TableFolder {};

TEST_F(TableDepartures, OpeningLevelsPointToTheirLastRow) {
    // Rows stay in the list under their row number, even with a repeated id, while the index leads
    // from id 4 to row 2, its last one. An absent showLevel becomes 1, but a text that is no
    // number becomes 0.
    write("json/dic_openlevel.json", R"([
        {"id": 4, "openlevel": 2}, {"id": 5, "showLevel": "x"}, {"id": 4, "openlevel": 9, "showLevel": 3}
    ])");
    vxData->getOpenLevelList();
    EXPECT_EQ(vxData->m_mOpenLevelIndex, (IntMap{{4, 2}, {5, 1}}));
    EXPECT_EQ(vxData->m_mOpenLevelList.size(), 3);
    EXPECT_EQ(vxData->m_mOpenLevelList[0]->showLevel, 1);
    EXPECT_EQ(vxData->m_mOpenLevelList[1]->showLevel, 0);
    EXPECT_EQ(vxData->m_mOpenLevelList[2]->showLevel, 3);
}

TEST_F(TableDepartures, MainPageLinesKeepTheirLastButtons) {
    // Without the file the pointer stays null, so users of the buttons have to test it first.
    vxData->getMainPageBtnData();
    EXPECT_FALSE(vxData->m_pMainPageBtn);
    // The second row for position 0 replaces the buttons of the first instead of adding to them,
    // which leaves type 22 alone. Of the five different positions only two make a line, and
    // neither -1 nor the largest int may disturb that.
    write("json/net_MainPageBtn.json", R"([
        {"pos": 0, "children": [{"type": 20, "open": 1}, {"type": 21}]}, {"pos": 0, "children": [{"type": 22, "open": 1}]}, {"pos": 3},
        {"pos": 5}, {"pos": -1}, {"pos": 2147483647}
    ])");
    vxData->getMainPageBtnData();
    const auto& line = (*vxData->m_pMainPageBtn)[MainPageTopRightFirst];
    ASSERT_EQ(line.size(), 1);
    EXPECT_EQ(line[0]->type, 22);
    EXPECT_EQ(vxData->m_pMainPageBtn->size(), 2u) << "there are no other lines";
}

TEST_F(TableDepartures, FunctionStatesMergeAllRows) {
    // Rows are merged by name: "a" goes from 1 to 5, and "b" keeps its 2 although the last row
    // omits it.
    write("json/net_funcstate.json", R"([{"a": 1, "b": 2}, {"a": 5}])");
    vxData->getFuncState();
    EXPECT_EQ(vxData->m_mFuncState, (TableMap<std::string, int>{{"a", 5}, {"b", 2}}));
}

TEST_F(TableDepartures, FilesOfAChainNeedTheOneBefore) {
    // One row carries the key columns of the various tables, so the same text can serve as any of
    // the files.
    const std::string row = R"([{"rank": 1, "ladder": 3, "cid": 1, "hid": 1, "open_id": 1, "id": 1, "good_id": 1}])";
    for (const char* file :
         {"world_pvprank_reward", "net_hero_seid", "dic_traintype", "net_exp_item", "dic_strengthen_item"})
        write(std::string("json/") + file + ".json", row);
    // Adds up the sizes of the tables that come second in their chains. With one row a file, 5
    // means that they were all read.
    const auto load = [] {
        vxData->getNetPvpRewardData();
        vxData->getActorOpenSeid();
        vxData->getTrainingLevelData();
        vxData->getNetGeneralCompose();
        return vxData->m_mWorldPvpRankReward.size() + vxData->m_mHeroOpenSeid.size() +
               vxData->m_mTrainingTypePrice.size() + vxData->m_mExpItem.size() + vxData->m_mStrengthenItem.size();
    };
    // The second files exist already, but their loaders give up at the missing first ones. Once
    // those are written, the same calls fill the tables.
    EXPECT_EQ(load(), 0u);
    for (const char* file :
         {"rank_reward", "net_jobclass_seid", "dic_train_levelup", "net_general_compose", "net_suipian_make"})
        write(std::string("json/") + file + ".json", row);
    EXPECT_EQ(load(), 5u);
}

TEST_F(TableDepartures, RankingPlacesAreNumbersOrTexts) {
    // An empty list is still a readable file, so the chain goes on to the next one.
    write("json/rank_reward.json", "[]");
    // A number goes into rank and leaves name empty; a text such as "4-10" goes into name and
    // leaves rank 0.
    write("json/world_pvprank_reward.json", R"([{"ladder": 3, "reward": "5,1"}, {"ladder": "4-10"}])");
    // This table takes ladder only as text, so the number 3 gives an empty one. In the reward, "|"
    // parts the groups and "," the numbers: group 1 is 6,2.
    write("json/ladder_reward.json", R"([{"ladder": 3}, {"ladder": "first", "reward": "5,1|6,2"}])");
    vxData->getNetPvpRewardData();
    vxData->getNetPvpLadderReward();
    EXPECT_EQ(vxData->m_mWorldPvpRankReward[0]->rank, 3);
    EXPECT_EQ(vxData->m_mWorldPvpRankReward[0]->name, "");
    EXPECT_EQ(vxData->m_mWorldPvpRankReward[1]->rank, 0);
    EXPECT_EQ(vxData->m_mWorldPvpRankReward[1]->name, "4-10");
    EXPECT_EQ(vxData->m_mPvpLadderReward[0]->ladder, "");
    EXPECT_EQ(vxData->m_mPvpLadderReward[1]->reward[1][1], 2);
}

TEST_F(TableDepartures, ViceGeneralStepsAreFoundBothWays) {
    // Levels 1 and 2 share type 2. The way from level to type keeps both, the way back keeps the
    // first, level 1.
    write("json/net_adjutant_seid.json",
          R"([{"con_lv": 1, "type": 2}, {"con_lv": 2, "type": 2}, {"con_lv": 3, "type": 5}])");
    // The row has no cell for the outermost key, which becomes 1; below it follow postId 2 and id
    // 7. Both ways must lead to the same record, not to a copy.
    write("json/net_post_actors.json", R"([{"id": 7, "postId": 2}])");
    vxData->getAdjutantSeidDate();
    vxData->getNetPostActors();
    EXPECT_EQ(vxData->m_mAdjutantTypeByLv, (IntMap{{1, 2}, {2, 2}, {3, 5}}));
    EXPECT_EQ(vxData->m_mAdjutantLvByType, (IntMap{{2, 1}, {5, 3}}));
    EXPECT_EQ(vxData->m_mPostActorByType[1][2][7], vxData->m_mPostActor[7]);
}

TEST_F(TableDepartures, TrainingRowsCountInBlocks) {
    // Only the leading number of "30,40" is kept.
    write("json/dic_train.json", R"([{"id": 1, "total_lv": "30,40"}])");
    // A run of rows with the same id is a block, and counting restarts with each block. Rows 0 and
    // 1 are steps 1 and 2 of id 1, row 2 is step 1 of id 2, and row 3 opens a new block of id 1,
    // so it takes step 1 over from row 0. The seid counts restart likewise: row 1 has two 7s, row
    // 3 has one.
    write("json/dic_train_levelup.json",
          R"([{"id": 1, "seid": "7"}, {"id": 1, "seid": "7"}, {"id": 2, "seid": "9"}, {"id": 1, "seid": "7"}])");
    vxData->getTrainingData();
    vxData->getTrainingLevelData();
    EXPECT_EQ(vxData->m_mTrainingList[0]->total_lv, 30);
    EXPECT_EQ(vxData->m_mTrainingLvUpRow, (GroupMap{{1, {{1, 3}, {2, 1}}}, {2, {{1, 2}}}}));
    EXPECT_EQ(vxData->m_mTrainingSeidCount, (GroupMap{{0, {{7, 1}}}, {1, {{7, 2}}}, {2, {{9, 1}}}, {3, {{7, 1}}}}));
}

} // namespace
