// Texts in the font of the interface.
#pragma once

#include "ui/kit/Pictures.h"

//     addLabel(panel, LL("tishi"), {.size = 22, .color = kGold, .anchor = kAtLeft}, {20, 300});
struct TextLook {
    float size = 18;
    Color3B color = Color3B::WHITE; // changed later by setTextColor
    std::optional<Color4B> outline{};
    float outlineWidth = 1;
    Vec2 anchor = kAtCentre;
    float width = 0; // at which lines wrap; 0: they don't
    TextHAlignment align = TextHAlignment::LEFT;
    float spacing = 0; // after each letter
};

Label* addLabel(Node* parent, const std::string& text, const TextLook& look, const Vec2& place);
// For a label that is measured before it is placed, or that another widget takes.
Label* makeLabel(const std::string& text, const TextLook& look);

std::string uiFont();
// Runs of text that wrap together at the width.
RichText* uiRichText(float width, TextHAlignment alignment = TextHAlignment::LEFT);
