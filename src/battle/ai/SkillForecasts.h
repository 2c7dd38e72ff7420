#pragma once

#include "battle/rules/ActionGain.h"

class BattleAI;

// The casts that one choice has weighed. A general with ten skills has thousands of pairs of
// move cell and aim, but what a cast does seldom depends on more of the move cell than its
// terrain. So each such cast is weighed once, and stands for all that are like it.
class SkillForecasts {
public:
    // The AI weighs through it for as long as it lives.
    explicit SkillForecasts(BattleAI& ai);
    ~SkillForecasts();
    SkillForecasts(const SkillForecasts&) = delete;

    // Both answer a candidate with that move cell, which stays valid until the next call.
    ActionGain& aimedAt(SkillAttr& skill, DPoint move, DPoint hit);
    // For a skill whose reach is a shape: on a whole side or the caster alone. Null when it reaches nobody.
    ActionGain* unaimed(SkillAttr& skill, DPoint move);
    // What the candidate's skill does to one general. The areas of many aims hold the same one.
    std::unique_ptr<ActionSingleGain> entryFor(ActionGain& gain, HistoryActor& target);

private:
    // Casts with the same key do the same. kUnique is for those that are like no other.
    using Key = uint64_t;
    static constexpr Key kUnique = 0;

    Key keyOf(SkillAttr& skill, DPoint move, DPoint hit) const;
    bool dependsOnMoveCell(const SkillAttr& skill) const;
    ActionGain* recall(Key key, DPoint move);
    ActionGain& keep(Key key, GainPtr gain);
    void castUnaimed(ActionGain& gain) const;

    // An entry whose weighing did no more to its candidate than this.
    struct KnownEntry {
        ActionSingleGain entry;
        int mpCost;
        int stateScore;
    };

    BattleAI& ai;
    HistoryActor& caster;
    const bool hasEffectsOfPlace;
    std::unordered_map<Key, GainPtr> known;
    std::unordered_map<Key, KnownEntry> knownEntries;
};
