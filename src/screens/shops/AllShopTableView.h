#pragma once

#include "screens/shops/AllShopGoodsData.h"
#include "ui/kit/ListLayer.h"

// The goods of a currency shop, three tiles to a row. It tells its delegate
// updateShow(goods id, index) of the goods that become selected, the first after every reload.
class AllShopTableView : public ListLayer {
public:
    static constexpr float kHeight = 379;

    static AllShopTableView* create(EventDelegate* delegate, ShopGoodsList goods, int shopType,
                                    float height = kHeight) {
        return createRef<AllShopTableView>(delegate, std::move(goods), shopType, height);
    }
    const char* className() const override { return "AllShopTableView"; }

    AllShopTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(EventDelegate* delegate, ShopGoodsList goods, int shopType, float height);

    void reloadData(ShopGoodsList goods, int shopType);
    // The same goods with other counts: place and selection stay.
    void updateGoods(ShopGoodsList goods);

private:
    friend class AllShopTableViewCell;

    int itemCount() const override { return static_cast<int>(goods.size()); }
    ListCell* makeCell() override;
    void selectionChanged() override;

    Weak<EventDelegate> delegate;
    ShopGoodsList goods;
    int shopType = 0;
};

// One tile: the goods' picture, name and price, and whether they can still be had.
class AllShopTableViewCell : public ListCell {
public:
    using ListCell::init;
    bool init(const AllShopTableView* owner);

    void show(int index) override;
    void showSelected(bool selected) override { selection->setVisible(selected); }
    bool takesTap(const Touch* touch) const override;

private:
    void addItemFrame();

    const AllShopTableView* view = nullptr;
    Sprite* tile = nullptr;
    Sprite* picture = nullptr;
    Node* countStrip = nullptr;
    Label* countLabel = nullptr;
    Sprite* cornerMark = nullptr;
    Armature* glow = nullptr;
    Label* nameLabel = nullptr;
    Sprite* coin = nullptr;
    Label* priceLabel = nullptr;
    Sprite* selection = nullptr;
    Sprite* lock = nullptr;
    Sprite* levelSign = nullptr;
};
