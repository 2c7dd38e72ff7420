/*
 * Pages through chapters, each pairing a normal map with an elite one. init settles which chapter
 * and view to open with. updateBattleMap then fills the slots of both views, restores a selection
 * in each and gathers the stages for a batch sweep; paging, changed progress and finished sweeps
 * go through it again. A tap selects a slot and opens its dialog, whose report returns to
 * childCallBack and leads to a battle or a sweep. Both take their stage from the selected slot, so
 * the selection has to outlive the dialogs.
 */
#include "screens/campaign/MainQuestLayer.h"

#include "model/BattleStart.h"
#include "model/PassInfoTool.h"
#include "screens/campaign/Chapters.h"
#include "screens/campaign/MainQuestDialogLayer.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/SweepPromptLayer.h"
#include "screens/campaign/Sweeps.h"
#include "ui/kit/Kit.h"

namespace {

// Only the first stage is tested for being unlocked, as the entry to the map. After that, one
// stage that dayWarIsPassWar does not count as passed is enough.
bool hasStageForToday(int mapId) {
    const IntMap& stages = vxData->m_mMapWarIds[mapId];
    if (stages.empty() || !isStageUnlocked(*vxData->m_mNetWarInfo[stages.begin()->first])) return false;
    return std::any_of(stages.begin(), stages.end(),
                       [](const auto& stage) { return !PassInfoTool::getInstance()->dayWarIsPassWar(stage.first); });
}

std::optional<int> firstSlot(const std::vector<StageSlot>& slots,
                             const std::function<bool(const StageSlot&)>& matches) {
    const auto found = std::ranges::find_if(slots, matches);
    return found == slots.end() ? std::nullopt : std::optional(static_cast<int>(found - slots.begin()));
}

} // namespace

// The event carries a pointer to a local string, so a listener may read the name during the
// dispatch but must not keep the pointer.
MainQuestLayer::~MainQuestLayer() {
    std::string name = className();
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("LAYER_CLOSE", &name);
    if (ChessApplication* game = ChessApplication::getInstance()) game->removeUnusedTextures();
}

// The map data has to come first: without a single chapter the screen is refused, because
// updateBattleMap indexes chapterMapIds unchecked. The chapter and view must be settled before the
// first updateBattleMap, which also receives entryWarId as initCurMapShow may have advanced it.
bool MainQuestLayer::init(int warId) {
    if (!YxLayer::init()) return false;
    entryWarId = warId;
    weekDay = ITools::getInstance()->getWeekNum();
    initMapData();
    if (chapterMapIds.empty()) return false;
    initBaseControl();
    initWarMapShow();
    initCurMapShow();
    updateBattleMap(entryWarId, false);
    return true;
}

void MainQuestLayer::onEnter() {
    YxLayer::onEnter();
    history->updateGuide();
}

void MainQuestLayer::onExit() {
    YxLayer::onExit();
    if (history && history->getNewFirstRechargePop())
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(kFirstTopUpWanted, nullptr);
}

// --- building ---------------------------------------------------------------

void MainQuestLayer::initMapData() {
    // The maps are paired by their place in the two ascending lists, and what is left over in the
    // longer list is dropped: 10 normal and 8 elite maps make 8 chapters.
    const std::vector<int> normal = mapsOfType(kNormal), elite = mapsOfType(kElite);
    for (size_t i = 0; i < std::min(normal.size(), elite.size()); ++i)
        chapterMapIds.push_back({{kNormal, normal[i]}, {kElite, elite[i]}});
}

void MainQuestLayer::initBaseControl() {
    mapFrame = StageMapFrame::add(this, "img_ui/event/new/text_1.png");
    if (entryWarId > 0) ChessPlayMp3(kStageMapMusic, false);
}

void MainQuestLayer::initWarMapShow() {
    Sprite* map = mapFrame.mapPanel;
    line = addPicture(map, "img_ui/event/new/line_1.png", middleOf(map));
    line->setName("line");
    mapFrame.addArrows([this](int step) { clickPagingBack(step); });
    sweepButton = addButton(map, "sweepMI",
                            {.picture = "img_ui/event/event_btn2.png",
                             .captionPicture = "img_ui/event/event_btn1_shadow.png",
                             .anchor = kAtBottomLeft},
                            {20, 20}, [this] { clickSweepBack(); });
    for (const View view : {kNormal, kElite}) viewNodes[view] = uiAdd(mapFrame.frame, Node::create(), {});
    listenToTaps(map, [this](Touch* touch) { tapped(touch); });
}

// Empty for a stage that the tables lack, which ends the loop before its first round, and for a
// stage whose map is of the other view or has no partner.
std::optional<int> MainQuestLayer::chapterOf(View view, int warId) const {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    for (size_t chapter = 0; war && chapter < chapterMapIds.size(); ++chapter)
        if (chapterMapIds[chapter].at(view) == war->mapid) return static_cast<int>(chapter);
    return std::nullopt;
}

