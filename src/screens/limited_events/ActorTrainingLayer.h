// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The month event's training of generals.
class ActorTrainingLayer : public PlaceholderPanel {
public:
    static ActorTrainingLayer* create(bool /*fromHub*/) { return createRef<ActorTrainingLayer>(); }
    const char* className() const override { return "ActorTrainingLayer"; }
};
