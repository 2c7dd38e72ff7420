/*
 * Turns text that has been laid out into coloured, textured triangles and hands them to the
 * renderer. A draw chooses the pixel scale of the glyphs, brings the pens up to date, lists the
 * passes from back to front and then paints batches of quads, one batch for each pass and texture.
 * The batches live in the typeset from frame to frame and are built again when its drawn flag is
 * cleared or an atlas page has changed its epoch. Letters that have a node of their own are left
 * out of these batches and go through the same building and painting one by one.
 */
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Typeset.h"

namespace engine {

namespace {

// Larger letters are drawn at this size and stretched.
const float kLargestPixels = 256;
// Four vertices a letter make 64000, which a 16-bit index can still reach; the limit would be
// 16384 letters.
const size_t kLettersAtOnce = 16000;

// Made once and used for every draw, since each slice of vertices counts from 0 again.
const std::vector<uint16_t>& quadIndices() {
    static const std::vector<uint16_t> indices = [] {
        std::vector<uint16_t> made;
        made.reserve(kLettersAtOnce * 6);
        for (size_t first = 0; first < kLettersAtOnce * 4; first += 4) {
            // The corners come as addQuad() stores them: lower left, lower right, upper left,
            // upper right. The second letter gets 4 5 6 and 6 5 7.
            for (const int corner : {0, 1, 2, 2, 1, 3})
                made.push_back(static_cast<uint16_t>(first + static_cast<size_t>(corner)));
        }
        return made;
    }();
    return indices;
}

// 255 counts as one and fractions are cut: a channel of 200 under a tint of 128 becomes 100.
Color4B tinted(const Color4B& color, const Color3B& tint, uint8_t opacity) {
    return {static_cast<uint8_t>(color.r * tint.r / 255), static_cast<uint8_t>(color.g * tint.g / 255),
            static_cast<uint8_t>(color.b * tint.b / 255), static_cast<uint8_t>(color.a * opacity / 255)};
}

// The tolerance is 0.3 percent of b, so with b at 0 nothing but 0 is near.
bool isNear(float a, float b) { return std::abs(a - b) <= 0.003f * std::abs(b); }

// Letters are sharp only where their pixels are the screen's.
Transform snapped(const Transform& transform, float pixelScale, float letterScale) {
    // Turned, skewed, mirrored or stretched letters keep their place, as rounding would gain
    // nothing there and make a movement jerk. Otherwise the origin goes to a whole pixel: at 2
    // pixels a point, 10.3 becomes 20.6, then 21, then 10.5.
    const bool upright = transform.b == 0 && transform.c == 0 && isNear(transform.a, transform.d);
    if (!upright || !isNear(transform.a * pixelScale, letterScale)) return transform;
    Transform moved = transform;
    moved.tx = std::round(transform.tx * pixelScale) / pixelScale;
    moved.ty = std::round(transform.ty * pixelScale) / pixelScale;
    return moved;
}

} // namespace

// --- triangles --------------------------------------------------------------

void Label::Typeset::addQuad(Batches& into, size_t pass, Texture2D* texture, const std::shared_ptr<GlyphPage>& page,
                             const Rect& place, const Rect& pixels) {
    // The passes come one after the other, so the batch is among the last ones.
    auto batch = std::find_if(into.rbegin(), into.rend(),
                              [&](const Batch& b) { return b.pass != pass || b.texture == texture; });
    // The search from the end stops at the first batch of another pass or at this pass's batch
    // with the same texture. Ending at another pass, or at nothing, means that this texture is new
    // to the pass.
    if (batch == into.rend() || batch->pass != pass) {
        // The epoch is kept beside the page so that touchPages() can tell later whether the quads
        // still fit it. Bitmap fonts have no page and store 0.
        into.push_back({pass, texture, page, page ? page->epoch : 0, {}, {}});
        batch = into.rbegin();
    }
    const float wide = static_cast<float>(texture->getPixelsWide()),
                high = static_cast<float>(texture->getPixelsHigh());
    // Picture rows count downwards while the label's y goes up, so the smallest pixel row belongs
    // to the upper corners. Pixels 64 to 96 of a texture 256 wide become 0.25 to 0.375.
    const float left = pixels.getMinX() / wide, right = pixels.getMaxX() / wide;
    const float top = pixels.getMinY() / high, bottom = pixels.getMaxY() / high;
    // All vertices of a batch carry the batch's colour; paint() compares just that one colour to
    // know whether they need another.
    const Color4B color = batch->color;
    batch->vertices.insert(batch->vertices.end(), {{place.getMinX(), place.getMinY(), left, bottom, color},
                                                   {place.getMaxX(), place.getMinY(), right, bottom, color},
                                                   {place.getMinX(), place.getMaxY(), left, top, color},
                                                   {place.getMaxX(), place.getMaxY(), right, top, color}});
}

void Label::Typeset::addLetter(Batches& into, size_t pass, const Pass& look, GlyphAtlas::Glyphs* glyphs,
                               char32_t character, const Vec2& pen) const {
    if (bitmap) {
        const BitmapFont::Letter* letter = bitmap->find(character);
        // A character that the font lacks, or one without width, adds no quad; its advance is
        // counted elsewhere.
        if (!letter || letter->rect.size.width <= 0) return;
        const Vec2 corner(pen.x + letter->left, pen.y - letter->top - letter->rect.size.height);
        addQuad(into, pass, bitmap->getTexture(letter->page), nullptr, {corner + look.offset, letter->rect.size},
                letter->rect);
        return;
    }
    const Glyph& glyph = GlyphAtlas::getInstance().get(*glyphs, *face, look.look, character);
    if (!glyph.page) return;
    const auto width = static_cast<float>(glyph.width), height = static_cast<float>(glyph.height);
    // Pen and offset are rounded separately, so a shadow lies the same whole number of pixels from
    // every letter. At scale 2, a pen at 10.3 gives 21, an offset of 2 gives 4 and a glyph's left
    // of 1 makes 26, which is 13 points.
    const float x = std::round(pen.x * scale) + std::round(look.offset.x * scale) + static_cast<float>(glyph.left);
    const float y =
        std::round(pen.y * scale) + std::round(look.offset.y * scale) + static_cast<float>(glyph.top) - height;
    const Rect pixels(static_cast<float>(glyph.x), static_cast<float>(glyph.y), width, height);
    addQuad(into, pass, glyph.page->texture, glyph.page, Rect(x / scale, y / scale, width / scale, height / scale),
            pixels);
}

// A face gives advances for size 1, a bitmap font in its own units, whatever the font size.
// Kerning is counted with the first letter of a pair, so the last character has none. Letter
// spacing is not in the result.
float Label::Typeset::advanceOf(size_t index, float fontSize) const {
    const char32_t character = characters[index];
    if (!bitmap) return face->advance(character) * fontSize;
    const BitmapFont::Letter* letter = bitmap->find(character);
    if (!letter) return 0;
    return letter->advance + (index + 1 < characters.size() ? bitmap->kerning(character, characters[index + 1]) : 0);
}

// Covers the characters from first up to but not including end. The passes are the outer loop, so
// the whole shadow lies under the whole text and no letter's outline covers its neighbour's face.
// The origin is subtracted from each pen: zero for a whole label, the square's corner for a single
// letter.
Label::Typeset::Batches Label::Typeset::build(const std::vector<Pass>& passes, int first, int end, const Vec2& origin,
                                              const std::map<int, RefPtr<Sprite>>& without) const {
    Batches made;
    for (size_t pass = 0; pass < passes.size(); ++pass) {
        GlyphAtlas::Glyphs* glyphs = bitmap ? nullptr : &GlyphAtlas::getInstance().glyphsOf(face, passes[pass].look);
        for (int i = first; i < end; ++i) {
            const char32_t character = characters[static_cast<size_t>(i)];
            if (character == U'\n' || (!without.empty() && without.count(i))) continue;
            addLetter(made, pass, passes[pass], glyphs, character, pens[static_cast<size_t>(i)] - origin);
        }
    }
    return made;
}

// Batches name their pass by index, so the list given here must have the order it had when they
// were built. Colours are applied only now, which lets a label fade or change its tint without new
// quads.
void Label::Typeset::paint(Batches& batches, const std::vector<Pass>& passes, const Node& look, Renderer* renderer,
                           const Transform& transform, Shader* shader) {
    const Color3B tint = look.getDisplayedColor();
    const uint8_t opacity = look.getDisplayedOpacity();
    for (Batch& batch : batches) {
        const Color4B color = tinted(passes[batch.pass].color, tint, opacity);
        if (!(color == batch.color)) {
            for (Vertex& vertex : batch.vertices) vertex.color = color;
            batch.color = color;
        }
        // 20000 letters have 80000 vertices and go out as 64000 with 96000 indices, then 16000
        // with 24000.
        for (size_t first = 0; first < batch.vertices.size(); first += kLettersAtOnce * 4) {
            const size_t count = std::min(batch.vertices.size() - first, kLettersAtOnce * 4);
            renderer->drawTriangles(batch.texture, &batch.vertices[first], static_cast<int>(count),
                                    quadIndices().data(), static_cast<int>(count / 4 * 6), transform, shader);
        }
    }
}

// False as soon as one page has another epoch than at building time, for then the texture
// coordinates may point at other glyphs. Pages that still fit are marked as used in this frame.
bool Label::Typeset::touchPages() const {
    const unsigned frame = Director::getInstance()->getTotalFrames();
    for (const Batch& batch : batches) {
        if (!batch.page) continue;
        if (batch.page->epoch != batch.epoch) return false;
        batch.page->lastFrame = frame;
    }
    return true;
}

// --- the label --------------------------------------------------------------

std::vector<Label::Pass> Label::passes() const {
    // Glyphs are asked for in pixels, so the scale must have been chosen before. The order is back
    // to front: shadow of the outline, shadow of the letters, outline, letters. A shadow without
    // alpha or an outline without width adds no pass, and bitmap fonts get no outline.
    const float scale = typeset->scale;
    const GlyphLook letters{fontSize * scale, 0, bold, italic};
    GlyphLook around = letters;
    around.outline = typeset->bitmap ? 0 : outlineWidth * scale;
    std::vector<Pass> passes;
    if (shadowColor.a > 0 && around.outline > 0) passes.push_back({around, shadowColor, shadowOffset});
    if (shadowColor.a > 0) passes.push_back({letters, shadowColor, shadowOffset});
    if (around.outline > 0) passes.push_back({around, outlineColor, {}});
    passes.push_back({letters, textColor, {}});
    return passes;
}

// A label that grows or shrinks is stretched meanwhile, and drawn anew where it stays.
void Label::chooseScale(float wanted) {
    Typeset& t = *typeset;
    // At font size 40 the scale stops at 6.4; the renderer stretches the rest.
    wanted = std::min(wanted, kLargestPixels / std::max(fontSize, 1.0f));
    // Compared before the wish is overwritten: two draws in a row must want the same scale. A
    // label growing from 1 to 2 keeps its glyphs of scale 1 on the way and takes those of scale 2
    // on the second draw at 2. The very first scale is taken at once.
    const bool settled = isNear(wanted, t.wantedScale);
    t.wantedScale = wanted;
    if (wanted <= 0 || isNear(wanted, t.scale) || (t.scale > 0 && !settled)) return;
    t.scale = wanted;
    t.drawn = false;
}

void Label::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (text.empty() || getDisplayedOpacity() == 0) return;
    Typeset& t = *typeset;
    // The root of the determinant is the mean stretch: turning leaves it at 1, and twice the width
    // with half the height gives 1 too.
    const float stretched = std::sqrt(std::abs(transform.a * transform.d - transform.b * transform.c));
    chooseScale(renderer->getPixelScale() * stretched);
    // Still 0 if the label has been flat since its first draw; the code below divides by it.
    if (t.scale <= 0) return;
    computePens();
    const std::vector<Pass> looks = passes();
    // Letters with nodes are passed as those to skip, since they draw themselves.
    if (!t.drawn || !t.touchPages()) t.batches = t.build(looks, 0, getStringLength(), {}, letters);
    t.drawn = true;
    const Transform place = t.bitmap ? transform : snapped(transform, renderer->getPixelScale(), t.scale);
    Typeset::paint(t.batches, looks, *this, renderer, place, Renderer::shaderOf(this));
    if (underlined) drawUnderlines(renderer, place);
}

