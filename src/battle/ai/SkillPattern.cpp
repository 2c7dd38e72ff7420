#include "battle/ai/SkillPattern.h"

#include "battle/ai/BattleAI.h"
#include "battle/ai/SkillForecasts.h"
#include "battle/flow/BattleControler.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Params.h"
#include "battle/rules/SingleGainRules.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

using namespace aiming;

namespace {

constexpr int kSquareOfNine = 6; // attack range

void softenForBystander(ActionSingleGain& entry, HistoryActor& target, const SkillAttr& skill) {
    constexpr int kSafeAtTheEdge = 352, kAnyType = 99;
    const Params cut(target, kSafeAtTheEdge);
    if (entry.gain_hp < 0 && cut && (cut[0] == kAnyType || cut[0] == skill.type))
        entry.gain_hp -= percentOf(entry.gain_hp, cut[1]);
}

// Whether the skill is of that type, or counts as such through the caster's mastery of the elements.
bool countsAsType(const SkillAttr& skill, HistoryActor& caster, int skillType) {
    constexpr int kMastersFourElements = 1315, kFourElementsSkill = 89;
    constexpr int kFirstElement = 900, kLastElement = 903;
    if (skill.skill_type == skillType) return true;
    const Params joined(caster, kLendsBonuses);
    if (!joined) return false;
    if (skill.skill_type >= kFirstElement && skill.skill_type <= kLastElement && joined.lists(skillType, 1))
        return true;
    return caster.isHadSpecial(kMastersFourElements) && skill.skid == kFourElementsSkill;
}

bool namesTypeOf(const Params::Group& group, int width, const SkillAttr& skill, HistoryActor& caster) {
    for (int place = 1; place < width; ++place)
        if (countsAsType(skill, caster, group[place])) return true;
    return false;
}

int kindOf(const SkillAttr& skill, HistoryActor& caster) {
    const Params other(caster, kChangesOrders);
    return other && skill.skid == kOrdersSkill ? other[0] : skill.skill_type;
}

} // namespace

SkillPattern::SkillPattern(const BattleAI& ai, ActionGain& gain)
    : ai(ai), caster(*ai.actor), gain(gain), skill(*gain.skill) {}

EntryPtr SkillPattern::weigh(HistoryActor& target) {
    return ai.forecasts ? ai.forecasts->entryFor(gain, target) : weigh(target, skill, true);
}

EntryPtr SkillPattern::weigh(HistoryActor& target, SkillAttr& as, bool show) {
    return CalcSkillSingleGain(&caster, &target, &as, &gain, show, ai);
}

EntryPtr SkillPattern::weighAsBoss(HistoryActor& target) {
    return CalcBossSkillSingleGain(&caster, &target, &skill, &gain, ai);
}

// While the computer weighs, the caster has not walked yet: he counts as standing on the move cell.
HistoryActor* SkillPattern::generalOn(DPoint cell) const {
    if (skill.object == kOnOpponents) return opponentOn(cell, caster);
    HistoryActor* found = comradeOn(cell, caster);
    if (BattleControler::auto_run && (!found || found == &caster)) found = isSame(cell, gain.move) ? &caster : nullptr;
    return found == &caster && skill.object == kOnOthersOfHisSide ? nullptr : found;
}

// --- single generals and whole sides -----------------------------------------------------

EntryPtr SkillPattern::entryFor(HistoryActor& target) {
    return takesHold(skill, caster, cellOf(target), &target) ? weigh(target) : refusedEntry(&target);
}

void SkillPattern::castOn(HistoryActor& target) { testKill(gain, addCounted(gain, entryFor(target)).gain_hp, target); }

void SkillPattern::castOnSide(Side side) {
    for (HistoryActor* target : generalsOnField(side)) castOn(*target);
}

void SkillPattern::spread() {
    constexpr int kSpreadsSkills = 1041, kNeverSpreadAlone[] = {79, 80};
    const Params spreads(caster, kSpreadsSkills);
    HistoryActor* first = gain.firstTarget();
    if (!spreads || !first || first == &caster) return;
    const int kind = kindOf(skill, caster);
    const bool isSingle =
        gain.singleGains.size() == 1 && skill.skid != kNeverSpreadAlone[0] && skill.skid != kNeverSpreadAlone[1];
    if (spreads[0] != kind && !(spreads[1] == kind && isSingle)) return;
    for (const auto& [_, comrade] : first->isMapRectSizeWithMapType(spreads[2], true, true))
        if (comrade != &caster) addCounted(gain, weigh(*comrade));
}

// --- ordinary skills ------------------------------------------------------------------------

