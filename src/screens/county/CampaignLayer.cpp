/*
 * Shows the county's maps, with one board for the cities and another for the stages of the other
 * views, and lets the player select a stage to fight or sweep. Tabs, arrows, the layer of special
 * events and finished sweeps lead to updateBattleMap(), which swaps the map, fills the slots and
 * selects one through ClickMapWar(). curView decides which board is in use, while viewMapIds and
 * selectedIndex remember map and selection by view. Fighting and single sweeps work on the
 * selected slot.
 */
#include "screens/county/CampaignLayer.h"

#include <span>

#include "model/BattleStart.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/SweepPromptLayer.h"
#include "screens/campaign/Sweeps.h"
#include "screens/county/SpecialEventLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

// The first three are depths on bgSprite and put the special layer above the map but below tabs
// and title. kMapControlDepth counts within mapArea, so its 10 does not lift the arrows over that
// layer.
enum Depth { kSpecialDepth = 1, kTabDepth, kTitleDepth, kMapControlDepth = 10 };
constexpr int kCountyMusic = 101;
constexpr int kTabSound = 147;
constexpr int kFirstTabCaption = 60;
constexpr float kTabWidth = 160, kTabLine = 465;

template <class T>
T* atDepth(Depth depth, T* node) {
    node->setLocalZOrder(depth);
    return node;
}

} // namespace

// --- building ---------------------------------------------------------------

bool CampaignLayer::init(int warId) {
    if (!YxLayer::init()) return false;
    entryWarId = warId;
    initBaseControl();
    initWarMapShow();
    initWarInfoShow();
    addGoodsShowElem();
    initBoard(cities);
    initBoard(items);
    // Needs the parts built before it, since it already draws a map and selects a stage.
    initCurMapShow();
    initSpecialLayer();
    return true;
}

// No guide begins at this screen, so the layer manager does not hear of it.
void CampaignLayer::onEnter() {
    Layer::onEnter();
    history->updateGuide();
}

void CampaignLayer::initBaseControl() {
    addBlurBackground();
    bgSprite = addPicture(this, "img_ui/bg/bg_transparent.png", uiScreenCentre());
    const Vec2 corner{0, bgSprite->getContentSize().height};
    atDepth(kTitleDepth, uiAdd(bgSprite, TitleShowSprite::create(false, "img_ui/event/text7.png"), corner, kAtTopLeft));
    const ButtonLook back{
        .picture = "img_ui/event/_0009_button5.png", .press = Press::tint, .anchor = kAtTopLeft, .sound = kBackSound};
    const Vec2 overFace = corner + Vec2(10, -4); // the bar has the lord's face there
    atDepth(kTitleDepth, addButton(bgSprite, "close", back, overFace, [this] { clickCloseBack(); }));
    addTabs();
    if (entryWarId > 0) ChessPlayMp3(kCountyMusic, false);
}

void CampaignLayer::addTabs() {
    atDepth(kTabDepth, addPicture(bgSprite, "img_ui/actor_info/menu_bg.png", {0, kTabLine}, kAtLeft));
    const TabLook look{"img_ui/button/button2.png", "img_ui/button/button3.png", {kTabWidth, 0}};
    tabs = atDepth(kTabDepth, uiAdd(bgSprite, TabBar::create(look, nullptr), {kTabWidth / 2, kTabLine}));
    for (const Tab tab : {kCityTab, kSideTab, kSpecialTab}) {
        const int caption = kFirstTabCaption + tab;
        tabs->addPictureTab(Fmt("tab%d", tab + 1), Fmt("img_ui/text/text%d_1.png", caption),
                            Fmt("img_ui/text/text%d_2.png", caption))
            ->setCallback([this, tab](Ref*) { clickCallBack(tab); });
        // The plus makes the enum an integer, because C++20 deprecates arithmetic between an enum
        // and a float. A tab of value 2 has its line at 320.
        atDepth(kTitleDepth, addPicture(bgSprite, "img_ui/event/_0018_line3.png", {kTabWidth * +tab, kTabLine}));
    }
    constexpr Color3B kIdle{110, 110, 110}; // there is no fourth tab to choose
    atDepth(kTabDepth, addPicture(bgSprite, look.picture, {3.5f * kTabWidth, kTabLine}))->setColor(kIdle);
}

