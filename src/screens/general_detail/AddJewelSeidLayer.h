#pragma once

#include "core/YxLayer.h"
#include "screens/general_detail/JewelAttributes.h"
#include "screens/items/Jewels.h"

// The three lines of one of a general's five elements, each with a button that opens the
// choice of a jewel for it. A tap outside closes it.
class AddJewelSeidLayer : public YxLayer {
public:
    // actorId counts from 0.
    static AddJewelSeidLayer* create(int element, int actorId, EventDelegate* opener) {
        return createRef<AddJewelSeidLayer>(element, actorId, opener);
    }
    const char* className() const override { return "AddJewelSeidLayer"; }
    bool init(int element, int actor, EventDelegate* listener);

    void updateShow();
    // A new attribute was kept.
    void updateState() override;

private:
    void addRow(Node* bg, int line);

    int elementIndex = 0;
    int actorId = 0;
    Weak<EventDelegate> opener;
    JewelLineBar bars[kJewelLines];
};
