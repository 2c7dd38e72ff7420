/*
 * Runs the campaign screen: it builds the controls, listens for taps on the map, and leads from a
 * stage to its dialog, a battle or a sweep. The map reports a tap by notification, and the handler
 * reads the tapped stage from the map itself. The stage's dialog answers through childCallBack,
 * and the sweep prompt through updateRTDate. The tapped stage and its dialog are kept in members
 * between those two answers.
 */
#include "screens/campaign/WarSelectLayer.h"

#include "model/FirstRechargeModel.h"
#include "model/GuideDataModel.h"
#include "model/PassInfoTool.h"
#include "screens/campaign/MainQuestDialogLayer.h"
#include "screens/campaign/StageParts.h"
#include "screens/campaign/SweepPromptLayer.h"
#include "screens/campaign/Sweeps.h"
#include "screens/campaign/WarSelectMap.h"
#include "screens/welfare/AccumulateShowReward.h"
#include "ui/dialogs/HelpLayer.h"
#include "ui/kit/Kit.h"
#include "ui/kit/NewDay.h"

namespace {

constexpr int kStarsForHardMode = 15; // in the normal chapter of the same position
constexpr float kSweepButtonScale = 0.7f, kSweepButtonPressed = 0.6f;

// The stage's dialog opens all the same: the player may look at what lies ahead.
void warnOfObstacle(int warId, bool isOpen) {
    if (!isOpen) return toast(LL("qtgqzgk"));
    if (history->getMasterLv() < vxData->m_mNetWarInfo[warId]->rank) toast(LL("junzhudengjibuzu"));
}

} // namespace

WarSelectLayer::~WarSelectLayer() {
    NotificationCenter::getInstance()->removeAllObservers(this);
    // The event carries the address of this local string, so a listener must read it during the
    // dispatch, which is synchronous.
    std::string name = "WarSelectLayer";
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("LAYER_CLOSE", &name);
}

bool WarSelectLayer::init(int warId) {
    if (!YxLayer::init()) return false;
    addBlackBackground();
    initCsbNodeAndAction("WarSelectNode.csb");
    if (!csbRoot) return false;
    findNodes();
    loadControl();
    nextNormalWar = chapters.nextWar(kNormalTab);
    nextHardWar = chapters.nextWar(kHardTab);
    // Without a given stage the next normal one is taken, and the next hard one when no normal one
    // is left. If the stage has no place in any chapter, getRunningWar leaves the defaults: normal
    // mode, index 0.
    if (warId == kNoWarId) warId = nextNormalWar != kNoWarId ? nextNormalWar : nextHardWar;
    getRunningWar(warId);
    // These three steps come before the first switch of chapter, which uses the chapter button,
    // the lists and the reward button.
    initStarBoxes();
    initMapChoose();
    initMapList();
    switchToChaptersWithTab(chapterIndex, mode);
    observe();
    return true;
}

void WarSelectLayer::observe() {
    const std::pair<const char*, NotificationCenter::Handler> observers[] = {
        {kStageTapped, [this](Ref* map) { selectWar(map); }},
        {kEventStageTapped, [this](Ref* map) { selectEventWar(map); }},
        {kGarrisonChanged, [this](Ref*) { refreshStationList(); }},
        {kAwardsChanged, [this](Ref*) { redPointShow(); }},
        {AccumulateShowReward::kClaimed, [this](Ref*) { getItemViewTouch(); }}};
    for (const auto& [name, handler] : observers) NotificationCenter::getInstance()->addObserver(this, handler, name);
    Director::getInstance()->getEventDispatcher()->addListener(
        CustomListener::create(kFirstTopUpWanted, [this](EventCustom*) { onEvent(); }), this);
    // The map is looked up when the day changes, as each change of chapter replaces it.
    onNewDay(this, [this] { chapterMap->reloadItems(); });
}

void WarSelectLayer::findNodes() {
    bg = csbRoot->getChildByName("bg");
    mapHost = bg->getChildByName("showLayer");
    normalButton = bg->getChildByName<Button>("btn_Normal");
    hardButton = bg->getChildByName<Button>("btn_Diff");
    leftButton = bg->getChildByName<Button>("btn_left");
    rightButton = bg->getChildByName<Button>("btn_right");

    stationSlot = bg->getChildByName("slot");
    coinGainText = bg->getChildByName<Text>("CoinGainText");
    coinGainText->enableOutline(Color4B::BLACK, 1);
    stationList = bg->getChildByName<ListView>("StationList");
    stationList->setScrollBarEnabled(false);
    // The clone is kept as a hidden child of the root, since a clone without a parent would be
    // released after the frame.
    slotTemplate = stationList->getChildByName<Button>("ActorHolder")->clone();
    slotTemplate->setVisible(false);
    csbRoot->addChild(slotTemplate);
}

