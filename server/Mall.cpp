// The mall and the VIP shop: their offers, their limits, and the mall's chests. The pictures "chest_info" and
// "shop_pic16" tell the odds of net_mall_chest and net_zhuanpan in words: paint them anew when those change.
#include "server/Mall.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/ActivityPacks.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/Deeds.h"
#include "server/HubBox.h"
#include "server/Mail.h"
#include "server/Products.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

enum Type { kForMoney = 1, kForGold, kChest };
enum AmountKind { kSilverAmount = 1, kGoldAmount, kTokenCost };
enum Limit { kUnlimited = 1, kOnce, kMonthly, kDaily, kInAll, kWeekly };

constexpr int kToken = 4022;
constexpr int kLargeChest = 2, kLargeChestDraws = 10, kGiftStar = 4;
constexpr const char* kNovicePacks = "server_noviceGift";
const std::map<std::string, int> kCardDays = {{"card_month", 30}, {"card_life", 36500}};
constexpr const char* kNoSuchOffer = "没有此商品。";

const Json::Value& offerNamed(const std::string& name) {
    for (const char* table : {"net_mall", "net_vip_shop", kNovicePacks})
        if (const Json::Value& offer = serverRowNamed(table, "name", name); !offer.isNull()) return offer;
    return Json::Value::nullSingleton();
}

// --- limits -------------------------------------------------------------------

long periodOf(const Json::Value& offer, long now) {
    switch (jsonInt(offer, "buyType")) {
    case kMonthly: return monthOf(now);
    case kWeekly: return weekOf(now);
    case kDaily: return dayOf(now);
    default: return 0;
    }
}

int timesBought(const ServerCall& call, const Json::Value& offer) {
    return timesSold(call.player, jsonText(offer, "name"), periodOf(offer, call.now));
}

// 0 for no limit, nothing while it is locked. An offer of the VIP shop lists its limits as
// "level,limit|…", each holding from that level on.
std::optional<int> limitAt(const Json::Value& offer, int vip) {
    if (!offer.isMember("vipLimits")) return jsonInt(offer, "restrictionsNum");
    std::optional<int> limit;
    for (const auto& [level, times] : goodsOfText(jsonText(offer, "vipLimits")))
        if (level <= vip) limit = times;
    return limit;
}

bool holdsCard(const Json::Value& player, const Json::Value& offer, long now) {
    return jsonLong(jsonMember(player, "ykTime"), jsonText(offer, "name").c_str()) / 1000 >= now;
}

// The day of the purchase is the first. It ends with the last second of a day, whose date the shop shows.
void extendCard(Json::Value& player, const std::string& name, int days, long now) {
    constexpr int64_t kMilliseconds = 1000;
    Json::Value& end = player["ykTime"][name];
    const int64_t yesterday = (startOfDay(now) - 1) * kMilliseconds;
    end = Json::Int64(std::max(yesterday, end.asInt64()) + days * kDay * kMilliseconds);
}

// --- the lists ----------------------------------------------------------------

Json::Value describeOffer(const Json::Value& offer) {
    Json::Value told;
    for (const char* member : {"name", "title", "img", "type", "typeStr", "num", "addNum", "price", "chestType"})
        if (offer.isMember(member)) told[member] = offer[member];
    const bool isForMoney = jsonInt(offer, "type") == kForMoney;
    told["typeBtn"] = isForMoney ? kForMoney : kForGold;
    if (isForMoney) told["price"] = serverRowNamed("vxpay", "charge_id", jsonText(offer, "name"))["price"];
    return told;
}

const ServesFunction mall("getShopTwo", [](ServerCall& call) {
    Json::Value result;
    for (const Json::Value& offer : serverTable("net_mall")) {
        Json::Value told = describeOffer(offer);
        std::map<int, int> contents = goodsOfText(jsonText(offer, "goods"));
        contents.merge(goodsOfActivityPack(jsonText(offer, "name"))); // these come with the levels
        if (!contents.empty()) told["goods"] = goodsRecords(contents);
        told["buyType"] = jsonInt(offer, "buyType", kUnlimited);
        told["restrictionsNum"] = jsonInt(offer, "restrictionsNum");
        told["buyNum"] = timesBought(call, offer);
        told["canBuy"] = !holdsCard(call.player, offer, call.now);
        result["shopTwo"][jsonText(offer, "tab")][std::to_string(jsonInt(offer, "id"))] = told;
    }
    return result;
});

