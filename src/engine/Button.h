// The button of layouts.
#pragma once

#include <string>

#include "engine/Label.h"
#include "engine/Scale9Sprite.h"
#include "engine/Widget.h"

namespace engine {

// Normal, pressed and disabled picture, and a title. While pressed it is 1 + zoom
// scale large; the zoom may be negative.
class Button : public Widget {
public:
    static Button* create(const std::string& normal = "", const std::string& pressed = "",
                          const std::string& disabled = "");
    bool init() override;
    void loadTextures(const std::string& normal, const std::string& pressed, const std::string& disabled = "");
    void loadTextureNormal(const std::string& path);
    void loadTexturePressed(const std::string& path);
    void loadTextureDisabled(const std::string& path);
    const std::string& getNormalFile() const { return files[NORMAL]; }
    void setScale9Enabled(bool on);
    void setCapInsets(const Rect& insets);
    void setZoomScale(float value) { zoom = value; }
    float getZoomScale() const { return zoom; }
    // Grows and shrinks over a moment instead of at once.
    void setPressedActionEnabled(bool on) { smooth = on; }

    void setTitleText(const std::string& text);
    std::string getTitleText() const;
    void setTitleColor(const Color3B& color);
    void setTitleFontSize(float size);
    void setTitleFontName(const std::string& font);
    Label* getTitleRenderer() const { return title; }

    Size getVirtualRendererSize() const override;

protected:
    Widget* createCloned() const override { return Button::create(); }
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    void fitParts() override;

private:
    enum Look { NORMAL, PRESSED, DISABLED };
    void load(Look look, const std::string& path);
    void zoomTo(float scale);

    Scale9Sprite* pictures[3] = {};
    std::string files[3];
    Label* title = nullptr;
    float zoom = 0.1f;
    bool smooth = false;
    bool sliced = false;
};

} // namespace engine
