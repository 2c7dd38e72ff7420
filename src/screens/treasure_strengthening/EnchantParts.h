// What the panes and pop-ups of enchanting show alike. Slots count from 0.
#pragma once

#include "ui/kit/Buttons.h"

class HistoryGoods;
class SeidElemSprite;

inline constexpr const char* kTickBoxPicture = "img_ui/treasure/new/1/cont_5.png";
inline constexpr const char* kTickPicture = "img_ui/treasure/new/1/icon_4.png";

// False without a treasure.
bool isEnchantSlotOpen(const HistoryGoods* treasure, int slot);
// The effect in an open slot; else 0.
int enchantmentIn(const HistoryGoods* treasure, int slot);
// Empty for an effect that the table lacks.
std::string enchantmentName(int seid);
// "Lv.10" and the words for an enchantment.
std::string enchantSlotTitle(int slot);

// The effect's picture, which tells about it when tapped; for 0 the lock.
void showEnchantment(SeidElemSprite* icon, int seid);
CheckBox* addTickBox(Node* parent, const std::string& name, const Vec2& place, const Vec2& anchor,
                     std::function<void(bool ticked)> changed);
void addEnchantDivider(Node* parent, float width, const Vec2& place, const Vec2& anchor);
// In the upper right corner of a pop-up's panel.
void addCornerCross(Node* panel, std::function<void()> close);
