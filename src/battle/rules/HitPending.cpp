// Placeholder
#include "battle/rules/Hit.h"

// Defines stages of a hit, and the closing of an action, with empty bodies, so that calling them
// leaves the hit or the resolution as it was.
void cutCriticalAndDouble(Hit&) {}
void applyDamagePercents(Hit&) {}
void GenerateSeidGainByRand(Hit&) {}
void adjustDamage(Hit&) {}
void protectTarget(Hit&) {}
void applyLastPercents(Hit&) {}
void saveFromDeath(Hit&) {}
void tallyBeforeRoll(Hit&) {}
void dodge(Hit&) {}
void tallyAfterRoll(Hit&) {}
void saveFromExtraDamage(Hit&) {}
void applyLandedHit(Hit&) {}
void affectTarget(Hit&) {}
void affectAfterStateRoll(Hit&) {}
void GenerateSeidGainByFinalGain(Hit&) {}
void affectLast(Hit&) {}
void drainByResult(Hit&) {}
void closeAction(Resolution&) {}