void MainQuestLayer::initCurMapShow() {
    if (entryWarId < 0) return openWhereProgressStands();
    if (chapterOf(kNormal, entryWarId)) {
        // A normal stage that is already passed gives way to the next id, provided that id also
        // lies on a normal map of some chapter. Coming in with a passed 12 focuses 13, even if 13
        // opens the next chapter.
        if (PassInfoTool::getInstance()->nomalWarIsPassWar(entryWarId) && chapterOf(kNormal, entryWarId + 1))
            ++entryWarId;
    } else if (chapterOf(kElite, entryWarId)) {
        curView = kElite;
    }
    // A stage found in neither view falls back to the first chapter, with the normal view current.
    curChapter = chapterOf(curView, entryWarId).value_or(0);
}

// Walks back from the last chapter to the nearest one with something left to play on its normal
// map. Chapter 0 is taken untested, so the index stays valid when nothing is left anywhere.
void MainQuestLayer::openWhereProgressStands() {
    curChapter = static_cast<int>(chapterMapIds.size()) - 1;
    while (curChapter > 0 && !hasStageForToday(chapterMapIds[static_cast<size_t>(curChapter)][kNormal])) --curChapter;
}

// --- the chapter ------------------------------------------------------------

void MainQuestLayer::updateBattleMap(int focusWarId, bool fromPaging) {
    const std::map<View, int>& maps = chapterMapIds[static_cast<size_t>(curChapter)];
    const NetMapName& normal = *vxData->m_mNetMapName[maps.at(kNormal)];
    const IntMap& cities = vxData->m_mMapWarIds[normal.mapid];
    // The normal map's last stage decides for the whole map: once isFirstPass holds for it, the
    // line is hidden and an empty list clears the cities. A map without stages counts as open.
    const bool normalLineOpen = cities.empty() || !PassInfoTool::getInstance()->isFirstPass(cities.rbegin()->first);
    uiSetPicture(line, Fmt("img_ui/event/new/line_%d.png", normal.line));
    line->setVisible(normalLineOpen);
    showStages(kNormal, normalLineOpen ? cities : IntMap());
    showStages(kElite, vxData->m_mMapWarIds[maps.at(kElite)]);
    // The slots must be filled by now, since both the selection and the sweep list are read from
    // them and not from the tables.
    for (const View view : {kNormal, kElite}) restoreSelection(view, focusWarId, fromPaging);
    mapFrame.showNameOf(normal);
    updateSweepBattleData();
}

// Slots are added when a map needs more, and never removed: going from 8 stages to 5 fills the
// first five and clears the other three for later use. The filled slots are therefore at the
// front, which restoreSelection relies on.
void MainQuestLayer::showStages(View view, const IntMap& stages) {
    std::vector<StageSlot>& slots = viewElems[view];
    while (slots.size() < stages.size())
        slots.push_back(view == kNormal ? StageSlot::addCity(viewNodes[view]) : StageSlot::addItem(viewNodes[view]));
    auto slot = slots.begin();
    for (const auto& [warId, _] : stages) (slot++)->show(*vxData->m_mNetWarInfo[warId], weekDay);
    while (slot != slots.end()) (slot++)->clear();
}

void MainQuestLayer::restoreSelection(View view, int focusWarId, bool fromPaging) {
    std::vector<StageSlot>& slots = viewElems[view];
    const auto holdsStage = [](const StageSlot& slot) { return slot.warId > 0; };
    const int count = static_cast<int>(std::ranges::count_if(slots, holdsStage));
    if (count == 0) return;
    // The first playable stage is the default, or the first slot when none can be played.
    const std::optional<int> firstOpen = firstSlot(slots, &StageSlot::isPlayable);
    int index = firstOpen.value_or(0);
    if (fromPaging) {
        // On a page whose stages are all passed, the last one is chosen: with 6 stages that is
        // index 5.
        if (std::ranges::count_if(slots, &StageSlot::isPassed) == count) index = count - 1;
    } else {
        // Without paging, the remembered index wins over the default if it still fits, and the
        // focused stage wins over both. An index of 7 remembered from a longer map is ignored when
        // only 5 stages are shown.
        if (selectedIndex.count(view) && selectedIndex[view] < count) index = selectedIndex[view];
        const auto isFocus = [&](const StageSlot& slot) { return holdsStage(slot) && slot.warId == focusWarId; };
        index = firstSlot(slots, isFocus).value_or(index);
    }
    selectedIndex[view] = index;
    // Both views remember an index, but only the current one shows it, because selectedWarId looks
    // in that view alone.
    if (view == curView) slots[static_cast<size_t>(index)].setSelected(true);
}

// One open elite stage with all its stars is enough to show the button, while the list takes only
// those not passed yet. The button can thus be visible with an empty list.
void MainQuestLayer::updateSweepBattleData() {
    sweepWarIds.clear();
    sweepButton->setVisible(false);
    for (const StageSlot& slot : viewElems[kElite]) {
        if (!slot.isOpen || !slot.hasAllStars()) continue;
        sweepButton->setVisible(true);
        if (!slot.isPassed) sweepWarIds.push_back(slot.warId);
    }
}

