// The pages of the hubs that pay day after day, over a week and more of the server's clock.
#include "host/gallery/Hubs.h"
#include "model/CustomGiftData.h"
#include "model/PayActivityDataModel.h"
#include "model/TimeLimitedContinuousChargeData.h"
#include "model/TimeLimitedFundData.h"
#include "platform/PaymentTool.h"
#include "screens/activity_hub/HubLayer.h"
#include "screens/paid_events/TurntableNode.h"
#include "tests/screens/shops/ShopTest.h"
#include "tests/server/BreakingLine.h"

namespace {

constexpr int kWishActivity = 11481, kSevenDays = 7;

void add(std::map<int, int>& sum, const std::map<int, int>& more) {
    for (const auto& [goodsId, count] : more) sum[goodsId] += count;
}
void add(std::map<int, int>& sum, const std::map<int, ItemDataCount>& more) {
    for (const auto& [_, goods] : more) sum[goods.goodID] += goods.count;
}
// A new player, from a Monday on. The offers open on his second day.
class HubOffers : public ShopTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        options.clock->advance(leftOf(kWeek, options.clock->now()) + kHour);
        logIn();
        nextDay();
    }
    // As the city does it when he enters.
    void enterAgain() {
        closeScreens();
        logIn();
        PaymentTool::getInstance()->completePurchases();
        settle();
        closeScreens();
    }
    void nextDay() {
        options.clock->advance(kDay);
        enterAgain();
    }
    void settle() {
        untilAnswered();
        frames(2);
    }
    void open(int type, HubKinds hub = kActivityHub) {
        closeScreens();
        openHubAt(hub, type);
        settle();
    }
    void pay() {
        tapOn("zhifubao");
        settle();
    }
    void closeRewards() {
        while (Node* rewards = opened("TakeGoodsLayer")) rewards->removeFromParent();
        frames();
    }

    template <class Record>
    static Record& record(PayActivityType type) {
        return *dynamic_cast<Record*>(PayActivityDataModel::getInstance()->getAcSpDataByType(type));
    }

    // Of the first gift, by the numbers of the options.
    void choose(const std::array<int, 3>& options) {
        tapOn("sprite", find("selectedItemNode_0", find("gift0")));
        for (int slot = 0; slot < 3; ++slot) {
            frames(2);
            tapOn(Fmt("choice%d", slot));
            frames(2);
            tapOn(Fmt("option%d", options[slot]));
        }
        tapOn("btn_confirm");
        seconds(1);
    }
    Amounts shownChoice() {
        Amounts goods;
        for (int slot = 0; slot < 3; ++slot) {
            const ItemDataCount chosen = record<CustomGiftData>(ActivityType::customGift).getItem(0, slot);
            goods[chosen.goodID] += chosen.count;
        }
        return goods;
    }

    // Claims all rows of the page that say so, on each of its tabs, and each but once.
    template <class Rows>
    void claimRows(const char* page, const char* button, int tabs, Rows rowsOf,
                   const std::function<Json::Value(int, int)>& claimAgain) {
        for (int tab = 0; tab < tabs; ++tab) {
            if (tab > 0) tapOn(Fmt("tab%d", tab));
            frames(2);
            for (int row = 0; row < static_cast<int>(rowsOf(tab).size()); ++row) {
                if (rowsOf(tab)[row].status != 2) continue;
                add(shown, rowsOf(tab)[row].goods);
                find<ListView>("list_gift")->jumpToItem(row);
                frames(2);
                tapOn(button, find(Fmt("row%d", row), find(page)));
                settle();
                closeRewards();
                EXPECT_EQ(rowsOf(tab)[row].status, 3);
                EXPECT_TRUE(claimAgain(tab, row).isNull()) << "a second time";
            }
        }
    }
    void claimFunds() {
        open(ActivityType::funds);
        auto rows = [](int tab) -> auto& {
            return record<TimeLimitedFundData>(ActivityType::funds).fundGifts[tab].days;
        };
        claimRows("TimeLimitedFundNode", "img_receive",
                  static_cast<int>(record<TimeLimitedFundData>(ActivityType::funds).fundGifts.size()), rows,
                  [this](int tab, int row) {
                      return ask("getFundItem", {{"aid", tab + 1}, {"gid", row + 1}});
                  });
    }
    void claimTopUpDays() {
        open(ActivityType::topUpDays);
        auto rows = [](int tab) -> auto& {
            return record<TimeLimitedContinuousChargeData>(ActivityType::topUpDays).priceItems[tab].items;
        };
        const int id = PayActivityDataModel::getInstance()->getAcDataByType(ActivityType::topUpDays)->aid;
        claimRows("TimeLimitedContinuousChargeNode", "img_buy", 3, rows, [this, id](int tab, int row) {
            return ask("getActivitiesItem", {{"aid", id}, {"tab", tab + 1}, {"gid", row + 1}});
        });
    }
    void claimWish() {
        open(ActivityType::wishGift);
        if (!find<Widget>("btn_get")->isTouchEnabled()) return;
        tapOn("btn_get");
        settle();
        closeRewards();
        const Json::Value taken = ask("getActivitiesStatu", {{"aid", kWishActivity}})["activitiesJson"]["1"];
        const auto* hub = static_cast<HubLayer*>(opened("OperateActiveLayer"));
        for (const ActiveGoods& prize : hub->getEntry(hub->selectedIndex()).rows.front().goods)
            if (prize.id == taken[taken.size() - 1]) shown[prize.goodID] += prize.count;
        EXPECT_TRUE(ask("activitiesItem", {{"aid", kWishActivity}, {"gid", 1}}).isNull()) << "a second time";
    }
    // The hub signs him in, which pays too.
    void claimLogins() {
        closeScreens();
        const Json::Value days = ask("getWelfare")["sevenLoginActivitie"];
        enterAgain();
        const Amounts before = holdings();
        open(ActivityType::sevenLogins, kWelfareHub);
        const Json::Value state = ask("getSevenLoginStatu");
        Amounts due;
        for (int day = static_cast<int>(state["received"].size()); day < jsonInt(state, "loginNum"); ++day)
            due[jsonInt(days[day], "goodID")] += jsonInt(days[day], "count");
        tapOn("btn", find("SevenDayLoginNode"));
        settle();
        closeRewards();
        EXPECT_EQ(changeSince(before), due);
        EXPECT_TRUE(ask("batchSevenLogin").isNull()) << "a second time";
        ++loginRewards;
    }

    // By the mails' titles.
    std::map<std::string, Amounts> mailed() {
        std::map<std::string, Amounts> mails;
        const Json::Value letters = ask("getAllEmail")["allEmail"];
        for (const Json::Value& mail : letters)
            for (const Json::Value& goods : mail["goods"])
                mails[jsonText(mail, "title")][jsonInt(goods, "goodID")] += jsonInt(goods, "count");
        return mails;
    }

    Amounts shown;
    int loginRewards = 0;
};

