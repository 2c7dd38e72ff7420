/*
 * Implements the single actions: those that change a node over a duration and those that act at
 * once. For the timed ones, start notes the node's present values, advance turns elapsed seconds
 * into a part from 0 to 1, and apply writes the value for that part. Actions towards a goal blend
 * from the noted value and overwrite what others did; actions by an amount go through MovingValue
 * and keep it. Each clone is built from the creation values alone, so a copy carries no progress,
 * and start has to come before advance.
 */
#include "engine/Action.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Sums of frame times miss the whole duration by a hair; the hair counts as nothing.
constexpr float kTimeSlack = 1e-5f;

template <class T>
T* made(T* action) {
    // The new action is left to the autorelease pool, so whoever needs it for longer must hold a
    // reference, as the groups and the manager do with RefPtr.
    action->autorelease();
    return action;
}

template <class T>
T between(const T& from, const T& to, float part) {
    // The goal itself is returned at the end, since from + (to - from) can miss it by a rounding
    // error in floats. From 10 to 20, a part of 0.25 gives 12.5.
    if (part >= 1) return to;
    return from + (to - from) * part;
}

Vec2 scaleOf(const Node* node) { return {node->getScaleX(), node->getScaleY()}; }
Vec2 skewOf(const Node* node) { return {node->getSkewX(), node->getSkewY()}; }

void setSkew(Node* node, const Vec2& degrees) {
    node->setSkewX(degrees.x);
    node->setSkewY(degrees.y);
}

// Rounds before it clamps, so 254.6 becomes 255 and -3 becomes 0 instead of wrapping round. The
// bounds are long because lround returns long and clamp wants one type.
uint8_t toByte(float value) { return static_cast<uint8_t>(std::clamp(std::lround(value), 0l, 255l)); }

} // namespace

// --- interval -----------------------------------------------------------------

void ActionInterval::start(Node* node) {
    Action::start(node);
    // Lets the same object run again from the beginning, which the repeating actions rely on.
    elapsed = 0;
}

// With a duration of 1 and 0.95 elapsed, a delta of 0.1 applies the end state and returns about
// 0.05 for the next step. A duration of 0 doesn't reach the division: the end state is applied at
// once and the whole delta is handed back.
float ActionInterval::advance(float delta) {
    elapsed += delta;
    const float left = elapsed - duration;
    if (left < -kTimeSlack) {
        apply(elapsed / duration);
        return -1;
    }
    apply(1);
    // Within the slack, left may still be slightly below 0; returned like that, it would read as
    // an action that goes on.
    return std::max(left, 0.0f);
}

MoveTo* MoveTo::create(float duration, const Vec2& position) {
    auto* action = made(new MoveTo());
    action->duration = duration;
    action->goal = position;
    return action;
}

Action* MoveTo::clone() const { return create(duration, goal); }

void MoveTo::start(Node* node) {
    ActionInterval::start(node);
    // Read at the start and not in create, so that a move inside a sequence sets out from where
    // the step before it left the node.
    from = node->getPosition();
}

void MoveTo::apply(float part) { getTarget()->setPosition(between(from, goal, part)); }

MoveBy* MoveBy::create(float duration, const Vec2& distance) {
    auto* action = made(new MoveBy());
    action->duration = duration;
    action->distance = distance;
    return action;
}

Action* MoveBy::clone() const { return create(duration, distance); }

void MoveBy::start(Node* node) {
    ActionInterval::start(node);
    value.start(node->getPosition());
}

void MoveBy::apply(float part) { getTarget()->setPosition(value.next(getTarget()->getPosition(), distance * part)); }

ScaleTo* ScaleTo::create(float duration, float scale) { return create(duration, scale, scale); }

ScaleTo* ScaleTo::create(float duration, float scaleX, float scaleY) {
    auto* action = made(new ScaleTo());
    action->duration = duration;
    action->goal = {scaleX, scaleY};
    return action;
}

Action* ScaleTo::clone() const { return create(duration, goal.x, goal.y); }

void ScaleTo::start(Node* node) {
    ActionInterval::start(node);
    from = scaleOf(node);
}

void ScaleTo::apply(float part) {
    const Vec2 scale = between(from, goal, part);
    getTarget()->setScale(scale.x, scale.y);
}

ScaleBy* ScaleBy::create(float duration, float factor) { return create(duration, factor, factor); }

