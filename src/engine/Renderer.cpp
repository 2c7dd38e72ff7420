/*
 * Records drawing into lists of vertices, indices and commands and sends them to OpenGL ES in
 * batches. Between beginFrame() and endFrame(), or pushTarget() and popTarget(), corners are
 * mapped to the target's measure right away, and State::open() joins neighbours that need the same
 * settings into one command. Clips are kept per list and named by index. send() uploads what is
 * new, and run() changes only the settings that differ. Sent commands stay recorded, so
 * redrawFrame() can draw a frame again. Textures carry the number of the frame that last used
 * them, which tells when a change must wait for a flush.
 */
#include "engine/Renderer.h"

#include <GLES2/gl2.h>

#include "engine/Director.h"
#include "engine/EventDispatcher.h"
#include "engine/Log.h"
#include "engine/Node.h"

namespace engine {

// Grows with each new graphics context; while it is 0, send() does nothing.
unsigned Renderer::context = 0;
Renderer* Renderer::current = nullptr;

namespace {

// Indices have 16 bits, so a command reaches this many vertices from its first one.
constexpr size_t kVerticesPerIndexRange = 65536;
constexpr int kStencilBits = 8;

// A part of the target, in its own measure: -1 to 1 both ways.
struct Area {
    float left = -1, bottom = -1, right = 1, top = 1;

    // Areas that do not meet come out of cut() with their sides crossed: -1 to 0 cut with 0.5 to 1
    // gives left 0.5 and right 0, which counts as empty.
    bool isEmpty() const { return left >= right || bottom >= top; }
    Area cut(const Area& o) const {
        return {std::max(left, o.left), std::max(bottom, o.bottom), std::min(right, o.right), std::min(top, o.top)};
    }
};

// Where drawing shows. Each nested mask has a bit of the stencil to itself.
struct Clip {
    Area area;
    bool whole = true;    // the area is the whole target
    uint8_t tested = 0;   // the bits that count,
    uint8_t expected = 0; // and what they must be
    uint8_t written = 0;  // drawing a mask: the bit that it sets
};

struct Command {
    enum class Kind : uint8_t { TRIANGLES, CLEAR_STENCIL, CLEAR_COLOR };
    Kind kind = Kind::TRIANGLES;
    // For CLEAR_STENCIL: the bits to wipe.
    uint8_t stencilBits = 0;
    bool blended = true;
    // Index into the list's clips; 0 is the whole target.
    int clip = 0;
    // Not retained; forget() sets it to null when the texture goes.
    Texture2D* texture = nullptr;
    RefPtr<Shader> shader;
    // The shader's values when the command was recorded. open() compares the pointer to see
    // whether they have been replaced.
    std::shared_ptr<const void> uniforms;
    size_t firstVertex = 0, firstIndex = 0, indexCount = 0;
    Color4B color;
};

// Corners as drawQuad takes them. Pixels count by their middles, so a hair's breadth may be missing.
bool coversAll(const Vertex corners[4], const Area& bounds) {
    // On a target 1000 pixels wide, the missing 0.0001 is a twentieth of a pixel.
    constexpr float kEdge = 0.9999f;
    // The bounds of a turned quad reach further than the quad itself, so they prove nothing unless
    // its sides are straight.
    const bool isStraight = corners[0].x == corners[2].x && corners[1].x == corners[3].x &&
                            corners[0].y == corners[1].y && corners[2].y == corners[3].y;
    return isStraight && bounds.left <= -kEdge && bounds.bottom <= -kEdge && bounds.right >= kEdge &&
           bounds.top >= kEdge;
}

struct Viewport {
    unsigned buffer = 0;
    int x = 0, y = 0, width = 0, height = 0;
};

Color4B premultiplied(const Color4B& c, BlendMode blend) {
    // Adding 127 rounds to the nearest: channel 100 at alpha 2 gives 327 / 255 = 1, where plain
    // division would give 0.
    const auto by = [&](int channel) { return static_cast<uint8_t>((channel * c.a + 127) / 255); };
    // Light that covers nothing adds to what is there: no blending of its own is needed.
    const uint8_t cover = blend == BlendMode::ADDITIVE ? 0 : c.a;
    if (c.a == 255) return {c.r, c.g, c.b, cover};
    return {by(c.r), by(c.g), by(c.b), cover};
}

// Discarded pixels leave the stencil alone. The colour written does not matter, since useClip()
// turns colour off while a mask is drawn.
const char* const kMaskSource = R"(
uniform float u_threshold;
void main() {
    if (texture2D(u_texture, v_texCoord).a <= u_threshold) discard;
    gl_FragColor = vec4(1.0);
}
)";

} // namespace