TEST_F(HubOffers, EightDaysPayWhatWasShownAndWhatWasChosenWhenHePaid) {
    const Amounts before = holdings();
    open(ActivityType::funds);
    tapOn("img_buy", find("TimeLimitedFundNode"));
    pay();
    shown[kVipExp] += 300;

    open(ActivityType::customGift);
    EXPECT_TRUE(ask("createOrder", {{"payType", "ALIPAY"}, {"id", "choice_6"}}).isNull()) << "nothing is chosen";
    choose({0, 1, 2});
    add(shown, shownChoice());
    add(shown, Amounts{{kGold, 60}, {kVipExp, 60}});
    BreakingLine line(server->getPort(), options);
    line.cut("newIOSPay", Cut::beforeTheServer); // the money has gone by then
    tapOn("img_buy", find("gift0"));
    settle();
    tapOn("zhifubao");
    close("PopLayer", true); // he doesn't ask again
    line.mend();
    open(ActivityType::customGift);
    choose({3, 0, 1});
    tapOn("img_buy", find("gift0"));
    settle();
    tapOn("close", opened("SelectPayLayer"));

    for (int day = 1; day <= kSevenDays; ++day) {
        enterAgain();
        claimFunds();
        claimTopUpDays();
        claimWish();
        EXPECT_EQ(changeSince(before), shown) << "day " << day;
        options.clock->advance(kDay);
    }
    enterAgain();
    open(ActivityType::funds);
    EXPECT_FALSE(record<TimeLimitedFundData>(ActivityType::funds).fundGifts[0].status) << "sold again";
    for (const char* taken : {"每日基金", "基金到期", "连续充值", "每日心愿"})
        EXPECT_FALSE(mailed().contains(taken)) << taken;
}

