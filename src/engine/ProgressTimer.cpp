/*
 * Shows part of a sprite's quad by cutting its outline with straight lines and texturing what is
 * left. draw() takes the corners from the sprite, mixes in the node's own colour and opacity, and
 * passes them to the pie or the bar path. Both paths shrink the outline to convex shapes, which
 * drawPart() turns into triangles. The sprite serves as a source of corners, texture and blend
 * mode and is not added as a child.
 */
#include "engine/ProgressTimer.h"

#include "engine/Renderer.h"

namespace engine {

// The visible part of the sprite's picture, and how its points find their pixels.
struct ProgressTimer::Picture {
    // In the order lower left, lower right, upper left, upper right.
    Vertex corners[4];
    Size size;

    // Measures p as fractions along the bottom and left edges, then blends the texture coordinates
    // by them. The quad must be upright with sides longer than zero; its texture may lie turned,
    // since both edges count for u and v.
    Vertex at(const Vec2& p) const {
        const Vertex &o = corners[0], &right = corners[1], &up = corners[2];
        const float x = (p.x - o.x) / (right.x - o.x), y = (p.y - o.y) / (up.y - o.y);
        return {p.x, p.y, o.u + (right.u - o.u) * x + (up.u - o.u) * y, o.v + (right.v - o.v) * x + (up.v - o.v) * y,
                o.color};
    }
    // Swaps the last two corners to walk around the edge, because cut() takes neighbours in the
    // list as joined by a side.
    std::vector<Vec2> outline() const {
        return {{corners[0].x, corners[0].y},
                {corners[1].x, corners[1].y},
                {corners[3].x, corners[3].y},
                {corners[2].x, corners[2].y}};
    }
};

namespace {

// What of a convex shape lies on the side of the line that `inwards` points to.
std::vector<Vec2> cut(const std::vector<Vec2>& corners, const Vec2& point, const Vec2& inwards) {
    // Only the sign and the ratio of depths matter, so `inwards` need not have length one.
    const auto depth = [&](const Vec2& p) { return (p.x - point.x) * inwards.x + (p.y - point.y) * inwards.y; };
    std::vector<Vec2> result;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vec2 &a = corners[i], &b = corners[(i + 1) % corners.size()];
        const float from = depth(a), to = depth(b);
        if (from >= 0) result.push_back(a);
        // Where a side crosses the line, the crossing becomes a corner: depths 3 and -1 put it
        // three quarters of the way from a to b. Differing signs keep the divisor from being zero.
        if ((from < 0) != (to < 0)) result.push_back(a + (b - a) * (from / (from - to)));
    }
    return result;
}

// Clockwise from the top.
Vec2 directionAt(float turn) {
    // A turn of 0 gives (0, 1), straight up; 0.25 gives (1, 0), to the right.
    const float angle = turn * 2 * static_cast<float>(M_PI);
    return {std::sin(angle), std::cos(angle)};
}

Color3B times(const Color3B& a, const Color3B& b) {
    const auto by = [](int x, int y) { return static_cast<uint8_t>(x * y / 255); };
    return {by(a.r, b.r), by(a.g, b.g), by(a.b, b.b)};
}

} // namespace

ProgressTimer* ProgressTimer::create(Sprite* sprite) { return createRef<ProgressTimer>(sprite); }

bool ProgressTimer::init(Sprite* value) {
    if (!Node::init()) return false;
    setAnchorPoint(Vec2(0.5f, 0.5f));
    setSprite(value);
    return true;
}

// NaN is caught first because it fails every comparison and would slip through clamp.
void ProgressTimer::setPercentage(float value) { percentage = std::isnan(value) ? 0 : std::clamp(value, 0.0f, 100.0f); }

void ProgressTimer::setSprite(Sprite* value) {
    sprite = value;
    if (sprite) setContentSize(sprite->getContentSize());
}

void ProgressTimer::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    Picture picture;
    if (!sprite || percentage <= 0 || !sprite->buildQuad(picture.corners)) return;
    picture.size = sprite->getContentSize();
    const Color4B own = picture.corners[0].color;
    const Color4B color(times(Color3B(own.r, own.g, own.b), getDisplayedColor()),
                        static_cast<uint8_t>(own.a * getDisplayedOpacity() / 255));
    for (Vertex& corner : picture.corners) corner.color = color;
    if (type == Type::RADIAL)
        drawPie(renderer, transform, picture);
    else
        drawBar(renderer, transform, picture);
}

void ProgressTimer::drawPart(Renderer* renderer, const Transform& transform, const Picture& picture,
                             std::vector<Vec2> corners) const {
    // Cutting may leave nothing, or a shape without area.
    if (corners.size() < 3) return;
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    for (const Vec2& corner : corners) vertices.push_back(picture.at(corner));
    // A fan around corner 0, which is right only for convex shapes: four corners give 0 1 2 and 0
    // 2 3.
    for (size_t i = 1; i + 1 < corners.size(); ++i)
        for (size_t index : {size_t(0), i, i + 1}) indices.push_back(static_cast<uint16_t>(index));
    // A timer without a shading of its own is drawn with the sprite's.
    Shader* shader =
        Renderer::shaderOf(getShading() == Shading::NORMAL ? static_cast<const Node*>(sprite.get()) : this);
    renderer->drawTriangles(sprite->getTexture(), vertices.data(), static_cast<int>(vertices.size()), indices.data(),
                            static_cast<int>(indices.size()), transform, shader, sprite->getBlendMode());
}

void ProgressTimer::drawPie(Renderer* renderer, const Transform& transform, const Picture& picture) const {
    const std::vector<Vec2> whole = picture.outline();
    if (percentage >= 100) return drawPart(renderer, transform, picture, whole);
    const Vec2 center(picture.size.width * midpoint.x, picture.size.height * midpoint.y);
    float from = 0, to = percentage / 100;
    // Backwards, 25 percent covers the turn from 0.75 to 1, so the wedge still touches the top but
    // opens the other way.
    if (reversed) {
        from = 1 - to;
        to = 1;
    }
    // A wedge of up to half a turn is what lies between two lines.
    for (float start = from; start < to; start += 0.5f) {
        const Vec2 first = directionAt(start), last = directionAt(std::min(start + 0.5f, to));
        // The first cut keeps what lies clockwise of the starting edge, the second what lies
        // before the ending one. 75 percent takes two rounds, 0 to 0.5 and 0.5 to 0.75.
        drawPart(renderer, transform, picture, cut(cut(whole, center, {first.y, -first.x}), center, {-last.y, last.x}));
    }
}

void ProgressTimer::drawBar(Renderer* renderer, const Transform& transform, const Picture& picture) const {
    // A rate of 1 shrinks the axis with the percentage, 0 leaves it whole. At 25 percent, length
    // 200, middle 0.5 and rate 1, a quarter is shown, from 75 to 125.
    const auto range = [this](float length, float middle, float rate) {
        const float shown = 1 - std::clamp(rate, 0.0f, 1.0f) * (1 - percentage / 100);
        const float from = middle * (1 - shown);
        return std::pair(from * length, (from + shown) * length);
    };
    auto [left, right] = range(picture.size.width, midpoint.x, changeRate.x);
    auto [bottom, top] = range(picture.size.height, midpoint.y, changeRate.y);
    std::vector<Vec2> part = cut(cut(picture.outline(), {left, bottom}, {1, 0}), {right, top}, {-1, 0});
    drawPart(renderer, transform, picture, cut(cut(part, {left, bottom}, {0, 1}), {right, top}, {0, -1}));
}

} // namespace engine