// What is drawn into one target, in order.
struct Renderer::List {
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    std::vector<Command> commands;
    std::vector<Clip> clips;
    // How far the list has gone to the card. What lies before stays recorded for redrawFrame().
    size_t sentVertices = 0, sentIndices = 0, sentCommands = 0;

    // What popClip() needs to step back. `bit` is 0 when the level took no stencil bit; `written`
    // is the area that its mask may have marked.
    struct Level {
        int outerClip;
        uint8_t bit;
        Area written;
    };
    std::vector<Level> levels;
    int clip = 0;
    // Bits of the masks that are open now.
    uint8_t usedBits = 0;
    // A wipe of the whole stencil is recorded. send() also goes by it to decide whether a target
    // needs a stencil.
    bool stencilReady = false;

    Transform toTarget; // from the units of the drawing
    RefPtr<Texture2D> target;
    Viewport viewport;
    Size frameSize;

    // Empties the list but leaves target, transform and viewport to the caller. Clip 0 must exist
    // before anything is drawn.
    void begin() {
        vertices.clear();
        indices.clear();
        commands.clear();
        clips.assign(1, Clip());
        levels.clear();
        sentVertices = sentIndices = sentCommands = 0;
        clip = 0;
        usedBits = 0;
        stencilReady = false;
    }
    // Makes the whole recording count as unsent again.
    void rewind() { sentVertices = sentIndices = sentCommands = 0; }
    // What has not been sent yet need not be drawn.
    void dropUnsent() {
        vertices.resize(sentVertices);
        indices.resize(sentIndices);
        commands.resize(sentCommands);
        stencilReady = false; // it may have been cleared by one of them
    }
    // Gives an index and not a pointer, because the vector moves its elements as it grows.
    int addClip(const Clip& value) {
        clips.push_back(value);
        return static_cast<int>(clips.size()) - 1;
    }
};

struct Renderer::State {
    List screen;
    List former; // the frame before, for whoever wants its picture while this one is drawn
    bool inFrame = false;
    std::vector<std::unique_ptr<List>> targets;
    List* list = nullptr; // null between frames
    RefPtr<Shader> mask = Shader::create(kMaskSource);
    unsigned frame = 1;
    int drawCalls = 0;
    unsigned vertexBuffer = 0, indexBuffer = 0;
    // One framebuffer and one stencil serve all target textures in turn.
    unsigned targetBuffer = 0, targetStencil = 0;
    int stencilWidth = 0, stencilHeight = 0;

    List& open(Texture2D* texture, Shader* shader, int vertexCount, bool blended);
    void send(List& list);
    void run(const List& list, const Command& command, size_t vertexBase, size_t indexBase);
    void useClip(const List& list, const Clip& clip);
    unsigned bufferFor(Texture2D* target, bool withStencil);

    // What the card is set to, while commands are sent.
    const Shader* usedShader = nullptr;
    const Texture2D* usedTexture = nullptr;
    int usedClip = -1;
    // No real start has this value, so the first command sets its pointers.
    size_t usedVertex = ~size_t(0);
    bool blending = false;
};

Renderer::Renderer() : state(std::make_unique<State>()) {
    current = this;
    state->screen.begin();
    state->former.begin();
}

Renderer::~Renderer() {
    // Another renderer may have taken the place since.
    if (current == this) current = nullptr;
}

void Renderer::createContextObjects() {
    ++context;
    for (Texture2D* texture : Texture2D::all()) texture->forgetContext();
    glGenBuffers(1, &state->vertexBuffer);
    glGenBuffers(1, &state->indexBuffer);
    // Names from a former context mean nothing in this one, so they are forgotten and not deleted.
    // bufferFor() makes new ones when needed.
    state->targetBuffer = state->targetStencil = 0;
    state->stencilWidth = state->stencilHeight = 0;
    state->screen.begin();
    state->former.begin();
    // Compiled now, not when the first grey button or clipped list comes.
    for (Shader* shader : {Shader::normal(), Shader::grey(), state->mask.get()}) shader->isValid();
}

