#pragma once

// What every start of a battle has in common, also that of the tutorial.

// What scripts gave the generals would otherwise grow from battle to battle.
void forgetScriptGains();
// The same for the player's own, once a battle is over: they stand in the city as they did before it.
void endWarEffects();
// Nobody fights or prepares a battle any more: its type goes too, which rosters, bags and effects ask for.
void leaveLastBattle();
// The banner that covers the screen while the battle is set up, and the battle itself.
void openBattlefield();
// Clears all screens, the caller's too, for the current war's story, or its battle when it has none.
void openCurrentWar();
// A battle that the server has decided: its sides stand in "fighterF" and "stepF", its steps in "zdhf".
// Clears all screens, as every start does.
void openRecordedBattle(int battleType, int warId, const Json::Value& record);
