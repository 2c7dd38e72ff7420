// A jewel's lines as the screens of the five elements tell them: each raises one of six
// attributes, which count from 0 as life, attack, spirit, defence, burst and morale.
#pragma once

#include "ui/kit/Labels.h"

inline constexpr int kJewelAttributes = 6;
inline constexpr int kNoAttribute = -1;
inline constexpr Color3B kAttributeNameColor{227, 245, 255};
inline constexpr Color3B kAttributeGainColor{44, 186, 21};

struct JewelGain {
    int type = kNoAttribute;
    int amount = 0; // at the general's level
    int jewelLevel = 0;
};

// The attribute of an ability's code.
int getJewelType(int code);
JewelGain jewelGainOf(int heroId, int element, int line);

// Empty for kNoAttribute.
std::string jewelAttributeName(int type);
std::string jewelAttributeIcon(int type);
// With the name at its right.
Sprite* addJewelAttribute(Node* parent, int type, TextLook name, const Vec2& place, const Vec2& anchor = kAtCentre);

// A line as a bar, as full as its jewel is good, under its attribute and amount.
struct JewelLineBar {
    // The place is that of the bar's upper left corner, the texts' that of their lower edge.
    void build(Node* parent, const Vec2& place, float textsY);
    void show(const JewelGain& gain) const;

    Sprite* frame = nullptr;
    Sprite* bar = nullptr;
    Label* name = nullptr;
    Label* amount = nullptr;
};
