// The event war for stars. Its stages stand in two lines, normal and elite; the stars of a line open the line's
// chests. More chests lie on the battlefield, and each of those is opened once a round.
#include "data/CellText.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/EventWars.h"
#include "server/ServerTables.h"
#include "server/StarTrack.h"

namespace {

constexpr const char* kStages = "dic_activity_war"; // those with a "line"
constexpr const char* kStarChests = "server_starChests";
enum Line { kNormal = 1, kElite };
constexpr int kFirstChestTable = 9998; // that of the normal stages

int lineOf(const War& war) { return jsonInt(*war.row, "line"); }
bool isStarStage(const War& war) { return lineOf(war) != 0; }

std::vector<War> stagesOf(int line) {
    std::vector<War> stages;
    for (const Json::Value& row : serverTable(kStages))
        if (jsonInt(row, "line") == line) stages.push_back({jsonInt(row, "warid"), kStages, &row});
    return stages;
}

std::string whyStageIsClosed(ServerCall& call, const War& war) {
    if (!hasOpened(call.player, CityFunction::eventWars)) return "君主等级不足。";
    const Json::Value& progress = eventProgress(call, kStarBoxEvent);
    const auto isWon = [&progress](const War& stage) { return isStageWon(progress, stage.id); };
    if (lineOf(war) == kElite && !std::ranges::all_of(stagesOf(kNormal), isWon)) return "请先通关所有普通关卡。";
    return openerOf(war) == 0 || isStageWon(progress, openerOf(war)) ? "" : "请先通关前置关卡。";
}

// --- the chests on the battlefield --------------------------------------------------

// By their numbers; without those that the player has opened in this round.
std::map<int, std::map<int, int>> chestsOf(const War& war, const Json::Value& progress) {
    std::map<int, std::map<int, int>> chests;
    const Json::Value& opened = jsonMember(jsonMember(progress, "chests"), std::to_string(war.id).c_str());
    for (const auto& [_, chest] : CellText::getMapJsonData(jsonText(*war.row, "goodpos")))
        if (!jsonIdSet(opened).count(chest[0])) chests[chest[0]][chest[1]] = chest[2];
    return chests;
}

void layOutChests(ServerCall& call, const War& war, Json::Value& result) {
    result["box"] = Json::objectValue;
    for (const auto& [chest, goods] : chestsOf(war, eventProgress(call, kStarBoxEvent)))
        result["box"][std::to_string(chest)] = goodsRecords(goods);
}

void openChests(ServerCall& call, Json::Value& progress, const War& war, Json::Value& result) {
    const std::map<int, std::map<int, int>> chests = chestsOf(war, progress);
    for (const auto& [chest, _] : jsonIdSet(jsonMember(call.fields, "box"))) {
        if (!chests.count(chest)) continue;
        giveGoods(call.player, chests.at(chest), result);
        progress["chests"][std::to_string(war.id)].append(chest);
    }
}

// A fight that outlasts its round may end where its stage is closed again.
void endStage(ServerCall& call, const War& war, bool won, Json::Value& result) {
    if (!won || !whyStageIsClosed(call, war).empty()) return;
    Json::Value& progress = eventProgress(call, kStarBoxEvent);
    bookStage(call, progress, war, jsonInt(call.fields, "star"), result);
    openChests(call, progress, war, result);
}

const ExtendsWars stages(kStages, {.holds = isStarStage,
                                   .refusal = whyStageIsClosed,
                                   .onStart = layOutChests,
                                   .onEnd = endStage,
                                   .paysItself = true});

// --- the chests for stars -------------------------------------------------------------

Json::Value claimsOf(const Json::Value& progress) { return progress.get("claimed", Json::objectValue); }

Json::Value chestTable(int number) {
    Json::Value table;
    for (const Json::Value& chest : serverTable(kStarChests)) {
        if (jsonInt(chest, "table") != number) continue;
        for (Json::Value& goods : goodsRecords(goodsOfText(jsonText(chest, "goods")))) {
            goods["star"] = chest["star"];
            table["goods"].append(goods);
        }
    }
    return table;
}

void describe(ServerCall& call, Json::Value& event) {
    const Json::Value& progress = eventProgress(call, kStarBoxEvent);
    event["war_star"] = progress.get("stars", Json::objectValue);
    event["reward_star"] = claimsOf(progress);
    event["war_box"] = progress.get("chests", Json::objectValue);
    for (const int line : {kNormal, kElite}) {
        const int table = kFirstChestTable + line - kNormal;
        event["goods"][std::to_string(table)] = chestTable(table);
        for (const War& stage : stagesOf(line)) event["goods"][std::to_string(stage.id)] = describeStage(stage, line);
    }
}

const ServesEventWar event({.aid = kStarBoxEvent, .kind = 2, .title = "摘星夺宝", .describe = describe});

int starsOf(const Json::Value& progress, int line) {
    int stars = 0;
    for (const War& stage : stagesOf(line))
        stars += jsonInt(jsonMember(progress, "stars"), std::to_string(stage.id).c_str());
    return stars;
}

const ServesFunction claim("getActivitiesReward", [](ServerCall& call) {
    if (call.fields.isMember("type")) return claimTrackLevel(call);
    const int number = jsonInt(call.fields, "warID"), star = jsonInt(call.fields, "star");
    const Json::Value& chests = serverTable(kStarChests);
    const auto chest = std::find_if(chests.begin(), chests.end(), [&](const Json::Value& row) {
        return jsonInt(row, "table") == number && jsonInt(row, "star") == star;
    });
    if (jsonInt(call.fields, "aid") != kStarBoxEvent || chest == chests.end()) return call.refuse("没有此宝箱。");
    Json::Value& progress = eventProgress(call, kStarBoxEvent);
    if (starsOf(progress, number - kFirstChestTable + kNormal) < star) return call.refuse("星数不足。");
    Json::Value& claimed = progress["claimed"][std::to_string(number)];
    if (jsonIdSet(claimed).count(star)) return call.refuse("此宝箱已经领取。");
    claimed.append(star);
    Json::Value result;
    giveGoods(call.player, goodsOfText(jsonText(*chest, "goods")), result);
    result["reward_star"] = claimsOf(progress);
    return result;
});

} // namespace
