// Each shop's goods, from its table or its reply.
#include "core/Lookup.h"
#include "screens/shops/CurrencyShops.h"

#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryGoods.h"
#include "model/JsonFields.h"
#include "model/ServerRecords.h"
#include "net/ServerTool.h"
#include "screens/general_growth/ActorRecruitOrJobUpLayer.h"

namespace {

using Goods = AllShopGoodsData;
using Counts = std::map<int, int>; // by goods id

constexpr int kSoldOnce = 1; // a type of the cross-server shop
// The level that onGetHero gives to a general who joins through a card.
constexpr int kRecruitLevel = 3;

// What was bought in this period, and under the other name what was bought for good.
Counts boughtCounts(const Json::Value& result, const char* forGood) {
    // map::merge moves over only the ids that are not there yet, so for goods named in both lists
    // the count for good wins. With {7: 1} for good and {7: 3, 9: 2} for the period, the result is
    // {7: 1, 9: 2}.
    Counts counts = jsonIds(jsonMember(result, forGood));
    counts.merge(jsonIds(jsonMember(result, "buyeds")));
    return counts;
}

// Reads the fields that crystal and guild entries share; the limits are left to the caller. An
// entry is special as soon as its "special" is an integer, even 0.
Goods goodsOfReply(const Json::Value& entry) {
    return {.iId = jsonInt(entry, "id"),
            .goodId = jsonInt(entry, "good_id"),
            .currency = jsonInt(entry, "currency"),
            .iConsume = jsonCount(entry, "consume"),
            .special = jsonMember(entry, "special").isInt()};
}

// Every row has a limit of one, and "statu" is taken as the units bought. The id arrives as text,
// and atoi makes 0 of text that does not begin with a number. countPurchase also runs this on the
// result of a purchase to read the new counts.
ShopGoodsList dayGoods(const Json::Value& result) {
    ShopGoodsList list;
    for (const Json::Value& entry : jsonMember(result, "dayShop"))
        list.push_back({.iId = std::atoi(jsonText(entry, "id").c_str()),
                        .goodId = jsonInt(entry, "goodID"),
                        .count = jsonCount(entry, "count"),
                        .iConsume = jsonCount(entry, "gold"),
                        .restrictedBuy = 1,
                        .alreadyBuy = jsonCount(entry, "statu"),
                        .special = jsonMember(entry, "special").isInt(),
                        .th = jsonInt(entry, "isDiscount")});
    return list;
}

ShopGoodsList tableGoods(const RecordMap<NetPvpShopData>& table, const Counts& bought) {
    ShopGoodsList list;
    for (const auto& [id, row] : table) {
        // A positive qty beats week: qty 3 with week 5 gives a limit of 3 for good, qty 0 with
        // week 5 gives 5 a week. The max turns a negative week into 0.
        Goods goods{.iId = row->id,
                    .goodId = row->good_id,
                    .currency = row->currency,
                    .iConsume = row->consume,
                    .restrictedBuy = std::max(row->qty > 0 ? row->qty : row->week, 0),
                    .special = row->special};
        if (goods.hasLimit()) {
            goods.clean = row->qty > 0 ? Goods::kForGood : Goods::kWeekly;
            // Counts are kept by goods id and not by row id, so two rows that sell the same goods
            // share one count.
            goods.alreadyBuy = entryOf(bought, goods.goodId);
        }
        list.push_back(goods);
    }
    return list;
}

// What can still be bought comes first; among that and among the rest, outfits come last.
ShopGoodsList crystalGoods(const Json::Value& result) {
    // The multimap sorts by these values, so changing their order changes the order on screen.
    // Within a group the entries keep the order of the reply.
    enum Group { unlimited, limited, outfits, soldOut, ownedOutfits };
    const Counts bought = boughtCounts(result, "unique");
    std::multimap<Group, Goods> grouped;
    for (const Json::Value& entry : crystalShopItems(result)) {
        Goods goods = goodsOfReply(entry);
        // An entry whose "qty" is no integer is taken for an outfit. Its limit is one, and owning
        // it counts as the one unit bought, since true becomes 1.
        const bool isOutfit = !jsonMember(entry, "qty").isInt();
        goods.restrictedBuy = isOutfit ? 1 : jsonCount(entry, "qty");
        if (goods.hasLimit()) goods.alreadyBuy = isOutfit ? ownsOutfit(goods.goodId) : entryOf(bought, goods.goodId);
        const Group forSale = isOutfit ? outfits : goods.hasLimit() ? limited : unlimited;
        grouped.emplace(!goods.isSoldOut() ? forSale : isOutfit ? ownedOutfits : soldOut, goods);
    }
    ShopGoodsList list;
    for (const auto& [group, goods] : grouped) list.push_back(goods);
    return list;
}

ShopGoodsList crossServerGoods() {
    ShopGoodsList list;
    for (const auto& [position, row] : vxData->m_mWorldPvpShop) {
        Goods goods{.iId = row->position,
                    .goodId = row->goodID,
                    .count = row->count,
                    .currency = row->consume,
                    .iConsume = row->consumeNum,
                    .type = row->type};
        // Goods of other types get no limit here. The comparison cuts the stored count down to 0
        // or 1, so that even a count of 3 reads as 1 of 1.
        if (goods.type == kSoldOnce) {
            goods.clean = Goods::kForGood;
            goods.restrictedBuy = 1;
            goods.alreadyBuy = entryOf(history->highShopBought, goods.goodId) > 0;
        }
        list.push_back(goods);
    }
    return list;
}

ShopGoodsList silverGoods() {
    // Positions within an offer: the goods id stands first, the price second.
    enum { kGoodsId, kPrice };
    ShopGoodsList list;
    for (const auto& [key, offer] : ServerTool::getInstance()->getConsumeShopList())
        list.push_back({.iId = key, .goodId = offer.at(kGoodsId), .iConsume = offer.at(kPrice), .type = key});
    return list;
}

ShopGoodsList guildGoods(const Json::Value& result) {
    ShopGoodsList list;
    for (const Json::Value& entry : jsonMember(result, "playerGuildShop")) {
        Goods goods = goodsOfReply(entry);
        goods.restrictedBuy = jsonCount(entry, "max_qty");
        // The reply tells what is left, not what was bought: a max_qty of 5 with 2 left means 3
        // bought.
        goods.alreadyBuy = goods.restrictedBuy - jsonCount(entry, "left");
        goods.needLv = jsonInt(entry, "need_lv");
        // Compared once, while loading; a guild level gained later takes effect when the list is
        // loaded again.
        goods.enableOpen = history->getGuildLv() >= goods.needLv;
        list.push_back(goods);
    }
    std::sort(list.begin(), list.end(), [](const Goods& one, const Goods& other) { return one.iId < other.iId; });
    return list;
}

// The cross-server, silver and city shops ignore the result, so null will do for them. An unknown
// type gives an empty list.
ShopGoodsList allGoods(int shopType, const Json::Value& result) {
    switch (shopType) {
    case kDayShop: return dayGoods(result);
    case kArenaShop: return tableGoods(vxData->m_mPvpShop, boughtCounts(result, "uniqueObj"));
    case kGloriousShop: return tableGoods(vxData->m_mGloryShop, boughtCounts(result, "uniqueObj"));
    case kCrystalShop: return crystalGoods(result);
    case kCrossServerShop: return crossServerGoods();
    case kSilverShop: return silverGoods();
    case kCityShop: return tableGoods(vxData->m_mGuogongShop, history->weekLimitGoods);
    case kGuildShop: return guildGoods(result);
    default: return {};
    }
}

// Where the result says nothing of the goods, the units just bought are added.
int boughtSoFar(int shopType, const Goods& goods, int count, const Json::Value& result) {
    // emplace inserts only when the id is absent, so a total told by the server beats the sum.
    // With 2 bought before and 3 now, a told total of 4 gives 4, and no told total gives 5.
    Counts told;
    if (shopType == kArenaShop || shopType == kGloriousShop) told = boughtCounts(result, "uniqueObj");
    if (shopType == kCrystalShop) told = boughtCounts(result, "unique");
    if (shopType == kCityShop) told = jsonIds(jsonMember(result, "weekLimitGoodObj"));
    return told.emplace(goods.goodId, goods.alreadyBuy + count).first->second;
}

// The pointer leads into the list itself and holds only until the list grows, shrinks or is
// sorted.
Goods* findRow(ShopGoodsList& list, int id) {
    const auto found = std::find_if(list.begin(), list.end(), [id](const Goods& goods) { return goods.iId == id; });
    return found == list.end() ? nullptr : &*found;
}

} // namespace

