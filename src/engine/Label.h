// Text on the screen.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/Sprite.h"

namespace engine {

// One text in one look. Its size is right as soon as text, font or width has been
// set: the height is lines times line height, letter spacing follows every letter,
// an empty text has no size. Chinese text wraps between any two characters.
class Label : public Node {
public:
    static Label* create();
    // A wrap width of 0 gives one line for each line of the text.
    static Label* createWithTTF(const std::string& text, const std::string& font, float size,
                                const Size& dimensions = {}, TextHAlignment h = TextHAlignment::LEFT,
                                TextVAlignment v = TextVAlignment::TOP);
    // In the standard font, whatever the name.
    static Label* createWithSystemFont(const std::string& text, const std::string& font, float size,
                                       const Size& dimensions = {}, TextHAlignment h = TextHAlignment::LEFT,
                                       TextVAlignment v = TextVAlignment::TOP);
    static Label* createWithBMFont(const std::string& fntFile, const std::string& text,
                                   TextHAlignment h = TextHAlignment::LEFT, float maxLineWidth = 0);
    Label();
    ~Label() override;

    void setString(const std::string& text);
    const std::string& getString() const { return text; }
    // In characters, not bytes.
    int getStringLength() const;
    int getStringNumLines() const;
    void setFont(const std::string& file);
    const std::string& getFont() const { return font; }
    void setFontSize(float size);
    float getFontSize() const { return fontSize; }
    void setBMFont(const std::string& fntFile);

    // The letters' colour with alpha, apart from the node's tint.
    void setTextColor(const Color4B& value);
    const Color4B& getTextColor() const { return textColor; }
    // A width of -1 is the standard one.
    void enableOutline(const Color4B& color, float width = -1);
    void enableShadow(const Color4B& color = Color4B::BLACK, const Vec2& offset = {2, -2});
    void enableBold();
    void enableItalic();
    void enableUnderline();
    void disableOutline();
    void disableShadow();
    void disableEffects();

    void setLetterSpacing(float points);
    float getLetterSpacing() const { return letterSpacing; }
    // 0: the font's own.
    void setLineHeight(float points);
    float getLineHeight() const;
    // Added to the line height.
    void setLineSpacing(float points);
    // Wraps at the width; the label is as wide as its longest line. 0: no wrapping.
    void setMaxLineWidth(float width);
    float getMaxLineWidth() const { return maxLineWidth; }
    // A fixed box, in which the lines are aligned; a width or height of 0 follows the text.
    void setDimensions(float width, float height);
    const Size& getDimensions() const { return dimensions; }
    void setWidth(float width) { setDimensions(width, dimensions.height); }
    void setHeight(float height) { setDimensions(dimensions.width, height); }
    void setAlignment(TextHAlignment h, TextVAlignment v = TextVAlignment::TOP);
    void setHorizontalAlignment(TextHAlignment h) { setAlignment(h, vAlignment); }
    void setVerticalAlignment(TextVAlignment v) { setAlignment(hAlignment, v); }
    TextHAlignment getHorizontalAlignment() const { return hAlignment; }
    TextVAlignment getVerticalAlignment() const { return vAlignment; }
    // A node that stands for one letter: moving, scaling or hiding it moves, scales or
    // hides the letter. Null past the end.
    Sprite* getLetter(int index);
    // The letter's square in the label; empty past the end.
    Rect getLetterRect(int index);

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    class Letter;
    struct Pass;
    struct Typeset;
    void layOut();
    void placeLetters();
    void computePens();
    float getOwnLineHeight() const;
    void chooseScale(float wanted);
    std::vector<Pass> passes() const;
    void drawUnderlines(Renderer* renderer, const Transform& transform) const;
    Rect squareOf(int index) const;
    void fitLetter(int index, Node* letter) const;
    void drawLetter(int index, const Node& letter, Renderer* renderer, const Transform& transform) const;

    std::string text;
    std::string font;
    std::string bitmapFont;
    float fontSize = 20;
    Size dimensions;
    float maxLineWidth = 0;
    TextHAlignment hAlignment = TextHAlignment::LEFT;
    TextVAlignment vAlignment = TextVAlignment::TOP;
    Color4B textColor = Color4B::WHITE;
    Color4B outlineColor, shadowColor;
    float outlineWidth = 0;
    Vec2 shadowOffset;
    float letterSpacing = 0, lineHeight = 0, lineSpacing = 0;
    bool bold = false, italic = false, underlined = false;
    std::unique_ptr<Typeset> typeset;
    std::map<int, RefPtr<Sprite>> letters; // those that have a node
};

} // namespace engine
