// Special effects: how a general takes one on, and how those of one type are merged.
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

using Ids = HistoryActor::Ids;

constexpr int kFromJewel = 99999; // in place of a parameter
constexpr int kAnyJewel = -1;

enum Kind { plain, abilityKind, keyedRange, valuedRange, compound };
enum Mode { add, addQuietly, take };

constexpr int kAtHomeRow = 1094;
constexpr int kOpenTerrains[] = {Terrain::plain, Terrain::grass, Terrain::woods, Terrain::hills};

// --- merging ---------------------------------------------------------------

// The first entry of a type's rules.
enum { keyedGroups = 1, anyValues = 98, distinctGroups = 99 };

int merged(int rule, int held, int added) {
    enum { sum = 2, replace, larger, smaller };
    switch (rule) {
    case sum: return held + added;
    case replace: return added;
    case larger: return std::max(held, added);
    case smaller: return std::min(held, added);
    default: return held;
    }
}

void append(Ids& list, const Ids& values) {
    for (const auto& [_, value] : values) {
        const int place = static_cast<int>(list.size());
        list[place] = value;
    }
}

// Groups stand `width` apart, also when their last parameters are missing.
void fillGroup(Ids& list, int width) {
    for (int place = static_cast<int>(list.size()); place % width; ++place) list[place] = 0;
}

// Where the group begins that `matches` from its own start on, -1 when there is none.
template <class Matches>
int findGroup(const Ids& list, int width, Matches matches) {
    for (int start = 0; start < static_cast<int>(list.size()); start += width)
        if (matches(start)) return start;
    return -1;
}

void mergePositions(Ids& held, int start, int first, const Ids& added, const IntMap& rules) {
    for (const auto& [i, rule] : rules) {
        const auto value = added.find(i);
        if (i >= first && value != added.end()) held[start + i] = merged(rule, held[start + i], value->second);
    }
}

void merge(Ids& held, Ids added, const SeidType& type) {
    const int width = std::max(type.groupWidth, 1);
    switch (type.add_type[0]) {
    case distinctGroups: {
        fillGroup(held, width);
        fillGroup(added, width);
        const int same = findGroup(held, width, [&](int start) {
            return std::all_of(added.begin(), added.end(),
                               [&](const auto& value) { return held[start + value.first] == value.second; });
        });
        if (same < 0) append(held, added);
        return;
    }
    case anyValues: return append(held, added);
    case keyedGroups: {
        const int group = findGroup(held, width, [&](int start) { return held[start] == added[0]; });
        if (group >= 0) return mergePositions(held, group, 1, added, type.add_type);
        fillGroup(held, width);
        return append(held, added);
    }
    default: mergePositions(held, 0, 0, added, type.add_type);
    }
}

// --- abilities -------------------------------------------------------------

enum Store { flat = 1, percent, tenths };

struct AbilityRule {
    int type;
    int code;   // position of the target
    int amount; // position of the amount
    Store store;
};
constexpr AbilityRule kAbilityRules[] = {
    {500, 0, 1, tenths}, {501, 0, 1, flat},    {502, 0, 1, percent},
    {519, 1, 2, flat},   {829, 0, 1, percent}, {1212, 0, 1, flat},
};

void raiseAbility(HistoryActor& general, int ability, int amount, Store store, bool refill) {
    if (store == tenths)
        general.setSeidAddThouAbility(ability, amount, 1);
    else
        general.setSeidAddAbility(ability, amount, store);
    if (ability > kMoveAbility) general.resetHpOrMp(ability - kMoveAbility, refill);
}

