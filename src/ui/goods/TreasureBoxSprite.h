#pragma once

#include "core/YxSprite.h"

class HistoryGoods;

// The square slot of the treasure workshop: for a treasure, a material with its count, a
// result, or nothing yet. A tap runs the owner's callback, or tells about what lies in
// it. Its nodes are made once; what it shows only changes their looks.
//
// Styles: 1 the product of making, 2 a result or target, 3 a material that the player
// chooses, which alone can be tapped while empty; -1 and 0 have no picture for empty.
class TreasureBoxSprite : public YxSprite {
public:
    static TreasureBoxSprite* create(int style, int star, int largeFrame);
    static TreasureBoxSprite* create(int style, int star, int typeId, int largeFrame);
    static TreasureBoxSprite* create(int goodsId, int count);
    static TreasureBoxSprite* create(HistoryGoods* goods);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    bool init(int style, int star, int typeId, int largeFrame);
    bool init(int goodsId, int count);
    bool init(HistoryGoods* goods);

    // --- what it shows ----------------------------------------------------
    void updateTBoxShow(HistoryGoods* goods);
    void updateTBoxShow(int goodsId, int count);
    void setIsNULL();                  // empty
    void setIsMAX();                   // nothing can be added any more
    void ArtificeRightNull();          // empty, with its picture whatever the style
    void resetAndUpdateStar(int star); // empty, for a treasure of so many stars
    void updateStarShow(int star);
    void updateTypeShow(int typeId);
    // For drawings: 1 and 2 are their two kinds, 0 is the usual look.
    void updateDrawingShow(int frameKind, int markKind);
    void setIsMaskSp(bool masked);
    void setIsStyle(int value) { style = value; }

    HistoryGoods* getGoods() { return goods; }
    void setGoodsTag(int tag) { goodsTag = tag; } // the owner's, until the slot is emptied
    int getGoodsTag() { return goodsTag; }

    // --- taps -------------------------------------------------------------
    void setCallback(const std::function<void(Ref*)>& tapped) { tapCallback = tapped; }
    void addInfoLayer();

private:
    struct Look;

    bool initControl();
    void addPictures(const Look& look);
    void addLabels(const Look& look);
    Node* keep(const char* name, Node* parent, Node* node, const Vec2& place, bool shown, int z);
    void show(std::initializer_list<const char*> names, bool shown);
    void picture(const char* name, const std::string& path);
    void forget();
    void showFrame(const std::string& path);
    const char* standardFrame() const;

    int style = -1;
    int slotStar = 0;
    int goodsId = 0;
    int typeId = 0;
    int largeFrame = 0;
    int goodsTag = -1;
    int count = 1;
    bool tapArmed = false;
    HistoryGoods* goods = nullptr;
    std::map<std::string, Node*> namedNodes;
    std::function<void(Ref*)> tapCallback;
    Node* frameNode = nullptr;
};
