// The generals of the running battle, as the controller asks for them.
#pragma once

#include "model/BattleField.h"

class ActionGain;
class HistoryActor;

// Null for a number, whatever its source, that names nobody in the three armies.
HistoryActor* fighterByActorId(int actorId);
HistoryActor* fighterByHeroId(int heroId);
int heroIdOf(const HistoryActor* general);

// All are false for null.
bool isOnField(const HistoryActor* general);
bool isAlive(const HistoryActor* general); // and on the field
bool isAwake(const HistoryActor* general); // neither confused nor asleep
bool mayStrike(const HistoryActor* general);
bool mayCast(const HistoryActor* general);

bool standsOn(const HistoryActor* general, int x, int y);
// Whether a resolved action has an entry beside those that the resolution appended.
bool hasStruck(const ActionGain* action);

// Writes a step of the battle's record, if one is kept.
void recordStep(int kind, const HistoryActor* general, ActionGain* action = nullptr);
// Puts him on a cell of the map without a walk.
void place(HistoryActor* general, int x, int y);