ShopGoodsList loadShopGoods(int shopType, const Json::Value& result) {
    ShopGoodsList list = allGoods(shopType, result);
    // Goods without a record are dropped here, once for all shops, so each entry that stays had
    // its record when the list was loaded.
    std::erase_if(list, [](const Goods& goods) {
        if (vxData->m_mGoodsItem[goods.goodId]) return false;
        log("unknown goods %d left out of the shop", goods.goodId);
        return true;
    });
    return list;
}

void countPurchase(int shopType, ShopGoodsList& list, const Goods& bought, int count, const Json::Value& result) {
    Goods* goods = findRow(list, bought.iId);
    if (goods && goods->hasLimit()) goods->alreadyBuy = boughtSoFar(shopType, *goods, count, result);
    // Comes after the sum above, so that a count told for a row of the day shop replaces it. Only
    // the count is taken over; price and the rest of the row stay.
    for (const Goods& told : dayGoods(result))
        if (Goods* row = findRow(list, told.iId)) row->alreadyBuy = told.alreadyBuy;
    // These two shops ask the server nothing when they open again.
    for (const auto& [goodsId, total] : jsonIds(jsonMember(result, "weekLimitGoodObj")))
        history->weekLimitGoods[goodsId] = total;
    // crossServerGoods reads this count when the list is next loaded. It is kept for goods sold
    // once only, as the other types have no limit there.
    if (shopType == kCrossServerShop && bought.type == kSoldOnce) history->highShopBought[bought.goodId] += count;
}

