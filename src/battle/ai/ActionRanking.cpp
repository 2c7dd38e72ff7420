/*
 * Decides whether a newly found action replaces the best one so far. UpdateMostGain first asks
 * settledAtOnce, which goes by kills, sleepers and bonus; only if that leaves the matter open are
 * the figures compared, by one set of rules in war and another between players. Healing is turned
 * into positive figures before that comparison. Where opponents can strike back, the forecast of
 * their answer is weighed in and remembered for each opponent. A winner goes through take, which
 * keeps the notes already made on the best action.
 */
#include "battle/ai/ActionRanking.h"

#include "battle/ai/Aiming.h"
#include "battle/ai/BattleAI.h"
#include "battle/rules/Figures.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

using namespace aiming;

namespace {

constexpr int kWalkingAgain = 2; // HistoryActor::moveAgainPhase
constexpr int kStateWorth = 15;  // HP for each point of stateScore
// A distance of exactly 6 still counts as close.
constexpr int kCloseRange = 6;
// Two skills, by index, that players' teams cast whenever they can.
constexpr int kFavouriteSkill = 88, kSecondFavouriteSkill = 89;
constexpr int kFavouriteWorth = 1000, kSecondFavouriteWorth = 100;

// The tenth is rounded down: with 105 HP at most, 9 is weak and 10 is not.
bool isWeak(HistoryActor& general) { return general.GetCurHp() < maxHpOf(general) / 10; }

// Heals and damage count alike here; only entries that change no HP are left out.
bool touchesWeak(const ActionGain& gain) {
    return std::any_of(gain.singleGains.begin(), gain.singleGains.end(), [](const auto& entry) {
        return entry->gain_hp != 0 && entry->hitActor && isWeak(*entry->hitActor);
    });
}

bool strikesSleeper(const ActionGain& gain) { return gain.firstTarget() && gain.firstTarget()->isHadSpecial(kAsleep); }

bool hasSkill(const ActionGain& gain, int index) { return gain.skill && gain.skill->skid == index; }

bool isHelpful(const ActionGain& gain) { return gain.skill && gain.skill->object != kOnOpponents; }

// Only the first entry is looked at, and only for skills against opponents whose reach lists
// cells.
bool missesItsAim(const ActionGain& gain) {
    return gain.skill && gain.skill->object == kOnOpponents && vxData->m_aAtkRange[gain.skill->atkid].count > 0 &&
           gain.firstEntry() && gain.firstEntry()->noEffect;
}

int worthOf(const ActionGain& gain) { return gain.totalGain + gain.bonusGain; }

// hitHp decides only when totalGain is equal. Full equality is not more, so the earlier action
// stays.
bool doesMore(const ActionGain& candidate, const ActionGain& best) {
    return std::tie(candidate.totalGain, candidate.hitHp) > std::tie(best.totalGain, best.hitHp);
}

// Healing counts like damage, but only as far as it is needed. A single heal that would be
// partly wasted counts for nothing, so that healers wait for real wounds, but not for the dying.
void rateHealing(ActionGain& gain) {
    // A negative total marks healing, in which positive entries give HP back. The total is not
    // negative afterwards, so a second call changes nothing.
    if (gain.totalGain >= 0) return;
    int sum = 0;
    for (const auto& entry : gain.singleGains) {
        if (entry->hitActor && entry->gain_hp > 0) {
            const int missing = maxHpOf(*entry->hitActor) - entry->hitActor->GetCurHp();
            const bool canWait = gain.singleGains.size() == 1 && !isWeak(*entry->hitActor);
            // With 30 HP missing, a heal of 50 counts 30 among several entries or for a weak
            // general, but 0 if it is the only entry and he is not weak.
            if (missing < entry->gain_hp) entry->gain_hp = canWait ? 0 : missing;
        }
        sum += std::abs(entry->gain_hp);
    }
    gain.totalGain = gain.hitHp = sum;
}

// What the controller and the resolution note on an action is not the candidate's to give.
void take(ActionGain& best, ActionGain&& candidate, int pointIndex) {
    candidate.pointIndex = pointIndex;
    candidate.selectMark = best.selectMark;
    candidate.skipIntro = best.skipIntro;
    candidate.gainExp = best.gainExp;
    candidate.cellTaken = best.cellTaken;
    // Has to leave best before best is overwritten on the next line.
    candidate.roleMap = std::move(best.roleMap);
    best = std::move(candidate);
}

bool comesNearer(const ActionGain& candidate, const ActionGain& best, const HistoryActor& opponent) {
    return stepsBetween(candidate.move, cellOf(opponent)) < stepsBetween(best.move, cellOf(opponent));
}

bool isEmpty(const ActionGain& gain) { return gain.pointIndex == ActionGain::kNothingFound; }

} // namespace

// Whether the actor is weak is settled here once and holds for all comparisons of this ranking.
ActionRanking::ActionRanking(BattleAI& ai)
    : ai(ai), actor(*ai.actor), isPvp(isBetweenPlayers()), isCaster(actor.getActorJobType() == kCasterJobs),
      isActorWeak(isWeak(actor)) {}

