// The call that announces a stage's battle to the server.
#pragma once

#include "net/NetForm.h"

// The fields of "VerificationWar". The team are hero ids.
NetForm warStartForm(int warId, const std::vector<int>& team);
// Keeps the battle's id. False, and the player is told, when the reply names none.
bool takeBattleId(const Json::Value& result);