void SkillPattern::GetSkillGain_Nomal() {
    const int row = areaRowOf(skill, caster);
    const int shape = vxData->m_aMpRange[row].count;
    if (shape > 0) return strikeArea(widenedArea(row));
    switch (shape) {
    case kLineOfTwo: return strikeLine(2);
    case kLineOfThree: return strikeLine(3);
    case kLineOfFive: return strikeLine(5);
    case kSmallFan: return strikeFan(3);
    case kLargeFan: return strikeFan(4);
    case kWholeMap: return strikeWholeMap();
    case kCharge: return charge();
    default: return strikeUncounted(shape, false);
    }
}

// An effect can widen a single-cell skill. The skill rule reads the caster's record of that, so
// it is written at once; and again when this cast is chosen, as others were weighed meanwhile.
int SkillPattern::widenedArea(int row) {
    const Params widens(caster, kRaisesByTargets);
    if (!widens && !caster.roundSeidRecords.count(kRaisesByTargets)) return row;
    HistoryActor::Ids record;
    if (row == 0) {
        const int width = widens.width();
        for (const Params::Group group : widens.groups()) {
            if (!namesTypeOf(group, width, skill, caster)) continue;
            row = group[0] - 1;
            record = {{0, 1}, {1, 0}, {2, group[width - 2]}, {3, group[width - 1]}};
        }
    }
    const auto write = [&records = caster.roundSeidRecords, record] {
        records.erase(kRaisesByTargets);
        if (!record.empty()) records.emplace(kRaisesByTargets, record);
    };
    write();
    gain.whenChosen.push_back(write);
    return row;
}

void SkillPattern::strikeArea(int row) {
    bool isFirst = true;
    for (const DPoint cell : CellsAround(gain.hit, vxData->m_aMpRange[row])) {
        if (liesOnMap(cell)) strikeCell(cell, isFirst, true);
        isFirst = false;
    }
}

// Only an area can move the caster or put up a building.
void SkillPattern::strikeCell(DPoint cell, bool isFirst, bool isArea) {
    HistoryActor* target = generalOn(cell);
    // Most cells of a wide area are empty, and their terrain need not be looked up.
    if (!target && !isFirst && !isAimedAtCells(skill)) return;
    if (!takesHold(skill, caster, cell, target)) {
        if (isFirst) addCounted(gain, refusedEntry(target));
        return;
    }
    if (isArea && skill.object == kMovesCaster) return addLeap(cell);
    EntryPtr entry;
    if (skill.object == kPlacesGeneral)
        entry = placingEntry(cell);
    else if (isArea && skill.object == kPlacesBuilding)
        entry = buildingEntry(cell);
    else if (target)
        entry = hitEntry(*target, weigh(*target), skill, isFirst);
    if (!entry) return;
    if (isFirst) gain.hitHp = -entry->gain_hp;
    addCounted(gain, std::move(entry));
}

EntryPtr SkillPattern::hitEntry(HistoryActor& target, EntryPtr entry, const SkillAttr& as, bool isFirst) {
    if (!isFirst) softenForBystander(*entry, target, as);
    testKill(gain, entry->gain_hp, target);
    return entry;
}

EntryPtr SkillPattern::placingEntry(DPoint cell) {
    if (HistoryActor* standing = anyoneOn(cell)) return refusedEntry(standing);
    HistoryActor* placed =
        skill.seid == kSkillPlacesGeneral ? history->FindActor(static_cast<short>(skill.power - 1)) : &caster;
    if (!placed) return refusedEntry(nullptr);
    EntryPtr entry = weigh(*placed);
    entry->placeX = cell.x;
    entry->placeY = cell.y;
    return entry;
}

EntryPtr SkillPattern::buildingEntry(DPoint cell) {
    HistoryActor* standing = anyoneOn(cell);
    const bool isInTheWay = standing && vxData->m_aAtkRange[skill.atkid].count != kAimless;
    if (isInTheWay || !ai.GetTowerEnable(skill.skid, cell.x, cell.y, gain.move.x, gain.move.y))
        return refusedEntry(standing);
    EntryPtr entry = weigh(caster);
    entry->placeX = cell.x;
    entry->placeY = cell.y;
    return entry;
}

void SkillPattern::addLeap(DPoint cell) {
    ActionSingleGain& entry = gain.singleGains.add(weigh(caster));
    entry.hitPos = cell;
    if (anyoneOn(cell) || !caster.MapisMoveable(cell.x, cell.y)) entry.noEffect = 1;
}

void SkillPattern::strikeLine(int length) {
    const DPoint step = direction(gain.move, gain.hit);
    for (int i = 0; i < length; ++i) strikeCell(shifted(gain.hit, step, i), i == 0);
}

