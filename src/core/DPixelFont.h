#pragma once

class DMemoryReader;

// A bitmap font for text in painted screens. Its slots are empty until a build ships
// fonts of that kind.
class DPixelFont {
public:
    struct Glyph {
        unsigned short code = 0;
        unsigned short width = 0;
        // One bit a pixel, the leftmost first; each row filled up to whole bytes.
        std::string bits;
    };

    // False when the file is missing or cut off; what was read until then stays.
    bool loadGlobalFile(const char* name);
    // Null when the font lacks the character.
    const Glyph* findGlyphItem(unsigned short code) const;

    char name[32] = {};
    int rows = 0; // of every glyph
    int size = 0; // the text height, and the advance of a character without glyph
    int metric3 = 0;
    std::vector<Glyph> glyphs; // ascending by code

private:
    bool read(DMemoryReader& in);
    bool readGlyphs(DMemoryReader& in);
};

// The font of a slot, 0 to 14; null when the slot is empty or there is none.
DPixelFont* GUI_GetPixelFont(int index);
inline void InitFont() {}
