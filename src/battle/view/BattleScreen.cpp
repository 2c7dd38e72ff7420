#include "battle/view/BattleScreen.h"

#include "battle/hud/BarrageLayer.h"
#include "battle/hud/BattleLayer.h"
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/ShortcutFunctionLayer.h"
#include "battle/hud/TalkLayer.h"
#include "battle/records/BattleRepelTool.h"
#include "battle/view/ActionGainSprite.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/LabelSprite.h"
#include "battle/view/LandInfoSprite.h"
#include "battle/view/MapPainter.h"
#include "battle/view/MapView.h"
#include "battle/view/onLineShowClass.h"
#include "core/Chess.h"
#include "core/ChessViewTool.h"
#include "core/Message.h"
#include "data/GameIds.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "model/MapScroll.h"
#include "net/PVPDataManager.h"
#include "screens/rooms/PVPEventLayer.h"
#include "ui/dialogs/ExitGameLayer.h"
#include "ui/kit/Labels.h"

namespace {

enum { kPanelZ = 1, kTipZ, kTalkZ };
enum { kRetreatConfirmed = 1, kBoxClosed };

constexpr int kConfirmationZ = 98;
constexpr int kBlinkFrames = 59;
constexpr int kAnsweredYes = 220;
constexpr float kNoticeSeconds = 1.5f;
constexpr int kNoticeSound = 2;
constexpr int kMoveSounds = 100, kStateLostSound = 132;
constexpr float kSecondsToLeaveRoom = 2;

// Who breaks a battle off can begin it anew, but for these types: the server counts them from their start.
const std::map<int, const char*> kLossesByLeaving = {{kArenaBattle, "duelislost"},
                                                     {kGloriousBattle, "duelislost"},
                                                     {kCrossServerBattle, "duelislost"},
                                                     {kGuildBossBattle, "strikeislost"},
                                                     {kRoomBattle, "roomislost"}};

template <class T>
T* addHidden(Node* parent, T* child, int zOrder) {
    child->setVisible(false);
    parent->addChild(child, zOrder);
    return child;
}

bool isReplay() { return history->battleType == kAthleticsReplay || history->battleType == kCityWarReplay; }

} // namespace

// --- life -------------------------------------------------------------------------

BattleScreen::BattleScreen()
    : Screen(kBattleScreen), repelTool(std::make_unique<BattleRepelTool>()),
      painter(std::make_unique<MapPainter>(*this)) {
    controler.screen = this;
    history->landInfoEnabled = 1;
    history->playerInput = history->autoBattle = 0;

    Layer* events = PVPEventLayer::create(this);
    eventLayer = events;
    heldMapLayer = mapLayer = BattleLayer::create();
    if (ChessApplication::getInstance()) {
        openScreen(events);
        openScreen(mapLayer);
    }
    buildOnlineNodes(); // the panels lie above them
    buildPanels();
    choosePlayback();
}

BattleScreen::~BattleScreen() = default;

BattleScreen* BattleScreen::current() {
    return dynamic_cast<BattleScreen*>(Chess::getInstance()->getScreenByID(kBattleScreen));
}

void BattleScreen::buildPanels() {
    gainSprite = addHidden(mapLayer, ActionGainSprite::create(), kPanelZ);
    barrageLayer = addHidden(mapLayer, BarrageLayer::create(), kPanelZ);
    landInfo = addHidden(mapLayer, LandInfoSprite::create(), kPanelZ);
    infoLayer = addHidden(mapLayer, BattlefieldInfoLayer::create(&controler), kPanelZ);
    tipBox = addHidden(mapLayer, LabelSprite::create(), kTipZ);
    talkLayer = addHidden(mapLayer, TalkLayer::create(), kTalkZ);

    const Vec2 centre = uiScreenCentre();
    weather = addHidden(mapLayer, playEffect("special_effect", "weather", "weather1"), 0);
    weather->setPosition(centre);
    elapsedLabel = addLabel(mapLayer, "00:00", {.size = 25, .outline = Color4B::BLACK, .anchor = kAtTop},
                            {centre.x, 2 * centre.y - 30});
    elapsedLabel->setVisible(false);
    clockNode = onLineShowClass::create(this);
    mapLayer->addChild(clockNode);
}

void BattleScreen::choosePlayback() {
    const Json::Value& battle = history->netBattleData;
    playback = isReplay() || history->battleType == kRoomBattle;
    if (isReplay()) repelTool->loadJson(jsonMember(battle, "zdhf"));
    if (history->battleType != kRoomBattle) return;
    roomType = jsonInt(jsonMember(battle, "pvpData"), "roomType");
    firstSideCode = jsonText(jsonMember(battle, "fighterF"), "code");
    secondSideCode = jsonText(jsonMember(battle, "stepF"), "code");
    PVPDataManager::keepLine(clockNode);
}

void BattleScreen::onAppend() {
    closingListener = Director::getInstance()->getEventDispatcher()->addCustomListener(
        "window_closing", [this](EventCustom* closing) { askBeforeClosing(closing); });
    controler.onInit();
}

