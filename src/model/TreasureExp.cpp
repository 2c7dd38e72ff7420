/*
 * Works out what feeding does to a treasure: its new level, the experience absorbed and the silver
 * due. The materials are summed in a TreasureFeed first, then feedTreasure climbs the steps.
 */
#include "model/TreasureExp.h"

namespace {

constexpr int kLeastBaseExp = 10;
constexpr int kSilverForExp = 50;

} // namespace

int TreasureExp::maxLevel() const { return std::max(1, static_cast<int>(steps.size())); }

int TreasureExp::needAt(int atLevel) const {
    return steps.empty() ? 1 : std::max(1, steps[std::clamp(atLevel, 0, maxLevel() - 1)]);
}

int TreasureExp::carried() const {
    int sum = std::max(0, exp);
    for (int passed = 0; passed < level && passed < std::ssize(steps); ++passed) sum += steps[passed];
    return sum;
}

int TreasureExp::missing() const {
    int sum = -exp;
    for (int ahead = level; ahead < maxLevel(); ++ahead) sum += needAt(ahead);
    return std::max(0, sum);
}

void TreasureFeed::addTreasure(int baseExp, const TreasureExp& treasure) {
    total += std::max(kLeastBaseExp, baseExp) + treasure.carried();
    carried += treasure.carried();
}

FeedOutcome feedTreasure(const TreasureExp& treasure, const TreasureFeed& feed) {
    FeedOutcome outcome{.level = treasure.level, .progress = treasure.exp + feed.total};
    while (feed.total > 0 && outcome.level < treasure.maxLevel()) {
        const int need = treasure.needAt(outcome.level);
        if (outcome.progress < need) break;
        // The last step is not subtracted. With steps 10 and 20, level 0, exp 5 and a feed of 30,
        // progress goes 35, 25 and stays 25 at level 2.
        if (++outcome.level < treasure.maxLevel()) outcome.progress -= need;
    }
    outcome.absorbed = static_cast<int>(std::min<int64_t>(feed.total, treasure.missing()));
    outcome.overflows = feed.total > outcome.absorbed;
    // Experience that fed treasures already carried is free: 25 absorbed with 10 carried costs 50
    // * 15 = 750.
    outcome.silver = kSilverForExp * static_cast<int>(std::max<int64_t>(0, outcome.absorbed - feed.carried));
    return outcome;
}
