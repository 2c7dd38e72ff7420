/*
 * Shows a payment picture over a dark veil, and from it a white page with the order and the ways
 * to pay. The first layer handles touches itself: one that begins on the picture opens the page,
 * any other closes the layer. The page is laid out from the screen's size and closed by its cross.
 */
#include "screens/shops/BuyGoldLayer.h"

#include "core/ChessApplication.h"
#include "core/ChessViewTool.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 180};
constexpr TextLook kOrderText{.size = 17, .color = {0, 0, 0}, .anchor = kAtTopLeft};
constexpr float kMargin = 20;

} // namespace

bool BuyGoldLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kVeil));
    entry = addPicture(this, "img_ui/shop/pay.png", uiScreenCentre());
    entry->setName("payEntry");
    return true;
}

bool BuyGoldLayer::onTouchBegan(Touch* touch, Event*) {
    // Where the touch begins decides, so sliding off the picture before letting go still opens the
    // page. Returning true is needed for onTouchEnded to be called.
    beganInside = isTouched(entry, touch);
    return true;
}

void BuyGoldLayer::onTouchEnded(Touch*, Event*) {
    if (beganInside)
        openScreen(BuyGoldPayLayer::create());
    else
        removeFromParent();
}

bool BuyGoldPayLayer::init() {
    if (!YxLayer::init()) return false;
    const DSizeF& screen = ChessViewTool::getInstance()->getFullSize();
    const float middle = std::trunc(screen.width / 2);
    addChild(LayerColor::create(Color4B::WHITE));

    Sprite* redBar = addPicture(this, "new_ui/pay/pay_hongtiao.png", {middle, std::trunc(screen.height * 7 / 8)});
    const Size red = redBar->getContentSize();
    addButton(redBar, "close", {.picture = kCross, .press = Press::none}, {red.width - 25, red.height / 2},
              [this] { removeFromParent(); });
    // The bar is centred on middle, so half its width back is its left edge. With a bar of 600 by
    // 40 at (500, 700) the text starts at (220, 640).
    const Vec2 corner{middle - red.width / 2 + kMargin, redBar->getPositionY() - red.height - kMargin};
    const Label* order = addLabel(this, "ORDER : 123456789", kOrderText, corner);
    addLabel(this, "PRICE : 0.1", kOrderText, corner - Vec2(0, order->getContentSize().height + 5));

    Sprite* greyBar = addPicture(this, "new_ui/pay/pay_huitiao.png", {middle, std::trunc(screen.height * 4 / 9)});
    Vec2 place{corner.x, greyBar->getPositionY() - greyBar->getContentSize().height - 10};
    for (const char* method : {"pay_zhifubao", "pay_wechat"}) {
        const ButtonLook look{.picture = Fmt("new_ui/pay/%s.png", method), .pressedScale = 0.95f, .anchor = kAtTopLeft};
        // Each button starts where the former ends plus the margin: after one 200 wide, 220
        // further right.
        place.x += addButton(this, method, look, place, nullptr)->getContentSize().width + kMargin;
    }
    return true;
}
