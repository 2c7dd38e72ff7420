/*
 * Plays the forging figure over a dark veil, then opens the pop-up of gains and removes itself.
 * init stores the gains and the function for finish.
 */
#include "screens/treasure_making/DrawingAnimature.h"

#include "core/ChessApplication.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr Vec2 kAboveCentre{0, 120};
constexpr float kPauseAtEnd = 0.3f;

} // namespace

bool DrawingAnimature::init(WorkshopGains made, int functionId) {
    if (!YxLayer::init()) return false;
    gains = std::move(made);
    function = functionId;
    addChild(LayerColor::create(kVeil));

    Armature* figure = forging.play();
    figure->setPosition(uiScreenCentre() + kAboveCentre);
    addChild(figure);
    figure->getAnimation()->setMovementEventCallFunc(
        [this](Armature* played, MovementEventType type, const std::string&) {
            // The start and each completed loop are reported here too.
            if (type != MovementEventType::COMPLETE) return;
            played->getAnimation()->stop();
            scheduleOnce(
                "dazao", [this](float) { finish(); }, kPauseAtEnd);
        });
    return true;
}

void DrawingAnimature::finish() {
    // Comes before the removal, which may free this layer together with its gains.
    openScreen(makeGainsPopUp(gains, function));
    removeFromParent();
}
