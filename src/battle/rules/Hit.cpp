/*
 * Carries out what Resolution and Hit declare, along with helpers that several stages share. A Hit
 * binds one entry of the action by reference, so a rule that changes the gain writes straight into
 * that entry. Effects on somebody else go into further entries appended to the action.
 */
#include "battle/rules/Hit.h"

#include "battle/rules/Cast.h"
#include "battle/rules/States.h"

bool Resolution::isOfKind(std::initializer_list<int> attackKinds) const {
    return std::find(attackKinds.begin(), attackKinds.end(), marks.actionType) != attackKinds.end();
}

bool Resolution::strikesAs(const char* role) const {
    const auto holder = action.roleMap.find(role);
    return holder != action.roleMap.end() && holder->second == attacker.actorId + 1;
}

// Members are set in the order of their declaration, so entry must stay declared before gain, and
// skill before skillType. The entry's hitActor must not be null.
Hit::Hit(Resolution& whole, int index)
    : Parties{whole.attacker, *whole.action.singleGains[index]->hitActor}, whole(whole), action(whole.action),
      marks(whole.marks), entry(*action.singleGains[index]), index(index), skill(action.skill),
      skillType(skill ? skillTypeFor(HeldEffects(attacker), *skill) : 0), gain(entry.gain_hp) {}

bool Hit::isOfPair() const { return marks.attackTwiceMap || marks.specialAttackMap; }

bool Hit::movesTarget() const {
    return (marks.assaultState > 0 || marks.dragState > 0) && (!isOfPair() || isOfKind({ActionMarks::kDoubleAttack}));
}

ActionSingleGain& Hit::addHit(HistoryActor& general, int hpGain) {
    ActionSingleGain& added = action.singleGains.addFor(&general);
    added.gain_hp = hpGain;
    added.probability = 100;
    return added;
}

ActionSingleGain& Hit::addResult(HistoryActor& general, int hpGain) {
    ActionSingleGain& added = addHit(general, hpGain);
    added.isExtraGain = 1;
    return added;
}

// Only the enemy camp is told apart: generals of all other camps are on turn together.
bool isOnTurn(const HistoryActor& general) { return (history->turnSide == kEnemyCamp) == (general.camp == kEnemyCamp); }

int namedAbility(HistoryActor& general, int code, bool withStates) {
    if (code < kPowerCode || code > kFortuneCode) return 0;
    // The codes run in the order of the abilities, so kPowerCode + 2 reads ability 2.
    return general.getRealAbility(code - kPowerCode, withStates, true, -1, -1, -1, false, false);
}

int bareAbility(HistoryActor& general, int ability) {
    return general.getRealAbility(ability, false, false, -1, -1, -1, false, false);
}

int castingIntelligence(const Hit& hit) {
    // Takes the cell of the action's move, not the attacker's cellX and cellY.
    const int terrain = terrainAt(hit.action.move.x, hit.action.move.y);
    return hit.attacker.getRealAbility(kIntelligence, true, true, terrain, -1, hit.target.actorId, false, false);
}

int raiseCounter(HistoryActor& general, int effect, int step, int limit) {
    int& counter = general.seidCounters[effect];
    // The limit applies after the step: 4 raised by 3 with a limit of 5 gives 5. A missing counter
    // starts at 0.
    return counter = std::min(counter + step, limit);
}

void countShown(HistoryActor& general, int effect, int limit) {
    general.setTypeTimes(raiseCounter(general, effect, 1, limit));
}

ActionGain::Ids supportFor(HistoryActor& general, int skillId) {
    const SkillAttr* skill = vxData->skillById(skillId);
    if (!skill) return {};
    // The list begins with a buff for fighters and one for casters; each sort leaves out the other's.
    const int jobs = general.getActorJobType();
    const int uselessPlace = jobs == kMeleeJobs || jobs == kRangedJobs ? 1 : jobs == kCasterJobs ? 0 : -1;
    ActionGain::Ids buffs;
    for (const auto& [place, buffId] : skill->buff_id) {
        // Only a held buff that is no debuff counts as had. A caster offered 5, 6 and 7 at places
        // 0 to 2 who holds 6 gets 7 alone.
        const bool hasIt = isInState(general, buffId) && vxData->m_mBuffElem[buffId]->debuff == 0;
        if (place != uselessPlace && buffId != 0 && !hasIt) buffs[buffId] = 1;
    }
    return buffs;
}

void capByMaxHp(Hit& hit, const Params& p) {
    // Damage is negative, so the larger value is the milder one: with 500 HP and 30 percent, -200
    // becomes -150, while -100 and heals stay.
    if (!hit.isItem()) hit.gain = std::max(hit.gain, -percentOf(maxHpOf(hit.target), p[0]));
}

void gainOwnState(Hit& hit, const Params& p) {
    // The current entry belongs to the target, so the attacker's state needs an entry of his own,
    // with no HP change.
    ActionSingleGain& own = hit.addHit(hit.attacker, 0);
    own.addBuff[p[1]] = p[0];
    own.buffProbability = 100;
}