ScaleBy* ScaleBy::create(float duration, float factorX, float factorY) {
    auto* action = made(new ScaleBy());
    action->duration = duration;
    action->factor = {factorX, factorY};
    return action;
}

Action* ScaleBy::clone() const { return create(duration, factor.x, factor.y); }

void ScaleBy::start(Node* node) {
    ActionInterval::start(node);
    const Vec2 scale = scaleOf(node);
    // The factor is turned into an amount to add, as MovingValue works with sums: scale 2 by
    // factor 1.5 is a change of 1 and ends at 3. The amount is fixed here, so scaling done by
    // others meanwhile is added and not multiplied.
    change = {scale.x * factor.x - scale.x, scale.y * factor.y - scale.y};
    value.start(scale);
}

void ScaleBy::apply(float part) {
    const Vec2 scale = value.next(scaleOf(getTarget()), change * part);
    getTarget()->setScale(scale.x, scale.y);
}

RotateTo* RotateTo::create(float duration, float degrees) {
    auto* action = made(new RotateTo());
    action->duration = duration;
    action->goal = degrees;
    return action;
}

Action* RotateTo::clone() const { return create(duration, goal); }

void RotateTo::start(Node* node) {
    ActionInterval::start(node);
    from = node->getRotation();
}

// No shorter way is looked for: from 350 to 10 degrees the node turns back through 340.
void RotateTo::apply(float part) { getTarget()->setRotation(between(from, goal, part)); }

RotateBy* RotateBy::create(float duration, float degrees) {
    auto* action = made(new RotateBy());
    action->duration = duration;
    action->distance = degrees;
    return action;
}

Action* RotateBy::clone() const { return create(duration, distance); }

void RotateBy::start(Node* node) {
    ActionInterval::start(node);
    value.start(node->getRotation());
}

void RotateBy::apply(float part) { getTarget()->setRotation(value.next(getTarget()->getRotation(), distance * part)); }

SkewTo* SkewTo::create(float duration, float degreesX, float degreesY) {
    auto* action = made(new SkewTo());
    action->duration = duration;
    action->goal = {degreesX, degreesY};
    return action;
}

Action* SkewTo::clone() const { return create(duration, goal.x, goal.y); }

void SkewTo::start(Node* node) {
    ActionInterval::start(node);
    from = skewOf(node);
}

void SkewTo::apply(float part) { setSkew(getTarget(), between(from, goal, part)); }

SkewBy* SkewBy::create(float duration, float degreesX, float degreesY) {
    auto* action = made(new SkewBy());
    action->duration = duration;
    action->distance = {degreesX, degreesY};
    return action;
}

Action* SkewBy::clone() const { return create(duration, distance.x, distance.y); }

void SkewBy::start(Node* node) {
    ActionInterval::start(node);
    value.start(skewOf(node));
}

void SkewBy::apply(float part) { setSkew(getTarget(), value.next(skewOf(getTarget()), distance * part)); }

FadeTo* FadeTo::create(float duration, uint8_t opacity) {
    auto* action = made(new FadeTo());
    action->duration = duration;
    action->goal = opacity;
    return action;
}

Action* FadeTo::clone() const { return create(duration, toByte(goal)); }

void FadeTo::start(Node* node) {
    ActionInterval::start(node);
    from = node->getOpacity();
}

// Goal and start are floats, so a fade downwards has no trouble with unsigned bytes; rounding
// happens once, on the way out. Halfway from 255 to 0 gives 128.
void FadeTo::apply(float part) { getTarget()->setOpacity(toByte(between(from, goal, part))); }

FadeIn* FadeIn::create(float duration) {
    auto* action = made(new FadeIn());
    action->duration = duration;
    action->goal = 255;
    return action;
}

// Needs its own clone, as the inherited one would return a plain FadeTo.
Action* FadeIn::clone() const { return create(duration); }

FadeOut* FadeOut::create(float duration) {
    auto* action = made(new FadeOut());
    action->duration = duration;
    // The goal is left at its default of 0, which is fully transparent.
    return action;
}

Action* FadeOut::clone() const { return create(duration); }

TintTo* TintTo::create(float duration, const Color3B& color) {
    auto* action = made(new TintTo());
    action->duration = duration;
    action->goal = color;
    return action;
}

TintTo* TintTo::create(float duration, uint8_t r, uint8_t g, uint8_t b) { return create(duration, {r, g, b}); }