void Label::drawUnderlines(Renderer* renderer, const Transform& transform) const {
    const Typeset& t = *typeset;
    const Color4B color = tinted(textColor, getDisplayedColor(), getDisplayedOpacity());
    // An eighteenth of the font size in whole pixels, at least one: size 20 at scale 2 gives 2
    // pixels, or 1 point.
    const float thickness = std::max(std::round(fontSize * t.scale / 18), 1.0f) / t.scale;
    for (const TextLine& line : t.lines) {
        // An empty line has no first letter whose pen could be used.
        if (line.end <= line.first) continue;
        const Vec2 pen = t.pens[static_cast<size_t>(line.first)];
        const float y = std::round((pen.y - fontSize * 0.15f) * t.scale) / t.scale;
        // The line's width ends with the spacing after its last letter, which stays without a
        // stroke.
        renderer->drawRect(Rect(pen.x, y - thickness, line.width - letterSpacing, thickness), color, transform);
    }
}

// --- letters as nodes -------------------------------------------------------

// Stands where its letter stands and draws it in the label's look.
class Label::Letter : public Sprite {
public:
    Letter(Label* label, int index) : label(label), index(index) {}
    // The sprite's own drawing is replaced, so a texture set on this node does not show.
    void draw(Renderer* renderer, const Transform& transform, uint32_t) override {
        label->drawLetter(index, *this, renderer, transform);
    }

private:
    // Not owned; the node can be drawn only while its label lives.
    Label* label;
    int index;
};

