/*
 * Shows a panel with a list of goods over a darkened screen, plays a sound on entering and removes
 * itself after a touch outside the panel. The goods are handed on to the list, which does the rest
 * by itself.
 */
#include "ui/goods/TakeGoodsLayer.h"

#include "core/ChessSound.h"
#include "data/GameIds.h"
#include "ui/goods/TakeGoodsTableView.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 100};
constexpr Vec2 kListPlace{11, 27};

} // namespace

TakeGoodsLayer* TakeGoodsLayer::create(EventDelegate*, std::map<int, int> goods, bool cornerImage) {
    return createRef<TakeGoodsLayer>(std::move(goods), cornerImage);
}

bool TakeGoodsLayer::init(std::map<int, int> gained, bool cornerImage) {
    if (!YxLayer::init()) return false;
    // Must be stored before initShowElem, which builds the list from it.
    goods = std::move(gained);
    initShowElem(cornerImage);
    return true;
}

void TakeGoodsLayer::initShowElem(bool cornerImage) {
    addChild(LayerColor::create(kVeil));
    bgSprite = addPicture(this, "img_ui/bg/bg38.png", uiScreenCentre());
    Sprite* bar = addPicture(bgSprite, "img_ui/bg/bg36.png", Vec2(0, bgSprite->getContentSize().height), kAtTopLeft);
    const Size size = bar->getContentSize();
    // The mark is created in either case and only its visibility depends on cornerImage.
    addPicture(bar, "img_ui/main/btn3.png", Vec2(size.width - 20, size.height - 5), kAtTopRight)
        ->setVisible(cornerImage);
    addPicture(bar, "img_ui/text/text79.png", Vec2(size.width / 2, size.height / 2 + 4));

    TakeGoodsTableView* list = TakeGoodsTableView::create(this, goods);
    list->setPosition(kListPlace);
    bgSprite->addChild(list);
}

void TakeGoodsLayer::onEnter() {
    YxLayer::onEnter();
    PlayEffect(kRewardSound);
}

bool TakeGoodsLayer::onTouchBegan(Touch* touch, Event*) {
    // Decided by where the touch begins; onTouchEnded does not look at where it ends.
    closeArmed = !isTouched(bgSprite, touch);
    return true;
}

void TakeGoodsLayer::onTouchEnded(Touch*, Event*) {
    // Disarmed before the removal, which can free this layer.
    if (std::exchange(closeArmed, false)) removeFromParent();
}
