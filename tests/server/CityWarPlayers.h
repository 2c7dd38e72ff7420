// Players for the tests of the city war.
#pragma once

#include "server/Clock.h"
#include "tests/server/CloudClient.h"

// Makes him a lord with five generals, 1 to 5: of the level at which the city war opens, or far beyond it.
void growForCityWar(CloudClient& player, bool isStrong);
// To the morning of the next day, at a full minute: the war is on.
void awaitMorning(ServerClock& clock);
