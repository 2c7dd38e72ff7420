// How far the battle map can be drawn aside, and what of it is on the screen.
#pragma once

class HistoryActor;

// Pixels along the edges that the battle's buttons and bars lie over. The map can be drawn
// that much further, or whoever stands at its edge could never be tapped.
inline constexpr int kCoveredLeft = 76, kCoveredTop = 48, kCoveredBottom = 80;

// The nearest scroll along one axis that the map allows.
int scrollWithin(int scroll, int cells, int screen, int coveredFirst, int coveredLast);
// Whether all of the cell is on the screen. A view that jumps although nothing was hidden
// sends the player's next tap to a wrong cell.
bool isCellOnScreen(int x, int y);
void centerUnlessOnScreen(HistoryActor& general);
void showUnlessOnScreen(HistoryActor& general);
