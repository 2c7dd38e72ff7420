// Shops, achievements and activities.
#include "tests/data/TableFolder.h"

namespace {

// As with the other table tests, each case writes its files first and then calls the loaders,
// which fill the store that vxData points to.
class OffersAndEvents : public TableFolder {};

TEST_F(OffersAndEvents, ShopsReadTheirRules) {
    // Two rows are named "a": the later one replaces the earlier, so two entries remain and the
    // price is 2. The number in google_productID is not taken for text and leaves the field empty.
    write(
        "json/vxpay.json",
        R"([{"charge_id": "a", "price": 1}, {"charge_id": "b", "google_productID": 7}, {"charge_id": "a", "price": 2}])");
    write(
        "json/net_vip.json",
        R"([{"vip_vl": 3, "shopone_discount": 97.5, "reword": "5,10|6,1"}, {"vip_vl": 4, "expDouble": 120, "reword": "", "buyList": "7,2"}])");
    write("json/dic_flipCard.json", R"([{"goodId": 8}, {"goodId": 8}, {"goodId": 3}])");
    write("json/net_zhuanpan_xiangzi.json", R"([{"times": 5, "goods": "1,2"}, {"times": 10, "goods": "3,4"}])");
    vxData->getVxPAYData();
    vxData->getVipData();
    vxData->getFlipCardData();
    vxData->getNetZhuangPan();
    EXPECT_EQ(vxData->m_mVxPayData.size(), 2u);
    EXPECT_EQ(vxData->m_mVxPayData["a"]->price, 2);
    EXPECT_EQ(vxData->m_mVxPayData["b"]->google_productID, "");
    EXPECT_FALSE(vxData->m_mVxPayData["unknown"]);
    EXPECT_EQ(vxData->m_mVipData[3]->shopone_discount, 97.5);
    EXPECT_EQ(vxData->m_mVipData[3]->expDouble, 0);
    EXPECT_EQ(vxData->m_mVipData[3]->reword, (IntMap{{5, 10}, {6, 1}}));
    EXPECT_TRUE(vxData->m_mVipData[3]->buyList.empty());
    EXPECT_EQ(vxData->m_mVipData[4]->buyList, (IntMap{{7, 2}}));
    // Cards are keyed by position, so good 8 may appear twice.
    EXPECT_EQ(vxData->m_mFlipCardGoods, (IntMap{{0, 8}, {1, 8}, {2, 3}}));
    EXPECT_EQ(vxData->m_vZhuanPanTimes, (std::vector{5, 10}));
    // Chests and their thresholds share an index: 10 turns stand at 1 in the one list, and their
    // goods at 1 in the other.
    EXPECT_EQ(vxData->m_mZhuanPanGoods[1], (IntMap{{3, 4}}));
}

TEST_F(OffersAndEvents, AchievementsKnowTheirLastStep) {
    write("json/net_achievement_type.json", R"([{"id": 1, "typelist": "5,2"}])");
    vxData->getNetAchievement();
    EXPECT_TRUE(vxData->m_mAchievementList.empty()); // tabs without achievements

    write("json/net_achievement.json", R"([{"id": 1, "type": 2, "index": 2, "max_index": 3, "class": 3},
                                           {"id": 2, "type": 2, "index": 3, "max_index": 3, "reward": "5,1|6,2"}, {"id": 9, "type": 5, "index": 4, "max_index": 3}])");
    vxData->getNetAchievement();
    // A step is the last when its index reaches or passes max_index: 2 of 3 is not, 3 of 3 is, and
    // so is 4 of 3.
    EXPECT_FALSE(vxData->m_mNetAchievement[2][1]->isLast);
    EXPECT_EQ(vxData->m_mNetAchievement[2][1]->class_, 3);
    EXPECT_TRUE(vxData->m_mNetAchievement[2][2]->isLast);
    EXPECT_EQ(vxData->m_mNetAchievement[2][2]->reward[1][0], 6);
    EXPECT_TRUE(vxData->m_mNetAchievement[5][9]->isLast);
    EXPECT_EQ(vxData->m_mAchievementList[0]->typelist, (IntMap{{5, 1}, {2, 2}}));
}

