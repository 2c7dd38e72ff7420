// Placeholder
#include "screens/roster/ActorListLayer.h"

void ActorListLayer::initRightShow() {}
void ActorListLayer::updateRightShow() {}
void ActorListLayer::updateOwnActorCE() {}
void ActorListLayer::initHeroSeidData(int) {}
void ActorListLayer::updateHeroSeidShow(ActorEffectData*) {}
void ActorListLayer::setRecuritInfo(int, int) {}
