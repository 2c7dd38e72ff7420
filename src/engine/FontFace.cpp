/*
 * Opens font files through FreeType and gives widths as fractions of the font size and letters as
 * coverage bitmaps. Faces are shared by name in a registry, where the empty name stands for the
 * standard font; a font that cannot be opened is replaced by it. A letter that a face lacks is
 * passed on to the standard face, both when measuring and when drawing. Widths are remembered in
 * each face, whereas bitmaps are made anew at each call.
 */
#include "engine/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "engine/FileUtils.h"
#include "engine/Log.h"
#include "engine/TextWrap.h"

namespace engine {

namespace {

// Advances of characters below this lie in a plain table, the others in a map.
const char32_t kNearCharacters = 0x3000;
// At 24 pixels a bold letter grows by one pixel.
const float kBoldness = 1 / 24.0f; // of the font size
// About 0.21: a point 100 units above the base line moves 21 to the right.
const FT_Fixed kSlant = 0x3600;    // of 0x10000

// Tried in this order until one opens.
const char* const kSystemFonts[] = {
    "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
    "/system/fonts/NotoSansCJK-Regular.ttc",
    "/system/fonts/NotoSansSC-Regular.otf",
    "/system/fonts/DroidSansFallback.ttf",
};

// Made at first use and not shut down, so faces that are destroyed at the end of the program can
// still be closed.
FT_Library library() {
    static const FT_Library instance = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return instance;
}

// Several names may lead to the same face, since a font that failed to open is entered with the
// standard one.
struct Registry {
    std::map<std::string, std::shared_ptr<FontFace>> faces;
    std::string standardFile;
};

Registry& registry() {
    static Registry instance;
    return instance;
}

// Control characters, zero-width characters, direction marks and variation selectors. The tab
// falls in here too, so measure() has to ask for it first.
bool isInvisible(char32_t c) {
    return c < 0x20 || c == 0x7F || (c >= 0x200B && c <= 0x200F) || c == 0xFEFF || (c >= 0xFE00 && c <= 0xFE0F);
}

bool namesFile(const std::string& name) {
    const size_t dot = name.rfind('.');
    // Either a slash or an ending of three characters: in "a.ttf" the dot is at 1 and 5 - 1 is 4.
    // It decides only whether a failure is logged, as the name of a system font is no mistake.
    return name.find('/') != std::string::npos || (dot != std::string::npos && name.size() - dot == 4);
}

// Of a collection, the face with the simplified Chinese forms.
FT_Face openFace(const std::string& path) {
    FT_Face first = nullptr;
    if (FT_New_Face(library(), path.c_str(), 0, &first) != 0) return nullptr;
    // Face 0 is kept in reserve and returned when no later one matches. Each face opened here is
    // closed again, except the one returned.
    for (FT_Long i = 1; i < first->num_faces; ++i) {
        FT_Face other = nullptr;
        if (FT_New_Face(library(), path.c_str(), i, &other) != 0) break;
        if (other->family_name && std::string_view(other->family_name).ends_with(" SC")) {
            FT_Done_Face(first);
            return other;
        }
        FT_Done_Face(other);
    }
    return first;
}

// FreeType counts in 64ths of a pixel: 1.5 becomes 96.
FT_F26Dot6 toFixed(float pixels) { return static_cast<FT_F26Dot6>(std::lround(pixels * 64)); }

GlyphBitmap toBitmap(const FT_BitmapGlyph glyph) {
    const FT_Bitmap& source = glyph->bitmap;
    GlyphBitmap bitmap{static_cast<int>(source.width), static_cast<int>(source.rows), glyph->left, glyph->top, {}};
    for (unsigned row = 0; row < source.rows; ++row) {
        // Rows in the source can be padded, so pitch and not width leads to the next one; the copy
        // has no padding.
        const uint8_t* line = source.buffer + static_cast<ptrdiff_t>(row) * source.pitch;
        bitmap.coverage.insert(bitmap.coverage.end(), line, line + source.width);
    }
    return bitmap;
}

GlyphBitmap render(FT_Glyph outline) {
    FT_Glyph glyph = outline;
    // The zero leaves the outline to the caller, who may render it again. On success glyph points
    // to a new object, which is released below.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 0) != 0) return {};
    GlyphBitmap bitmap = toBitmap(reinterpret_cast<FT_BitmapGlyph>(glyph));
    FT_Done_Glyph(glyph);
    return bitmap;
}

// Leaves nothing of the outline where the letter covers it wholly, so that a text
// that fades does not darken.
void cutOut(GlyphBitmap* around, const GlyphBitmap& letter) {
    // Turns letter pixels into outline pixels. top counts upwards from the base line while rows
    // run downwards, hence the opposite order: tops of 12 around and 10 for the letter put its row
    // 0 on row 2.
    const int dx = letter.left - around->left, dy = around->top - letter.top;
    for (int y = 0; y < letter.height; ++y) {
        for (int x = 0; x < letter.width; ++x) {
            const int ax = x + dx, ay = y + dy;
            if (ax < 0 || ay < 0 || ax >= around->width || ay >= around->height) continue;
            // Half covered edge pixels keep the outline beneath them, or a gap would show between
            // the two.
            if (letter.coverage[static_cast<size_t>(y * letter.width + x)] < 255) continue;
            around->coverage[static_cast<size_t>(ay * around->width + ax)] = 0;
        }
    }
}

GlyphBitmap renderAround(FT_Glyph letter, float width) {
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(library(), &stroker) != 0) return {};
    FT_Stroker_Set(stroker, toFixed(width), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph around = letter;
    GlyphBitmap bitmap;
    // Takes the outer border only and puts a new glyph into around, leaving letter as it was. The
    // result is filled inside too, which is why the letter is cut out of it. After a failure
    // around is still the caller's glyph and must not be released.
    if (FT_Glyph_StrokeBorder(&around, stroker, false, false) == 0) {
        bitmap = render(around);
        FT_Done_Glyph(around);
        cutOut(&bitmap, render(letter));
    }
    FT_Stroker_Done(stroker);
    return bitmap;
}

} // namespace

std::shared_ptr<FontFace> FontFace::open(const std::string& path) {
    const FT_Face face = path.empty() ? nullptr : openFace(path);
    if (!face) return nullptr;
    // Widths and heights are divided by units_per_EM, so it must not be zero. The new object takes
    // over the face; a refused one is closed here.
    if (FT_IS_SCALABLE(face) && face->units_per_EM > 0) return std::make_shared<FontFace>(face);
    FT_Done_Face(face);
    return nullptr;
}

std::shared_ptr<FontFace> FontFace::standard() {
    // A reference into the registry, so whatever is assigned below is remembered at once.
    std::shared_ptr<FontFace>& known = registry().faces[""];
    if (known) return known;
    known = open(FileUtils::getInstance()->fullPathForFilename(registry().standardFile));
    for (const char* path : kSystemFonts) {
        if (!known) known = open(path);
    }
    if (!known) {
        log("no font: texts stay empty");
        // An object without a face is remembered as well, so the search and the log line are not
        // repeated until a purge. It measures most letters as half the font size and draws
        // nothing.
        known = std::make_shared<FontFace>(nullptr);
    }
    return known;
}

std::shared_ptr<FontFace> FontFace::get(const std::string& name) {
    if (name.empty()) return standard();
    if (const auto known = registry().faces.find(name); known != registry().faces.end()) return known->second;
    std::shared_ptr<FontFace> face = open(FileUtils::getInstance()->fullPathForFilename(name));
    if (!face && namesFile(name)) log("%s: missing or damaged font, taking the standard one", name.c_str());
    if (!face) face = standard();
    return registry().faces[name] = face;
}

void FontFace::setStandard(const std::string& file) {
    registry().standardFile = file;
    purge();
}

void FontFace::purge() { registry().faces.clear(); }

FontFace::FontFace(FT_FaceRec_* face) : face(face), near(kNearCharacters, -1.0f) {
    // From font units to a fraction of the size: 1448 of 1000 gives 1.448.
    height = face ? static_cast<float>(face->height) / face->units_per_EM : 1.2f;
}

FontFace::~FontFace() {
    if (face) FT_Done_Face(face);
}

float FontFace::advance(char32_t character) {
    if (isWideCharacter(character)) return 1;
    if (character < kNearCharacters) {
        float& known = near[character];
        // Zero is a real width, for invisible characters, so only a negative value means not
        // measured yet.
        return known < 0 ? known = measure(character) : known;
    }
    const auto known = far.find(character);
    return known != far.end() ? known->second : far[character] = measure(character);
}

float FontFace::measure(char32_t character) {
    if (character == U'\t') return 2;
    if (isInvisible(character)) return 0;
    if (!face) return 0.5f;
    const FT_UInt glyph = FT_Get_Char_Index(face, character);
    const std::shared_ptr<FontFace> other = standard();
    // Glyph 0 means that the font lacks the letter. The standard font does not pass it on to
    // itself, which would never end; it measures its own sign for missing letters.
    if (glyph == 0 && other.get() != this) return other->advance(character);
    FT_Fixed units = 0;
    // Unscaled, the advance is in font units and holds for any size: 500 of 1000 gives 0.5.
    if (FT_Get_Advance(face, glyph, FT_LOAD_NO_SCALE, &units) != 0) return 0.5f;
    return static_cast<float>(units) / face->units_per_EM;
}

GlyphBitmap FontFace::draw(char32_t character, const GlyphLook& look) {
    if (!face || look.size < 1 || isInvisible(character)) return {};
    const FT_UInt index = FT_Get_Char_Index(face, character);
    const std::shared_ptr<FontFace> other = standard();
    if (index == 0 && other.get() != this) return other->draw(character, look);

    // At 72 dots per inch a point is a pixel, so the size can be given in pixels. Set at each
    // call, because the face keeps the size of the last letter drawn.
    FT_Set_Char_Size(face, 0, toFixed(look.size), 72, 72);
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) != 0) return {};
    // A space has an outline without points and ends here with an empty bitmap.
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE || face->glyph->outline.n_points == 0) return {};
    if (look.bold) {
        const FT_Pos strength = toFixed(look.size * kBoldness);
        FT_Outline_Embolden(&face->glyph->outline, strength);
        // Emboldening lets the letter grow to the right and upwards; moving it back by half keeps
        // it centred on its old place. At 24 pixels that is 64 units of growth and 32 back.
        FT_Outline_Translate(&face->glyph->outline, -strength / 2, -strength / 2);
    }
    if (look.italic) {
        // Adds a share of the height to x and leaves y alone, so points on the base line stay
        // where they are.
        const FT_Matrix slanted{0x10000, kSlant, 0, 0x10000};
        FT_Outline_Transform(&face->glyph->outline, &slanted);
    }
    FT_Glyph glyph = nullptr;
    // Takes a copy of the outline, so the changes for bold and italic have to be made before this.
    if (FT_Get_Glyph(face->glyph, &glyph) != 0) return {};
    GlyphBitmap bitmap = look.outline > 0 ? renderAround(glyph, look.outline) : render(glyph);
    FT_Done_Glyph(glyph);
    return bitmap;
}

} // namespace engine
