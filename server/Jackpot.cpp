// The jackpot: a pool of prizes, each of which is drawn once and as likely as any other that is left. Its row has the
// "bigPrize"s, the "normalGoods", and how many pools there are in a round.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Offers.h"
#include "server/Treasures.h"

namespace {

constexpr int kStone = 5189, kLimitedStone = 5199;
// What "pushTimes" may say. 99 is a mark and not a number of draws: the handler puts the number of
// prizes left in its place.
constexpr int kOneDraw = 1, kFiveDraws = 5, kAllThatIsLeft = 99;

const Json::Value& designOf(const Activity& activity) { return (*activity.design)["rows"][0]; }

struct Pool {
    // Goods id and count of each prize not yet taken, so the size is the number of draws that the
    // pool still has.
    std::map<int, std::pair<int, int>> left; // by the prize's id, from 1 on
    int bigLeft = 0;
};

// The big prizes have the first ids.
Pool poolOf(const Activity& activity, const Json::Value& progress) {
    const std::map<int, int> taken = jsonIdSet(jsonMember(progress, "taken"));
    Pool pool;
    int id = 0;
    for (const char* kind : {"bigPrize", "normalGoods"})
        for (const Json::Value& prize : designOf(activity)[kind]) {
            // The id moves on for taken prizes too, so a prize keeps its number whatever is drawn:
            // after two big prizes the normal goods start at 3. tellPool has to count the same
            // way, or the client would see the wrong prizes as received.
            if (taken.contains(++id)) continue;
            pool.left[id] = {jsonInt(prize, "goodID"), jsonInt(prize, "count")};
            if (kind == std::string("bigPrize")) ++pool.bigLeft;
        }
    return pool;
}

int poolsToCome(const Activity& activity, const Json::Value& progress) {
    // With 3 pools and none emptied, 2 are to come; once two are emptied it is 0, and the present
    // pool is the last.
    return jsonInt(designOf(activity), "pools") - 1 - jsonInt(progress, "emptied");
}

void tellPool(const Activity& activity, const Json::Value& progress, Json::Value& result) {
    const std::map<int, int> taken = jsonIdSet(jsonMember(progress, "taken"));
    result["round"] = poolsToCome(activity, progress);
    int id = 0;
    for (const char* kind : {"bigPrize", "normalGoods"})
        for (Json::Value prize : designOf(activity)[kind]) {
            prize["id"] = ++id;
            prize["isReceive"] = taken.contains(id);
            result[kind].append(prize);
        }
}

Json::Value describe(const ServerCall& call, const Activity& activity) {
    Json::Value told;
    told["titleSTR"] = (*activity.design)["title"];
    told["endDate"] = Json::Int64(activity.round.end * 1000);
    told["consume"] = designOf(activity)["stones"];
    told["limitConsume"] = designOf(activity)["limitedStones"];
    tellPool(activity, progressOf(call, activity), told);
    return told;
}

int hasFreePrizes(const ServerCall& call, const ActivityRow& row) {
    const Pool pool = poolOf(row.activity, progressOf(call, row.activity));
    // The same condition under which refusalOf lets the rest be taken for free.
    return pool.bigLeft == 0 && !pool.left.empty() ? 1 : 0;
}

const ServesActivity jackpot(ActivityType::jackpot, {.earned = hasFreePrizes,
                                                     .hasOwnFunctions = true,
                                                     .ownEntry = {ActivityType::jackpot, "turntableActive", describe}});

// Wholly in limited stones when there are enough.
std::map<int, int> priceOf(const ServerCall& call, const Json::Value& design, int draws) {
    const int limited = jsonInt(design, "limitedStones") * draws;
    // The two stones are not mixed: if five draws cost 50 limited stones, a player with 49 pays
    // the whole price in the others.
    if (countOf(call.player, kLimitedStone) >= limited) return {{kLimitedStone, limited}};
    return {{kStone, jsonInt(design, "stones") * draws}};
}

// Answers the goods.
std::map<int, int> takePrizes(Pool& pool, int count, Json::Value& taken) {
    std::map<int, int> goods;
    for (int draw = 0; draw < count; ++draw) {
        // Needs a count no greater than the pool's size, which refusalOf ensures for paid draws.
        // Erasing the prize below keeps it from coming twice, and the next roll is over the
        // smaller pool.
        const auto prize = std::next(pool.left.begin(), rollBelow(static_cast<int>(pool.left.size())));
        taken.append(prize->first);
        goods[prize->second.first] += prize->second.second;
        pool.left.erase(prize);
    }
    return goods;
}

// Why not; empty when he may.
std::string refusalOf(const Pool& pool, int draws) {
    if (draws != kOneDraw && draws != kFiveDraws && draws != kAllThatIsLeft) return "抽奖次数有误。";
    if (pool.left.empty()) return "奖池已空。";
    // Free and paid draws exclude each other: the rest is free only when no big prize is left, and
    // from then on it can't be bought.
    if (draws == kAllThatIsLeft) return pool.bigLeft > 0 ? "尚有大奖未抽出。" : "";
    if (pool.bigLeft == 0) return "大奖已全部抽出，其余奖励可一次领取。";
    return draws > static_cast<int>(pool.left.size()) ? "奖池中的奖励不足。" : "";
}

const ServesFunction draw("preasureRandomGet", [](ServerCall& call) {
    const Activity activity = runningOfType(call, ActivityType::jackpot);
    if (!activity) return call.refuse(kOfferIsOver);
    Json::Value& progress = progressOf(call, activity);
    Pool pool = poolOf(activity, progress);
    const int draws = jsonInt(call.fields, "pushTimes");
    if (const std::string refusal = refusalOf(pool, draws); !refusal.empty()) return call.refuse(refusal);
    const bool isFree = draws == kAllThatIsLeft;
    Json::Value result;
    if (!isFree && !payGoods(call.player, priceOf(call, designOf(activity), draws), result))
        return call.refuse("祈愿石不足。");
    const int count = isFree ? static_cast<int>(pool.left.size()) : draws;
    giveGoods(call.player, takePrizes(pool, count, progress["taken"]), result);
    // The pool was just shrunk by takePrizes. If it is empty and not the last, a new one starts
    // with "taken" cleared, so that all ids are open again. The last one keeps its full list, and
    // later requests are told that it is empty.
    if (pool.left.empty() && poolsToCome(activity, progress) > 0) {
        countUp(progress, "emptied");
        progress["taken"] = Json::arrayValue;
    }
    // Comes after the refill, so that the client sees the new pool and its round.
    tellPool(activity, progress, result);
    return result;
});

} // namespace
