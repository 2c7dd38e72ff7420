// How scrolled things move.
#pragma once

#include "engine/Types.h"

namespace engine {

// A drag begins after more than this along the scrolling direction, in lists, scroll
// and table views alike: rows count up to it as a tap.
inline constexpr float kDragSlop = 5;

// Follows a finger, coasts when it is lifted, springs back from beyond the ends. The
// one implementation of it, shared by the widgets and the views, who call step every
// frame while it isActive. All points are in the space of the window.
class ScrollMotion {
public:
    bool horizontal = false, vertical = true, bounce = true;

    // How far the content's position may go; follows from the sizes.
    void setRange(const Size& window, const Size& content);
    const Vec2& getMinimum() const { return minimum; }
    const Vec2& getMaximum() const { return maximum; }
    Vec2 clamp(const Vec2& position) const;

    void press(const Vec2& point);
    // The press has become a drag: the content follows without the way to the slop.
    void startDrag(const Vec2& point);
    // The content's new position.
    Vec2 drag(const Vec2& point, const Vec2& position);
    void lift(const Vec2& position);
    void glideTo(const Vec2& from, const Vec2& to, float seconds, bool easing);
    void stop();
    Vec2 step(float delta, const Vec2& position);

    bool isMoving() const { return coasting || gliding; }
    bool isDragging() const { return dragging; }
    bool isActive() const { return dragging || isMoving(); }

private:
    Vec2 coast(float delta, const Vec2& position);
    Vec2 glide(float delta);
    void returnFrom(const Vec2& position);

    Vec2 minimum, maximum;
    bool dragging = false, coasting = false, gliding = false, eased = true;
    Vec2 start, last;
    Vec2 sampled; // where the finger was at the last frame
    Vec2 speed;   // points a second
    Vec2 glideFrom, glideGoal;
    float glideTime = 0, glideLength = 0;
};

} // namespace engine
