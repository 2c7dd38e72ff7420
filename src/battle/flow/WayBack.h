// Where the player goes when the battle screen has left: to the main page and the screen of the
// mode that he came from, to a screen that the result advised, or into the same battle again.
#pragma once

void leadBackFromBattle();
void leadBackFromReplay(); // and from a battle in a room
