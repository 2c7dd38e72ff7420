// Who may be moved by an action, who joins it and who answers it. FollowUps decides when.
#include "battle/ai/Aiming.h"
#include "battle/flow/Armies.h"
#include "battle/flow/BattleControler.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Params.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/BattleField.h"

namespace {

// Decides whether a blow shifts its target, which comrades strike after it and which skill the one
// hit casts in return. The shift functions ask for a free cell and leave a mark in ai;
// need_pursuit_attack reads the action in ai.mostGain and fills ai.pursuers with hero ids. Both
// kinds of answer go through castAtOwnLevel, which generates the cast and plays it at once. Since
// that works on ai's current actor and action, processSpecialSkill keeps both aside and puts them
// back.
constexpr int kPursuesAfterActing = 553;
constexpr int kKnockedBack = 2;

// One who cannot be moved leaves the mark as it is: only a blocked cell earns the striker a bonus.
int noteShift(int& mark, const HistoryActor* target, bool isFree) {
    if (!target->isHadSpecial(kImmovable)) mark = isFree ? ActionMarks::kMovesFirstTarget : ActionMarks::kBlocked;
    // The result tells of the cell alone: it is 1 for an immovable target too if the cell was
    // found free.
    return isFree ? 1 : 0;
}

// Moves one coordinate away from the striker: own 5, striker 3 and one step give 5 - 1 * -1 = 6.
// Equal coordinates stay equal, so a blow along a row keeps the target in that row.
int stepsAway(int own, int strikers, int steps) { return own - steps * std::clamp(strikers - own, -1, 1); }

bool isReadyToPursue(HistoryActor* general) {
    // The counter is set when he stands by, so one who has finished his turn that way can still
    // pursue.
    const bool liesInWait = general->isHadSpecial(kLiesInWait) && counterOf(*general, kLiesInWait) > 0;
    const bool isSpent = general->action_finished() && !general->isHadSpecial(kPursuesAfterActing) && !liesInWait;
    return !isSpent && general->moveAgainPhase != BattleControler::kWalkingAgain;
}

bool reachesInPursuit(HistoryActor* general, int x, int y) {
    const std::pair offset(x - general->cellX, y - general->cellY);
    for (const auto& [index, reached] : general->getAttackAreaPoint())
        if (reached == offset) return true;
    // The special holds the range's number plus one: a value of 3 tests range 2.
    return general->isHadSpecial(kPursuitReach) &&
           rangeHolds(general->getSpecialInt(kPursuitReach) - 1, offset.first, offset.second);
}

bool pursues(HistoryActor* general, const HistoryActor* target, int x, int y) {
    enum { kLimit = 1, kOnlyWhenReady, kOnlyBeside };
    const Params p(*general, kPursues);
    if (!p || !mayStrike(general) || general->pursuitCount >= p[kLimit]) return false;
    if (p[kOnlyWhenReady] && !isReadyToPursue(general)) return false;
    const bool isBeside =
        std::abs(target->cellX - general->cellX) <= 1 && std::abs(target->cellY - general->cellY) <= 1;
    if (p[kOnlyBeside] && !isBeside) return false;
    // Either cell will do, the one handed in or the one the target stands on now. The test for
    // standing beside him, which counts diagonals, looks at the present cell alone.
    return reachesInPursuit(general, x, y) || reachesInPursuit(general, target->cellX, target->cellY);
}

} // namespace

// --- pushing and pulling -----------------------------------------------------------

int BattleControler::needAssault(HistoryActor* a, HistoryActor* t, int& x, int& y) {
    return noteShift(ai.assaultState, t, t->needAssault(a, x, y));
}

int BattleControler::needAssaultRev(HistoryActor* a, HistoryActor* t, int& x, int& y) {
    return noteShift(ai.dragState, t, t->needAssaultRev(a, x, y));
}

int BattleControler::needAssault(HistoryActor* a, HistoryActor* t) {
    DPoint cell;
    return needAssault(a, t, cell.x, cell.y);
}

int BattleControler::needAssaultRev(HistoryActor* a, HistoryActor* t) {
    DPoint cell;
    return needAssaultRev(a, t, cell.x, cell.y);
}

// Whether his blows push or pull at all; the cell becomes the target's next one if that is free.
bool BattleControler::shiftTarget(HistoryActor* striker, HistoryActor* target, DPoint& cell) {
    const bool pushes = striker->isHadSpecial(kPushes), pulls = striker->isHadSpecial(kPulls);
    if (pushes) needAssault(striker, target, cell.x, cell.y);
    // Asked after the push and into the same cell, so with both specials a cell found for the pull
    // replaces the pushed one.
    if (pulls) needAssaultRev(striker, target, cell.x, cell.y);
    return pushes || pulls;
}

