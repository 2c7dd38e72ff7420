// Text in the frame buffer.
#include "core/DBufferGraphics.h"
#include "core/DPixelFont.h"

namespace {

constexpr int kLineGap = 10;

// The colours that a text names by two digits, row and column.
constexpr int kPalette[11][16] = {
    {0x0000ff, 0xf700ff, 0xf700ff, 0xf700ff, 0xf700ff, 0xf700ff, 0xf700ff, 0xf700ff, 0xf700ff, 0xf700ff, 0xff8c63,
     0xff6b4a, 0xf74a39, 0xad3129, 0xffde5a, 0xffce52},
    {0xefbd5a, 0xbd9c52, 0xffffff, 0xeeeeee, 0xdddddd, 0xcccccc, 0xbbbbbb, 0xaaaaaa, 0x999999, 0x888888, 0x777777,
     0x666666, 0x555555, 0x444444, 0x222222, 0x000000},
    {0xfdefe1, 0xfdd9b4, 0xfeca96, 0xfeb369, 0xff952d, 0xff7f00, 0xff6e00, 0xff4c00, 0xff0000, 0xe70000, 0xc30000,
     0xb70000, 0x9e0000, 0x860000, 0x6e0000, 0x4a0000},
    {0xd2fdfd, 0xb4fdfd, 0x96fefd, 0x69fefd, 0x00ffff, 0x00ddff, 0x00bbff, 0x0099ff, 0x0077ff, 0x0055ff, 0x0000ff,
     0x0000e7, 0x0000c3, 0x0000ab, 0x00007a, 0x000056},
    {0xfdfde1, 0xfdfdb4, 0xfefe87, 0xfefe5a, 0xffff2d, 0xffff00, 0xeded00, 0xdbdb00, 0xc9c900, 0xb2b200, 0x9f9f00,
     0x8b8b00, 0x787800, 0x656500, 0x515100, 0x3e3e00},
    {0xe1fde1, 0xc1fdc1, 0xa1fea1, 0x81fe81, 0x00ff00, 0x00ed00, 0x00db00, 0x00c900, 0x00b800, 0x00a600, 0x009100,
     0x008000, 0x006e00, 0x005900, 0x004a00, 0x003300},
    {0xae896e, 0x98765e, 0x756248, 0x64523f, 0x4b4036, 0x2e251e, 0xe7cea5, 0xeec388, 0xe1ad72, 0xd9a273, 0xce9a6c,
     0xe7d6bd, 0xe9d1b8, 0xe7c6a5, 0xdebd94, 0xdeb584},
    {0xf7e1fd, 0xdec1e6, 0xc4a1ce, 0xab81b7, 0x92619f, 0x794188, 0x5f2170, 0x460159, 0xfde1fd, 0xfea9fe, 0xfd86fd,
     0xff6aff, 0xff00ff, 0xe817e8, 0xd114d1, 0xba12ba},
    {0xf8f0ce, 0xd9d0ab, 0xbab088, 0x9b9065, 0x8a7f55, 0x7a6f45, 0x695e34, 0x584d24, 0xabdef2, 0x85b9cd, 0x5e93a9,
     0x386e84, 0x306377, 0x28576b, 0x204c5e, 0x184051},
    {0x80c380, 0x70b470, 0x61a561, 0x5fb05f, 0x418841, 0x317931, 0x226a22, 0x125b12, 0xba925d, 0xab8450, 0x9d7644,
     0x8e6837, 0x805b2a, 0x714d1d, 0x633f11, 0x543104},
    {0xbdc629, 0xadbd29, 0xadad4a, 0x94ad31, 0x8c9c31, 0x739431, 0x738431, 0x637b31, 0x22a0bf, 0x1a80ae, 0x11609d,
     0x093f8c, 0x001f7b, 0xc25502, 0x000000, 0x000000},
};

// Another character keeps the digit that was there.
void readDigit(unsigned short code, int digits, int& digit) {
    // Whatever is no capital hex digit becomes `digits` and fails the test below. With 11 rows 'A'
    // gives row 10, while 'B' is 11 and keeps the old row, so the palette index stays in range.
    const int value = code >= '0' && code <= '9' ? code - '0' : code >= 'A' && code <= 'F' ? code - 'A' + 10 : digits;
    if (value < digits) digit = value;
}

std::vector<unsigned short> decoded(const char* text) {
    if (!text) return {};
    // A text of n bytes has at most n characters.
    std::vector<unsigned short> codes(std::strlen(text) + 2);
    const int room = static_cast<int>(codes.size());
    // Cuts the list to the characters found, without the closing 0, so callers can loop over all
    // of it.
    codes.resize(static_cast<size_t>(DBufferGraphics::MoreUTF8ToUCS(text, 0, codes.data(), room)));
    return codes;
}

int widthOf(const char* text, const DPixelFont* font) {
    if (!font) return 0;
    int width = 0;
    for (unsigned short code : decoded(text)) {
        const DPixelFont::Glyph* glyph = font->findGlyphItem(code);
        // A character without a glyph counts as wide as the font size, the same step drawGlyph
        // takes for it. The spacing given to drawString is not part of the sum.
        width += glyph ? glyph->width : font->size;
    }
    return width;
}

} // namespace

