#include "ui/goods/TakeGoodsLayer.h"

#include "core/ChessSound.h"
#include "data/GameIds.h"
#include "ui/goods/TakeGoodsTableView.h"
#include "ui/kit/UiParts.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 100};
constexpr Vec2 kListPlace{11, 27};

} // namespace

TakeGoodsLayer* TakeGoodsLayer::create(EventDelegate*, std::map<int, int> goods, bool cornerImage) {
    return createRef<TakeGoodsLayer>(std::move(goods), cornerImage);
}

bool TakeGoodsLayer::init(std::map<int, int> gained, bool cornerImage) {
    if (!YxLayer::init()) return false;
    goods = std::move(gained);
    initShowElem(cornerImage);
    return true;
}

void TakeGoodsLayer::initShowElem(bool cornerImage) {
    addChild(LayerColor::create(kVeil));
    bgSprite = uiAdd(this, uiPicture("img_ui/bg/bg38.png"), uiScreenCentre());
    Sprite* bar = uiAdd(bgSprite, uiPicture("img_ui/bg/bg36.png"), Vec2(0, bgSprite->getContentSize().height), {0, 1});
    const Size size = bar->getContentSize();
    uiAdd(bar, uiPicture("img_ui/main/btn3.png"), Vec2(size.width - 20, size.height - 5), {1, 1})
        ->setVisible(cornerImage);
    uiAdd(bar, uiPicture("img_ui/text/text79.png"), Vec2(size.width / 2, size.height / 2 + 4));

    TakeGoodsTableView* list = TakeGoodsTableView::create(this, goods);
    list->setPosition(kListPlace);
    bgSprite->addChild(list);
}

void TakeGoodsLayer::onEnter() {
    YxLayer::onEnter();
    PlayEffect(kRewardSound);
}

bool TakeGoodsLayer::onTouchBegan(Touch* touch, Event*) {
    closeArmed = !Rect(Vec2(), bgSprite->getContentSize()).containsPoint(bgSprite->convertTouchToNodeSpace(touch));
    return true;
}

void TakeGoodsLayer::onTouchEnded(Touch*, Event*) {
    if (std::exchange(closeArmed, false)) removeFromParent();
}
