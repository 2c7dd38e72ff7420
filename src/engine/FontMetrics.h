// The measure of letters.
#pragma once

#include <string>

namespace engine {

// Where glyphs of one font file at one size come from. Also the measure of texts
// that are wrapped by code.
class FontMetrics {
public:
    static float advance(const std::string& font, float size, char32_t character);
    static float width(const std::string& font, float size, const std::string& text);
    static float lineHeight(const std::string& font, float size);
    static void purge();
};

} // namespace engine