void CampaignLayer::initWarMapShow() {
    mapArea = uiAdd(bgSprite, Node::create(), {});
    mapFrame = addPicture(mapArea, "img_ui/event/bg.png", {}, kAtBottomLeft);
    // The boards join mapArea later and would cover the controls if these had no depth of their
    // own.
    Node* controls = atDepth(kMapControlDepth, uiAdd(mapArea, Node::create(), {}));
    Sprite* plate = addPicture(controls, "img_ui/event/_0016_cont15.png", {0, 440}, kAtTopLeft);
    const auto [width, height] = plate->getContentSize();
    stateName = addPicture(plate, "img_ui/county/text_county1.png", {width / 2, height - 10}, kAtTop);
    pagingLeftMI = addButton(controls, "pagingLeftMI", {.picture = "img_ui/event/_0012_left.png"}, {38, 244},
                             [this] { clickPagingBack(-1); });
    pagingRightMI = addButton(controls, "pagingRightMI", {.picture = "img_ui/event/_0013_right.png"}, {602, 244},
                              [this] { clickPagingBack(1); });
    sweepMI =
        addButton(controls, "sweepMI",
                  {.picture = "img_ui/event/event_btn1.png", .captionPicture = "img_ui/event/event_btn1_shadow.png"},
                  {564, 30}, [this] { clickSweepBack(true); });
}

void CampaignLayer::initBoard(Board& board) {
    board.node = uiAdd(mapArea, Node::create(), {});
    board.picture = addPicture(board.node, "img_ui/county/map_county1.png", middleOf(mapFrame));
}

void CampaignLayer::initCurMapShow() {
    // These views get a map at once, so a tab or the special layer can open one that was not shown
    // before.
    for (const CountyView view : {kCityView, kSideView, kWeekView, kDailyView, kEndlessView})
        viewMapIds[view] = maps.startOf(view).mapId;
    // The place of the given stage, or the start of the first view if that stage has no place in
    // the county.
    const CountyPlace start = CountyMaps::placeOf(entryWarId).value_or(maps.startOf(maps.firstView()));
    tabs->choose(start.view == kCityView ? kCityTab : start.view == kSideView ? kSideTab : kSpecialTab);
    updateBattleMap(start.view, start.mapId, start.warId, false);
}

void CampaignLayer::initSpecialLayer() {
    specialLayer = SpecialEventLayer::create(this, maps.isWeekEventOpen(), maps.countOpenDailyStages());
    specialLayer->setVisible(false);
    bgSprite->addChild(specialLayer, kSpecialDepth);
}

// --- the map ----------------------------------------------------------------

void CampaignLayer::updateBattleMap(CountyView view, int mapId, int warId, bool fromPaging) {
    // Done before curView changes, so that the board being left is the one cleared.
    for (StageSlot& slot : shownBoard().slots) slot.clear();
    curView = view;
    viewMapIds[view] = mapId;
    cities.node->setVisible(view == kCityView);
    items.node->setVisible(view != kCityView);
    if (const NetMapName* map = vxData->m_mNetMapName[mapId])
        uiSetPicture(shownBoard().picture, Fmt("img_ui/county/map_county%d.png", map->map));

    const auto stages = CountyMaps::stagesOf(mapId);
    showStages(stages);
    // A map without stages has no slot to select, so the selection is left out.
    if (!stages.empty()) ClickMapWar(indexToSelect(static_cast<int>(stages.size()), warId, fromPaging));

    // Daily and endless battles show no arrows if they have a single map; the other views keep
    // theirs.
    const bool hasArrows = (view != kDailyView && view != kEndlessView) || maps.countMaps(view) > 1;
    pagingLeftMI->setVisible(hasArrows);
    pagingRightMI->setVisible(hasArrows);
}

// Slots are made as they are needed, so a map may have any number of stages.
void CampaignLayer::showStages(const std::vector<const NetWarInfo*>& stages) {
    Board& board = shownBoard();
    // Slots are added but not removed: after a map with 8 stages, one with 5 leaves 3 cleared
    // slots at the end.
    while (board.slots.size() < stages.size()) {
        const StageSlot slot = curView == kCityView ? StageSlot::addCity(board.node) : StageSlot::addItem(board.node);
        slot.cityImg->setAnchorPoint(slot.isCity() ? kAtBottomLeft : kAtTopLeft);
        if (slot.starBg) slot.starBg->setOpacity(255);
        board.slots.push_back(slot);
    }
    for (size_t i = 0; i < stages.size(); ++i) {
        const CountyMaps::StageState state = maps.stateOf(curView, *stages[i]);
        board.slots[i].show(*stages[i], state.isOpen, state.isPassed);
    }
}

// Picks the wanted stage, else the remembered index, else the first playable slot. Paging skips
// the first two, as they belong to another map. With nothing playable it takes the last stage if
// all are passed, otherwise the first.
int CampaignLayer::indexToSelect(int stageCount, int warId, bool fromPaging) {
    // Covers just the slots in use, so that cleared ones behind them are not found. A search that
    // fails gives stageCount.
    const std::span slots(shownBoard().slots.data(), stageCount);
    const auto indexOf = [&](auto slot) { return static_cast<int>(slot - slots.begin()); };
    if (!fromPaging) {
        if (const int wanted = indexOf(std::ranges::find(slots, warId, &StageSlot::warId)); wanted < stageCount)
            return wanted;
        // The remembered index may come from a longer map: 7 among 6 stages becomes 5.
        if (selectedIndex.count(curView)) return std::min(selectedIndex[curView], stageCount - 1);
    }
    if (const int firstOpen = indexOf(std::ranges::find_if(slots, &StageSlot::isPlayable)); firstOpen < stageCount)
        return firstOpen;
    return fromPaging && std::ranges::all_of(slots, &StageSlot::isPassed) ? stageCount - 1 : 0;
}

