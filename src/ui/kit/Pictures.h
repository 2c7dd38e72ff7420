// Pictures by their path among the resources, and the placing of nodes.
#pragma once

// Anchors.
inline constexpr Vec2 kAtCentre{0.5f, 0.5f}, kAtLeft{0, 0.5f}, kAtRight{1, 0.5f}, kAtTop{0.5f, 1}, kAtBottom{0.5f, 0};
inline constexpr Vec2 kAtTopLeft{0, 1}, kAtTopRight{1, 1}, kAtBottomLeft{0, 0}, kAtBottomRight{1, 0};

inline constexpr Color4B kDialogVeil{0, 0, 0, 100};
inline constexpr Color4B kGuideVeil{0, 0, 0, 153}; // under pictures and rules that explain

Vec2 uiScreenCentre();
// In the node's own space.
inline Vec2 middleOf(const Node* node) { return {node->getContentSize().width / 2, node->getContentSize().height / 2}; }

// Adds a child at a place; answers the child.
template <class T>
T* uiAdd(Node* parent, T* child, const Vec2& place, const Vec2& anchor = kAtCentre) {
    child->setAnchorPoint(anchor);
    child->setPosition(place);
    parent->addChild(child);
    return child;
}
template <class T>
T* addCentred(Node* parent, T* child) {
    return uiAdd(parent, child, middleOf(parent));
}

Sprite* uiPicture(const std::string& path);
Sprite* addPicture(Node* parent, const std::string& path, const Vec2& place, const Vec2& anchor = kAtCentre);
// The sprite takes the whole new picture, and its size.
void uiSetPicture(Sprite* sprite, const std::string& path);
// The same for a texture. Null changes nothing.
void uiSetTexture(Sprite* sprite, Texture2D* texture);
// One frame of a unit's sheet, whose square frames stand one below the other.
void showUnitFrame(Sprite* figure, const std::string& sheet, int frame);
