// The event war against the teams of other players, stage by stage. An opponent stays until he is beaten, or
// exchanged for gold.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/EventWars.h"
#include "server/LineUpBattles.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kStages = "net_chuangguan_war";
constexpr int kOnlyLine = 1, kUsualResetPrice = 1000;
constexpr size_t kFirstDefenders = 3; // whoever comes to the first stage has no more generals himself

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
    if (progress.isMember("opponent"))
        if (const Json::Value* kept = call.world.findPlayer(jsonText(progress, "opponent"))) return kept;
    const War stage = War::find(currentWarOf(progress));
    if (!stage) return nullptr;
    std::vector<const Json::Value*> others = call.world.players();
    const Json::Value& passedOver = jsonMember(progress, "passedOver");
    std::erase_if(others, [&](const Json::Value* one) { return passedOver.isMember(jsonText(*one, "code")); });
    const int level = std::atoi(jsonText(*stage.row, "enemy_lv").c_str());
    const Json::Value* opponent = opponentOfLevel(call.player, others, level);
    if (opponent) progress["opponent"] = (*opponent)["code"];
    return opponent;
}

void tellOpponent(ServerCall& call, Json::Value& progress, Json::Value& told) {
    told["seid_war"] = eventEffects(jsonLong(progress, "round") + stagesWon(progress) + jsonInt(progress, "resets"));
    told["enemy_hero"] = told["enemy_goods"] = Json::arrayValue;
    const Json::Value* opponent = opponentOf(call, progress);
    if (!opponent) return;
    LineUp team = defenceOf(*opponent, "arena");
    team.heroIds.resize(std::min(team.heroIds.size(), kFirstDefenders + stagesWon(progress)));
    const Json::Value side = describeSide(*opponent, team, "");
    told["enemy_hero"] = side["heroes"];
    told["enemy_goods"] = side["goods"];
}

void endStage(ServerCall& call, const War& war, bool won, Json::Value& result) {
    Json::Value& progress = eventProgress(call, kPvpEvent);
    if (!won || war.id != currentWarOf(progress)) return;
    bookStage(call, progress, war, 0, result);
    for (const char* member : {"opponent", "passedOver"}) progress.removeMember(member);
}

const ExtendsWars stages(kStages, {.refusal = whyStageIsClosed, .onEnd = endStage, .paysItself = true});

Json::Value exchangeOpponent(ServerCall& call) {
    Json::Value& progress = eventProgress(call, kPvpEvent);
    const War stage = War::find(currentWarOf(progress));
    const Json::Value* former = stage ? opponentOf(call, progress) : nullptr;
    if (!former) return call.refuse(kNoOpponent);
    Json::Value result;
    const int price = jsonInt(*stage.row, "reset");
    if (!payGoods(call.player, {{kGold, price > 0 ? price : kUsualResetPrice}}, result))
        return call.refuse("元宝不足。");
    progress["resets"] = jsonInt(progress, "resets") + 1;
    progress["passedOver"][jsonText(*former, "code")] = true;
    progress.removeMember("opponent");
    if (!opponentOf(call, progress)) return call.refuse(kNoOpponent);
    tellOpponent(call, progress, result);
    return result;
}

void describe(ServerCall& call, Json::Value& event) {
    Json::Value& progress = eventProgress(call, kPvpEvent);
    event["max_war"] = currentWarOf(progress);
    event["war_star"] = progress.get("stars", Json::objectValue);
    tellOpponent(call, progress, event);
    for (const Json::Value& row : serverTable(kStages)) {
        const War war{jsonInt(row, "warid"), kStages, &row};
        event["goods"][std::to_string(war.id)] = describeStage(war, kOnlyLine);
    }
}

const ServesEventWar
    event({.aid = kPvpEvent, .kind = 3, .title = "群英会战", .describe = describe, .resetEnemy = exchangeOpponent});

} // namespace
