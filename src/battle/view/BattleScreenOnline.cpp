// Placeholder
// A battle in a room: the server's messages, whose turn it is, and the turn's countdown.
#include "battle/view/BattleScreen.h"

void BattleScreen::buildOnlineNodes() {}
void BattleScreen::LoadOnlineStartData(Json::Value) {}
void BattleScreen::setReconnectData(int, std::string) {}
void BattleScreen::onHttpReqSucceed(int, Json::Value) {}
void BattleScreen::loadPvpOnlineData(Json::Value) {}
void BattleScreen::analysisBattleData(Json::Value) {}
void BattleScreen::BattleClickAnalysis(Json::Value) {}
void BattleScreen::pvpOnlineNextStep() {}
void BattleScreen::setPvpOnlineShowElem(bool) {}
void BattleScreen::onlinePvpPlayVideoEnd() {}
void BattleScreen::UpdateOnlineTime(float) {}
