/*
 * Keeps two button groups at one shared origin, hidden at first, and shows them by number. A tap
 * makes the click sound; the menu tap also swaps this layer for the menu bar of the story scene.
 */
#include "ui/dialogs/RedeMenuLayer.h"

#include "core/Chess.h"
#include "core/ChessSound.h"
#include "model/History.h"
#include "script/scenes/RedeScreen.h"
#include "ui/dialogs/MenuBarLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SceneCorner.h"

RedeMenuLayer* RedeMenuLayer::create(Screen* screen) { return createRef<RedeMenuLayer>(screen); }

bool RedeMenuLayer::init(Screen* owner) {
    if (!YxLayer::init()) return false;
    screen = owner;
    const Vec2 origin = sceneCorner(uiPicture("new_ui/icon_ui/icon1_1.png"));
    // groupB is added first, so groupA is drawn over it where the two overlap.
    for (Menu** group : {&groupB, &groupA}) {
        *group = Menu::create();
        (*group)->setPosition(origin);
        addChild(*group);
    }
    setLayerVisible(0);
    return true;
}

void RedeMenuLayer::setLayerVisible(int groups) {
    groupB->setVisible(groups == 1 || groups == 2);
    groupA->setVisible(groups == 2);
}

void RedeMenuLayer::setNewGoodsIconVisible(bool visible) {
    if (newGoodsIcon) newGoodsIcon->setVisible(visible);
}

void RedeMenuLayer::click() { PlayEffect(0); }

void RedeMenuLayer::callBackMenu(Ref*) {
    click();
    // On any other active screen the tap only makes its sound and this menu stays visible.
    if (history->activeScreenId != kStoryScreen) return;
    setVisible(false);
    const auto* story = static_cast<RedeScreen*>(Chess::getInstance()->getScreenByID(kStoryScreen));
    if (story && story->menuBar) story->menuBar->setVisible(true);
}
