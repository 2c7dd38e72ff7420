// Placeholder
#include "screens/roster/ActorListLayer.h"

bool ActorListLayer::loadActorSortConfig() { return false; }
void ActorListLayer::saveActorSortConfig() {}
std::string ActorListLayer::getSortMenuText() const { return {}; }
bool ActorListLayer::isHideActor(int) const { return false; }
void ActorListLayer::updateFilterActor() {}
void ActorListLayer::setFilterState() {}
void ActorListLayer::updateRTDate(int, int) {}
void ActorListLayer::updateRTDate(Filter) {}