// The target, the two cells beside it as the caster sees it, and the one behind it.
void SkillPattern::strikeFan(int cells) {
    const DPoint away = direction(gain.move, gain.hit);
    const DPoint aside = away.y == 0 ? DPoint{0, -1} : away.x == 0 ? DPoint{-1, 0} : DPoint{away.x, -away.y};
    const DPoint fan[] = {gain.hit, shifted(gain.hit, aside), shifted(gain.hit, aside, -1), shifted(gain.hit, away)};
    if (isSame(gain.move, gain.hit)) cells = 1;
    for (int i = 0; i < cells; ++i) strikeCell(fan[i], i == 0);
}

// The cells on which a lookup can find somebody, in the order of a walk over the whole map.
std::vector<DPoint> SkillPattern::occupiedCells() const {
    std::vector<DPoint> cells = {gain.move};
    for (const HistoryActor* general : generalsOnField(Side::both)) cells.push_back(cellOf(*general));
    std::erase_if(cells, std::not_fn(liesOnMap));
    std::sort(cells.begin(), cells.end(), [](DPoint a, DPoint b) { return std::tie(a.x, a.y) < std::tie(b.x, b.y); });
    cells.erase(std::unique(cells.begin(), cells.end(), isSame), cells.end());
    return cells;
}

void SkillPattern::strikeWholeMap() {
    for (const DPoint cell : occupiedCells()) {
        HistoryActor* target = generalOn(cell);
        const bool isFirst = isSame(cell, {0, 0});
        if (!target) continue;
        if (takesHold(skill, caster, cell, target))
            addCounted(gain, hitEntry(*target, weigh(*target), skill, isFirst));
        else if (isFirst)
            addCounted(gain, hitEntry(*target, refusedEntry(target), skill, isFirst));
    }
}

// The shapes whose entries count for nothing when candidates are ranked.
void SkillPattern::strikeUncounted(int shape, bool asBoss) {
    const auto strike = [&](HistoryActor& target, DPoint hitPos) {
        gain.singleGains.add(asBoss ? weighAsBoss(target) : weigh(target)).hitPos = hitPos;
    };
    if (shape == kAroundTarget) {
        for (const DPoint cell : CellsAround(gain.hit, vxData->m_aAtkRange[kSquareOfNine]))
            if (HistoryActor* target = skillTargetOn(cell, skill, caster)) strike(*target, cell);
        return;
    }
    for (HistoryActor* target : generalsOnField(targetSide(skill, caster))) {
        const DPoint cell = target == &caster ? gain.move : cellOf(*target);
        const bool isBeside = distanceBetween(gain.move, cell) == 1;
        const bool isInLine = cell.x == gain.move.x || cell.y == gain.move.y;
        if (shape == kWholeSide || (shape == kAroundCaster && isBeside) || (shape == kRowAndColumn && isInLine))
            strike(*target, {0, 0});
    }
}

// --- the charge -------------------------------------------------------------------------------

void SkillPattern::charge() {
    const int length = std::abs(caster.getHitbackStep(gain.move.x, gain.move.y, gain.hit.x, gain.hit.y));
    if (length == 0) {
        addCounted(gain, refusedEntry(nullptr));
        return;
    }
    const DPoint step = direction(gain.move, gain.hit);
    const DPoint aside{step.x == 0, step.y == 0};
    HistoryActor* met = nullptr;
    ActionSingleGain& entry = addCounted(gain, chargeEntry(step, length, met));
    entry.dash = 1;
    entry.dashPos = shifted(gain.move, step, length);
    const auto noteCell = [&](DPoint cell) { entry.dashCells.emplace(static_cast<int>(entry.dashCells.size()), cell); };
    for (int i = 1; i <= length; ++i)
        for (const int side : {-1, 1}) noteCell(shifted(shifted(gain.move, step, i), aside, side));
    strikeBesideCharge(entry.dashCells);
    if (met) noteCell(cellOf(*met));
}

// For the opponent whom he drives before him, or runs into at the end; else for himself, who only runs.
EntryPtr SkillPattern::chargeEntry(DPoint step, int length, HistoryActor*& met) {
    for (int i = 1; i <= length; ++i) {
        met = opponentOn(shifted(gain.move, step, i), caster);
        if (!met) continue;
        EntryPtr entry = weigh(*met);
        entry->dashHitActorId = met->actorId;
        entry->dashHitPos = shifted(gain.move, step, length + 1);
        return entry;
    }
    met = opponentOn(gain.hit, caster);
    if (met && distanceBetween(gain.move, gain.hit) != length + 1) met = nullptr;
    if (met) return weigh(*met);
    auto running = std::make_unique<ActionSingleGain>();
    running->hitActor = &caster;
    running->probability = 100;
    running->isExtraGain = 1;
    CalcSkillCost(&caster, &skill, &gain, ai);
    return running;
}