const char* BattleScreen::lossByLeaving() const {
    const bool onlyWatches = history->battleType == kRoomBattle ? roomType == kWatchingRoom : playback;
    if (onlyWatches || (settlement && settlement->isSettled)) return nullptr;
    const auto loss = kLossesByLeaving.find(history->battleType);
    return LL(loss == kLossesByLeaving.end() ? "battleislost" : loss->second);
}

// Whoever closes the window twice means it.
void BattleScreen::askBeforeClosing(EventCustom* closing) {
    if (!lossByLeaving() || ExitGameLayer::getInstance()->isRunning()) return;
    ExitGameLayer::ask();
    *static_cast<bool*>(closing->getUserData()) = true;
}

void BattleScreen::onRemove() {
    Director::getInstance()->getEventDispatcher()->removeListener(closingListener);
    resetWindow();
    history->clearSceneData();
    history->bossSet.clear();
    BattleControler::auto_run = 0;
    controler.onDestroy();
    if (ChessApplication* application = ChessApplication::getInstance())
        if (ActionLayer* effects = application->GetActionLayer()) effects->stopAllEffects();
    mapLayer->removeFromParent();
    eventLayer->removeFromParent();
    if (turnQuestion) turnQuestion->removeFromParent();
}

void BattleScreen::initControl() {
    InitFullScreenPoint();
    for (int i = 0; i < history->battleEnemyNum(); ++i)
        if (const HistoryActor* enemy = history->enemyBattleActors[i]) enemyHeroIds.insert(enemy->actorId + 1);
    history->battleMapShown = 1;
}

void BattleScreen::InitFullScreenPoint() {
    fullScreenPoints.clear();
    for (int x = 0; x < history->mapWidth; ++x)
        for (int y = 0; y < history->mapHeight; ++y) fullScreenPoints.push_back({x, y});
}

void BattleScreen::resetWindow() {
    ChessViewTool::getInstance()->setScreenDefaultSize();
    history->battleMapShown = 0;
}

// --- frames -----------------------------------------------------------------------

bool BattleScreen::isPaused() const {
    return highlightCounter >= 0 || flashTimer >= 0 || openLayer || choiceBox || buffAnimation ||
           gainSprite->isVisible() || tipBox->isVisible() || talkLayer->isVisible();
}

int BattleScreen::handleTimer() {
    const int frames = Screen::handleTimer();
    if (isPaused()) return frames;
    if (!playback)
        controler.Ontimer();
    else if (history->battleType == kRoomBattle)
        controler.OnlinetimerAuto();
    else
        controler.OntimerAuto();
    return frames;
}

void BattleScreen::onPaint(DBufferGraphics* g) {
    // Also while no map is shown: the controller waits for the end of it.
    advanceBlinking();
    const int state = controler.state;
    if (state == BattleControler::kDefeat) return;
    if (history->battleMapShown && state != BattleControler::kVictory && state != BattleControler::kLeaving) {
        refreshLandInfo();
        painter->paint(g);
    }
    Screen::onPaint(g);
}

void BattleScreen::advanceBlinking() {
    if (highlightCounter >= 0 && ++highlightCounter >= kBlinkFrames) highlightCounter = -1;
    if (flashTimer >= 0 && ++flashTimer >= kBlinkFrames) {
        flashTimer = -1;
        flashCells.clear();
    }
}

void BattleScreen::refreshLandInfo() {
    if (!history->landInfoEnabled) landInfoPending = false;
    if (!landInfoPending || !landInfoAllowed || !isOnMap(cursor.x, cursor.y)) return;
    landInfo->updateSprite(cursor.x, cursor.y);
    landInfoPending = false;
}

void BattleScreen::onMessage(Message* message) {
    if (message->code == kAnsweredYes) chess->askAnswer = 1;
}

// --- what controller and scripts show ---------------------------------------------

void BattleScreen::updateNotice(std::string text) {
    tipBox->updateSprite(std::move(text), LabelSprite::kRibbon, kNoticeSeconds);
    PlayEffect(kNoticeSound);
}

void BattleScreen::setBattleShow(int mode) {
    infoLayer->setBattleShow(mode);
    barrageLayer->setBattleShow(mode);
}

void BattleScreen::hidePanels() {
    setBattleShow(BattlefieldInfoLayer::kOverview);
    infoLayer->setVisible(false);
    barrageLayer->setVisible(false);
}

void BattleScreen::refreshOwnSide() {
    for (HistoryActor* general : generalsOnField(Side::own)) {
        general->setDynamicTotalHpOrMp(1);
        general->addSeidXzdd();
    }
}

void BattleScreen::highlight(int x0, int y0, int x1, int y1) {
    highlightRect = {x0 * kCellPixels, y0 * kCellPixels, (x1 - x0 + 1) * kCellPixels, (y1 - y0 + 1) * kCellPixels};
    highlightCounter = 0;
}

