#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "tests/engine/TestFolder.h"
#include "tests/model/ModelTest.h"

namespace {

class PlayerLogin : public ModelTest {
protected:
    static void logIn(const char* record) {
        history->playerInfo->loadJson(parseJson(record));
        history->loadUserData();
        history->initNetDate();
    }
};

} // namespace

TEST_F(PlayerLogin, TheRecordFillsGeneralsBagAndBalances) {
    LogLines log;
    logIn(R"({"LV": 12, "silver": 300, "gold": 20, "specialGoods": {"4016": 5},
        "heroes": [{"heroID": 1, "lv": 10}, {"heroID": 2, "lv": 10}, {"heroID": 9999}, {"heroID": 3, "jobID": 999}],
        "goods": [{"goodID": 101, "id": "n1", "heroID": 2}, {"goodID": 101, "id": "n2"}, {"goodID": 999999}]})");
    EXPECT_EQ(history->playerInfo->getMasterLv(), 12);
    EXPECT_EQ(history->getMoney() + history->getGold(), 320);
    EXPECT_EQ(history->getOwnHeroList(), (std::map<int, int>{{1, 1}, {2, 1}}));
    EXPECT_EQ(history->getConsumeNum(4016), 5);
    ASSERT_EQ(history->bagGoods.size(), 1);
    EXPECT_EQ(history->bagGoods.elementAt(0)->getNetIdS(), "n2");
    bool worn = false;
    for (const auto& [slot, item] : history->actorMap[1]->equipSlots) worn |= item->getNetIdS() == "n1";
    EXPECT_TRUE(worn);
    EXPECT_EQ(log.lines.size(), 3u) << "one line for each thing that nobody knows";

    logIn(R"({"heroes": [{"heroID": 4, "lv": 1}]})");
    EXPECT_EQ(history->getOwnHeroList(), (std::map<int, int>{{4, 1}}));
    EXPECT_EQ(history->bagGoods.size() + history->getConsumeNum(4016) + history->getMoney(), 0);
    for (const auto& [slot, item] : history->actorMap[1]->equipSlots) EXPECT_NE(item->getNetIdS(), "n1");
}