// The client matches the levels' offers by their positions, so the table has them in the
// order in which they unlock.
const ServesFunction vipShop("getVipShop", [](ServerCall& call) {
    Json::Value result;
    for (const Json::Value& offer : serverTable("net_vip_shop")) {
        result["obj"][jsonText(offer, "name")] = timesBought(call, offer);
        Json::Value told = describeOffer(offer);
        told["xgType"] = offer["buyType"];
        for (const Json::Value& row : serverTable("net_vip")) {
            const int level = jsonInt(row, "vip_vl");
            const std::optional<int> limit = limitAt(offer, level);
            if (!limit) continue;
            told["vipLimit"] = *limit;
            result["vip" + std::to_string(level)][std::to_string(jsonInt(offer, "id"))] = told;
        }
    }
    return result;
});

// The new player's packs are offered for a week from when he first sees them.
bool offersNovicePacks(const ServerCall& call) { return call.now < jsonLong(call.player, "noviceGiftEnd"); }

// --- buying -------------------------------------------------------------------

// For the tasks. The VIP shop is another one.
void countInMall(Json::Value& player, const std::string& name) {
    if (!serverRowNamed("net_mall", "name", name).isNull()) countDeed(player, "buyInMall");
}

// The first purchase of a top-up is doubled.
std::map<int, int> goodsOf(const Json::Value& player, const Json::Value& offer) {
    std::map<int, int> goods = goodsOfText(jsonText(offer, "goods"));
    const bool isFirstTopUp =
        jsonText(offer, "tab") == "gold" && jsonInt(jsonMember(player, "record"), jsonText(offer, "name").c_str()) == 0;
    const int amount = jsonInt(offer, "num") + jsonInt(offer, isFirstTopUp ? "num" : "addNum");
    goods[jsonInt(offer, "typeStr") == kSilverAmount ? kSilver : kGold] += amount;
    return goods;
}

Product productOf(const ServerCall& call, const Json::Value& offer) {
    const std::optional<int> limit = limitAt(offer, vipLevel(call.player));
    const bool isNovicePack = !serverRowNamed(kNovicePacks, "name", jsonText(offer, "name")).isNull();
    Product product{
        .limit = limit.value_or(0), .round = periodOf(offer, call.now), .goods = goodsOf(call.player, offer)};
    if (!limit) product.refusal = "贵族等级不足。";
    if (isNovicePack && !offersNovicePacks(call)) product.refusal = "活动已经结束。";
    if (holdsCard(call.player, offer, call.now)) product.refusal = "此卡仍在有效期内。";
    return product;
}

const SellsProducts forMoney(
    [](const ServerCall& call, const std::string& id) -> std::optional<Product> {
        const Json::Value& offer = offerNamed(id);
        if (jsonInt(offer, "type") != kForMoney) return std::nullopt;
        return productOf(call, offer);
    },
    [](ServerCall& call, const Purchase& purchase, Json::Value&) {
        countInMall(call.player, purchase.product);
        const auto card = kCardDays.find(purchase.product);
        if (card == kCardDays.end()) return;
        extendCard(call.player, card->first, card->second, call.now);
        mailCardGold(call.player, call.now);
    });

// False when it has refused the call.
bool sellForGold(ServerCall& call, const Json::Value& offer, Json::Value& result) {
    const std::string name = jsonText(offer, "name");
    const Product product = productOf(call, offer);
    std::string refusal = jsonInt(offer, "price") < 1 ? kNoSuchOffer : whyNotSold(call.player, name, product);
    if (refusal.empty() && !payGoods(call.player, {{kGold, jsonInt(offer, "price")}}, result)) refusal = "元宝不足。";
    if (!refusal.empty()) {
        call.refuse(refusal);
        return false;
    }
    giveGoods(call.player, product.goods, result);
    countSale(call.player, name, product.round);
    countInMall(call.player, name);
    return true;
}

