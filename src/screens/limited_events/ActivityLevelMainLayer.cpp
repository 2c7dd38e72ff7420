/*
 * Runs the event-stage screen: tabs, levels and, at the right, a panel made for the event's kind.
 * Clicks write the chosen tab or level into the model, and the lists and the panel are then drawn
 * from it, so the model must be changed before a redraw. showTab rebuilds the level list, while a
 * click on a level just refreshes the cells. Claiming a star box and resetting the defence stages
 * go through the server, and their replies change the model first and the screen after.
 */
#include "screens/limited_events/ActivityLevelMainLayer.h"

#include "model/LimitedLoopDataModel.h"
#include "screens/campaign/StageParts.h"
#include "screens/limited_events/ActivityLevelBreakNode.h"
#include "screens/limited_events/EventPictures.h"
#include "screens/story_hall/RomanceTableView.h"
#include "screens/welfare/AccumulateShowReward.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/generals/HeroListLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr float kTabFade = 5, kLevelFade = 2, kFadeMargin = 10;
constexpr const char* kLevelsChanged = "ACTIVITYLEVEL_UPDATE";

template <class Panel>
ActivityLevelChildNode* make() {
    return createRef<Panel>();
}

// A kind without an entry here has no panel, and init fails for it. A new kind needs its line here
// as well as its subclass.
const std::map<LimitedLoopAcType, ActivityLevelChildNode* (*)()> kPanels = {
    {AC_DEFENCE, make<ActivityLevelDefenceNode>},
    {AC_STAR, make<ActivityLevelStarNode>},
    {AC_ROMANCE, make<ActivityLevelRomanceNode>},
    {AC_BREAK, make<ActivityLevelBreakNode>},
    {AC_ARMS_CHALLENGE, make<ActivityLevelArmsChallengeNode>},
};

LimitedLoopDataModel& model() { return *LimitedLoopDataModel::getInstance(); }

void showChosen(Text* text) {
    text->setTextColor({255, 255, 162, 255});
    text->enableShadow({62, 109, 172, 255}, {1, -1});
    text->enableOutline({114, 114, 151, 255}, 1);
}

} // namespace

// The observer added in init captures this layer, so it must be gone before the layer is.
ActivityLevelMainLayer::~ActivityLevelMainLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool ActivityLevelMainLayer::init(LimitedLoopAcType kind) {
    acType = kind;
    const auto panel = kPanels.find(kind);
    // levels() later dereferences this same data pointer, so a kind without data must stop here.
    if (panel == kPanels.end() || !model().getData<AcLevelData>(kind) || !YxLayer::init()) return false;
    addBlurBackground();
    childNode = panel->second();
    if (!childNode || !initElemShow()) return false;
    // The panel waits until now to be attached, as rightNode is unknown until initElemShow has
    // found it.
    rightNode->addChild(childNode);
    loadTabShow();
    showTab();
    // The message repaints the level cells that exist and the panel; it builds no tabs or levels
    // anew.
    NotificationCenter::getInstance()->addObserver(
        this,
        [this](Ref*) {
            updateLevelListShow();
            updateLevelShow();
        },
        kLevelsChanged);
    return true;
}

AcLevelData& ActivityLevelMainLayer::levels() const { return *model().getData<AcLevelData>(acType); }

// --- building --------------------------------------------------------------------

bool ActivityLevelMainLayer::initElemShow() {
    initCsbNodeAndAction("ActivityLevelMainNode_New.csb");
    if (!assignUINode(bg, "bg") || !assignUINode(rightNode, "rightNode") || !assignUINode(boxBg, "boxBg") ||
        !assignUINode(tabList, "tabList") || !assignUINode(warSelectList, "warSelectList") ||
        !assignUINode(levelCell, "levelCell") || !assignUINode(tabCell, "tabCell") ||
        !assignUINode(resetButton, "btn_reset"))
        return false;
    for (ListView* list : {tabList, warSelectList}) list->setScrollBarEnabled(false);
    for (Widget* hidden : {tabCell, levelCell}) hidden->setVisible(false);
    addListViewFadeBound(warSelectList, kLevelFade, kFadeMargin);
    addListViewFadeBound(tabList, kTabFade, kFadeMargin);
    initButtons();
    initStarBoxes();
    return true;
}

void ActivityLevelMainLayer::initButtons() {
    addBtnEvent(cellPart<Widget>(bg, "btn_help"),
                [this] { openScreen(HelpLayer::createImg(model().acDataMap[acType].tipIcon, "")); });
    addBtnEvent(resetButton, [this] { ITools::getInstance()->createConfirmNode(LL("qrczjd"), 20, this); });
    addBtnEvent(cellPart<Widget>(bg, "btn_close"), [this] { close(); });
}

