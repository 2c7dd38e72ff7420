#pragma once

class GoodsItem;
class TakeGoodsTableView;

// A row in the list of received goods: icon with frame and stars, name, amount.
class TakeGoodsCell : public TableViewCell {
public:
    static TakeGoodsCell* create(int row, TakeGoodsTableView* view);

    bool init(int row, TakeGoodsTableView* owner);
    // Shows the goods of another row.
    void UpDateCell(int row);

private:
    void initElemShow();
    void showQuality(const GoodsItem* item);
    Sprite* sprite(const char* name) const;
    Label* label(const char* name) const;

    TakeGoodsTableView* view = nullptr;
    std::map<std::string, Node*> parts;
};
