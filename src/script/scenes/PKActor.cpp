/*
 * Draws one fighter of a duel, with his movement, sounds and picture all derived from a state and
 * the number of frames painted in it. setState() restarts the count and returns a duration. Each
 * onPaint() then moves him, plays what is due, picks a picture, draws it and advances the count.
 * Painting never changes the state, so leaving it is up to the caller. The tables below hold the
 * per-state numbers, and a state absent from one simply has no run, sound or duration.
 */
#include "script/scenes/PKActor.h"

#include "battle/view/BattleActor.h"
#include "core/DBufferGraphics.h"

namespace {

using enum PKActor::State;

constexpr float kScale = 2;

// Frames of the three sheets, all seen from the side.
constexpr int kStepFrame = 4, kStandFrame = 8, kKneelFrame = 9;
constexpr int kGuardFrame = 2, kHurtFrame = 3, kArmsUpFrame = 4;
constexpr int kFirstOfBlow = 8, kLastOfBlow = 11;

constexpr int kGatheringFrames = 9; // before a hard blow
constexpr int kAppearingFrames = 18;
constexpr int kRunFrames = 6;
constexpr int kLeap = 100;

const std::map<int, int> kDurations = {
    {kRushing, 6},   {kCharging, 6},       {kAdvancing, 8}, {kRetiring, 20}, {kStrikingHard, 20}, {kStriking, 10},
    {kParrying, 10}, {kStrikingTwice, 18}, {kPanting, 40},  {kPassing, 12},  {kAppearing, 50},
};

struct Run {
    int frames;
    int pixels; // forward, in each of them
};
// Negative pixels go backwards. A rush covers 6 * 16 = 96 pixels and a charge 6 * 32 = 192.
const std::map<int, Run> kRuns = {
    {kRushing, {kRunFrames, 16}},  {kAdvancing, {8, 4}},
    {kRetiring, {8, -4}},          {kCharging, {kRunFrames, 32}},
    {kPassing, {12, 24}},          {kDrivenBack, {3, -16}},
    {kDodging, {kRunFrames, -16}}, {kSlippingBehind, {kRunFrames, -16}},
};

struct Sound {
    int number;
    // Counted from 0, so by default a sound comes with the second picture of its state.
    int frame = 1;
};
const std::map<int, Sound> kSounds = {
    {kStanding, {8}},    {kTurning, {8}},  {kArmsUp, {8}},        {kGuarding, {8}},    {kHurt, {8}},
    {kPreparing, {8}},   {kKneeling, {8}}, {kStrikingHard, {33}}, {kParrying, {30}},   {kParryingHard, {31}},
    {kStruckHard, {36}}, {kStruck, {35}},  {kPassing, {30, 6}},   {kDrivenBack, {30}},
};

// Depends on the order of State: whatever is placed between kParrying and kStruck reels as well.
bool reels(int state) { return state >= kParrying && state <= kStruck; }

// Each picture of the blow lasts two frames: counts 0 and 1 give 8, 2 and 3 give 9, and from 6 on
// it stays at 11.
int blowFrame(int count) { return std::min(kFirstOfBlow + count / 2, kLastOfBlow); }

VxImage* sheetOf(const HistoryActor& general, const char* kind) {
    return history->GetActorScaleImage(static_cast<short>(general.actorId), kind, kScale);
}

} // namespace

PKActor::PKActor(HistoryActor* general, int side)
    : general(general), side(side), movSheet(sheetOf(*general, "mov")), atkSheet(sheetOf(*general, "atk")),
      spcSheet(sheetOf(*general, "spc")) {}

// Setting the same state again starts it afresh. Turning swaps the side at once, before the first
// picture.
int PKActor::setState(int newState) {
    frameCount = 0;
    state = newState;
    if (state == kTurning) side = side == kLeft ? kRight : kLeft;
    const auto duration = kDurations.find(state);
    return duration == kDurations.end() ? 0 : duration->second;
}

// Forward is toward the other side: 16 adds to x on the left and subtracts from it on the right.
void PKActor::updateActorPos(float forward) { x += static_cast<int>(side == kRight ? -forward : forward); }

// The count goes up last, so that movement, sound and picture all see the same frame, beginning
// with 0.
void PKActor::onPaint(DBufferGraphics* g) {
    move();
    playSounds();
    const Look shown = look();
    // A charge trails three copies, the farthest drawn first so that nearer ones cover it.
    if (state == kCharging && frameCount < kRunFrames)
        for (const int behind : {60, 40, 20}) draw(g, shown, side == kLeft ? -behind : behind);
    draw(g, shown, 0);
    ++frameCount;
}

