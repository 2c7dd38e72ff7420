// The trials: each floor is won once, in order, by the trial's own generals. Whoever first
// wins a last floor is remembered for the whole server.
#include "data/CellText.h"
#include "model/JsonFields.h"
#include "model/TrialData.h"
#include "server/Belongings.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr const char* kTrials = "net_wujin";
constexpr const char* kFloors = "net_wujin_war";
constexpr int kTrialFunction = 9;

std::set<int> floorsOf(int mapId) {
    std::set<int> warIds;
    for (const Json::Value& floor : serverTable(kFloors))
        if (jsonInt(floor, "mapid") == mapId) warIds.insert(jsonInt(floor, "warid"));
    return warIds;
}

// Unless somebody has been there before him.
void noteFirstKill(Json::Value& firstKills, int mapId, const Json::Value& player) {
    const std::set<int> floors = floorsOf(mapId);
    if (floors.empty()) return;
    const int key = firstKillKey(*floors.begin());
    Json::Value& record = firstKills[std::to_string(key)];
    if (!record.isNull()) return;
    record["warID"] = key;
    record["nickname"] = player["nickname"];
    record["vipLV"] = std::to_string(vipLevel(player));
}

// The strongest rival has long been through the first trial; the others are there to be won.
Json::Value& firstKillsOf(World& world) {
    Json::Value& firstKills = world.shared("firstKills");
    const Json::Value* rival = firstKills.empty() ? world.findPlayer(rivalCode(kRivals - 1)) : nullptr;
    if (rival) noteFirstKill(firstKills, jsonInt(serverRow(kTrials, "id", 1), "mapid"), *rival);
    return firstKills;
}

std::string whyFloorIsClosed(ServerCall& call, const War& war) {
    if (!hasOpened(call.player, kTrialFunction)) return "君主等级不足。";
    const std::map<int, int> cleared = jsonIdSet(call.player["firstKillArr"]);
    if (cleared.count(war.id)) return "此层已经通过。";
    return openerOf(war) == 0 || cleared.count(openerOf(war)) ? "" : "请先通过上一层。";
}

std::string whyTeamIsWrong(const Json::Value&, const War& war, const std::vector<int>& team) {
    const Json::Value& trial = serverRow(kTrials, "mapid", jsonInt(*war.row, "mapid"));
    for (const auto& [_, heroId] : CellText::getSeidData(jsonText(trial, "open_hero")))
        if (!std::ranges::count(team, heroId)) return "须由此试炼指定的武将出战。";
    return "";
}

void endFloor(ServerCall& call, const War& war, bool won, Json::Value&) {
    const int mapId = jsonInt(*war.row, "mapid");
    if (won && war.id == *floorsOf(mapId).rbegin()) noteFirstKill(firstKillsOf(call.world), mapId, call.player);
}

const ExtendsWars floorRules(kFloors, {.refusal = whyFloorIsClosed, .onEnd = endFloor, .teamRefusal = whyTeamIsWrong});

const ServesFunction firstKillRecords("getFirstKillRecord", [](ServerCall& call) {
    Json::Value result;
    Json::Value& records = result["fk_arr"] = Json::arrayValue;
    for (const Json::Value& record : firstKillsOf(call.world)) records.append(record);
    return result;
});

} // namespace
