// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

class EventDelegate;

enum class PopType { notice = 4, retry = 6 };

// Confirms and notices; the type chooses texts, buttons and answers.
class PopLayer : public PlaceholderPanel {
public:
    static PopLayer* create(PopType, EventDelegate*, int, int) { return createRef<PopLayer>(); }
    const char* className() const override { return "PopLayer"; }
    using PlaceholderPanel::setTag;
    void setTag(std::string) {} // of the request that may be sent again
    void setTitle(const char*) {}
};
