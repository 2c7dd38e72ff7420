// Drawn letters, shared by all labels.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/FontFace.h"
#include "engine/Texture2D.h"

namespace engine {

// A texture full of letters. Emptied when room is needed and nothing in it was drawn
// lately; its `epoch` tells labels that their letters are gone.
struct GlyphPage {
    struct Shelf {
        int y, height, x;
    };
    RefPtr<Texture2D> texture;
    std::vector<Shelf> shelves;
    int bottom = 0;
    unsigned epoch = 0;
    unsigned lastFrame = 0;
};

// Where a letter lies: in pixels, with a transparent border of one. `left` and `top`
// lead from the pen on the base line to the upper left corner.
struct Glyph {
    std::shared_ptr<GlyphPage> page; // null: nothing to draw
    unsigned epoch = 0;
    int x = 0, y = 0, width = 0, height = 0;
    int left = 0, top = 0;
};

// Letters of every font, size and look side by side in few large textures, so that
// texts beside each other are drawn in one go.
class GlyphAtlas {
public:
    static GlyphAtlas& getInstance();

    using Glyphs = std::unordered_map<char32_t, Glyph>;
    // Valid until the next purge.
    Glyphs& glyphsOf(const std::shared_ptr<FontFace>& face, const GlyphLook& look);
    const Glyph& get(Glyphs& glyphs, FontFace& face, const GlyphLook& look, char32_t character);
    void purge();

private:
    Glyph place(const GlyphBitmap& bitmap);
    bool findRoom(GlyphPage& page, int width, int height, int* x, int* y) const;
    std::shared_ptr<GlyphPage> emptyPage();

    std::map<std::pair<std::shared_ptr<FontFace>, GlyphLook>, Glyphs> sets;
    std::vector<std::shared_ptr<GlyphPage>> pages;
};

} // namespace engine