TEST_F(HubOffers, SevenLoginsPayOnceEach) {
    for (int day = 1; day <= kSevenDays; ++day) {
        claimLogins();
        options.clock->advance(kDay);
        enterAgain();
    }
    EXPECT_EQ(loginRewards, kSevenDays);
    options.clock->advance(3 * kDay);
    EXPECT_EQ(jsonLong(ask("getSevenLoginStatu"), "endDate") / 1000, startOfDay(options.clock->now()) + 2 * kDay)
        << "until when he can claim";
}

// He buys and pays, and never opens a page again.
TEST_F(HubOffers, WhatIsDueAtTheEndComesByMail) {
    changesOneSide();
    for (const char* product : {"fund_30", "gold_30", "bounty_pass"}) {
        const Json::Value order = ask("createOrder", {{"payType", "ALIPAY"}, {"id", product}})["payID"];
        ask("newIOSPay", {{"payID", order}, {"receipt", "receipt"}, {"tid", "1"}});
    }
    ask("getFundItem", {{"aid", 1}, {"gid", 1}});
    ask("openTreasure", {{"type", 1}}); // for the bounty's first level
    options.clock->advance(kDay);
    EXPECT_EQ(mailed().at("每日心愿").size(), 1u);
    options.clock->advance(kWeek);
    // Without the fund's first day, and the first rewards of the amounts of 6 and of 30 yuan.
    const Amounts ofFund{{kGold, 520}, {kJadeSeal, 50}, {4016, 5}, {5019, 3}, {5014, 3}, {5021, 5}, {5015, 2}};
    const Amounts ofTopUps{{kJadeSeal, 130}, {5013, 5}, {5014, 5}};
    EXPECT_EQ(mailed().at("基金到期"), ofFund);
    EXPECT_EQ(mailed().at("连续充值"), ofTopUps);
    EXPECT_EQ(mailed().at("累计充值"), (Amounts{{kJadeSeal, 50}, {5013, 5}, {kSilver, 50000}, {5021, 5}}));
    EXPECT_EQ(mailed().at("悬赏令"), (Amounts{{kJadeSeal, 20}, {5013, 3}})) << "only what the pass brings";
    const auto all = mailed();
    options.clock->advance(kDay);
    EXPECT_EQ(mailed(), all) << "once";
}

TEST_F(HubOffers, ThePoolGivesAllItsPrizesAndBeginsAnew) {
    using enum TurntableNode::Buttons;
    const ActiveTurntableData big{.isBig = true}, bigTaken{.isBig = true, .isReceive = true}, taken{.isReceive = true};
    for (const auto& [pool, buttons] : std::map<std::vector<int>, TurntableNode::Buttons>{
             {{}, none}, {{1, 0}, none}, {{1, 4}, takeTheRest}, {{0, 3}, onlyOneDraw}, {{0, 4}, all}}) {
        std::vector<ActiveTurntableData> prizes{taken};
        if (!pool.empty()) {
            prizes.push_back(pool[0] ? bigTaken : big);
            prizes.resize(prizes.size() + static_cast<size_t>(pool[1]));
        }
        EXPECT_EQ(TurntableNode::getBtnStatus(prizes), buttons);
    }

    logInVeteran();
    open(ActivityType::jackpot);
    const auto* hub = static_cast<HubLayer*>(opened("OperateActiveLayer"));
    const ActiveElemData& jackpot = hub->getEntry(hub->selectedIndex());
    EXPECT_TRUE(ask("preasureRandomGet", {{"pushTimes", 99}}).isNull()) << "big prizes are left";
    const Amounts before = holdings();
    Amounts left;
    for (const ActiveTurntableData& prize : jackpot.prizes)
        if (!prize.isReceive) left[prize.goodID] += prize.count;
    while (!isShown("Image_ReceiveAll")) {
        tapOn("Image_draw1");
        settle();
        closeRewards();
        left[5199] -= 1;
        if (jackpot.turnRestRound < 2) break; // the last of all was a big one
    }
    if (jackpot.turnRestRound == 2) {
        EXPECT_TRUE(ask("preasureRandomGet", {{"pushTimes", 1}}).isNull()) << "the rest is free";
        tapOn("Image_ReceiveAll");
        settle();
        closeRewards();
    }
    EXPECT_EQ(changeSince(before), left);
    EXPECT_EQ(jackpot.turnRestRound, 1);
    EXPECT_TRUE(std::ranges::none_of(jackpot.prizes, &ActiveTurntableData::isReceive));
}

} // namespace
