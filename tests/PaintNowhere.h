#pragma once

#include "core/Chess.h"
#include "core/DBufferGraphics.h"
#include "core/Screen.h"

// Units walk and fall as they are painted: a frame that is not drawn needs this in its place.
inline void paintNowhere(Chess& kernel) {
    kernel.graphics->setClip(0, 0, 0, 0);
    for (const SCREEN_ID id : {kStoryScreen, kBattleScreen, kDuelScreen})
        if (Screen* shown = kernel.getScreenByID(id)) shown->onPaint(kernel.graphics);
    kernel.graphics->resetClip();
}
