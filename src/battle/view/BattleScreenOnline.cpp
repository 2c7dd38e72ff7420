// A battle in a room: the server's messages, whose turn it is, and the turn's countdown.
#include "battle/flow/Armies.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/GoodAndSkillPicker.h"
#include "battle/records/BattleRepelTool.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LandInfoSprite.h"
#include "battle/view/onLineShowClass.h"
#include "core/NumberText.h"
#include "data/Bounds.h"
#include "data/GameIds.h"
#include "model/BattleField.h"
#include "net/PVPDataManager.h"
#include "net/ServerTool.h"
#include "ui/kit/Labels.h"

namespace {

enum MessageCode { kLeft = 1, kAutoSwitched = 2, kCountdown = 3 }; // any other brings a step

constexpr int kTurnSeconds = 30;
constexpr int kCountdownTag = 9;

Sprite* addHiddenPicture(Node* parent, const char* path, const Vec2& place, const Vec2& anchor) {
    constexpr int kAboveFigures = 1; // whose states' signs are nodes too
    Sprite* picture = addPicture(parent, path, place, anchor);
    picture->setLocalZOrder(kAboveFigures);
    picture->setVisible(false);
    return picture;
}

Sprite* addBanner(Node* parent, const char* path, const char* titleKey) {
    const Vec2 centre = uiScreenCentre();
    Sprite* banner = addHiddenPicture(parent, path, {centre.x, 2 * centre.y}, kAtTop);
    const float middle = middleOf(banner).x;
    addLabel(banner, LL(titleKey), {.size = 16}, {middle, 46});
    addLabel(banner, LL("shengyushijian"), {.size = 16}, {middle - 30, 18});
    addLabel(banner, std::to_string(kTurnSeconds), {.size = 25}, {middle + 30, 18})->setTag(kCountdownTag);
    return banner;
}

bool isOpening(const BattleControler& controler) {
    return controler.state == BattleControler::kOpening || controler.state == BattleControler::kTitle;
}

// The server writes some coordinates as texts.
int coordinate(const Json::Value& point, const char* axis) {
    const bool isText = jsonMember(point, axis).isString();
    return boundedFigure(isText ? StringToInt(jsonText(point, axis).c_str()) : jsonInt(point, axis));
}

BattleScreen::CellSet cellsOf(const Json::Value& points) {
    BattleScreen::CellSet cells;
    for (const Json::Value& point : points) cells[coordinate(point, "x")].insert(coordinate(point, "y"));
    return cells;
}

// False when the message has none.
bool takeStatus(const Json::Value& data) {
    const Json::Value& status = jsonMember(data, "status");
    if (status.isNull()) return false;
    if (!history->netBattleData.isObject()) history->netBattleData = Json::objectValue;
    history->netBattleData["status"] = status;
    return true;
}

// firstOnly: a general who is named twice keeps what came first.
void showPreviews(const Json::Value& gains, bool firstOnly) {
    BattleControler::ClearGain();
    for (const Json::Value& gain : gains) {
        BattleActor* unit = BattleControler::getBattleActor(jsonInt(gain, "actorId", -1));
        if (!unit || (firstOnly && (unit->hpPreview || unit->mpPreview))) continue;
        unit->hpPreview = jsonFigure(gain, "gain_hp") + jsonFigure(gain, "gain_special_hp");
        unit->mpPreview = jsonInt(gain, "gain_mp");
        unit->hitRate = jsonInt(gain, "probability");
    }
}

// The one who was selected before has not acted, so his walk is taken back.
void selectGeneral(BattleControler& controler, int actorId) {
    HistoryActor* former = history->curActor;
    HistoryActor* general = history->curActor = actorId > 0 ? fighterByActorId(actorId) : nullptr;
    if (former == general) return;
    if (former && actorId != 0) {
        place(former, controler.lastX, controler.lastY);
        former->facing = static_cast<short>(controler.lastFacing);
    }
    if (general) controler.setActorLastXAndY(general->cellX, general->cellY, general->facing);
}

void walkTo(BattleControler& controler, DPoint cell) {
    HistoryActor* general = history->curActor;
    if (!general || !isOnMap(cell.x, cell.y) || standsOn(general, cell.x, cell.y)) return;
    BattleActor* unit = BattleControler::getBattleActor(general->actorId);
    if (unit) unit->GenerateDefaultMove(cell.x, cell.y);
    if (unit && BattleActor::moveList && BattleActor::moveList->size() > 0)
        controler.MoveActor(0);
    else
        place(general, cell.x, cell.y);
}

void showCard(BattlefieldInfoLayer* hud, int phase) {
    if (history->curActor) hud->updataActorShow(history->curActor);
    hud->setVisible(true);
    hud->setBattleShow(phase);
    hud->updateActionMenu();
}

bool isSound(const Json::Value& click) {
    const int state = jsonInt(click, "battle_state"), actorId = jsonInt(click, "curActorId");
    const int skillId = jsonInt(click, "skillId");
    return state >= 0 && state <= BattleControler::kMenuOnly && (actorId <= 0 || fighterByActorId(actorId)) &&
           (skillId == 0 || (skillId > 0 && vxData->skillById(skillId)));
}

} // namespace

