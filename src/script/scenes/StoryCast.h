// The generals that a story shows, and the stage on which they stand: the design size in the
// middle of the screen, in cells so small that one a frame is a walk. A general's cell is under
// his feet.
#pragma once

#include <span>

#include "core/Geometry.h"

class HistoryActor;

inline constexpr int kStoryCell = 4; // pixels
// In a story battleState is 0 for one who stands, up to this for the steps of a walk, and
// beyond it a script's pose.
inline constexpr int kLastStoryStep = 2;

// In the frame buffer.
DPoint stagePoint(int cellX, int cellY);

std::span<HistoryActor*> storyCast();
// At the end of the list, even if it has him already; a full list takes nobody.
void enterStory(HistoryActor& general, int cellX, int cellY);
// One whom the list lacks changes nothing.
void leaveStory(const HistoryActor* general);

// 1 when the general of actor id 0 is shown, else 0.
int Actor_zero_hide();
// The actor id of who stands alone before the others, or -1.
int ChiefCommander();
