#include "engine/DrawNode.h"

#include "engine/Log.h"

namespace engine {

namespace {

// How far an edge fades out, on either side of the outline.
constexpr float kSoftEdge = 0.5f;

float cross(const Vec2& a, const Vec2& b) { return a.x * b.y - a.y * b.x; }

Vec2 unit(const Vec2& v) {
    const float length = v.length();
    return length > 0 ? v / length : Vec2();
}

float areaOf(const std::vector<Vec2>& corners) {
    float area = 0;
    for (size_t i = 0; i < corners.size(); ++i) area += cross(corners[i], corners[(i + 1) % corners.size()]);
    return area / 2;
}

// Without repeated corners, counter-clockwise.
std::vector<Vec2> tidied(const std::vector<Vec2>& corners) {
    std::vector<Vec2> result;
    for (const Vec2& corner : corners)
        if (result.empty() || result.back() != corner) result.push_back(corner);
    while (result.size() > 1 && result.front() == result.back()) result.pop_back();
    if (areaOf(result) < 0) std::reverse(result.begin(), result.end());
    return result;
}

// At each corner the outward direction, as long as it takes to move both edges by 1.
std::vector<Vec2> outwards(const std::vector<Vec2>& corners) {
    const size_t count = corners.size();
    std::vector<Vec2> result(count);
    for (size_t i = 0; i < count; ++i) {
        const Vec2 in = unit(corners[i] - corners[(i + count - 1) % count]);
        const Vec2 out = unit(corners[(i + 1) % count] - corners[i]);
        const Vec2 a(in.y, -in.x), b(out.y, -out.x);
        const Vec2 middle = a + b;
        const float square = middle.x * middle.x + middle.y * middle.y;
        // A very sharp corner is cut short.
        result[i] = square > 0.1f ? middle * (2 / square) : a;
    }
    return result;
}

bool contains(const Vec2& a, const Vec2& b, const Vec2& c, const Vec2& p) {
    return cross(b - a, p - a) >= 0 && cross(c - b, p - b) >= 0 && cross(a - c, p - c) >= 0;
}

// Cuts ears off until three corners are left.
std::vector<std::array<int, 3>> triangulate(const std::vector<Vec2>& corners) {
    std::vector<int> left(corners.size());
    for (size_t i = 0; i < left.size(); ++i) left[i] = static_cast<int>(i);
    std::vector<std::array<int, 3>> triangles;
    size_t at = 0, failures = 0;
    while (left.size() > 3 && failures <= left.size()) {
        const size_t count = left.size();
        const int a = left[(at + count - 1) % count], b = left[at % count], c = left[(at + 1) % count];
        bool ear = cross(corners[b] - corners[a], corners[c] - corners[b]) >= 0;
        for (size_t i = 0; ear && i < count; ++i) {
            const int other = left[i];
            if (other != a && other != b && other != c && contains(corners[a], corners[b], corners[c], corners[other]))
                ear = false;
        }
        if (ear) {
            triangles.push_back({a, b, c});
            left.erase(left.begin() + static_cast<long>(at % count));
            failures = 0;
        } else {
            ++at;
            ++failures;
        }
        at %= left.size();
    }
    // What crosses itself is filled as a fan.
    for (size_t i = 1; i + 1 < left.size(); ++i) triangles.push_back({left[0], left[i], left[i + 1]});
    return triangles;
}

// Straight on both axes, and then the rectangle itself.
bool isStraightRect(const std::vector<Vec2>& corners, Rect* rect) {
    if (corners.size() != 4) return false;
    const Vec2 &a = corners[0], &b = corners[1], &c = corners[2], &d = corners[3];
    const bool straight = (a.x == b.x && b.y == c.y && c.x == d.x && d.y == a.y) ||
                          (a.y == b.y && b.x == c.x && c.y == d.y && d.x == a.x);
    if (!straight) return false;
    const Vec2 low(std::min(a.x, c.x), std::min(a.y, c.y));
    *rect = Rect(low, Size(std::abs(a.x - c.x), std::abs(a.y - c.y)));
    return true;
}

std::vector<Vec2> circle(const Vec2& center, float radius, unsigned segments) {
    std::vector<Vec2> corners(std::max(segments, 3u));
    for (size_t i = 0; i < corners.size(); ++i) {
        const float angle = 2 * static_cast<float>(M_PI) * static_cast<float>(i) / static_cast<float>(corners.size());
        corners[i] = center + Vec2(std::cos(angle), std::sin(angle)) * radius;
    }
    return corners;
}

Color4B faded(const Color4B& c) { return {c.r, c.g, c.b, 0}; }

} // namespace

DrawNode* DrawNode::create() { return createRef<DrawNode>(); }

void DrawNode::clear() {
    vertices.clear();
    indices.clear();
    shapes = 0;
    lastIsRect = false;
}

bool DrawNode::isOneRect(Rect* rect) const {
    if (shapes != 1 || !lastIsRect) return false;
    *rect = lastRect;
    return true;
}

bool DrawNode::hasRoom(size_t count) {
    ++shapes;
    lastIsRect = false;
    if (vertices.size() + count < 65536) return true;
    log("A drawing has more than 65,535 corners");
    return false;
}

int DrawNode::addVertex(const Vec2& point, const Color4B& color) {
    vertices.push_back({point.x, point.y, 0.5f, 0.5f, color});
    return static_cast<int>(vertices.size()) - 1;
}

void DrawNode::addTriangle(int a, int b, int c) {
    for (int index : {a, b, c}) indices.push_back(static_cast<uint16_t>(index));
}

// A line along a closed outline.
void DrawNode::addRing(const std::vector<Vec2>& corners, float halfWidth, const Color4B& color) {
    const std::vector<Vec2> out = outwards(corners);
    const float edge = std::min(kSoftEdge, halfWidth);
    const float steps[4] = {-halfWidth - edge, -halfWidth + edge, halfWidth - edge, halfWidth + edge};
    const int first = static_cast<int>(vertices.size()), count = static_cast<int>(corners.size());
    for (int i = 0; i < count; ++i)
        for (int step = 0; step < 4; ++step)
            addVertex(corners[i] + out[i] * steps[step], step == 0 || step == 3 ? faded(color) : color);
    for (int i = 0; i < count; ++i)
        for (int step = 0; step < 3; ++step) {
            const int a = first + i * 4 + step, b = first + (i + 1) % count * 4 + step;
            addTriangle(a, a + 1, b);
            addTriangle(b, a + 1, b + 1);
        }
}

void DrawNode::addSoftEdge(const std::vector<Vec2>& corners, const Color4B& color) {
    const std::vector<Vec2> out = outwards(corners);
    const int first = static_cast<int>(vertices.size()), count = static_cast<int>(corners.size());
    for (int i = 0; i < count; ++i) {
        addVertex(corners[i] - out[i] * kSoftEdge, color);
        addVertex(corners[i] + out[i] * kSoftEdge, faded(color));
    }
    for (int i = 0; i < count; ++i) {
        const int a = first + i * 2, b = first + (i + 1) % count * 2;
        addTriangle(a, a + 1, b);
        addTriangle(b, a + 1, b + 1);
    }
}

void DrawNode::drawDot(const Vec2& center, float radius, const Color4B& color) {
    drawSolidCircle(center, radius, static_cast<unsigned>(std::clamp(radius * 3, 8.0f, 64.0f)), color);
}

void DrawNode::drawSegment(const Vec2& from, const Vec2& to, float halfWidth, const Color4B& color) {
    const Vec2 along = unit(to - from) * halfWidth, side(-along.y, along.x);
    if (from == to) return;
    drawPolygon({from - side, to - side, to + side, from + side}, color);
}

void DrawNode::drawLine(const Vec2& from, const Vec2& to, const Color4B& color) { drawSegment(from, to, 0.5f, color); }

void DrawNode::drawRect(const Vec2& lowerLeft, const Vec2& upperRight, const Color4B& color) {
    if (!hasRoom(16)) return;
    addRing(tidied({lowerLeft, {upperRight.x, lowerLeft.y}, upperRight, {lowerLeft.x, upperRight.y}}), 0.5f, color);
}

void DrawNode::drawSolidRect(const Vec2& lowerLeft, const Vec2& upperRight, const Color4B& color) {
    drawPolygon({lowerLeft, {upperRight.x, lowerLeft.y}, upperRight, {lowerLeft.x, upperRight.y}}, color);
}

void DrawNode::drawCircle(const Vec2& center, float radius, unsigned segments, const Color4B& color) {
    if (radius <= 0 || !hasRoom(segments * 4)) return;
    addRing(circle(center, radius, segments), 0.5f, color);
}

void DrawNode::drawSolidCircle(const Vec2& center, float radius, unsigned segments, const Color4B& color) {
    if (radius > 0) drawPolygon(circle(center, radius, segments), color);
}

void DrawNode::drawPolygon(const std::vector<Vec2>& outline, const Color4B& fill, float borderWidth,
                           const Color4B& border) {
    const std::vector<Vec2> corners = tidied(outline);
    if (corners.size() < 3 || !hasRoom(corners.size() * 7)) return;
    lastIsRect = isStraightRect(corners, &lastRect);
    // A straight rectangle keeps sharp edges, other fills fade out over one unit.
    const bool soft = !lastIsRect && borderWidth <= 0;
    const std::vector<Vec2> out = soft ? outwards(corners) : std::vector<Vec2>(corners.size());
    const int first = static_cast<int>(vertices.size());
    for (size_t i = 0; i < corners.size(); ++i) addVertex(corners[i] - out[i] * kSoftEdge, fill);
    for (const auto& [a, b, c] : triangulate(corners)) addTriangle(first + a, first + b, first + c);
    if (soft) addSoftEdge(corners, fill);
    if (borderWidth > 0) addRing(corners, borderWidth / 2, border);
}

void DrawNode::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (indices.empty()) return;
    const Color3B tint = getDisplayedColor();
    const int opacity = getDisplayedOpacity();
    const std::vector<Vertex>* drawn = &vertices;
    std::vector<Vertex> tinted;
    if (opacity != 255 || tint != Color3B::WHITE) {
        tinted = vertices;
        for (Vertex& v : tinted)
            v.color = {static_cast<uint8_t>(v.color.r * tint.r / 255), static_cast<uint8_t>(v.color.g * tint.g / 255),
                       static_cast<uint8_t>(v.color.b * tint.b / 255), static_cast<uint8_t>(v.color.a * opacity / 255)};
        drawn = &tinted;
    }
    renderer->drawTriangles(Texture2D::white(), drawn->data(), static_cast<int>(drawn->size()), indices.data(),
                            static_cast<int>(indices.size()), transform, Renderer::shaderOf(this));
}

} // namespace engine
