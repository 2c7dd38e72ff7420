// What is sold for money, from the order to the record, by a product of the test's own.
#include "server/Products.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerTables.h"
#include "tests/server/LocalServer.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kGift = "test_gift";
constexpr int kGiftFen = 600, kBonus = 5014;

// The player chooses what is in it, and can buy it once a day.
const SellsProducts gifts(
    [](const ServerCall& call, const std::string& id) -> std::optional<Product> {
        if (id != kGift) return std::nullopt;
        const Json::Value& choice = jsonMember(call.player, "testChoice");
        return Product{
            .refusal = choice.isNull() ? "nothing chosen" : "", .limit = 1, .round = dayOf(call.now), .choice = choice};
    },
    [](ServerCall& call, const Purchase& purchase, Json::Value& result) {
        giveGoods(call.player, {{purchase.choice.asInt(), 1}}, result);
    });
const JoinsPurchases bonus([](ServerCall& call, const Purchase& purchase, Json::Value& result) {
    if (purchase.product == kGift) giveGoods(call.player, {{kBonus, 1}}, result);
});

const ServesFunction choose("chooseTestGift", [](ServerCall& call) {
    call.player["testChoice"] = call.fields["goodID"];
    return Json::Value();
});
const ServesFunction paid("getTestPayments", [](ServerCall& call) {
    const long today = dayOf(call.now);
    Json::Value result;
    result["all"] = fenPaid(call.player);
    result["today"] = fenPaidOn(call.player, today, today);
    result["twoDays"] = fenPaidOn(call.player, today - 1, today);
    return result;
});

class Products : public LocalServer {
protected:
    // The game's tables, and the gift's price.
    void SetUp() override {
        const fs::path tables = folder / "tables";
        fs::create_directory(tables);
        for (const auto& table : fs::directory_iterator(options.tables))
            if (table.path().stem() != "vxpay") fs::create_symlink(table.path(), tables / table.path().filename());
        Json::Value prices = serverTable("vxpay"), gift;
        gift["charge_id"] = kGift;
        gift["price"] = kGiftFen;
        prices.append(gift);
        std::ofstream(tables / "vxpay.json") << prices;
        ServerTables::use(tables.string() + "/");
        game.enter("liubei01", "刘玄德");
    }
    void TearDown() override { ServerTables::use(options.tables); }

    Json::Value ask(const char* function, CloudClient::Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", game.gameToken});
        return game.call(function, fields).result;
    }
    void chooseGift(int goodsId) { ask("chooseTestGift", {{"goodID", goodsId}}); }
    // Empty when it is refused.
    std::string order(const char* payType = "ALIPAY") {
        return jsonText(ask("createOrder", {{"payType", payType}, {"id", kGift}}), "payID");
    }
    Json::Value pay(const std::string& id) {
        return ask("newIOSPay", {{"payID", id}, {"receipt", "receipt"}, {"tid", "1"}})["goods"];
    }

    CloudClient game = client();
};

TEST_F(Products, AnOrderKeepsWhatThePlayerHadChosen) {
    constexpr int kFirst = 5012, kSecond = 5013;
    EXPECT_EQ(order(), "") << "nothing chosen";
    chooseGift(kFirst);
    const std::string first = order(), second = order();
    chooseGift(kSecond);
    EXPECT_EQ(pay(first), goodsRecords({{kFirst, 1}, {kBonus, 1}}));
    EXPECT_EQ(pay(first), Json::Value()) << "credited once";
    EXPECT_EQ(order(), "") << "once a day";
    EXPECT_EQ(pay(second), goodsRecords({{kGold, kGiftFen / 10}})) << "ordered before the first was paid";

    options.clock->advance(kDay);
    EXPECT_EQ(pay(order()), goodsRecords({{kSecond, 1}, {kBonus, 1}}));
    const Json::Value paid = ask("getTestPayments");
    EXPECT_EQ(paid["all"], 3 * kGiftFen);
    EXPECT_EQ(paid["today"], kGiftFen);
    EXPECT_EQ(paid["twoDays"], 3 * kGiftFen);
}

// A store may report a payment for which there is no order, and none can be made any more.
TEST_F(Products, WhatWasPaidAndCannotBeHadComesBackAsGold) {
    const Json::Value verified = ask("huaweiVerifyPay", {{"purchaseToken", "token"}, {"productId", kGift}});
    const Json::Value credited = ask("getOrderStatus", {{"payID", verified["payID"]}});
    EXPECT_EQ(credited["goods"], goodsRecords({{kGold, kGiftFen / 10}}));
    EXPECT_FALSE(credited["record"].isMember(kGift));
}

TEST_F(Products, OrdersThatNobodyPaysMakeRoom) {
    constexpr int kClosed = 2;
    chooseGift(5012);
    EXPECT_EQ(order("YIJIEPAY17").size(), 24u);
    for (const std::string& payType : {std::string("CASH"), "ALIPAY" + std::string(100, '1')})
        EXPECT_EQ(order(payType.c_str()), "") << payType;
    const std::string paid = order(), oldest = order();
    ASSERT_FALSE(pay(paid).empty());
    options.clock->advance(kDay);
    std::string latest;
    for (int i = 0; i < 30; ++i) latest = order();
    EXPECT_EQ(ask("getOrderStatus", {{"payID", oldest}})["status"], kClosed);
    EXPECT_EQ(ask("getOrderStatus", {{"payID", paid}})["status"], 1);
    EXPECT_FALSE(pay(latest).empty());
}

} // namespace
