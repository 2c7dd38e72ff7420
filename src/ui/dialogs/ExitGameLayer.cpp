#include "ui/dialogs/ExitGameLayer.h"

#include "core/ChessSound.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "platform/JavaCalls.h"
#include "ui/kit/DialogParts.h"

namespace {

constexpr Color4B kTextColor{241, 241, 241, 255};
constexpr float kFontSize = 20;
constexpr float kTextFromTop = 90;
constexpr float kButtonHeight = 45;
constexpr float kHalfGap = 27;
constexpr int kDialogZ = 999;

// The picture with its caption stands for both looks.
MenuItemSprite* button(const char* picture, const char* key, std::function<void(Ref*)> callback) {
    MenuItemSprite* item = MenuItemSprite::create(uiPicture(picture), nullptr, std::move(callback));
    Label* caption = addCentred(item, uiLabel(LL(key), kFontSize));
    caption->setLocalZOrder(1);
    return item;
}

} // namespace

ExitGameLayer* ExitGameLayer::getInstance() {
    if (!m_pInstance) m_pInstance = createRef<ExitGameLayer>();
    return m_pInstance;
}

void ExitGameLayer::ask() {
    Scene* scene = Director::getInstance()->getRunningScene();
    ExitGameLayer* dialog = scene ? getInstance() : nullptr;
    if (dialog && !dialog->isRunning()) scene->addChild(dialog, kDialogZ);
}

bool ExitGameLayer::init() {
    if (!YxLayer::init()) return false;
    initControl();
    return true;
}

void ExitGameLayer::initControl() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = uiAdd(this, uiPicture("img_ui/war_ui/war_hero_bg9.png"), uiScreenCentre());
    const Size size = panel->getContentSize();
    const float middle = size.width / 2;
    Sprite* border = uiPicture("img_ui/war_ui/war_border4.png");
    uiAdd(panel, border, {middle, size.height - border->getContentSize().height / 2});
    addCentred(border, uiPicture("img_ui/war_ui/war_text12.png"));
    uiAdd(panel, uiLabel(LL("keyexitgame"), kFontSize, kTextColor), {middle, size.height - kTextFromTop});

    MenuItem* cancel = button("img_ui/war_ui/war_btn1.png", "quxiao", [this](Ref* sender) { callBackCancel(sender); });
    MenuItem* confirm =
        button("img_ui/war_ui/war_btn12.png", "queding", [this](Ref* sender) { callBackConfirm(sender); });
    const float side = kHalfGap + cancel->getContentSize().width / 2;
    cancel->setPosition(middle - side, kButtonHeight);
    confirm->setPosition(middle + side, kButtonHeight);
    panel->addChild(Menu::create(cancel, confirm));
}

void ExitGameLayer::callBackCancel(Ref*) {
    PlayEffect(kClickSound);
    m_pInstance = nullptr;
    removeFromParent();
}

void ExitGameLayer::callBackConfirm(Ref*) {
    PlayEffect(kClickSound);
    ChessExit();
    if (funConst && (funConst->QuickChannel || funConst->DouyinChannel)) androidYijieExitGame();
}
