// Panels.
#pragma once

#include <string>

#include "engine/Scale9Sprite.h"
#include "engine/Widget.h"

namespace engine {

// A panel: background, clipping, children placed by hand or in a row.
class Layout : public Widget {
public:
    enum class Type { ABSOLUTE, HORIZONTAL, VERTICAL };
    static Layout* create();
    Layout();
    bool init() override;
    void setClippingEnabled(bool on) { clipping = on; }
    bool isClippingEnabled() const { return clipping; }
    void setLayoutType(Type value);
    void setBackGroundColor(const Color3B& color, uint8_t opacity = 255);
    void removeBackGroundColor();
    void setBackGroundImage(const std::string& path);
    void setBackGroundImageScale9Enabled(bool on);
    void setBackGroundImageCapInsets(const Rect& insets);
    void removeBackGroundImage();
    // Places the children at once.
    virtual void forceDoLayout();
    void setContentSize(const Size& value) override;
    using Node::setContentSize;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;
    bool opensTouchesAt(const Vec2& world) const override;

protected:
    Widget* createCloned() const override { return Layout::create(); }
    void copyFrom(const Widget* model) override;

    bool clipping = false;

private:
    Type type = Type::ABSOLUTE;
    Color4B background;
    Scale9Sprite* backgroundImage = nullptr;
};

} // namespace engine
