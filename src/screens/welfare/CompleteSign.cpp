/*
 * Shows a reward received on signing in, with one button that confirms it. init builds everything,
 * the sound waits for onEnter, when the layer comes on stage, and removeLayer takes the layer away
 * and tells listeners that it has closed.
 */
#include "screens/welfare/CompleteSign.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kSignedInSound = 145;

} // namespace

bool CompleteSign::init(int goodsId, int count) {
    if (!YxLayer::init()) return false;
    bgSprite = addPicture(this, "img_ui/actor_info/bg52.png", uiScreenCentre());
    const float middle = middleOf(bgSprite).x;
    addPicture(bgSprite, "img_ui/sign/text2.png", {middle, bgSprite->getContentSize().height - 45});
    addLabel(bgSprite, LL("gongxihuodeqiandaojianli"), {.size = 20}, {middle, 238});
    addReward(goodsId, count);
    const ButtonLook look{.picture = "img_ui/actor_info/menu_btn29.png",
                          .captionPicture = "img_ui/text/text14.png",
                          .press = Press::tint};
    addButton(bgSprite, "confirm", look, {middle, 55}, [this] { removeLayer(); });
    return true;
}

void CompleteSign::addReward(int goodsId, int count) {
    const Vec2 middle = middleOf(bgSprite);
    auto* icon = uiAdd(bgSprite, HumbleGoodsSprite::create(goodsId, count, 1, true, false), middle + Vec2(0, 10));
    icon->touchEnabled = false;
    leaveAtEnd(addCentred(icon, light.play()));
    // Goods without an entry in the table still get their icon, but no name.
    if (const GoodsItem* item = vxData->m_mGoodsItem[goodsId])
        addLabel(bgSprite, item->name, {.size = 16}, {middle.x, 120});
}

void CompleteSign::onEnter() {
    YxLayer::onEnter();
    PlayEffect(kSignedInSound);
}

// Returning true claims the touch for this layer, wherever it lands.
bool CompleteSign::onTouchBegan(Touch*, Event*) {
    PlayEffect(kClickSound);
    return true;
}

void CompleteSign::removeLayer() {
    // exchange returns the old value, so the first call goes on, and a second tap before the
    // removal neither removes nor reports again.
    if (std::exchange(isLeaving, true)) return;
    // The action takes effect in a later update, so the layer still exists while the event below
    // is sent.
    runAction(RemoveSelf::create());
    // The event carries a pointer to this local string, so a listener has to copy the name if it
    // wants to keep it.
    std::string name = className();
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(kClosed, &name);
}
