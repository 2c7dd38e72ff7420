#include "battle/ai/SkillForecasts.h"

#include "battle/ai/BattleAI.h"
#include "battle/ai/SkillPattern.h"
#include "battle/flow/BattleControler.h"
#include "battle/rules/Figures.h"
#include "battle/rules/SingleGainRules.h"
#include "data/EffectTypes.h"

using namespace aiming;

namespace {

// Aims that are no cell of the map.
constexpr int kOnHimselfAlone = -1;
constexpr int kUnaimed = -2;

uint64_t packed(const SkillAttr& skill, DPoint move, int aim, DPoint heading = {}) {
    uint64_t key = static_cast<uint64_t>(skill.skid) + 1;
    key = key << 8 | static_cast<uint8_t>(terrainAt(move.x, move.y));
    key = key << 4 | static_cast<uint64_t>((heading.x + 1) * 3 + heading.y + 1);
    return key << 32 | static_cast<uint32_t>(aim);
}

bool mindsCastersDistance(const std::unique_ptr<ActionSingleGain>& entry) {
    return entry->hitActor && entry->hitActor->isHadSpecial(kWardsOffDistantSkills);
}

// Beyond the price of the cast; what waits to be written counts too.
bool changesCaster(const ActionGain& gain) {
    return gain.gain_hp || gain.gain_mp || gain.selfHpLoss || !gain.reboundBuffId.empty() || !gain.whenChosen.empty();
}

bool isAloneIn(const RangeData& area, DPoint centre, HistoryActor& caster) {
    for (const DPoint cell : CellsAround(centre, area))
        if (const HistoryActor* found = comradeOn(cell, caster); found && found != &caster) return false;
    return true;
}

} // namespace

SkillForecasts::SkillForecasts(BattleAI& ai)
    : ai(ai), caster(*ai.actor), hasEffectsOfPlace(caster.isHadSpecial(kShockWave)) {
    ai.forecasts = this;
}

SkillForecasts::~SkillForecasts() { ai.forecasts = nullptr; }

EntryPtr SkillForecasts::entryFor(ActionGain& gain, HistoryActor& target) {
    const auto weigh = [&] { return CalcSkillSingleGain(&caster, &target, gain.skill, &gain, true, ai); };
    if (movesSomebody(*gain.skill) || target.isHadSpecial(kWardsOffDistantSkills) || changesCaster(gain))
        return weigh();

    const Key key = packed(*gain.skill, gain.move, target.actorId);
    if (const auto found = knownEntries.find(key); found != knownEntries.end()) {
        gain.mpCost = found->second.mpCost;
        gain.stateScore += found->second.stateScore;
        return std::make_unique<ActionSingleGain>(found->second.entry);
    }
    const int formerScore = gain.stateScore;
    EntryPtr entry = weigh();
    if (!changesCaster(gain)) knownEntries.emplace(key, KnownEntry{*entry, gain.mpCost, gain.stateScore - formerScore});
    return entry;
}

ActionGain& SkillForecasts::aimedAt(SkillAttr& skill, DPoint move, DPoint hit) {
    const Key key = keyOf(skill, move, hit);
    ActionGain* gain = recall(key, move);
    if (!gain) return keep(key, ai.GetSkillGain(&skill, move.x, move.y, hit.x, hit.y));
    gain->hit = hit;
    return *gain;
}

ActionGain* SkillForecasts::unaimed(SkillAttr& skill, DPoint move) {
    if (skill.type == kMartialType) {
        ActionGain& gain = aimedAt(skill, move, move);
        return reachesSomebody(gain) ? &gain : nullptr;
    }
    const Key key = dependsOnMoveCell(skill) ? kUnique : packed(skill, move, kUnaimed);
    if (ActionGain* gain = recall(key, move)) return gain;
    GainPtr gain = newCandidate(move, {0, 0}, &skill);
    castUnaimed(*gain);
    return &keep(key, std::move(gain));
}

void SkillForecasts::castUnaimed(ActionGain& gain) const {
    const SkillAttr& skill = *gain.skill;
    const bool helpsWholeSide = isBetweenPlayers() && vxData->m_aMpRange[skill.mpid].count == SkillPattern::kWholeMap;
    SkillPattern pattern(ai, gain);
    if (skill.object == kOnOpponents || helpsWholeSide)
        pattern.castOnSide(targetSide(skill, caster));
    else
        pattern.castOn(caster);
}

bool SkillForecasts::dependsOnMoveCell(const SkillAttr& skill) const {
    return hasEffectsOfPlace || movesSomebody(skill);
}

SkillForecasts::Key SkillForecasts::keyOf(SkillAttr& skill, DPoint move, DPoint hit) const {
    const bool drawsItsEffect = skill.special_skill[0] != 0;
    if (dependsOnMoveCell(skill) || drawsItsEffect || !liesOnMap(hit)) return kUnique;
    const int row = areaRowOf(skill, caster);
    const RangeData& area = vxData->m_aMpRange[row];
    if (skill.object == kOnOpponents) {
        switch (area.count) {
        case SkillPattern::kCharge:
        case SkillPattern::kAroundCaster:
        case SkillPattern::kRowAndColumn: return kUnique;
        case SkillPattern::kWholeMap:
        case SkillPattern::kWholeSide: return packed(skill, move, kUnaimed);
        default: return packed(skill, move, placeOf(hit), area.count > 0 ? DPoint() : direction(move, hit));
        }
    }

    // Help can reach the caster himself on the move cell.
    const bool isPlainArea = area.count > 0 && !(row == 0 && caster.isHadSpecial(kRaisesByTargets));
    if (!isPlainArea || isAimedAtCells(skill) || !BattleControler::auto_run) return kUnique;
    if (!rangeHolds(RangeTables::kRanges + row, move.x - hit.x, move.y - hit.y))
        return packed(skill, move, placeOf(hit));
    const bool beginsAtAim = area.points[0] == 0 && area.points[1] == 0;
    return isSame(move, hit) && beginsAtAim && isAloneIn(area, hit, caster) ? packed(skill, move, kOnHimselfAlone)
                                                                            : kUnique;
}

ActionGain* SkillForecasts::recall(Key key, DPoint move) {
    const auto found = key == kUnique ? known.end() : known.find(key);
    if (found == known.end()) return nullptr;
    found->second->move = move;
    return found->second.get();
}

ActionGain& SkillForecasts::keep(Key key, GainPtr gain) {
    if (std::any_of(gain->singleGains.begin(), gain->singleGains.end(), mindsCastersDistance)) key = kUnique;
    return *(known[key] = std::move(gain));
}
