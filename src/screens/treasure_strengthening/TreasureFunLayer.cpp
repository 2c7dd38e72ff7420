/*
 * Holds the workshop's current page and swaps it for a fresh one on demand. init opens the
 * transform page through the same chooseFunMenu that later calls use, so a page is in place before
 * any link is passed on.
 */
#include "screens/treasure_strengthening/TreasureFunLayer.h"

#include "core/ChessApplication.h"
#include "net/GetNetDateTool.h"
#include "screens/treasure_making/TreasureTransformLayer.h"
#include "screens/treasure_strengthening/TreasureStrengthenLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kClosePlace{415, 206}, kTitlePlace{-383, 211}; // from the middle of the screen
constexpr int kAbovePage = 100;

} // namespace

// What was done here may have fulfilled tasks.
TreasureFunLayer::~TreasureFunLayer() {
    NotificationCenter::getInstance()->postNotification("UI_NEWPLAYER_SEVENDAY_EVENT", this);
    // The layer may be destroyed while the application itself is going down; then no request is
    // sent.
    if (ChessApplication::getInstance()) GetNetDateTool::getInstance()->sendTargetDataRequest();
}

bool TreasureFunLayer::init() {
    if (!YxLayer::init()) return false;
    addBlackBackground();
    const Vec2 centre = uiScreenCentre();
    addButton(this, "close", {.picture = "img_ui/shop/new/btn_close.png", .press = Press::tint, .sound = kSilent},
              centre + kClosePlace, [this] { runFadeOutAction(this, true); });
    addPicture(this, "img_ui/treasure/Strengthen/text_title.png", centre + kTitlePlace, kAtBottomRight)
        ->setLocalZOrder(kAbovePage);
    chooseFunMenu(WorkshopPage::kTransformPage);
    // Without a first page the layer fails to open, which lets setStrengthMenuState use curPage
    // without a test.
    return curPage != nullptr;
}

void TreasureFunLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
}

void TreasureFunLayer::chooseFunMenu(int tab) {
    if (curPage && curPage->getKind() == WorkshopPage::kStrengthenPage && curPage->getCIsSelectLayer())
        return toast(LL("qxzblsxhjxzz"));
    // The cast gives both branches of the choice one common pointer type.
    WorkshopPage* page = tab == WorkshopPage::kStrengthenPage
                             ? static_cast<WorkshopPage*>(TreasureStrengthenLayer::create())
                             : TreasureTransformLayer::create();
    // If the new page cannot be made, the former one stays. Otherwise it is removed only after the
    // new one is added.
    if (!page) return;
    addChild(page);
    if (WorkshopPage* former = std::exchange(curPage, page)) former->removeFromParent();
}

void TreasureFunLayer::setStrengthMenuState(int state) { curPage->setStrengthMenuState(state); }
