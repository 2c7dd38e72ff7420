// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Everything about one general.
class ActorDetailsLayer : public PlaceholderPanel {
public:
    static ActorDetailsLayer* create(int, EventDelegate*, std::map<int, int>, bool, int) {
        return createRef<ActorDetailsLayer>();
    }
    const char* className() const override { return "ActorDetailsLayer"; }
    void updateCurScenesShow(int) {}
    void isOnlyCheck(int, int) {}
};
