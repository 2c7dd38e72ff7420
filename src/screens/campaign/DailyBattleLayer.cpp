/*
 * Shows the stages of one map in a fixed set of slots and lets the player turn through the maps of
 * the same kind. updateBattleMap refills the slots whenever the map, the day or the progress
 * changes. A tap selects a slot and opens a dialog, whose answer returns through childCallBack and
 * leads to a battle or a sweep. Both act on the selected slot, so the selection must stay on the
 * stage that the dialog is about.
 */
#include "screens/campaign/DailyBattleLayer.h"

#include "model/BattleStart.h"
#include "screens/campaign/Chapters.h"
#include "screens/campaign/MainQuestDialogLayer.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/SweepPromptLayer.h"
#include "screens/campaign/Sweeps.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

bool isDaily(int kind) { return kind >= DailyBattleLayer::kWeekly && kind <= DailyBattleLayer::kUnlimited; }

std::string titleOf(int kind) {
    if (!isDaily(kind)) return "img_ui/event/new/text_1.png";
    // The daily kinds have numbers in a row, so kWeekly gets picture 1 and the next one 2.
    return Fmt("img_ui/event/new/text_6_%d.png", kind - DailyBattleLayer::kWeekly + 1);
}

} // namespace

bool DailyBattleLayer::init(int kind, int warId) {
    if (!YxLayer::init()) return false;
    mapKind = kind;
    // The day must be known before initDataElem picks today's map. The frame then needs the list
    // of maps for its title and arrows, and the slots must exist before updateBattleMap fills
    // them.
    weekDay = ITools::getInstance()->getWeekNum();
    initDataElem();
    initShowElem();
    initBattleElemShow();
    updateBattleMap(warId);
    // A new day changes which stages are open. The map on show and the selected stage are kept.
    onNewDay(this, [this] {
        weekDay = ITools::getInstance()->getWeekNum();
        updateBattleMap(battleElems[selectedIndex].warId);
    });
    // The music starts only if the layer was opened for a certain stage.
    if (warId > 0) ChessPlayMp3(kStageMapMusic, false);
    return true;
}

// --- building ---------------------------------------------------------------

void DailyBattleLayer::initDataElem() {
    kindMaps = mapsOfType(mapKind);
    if (kindMaps.empty()) return;
    // Day 3 takes the third map. If there are fewer maps than that, or the kind is not weekly, the
    // first one is taken.
    const bool hasTodaysMap = mapKind == kWeekly && weekDay <= std::ssize(kindMaps);
    curMapId = kindMaps[hasTodaysMap ? static_cast<size_t>(weekDay - 1) : 0];
}

void DailyBattleLayer::initShowElem() {
    view = StageMapFrame::add(this, titleOf(mapKind));
    view.mapTitle->setVisible(!kindMaps.empty());
    const Vec2 underTitle = view.mapTitle->getPosition() - Vec2(0, view.mapTitle->getContentSize().height + 5);
    extraLabel =
        addLabel(view.mapPanel, "",
                 {.size = 16, .color = {240, 240, 240}, .outline = Color4B::BLACK, .anchor = kAtTopRight}, underTitle);
    extraLabel->setName("extraLabel");
    if (kindMaps.size() > 1) view.addArrows([this](int step) { clickPageBack(step); });
    listenToTaps(view.mapPanel, [this](Touch* touch) { tapped(touch); });
}

void DailyBattleLayer::initBattleElemShow() {
    // The slots are made once and then reused for each map.
    for (DailyBattleElem& slot : battleElems) {
        slot = StageSlot::addItem(view.mapPanel);
        slot.cityImg->setAnchorPoint(kAtTopLeft);
    }
}

// --- the map ----------------------------------------------------------------

// The county map shows the same stages, by the same rules.
CountyMaps::StageState DailyBattleLayer::stateOf(const NetWarInfo& war) const {
    const std::optional<CountyPlace> place = CountyMaps::placeOf(war.warid);
    // A stage without a place on the county map, or one of a kind that is not daily, gets the
    // default state.
    return place && isDaily(mapKind) ? CountyMaps(weekDay).stateOf(place->view, war) : CountyMaps::StageState{};
}

