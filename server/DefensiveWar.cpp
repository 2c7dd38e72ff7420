// The defensive war. The stages of a city are won one after the other within a week. Wounds and the fallen carry
// over from fight to fight until the player resets the city and begins again at its first stage; what he has won
// stays won. A stage's "first_reward" is paid once a week. Its "reward" counts only in the day's sweep of a city, which
// pays the city's "ratio" of it. The battle names its city by three numbers, so the city is taken from the war.
#include "data/CellText.h"
#include "data/SiegeRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/LineUpBattles.h"
#include "server/LineUps.h"
#include "server/MonthStages.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Wounds.h"

namespace {

constexpr const char* kCities = "net_def_name";
constexpr const char* kStages = "net_def_war";
constexpr const char* kHeld = "此城本周已守住。";
constexpr const char* kWounds[] = {"heroHpArr", "heroMpArr", "dealHeroArr"};

// --- cities and their sieges ---------------------------------------------------

std::vector<int> stagesOf(int mapId) {
    std::vector<int> stages;
    for (const Json::Value& stage : serverTable(kStages))
        if (jsonInt(stage, "mapid") == mapId) stages.push_back(jsonInt(stage, "warid"));
    return stages;
}

std::string nameOf(const Json::Value& city) { return std::to_string(jsonInt(city, "mapid")); }

// By the number that requests give it: its place in the table, from 1. Null, and the call is refused, when there is
// none or the lord's level does not reach it.
const Json::Value& openCity(ServerCall& call, int number) {
    const Json::Value& cities = serverTable(kCities);
    const bool isThere = number >= 1 && number <= static_cast<int>(cities.size());
    const Json::Value& city =
        isThere ? cities[static_cast<Json::ArrayIndex>(number - 1)] : Json::Value::nullSingleton();
    if (isThere && jsonInt(call.player, "LV") >= jsonInt(city, "rank")) return city;
    call.refuse(isThere ? "君主等级不足。" : "没有此城。");
    return Json::Value::nullSingleton();
}

// This week's: the stages "won", the "current" one, and the wounds.
Json::Value& siegeOf(Json::Value& player, const Json::Value& city) {
    return player["thisWeek"]["sieges"][nameOf(city)];
}
const Json::Value& siegeOf(const Json::Value& player, const Json::Value& city) {
    return jsonMember(jsonMember(jsonMember(player, "thisWeek"), "sieges"), nameOf(city).c_str());
}

int currentStage(const Json::Value& siege, const Json::Value& city) {
    const std::vector<int> stages = stagesOf(jsonInt(city, "mapid"));
    return jsonInt(siege, "current", stages.empty() ? 0 : stages.front());
}

bool isWon(const Json::Value& siege, int warId) { return jsonIdSet(jsonMember(siege, "won")).count(warId) != 0; }

bool isHeld(const Json::Value& siege, const Json::Value& city) {
    const std::vector<int> stages = stagesOf(jsonInt(city, "mapid"));
    return !stages.empty() && isWon(siege, stages.back());
}

const Json::Value& sweptToday(const Json::Value& player, const Json::Value& city) {
    return jsonMember(jsonMember(jsonMember(player, "today"), "sweptStages"), nameOf(city).c_str());
}

// Under the numbers that the client gives the cities.
void tellSiege(const Json::Value& player, const Json::Value& city, int number, Json::Value& result) {
    const Json::Value& siege = siegeOf(player, city);
    const std::string name = std::to_string(number);
    result["curWarId"][name] = currentStage(siege, city);
    if (const Json::Value& won = jsonMember(siege, "won"); won.isArray()) result["passWarIds"][name] = won;
    if (const Json::Value& swept = sweptToday(player, city); swept.isArray()) result["sweepWarIds"][name] = swept;
    for (const char* member : kWounds)
        if (const Json::Value& carried = jsonMember(siege, member); !carried.isNull()) result[member][name] = carried;
}

const ServesFunction getGuardData("getGuardData", [](ServerCall& call) {
    Json::Value result;
    int number = 0;
    for (const Json::Value& city : serverTable(kCities)) {
        result["ids"].append(++number);
        tellSiege(call.player, city, number, result);
    }
    return result;
});

const ServesFunction resetGuardWarId("resetGuardWarId", [](ServerCall& call) {
    const Json::Value& cities = serverTable(kCities);
    const int mapId = jsonInt(call.fields, "id"); // here the client names the map, or a tab of the month event
    if (mapId <= kMostMonthTabs) return resetMonthDefence(call, mapId);
    const auto city =
        std::ranges::find_if(cities, [mapId](const Json::Value& row) { return jsonInt(row, "mapid") == mapId; });
    if (city == cities.end()) return call.refuse("没有此城。");
    Json::Value& siege = siegeOf(call.player, *city);
    if (isHeld(siege, *city)) return call.refuse(kHeld);
    for (const char* member : kWounds) siege.removeMember(member);
    siege.removeMember("current");
    Json::Value result;
    tellSiege(call.player, *city, static_cast<int>(city - cities.begin()) + 1, result);
    return result;
});

// --- a stage's battle ------------------------------------------------------------

const Json::Value& cityOf(const War& war) { return serverRow(kCities, "mapid", jsonInt(*war.row, "mapid")); }

std::string whyStageIsClosed(ServerCall& call, const War& war) {
    const Json::Value& city = cityOf(war);
    const Json::Value& siege = siegeOf(std::as_const(call.player), city);
    if (call.function != "enterGuardWar") return "请从城池出战。"; // only that start knows the wounds
    if (jsonInt(call.player, "LV") < jsonInt(city, "rank")) return "君主等级不足。";
    if (isHeld(siege, city)) return kHeld;
    if (currentStage(siege, city) != war.id) return "请挑战当前的关卡。";
    return hasGeneralFor(call.player, war) ? "" : "没有达到要求等级的武将。";
}

// The month event has sieges of its own.
const Json::Value& woundsIn(const ServerCall& call, const War& war) {
    const MonthLevel level = MonthLevel::of(war.id);
    return level ? readMonthTab(call, level.kind, level.tab) : siegeOf(std::as_const(call.player), cityOf(war));
}

// Its gift is paid once a week, also when he wins it again after a reset.
void endStage(ServerCall& call, const War& war, bool won, Json::Value& result) {
    const Json::Value& city = cityOf(war);
    Json::Value& siege = siegeOf(call.player, city);
    if (isHeld(siege, city) || currentStage(siege, city) != war.id) return; // the week has ended during the battle
    noteWounds(call, siege);
    if (!won) return;
    if (!isWon(siege, war.id)) {
        siege["won"].append(war.id);
        giveGoods(call.player, goodsOfText(jsonText(*war.row, "first_reward")), result);
    }
    const std::vector<int> stages = stagesOf(jsonInt(city, "mapid"));
    const auto next = std::ranges::find(stages, war.id) + 1;
    if (next != stages.end()) siege["current"] = *next;
}

const ExtendsWars sieges(kStages, {.refusal = whyStageIsClosed, .onEnd = endStage, .paysItself = true});

const ServesFunction enterGuardWar("enterGuardWar", [](ServerCall& call) {
    const bool isOfMonth = MonthLevel::of(jsonInt(call.fields, "warID")).kind == AC_DEFENCE;
    const War war = openWarOf(call, isOfMonth ? kMonthWars : kStages);
    if (!war) return Json::Value();
    const std::vector<int> team = heroIdsOf(call.fields["heros"]);
    if (!mayFight(call.player, team, jsonInt(*war.row, "number_limit"))) return call.refuse("阵容中有无法出战的武将。");
    Json::Value result = beginWar(call, war, team);
    carryWounds(call, woundsIn(call, war), team, result);
    return result;
});

// --- sweeps ------------------------------------------------------------------------

const ServesFunction sweepGuardWars("sweepGuardWars", [](ServerCall& call) {
    const int number = jsonInt(call.fields, "id");
    const Json::Value& city = openCity(call, number);
    if (city.isNull()) return Json::Value();
    if (!sweptToday(call.player, city).empty()) return call.refuse("此城今日已扫荡。");
    const std::map<int, int> wanted = jsonIdSet(jsonMember(call.fields, "warIDs"));
    std::vector<GroupMap> rewards;
    Json::Value& swept = call.player["today"]["sweptStages"][nameOf(city)] = Json::arrayValue;
    for (const auto& [warId, _] : wanted) {
        if (!isWon(siegeOf(std::as_const(call.player), city), warId)) return call.refuse("只能扫荡已通关的关卡。");
        rewards.push_back(CellText::getMapJsonData(jsonText(serverRow(kStages, "warid", warId), "reward")));
        swept.append(warId);
    }
    if (rewards.empty()) return call.refuse("没有可以扫荡的关卡。");
    std::map<int, int> goods;
    for (const SweptGoods& one : sweepOfCity(rewards, jsonInt(city, "ratio"))) goods[one.goodsId] = one.count;
    Json::Value result;
    giveGoods(call.player, goods, result);
    result["sweepWarIds"][std::to_string(number)] = swept;
    return result;
});

// --- the rankings --------------------------------------------------------------------

constexpr size_t kListedRanks = 50;
constexpr int kNotRanked = 99999;
constexpr int kRivalLevels = 90; // from one who has just begun to one who holds the city

// Rivals always stand where their level lets them.
int stagesWon(const Json::Value& player, const Json::Value& city, long week) {
    if (!isRival(jsonText(player, "code")))
        return jsonLong(player, "resetWeek") == week ? static_cast<int>(jsonMember(siegeOf(player, city), "won").size())
                                                     : 0;
    const int beyond = jsonInt(player, "LV") - jsonInt(city, "rank");
    const int stages = static_cast<int>(stagesOf(jsonInt(city, "mapid")).size());
    return beyond < 0 ? 0 : std::min(1 + beyond * stages / kRivalLevels, stages);
}

const ServesFunction getGuardRank("getGuardRank", [](ServerCall& call) {
    const Json::Value& cities = serverTable(kCities);
    const int number = jsonInt(call.fields, "id");
    if (number < 1 || number > static_cast<int>(cities.size())) return call.refuse("没有此城。");
    const Json::Value& city = cities[static_cast<Json::ArrayIndex>(number - 1)];

    // Of those who have won as many stages, the lower level ranks first.
    std::multimap<std::pair<int, int>, const Json::Value*> ranking;
    for (const Json::Value* player : call.world.players())
        if (const int won = stagesWon(*player, city, weekOf(call.now)); won > 0)
            ranking.emplace(std::pair{-won, jsonInt(*player, "LV")}, player);

    Json::Value result;
    result["rankData"] = Json::arrayValue;
    result["myRank"] = kNotRanked;
    result["myVerb"] = stagesWon(call.player, city, weekOf(call.now));
    int rank = 0;
    for (const auto& [order, player] : ranking) {
        if ((*player)["code"] == call.player["code"]) result["myRank"] = rank + 1;
        if (static_cast<size_t>(++rank) > kListedRanks) continue;
        Json::Value& row = result["rankData"].append(Json::objectValue);
        row["name"] = (*player)["nickname"];
        row["rank"] = rank;
        row["verb"] = -order.first;
        row["IDCard"] = (*player)["IDCard"];
        row["serverID"] = std::to_string(jsonInt(*player, "originServerID"));
    }
    return result;
});

} // namespace