// --- whose turn it is ----------------------------------------------------------------

void BattleScreen::buildOnlineNodes() {
    sideBanners[kSecondSide] = addBanner(mapLayer, "img_ui/bar/bar_24.png", "lfxdjd");
    sideBanners[kFirstSide] = addBanner(mapLayer, "img_ui/bar/bar_23.png", "hfxdjd");
    turnPictures[kFirstSide] = addHiddenPicture(mapLayer, "img_ui/bar/bar_25.png", uiScreenCentre(), kAtCentre);
    turnPictures[kSecondSide] = addHiddenPicture(mapLayer, "img_ui/bar/bar_26.png", uiScreenCentre(), kAtCentre);
    turnPictures[kFirstSide]->setName("firstSidesTurn");
    turnPictures[kSecondSide]->setName("secondSidesTurn");
}

void BattleScreen::showActingSide(const SideNodes& nodes) {
    nodes[kFirstSide]->setVisible(actingCode == firstSideCode);
    nodes[kSecondSide]->setVisible(actingCode != firstSideCode);
}

void BattleScreen::setActingCode(std::string code) {
    actingCode = std::move(code);
    mayAct = roomType == kWatchingRoom || actingCode == ServerTool::getInstance()->getCurCode();
}

bool BattleScreen::mayOrder(const HistoryActor& general) const {
    if (history->battleType != kRoomBattle) return general.camp == kOwnCamp;
    return leadsTurn() && !onlineAutoResult && general.camp == (actingCode == firstSideCode ? kOwnCamp : kEnemyCamp);
}

void BattleScreen::startTurnClock() {
    clockNode->unschedule(&onLineShowClass::UpdateOnlineTime);
    clockNode->schedule(&onLineShowClass::UpdateOnlineTime, 1.0f);
    if (!isOpening(controler)) showActingSide(sideBanners);
}

void BattleScreen::showTurnSeconds() {
    Node* banner = sideBanners[sideBanners[kFirstSide]->isVisible() ? kFirstSide : kSecondSide];
    static_cast<Label*>(banner->getChildByTag(kCountdownTag))->setString(std::to_string(onlineSeconds));
}

// The seconds are counted by the server.
void BattleScreen::UpdateOnlineTime(float) {
    onlineSeconds = std::max(onlineSeconds, 0);
    showTurnSeconds();
    clickBlock = std::max(clickBlock - 1, 0);
}

void BattleScreen::setPvpOnlineShowElem(bool) {
    for (Node* banner : sideBanners) banner->setVisible(false);
    showActingSide(turnPictures);
}

void BattleScreen::onlinePvpPlayVideoEnd() {
    if (roomType != kWatchingRoom) PVPDataManager::getInstance()->sendMessage(PVPDataManager::kPlayVideoEnd, nullptr);
    setPvpOnlineShowElem(true);
}

void BattleScreen::setReconnectData(int seconds, std::string code) {
    setActingCode(std::move(code));
    onlineSeconds = seconds;
    startTurnClock();
}

void BattleScreen::LoadOnlineStartData(Json::Value start) {
    setReconnectData(jsonInt(start, "time"), jsonText(start, "doActionCode"));
    history->activeScreenId = kOnlineScene;
    playback = true;
    repelTool->loadOnlineJson(jsonMember(start, "data"));
}

// --- messages ------------------------------------------------------------------------

