#pragma once

class HistoryActor;

// What his gear adds to a general's combat power: the six pieces that he wears, and all
// outfits that he owns, worn or not.
int powerOfGear(const HistoryActor& general);
// The number on the cards of a general.
int shownCombatPower(const HistoryActor& general);
