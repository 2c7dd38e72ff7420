// Main and vice generals, and the effects in a general's slots.
//
// A general's record holds his "type". A main general has "servantObj" (slot to vice general),
// "servantSeid" (what they give him) and "ownSeid" (slot to {effect: whose it is}; the effect 0
// marks an empty slot). A vice general's "servantObj" names his main general under "1".
//
// What main generals get from their vice generals is worked out anew after every call, and a change told in
// "adminInfo": no handler needs to think of it.
#pragma once

#include "model/ViceGenerals.h"
#include "server/ServerFunctions.h"

// What a victory adds to the task of a general who took part.
inline constexpr int kStageTaskPoints = 7, kLadderTaskPoints = 10;

// Tells the task in the result, and the general's new role once it is finished.
void furtherGeneralTask(ServerCall& call, const std::vector<int>& team, int points, Json::Value& result);
// He begins without links. A main general keeps the effects that he wore.
void giveRole(Json::Value& general, int type);
// He then fights only through his main general, and is in no team.
bool servesAsVice(const Json::Value& general);

// Runs after every call, since much of what a player does can change what his vice generals
// are worth. The main generals whose effects have changed are told in "adminInfo".
void renewMainGenerals(Json::Value& player, Json::Value& result);

// --- among the files of this feature ---------------------------------------------
// His row of net_hero_seid or net_jobclass_seid; null when he has none of that id.
const Json::Value* findOpening(const Json::Value& general, int openId);
// Its place among a general's own effects, from 1; 0 when it is none of them. The n-th is
// lent from assist step n on.
int rankOfOwnEffect(int heroId, int effect);
int assistStep(const Json::Value& player, const Json::Value& main);
bool servesUnder(const Json::Value& main, int heroId);
// classes: "1,2,4" as tables write it.
bool listsClassOf(const std::string& classes, const Json::Value& general);
void placeEffect(Json::Value& main, int slot, int effect, int ownerId);
