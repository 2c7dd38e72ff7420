// Pictures cut to a shape.
#pragma once

#include "engine/Node.h"

namespace engine {

// Shows its children only where the stencil has something; inverted: only where it
// has nothing. Cheap enough for twenty on one screen, and nests.
class ClippingNode : public Node {
public:
    static ClippingNode* create();
    static ClippingNode* create(Node* stencil);
    void setStencil(Node* node);
    Node* getStencil() const { return stencil; }
    void setInverted(bool on) { inverted = on; }
    bool isInverted() const { return inverted; }
    // A picture's pixels count where their alpha is above it. 0 to 1.
    void setAlphaThreshold(float value) { alphaThreshold = value; }
    float getAlphaThreshold() const { return alphaThreshold; }
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) override;
    void onEnter() override;
    void onExit() override;
    ~ClippingNode() override;

private:
    RefPtr<Node> stencil;
    bool inverted = false;
    float alphaThreshold = 0;
};

} // namespace engine
