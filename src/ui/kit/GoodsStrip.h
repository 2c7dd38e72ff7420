#pragma once

class HumbleGoodsSprite;

struct StripLook {
    Size view;
    float step = 60;    // from one icon to the next
    float margin = 0;   // before the first
    float scale = 0.8f; // of the icons
    bool countOnRight = false;
    bool qualityFrame = true;
    bool foldsCounts = false; // ten thousands from 10,001 on
};

// A row of goods, each of which tells at a tap what it is. It scrolls sideways when they
// don't fit, and uses its icons again, so a list's cell can fill it at every `show`.
class GoodsStrip : public ScrollView {
public:
    static GoodsStrip* create(const StripLook& look) { return createRef<GoodsStrip>(look); }
    using ScrollView::init;
    bool init(const StripLook& wanted);

    // Goods id to count, in place of what it showed.
    void show(const std::map<int, int>& goods);

    // Piece by piece, for another order or for marks between the icons.
    void clear();
    HumbleGoodsSprite* add(int goodsId, int count);
    // Leaves room for a child of the caller's own; answers the middle of that room.
    Vec2 addGap(float width);

private:
    StripLook look;
    std::vector<HumbleGoodsSprite*> icons;
    size_t usedIcons = 0;
    float filled = 0;
};