std::vector<Json::Value> crystalShopItems(const Json::Value& result) {
    const Json::Value& shop = jsonMember(result, "net_zhuanpan_shop");
    // Without tabs the values of the object are the items. With tabs their lists are joined in the
    // order of the tabs.
    if (!shop.isArray()) return {shop.begin(), shop.end()};
    std::vector<Json::Value> items;
    for (const Json::Value& tab : shop)
        for (const Json::Value& item : jsonMember(tab, "list")) items.push_back(item);
    return items;
}

bool ownsOutfit(int goodsId) {
    return HistoryGoods(goodsId).GetGoodsType() == GoodsItem::outfit && history->isOwnFashionGood(goodsId);
}

// One who has joined already keeps what he has become.
void onGetHero(int cardId) {
    const GoodsItem* card = vxData->m_mGoodsItem[cardId];
    // Goods without a record, or whose record names no general, are passed over, so
    // welcomeBoughtGenerals can hand on each id unchecked.
    if (!card || card->heroid < 1) return;
    if (!history->isOwnActor(card->heroid)) {
        ActorJoinOwnDate recruit;
        recruit.setActorId(card->heroid);
        recruit.setLv(kRecruitLevel);
        recruit.setSTLv(1);
        history->NewActorJoinOwn(&recruit, true, -1, nullptr, true);
    }
    // Opens for a general who was there before as well, not just for a new one.
    openScreen(ActorRecruitOrJobUpLayer::create(card->heroid));
}

bool welcomeBoughtGenerals(const Json::Value& result) {
    const Json::Value& cards = jsonMember(result, "heroes");
    if (!cards.isArray()) return false;
    for (const Json::Value& card : cards) onGetHero(jsonInt(card, "goodID"));
    // True as soon as the list has an entry, even if onGetHero passed over all of them.
    return !cards.empty();
}
