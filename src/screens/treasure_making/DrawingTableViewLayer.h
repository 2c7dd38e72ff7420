#pragma once

#include "ui/kit/ListLayer.h"

class GoodsElemSprite;

// The dialog in which the player picks one of his drawings. It asks once more, tells the
// opener's wield(goodsId), and closes.
class DrawingTableViewLayer : public ListLayer {
public:
    // drawings: position to goods id.
    static DrawingTableViewLayer* create(const std::map<int, int>& drawings, EventDelegate* delegate) {
        return createRef<DrawingTableViewLayer>(drawings, delegate);
    }
    const char* className() const override { return "DrawingTableViewLayer"; }
    using ListLayer::init;
    bool init(const std::map<int, int>& owned, EventDelegate* opener);

    // The goods id; 0 where there is none.
    int getDataByIndex(int position) const;
    // Tells about that drawing at the right.
    void updateShow(int position) override;
    using ListLayer::updateShow;

private:
    int itemCount() const override { return static_cast<int>(drawings.size()); }
    ListCell* makeCell() override;
    void selectionChanged() override { updateShow(selectedIndex()); }

    void initShow();
    void initRightShow(Node* window);
    void askToChoose();

    IntMap drawings;
    Weak<EventDelegate> delegate;
    GoodsElemSprite* ptrGoodsItem = nullptr;
    Label* goodName = nullptr;
    Label* infoLab = nullptr;
};