void Renderer::recoverLostContext() {
    createContextObjects();
    for (Texture2D* texture : Texture2D::all()) texture->upload();
    // Comes last, so that listeners find buffers and textures made again.
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("event_renderer_recreated");
}

// What was drawn into a target is read back from the card and handed to the texture as ordinary
// picture data.
void Renderer::saveTargets() {
    for (Texture2D* texture : Texture2D::all()) {
        if (!texture->target || !texture->glName) continue;
        const Image* image = texture->readImage();
        if (!image) continue;
        texture->updateWithData(image->getData().data(), texture->width, texture->height);
        texture->blank = false;
    }
}

void Renderer::beginFrame(const Size& designSize, const Size& frameSize) {
    State& s = *state;
    // From here on, the marks on textures count as those of an earlier frame.
    ++s.frame;
    s.drawCalls = 0;
    s.inFrame = true;
    // The last frame is kept whole, with its viewport, and the list before it is used again.
    std::swap(s.screen, s.former);
    s.screen.frameSize = frameSize;
    // The smaller scale lets the whole design area fit. A design of 1000 by 500 in a frame of 2000
    // by 1500 is scaled by 2, to 2000 by 1000, with borders of 250 below and above.
    pixelScale = std::min(frameSize.width / designSize.width, frameSize.height / designSize.height);
    s.screen.begin();
    // Maps 0 to the design size onto -1 to 1, with y upwards.
    s.screen.toTarget = {2 / designSize.width, 0, 0, 2 / designSize.height, -1, -1};
    Viewport& view = s.screen.viewport;
    view.width = static_cast<int>(std::lround(designSize.width * pixelScale));
    view.height = static_cast<int>(std::lround(designSize.height * pixelScale));
    view.x = (static_cast<int>(frameSize.width) - view.width) / 2;
    view.y = (static_cast<int>(frameSize.height) - view.height) / 2;
    s.list = &s.screen;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    // glClear obeys scissor and colour mask, so both are reset first; otherwise the borders might
    // keep old pixels.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::endFrame() {
    // Must come before the list is set to null, as flush() does nothing without one. It also
    // completes the count of draw calls.
    flush();
    drawCallsLastFrame = state->drawCalls;
    state->list = nullptr;
    state->inFrame = false;
}

// --- collecting -----------------------------------------------------------

// The command that the next triangles belong to, new where something differs.
Renderer::List& Renderer::State::open(Texture2D* texture, Shader* shader, int vertexCount, bool blended) {
    List& l = *list;
    const Clip& clip = l.clips[l.clip];
    // While a mask is drawn, its shader replaces whatever the caller asked for.
    if (clip.written)
        shader = mask;
    else if (!shader)
        shader = Shader::normal();
    // Tells beforeChange() and forget() that recorded commands may name this texture.
    texture->usedInFrame = frame;
    // Only a command that has not been sent can still grow.
    if (!l.commands.empty() && l.commands.size() > l.sentCommands) {
        const Command& last = l.commands.back();
        if (last.kind == Command::Kind::TRIANGLES && last.texture == texture && last.clip == l.clip &&
            last.shader == shader && last.uniforms == shader->uniforms && last.blended == blended &&
            l.vertices.size() + vertexCount - last.firstVertex <= kVerticesPerIndexRange)
            return l;
    }
    Command command;
    command.clip = l.clip;
    command.texture = texture;
    command.shader = shader;
    command.uniforms = shader->uniforms;
    command.blended = blended;
    command.firstIndex = l.indices.size();
    command.firstVertex = l.vertices.size();
    // Neighbours share their vertices' start, which saves the card a change.
    if (l.commands.size() > l.sentCommands) {
        const Command& last = l.commands.back();
        // Only possible while 16 bits reach the new vertices. After a command with 4 vertices from
        // 0, the next quad gets indices 4 to 7 and keeps start 0.
        if (l.vertices.size() + vertexCount - last.firstVertex <= kVerticesPerIndexRange)
            command.firstVertex = last.firstVertex;
    }
    l.commands.push_back(std::move(command));
    return l;
}

