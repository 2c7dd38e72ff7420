#include "engine/TextWrap.h"

namespace engine {

namespace {

// Sums of many advances miss the width by a hair.
const float kTolerance = 0.01f;

// The wide space is a letter like others: vertical captions are spread with it.
bool isSpace(char32_t c) { return c == U' ' || c == U'\t'; }

// What belongs to the character before it.
bool isClosing(char32_t c) {
    static const std::u32string_view signs = U"，。、；：！？）》〉】〕」』”’…％,.;:!?)]}%";
    return signs.find(c) != std::u32string_view::npos;
}

bool breaksWords(char32_t c) {
    return isWideCharacter(c) || (c >= 0x2014 && c <= 0x2026 && c != 0x2018 && c != 0x2019);
}

bool canBreakBetween(char32_t before, char32_t after, bool keepClosing) {
    if (isSpace(after)) return false;
    if (isSpace(before)) return true;
    if (keepClosing && isClosing(after)) return false;
    return breaksWords(before) || breaksWords(after);
}

// One paragraph into lines. Answers whether a closing sign moved a break.
class Paragraph {
public:
    Paragraph(std::u32string_view characters, const std::vector<float>& advances, float width, int first, int end)
        : characters(characters), advances(advances), width(width + kTolerance), first(first), end(end) {}

    std::vector<TextLine> wrap(bool keepClosing) {
        lines.clear();
        for (int start = first; start < end || lines.empty();) start = addLine(start, keepClosing);
        return std::move(lines);
    }
    bool movedClosing() const { return moved; }

private:
    int addLine(int start, bool keepClosing) {
        TextLine line{start, start, 0}, best;
        float sum = 0; // with the spaces that hang over the end
        for (int i = start; i < end; ++i) {
            const char32_t c = characters[static_cast<size_t>(i)];
            const float advance = advances[static_cast<size_t>(i)];
            if (i > start && canBreakBetween(characters[static_cast<size_t>(i - 1)], c, keepClosing)) best = line;
            if (isSpace(c)) {
                sum += advance;
                line.end = i + 1;
                continue;
            }
            if (i > start && sum + advance > width) {
                if (isClosing(c)) moved = true;
                if (best.end == 0) best = line;
                lines.push_back(best);
                return best.end;
            }
            sum += advance;
            line.end = i + 1;
            line.width = sum;
        }
        // Spaces at the end of a text count, as far as there is room for them.
        line.width = std::max(line.width, std::min(sum, width - kTolerance));
        lines.push_back(line);
        return end;
    }

    std::u32string_view characters;
    const std::vector<float>& advances;
    float width;
    int first, end;
    bool moved = false;
    std::vector<TextLine> lines;
};

} // namespace

bool isWideCharacter(char32_t c) {
    return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) || (c >= 0xFF01 && c <= 0xFF60) ||
           (c >= 0xFFE0 && c <= 0xFFE6) || (c >= 0x20000 && c <= 0x3FFFF) || c == kObjectCharacter;
}

std::vector<TextLine> breakLines(std::u32string_view characters, const std::vector<float>& advances, float width) {
    if (width <= 0) width = std::numeric_limits<float>::max();
    std::vector<TextLine> lines;
    for (size_t first = 0; first <= characters.size();) {
        const size_t end = std::min(characters.find(U'\n', first), characters.size());
        Paragraph paragraph(characters, advances, width, static_cast<int>(first), static_cast<int>(end));
        std::vector<TextLine> wrapped = paragraph.wrap(true);
        if (paragraph.movedClosing()) {
            std::vector<TextLine> plain = paragraph.wrap(false);
            if (plain.size() < wrapped.size()) wrapped = std::move(plain);
        }
        lines.insert(lines.end(), wrapped.begin(), wrapped.end());
        first = end + 1;
    }
    return lines;
}

} // namespace engine
