// A record whose numbers are all as large as an int can be. The sanitized build also finds
// what overflows.
#include "net/ServerTool.h"
#include "tests/ServerTest.h"

namespace {

using HugeNumbers = ServerTest;

TEST_F(HugeNumbers, NeitherFreezeNorOverflowTheLogin) {
    // Both ends of the range are tried, since a cap at the top does not help against a negative
    // number.
    for (const int huge : {INT32_MAX, INT32_MIN}) {
        // Each # is replaced by the number, so the character must not be used for anything else in
        // this text.
        const std::string record = R"({"LV": #, "EXP": #, "gold": #, "silver": #, "vip": #, "postEXP": #,
            "trainInfo": {"1": #, "2": {"lv": #}}, "specialGoods": {"5013": #},
            "heroes": [{"heroID": 1, "jobID": 1, "lv": #, "EXP": #, "quality": #, "grade": #, "STlv": #, "CE": #,
                        "trainBook": {"0": #, "1": #}, "gear": {"one": {"goodID": 11, "lv": #, "EXP": #}},
                        "jewelry": {"0": {"1": {"seid": 3141, "number": #, "stone_lv": #}}}},
                       {"heroID": 2, "jobID": 6, "lv": #, "CE": #}, {"heroID": 3, "jobID": 6, "CE": #}],
            "goods": [{"goodID": 105, "id": "a", "heroID": 1, "lv": #, "goodSTlv": #, "CE": #,
                       "goodExpLv": {"lv": #, "exp": #}, "RandomAttr": {"atk": #, "def": #}}],
            "consumes": [{"goodID": 5012, "count": #}, {"goodID": 5012, "count": #}, {"goodID": 5012, "count": #}]})";
        std::string text = record;
        ITools::getInstance()->replace_all(text, "#", std::to_string(huge));
        // The record passes through the same history in three steps, reading, loading and
        // initialising, so an overflow in any of them shows up here.
        ServerTool::getInstance()->loadPlayerInitData(parseJson(text), true);
        history->loadUserData();
        history->initNetDate();

        ASSERT_TRUE(history->isOwnActor(1));
        HistoryActor& general = *history->actorMap.at(0);
        // The level has to be limited on both sides, however large the number in the record is.
        EXPECT_LT(std::abs(general.GetActorLv()), 1000);
        EXPECT_EQ(general.getRealBaseAbility(0) > 0, huge > 0);
        // The item comes three times. Two counts of 2147483647 already exceed an int, yet the
        // total must keep the sign of its parts.
        EXPECT_EQ(history->getConsumeNum(5012) > 0, huge > 0);
        EXPECT_EQ(history->getTotalCE() > 0, huge > 0);
    }
}

} // namespace