void DBufferGraphics::setFont(int index) { font = GUI_GetPixelFont(index); }

int DBufferGraphics::getCurrFontHeight() const { return font ? font->size : 0; }
int DBufferGraphics::getCurrFontWidth() const { return font ? font->size : 0; }
int DBufferGraphics::getDefaultFontHeight() { return getFontWidth(0); }

int DBufferGraphics::getFontWidth(int index) {
    const DPixelFont* other = GUI_GetPixelFont(index);
    return other ? other->size : 0;
}

int DBufferGraphics::getStringWidth(const char* text) const { return widthOf(text, font); }

int DBufferGraphics::getStringFontWidth(const char* text, int index) { return widthOf(text, GUI_GetPixelFont(index)); }

void DBufferGraphics::drawString(const char* text, int x, int y, int spacing) {
    if (!font || y + font->size < 0 || y >= screenHeight) return;
    const std::vector<unsigned short> codes = decoded(text);
    // Row and column outlive a mark, so a digit that cannot be read falls back on the one from the
    // mark before, or on 0.
    int row = 0, column = 0, penX = x, penY = y;
    for (size_t i = 0; i < codes.size(); ++i) {
        if (codes[i] == '[' && i + 1 < codes.size() && codes[i + 1] == 'C') {
            if (i + 2 < codes.size()) readDigit(codes[i + 2], 11, row);
            if (i + 3 < codes.size()) readDigit(codes[i + 3], 16, column);
            // setColor_RGB sets both colours; putting baseColor back is what lets "]" return to
            // the colour the caller chose. Without a "]" the text's colour stays in `color` after
            // the call.
            const uint32_t before = baseColor;
            setColor_RGB(kPalette[row][column]);
            baseColor = before;
            // Now at the character after the mark, which is drawn in this same round. In
            // "[C1Aab]c" the mark picks 0x777777, i goes to 4 and draws a, then b follows; at "]"
            // the colour returns and c is drawn.
            i += 4;
        } else if (codes[i] == ']') {
            color = baseColor;
            ++i;
        }
        // What follows a mark is drawn as it is, a mark too.
        if (i < codes.size() && !drawGlyph(codes[i], penX, penY, x, spacing)) return;
    }
}

