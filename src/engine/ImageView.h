// A picture as a widget.
#pragma once

#include <string>

#include "engine/Scale9Sprite.h"
#include "engine/Widget.h"

namespace engine {

// A widget whose look comes from a single sprite. Create it with create(), since init() makes that
// sprite and the other methods use it without a check.
class ImageView : public Widget {
public:
    static ImageView* create(const std::string& path = "");
    void loadTexture(const std::string& path);
    void loadTexture(Texture2D* texture);
    const std::string& getFile() const { return file; }
    void setTextureRect(const Rect& rect);
    void setScale9Enabled(bool on);
    bool isScale9Enabled() const { return sliced; }
    void setCapInsets(const Rect& insets);
    void setFlippedX(bool on);
    Texture2D* getTexture() const { return picture->getTexture(); }
    Size getVirtualRendererSize() const override;
    bool init() override;

protected:
    Widget* createCloned() const override { return ImageView::create(); }
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    void fitParts() override;

private:
    // Null until init() has run; added there as an own child of the widget.
    Scale9Sprite* picture = nullptr;
    // Empty when the texture was given directly instead of by path.
    std::string file;
    Rect part;
    bool flippedX = false;
    bool sliced = false;
};

} // namespace engine
