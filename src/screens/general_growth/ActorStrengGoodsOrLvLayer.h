#pragma once

#include "core/YxLayer.h"
#include "screens/general_growth/GrowthPrices.h"

class PictureButton;

// Offers a general's next levels, or an item's next one, for jade seals. When the player has
// agreed to the price, the opener hears popLayerCallBackAndChildNode(0, levels, this), with
// 0 levels for an item. It sends the request, and calls updateShow if this is still open.
class ActorStrengGoodsOrLvLayer : public YxLayer {
public:
    static ActorStrengGoodsOrLvLayer* create(HistoryActor* actor, EventDelegate* opener) {
        return createRef<ActorStrengGoodsOrLvLayer>(actor, opener);
    }
    // The item must outlive the pop-up.
    static ActorStrengGoodsOrLvLayer* create(HistoryGoods* goods, EventDelegate* opener) {
        return createRef<ActorStrengGoodsOrLvLayer>(goods, opener);
    }
    const char* className() const override { return "ActorStrengGoodsOrLvLayer"; }
    using YxLayer::init;
    bool init(HistoryActor* general, EventDelegate* delegate);
    bool init(HistoryGoods* item, EventDelegate* delegate);

    using YxLayer::updateShow;
    void updateShow();
    // The price of the levels is agreed to.
    void popLayerCallBack(int kind, int) override;

private:
    void addFrame(const char* title, const std::string& action);
    void addSummary(const std::string& name, const Vec2& portrait);
    void addSlider();
    void showGeneral();
    void showItem();
    void showCapped(bool capped);
    void choose(int position);
    void clickSureMenu();

    Weak<EventDelegate> opener;
    HistoryActor* actor = nullptr;
    HistoryGoods* goods = nullptr;
    std::optional<LevelOffer> offer; // a general's

    Sprite* panel = nullptr;
    Label* textLab = nullptr; // an item's
    Label* goodsLvLab = nullptr;
    Sprite* expBarSp = nullptr;
    Slider* slider = nullptr; // a general's
    Label* slideLab = nullptr;
    Label* priceLab = nullptr;
    PictureButton* menuCancleItem = nullptr;
    PictureButton* menuSureItem = nullptr;
    PictureButton* sureMenuItem = nullptr; // alone, when there is nothing to buy
};
