/*
 * Runs the journey's main screen: a land with its road of cities, the chest, and the button for
 * changing maps. iHardMode ties it together, as the index into the maps and stages and the number
 * behind the pictures. The data is loaded before anything is built, because the road and the chest
 * read it. Choosing a map in the list only sends a request; the screen itself turns to the new map
 * when kJourneyPlanned arrives and selectEvent reads the plan from PassInfoTool.
 */
#include "screens/challenges/ThousandMilesWalkLayer.h"

#include "core/SpriteGray.h"
#include "data/JourneyRules.h"
#include "model/PassInfoTool.h"
#include "net/GetNetDateTool.h"
#include "screens/challenges/ExpeditionMainLayer.h"
#include "screens/challenges/ExpeditionNewMainLayer.h"
#include "screens/challenges/ThousandCityListTableView.h"
#include "screens/challenges/ThousandGkInfoLayer.h"
#include "screens/welfare/AccumulateShowReward.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr float kChoiceDelay = 0.2f; // seconds
constexpr const char* kChest = "img_ui/yz/icon_2_1.png";

// Difficulties count from 0 and the picture files from 1, so difficulty 2 uses bg_3.png.
std::string landPicture(int difficulty) { return Fmt("img_ui/qianlixing/new/bg_%d.png", difficulty + 1); }
std::string buttonPicture(int difficulty) { return Fmt("img_ui/qianlixing/new/btn_%d.png", difficulty + 1); }

} // namespace

// The observers capture this layer, so they have to go before it does.
ThousandMilesWalkLayer::~ThousandMilesWalkLayer() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool ThousandMilesWalkLayer::init(int hardMode) {
    if (!YxLayer::init()) return false;
    iHardMode = hardMode;
    initElemData();
    initElemShow();
    NotificationCenter* centre = NotificationCenter::getInstance();
    centre->addObserver(
        this, [this](Ref*) { getItemViewTouch(); }, AccumulateShowReward::kClaimed);
    // Added after initElemShow, because selectEvent works on the table and buttons built there.
    centre->addObserver(
        this, [this](Ref*) { selectEvent(); }, kJourneyPlanned);
    reopenOnNewDay(this, [] { GetNetDateTool::getInstance()->sendExpeditionRequestByTag(1); });
    return true;
}

void ThousandMilesWalkLayer::onExit() {
    YxLayer::onExit();
    // Sent when the layer leaves the running scene, so it does not depend on which button closed
    // it.
    if (history->getNewFirstRechargePop())
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("NEWFIRSTRECHARGELAYER_MAINUI_POP");
}

void ThousandMilesWalkLayer::initElemData() {
    mMapNameMap = journeyMaps();
    mHardWarMap = journeyStages();
    for (const auto& [warId, _] : history->playerInfo->lastWeekWars)
        if (const int difficulty = journeyDifficultyOf(warId); difficulty >= 0)
            mSweepWarMap[journeyGroupOf(difficulty)].insert(warId);
}

int ThousandMilesWalkLayer::shownMapId() const {
    // Answers 0 for a difficulty outside the list of maps.
    return iHardMode >= 0 && iHardMode < std::ssize(mMapNameMap) ? mMapNameMap[iHardMode]->mapid : 0;
}

// --- building -----------------------------------------------------------------

void ThousandMilesWalkLayer::initElemShow() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* frame = addPicture(this, "img_ui/qianlixing/new/frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    addPicture(frame, "img_ui/qianlixing/new/text_1.png", {size.width / 2, size.height - 25.5f});
    frameBg = addPicture(frame, landPicture(iHardMode), {size.width / 2, 4}, kAtBottom);
    frameBg->setName("frameBg");
    tableView = uiAdd(frameBg, ThousandCityListTableView::create(mHardWarMap, iHardMode), {0, -20}, kAtBottomLeft);
    tableView->setName("tableView");
    addMapButtons(size);
    addFrameButtons(frame);
    // Both reloads change buttons, so they come after the two calls that create them.
    reloadGetItemsBtn();
    reloadSdMenuStatus();

    const PassInfoTool* progress = PassInfoTool::getInstance();
    // With neither a plan nor a journey under way the player is sent to choose one. The timer
    // belongs to this layer and lapses if the layer is removed first.
    if (progress->expeditionTypePlan == 0 && progress->expeditionType == 0)
        scheduleOnce(
            "choice", [](float) { openScreen(ExpeditionNewMainLayer::create()); }, kChoiceDelay);
}

