// Boxes to type into that are built in code.
#pragma once

#include "ui/kit/Pictures.h"

//     addTextBox(panel, "search", {.picture = kField, .hint = LL("chazhao")}, {310, 20}, [this] { search(); });
struct TextBoxLook {
    std::string picture;
    Size size{};        // none: the picture's
    Rect stretched{};   // the part of the picture that takes another size; none: its middle third
    std::string hint{}; // what an empty box says
    int longest = 0;    // characters; 0: any length
    float fontSize = 18;
    Color4B color = Color4B::WHITE;
    float hintSize = 0;                 // 0: as what is typed
    std::optional<Color4B> hintColor{}; // none: as what is typed
    std::string font{};                 // none: the interface's
    TextHAlignment align = TextHAlignment::LEFT;
    bool isPassword = false;
    Vec2 anchor = kAtCentre;
};

// onReturn hears the return key. The name is the node's: guides and tests find the box by it.
EditBox* addTextBox(Node* parent, const std::string& name, const TextBoxLook& look, const Vec2& place,
                    std::function<void()> onReturn = nullptr);
