// Where the task guide's buttons lead.
#pragma once

// Opens the screen on which a task of that kind is done. Some kinds have none.
void followTaskLink(int kind);
// Opens the place where goods are had that way. False, and the player is told why, when he may not go there.
bool followWayLink(const GetGoodTypeDate& way);
