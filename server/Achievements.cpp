#include "server/Achievements.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr int kMostFeats = 10000; // of a kind in one battle

const Json::Value& recordOf(const Json::Value& player, int type) {
    return jsonMember(jsonMember(player, "achievement"), std::to_string(type).c_str());
}

// What was reached once stays reached.
void reach(Json::Value& player, int type, int count) {
    if (count > achievementProgress(player, type)) player["achievement"][std::to_string(type)]["num"] = count;
}

// Null when all are claimed.
const Json::Value* nextStep(const Json::Value& player, int type) {
    const int claimed = jsonInt(recordOf(player, type), "Receive");
    const Json::Value* next = nullptr;
    for (const Json::Value& step : serverTable("net_achievement")) {
        const int id = jsonInt(step, "id");
        if (jsonInt(step, "type") == type && id > claimed && (!next || id < jsonInt(*next, "id"))) next = &step;
    }
    return next;
}

const ServesFunction getAchievementAward("getAchievementAward", [](ServerCall& call) {
    const int type = jsonInt(call.fields, "type");
    const Json::Value* step = nextStep(call.player, type);
    if (!step) return call.refuse("没有可以领取的奖励。");
    if (achievementProgress(call.player, type) < jsonInt(*step, "num")) return call.refuse("成就尚未达成。");
    std::map<int, int> goods = goodsOfText(jsonText(*step, "reward"));
    if (!openChoiceChests(goods, chestChoicesOf(call.fields))) return call.refuse("所选物品有误。");
    call.player["achievement"][std::to_string(type)]["Receive"] = jsonInt(*step, "id");
    Json::Value result;
    result["goods"] = Json::arrayValue;
    giveGoods(call.player, goods, result);
    return result;
});

} // namespace

bool isBattleFeat(int type) { return (type >= 2 && type <= 13) || (type >= 52 && type <= 57); }

int achievementProgress(const Json::Value& player, int type) {
    return type == kVipLevelReached ? vipLevel(player) : jsonCount(recordOf(player, type), "num");
}

void countAchievement(Json::Value& player, int type, int count) {
    reach(player, type, achievementProgress(player, type) + count);
}

void countFeats(Json::Value& player, const Json::Value& feats) {
    for (const auto& [type, count] : jsonIds(feats))
        if (isBattleFeat(type)) countAchievement(player, type, std::clamp(count, 0, kMostFeats));
}

void noteGrowth(Json::Value& player, long now) {
    reach(player, kStagesWon, static_cast<int>(jsonMember(player, "playOnlyObj").size()));
    reach(player, kLordLevelReached, jsonInt(player, "LV"));
    reach(player, kGeneralsOwned, static_cast<int>(jsonMember(player, "heroes").size()));
    int strongest = 0;
    for (const Json::Value& item : jsonMember(player, "goods"))
        strongest = std::max(strongest, jsonInt(item, "goodSTlv"));
    reach(player, kStrongestTreasure, strongest);
    if (dayOf(now) == jsonLong(player, "lastDayPlayed")) return;
    player["lastDayPlayed"] = Json::Int64(dayOf(now));
    countAchievement(player, kDaysPlayed, 1);
}
