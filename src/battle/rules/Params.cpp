/*
 * Looks up one effect's merged parameter list and reads it by place, by group or as sums. The
 * constructor points into the holder's map, and the first read sets the holder's mark and drops
 * him, so later reads write nothing. Sums and selector tests all go through groups(), whose step
 * comes from the type's record.
 */
#include "battle/rules/Params.h"

#include "data/ChessData.h"
#include "model/HistoryActor.h"

Params::Params(HistoryActor& holder, int type) : type(type) {
    const auto found = holder.seidMap.find(type);
    if (found == holder.seidMap.end()) return;
    list = &found->second;
    unconsulted = &holder;
}

void Params::noteConsulted() const {
    if (!unconsulted) return;
    unconsulted->consultedSeids[type] = 1;
    unconsulted = nullptr;
}

int Params::operator[](int place) const {
    if (!list) return 0;
    noteConsulted();
    const auto found = list->find(place);
    return found == list->end() ? 0 : found->second;
}

int Params::size() const {
    noteConsulted();
    // This counts entries and is not the highest place, so lists() and groups() rely on places
    // that run from 0 without gaps.
    return list ? static_cast<int>(list->size()) : 0;
}

bool Params::lists(int value, int from) const {
    for (int place = from; place < size(); ++place)
        if ((*this)[place] == value) return true;
    return false;
}

Params::Groups Params::groups() const {
    // Asking the size marks the effect before the list is copied into groups. With width 3 and
    // length 6 the groups start at 0 and 3.
    const int length = size();
    if (length == 0 || !record()) return {*this, 0, 1};
    return {*this, length, width() > 0 ? width() : length};
}

int Params::width() const {
    const SeidType* rules = record();
    return rules ? rules->groupWidth : 0;
}

int Params::sumAt(int place) const {
    int sum = 0;
    for (const Group group : groups()) sum += group[place];
    return sum;
}

int Params::sumFor(int value) const {
    int sum = 0;
    for (const Group group : groups())
        if (group.selects(value)) sum += group[1];
    return sum;
}

bool Params::isWildcard(int selector) const {
    const SeidType* rules = record();
    return rules && rules->seidClass == selector;
}

const SeidType* Params::record() const { return vxData->m_mSeidType[type]; }

bool Params::Group::listSelects(int value) const {
    for (int place = 1; place < all.width(); ++place)
        if (selects(value, place)) return true;
    return false;
}
