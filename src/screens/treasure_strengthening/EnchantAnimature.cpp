/*
 * Plays a figure above the screen centre on a black background and removes the layer 0.3 seconds
 * after the movement has completed.
 */
#include "screens/treasure_strengthening/EnchantAnimature.h"

#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kAboveCentre{0, 120};
constexpr float kStaySeconds = 0.3f;

} // namespace

bool EnchantAnimature::init() {
    if (!YxLayer::init()) return false;
    addBlackBackground();
    Armature* figure = uiAdd(this, figureFile.play(), uiScreenCentre() + kAboveCentre);
    figure->getAnimation()->setMovementEventCallFunc(
        [this](Armature* played, MovementEventType event, const std::string&) {
            // A looping movement sends LOOP_COMPLETE instead, and would leave the layer standing.
            if (event != MovementEventType::COMPLETE) return;
            played->getAnimation()->stop();
            scheduleOnce(
                "fumoani", [this](float) { removeFromParent(); }, kStaySeconds);
        });
    return true;
}