// Gives kNoWarId when the current view has no selected slot, as on a map without stages.
int MainQuestLayer::selectedWarId() {
    const std::optional<int> index = firstSlot(viewElems[curView], &StageSlot::selected);
    return index ? viewElems[curView][static_cast<size_t>(*index)].warId : kNoWarId;
}

void MainQuestLayer::clickPagingBack(int step) {
    const int count = static_cast<int>(chapterMapIds.size());
    // Adding count keeps the left side of the modulo from going negative: from chapter 0 of 8, a
    // step of -1 gives (0 - 1 + 8) % 8 = 7.
    curChapter = (curChapter + step + count) % count;
    updateBattleMap(kNoWarId, true);
}

// A caller that passes the current view gets no redraw. The idle sweep screen passes -1, which
// equals neither view and so forces one.
void MainQuestLayer::RunFunction(int view) {
    if (view != curView) updateBattleMap(kNoWarId, false);
}

// --- a stage ----------------------------------------------------------------

void MainQuestLayer::tapped(const Touch* touch) {
    for (const View view : {kNormal, kElite}) {
        // Hidden cities are skipped, as they could still lie under the finger. The normal view is
        // searched first and wins where two pictures overlap.
        const std::optional<int> index = firstSlot(viewElems[view], [touch](const StageSlot& slot) {
            return slot.cityImg->isVisible() && isTouched(slot.cityImg, touch);
        });
        if (!index) continue;
        PlayEffect(kClickSound);
        return ClickMapWar(view, *index);
    }
}

void MainQuestLayer::ClickMapWar(View view, int index) {
    // The selection is cleared in both views, since selectedWarId takes the first selected slot it
    // finds and an older one could hide the new one.
    for (auto& [_, slots] : viewElems)
        for (StageSlot& slot : slots) slot.setSelected(false);
    StageSlot& slot = viewElems[view][static_cast<size_t>(index)];
    slot.setSelected(true);
    selectedIndex[view] = index;
    curView = view;
    // A playable normal stage can be swept as it is; an elite one also needs all its stars.
    const bool canSweep = slot.isPlayable() && (view == kNormal || slot.hasAllStars());
    openScreen(MainQuestDialogLayer::create(slot.warId, view, this, canSweep, slot.isPlayable()));
}

void MainQuestLayer::childCallBack(Json::Value report, Node* sender) {
    const int tag = MainQuestDialogLayer::tagOf(report);
    if (tag == MainQuestDialogLayer::kSweep) {
        // The dialog stays open behind the prompt, so that declining leads back to it;
        // updateRTDate removes it once the sweep is confirmed.
        pendingDialog = sender;
        openScreen(SweepPromptLayer::create(this));
    } else if (tag == MainQuestDialogLayer::kBattle || tag == MainQuestDialogLayer::kLoneBattle) {
        sender->removeFromParent();
        chooseTeamForStage(selectedWarId());
    }
}

void MainQuestLayer::ChildCloseLayer(int) { openCurrentWar(); }

// --- sweeps -----------------------------------------------------------------

void MainQuestLayer::clickSweepBack() {
    batchSweep = true;
    openIdleSweep(this, kNormalTab);
}

void MainQuestLayer::updateRTDate(int confirmed) {
    // The flag is cleared by any answer, so a declined batch cannot turn the next confirmation
    // into one.
    const bool wasBatch = std::exchange(batchSweep, false);
    if (!confirmed) return;
    // A stage's own confirmation sweeps that stage, however the idle sweep screen was left.
    if (wasBatch && !pendingDialog.get()) return SendSweepNetRequest(sweepWarIds);
    if (Node* dialog = pendingDialog.get()) dialog->removeFromParent();
    pendingDialog = nullptr;
    SendNetRequest();
}

void MainQuestLayer::updateRTDate(std::vector<int>* stages, Node* sender) {
    // The screen is remembered so that showSwept can close it after the reply; until then it stays
    // open.
    sweepScreen = sender;
    SendSweepNetRequest(*stages);
}

void MainQuestLayer::SendNetRequest() {
    sendSweep(this, selectedWarId(), kMainQuestSweeps, [this] { showSwept(); });
}

void MainQuestLayer::SendSweepNetRequest(const std::vector<int>& stages) {
    sendBatchSweep(this, stages, kMainQuestSweeps, [this] { showSwept(); });
}

void MainQuestLayer::showSwept() {
    // The selected stage is read before the slots are refilled and passed as the focus, so the
    // selection stays on the stage just swept.
    updateBattleMap(selectedWarId(), false);
    // Left open, it would go on offering the stages that have just been swept.
    if (Node* screen = sweepScreen.get()) screen->removeFromParent();
    sweepScreen = nullptr;
}