Rect Label::getLetterRect(int index) {
    if (index < 0 || index >= getStringLength()) return {};
    // squareOf() reads pens and advances as they are, so they must be current first.
    computePens();
    return squareOf(index);
}

Sprite* Label::getLetter(int index) {
    if (index < 0 || index >= getStringLength()) return nullptr;
    // A second call for the same index gives the same node, with whatever has been done to it.
    if (const auto known = letters.find(index); known != letters.end()) return known->second;
    auto* letter = new Letter(this, index);
    letter->autorelease();
    letter->init();
    addOwnChild(letter, 0);
    letters[index] = letter;
    computePens();
    fitLetter(index, letter);
    // The kept batches still contain this letter, which would otherwise appear twice.
    typeset->drawn = false;
    return letter;
}

// The letter's square, from its pen on.
Rect Label::squareOf(int index) const {
    const Typeset& t = *typeset;
    const Vec2 pen = t.pens[static_cast<size_t>(index)];
    // The advance includes the letter spacing, which is no part of the square: 14 with a spacing
    // of 4 leaves 10.
    const float width = std::max(t.advances[static_cast<size_t>(index)] - letterSpacing, 0.0f);
    // In a bitmap font the pen stands at the top of the line and the square hangs from it;
    // otherwise the square is one font size high around a middle measured up from the pen.
    if (t.bitmap) return {pen.x, pen.y - getOwnLineHeight(), width, getOwnLineHeight()};
    return {pen.x, pen.y + fontSize * (kSquareMiddle - 0.5f), width, fontSize};
}

void Label::fitLetter(int index, Node* letter) const {
    const Rect square = squareOf(index);
    letter->setContentSize(square.size);
    letter->setPosition(square.getMidX(), square.getMidY());
}

// Built for this one draw and not kept, so no page needs checking. Tint and opacity come from the
// letter's node, scale, passes and shader from the label.
void Label::drawLetter(int index, const Node& letter, Renderer* renderer, const Transform& transform) const {
    if (letter.getDisplayedOpacity() == 0 || typeset->scale <= 0) return;
    const std::vector<Pass> looks = passes();
    Typeset::Batches batches = typeset->build(looks, index, index + 1, squareOf(index).origin, {});
    Typeset::paint(batches, looks, letter, renderer, snapped(transform, renderer->getPixelScale(), typeset->scale),
                   Renderer::shaderOf(this));
}

} // namespace engine
