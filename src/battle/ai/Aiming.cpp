/*
 * Answers what building a candidate action has to ask: which cells count, which range row a skill
 * uses, who can be hit, and how an entry changes its candidate's figures. It keeps no state of its
 * own; the answers come from the arguments, history and the move list, and hold only while those
 * stay unchanged. A candidate starts in newCandidate or nothingFound and takes its entries through
 * addCounted, while testKill counts the beaten separately.
 */
#include "battle/ai/Aiming.h"

#include "battle/flow/BattleControler.h"
#include "battle/rules/Params.h"
#include "battle/view/BattleActor.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

namespace aiming {
namespace {

// Who gives orders without being a leader has ranges of his own for them: reach, then area.
int rowOf(const SkillAttr& skill, HistoryActor& caster, int place, int ownRow) {
    if (skill.skid != kOrdersSkill || caster.isHadSpecial(kLeader)) return ownRow;
    const Params rows(caster, kOrdersWithoutLeader);
    // Rows in an effect's parameters count from one, table rows from zero, so a parameter of 5
    // means row 4.
    return rows ? rows[place] - 1 : ownRow;
}

} // namespace

bool isBetweenPlayers() {
    const int type = history->battleType;
    return type == kArenaBattle || type == kGloriousBattle || type == kCrossServerBattle;
}

int movePointCount() { return BattleActor::moveList ? BattleActor::moveList->size() : 0; }

std::optional<DPoint> movePoint(int pointIndex) {
    // Without a move list the count is 0, so each index is turned away here and the null list is
    // not touched.
    if (pointIndex < 0 || pointIndex >= movePointCount()) return {};
    return BattleActor::moveList->elementAt(pointIndex)->cell();
}

bool canBeTargeted(HistoryActor& general) { return !general.isHadSpecial(kUnseen) && !general.get775SeidEffect(); }

HistoryActor* targetOn(DPoint cell, HistoryActor& of) {
    HistoryActor* opponent = opponentOn(cell, of);
    return opponent && canBeTargeted(*opponent) ? opponent : nullptr;
}

bool isHelpless(const HistoryActor& general) {
    return general.isHadSpecial(kConfused) || general.isHadSpecial(kAsleep) || general.isHadSpecial(kDisarmed);
}

bool strikesBackAt(HistoryActor& target, DPoint cell) {
    return !isHelpless(target) && target.isAttackArea(cell.x, cell.y, true, nullptr);
}

HistoryActor* farthestFrom(const HistoryActor& general, Side side) {
    HistoryActor* farthest = nullptr;
    int most = 0;
    for (HistoryActor* other : generalsOnField(side)) {
        const int steps = stepsBetween(cellOf(general), cellOf(*other));
        // Starting from 0 with a strict comparison leaves out whoever stands on the general's own
        // cell; among equally distant ones the first in the list wins.
        if (steps > most) farthest = other, most = steps;
    }
    return farthest;
}

Side targetSide(const SkillAttr& skill, const HistoryActor& caster) {
    const bool isHostile = skill.object == kOnOpponents || skill.type == kMartialType;
    return isHostile ? opponentsOfCamp(caster.camp) : sideOfCamp(caster.camp);
}

bool isAimedAtCells(const SkillAttr& skill) {
    return skill.object == kPlacesGeneral || skill.object == kMovesCaster || skill.object == kOnAnyCell ||
           skill.object == kPlacesBuilding;
}

bool movesSomebody(const SkillAttr& skill) {
    constexpr int kMovingKinds[] = {101, 105, 113, 129, 130};
    return std::find(std::begin(kMovingKinds), std::end(kMovingKinds), skill.seid) != std::end(kMovingKinds);
}

HistoryActor* skillTargetOn(DPoint cell, const SkillAttr& skill, HistoryActor& caster) {
    return skill.object == kOnOpponents ? targetOn(cell, caster) : comradeOn(cell, caster);
}

int reachRowOf(const SkillAttr& skill, HistoryActor& caster) { return rowOf(skill, caster, 0, skill.atkid); }

int lengthenedReach(const SkillAttr& skill, HistoryActor& caster, int row) {
    constexpr int kLengthensSkills = 867;
    const Params lengthens(caster, kLengthensSkills);
    // A group's first number is the new row, the others are the skills it applies to, all counted
    // from one: the group 5, 92 gives skill 91 row 4. The search goes on after a match, so the
    // last matching group decides.
    for (const Params::Group group : lengthens.groups())
        for (int place = 1; place < lengthens.width(); ++place)
            if (group[place] == skill.skid + 1) row = group[0] - 1;
    return row;
}

int areaRowOf(const SkillAttr& skill, HistoryActor& caster) { return rowOf(skill, caster, 1, skill.mpid); }

bool takesHold(SkillAttr& skill, HistoryActor& caster, DPoint cell, HistoryActor* target) {
    return skill.landCanUseSkill(&caster, cell.x, cell.y) && skill.canUseSkillToEnemy(target);
}

GainPtr newCandidate(DPoint move, DPoint hit, SkillAttr* skill) {
    auto gain = std::make_unique<ActionGain>();
    gain->move = move;
    gain->hit = hit;
    gain->skill = skill;
    return gain;
}

GainPtr nothingFound() {
    auto gain = std::make_unique<ActionGain>();
    gain->pointIndex = ActionGain::kNothingFound;
    return gain;
}

bool reachesSomebody(const ActionGain& gain) {
    // Two or more entries count as reaching somebody, whoever they are; only a lone entry has its
    // target examined.
    if (gain.singleGains.size() != 1) return !gain.singleGains.empty();
    return !gain.firstTarget() || !gain.firstTarget()->get775SeidEffect();
}

EntryPtr refusedEntry(HistoryActor* general) {
    auto entry = std::make_unique<ActionSingleGain>();
    entry->hitActor = general;
    entry->noEffect = 1;
    return entry;
}

void testKill(ActionGain& gain, int hpGain, const HistoryActor& target) {
    // Losses are negative: with 30 HP left, -30 counts as a kill and -29 does not.
    if (-hpGain >= target.GetCurHp()) ++gain.killCount;
}

ActionSingleGain& addCounted(ActionGain& gain, EntryPtr entry) {
    // An entry of -40 raises totalGain by 40, a healing of 40 lowers it by 40. This must be read
    // before the entry is moved away.
    gain.totalGain -= entry->gain_hp;
    return gain.singleGains.add(std::move(entry));
}

void showHpGain(const HistoryActor& general, int hpGain) {
    if (BattleActor* unit = BattleControler::getBattleActor(general.actorId)) unit->hpPreview = hpGain;
}

void showGains(const ActionSingleGain& entry) {
    BattleActor* unit = BattleControler::getBattleActor(entry.hitActor->actorId);
    if (!unit) return;
    unit->hpPreview = entry.gain_hp;
    unit->mpPreview = entry.gain_mp;
}

} // namespace aiming
