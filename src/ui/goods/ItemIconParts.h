// What the square icons of items have in common: their frames in three sizes, pictures
// and lights, the finger's tap, and the dialogs that tell about an item.
#pragma once

#include "ui/kit/Kit.h"

class GoodsItem;
class HistoryGoods;

// By the icon's scale: 1.0, 0.8, and the small one for everything else.
enum class IconSize { LARGE, MIDDLE, SMALL };
IconSize iconSize(float scale);

// The ground of an icon, and the rim that lies over the item's picture.
struct IconFrame {
    std::string ground;
    std::string rim;
};
IconFrame plainIconFrame(IconSize size);
// number: the item's GetUIBgFrame(). The small icons have one frame for all.
IconFrame gradedIconFrame(IconSize size, int number);
IconFrame setIconFrame(IconSize size, int number); // of the older set, for special looks
const char* brokenMark(IconSize size);
std::string starPicture(int stars);

// --- nodes ----------------------------------------------------------------
// The item's own picture, or the question mark of an unknown one.
std::string itemPicture(int goodsId);
Sprite* itemSprite(int goodsId);
void showItem(Sprite* sprite, int goodsId);
void showStars(Sprite* sprite, const GoodsItem& item); // hidden for an item without any
Label* iconLabel(const std::string& text, float size, const Color4B& color, const Color4B& outline);
void showNode(Node* node, bool shown);
// For a name that may be longer than its place.
inline void shrinkToWidth(Node* node, float width) {
    node->setScale(width / std::max(width, node->getContentSize().width));
}

// The light that tells how far an item is strengthened.
std::string strengthenLightFile();
Armature* makeStrengthenLight(float scale);
const char* strengthenMovement(int level);
// "+12" and the light of that level; neither below level 1.
void showStrength(Label* label, Armature* light, int level);

template <class T>
T* addPart(Node* parent, T* child, const Vec2& position, bool shown = true, int z = 0) {
    child->setPosition(position);
    child->setVisible(shown);
    parent->addChild(child, z);
    return child;
}

// --- taps -----------------------------------------------------------------
bool isShownWhole(const Node* node); // it and all above it

// --- dialogs --------------------------------------------------------------
// Over each section of what a dialog tells about an item.
inline constexpr TextLook kItemHeading{
    .size = 16, .color = {255, 255, 166}, .outline = Color4B(0, 0, 0, 100), .anchor = kAtTopLeft};

// Of the open screen that the node is on. What opens from there must not lie under it.
int orderOfScreen(const Node* node);
// What a consumable is, with a look into the boxes among them.
void openConsumeInfo(int goodsId, int z = 0);
// The same for any item, to be looked at only. The dialog gets a copy: the icon may be
// gone, and the item used up, before it closes.
void openItemInfo(const HistoryGoods& goods, int z = 0);
// Whichever of the two fits.
void openGoodsInfo(int goodsId, int z = 0);
// A general's token or outfit shows him; false for all other goods.
bool openGeneralOf(const HistoryGoods& goods, int z = 0);
