#pragma once

#include "battle/rules/Weighing.h"

// One skill on one general while it is weighed. CalcSkillSingleGain makes it and takes it
// through its stages. Its damages are gains: below 0 they hurt.
struct Cast : Weighing {
    Cast(HistoryActor& caster, HistoryActor& target, SkillAttr& skill, ActionGain& action, ActionSingleGain& entry,
         const ActionMarks& marks);

    bool isHostile() const { return skill.object == 0; }
    bool hasAttackType(int type) const { return skill.atk_type.count(type) != 0; }
    // Some compound skills and two single ones get past the target's resistance to skills.
    bool canBeResisted() const;
    // Effect 455: what his lead in intelligence adds to a damaging skill that covers one cell.
    int intelligenceLead(const Params& p) const;
    // For groups of (skill type, attack type, buff id, amount): the sum of those that fit skill and target.
    int sumByTypeAndState(const Params& p) const;
    // Adds the percent and the flat damage gathered so far to the entry, and starts both anew.
    void addGathered();

    SkillAttr& skill;
    const int skillType; // an effect may change that of the table

    int hitChance = 0;
    int stateChance = 0;

    int intelligence = attackerAbility(kIntelligence);
    int addedPower = 0; // counts for physical skills only
    int targetIntelligence = targetAbility(kIntelligence);
    int intelligenceIgnored = 0; // negative; it brings damage of its own
    int restrainedIntelligence = 0;

    int luckyPercent = 0;         // of the rolls of effect 458
    int statePercent = 0;         // for the target's states, by effect 983
    std::vector<int> spentStates; // buff ids that a lucky cast uses up

    int baseDamage = 0;  // before the skill's power
    int damage = 0;      // after it; every percent is one of this
    int extraDamage = 0; // the same for the ignored intelligence
    int flatDamage = 0;
    int hiddenDamage = 0; // what the preview takes off

    int skippedState = 0; // place in the skill's list of states, from 1
    bool turnsStates = false;
};

// The skill that some effects turn to another type.
inline constexpr int kOrdersSkill = 91;

// The four types that effect 1093 treats as one.
inline bool isElemental(int skillType) { return skillType >= 900 && skillType <= 903; }
// The helpful states that effect 673 turns into the buff of the next id.
inline bool canBeTurned(int buffId) { return buffId >= 100 && buffId <= 123; }

int skillTypeFor(const HeldEffects& ofCaster, const SkillAttr& skill);
// What effect 875 gives him for the number of generals that the skill reaches.
int percentByTargets(const HistoryActor& caster);

// The stages, in their order.
void weighChances(Cast& cast);
void weighFirstDamage(Cast& cast);
void applySkillKind(Cast& cast);
void weighSecondDamage(Cast& cast);
void weighStates(Cast& cast);
void scoreStates(Cast& cast);
