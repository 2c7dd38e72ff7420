/*
 * Checks the way from a JSON file to typed records. A test writes the file under the root that
 * TableFolder sets up, and loadTable() turns its rows into Sample records by the rules in kFields.
 * Records are stored under their row number, or under the value of a member if one is given. A
 * file that can't be read makes loadTable() return false, leaves the map empty and logs a reason.
 */
#include "data/TableLoader.h"

#include "tests/data/TableFolder.h"

namespace {

// The defaults 7, 1 and "none" show whether a cell was left alone or set to zero or an empty text.
struct Sample {
    int number = 7;
    uint16_t small = 1;
    float real = 0;
    std::string text = "none";
    IntMap list;
    GroupMap groups;
    TextMap names;
};

// Binds each column to a member, with a condition, a parser or a separator where plain conversion
// won't do. Without a condition a bad cell overwrites the member: "x" makes real 0. With ifInt a
// bad cell leaves number at its default, and the offset applies only to a value that is taken.
const Fields<Sample> kFields = {
    {"number", &Sample::number, ifInt, kMinusOne},
    {"small", &Sample::small, ifPresent},
    {"real", &Sample::real},
    {"text", &Sample::text, ifText},
    {"list", &Sample::list, seidData},
    {"groups", &Sample::groups, ifPresent},
    {"names", &Sample::names, '&'},
};

class TableLoader : public TableFolder {};

TEST_F(TableLoader, ReadsCellsByTheirRules) {
    // 65537 is 65536 + 1, one more than 16 bits can hold.
    write("json/sample.json", R"([
        {"number": 4, "small": 65537, "real": 1.5, "text": "字", "list": "1,2", "groups": "1,2|3", "names": "a&b"},
        {"number": "4", "small": null, "real": "x", "text": 12, "list": 5, "names": []},
        {"number": 2.75}
    ])");
    RecordMap<Sample> table;
    ASSERT_TRUE(loadTable("json/sample.json", table, kFields));
    ASSERT_EQ(table.size(), 3);
    EXPECT_EQ(table[0]->number, 3);
    EXPECT_EQ(table[0]->small, 1); // keeps the low bits
    EXPECT_EQ(table[0]->real, 1.5f);
    EXPECT_EQ(table[0]->text, "字");
    EXPECT_EQ(table[0]->list, (IntMap{{0, 1}, {1, 2}}));
    EXPECT_EQ(table[0]->groups[1][0], 3);
    EXPECT_EQ(table[0]->names[1], "b");
    // The text "4" is no integer, so 7 stays and isn't lowered to 6 either.
    EXPECT_EQ(table[1]->number, 7);
    EXPECT_EQ(table[1]->small, 1);
    EXPECT_EQ(table[1]->real, 0);
    EXPECT_EQ(table[1]->text, "none");
    // A bare number counts as a list of one.
    EXPECT_EQ(table[1]->list, (IntMap{{0, 5}}));
    EXPECT_TRUE(table[1]->names.empty());
    EXPECT_EQ(table[2]->number, 7);
}

TEST_F(TableLoader, TextsMayRunOverLines) {
    // Strict JSON forbids raw line breaks and tabs inside a text. They are accepted here and kept,
    // and an escaped quote doesn't end the text.
    write("json/sample.json", "[\n\t{\"text\": \"a \\\"b\\\"\n\tc\", \"number\": 4}\n]");
    RecordMap<Sample> table;
    ASSERT_TRUE(loadTable("json/sample.json", table, kFields));
    EXPECT_EQ(table[0]->text, "a \"b\"\n\tc");
    EXPECT_EQ(table[0]->number, 3);
}

TEST_F(TableLoader, KeepsTheLastRowOfAKey) {
    write("json/sample.json", R"([{"number": 4, "text": "first"}, {"number": 4, "text": "second"}])");
    RecordMap<Sample> table;
    // The key is taken after the offset has been applied: 4 is stored as 3, and both rows meet
    // there.
    loadTable("json/sample.json", table, &Sample::number, kFields);
    ASSERT_EQ(table.size(), 1);
    EXPECT_EQ(table[3]->text, "second");
}

TEST_F(TableLoader, ReportsBrokenFilesAndGoesOn) {
    // An empty file is reported like an absent one. The third text breaks off after its 15 bytes,
    // and the last is valid JSON but no list.
    const struct {
        const char* text; // null: no file
        const char* reason;
    } cases[] = {
        {nullptr, "missing"},
        {"", "missing"},
        {"[{\"number\": 1},", "At byte 15"},
        {"{\"number\": 1}", "not a list"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.reason);
        if (c.text) write("json/sample.json", c.text);
        RecordMap<Sample> table;
        std::string log;
        setLogSink([&](const std::string& line) { log += line; });
        EXPECT_FALSE(loadTable("json/sample.json", table, kFields));
        // The sink refers to log, which ends with this round, so it has to be removed before then.
        setLogSink(nullptr);
        EXPECT_TRUE(table.empty());
        EXPECT_NE(log.find("json/sample.json"), std::string::npos);
        EXPECT_NE(log.find(c.reason), std::string::npos) << log;
    }
    // A nesting deeper than the parser's limit is a broken file like any other.
    write("json/sample.json", std::string(5000, '['));
    EXPECT_FALSE(TableFile("json/sample.json").isRead());
    // A row that is no object is left out; the others keep their places.
    write("json/sample.json", R"([5, {"number": 9}])");
    RecordMap<Sample> table;
    EXPECT_TRUE(loadTable("json/sample.json", table, kFields));
    // Row 0 is dropped without moving row 1 up, so 9 - 1 = 8 is found under key 1.
    EXPECT_EQ(table.size(), 1);
    EXPECT_EQ(table[1]->number, 8);
}

} // namespace
