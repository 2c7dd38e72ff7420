#include "server/Treasures.h"

#include <mutex>
#include <random>

#include "core/Fmt.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Equipment.h"
#include "server/Secrets.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr size_t kIdBytes = 8;
constexpr int kHighestPeak = 5;

std::mutex luckGuard;
std::vector<int> fixedRolls;

// With the last item that is worn there goes what has been taken off, or they would stand there without any.
void forgetInLineUp(Json::Value& lineUp, const std::string& id) {
    Json::Value wearer;
    for (Json::Value& slot : lineUp) slot.removeMember(id, &wearer);
    if (wearer.asInt() > 0 && !isAnythingWorn(lineUp))
        for (Json::Value& slot : lineUp) slot.clear();
}

void forgetInPlans(Json::Value& player, const std::string& id) {
    if (player.isMember("lineUpGoods"))
        for (Json::Value& lineUp : player["lineUpGoods"]) forgetInLineUp(lineUp, id);
    if (player.isMember("quickGoods"))
        for (Json::Value& plans : player["quickGoods"])
            for (Json::Value& plan : plans)
                for (Json::Value& slot : plan)
                    if (jsonText(slot, "id") == id) slot["id"] = Json::Value();
}

} // namespace

// --- finding --------------------------------------------------------------------

Json::Value* findTreasure(Json::Value& player, const std::string& id) {
    for (Json::Value& item : player["goods"])
        if (!id.empty() && jsonText(item, "id") == id)
            return jsonInt(treasureDesign(item), "shizhuang") > 0 ? nullptr : &item;
    return nullptr;
}

std::vector<Json::Value> findTreasures(Json::Value& player, const Json::Value& ids) {
    std::vector<Json::Value> found;
    std::set<std::string> named;
    for (const Json::Value& id : ids) {
        const Json::Value* treasure = id.isString() ? findTreasure(player, id.asString()) : nullptr;
        if (!treasure || !named.insert(id.asString()).second) return {};
        found.push_back(*treasure);
    }
    return found;
}

const Json::Value& treasureDesign(const Json::Value& treasure) {
    return serverRow("dic_item", "good_id", jsonInt(treasure, "goodID"));
}

int shownStar(const Json::Value& design) {
    const int peak = jsonInt(design, "dianfeng");
    if (jsonInt(design, "lingwei")) return 9;
    if (peak == kHighestPeak) return 8;
    return peak ? peak + 2 : jsonInt(design, "star");
}

const Json::Value& starRules(const Json::Value& treasure) {
    return serverRow("dic_star_level", "star", shownStar(treasureDesign(treasure)));
}

bool isBroken(const Json::Value& treasure) { return jsonInt(treasure, "tatter") == 1; }

int treasureLevel(const Json::Value& treasure) { return jsonInt(jsonMember(treasure, "goodExpLv"), "lv"); }

int highestTreasureLevel(const Json::Value& treasure) {
    const std::string steps = jsonText(starRules(treasure), "exp_list");
    return 1 + static_cast<int>(std::count(steps.begin(), steps.end(), ','));
}

// --- changing -------------------------------------------------------------------

void removeTreasure(Json::Value& player, std::string id) {
    Json::Value& goods = player["goods"];
    for (Json::ArrayIndex i = 0; i < goods.size(); ++i) {
        if (jsonText(goods[i], "id") != id) continue;
        Json::Value removed;
        goods.removeIndex(i, &removed);
        return forgetInPlans(player, id);
    }
}

Json::Value& addTreasure(Json::Value& player, Json::Value treasure, Json::Value& result) {
    treasure["id"] = randomHex(kIdBytes);
    treasure["count"] = 1;
    treasure.removeMember("heroID");
    result["goods"].append(describeTreasure(treasure));
    return player["goods"].append(treasure);
}

Json::Value describeTreasure(const Json::Value& treasure) {
    Json::Value told = treasure;
    told["CE"] = itemPower(treasure);
    return told;
}

// --- paying ---------------------------------------------------------------------

bool applyTicket(Cost& cost, const char* table, int ticketId) {
    if (ticketId == 0) return true;
    const Json::Value& ticket = serverRow(table, "good_id", ticketId);
    if (ticket.isNull()) return false;
    if (cost[kSilver] < 1) return true; // nothing to pay: he keeps it
    cost[kSilver] = std::max(0, cost[kSilver] - jsonInt(ticket, "reduce"));
    ++cost[ticketId];
    return true;
}

bool pay(ServerCall& call, Cost cost, Json::Value& result, const std::set<int>& untold) {
    cost.insert({{kGold, 0}, {kSilver, 0}});
    if (payGoods(call.player, cost, result, untold)) return true;
    const Json::Value& lacking = serverRow("dic_item", "good_id", *firstLacking(call.player, cost));
    call.refuse(Fmt("%s不足。", jsonText(lacking, "name")));
    return false;
}

// --- luck -----------------------------------------------------------------------

int rollBelow(int bound) {
    static std::mt19937 dice{std::random_device{}()};
    const std::lock_guard lock(luckGuard);
    if (bound < 1) return 0;
    if (fixedRolls.empty()) return std::uniform_int_distribution(0, bound - 1)(dice);
    const int roll = fixedRolls.front();
    fixedRolls.erase(fixedRolls.begin());
    return roll % bound;
}

const Json::Value& drawRow(const Json::Value& rows, const std::function<int(const Json::Value&)>& weightOf) {
    int total = 0;
    for (const Json::Value& row : rows) total += weightOf(row);
    if (total <= 0) return Json::Value::nullSingleton();
    int roll = rollBelow(total);
    return *std::find_if(rows.begin(), rows.end(), [&](const Json::Value& row) { return (roll -= weightOf(row)) < 0; });
}

void fixRolls(std::vector<int> rolls) {
    const std::lock_guard lock(luckGuard);
    fixedRolls = std::move(rolls);
}
