#include "model/AcShopData.h"

#include "core/Lookup.h"
#include "model/JsonFields.h"

namespace {

// "goods" and "consume" are lists of one.
const Json::Value& onlyRecord(const Json::Value& entry, const char* name) {
    const Json::Value& records = jsonMember(entry, name);
    return records.isArray() && !records.empty() ? records[0] : Json::Value::nullSingleton();
}

} // namespace

void AcShopData::loadJson(const Json::Value& data) {
    const Json::Value& goods = jsonMember(data, "goods");
    for (int index = 0; index < static_cast<int>(goods.size()); ++index) {
        const Json::Value& entry = jsonMember(goods, std::to_string(index + 1).c_str());
        if (entry.isNull()) continue;
        const Json::Value &sold = onlyRecord(entry, "goods"), &price = onlyRecord(entry, "consume");
        shopItems[index] = {.id = index + 1,
                            .goodsId = jsonInt(sold, "goodID"),
                            .count = jsonCount(sold, "count"),
                            .time = jsonCount(entry, "time"),
                            .consume = {jsonInt(price, "goodID"), jsonCount(price, "count")}};
        boughtCounts[index] = 0;
    }
    loadBoughtCounts(jsonMember(data, "exchangeShop"));
    titleImg = jsonText(data, "titleImg");
    bgImg = jsonText(data, "bgImg");
    content = jsonText(data, "content");
}

void AcShopData::loadBuyBackJson(const Json::Value& result) { loadBoughtCounts(jsonMember(result, "shopExchange")); }

void AcShopData::loadBoughtCounts(const Json::Value& counts) {
    for (const auto& [id, count] : jsonIds(counts)) boughtCounts[id - 1] = count;
}

int AcShopData::leftToBuy(int index) const {
    const auto item = shopItems.find(index);
    return item == shopItems.end() ? 0 : item->second.time - entryOf(boughtCounts, index);
}
