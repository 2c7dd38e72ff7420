/*
 * Exercises ITools, the shared helpers for gain tips, battle dice, text replacement, time, JSON
 * files and messages from Java. The fixture keeps one pointer to the instance, and the tests
 * compare what a call returns or what it leaves in a layer, a file or the chat queue. The bridge
 * test asks QdAVKit for a queued message, since it gets no result from the bridge itself.
 */
#include "NetTest.h"

#include "platform/QdAVKit.h"
#include "tests/engine/TestFolder.h"
#include "ui/goods/GlobalGoodList.h"

namespace {

class SharedServicesTest : public ScreenTest {
protected:
    ITools* const tools = ITools::getInstance();
};

} // namespace

TEST_F(SharedServicesTest, ShowsATipForEachGainThatIsOne) {
    // Counts of 0 and -1 are no gains, so four entries leave two tips, for 5001 and 5003.
    tools->createGlobalGoodList({{5001, 10}, {5002, 0}, {5003, 5}, {5004, -1}}, 0);
    EXPECT_EQ(open<GlobalGoodList>().size(), 2u);
}

TEST_F(SharedServicesTest, TheDiceOfABattleDependOnlyOnTheSecondOfItsStart) {
    std::vector<int> rolls[2];
    long started = 0;
    // If the clock moves to the next second between the two rows, they may start from different
    // seeds; both are then rolled again.
    do {
        started = tools->getcurrTimeSec();
        for (std::vector<int>& row : rolls) {
            tools->resetHmRand();
            row.clear();
            for (int i = 0; i < 50; ++i) row.push_back(tools->getHmRand());
        }
    } while (started != tools->getcurrTimeSec());
    EXPECT_EQ(rolls[0], rolls[1]);
    // A constant roll would pass the comparison above, so some variety is asked for as well.
    EXPECT_GT(std::set<int>(rolls[0].begin(), rolls[0].end()).size(), 10u);
    EXPECT_TRUE(std::all_of(rolls[0].begin(), rolls[0].end(), [](int roll) { return roll >= 0 && roll < 100; }));
}

TEST_F(SharedServicesTest, ReplacesEveryOccurrenceAndComesToAnEnd) {
    // The search has to go on behind the inserted text: "aa" with "a" turned into "aa" would
    // otherwise grow without end. An empty pattern changes nothing.
    const std::array<std::string, 4> cases[] = {
        {"2026-12-26", "-", ".", "2026.12.26"}, {"aa", "a", "aa", "aaaa"}, {"a", "", "b", "a"}, {"", "a", "b", ""}};
    for (const auto& [given, from, to, expected] : cases) {
        std::string text = given;
        EXPECT_EQ(&tools->replace_all(text, from, to), &text);
        EXPECT_EQ(text, expected);
    }
}

TEST_F(SharedServicesTest, TellsTheTime) {
    EXPECT_EQ(tools->formatTime(0, "%Y-%m-%d %H:%M", false), "1970-01-01 00:00");
    EXPECT_EQ(tools->formatTime(0, std::string(200, 'x').c_str(), false), "");
    // "%u" counts from Monday as 1 to Sunday as 7, here eight hours ahead of UTC.
    const std::string inChina = tools->formatTime(tools->getcurrTimeSec() + 8 * 3600, "%u", false);
    EXPECT_EQ(std::to_string(tools->getWeekNum()), inChina);
}

TEST_F(SharedServicesTest, WritesAndReadsJson) {
    TestFolder folder;
    tools->writeJsonToFile(parseJson(R"({"a":[1,2]})"), "kept");
    EXPECT_EQ(FileUtils::getInstance()->getStringFromFile(folder / "kept.json"), "{\"a\":[1,2]}\n");
    // A missing file gives a null value from the one reader and an empty result from the other.
    EXPECT_TRUE(tools->readFileWithPath("json/missing.json").isNull());
    EXPECT_FALSE(tools->readFileWithFilePath("json/missing.json"));
    EXPECT_TRUE(tools->readFileWithPath("json/dic_stateList.json").isArray());
    EXPECT_TRUE(tools->readFileWithFilePath("json/dic_stateList.json").value().isArray());
}

// Messages come only to players who have agreed, and strange ones not at all.
TEST_F(SharedServicesTest, DropsMessagesOfTheJavaSideThatItMayNotTake) {
    for (const char* message :
         {"", "[", "[]", R"({"name":5})", R"({"name":"initQdAvKit"})", R"({"name":"fetchMessagesCallBack","msgs":[]})",
          R"({"name":"onMessagesCallBack","content":"a","from":"1_b","timestamp":5})"})
        tools->javaCallCppBridge(message);
    tools->javaCallCppBridge(nullptr);
    EXPECT_EQ(QdAVKit::getInstance()->removeNetMessage(), nullptr);
}
