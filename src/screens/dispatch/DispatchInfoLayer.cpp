/*
 * Fills the guide popup with a white title and three lines of rules about dispatching.
 */
#include "screens/dispatch/DispatchInfoLayer.h"

bool DispatchInfoLayer::init() {
    constexpr int kLowDarkPanel = 1;
    if (!GuidePopLayer::init(kLowDarkPanel)) return false;
    setTitle(LL("dispatchgz"), Color3B::WHITE);
    setInfo({{0, LL("dispatchgz1")}, {1, LL("dispatchgz2")}, {2, LL("dispatchgz3")}}, 16);
    return true;
}
