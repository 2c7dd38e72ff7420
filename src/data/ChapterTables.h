// The files of the chapter challenge whose rows are records of other tables. Its model
// loads them after all else; each loader answers whether its file could be read.
#pragma once

#include "data/ChallengeTables.h"
#include "data/TableLoader.h"
#include "data/WarTables.h"

bool loadChapterWars(WarTables& tables);
// Those of the boss chapter: the four with a guard, and the destiny boss's.
bool loadGuardedWars(WarTables& tables);
bool loadDestinyWars(WarTables& tables);

// A guard has the columns of the journey's bosses.
NetQianLiBoss readBoss(const TableRow& row);
