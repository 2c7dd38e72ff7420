#pragma once

#include "core/YxServices.h"

// The base of panels that are placed inside screens. It has no touch of its own.
class YxNode : public Node, public YxServices {
public:
    void onEnter() override;
    void onExit() override;

protected:
    Node* helpedNode() override { return this; }
    // Around the panel's origin.
    void placeLayout(Node* root) override;
};
