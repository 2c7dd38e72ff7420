#pragma once

#include "core/YxWidget.h"

class GoodsElemSprite;

// One card of the flip-card game. It turns one way after the other, in the order in which that was asked for.
class FlipCardCell : public YxWidget {
public:
    // Its tag is its position on the board.
    static FlipCardCell* create(int goodsId) { return createRef<FlipCardCell>(goodsId); }
    using YxWidget::init;
    bool init(int goodsId);

    // As at the start of a game.
    void updateShow(int goodsId);
    bool isFaceUp() const { return faceUp; }
    void addFlipCardToQueue(bool toFront) { flipQueue.push_back(toFront); }
    // Its pair has been found.
    void reomeOut();
    void update(float) override;

private:
    bool initElemShow();
    void flipTheCard(bool toFront);
    void endTurn(bool toFront);

    Widget* card = nullptr;
    Node *back = nullptr, *front = nullptr;
    GoodsElemSprite* icon = nullptr;
    Text* nameText = nullptr;
    std::deque<bool> flipQueue; // true: face up
    bool faceUp = false;
    bool removed = false; // leaves the board, or has left it
};
