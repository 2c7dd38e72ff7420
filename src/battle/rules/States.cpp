/*
 * Answers which of a general's buffs count for a rule, and draws at random the states that an
 * effect is to give. The questions about buffs go through counts, which leaves out those with no
 * rounds left. The functions that draw into a BuffIds map touch no general: they set entries to 1,
 * so several effects can fill one map in turn and a state drawn twice stands there once.
 */
#include "battle/rules/States.h"

#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "data/EffectTypes.h"
#include "model/ActorBuff.h"

namespace {

bool counts(const ActorBuff& buff, StateKind kind) {
    if (buff.rounds < 1) return false;
    // An effect_type of 0 marks a harmful buff and any other value a helpful one. With harmful
    // asked for and effect_type 0, both sides are false, and so equal, and the buff counts.
    return kind == StateKind::any || (kind == StateKind::helpful) == (buff.row->effect_type != 0);
}

const IntMap& debuffList() { return vxData->m_mBuffIdsByDebuff[1]; }

bool isNeverDrawn(int buffId) { return buffId >= 129 && buffId <= 138; }

// The pool is anything that answers a buff id for each place below its size.
template <class Pool, class Suits>
std::vector<int> drawDifferent(const Pool& pool, int wanted, Suits suits) {
    constexpr int kTries = 20;
    const int size = static_cast<int>(pool.size());
    // Ids that are never drawn do not use up a try, so a pool holding nothing else would keep the
    // loop below running forever. This check prevents that, and an empty pool also ends here
    // before the remainder by size is taken.
    bool canDraw = false;
    for (int place = 0; place < size && !canDraw; ++place) canDraw = !isNeverDrawn(pool[place]);

    std::vector<int> taken;
    for (int tries = 0; canDraw && tries < kTries && std::ssize(taken) < wanted;) {
        const int buffId = pool[rand() % size];
        if (isNeverDrawn(buffId)) continue;
        ++tries;
        const bool isNew = std::find(taken.begin(), taken.end(), buffId) == taken.end();
        // A repeat, an id without a state type or one that does not suit costs a try and adds
        // nothing, which is why the result can be shorter than wanted.
        if (isNew && stateTypeOf(buffId) && suits(buffId)) taken.push_back(buffId);
    }
    return taken;
}

// Takes the candidates by value because it uses them up. The last one fills the gap of the one
// picked, so nothing is picked from the same place twice; when picks exceeds their number, all are
// taken.
void pickWithoutRepeat(std::vector<int> candidates, int picks, BuffIds& states) {
    for (; picks > 0 && !candidates.empty(); --picks) {
        int& picked = candidates[static_cast<size_t>(rand()) % candidates.size()];
        states[picked] = 1;
        picked = candidates.back();
        candidates.pop_back();
    }
}

} // namespace

int countStates(const HistoryActor& general, StateKind kind) {
    int count = 0;
    for (const auto& [_, buff] : general.buffs) count += counts(*buff, kind);
    return count;
}

std::vector<int> statesOf(const HistoryActor& general, StateKind kind) {
    std::vector<int> buffIds;
    for (const auto& [_, buff] : general.buffs)
        if (counts(*buff, kind)) buffIds.push_back(buff->buffId);
    // The buffs are keyed by type, so the walk yields them in the order of types and the ids still
    // need sorting.
    std::sort(buffIds.begin(), buffIds.end());
    return buffIds;
}

bool isInState(const HistoryActor& general, int buffId, StateKind kind) {
    return std::any_of(general.buffs.begin(), general.buffs.end(),
                       [&](const auto& held) { return held.second->buffId == buffId && counts(*held.second, kind); });
}

bool isInStateOfType(const HistoryActor& general, int type) {
    const auto held = general.buffs.find(type);
    return held != general.buffs.end() && counts(*held->second, StateKind::any);
}

std::vector<int> removableStates(const HistoryActor& general) {
    std::vector<int> buffIds;
    for (const auto& [_, buff] : general.buffs)
        if (counts(*buff, StateKind::harmful) && !buff->undispellable) buffIds.push_back(buff->buffId);
    return buffIds;
}

void stripShields(HistoryActor& general) {
    general.setBloodShield(0);
    general.setDefShield(0);
    general.setAvoidShield(0);
    general.seidCounters[kShieldCharges] = 0;
}

void drawEachByChance(const Params& p, BuffIds& states) {
    for (const Params::Group group : p.groups())
        if (rollsBelow(group[1])) states[group[0]] = 1;
}

void drawByHealth(const Params& p, int hpPercent, int chanceBonus, BuffIds& states) {
    enum { mostHealth, chance, picks, firstBuff };
    // Groups of three values or fewer have no room for a buff id after the health, the chance and
    // the picks.
    if (p.width() <= firstBuff) return;
    for (const Params::Group group : p.groups()) {
        // A group (50, 30, 1, ...) with a bonus of 10 is rolled at 40 for a general at 50 percent
        // of HP or less, and skipped at 51. Each group is judged by itself, so several can add
        // states.
        if (hpPercent > group[mostHealth] || !rollsBelow(group[chance] + chanceBonus)) continue;
        std::vector<int> candidates;
        // Zeros only fill a group up to the common width and must not become candidates.
        for (int place = firstBuff; place < p.width(); ++place)
            if (group[place]) candidates.push_back(group[place]);
        pickWithoutRepeat(std::move(candidates), group[picks], states);
    }
}

void drawNewDebuffs(const HistoryActor& victim, int wanted, BuffIds& states) {
    // A state of the same type whose rounds have run out does not block a new one.
    const auto isFree = [&](int buffId) { return !isInStateOfType(victim, stateTypeOf(buffId)); };
    for (const int buffId : drawDifferent(debuffList(), wanted, isFree)) states[buffId] = 1;
}

void drawCommonDebuffs(int draws, BuffIds& states) {
    constexpr int kCommonDebuffs = 8;
    for (; draws > 0; --draws) states[debuffList()[rand() % kCommonDebuffs]] = 1;
}

std::vector<int> drawAmong(const std::vector<int>& buffIds, int wanted) {
    return drawDifferent(buffIds, wanted, [](int) { return true; });
}
