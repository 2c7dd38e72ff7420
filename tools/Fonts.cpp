// The fonts that the game opens: the simplified Chinese faces of the system's
// font collections, each taken out into a file of its own.

#include "Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include "Plan.h"

namespace {

const char* const kCollections = "/usr/share/fonts/opentype/noto/";

struct Font {
    const char* path;
    FontStyle style;
};

const Font kFonts[] = {
    {"globalres/fonts/SourceHanSansCN-Regular.ttf", FontStyle::Plain},
    {"globalres/fonts/simhei.ttf", FontStyle::Bold},
    {"globalres/fonts/FZKTJW.TTF", FontStyle::Serif},
};

uint32_t number(const std::string& bytes, size_t at, int size) {
    if (at + size_t(size) > bytes.size()) throw std::runtime_error("the file ends too early");
    uint32_t value = 0;
    for (int i = 0; i < size; ++i) value = value << 8 | uint8_t(bytes[at + size_t(i)]);
    return value;
}

void append(std::string& bytes, uint32_t value) {
    for (int shift = 24; shift >= 0; shift -= 8) bytes += char(value >> shift);
}

// A face's directory names tables all over the collection; the new file holds
// just these, one after the other.
std::string extractFace(const std::string& collection, int index) {
    const size_t directory = number(collection, 12 + 4 * size_t(index), 4);
    const uint32_t count = number(collection, directory + 4, 2);
    std::string font = collection.substr(directory, 12);
    font.reserve(collection.size());
    uint32_t end = 12 + 16 * count;
    for (uint32_t i = 0; i < count; ++i) {
        const size_t entry = directory + 12 + 16 * size_t(i);
        font.append(collection, entry, 8);
        append(font, end);
        append(font, number(collection, entry + 12, 4));
        end += (number(collection, entry + 12, 4) + 3) / 4 * 4;
    }
    for (uint32_t i = 0; i < count; ++i) {
        const size_t entry = directory + 12 + 16 * size_t(i);
        font.append(collection, number(collection, entry + 8, 4), number(collection, entry + 12, 4));
        font.resize((font.size() + 3) / 4 * 4);
    }
    return font;
}

std::string makeFont(FontStyle style) {
    const FontFile file = fontFile(style);
    const std::string collection = readFile(file.path);
    if (collection.compare(0, 4, "ttcf") != 0) return collection;
    return extractFace(collection, file.face);
}

void collectFonts(Plan& plan) {
    for (const Font& font : kFonts) {
        const std::string file = fontFile(font.style).path;
        std::error_code missing;
        const auto size = fs::file_size(file, missing);
        if (missing) {
            plan.fail(file + ": not installed (Debian package fonts-noto-cjk)");
            continue;
        }
        plan.add(
            {font.path, hashOf(file + std::to_string(size)), [style = font.style] { return makeFont(style); }, file});
    }
}

const AddCollector fonts(collectFonts);

// The place of the simplified Chinese face in its collection.
int chineseFace(const std::string& path) {
    FT_Library library;
    if (FT_Init_FreeType(&library) != 0) return 0;
    int found = 0;
    FT_Face face;
    for (int i = 0, count = 1; i < count && FT_New_Face(library, path.c_str(), i, &face) == 0; ++i) {
        count = int(face->num_faces);
        const std::string name = face->family_name;
        const bool chinese = name.ends_with("CJK SC") && name.find("Mono") == std::string::npos;
        FT_Done_Face(face);
        if (chinese) found = i;
        if (chinese) break;
    }
    FT_Done_FreeType(library);
    return found;
}

} // namespace

const FontFile& fontFile(FontStyle style) {
    static const auto find = [](const char* name) {
        const std::string path = std::string(kCollections) + name;
        return FontFile{path, chineseFace(path)};
    };
    static const FontFile files[] = {find("NotoSansCJK-Regular.ttc"), find("NotoSansCJK-Bold.ttc"),
                                     find("NotoSerifCJK-Regular.ttc"), find("NotoSerifCJK-Bold.ttc")};
    return files[int(style)];
}
