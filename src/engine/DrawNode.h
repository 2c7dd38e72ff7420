// Shapes.
#pragma once

#include <vector>

#include "engine/Node.h"
#include "engine/Renderer.h"

namespace engine {

// Shapes drawn by code, anti-aliased at their edges.
class DrawNode : public Node {
public:
    static DrawNode* create();
    void clear();
    void drawDot(const Vec2& center, float radius, const Color4B& color);
    void drawSegment(const Vec2& from, const Vec2& to, float halfWidth, const Color4B& color);
    void drawLine(const Vec2& from, const Vec2& to, const Color4B& color);
    void drawRect(const Vec2& lowerLeft, const Vec2& upperRight, const Color4B& color);
    void drawSolidRect(const Vec2& lowerLeft, const Vec2& upperRight, const Color4B& color);
    void drawCircle(const Vec2& center, float radius, unsigned segments, const Color4B& color);
    void drawSolidCircle(const Vec2& center, float radius, unsigned segments, const Color4B& color);
    // Any simple outline, convex or not; a border of 0 is none.
    void drawPolygon(const std::vector<Vec2>& corners, const Color4B& fill, float borderWidth = 0,
                     const Color4B& border = {});
    // True when all that was drawn is one rectangle.
    bool isOneRect(Rect* rect) const;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    int addVertex(const Vec2& point, const Color4B& color);
    void addTriangle(int a, int b, int c);
    // Room for so many more vertices under 16-bit indices.
    bool hasRoom(size_t count);
    void addRing(const std::vector<Vec2>& corners, float halfWidth, const Color4B& color);
    void addSoftEdge(const std::vector<Vec2>& corners, const Color4B& color);

    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    int shapes = 0;
    Rect lastRect;
    bool lastIsRect = false;
};

} // namespace engine
