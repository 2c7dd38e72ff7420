// Pictures that stretch.
#pragma once

#include <string>

#include "engine/Node.h"
#include "engine/SpriteFrame.h"

namespace engine {

// A picture whose corners keep their size while the rest stretches. The insets are
// the rectangle of the stretching middle, in picture pixels from the top left; an
// empty one means the middle third. Insets that reach too far are clamped.
class Scale9Sprite : public Node {
public:
    static Scale9Sprite* create();
    static Scale9Sprite* create(const std::string& path);
    static Scale9Sprite* create(const std::string& path, const Rect& capInsets);
    static Scale9Sprite* createWithTexture(Texture2D* texture, const Rect& capInsets = {});
    static Scale9Sprite* createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {});
    Scale9Sprite();

    bool init() override;
    bool initWithTexture(Texture2D* texture, const Rect& rect, const Rect& capInsets);
    // The size stays, unless there was no picture yet.
    void setTexture(const std::string& path);
    void setTexture(Texture2D* texture, const Rect& rect = {});
    Texture2D* getTexture() const { return texture; }
    Size getOriginalSize() const { return rect.size; }
    void setCapInsets(const Rect& value);
    const Rect& getCapInsets() const { return insets; }
    // Off: the picture is stretched as a whole.
    void setScale9Enabled(bool on);
    bool isScale9Enabled() const { return sliced; }
    void setFlippedX(bool on) { flippedX = on; }
    void setFlippedY(bool on) { flippedY = on; }
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    RefPtr<Texture2D> texture;
    Rect rect;
    Rect insets;
    bool sliced = true;
    bool flippedX = false, flippedY = false;
};

} // namespace engine
