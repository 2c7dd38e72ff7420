#include "server/EventWars.h"

#include "data/CellText.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerTables.h"

namespace {

std::map<int, EventWar>& known() {
    static std::map<int, EventWar> events;
    return events;
}

const ServesFunction list("getActivitiesWarData", [](ServerCall& call) {
    Json::Value result;
    result["arr"] = Json::arrayValue;
    if (!hasOpened(call.player, CityFunction::eventWars)) return result; // the list also leads to the trial tower
    for (const auto& [aid, event] : known()) {
        Json::Value& record = result["arr"].append(Json::objectValue);
        record["aid"] = aid;
        record["contentIMG"] = event.kind;
        record["msg"] = event.title;
        record["curTime"] = Json::Int64(call.now);
        record["endTime"] = Json::Int64(eventRound(call.now).end);
        event.describe(call, record);
    }
    return result;
});

const ServesFunction resetEnemy("resetActivitiesWarEnemy", [](ServerCall& call) {
    const auto event = known().find(jsonInt(call.fields, "aid"));
    if (event == known().end() || !event->second.resetEnemy) return call.refuse("此活动不能重置对手。");
    return event->second.resetEnemy(call);
});

} // namespace

ServesEventWar::ServesEventWar(const EventWar& event) { known()[event.aid] = event; }

Round eventRound(long now) { return roundOf(kWeek, now); }

Json::Value& eventProgress(ServerCall& call, int aid) {
    Json::Value& progress = call.player["eventWars"][std::to_string(aid)];
    const long round = eventRound(call.now).number;
    if (jsonLong(progress, "round") != round) {
        progress = Json::objectValue;
        progress["round"] = Json::Int64(round);
    }
    return progress;
}

Json::Value eventEffects(long turn) {
    const Json::Value& choice = serverTable("server_eventEffects");
    const Json::Value& row = choice[static_cast<Json::ArrayIndex>(turn % std::max(choice.size(), 1u))];
    Json::Value effects;
    effects["camp"] = jsonInt(row, "camp");
    effects["seidArr"] = Json::arrayValue;
    for (const int seid : CellText::getNumbers(jsonText(row, "seids"))) effects["seidArr"].append(seid);
    return effects;
}

// --- stages that are won once a round ----------------------------------------------

bool isStageWon(const Json::Value& progress, int warId) {
    return jsonMember(progress, "stars").isMember(std::to_string(warId));
}

Json::Value describeStage(const War& war, int line) {
    Json::Value stage;
    stage["war_type"] = line;
    stage["str"] = (*war.row)["name"];
    stage["pre_war"] = openerOf(war);
    stage["goods"] = goodsRecords(goodsOfText(jsonText(*war.row, "reward")));
    for (Json::Value& goods : stage["goods"]) goods["type"] = 0;
    return stage;
}

void bookStage(ServerCall& call, Json::Value& progress, const War& war, int stars, Json::Value& result) {
    const std::string name = std::to_string(war.id);
    if (!isStageWon(progress, war.id)) giveGoods(call.player, goodsOfText(jsonText(*war.row, "reward")), result);
    Json::Value& best = progress["stars"][name];
    best = std::clamp(stars, best.isInt() ? best.asInt() : 0, 3);
}
