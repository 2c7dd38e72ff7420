// How the login of the game's own accounts is put together.
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/Texts.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "screens/login/AgreementTick.h"
#include "screens/login/ChangePassLayer.h"
#include "screens/login/EnterLayer.h"
#include "screens/login/UserNameTableView.h"
#include "ui/kit/DialogParts.h"
#include "ui/kit/PictureButton.h"

namespace {

constexpr int kListZ = 1;
constexpr int kRegisterTag = 1; // of the button; the login's is 0
constexpr Color4B kHintColor{97, 121, 146, 255};
constexpr float kAccountTop = 145, kPasswordTop = 230; // below the panel's upper edge

Sprite* picture(const char* name) { return uiPicture(Fmt("img_ui/login/%s.png", name)); }

Sprite* captioned(const char* ground, const char* caption) {
    Sprite* button = picture(ground);
    button->setCascadeColorEnabled(true);
    addCentred(button, picture(caption));
    return button;
}

MenuItemSprite* captionedButton(const char* ground, const char* caption, MenuItem::Callback callback) {
    return MenuItemSprite::create(captioned(ground, caption), captioned(ground, caption), std::move(callback));
}

MenuItemSprite* tintingButton(const char* ground, const char* caption, MenuItem::Callback callback) {
    MenuItemSprite* button = captionedButton(ground, caption, std::move(callback));
    button->getSelectedImage()->setColor(Color3B::GRAY);
    return button;
}

} // namespace

void EnterLayer::initControl() {
    uiAdd(this, uiPicture("img_ui/actor_info/full_scr_bg2.png"), uiScreenCentre());
    panel = uiAdd(this, picture("bg1"), uiScreenCentre());
    const Size size = panel->getContentSize();
    uiAdd(panel, picture("text3"), {size.width / 2, size.height - 45});
    divider = uiAdd(panel, picture("line1"), {size.width / 2, 140});
    addFields();
    panel->addChild(menu = Menu::create());
    addButtons();
    addLinks();
    addSavedAccounts();
    showRegistration(false);
    if (const LoginElem* last = history->loginInfo->getLoginElem(LoginInfo::lastLogin)) {
        fillIn(last->getCurUserName(), last->getCurPassword());
        pullDownButton->setVisible(true);
    }
}

void EnterLayer::addFields() {
    const Size size = panel->getContentSize();
    uiAdd(panel, picture("icon1"), {90, size.height - kAccountTop});
    uiAdd(panel, picture("icon2"), {90, size.height - kPasswordTop});
    const auto add = [&](Box box, float top, const char* hint) {
        Scale9Sprite* ground = Scale9Sprite::create(getRespath("img_ui/login/bg3.png", 0, 1));
        addBox(panel, box, ground, ground->getOriginalSize(), {size.width / 2 + 20, size.height - top},
               {hint, 14, kHintColor, 16, box == kPassword});
    };
    add(kAccount, kAccountTop, "inputuser");
    add(kPassword, kPasswordTop, "inputpassword");
}

MenuItemSprite* EnterLayer::addButton(MenuItemSprite* button, const char* name, const Vec2& place) {
    button->setName(name);
    return uiAdd(menu, button, place);
}

void EnterLayer::addButtons() {
    const Size size = panel->getContentSize();
    const float middle = size.width / 2;
    const auto request = [this](Ref* button) { callBackRequest(button); };
    registerButton = addButton(tintingButton("btn_9_1", "text10_3", [this](Ref* button) { callBackRegister(button); }),
                               "register", {middle, 84});
    loginButton = addButton(tintingButton("btn_9_2", "text10_1", request), "login", {middle, 150});
    loginButton->setTag(0);
    guestButton = addButton(tintingButton("btn_9_3", "text10_2", [this](Ref* button) { callBackGuest(button); }),
                            "guest", {middle - 108, 84});
    confirmButton = addButton(captionedButton("btn2", "text6", request), "confirm", {middle, 77});
    uiShrinkPressed(confirmButton);
    confirmButton->setTag(kRegisterTag);
    backButton =
        addButton(MenuItemSprite::create(picture("btn4"), nullptr, [this](Ref* button) { callBackScene(button); }),
                  "back", {60, size.height - 40});
    const float boxEnd = middle + editBoxes[kAccount]->getContentSize().width / 2;
    pullDownButton =
        addButton(MenuItemSprite::create(picture("btn5"), nullptr, [this](Ref* button) { callBackPullDown(button); }),
                  "pullDown", {boxEnd, size.height - kAccountTop});
}

void EnterLayer::addLinks() {
    constexpr float kFontSize = 15;
    const char* const text = LL("wjmm");
    Label* label = uiLabel(text, kFontSize, Color4B::WHITE);
    const float width = label->getContentSize().width;
    MenuItemSprite* forgot = MenuItemSprite::create(label, uiLabel(text, kFontSize, Color4B::BLUE), [this](Ref*) {
        PlayEffect(kClickSound);
        ChessApplication::getInstance()->AddFunctionLayer(ChangePassLayer::create(this));
    });
    forgot->setName("forgot");
    uiAdd(menu, forgot, {panel->getContentSize().width - width + 10, 37}, {1, 0});
    panel->addChild(agreement = AgreementTick::create({44, 33}, history->loginInfo->loadMiAgreeLogin()));
}

void EnterLayer::addSavedAccounts() {
    savedAccounts = UserNameTableView::create(this);
    savedAccounts->setName("savedAccounts");
    savedAccounts->setVisible(false);
    panel->addChild(savedAccounts, kListZ);
}
