// The lucky wheel: where its light stops, and what draws and chests bring.
#include "screens/limited_events/LuckyTurntableLayer.h"

#include "data/WheelRules.h"
#include "model/JsonFields.h"
#include "model/LuckyTurntableData.h"
#include "model/PayActivityDataModel.h"
#include "net/GetNetDateTool.h"
#include "server/LuckyWheel.h"
#include "server/ServerTables.h"
#include "server/Wheel.h"
#include "tests/ServerTest.h"

namespace {

// Plays the wheel through its buttons and compares the lit slots and the charms with the data the
// server sent.
class LuckyWheel : public ServerTest {
protected:
    const LuckyTurntableData& wheel() {
        return *dynamic_cast<LuckyTurntableData*>(PayActivityDataModel::getInstance()->getAcSpDataByType(31));
    }
    void openWheel() {
        application->removeAllFunctionLayer();
        GetNetDateTool::getInstance()->sendLuckyTurntableRequest();
        ASSERT_TRUE(untilAnswered());
        frames(20);
        ASSERT_TRUE(opened("LuckyTurntableLayer"));
    }
    // Slots come out in ascending order, which lets the result be compared with a sorted set.
    std::vector<int> litSlots() {
        std::vector<int> slots;
        for (int slot = 0; slot < LuckyTurntableData::kSlots; ++slot)
            if (isShown("img_mask", findChildNode(Fmt("itemCell_%d", slot), scene))) slots.push_back(slot);
        return slots;
    }
};

} // namespace

TEST(WheelSpinTest, TheLastStepLightsThePrize) {
    for (int roll = 0; roll < 500; ++roll) {
        const int target = roll % LuckyTurntableData::kSlots;
        const WheelSpin spin = WheelSpin::to(target);
        const int steps = spin.fast + spin.medium + spin.slow;
        // The first step lights the starting position itself, hence the minus one: five steps from
        // slot 3 light 3, 4, 5, 6 and 7.
        EXPECT_EQ((spin.position + steps - 1) % LuckyTurntableData::kSlots, target);
        EXPECT_TRUE(spin.slow >= 0 && spin.slow <= LuckyTurntableData::kSlots) << spin.slow;
    }
}

TEST_F(LuckyWheel, TenDrawsPayAtOnceAndOpenAChestUntilTheRoundEnds) {
    logInVeteran();
    openWheel();
    const int draws = wheel().turntableTimes;
    tapOn("btn_buyTen");
    ASSERT_TRUE(untilAnswered());
    // Read once the answer is in, so the price and any charms won are already included. The taps
    // that follow must leave it unchanged.
    const int spentAndWon = history->getConsumeNum(kWheelCharm);
    for (const char* button : {"btn_buyOne", "btn_close"}) tapOn(button);
    frames(20);
    ASSERT_TRUE(opened("LuckyTurntableLayer")) << "closed while the light runs";
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    EXPECT_EQ(history->getConsumeNum(kWheelCharm), spentAndWon) << "drawn again while the light runs";
    EXPECT_EQ(wheel().turntableTimes, draws + 10);
    // Several of the ten draws may hit the same slot, which is lit only once; the set drops such
    // repeats.
    std::set<int> won;
    for (const auto& [_, slot] : wheel().drawIds) won.insert(slot);
    EXPECT_EQ(litSlots(), std::vector(won.begin(), won.end()));

    // His first chest is taken, the next waits, and after these draws a third.
    EXPECT_EQ(wheel().extraBoxes.at(2).status, 2);
    const int stones = history->getConsumeNum(5019);
    tapOn("chest1");
    ASSERT_TRUE(untilAnswered());
    ASSERT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(history->getConsumeNum(5019), stones + 3);
    tapOn("chest1");
    frames();
    EXPECT_FALSE(opened("TakeGoodsLayer"));
    tapOn("chest3");
    frames();
    EXPECT_TRUE(close("TakeGoodsLayer")) << "shows what it will hold";

    // The page stays open while the round runs out, so its button still sends a draw. No charm may
    // be taken for it, and reopening shows the counters at zero.
    options.clock->advance(kLuckyWheelDays * kDay);
    const int charms = history->getConsumeNum(kWheelCharm);
    tapOn("btn_buyOne");
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(history->getConsumeNum(kWheelCharm), charms) << "of a round that is over";
    openWheel();
    EXPECT_EQ(wheel().turntableTimes, 0);
    EXPECT_EQ(wheel().luckyValue, 0);
}

TEST_F(LuckyWheel, FullLuckBringsARarePrizeAndBeginsAnew) {
    const Json::Value& cells = serverTable("server_luckyWheel");
    for (int roll = 0; roll < 50; ++roll) {
        // drawCell writes the new luck back into its argument, so it has to be filled again for
        // every roll.
        Json::Value luck = kFullLuck;
        EXPECT_EQ(jsonInt(drawCell(cells, luck), "rare"), 1);
        EXPECT_EQ(luck, 0);
    }
    Json::Value luck;
    // Starts from a null value, which counts as no luck yet. Rare prizes drawn by chance are
    // skipped; the first common one must leave exactly 50, however many rare ones came before.
    while (jsonInt(drawCell(cells, luck), "rare") == 1) {
    }
    EXPECT_EQ(luck, 50);
}
