// The box of both hubs, which is opened for points as often as the player can pay. Of its goods
// only those of level 1 are shown on it.
#include "server/HubBox.h"

#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Treasures.h"

namespace {

constexpr int kRow = 1;
constexpr int kCards = 5; // of one opening

void draw(ServerCall& call, const ActivityRow& row, int times, Json::Value& result) {
    for (int card = 0; card < kCards * times; ++card) {
        const Json::Value& prize =
            drawRow(row.design["goods"], [](const Json::Value& candidate) { return jsonInt(candidate, "odd"); });
        giveGoods(call.player, {{jsonInt(prize, "goodID"), jsonInt(prize, "count")}}, result);
    }
}

void showBestGoods(Json::Value& told) {
    const Json::Value all = std::exchange(told["goods"], Json::arrayValue);
    for (const Json::Value& goods : all)
        if (jsonInt(goods, "level") == 1) told["goods"].append(goods["goodID"]);
}

const ServesActivity
    boxes(ActivityType::box,
          {.earned = [](const ServerCall&, const ActivityRow&) { return std::numeric_limits<int>::max(); },
           .give = draw,
           .describe = showBestGoods});

} // namespace

Json::Value openHubBox(ServerCall& call) {
    Json::Value result = claimActivity(call, jsonInt(call.fields, "aid"), kRow);
    result.removeMember("consume"); // the client takes the points off by itself
    return result;
}
