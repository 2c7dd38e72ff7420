// The lucky draws of both hubs. On the activity hub's wheel each prize is won once a round, and each
// draw costs more than the one before. The welfare hub's prizes come again, one draw costs as much as
// the other, and further rows are boxes for a "number" of draws.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Treasures.h"

namespace {

constexpr int kDrawRow = 1;
// Beside the count of draws; the client reads a list there as the prizes that are gone.
constexpr const char* kDrawn = "drawn";

// As the client tells them apart.
bool isWheel(const Activity& activity) { return jsonInt(*activity.design, "specialType") == 0; }

std::map<int, int> drawnOf(const Json::Value& player, const Activity& activity) {
    const Json::Value& counts = jsonMember(jsonMember(player, "activities"), std::to_string(activity.id).c_str());
    return jsonIdSet(jsonMember(counts, kDrawn));
}

int timesEarned(const ServerCall& call, const ActivityRow& row) {
    if (row.id == kDrawRow)
        return isWheel(row.activity) ? static_cast<int>(jsonMember(row.design, "goods").size())
                                     : jsonInt(row.design, "number");
    const int draws = timesClaimed(call.player, {row.activity, row.design, kDrawRow});
    return draws >= jsonInt(row.design, "number") ? 1 : 0;
}

std::map<int, int> nextPrice(const ServerCall& call, const ActivityRow& row) {
    const Json::Value& prices = jsonMember(row.design, "consumeArr");
    const size_t draw = isWheel(row.activity) ? drawnOf(call.player, row.activity).size() : 0;
    if (draw >= prices.size()) return {};
    return {{jsonInt(row.design, "goodID"), prices[static_cast<Json::ArrayIndex>(draw)].asInt()}};
}

// Each is a record of its own in the reply, since each is shown as a card.
const Json::Value& drawPrize(ServerCall& call, const ActivityRow& row, const std::map<int, int>& drawn,
                             Json::Value& result) {
    const Json::Value& prize = drawRow(row.design["goods"], [&drawn](const Json::Value& candidate) {
        return drawn.contains(jsonInt(candidate, "id")) ? 0 : jsonInt(candidate, "odd");
    });
    giveGoods(call.player, {{jsonInt(prize, "goodID"), jsonInt(prize, "count")}}, result);
    return prize;
}

// The wheel has the prizes in the order of their levels, and of their ids within a level.
int stopOf(const Json::Value& prizes, const Json::Value& drawn) {
    const auto place = [](const Json::Value& prize) {
        return std::pair(jsonInt(prize, "level"), jsonInt(prize, "id"));
    };
    return 1 + static_cast<int>(std::count_if(prizes.begin(), prizes.end(),
                                              [&](const Json::Value& prize) { return place(prize) < place(drawn); }));
}

void turnWheel(ServerCall& call, const ActivityRow& row, int times, Json::Value& result) {
    if (times != 1) {
        call.refuse("每次只能抽取一件。");
        return;
    }
    const Json::Value& prize = drawPrize(call, row, drawnOf(call.player, row.activity), result);
    result["id"] = stopOf(row.design["goods"], prize);
    result["goodsArr"].append(prize["id"]);
    call.player["activities"][std::to_string(row.activity.id)][kDrawn].append(prize["id"]);
}

void give(ServerCall& call, const ActivityRow& row, int times, Json::Value& result) {
    if (row.id != kDrawRow) return giveGoods(call.player, goodsOfText(jsonText(row.design, "goods")), result);
    if (isWheel(row.activity)) return turnWheel(call, row, times, result);
    for (int draw = 0; draw < times; ++draw) drawPrize(call, row, {}, result);
}

const ServesActivity
    luckyDraws(ActivityType::luckyDraw,
               {.earned = timesEarned, .price = nextPrice, .give = give, .claimsName = "activitiesJson"});

} // namespace
