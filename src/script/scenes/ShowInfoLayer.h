#pragma once

#include "core/EventDelegate.h"

class PagedText;

// One text at the bottom of the screen, three lines at a time. The tap after the last page
// closes it, which the opener hears as ChildCloseLayer(0).
class ShowInfoLayer : public YxLayer {
public:
    static ShowInfoLayer* create(std::string text, EventDelegate* delegate, int tag) {
        return createRef<ShowInfoLayer>(std::move(text), delegate, tag);
    }
    const char* className() const override { return "ShowInfoLayer"; }
    bool init(std::string text, EventDelegate* opener, int tag);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    PagedText* textLabel = nullptr;
    Weak<EventDelegate> delegate;
    bool closeArmed = false;
};
