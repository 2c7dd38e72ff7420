// What the small dialogs about chests are made of.
//
// An item's "canUse" says how the backpack uses it: 1 in numbers (SelectNewTreasureLayer: a chest of dic_bagList, or
// fragments), 2 a strengthen ticket and 3 a single box (both BagUseItemLayer). A chest of type 995 with "canUse" 0
// never reaches the bag: before its reward is claimed, SelectAllTreasureLayer asks for any treasure of the chest's own
// stars, and the server's `openChoiceChests` holds the answer to the same rule.
#pragma once

#include "ui/kit/Kit.h"

// Veils the screen; answers the panel in its middle.
Sprite* addChestPanel(Node* dialog);
void addChestTitle(Node* panel, const std::string& title);
// "cancel" closes the dialog.
void addChestButtons(Node* panel, Node* dialog, bool sounds, std::function<void()> confirm);

// A row of places, one for each chest, six to a page. An empty one shows a plus.
class ChestSlots : public Node {
public:
    static constexpr int kPerPage = 6;
    struct Look {
        float slotsY = 0, arrowsY = 0;
        bool centresLastPage = false; // or its slots stay where those of a full page are
    };
    struct Content {
        int goodsId = 0;
        int stars = 0;
    };

    // Lies over the whole panel. onTap hears the place, counted from 0 over all pages.
    static ChestSlots* addTo(Node* panel, const Look& look, std::function<void(int)> onTap);
    using Node::init;
    bool init(const Size& size, const Look& wanted, std::function<void(int)> heard);

    // The page stays, as long as there is one of its number.
    void show(std::vector<Content> all);

private:
    struct Slot {
        Node* area = nullptr;
        Sprite* icon = nullptr;
        Sprite* stars = nullptr;
    };
    void addSlot();
    void addArrow(const char* name, int step);
    int pageCount() const;
    void showPage();
    void tapped(const Touch* touch);

    Look look;
    std::function<void(int)> onTap;
    std::vector<Content> contents;
    std::vector<Slot> slots;
    std::vector<Node*> arrows;
    int page = 0;
};