TEST_F(OffersAndEvents, PacksAndGuideLoadAsAChain) {
    // Listed in the order in which getActivityData reads them. A file that can't be read ends the
    // chain, so those after it stay unloaded although they are whole.
    const std::pair<const char*, const char*> files[] = {
        {"json/net_active_elem.json",
         R"([{"id": "P", "goods": [{"id": 1, "goodID": 5, "count": 2}, {"id": 1, "goodID": 6, "condition": 10}]}])"},
        {"json/dic_manual.json",
         R"([{"id": 7, "lv": 10, "type": 2}, {"id": 4, "lv": 10, "type": 2}, {"id": 9, "lv": 3, "type": 2, "goods": "5,1"}])"},
        {"json/dic_manual_good.json", R"([{"goods": 5, "taskType": "3,1"}])"},
        {"json/dic_manual_good_type.json", R"([{"id": 3, "lv": "x"}])"},
    };
    // Rounds 0 to 3 break one file each, and round 4 breaks none. It comes last so that the checks
    // after the loop find a full store.
    for (int missing = 0; missing <= 4; ++missing) {
        for (int i = 0; i < 4; ++i) write(files[i].first, i == missing ? "{" : files[i].second);
        // Each round starts with a new store, or the counts would include what earlier rounds
        // loaded. The old one is handed to keepStore.
        keepStore(std::exchange(vxData, new ChessData));
        vxData->getActivityData();
        const int loaded[] = {static_cast<int>(vxData->m_mActivityData.size()), vxData->m_mManualData.size(),
                              vxData->m_mManualGoods.size(), vxData->m_mManualGoodType.size()};
        for (int i = 0; i < 4; ++i) EXPECT_EQ(loaded[i] > 0, i < missing) << files[i].first << " without " << missing;
    }
    using Cells = TableMap<std::string, int>;
    // Both goods have id 1, so they are kept by position and not by id. Cells that the row lacks
    // are 0.
    EXPECT_EQ(vxData->m_mActivityData["P"]->goods[1],
              (Cells{{"id", 1}, {"goodID", 6}, {"count", 0}, {"type", 0}, {"condition", 10}, {"img", 0}}));
    // Entries of a type stay in file order, 7, 4, 9, and are not sorted by id.
    EXPECT_EQ(vxData->m_mManualByType, (GroupMap{{2, {{0, 7}, {1, 4}, {2, 9}}}}));
    // The first row of a level wins: level 10 keeps 7, though 4 is lower and follows.
    EXPECT_EQ(vxData->m_mManualFirstIdByLv, (IntMap{{3, 9}, {10, 7}}));
    EXPECT_EQ(vxData->m_mManualGoods[0]->taskType, (IntMap{{0, 3}, {1, 1}}));
}

TEST_F(OffersAndEvents, GoalsStandUnderTheirDay) {
    write(
        "json/net_guide_active.json",
        R"([{"id": 8, "Day": 2, "Need": "5,10", "Goods": "7,1"}, {"id": 3, "Day": 2, "Need": null}, {"id": 5, "Day": "x"}])");
    write("json/net_guide_active_old.json", R"([{"id": 1, "Day": 1}])");
    write("json/dic_novice_seven_main.json",
          R"([{"Lv": 4, "id": "41,42", "reward": "5011,2", "spreward": "833,1", "Vxid": "p"}])");
    vxData->getSevenDaysActivityData();
    vxData->getSevenDaysActivityData_old();
    vxData->getNoviceSevenDayMainData();
    // Day "x" is read as 0, so goal 5 gets a group of its own. Within a day the goals keep the
    // order of the file.
    EXPECT_EQ(vxData->m_mSevenDaysByDay, (GroupMap{{0, {{0, 5}}}, {2, {{0, 8}, {1, 3}}}}));
    EXPECT_EQ(vxData->m_mSevenDaysActivity[8]->Need, (IntMap{{0, 5}, {1, 10}}));
    EXPECT_TRUE(vxData->m_mSevenDaysActivity[3]->Need.empty());
    // The old goals go to a separate map and leave the days above untouched.
    EXPECT_EQ(vxData->m_mSevenDaysByDayOld, (GroupMap{{1, {{0, 1}}}}));
    EXPECT_EQ(vxData->m_mNoviceSevenDayMain[4]->id, (IntMap{{0, 41}, {1, 42}}));
    EXPECT_EQ(vxData->m_mNoviceSevenDayMain[4]->spreward[0], 833);
}

TEST_F(OffersAndEvents, QuestionsKeepTheAnswersThatTheyHave) {
    write("json/net_dailyAnswer_question.json",
          R"([{"id": 1, "question": "?", "1": "a", "2": "b", "correct_answer": 2}, {"id": 2, "1": 5, "3": "c"}])");
    vxData->getDailyAnswerQuestionData();
    // Answers are keyed from 0 though the columns count from 1. correct_answer is stored as
    // written, so 2 means the answer at key 1, "b".
    EXPECT_EQ(vxData->m_mDailyAnswerQuestion[1]->answers, (TextMap{{0, "a"}, {1, "b"}}));
    EXPECT_EQ(vxData->m_mDailyAnswerQuestion[1]->correct_answer, 2);
    // An answer that is not text is left out, and the rest keep their places: "c" of column "3"
    // stays at key 2.
    EXPECT_EQ(vxData->m_mDailyAnswerQuestion[2]->answers, (TextMap{{2, "c"}}));
}

} // namespace