Action* TintTo::clone() const { return create(duration, goal); }

void TintTo::start(Node* node) {
    ActionInterval::start(node);
    from = node->getColor();
}

void TintTo::apply(float part) {
    // The explicit float keeps the blend from being cut to a byte before toByte rounds it.
    const auto mix = [part](uint8_t a, uint8_t b) { return toByte(between<float>(a, b, part)); };
    getTarget()->setColor({mix(from.r, goal.r), mix(from.g, goal.g), mix(from.b, goal.b)});
}

TintBy* TintBy::create(float duration, int r, int g, int b) {
    auto* action = made(new TintBy());
    action->duration = duration;
    action->change[0] = r;
    action->change[1] = g;
    action->change[2] = b;
    return action;
}

Action* TintBy::clone() const { return create(duration, change[0], change[1], change[2]); }

void TintBy::start(Node* node) {
    ActionInterval::start(node);
    const Color3B& color = node->getColor();
    values[0].start(color.r);
    values[1].start(color.g);
    values[2].start(color.b);
}

void TintBy::apply(float part) {
    const Color3B& present = getTarget()->getColor();
    const int shown[3] = {present.r, present.g, present.b};
    uint8_t next[3];
    for (int i = 0; i < 3; ++i) {
        // The sum is kept as an int and may leave the range of a byte; just the shown colour is
        // clamped.
        next[i] = toByte(static_cast<float>(values[i].next(shown[i], static_cast<int>(std::lround(change[i] * part)))));
        // Remembers what is really shown. From 250 by 20, half the time gives 260 but shows 255;
        // with last left at 260, the next frame would take the missing 5 for a change by others
        // and lower the base to 245.
        values[i].last = next[i];
    }
    getTarget()->setColor({next[0], next[1], next[2]});
}

DelayTime* DelayTime::create(float duration) {
    auto* action = made(new DelayTime());
    action->duration = duration;
    return action;
}

Action* DelayTime::clone() const { return create(duration); }

EaseOut* EaseOut::create(ActionInterval* action, float rate) {
    auto* ease = made(new EaseOut());
    // The inner action must not be null. Its own clock stays unused: this action keeps the time
    // and calls apply on the inner one directly.
    ease->duration = action->getDuration();
    ease->action = action;
    ease->rate = rate;
    return ease;
}

// The cast holds as long as the clone of an interval action is an interval action too, a rule for
// new subclasses.
Action* EaseOut::clone() const { return create(static_cast<ActionInterval*>(action->clone()), rate); }

void EaseOut::start(Node* node) {
    ActionInterval::start(node);
    action->start(node);
}

// With rate 2, a quarter of the time already shows half of the change. Part 1 is passed on
// untouched so that the end is exact, and a rate of 0 or less runs evenly instead of dividing by
// zero.
void EaseOut::apply(float part) { action->apply(part >= 1 || rate <= 0 ? part : std::pow(part, 1 / rate)); }

void EaseOut::stop() {
    action->stop();
    ActionInterval::stop();
}

// --- instant ------------------------------------------------------------------

CallFunc* CallFunc::create(std::function<void()> function) {
    auto* action = made(new CallFunc());
    action->function = std::move(function);
    return action;
}

Action* CallFunc::clone() const { return create(function); }

void CallFunc::run() {
    // An empty function is allowed and does nothing. The call may stop this very action; the entry
    // that ActionManager::update holds keeps the object alive until it returns.
    if (function) function();
}

CallFuncN* CallFuncN::create(std::function<void(Node*)> function) {
    auto* action = made(new CallFuncN());
    action->function = std::move(function);
    return action;
}

Action* CallFuncN::clone() const { return create(function); }

void CallFuncN::run() {
    if (function) function(getTarget());
}

Show* Show::create() { return made(new Show()); }
void Show::run() { getTarget()->setVisible(true); }

Hide* Hide::create() { return made(new Hide()); }
void Hide::run() { getTarget()->setVisible(false); }

Place* Place::create(const Vec2& position) {
    auto* action = made(new Place());
    action->position = position;
    return action;
}

void Place::run() { getTarget()->setPosition(position); }

RemoveSelf* RemoveSelf::create() { return made(new RemoveSelf()); }
// The node may lose its last owner here; update holds a reference to it for the length of the
// step.
void RemoveSelf::run() { getTarget()->removeFromParent(); }

} // namespace engine
