// Placeholder
#include "screens/roster/ActorListLayer.h"

void ActorListLayer::updateOwnActorCE() {}
void ActorListLayer::addPvpShow() {}
void ActorListLayer::updatePvpShow() {}
void ActorListLayer::showFormationCaption() {}
void ActorListLayer::clickNextItem(Ref*) {}
void ActorListLayer::callbackClickItem(Ref*) {}
void ActorListLayer::callbackClickDispatchFormation(Ref*) {}
void ActorListLayer::addPVPActorListData(Ids) {}
void ActorListLayer::childCallBack(Json::Value, Json::Value, int, Ids) {}
void ActorListLayer::newChildCallBack(Json::Value, Json::Value, int, Ids) {}
void ActorListLayer::worldPvpCallBack(Json::Value, Json::Value, int, Ids) {}
void ActorListLayer::addAthleticDefensiveData() {}
void ActorListLayer::addAthleticDispatchData(Json::Value) {}
void ActorListLayer::addCityBattleQuicklyPrepare(int, bool, Json::Value) {}
void ActorListLayer::addExpeditionDispatchData(Json::Value) {}
void ActorListLayer::addCityBattleDispatchData(Json::Value, int, int) {}
