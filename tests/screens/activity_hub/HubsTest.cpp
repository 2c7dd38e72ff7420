/*
 * Drives the activity and welfare hubs from the server's JSON up to payments, draws and claims,
 * and checks what the player then sees and owns. Hubs adds readers for the open hub's entries to
 * ShopTest, while HubClaims rests on ClaimTest. Where something is won, the veteran logs in again
 * and his holdings are compared once more, so that a change made on the client alone would show.
 * Screen tests wait for the server's answer before they read a hub, as its entries and panels
 * depend on it.
 */
#include "host/gallery/Hubs.h"
#include "model/JsonFields.h"
#include "net/NetPromptTool.h"
#include "platform/PaymentTool.h"
#include "screens/activity_hub/OperateActiveLayer.h"
#include "screens/activity_hub/RotaryTableLayer.h"
#include "screens/welfare/OperateWelfareLayer.h"
#include "server/Clock.h"
#include "tests/screens/mail/ClaimTest.h"
#include "tests/screens/shops/ShopTest.h"
#include "ui/kit/Buttons.h"

namespace {

class Hubs : public ShopTest {
protected:
    // Walks the list by index until cellOf gives null, so the ids come in the order shown.
    static std::vector<int> listedIn(const HubLayer* hub) {
        std::vector<int> ids;
        for (int i = 0; hub->cellOf(i); ++i) ids.push_back(hub->getEntry(i).activeId);
        return ids;
    }
    // Needs the activity hub to be open. The title stands for the entry when two moments are
    // compared.
    std::string selected() const {
        const auto* hub = static_cast<HubLayer*>(opened("OperateActiveLayer"));
        return hub->getEntry(hub->selectedIndex()).titleStr;
    }
};

TEST_F(Hubs, ListWhatTheyHaveAPanelForAndFirstWhatHasSomethingToTake) {
    const Json::Value result = parseJson(R"({
        "noviceGift": {"endDate": 1000, "list": [{"title": "a"}]},
        "activities": [{"type": 6, "aid": 31}, {"type": 13, "aid": 32, "specialType": 1}, {"type": 13, "aid": 33},
                       {"type": 6, "aid": 34}],
        "dicSign": {"1": {"goodID": 5002, "count": 5, "vip": 1}, "2": {"goodID": 5002, "count": 5, "vip": 99}}})");
    // 34 is last in the JSON but has a 1 here, so it passes 31, whose mark is 0, and the unmarked
    // 33. 100 is no aid above: it is the entry made of noviceGift, and it leads without a mark.
    history->redPointMap = {{0, {{31, 0}, {34, 1}}}, {1, {{32, 1}}}};
    const auto* activities = OperateActiveLayer::create(result);
    EXPECT_EQ(listedIn(activities), (std::vector{100, 34, 31, 33}));
    // endDate is in milliseconds and endTime in whole seconds: 1000 becomes 1, as the 1999 of the
    // next test does.
    EXPECT_EQ(activities->getEntry(0).endTime, 1);

    const auto* welfare = OperateWelfareLayer::create(result);
    const ActiveElemData& signIn = welfare->getEntry(0);
    EXPECT_EQ(signIn.type, ActivityType::signIn);
    // The first day asks for VIP 1, which he has, so 5 becomes 10. The second asks for 99 and
    // stays at 5.
    EXPECT_EQ(signIn.calendar.at(0).count, 10) << "doubled from his VIP level on";
    EXPECT_EQ(signIn.calendar.at(1).count, 5);
}