void Renderer::drawQuad(Texture2D* texture, const Vertex corners[4], const Transform& transform, Shader* shader,
                        BlendMode blend) {
    State& s = *state;
    // A blank picture shows nothing by itself, but a shader given by the caller may still draw
    // something with it.
    if (!s.list || !texture || (texture->blank && !shader)) return;
    // Mapping the corners here and not on the card lets nodes with different transforms share a
    // command.
    const Transform t = s.list->toTarget * transform;
    Vertex mapped[4];
    Area bounds{1e9f, 1e9f, -1e9f, -1e9f};
    for (int i = 0; i < 4; ++i) {
        const Vec2 p = t.apply({corners[i].x, corners[i].y});
        bounds = {std::min(bounds.left, p.x), std::min(bounds.bottom, p.y), std::max(bounds.right, p.x),
                  std::max(bounds.top, p.y)};
        mapped[i] = {p.x, p.y, corners[i].u, corners[i].v, premultiplied(corners[i].color, blend)};
    }
    const Clip& clip = s.list->clips[s.list->clip];
    // Wholly outside the clip, so nothing is recorded.
    if (bounds.cut(clip.area).isEmpty()) return;
    const bool seen = corners[0].color.a | corners[1].color.a | corners[2].color.a | corners[3].color.a;
    // Transparent quads still count in a mask, whose shader looks at the alpha of the texture and
    // not of the corners.
    if (!seen && !shader && !clip.written) return;
    // Backgrounds that cover much and let nothing through need not read what lies below.
    const bool solid = texture->opaque && !shader && blend == BlendMode::NORMAL && corners[0].color.a == 255 &&
                       corners[1].color.a == 255 && corners[2].color.a == 255 && corners[3].color.a == 255 &&
                       (bounds.right - bounds.left) * (bounds.top - bounds.bottom) > 0.5f;
    // A full screen hides what it was opened over.
    if (solid && s.list->levels.empty() && coversAll(mapped, bounds)) s.list->dropUnsent();
    // Follows any dropping, which shortens the lists that a new command takes its starts from.
    List& l = s.open(texture, shader, 4, !solid);
    Command& command = l.commands.back();
    // Indices count from the command's first vertex, not from the start of the list.
    const size_t first = l.vertices.size() - command.firstVertex;
    l.vertices.insert(l.vertices.end(), mapped, mapped + 4);
    const auto at = [&](int corner) { return static_cast<uint16_t>(first + corner); };
    // Two triangles that share the diagonal from lower right to upper left.
    const uint16_t indices[6] = {at(0), at(1), at(2), at(2), at(1), at(3)};
    l.indices.insert(l.indices.end(), indices, indices + 6);
    command.indexCount += 6;
}

void Renderer::drawTriangles(Texture2D* texture, const Vertex* vertices, int vertexCount, const uint16_t* indices,
                             int indexCount, const Transform& transform, Shader* shader, BlendMode blend) {
    State& s = *state;
    if (!s.list || !texture || vertexCount <= 0 || indexCount <= 0) return;
    const Transform t = s.list->toTarget * transform;
    // Blended in any case; unlike drawQuad(), nothing is tested for being opaque, hidden or
    // outside the clip.
    List& l = s.open(texture, shader, vertexCount, true);
    Command& command = l.commands.back();
    const size_t first = l.vertices.size() - command.firstVertex;
    for (int i = 0; i < vertexCount; ++i) {
        const Vec2 p = t.apply({vertices[i].x, vertices[i].y});
        l.vertices.push_back({p.x, p.y, vertices[i].u, vertices[i].v, premultiplied(vertices[i].color, blend)});
    }
    // The caller's indices count from 0 and are moved behind what the command holds: with 8
    // vertices there, index 2 becomes 10.
    for (int i = 0; i < indexCount; ++i) l.indices.push_back(static_cast<uint16_t>(first + indices[i]));
    command.indexCount += indexCount;
}

