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
// given with a transform are mapped on the way in. What was drawn last stays
// recorded until the next frame begins, so that it can be had as a picture.
class Renderer {
public:
    Renderer();
    ~Renderer();
    // For a new window or after a lost context; everything else follows by itself.
    void createContextObjects();
    // Textures and shaders anew, then the event "event_renderer_recreated".
    void recoverLostContext();
    // Fetches what exists on the card alone; to be called before the background,
    // where a phone may take the context away.
    void saveTargets();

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
    // `mask` draws the shape; its pixels count where their picture's alpha is above
    // the threshold, whatever colour and opacity they are drawn with.
    void pushClipMask(const std::function<void()>& mask, float alphaThreshold, bool inverted);
    void popClip();

    // Into a texture instead of the screen, one unit a pixel, y upwards. Also works
    // between frames.
    void pushTarget(Texture2D* target);
    void popTarget();
    void clear(const Color4B& color);

    void flush();
    // The last finished frame once more, stretched over a texture; with its borders
    // or without.
    void redrawFrame(Texture2D* target, bool borders);
    int getDrawCalls() const { return drawCallsLastFrame; }
    // Design units to pixels of the frame.
    float getPixelScale() const { return pixelScale; }

private:
    friend class Texture2D;
    friend class Shader;
    struct State;
    struct List;
    // Counts the contexts; 0 before the first one.
    static unsigned context;
    static Renderer* current;
    // Draws that still wait for this texture's old pixels go first.
    void beforeChange(const Texture2D* texture);
    void forget(const Texture2D* texture);

    std::unique_ptr<State> state;
    int drawCallsLastFrame = 0;
    float pixelScale = 1;
};

} // namespace engine