// The welfare hub's money comes in whole units.
TEST(ActivityRecords, HaveTheirPricesInHundredths) {
    const Json::Value activity = parseJson(R"({"type": 3, "aid": 7, "timezone": 1999, "goods": {
        "10": {"price": 6, "name": "pack"}, "2": {"price": 8, "goods": [{"id": 3, "goodID": 1}, {"id": 1, "goodID": 2}]}}})");
    const ActiveElemData entry = readActivity(activity, true);
    EXPECT_EQ(entry.endTime, 1);
    EXPECT_TRUE(entry.isRmb);
    ASSERT_EQ(entry.rows.size(), 2u);
    // Rows are sorted by gid as a number: 2 before 10, though as text keys "10" would come first.
    // This row keeps its price of 8 even with the flag set, while row 10 goes from 6 to 600.
    EXPECT_EQ(std::pair(entry.rows[0].gid, entry.rows[0].price), std::pair(2, 8));
    EXPECT_EQ(entry.rows[0].goods[0].goodID, 2) << "in the order of their ids";
    EXPECT_EQ(std::pair(entry.rows[1].gid, entry.rows[1].price), std::pair(10, 600));
    EXPECT_EQ(readActivity(activity, false).rows[1].price, 6);
    // Progress is scaled under the same flag, so that it can be measured against the scaled
    // prices.
    EXPECT_EQ(readActiveProgress(ActivityType::topUps, parseJson(R"({"money": 6})"), true), (ActiveProgress{{1, 600}}));
}

TEST_F(Hubs, ARefusedEntryLeavesTheListAndItsPanelAsTheyWere) {
    openHubAt(kActivityHub, ActivityType::newPlayerPacks);
    untilAnswered();
    const std::string before = selected();
    options.clock->advance(kWeek); // the open list is of a round that has ended
    // showEntry says true before the refusal is known, so the selection is compared after the
    // answer.
    EXPECT_TRUE(static_cast<HubLayer*>(opened("OperateActiveLayer"))->showEntry(ActivityType::luckyDraw));
    untilAnswered();
    EXPECT_EQ(selected(), before);
    EXPECT_TRUE(isShown("NewPlayerNode"));
    EXPECT_FALSE(isShown("SpecialLayer"));
}

TEST_F(Hubs, AGiftIsNotSoldBeyondItsEnd) {
    openHubAt(kActivityHub, ActivityType::timedGift);
    untilAnswered();
    frames(2);
    // This pointer is kept past the end of the sale: the panel has to disable this very button.
    const auto* buy = static_cast<PictureButton*>(find("menuItem"));
    EXPECT_TRUE(buy->isEnabled());
    passTime(kWeek);
    seconds(1);
    EXPECT_FALSE(buy->isEnabled());
    // Goes round the disabled button: the hub itself has to refuse, before a way of paying is
    // offered.
    static_cast<HubLayer*>(opened("OperateActiveLayer"))->buy(1);
    EXPECT_FALSE(opened("SelectPayLayer"));
}

TEST_F(Hubs, APaymentMarksAtOnceWhatItHasEarnedElsewhere) {
    logIn(); // who has never paid
    options.clock->advance(kDay);
    logIn();
    NetPromptTool::getInstance()->StartGetNetPrompt();
    // Another entry than the top-ups is open, so the mark has to reach a cell whose panel is not
    // shown.
    openHubAt(kActivityHub, ActivityType::giftCode);
    ASSERT_TRUE(untilAnswered());
    auto* hub = static_cast<HubLayer*>(opened("OperateActiveLayer"));
    int topUps = 0;
    while (hub->getEntry(topUps).type != ActivityType::topUps) ++topUps;
    hub->scrollToItem(topUps);
    EXPECT_FALSE(isShown("redPoint", hub->cellOf(topUps)));
    PaymentTool::getInstance()->startPay("gold_68", "", hub, 0);
    frames(2);
    tapOn("zhifubao");
    ASSERT_TRUE(untilAnswered());
    NetPromptTool::getInstance()->StopGetNetPrompt();
    EXPECT_TRUE(isShown("redPoint", hub->cellOf(topUps)));
}