void Renderer::drawRect(const Rect& rect, const Color4B& color, const Transform& transform) {
    // All corners read the middle of the white picture, so colour alone decides, and rectangles go
    // the way of other quads.
    const Vertex corners[4] = {{rect.getMinX(), rect.getMinY(), 0.5f, 0.5f, color},
                               {rect.getMaxX(), rect.getMinY(), 0.5f, 0.5f, color},
                               {rect.getMinX(), rect.getMaxY(), 0.5f, 0.5f, color},
                               {rect.getMaxX(), rect.getMaxY(), 0.5f, 0.5f, color}};
    drawQuad(Texture2D::white(), corners, transform);
}

Shader* Renderer::shaderOf(const Node* node) {
    if (node->getShading() == Shading::GREY) return Shader::grey();
    // Null stands for the normal shader, which open() fills in. drawQuad() needs the null to know
    // that it may skip unseen quads.
    return node->getShading() == Shading::CUSTOM ? node->getShader() : nullptr;
}

// --- clipping -------------------------------------------------------------

void Renderer::pushClipRect(const Rect& rect, const Transform& transform) {
    State& s = *state;
    if (!s.list) return;
    List& l = *s.list;
    const Transform t = l.toTarget * transform;
    constexpr float kTurned = 1e-5f;
    // No turn or a quarter turn: the rectangle stays upright, and a scissor will do.
    const bool straight =
        (std::abs(t.b) < kTurned && std::abs(t.c) < kTurned) || (std::abs(t.a) < kTurned && std::abs(t.d) < kTurned);
    if (!straight) {
        // A slanted rectangle is drawn as a mask. pushClipMask() adds the level itself, so one
        // popClip() still matches.
        pushClipMask([&] { drawRect(rect, Color4B::WHITE, transform); }, 0, false);
        return;
    }
    // Flips and quarter turns swap the corners, hence min and max below.
    const Vec2 a = t.apply(rect.origin), b = t.apply({rect.getMaxX(), rect.getMaxY()});
    // A copy that keeps the stencil tests of the masks around it.
    Clip clip = l.clips[l.clip];
    clip.area = clip.area.cut({std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)});
    clip.whole = false;
    l.levels.push_back({l.clip, 0, {}});
    l.clip = l.addClip(clip);
}

void Renderer::pushClipMask(const std::function<void()>& mask, float alphaThreshold, bool inverted) {
    State& s = *state;
    if (!s.list) return;
    List& l = *s.list;
    // A copy, because adding clips may move the vector.
    const Clip outer = l.clips[l.clip];
    List::Level level{l.clip, 0, {}};
    for (int i = 0; i < kStencilBits && !level.bit; ++i)
        if (!(l.usedBits & (1 << i))) level.bit = static_cast<uint8_t>(1 << i);
    // With no bit left, the level is added all the same, so that popClip() calls stay paired. The
    // content is then clipped only by what lies outside.
    if (!level.bit) {
        log("Clipping masks nest more than %d deep", kStencilBits);
        l.levels.push_back(level);
        return;
    }
    // Wiped once, when the first mask needs it; popClip() later wipes each mask's own bit. The
    // command keeps clip 0, so no scissor narrows it.
    if (!l.stencilReady) {
        Command command;
        command.kind = Command::Kind::CLEAR_STENCIL;
        command.stencilBits = 255;
        l.commands.push_back(command);
        l.stencilReady = true;
    }
    // Taken before mask() runs, so that a mask opened inside it gets another bit.
    l.usedBits |= level.bit;
    // Keeps the outer tests, so the new mask marks only pixels that the outer ones let through.
    Clip drawing = outer;
    drawing.written = level.bit;
    l.clip = l.addClip(drawing);
    const size_t firstVertex = l.vertices.size();
    s.mask->setUniform("u_threshold", alphaThreshold);
    mask();
    // Starts with crossed sides, so the first vertex sets all four. Without vertices the area
    // stays empty.
    level.written = {1e9f, 1e9f, -1e9f, -1e9f};
    for (size_t i = firstVertex; i < l.vertices.size(); ++i) {
        const Vertex& v = l.vertices[i];
        level.written = {std::min(level.written.left, v.x), std::min(level.written.bottom, v.y),
                         std::max(level.written.right, v.x), std::max(level.written.top, v.y)};
    }
    // The scissor kept the mask from marking anything beyond the outer area.
    level.written = level.written.cut(outer.area);
    Clip content = outer;
    content.tested |= level.bit;
    // Inside outer bit 1, a mask with bit 2 makes content test bits 3 and expect 3. Inverted, it
    // expects 1, and the area stays the outer one because content shows around the mask.
    if (!inverted) {
        content.expected |= level.bit;
        content.area = level.written;
        content.whole = false;
    }
    l.levels.push_back(level);
    l.clip = l.addClip(content);
}