void ActionRanking::UpdateMostGain(ActionGain& best, ActionGain&& candidate, int pointIndex, int nearId) {
    std::optional<bool> wins = settledAtOnce(best, candidate);
    if (!wins) {
        const Pair pair{best, candidate, touchesWeak(candidate)};
        rateHealing(candidate);
        wins = winsOnFigures(pair, nearId);
    }
    if (*wins) take(best, std::move(candidate), pointIndex);
}

// For candidates that their owner keeps. A copy is made only if the healing has to be rewritten or
// the candidate wins; rateHealing would not change a total of 0 or more, so it is skipped here.
void ActionRanking::UpdateMostGain(ActionGain& best, const ActionGain& candidate, int pointIndex, int nearId) {
    if (candidate.totalGain < 0) return UpdateMostGain(best, ActionGain(candidate), pointIndex, nearId); // is rewritten
    const std::optional<bool> settled = settledAtOnce(best, candidate);
    if (settled ? *settled : winsOnFigures({best, candidate, touchesWeak(candidate)}, nearId))
        take(best, ActionGain(candidate), pointIndex);
}

// Whether the candidate wins, where that is clear without a look at its damage.
std::optional<bool> ActionRanking::settledAtOnce(const ActionGain& best, const ActionGain& candidate) const {
    if (actor.moveAgainPhase == kWalkingAgain || (isPvp && candidate.cellTaken) || missesItsAim(candidate))
        return false;
    // Kills come before everything else: a blow that fells one more wins even if it strikes a
    // sleeper.
    if (candidate.killCount > best.killCount) return true;
    if (!isPvp && best.firstTarget()) {
        // A blow would wake a sleeper, so anybody else is the better target.
        if (strikesSleeper(best) && !candidate.singleGains.empty()) return true;
        if (!strikesSleeper(best) && strikesSleeper(candidate)) return false;
    }
    // Stands below the rule for sleepers, so a blow that fells a sleeper has already given way to
    // a candidate that hits somebody.
    if (candidate.killCount < best.killCount) return false;
    if (!isPvp && isActorWeak && candidate.bonusGain > best.bonusGain) return true;
    // No value means undecided, and the callers go on to the figures.
    return {};
}

bool ActionRanking::winsOnFigures(const Pair& pair, int nearId) {
    if (!isPvp) return winsInWar(pair);
    // nearId is a hero id, one above the actorId; 0 leaves nearest null, and the rules for far
    // fights do not apply.
    const HistoryActor* nearest = nearId > 0 ? history->FindActor(static_cast<short>(nearId - 1)) : nullptr;
    return winsInPvp({pair.best, pair.candidate, pair.touchesWeak, nearest});
}

bool ActionRanking::winsInWar(const Pair& pair) {
    const ActionGain &best = pair.best, &candidate = pair.candidate;
    const bool isAhead = pair.touchesWeak || doesMore(candidate, best);
    // Less means that only the best would be answered. If the candidate gains nothing, being safe
    // does not help it.
    if (candidate.canCounter < best.canCounter) return candidate.totalGain > 0 ? winsAsSafer(pair) : isAhead;
    return winsDespiteAnswer(pair, isAhead || (candidate.totalGain > 0 && candidate.bonusGain > best.bonusGain));
}

// The best so far would be answered, the candidate would not.
bool ActionRanking::winsAsSafer(const Pair& pair) {
    HistoryActor* answering = pair.best.firstTarget();
    // Without a target there is no answer to calculate, and the safer action wins.
    if (!answering) return true;
    const int answer = answerOf(*answering);
    // Safety is worth as much as the answer: against a best of 100 with an answer of 30, a
    // candidate of 70 is enough.
    return isActorWeak || pair.touchesWeak || worthOf(pair.candidate) >= worthOf(pair.best) - answer;
}

// A candidate that would be answered has to stay ahead when the answers are taken off.
bool ActionRanking::winsDespiteAnswer(const Pair& pair, bool isAhead) {
    const ActionGain &best = pair.best, &candidate = pair.candidate;
    // Only takes a lead away, never gives one: a candidate that is behind stays behind whatever
    // the answers are.
    if (!isAhead || !candidate.canCounter || !best.firstTarget() || !candidate.firstTarget()) return isAhead;
    const int candidateWorth = worthOf(candidate) - answerOf(*candidate.firstTarget());
    // A candidate of 100 with an answer of 40 counts 60. It beats an unanswered best of 55, but
    // not one of 60.
    return worthOf(best) - (best.canCounter ? answerOf(*best.firstTarget()) : 0) < candidateWorth;
}

// Reckoned from the cells where both stand now, not from the point under trial, so one value per
// opponent serves for all points.
int ActionRanking::answerOf(HistoryActor& opponent) {
    const auto [known, isNew] = answers.try_emplace(&opponent);
    if (isNew)
        known->second =
            ai.GetAttackGain(opponent.cellX, opponent.cellY, actor.cellX, actor.cellY, &opponent, false, -1)->totalGain;
    return known->second;
}

