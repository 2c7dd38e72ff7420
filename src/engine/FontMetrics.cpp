/*
 * Measures text from the advances of FontFace, which are multiplied by the size, so one face
 * serves all sizes. Faces are looked up by name at each call, and width() does that once for the
 * whole text.
 */
#include "engine/FontMetrics.h"

#include "engine/BitmapFont.h"
#include "engine/Encoding.h"
#include "engine/FontFace.h"
#include "engine/GlyphAtlas.h"

namespace engine {

float FontMetrics::advance(const std::string& font, float size, char32_t character) {
    return FontFace::get(font)->advance(character) * size;
}

float FontMetrics::width(const std::string& font, float size, const std::string& text) {
    const std::shared_ptr<FontFace> face = FontFace::get(font);
    float width = 0;
    for (const char32_t c : decodeUtf8(text)) width += face->advance(c) * size;
    return width;
}

float FontMetrics::lineHeight(const std::string& font, float size) {
    return std::round(FontFace::get(font)->lineHeight() * size);
}

void FontMetrics::setStandardFont(const std::string& file) { FontFace::setStandard(file); }

void FontMetrics::purge() {
    // The atlas keys its sets by shared faces, so without this the old faces would outlive the
    // purge.
    GlyphAtlas::getInstance().purge();
    FontFace::purge();
    BitmapFont::purge();
}

} // namespace engine
