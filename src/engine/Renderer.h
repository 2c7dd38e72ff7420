// Drawing with OpenGL ES 2: textures, shaders, batches.
#pragma once

#include <functional>
#include <memory>

#include "engine/Shader.h"
#include "engine/Texture2D.h"
#include "engine/Types.h"

namespace engine {

class Node;
enum class Shading;

struct Vertex {
    float x, y;
    float u, v;
    Color4B color; // straight alpha; the renderer premultiplies
};

enum class BlendMode { NORMAL, ADDITIVE };

// Collects triangles and sends them in as few calls as the order allows. Points
// given with a transform are mapped on the way in.
class Renderer {
public:
    Renderer();
    ~Renderer();
    void createContextObjects();
    // Textures and shaders anew, then the event "event_renderer_recreated".
    void recoverLostContext();

    void beginFrame(const Size& designSize, const Size& frameSize);
    void endFrame();

    // Corners: lower left, lower right, upper left, upper right.
    void drawQuad(Texture2D* texture, const Vertex corners[4], const Transform& transform, Shader* shader = nullptr,
                  BlendMode blend = BlendMode::NORMAL);
    void drawTriangles(Texture2D* texture, const Vertex* vertices, int vertexCount, const uint16_t* indices,
                       int indexCount, const Transform& transform, Shader* shader = nullptr,
                       BlendMode blend = BlendMode::NORMAL);
    void drawRect(const Rect& rect, const Color4B& color, const Transform& transform);
    // The shader that a node's shading asks for; null for the normal one.
    static Shader* shaderOf(const Node* node);

    // Clipping nests. A rectangle that lies straight on the screen is cut with the
    // scissors, anything else with the stencil.
    void pushClipRect(const Rect& rect, const Transform& transform);
    // `mask` draws the shape; its pixels count where their alpha is above the threshold.
    void pushClipMask(const std::function<void()>& mask, float alphaThreshold, bool inverted);
    void popClip();

    // Into a texture instead of the screen, y upwards.
    void pushTarget(Texture2D* target);
    void popTarget();
    void clear(const Color4B& color);

    void flush();
    int getDrawCalls() const { return drawCallsLastFrame; }
    // Design units to pixels of the frame.
    float getPixelScale() const { return pixelScale; }

private:
    struct State;
    std::unique_ptr<State> state;
    int drawCallsLastFrame = 0;
    float pixelScale = 1;
};

} // namespace engine
