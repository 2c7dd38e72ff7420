/*
 * Lays out text and keeps the results in a Typeset. Setters that change measures call layOut(),
 * which computes advances, breaks lines, sets the content size and ends in placeLetters(). That
 * marks pens and drawing as outdated; computePens() finds the pens anew when they are needed.
 * Alignment skips the measuring, and most changes of look just reset `drawn`.
 */
#include "engine/Label.h"

#include "engine/Encoding.h"
#include "engine/FontMetrics.h"
#include "engine/Typeset.h"

namespace engine {

namespace {

const float kOutlineWidth = 1;

float shareOf(TextHAlignment h) { return h == TextHAlignment::LEFT ? 0 : h == TextHAlignment::CENTER ? 0.5f : 1; }
// Shares count from the bottom because y grows upwards, so TOP is 1 while LEFT is 0.
float shareOf(TextVAlignment v) { return v == TextVAlignment::TOP ? 1 : v == TextVAlignment::CENTER ? 0.5f : 0; }

} // namespace

Label* Label::create() { return createRef<Label>(); }

Label* Label::createWithTTF(const std::string& text, const std::string& font, float size, const Size& dimensions,
                            TextHAlignment h, TextVAlignment v) {
    Label* label = create();
    // The fields are set directly and not through setters, which would lay out the label each
    // time.
    label->font = font;
    label->fontSize = size;
    label->dimensions = dimensions;
    label->hAlignment = h;
    label->vAlignment = v;
    label->typeset->face = FontFace::get(font);
    label->setString(text);
    return label;
}

Label* Label::createWithSystemFont(const std::string& text, const std::string&, float size, const Size& dimensions,
                                   TextHAlignment h, TextVAlignment v) {
    // The name of the font is ignored; the empty name selects the face.
    return createWithTTF(text, "", size, dimensions, h, v);
}

Label* Label::createWithBMFont(const std::string& fntFile, const std::string& text, TextHAlignment h,
                               float maxLineWidth) {
    Label* label = create();
    label->hAlignment = h;
    label->maxLineWidth = maxLineWidth;
    label->setBMFont(fntFile);
    label->setString(text);
    return label;
}

Label::Label() : typeset(std::make_unique<Typeset>()) {
    setAnchorPoint(Vec2(0.5f, 0.5f));
    // Measuring uses the face whenever there is no bitmap font, so a label needs one from the
    // start.
    typeset->face = FontFace::get("");
}

Label::~Label() = default;

// --- text and font ----------------------------------------------------------

void Label::setString(const std::string& value) {
    if (value == text) return;
    text = value;
    typeset->characters = decodeUtf8(text);
    layOut();
}

// Counts decoded characters, not bytes: "é" is one, though it takes two bytes in UTF-8.
int Label::getStringLength() const { return static_cast<int>(typeset->characters.size()); }
int Label::getStringNumLines() const { return text.empty() ? 0 : static_cast<int>(typeset->lines.size()); }

void Label::setFont(const std::string& file) {
    font = file;
    bitmapFont.clear();
    // A bitmap font takes precedence over the face, so it has to go for the new face to show.
    typeset->bitmap = nullptr;
    typeset->face = FontFace::get(file);
    layOut();
}

void Label::setFontSize(float size) {
    if (size == fontSize) return;
    fontSize = size;
    layOut();
}

void Label::setBMFont(const std::string& fntFile) {
    bitmapFont = fntFile;
    typeset->bitmap = BitmapFont::get(fntFile);
    layOut();
}

// --- measures ---------------------------------------------------------------

void Label::setLetterSpacing(float points) {
    if (points == letterSpacing) return;
    letterSpacing = points;
    layOut();
}

void Label::setLineHeight(float points) {
    lineHeight = points;
    layOut();
}

void Label::setLineSpacing(float points) {
    lineSpacing = points;
    layOut();
}

void Label::setMaxLineWidth(float width) {
    if (maxLineWidth == width) return;
    maxLineWidth = width;
    layOut();
}

void Label::setDimensions(float width, float height) {
    if (dimensions == Size(width, height)) return;
    dimensions = {width, height};
    layOut();
}

void Label::setAlignment(TextHAlignment h, TextVAlignment v) {
    hAlignment = h;
    vAlignment = v;
    // Alignment changes neither advances nor line breaks, so moving the letters is enough.
    placeLetters();
}

float Label::getOwnLineHeight() const {
    return typeset->bitmap ? typeset->bitmap->getLineHeight() : std::round(typeset->face->lineHeight() * fontSize);
}

// A line height of 0 or less means the font's own. The spacing is added to either: 30 with a
// spacing of 4 gives 34.
float Label::getLineHeight() const { return (lineHeight > 0 ? lineHeight : getOwnLineHeight()) + lineSpacing; }

void Label::layOut() {
    Typeset& t = *typeset;
    t.advances.resize(t.characters.size());
    for (size_t i = 0; i < t.characters.size(); ++i) {
        const float advance = t.advanceOf(i, fontSize);
        // Characters without an advance get no letter spacing either, so they take up no room in
        // their line.
        t.advances[i] = advance > 0 ? advance + letterSpacing : 0;
    }
    // A fixed width wins over the maximum. Unlike the maximum, it also becomes the width of the
    // label below, even if the lines are shorter.
    const float wrapWidth = dimensions.width > 0 ? dimensions.width : maxLineWidth;
    t.lines = breakLines(t.characters, t.advances, wrapWidth);

    Size size;
    // An empty text leaves the size at zero, even when dimensions are set.
    if (!text.empty()) {
        for (const TextLine& line : t.lines) size.width = std::max(size.width, line.width);
        size.height = static_cast<float>(t.lines.size()) * getLineHeight();
        // Fixed dimensions replace the measured size, so the lines may be higher than the label.
        if (dimensions.width > 0) size.width = dimensions.width;
        if (dimensions.height > 0) size.height = dimensions.height;
    }
    setContentSize(size);
    placeLetters();
}

// Letters on their own go back to their places, those past the end go.
void Label::placeLetters() {
    // Both flags are reset before the early return, because the text has to be placed and drawn
    // anew even if no letter is on its own.
    typeset->placed = typeset->drawn = false;
    if (letters.empty()) return;
    computePens();
    for (auto letter = letters.begin(); letter != letters.end();) {
        if (letter->first < getStringLength()) {
            fitLetter(letter->first, letter->second);
            ++letter;
        } else {
            letter->second->removeFromParent();
            // erase() returns the next entry; the loop must not advance the erased iterator.
            letter = letters.erase(letter);
        }
    }
}

// Finds the point on the base line where each character starts, once per layout thanks to
// `placed`. With a bitmap font, half of the extra line height goes above the letters: an own
// height of 20 in a step of 26 lowers the pens by 3.
void Label::computePens() {
    Typeset& t = *typeset;
    if (t.placed) return;
    t.placed = true;
    t.pens.assign(t.characters.size(), Vec2());
    const Size& box = getContentSize();
    const float step = getLineHeight(), height = step * static_cast<float>(t.lines.size());
    // The squares of Chinese letters lie in the middle of their lines.
    const float toBase = t.bitmap ? (step - getOwnLineHeight()) / 2 : step / 2 + fontSize * kSquareMiddle;
    // The upper edge of the first line, measured from the bottom of the box. Two lines of 30 in a
    // box of 100 start at 100 for TOP, 80 for CENTER and 60 for BOTTOM. Text higher than its box
    // sticks out: at both ends when centred, at the bottom for TOP.
    float top = height + (box.height - height) * shareOf(vAlignment);
    for (const TextLine& line : t.lines) {
        // A line of 120 in a box of 200 starts at 0, 40 or 80 for left, centre or right.
        float x = (box.width - line.width) * shareOf(hAlignment);
        for (int i = line.first; i < line.end; ++i) {
            t.pens[static_cast<size_t>(i)] = {x, top - toBase};
            x += t.advances[static_cast<size_t>(i)];
        }
        top -= step;
    }
}

// --- look -------------------------------------------------------------------

void Label::setTextColor(const Color4B& value) { textColor = value; }

void Label::enableOutline(const Color4B& color, float width) {
    outlineColor = color;
    // A negative width asks for the default of 1, while 0 means no outline, as in
    // disableOutline().
    outlineWidth = width < 0 ? kOutlineWidth : width;
    typeset->drawn = false;
}

void Label::enableShadow(const Color4B& color, const Vec2& offset) {
    shadowColor = color;
    shadowOffset = offset;
    typeset->drawn = false;
}

void Label::enableBold() {
    bold = true;
    typeset->drawn = false;
}

void Label::enableItalic() {
    italic = true;
    typeset->drawn = false;
}

void Label::enableUnderline() { underlined = true; }

void Label::disableOutline() {
    outlineWidth = 0;
    typeset->drawn = false;
}

void Label::disableShadow() {
    shadowColor = {};
    typeset->drawn = false;
}

void Label::disableEffects() {
    // The two calls below also reset `drawn`, which covers the flags cleared here.
    bold = italic = underlined = false;
    disableOutline();
    disableShadow();
}

} // namespace engine