void ActivityLevelMainLayer::initStarBoxes() {
    // One number serves as the box's index, the end of its panel's name and its place in
    // starBoxes, and boxStars gives the stars it needs. updateStarBoxList and onClickBox depend on
    // that match.
    for (int index = 0; index < std::ssize(AcStarData::boxStars); ++index) {
        Node* panel = cellPart(boxBg, Fmt("boxPanel_%d", index).c_str());
        auto* image = cellPart<ImageView>(panel, "box");
        addBtnEvent(image, [this, index] { onClickBox(index); });
        Node* light = uiAdd(cellPart(panel, "armatureNode"), boxLights.play(), {20, 20});
        auto* stars = cellPart<Text>(panel, "text_star");
        stars->setString(std::to_string(AcStarData::boxStars[index]));
        stars->enableOutline(Color4B::BLACK, 1);
        starBoxes.push_back({image, light, stars});
    }
}

// --- tabs ------------------------------------------------------------------------

void ActivityLevelMainLayer::loadTabShow() {
    tabList->removeAllItems();
    for (const auto& [tab, title] : levels().tabTitleMap) {
        Widget* cell = appendCopy(tabList, tabCell);
        cell->setTag(tab);
        cell->setName(Fmt("tab%d", tab));
        cellPart<Text>(cell, "titleText")->setString(title);
        cell->setTouchEnabled(true);
        // The tab is captured by value, as the loop's reference is gone by the time of a click.
        cell->addClickEventListener([this, tab = tab](Ref*) { onClickTab(tab); });
    }
    tabList->forceDoLayout();
    setListViewChildrenFadeOpacity(tabList, kLevelFade, kFadeMargin);
}

void ActivityLevelMainLayer::updateTabShow() {
    for (Widget* cell : tabList->getItems())
        showPicture(static_cast<ImageView*>(cell), cell->getTag() == levels().getTabSelectedIndex()
                                                       ? "activityLevelMain/new/Bg_xhm04.png"
                                                       : "activityLevelMain/new/Bg_xhm05.png");
}

void ActivityLevelMainLayer::onClickTab(int tab) {
    if (!levels().isTabOpen(tab)) return toast(LL("qtgqzgk"));
    levels().setTabSelectedIndex(tab);
    showTab();
}

void ActivityLevelMainLayer::showTab() {
    // The cells of the new tab must exist before they are painted, so the list is rebuilt first.
    loadLevelListShow();
    updateTabShow();
    updateLevelListShow();
    updateLevelShow();
    updateOtherShow();
}

// --- levels ------------------------------------------------------------------------

void ActivityLevelMainLayer::loadLevelListShow() {
    warSelectList->removeAllItems();
    for (const auto& [level, _] : levels().levelWarIdMap[levels().getTabSelectedIndex()]) {
        Widget* cell = appendCopy(warSelectList, levelCell);
        cell->setTag(level);
        cell->setName(Fmt("level%d", level));
        // Levels count from 0 in the model but from 1 for the player: level 4 is shown as 5.
        cellPart<Text>(cell, "warCellText")->setString(LF("guanka", level + 1));
        cell->addClickEventListener([this, level = level](Ref*) { onClickLevel(level); });
    }
    warSelectList->forceDoLayout();
    // Aims two places before the chosen level, so that what precedes it is in view: level 7 jumps
    // to item 5, and level 1 to item 0 instead of -1. Level numbers are used as places in the list
    // here, so they must run from 0 without gaps.
    warSelectList->jumpToItem(std::max(levels().getSelectedLevel() - 2, 0));
    setListViewChildrenFadeOpacity(warSelectList, kLevelFade, kFadeMargin);
}

void ActivityLevelMainLayer::updateLevelListShow() {
    for (Widget* cell : warSelectList->getItems()) updateLevelCellShow(cell);
}

void ActivityLevelMainLayer::updateLevelCellShow(Widget* cell) {
    const int tab = levels().getTabSelectedIndex(), level = cell->getTag();
    const bool isOpen = levels().levelStatusMap[tab][level] == AcLevelData::kOpen;
    // A closed level isn't marked as chosen, even if the model has it selected.
    const bool isChosen = isOpen && level == levels().getSelectedLevel();
    cellPart(cell, "img_pass")->setVisible(levels().levelPassMap[tab][level]);
    cellPart(cell, "warSelectedImg")->setVisible(isChosen);
    cell->setTouchEnabled(isOpen);
    showPicture(static_cast<ImageView*>(cell),
                isOpen ? "uistudio/YellowSky/bg_htmj15.png" : "uistudio/YellowSky/bg_htmj16.png");
    auto* text = cellPart<Text>(cell, "warCellText");
    if (isChosen)
        showChosen(text);
    else
        text->setTextColor({193, 193, 193, 255});
}