// --- between players ------------------------------------------------------------------

bool ActionRanking::winsInPvp(const Pair& pair) {
    if (pair.candidate.canCounter < pair.best.canCounter && pair.candidate.totalGain > 0) return winsAsSaferInPvp(pair);
    return isCaster ? winsDespiteAnswer(pair, isAheadForCaster(pair)) : winsForFighter(pair);
}

// A caster always shuns the answer; to anybody else it counts a tenth.
bool ActionRanking::winsAsSaferInPvp(const Pair& pair) {
    const ActionGain &best = pair.best, &candidate = pair.candidate;
    // As in war, no target means no answer to weigh; a caster or a blow that touches a weak
    // general needs no figures either.
    if (!best.firstTarget() || isCaster || pair.touchesWeak) return true;
    // Whole tenths only: an answer of 37 takes off 3.
    const int answer = answerOf(*best.firstTarget()) / 10;
    // Only a skill with targets that is set against a plain blow goes on to the stricter
    // comparison.
    if (!candidate.skill || best.skill || candidate.singleGains.empty())
        return worthOf(candidate) >= worthOf(best) - answer;
    // From two entries on the total is halved, however many there are: 90 over three targets
    // counts 45.
    const int damage = candidate.totalGain / (candidate.singleGains.size() < 2 ? 1 : 2);
    return best.totalGain - answer < damage && candidate.killCount < 1;
}

// Without a known opponent he is not far, so the callers may use the pointer once this is true.
bool ActionRanking::isFarFrom(const HistoryActor* opponent) const {
    return opponent && distanceBetween(cellOf(actor), cellOf(*opponent)) > kCloseRange;
}

bool ActionRanking::isAheadForCaster(const Pair& pair) const {
    const ActionGain &best = pair.best, &candidate = pair.candidate;
    // Puts states and favourite skills on the HP scale: a stateScore of 2 adds 30 to both figures.
    // The arrays are compared from left to right, so with equal sums the greater extra decides
    // last.
    const auto rank = [](const ActionGain& gain) {
        const int extra = gain.stateScore * kStateWorth + (hasSkill(gain, kFavouriteSkill) ? kFavouriteWorth : 0) +
                          (hasSkill(gain, kSecondFavouriteSkill) ? kSecondFavouriteWorth : 0);
        return std::array{extra + gain.totalGain, extra + gain.hitHp, extra};
    };
    const auto ofCandidate = rank(candidate), ofBest = rank(best);
    if (ofCandidate > ofBest) return true;
    // A lower rank can still win, but only by touching a weak general.
    if (ofCandidate < ofBest || !pair.nearest) return pair.touchesWeak;

    // Of two equals the one from a later cell wins, unless it is help that helps nobody.
    if (isHelpful(candidate) && ofCandidate.back() == 0 && candidate.hitHp == 0) return pair.touchesWeak;
    return pair.touchesWeak || !isSame(candidate.move, best.move) || (isFarFrom(pair.nearest) && isEmpty(best));
}

bool ActionRanking::winsForFighter(const Pair& pair) const {
    const ActionGain &best = pair.best, &candidate = pair.candidate;
    // A greater bonus counts only for an action that also has a positive total.
    const bool hasMoreBonus = candidate.bonusGain > best.bonusGain && candidate.totalGain > 0;
    // A plain blow is judged by its own figures alone; the distance to the opponent plays no part.
    if (!candidate.skill) return doesMore(candidate, best) || pair.touchesWeak || hasMoreBonus;

    // Far from the fight he casts whatever brings him nearest to it.
    if (isFarFrom(pair.nearest) && (candidate.totalGain || candidate.stateScore)) {
        if (isEmpty(best) || comesNearer(candidate, best, *pair.nearest)) return true;
        // The candidate is not nearer, so a best that does something stays, unless the bonus is
        // greater; touching a weak general does not count here.
        if (best.stateScore || best.totalGain) return hasMoreBonus;
    }
    // Both favourites are worth the same to a fighter, unlike in the caster's rank. Halving
    // applies to the damage or healing, not to what states and favourites add.
    const auto rank = [](const ActionGain& gain, bool isHalved) {
        const bool isFavourite = hasSkill(gain, kFavouriteSkill) || hasSkill(gain, kSecondFavouriteSkill);
        const int divisor = isHalved ? 2 : 1;
        return std::pair(gain.stateScore * kStateWorth + (isFavourite ? kFavouriteWorth : 0) + gain.totalGain / divisor,
                         gain.hitHp / divisor);
    };
    // Help from the candidate counts half. The best is halved only against a skill that is no
    // help, so a second help of 70 counts 35 and loses to a first of 40.
    const bool isAhead = rank(candidate, isHelpful(candidate)) > rank(best, isHelpful(best) && !isHelpful(candidate));
    return isAhead || pair.touchesWeak || hasMoreBonus;
}
