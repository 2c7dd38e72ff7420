#include "server/ActivityPacks.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Products.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kOwned = "conditionalPackageList"; // the pack to the levels already paid

const Json::Value& packNamed(const std::string& id) { return serverRowNamed("net_active_elem", "id", id); }

template <class Includes>
std::map<int, int> goodsWhere(const Json::Value& pack, Includes includes) {
    std::map<int, int> goods;
    for (const Json::Value& entry : jsonMember(pack, "goods"))
        if (includes(jsonInt(entry, "condition"))) goods[jsonInt(entry, "goodID")] += jsonInt(entry, "count");
    return goods;
}

const ServesFunction getCPItem("getCPItem", [](ServerCall& call) {
    const std::string id = jsonText(call.fields, "id");
    const int level = jsonInt(call.fields, "condition");
    const Json::Value& pack = packNamed(id);
    const std::map<int, int> goods = goodsWhere(pack, [level](int condition) { return condition == level; });
    if (goods.empty()) return call.refuse("没有此奖励。");
    if (jsonInt(pack, "price") > 0 && !call.player[kOwned].isMember(id)) return call.refuse("尚未购买。");
    if (jsonInt(call.player, "LV") < level) return call.refuse("主公等级不足。");
    Json::Value& paid = call.player[kOwned][id];
    if (jsonIdSet(paid).contains(level)) return call.refuse("奖励已经领取。");
    paid.append(level);
    Json::Value result;
    giveGoods(call.player, goods, result);
    return result;
});

// The mall sells it. Its buyer has an entry, which is empty at first.
const JoinsPurchases purchase([](ServerCall& call, const Purchase& bought, Json::Value&) {
    if (!packNamed(bought.product).isNull()) call.player[kOwned][bought.product] = Json::arrayValue;
});

} // namespace

std::map<int, int> goodsOfActivityPack(const std::string& id) {
    return goodsWhere(packNamed(id), [](int) { return true; });
}
