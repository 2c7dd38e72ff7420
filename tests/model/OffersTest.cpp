/*
 * Checks how the paid offers and the month's event turn server JSON into records. A model reads a
 * literal reply, and the test looks at the record that comes out, mostly through `load`. Much of
 * it is about keys that count from 1 in the reply and from 0 in the record, milliseconds cut to
 * seconds, and odd entries that must not spoil their neighbours.
 */
#include "model/CustomGiftData.h"
#include "model/LimitedLoopDataModel.h"
#include "model/LuckyTurntableData.h"
#include "model/PayActivityDataModel.h"
#include "model/TimeLimitedContinuousChargeData.h"
#include "model/TimeLimitedFundData.h"
#include "tests/model/PlayerTest.h"

namespace {

// Null comes back when the type has no record or its record is of another class.
template <class Record>
Record* load(PayActivityDataModel& model, PayActivityType type, const std::string& content) {
    model.loadJsonByType(type, json(content));
    return dynamic_cast<Record*>(model.getAcSpDataByType(type));
}

} // namespace

TEST_F(PlayerTest, PaidActivitiesKeepTwoRecordsEach) {
    PayActivityDataModel model;
    // The time arrives in milliseconds as `timezone` and is kept as `endTime` in whole seconds,
    // cut and not rounded: 1999 gives 1.
    for (const auto& [milliseconds, seconds] : std::map<int, int>{{1999, 1}, {999, 0}}) {
        model.loadSingleBaseData(
            json(R"({"type":26,"aid":4,"titleSTR":"t","timezone":)" + std::to_string(milliseconds) + "}"));
        EXPECT_EQ(model.getAcDataByType(ActivityType::customGift)->endTime, seconds);
    }
    model.loadSingleBaseData(json(R"({"aid":9})"));
    EXPECT_EQ(model.getAcDataByType(ActivityType::customGift)->aid, 4);
    // Base data and special record are kept apart: the first is there, the second waits for
    // `loadJsonByType`.
    EXPECT_EQ(model.getAcSpDataByType(ActivityType::customGift), nullptr);
    load<CustomGiftData>(model, ActivityType::customGift, "{}")->itemSelectList[0][0] = 1;
    EXPECT_TRUE(load<CustomGiftData>(model, ActivityType::customGift, "{}")->itemSelectList.empty())
        << "a reload forgets choices";
    model.loadJsonByType(99, json("{}"));
    EXPECT_EQ(model.getAcSpDataByType(99), nullptr);
}

TEST_F(PlayerTest, GiftsOfOnesChoiceKeepTheChoices) {
    PayActivityDataModel model;
    const auto* gifts = load<CustomGiftData>(model, ActivityType::customGift, R"({"content":"c","endTime":5000,"goods":{
        "1":{"name":"g1","basic":{"1":[{"goodID":5,"count":2}]},"goods":{"1":[{"goodID":6,"count":1},{"goodID":7,"count":3}]}},
        "3":{"name":"g3"}, "x":{}, "2000000000":{}}, "goodArr":{"1":{"num":1},"9":{"num":1}}})");
    // Key "1" becomes index 0 and "3" index 2, with 1 filled in between. The keys "x" and
    // 2000000000 make no gift, and the 9 in `goodArr` adds none.
    EXPECT_EQ(gifts->giftItems.size(), 3u) << "a gap gives an empty gift";
    EXPECT_EQ(gifts->giftItems.at(2).name, "g3");
    EXPECT_EQ(gifts->giftItems.at(0).num, 1);
    EXPECT_EQ(gifts->giftItems.at(0).fixedGoods.goodID, 5);

    CustomGiftData chosen = *gifts;
    EXPECT_EQ(std::pair(chosen.getItemIndex(0, 0), chosen.getItem(0, 0).goodID), std::pair(-1, 0));
    // Slot 0 of gift 0 takes option 1, its second good, which is 7 with count 3. Slot 1 has no
    // goods, so its option 4 yields good 0.
    chosen.itemSelectList[0] = {{0, 1}, {1, 4}};
    chosen.generateTempItemSelect();
    EXPECT_EQ(chosen.tempItemSelect.size(), 2u);
    EXPECT_EQ(chosen.getItem(0, 0).count, 3);
    EXPECT_EQ(chosen.getItem(0, 1).goodID, 0);
}

TEST_F(PlayerTest, RewardsOfManyDaysTellWhatCanBeClaimed) {
    PayActivityDataModel model;
    const auto* fund = load<TimeLimitedFundData>(model, ActivityType::funds, R"({"goods":[{"aid":3,"status":-1,"goods":{
        "1":{"status":1,"goods":[{"goodID":5,"count":1}]},"2":{"status":2},"3":{"status":5}}}, 7]})");
    ASSERT_EQ(fund->fundGifts.size(), 2u);
    EXPECT_TRUE(fund->fundGifts.at(0).status);
    std::vector<int> states;
    for (const auto& [index, day] : fund->fundGifts.at(0).days) states.push_back(day.status);
    // The server's 1 and 2 become 2 and 3, and the 5 falls back to 0. The charge record below does
    // no such mapping.
    EXPECT_EQ(states, (std::vector{2, 3, 0}));
    const auto* charge = load<TimeLimitedContinuousChargeData>(
        model, ActivityType::topUpDays,
        R"({"goods":{"1":{"price":6,"str":"a","goods":{"1":{"status":1},"2":{"str":"b","status":4}}}}})");
    EXPECT_EQ(charge->endTime, 0);
    EXPECT_EQ(charge->priceItems.at(0).price, 6);
    EXPECT_EQ(charge->priceItems.at(0).items.at(1).status, 4) << "as the server says";
}

