// Where lines end.
#pragma once

#include <string_view>
#include <vector>

namespace engine {

// Characters [first, end) of a text; the line break itself belongs to no line.
struct TextLine {
    int first = 0;
    int end = 0;
    float width = 0;
};

// Stands for a picture or a node among the characters.
inline constexpr char32_t kObjectCharacter = U'\xFFFC';

// Ideographs, kana, full-width signs: they take a square, and lines may end
// before and behind them.
bool isWideCharacter(char32_t c);

// Lines as long as the width allows, at least one character each; a width of 0 or
// less breaks only at line breaks. Western words stay whole where they fit. Closing
// signs begin no line, unless keeping them from it would cost a line more.
std::vector<TextLine> breakLines(std::u32string_view characters, const std::vector<float>& advances, float width);

} // namespace engine
