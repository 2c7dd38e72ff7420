// Pictures of nodes.
#pragma once

#include <string>

#include "engine/Node.h"
#include "engine/Sprite.h"

namespace engine {

// Takes the drawing of nodes, and shows it from its own lower left corner.
class RenderTexture : public Node {
public:
    static RenderTexture* create(int width, int height);
    bool init(int width, int height);
    void clear(const Color4B& color);
    // Draws the node's subtree where it stands in its parent's space.
    void render(Node* node);
    Sprite* getSprite() const { return sprite; }
    Texture2D* getTexture() const { return texture; }
    bool saveToFile(const std::string& path);

private:
    RefPtr<Texture2D> texture;
    Sprite* sprite = nullptr;
};

} // namespace engine
