// The event war against the teams of other players, stage by stage. An opponent stays until he is beaten, or
// exchanged for gold.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/EventWars.h"
#include "server/LineUpBattles.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"
#include "server/StageOpponents.h"

namespace {

constexpr const char* kStages = "net_chuangguan_war";
constexpr int kOnlyLine = 1, kUsualResetPrice = 1000;

int stagesWon(const Json::Value& progress) { return static_cast<int>(jsonMember(progress, "stars").size()); }
// One beyond the last when all are won.
int currentWarOf(const Json::Value& progress) {
    return jsonInt(serverTable(kStages)[0], "warid") + stagesWon(progress);
}

std::string whyStageIsClosed(ServerCall& call, const War& war) {
    if (!hasOpened(call.player, CityFunction::eventWars)) return "君主等级不足。";
    return war.id == currentWarOf(eventProgress(call, kPvpEvent)) ? "" : "请挑战当前的关卡。";
}

// Null when all stages are won, or nobody is left.
const Json::Value* opponentOf(ServerCall& call, Json::Value& progress) {
    const War stage = War::find(currentWarOf(progress));
    return stage ? stageOpponent(call, progress, call.world.players(), stage) : nullptr;
}

void tellBattle(ServerCall& call, Json::Value& progress, Json::Value& told) {
    told["seid_war"] = eventEffects(jsonLong(progress, "round") + stagesWon(progress) + jsonInt(progress, "resets"));
    tellOpponent(opponentOf(call, progress), LineUp::kPlaces, told);
}

void endStage(ServerCall& call, const War& war, bool won, Json::Value& result) {
    Json::Value& progress = eventProgress(call, kPvpEvent);
    if (!won || war.id != currentWarOf(progress)) return;
    bookStage(call, progress, war, 0, result);
    leaveStage(progress);
}

const ExtendsWars stages(kStages, {.refusal = whyStageIsClosed, .onEnd = endStage, .paysItself = true});

Json::Value exchangeOpponent(ServerCall& call) {
    Json::Value& progress = eventProgress(call, kPvpEvent);
    const War stage = War::find(currentWarOf(progress));
    if (!opponentOf(call, progress)) return call.refuse(kNoOpponent);
    Json::Value result;
    const int price = jsonInt(*stage.row, "reset");
    if (!payGoods(call.player, {{kGold, price > 0 ? price : kUsualResetPrice}}, result))
        return call.refuse("元宝不足。");
    countUp(progress, "resets");
    exchangeStageOpponent(progress);
    if (!opponentOf(call, progress)) return call.refuse(kNoOpponent);
    tellBattle(call, progress, result);
    return result;
}

void describe(ServerCall& call, Json::Value& event) {
    Json::Value& progress = eventProgress(call, kPvpEvent);
    event["max_war"] = currentWarOf(progress);
    event["war_star"] = progress.get("stars", Json::objectValue);
    tellBattle(call, progress, event);
    for (const Json::Value& row : serverTable(kStages)) {
        const War war{jsonInt(row, "warid"), kStages, &row};
        event["goods"][std::to_string(war.id)] = describeStage(war, kOnlyLine);
    }
}

const ServesEventWar
    event({.aid = kPvpEvent, .kind = 3, .title = "群英会战", .describe = describe, .resetEnemy = exchangeOpponent});

} // namespace
