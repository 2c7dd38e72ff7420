// The letters of one font file.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;

namespace engine {

// How a letter is drawn, in pixels.
struct GlyphLook {
    float size = 0;
    float outline = 0; // 0: the letter itself, else what surrounds it
    bool bold = false, italic = false;
    auto operator<=>(const GlyphLook&) const = default;
};

// Coverage, rows from the top; `left` and `top` lead from the pen on the base line
// to the upper left corner.
struct GlyphBitmap {
    int width = 0, height = 0, left = 0, top = 0;
    std::vector<uint8_t> coverage;
};

// Measures in fractions of the font size, whatever the size; a Chinese letter takes
// exactly one. Letters that the file lacks come from the standard font.
class FontFace {
public:
    // The standard font when the name is empty, a system font's, or a file that is
    // missing or damaged; a log line for such a file.
    static std::shared_ptr<FontFace> get(const std::string& name);
    // Until it is called, the system's Chinese font is the standard one.
    static void setStandard(const std::string& file);
    static void purge();

    explicit FontFace(FT_FaceRec_* face);
    ~FontFace();
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;

    float advance(char32_t character);
    float lineHeight() const { return height; }
    // Empty for spaces and for what cannot be drawn.
    GlyphBitmap draw(char32_t character, const GlyphLook& look);

private:
    static std::shared_ptr<FontFace> open(const std::string& path);
    static std::shared_ptr<FontFace> standard();
    float measure(char32_t character);

    FT_FaceRec_* face;
    float height = 0;
    std::vector<float> near; // advances by character, -1: not asked yet
    std::unordered_map<char32_t, float> far;
};

} // namespace engine
