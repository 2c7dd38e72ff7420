// The best skill or blow from one point of the move list.
#include "battle/ai/ActionChoice.h"

#include "battle/ai/Aiming.h"
#include "battle/ai/BattleAI.h"
#include "battle/flow/BattleControler.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

using namespace aiming;

// A cell off the map yields an entry with three null pointers, so callers can look up any shifted
// cell without checking it.
const ActionChoice::Cell& ActionChoice::at(DPoint cell) const {
    // Static, because a reference to it is returned.
    static const Cell kOffMap;
    const int width = history->mapWidth;
    const bool isInside = cell.x >= 0 && cell.y >= 0 && cell.x < width && cell.y < history->mapHeight;
    return isInside ? cells[placeOf(cell)] : kOffMap;
}

// The actor's own cell is not taken: he may stay there.
bool ActionChoice::isTaken(DPoint cell) const { return at(cell).anyone && at(cell).anyone != &actor; }

ActionChoice::Point ActionChoice::pointAt(int pointIndex, int nearId) const {
    // An index without a move point falls back to the cell on which he stands.
    Point point{pointIndex, movePoint(pointIndex).value_or(cellOf(actor)), nearId, {}};
    point.best.pointIndex = ActionGain::kNothingFound;
    return point;
}

// Skills and blows compete for the same point.best, so the result is the one best action from this
// cell, or an empty one with the cell filled in.
ActionGain ActionChoice::GeneratePointMostGain(int pointIndex, int nearId) {
    Point point = pointAt(pointIndex, nearId);
    if (isTaken(point.cell)) {
        // The mark tells the ranking that the cell was occupied; between players such a candidate
        // is refused at once.
        point.best.cellTaken = 1;
        return std::move(point.best);
    }
    trySkills(point);
    if (!actor.isHadSpecial(kDisarmed) && !actor.isHadSpecial(kBarsAttacks)) tryBlows(point);
    // Set even when nothing was found, because the ranking compares the cells of two actions.
    point.best.move = point.cell;
    // A member of a local object is not moved on return by itself; without std::move it would be
    // copied.
    return std::move(point.best);
}

ActionGain ActionChoice::GeneratePointMostGainOnlyAddHp(int pointIndex) {
    Point point = pointAt(pointIndex, 0);
    if (isTaken(point.cell)) return std::move(point.best);
    const ActionGain::Ids imitated = actor.getActorImitateSkill(point.cell.x, point.cell.y);
    for (SkillAttr* skill : castableAmong(imitated)) {
        const RangeData& reach = vxData->m_aAtkRange[skill->atkid];
        // A negative count stands for a reach without a list of cells; such skills are left out
        // here, as are those against opponents.
        if (reach.count < 0 || skill->object == kOnOpponents) continue;
        if (!skill->self_limit) tryCast(point, *skill, point.cell);
        for (const DPoint cell : CellsAround(point.cell, reach)) {
            // cells still shows him where he stood before the walk, so this finds him only if his
            // old cell lies in reach.
            if (at(cell).comrade != &actor) continue;
            const GainPtr gain = ai.GetSkillGain(skill, point.cell.x, point.cell.y, cell.x, cell.y);
            // The forecast was made for his old cell; the hit moves to the point where he will
            // stand by then.
            gain->hit = point.cell;
            if (imitated.count(skill->skid + 1)) gain->skillMark = skill->skid + 1;
            ranking.UpdateMostGain(point.best, std::move(*gain), pointIndex);
        }
    }
    return std::move(point.best);
}

// His own skills and the imitated ones that he can cast now, in the order of the table.
std::vector<SkillAttr*> ActionChoice::castableAmong(const ActionGain::Ids& imitated) const {
    std::vector<SkillAttr*> castable;
    if (actor.isHadSpecial(kSilenced)) return castable;
    // Ids are merged by key, so a skill that he both knows and imitates is tried once, and the
    // imitated entry is kept.
    ActionGain::Ids skillIds = imitated;
    skillIds.insert(actor.skills.begin(), actor.skills.end());
    skillIds.insert(actor.extraSkills.begin(), actor.extraSkills.end());
    for (const auto& [skillId, _] : skillIds) {
        SkillAttr* skill = vxData->skillById(skillId);
        // An id without a skill is skipped. Magic points that exactly cover the cost are enough.
        if (skill && skill->GetMpConsume(&actor, 0) <= actor.GetCurMp() && skill->BeingAbleToCastSpells(&actor))
            castable.push_back(skill);
    }
    return castable;
}

