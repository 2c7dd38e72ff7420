/*
 * Works out the two costlier transform operations: the upright bounds of a mapped rectangle and
 * the mapping that undoes another.
 */
#include "engine/Types.h"

#include <algorithm>

namespace engine {

Rect Transform::apply(const Rect& r) const {
    // Rotation or shear can make any corner the outermost, so all four are mapped.
    const Vec2 corners[4] = {apply(Vec2(r.getMinX(), r.getMinY())), apply(Vec2(r.getMaxX(), r.getMinY())),
                             apply(Vec2(r.getMinX(), r.getMaxY())), apply(Vec2(r.getMaxX(), r.getMaxY()))};
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2& p : corners) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Transform Transform::inverted() const {
    const float determinant = a * d - b * c;
    // A node scaled to nothing has no inside: every point maps far away from it.
    if (determinant == 0) return {0, 0, 0, 0, -1e9f, -1e9f};
    // Scale 2 with tx 10 gives f = 0.25, so a becomes 0.5 and tx becomes -5.
    const float f = 1 / determinant;
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

} // namespace engine
