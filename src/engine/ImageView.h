// A picture as a widget.
#pragma once

#include <string>

#include "engine/Scale9Sprite.h"
#include "engine/Widget.h"

namespace engine {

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
    void setContentSize(const Size& value) override;
    using Node::setContentSize;
    Size getVirtualRendererSize() const override;
    bool init() override;
    void setShading(Shading value) override;

protected:
    Widget* createCloned() const override { return ImageView::create(); }
    void copyFrom(const Widget* model) override;
    void adapt() override;

private:
    Scale9Sprite* picture = nullptr;
    std::string file;
    bool sliced = false;
};

} // namespace engine