void ActionChoice::trySkills(Point& point) {
    const ActionGain::Ids imitated = actor.getActorImitateSkill(point.cell.x, point.cell.y);
    // His own skills do not depend on the cell, so the list is made once and serves for all
    // points. Imitated ones depend on it and need a new list.
    if (!ownSkills) ownSkills = castableAmong({});
    for (SkillAttr* skill : imitated.empty() ? *ownSkills : castableAmong(imitated))
        if (skill->seid != kSkillNeedsHp) trySkill(point, *skill, imitated.count(skill->skid + 1));
}

// The count of the reach decides: zero or more is a list of cells, kAnywhere goes through the
// generals wherever they stand, and other negative counts are skills without an aim.
void ActionChoice::trySkill(Point& point, SkillAttr& skill, bool isImitated) {
    const RangeData& reach = vxData->m_aAtkRange[skill.atkid];
    if (reach.count >= 0) return trySkillInReach(point, skill, reach);
    if (reach.count == kAnywhere) {
        if (skill.object == kPlacesGeneral) return tryPlacing(point, skill);
        for (HistoryActor* target : generalsOnField(targetSide(skill, actor)))
            tryCast(point, skill, cellOf(*target), target);
        return;
    }
    ActionGain* gain = forecasts.unaimed(skill, point.cell);
    if (!gain) return;
    // The gain belongs to the forecasts and is not given away, so the mark is written in both
    // cases, 0 included.
    gain->skillMark = isImitated ? skill.skid + 1 : 0;
    ranking.UpdateMostGain(point.best, *gain, point.index, point.nearId);
}

void ActionChoice::trySkillInReach(Point& point, SkillAttr& skill, const RangeData& reach) {
    const bool isHostile = skill.object == kOnOpponents;
    // His own cell comes first and without a target, so nobody can answer this cast.
    if (!isHostile && !skill.self_limit) tryCast(point, skill, point.cell);
    for (const DPoint cell : CellsAround(point.cell, reach)) {
        HistoryActor* target = isHostile ? at(cell).target : at(cell).comrade;
        // He will have left the cell on which he still stands.
        const bool isVacated = target == &actor && BattleControler::auto_run && !isSame(cell, point.cell);
        if (target && !isVacated) tryCast(point, skill, cell, target);
    }
}

void ActionChoice::tryCast(Point& point, SkillAttr& skill, DPoint hit, HistoryActor* mayAnswer) {
    ActionGain& gain = forecasts.aimedAt(skill, point.cell, hit);
    // Set on each call, since the answer depends on who is hit; without such a general it is
    // false.
    gain.canCounter = mayAnswer && mayAnswer->isSkillBackEnable(point.cell.x, point.cell.y, &skill);
    ranking.UpdateMostGain(point.best, gain, point.index, point.nearId);
}

// On the free cell nearest to the caster.
void ActionChoice::tryPlacing(Point& point, SkillAttr& skill) {
    // Goes outward in rings of equal step count. The farthest cell of a map is width + height - 2
    // steps away, so the bound covers it from any cell.
    for (int steps = 1; steps < history->mapWidth + history->mapHeight; ++steps)
        for (int dx = -steps; dx <= steps; ++dx)
            for (const int side : {-1, 1}) {
                // With steps 2 and dx -1, the cells one above and one below are tried; at dx -2
                // both sides give the same cell.
                const DPoint cell = shifted(point.cell, {dx, side * (steps - std::abs(dx))});
                if (!actor.MapisMoveable(cell.x, cell.y) || at(cell).anyone) continue;
                // The first free cell ends the search, even if the forecast then loses the
                // ranking.
                return ranking.UpdateMostGain(point.best, forecasts.aimedAt(skill, point.cell, cell), point.index);
            }
}

// A blow that the controller grants has targets to pass over, and starts no pincer.
void ActionChoice::tryBlows(Point& point, const std::function<bool(const HistoryActor&)>& isPassedOver) {
    for (const DPoint offset : attackOffsets) {
        const DPoint hit = shifted(point.cell, offset);
        HistoryActor* target = at(hit).target;
        // An empty cell and one off the map both have no target here.
        if (!target || (isPassedOver && isPassedOver(*target))) continue;
        const GainPtr gain = ai.GetAttackGain(point.cell.x, point.cell.y, hit.x, hit.y, nullptr, true, point.index);
        gain->canCounter = strikesBackAt(*target, point.cell);
        if (!isPassedOver) ai.GeneratePincerAttackGain(gain.get());
        ranking.UpdateMostGain(point.best, std::move(*gain), point.index, point.nearId);
    }
}