int BattleControler::ActorAssault(HistoryActor* a, HistoryActor* t, int& x, int& y, int steps, bool force) {
    if (!force && t->isHadSpecial(kImmovable)) return 0;
    // With the striker on (3,4), the target on (4,4) and two steps, the landing cell is (6,4).
    // Cells passed on the way are not tested, and x and y are written only if the landing cell is
    // free.
    const int toX = stepsAway(t->cellX, a->cellX, steps), toY = stepsAway(t->cellY, a->cellY, steps);
    if (!isOnMap(toX, toY) || generalOnCell(toX, toY) || !a->MapisMoveable(toX, toY)) return 0;
    x = toX;
    y = toY;
    return kKnockedBack;
}

// --- pursuit -----------------------------------------------------------------------

void BattleControler::need_pursuit_attack(int x, int y) {
    const ActionGain* action = ai.mostGain.get();
    // Skills and items draw no pursuit, and a list that still holds pursuers is not added to.
    if (!hasStruck(action) || action->skill || action->good || !ai.pursuers.empty()) return;
    const HistoryActor* target = action->firstTarget();
    if (!target) return;
    ai.pursued = heroIdOf(target);
    for (HistoryActor* comrade : generalsOnField(sideOfCamp(ai.actor->camp))) {
        // Whoever already takes part in the pincer attack does not strike a second time as a
        // pursuer.
        if (comrade == ai.actor || (action->pincerMap && action->pincerMap->isJoinedBy(comrade))) continue;
        if (pursues(comrade, target, x, y)) ai.pursuers.push_back(heroIdOf(comrade));
    }
}

// --- answering with a skill ----------------------------------------------------------

void BattleControler::castAtOwnLevel(HistoryActor* caster, SkillAttr* skill, const HistoryActor* target, int kind) {
    // The level has to stand during both generating and playing, and goes back to 0 afterwards.
    caster->castLevel = caster->GetActorLv();
    ai.GenerateGain_SkillType(skill, caster, target->cellX, target->cellY, kind);
    playAction();
    caster->castLevel = 0;
}

// The answered action stays the current one, since more may follow from it.
void BattleControler::processSpecialSkill() {
    HistoryActor* striker = ai.actor;
    for (int i = 0; ai.mostGain && i < ai.mostGain->singleGains.count(); ++i) {
        ActionSingleGain& entry = *ai.mostGain->singleGains[i];
        // The id is cleared before the cast, so the same entry cannot answer again when the action
        // is looked at once more.
        SkillAttr* skill = vxData->skillById(std::exchange(entry.specialSkillId, 0));
        if (!skill || !entry.hitActor) continue;
        ai.setCurMostGain(ai.mostGain.get());
        castAtOwnLevel(entry.hitActor, skill, striker, ActionMarks::kAnswerCast);
        ai.actor = striker;
        ai.mostGain = ai.getCurMostGain();
        // One answer for each call; entries behind this one keep their ids.
        break;
    }
    ai.specialSkillGiven = 0;
}

bool BattleControler::canSkillBack(HistoryActor* t) {
    const HistoryActor* attacker = history->curActor;
    if (!mayCast(t) || t == ai.actor || !t->isHadSpecial(kAnswersWithSkill)) return false;
    if (!isAlive(attacker) || attacker->isHadSpecial(kSilenced)) return false;
    SkillAttr* skill = vxData->skillById(t->getSpecialInt(kAnswersWithSkill));
    if (!skill) return false;
    // A range that counts as anywhere needs no test of the distance.
    const bool reaches = vxData->m_aAtkRange[skill->atkid].count == aiming::kAnywhere ||
                         rangeHolds(skill->atkid, attacker->cellX - t->cellX, attacker->cellY - t->cellY);
    return reaches && skill->BeingAbleToCastSpells(t) && t->GetCurMp() >= skill->GetMpConsume(t, 0);
}

void BattleControler::processSkillBack() {
    // Cleared first, so the request is used up even if the answer is blocked below.
    ai.targetSkillBack = 0;
    const ActionSingleGain* entry = ai.mostGain ? ai.mostGain->firstEntry() : nullptr;
    // A block of 0 skips the roll. Reach and cost are not tested here but in canSkillBack.
    if (!entry || !entry->hitActor || (entry->skillBackBlock && rollsBelow(entry->skillBackBlock))) return;
    HistoryActor* caster = entry->hitActor;
    if (SkillAttr* skill = vxData->skillById(caster->getSpecialInt(kAnswersWithSkill)))
        castAtOwnLevel(caster, skill, history->curActor, ActionMarks::kAnswerCast);
}
