/*
 * Builds a box that toggles when tapped and, beside it, words that open the agreements without
 * changing the tick. The state is nothing but the visibility of the tick picture, so it can be
 * asked or set only after init.
 */
#include "screens/login/AgreementTick.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "screens/login/PrivacyAgreementLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kBoxScale = 0.8f;
constexpr float kFontSize = 16;

void openAgreements() { ChessApplication::getInstance()->AddFunctionLayer(PrivacyAgreementLayer::create(nullptr, 0)); }

} // namespace

bool AgreementTick::init(const Vec2& place, bool ticked) {
    if (!Node::init()) return false;
    // Made before its button, because its size sets the button's size, the tick's place and where
    // the words begin.
    Sprite* ground = uiPicture("img_ui/book_ui/icon2.png");
    const Size size = ground->getContentSize();
    tick = addPicture(ground, "img_ui/book_ui/icon1.png", {size.width / 2 + 4, size.height / 2});
    setTicked(ticked);
    PictureButton* box = addButton(this, "agreementBox", {.size = size, .press = Press::none, .anchor = kAtLeft}, place,
                                   [this] { setTicked(!isTicked()); });
    uiAdd(box, ground, {}, kAtBottomLeft)->setScale(kBoxScale); // the button keeps the picture's full size
    // If the box picture were 40 wide, it would be drawn 32 wide at scale 0.8, and the words would
    // start at 40 - 8 = 32, right at its edge.
    addButton(this, "agreementText",
              {.caption = LL(funConst->GoogleChannel ? "qdjckplomysxyft" : "qdjckplomysxy"),
               .text = {.size = kFontSize, .color = Color3B::GREEN, .outline = Color4B::BLACK},
               .press = Press::tint,
               .tint = Color3B::BLUE,
               .anchor = kAtLeft},
              place + Vec2(size.width - 8, -6), openAgreements);
    return true;
}
