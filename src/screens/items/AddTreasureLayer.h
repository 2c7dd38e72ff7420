#pragma once

#include <list>
#include <span>

#include "core/YxLayer.h"
#include "model/HistoryGoods.h"

class TreasureBoxSprite;

// Shows what an operation of the treasure workshop has made, after its reply is booked. A
// tap on an icon tells about the item; any other closes it.
class AddTreasureLayer : public YxLayer {
public:
    using Gained = std::map<int, HistoryGoods*>;
    using Extras = std::map<int, std::map<int, int>>; // of each, key 0 is the goods id and key 1 the count

    // Both by position. kind: a TreasureFunction.
    static AddTreasureLayer* create(const Gained& gained, const Extras& extras, int kind) {
        return createRef<AddTreasureLayer>(gained, extras, kind);
    }
    const char* className() const override { return "AddTreasureLayer"; }
    bool init(const Gained& gained, const Extras& extras, int kind);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    struct Product {
        TreasureBoxSprite* icon;
        std::string name;
    };
    std::vector<Product> makeProducts(const Gained& gained, const Extras& extras);
    void addTitles(int kind);
    void addRow(std::span<const Product> products, float y);
    void clickTreasureBox(TreasureBoxSprite* icon);

    Sprite* panel = nullptr;
    std::list<HistoryGoods> copies; // the icons point here
    bool closeOnRelease = false;
};
