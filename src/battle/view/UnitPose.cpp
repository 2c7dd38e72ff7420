/*
 * Works out which picture of a unit is drawn and with which flags, from nothing but the arguments,
 * so that the same state and count give the same pose. poseOfState serves the states that run by a
 * count of their own, and standingPose serves a unit at rest by the common clock. Facing indexes
 * the frame tables and must be 0 to 3. Facings 1 and 3 share their frames, and the pose doesn't
 * tell them apart.
 */
#include "battle/view/UnitPose.h"

#include "battle/view/BattleActor.h"
#include "core/DBufferGraphics.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

namespace {

constexpr const char *kMoves = "mov", *kAttacks = "atk", *kSpecials = "spc";

// Frames by facing. Those of a movement follow each other.
constexpr int kFirstStep[] = {2, 4, 0, 4};
constexpr int kFirstBreath[] = {8, 10, 6, 10};
constexpr int kFirstOfBlow[] = {4, 8, 0, 8};
constexpr int kGuard[] = {1, 2, 0, 2};
constexpr int kLastOfBlow = 3;

constexpr UnitPose kKneeling{kMoves, 9}, kFront{kSpecials, 0}, kHurt{kSpecials, 3}, kArmsRaised{kSpecials, 4};

constexpr int kWhiteningSteps = 9;
// Each step of whitening has its own flag bit, from kDrawWhiten upwards; this is the ninth.
constexpr int kAllWhite = kDrawWhiten << (kWhiteningSteps - 1);
constexpr int kWeakBelow = 6; // a sixth of his HP
constexpr int kBreathFrames = 10;

UnitPose with(UnitPose pose, int flags) {
    pose.flags |= flags;
    return pose;
}

UnitPose shownIf(bool shown, UnitPose pose) { return shown ? pose : UnitPose{}; }

// From step 1 on, a little whiter with each.
int whitened(int step) { return step < 1 ? 0 : kDrawWhiten << (std::min(step, kWhiteningSteps) - 1); }

UnitPose kneeling(int clock) { return {kMoves, kKneeling.frame + clock / kBreathFrames % 2}; }

// A stage past the last holds the final frame of the blow instead of running into the next
// facing's frames.
UnitPose blow(int facing, int stage) { return {kAttacks, kFirstOfBlow[facing] + std::clamp(stage, 0, kLastOfBlow)}; }

// Once through the blow, and from the ninth frame on once more.
UnitPose repeatedBlow(int facing, int count) { return blow(facing, count / 2 >= 4 ? count / 2 - 4 : count / 2); }

// He flickers, flickers faster, turns white and dissolves.
UnitPose fadingAway(int count) {
    // Count 15 would fall into a hidden stretch, so it is let through by name.
    if (count <= 15) return shownIf(count % 6 < 3 || count == 15, kKneeling);
    if (count <= 30) return shownIf(count % 3 == 0, kKneeling);
    // Counts 31 to 48 give steps 4 to 10, and whitened() holds the last at 9.
    if (count <= 48) return with(kKneeling, whitened(count / 3 - 6));
    // The mixing bit moves from 2 places at count 49 to 5 at count 59, where the cut keeps it for
    // good.
    return with(kKneeling, kAllWhite | kDrawMix << (std::min(count, 59) / 3 - 14));
}

} // namespace

UnitPose poseOfState(int state, int count, int facing) {
    using enum BattleActor::State;
    switch (state) {
    case kArmsUp:
    case kUsingItem:
    case kReceivingItem:
    case kCheering:
    case kDrinking: return kArmsRaised;
    // The first 25 frames are plain; whitening runs from count 26 to its full strength at 34.
    case kRaisingItem: return with(kArmsRaised, whitened(count - 25));
    case kGuarding:
    case kDodging:
    case kSpinning:
    case kSpinningToo: return {kSpecials, kGuard[facing]};
    case kBeingAttacked:
    case kFlinching: return kHurt;
    case kStruck: return with(kHurt, count <= 3 ? kAllWhite : 0);
    case kWeak: return kKneeling;
    case kPanting: return kneeling(count);
    case kPreparing:
    case kCasting:
    case kWindingUp: return blow(facing, 0);
    case kChargingDeadly:
    case kCastingDeadly: return with(blow(facing, 0), whitened(count));
    case kAttacking:
    case kAttackingTwice: return repeatedBlow(facing, count);
    // Each stage lasts two frames, and from count 6 on the last one stays.
    case kStriking: return blow(facing, count / 2);
    // In each round of six, counts 3 and 4 show the first half of the step and the other four the
    // second.
    case kTurning: return walkingPose(facing, (count - 1) % 6 / 2 == 1);
    case kDying: return shownIf(count % 6 <= 2, kKneeling);
    case kLeaving: return kFront;
    case kFadingAway: return fadingAway(count);
    default: return {};
    }
}

UnitPose standingPose(HistoryActor& general, int clock) {
    const int hp = general.GetCurHp();
    // The test for 0 must come first, as the next one divides by hp. The division drops the
    // remainder: of 100 HP, 16 is weak and 17 is not.
    const bool isWeak = hp == 0 || general.getTotalAbility(kTotalHp) / hp >= kWeakBelow;
    // The mask keeps the facing inside the tables.
    const UnitPose pose = isWeak ? kneeling(clock) : breathingPose(general.facing & 3, clock);
    // Returning here means that a unit which has finished its action doesn't blink, even when
    // poisoned.
    if (general.action_finished()) return with(pose, kDrawThird);
    const bool blinks = clock % 20 >= 5 && clock % 20 <= 15;
    return with(pose, blinks && general.isHadSpecial(kPoison) ? kDrawDarken : 0);
}

UnitPose breathingPose(int facing, int clock) { return {kSpecials, kFirstBreath[facing] + clock / kBreathFrames % 2}; }

UnitPose walkingPose(int facing, bool firstHalfOfStep) { return {kMoves, kFirstStep[facing] + !firstHalfOfStep}; }
