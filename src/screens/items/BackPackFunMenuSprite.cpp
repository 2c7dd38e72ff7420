/*
 * Builds a framed column of two or three numbered buttons for a treasure and passes the number of
 * the tapped one to the opener. The opener is tested at the tap, so without one a tap does
 * nothing.
 */
#include "screens/items/BackPackFunMenuSprite.h"

#include "model/HistoryGoods.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kStarsWithoutRework = 6;
constexpr float kButtonStep = 42;

} // namespace

bool BackPackFunMenuSprite::init(HistoryGoods* goods, EventDelegate* opener) {
    if (!goods || !YxSprite::init()) return false;
    closeTouchFun();
    delegate = opener;
    // Both conditions must hold: at 7 stars a reworkable treasure gets three buttons, at 6 it gets
    // two.
    initShowElem(goods->GetGoodsStar() > kStarsWithoutRework && goods->enableReworked() ? 3 : 2);
    return true;
}

void BackPackFunMenuSprite::initShowElem(int buttons) {
    Sprite* body = addPicture(this, "img_ui/bag/sub_interface/cont_2_mid.png", {}, kAtBottomLeft);
    const Vec2 middle = middleOf(body);
    addPicture(body, "img_ui/bag/sub_interface/cont_2_up.png", {middle.x, 2 * middle.y}, kAtBottom);
    addPicture(body, "img_ui/bag/sub_interface/cont_2_down.png", {middle.x, 0}, kAtTop);
    for (int function = 1; function <= buttons; ++function) {
        // Functions 2 and 3 share the picture btn_2; their captions differ.
        const ButtonLook look{.picture = Fmt("img_ui/bag/sub_interface/btn_%d.png", std::min(function, 2)),
                              .captionPicture = Fmt("img_ui/bag/sub_interface/text_%d.png", function)};
        // Centres the column on the body: three buttons stand at +42, 0 and -42 from the middle,
        // two at +21 and -21.
        const float y = middle.y + kButtonStep * (static_cast<float>(buttons + 1) / 2 - static_cast<float>(function));
        Node* button = addButton(body, Fmt("function%d", function), look, {middle.x, y},
                                 [this, function] { clickFunCall(function); });
        button->setScale(std::min(1.0f, kButtonStep / button->getContentSize().height));
    }
}

void BackPackFunMenuSprite::clickFunCall(int functionId) {
    if (delegate) delegate->RunFunction(functionId);
}