void ThousandMilesWalkLayer::addMapButtons(const Size& frameSize) {
    const ButtonLook chest{.picture = kChest, .anchor = kAtBottomRight};
    const Vec2 corner(frameSize.width - 30, 20);
    getItemsBtn = addButton(frameBg, "getItemsBtn", chest, corner, [this] { clickGetItemsMenu(); });
    // The grey chest lies on the same corner with the same size, so it needs the first button to
    // exist. reloadGetItemsBtn shows one of the two at a time.
    const ButtonLook emptyChest{.size = getItemsBtn->getContentSize(), .anchor = kAtBottomRight};
    getItemsBtn2 = addButton(frameBg, "getItemsBtn2", emptyChest, corner, [this] { clickGetItemsMenu2(); });
    addSpriteGray(addCentred(getItemsBtn2, uiPicture(kChest)));
    // Placed by the frame's size although it is a child of the land picture.
    disMenuItem = addButton(frameBg, "disMenuItem", {.picture = buttonPicture(iHardMode), .anchor = kAtTopLeft},
                            {30, frameSize.height - 68}, [this] { clickSwitchHardMenu(); });
}

void ThousandMilesWalkLayer::addFrameButtons(Node* frame) {
    const Size size = frame->getContentSize();
    const ButtonLook help{
        .picture = "img_ui/guide/explain_hero_sign.png", .press = Press::tint, .anchor = kAtTopRight, .sound = kSilent};
    addButton(frame, "help", help, {size.width / 2 + 70, size.height - 10}, [this] { helpBackCall(); });
    addJourneyCloseButton(frame, Press::tint, [this] { clickBackMenu(); });
    const ButtonLook sweep{.picture = "img_ui/event/event_btn1.png",
                           .captionPicture = "img_ui/event/event_btn1_shadow.png",
                           .anchor = kAtBottomLeft,
                           .sound = kSilent};
    sweepMI = addButton(frame, "sweepMI", sweep, {20, 20}, [this] { clickSweepMenu(); });
}

void ThousandMilesWalkLayer::showSelectHardNode(bool show) {
    // Built at the first call and afterwards only shown or hidden. The pointer is tested again
    // because building can leave it null.
    if (!pSelectNode) buildSelectHardNode();
    if (pSelectNode) pSelectNode->setVisible(show);
}

void ThousandMilesWalkLayer::buildSelectHardNode() {
    constexpr int kClosingPanels = 4;
    initCsbNodeAndAction("SelectTableNode.csb");
    pSelectNode = csbRoot;
    ListView* list = nullptr;
    Widget* pattern = nullptr;
    // pSelectNode is already set here, so a layout without these widgets is not built a second
    // time.
    if (!assignUINode(list, "mapNameList") || !assignUINode(pattern, "mapCell")) return;
    const Vec2 frameCorner = uiScreenCentre() - Vec2(480, 270); // the list is no child of the frame
    // The button's position counts from its parent's corner, so the corner's place on the screen
    // is added: the middle less half of 960 by 540.
    pSelectNode->setPosition(frameCorner + disMenuItem->getPosition() + Vec2(25, -10));
    for (int i = 0; i < kClosingPanels; ++i)
        if (Widget* panel = nullptr; assignUINode(panel, Fmt("p_items%d", i)))
            panel->addClickEventListener([this](Ref*) { showSelectHardNode(false); });

    list->removeAllItems();
    for (const NetMapName* map : mMapNameMap) {
        // Maps that are not available get no row, and so no entry in selectCellImgs.
        if (!isJourneyMapAvailable(map->mapid)) continue;
        Widget* row = pattern->clone();
        row->setName(Fmt("map%d", map->mapid));
        row->setVisible(true);
        list->pushBackCustomItem(row);
        row->getChildByName<Text>("cellText")->setString(map->name);
        // Kept by map id, so that showPlannedMap can move the mark without building the rows
        // again.
        Node* mark = selectCellImgs[map->mapid] = row->getChildByName("Image_3");
        mark->setVisible(map->mapid == shownMapId());
        // The id is copied into the handler, which runs long after the loop. The mark is not moved
        // here; that waits for the plan to arrive.
        row->addClickEventListener([this, mapId = map->mapid](Ref*) {
            sendRequest(mapId);
            showSelectHardNode(false);
            ITools::getInstance()->createConfirmNode(LL("lqgkjljsddqnd"), kJourneyQuestionSize, nullptr);
        });
    }
}

