#pragma once

#include "screens/general_detail/JewelAttributes.h"
#include "screens/items/Jewels.h"

// The five elements of a general as buttons, each under the attributes of its three lines,
// and the sums of what they give him.
class FiveElementOverview : public Node {
public:
    // panel: the size of the detail screen's main panel.
    static FiveElementOverview* create(const Size& panel, std::function<void(int element)> onElement) {
        return createRef<FiveElementOverview>(panel, onElement);
    }
    using Node::init;
    bool init(const Size& panel, const std::function<void(int)>& onElement);

    void updateJewelShow(int heroId);

private:
    void addTotals(const Size& panel);
    void addElement(Node* ring, int element, const std::function<void(int)>& onElement);

    Label* totals[kJewelAttributes] = {};
    Sprite* lineIcons[kJewelSockets][kJewelLines] = {};
};
