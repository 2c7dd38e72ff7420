/*
 * Builds the shared pieces of a settlement panel under the parent given, choosing pictures by
 * whether the battle was won. A screen makes the ground first, since the head is placed from that
 * sprite's middle.
 */
#include "battle/hud/SettlementParts.h"

#include "ui/kit/Kit.h"

std::string settlementPicture(const char* name) { return Fmt("img_ui/pvp/sub_interface/settlement/%s.png", name); }

Sprite* addSettlementGround(Node* screen, bool won) {
    return addPicture(screen, settlementPicture(won ? "bg_victory" : "bg_defeat"), uiScreenCentre());
}

SettlementHead addSettlementHead(Sprite* ground, bool won, float top) {
    const float middle = middleOf(ground).x;
    Sprite* strip = addPicture(ground, settlementPicture(won ? "cont_3" : "cont_2"), middleOf(ground));
    Sprite* crest = addPicture(ground, settlementPicture("cont_1"), {middle, top - 117});
    addPicture(ground, settlementPicture(won ? "text_1" : "text_5"), {middle, top - 95});
    return {strip, crest};
}

Label* addSettlementFigure(Node* parent, const char* name, const std::string& text, const Vec2& place) {
    Label* label = addLabel(parent, text, {.size = 20, .outline = Color4B(17, 17, 17, 255), .anchor = kAtRight}, place);
    // The name lets a screen find the figure again among the parent's children.
    label->setName(name);
    return label;
}