void BattleScreen::SetHighLightArea() {
    setLayerVisible(true);
    const History::Area& area = history->highlightArea;
    if (!area.flag) return;
    cellActor = nullptr;
    highlight(area.x0, area.y0, area.x1, area.y1);
    history->CheckPos(area.x0, area.y0);
    history->CheckPos(area.x1, area.y1);
}

void BattleScreen::updateWeather() {
    const int air = history->getCurAir();
    if (air) weather->getAnimation()->play(Fmt("weather%d", air));
    weather->setVisible(air != 0);
}

void BattleScreen::addArmBuff(HistoryActor* general, int buffId, bool scroll) {
    const BuffElem* row = vxData->m_mBuffElem[buffId];
    const Seid* effect = row ? vxData->m_mSeid[row->seid] : nullptr;
    const ActorBuff* buff = effect ? general->getBuffElem(effect->type) : nullptr;
    if (!buff || (buff->state != ActorBuff::applied && buff->state != ActorBuff::ended)) return;
    const bool isGained = buff->state == ActorBuff::applied;
    playSound(isGained ? kMoveSounds + row->sound : kStateLostSound);
    if (scroll) showUnlessOnScreen(*general);

    const std::string& name = isGained ? row->animation1 : row->animation2;
    Armature* animation = playEffect("buff_effect", name, name);
    animation->setPosition(nodePoint(generalCorner(*general), kHalfCell, kHalfCell));
    mapLayer->addChild(animation);
    buffAnimation = animation;
    animation->getAnimation()->setMovementEventCallFunc(
        [this, general, type = effect->type](Armature* played, MovementEventType event, const std::string&) {
            if (event == MovementEventType::START) return;
            if (ActorBuff* slot = general->getBuffElem(type)) slot->state = ActorBuff::shown;
            if (buffAnimation == played) buffAnimation = nullptr;
            general->updateBuffDisplay(mapLayer);
            played->removeFromParent();
        });
}

// --- dialogs ----------------------------------------------------------------------

void BattleScreen::nextRound() {
    openLayer = ShortcutFunctionLayer::create(this, ShortcutFunctionLayer::kEndRound, 0, 0);
    Director::getInstance()->getRunningScene()->addChild(openLayer, kConfirmationZ);
    turnQuestion = openLayer;
    landInfoAllowed = false;
}

void BattleScreen::RunFunction(int confirmed) {
    const bool wasAsked = std::exchange(turnQuestion, nullptr);
    openLayer = nullptr;
    landInfoPending = false;
    landInfoAllowed = true;
    landInfo->setVisible(false);
    if (!confirmed) return;

    infoLayer->setVisible(false);
    barrageLayer->setVisible(history->getShowBarrageLayer());
    if (!wasAsked) return controler.RoundStartFriend();
    for (HistoryActor* general : generalsOnField(Side::own))
        if (general->camp == kOwnCamp && !general->action_finished()) controler.SetActionfinish(general);
    controler.RoundStartFriendNew();
}

void BattleScreen::updateRTDate(int kind) {
    if (kind == kBoxClosed) openLayer = nullptr;
    if (kind != kRetreatConfirmed) return;
    if (history->battleType != kRoomBattle) return ExitBattleFunc();
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kLeaveBattle, nullptr);
    if (roomType == kWatchingRoom) {
        controler.state = BattleControler::kAbandoned; // he has lost nothing
        return;
    }
    clockNode->scheduleOnce(&onLineShowClass::ExitBattleFunc, kSecondsToLeaveRoom);
}

void BattleScreen::ExitBattleFunc() {
    if (controler.state == BattleControler::kLeaving) return; // a room's server has ended it first
    if (isReplay()) openLayer = nullptr;
    // Against a guild's boss the damage counts, however the battle ends.
    controler.state = history->battleType == kGuildBossBattle ? BattleControler::kVictory : BattleControler::kDefeat;
    resetWindow();
    ChessStopMp3();
}

void BattleScreen::childCallBack(Json::Value message) {
    if (jsonText(message, "type") == "guide") infoLayer->guideClickSkill();
}

// --- the clock of a cross-server war ----------------------------------------------

void BattleScreen::startTime() {
    if (history->battleType != kCrossServerBattle) return;
    elapsedLabel->setVisible(true);
    clockNode->schedule(&onLineShowClass::UpdateCurTime, 1.0f);
}

void BattleScreen::endTime() {
    if (history->battleType == kCrossServerBattle) clockNode->unschedule(&onLineShowClass::UpdateCurTime);
}

void BattleScreen::UpdateCurTime(float seconds) {
    onlineSeconds = static_cast<int>(static_cast<float>(onlineSeconds) + seconds);
    if (onlineSeconds <= 0) return;
    const int hours = onlineSeconds / 3600;
    const std::string rest = Fmt("%02d:%02d", onlineSeconds / 60 % 60, onlineSeconds % 60);
    elapsedLabel->setString(hours ? Fmt("%02d:%s", hours, rest) : rest);
}
