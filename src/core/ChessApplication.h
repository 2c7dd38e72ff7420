// Placeholder
#pragma once

// The application object.
class ChessApplication {
public:
    static ChessApplication* getInstance() {
        static ChessApplication instance;
        return &instance;
    }

    // Shows a screen or dialog; it closes by leaving its parent.
    void AddFunctionLayer(Layer* layer) { Director::getInstance()->getRunningScene()->addChild(layer); }
    void setChessLayerPointX(float) {}
    void setChessLayerPointY(float) {}
};
