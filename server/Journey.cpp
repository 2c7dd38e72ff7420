// The thousand-mile journey. Its stages are won in their order, each once a week, and their
// rewards wait in a chest; the first collection fixes the week's difficulty. A victory itself pays only the gift of
// the first one. A general has twelve victories a week in each difficulty, the two hardest counting as one.
#include "server/Journey.h"

#include "data/JourneyRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerTables.h"
#include "server/Sweeps.h"
#include "server/Wars.h"

namespace {

constexpr const char* kWeekRecord = "weekPlayNumObj";
constexpr int kJourneyFeature = 3;

const Json::Value& weekOfPlayer(const Json::Value& player) { return jsonMember(player, kWeekRecord); }

bool isWonThisWeek(const Json::Value& player, int warId) {
    return weekOfPlayer(player).isMember(std::to_string(warId));
}

void markWon(Json::Value& player, int warId) { player[kWeekRecord][std::to_string(warId)]["num"] = 1; }

int groupOf(int warId) { return journeyGroupOf(journeyDifficultyOf(warId)); }

std::vector<War> stagesOf(int mapId) {
    std::vector<War> stages;
    for (const Json::Value& row : serverTable(kJourneyStages))
        if (jsonInt(row, "mapid") == mapId) stages.push_back({jsonInt(row, "warid"), kJourneyStages, &row});
    return stages;
}

// A plan does not bind him: until he collects, he may ride every map that he has opened.
std::string whyMapIsClosed(const Json::Value& player, int mapId) {
    if (stagesOf(mapId).empty()) return "没有此难度。";
    if (!hasOpened(player, kJourneyFeature)) return "君主等级不足。";
    const std::map<int, int> cleared = jsonIdSet(player["firstKillArr"]);
    for (const War& stage : stagesOf(mapId - 1))
        if (!cleared.count(stage.id)) return "请先通关上一难度。";
    const int fixed = jsonInt(weekOfPlayer(player), "expeditionType");
    return fixed != 0 && fixed != mapId ? "本周的难度已锁定。" : "";
}

// --- battles ------------------------------------------------------------------

std::string whyStageIsClosed(ServerCall& call, const War& war) {
    if (std::string refusal = whyMapIsClosed(call.player, jsonInt(*war.row, "mapid")); !refusal.empty()) return refusal;
    if (isWonThisWeek(call.player, war.id)) return "本周已攻克此关。";
    const int before = std::atoi(jsonText(*war.row, "condition_war").c_str());
    return before == 0 || isWonThisWeek(call.player, before) ? "" : "请先通关前置关卡。";
}

// Where the week's record counts the generals' entries for such a war.
std::string entriesName(const War& war) { return std::to_string(kFirstJourneyMap + groupOf(war.id)); }

std::string whyTeamIsUnfit(const Json::Value& player, const War& war, const std::vector<int>& team) {
    const Json::Value& entries = jsonMember(weekOfPlayer(player), entriesName(war).c_str());
    for (const int heroId : team) {
        const std::string name = jsonText(serverRow("dic_hero", "hid", heroId), "name");
        const Json::Value* general = findGeneral(player, heroId);
        if (!general || jsonInt(*general, "lv") < jsonInt(*war.row, "allow_lv")) return name + "的等级不足。";
        if (jsonInt(entries, std::to_string(heroId).c_str()) >= kJourneyEntries) return name + "本周的出战次数已用完。";
    }
    return "";
}

void countVictory(ServerCall& call, const FoughtWar& fought) {
    // The week may have ended during the battle. Collecting for a later city would forfeit those before it.
    if (!whyStageIsClosed(call, fought.war).empty()) return;
    markWon(call.player, fought.war.id);
    Json::Value& entries = call.player[kWeekRecord][entriesName(fought.war)];
    for (const int heroId : fought.team) {
        const std::string name = std::to_string(heroId);
        countUp(entries, name);
    }
}

const ExtendsWars journey(kJourneyStages,
                          {.refusal = whyStageIsClosed,
                           .onStart = [](ServerCall& call, const War&,
                                         Json::Value& result) { result["expendition"] = journeyBosses(call.now); },
                           .teamRefusal = whyTeamIsUnfit,
                           .onVictory = countVictory,
                           .paysLater = true});

// --- the screen ---------------------------------------------------------------

const ServesFunction enter("getCurNounTypeData", [](ServerCall& call) {
    Json::Value result;
    result["preWeekPlayArr"] = call.player["preWeekPlayArr"];
    return result;
});

const ServesFunction plan("setPlanExpeditionType", [](ServerCall& call) {
    const int mapId = jsonInt(call.fields, "type");
    if (const std::string refusal = whyMapIsClosed(call.player, mapId); !refusal.empty()) return call.refuse(refusal);
    Json::Value result;
    result["expeditionTypePlan"] = call.player[kWeekRecord]["expeditionTypePlan"] = mapId;
    return result;
});

const ServesFunction collect("getExpeditionReceive", [](ServerCall& call) {
    const int mapId = jsonInt(call.fields, "type");
    if (const std::string refusal = whyMapIsClosed(call.player, mapId); !refusal.empty()) return call.refuse(refusal);
    const int collected = jsonInt(weekOfPlayer(call.player), "receiveGoods");
    int last = collected;
    std::map<int, int> goods;
    for (const War& stage : stagesOf(mapId)) {
        if (stage.id <= collected || !isWonThisWeek(call.player, stage.id)) continue;
        for (const auto& [goodsId, count] : goodsOfText(jsonText(*stage.row, "reward"))) goods[goodsId] += count;
        last = std::max(last, stage.id);
    }
    if (last == collected) return call.refuse("没有可领取的关卡奖励。");
    Json::Value result;
    giveGoods(call.player, goods, result);
    result["expeditionType"] = call.player[kWeekRecord]["expeditionType"] = mapId;
    result["receiveGoods"] = call.player[kWeekRecord]["receiveGoods"] = last;
    return result;
});

} // namespace

// The bosses' table is in the order of their strength. Each third of the road draws from a third
// of it, and a city has the same bosses in every difficulty, since these share its army.
Json::Value journeyBosses(long now) {
    constexpr int kCitiesOfThird = 6, kBossesOfThird = 3, kMostBosses = 2;
    Json::Value bosses(Json::objectValue);
    std::map<int, int> citiesOfMap;
    for (const Json::Value& stage : serverTable(kJourneyStages)) {
        const int city = citiesOfMap[jsonInt(stage, "mapid")]++;
        Json::Value& places = bosses[std::to_string(jsonInt(stage, "warid"))];
        for (int number = 1; number <= kMostBosses; ++number) {
            const auto turn = static_cast<int>((weekOf(now) + city + number) % kBossesOfThird);
            places[std::to_string(number)] = 1 + city / kCitiesOfThird * kBossesOfThird + turn;
        }
    }
    return bosses;
}

Json::Value sweepJourney(ServerCall& call, const std::set<int>& warIds) {
    const int group = groupOf(*warIds.begin());
    std::map<int, int> lastWeek = jsonIdSet(call.player["preWeekPlayArr"]);
    std::erase_if(lastWeek, [group](const auto& war) { return groupOf(war.first) != group; });
    Json::Value result;
    for (const int warId : warIds) {
        if (!lastWeek.count(warId) || isWonThisWeek(call.player, warId))
            return call.refuse("只能扫荡上周攻克而本周未战的关卡。");
        markWon(call.player, warId);
        result["warIDs"].append(warId);
    }
    const int price = journeySweepPrice(group, static_cast<int>(lastWeek.size()));
    return paySweeps(call.player, price) ? result : call.refuse(kNoSweepTicket);
}
