// Placeholder
#pragma once

// The application object; null until the host has made it.
class ChessApplication {
public:
    static ChessApplication* getInstance() { return nullptr; }

    void setChessLayerPointX(float) {}
    void setChessLayerPointY(float) {}
};
