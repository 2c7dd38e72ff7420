/*
 * Packs drawn letters into shared textures of 1024 by 1024 pixels. A caller takes the set for a
 * face and look from glyphsOf() and passes it to get(), which draws a letter at its first use, or
 * again once its page was emptied. Room is sought on shelves in the existing pages, then on a page
 * from emptyPage(). A glyph is current while its epoch equals that of its page.
 */
#include "engine/GlyphAtlas.h"

#include "engine/Director.h"

namespace engine {

namespace {

const int kPageSize = 1024;
// Beyond so many, pages that nobody has just drawn are used anew.
const size_t kPages = 8;
const int kBorder = 1;

unsigned currentFrame() { return Director::getInstance()->getTotalFrames(); }

} // namespace

// Never destroyed: its textures would outlive the window.
GlyphAtlas& GlyphAtlas::getInstance() {
    static auto& instance = *new GlyphAtlas();
    return instance;
}

GlyphAtlas::Glyphs& GlyphAtlas::glyphsOf(const std::shared_ptr<FontFace>& face, const GlyphLook& look) {
    return sets[{face, look}];
}

const Glyph& GlyphAtlas::get(Glyphs& glyphs, FontFace& face, const GlyphLook& look, char32_t character) {
    const auto [known, added] = glyphs.try_emplace(character);
    Glyph& glyph = known->second;
    // A letter without a page, such as a blank, stays in the set as it is and is not drawn again.
    if (added || (glyph.page && glyph.page->epoch != glyph.epoch)) glyph = place(face.draw(character, look));
    if (glyph.page) glyph.page->lastFrame = currentFrame();
    return glyph;
}

void GlyphAtlas::purge() {
    sets.clear();
    // Copies of a Glyph share its page and keep it alive, so the raised epoch still shows them
    // that they are stale.
    for (const auto& page : pages) ++page->epoch;
    pages.clear();
}

Glyph GlyphAtlas::place(const GlyphBitmap& bitmap) {
    Glyph glyph;
    glyph.width = bitmap.width + 2 * kBorder;
    glyph.height = bitmap.height + 2 * kBorder;
    if (bitmap.coverage.empty() || std::max(glyph.width, glyph.height) > kPageSize) return {};
    for (const auto& page : pages) {
        if (!findRoom(*page, glyph.width, glyph.height, &glyph.x, &glyph.y)) continue;
        glyph.page = page;
        break;
    }
    if (!glyph.page) {
        glyph.page = emptyPage();
        findRoom(*glyph.page, glyph.width, glyph.height, &glyph.x, &glyph.y);
    }
    glyph.epoch = glyph.page->epoch;
    glyph.left = bitmap.left - kBorder;
    glyph.top = bitmap.top + kBorder;

    // All pixels are white and only the alpha in the top byte varies, so smoothing at the edges
    // mixes in no dark colour.
    std::vector<uint32_t> pixels(static_cast<size_t>(glyph.width * glyph.height), 0x00FFFFFF);
    for (int y = 0; y < bitmap.height; ++y) {
        const uint8_t* from = &bitmap.coverage[static_cast<size_t>(y * bitmap.width)];
        uint32_t* to = &pixels[static_cast<size_t>((y + kBorder) * glyph.width + kBorder)];
        for (int x = 0; x < bitmap.width; ++x) to[x] |= static_cast<uint32_t>(from[x]) << 24;
    }
    glyph.page->texture->updateArea(pixels.data(), glyph.x, glyph.y, glyph.width, glyph.height);
    return glyph;
}

// Letters of about one height stand on a shelf.
bool GlyphAtlas::findRoom(GlyphPage& page, int width, int height, int* x, int* y) const {
    for (GlyphPage::Shelf& shelf : page.shelves) {
        // A shelf takes letters from three quarters of its height up to all of it: one of 16
        // accepts heights 12 to 16, as 11 * 4 is less than 16 * 3.
        if (height > shelf.height || height * 4 < shelf.height * 3 || shelf.x + width > kPageSize) continue;
        *x = shelf.x;
        *y = shelf.y;
        shelf.x += width;
        return true;
    }
    // Rounded up to a multiple of 8, so a height of 14 opens a shelf of 16 that slightly taller
    // letters can share.
    const int shelfHeight = std::min((height + 7) / 8 * 8, kPageSize);
    if (page.bottom + shelfHeight > kPageSize) return false;
    page.shelves.push_back({page.bottom, shelfHeight, width});
    *x = 0;
    *y = page.bottom;
    page.bottom += shelfHeight;
    return true;
}

std::shared_ptr<GlyphPage> GlyphAtlas::emptyPage() {
    const unsigned frame = currentFrame();
    if (pages.size() >= kPages) {
        const auto oldest = std::min_element(pages.begin(), pages.end(), [&](const auto& a, const auto& b) {
            return frame - a->lastFrame > frame - b->lastFrame;
        });
        // A page used in this frame or the last one may still be on screen. If even the oldest is
        // that recent, the list grows beyond kPages.
        if (frame - (*oldest)->lastFrame > 1) {
            GlyphPage& page = **oldest;
            page.shelves.clear();
            page.bottom = 0;
            page.texture->updateWithData(nullptr, kPageSize, kPageSize);
            ++page.epoch;
            return *oldest;
        }
    }
    auto page = std::make_shared<GlyphPage>();
    page->texture = Texture2D::createWithData(nullptr, kPageSize, kPageSize);
    pages.push_back(page);
    return page;
}

} // namespace engine
