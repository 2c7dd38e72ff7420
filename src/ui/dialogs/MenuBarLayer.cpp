#include "ui/dialogs/MenuBarLayer.h"

#include "battle/hud/ShortcutFunctionLayer.h"
#include "battle/view/BattleScreen.h"
#include "core/Chess.h"
#include "core/ChessApplication.h"
#include "core/ChessSound.h"
#include "core/SpriteGray.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "screens/login/SetLayer.h"
#include "script/scenes/RedeScreen.h"
#include "ui/dialogs/RedeMenuLayer.h"
#include "ui/kit/PictureButton.h"
#include "ui/kit/SceneCorner.h"

namespace {

constexpr int kRetreatQuestion = 4; // the kind of confirmation
constexpr int kSpeeds = 3;
constexpr int kSpeedSetting = 8;
constexpr float kSlideSeconds = 0.5f, kRestSeconds = 5;

std::string iconPicture(int number) { return Fmt("new_ui/icon_ui/icon2_%d.png", number); }
std::string speedPicture(int index) { return iconPicture(100 + index); }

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
    const struct {
        int normal;
        int disabled;
        void (MenuBarLayer::*tapped)(Ref*);
    } buttons[] = {
        {1, 2, &MenuBarLayer::callBackSetting},
        {3, 4, &MenuBarLayer::callBackRetreat},
        {5, 6, &MenuBarLayer::callBackWinCondition},
        {9, 10, &MenuBarLayer::callBackFinish},
    };
    int place = 0;
    for (const auto& [normal, disabled, tapped] : buttons) {
        MenuItemSprite* button =
            uiShrinkingButton(iconPicture(normal), [this, handler = tapped](Ref* sender) { (this->*handler)(sender); });
        button->setDisabledImage(uiPicture(iconPicture(disabled)));
        addButton(place++, button);
    }
    addSpeedButton();
}

void MenuBarLayer::addButton(int place, MenuItemSprite* button) {
    button->setPosition(static_cast<float>(place) * std::trunc(uiPicture(iconPicture(1))->getContentSize().width), 0);
    buttonMenu->addChild(button);
}

void MenuBarLayer::addSpeedButton() {
    speedIndex = history->settingFlags[kSpeedSetting];
    for (Sprite** image : {&speedNormal, &speedPressed, &speedDisabled}) *image = uiPicture(speedPicture(speedIndex));
    addSpriteGray(speedDisabled);
    MenuItemSprite* button = MenuItemSprite::create(speedNormal, speedPressed, speedDisabled,
                                                    [this](Ref* sender) { callBackSpeed(sender); });
    uiShrinkPressed(button);
    addButton(4, button);
}

void MenuBarLayer::addMenuButton(const Vec2& origin) {
    menuButton = uiShrinkingButton(iconPicture(99), [this](Ref* sender) { callBackMenu(sender); });
    menuButtonWidth = menuButton->getContentSize().width;
    menuButtonHome = {std::trunc(ChessViewTool::getInstance()->getScreenSize().width) - menuButtonWidth, 0};
    toggleMenu = uiAddMenu(this, menuButton, menuButtonHome);
    toggleMenu->setPosition(origin);
}

// --- the button that slides away ------------------------------------------

void MenuBarLayer::waitToSlide() { scheduleOnce(&MenuBarLayer::slideOut, kRestSeconds); }

void MenuBarLayer::slideOut(float) { menuButton->runAction(MoveBy::create(kSlideSeconds, {menuButtonWidth / 2, 0})); }

void MenuBarLayer::callBackMenu(Ref*) {
    PlayEffect(0);
    menuButton->stopAllActions();
    menuButton->runAction(MoveTo::create(kSlideSeconds, menuButtonHome));
    waitToSlide();
}

// --- the buttons of the bar -----------------------------------------------

void MenuBarLayer::callBackSetting(Ref*) {
    PlayEffect(0);
    openScreen(createRef<SetLayer>());
}

void MenuBarLayer::callBackRetreat(Ref*) {
    PlayEffect(0);
    openScreen(ShortcutFunctionLayer::create(openBattle(), kRetreatQuestion, 0, 0));
}

void MenuBarLayer::callBackWinCondition(Ref*) { PlayEffect(0); }

// The story has no rounds.
void MenuBarLayer::callBackFinish(Ref*) {
    PlayEffect(0);
    if (auto* battle = dynamic_cast<BattleScreen*>(screen)) battle->nextRound();
}

void MenuBarLayer::callBackSpeed(Ref*) {
    PlayEffect(0);
    speedIndex = speedIndex + 1 < kSpeeds ? speedIndex + 1 : 0;
    for (Sprite* image : {speedNormal, speedPressed, speedDisabled}) uiSetPicture(image, speedPicture(speedIndex));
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
    if (!menu || getMenuEnabled(menu) == enabled) return;
    for (Node* child : menu->getChildren())
        if (auto* item = dynamic_cast<MenuItem*>(child)) item->setEnabled(enabled);
}

// --- touches beside the buttons -------------------------------------------

bool MenuBarLayer::onTouchBegan(Touch*, Event*) {
    if (!isVisible()) return false;
    if (history->activeScreenId == kStoryScreen) {
        const auto* story = static_cast<RedeScreen*>(Chess::getInstance()->getScreenByID(kStoryScreen));
        if (!story || !story->storyLayer || !story->storyLayer->isVisible()) return false;
        PlayEffect(0);
        setVisible(false);
        if (story->menuLayer) story->menuLayer->setVisible(true);
        return true;
    }
    if (history->activeScreenId != kBattleScreen || !buttonMenu->isVisible()) return false;
    PlayEffect(0);
    buttonMenu->setVisible(false);
    return true;
}
