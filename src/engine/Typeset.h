// A label's text, cut into lines and made of triangles.
#pragma once

#include "engine/BitmapFont.h"
#include "engine/GlyphAtlas.h"
#include "engine/Label.h"
#include "engine/TextWrap.h"

namespace engine {

// The middle of a Chinese letter's square above the base line, in font sizes.
inline constexpr float kSquareMiddle = 0.38f;

// All letters once, in one look and colour: the shadow, the outline or the text.
struct Label::Pass {
    GlyphLook look; // in design units until it is drawn
    Color4B color;
    Vec2 offset;
};

// What a label knows of its text. The measures are always right; places and
// triangles are made when the label is drawn.
struct Label::Typeset {
    // Letters that lie in one texture.
    struct Batch {
        size_t pass = 0;
        Texture2D* texture = nullptr;
        std::shared_ptr<GlyphPage> page; // null: a bitmap font's
        unsigned epoch = 0;
        std::vector<Vertex> vertices; // four a letter
        Color4B color;
    };

    std::u32string characters;
    std::shared_ptr<FontFace> face;
    std::shared_ptr<BitmapFont> bitmap;
    std::vector<float> advances;
    std::vector<TextLine> lines;

    bool placed = false;
    std::vector<Vec2> pens; // where each letter begins, on its base line
    bool drawn = false;
    float scale = 0; // pixels a design unit
    float wantedScale = 0;
    std::vector<Batch> batches;

    float advanceOf(size_t index, float fontSize) const;
    // Letters from `first` to `end`, without those that have a node, seen from `origin`.
    using Batches = std::vector<Batch>;
    Batches build(const std::vector<Pass>& passes, int first, int end, const Vec2& origin,
                  const std::map<int, RefPtr<Sprite>>& without) const;
    // False when letters were thrown out of their texture meanwhile.
    bool touchPages() const;
    // `look` gives tint and opacity.
    static void paint(Batches& batches, const std::vector<Pass>& passes, const Node& look, Renderer* renderer,
                      const Transform& transform, Shader* shader);

private:
    void addLetter(Batches& into, size_t pass, const Pass& look, GlyphAtlas::Glyphs* glyphs, char32_t character,
                   const Vec2& pen) const;
    static void addQuad(Batches& into, size_t pass, Texture2D* texture, const std::shared_ptr<GlyphPage>& page,
                        const Rect& place, const Rect& pixels);
};

} // namespace engine
