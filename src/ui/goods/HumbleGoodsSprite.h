#pragma once

#include "core/YxSprite.h"
#include "model/HistoryGoods.h"

struct IconFrame;
struct ItemDataCount;

// The light icon of an item in rows of rewards and prices: its picture in a frame, the
// count of a consumable, the stars of everything else. A tap runs the screen's callback,
// or tells about the item, or about the general that it stands for.
class HumbleGoodsSprite : public YxSprite {
public:
    // countOnRight: "x5" in the corner instead of "5" on a dark strip. qualityFrame: in
    // the colour of the item's grade.
    static HumbleGoodsSprite* create(int goodsId, int count, float scale, bool countOnRight, bool qualityFrame);
    static HumbleGoodsSprite* create(ItemDataCount* item, float scale, bool countOnRight, bool qualityFrame);

    bool init(int goodsId, int count, float scale, bool countOnRight, bool qualityFrame);
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

    void updataShow(int goodsId, int count);
    void updataRewardShow(int goodsId, int count); // as the treasure chests show it
    void setSpecialShow(bool special);
    void setNumLabOnTheRight();
    void setNumIsFold(); // ten thousands from 10,001 on
    void setThisSwallow(bool on);
    void setShowGoods(bool shown);
    void setCallback(const std::function<void(Ref*)>& tapped) { callback = tapped; }
    void addGoodsInfoLayer();
    Label* getCountLab() { return countLabel; }
    int isGoodHero();    // the general that it stands for, or 0
    int isGoodFashion(); // its own id when it is an outfit, or 0

    bool touchEnabled = true;

private:
    void build();
    void setFrame(const IconFrame& frame);
    void takeItem(int goodsId, int count);
    void showCount();

    int goodsCount = 1;
    bool pressed = false;
    bool countOnRight = false;
    bool swallowTouches = false;
    bool qualityFrame = false;
    float iconScale = 1;
    bool numIsFold = false;
    std::function<void(Ref*)> callback;
    HistoryGoods goods;

    Sprite* frameSprite = nullptr;
    Sprite* itemImage = nullptr;
    Sprite* fragmentMark = nullptr;
    Sprite* starSprite = nullptr;
    Label* countLabel = nullptr;
    LayerColor* countStrip = nullptr;
};
