// Other players' teams that hold the stages of an event. Who holds the current one stands in the player's progress,
// until he has won it or exchanges him.
#pragma once

#include "server/Wars.h"

// At first the one whose level is nearest to the stage's. Null when nobody is left.
const Json::Value* stageOpponent(ServerCall& call, Json::Value& progress, std::vector<const Json::Value*> others,
                                 const War& stage);
// His team, or so many of it, as "enemy_hero" and "enemy_goods"; both are empty without him.
void tellOpponent(const Json::Value* opponent, int generals, Json::Value& told);
// Another comes, and this one not again on this stage.
void exchangeStageOpponent(Json::Value& progress);
void leaveStage(Json::Value& progress);
