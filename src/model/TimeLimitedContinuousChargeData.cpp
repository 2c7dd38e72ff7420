/*
 * Reads an activity's JSON into prices, each with its own row of rewards. loadJson takes the text
 * and end time, then loadGoodsData numbers the prices and their rewards from 0 up.
 */
#include "model/TimeLimitedContinuousChargeData.h"

#include "model/JsonFields.h"

namespace {

ContinuousChargeItem readItem(int index, const Json::Value& row) {
    return {index, jsonText(row, "str"), loadItemCounts(jsonMember(row, "goods")), jsonInt(row, "status")};
}

} // namespace

void TimeLimitedContinuousChargeData::loadJson(const Json::Value& activity) {
    contentSTR = jsonText(activity, "contentSTR");
    // Milliseconds become whole seconds: 5999 gives 5.
    endTime = jsonLong(activity, "timezone") / 1000;
    curTab = 0;
    loadGoodsData(jsonMember(activity, "goods"));
}

void TimeLimitedContinuousChargeData::loadGoodsData(const Json::Value& prices) {
    for (const Json::Value& price : jsonNumbered(prices)) {
        // The size is read before operator[] inserts the entry, so it is the next free index.
        const int index = static_cast<int>(priceItems.size());
        ContinuousChargePriceItem& item = priceItems[index];
        item.index = index;
        item.price = jsonInt(price, "price");
        item.text = jsonText(price, "str");
        for (const Json::Value& row : jsonNumbered(jsonMember(price, "goods"))) {
            const int place = static_cast<int>(item.items.size());
            item.items[place] = readItem(place, row);
        }
    }
}
