// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

class EventDelegate;

// Chooses the training task of a general. The opener hears ChildCloseLayer(0) once it runs.
class ChooseGeneralLayer : public PlaceholderPanel {
public:
    static ChooseGeneralLayer* create(int, EventDelegate*) { return createRef<ChooseGeneralLayer>(); }
    const char* className() const override { return "ChooseGeneralLayer"; }
};
