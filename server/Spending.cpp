// What pays for spending a currency in a round: a turntable, and a ranking among the players. Both count the activity's
// "deed". The row's "consume" says how much of which currency has to be spent for a draw; it is not paid.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/Guilds.h"
#include "server/SamplePlayers.h"
#include "server/Treasures.h"

namespace {

constexpr int kListed = 100;

int spentBy(const Json::Value& player, const Activity& activity, long now) {
    const std::string code = jsonText(player, "code");
    if (isRival(code)) return rivalSpending(code, jsonInt(*activity.design, "id"), activity.round, now);
    return deedsDone(player, *activity.design, activity.round);
}

// A row's "consume" only says what must be spent elsewhere.
std::map<int, int> noPrice(const ServerCall&, const ActivityRow&) { return {}; }

// --- the turntable ------------------------------------------------------------------

int drawsEarned(const ServerCall& call, const ActivityRow& row) {
    const std::map<int, int> forOneDraw = goodsOfText(jsonText(row.design, "consume"));
    return spentBy(call.player, row.activity, call.now) / forOneDraw.begin()->second;
}

void draw(ServerCall& call, const ActivityRow& row, int times, Json::Value& result) {
    if (times != 1) {
        call.refuse("每次只能抽取一件。");
        return;
    }
    const Json::Value& prize =
        drawRow(row.design["goods"], [](const Json::Value& candidate) { return jsonInt(candidate, "odd"); });
    result["id"] = prize["id"];
    giveGoods(call.player, {{jsonInt(prize, "goodID"), jsonInt(prize, "count")}}, result);
}

const ServesActivity turntable(ActivityType::spendingWheel,
                               {.earned = drawsEarned,
                                .price = noPrice,
                                .give = draw,
                                .state = [](ServerCall& call, const Activity& activity, Json::Value& result) {
                                    result["useCount"] = spentBy(call.player, activity, call.now);
                                }});

// --- the ranking --------------------------------------------------------------------

struct Spender {
    const Json::Value* player;
    int amount;
};

// Of equal amounts the name decides.
std::vector<Spender> rankSpenders(const ServerCall& call, const Activity& activity) {
    std::vector<Spender> spenders;
    for (const Json::Value* player : call.world.players())
        if (const int amount = spentBy(*player, activity, call.now); amount > 0) spenders.push_back({player, amount});
    std::ranges::sort(spenders, {}, [](const Spender& spender) {
        return std::pair(-spender.amount, jsonText(*spender.player, "nickname"));
    });
    return spenders;
}

void tellRanking(ServerCall& call, const Activity& activity, Json::Value& result) {
    result["useCount"] = spentBy(call.player, activity, call.now);
    result["rank"] = Json::arrayValue;
    for (const Spender& spender : rankSpenders(call, activity)) {
        if (result["rank"].size() == kListed) break;
        Json::Value& entry = result["rank"].append(Json::objectValue);
        entry["rank"] = static_cast<int>(result["rank"].size());
        entry["nickname"] = (*spender.player)["nickname"];
        entry["useCount"] = spender.amount;
        if (const std::string guild = jsonText(guildOf(call.world, *spender.player), "name"); !guild.empty())
            entry["guild"] = guild;
    }
}

std::map<int, int> rewardOf(const ServerCall& call, const ActivityRow& row) {
    if (call.now < row.activity.round.end || spentBy(call.player, row.activity, call.now) == 0) return {};
    const std::vector<Spender> spenders = rankSpenders(call, row.activity);
    const std::string code = jsonText(call.player, "code");
    const auto own =
        std::ranges::find(spenders, code, [](const Spender& spender) { return jsonText(*spender.player, "code"); });
    const int rank = static_cast<int>(own - spenders.begin()) + 1;
    for (const Json::Value& tier : jsonMember(row.design, "rankGoods"))
        if (rank >= tier["rank"][0].asInt() && rank <= tier["rank"][1].asInt())
            return goodsOfText(jsonText(tier, "goods"));
    return {};
}

const ServesActivity ranking(ActivityType::spendingRanking,
                             {.earned = [](const ServerCall& call,
                                           const ActivityRow& row) { return rewardOf(call, row).empty() ? 0 : 1; },
                              .price = noPrice,
                              .give = [](ServerCall& call, const ActivityRow& row, int,
                                         Json::Value& result) { giveGoods(call.player, rewardOf(call, row), result); },
                              .state = tellRanking});

} // namespace
