// The funds of the activity hub. Each is bought for money and pays on that day and on those after it, also when the
// hub has begun another round. Once its days are over, it is sold again.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"

namespace {

enum Status { kNotYet, kClaimable, kClaimed };

const Json::Value& funds() { return serverRow("server_activities", "type", ActivityType::funds)["rows"]; }

std::string productOf(const Json::Value& fund) { return jsonText(fund, "product"); }
int daysOf(const Json::Value& fund) { return static_cast<int>(fund["days"].size()); }
std::map<int, int> goodsOn(const Json::Value& fund, int day) { return goodsOfText(fund["days"][day - 1].asString()); }

// From 1 on, and beyond the last when it is over.
int presentDay(const Json::Value& player, const Json::Value& fund, long now) {
    return static_cast<int>(dayOf(now) - dayOf(offerRound(player, productOf(fund)).start)) + 1;
}

std::map<int, int> claimedOf(const Json::Value& player, const Json::Value& fund) {
    return jsonIdSet(jsonMember(offerRecord(player, productOf(fund)), "claimed"));
}

Status statusOf(const ServerCall& call, const Json::Value& fund, int day) {
    if (!isOffered(call.player, productOf(fund), call.now) || day > presentDay(call.player, fund, call.now))
        return kNotYet;
    return claimedOf(call.player, fund).contains(day) ? kClaimed : kClaimable;
}

int hasClaimable(const ServerCall& call, const ActivityRow& row) {
    for (int day = 1; day <= daysOf(row.design); ++day)
        if (statusOf(call, row.design, day) == kClaimable) return 1;
    return 0;
}

const ServesActivity activities(ActivityType::funds, {.earned = hasClaimable, .hasOwnFunctions = true});

// For its owner the time is that of his days.
Json::Value describe(const ServerCall& call, const ActivityRow& row) {
    const Json::Value& fund = row.design;
    const bool isOwned = isOffered(call.player, productOf(fund), call.now);
    const long end = isOwned ? offerRound(call.player, productOf(fund)).end : row.activity.round.end;
    Json::Value told;
    told["aid"] = row.id;
    told["tab"] = fund["str"];
    told["key"] = fund["product"];
    told["timeZone"] = Json::Int64(end * 1000);
    told["status"] = isOwned ? 1 : 0;
    for (int day = 1; day <= daysOf(fund); ++day) {
        Json::Value& reward = told["goods"][std::to_string(day)];
        reward["str"] = std::string(Fmt("第%d天", day));
        reward["goods"] = goodsRecords(goodsOn(fund, day));
        reward["status"] = statusOf(call, fund, day);
    }
    return told;
}

const ServesFunction getActivitiesFund("getActivitiesFund", [](ServerCall& call) {
    const Activity activity = runningOfType(call, ActivityType::funds);
    if (!activity) return call.refuse(kOfferIsOver);
    Json::Value result;
    result["activities"]["contentSTR"] = (*activity.design)["help"];
    for (const ActivityRow& row : rowsOf(activity)) result["activities"]["goods"].append(describe(call, row));
    return result;
});

const ServesFunction getFundItem("getFundItem", [](ServerCall& call) {
    const int number = jsonInt(call.fields, "aid"), day = jsonInt(call.fields, "gid");
    if (number < 1 || number > static_cast<int>(funds().size())) return call.refuse("没有此奖励。");
    const Json::Value& fund = funds()[number - 1];
    if (day < 1 || day > daysOf(fund)) return call.refuse("没有此奖励。");
    const Status status = statusOf(call, fund, day);
    if (status != kClaimable) return call.refuse(status == kClaimed ? "奖励已经领取。" : "尚未达成领取条件。");
    presentOffer(call.player, productOf(fund))["claimed"].append(day);
    Json::Value result;
    giveGoods(call.player, goodsOn(fund, day), result);
    return result;
});

// Counted by the day on which it began, so that a second order of that time is known as one too many.
long roundOfSale(const ServerCall& call, const std::string& id) {
    return isOffered(call.player, id, call.now) ? offerRound(call.player, id).start : startOfDay(call.now);
}

const Json::Value& fundNamed(const std::string& id) {
    for (const Json::Value& fund : funds())
        if (productOf(fund) == id) return fund;
    return Json::Value::nullSingleton();
}

const SellsProducts sale(
    [](const ServerCall& call, const std::string& id) -> std::optional<Product> {
        if (fundNamed(id).isNull()) return std::nullopt;
        return Product{.refusal = runningOfType(call, ActivityType::funds) ? "" : kOfferIsOver,
                       .limit = 1,
                       .round = roundOfSale(call, id)};
    },
    [](ServerCall& call, const Purchase& purchase, Json::Value&) {
        beginOffer(call.player, purchase.product, startOfDay(call.now), daysOf(fundNamed(purchase.product)) * kDay);
    });

const SettlesRounds days("funds", kDay, [](World& world, const Round& over, long now) {
    const auto dueTo = [&over](const Json::Value& player) {
        std::map<int, int> due;
        for (const Json::Value& fund : funds()) {
            if (offerRound(player, productOf(fund)).end != over.end) continue;
            const std::map<int, int> claimed = claimedOf(player, fund);
            for (int day = 1; day <= daysOf(fund); ++day)
                if (!claimed.contains(day))
                    for (const auto& [goodsId, count] : goodsOn(fund, day)) due[goodsId] += count;
        }
        return due;
    };
    mailWhatIsDue(world, "基金到期", "主公的基金已经到期，尚未领取的收益请查收。", dueTo, now);
});

} // namespace
