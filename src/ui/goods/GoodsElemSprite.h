#pragma once

#include "core/YxSprite.h"

class HistoryGoods;
struct IconFrame;

// The icon of an item: its picture in a frame of its grade, with stars, level, light and
// count. It shows either so many of a goods id, or an item that someone owns; each kind
// ignores the updates of the other. A tap runs the screen's callback, or tells about the
// goods. A general's slots are GearSlotSprites.
class GoodsElemSprite : public YxSprite {
public:
    // Follow the first with updateSprite(goodsId, count, 0), which brings the picture.
    static GoodsElemSprite* create(int goodsId, int count, float scale, bool warItem);
    static GoodsElemSprite* create(HistoryGoods* goods, float scale);
    static GoodsElemSprite* create(int goodsId, int plusValue, int plusFlag, std::floating_point auto scale) {
        return createRef<GoodsElemSprite>(goodsId, plusValue, plusFlag, static_cast<float>(scale));
    }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    virtual bool init(int goodsId, int count, float scale, bool warItem);
    virtual bool init(int goodsId, int plusValue, int plusFlag, float scale);
    virtual bool init(HistoryGoods* goods, float scale);

    // --- what it shows ----------------------------------------------------
    void updateSprite(HistoryGoods* goods);
    void updateSprite(HistoryGoods* goods, bool showMark);
    void updateSprite(int goodsId, int count, int plusFlag);
    void updateSprite(int goodsId, bool); // an owned item's icon as a plain picture
    // Becomes the icon of the item, or without one of the id.
    void updateSprite(HistoryGoods* goods, int goodsId, int count);
    void setSpecialShow(bool special);
    void hideStars(); // until the next update
    void setSelected(bool on);
    void updateSelected();
    virtual Label* getlevelLab() { return levelLab; }
    virtual void setlevelLab(Label* label) { levelLab = label; }

    // --- taps -------------------------------------------------------------
    // On: a finger that drags a list does not tap.
    void setSupDrag(bool on) { supDrag = on; }
    void setCallback(const std::function<void(Ref*)>& tapped) { callback = tapped; }
    void addGoodsInfoLayer();

    bool touchEnabled = true;

protected:
    virtual void onTapped(); // without a callback
    bool hasItem() const;

    int goodsId = 0;
    HistoryGoods* goods = nullptr;
    float iconScale = 1;
    Sprite* frameSprite = nullptr;
    bool pressed = false;
    bool byId = true;

private:
    bool start(float scale);
    void build();
    void buildLabels(const Size& size);
    void setFrame(const IconFrame& frame);
    void hideMarks();
    void showGrowth();
    void showCount();

    int goodsCount = 0;
    int plusValue = 0;
    int plusFlag = 0; // not 0: a "+" follows the count

    Sprite* frameOverlay = nullptr;
    Sprite* itemImage = nullptr;
    Sprite* starSprite = nullptr;
    Label* countLabel = nullptr; // from the first count on
    Sprite* levelBg = nullptr;
    Label* levelLabel = nullptr;
    Sprite* expBarBg = nullptr;
    Sprite* expBarFill = nullptr;
    Label* strengthenLabel = nullptr;
    Sprite* equippedMark = nullptr;
    Sprite* fragmentMark = nullptr;
    Armature* strengthenLight = nullptr;
    Sprite* selectedFrame = nullptr;

    bool supDrag = false;
    bool warItemFrame = false;
    std::function<void(Ref*)> callback;
    bool selected = false;
    Label* levelLab = nullptr; // the owner's
};
