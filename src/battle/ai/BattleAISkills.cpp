// Candidates of skills, a boss's too: where a skill can be aimed. SkillPattern says whom a cast reaches.
#include "battle/ai/BattleAI.h"

#include "battle/ai/SkillPattern.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Params.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

using namespace aiming;

namespace {

// The two lesser machines can be merged into the great one, and that split again. Actor ids.
enum { kFirstMachine = 901, kSecondMachine = 902, kGreatMachine = 903 };

bool isSpecial(const SkillAttr& skill) { return skill.special_skill[0] != 0; }

// The bounds are tested first, since the terrain lookup needs a cell on the map. The building must
// then fit both what lies on the cell and the terrain table of its own job.
bool canStandOn(const HistoryActor& building, int x, int y) {
    const int job = building.getJobId();
    return isOnMap(x, y) && !history->HasElem(x, y, static_cast<short>(job)) &&
           vxData->m_ppJobWalk[job][terrainAt(x, y)] != JobTables::kImpassable;
}

// Null unless he is on the caster's side and within the skill's range of control.
HistoryActor* controlledMachine(int actorId, const SkillAttr& skill, HistoryActor& caster, DPoint move) {
    // control_atkid counts from 1, the table from 0.
    for (const DPoint cell : CellsAround(move, vxData->m_aAtkRange[skill.control_atkid - 1]))
        if (HistoryActor* found = comradeOn(cell, caster); found && found->actorId == actorId) return found;
    return nullptr;
}

// Either machine may be null when it is out of control range, and then there is no merging.
bool canMerge(HistoryActor* first, HistoryActor* second) { return first && second && first->getDistance(second) <= 1; }

bool hasRoomToSplit(const HistoryActor* great) {
    HistoryActor* part = history->FindActor(kFirstMachine);
    if (!great || !part) return false;
    // The search starts on the great machine's own cell and reports the free cell it finds through
    // x and y. A distance of exactly 1 means that the cell is right beside the machine.
    unsigned short x = great->cellX, y = great->cellY;
    history->FindNearestBlackPosInit(part, x, y);
    return distanceBetween({x, y}, cellOf(*great)) == 1;
}

} // namespace

// A count of 0 or more is a real range, whose cells are tried one by one. Negative counts are
// codes that fix the aim in some other way, and a code without a case yields no candidates.
void BattleAI::GenerateSkillGainList(SkillAttr* skill, int pointIndex) {
    ClearGainList();
    const std::optional<DPoint> move = movePoint(pointIndex);
    if (!move) return;
    const int row = reachRowOf(*skill, *actor);
    const int reach = vxData->m_aAtkRange[row].count;
    if (reach >= 0) return listAimedSkill(skill, *move, lengthenedReach(*skill, *actor, row));
    switch (reach) {
    case kAnywhere: return listSkillOnWholeMap(skill, *move);
    case kMoveCell: return listSkillAimedAt(skill, *move, *move);
    case kFarthest:
        // With nobody on the target side there is no farthest general, and the list stays empty.
        if (const HistoryActor* farthest = farthestFrom(*actor, targetSide(*skill, *actor)))
            listSkillAimedAt(skill, *move, cellOf(*farthest));
        return;
    case kOwnCell:
        listSkillAimedAt(skill, *move, cellOf(*actor));
        // A cast on his own cell that reaches nobody still gets an entry, marked as refused, so
        // the candidate is not left without one. back() is the candidate that the line above has
        // just added.
        if (SingleGainList& entries = gainList.back()->singleGains; entries.empty()) entries.add(refusedEntry(actor));
        return;
    case kAimless:
        // A null result means the cast would do nothing and is not offered.
        if (GainPtr gain = GetAimlessSkillActionGain(skill, move->x, move->y)) gainList.push_back(std::move(gain));
        return;
    }
}

void BattleAI::listAimedSkill(SkillAttr* skill, DPoint move, int reachRow) {
    for (const DPoint cell : CellsAround(move, vxData->m_aAtkRange[reachRow])) {
        // Such skills may be aimed at empty ground, so the map's edge is the sole limit. Others
        // need a fitting target on the cell.
        if (isAimedAtCells(*skill)) {
            if (liesOnMap(cell)) listSkillAimedAt(skill, move, cell);
        } else if (HistoryActor* target = skillTargetOn(cell, *skill, *actor)) {
            listSkillAimedAt(skill, move, cell, target);
        }
    }
    // Skills not meant for opponents can also be aimed at the cell he moves to, unless self_limit
    // forbids it.
    if (skill->object != kOnOpponents && !skill->self_limit) listSkillAimedAt(skill, move, move);
}

// Placing a general needs one candidate, as the caster's cell stands for the aim. Moving the
// caster makes one for each cell, so a 20 by 15 map gives 300. Other skills get one for each
// general on the target side.
void BattleAI::listSkillOnWholeMap(SkillAttr* skill, DPoint move) {
    if (skill->object == kPlacesGeneral) return listSkillAimedAt(skill, move, move);
    if (skill->object == kMovesCaster) {
        for (int x = 0; x < history->mapWidth; ++x)
            for (int y = 0; y < history->mapHeight; ++y) listSkillAimedAt(skill, move, {x, y});
        return;
    }
    for (HistoryActor* target : generalsOnField(targetSide(*skill, *actor)))
        listSkillAimedAt(skill, move, cellOf(*target), target);
}

// Without a mayAnswer general, canCounter keeps the value it was created with.
void BattleAI::listSkillAimedAt(SkillAttr* skill, DPoint move, DPoint hit, HistoryActor* mayAnswer) {
    ActionGain& gain = *gainList.emplace_back(GetSkillGain(skill, move.x, move.y, hit.x, hit.y));
    if (mayAnswer) gain.canCounter = mayAnswer->isSkillBackEnable(move.x, move.y, skill);
}

