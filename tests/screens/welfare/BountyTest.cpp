/*
 * Feeds JSON replies, with no server behind them, to a Bounty and compares the tasks and tiers it
 * derives from them. A second reply may hold only part of the fields, and the rest is expected to
 * stay as it was taken before.
 */
#include "screens/welfare/Bounty.h"

#include "model/JsonFields.h"

namespace {

std::vector<int> idsOf(const std::vector<BountyTask>& tasks) {
    std::vector<int> ids;
    for (const BountyTask& task : tasks) ids.push_back(task.id);
    return ids;
}

TEST(Bounties, ShowOfEachKindTheStepThatIsNext) {
    // Steps 7, 8 and 9 share type 4 and need 10, 20 and 30. A count of 9 leaves step 7, 10 moves
    // on to 8, and 35 stays at 9, the last one.
    const std::pair<const char*, std::vector<int>> cases[] = {
        {"{}", {7, 10}}, {R"({"4": 9})", {7, 10}}, {R"({"4": 10})", {8, 10}}, {R"({"4": 35})", {9, 10}}};
    for (const auto& [counts, shown] : cases) {
        Json::Value reply = parseJson(R"({"dayTask": {"4": 1}, "dayStatu": ["3"], "active_task": {
            "3": {"form": 0, "type": 4, "sum": 1}, "5": {"form": 0, "type": 4, "sum": 9},
            "9": {"form": 1, "type": 4, "sum": 30}, "7": {"form": 1, "type": 4, "sum": 10},
            "8": {"form": 1, "type": 4, "sum": 20}, "10": {"form": 1, "type": 6, "sum": 5}}})");
        reply["changeTask"] = parseJson(counts);
        Bounty bounty;
        bounty.take(reply);
        EXPECT_EQ(idsOf(bounty.roundTasks), shown) << counts;
        EXPECT_EQ(idsOf(bounty.dailyTasks), (std::vector{3, 5})) << "the day's are no steps";
        EXPECT_TRUE(bounty.dailyTasks[0].isDone && !bounty.dailyTasks[1].isDone);
        EXPECT_EQ(bounty.dailyTasks[1].progress, 1) << "each page has its own count";
    }
}

TEST(Bounties, HaveTwoRewardsInATier) {
    Bounty bounty;
    bounty.take(parseJson(R"({"score": 150, "type": 0, "status": {"1": 1, "2": 0, "3": 0}})"));
    const std::vector<ActiveElemGoodsData> tiers = {
        {.gid = 1, .price = 100}, {.gid = 2, .price = 150}, {.gid = 3, .price = 200}};
    EXPECT_EQ(bounty.nextTarget(tiers), 150);
    const auto states = [&] {
        std::vector<TierState> all;
        for (const ActiveElemGoodsData& tier : tiers) all.push_back(bounty.stateOf(tier));
        return all;
    };
    EXPECT_EQ(states(), (std::vector{TierState::needsPass, TierState::claimable, TierState::locked}));
    // Neither the score nor tiers 1 and 3 are in this reply, so both must survive it. With the
    // score still 150, receiving tier 2 moves the target to 200.
    bounty.take(parseJson(R"({"type": 1, "status": {"2": 2}})"));
    EXPECT_EQ(states(), (std::vector{TierState::claimableWithPass, TierState::received, TierState::locked}));
    EXPECT_EQ(bounty.nextTarget(tiers), 200);
}

} // namespace