const ServesFunction buyForGold("buyShopTwoGoldGoods", [](ServerCall& call) {
    const Json::Value& offer = offerNamed(jsonText(call.fields, "name"));
    if (jsonInt(offer, "type") != kForGold) return call.refuse(kNoSuchOffer);
    Json::Value result;
    sellForGold(call, offer, result);
    return result;
});

int drawStar(int leastStar) {
    const auto weightOf = [leastStar](const Json::Value& row) {
        return jsonInt(row, "star") >= leastStar ? jsonInt(row, "weight") : 0;
    };
    return jsonInt(drawRow(serverTable("net_mall_chest"), weightOf), "star");
}

// The stars by their odds, then any family's treasure of those stars.
int drawTreasure(int leastStar) {
    const int star = drawStar(leastStar);
    const auto weightOf = [star](const Json::Value& item) {
        return jsonInt(item, "treasure") > 0 && jsonInt(item, "dianfeng") == 0 && jsonInt(item, "star") == star &&
               !isCounted(item);
    };
    return jsonInt(drawRow(serverTable("dic_item"), weightOf), "good_id");
}

// The open types count through the kinds of chests: each for gold, then for tokens.
const Json::Value& chestOf(int openType) {
    for (const Json::Value& offer : serverTable("net_mall")) {
        const int forGold = jsonInt(offer, "typeStr") == kTokenCost ? 0 : 1;
        if (jsonInt(offer, "type") == kChest && 2 * jsonInt(offer, "chestType") - forGold == openType) return offer;
    }
    return Json::Value::nullSingleton();
}

const ServesFunction openChest("openTreasure", [](ServerCall& call) {
    if (jsonInt(call.fields, "type") == kHubBox) return openHubBox(call);
    const Json::Value& chest = chestOf(jsonInt(call.fields, "type"));
    if (chest.isNull()) return call.refuse(kNoSuchOffer);
    Json::Value result;
    if (jsonInt(chest, "typeStr") == kTokenCost) {
        if (!takeGoods(call.player, {{kToken, jsonInt(chest, "num")}})) return call.refuse("兑换令不足。");
        countInMall(call.player, jsonText(chest, "name"));
    } else {
        if (!sellForGold(call, chest, result)) return result;
        result.removeMember("goods"); // the silver that comes with it is no card; its total tells of it
    }
    const bool isLarge = jsonInt(chest, "chestType") == kLargeChest;
    for (int i = 0; i < (isLarge ? kLargeChestDraws : 1); ++i) giveGoods(call.player, {{drawTreasure(0), 1}}, result);
    if (isLarge) giveGoods(call.player, {{drawTreasure(kGiftStar), 1}}, result);
    return result;
});

} // namespace

void mailCardGold(Json::Value& player, long now) {
    for (const Json::Value& offer : serverTable("net_mall")) {
        if (!holdsCard(player, offer, now)) continue;
        Json::Value& isPaid = player["today"]["cardsPaid"][jsonText(offer, "name")];
        if (isPaid.asBool()) continue;
        isPaid = true;
        const std::string card = jsonText(offer, "title");
        sendMail(
            player,
            {card + "每日元宝", "今日的" + card + "元宝已送到，请主公查收。", {{kGold, jsonInt(offer, "dailyGold")}}},
            now);
    }
}

Json::Value noviceGift(ServerCall& call) {
    if (!call.player.isMember("noviceGiftEnd")) call.player["noviceGiftEnd"] = Json::Int64(call.now + kWeek);
    Json::Value gift;
    if (!offersNovicePacks(call)) return gift;
    gift["endDate"] = Json::Int64(jsonLong(call.player, "noviceGiftEnd") * 1000);
    for (const Json::Value& offer : serverTable(kNovicePacks)) {
        Json::Value& pack = gift["list"].append(Json::objectValue);
        pack["title"] = offer["title"];
        pack["key"] = pack["value"]["key"] = offer["name"];
        pack["buyOrdersNum"] = timesBought(call, offer);
        pack["value"]["price"] = describeOffer(offer)["price"];
        pack["value"]["goods"] = goodsRecords(goodsOfText(jsonText(offer, "goods")));
        pack["value"]["restrictions"]["num"] = offer["restrictionsNum"];
    }
    return gift;
}
