/*
 * Rolls the combat power figure in kTicks equal steps: start fixes the step from the stored and
 * the new power, and tick then writes one value per call until it hides the arrow.
 */
#include "ui/generals/PowerRoll.h"

#include "core/Lookup.h"
#include "model/CombatPower.h"

namespace {

constexpr int kTicks = 20;

} // namespace

int PowerRoll::lastShown(int generalId) { return entryOf(history->heroCEMap, generalId); }

bool PowerRoll::start(int generalId, const HistoryActor& general) {
    const int power = shownCombatPower(general);
    from = std::exchange(history->heroCEMap[generalId], power);
    ticks = 0;
    // From 100 to 150 the step is 2.5: the first tick shows 102, its fraction cut off, the
    // twentieth 150.
    step = static_cast<float>(power - from) / kTicks;

    arrow->setVisible(power != from);
    if (power == from)
        number->setString(std::to_string(power));
    else
        arrow->getAnimation()->play(power > from ? "ani_up" : "ani_down");
    return power != from;
}

bool PowerRoll::tick() {
    ++ticks;
    number->setString(std::to_string(static_cast<int>(static_cast<float>(from) + step * static_cast<float>(ticks))));
    if (ticks < kTicks) return true;
    arrow->setVisible(false);
    return false;
}
