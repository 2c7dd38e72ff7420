// Recruiting a general from the roster, for gold or for silver and jade seals.
#include "core/Fmt.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

// Any other payment value matches neither branch of priceOf, so its price stays empty and the call
// is refused.
constexpr int kPaidInSilver = 1, kPaidInGold = 2;
constexpr int kRecruitLevel = 3;

// Empty where he is not to be had that way.
std::map<int, int> priceOf(const Json::Value& offer, int payment) {
    // Goods id to amount, the form in which takeGoods gets the whole price at once.
    std::map<int, int> price;
    if (payment == kPaidInGold) price[kGold] = jsonInt(offer, "gold");
    if (payment == kPaidInSilver)
        std::sscanf(jsonText(offer, "silver_jadeseal").c_str(), "%d,%d", &price[kSilver], &price[kJadeSeal]);
    // operator[] has put both seal and silver in at 0, and sscanf leaves at 0 what it can't read.
    // Dropping such parts turns "500,0" into silver 500 alone, and an offer without a price into
    // an empty map.
    std::erase_if(price, [](const auto& part) { return part.second <= 0; });
    return price;
}

const ServesFunction recruit("recruit", [](ServerCall& call) {
    const int heroId = jsonInt(call.fields, "heroID"), payment = jsonInt(call.fields, "type");
    const Json::Value& offer = serverRow("net_recruit", "hid", heroId);
    const std::map<int, int> price = priceOf(offer, payment);
    if (price.empty()) return call.refuse("该武将无法以此方式招募。");
    if (findGeneral(call.player, heroId)) return call.refuse("已拥有该武将。");
    // A warID of 0 sets no condition; any other must be in the player's firstKillArr.
    const int warId = jsonInt(offer, "warID");
    if (warId != 0 && !jsonIdSet(jsonMember(call.player, "firstKillArr")).count(warId))
        return call.refuse(Fmt("通关「%s」后方可招募。", jsonText(serverRow("net_map_war", "warid", warId), "name")));
    if (!takeGoods(call.player, price)) return call.refuse(payment == kPaidInGold ? "元宝不足。" : "银两或玉符不足。");

    addGeneral(call.player, heroId, kRecruitLevel);
    const Json::Value* general = findGeneral(call.player, heroId);
    if (!general) return call.refuse("该武将不存在。");
    // The counts are read after takeGoods, so the client gets what is left and not what there was.
    Json::Value result;
    result["CE"] = combatPower(*general);
    result["gold"] = countOf(call.player, kGold);
    result["silver"] = countOf(call.player, kSilver);
    result["jadeSeal"] = countOf(call.player, kJadeSeal);
    return result;
});

} // namespace
