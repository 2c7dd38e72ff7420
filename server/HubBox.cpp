// The box of both hubs, which is opened for points as often as the player can pay. Its "goods" are
// shown on it; what is drawn are its "prizes", by their odds.
#include "server/HubBox.h"

#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Treasures.h"

namespace {

constexpr int kBox = 14, kRow = 1;
constexpr int kCards = 5; // of one opening

void draw(ServerCall& call, const ActivityRow& row, int times, Json::Value& result) {
    for (int card = 0; card < kCards * times; ++card) {
        const Json::Value& prize =
            drawRow(row.design["prizes"], [](const Json::Value& candidate) { return jsonInt(candidate, "odd"); });
        giveGoods(call.player, {{jsonInt(prize, "goodID"), jsonInt(prize, "count")}}, result);
    }
}

const ServesActivity
    boxes(kBox, {.earned = [](const ServerCall&, const ActivityRow&) { return std::numeric_limits<int>::max(); },
                 .give = draw});

} // namespace

Json::Value openHubBox(ServerCall& call) {
    Json::Value result = claimActivity(call, jsonInt(call.fields, "aid"), kRow);
    result.removeMember("consume"); // the client takes the points off by itself
    return result;
}
