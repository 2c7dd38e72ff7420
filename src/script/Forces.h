// The generals and the three battle lists as scripts handle them: by numbers that come
// from a file, and with everybody who has left the field or is yet to enter it.
#pragma once

#include "model/BattleField.h"

class HistoryActor;

// Null for an id that names nobody.
HistoryActor* scriptGeneral(int actorId);

// The lists of these camps, one after the other.
std::vector<HistoryActor*> armiesOf(std::initializer_list<int> camps);

bool hasRoom(int camp);
// Appends him unless the list has him already; false when it is full.
bool enlist(HistoryActor& general, int camp);
// Takes him out of the list, which closes up; false when he is not in it.
bool discharge(HistoryActor& general, int camp);
// From one list to another and into its camp. False, and nothing changes, when he is
// not in the first or the second is full.
bool transfer(HistoryActor& general, int fromCamp, int toCamp);

// Brings him down to the level that a war allows; false when he is not above it.
bool capLevel(HistoryActor& general, int limit);
// Undoes that.
void restoreLevel(HistoryActor& general);
// Puts a hidden one on the nearest free cell, for the player to see.
void showOnField(HistoryActor& general);
// A cell beyond the map becomes the nearest one at its edge.
void putOnCell(HistoryActor& general, int x, int y);
// He stands, has not fallen and has not acted.
void makeReady(HistoryActor& general);
void reloadUnitPictures(HistoryActor& general);
// Rebuilds what equipment and scripts give him. In a battle this does not heal him.
void rebuildEffects(HistoryActor& general);
