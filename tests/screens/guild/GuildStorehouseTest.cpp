// The guild's storehouse, and how a leader shares its goods out.
#include "data/GameIds.h"
#include "data/GuildRules.h"
#include "screens/guild/GuildDistributionTableView.h"
#include "screens/guild/GuildMaterialTableView.h"
#include "tests/ServerTest.h"

namespace {

constexpr int kStone = 5014;

class GuildStorehouse : public ServerTest {};

TEST_F(GuildStorehouse, SharesEvenlyWithinEachMembersLimit) {
    struct Case {
        int goodsId;
        unsigned total;
        std::vector<std::pair<int, int>> had; // and the limit
        std::vector<int> quotas;
    };
    const Case cases[] = {
        {kStone, 10, {{0, 100}, {0, 100}, {0, 100}}, {3, 3, 3}},
        {kStone, 10, {{2, 4}, {0, 100}}, {2, 5}},
        {kStone, 2, {{0, 100}, {0, 100}, {0, 100}}, {0, 0, 0}}, // too little for all
        {kStone, 10, {{7, 4}, {0, 100}}, {0, 5}},               // had more than he may have by now
        {kSilver, 25000, {{0, 100000}, {0, 100000}}, {12500, 12500}},
        {kSilver, 19999, {{0, 100000}, {0, 100000}}, {0, 0}},
    };
    for (const Case& c : cases) {
        Json::Value result;
        for (const auto& [had, limit] : c.had) {
            Json::Value& row = result["info"].append(Json::objectValue);
            row["nickname"] = std::to_string(result["info"].size());
            row["min"] = had;
            row["max"] = limit;
        }
        const RefPtr<GuildDistributionTableView> view(
            GuildDistributionTableView::create(c.goodsId, c.total, result, nullptr));
        view->RunFunction(1);
        unsigned given = 0;
        for (size_t i = 0; i < c.quotas.size(); ++i) {
            EXPECT_EQ(view->getQuotaByName(std::to_string(i + 1)), c.quotas[i]) << c.total << ": " << i;
            given += static_cast<unsigned>(c.quotas[i]);
        }
        EXPECT_EQ(view->getStockNum(), c.total - given);
        EXPECT_EQ(view->setQuotaByName("1", c.total), c.quotas[0] + static_cast<int>(c.total - given))
            << "no more than the rest";
    }
}

TEST_F(GuildStorehouse, HandsOutByMailWhatTheLeaderConfirms) {
    logInVeteran();
    GuildMaterialTableView* storehouse = GuildMaterialTableView::create();
    openScreen(storehouse);
    ASSERT_TRUE(until([&] { return storehouse->isVisible(); }));
    const unsigned stock = storehouse->getStock().at(kStone);
    storehouse->childCallBack(parseJson(R"({"type": "reward", "iGoodsId": 5014})"), nullptr);
    ASSERT_TRUE(until([this] { return opened("GuildDistributionTableView"); }));
    Node* view = opened("GuildDistributionTableView");
    tapOn("allocate", view);
    EXPECT_FALSE(opened("GuildPopLayer")) << "nothing is set yet";
    tapOn("plus", view); // of the first member
    tapOn("allocate", view);
    tapOn("confirm", opened("GuildPopLayer"));
    ASSERT_TRUE(until([&] { return storehouse->getStock().at(kStone) == stock - 1; }));
    EXPECT_FALSE(opened("GuildDistributionTableView"));
    ASSERT_TRUE(storehouse->getDataByIndex(0));
    EXPECT_EQ(storehouse->getDataByIndex(0)->type, kStoreHandedOut);
}

} // namespace
