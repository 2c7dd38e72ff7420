#pragma once

#include "ui/kit/ListLayer.h"

class GoodsItem;
class TakeGoodsTableView;

// A row in the list of received goods: icon with frame and stars, name, amount.
class TakeGoodsCell : public ListCell {
public:
    static TakeGoodsCell* create(const TakeGoodsTableView* list) { return createRef<TakeGoodsCell>(list); }
    bool init(const TakeGoodsTableView* owner);
    void show(int row) override;

private:
    void showQuality(const GoodsItem* item);

    const TakeGoodsTableView* list = nullptr; // which holds this row
    Sprite* frame = nullptr;
    Sprite* icon = nullptr;
    Sprite* stars = nullptr;
    Label* nameLabel = nullptr;
    Label* countLabel = nullptr;
};