void applyAbility(HistoryActor& general, int type, const IntMap& parameters, int mode) {
    if (type == kGrowth) {
        if (mode == add) general.addExtraGrowEffect(parameters[0], parameters[1]);
        return;
    }
    const auto rule = std::find_if(std::begin(kAbilityRules), std::end(kAbilityRules),
                                   [&](const AbilityRule& r) { return r.type == type; });
    if (rule == std::end(kAbilityRules)) return;
    if (type == kAbilityWithItemType && !general.isEquipmentByItit(parameters[0])) return;

    int amount = parameters[rule->amount];
    if (type == kAbilityWithLevel) amount = amount * general.GetActorLv() / 100;
    if (mode == take) amount = -amount;
    const int code = parameters[rule->code];
    if (code == kAllFiveCode) {
        for (int ability = 0; ability < 5; ++ability) raiseAbility(general, ability, amount, rule->store, false);
    } else if (code >= kPowerCode && code <= kMpCode && !(code == kMoveCode && rule->store == tenths)) {
        raiseAbility(general, code - kPowerCode, amount, rule->store, mode == add);
    }
}

// --- auras -----------------------------------------------------------------

int addAura(HistoryActor& general, int key, int area, int value) {
    general.rangeEffects[key].push_back({area, value, 100, general.nextRangeEffectId});
    return general.nextRangeEffectId++;
}

int auraArea(HistoryActor& general, int area) {
    return general.isHadSpecial(kWiderAuras) ? general.getSpecialInt(kWiderAuras) : area;
}

Ids addKeyedAuras(HistoryActor& general, const Ids& parameters) {
    const IntMap values = parameters;
    Ids made;
    for (int i = 2; i < static_cast<int>(values.size()); ++i)
        made[values[i]] = addAura(general, values[i], auraArea(general, values[0]), values[1]);
    return made;
}

int strongerState(HistoryActor& general, int buffId) {
    const BuffElem* buff = general.isHadSpecial(kStrongerStates) ? vxData->m_mBuffElem[buffId] : nullptr;
    return buff && buff->next_id >= 1 ? buff->next_id : buffId;
}

Ids addValuedAuras(HistoryActor& general, const Ids& parameters) {
    const IntMap values = parameters;
    const int key = values[1];
    Ids made;
    for (int i = 2; i < static_cast<int>(values.size()); ++i) {
        const int value = key == kStateAura ? strongerState(general, values[i]) : values[i];
        made[key] = addAura(general, key, auraArea(general, values[0]), value);
    }
    return made;
}

void removeAuras(HistoryActor& general, const Ids& made) {
    for (const auto& [key, id] : made) {
        const auto list = general.rangeEffects.find(key);
        if (list == general.rangeEffects.end()) continue;
        auto& auras = list->second;
        const auto aura = std::find_if(auras.begin(), auras.end(),
                                       [id = id](const HistoryActor::RangeEffect& e) { return e.id == id; });
        if (aura != auras.end()) auras.erase(aura);
    }
}

// --- one effect ------------------------------------------------------------

Ids parametersOf(HistoryActor& general, const Seid& row, int jewel) {
    Ids parameters;
    for (int i = 0; i < static_cast<int>(row.para.size()); ++i) {
        int value = row.para[i];
        if (value == kFromJewel)
            value = jewel == kAnyJewel ? general.findJewelSeidVariableParameter(row.seid)
                                       : general.findJewelSeidVariableParameter(jewel, row.seid);
        parameters[i] = value;
    }
    return parameters;
}

Ids addEffect(HistoryActor& general, int rowId, int jewel, int value, int mode) {
    const Seid* row = vxData->m_mSeid[rowId];
    const SeidType* type = row ? vxData->m_mSeidType[row->type] : nullptr;
    if (!type) return {};
    general.seidTypes[rowId] = row->type;
    if (row->type != kAllFiveCode) general.seidsByType[row->type][rowId] = rowId;

    Ids parameters = parametersOf(general, *row, jewel);
    if (value && type->add_pos > 0) parameters[type->add_pos - 1] = value;
    if (type->power_five != plain)
        return general.SetAbilityOrRoundSeidEffect(row->type, parameters, type->power_five, mode);

    const auto [held, isNew] = general.seidMap.try_emplace(row->type, parameters);
    if (isNew) return {};
    const Ids before = held->second;
    merge(held->second, std::move(parameters), *type);
    return before;
}

} // namespace