// A reeling fighter is knocked back 16 pixels at frame 4 and returns at frame 8, so the state must
// reach frame 8 for him to end where he stood.
void PKActor::move() {
    constexpr int kReel = 16, kReelsAt = 4, kRecoversAt = 8;
    if (const auto run = kRuns.find(state); run != kRuns.end() && frameCount < run->second.frames)
        updateActorPos(static_cast<float>(run->second.pixels));
    if (reels(state) && frameCount == kReelsAt) updateActorPos(-kReel);
    if (reels(state) && frameCount == kRecoversAt) updateActorPos(kReel);
    // Frames 0 to 5 carry him backwards; the jump comes on the next one.
    if (state == kSlippingBehind && frameCount == kRunFrames && opponent) slipBehindOpponent();
}

void PKActor::slipBehindOpponent() {
    // The side is chosen from the old x, so it must come before the move. From 120 against an
    // opponent at 200 he lands at 300 on the right; going left, he stops at 0 at the least.
    side = x < opponent->x ? kRight : kLeft;
    x = side == kRight ? opponent->x + kLeap : std::max(opponent->x - kLeap, 0);
}

void PKActor::playSounds() const {
    if (const auto sound = kSounds.find(state); sound != kSounds.end() && frameCount == sound->second.frame)
        playSound(sound->second.number);
    // This range also rests on the order of State.
    if (frameCount == 0 && state >= kRushing && state <= kRetiring) BattleActor::playStepOfJob(*general);
}

// An effect lasts for its frame alone: one that stayed would bleach him for the rest of the duel.
PKActor::Look PKActor::look() const {
    const int n = frameCount;
    const VxImage *mov = movSheet.get(), *atk = atkSheet.get(), *spc = spcSheet.get();
    switch (state) {
    case kStanding:
    case kTurning: return {mov, kStandFrame};
    // The shift falls from 8 at frame 0 to 0 at frame 17. The limit of 18 frames matters, as the
    // next shift would be negative.
    case kAppearing: return {mov, kStandFrame, n < kAppearingFrames ? kDrawWhiten << (8 - n / 2) : 0};
    case kAdvancing:
    case kRetiring: return {mov, kStepFrame + (n > 3)};
    case kRushing:
    case kPassing:
    case kDodging:
    // The legs change every three frames, and after the run the second step picture stays. at()
    // needs each of these four states to be in kRuns.
    case kSlippingBehind: return {mov, kStepFrame + (n >= kRuns.at(state).frames || n % 6 > 2)};
    case kKneeling: return {mov, kKneelFrame};
    case kPanting: return {mov, kKneelFrame + n / 10 % 2};
    case kArmsUp: return {spc, kArmsUpFrame};
    case kGuarding:
    case kParrying:
    case kParryingHard:
    case kDrivenBack: return {spc, kGuardFrame};
    case kHurt:
    case kStruckHard:
    case kStruck: return {spc, kHurtFrame};
    case kPreparing: return {atk, kFirstOfBlow};
    case kStriking: return {atk, blowFrame(n)};
    // The blow is played at frames 0 to 7 and again at 8 to 15, then its last picture is held.
    case kStrikingTwice: return {atk, blowFrame(n < 16 ? n % 8 : n)};
    case kCharging: return {atk, n < kRunFrames ? kFirstOfBlow : kLastOfBlow};
    case kStrikingHard:
        // The effect's bit moves up by one each frame while he gathers; the blow then starts from
        // its own count of 0.
        return n < kGatheringFrames ? Look{atk, kFirstOfBlow, kDrawFlat << n}
                                    : Look{atk, blowFrame(n - kGatheringFrames)};
    default: return {};
    }
}

// The frames are squares stacked downwards, as wide as the sheet: at a width of 96, frame 9 starts
// at 864. The margin centres the square in the box. The sheets are drawn as they are on the right
// and mirrored on the left.
void PKActor::draw(DBufferGraphics* g, const Look& look, int shift) const {
    if (!look.sheet) return;
    const int size = look.sheet->width, margin = (kBox - size) / 2;
    const int flags = (side == kLeft ? kDrawMirrored : kDrawTransparent) | look.effect | (fallen ? kDrawGrey : 0);
    g->drawRegion(look.sheet, 0, look.frame * size, size, size, flags, x + margin + shift, y + margin);
}
