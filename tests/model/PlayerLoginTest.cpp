// What a login makes of the player record: the game state of this player, and no other.
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "tests/engine/TestFolder.h"
#include "tests/model/ModelTest.h"

namespace {

// Four entries name things the tables do not know: general 9999, job 7777, good 999999 and
// material 999998. Hero 3 is left out because of his job alone. Hero 1's power adds up as 300 + 40
// + 5 + 2, his own CE and that of goods 101, 301 and 311.
constexpr const char* kRecord = R"({
    "LV": 12, "EXP": 340, "silver": 5000, "gold": 60, "jadeSeal": 7, "guildCoin": 8, "countryCoin": 9,
    "heroes": [
        {"heroID": 1, "lv": 15, "EXP": 20, "jobID": 56, "quality": 1, "STlv": 2, "CE": 300, "trainBook": {"0": 10},
         "ownSeid": {"1": {"3201": 5}}},
        {"heroID": 9999, "lv": 3},
        {"heroID": 3, "lv": 8, "jobID": 7777},
        {"heroID": 4, "lv": 22, "quality": 2, "CE": 0}
    ],
    "goods": [
        {"goodID": 101, "id": "a1", "heroID": 1, "goodSTlv": 6, "CE": 40, "sts": [3201]},
        {"goodID": 166, "id": "a2", "heroID": 0, "CE": 10},
        {"goodID": 999999, "id": "a3", "heroID": 0},
        {"goodID": 304, "id": "a4", "heroID": 0, "CE": 25},
        {"goodID": 301, "id": "a5", "heroID": 1, "CE": 5}, {"goodID": 311, "id": "a6", "heroID": 0, "CE": 2}
    ],
    "consumes": [{"goodID": 5012, "count": 30}, {"goodID": 999998, "count": 2}, {"goodID": 5001, "count": 9}],
    "specialGoods": {"4016": 5}, "postEXP": 250, "postInfo": {"3": 1, "4": 0}, "interiorArr": [11, 12],
    "weekLimitGoodObj": {"5012": 2}, "trainInfo": {"1": 4}
})";

// `history` is shared with the tests that follow, so the destructor logs in with an empty record
// and leaves them no player.
class PlayerLogin : public ModelTest {
protected:
    ~PlayerLogin() override { logIn("{}"); }

    // The order counts: the two calls on `history` are given no record and rely on `playerInfo`,
    // which must be loaded by then.
    static void logIn(const char* record) {
        history->playerInfo->loadJson(parseJson(record));
        history->loadUserData();
        history->initNetDate();
    }

    LogLines log;
};

} // namespace

TEST_F(PlayerLogin, FillsGeneralsBagAndBalances) {
    logIn(kRecord);
    // Owned generals are numbered from 0 and point to `actorMap` keys, which are the hero id less
    // 1: hero 4 is 3.
    EXPECT_EQ(history->ownHeroIndexList, (std::map<int, int>{{0, 0}, {1, 3}}));
    EXPECT_EQ(history->qualityIndex[2], (std::map<int, int>{{4, 1}}));
    EXPECT_TRUE(history->isOwnActor(4));
    EXPECT_FALSE(history->isOwnActor(3));

    HistoryActor* general = history->actorMap[0];
    EXPECT_EQ(general->GetActorLv(), 15);
    // The job counts from 0 here as well, so 56 in the record is 55.
    EXPECT_EQ(general->getJobId(), 55);
    EXPECT_EQ(general->trainingBooks[0], 10);
    EXPECT_EQ(general->ownSeids[1][3201], 5);
    EXPECT_EQ(general->equipSlots[0]->getNetIdS(), "a1");
    EXPECT_EQ(general->equipSlots[0]->getStrSeidArr(), (std::map<int, int>{{6, 3201}}));
    EXPECT_EQ(general->equipSlots[0]->wearer, 1);
    EXPECT_GT(general->equipBonus[0], 0);
    // Taken from `postInfo`, where post 3 names hero 1. Post 4 names hero 0, and still keeps its
    // entry in `postHeroMap`.
    EXPECT_EQ(general->postId, 3);
    EXPECT_EQ(history->actorMap[3]->outfitItems, (std::map<int, int>{{304, 25}})); // his, though in the bag
    // His own power and that of his gear, and only his whose power the server told.
    EXPECT_EQ(history->heroCEMap, (std::map<int, int>{{1, 347}}));

    // Of the six goods, 101 and 301 are worn and 999999 is unknown, which leaves a2, a4 and a6.
    ASSERT_EQ(history->bagGoods.size(), 3);
    EXPECT_EQ(history->bagGoods.elementAt(0)->getNetIdS(), "a2");
    EXPECT_EQ(history->consumableCounts, (std::map<int, int>{{4016, 5}, {5012, 30}}));
    EXPECT_EQ(history->getMasterLv(), 12);
    EXPECT_EQ(history->getMoney(), 5000);
    EXPECT_EQ(history->getGold(), 60);
    EXPECT_EQ(history->getGoodsCount(5087), 9);
    EXPECT_EQ(history->postHeroMap, (std::map<int, int>{{3, 1}, {4, 0}}));
    EXPECT_TRUE(history->getInteriorOpenState(12));
    EXPECT_EQ(history->trainings[1], 4);
    EXPECT_EQ(history->getPostLv(), 7);

    // One line for each of the strangers: a general, a job, an item, a material.
    EXPECT_EQ(log.lines.size(), 4u) << testing::PrintToString(log.lines);
}

TEST_F(PlayerLogin, LeavesNothingToTheNextPlayer) {
    logIn(kRecord);
    history->setPvpCoin(50); // from the new record, before the login's reset
    logIn(R"({"LV": 1, "heroes": [{"heroID": 2, "lv": 1}]})");
    EXPECT_EQ(history->getOwnHeroList(), (std::map<int, int>{{2, 1}}));
    // The slot's object stays when the gear goes, so an empty slot is told by `isGoods` and not by
    // a null pointer.
    EXPECT_FALSE(history->actorMap[0]->equipSlots[0]->isGoods());
    EXPECT_EQ(history->actorMap[0]->trainingBooks[0], 0);
    EXPECT_EQ(history->bagGoods.size(), 0);
    EXPECT_TRUE(history->consumableCounts.empty());
    EXPECT_EQ(history->getMoney(), 0);
    EXPECT_EQ(history->getPvpCoin(), 50);
}

TEST_F(PlayerLogin, TakesOddRecordsCalmly) {
    // The texts are loaded one after another into the same state. An id written as text makes no
    // general, and neither does a single object where a list belongs.
    for (const char* text :
         {"{}", "[]", R"({"heroes": {"heroID": 1}, "goods": 5, "consume": [3], "LV": "x", "postInfo": []})",
          R"({"heroes": [null, 4, {"heroID": "1"}], "goods": [{"goodID": -5}], "trainInfo": [1]})"}) {
        SCOPED_TRACE(text);
        logIn(text);
        EXPECT_TRUE(history->ownHeroIndexList.empty());
        EXPECT_EQ(history->bagGoods.size(), 0);
    }
}
