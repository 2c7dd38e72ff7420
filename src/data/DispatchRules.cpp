/*
 * Turns the lists of a task into sets of ids, in which an empty set admits everybody, and holds a
 * general's traits against them.
 */
#include "data/DispatchRules.h"

#include "data/ChallengeTables.h"

namespace {

constexpr size_t kBothGenders = 2;

// A list that begins with 0 asks for nothing.
std::set<int> askedBy(const IntMap& list) {
    // An empty list reads 0 at position 0, so it asks for nothing either.
    std::set<int> ids;
    if (list[0] > 0)
        for (const auto& [_, id] : list) ids.insert(id);
    return ids;
}

bool allows(const std::set<int>& ids, int id) { return ids.empty() || ids.contains(id); }

} // namespace

// Two entries in the gender list lift the demand, whatever they are.
DispatchTerms::DispatchTerms(int level, const IntMap& camps, const IntMap& classes, const IntMap& genders,
                             const IntMap& named)
    : level(level), camps(askedBy(camps)), classes(askedBy(classes)),
      genders(genders.size() == kBothGenders ? std::set<int>() : askedBy(genders)), named(askedBy(named)) {}

DispatchTerms::DispatchTerms(const DispatchDate& task)
    : DispatchTerms(task.herolevel, task.camp, task.cid, task.gender, task.heroid) {}

// Does not look at named: callers must check those themselves.
bool DispatchTerms::admits(const Traits& general) const {
    return general.level >= level && allows(camps, general.camp) && allows(classes, general.jobClass) &&
           allows(genders, general.gender);
}
