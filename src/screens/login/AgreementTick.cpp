#include "screens/login/AgreementTick.h"

#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "screens/login/PrivacyAgreementLayer.h"
#include "ui/kit/DialogParts.h"

namespace {

constexpr float kBoxScale = 0.8f;
constexpr float kFontSize = 16;

Label* wording(const Color4B& color) {
    Label* label = uiLabel(LL(funConst->GoogleChannel ? "qdjckplomysxyft" : "qdjckplomysxy"), kFontSize, color);
    label->enableOutline(Color4B::BLACK, 1);
    return label;
}

void openAgreements(Ref*) {
    PlayEffect(kClickSound);
    ChessApplication::getInstance()->AddFunctionLayer(PrivacyAgreementLayer::create(nullptr, 0));
}

} // namespace

bool AgreementTick::init(const Vec2& place, bool ticked) {
    if (!Menu::init()) return false;
    Sprite* ground = uiPicture("img_ui/book_ui/icon2.png");
    const Size size = ground->getContentSize();
    tick = uiAdd(ground, uiPicture("img_ui/book_ui/icon1.png"), {size.width / 2 + 4, size.height / 2});
    ground->setScale(kBoxScale); // the item keeps the picture's full size
    setTicked(ticked);
    MenuItemSprite* box = MenuItemSprite::create(ground, nullptr, [this](Ref*) {
        PlayEffect(kClickSound);
        setTicked(!isTicked());
    });
    box->setName("agreementBox");
    uiAdd(this, box, place, {0, 0.5f});

    MenuItemSprite* words = MenuItemSprite::create(wording(Color4B::GREEN), wording(Color4B::BLUE), openAgreements);
    words->setName("agreementText");
    uiAdd(this, words, place + Vec2(size.width - 8, -6), {0, 0.5f});
    return true;
}