void Renderer::popClip() {
    State& s = *state;
    if (!s.list || s.list->levels.empty()) return;
    List& l = *s.list;
    const List::Level level = l.levels.back();
    l.levels.pop_back();
    if (level.bit) l.usedBits &= static_cast<uint8_t>(~level.bit);
    // Wipes this mask's bit where it may have been set, so that the next mask to get the bit finds
    // it zero. The bits of outer masks stay.
    if (level.bit && !level.written.isEmpty()) {
        Command command;
        command.kind = Command::Kind::CLEAR_STENCIL;
        command.stencilBits = level.bit;
        Clip clip;
        clip.area = level.written;
        clip.whole = false;
        command.clip = l.addClip(clip);
        l.commands.push_back(command);
    }
    l.clip = level.outerClip;
}

// --- targets --------------------------------------------------------------

void Renderer::pushTarget(Texture2D* target) {
    State& s = *state;
    // Commands that still read the old picture must go out before the texture is drawn over.
    beforeChange(target);
    // saveTargets() goes by this mark.
    target->target = true;
    // No longer known to be opaque until clear() says so, and no longer blank, or drawQuad() would
    // skip it.
    target->opaque = target->blank = false;
    auto list = std::make_unique<List>();
    list->begin();
    list->target = target;
    const float width = static_cast<float>(target->width), height = static_cast<float>(target->height);
    // Row 0 of a picture is its top.
    list->toTarget = {2 / width, 0, 0, -2 / height, -1, 1};
    list->viewport = {0, 0, 0, target->width, target->height};
    // The list sits behind a unique_ptr, so the pointer in s.list holds while the vector grows.
    s.targets.push_back(std::move(list));
    s.list = s.targets.back().get();
}

void Renderer::popTarget() {
    State& s = *state;
    if (s.targets.empty()) return;
    // Sent before the outer list goes on, so that drawing recorded there can read the finished
    // texture.
    s.send(*s.list);
    s.targets.pop_back();
    // Back to the next outer target, else to the screen, or to nothing between frames.
    s.list = !s.targets.empty() ? s.targets.back().get() : s.inFrame ? &s.screen : nullptr;
}

void Renderer::clear(const Color4B& color) {
    if (!state->list) return;
    // Whatever is blended with an opaque colour stays opaque.
    if (Texture2D* target = state->list->target; target && state->list->levels.empty()) target->opaque = color.a == 255;
    Command command;
    command.kind = Command::Kind::CLEAR_COLOR;
    command.color = premultiplied(color, BlendMode::NORMAL);
    // Recorded under the present clip, whose area limits the clearing.
    command.clip = state->list->clip;
    state->list->commands.push_back(command);
}

void Renderer::redrawFrame(Texture2D* target, bool borders) {
    State& s = *state;
    // During a frame the screen's list is unfinished, so the frame before is drawn; between frames
    // the screen's list is complete.
    List& l = s.inFrame ? s.former : s.screen;
    const Viewport shown = l.viewport;
    pushTarget(target);
    clear(Color4B::BLACK);
    popTarget();
    Viewport& view = l.viewport;
    view = {0, 0, 0, target->width, target->height};
    if (borders && l.frameSize.width > 0) {
        // Scales the screen's viewport to the target: an x of 100 in a frame 1000 wide becomes 50
        // in a target 500 wide.
        const float x = target->width / l.frameSize.width, y = target->height / l.frameSize.height;
        view = {0, static_cast<int>(std::lround(shown.x * x)), static_cast<int>(std::lround(shown.y * y)),
                static_cast<int>(std::lround(shown.width * x)), static_cast<int>(std::lround(shown.height * y))};
    }
    // The screen has y upwards, a texture has its top row first. Negating y swaps bottom and top
    // of the clips as well. A second call undoes the first.
    const auto turnOver = [&] {
        for (Vertex& v : l.vertices) v.y = -v.y;
        for (Clip& clip : l.clips) clip.area = {clip.area.left, -clip.area.top, clip.area.right, -clip.area.bottom};
    };
    turnOver();
    l.target = target;
    // The list has been sent before, so it must count as unsent, or send() would skip it.
    l.rewind();
    s.send(l);
    l.target = nullptr;
    // Also puts back the framebuffer name that send() replaced.
    l.viewport = shown;
    turnOver();
}

