/*
 * Sets the grey or normal shading on one node or on a whole tree, by recursion.
 */
#include "core/SpriteGray.h"

namespace {

// The index counts among this node's direct children only; deeper levels get -1, so nothing is
// left out there.
void shadeTree(Node* node, int skipIndex, Shading shading) {
    node->setShading(shading);
    const std::vector<Node*> children = node->getChildren();
    for (int i = 0; i < static_cast<int>(children.size()); ++i)
        if (i != skipIndex) shadeTree(children[i], -1, shading);
}

} // namespace

void addSpriteGray(Node* node) { node->setShading(Shading::GREY); }

void removeSpriteGray(Node* node) { node->setShading(Shading::NORMAL); }

void addSpriteGrayAndChild(Node* node, int skipIndex) { shadeTree(node, skipIndex, Shading::GREY); }

void removeSpriteGrayAndChild(Node* node, int skipIndex) { shadeTree(node, skipIndex, Shading::NORMAL); }
