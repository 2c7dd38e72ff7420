/*
 * Reads the wheel, its chests and each draw from the server's replies. loadJson() sets up the
 * whole state; loadDrawData() then books a draw and unlocks chests by the new count, without
 * loading them again.
 */
#include "model/LuckyTurntableData.h"

#include "data/CellText.h"
#include "model/History.h"
#include "model/JsonFields.h"

namespace {

ItemDataCount readGoods(const std::string& text) {
    const IntMap numbers = CellText::getSeidData(text);
    return {numbers[0], numbers[1]};
}

} // namespace

void LuckyTurntableData::loadJson(const Json::Value& wheel) {
    luckyValue = jsonInt(wheel, "luckyValue");
    turntableTimes = jsonInt(wheel, "turntableTimes");
    consumeGoodId = jsonInt(wheel, "consumeGoodId");
    buyOneConsume = jsonInt(wheel, "buyOneConsume");
    buyTenConsume = jsonInt(wheel, "buyTenConsume");
    // The server sends milliseconds.
    endTime = jsonLong(wheel, "endTime") / 1000;
    // loadExtraBoxes() only ever raises this value, so a new wheel has to start it from 0, or an
    // earlier wheel's larger chest would stretch the bar.
    maxChestTimes = 0;
    loadExtraBoxes(wheel);
    const Json::Value& slots = jsonMember(wheel, "turntableGoods");
    for (int slot = 0; slot < kSlots; ++slot) {
        // The server names the slots "1" to "14"; here they run from 0 to 13.
        const Json::Value& goods = jsonMember(slots, std::to_string(slot + 1).c_str());
        turntableGoods[slot] = readGoods(jsonText(goods, "goodid"));
    }
}

void LuckyTurntableData::loadExtraBoxes(const Json::Value& reply) {
    extraBoxes.clear();
    const Json::Value& chests = jsonMember(reply, "turnableChestArr");
    if (!chests.isArray()) return;
    for (const Json::Value& chest : chests) {
        const ItemDataCount goods = readGoods(jsonText(chest, "goods"));
        const int times = jsonInt(chest, "times");
        maxChestTimes = std::max(maxChestTimes, times);
        extraBoxes[static_cast<int>(extraBoxes.size())] = {times, goods.goodID, goods.count,
                                                           claimState(jsonInt(chest, "status"))};
    }
}

void LuckyTurntableData::loadDrawData(const Json::Value& result) {
    drawIds = jsonIds(jsonMember(result, "ids"));
    for (auto& [draw, slot] : drawIds) --slot; // the server counts from 1
    drawGoods = history->onHttpGoodsAdd(result, true, false, false);
    history->onHttpConsumeReduce(result);
    luckyValue = jsonInt(result, "luckyValue");
    turntableTimes = jsonInt(result, "turntableTimes");
    // Needs the new turntableTimes from above. After 12 draws a locked chest for 10 becomes
    // claimable, while a claimed one keeps its 3.
    for (auto& [place, chest] : extraBoxes)
        if (chest.status == 0 && chest.times <= turntableTimes) chest.status = 2;
}

// The product is taken in 64 bits so that it cannot overflow. 749 of 1500 gives 49, more than the
// most stays at 100, and a most of 0 gives 0 instead of a division by zero.
float LuckyTurntableData::percent(int value, int most) {
    return most == 0 ? 0.0f : static_cast<float>(std::min<int64_t>(int64_t{value} * 100 / most, 100));
}