std::map<int, int> HistoryActor::addSpecialEffect(int rowId, int value, int mode) {
    return addEffect(*this, rowId, kAnyJewel, value, mode);
}

std::map<int, int> HistoryActor::addSpecialEffect(int rowId, bool, int position, int value, int mode) {
    return addEffect(*this, rowId, position, value, mode);
}

std::map<int, int> HistoryActor::addTempSpecialEffect(int rowId, int value, int mode) {
    return addSpecialEffect(rowId, value, mode);
}

std::map<int, int> HistoryActor::SetAbilityOrRoundSeidEffect(int type, std::map<int, int> parameters, int kind,
                                                             int mode) {
    switch (kind) {
    case abilityKind: applyAbility(*this, type, parameters, mode); return {};
    case keyedRange:
    case valuedRange:
        if (mode != take)
            return kind == keyedRange ? addKeyedAuras(*this, parameters) : addValuedAuras(*this, parameters);
        removeAuras(*this, parameters);
        return {};
    case compound:
        if (mode == add)
            for (const auto& [_, rowId] : parameters) addSpecialEffect(rowId, 0, add);
        return {};
    default: return {};
    }
}

int HistoryActor::findJewelSeidVariableParameter(int position, int rowId) {
    const auto jewel = jewels.find(position);
    return jewel == jewels.end() ? 0 : valueOf(jewel->second.numbers, rowId);
}

int HistoryActor::findJewelSeidVariableParameter(int rowId) {
    for (const auto& [_, jewel] : jewels)
        if (const int value = valueOf(jewel.numbers, rowId)) return value;
    return 0;
}

void HistoryActor::addSeidXzdd() {
    if (!isHadSpecial(kAtHomeByTerrain) || !isOnMap(cellX, cellY)) return;
    const int terrain = history->terrainGrid[cellY][cellX];
    if (std::find(std::begin(kOpenTerrains), std::end(kOpenTerrains), terrain) == std::end(kOpenTerrains))
        return removeSeidXzdd();
    const auto held = seidMap.find(kAtHome);
    if (held == seidMap.end() || held->second.empty()) addTempSpecialEffect(kAtHomeRow, 0, add);
}

void HistoryActor::removeSeidXzdd() { seidMap.erase(kAtHome); }

void HistoryActor::setAddAbilityGoodsEffect() {
    for (const auto& [itemId, count] : addAbilityGoods) {
        const GoodsItem* item = vxData->m_mGoodsItem[itemId];
        for (int i = 0; item && i < count; ++i)
            for (const auto& [_, rowId] : item->seid) addSpecialEffect(rowId, 0, add);
    }
}

// --- asking ----------------------------------------------------------------

int HistoryActor::getSpecialInt(int type) {
    consultedSeids[type] = 1;
    const auto found = seidMap.find(type);
    return found == seidMap.end() ? 0 : valueOf(found->second, 0);
}

std::map<int, int> HistoryActor::getSpecialMap(int type) {
    std::map<int, int> parameters;
    getSpecialMap(type, parameters);
    return parameters;
}

bool HistoryActor::getSpecialMap(int type, std::map<int, int>& parameters) {
    consultedSeids[type] = 1;
    const auto found = seidMap.find(type);
    if (found == seidMap.end()) return false;
    parameters = found->second;
    return true;
}

std::map<int, int> HistoryActor::getTriggeredSeid() {
    Ids triggered;
    for (const auto& [type, _] : consultedSeids) {
        if (!isHadSpecial(type)) continue;
        for (const auto& [rowId, row] : seidsByType[type]) {
            const Seid* seid = vxData->m_mSeid[rowId];
            if (!seid || seid->hide) continue;
            append(triggered, {{0, rowId}});
            break;
        }
    }
    consultedSeids.clear();
    return triggered;
}

bool HistoryActor::GetSeidIsOpen(int rowId) {
    const Seid* row = vxData->m_mSeid[rowId];
    return !row || row->quality[0] != 1 || grade >= row->quality[1];
}
