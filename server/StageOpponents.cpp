#include "server/StageOpponents.h"

#include "model/JsonFields.h"
#include "server/LineUps.h"

const Json::Value* stageOpponent(ServerCall& call, Json::Value& progress, std::vector<const Json::Value*> others,
                                 const War& stage) {
    if (progress.isMember("opponent"))
        if (const Json::Value* kept = call.world.findPlayer(jsonText(progress, "opponent"))) return kept;
    const Json::Value& passedOver = jsonMember(progress, "passedOver");
    std::erase_if(others, [&](const Json::Value* one) { return passedOver.isMember(jsonText(*one, "code")); });
    const Json::Value* opponent =
        opponentOfLevel(call.player, others, std::atoi(jsonText(*stage.row, "enemy_lv").c_str()));
    if (opponent) progress["opponent"] = (*opponent)["code"];
    return opponent;
}

void tellOpponent(const Json::Value* opponent, int generals, Json::Value& told) {
    told["enemy_hero"] = told["enemy_goods"] = Json::arrayValue;
    if (!opponent) return;
    LineUp team = defenceOf(*opponent, "arena");
    team.heroIds.resize(std::min(team.heroIds.size(), static_cast<size_t>(generals)));
    const Json::Value side = describeSide(*opponent, team, "");
    told["enemy_hero"] = side["heroes"];
    told["enemy_goods"] = side["goods"];
}

void exchangeStageOpponent(Json::Value& progress) {
    progress["passedOver"][jsonText(progress, "opponent")] = true;
    progress.removeMember("opponent");
}

void leaveStage(Json::Value& progress) {
    for (const char* member : {"opponent", "passedOver"}) progress.removeMember(member);
}
