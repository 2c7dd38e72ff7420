// A unit's states: how long they last, what is heard, and what happens at their end.
#include "battle/view/BattleActor.h"

#include "battle/view/BattleScreen.h"
#include "battle/view/GainNumSprite.h"
#include "battle/view/MapView.h"
#include "battle/view/UnitGauges.h"
#include "data/GameIds.h"

namespace {

constexpr int kResetState = 255;
constexpr int kEndless = 0;
constexpr int kHeld = 100;     // a pose that the next command is expected to end
constexpr int kOwnWeapon = -1; // as a sound: that of his job class
constexpr int kFramesPerQuarterTurn = 6;
constexpr float kRiseSeconds = 0.3f, kFigureSeconds = 0.32f;

struct Timing {
    int wait = 0; // what setState answers
    int last = kEndless;
};

// By state.
constexpr Timing kTimings[] = {
    {0, kEndless}, {0, kHeld}, {0, kHeld},     {0, kHeld},     {0, kHeld},    // standing … weak
    {15, 15},      {4, kHeld}, {20, 20},       {24, 24},       {40, 40},      // preparing … panting
    {2, 2},        {10, 4},    {10, 4},        {0, kEndless},  {15, 15},      // flinching … dying
    {15, 15},      {60, 60},   {0, kHeld},     {30, kHeld},    {0, kHeld},    // leaving … striking
    {15, 15},      {15, 15},   {15, kEndless}, {15, kEndless}, {0, kEndless}, // using an item … dodging
    {0, 20},       {60, 60},   {0, kEndless},  {29, 29},       {30, kHeld},   // cheering … casting deadly
};

struct Cue {
    BattleActor::State state;
    int frame;
    int sound;
};

enum Sound { kWhirl = 6, kSwing = 7, kStir = 8, kItemShown = 14, kFall = 16, kRetreat = 17, kFade = 22, kCharge = 33 };

using enum BattleActor::State;
constexpr Cue kCues[] = {
    {kArmsUp, 1, kStir},
    {kGuarding, 1, kStir},
    {kBeingAttacked, 1, kStir},
    {kWeak, 1, kStir},
    {kPreparing, 1, kStir},
    {kAttacking, 1, kSwing},
    {kAttackingTwice, 1, kSwing},
    {kAttackingTwice, 10, kSwing},
    {kTurning, 1, kWhirl},
    {kTurning, 13, kWhirl},
    {kPanting, 1, kStir},
    {kFlinching, 1, kStir},
    {kDying, 1, kFall},
    {kLeaving, 1, kRetreat},
    {kFadingAway, 30, kFade},
    {kChargingDeadly, 1, kOwnWeapon},
    {kChargingDeadly, 6, kCharge},
    {kUsingItem, 1, kItemShown},
    {kCasting, 1, kStir},
    {kWindingUp, 1, kOwnWeapon},
    {kRaisingItem, 1, kItemShown},
    {kDrinking, 1, kItemShown},
    {kCastingDeadly, 1, kStir},
};

Timing timingOf(int state) { return state >= 0 && state < std::ssize(kTimings) ? kTimings[state] : Timing{}; }

bool isFinal(int state) { return state >= kDying && state <= kFadingAway; }

Node* floatUp(int value, const BattleActor& unit) {
    BattleScreen* screen = BattleScreen::current();
    if (!screen) return nullptr;
    Node* figure = GainNumSprite::create(value, &unit, kRiseSeconds);
    figure->setPosition(nodePoint(generalCorner(*unit.actor), kHalfCell, kHalfCell));
    figure->runAction(Sequence::create(DelayTime::create(kFigureSeconds), RemoveSelf::create()));
    screen->mapLayer->addChild(figure);
    return figure;
}

} // namespace

BattleActor::BattleActor(HistoryActor* actor) : actor(actor), gauges(std::make_unique<UnitGauges>(*this)) {}

BattleActor::~BattleActor() = default;

void BattleActor::clearPreview() {
    hpPreview = mpPreview = 0;
    hitRate = secondRate = -1;
}

void BattleActor::SetGoodImage(int imageId) { goodImg = history->GetGoodImage(static_cast<unsigned short>(imageId)); }

int BattleActor::setState(int state, int length) {
    if (isFinal(actor->battleState) || (isFinal(state) && actor->stateBlock)) return 0;
    frameCount = 0;
    customLength = state == kUnseen ? length - 1 : 0;
    actor->battleState = static_cast<signed char>(state == kResetState ? kStanding : state);
    actor->hidden = 0;
    hpGain = mpGain = extraGain = 0;
    strongStyle = missShown = false;
    gauges->forgetChange();
    history->CheckPosActor(actor);
    if (state == kWalking) return startWalk();
    return state == kUnseen ? length : timingOf(state).wait;
}

void BattleActor::paint(DBufferGraphics* g, int controllerState, SkillAttr* selectedSkill) {
    if (actor->hidden != 1) advance();
    const bool isThere = actor->hidden != 1;
    actor->updateBuffPosition(isThere && actor->battleState != kWalking);
    if (!isThere) return gauges->hideLabels();
    paintFigure(g);
    paintItem(g);
    paintBars(g, controllerState, selectedSkill != nullptr);
    gauges->paintShields(g);
    DrawGainText();
}

void BattleActor::advance() {
    ++frameCount;
    const int state = actor->battleState;
    if (state == kWalking) return walk();
    playSounds();
    if (state == kSpinning || state == kSpinningToo || (state == kTurning && frameCount % kFramesPerQuarterTurn == 1))
        actor->facing = static_cast<short>((actor->facing + 1) % 4);

    const int last = lastFrame();
    if (last == kEndless || frameCount < last) return;
    if (isFinal(state))
        leaveField();
    else
        setState(kStanding);
}

int BattleActor::lastFrame() const {
    return actor->battleState == kUnseen ? std::max(customLength, 1) : timingOf(actor->battleState).last;
}

void BattleActor::playSounds() const {
    if (actor->battleState == kStanding) return;
    for (const Cue& cue : kCues) {
        if (cue.state != actor->battleState || cue.frame != frameCount) continue;
        const OccupationType* jobClass = actor->getOccupationType();
        const int sound = cue.sound == kOwnWeapon && jobClass ? jobClass->atk_music : cue.sound;
        if (sound >= 0) playSound(sound);
    }
}

void BattleActor::leaveField() {
    // A captured enemy is given back first, since that also puts him on the field again.
    if (actor->controlRounds > 0) {
        const signed char lastState = actor->battleState;
        actor->recoverState();
        actor->delete_controlled_by_enemy();
        actor->battleState = lastState;
    }
    actor->hidden = 1;
    actor->stateBlock = 1;
}

void BattleActor::DrawGainText() {
    int value = 0;
    for (const int figure : {extraGain, hpGain, mpGain, markedGain, otherGain})
        if (!value) value = figure;
    if (!value && !missShown) return;

    const auto floats = [](const Node* figure) { return figure && figure->getParent(); };
    if (!floats(numSprite))
        numSprite = floatUp(value, *this);
    else if (otherGain && !floats(otherNumSprite))
        otherNumSprite = floatUp(otherGain, *this);
    hpGain = mpGain = extraGain = markedGain = otherGain = 0;
    missShown = false;
}
