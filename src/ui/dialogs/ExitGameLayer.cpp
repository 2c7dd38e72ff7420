/*
 * Builds the quit dialog and keeps at most one current instance through a shared weak pointer.
 * ask() fetches or creates that instance and hangs it on the running scene; init draws the panel,
 * the question and, during a battle, what leaving would cost. Cancelling forgets the instance and
 * removes it, so the next ask() builds a new one with a fresh warning. Confirming ends the game.
 */
#include "ui/dialogs/ExitGameLayer.h"

#include "battle/view/BattleScreen.h"
#include "core/ChessSound.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "platform/JavaCalls.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kTextColor{241, 241, 241};
constexpr Color3B kWarningColor{255, 182, 9};
constexpr float kFontSize = 20;
constexpr float kTextFromTop = 90;
constexpr float kButtonHeight = 45;
constexpr float kHalfGap = 27;
constexpr int kDialogZ = 999;

ButtonLook answer(const char* picture, const char* key, const Vec2& anchor) {
    return {
        .picture = picture, .caption = LL(key), .text = {.size = kFontSize}, .press = Press::none, .anchor = anchor};
}

} // namespace

ExitGameLayer* ExitGameLayer::getInstance() {
    if (!m_pInstance) m_pInstance = createRef<ExitGameLayer>();
    return m_pInstance;
}

void ExitGameLayer::ask() {
    Scene* scene = Director::getInstance()->getRunningScene();
    // Without a running scene nothing is created, as there would be nothing to hold the dialog.
    ExitGameLayer* dialog = scene ? getInstance() : nullptr;
    // A node may have only one parent, so a dialog already on show is not added again.
    if (dialog && !dialog->isRunning()) scene->addChild(dialog, kDialogZ);
}

bool ExitGameLayer::init() {
    if (!YxLayer::init()) return false;
    initControl();
    return true;
}

void ExitGameLayer::initControl() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, "img_ui/war_ui/war_hero_bg9.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    const float middle = size.width / 2;
    Sprite* border = uiPicture("img_ui/war_ui/war_border4.png");
    uiAdd(panel, border, {middle, size.height - border->getContentSize().height / 2});
    addCentred(border, uiPicture("img_ui/war_ui/war_text12.png"));
    addLabel(panel, LL("keyexitgame"), {.size = kFontSize, .color = kTextColor}, {middle, size.height - kTextFromTop});

    const BattleScreen* battle = BattleScreen::current();
    // The warning appears only when there is a battle and it names a loss; it sits 28 below the
    // question.
    if (const char* loss = battle ? battle->lossByLeaving() : nullptr)
        addLabel(panel, loss, {.size = 16, .color = kWarningColor}, {middle, size.height - kTextFromTop - 28});

    // The buttons are anchored by their inner edges, 27 to either side of the middle, so the gap
    // stays 54 whatever their width.
    addButton(panel, "cancel", answer("img_ui/war_ui/war_btn1.png", "quxiao", kAtRight),
              {middle - kHalfGap, kButtonHeight}, [this] { callBackCancel(); });
    addButton(panel, "confirm", answer("img_ui/war_ui/war_btn12.png", "queding", kAtLeft),
              {middle + kHalfGap, kButtonHeight}, [this] { callBackConfirm(); });
}

void ExitGameLayer::callBackCancel() {
    // Cleared before the removal, so that getInstance cannot hand out a dialog that is on its way
    // out.
    m_pInstance = nullptr;
    removeFromParent();
}

void ExitGameLayer::callBackConfirm() {
    ChessExit();
    if (funConst && (funConst->QuickChannel || funConst->DouyinChannel)) androidYijieExitGame();
}
