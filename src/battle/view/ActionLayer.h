// Placeholder
#pragma once

// Where skills and scripts play their animations, above the battle map.
class ActionLayer : public Layer {
public:
    static ActionLayer* create() { return createRef<ActionLayer>(); }
    void SetActionPosition() {} // follows the map's scrolling
};
