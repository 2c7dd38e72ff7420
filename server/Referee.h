// Fights that nobody plays: the client's own battle decides them, both sides on auto.
#pragma once

#include "server/ServerFunctions.h"

struct Fight {
    bool won = false;              // by the attacker
    std::set<int> fallen;          // hero ids of his
    std::set<int> fallenDefenders; // and of the other side
    // What replays it, as the reply of a replay: both sides as they were, and the steps. To be kept
    // in a shared record, not in a player's: it is large.
    Json::Value record;
};

// Both sides as `describeSide` tells them; the attacker opens. The field is a war's id. Refuses the call, and
// answers nothing, when the referee fails: then nobody has fought. The card is that of an arena's opponent, whose
// bonus the attacker has (ArenaRules.h).
std::optional<Fight> letFight(ServerCall& call, const Json::Value& attacker, const Json::Value& defender, int warId,
                              int card = 0);
// After a fight that a rival would have begun: without the referee he stays at home, and what the player has asked
// for is no worse for it.
void goOnWithoutReferee(ServerCall& call);
