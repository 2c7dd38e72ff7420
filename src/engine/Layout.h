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
    ~Layout() override;
    bool init() override;
    // What lies outside is neither seen nor touched.
    void setClippingEnabled(bool on) { clipping = on; }
    bool isClippingEnabled() const { return clipping; }
    // In a row from the left, or in a column from the top.
    void setLayoutType(Type value);
    void setBackGroundColor(const Color3B& color, uint8_t opacity = 255);
    void removeBackGroundColor();
    void setBackGroundImage(const std::string& path);
    void setBackGroundImageScale9Enabled(bool on);
    void setBackGroundImageCapInsets(const Rect& insets);
    void removeBackGroundImage();
    // The picture's own size.
    Size getBackGroundImageSize() const { return image ? image->getOriginalSize() : Size(); }
    // Places the children at once; otherwise they are placed before the next draw.
    virtual void forceDoLayout();
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;
    bool opensTouchesAt(const Vec2& world) const override;

protected:
    Widget* createCloned() const override { return Layout::create(); }
    void copyFrom(const Widget* model) override;
    void onLookChanged() override;
    void fitParts() override { placed = false; }
    void onChildrenChanged() override { placed = false; }
    // What is still to be laid out; called before every draw.
    virtual void settle();

    bool clipping = false;

private:
    Scale9Sprite* ensureImage();

    Type type = Type::ABSOLUTE;
    bool placed = false; // the children, since something has changed
    Color4B background;
    // Drawn with the panel itself, so that it lies under every child.
    RefPtr<Scale9Sprite> image;
    std::string imageFile;
};

} // namespace engine
