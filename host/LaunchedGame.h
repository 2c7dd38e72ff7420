#pragma once

#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "core/DBufferGraphics.h"
#include "data/ChessData.h"

// The game with its tables loaded and no screen open, for as long as a figure is measured.
class LaunchedGame {
public:
    LaunchedGame() {
        Director::getInstance()->reset();
        application.launch();
        vxData->ChessInitData();
        application.removeAllFunctionLayer();
    }
    ~LaunchedGame() {
        Director::getInstance()->reset();
        delete std::exchange(Chess::getInstance()->graphics, nullptr);
    }

    // Up to its first frame, and closes it again.
    void showOnce(Layer* screen) {
        openScreen(screen);
        Director::getInstance()->step(1 / 60.0f);
        application.removeAllFunctionLayer();
    }

private:
    ChessApplication application;
};