GainPtr BattleAI::GetSkillGain(SkillAttr* skill, int moveX, int moveY, int hitX, int hitY) {
    GainPtr gain = newCandidate({moveX, moveY}, {hitX, hitY}, skill);
    SkillPattern pattern(*this, *gain);
    if (isSpecial(*skill))
        pattern.GetSkillGain_Special();
    else
        pattern.GetSkillGain_Nomal();
    // The wave starts from the caster's standing cell and needs a cast that costs HP. An opponent
    // on the hit cell is spared; with nobody there addShockWave returns at once.
    if (gain->hitHp > 0) addShockWave(*gain, *actor, gain->move, opponentOn({hitX, hitY}, *actor));
    // Comes last, when the direct targets and the wave are already in the candidate.
    pattern.spread();
    return gain;
}

GainPtr BattleAI::GetAimlessSkillActionGain(SkillAttr* skill, int x, int y) {
    if (skill->object == kPlacesBuilding) {
        GainPtr gain = GetSkillGain(skill, x, y, x, y);
        // A lone entry marked noEffect means the building cannot be placed, so no candidate is
        // returned.
        return gain->singleGains.size() == 1 && gain->firstEntry()->noEffect ? nullptr : std::move(gain);
    }
    if (skill->type == kMartialType) {
        GainPtr gain = GetSkillGain(skill, x, y, x, y);
        return reachesSomebody(*gain) ? std::move(gain) : nullptr;
    }
    // The hit cell (0, 0) is a filler here: this cast is aimed at no cell.
    GainPtr gain = newCandidate({x, y}, {0, 0}, skill);
    SkillPattern pattern(*this, *gain);
    // Helping the whole side takes a caster outside the enemy camp and an area that covers the
    // map. Otherwise a helpful skill reaches the caster alone.
    const bool helpsWholeSide =
        actor->camp != kEnemyCamp && vxData->m_aMpRange[areaRowOf(*skill, *actor)].count == SkillPattern::kWholeMap;
    if (skill->object == kOnOpponents || helpsWholeSide)
        pattern.castOnSide(targetSide(*skill, *actor));
    else
        gain->singleGains.add(pattern.entryFor(*actor));
    return gain;
}

// Here power holds the building's id counted from 1. An empty skill slot or a building missing
// from actorMap gives false before anything is read from it.
bool BattleAI::GetTowerEnable(int skillIndex, int x, int y, int moveX, int moveY) const {
    constexpr int kSkillSplitsMachine = 127;
    const SkillAttr* skill = vxData->m_pSkillAttr[skillIndex];
    const auto building = skill ? history->actorMap.find(skill->power - 1) : history->actorMap.end();
    if (building == history->actorMap.end() || !canStandOn(*building->second, x, y)) return false;
    // The machines matter just for the great one; other buildings need no more than a fitting
    // cell.
    if (building->first != kGreatMachine) return true;

    const auto machine = [&](int actorId) { return controlledMachine(actorId, *skill, *actor, {moveX, moveY}); };
    // Merging needs both lesser machines in control range and next to each other.
    if (skill->seid == kSkillSummonsMachine) return canMerge(machine(kFirstMachine), machine(kSecondMachine));
    // Splitting needs the great machine in range with a free cell beside it; a skill that does
    // neither is allowed.
    return skill->seid != kSkillSplitsMachine || hasRoomToSplit(machine(kGreatMachine));
}

void BattleAI::GenerateBossSkillGainList(SkillAttr* skill, HistoryActor* boss) {
    // Set first, because the methods called below work for actor.
    actor = boss;
    ClearGainList();
    const DPoint from = cellOf(*boss);
    const RangeData& reach = vxData->m_aAtkRange[skill->atkid];
    if (reach.count == kMoveCell || reach.count == kFarthest) {
        const HistoryActor* aim = reach.count == kMoveCell ? boss : farthestFrom(*boss, targetSide(*skill, *boss));
        // The boss does not walk first, so his present cell serves as the move cell.
        if (aim) gainList.push_back(GetBossSkillGain(skill, from.x, from.y, aim->cellX, aim->cellY));
        return;
    }
    // Of the remaining codes kAimless alone is handled; the others leave the list empty.
    if (reach.count < 0 && reach.count != kAimless) return;

    // One cast strikes everyone in reach, and is aimed at no cell.
    SkillPattern pattern(*this, *gainList.emplace_back(newCandidate({0, 0}, {0, 0}, skill)));
    for (const DPoint cell : CellsAround(from, reach))
        if (HistoryActor* target = skillTargetOn(cell, *skill, *boss)) pattern.strikeAsBoss(*target);
    if (reach.count != kAimless) return;
    const Side side = skill->object == kOnOpponents ? opponentsOfCamp(boss->camp) : sideOfCamp(boss->camp);
    // An aimless cast takes in the whole side, chosen by the camp of the boss, and adds to the
    // same single candidate.
    for (HistoryActor* target : generalsOnField(side)) pattern.strikeAsBoss(*target);
}

GainPtr BattleAI::GetBossSkillGain(SkillAttr* skill, int moveX, int moveY, int hitX, int hitY) {
    GainPtr gain = newCandidate({moveX, moveY}, {hitX, hitY}, skill);
    SkillPattern pattern(*this, *gain);
    // A special skill goes through the common pattern here, others through the boss's own. Neither
    // a shock wave nor a spread is added.
    if (isSpecial(*skill))
        pattern.GetSkillGain_Nomal();
    else
        pattern.GetSkillGain_BossSkill();
    return gain;
}
