/*
 * Shows the achievements in tabs and keeps the visible list in step with progress and claims.
 * showProgress rebuilds the lists from the achievement tool, and switchTbvShow copies the chosen
 * tab's types into curList, from which the cells are counted and filled. A tab press, a poll with
 * new progress and a finished claim all end in switchTbvShow. The layout has to be built first,
 * because showProgress uses the tab bar.
 */
#include "screens/achievements/AchievementTableView.h"

#include "core/ChessSound.h"
#include "data/ChessData.h"
#include "model/AchievementTool.h"
#include "net/NetPromptTool.h"
#include "screens/achievements/AchievementCell.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

bool AchievementTableView::init() {
    if (!ListLayer::init()) return false;
    initShowElem();
    showProgress();
    // The server counts growth by itself, and tells of it only in a poll.
    NetPromptTool::getInstance()->pollNow(this, [this, known = AchievementTool::getInstance()->getAchievementData()] {
        // The comparison is with a copy taken at the opening, so a poll that brings nothing new
        // leaves the list alone.
        if (AchievementTool::getInstance()->getAchievementData() != known) showProgress();
    });
    return true;
}

void AchievementTableView::showProgress() {
    // initElemData appends to the tab lists, so filling the old object again would list each type
    // twice.
    lists = {};
    lists.initElemData(AchievementTool::getInstance()->getAchievementData());
    // After a choice by the player, new progress must not move him to another tab.
    if (hasChosenTab) return switchTbvShow(unfinishedOnly);
    curTab = lists.firstTab();
    switchTbvShow(false);
    tabs->choose(curTab);
    // Cleared after choose, because the tab bar's callback sets it, and a tab picked here must not
    // count as the player's choice.
    hasChosenTab = false;
}

void AchievementTableView::initShowElem() {
    addChild(LayerColor::create(Color4B(0, 0, 0, 180)));
    Sprite* panel = addPicture(this, "img_ui/guanjie/pannel_1.png", uiScreenCentre());
    addTitle(panel);
    const Size size = panel->getContentSize();
    Sprite* frame = addPicture(panel, "img_ui/guanjie/frame_6.png", {size.width / 2, size.height - 89}, kAtTop);
    addList(frame, {.view = {712, 336}, .cell = {712, 105}, .emptyText = "noAchievement"}, {4, 3});
    addTabs(panel);
}

void AchievementTableView::addTitle(Node* panel) {
    const Size size = panel->getContentSize();
    Sprite* bar = addPicture(panel, "img_ui/bg/bg19.png", {size.width / 2, size.height}, kAtTop);
    addPicture(bar, "img_ui/actor_info/projection1.png", middleOf(bar) - Vec2(0, 1));
    addPicture(bar, "img_ui/text/text69.png", middleOf(bar));
    addButton(bar, "close", {.picture = kCross, .anchor = kAtRight, .sound = kCloseSound},
              {size.width - 10, middleOf(bar).y}, [this] { removeFromParent(); });
}

void AchievementTableView::addTabs(Node* panel) {
    const TabLook look{.picture = "img_ui/guanjie/frame_5_wide_2.png",
                       .chosenPicture = "img_ui/guanjie/frame_5_wide_1.png",
                       .step = {154, 0},
                       .text = {.color = {242, 242, 242}, .spacing = 1}};
    tabs = TabBar::create(look, [this](int tab) {
        curTab = tab;
        hasChosenTab = true;
        switchTbvShow(unfinishedOnly);
        // switchTbvShow keeps the scroll position, which would mean nothing in another tab's list.
        setScrolled(0);
    });
    uiAdd(panel, tabs, {89, panel->getContentSize().height - 72}, kAtBottomLeft);
    for (const auto& [tab, record] : vxData->m_mAchievementList)
        tabs->addTab("tab" + std::to_string(tab), record->name);
}

ListCell* AchievementTableView::makeCell() { return createRef<AchievementCell>(this); }

void AchievementTableView::switchTbvShow(bool unfinished) {
    unfinishedOnly = unfinished;
    // curList is a copy, so it has to be fetched anew after each change to lists and before the
    // reload, which reads its size and rows.
    curList = lists.typesOf(curTab, unfinished);
    reloadKeepingPlace();
}

void AchievementTableView::clickSwitchMenu(MenuItem* sender) {
    // The item's look is set for the mode about to begin: selected while only unfinished rows are
    // shown.
    PlayEffect(kClickSound);
    if (unfinishedOnly)
        sender->unselected();
    else
        sender->selected();
    switchTbvShow(!unfinishedOnly);
}

void AchievementTableView::clickReceiveCallBack(int row) {
    // The row number is turned into a type right away, since rows may change places before the
    // claim is answered.
    AchievementTool::getInstance()->sendReceiveRequest(getElemData(row).getType(), this);
}

void AchievementTableView::updateRTDate(int type, int claimedId) {
    // The claim must come before the switch, which would otherwise copy the old order. Passing
    // false also returns the list to showing all rows of the tab.
    lists.claim(type, claimedId);
    switchTbvShow(false);
}
