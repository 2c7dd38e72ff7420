// How scrolled things move.
#pragma once

#include "engine/Types.h"

namespace engine {

// A drag begins after more than this along the scrolling direction, in lists, scroll
// and table views alike: rows count up to it as a tap.
inline constexpr float kDragSlop = 5;

// Follows a finger, coasts when it is lifted, springs back from beyond the ends. The
// one implementation of it, shared by the widgets and the views.
class ScrollMotion {
public:
    bool horizontal = false, vertical = true, bounce = true;
    Vec2 minimum, maximum; // of the content's position

    void press(const Vec2& point);
    // The content's new position; `position` unchanged until the slop is passed.
    Vec2 drag(const Vec2& point, const Vec2& position);
    void lift();
    // Called every frame while isMoving().
    Vec2 step(float delta, const Vec2& position);
    void glideTo(const Vec2& from, const Vec2& to, float seconds, bool easing);
    void stop();
    bool isMoving() const { return coasting || gliding; }
    bool isDragging() const { return dragging; }
    Vec2 clamp(const Vec2& position) const;

private:
    bool pressed = false, dragging = false, coasting = false, gliding = false, eased = true;
    Vec2 start, last, speed;
    Vec2 glideFrom, glideGoal;
    float glideTime = 0, glideLength = 0;
};

} // namespace engine
