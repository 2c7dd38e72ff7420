// Who waits in a war, for the battle and for the screens that show it before.
#pragma once

// The units of an army file; none when it cannot be read.
Json::Value readArmy(int number);
// Whom the server has named for a boss's place in a stage of the journey; null for nobody.
const NetQianLiBoss* weeksJourneyBoss(int warId, int bossNumber);
