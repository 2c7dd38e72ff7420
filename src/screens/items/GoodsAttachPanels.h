#pragma once

class GoodsItem;
class HistoryGoods;

// The two panels left of a treasure's dialog: the effects that casting has unlocked, and
// below them its five slots of enchanting. They appear with the first item that has them
// and are filled anew for each other one.
class GoodsAttachPanels : public Node {
public:
    struct Look {
        bool inBattle = false;
        bool castsAnyItem = false;
    };
    static GoodsAttachPanels* create() { return createRef<GoodsAttachPanels>(); }
    bool init() override;

    void fill(const HistoryGoods& goods, const Look& look);
    // As far as the item has them.
    void show(bool shown, const GoodsItem& item);

    // y: of the casting panel's middle.
    void placeBesideMiddle(float y = 390);
    void placeBesideDock();

    // The effect whose icon or name is touched. Only the first three slots answer.
    std::optional<int> enchantAt(const Touch* touch) const;

private:
    void fillCasting(const HistoryGoods& goods);
    void fillEnchanting(const HistoryGoods& goods, const Color3B& nameColor);

    Sprite* castingPanel = nullptr;
    Sprite* enchantPanel = nullptr;
    std::map<int, Sprite*> enchantIcons; // by slot; the tag is the effect
};
