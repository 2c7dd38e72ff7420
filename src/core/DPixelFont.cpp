/*
 * Loads a bitmap font in one pass: a header, an index of codes and widths, then the bitmaps in the
 * order of the index. The index has to be read first, because the size of a bitmap follows from
 * its glyph's width and the common number of rows. Lookup is a binary search and relies on the
 * file listing its codes in ascending order.
 */
#include "core/DPixelFont.h"

#include "core/ChessFile.h"
#include "core/DMemoryReader.h"

bool DPixelFont::loadGlobalFile(const char* fileName) {
    unsigned long length = 0;
    char* data = ChessReadFile(fileName, 0, 1, &length);
    // The reader doesn't own the block, as ChessFree releases it below.
    DMemoryReader in(data, static_cast<int>(length), false);
    const bool complete = read(in);
    ChessFree(data);
    return complete;
}

bool DPixelFont::read(DMemoryReader& in) {
    char magic[4];
    int version = 0;
    return in.tryReadCharArray(magic, sizeof magic) && in.tryReadInt(version) &&
           in.tryReadCharArray(name, sizeof name) && in.tryReadInt(rows) && in.tryReadInt(size) &&
           in.tryReadInt(metric3) && readGlyphs(in);
}

bool DPixelFont::readGlyphs(DMemoryReader& in) {
    constexpr int kIndexEntry = 4;
    int count = 0;
    if (!in.tryReadInt(count)) return false;
    glyphs.clear();
    count = std::max(count, 0);
    // A damaged count asks for no more room than the file can fill.
    glyphs.resize(std::min(count, (in.length - in.position) / kIndexEntry));
    for (Glyph& glyph : glyphs) {
        short values[2];
        in.tryReadShortArray(values, 2);
        glyph.code = static_cast<unsigned short>(values[0]);
        glyph.width = static_cast<unsigned short>(values[1]);
    }
    if (static_cast<int>(glyphs.size()) < count) return false;
    for (Glyph& glyph : glyphs) {
        // A row of width 12 takes (12 + 7) / 8 = 2 bytes, so 16 rows take 32. The product is made
        // in 64 bits, where a damaged row count can't overflow; a negative one is refused below.
        const int64_t bytes = static_cast<int64_t>(rows) * ((glyph.width + 7) / 8);
        if (bytes < 0 || bytes > in.length - in.position) return false;
        glyph.bits.resize(bytes);
        in.tryReadCharArray(glyph.bits.data(), static_cast<int>(bytes));
    }
    return true;
}

const DPixelFont::Glyph* DPixelFont::findGlyphItem(unsigned short code) const {
    const auto before = [](const Glyph& glyph, unsigned short wanted) { return glyph.code < wanted; };
    const auto found = std::lower_bound(glyphs.begin(), glyphs.end(), code, before);
    return found != glyphs.end() && found->code == code ? &*found : nullptr;
}

DPixelFont* GUI_GetPixelFont(int index) {
    static DPixelFont* slots[15] = {};
    return index >= 0 && index < 15 ? slots[index] : nullptr;
}