// The longer the run-up, the harder those beside his way are struck.
void SkillPattern::strikeBesideCharge(const std::map<int, DPoint>& cells) {
    constexpr int kBasePercent = 40, kPercentPerCell = 10;
    std::vector<std::pair<HistoryActor*, EntryPtr>> struck;
    for (const auto& [_, cell] : cells)
        if (HistoryActor* target = opponentOn(cell, caster)) struck.emplace_back(target, weigh(*target));
    for (auto& [target, entry] : struck) {
        const int runUp = distanceBetween(gain.move, cellOf(*target));
        entry->gain_hp = percentOf(entry->gain_hp, kBasePercent + kPercentPerCell * runUp);
        showHpGain(*target, entry->gain_hp);
        addCounted(gain, std::move(entry));
    }
}

// --- special skills ------------------------------------------------------------------------------

void SkillPattern::GetSkillGain_Special() {
    enum { drawsForEach = 1, strikesAtRandom };
    if (skill.special_skill[0] == drawsForEach) strikeEachWithDrawnSkill();
    if (skill.special_skill[0] == strikesAtRandom) strikeOneAtRandom();
    gain.mpCost = skill.GetMpConsume(&caster, 0);
}

// The skill itself stands in for an id that names none.
EntryPtr SkillPattern::drawnEntry(HistoryActor& target, bool show, bool isFirst) {
    const int choices = std::max(static_cast<int>(skill.special_effe.size()), 1);
    SkillAttr* listed = vxData->skillById(skill.special_effe[rand() % choices]);
    SkillAttr& drawn = listed ? *listed : skill;
    EntryPtr entry = hitEntry(target, weigh(target, drawn, show), drawn, isFirst);
    entry->subSkillId = drawn.skid + 1;
    return entry;
}

void SkillPattern::strikeEachWithDrawnSkill() {
    int place = 0;
    for (const DPoint cell : CellsAround(gain.hit, vxData->m_aMpRange[skill.mpid])) {
        const bool isFirst = place++ == 0;
        if (!liesOnMap(cell)) continue;
        HistoryActor* target = generalOn(cell);
        if (!takesHold(skill, caster, cell, target)) {
            if (isFirst) addCounted(gain, refusedEntry(target));
        } else if (target) {
            const ActionSingleGain& entry = addCounted(gain, drawnEntry(*target, false, isFirst));
            if (isFirst) gain.hitHp = -entry.gain_hp;
        }
    }
}

// The entry only stands for the chain of casts that the controller starts afterwards.
void SkillPattern::strikeOneAtRandom() {
    std::vector<HistoryActor*> reached;
    for (const DPoint cell : CellsAround(gain.hit, vxData->m_aMpRange[skill.mpid]))
        if (HistoryActor* found = generalOn(cell); found && takesHold(skill, caster, cell, found))
            reached.push_back(found);
    if (reached.empty()) return;

    HistoryActor& target = *reached[rand() % reached.size()];
    gain.hit = cellOf(target);
    if (const int casts = skill.special_skill[1]; casts > 0) gain.skillFollowSource = {skill.skid + 1, casts};
    ActionSingleGain& entry = addCounted(gain, drawnEntry(target, true, false));
    entry.skipShow = 1;
    if (vxData->m_aAtkRange[skill.atkid].count <= kMoveCell) entry.noEffect = 1;
    gain.hitHp = -entry.gain_hp;
}

// --- a boss's skills --------------------------------------------------------------------------------

void SkillPattern::strikeAsBoss(HistoryActor& target) {
    testKill(gain, addCounted(gain, weighAsBoss(target)).gain_hp, target);
}

void SkillPattern::GetSkillGain_BossSkill() {
    const RangeData& area = vxData->m_aMpRange[skill.mpid];
    if (area.count == kWholeMap) {
        for (const DPoint cell : occupiedCells())
            if (HistoryActor* target = skillTargetOn(cell, skill, caster)) strikeAsBoss(*target);
        return;
    }
    if (area.count <= 0) return strikeUncounted(area.count, true);
    int place = 0;
    for (const DPoint cell : CellsAround(gain.hit, area)) {
        const bool isFirst = place++ == 0;
        HistoryActor* target = skillTargetOn(cell, skill, caster);
        if (!target) continue;
        strikeAsBoss(*target);
        if (isFirst) gain.hitHp = -gain.singleGains.back()->gain_hp;
    }
}
