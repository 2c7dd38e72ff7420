/*
 * Translates the name of each pushed message into a number and passes both number and message on
 * to the battle's delegate.
 */
#include "screens/rooms/PVPEventLayer.h"

#include "core/EventDelegate.h"

namespace {

enum Code { kStep = 0, kLeft = 1, kAutoSwitched = 2, kCountdown = 3 };

// Must hold every name that the events member subscribes to, since onEvent's at() throws on
// others. Three names share kStep, so the code alone does not tell them apart.
const std::map<std::string, int> kCodes = {
    {"playVideo", kStep},      {"pvpWarSuccess", kStep},         {"battleClick", kStep},
    {"leavePVPBattle", kLeft}, {"autoPVPBattle", kAutoSwitched}, {"countdownTime", kCountdown},
};

} // namespace

bool PVPEventLayer::init(EventDelegate* battle) {
    if (!YxLayer::init()) return false;
    setSwallow(false);
    delegate = battle;
    return true;
}

void PVPEventLayer::onEvent(const std::string& name, const Json::Value& message) {
    // After resetDelegate, messages are dropped.
    if (delegate) delegate->onHttpReqSucceed(kCodes.at(name), message);
}
