// Placeholder
#pragma clang diagnostic ignored "-Wunused-private-field"
#include "battle/hud/BarrageLayer.h"
#include "battle/hud/BattleMiniMap.h"
#include "battle/hud/BattleTitleLayer.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/hud/SysBattleRoundStart.h"
#include "battle/hud/TalkLayer.h"
#include "battle/records/BattleRepelTool.h"
#include "battle/view/ActionGainSprite.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/BattleActor.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"
#include "battle/view/LandInfoSprite.h"
#include "battle/view/MapElem.h"
#include "core/Chess.h"
#include "core/VxImage.h"

// The constructors differ in what they accept, but each keeps only x and y. The reference in the
// longest one is left untouched, so the caller's variable keeps its value.
MapElem::MapElem(int x, int y) : x(x), y(y) {}
MapElem::MapElem(int x, int y, int, int, int, int&) : x(x), y(y) {}
MapElem::MapElem(int x, int y, int, int) : x(x), y(y) {}
MapElem::~MapElem() = default;
class BattleActor::Gauges {};
BattleActor::BattleActor(HistoryActor* actor) : actor(actor) {}
BattleActor::~BattleActor() = default;
// Returns 0 for every state and changes nothing in the actor.
int BattleActor::setState(int, int) { return 0; }
void BattleActor::GenerateDefaultMove(int, int) {}
void BattleActor::SetGoodImage(int) {}
// Null when there is no list or move_index lies outside it, so the caller must check. With three
// ways, 0 to 2 give one, while -1 and 3 give null.
MovePath* BattleActor::chosenWay() {
    return moveList && move_index >= 0 && move_index < moveList->size() ? moveList->elementAt(move_index) : nullptr;
}
// The actor deletes the list, so nobody else may. Setting the pointer to null lets this be called
// twice and makes chosenWay return null instead of reading freed memory. The index goes back to 0
// so that a new list starts at its first way.
void BattleActor::clearMoveList() {
    delete moveList;
    moveList = nullptr;
    move_index = 0;
}
void ActionLayer::RunAction(int, int, HistoryActor*, HistoryActor*, const std::string&, bool) {}
void ActionLayer::ScriptRunAction(int, int, int, int, bool, const std::string&) {}
// The flag is written without a test, so it must not be null. It is already 0 when the call
// returns, and a caller that waits for 0 goes on at once.
void ActionLayer::ScriptRunBossHideAction(int, int, int, int* flag) { *flag = 0; }
void ActionLayer::forgetDoneFlag(const int*) {}
void ActionLayer::SetActionPosition() {}
void ActionLayer::stopSkillAction(HistoryActor*) {}
bool LabelSprite::init() { return Sprite::init(); }
void LabelSprite::updateSprite(std::string, int, float) {}
bool ActionGainSprite::init() { return Sprite::init(); }
void ActionGainSprite::updateSprite(HistoryActor*, int, int) {}
bool BattleTitleLayer::init() { return Layer::init(); }
std::string BattleTitleLayer::stageTitle() { return {}; }
// By the convention of cocos2d-x, false from init makes a create function drop the object and
// return null.
bool SysBattleRoundStart::init(BattleScreen*, int) { return false; }
// False leaves the touch unclaimed, and cocos2d-x then sends its end to other listeners only. The
// same goes for the other layers here.
bool SysBattleRoundStart::onTouchBegan(Touch*, Event*) { return false; }
void SysBattleRoundStart::onTouchEnded(Touch*, Event*) {}
bool BarrageLayer::init() { return Layer::init(); }
void BarrageLayer::setBattleShow(int) {}
bool BarrageLayer::onTouchBegan(Touch*, Event*) { return false; }
void BarrageLayer::editBoxReturn(EditBox*) {}
bool BattleMiniMap::init() { return Layer::init(); }
void BattleMiniMap::loadBg() {}
void BattleMiniMap::updateActorSprite() {}
void BattleMiniMap::clickMiniMapMenu(Ref*) {}
void BattleMiniMap::onClickFadeOut() {}
bool BattleMiniMap::onTouchBegan(Touch*, Event*) { return false; }
void BattleMiniMap::onTouchEnded(Touch*, Event*) {}
bool TalkLayer::init() { return Layer::init(); }
void TalkLayer::updateLayer(std::string) {}
void TalkLayer::updateLayer(std::string, int, bool, bool) {}
bool TalkLayer::onTouchBegan(Touch*, Event*) { return false; }
void TalkLayer::onTouchEnded(Touch*, Event*) {}
class BattleScreen::Painter {};
// The id handed to the base is the one that current() looks for.
BattleScreen::BattleScreen() : Screen(kBattleScreen) {}
BattleScreen::~BattleScreen() = default;
BattleScreen* BattleScreen::current() {
    // The cast gives null when the screen found is null or of another type, so callers must test
    // the result, as UnitGauges::show does.
    return dynamic_cast<BattleScreen*>(Chess::getInstance()->getScreenByID(kBattleScreen));
}
void BattleScreen::onAppend() {}
void BattleScreen::onRemove() {}
int BattleScreen::handleTimer() { return 0; }
void BattleScreen::onMessage(Message*) {}
bool BattleScreen::isPaused() const { return false; }
void BattleScreen::initControl() {}
void BattleScreen::InitFullScreenPoint() {}
void BattleScreen::resetWindow() {}
void BattleScreen::updateNotice(std::string) {}
void BattleScreen::addArmBuff(HistoryActor*, int, bool) {}
void BattleScreen::highlight(int, int, int, int) {}
void BattleScreen::updateWeather() {}
void BattleScreen::setBattleShow(int) {}
void BattleScreen::nextRound() {}
void BattleScreen::RunFunction(int) {}
void BattleScreen::updateRTDate(int) {}
void BattleScreen::childCallBack(Json::Value) {}
void BattleScreen::ExitBattleFunc() {}
void BattleScreen::startTime() {}
void BattleScreen::endTime() {}
// All six pointer handlers answer 1 for any point, the value with which ::Button says that it has
// taken an event.
int BattleScreen::pointerPressed(int, int) { return 1; }
int BattleScreen::pointerDragged(int, int) { return 1; }
int BattleScreen::pointerPressDragged(int, int) { return 1; }
int BattleScreen::pointerClicked(int, int) { return 1; }
int BattleScreen::RpointerPressed(int, int) { return 1; }
int BattleScreen::autopointClicked(int, int) { return 1; }
void BattleScreen::onPaint(DBufferGraphics*) {}