// False when the pen has left the screen at the right.
bool DBufferGraphics::drawGlyph(unsigned short code, int& penX, int& penY, int lineStart, int spacing) {
    if (code == '\n') {
        penX = lineStart + spacing;
        penY += font->size + kLineGap;
        return true;
    }
    const DPixelFont::Glyph* glyph = font->findGlyphItem(code);
    if (!glyph) {
        // Leaves a gap instead of stopping, so the rest of the text is still drawn.
        penX += font->size + spacing;
        return true;
    }
    if (penX >= screenWidth) return false;
    if (penX + glyph->width < 0) {
        penX += glyph->width;
        return true;
    }
    // A font that was cut off lacks the rows of its last glyphs.
    const int rowBytes = (glyph->width + 7) / 8;
    // Rows are padded to whole bytes: a glyph 12 wide takes 2 bytes a row. Fewer rows are drawn if
    // its bits run out, and a glyph of no width must not reach the division.
    const int rows = rowBytes ? std::min(font->rows, static_cast<int>(glyph->bits.size()) / rowBytes) : 0;
    for (int y = 0; y < rows; ++y) {
        const char* bits = glyph->bits.data() + y * rowBytes;
        // The highest bit of a byte is its leftmost pixel. drawPoint tests the clip, so a glyph
        // may hang over an edge.
        for (int x = 0; x < glyph->width; ++x)
            if (bits[x / 8] >> (7 - x % 8) & 1) drawPoint(penX + x, penY + y);
    }
    penX += glyph->width + spacing;
    return true;
}

int DBufferGraphics::MoreUTF8ToUCS(const char* src, int n, unsigned short* dst, int max) {
    if (!src || max <= 0) return 0;
    const auto* from = reinterpret_cast<const unsigned char*>(src);
    // n counts bytes, not characters.
    const auto* end = from + (n > 0 ? static_cast<size_t>(n) : std::strlen(src));
    // Gives 0 at the end instead of reading on, so a character cut short is noticed below and
    // dropped.
    const auto next = [&] { return from < end ? int{*from++} : 0; };
    int count = 0;
    // One place is kept for the closing 0; a longer text is cut there.
    while (from < end && count < max - 1) {
        int code = next();
        if (code >= 0xf0) continue;
        // A 0, or the end, within a character ends it.
        if (code >= 0x80) {
            const int second = next();
            const int third = code >= 0xe0 && second ? next() : 0;
            if (!second || (code >= 0xe0 && !third)) continue;
            // The lead byte's upper bits are shifted beyond bit 15 and fall away in the cast
            // below: e4 b8 ad gives 0xe4e2d, stored as 0x4e2d.
            code =
                code < 0xe0 ? (code & 0x1f) << 6 | (second & 0x3f) : code << 12 | (second & 0x3f) << 6 | (third & 0x3f);
        }
        dst[count++] = static_cast<unsigned short>(code);
    }
    dst[count] = 0;
    return count;
}

int DBufferGraphics::MoreUCSStrlen(const unsigned short* text) {
    int length = 0;
    while (text[length]) ++length;
    return length;
}

int DBufferGraphics::MoreUCSToUTF8(const unsigned short* src, int n, char* dst, int max) {
    if (!src || max <= 0) return 0;
    // Here the text must end with a 0; a given n is taken as it is, in characters.
    if (n <= 0) n = MoreUCSStrlen(src);
    int count = 0;
    for (int i = 0; i < n; ++i) {
        const int code = src[i], bytes = code < 0x80 ? 1 : code < 0x800 ? 2 : 3;
        // Stops before a character that would not fit whole together with the closing 0: three
        // bytes need a max of at least 4.
        if (count + bytes >= max) break;
        if (bytes == 1) {
            dst[count++] = static_cast<char>(code);
            continue;
        }
        if (bytes == 3) dst[count++] = static_cast<char>(0xe0 | code >> 12);
        // The middle byte of three, or the first of two. 0x4e2d becomes e4 b8 ad, and 0xe9 becomes
        // c3 a9.
        dst[count++] = static_cast<char>(bytes == 3 ? 0x80 | (code >> 6 & 0x3f) : 0xc0 | code >> 6);
        dst[count++] = static_cast<char>(0x80 | (code & 0x3f));
    }
    dst[count] = 0;
    return count;
}