void Renderer::beforeChange(const Texture2D* texture) {
    // Unsent commands of this frame must still draw the old picture.
    if (texture->usedInFrame == state->frame) flush();
}

// The recorded frames must not name a texture that is gone.
void Renderer::forget(const Texture2D* texture) {
    // In frame 10, a texture last used in 8 is in neither recorded frame; one used in 9 may be in
    // the former.
    if (texture->usedInFrame + 1 < state->frame) return;
    beforeChange(texture);
    const auto drop = [texture](List& list) {
        for (Command& command : list.commands)
            if (command.texture == texture) command.texture = nullptr;
    };
    drop(state->screen);
    drop(state->former);
    for (const auto& list : state->targets) drop(*list);
}

// --- sending --------------------------------------------------------------

void Renderer::flush() {
    // The lists stay open afterwards, and later drawing goes on behind what has been sent.
    if (!state->list) return;
    state->send(state->screen);
    for (const auto& list : state->targets) state->send(*list);
}

unsigned Renderer::State::bufferFor(Texture2D* target, bool withStencil) {
    target->bind();
    // The swap gives the memory back, which clear() would keep.
    std::vector<uint8_t>().swap(target->kept); // older than what is drawn now
    if (!targetBuffer) glGenFramebuffers(1, &targetBuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, targetBuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->glName, 0);
    // Made again only for another size, since OpenGL ES 2 wants all attachments equally large.
    if (withStencil && (stencilWidth != target->width || stencilHeight != target->height)) {
        if (!targetStencil) glGenRenderbuffers(1, &targetStencil);
        glBindRenderbuffer(GL_RENDERBUFFER, targetStencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, target->width, target->height);
        stencilWidth = target->width;
        stencilHeight = target->height;
    }
    // Name 0 detaches the stencil, which may still have the size of an earlier target.
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, withStencil ? targetStencil : 0);
    return targetBuffer;
}

void Renderer::State::send(List& l) {
    // Without a context the commands simply stay unsent.
    if (!context || l.sentCommands == l.commands.size()) return;
    if (l.target) l.viewport.buffer = bufferFor(l.target, l.stencilReady);
    glBindFramebuffer(GL_FRAMEBUFFER, l.viewport.buffer);
    glViewport(l.viewport.x, l.viewport.y, l.viewport.width, l.viewport.height);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Colours come multiplied by their alpha. A source alpha of 0 leaves the target in full and
    // adds to it, which is how additive light works.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glActiveTexture(GL_TEXTURE0);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    // Only the new vertices are uploaded, so run() subtracts the sent count from each start. That
    // cannot go below zero, because commands share a start only with unsent ones.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>((l.vertices.size() - l.sentVertices) * sizeof(Vertex)),
                 l.vertices.data() + l.sentVertices, GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER,
                 static_cast<GLsizeiptr>((l.indices.size() - l.sentIndices) * sizeof(uint16_t)),
                 l.indices.data() + l.sentIndices, GL_STREAM_DRAW);
    for (unsigned i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    // Forgets what was set last time, as other code may have changed it. `blending` matches the
    // glEnable above.
    usedShader = nullptr;
    usedTexture = nullptr;
    usedClip = -1;
    usedVertex = ~size_t(0);
    blending = true;
    for (size_t i = l.sentCommands; i < l.commands.size(); ++i) run(l, l.commands[i], l.sentVertices, l.sentIndices);
    l.sentCommands = l.commands.size();
    l.sentVertices = l.vertices.size();
    l.sentIndices = l.indices.size();
    // Leaves no clip behind that would limit a later glClear.
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilMask(255);
}

