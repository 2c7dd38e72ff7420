#pragma once

#include "battle/rules/Weighing.h"

// One normal attack on one general while it is weighed. CalcAttackSingleGain makes it
// and takes it through its stages.
struct Blow : Weighing {
    using Weighing::Weighing;

    // The way to the candidate's cell, or null.
    const MovePath* way() const;
    bool strikesFromRoughTerrain() const { return isRough(moveTerrain); }
    static bool isRough(int terrain) { return terrain == Terrain::woods || terrain == Terrain::hills; }

    int lineCount = 0;
    int hitChance = 0;
    bool aimsAtState = false;  // effect 865 has found what it looks for
    bool meetsGuard = false;   // the target wards off shots
    bool isMuscleOnly = false; // the attacker's intelligence is below his power

    int power = attackerAbility(kPower);
    int defence = targetAbility(kDefence);
    int defenceIgnored = 0; // negative; it brings damage of its own
    int luckyPercent = 0;   // comes with a successful roll for it

    int jobRestraint = 0;
    int baseDamage = 0;
    int flatDamage = 0;
    int finePercent = 0; // hundredths
    int luckyDamage = 0; // what the preview keeps secret
};

// The stages, in their order.
void weighHitChance(Blow& blow, int hitAdd);
void weighPowerAndDefence(Blow& blow);
void weighPercentByPlace(Blow& blow);
void weighPercentByCondition(Blow& blow);
