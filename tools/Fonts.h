#pragma once

#include <string>

enum class FontStyle { Plain, Bold, Serif, SerifBold };

struct FontFile {
    std::string path;
    int face = 0;
};

// The system's font of a style, with the place of its simplified Chinese face.
const FontFile& fontFile(FontStyle style);