// --- refreshing ---------------------------------------------------------------

// A plan that the player cannot ride leaves the screen on its map.
void ThousandMilesWalkLayer::showPlannedMap() {
    const int plan = PassInfoTool::getInstance()->expeditionTypePlan;
    const auto map = std::ranges::find(mMapNameMap, plan, &NetMapName::mapid);
    if (map == mMapNameMap.end() || !isJourneyMapAvailable(plan)) return;
    // The map's place in the list is its difficulty: the third map gives 2.
    iHardMode = static_cast<int>(map - mMapNameMap.begin());
    uiSetPicture(frameBg, landPicture(iHardMode));
    // Unlike in the table's own init, the list exists by now and has to be reloaded to show the
    // new stages.
    tableView->selHardMode(iHardMode, true);
    for (const auto& [mapId, mark] : selectCellImgs) mark->setVisible(mapId == plan);
    reloadGetItemsBtn();
    reloadSdMenuStatus();
}

void ThousandMilesWalkLayer::selectEvent() {
    showPlannedMap();
    // Runs even if the plan was turned down; the button then just gets the picture of the
    // unchanged difficulty.
    reloadSelectHardBtn();
}

void ThousandMilesWalkLayer::reloadSelectHardBtn() { disMenuItem->setPicture(buttonPicture(iHardMode)); }

void ThousandMilesWalkLayer::reloadGetItemsBtn() {
    // Looks at the shown difficulty only, so it has to run again after each change of iHardMode.
    const bool isEmpty = uncollectedStages(mHardWarMap[iHardMode]).empty();
    getItemsBtn->setVisible(!isEmpty);
    getItemsBtn2->setVisible(isEmpty);
}

// Sweeping is switched off for the journey.
void ThousandMilesWalkLayer::reloadSdMenuStatus() { sweepMI->setVisible(false); }

// --- buttons ------------------------------------------------------------------

void ThousandMilesWalkLayer::clickSwitchHardMenu() {
    // Once a journey has begun, the map can no longer be switched from here.
    if (PassInfoTool::getInstance()->expeditionType != 0) return toast(LL("ysddqndgk"));
    openScreen(ExpeditionNewMainLayer::create());
}

void ThousandMilesWalkLayer::helpBackCall() { openScreen(HelpLayer::createImg("yz_info_help", "")); }

void ThousandMilesWalkLayer::clickBackMenu() {
    ExpeditionMainLayer::removeHidden();
    removeFromParent();
}

void ThousandMilesWalkLayer::clickInfoMenu() {
    PlayEffect(kClickSound);
    openScreen(createRef<ThousandGkInfoLayer>());
}

void ThousandMilesWalkLayer::clickBattleMenu() { PlayEffect(kClickSound); }

// Spells a stage's number in words up to 99 and sets them into the "disguan" text. From 100 on it
// answers the bare digits, without that text.
std::string ThousandMilesWalkLayer::getGKIndexName(int number) {
    if (number >= 100) return std::to_string(number);
    const auto word = [](int digit) -> std::string { return LL(Fmt("shuzi%d", digit).c_str()); };
    const int tens = number / 10, ones = number % 10;
    std::string words;
    // The tens digit is spoken from 20 on: 25 becomes the words for 2, 10 and 5, but 12 just those
    // for 10 and 2.
    if (tens > 1) words += word(tens);
    if (tens > 0) words += word(10);
    // A zero is left out after tens, so 20 is 2 and 10, while 0 alone still gets its word.
    if (ones != 0 || tens == 0) words += word(ones);
    return Fmt(LL("disguan"), words);
}
