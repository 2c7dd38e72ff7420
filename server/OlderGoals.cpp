// The older seven days, whose functions are those of the first week. A request means them when it has the field
// "older", which no screen sends.
#include "server/OlderGoals.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/Deeds.h"
#include "server/FirstWeek.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/ServerTables.h"

namespace {

constexpr const char *kGoals = "net_guide_active", *kClaimed = "olderGoals";
constexpr int kPack = 6; // the kind that is sold, for the gold of "Need" or as a product of vxpay
constexpr const char* kNoSuchGoal = "没有此目标。";

// The numbers go to the client as "status".
enum State { kOpen, kClaimable, kTaken };

// Counts calendar days, not spans of 24 hours: whoever was created late in the evening is in day 2
// after midnight. It isn't capped at 7.
int dayOfWeek(const Json::Value& player, long now) {
    return static_cast<int>(dayOf(now) - dayOf(jsonLong(player, "createdAt"))) + 1;
}

bool isPack(const Json::Value& goal) { return jsonInt(goal, "Type") == kPack; }

// Reads the leading number only: atoi stops at the first character that isn't a digit.
int firstNeeded(const Json::Value& goal) { return std::atoi(jsonText(goal, "Need").c_str()); }

// Taken comes first, since a claimed goal still has its deeds done. A pack is never claimable: it
// goes from open straight to taken when it is bought.
State stateOf(const Json::Value& player, const Json::Value& goal) {
    if (jsonIdSet(jsonMember(player, kClaimed)).contains(jsonInt(goal, "id"))) return kTaken;
    return !isPack(goal) && deedsDone(player, goal) >= firstNeeded(goal) ? kClaimable : kOpen;
}

// Why the player can't have it now; empty when he can.
std::string whyNot(const ServerCall& call, const Json::Value& goal) {
    // The end of the week closes everything, goals that were reached but not claimed included.
    if (leftOfFirstWeek(call.player, call.now) == 0) return kOfferIsOver;
    if (dayOfWeek(call.player, call.now) < jsonInt(goal, "Day")) return "尚未到开启之日。";
    return stateOf(call.player, goal) == kTaken ? "奖励已经领取。" : "";
}

// Expects that the caller has checked whyNot, since nothing here stops a second claim. The result
// comes in by value, so what a payment has already written there stays beside the goods.
Json::Value give(ServerCall& call, const Json::Value& goal, Json::Value result) {
    call.player[kClaimed].append(goal["id"]);
    giveGoods(call.player, goodsOfText(jsonText(goal, "Goods")), result);
    return result;
}

const ServesFunction buyPack("newPlayerWeekActivityBuy", [](ServerCall& call) {
    const Json::Value& pack = serverRow(kGoals, "id", jsonInt(call.fields, "id"));
    // A pack with a "product" costs real money, so it can't be had for gold here.
    if (!isPack(pack) || pack.isMember("product")) return call.refuse(kNoSuchGoal);
    if (const std::string refusal = whyNot(call, pack); !refusal.empty()) return call.refuse(refusal);
    Json::Value result;
    // The payment comes before the pack is marked as taken, so a player with too little gold can
    // try again.
    if (!payGoods(call.player, {{kGold, firstNeeded(pack)}}, result)) return call.refuse("元宝不足。");
    return give(call, pack, result);
});

// The packs for money. The goods stand in the product, so the second function only marks the pack
// in the same list that claims use; whyNot then refuses it from there on.
const SellsProducts packs(
    [](const ServerCall& call, const std::string& id) -> std::optional<Product> {
        const Json::Value& pack = serverRowNamed(kGoals, "product", id);
        if (pack.isNull()) return std::nullopt;
        return Product{.refusal = whyNot(call, pack), .limit = 1, .goods = goodsOfText(jsonText(pack, "Goods"))};
    },
    [](ServerCall& call, const Purchase& purchase, Json::Value&) {
        call.player[kClaimed].append(serverRowNamed(kGoals, "product", purchase.product)["id"]);
    });

} // namespace

bool asksForOlderGoals(const ServerCall& call) { return jsonInt(call.fields, kOlderGoalsField) != 0; }

Json::Value describeOlderGoals(const ServerCall& call) {
    Json::Value result;
    for (const Json::Value& goal : serverTable(kGoals)) {
        // One entry for each goal, packs included, whether its day has come or not: "Day" and
        // "signNum" let the client compare them.
        Json::Value& told = result["weekLimitActivity"]["data"].append(Json::objectValue);
        told["Day"] = goal["Day"];
        told["id"] = goal["id"];
        told["status"] = stateOf(call.player, goal);
        told["curNum"] = deedsDone(call.player, goal);
        told["Trid"] = jsonText(goal, "product");
    }
    result["signNum"] = dayOfWeek(call.player, call.now);
    result["time"] = leftOfFirstWeek(call.player, call.now);
    return result;
}

Json::Value claimOlderGoal(ServerCall& call) {
    const Json::Value& goal = serverRow(kGoals, "id", jsonInt(call.fields, "id"));
    if (goal.isNull() || isPack(goal)) return call.refuse(kNoSuchGoal);
    if (const std::string refusal = whyNot(call, goal); !refusal.empty()) return call.refuse(refusal);
    // whyNot has dealt with the week, the day and earlier claims, so what remains here is a goal
    // whose deeds are too few.
    if (stateOf(call.player, goal) != kClaimable) return call.refuse("目标尚未达成。");
    return give(call, goal, {});
}
