#pragma once

// A landscape over the whole screen, to lay other things on.
class GameBgLayer : public Layer {
public:
    static GameBgLayer* create() { return createRef<GameBgLayer>(); }
    bool init() override;
};
