// The battle tower: each floor is held by a player of its level, and wounds last until the week ends.
// The expedition's rounds are told with it. The tower's screen learns only from "getMyNounInfo" where the player
// stands.
#include "data/BattleTowerRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/LineUpBattles.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"
#include "server/Wounds.h"

namespace {

constexpr const char* kFloors = "dic_zhumota"; // its "warid" is the floor's number
constexpr int kWeeklyResets = 3;
constexpr int kFirstDefenders = 2;
constexpr int kLastDayOfFirstRound = 3;
constexpr const char* kCleared = "本周已登顶重楼。";

int floorCount() { return static_cast<int>(serverTable(kFloors).size()); }
int floorsWon(const Json::Value& tower) { return jsonInt(tower, "won"); }
bool isCleared(const Json::Value& tower) { return floorsWon(tower) >= floorCount(); }
int warIdOf(const Json::Value& tower) { return kBattleTowerBase + std::min(floorsWon(tower) + 1, floorCount()); }
bool isFloor(const War& war) { return !serverRow(kFloors, "warid", war.id - kBattleTowerBase).isNull(); }

// This week's climb.
Json::Value& towerOf(ServerCall& call) {
    Json::Value& tower = call.player["battleTower"];
    const long week = weekOf(call.now), climbed = jsonLong(tower, "week");
    if (climbed == week) return tower;
    const int lastWeek = climbed == week - 1 ? floorsWon(tower) : 0;
    tower = Json::objectValue;
    tower["week"] = Json::Int64(week);
    tower["lastWeek"] = lastWeek;
    return tower;
}

// He stays the same until the floor is won or he is passed over. Null when nobody is left.
const Json::Value* holderOf(ServerCall& call, Json::Value& tower) {
    if (tower.isMember("holder"))
        if (const Json::Value* kept = call.world.findPlayer(jsonText(tower, "holder"))) return kept;
    std::vector<const Json::Value*> others = call.world.players();
    const Json::Value& passedOver = jsonMember(tower, "passedOver");
    std::erase_if(others, [&](const Json::Value* one) { return passedOver.isMember(jsonText(*one, "code")); });
    const int level = jsonInt(serverRow("net_map_war", "warid", warIdOf(tower)), "levels");
    const Json::Value* holder = opponentOfLevel(call.player, others, level);
    if (holder) tower["holder"] = (*holder)["code"];
    return holder;
}

// Whoever comes to the lowest floors has three generals and no treasures, so their holders field fewer.
Json::Value defendersOf(const Json::Value& holder, const Json::Value& tower) {
    LineUp defence = defenceOf(holder, "arena");
    defence.heroIds.resize(std::min<size_t>(defence.heroIds.size(), kFirstDefenders + floorsWon(tower)));
    return describeSide(holder, defence, "");
}

Json::Value describeTower(ServerCall& call, Json::Value result = {}) {
    Json::Value& tower = towerOf(call);
    result["curWarID"] = warIdOf(tower);
    result["preWeekWarID"] = kBattleTowerBase + jsonInt(tower, "lastWeek");
    result["weekResetCount"] = kWeeklyResets - jsonInt(tower, "resets");
    result["isPass"] = isCleared(tower) ? 1 : 0;
    result["dealHeroObj"] = tower.get("dealHeroArr", Json::arrayValue);
    result["formationLvObj"] = call.player.get("formationLv", Json::objectValue);
    const Json::Value* holder = holderOf(call, tower);
    if (!holder) return result;
    const Json::Value side = defendersOf(*holder, tower);
    result["id"] = side["code"];
    result["name"] = side["nickname"];
    result["lv"] = (*holder)["LV"];
    result["formationId"] = side["type"];
    result["formationLv"] = side["lv"];
    result["CE"] = side["CE"];
    result["heros"] = side["pos"];
    result["enemyHeroGoodArr"] = side["goods"];
    return result;
}

// Pays the floors up to that one, and leaves him before the next.
void climbTo(ServerCall& call, Json::Value& tower, int floor, Json::Value& result) {
    std::map<int, int> goods;
    for (int next = floorsWon(tower) + 1; next <= floor; ++next)
        for (const auto& [goodsId, count] : goodsOfText(jsonText(serverRow(kFloors, "warid", next), "reward")))
            goods[goodsId] += withTowerBonus(goodsId, count, vipLevel(call.player));
    tower["won"] = floor;
    for (const char* member : {"holder", "passedOver"}) tower.removeMember(member);
    giveGoods(call.player, goods, result);
}

const ServesFunction getMyNounInfo("getMyNounInfo", [](ServerCall& call) {
    Json::Value result = describeTower(call);
    result["curRound"] = weekdayOf(call.now) <= kLastDayOfFirstRound ? 1 : 2;
    carryWounds(call, towerOf(call), {}, result);
    return result;
});

const ServesFunction nounResetEnemy("nounResetEnemy", [](ServerCall& call) {
    Json::Value& tower = towerOf(call);
    if (isCleared(tower)) return call.refuse(kCleared);
    if (jsonInt(tower, "resets") >= kWeeklyResets) return call.refuse("本周的重置次数已用完。");
    countUp(tower, "resets");
    if (const Json::Value* holder = holderOf(call, tower)) tower["passedOver"][jsonText(*holder, "code")] = true;
    tower.removeMember("holder");
    return holderOf(call, tower) ? describeTower(call) : call.refuse(kNoOpponent);
});

const ServesFunction nounSweepWar("nounSweepWar", [](ServerCall& call) {
    Json::Value& tower = towerOf(call);
    const int floor = jsonInt(tower, "lastWeek") - kUnsweptFloors;
    if (floor <= floorsWon(tower)) return call.refuse("没有可以讨伐的楼层。");
    Json::Value result;
    climbTo(call, tower, floor, result);
    return describeTower(call, result);
});

// --- a floor's battle ---------------------------------------------------------

std::string whyFloorIsClosed(ServerCall& call, const War& war) {
    if (!isFloor(war)) return "";
    const Json::Value& tower = towerOf(call);
    if (isCleared(tower)) return kCleared;
    return war.id == warIdOf(tower) ? "" : "请挑战当前所在的一层。";
}

void endFloor(ServerCall& call, const War& war, bool won, Json::Value& result) {
    if (!isFloor(war) || !whyFloorIsClosed(call, war).empty()) return;
    Json::Value& tower = towerOf(call);
    noteWounds(call, tower);
    if (won) climbTo(call, tower, floorsWon(tower) + 1, result);
}

const ExtendsWars floors("net_map_war", {.refusal = whyFloorIsClosed, .onEnd = endFloor});

const ServesFunction nounBattleEnter("nounBattleEnter", [](ServerCall& call) {
    const std::optional<LineUp> lineUp = readLineUp(call, "heros", "formationId");
    const War war = lineUp ? openWarOf(call, "net_map_war") : War();
    if (!war) return Json::Value();
    Json::Value& tower = towerOf(call);
    const Json::Value* holder = isFloor(war) ? holderOf(call, tower) : nullptr;
    if (!holder) return call.refuse(kNoOpponent);

    Json::Value result = beginWar(call, war, lineUp->heroIds);
    if (!carryWounds(call, tower, lineUp->heroIds, result)) return Json::Value();
    result["warID"] = war.id;
    listSide(describeSide(call.player, *lineUp, ""), "fighter", result);
    listSide(defendersOf(*holder, tower), "def", result);
    return result;
});

} // namespace