TEST_F(Hubs, TheWheelStopsAtThePrizeAndNeverDrawsItAgain) {
    // Ten prizes lie 36 degrees apart. With 0 as former prize, the turn to prize 3 ends in the
    // middle of its sector: 3 * 36 - 18 = 90, and with a full round 450. From prize 3 to prize 1
    // it goes two sectors less than a round: 360 - 72 = 288.
    EXPECT_FLOAT_EQ(RotaryTableLayer::lastTurn(3, 0), 360 + 108 - 18);
    EXPECT_FLOAT_EQ(RotaryTableLayer::lastTurn(1, 3), 360 - 72);

    const auto open = [this] {
        closeScreens();
        openHubAt(kActivityHub, ActivityType::luckyDraw);
        untilAnswered();
    };
    open();
    tapOn("_btn");
    const auto* wheel = static_cast<RotaryTableLayer*>(opened("RotaryTableLayer"));
    tapOn("_pointBtn");
    tapOn("sure", opened("DJPopLayer"));
    untilAnswered();
    ASSERT_TRUE(wheel->isRotating());
    seconds(1);
    tapOn("close", opened("RotaryTableLayer"));
    EXPECT_TRUE(wheel->isVisible()) << "he has yet to learn what he has won";
    // An answer that comes while the wheel turns must neither stop it nor lose the prize.
    static_cast<HubLayer*>(opened("OperateActiveLayer"))->askState(); // as a tap on the entry does
    untilAnswered();
    for (int second = 0; second < 8 && wheel->isRotating(); ++second) seconds(1);
    EXPECT_NEAR(std::fmod(find("_pointBtn")->getRotation(), 36), 18, 0.1) << "it points at a prize";
    EXPECT_NE(opened("TakeGoodsLayer"), nullptr);
    // Taken after the prize was credited on the client: if the server booked the same, a new login
    // changes nothing.
    const Amounts before = holdings();
    logInVeteran();
    EXPECT_EQ(changeSince(before), Amounts());

    const auto* hub = static_cast<HubLayer*>(opened("OperateActiveLayer"));
    const int id = hub->getEntry(hub->selectedIndex()).activeId;
    std::set<int> prizes;
    // The first draw was made on the wheel, so nine are left. A repeated prize would make the set
    // smaller than 9.
    for (int draw = 2; draw <= 10; ++draw)
        prizes.insert(ask("activitiesItem", {{"aid", id}, {"gid", 1}})["goodsArr"][0].asInt());
    EXPECT_EQ(prizes.size(), 9u);
    EXPECT_TRUE(ask("activitiesItem", {{"aid", id}, {"gid", 1}}).isNull()) << "all is drawn";
    logInVeteran();
    open();
    EXPECT_EQ(history->playerInfo->activityRowSets.at(id).size(), 10u);
    EXPECT_FALSE(isShown("_btn"));
}

class HubClaims : public ClaimTest {};

TEST_F(HubClaims, ARewardWithAChestIsHadOnceWithTheChosenTreasure) {
    // The first is the gid of a reward row, not a number of days; the second is a goods id.
    constexpr int kSevenDays = 5, kSword = 104;
    logInVeteran();
    for (int day = 0; day < 7; ++day) {
        options.clock->advance(kDay);
        ask("getWelfare");
    }
    logInVeteran();
    NetPromptTool::getInstance()->StartGetNetPrompt();
    ASSERT_TRUE(untilAnswered());
    history->redPointMap.clear(); // of a poll before he had earned it
    openHubAt(kActivityHub, ActivityType::loginDays);
    ASSERT_TRUE(untilAnswered());
    NetPromptTool::getInstance()->StopGetNetPrompt();
    auto* hub = static_cast<HubLayer*>(opened("OperateActiveLayer"));
    EXPECT_TRUE(isShown("redPoint", hub->cellOf(hub->selectedIndex())));
    // A copy, with row pointing into it. The claim can't change it, so the later "taken" has to
    // come from state that stateOfRow looks up elsewhere.
    ActiveElemData entry = hub->getEntry(hub->selectedIndex());
    const ActiveElemGoodsData& row = *entry.findRow(kSevenDays);
    ASSERT_EQ(stateOfRow(entry, row, {}), RowState::claimable);

    const int swords = owned(kSword), gold = history->getGoodsCount(kGold);
    // Nothing is credited yet: the gold of the same row arrives together with the treasure, once
    // that is chosen.
    hub->claim(kSevenDays);
    EXPECT_EQ(history->getGoodsCount(kGold), gold) << "the chest comes first";
    chooseFromChests({kSword});
    EXPECT_EQ(owned(kSword), swords + 1);
    EXPECT_EQ(history->getGoodsCount(kGold), gold + 100);
    EXPECT_EQ(stateOfRow(entry, row, {}), RowState::taken);
    logInVeteran();
    EXPECT_EQ(owned(kSword), swords + 1);
    EXPECT_EQ(history->getGoodsCount(kGold), gold + 100);
    EXPECT_EQ(stateOfRow(entry, row, {}), RowState::taken);
}

} // namespace