void BattleScreen::onHttpReqSucceed(int code, Json::Value message) {
    if (history->battleType != kRoomBattle) return; // the rooms' line may still be open
    if (!message.isObject()) return log("A message of the room is no object");
    message["iReqId"] = code;
    if (code == kCountdown) {
        onlineSeconds = kTurnSeconds - jsonCount(message, "time");
        // Whoever has come back, or was slower than the server waits, finds the turn running.
        const bool isLate = !isOpening(controler) && std::ranges::any_of(turnPictures, &Node::isVisible);
        if (!jsonBool(message, "playVideoEnd") && !isLate) return;
        for (Node* picture : turnPictures) picture->setVisible(false);
        startTurnClock();
        showTurnSeconds();
    } else if (!hasCursor() || BattleControler::auto_run || repelTool->getNextRepel() || !waitingMessages.empty()) {
        // Also while the last step's figures and rounds' effects are still shown.
        waitingMessages.push_back(std::move(message));
    } else {
        loadPvpOnlineData(std::move(message));
    }
}

void BattleScreen::pvpOnlineNextStep() {
    if (waitingMessages.empty()) return;
    Json::Value message = std::move(waitingMessages.front());
    waitingMessages.pop_front();
    loadPvpOnlineData(std::move(message));
}

void BattleScreen::loadPvpOnlineData(Json::Value message) {
    // The result screen is up: a late message would end the battle a second time.
    if (controler.state == BattleControler::kLeaving) return;
    const int code = jsonInt(message, "iReqId");
    if (code == kAutoSwitched) {
        onlineAutoResult = jsonInt(message, "result");
        infoLayer->updateActionMenu();
    } else if (code != kLeft) {
        analysisBattleData(std::move(message));
        clickBlock = 0;
    } else if (takeStatus(jsonMember(message, "data"))) {
        clockNode->unschedule(&onLineShowClass::ExitBattleFunc);
        ExitBattleFunc();
    }
}

void BattleScreen::analysisBattleData(Json::Value message) {
    landInfo->setVisible(false);
    const Json::Value& data = jsonMember(message, "data");
    if (data.isNull()) return;
    if (!jsonInt(data, "roundReset")) return BattleClickAnalysis(std::move(message));
    playback = true;
    repelTool->loadJson(jsonMember(data, "data"));
    controler.state = BattleControler::kOwnRound;
    BattleControler::auto_run = 1;
}

void BattleScreen::BattleClickAnalysis(Json::Value message) {
    const Json::Value& click = jsonMember(message, "data");
    if (!isSound(click)) return controler.abandon("a message of the room names what is not there");
    takeStatus(click);
    closePicker();
    controler.selectedSkill = vxData->skillById(jsonInt(click, "skillId"));
    onlineMoveRegion = cellsOf(jsonMember(click, "movePoint"));
    onlineAttackRegion = cellsOf(jsonMember(click, "atk_are_point"));
    selectGeneral(controler, jsonInt(click, "curActorId"));
    controler.state = controler.onlineNextState = jsonInt(click, "battle_state");
    infoLayer->setVisible(false);
    mayAct = true;
    if (jsonMember(message, "doActionCode").isString()) setActingCode(jsonText(message, "doActionCode"));
    showClick(click);
}

// The battle has gone on without the strategy that he was choosing, and would wait for it.
void BattleScreen::closePicker() {
    if (!dynamic_cast<GoodAndSkillPicker*>(openLayer)) return;
    std::exchange(openLayer, nullptr)->removeFromParent();
}

void BattleScreen::showClick(const Json::Value& click) {
    const Json::Value& destination = jsonMember(click, "curDestination");
    const DPoint goal{jsonInt(destination, "pointX", -1), jsonInt(destination, "pointY", -1)};
    switch (const int state = controler.state) {
    case BattleControler::kScript:
    case BattleControler::kActing:
        BattleControler::auto_run = 1;
        controler.scripts.setScriptListIsNuLL();
        walkTo(controler, goal);
        playback = true;
        return repelTool->loadOnlineJson(jsonMember(click, "battleRecord"));
    case BattleControler::kFreeCommand:
        if (history->curActor && isOnMap(goal.x, goal.y)) place(history->curActor, goal.x, goal.y);
        return showCard(infoLayer, BattlefieldInfoLayer::kOverview);
    case BattleControler::kChoosingWay:
        // He may have taken a walk back.
        if (history->curActor && isOnMap(goal.x, goal.y)) place(history->curActor, goal.x, goal.y);
        [[fallthrough]];
    case BattleControler::kChoosingTarget:
    case BattleControler::kMenuOnly:
        showCard(infoLayer, BattlefieldInfoLayer::kUnitFocus);
        showPreviews(jsonMember(click, "mostGain"), state == BattleControler::kChoosingWay);
        if (state != BattleControler::kChoosingWay) walkTo(controler, goal);
        return;
    }
}