TEST_F(PlayerTest, TheLuckyWheelCountsInWholeSteps) {
    PayActivityDataModel model;
    auto* wheel = load<LuckyTurntableData>(model, ActivityType::luckyWheel, R"({"turntableTimes":5,
        "turnableChestArr":[{"times":10,"goods":"7,2","status":0},{"times":4,"goods":"8","status":2}],
        "turntableGoods":{"1":{"goodid":"9,3"},"14":{"goodid":"5,1"}}})");
    // Only places 1 and 14 are sent; the twelve between them are filled in.
    EXPECT_EQ(wheel->turntableGoods.size(), 14u);
    EXPECT_EQ(wheel->turntableGoods.at(13).goodID, 5);
    EXPECT_EQ(wheel->extraBoxes.at(0).count, 2);
    EXPECT_EQ(wheel->extraBoxes.at(1).status, 3);
    EXPECT_EQ(wheel->getExtraTimesPercent(), 50);
    // Luck is full at 1500 and the share is cut to a whole number: 1499 gives 99.9 and shows 99.
    // The last value would overflow an int if it were multiplied by 100 before the cap.
    const std::pair<int, float> lucks[] = {{0, 0}, {14, 0}, {750, 50}, {1499, 99}, {1500, 100}, {2000000000, 100}};
    for (const auto& [luck, percent] : lucks) {
        wheel->luckyValue = luck;
        EXPECT_EQ(wheel->getLuckyPercent(), percent) << luck;
    }
    wheel->loadDrawData(json(R"({"ids":[1,14],"luckyValue":30,"turntableTimes":10})"));
    // Drawn ids are stored from 0, in the order drawn, so 14 points at entry 13 of
    // `turntableGoods`.
    EXPECT_EQ(wheel->drawIds, (std::map<int, int>{{0, 0}, {1, 13}}));
    EXPECT_EQ(wheel->extraBoxes.at(0).status, 2) << "enough draws by now";
    EXPECT_EQ(wheel->extraBoxes.at(1).status, 3);
    // Without boxes there is no number of turns to divide by, and the share is 0.
    EXPECT_EQ(load<LuckyTurntableData>(model, ActivityType::luckyWheel, "{}")->getExtraTimesPercent(), 0);
}

TEST_F(PlayerTest, TheMonthEventIsReplacedWhole) {
    LimitedLoopDataModel model;
    model.loadJson(json(R"({"acId":4,"bg_img":"b","title_pos":[3,-4],"coin_goodId":6001,"coin_num":12,
        "activityCoin":{"list":[{"goodID":6001,"count":12}]},
        "activityAll":[{"id":1,"type":102,"status":1},{"id":2,"type":102,"status":2,"startTime":"2026-03-01 10:00:00","endTime":"3-4","timeZone":2500},
                       {"id":3,"type":101,"status":1},{"id":5,"type":103}],
        "activity_data":{"2":{},"3":{},"5":{},"77":{}}})"));
    EXPECT_EQ(model.getAcId() + model.getCoinNum(), 16);
    EXPECT_EQ(history->consumableCounts[6001], 12);
    // Two rows have type 102; the one held is id 2, with status 2 and the dates.
    const AcData& shop = model.acDataMap.at(AC_SHOP);
    EXPECT_EQ(shop.startTime + " " + shop.endTime, "2026.03.01 3.4");
    EXPECT_EQ(shop.timeZone, 2);
    EXPECT_TRUE(model.isActivityOpen(AC_SHOP) && !model.isActivityOpen(AC_SIGN) && !model.isActivityOpen(AC_STAR));
    EXPECT_TRUE(model.acSpecificDataMap[AC_SHOP] && model.acSpecificDataMap[AC_CALENDAR]);
    // Data key 77 has no row in `activityAll`, and must not end up under `AC_NONE`.
    EXPECT_EQ(model.acSpecificDataMap[AC_NONE], nullptr);

    // Both members are of the wrong kind, and the old activities go all the same. The coin is not
    // mentioned, so it is kept.
    model.loadJson(json(R"({"activityAll":"x","activity_data":[1]})"));
    EXPECT_FALSE(model.isActivityOpen(AC_SHOP));
    EXPECT_EQ(model.acSpecificDataMap[AC_SHOP], nullptr);
    EXPECT_EQ(model.getCoinGoodId(), 6001) << "the coin stays";
}