void CampaignLayer::ClickMapWar(int index) {
    std::vector<StageSlot>& slots = shownBoard().slots;
    for (int i = 0; i < std::ssize(slots); ++i) slots[i].setSelected(i == index);
    selectedIndex[curView] = index;
    updateWarInfo(slots[index].warId);
}

// Null if nothing is selected. The pointer goes into the slot vector, so it must not be kept while
// showStages() may add slots.
const StageSlot* CampaignLayer::selectedSlot() const {
    const std::vector<StageSlot>& slots = (curView == kCityView ? cities : items).slots;
    const auto found = std::ranges::find_if(slots, &StageSlot::selected);
    return found == slots.end() ? nullptr : &*found;
}

int CampaignLayer::getSelectedWarId() const { return selectedSlot() ? selectedSlot()->warId : -1; }

// --- what the player taps ---------------------------------------------------

bool CampaignLayer::onTouchBegan(Touch* touch, Event*) {
    const std::vector<StageSlot>& slots = shownBoard().slots;
    // A slot without a positive warId takes no taps.
    const auto touched = std::ranges::find_if(
        slots, [&](const StageSlot& slot) { return slot.warId > 0 && isTouched(slot.cityImg, touch); });
    if (touched == slots.end()) return true;
    PlayEffect(kClickSound);
    if (!touched->selected) ClickMapWar(static_cast<int>(touched - slots.begin()));
    return true;
}

void CampaignLayer::clickCallBack(Tab tab) {
    // A second tap on the special tab goes through, because RunFunction() hides the layer while
    // the tab stays chosen.
    if (tab == tabs->getChosen() && tab != kSpecialTab) return;
    PlayEffect(kTabSound);
    tabs->choose(tab);
    specialLayer->setVisible(tab == kSpecialTab);
    if (tab == kSpecialTab) return;
    const CountyView view = tab == kCityTab ? kCityView : kSideView;
    // With -1 no certain stage is wanted, so the selection remembered for the view comes back.
    updateBattleMap(view, viewMapIds[view], -1, false);
}

void CampaignLayer::RunFunction(int chosen) {
    const auto view = static_cast<CountyView>(chosen);
    // A view that is already shown keeps its map and selection, and just the layer over it goes.
    if (view != curView) updateBattleMap(view, viewMapIds[view], -1, false);
    specialLayer->setVisible(false);
}

void CampaignLayer::clickPagingBack(int step) {
    if (maps.countMaps(curView) > 1)
        updateBattleMap(curView, maps.neighbourOf(curView, viewMapIds[curView], step), -1, true);
}

void CampaignLayer::clickCloseBack() {
    openScreen(GameMainPage::create(false, false));
    removeFromParent();
}

// --- fighting and sweeping --------------------------------------------------

void CampaignLayer::clickBattleBack() {
    if (!selectedSlot()) return;
    // An event's battle leads back to the daily battles, at this map.
    if (curView != kCityView && curView != kSideView) history->dailyMapId = viewMapIds[curView];
    chooseTeamForStage(getSelectedWarId());
}

void CampaignLayer::ChildCloseLayer(int) { openCurrentWar(); }

void CampaignLayer::updateSweepBattleData() {
    // Collects the stages that a sweep of the whole map will send; without one the button is off.
    sweepWarIds.clear();
    for (const StageSlot& slot : shownBoard().slots)
        if (slot.isPlayable() && slot.hasAllStars()) sweepWarIds.push_back(slot.warId);
    sweepMI->setEnabled(!sweepWarIds.empty());
}

void CampaignLayer::clickSweepBack(bool wholeMap) {
    if (!selectedSlot()) return;
    // Kept until the prompt answers through updateRTDate(), which is not told what was to be
    // swept.
    batchSweep = wholeMap;
    openScreen(SweepPromptLayer::create(this));
}

void CampaignLayer::updateRTDate(int confirmed) {
    // Reset even when the player declines, so that the choice does not stay for the next prompt.
    const bool wholeMap = std::exchange(batchSweep, false);
    if (confirmed == kSweepDeclined) return;
    // The selected warId is read before updateBattleMap() clears the slots, so the same stage is
    // selected again.
    const auto redraw = [this] { updateBattleMap(curView, viewMapIds[curView], getSelectedWarId(), false); };
    if (wholeMap)
        sendBatchSweep(this, sweepWarIds, kCountySweeps, redraw);
    else
        sendSweep(this, getSelectedWarId(), kCountySweeps, redraw);
}
