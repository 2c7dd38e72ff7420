/*
 * Asks whether to leave the game, on a veil with a centred panel and two buttons. getInstance()
 * hands out one shared layer and builds it when there is none. Cancelling clears the shared
 * pointer and removes the layer, so that the next request builds a new one; confirming calls
 * ChessExit() and does not remove the layer itself.
 */
#include "ui/ExitGameLayer.h"

#include "core/ChessFile.h"
#include "core/ChessSound.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "platform/JavaCalls.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 100};
constexpr Color4B kTextColor{241, 241, 241, 255};
constexpr const char* kFont = "fonts/SourceHanSansCN-Regular.ttf";
constexpr float kFontSize = 20;
constexpr float kTextFromTop = 90;
constexpr float kButtonHeight = 45;
constexpr float kHalfGap = 27;
constexpr int kButtonSound = 0;

Sprite* picture(const char* name) { return Sprite::create(getRespath(name, 0, 1)); }

Label* caption(const char* key) { return Label::createWithTTF(LL(key), getRespath(kFont, 0, 1), kFontSize); }

// The picture with its caption stands for both looks.
MenuItemSprite* button(const char* name, const char* key, std::function<void(Ref*)> callback) {
    MenuItemSprite* item = MenuItemSprite::create(picture(name), nullptr, std::move(callback));
    const Size size = item->getContentSize();
    Label* text = caption(key);
    text->setPosition(size.width / 2, size.height / 2);
    // The item's own picture is a child of order 0, so 1 keeps the caption above it.
    item->addChild(text, 1);
    return item;
}

} // namespace

ExitGameLayer* ExitGameLayer::getInstance() {
    // While the pointer is set a call returns that same layer, which may already have a parent.
    if (!m_pInstance) m_pInstance = createRef<ExitGameLayer>();
    return m_pInstance;
}

bool ExitGameLayer::init() {
    if (!YxLayer::init()) return false;
    initControl();
    return true;
}

void ExitGameLayer::initControl() {
    addChild(LayerColor::create(kVeil));
    Sprite* panel = picture("img_ui/war_ui/war_hero_bg9.png");
    const Size screen = Director::getInstance()->getVisibleSize();
    // The visible area need not begin at (0, 0), so its origin is added to half of its size.
    panel->setPosition(Director::getInstance()->getVisibleOrigin() + Vec2(screen.width / 2, screen.height / 2));
    addChild(panel);
    const Size size = panel->getContentSize();
    const float middle = size.width / 2;

    Sprite* border = picture("img_ui/war_ui/war_border4.png");
    const Size borderSize = border->getContentSize();
    // Sprites are placed by their middle, so half the border's height below the top makes the two
    // edges meet: a border 40 high on a panel 300 high goes to 280.
    border->setPosition(middle, size.height - borderSize.height / 2);
    panel->addChild(border);
    Sprite* title = picture("img_ui/war_ui/war_text12.png");
    title->setPosition(borderSize.width / 2, borderSize.height / 2);
    border->addChild(title);

    Label* question = caption("keyexitgame");
    question->setTextColor(kTextColor);
    question->setPosition(middle, size.height - kTextFromTop);
    panel->addChild(question);

    MenuItem* cancel = button("img_ui/war_ui/war_btn1.png", "quxiao", [this](Ref* sender) { callBackCancel(sender); });
    MenuItem* confirm = button("img_ui/war_ui/war_btn12.png", "queding", [this](Ref* sender) { callBackConfirm(sender); });
    // From the panel's middle to a button's middle. For buttons 120 wide it is 27 + 60 = 87, which
    // leaves 54 between them. Confirm uses the same distance, so the gap is even only if both
    // pictures are equally wide.
    const float side = kHalfGap + cancel->getContentSize().width / 2;
    cancel->setPosition(middle - side, kButtonHeight);
    confirm->setPosition(middle + side, kButtonHeight);
    panel->addChild(Menu::create(cancel, confirm));
}

void ExitGameLayer::callBackCancel(Ref*) {
    PlayEffect(kButtonSound);
    // Cleared before the removal, which may destroy the layer; getInstance() must not hand out a
    // pointer to it afterwards.
    m_pInstance = nullptr;
    removeFromParent();
}

void ExitGameLayer::callBackConfirm(Ref*) {
    PlayEffect(kButtonSound);
    ChessExit();
    // funConst may be null. Only with one of these two flags does the Java side get an exit call
    // of its own after ChessExit().
    if (funConst && (funConst->QuickChannel || funConst->DouyinChannel)) androidYijieExitGame();
}
