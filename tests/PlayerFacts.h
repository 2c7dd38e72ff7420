// What the client holds of its player, to be compared with what the next login brings.
#pragma once

#include <map>
#include <set>
#include <string>

// A thing, such as an item or a general, and what there is to say of it. What is 0 or empty is left out.
using PlayerFacts = std::map<std::string, std::map<std::string, std::string>>;

// Of `history`, the tools that keep his progress, and what is offered to him.
PlayerFacts playerFacts();
// The things of which more or less is said in one of them.
std::set<std::string> changedThings(const PlayerFacts& before, const PlayerFacts& after);
// A line for each difference, "" when there is none.
std::string differences(const PlayerFacts& held, const PlayerFacts& sent);
