/*
 * Runs the button bar of a story or battle and a separate menu button at the right edge. init
 * places both from one scene corner and starts the timer that slides the menu button away; tapping
 * that button brings it back and restarts the timer. The bar's buttons open other screens, end the
 * round or step the speed, whose value lives in the shared history settings. A touch beside the
 * buttons puts the bar away, in a different way for story and battle.
 */
#include "ui/dialogs/MenuBarLayer.h"

#include "battle/hud/ShortcutFunctionLayer.h"
#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "screens/login/SetLayer.h"
#include "script/scenes/RedeScreen.h"
#include "ui/dialogs/RedeMenuLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SceneCorner.h"

namespace {

constexpr int kRetreatQuestion = 4; // the kind of confirmation
constexpr int kSpeeds = 3;
constexpr float kSlideSeconds = 0.5f, kRestSeconds = 5;

std::string iconPicture(int number) { return Fmt("new_ui/icon_ui/icon2_%d.png", number); }
// The speeds 0 to 2 use the icons numbered 100 to 102.
std::string speedPicture(int index) { return iconPicture(100 + index); }

ButtonLook icon(int normal, int disabled) {
    return {.picture = iconPicture(normal), .disabledPicture = iconPicture(disabled)};
}

BattleScreen* openBattle() { return static_cast<BattleScreen*>(Chess::getInstance()->getScreenByID(kBattleScreen)); }

} // namespace

MenuBarLayer* MenuBarLayer::create(Screen* screen) { return createRef<MenuBarLayer>(screen); }

bool MenuBarLayer::init(Screen* owner) {
    if (!YxLayer::init()) return false;
    screen = owner;
    const Vec2 origin = sceneCorner(uiPicture(iconPicture(1)));
    addButtons(origin);
    addMenuButton(origin);
    waitToSlide();
    return true;
}

// --- building -------------------------------------------------------------

void MenuBarLayer::addButtons(const Vec2& origin) {
    buttonMenu = Menu::create();
    buttonMenu->setPosition(origin);
    addChild(buttonMenu);
    // Read before the buttons are made, because the speed button's first picture depends on it.
    speedIndex = history->settingFlags[kSpeedSetting];
    addToBar("settings", icon(1, 2), [this] { callBackSetting(); });
    addToBar("retreat", icon(3, 4), [this] { callBackRetreat(); });
    addToBar("winCondition", icon(5, 6), nullptr);
    addToBar("finish", icon(9, 10), [this] { callBackFinish(); });
    speedButton = addToBar("speed", {.picture = speedPicture(speedIndex)}, [this] { callBackSpeed(); });
}

// Each button's place follows from how many the menu already holds, so the order of the calls is
// the order from left to right. With an icon 64.5 wide the step is 64 and the third button stands
// at 128.
PictureButton* MenuBarLayer::addToBar(const char* name, const ButtonLook& look, std::function<void()> onTap) {
    const float step = std::trunc(uiPicture(iconPicture(1))->getContentSize().width);
    return addButton(buttonMenu, name, look, {step * static_cast<float>(buttonMenu->getChildrenCount()), 0},
                     std::move(onTap));
}

void MenuBarLayer::addMenuButton(const Vec2& origin) {
    // Made at the origin first, since its own width is needed to work out its place at the right
    // edge.
    menuButton = addButton(this, "menu", {.picture = iconPicture(99)}, {}, [this] { callBackMenu(); });
    menuButtonWidth = menuButton->getContentSize().width;
    menuButtonHome =
        origin + Vec2(std::trunc(ChessViewTool::getInstance()->getScreenSize().width) - menuButtonWidth, 0);
    menuButton->setPosition(menuButtonHome);
}

// --- the button that slides away ------------------------------------------

void MenuBarLayer::waitToSlide() { scheduleOnce(&MenuBarLayer::slideOut, kRestSeconds); }

// Moves by half the button's width, which leaves the other half in sight to be tapped.
void MenuBarLayer::slideOut(float) { menuButton->runAction(MoveBy::create(kSlideSeconds, {menuButtonWidth / 2, 0})); }

void MenuBarLayer::callBackMenu() {
    // A slide still under way would pull against the way back, so it is stopped first. MoveTo aims
    // at the stored home, so the button arrives there from wherever it was halted.
    menuButton->stopAllActions();
    menuButton->runAction(MoveTo::create(kSlideSeconds, menuButtonHome));
    waitToSlide();
}

// --- the buttons of the bar -----------------------------------------------

void MenuBarLayer::callBackSetting() { openScreen(createRef<SetLayer>()); }

void MenuBarLayer::callBackRetreat() {
    openScreen(ShortcutFunctionLayer::create(openBattle(), kRetreatQuestion, 0, 0));
}

// The story has no rounds.
void MenuBarLayer::callBackFinish() {
    // The cast gives null for any other kind of screen, and the tap then does nothing.
    if (auto* battle = dynamic_cast<BattleScreen*>(screen)) battle->nextRound();
}

// Steps through 0, 1, 2 and back to 0, then updates the picture and saves the choice at once, so a
// bar created later starts with the same speed.
void MenuBarLayer::callBackSpeed() {
    speedIndex = speedIndex + 1 < kSpeeds ? speedIndex + 1 : 0;
    speedButton->setPicture(speedPicture(speedIndex));
    history->settingFlags[kSpeedSetting] = static_cast<signed char>(speedIndex);
    vxData->saveSettingFlag();
}

void MenuBarLayer::callBackCollect(Ref*) { PlayEffect(0); }

void MenuBarLayer::callBackAutoRun(Ref*) {
    PlayEffect(0);
    history->autoRun = !history->autoRun;
}

bool MenuBarLayer::getMenuEnabled(Menu* menu) {
    if (!menu || menu->getChildren().empty()) return false;
    const auto* first = dynamic_cast<MenuItem*>(menu->getChildren()[0]);
    return first && first->isEnabled();
}

void MenuBarLayer::SetMenuEnabled(Menu* menu, bool enabled) {
    // The first item stands for the whole menu: if it already has the wanted state, nothing is
    // changed. Children that are not menu items are passed over.
    if (!menu || getMenuEnabled(menu) == enabled) return;
    for (Node* child : menu->getChildren())
        if (auto* item = dynamic_cast<MenuItem*>(child)) item->setEnabled(enabled);
}

// --- touches beside the buttons -------------------------------------------

bool MenuBarLayer::onTouchBegan(Touch*, Event*) {
    if (!isVisible()) return false;
    if (history->activeScreenId == kStoryScreen) {
        const auto* story = static_cast<RedeScreen*>(Chess::getInstance()->getScreenByID(kStoryScreen));
        // While the story layer is absent or hidden the touch is refused and stays free for other
        // listeners.
        if (!story || !story->storyLayer || !story->storyLayer->isVisible()) return false;
        PlayEffect(0);
        // In a story the whole bar gives way to the story's own menu layer.
        setVisible(false);
        if (story->menuLayer) story->menuLayer->setVisible(true);
        return true;
    }
    if (history->activeScreenId != kBattleScreen || !buttonMenu->isVisible()) return false;
    PlayEffect(0);
    // In a battle only the row of buttons is hidden; the sliding button is a child of the layer
    // itself and stays.
    buttonMenu->setVisible(false);
    return true;
}
