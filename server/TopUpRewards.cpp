// The rewards of the first top-ups: an activity that no hub lists, and which is had once. Its first row is a
// pack for money; the others are for what was paid in all, some of them also for a stage.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/ServerTables.h"

namespace {

constexpr int kFen = 100;

Activity topUps(const ServerCall& call) { return activityOf(call.player, kTopUpRewards, call.now); }

bool isWon(const Json::Value& player, int warId) {
    return warId == 0 || jsonIdSet(player["firstKillArr"]).contains(warId);
}

int timesEarned(const ServerCall& call, const ActivityRow& row) {
    const bool isPaid = fenPaid(call.player) >= jsonInt(row.design, "fen");
    return isPaid && isWon(call.player, jsonInt(row.design, "warID")) ? 1 : 0;
}

const ServesActivity rewards(ActivityType::topUpRewards, {.earned = timesEarned});

// The client compares the prices of the later rows with "allMoney": both are whole yuan.
const ServesFunction getFirstRecode("getFirstRecode", [](ServerCall& call) {
    Json::Value result;
    result["allMoney"] = fenPaid(call.player) / kFen;
    const Activity activity = topUps(call);
    for (const ActivityRow& row : rowsOf(activity)) {
        Json::Value& told = result["activities"]["goods"][std::to_string(row.id)];
        const std::string product = jsonText(row.design, "name");
        told["goods"] = goodsRecords(goodsOfText(jsonText(row.design, "goods")));
        told["status"] = timesClaimed(call.player, row);
        told["price"] = jsonInt(row.design, "fen") / kFen;
        if (row.design.isMember("warID")) told["warID"] = row.design["warID"];
        if (product.empty()) continue;
        told["key"] = product;
        told["price"] = serverRowNamed("vxpay", "charge_id", product)["price"];
    }
    return result;
});

// PaidRows.cpp sells the pack; the client looks for it among the claims.
const JoinsPurchases pack([](ServerCall& call, const Purchase& purchase, Json::Value&) {
    const Activity activity = topUps(call);
    for (const ActivityRow& row : rowsOf(activity))
        if (jsonText(row.design, "name") == purchase.product)
            call.player["activities"][std::to_string(kTopUpRewards)][std::to_string(row.id)] = 1;
});

// The city's button is there while a row waits, from a first stage on.
const TellsOffers button([](const Json::Value& player, Json::Value& told, long now) {
    const Activity activity = activityOf(player, kTopUpRewards, now);
    told["sure_activities"]["goods"]["1"]["warID"] = (*activity.design)["warID"];
    for (const ActivityRow& row : rowsOf(activity))
        told["is_activities"][std::to_string(kTopUpRewards)][std::to_string(row.id)] = timesClaimed(player, row);
});

} // namespace
