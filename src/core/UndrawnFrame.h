// Frames that nobody sees: for tests, and for battles that nobody watches.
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

// Everything happens but replies of the server, which the director hands out.
inline void passUndrawnFrame(Chess& kernel) {
    constexpr float kFrame = 1 / 60.0f;
    Director* director = Director::getInstance();
    director->getScheduler()->update(kFrame);
    director->getActionManager()->update(kFrame * director->getScheduler()->getTimeScale());
    Ref::releasePool();
    paintNowhere(kernel);
}