void ActivityLevelMainLayer::onClickLevel(int level) {
    // The choice is kept by tab, so that each tab has its own selected level.
    levels().levelSelectedMap[levels().getTabSelectedIndex()] = level;
    updateLevelListShow();
    updateLevelShow();
}

void ActivityLevelMainLayer::updateLevelShow() { childNode->updateShow(); }

// --- what only some kinds have ---------------------------------------------------------

void ActivityLevelMainLayer::updateOtherShow() {
    resetButton->setVisible(acType == AC_DEFENCE);
    boxBg->setVisible(acType == AC_STAR);
    if (acType == AC_STAR) updateStarBoxList();
    // This runs from showTab, so a click on another level of the same tab opens no list of
    // generals; there the panel's battle button alone reflects who is missing.
    if (acType == AC_ROMANCE) askForGenerals();
}

void ActivityLevelMainLayer::updateStarBoxList() {
    for (size_t index = 0; index < starBoxes.size(); ++index) {
        const auto status = starData().boxStatusMap[starData().getTabSelectedIndex()][AcStarData::boxStars[index]];
        // A box not reached and a claimable one share a picture and differ by the light; a claimed
        // one has its own picture and no light.
        showPicture(starBoxes[index].image, status == AcStarData::kClaimed ? "img_ui/activity/new/icon_2_2.png"
                                                                           : "img_ui/activity/new/icon_2_1.png");
        starBoxes[index].light->setVisible(status == AcStarData::kClaimable);
    }
}

// Tells who is missing for the selected scene. This may happen before the screen itself is shown.
void ActivityLevelMainLayer::askForGenerals() {
    constexpr int kAboveScreens = 99;
    const std::map<int, int> generals = generalsForScene(levels().getSelectedWar());
    if (!ownsAll(generals))
        ChessApplication::getInstance()->AddFunctionLayer(HeroListLayer::create(generals), kAboveScreens);
}

void ActivityLevelMainLayer::onClickBox(int index) {
    if (acType != AC_STAR) return;
    const int stars = AcStarData::boxStars[index];
    // starBoxForm reads the box from the model, so it must be set before either request is built.
    starData().setCurrentBoxStar(stars);
    switch (starData().boxStatusMap[starData().getTabSelectedIndex()][stars]) {
    case AcStarData::kNotReached: return sendLookStarBoxRequest();
    case AcStarData::kClaimable: return sendReceiveStarBoxRequest();
    case AcStarData::kClaimed: return;
    }
}

// --- requests -----------------------------------------------------------------------

// Their tables of rewards have numbers among the wars.
NetForm ActivityLevelMainLayer::starBoxForm() const {
    constexpr int kTables[] = {9998, 9999};
    const int tab = starData().getTabSelectedIndex();
    return NetForm::ofPlayer()
        .add("star", starData().getCurrentBoxStar())
        .add("aid", model().getAcId())
        .add("warID", tab < std::ssize(kTables) ? kTables[tab] : 0);
}

void ActivityLevelMainLayer::sendLookStarBoxRequest() {
    const auto onReply = [](const Json::Value& result) {
        openScreen(AccumulateShowReward::create(sumOfGoods(jsonMember(result, "goods")), false, false));
    };
    ITools::getInstance()->call("getActivitiesRewardDetail", starBoxForm(), this, onReply,
                                {.tag = "Post_getActivitiesReward"});
}

void ActivityLevelMainLayer::sendReceiveStarBoxRequest() {
    // The tab is fixed when the request goes out, as the player may change tabs before the reply.
    // The claim is then marked under the tab it was made for, while the boxes are redrawn for the
    // one now selected.
    const auto onReply = [this, tab = starData().getTabSelectedIndex()](const Json::Value& result) {
        showRewards(result);
        starData().markClaimed(jsonMember(result, "reward_star"), tab);
        updateStarBoxList();
    };
    ITools::getInstance()->call("getActivitiesRewardMonth", starBoxForm(), this, onReply,
                                {.tag = "Post_getActivitiesReward"});
}

void ActivityLevelMainLayer::sendResetRequest() {
    const int tab = levels().getTabSelectedIndex();
    const auto onReply = [this, tab](const Json::Value& result) {
        // These records are emptied in the reply and not at the click, so nothing is dropped
        // before the server has answered.
        for (auto* carried : {&history->guardHeroHp, &history->guardHeroMp, &history->guardDeadHeroes})
            carried->clear();
        levels().loadJson(result);
        // Comes after loadJson, so that nothing loaded there can undo the return to the first
        // level.
        levels().levelSelectedMap[tab] = 0;
        updateLevelListShow();
        updateLevelShow();
    };
    // The request counts from 1: tab 0 is sent as id 1.
    ITools::getInstance()->call("resetGuardWarId", NetForm::ofPlayer().add("id", tab + 1), this, onReply,
                                {.tag = "ResetGuardWarId"});
}
