/*
 * Delays the texture purge and merges requests made meanwhile into one.
 */
#include "core/UnusedTexturesNode.h"

namespace {

constexpr float kDelay = 0.1f;

} // namespace

void UnusedTexturesNode::removeUnusedTextures() {
    if (purgePending) return;
    purgePending = true;
    scheduleOnce(&UnusedTexturesNode::ScheduleCallBack, kDelay);
}

void UnusedTexturesNode::ScheduleCallBack(float) {
    Director::getInstance()->getTextureCache()->removeUnusedTextures();
    // From here on a new request schedules another purge.
    purgePending = false;
}
