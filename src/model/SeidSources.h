// The special effects that a general draws on, listed by where they come from.
#pragma once

#include <map>
#include <vector>

class HistoryActor;
class HistoryGoods;
struct JewelryPos;

class SeidSources {
public:
    using Ids = std::map<int, int>;
    using Seids = std::vector<int>;

    enum { kGearSlots = 6 }; // all but the outfit's

    explicit SeidSources(HistoryActor& general) : general(general) {}

    // What the war itself says; the event battles alone have such effects.
    Seids war() const;
    // Some of them suppress a source from then on.
    void heedSuppression();

    Seids item(const HistoryGoods& item) const;
    static Seids strengthening(const HistoryGoods& item);
    static Seids enchantments(const HistoryGoods& item);
    // The rows of the two set bonuses that he has reached, from 1; 0 for none.
    int strengthenSetLevel() const;
    int jewelSetLevel() const;
    Seids strengthenSet() const;
    Seids jewelSet() const;
    static Seids jewelLines(const JewelryPos& jewel);
    Seids outfits() const;
    Seids job() const;
    Seids talent() const;
    Seids nature() const;
    Seids passives() const;
    Seids viceGenerals() const;
    Seids scripts() const;
    Seids tower() const;
    Seids research() const;
    Seids posts() const;                                // may give him the post that he holds in the data of a fight
    Seids heldPosts() const;                            // as the statistics count them
    std::vector<std::pair<int, int>> trainings() const; // effects with their values

private:
    enum Suppressed { nothing, passiveEffects, itemEffects, jobEffects };

    HistoryActor& general;
    int suppressed = nothing;
};
