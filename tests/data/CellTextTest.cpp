/*
 * Checks how lists of numbers and grouped texts in a table cell become maps and arrays, and how
 * the map types behave when a key is missing. The parsers take plain text and need no loaded
 * tables. Many of the cases pin down what happens with odd text, which the tables may rely on.
 */
#include "data/CellText.h"

#include <gtest/gtest.h>

namespace {

using Groups = std::map<int, std::map<int, int>>;

TEST(CellText, ReadsNumberLists) {
    // The first map goes from place to number. The second goes from number to its last place,
    // counted from 1. The third does the same but starts counting at the first number above zero:
    // in "0,0,7,0,9" the 7 is 1, the next 0 is 2 and the 9 is 3. In "01,2" the 1 is stepped over
    // as one digit and one separator, so reading goes on at ",2" and gives 0.
    const struct {
        const char* text;
        IntMap seid, set, nonZero;
    } cases[] = {
        {"1,2,3", {{0, 1}, {1, 2}, {2, 3}}, {{1, 1}, {2, 2}, {3, 3}}, {{1, 1}, {2, 2}, {3, 3}}},
        {"1_2;3", {{0, 1}, {1, 2}, {2, 3}}, {{1, 1}, {2, 2}, {3, 3}}, {{1, 1}, {2, 2}, {3, 3}}},
        {"4,4,6", {{0, 4}, {1, 4}, {2, 6}}, {{4, 2}, {6, 3}}, {{4, 2}, {6, 3}}},
        {"0,0,7,0,9", {{0, 0}, {1, 0}, {2, 7}, {3, 0}, {4, 9}}, {{0, 4}, {7, 3}, {9, 5}}, {{7, 1}, {0, 2}, {9, 3}}},
        {"-7,12345,", {{0, -7}, {1, 12345}}, {{-7, 1}, {12345, 2}}, {{12345, 1}}},
        {"0,-1", {{0, 0}, {1, -1}}, {{0, 1}, {-1, 2}}, {}},
        {"", {}, {}, {}},
        // The step goes by the number's shortest form, not by what stands there.
        {"1,,2", {{0, 1}, {1, 0}}, {{1, 1}, {0, 2}}, {{1, 1}, {0, 2}}},
        {"01,2", {{0, 1}, {1, 0}}, {{1, 1}, {0, 2}}, {{1, 1}, {0, 2}}},
        {"99999999999", {{0, INT32_MAX}}, {{INT32_MAX, 1}}, {{INT32_MAX, 1}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.text);
        EXPECT_EQ(CellText::getSeidData(c.text), c.seid);
        EXPECT_EQ(CellText::getMapData(c.text), c.set);
        EXPECT_EQ(CellText::getNonZeroData(c.text), c.nonZero);
    }
    // With the flag set, a lone "0" means no list, while a zero among other numbers still counts.
    EXPECT_TRUE(CellText::getSeidData("0", true).empty());
    EXPECT_TRUE(CellText::getMapData("0", true).empty());
    EXPECT_EQ(CellText::getSeidData("5", true), (IntMap{{0, 5}}));
    EXPECT_EQ(CellText::getMapData("0,1", true), (IntMap{{0, 1}, {1, 2}}));
}

TEST(CellText, FillsPlainArrays) {
    int* values = nullptr;
    ASSERT_EQ(CellText::getjson_stringeffect(&values, "3,-4"), 2);
    EXPECT_EQ(values[1], -4);
    // The array was made by the call and belongs to the caller, also when the text is empty as
    // below.
    delete[] values;
    int16_t count = 9;
    CellText::GetSeidData("", count, values);
    EXPECT_EQ(count, 0);
    EXPECT_NE(values, nullptr);
    delete[] values;
    int few[2] = {};
    // The caller's array has two places, so the third number is dropped.
    CellText::ArrGetJsonInfo(few, "7,8,9", 2);
    EXPECT_EQ(few[1], 8);
}

TEST(CellText, SplitsGroups) {
    // A group must have exactly two parts, so the lone 7 is left out, as is the group of three
    // below. For a repeated id the last count stays.
    EXPECT_EQ(CellText::getGoodsMapData("5001,100|5002,5|7"), (IntMap{{5001, 100}, {5002, 5}}));
    EXPECT_EQ(CellText::getGoodsMapData("5001,1,2"), IntMap());
    EXPECT_EQ(CellText::getGoodsMapData("5001,1|5001,9"), (IntMap{{5001, 9}}));
    // An empty group is skipped and uses up no number, so 4 stands at 2.
    EXPECT_EQ(Groups(CellText::getMapJsonData("1,2|3||4")),
              (Groups{{0, {{0, 1}, {1, 2}}}, {1, {{0, 3}}}, {2, {{0, 4}}}}));
    EXPECT_EQ(CellText::getStringMap("a;;b;", ';'), (TextMap{{0, "a"}, {1, "b"}}));
    EXPECT_EQ(CellText::getDropGoodsSort("3001,2|3002,5"), (IntMap{{0, 3001}, {1, 3002}}));
}

TEST(TableMap, SubscriptNeverInserts) {
    IntMap numbers{{1, 5}};
    // Reading a missing key gives 0, or null for records, and leaves the size as it was. Only
    // slot() makes a new entry.
    EXPECT_EQ(numbers[2], 0);
    EXPECT_EQ(numbers.size(), 1u);
    RecordMap<int> records;
    int record = 3;
    records.slot(4) = &record;
    EXPECT_EQ(records[5], nullptr);
    EXPECT_EQ(records.size(), 1);
    EXPECT_EQ(records.rbegin()->first, 4);
    for (auto& [key, value] : records) EXPECT_EQ(*value + key, 7);
}

} // namespace
