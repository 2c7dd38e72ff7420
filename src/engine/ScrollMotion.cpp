/*
 * Computes where scrolled content should be, while the caller keeps the position, passes it in and
 * applies the result. press, startDrag, drag and lift follow a touch in that order; step adds what
 * depends on time, sampling the finger's speed during a drag and gliding or coasting afterwards.
 * The range must be current before drag, lift or step, since its limits decide where drags slow
 * down and content springs back.
 */
#include "engine/ScrollMotion.h"

#include <algorithm>

namespace engine {
namespace {

constexpr float kFriction = 3.5f;      // of the speed a second, while coasting
constexpr float kOutsideFriction = 25; // the same beyond the ends
constexpr float kSlowest = 20;         // points a second: slower counts as standing
constexpr float kFastest = 4000;
constexpr float kReturnSeconds = 0.25f;
constexpr float kOutsideDrag = 0.5f; // how much of a drag counts beyond the ends

// With a range of -100 to 0, going from -10 by 30 ends at 10: the 10 points inside count whole,
// the 20 beyond by half. Moves back inwards count whole.
float along(float from, float by, float low, float high, bool bounce) {
    const float plain = from + by;
    if (plain >= low && plain <= high) return plain;
    if (!bounce) return std::clamp(plain, low, high);
    const bool outwards = plain < low ? by < 0 : by > 0;
    if (!outwards) return plain;
    // The part of the way that lies inside counts whole.
    const float edge = plain < low ? std::min(from, low) : std::max(from, high);
    return edge + (plain - edge) * kOutsideDrag;
}

// Where the content springs back to. Across the scrolling direction it stays where the
// game has put it.
Vec2 reachOf(const ScrollMotion& motion, const Vec2& position) {
    const Vec2 inside = motion.clamp(position);
    return {motion.horizontal ? inside.x : position.x, motion.vertical ? inside.y : position.y};
}

} // namespace

// Content that is smaller than its window hangs from the top, at the left.
void ScrollMotion::setRange(const Size& window, const Size& content) {
    // A window 300 high with content of 1000 allows y from -700, the content's top, to 0. Content
    // of 200 gets 100 for both, which pins it. The minimum never exceeds the maximum, as
    // std::clamp demands.
    minimum = {std::min(window.width - content.width, 0.f), window.height - content.height};
    maximum = {0, std::max(minimum.y, 0.f)};
}

Vec2 ScrollMotion::clamp(const Vec2& position) const {
    return {std::clamp(position.x, minimum.x, maximum.x), std::clamp(position.y, minimum.y, maximum.y)};
}

void ScrollMotion::press(const Vec2& point) {
    stop();
    start = point;
}

void ScrollMotion::startDrag(const Vec2& point) {
    const Vec2 way = point - start;
    // Pressed at y 100 with the finger now at 112, last becomes 105, so the first drag moves the
    // content by 7 and not 12.
    last = start + Vec2(std::clamp(way.x, -kDragSlop, kDragSlop), std::clamp(way.y, -kDragSlop, kDragSlop));
    sampled = last;
    speed = {};
    dragging = true;
}

Vec2 ScrollMotion::drag(const Vec2& point, const Vec2& position) {
    const Vec2 way = point - last;
    last = point;
    return {horizontal ? along(position.x, way.x, minimum.x, maximum.x, bounce) : position.x,
            vertical ? along(position.y, way.y, minimum.y, maximum.y, bounce) : position.y};
}

void ScrollMotion::lift(const Vec2& position) {
    const bool dragged = dragging;
    dragging = false;
    // Also after a mere tap, since press may have stopped the content beyond an end.
    if (reachOf(*this, position) != position) return returnFrom(position);
    if (!horizontal) speed.x = 0;
    if (!vertical) speed.y = 0;
    coasting = dragged && speed.length() > kSlowest;
}

void ScrollMotion::glideTo(const Vec2& from, const Vec2& to, float seconds, bool easing) {
    stop();
    gliding = true;
    eased = easing;
    glideFrom = from;
    glideGoal = to;
    glideTime = 0;
    glideLength = seconds;
}

void ScrollMotion::returnFrom(const Vec2& position) {
    glideTo(position, reachOf(*this, position), kReturnSeconds, true);
}

void ScrollMotion::stop() {
    dragging = coasting = gliding = false;
    speed = {};
}

Vec2 ScrollMotion::step(float delta, const Vec2& position) {
    // Guards the division by delta below.
    if (delta <= 0) return position;
    if (dragging) {
        const Vec2 now = (last - sampled) / delta;
        // Smoothed over frames: a finger that rests after 1000 points a second leaves 400, 160,
        // then 64, so a late lift coasts little.
        speed = speed * 0.4f + now * 0.6f;
        if (speed.length() > kFastest) speed = speed * (kFastest / speed.length());
        sampled = last;
        return position;
    }
    if (gliding) return glide(delta);
    return coasting ? coast(delta, position) : position;
}

Vec2 ScrollMotion::glide(float delta) {
    glideTime += delta;
    if (glideTime >= glideLength) {
        gliding = false;
        // The exact goal, free of rounding; a glideLength of 0 ends here too, before the division.
        return glideGoal;
    }
    float part = glideTime / glideLength;
    // Fast at first, slow at the end: after half the time 0.875 of the way is done.
    if (eased) part = 1 - (1 - part) * (1 - part) * (1 - part);
    return glideFrom + (glideGoal - glideFrom) * part;
}

Vec2 ScrollMotion::coast(float delta, const Vec2& position) {
    const bool outside = reachOf(*this, position) != position;
    // The exponential makes the slowing independent of the frame rate; from 4000 to 20 takes about
    // 1.5 seconds inside the range.
    speed = speed * std::exp(-(outside ? kOutsideFriction : kFriction) * delta);
    Vec2 next = position + speed * delta;
    if (!bounce) next = reachOf(*this, next);
    // Without bounce the position stops changing at an end, which ends the coasting there.
    const bool standing = speed.length() < kSlowest || next == position;
    if (!standing) return next;
    coasting = false;
    if (reachOf(*this, next) != next) returnFrom(next);
    return next;
}

} // namespace engine
