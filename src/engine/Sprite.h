// Pictures on the screen.
#pragma once

#include <string>

#include "engine/Node.h"
#include "engine/Renderer.h"
#include "engine/SpriteFrame.h"

namespace engine {

// A picture, or a part of one, at the node's size. A rectangle may reach outside
// its picture: the outside stays empty. An empty sprite with a size is a hit area.
class Sprite : public Node {
public:
    static Sprite* create();
    static Sprite* create(const std::string& path);
    static Sprite* create(const std::string& path, const Rect& rect);
    static Sprite* createWithTexture(Texture2D* texture);
    static Sprite* createWithTexture(Texture2D* texture, const Rect& rect, bool rotated = false);
    static Sprite* createWithSpriteFrame(SpriteFrame* frame);
    static Sprite* createWithSpriteFrameName(const std::string& name);
    Sprite();
    ~Sprite() override;

    bool init() override;
    bool initWithFile(const std::string& path);
    bool initWithFile(const std::string& path, const Rect& rect);
    bool initWithTexture(Texture2D* texture);
    // The one that all others end in.
    virtual bool initWithTexture(Texture2D* texture, const Rect& rect, bool rotated);
    bool initWithSpriteFrame(SpriteFrame* frame);

    // Keeps the rectangle and the size, unless the sprite had no texture yet.
    void setTexture(Texture2D* texture);
    // Takes the whole new picture and its size.
    void setTexture(const std::string& path);
    Texture2D* getTexture() const { return texture; }
    void setTextureRect(const Rect& rect);
    void setTextureRect(const Rect& rect, bool rotated, const Size& size);
    const Rect& getTextureRect() const { return rect; }
    void setSpriteFrame(SpriteFrame* frame);
    void setSpriteFrame(const std::string& frameName);
    SpriteFrame* getSpriteFrame() const;
    void setFlippedX(bool on) { flippedX = on; }
    void setFlippedY(bool on) { flippedY = on; }
    bool isFlippedX() const { return flippedX; }
    bool isFlippedY() const { return flippedY; }
    void setBlendMode(BlendMode mode) { blend = mode; }
    BlendMode getBlendMode() const { return blend; }

    // The four corners in the node's own space, without the part of the rectangle
    // that lies outside the picture. False when nothing is left.
    bool buildQuad(Vertex corners[4]) const;

    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;

private:
    RefPtr<Texture2D> texture;
    Rect rect;
    bool rotated = false;
    bool flippedX = false, flippedY = false;
    BlendMode blend = BlendMode::NORMAL;
};

} // namespace engine
