// What the panels over the battle map have in common.
#pragma once

#include "ui/kit/Kit.h"

// Text that stays legible over any ground.
TextLook outlinedText(float size, const Vec2& anchor = kAtCentre, const Color3B& color = Color3B::WHITE);

inline float widthOf(const Node* node) { return node->getContentSize().width; }
inline float heightOf(const Node* node) { return node->getContentSize().height; }
// Where the content of a bar or a row begins, in its own space.
inline Vec2 leftMiddleOf(const Node* node, float x = 0) { return {x, heightOf(node) / 2}; }
void scaleToWidth(Node* node, float width);
// How much of a bar is filled; nothing of one without a maximum.
float filledShare(int value, int maximum);

// In a boss hunt the enemies don't show how much HP and MP they have left.
bool hidesHealth(const HistoryActor& general);

// What a general has on him: special effects by their ids, or states by their buff ids.
enum StateKind { kEffectKind = 0, kBuffKind = 1 };
std::vector<int> statesOf(HistoryActor& general, int kind);
// Null for an id that the tables lack.
Texture2D* stateIcon(int id, int kind);

// The goods ids of the items for battles that the player holds, in ascending order.
std::vector<int> heldBattleItems();
Texture2D* itemIcon(const GoodsItem& item);

// The skills that a general's group teaches, each with the level at which it does.
const IntMap& skillLevelsOf(const HistoryActor& general);
Texture2D* skillIcon(const SkillAttr& skill);
