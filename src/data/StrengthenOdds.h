// The outcomes of an attempt to strengthen. The pane shows the odds that the server rolls.
#pragma once

// As the reply's "successType" numbers them.
enum StrengthenOutcome { kLevelGained, kLevelKept, kLevelLost, kTreasureBroken };

struct StrengthenAids {
    int bonus = 0; // percent, of the day and of a lucky stone
    bool protectsLevel = false;
    bool protectsTreasure = false;
};

// In percent; what they leave is success.
struct StrengthenOdds {
    int kept = 0;
    int down = 0;
    int broken = 0;

    int success() const { return 100 - kept - down - broken; }
    bool operator==(const StrengthenOdds&) const = default;

    // A protection turns its failure into a kept level. The bonus then takes from the mildest failure first.
    StrengthenOdds with(StrengthenAids aids) const {
        StrengthenOdds odds = *this;
        if (aids.protectsLevel) odds.kept += std::exchange(odds.down, 0);
        if (aids.protectsTreasure) odds.kept += std::exchange(odds.broken, 0);
        for (int* failure : {&odds.kept, &odds.down, &odds.broken}) {
            const int taken = std::min(*failure, aids.bonus);
            *failure -= taken;
            aids.bonus -= taken;
        }
        return odds;
    }

    // roll: 0 to 99.
    StrengthenOutcome outcomeOf(int roll) const {
        if (roll < success()) return kLevelGained;
        if (roll < success() + kept) return kLevelKept;
        return roll < success() + kept + down ? kLevelLost : kTreasureBroken;
    }
};

// The older page strengthens by rules of its own. Its request's "useCts" names the aid.
enum OlderAid { kNoAid, kQuenchStoneAid, kTicketAid };
inline constexpr int kQuenchStone = 5012, kStrengthTicket = 5391;
inline constexpr int kOlderHighestLevel = 15;
inline constexpr int kOlderSafeLevel = 6; // up to here a failure costs no level
