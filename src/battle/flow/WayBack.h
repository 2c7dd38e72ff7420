// Where the player goes when the battle screen has left: to the main page and the screen of the
// mode that he came from, to a screen that the result advised, or into the same battle again.
#pragma once

// Whether he can go from a defeat in the running battle to where his generals grow stronger.
bool takesAdvice();
void leadBackFromBattle();
void leadBackFromReplay(); // and from a battle in a room
