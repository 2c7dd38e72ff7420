#include "ui/kit/GoodsStrip.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Pictures.h"

bool GoodsStrip::init(const StripLook& wanted) {
    look = wanted;
    if (!ScrollView::init(look.view, nullptr)) return false;
    setDirection(Direction::HORIZONTAL);
    clear();
    return true;
}

void GoodsStrip::show(const std::map<int, int>& goods) {
    clear();
    for (const auto& [goodsId, count] : goods) add(goodsId, count);
}

void GoodsStrip::clear() {
    for (HumbleGoodsSprite* icon : icons) icon->setVisible(false);
    usedIcons = 0;
    filled = 0;
    addGap(look.margin);
    setContentOffset({});
}

HumbleGoodsSprite* GoodsStrip::add(int goodsId, int count) {
    if (usedIcons < icons.size()) {
        icons[usedIcons]->updataShow(goodsId, count);
    } else {
        auto* made = HumbleGoodsSprite::create(goodsId, count, look.scale, look.countOnRight, look.qualityFrame);
        if (look.foldsCounts) {
            made->setNumIsFold();
            made->updataShow(goodsId, count);
        }
        icons.push_back(uiAdd(this, made, {}, kAtLeft));
    }
    HumbleGoodsSprite* icon = icons[usedIcons++];
    icon->setVisible(true);
    icon->setPosition(filled, look.view.height / 2);
    addGap(look.step);
    return icon;
}

Vec2 GoodsStrip::addGap(float width) {
    filled += width;
    setContentSize(Size(filled, look.view.height));
    // While everything fits, a drag belongs to the list around the strip.
    setTouchEnabled(filled > look.view.width);
    return {filled - width / 2, look.view.height / 2};
}