void DailyBattleLayer::updateBattleMap(int warId) {
    // All slots are cleared first, since the new map may have fewer stages than the last one.
    for (DailyBattleElem& slot : battleElems) slot.clear();
    size_t count = 0, wanted = 0;
    for (const auto& [stage, _] : vxData->m_mMapWarIds[curMapId]) {
        if (count == kSlots) break;
        const NetWarInfo& war = *vxData->m_mNetWarInfo[stage];
        const auto [isOpen, isPassed] = stateOf(war);
        // Noted before count moves on, so it is this stage's slot. If warId is not among the
        // stages shown, wanted stays 0 and the first is selected.
        if (stage == warId) wanted = count;
        battleElems[count++].show(war, isOpen, isPassed);
    }
    if (count > 0) select(wanted);
    if (const NetMapName* map = vxData->m_mNetMapName[curMapId]) view.showNameOf(*map);
    showExtraTries();
}

void DailyBattleLayer::showExtraTries() {
    const int cards = history->playerInfo->getChallengeCard();
    extraLabel->setString(Fmt("%s+%d", LL("jrewcs"), cards));
    extraLabel->setVisible(mapKind == kWeekly && cards > 0);
}

void DailyBattleLayer::select(size_t index) {
    // The old slot is unmarked before the new one is marked, so selecting the same slot again
    // leaves it marked.
    battleElems[selectedIndex].setSelected(false);
    selectedIndex = index;
    battleElems[selectedIndex].setSelected(true);
}

void DailyBattleLayer::clickPageBack(int step) {
    const auto count = std::ssize(kindMaps), shown = std::ranges::find(kindMaps, curMapId) - kindMaps.begin();
    // Adding count keeps the sum from going below zero: with 5 maps, a step back from 0 gives 4 %
    // 5, the last one.
    curMapId = kindMaps[static_cast<size_t>((shown + step + count) % count)];
    updateBattleMap(kNoWarId);
}

// --- a stage ----------------------------------------------------------------

void DailyBattleLayer::tapped(const Touch* touch) {
    // Empty slots have no positive warId and can't be hit.
    const auto slot = std::ranges::find_if(
        battleElems, [touch](const DailyBattleElem& each) { return each.warId > 0 && isTouched(each.cityImg, touch); });
    if (slot == battleElems.end()) return;
    PlayEffect(kClickSound);
    select(static_cast<size_t>(slot - battleElems.begin()));
    // A stage that can't be played still opens its dialog, with both flags false. The first flag
    // also asks for all stars.
    const bool canFight = slot->isPlayable();
    openScreen(MainQuestDialogLayer::create(slot->warId, mapKind, this, canFight && slot->hasAllStars(), canFight));
}

void DailyBattleLayer::childCallBack(Json::Value report, Node* sender) {
    switch (MainQuestDialogLayer::tagOf(report)) {
    case MainQuestDialogLayer::kBattle:
    case MainQuestDialogLayer::kLoneBattle:
        sender->removeFromParent();
        history->dailyMapId = curMapId; // the battle leads back to this map's stages
        chooseTeamForStage(battleElems[selectedIndex].warId);
        break;
    case MainQuestDialogLayer::kSweep:
        // The dialog stays open behind the prompt and is remembered, so that updateRTDate can
        // close it once the player agrees.
        keptDialog = sender;
        openScreen(SweepPromptLayer::create(this));
        break;
    }
}

void DailyBattleLayer::updateRTDate(int confirmed) {
    // After a refusal the dialog is left as it was.
    if (confirmed == kSweepDeclined) return;
    if (Node* dialog = keptDialog.get()) dialog->removeFromParent();
    keptDialog = nullptr;
    SendNetRequest();
}

void DailyBattleLayer::SendNetRequest() {
    // The id is copied for the callback, so the reply redraws with the swept stage selected even
    // if another was chosen meanwhile.
    const int warId = battleElems[selectedIndex].warId;
    sendSweep(this, warId, kDailyListSweeps, [this, warId] {
        Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("DailyBattleShowParent", nullptr);
        updateBattleMap(warId);
    });
}

void DailyBattleLayer::ChildCloseLayer(int) { openCurrentWar(); }
