// What the panels after battles between players are put together from.
#pragma once

std::string settlementPicture(const char* name);
// The scene that fills the screen.
Sprite* addSettlementGround(Node* screen, bool won);
struct SettlementHead {
    Sprite* strip; // behind the lines
    Sprite* crest; // behind the title
};
SettlementHead addSettlementHead(Sprite* ground, bool won, float top);
// The place is the middle of its right edge.
Label* addSettlementFigure(Node* parent, const char* name, const std::string& text, const Vec2& place);
