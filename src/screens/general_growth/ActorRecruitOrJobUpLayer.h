// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Shows a general who has joined or risen.
class ActorRecruitOrJobUpLayer : public PlaceholderPanel {
public:
    static ActorRecruitOrJobUpLayer* create(int) { return createRef<ActorRecruitOrJobUpLayer>(); }
    const char* className() const override { return "ActorRecruitOrJobUpLayer"; }
};