void Renderer::State::useClip(const List& l, const Clip& clip) {
    if (clip.whole) {
        glDisable(GL_SCISSOR_TEST);
    } else {
        // The pixels whose middle lies inside, as for a drawn rectangle.
        const auto edge = [](float at, int start, int length) {
            // With length 100, an edge at 0.01 lies at 50.5, the middle of pixel 50, and gives 50.
            // The extra 0.001 keeps a small rounding error from making it 51.
            return start + static_cast<int>(std::ceil((std::clamp(at, -1.0f, 1.0f) + 1) / 2 * length - 0.501f));
        };
        const int left = edge(clip.area.left, l.viewport.x, l.viewport.width);
        const int bottom = edge(clip.area.bottom, l.viewport.y, l.viewport.height);
        const int right = edge(clip.area.right, l.viewport.x, l.viewport.width);
        const int top = edge(clip.area.top, l.viewport.y, l.viewport.height);
        glEnable(GL_SCISSOR_TEST);
        // glScissor refuses negative sizes, which an area with crossed sides would give.
        glScissor(left, bottom, std::max(right - left, 0), std::max(top - bottom, 0));
    }
    // Masks go to the stencil only.
    const GLboolean coloured = clip.written ? GL_FALSE : GL_TRUE;
    glColorMask(coloured, coloured, coloured, coloured);
    if (!clip.tested && !clip.written) {
        glDisable(GL_STENCIL_TEST);
        return;
    }
    glEnable(GL_STENCIL_TEST);
    // Inside outer bit 1, a mask with bit 2 compares only bit 1 of reference 3. Where that passes,
    // 3 is written, but this line lets only bit 2 through.
    glStencilMask(clip.written);
    glStencilFunc(GL_EQUAL, clip.expected | clip.written, clip.tested);
    glStencilOp(GL_KEEP, GL_KEEP, clip.written ? GL_REPLACE : GL_KEEP);
}

void Renderer::State::run(const List& l, const Command& command, size_t vertexBase, size_t indexBase) {
    if (command.kind == Command::Kind::TRIANGLES && !command.texture) return;
    if (usedClip != command.clip) {
        usedClip = command.clip;
        useClip(l, l.clips[command.clip]);
    }
    if (command.kind == Command::Kind::CLEAR_STENCIL) {
        glStencilMask(command.stencilBits);
        glClearStencil(0);
        glClear(GL_STENCIL_BUFFER_BIT);
        // The stencil mask was changed here, so the next command must set its clip again, even the
        // same one.
        usedClip = -1;
        return;
    }
    if (command.kind == Command::Kind::CLEAR_COLOR) {
        const Color4B& c = command.color;
        // The colour was multiplied by its alpha when recorded. Clearing obeys scissor and colour
        // mask, but neither blending nor the stencil test.
        glClearColor(c.r / 255.0f, c.g / 255.0f, c.b / 255.0f, c.a / 255.0f);
        glClear(GL_COLOR_BUFFER_BIT);
        return;
    }
    // A shader that does not compile is replaced by the normal one.
    Shader* shader = command.shader->isValid() ? command.shader.get() : Shader::normal();
    if (!shader->isValid()) return;
    if (usedShader != shader) {
        usedShader = shader;
        glUseProgram(shader->program);
    }
    // Done for each command, since the values may differ while the shader stays.
    shader->apply(std::static_pointer_cast<const Shader::Uniforms>(command.uniforms));
    if (usedTexture != command.texture) {
        usedTexture = command.texture;
        command.texture->bind();
    }
    if (blending != command.blended) {
        blending = command.blended;
        if (blending)
            glEnable(GL_BLEND);
        else
            glDisable(GL_BLEND);
    }
    if (usedVertex != command.firstVertex) {
        usedVertex = command.firstVertex;
        // In bytes from the start of the upload. Indices count from here, so commands with the
        // same start need no new pointers.
        const size_t start = (command.firstVertex - vertexBase) * sizeof(Vertex);
        const auto member = [start](size_t offset) { return reinterpret_cast<const void*>(start + offset); };
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), member(0));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), member(offsetof(Vertex, u)));
        // Normalized: 0 to 255 reaches the shader as 0 to 1.
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), member(offsetof(Vertex, color)));
    }
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(command.indexCount), GL_UNSIGNED_SHORT,
                   reinterpret_cast<const void*>((command.firstIndex - indexBase) * sizeof(uint16_t)));
    ++drawCalls;
}

} // namespace engine
