// The measure of letters.
#pragma once

#include <string>

namespace engine {

// How wide and high letters are, in design units: the measure of texts that are
// wrapped by code.
class FontMetrics {
public:
    static float advance(const std::string& font, float size, char32_t character);
    static float width(const std::string& font, float size, const std::string& text);
    static float lineHeight(const std::string& font, float size);
    // What stands in for missing fonts and the system's; without it, the Chinese font
    // of the system.
    static void setStandardFont(const std::string& file);
    // Forgets fonts and letters, after a change of the files.
    static void purge();
};

} // namespace engine
