// Bosses who cannot fall. Of each player the best battle of the week is ranked, among rivals who always do
// the same damage, and the places are paid by mail when the week is over.
#pragma once

#include "server/ServerFunctions.h"

void noteHunt(ServerCall& call, int bossWarId, int damage);
// mail: title, then the text with "%d" for the place.
void payHunters(World& world, int bossWarId, const char* title, const char* text, long now);
void forgetHunt(World& world, int bossWarId);

// Whom the boss war has opened.
int bossOfWeek(long now);