void WarSelectLayer::loadControl() {
    addBtnEvent(bg->getChildByName<Widget>("btn_close"), [this] {
        runFadeOutAction(this, true, [this] {
            NotificationCenter::getInstance()->postNotification("COLLECTION_REFRESH_EVENT", this);
        });
    });
    addBtnEvent(bg->getChildByName<Widget>("btn_help"), [] { openScreen(HelpLayer::createImg("war_help", "")); });
    addBtnEvent(normalButton, [this] { switchToNormal(); });
    addBtnEvent(hardButton, [this] { switchToDiff(); });
    addBtnEvent(leftButton, [this] { switchToLeft(); });
    addBtnEvent(rightButton, [this] { switchToRight(); });
    initRewardBoxButton();

    auto* sweep = bg->getChildByName<Widget>("btn_sd");
    scaleWhilePressed(sweep, sweep, kSweepButtonPressed, kSweepButtonScale);
    // A plain click listener plays no sound, so clickSweepBack does it.
    sweep->addClickEventListener([this](Ref*) { clickSweepBack(); });
}

void WarSelectLayer::onEnter() {
    YxLayer::onEnter();
    runFadeInAction(this);
    onEvent();
}

// Called on entering and whenever kFirstTopUpWanted is dispatched. The flag is cleared before the
// request, so a second call asks for nothing; while a guide is playing it stays set.
void WarSelectLayer::onEvent() {
    // A guide leads through this screen: the city makes up for it.
    if (!history->getNewFirstRechargePop() || GuideDataModel::getInstance()->isPlayingGuide()) return;
    history->setNewFirstRechargePop(false);
    FirstRechargeModel::getInstance()->sendGetNetDataRequest();
}

// --- stages -----------------------------------------------------------------

void WarSelectLayer::selectWar(Ref* map) {
    // Notifications reach every observer, so a tap on a map other than the one shown is ignored.
    if (map != chapterMap) return;
    const PassInfoTool* progress = PassInfoTool::getInstance();
    // The stars are those of the normal chapter at the same index: with 14 of them a hard stage
    // gives a message and no dialog, with 15 it opens.
    if (mode == kHardTab && progress->getMapAllPassWarStar(chapters.normalChapters[chapterIndex]) < kStarsForHardMode)
        return toast(LL("ptmsswkqjy"), News::good);
    const int warId = chapterMap->tappedWarId;
    const int stars = progress->getWarStarNumByWarId(warId);
    // Stars from an earlier win count as open, whatever isWarOpen says. A stage already played
    // today raises no warning that it is closed, but the dialog's last argument is then false.
    const bool isOpen = stars > 0 || progress->isWarOpen(warId);
    const bool isPlayed = progress->dayWarIsPassWar(warId);
    warnOfObstacle(warId, isOpen || isPlayed);
    openScreen(MainQuestDialogLayer::create(warId, MainQuestDialogLayer::kCampaignStage, this, isSweepable(warId),
                                            !isPlayed && isOpen));
}

void WarSelectLayer::selectEventWar(Ref* map) {
    if (map != chapterMap) return;
    const Node* figure = chapterMap->tappedEventSprite.get();
    // The figure may be gone or hidden by the time the tap is handled; then neither sound nor
    // dialog follows.
    if (!figure || !figure->isVisible()) return;
    const int warId = chapterMap->tappedEventWarId;
    const bool isOpen = PassInfoTool::getInstance()->isWarOpen(warId);
    PlayEffect(kClickSound);
    warnOfObstacle(warId, isOpen);
    openScreen(MainQuestDialogLayer::create(warId, MainQuestDialogLayer::kEventStage, this, false, isOpen));
}

void WarSelectLayer::childCallBack(Json::Value report, Node* sender) {
    const auto* dialog = dynamic_cast<MainQuestDialogLayer*>(sender);
    if (!dialog) return;
    switch (MainQuestDialogLayer::tagOf(report)) {
    case MainQuestDialogLayer::kSweep:
        // The stage and its dialog are remembered until the prompt is answered, and the dialog
        // stays open behind it.
        sweepWarId = dialog->getWarId();
        sweepDialog = sender;
        return openScreen(SweepPromptLayer::create(this));
    case MainQuestDialogLayer::kBattle:
    // The team choice comes first, because it needs the stage's id from the dialog, which removal
    // may destroy.
    case MainQuestDialogLayer::kLoneBattle: chooseTeamForStage(dialog->getWarId()); return sender->removeFromParent();
    default: return;
    }
}

void WarSelectLayer::updateRTDate(int answer) {
    // The dialog closes on either answer, if it still exists; only a confirmation sends the sweep.
    if (Node* dialog = sweepDialog.get()) dialog->removeFromParent();
    sweepDialog = nullptr;
    if (answer == kSweepConfirmed) SendNetRequest(sweepWarId);
}

void WarSelectLayer::updateRTDate(std::vector<int>* warIds, Node* screen) {
    sweepScreen = screen;
    SendSweepNetRequest(warIds);
}

void WarSelectLayer::clickSweepBack() {
    PlayEffect(kClickSound);
    SendSweepDataRequest();
}
