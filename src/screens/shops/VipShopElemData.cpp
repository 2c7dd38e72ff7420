/*
 * Turns the shop's reply into lists of offers by VIP level, then merges these into the one list
 * that a player of a given level sees. Both steps rely on an offer having the same position at
 * every level, because the position is its id.
 */
#include "screens/shops/VipShopElemData.h"

#include "core/NumberText.h"
#include "screens/shops/MallOffers.h"

void VipShopElemData::loadJson(const Json::Value& goods, int index) {
    id = index;
    num = jsonInt(goods, "num");
    typeBtn = jsonInt(goods, "typeBtn");
    payName = jsonText(goods, "name");
    type = jsonInt(goods, "type");
    strTitle = jsonText(goods, "title");
    typeStr = jsonInt(goods, "typeStr");
    price = jsonInt(goods, "price");
    img = jsonText(goods, "img");
    vipLimit = jsonInt(goods, "vipLimit");
    vipHmType = jsonInt(goods, "xgType");
}

std::string VipShopElemData::picture() const { return Fmt("img_ui/vipshop/pic_%s.png", img); }

std::map<int, VipGoods> readVipShop(const Json::Value& result) {
    if (!result.isObject()) return {};
    constexpr std::string_view kPrefix = "vip";
    std::map<int, VipGoods> levels;
    for (const std::string& name : result.getMemberNames()) {
        if (!name.starts_with(kPrefix)) continue;
        const int level = StringToInt(name.c_str() + kPrefix.size());
        // Writing the number back rejects names that merely resemble a level: "vip05" reads as 5,
        // but "vip5" differs from it.
        if (name != Fmt("vip%d", level)) continue;
        VipGoods& goods = levels[level];
        for (const Json::Value& offer : offersInOrder(result[name])) {
            VipShopElemData record;
            // The size before the push is the offer's position, so ids run 0, 1, 2 and can index
            // the vector.
            record.loadJson(offer, static_cast<int>(goods.size()));
            record.hasBuy = jsonInt(jsonMember(result, "obj"), record.payName.c_str());
            goods.push_back(std::move(record));
        }
    }
    return levels;
}

// Works on a copy and goes through the higher levels in ascending order. With a limit of 2 here, 2
// at level 3, 4 at level 5 and 10 at level 6, the offer gets vipLevelLimit 5 and vipNextLimit 4;
// level 6 is skipped because a next limit is already set. An offer absent here is appended as
// locked.
VipGoods mergeVipLevels(const std::map<int, VipGoods>& levels, int level) {
    VipGoods shown = levels.contains(level) ? levels.at(level) : VipGoods();
    for (auto higher = levels.upper_bound(level); higher != levels.end(); ++higher) {
        for (const VipShopElemData& later : higher->second) {
            const bool isNew = later.id >= std::ssize(shown);
            VipShopElemData& offer = isNew ? shown.emplace_back(later) : shown[later.id];
            const bool rises = later.vipLimit > offer.vipLimit || later.vipLimit == 0;
            if (!isNew && (!rises || offer.vipNextLimit != 0)) continue;
            offer.vipLevelLimit = higher->first;
            offer.vipNextLimit = isNew ? VipShopElemData::kLocked : later.vipLimit;
        }
    }
    return shown;
}
