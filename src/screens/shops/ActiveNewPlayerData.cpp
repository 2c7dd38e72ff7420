/*
 * Turns the novice gift's list into packs numbered from 0 in the order of the entries.
 */
#include "screens/shops/ActiveNewPlayerData.h"

#include "model/JsonFields.h"

std::map<int, ActiveNewPlayerData> readNewPlayerPacks(const Json::Value& noviceGift) {
    std::map<int, ActiveNewPlayerData> packs;
    for (int position = 0; const Json::Value& entry : jsonMember(noviceGift, "list")) {
        const Json::Value& value = jsonMember(entry, "value");
        // The key is the entry's place in the list, so the first pack is 0, whatever its payKey.
        ActiveNewPlayerData& pack = packs[position++];
        pack.title = jsonText(entry, "title");
        pack.payKey = jsonText(entry, "key");
        pack.valueKey = jsonText(value, "key");
        pack.price = jsonCount(value, "price");
        pack.buyCount = jsonCount(entry, "buyOrdersNum");
        pack.limitCount = jsonCount(jsonMember(value, "restrictions"), "num");
        // Should a goodID come twice in one pack, the later count replaces the former.
        for (const Json::Value& goods : jsonMember(value, "goods"))
            pack.goods[jsonInt(goods, "goodID")] = jsonCount(goods, "count");
    }
    return packs;
}
