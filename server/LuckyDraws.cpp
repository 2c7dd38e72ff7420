// The activity hub's lucky draw: each prize is won once a round, and each draw costs more than
// the one before.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Treasures.h"

namespace {

constexpr int kLuckyDraw = 13;
// Beside the count of draws; the client reads a list there as the prizes that are gone.
constexpr const char* kDrawn = "drawn";

std::map<int, int> drawnOf(const Json::Value& player, const Activity& activity) {
    const Json::Value& counts = jsonMember(jsonMember(player, "activities"), std::to_string(activity.id).c_str());
    return jsonIdSet(jsonMember(counts, kDrawn));
}

int prizeCount(const ActivityRow& row) { return static_cast<int>(jsonMember(row.design, "goods").size()); }

std::map<int, int> nextPrice(const ServerCall& call, const ActivityRow& row) {
    const Json::Value& prices = jsonMember(row.design, "consumeArr");
    const size_t draw = drawnOf(call.player, row.activity).size();
    if (draw >= prices.size()) return {};
    return {{jsonInt(row.design, "goodID"), prices[static_cast<Json::ArrayIndex>(draw)].asInt()}};
}

// The wheel has the prizes in the order of their levels, and of their ids within a level.
int stopOf(const Json::Value& prizes, const Json::Value& drawn) {
    const auto place = [](const Json::Value& prize) {
        return std::pair(jsonInt(prize, "level"), jsonInt(prize, "id"));
    };
    return 1 + static_cast<int>(std::count_if(prizes.begin(), prizes.end(),
                                              [&](const Json::Value& prize) { return place(prize) < place(drawn); }));
}

void draw(ServerCall& call, const ActivityRow& row, int times, Json::Value& result) {
    if (times != 1) {
        call.refuse("每次只能抽取一件。");
        return;
    }
    const std::map<int, int> drawn = drawnOf(call.player, row.activity);
    const Json::Value& prizes = row.design["goods"];
    const Json::Value& prize = drawRow(prizes, [&drawn](const Json::Value& candidate) {
        return drawn.contains(jsonInt(candidate, "id")) ? 0 : jsonInt(candidate, "odd");
    });
    giveGoods(call.player, {{jsonInt(prize, "goodID"), jsonInt(prize, "count")}}, result);
    result["id"] = stopOf(prizes, prize);
    result["goodsArr"].append(prize["id"]);
    call.player["activities"][std::to_string(row.activity.id)][kDrawn].append(prize["id"]);
}

const ServesActivity luckyDraws(kLuckyDraw,
                                {.earned = [](const ServerCall&, const ActivityRow& row) { return prizeCount(row); },
                                 .price = nextPrice,
                                 .give = draw});

} // namespace
