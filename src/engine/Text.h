// Text as a widget.
#pragma once

#include <functional>
#include <string>

#include "engine/Label.h"
#include "engine/Widget.h"

namespace engine {

// A text area when its size does not follow the text.
class Text : public Widget {
public:
    static Text* create(const std::string& text = "", const std::string& font = "", float size = 20);
    bool init() override;
    void setString(const std::string& text);
    const std::string& getString() const;
    int getStringLength() const;
    void setFontSize(float size);
    float getFontSize() const;
    void setFontName(const std::string& font);
    void setTextColor(const Color4B& color);
    Color4B getTextColor() const;
    // A size of 0 on an axis follows the text there.
    void setTextAreaSize(const Size& size);
    const Size& getTextAreaSize() const { return area; }
    void setTextHorizontalAlignment(TextHAlignment value);
    void setTextVerticalAlignment(TextVAlignment value);
    void enableOutline(const Color4B& color, float width = -1);
    void enableShadow(const Color4B& color = Color4B::BLACK, const Vec2& offset = {2, -2});
    void disableEffects();
    void setLineSpacing(float points);
    void setLetterSpacing(float points);
    Label* getLabel() const { return label; }

    Size getVirtualRendererSize() const override;

protected:
    Widget* createCloned() const override { return Text::create(); }
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    void fitParts() override;

private:
    Label* label = nullptr;
    Size area;
    // What the label does not tell again, for copies.
    std::function<void(Text*)> outline, shadow;
    float lineSpacing = 0;
};

// A text in a bitmap font.
class TextBMFont : public Widget {
public:
    static TextBMFont* create(const std::string& text = "", const std::string& fntFile = "");
    bool init() override;
    void setString(const std::string& text);
    const std::string& getString() const;
    void setFntFile(const std::string& path);
    Size getVirtualRendererSize() const override;

protected:
    Widget* createCloned() const override { return TextBMFont::create(); }
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    void fitParts() override;

private:
    Label* label = nullptr;
    std::string file;
};

} // namespace engine
