#pragma once

#include "core/YxLayer.h"

// Up to three things side by side, of which the player marks one and takes it. A tap outside
// closes it.
class ThreeCardsLayer : public YxLayer {
public:
    bool onTouchBegan(Touch* touch, Event*) override;
    void onTouchEnded(Touch*, Event*) override;

protected:
    static constexpr int kCards = 3;

    // reminder: what it says as long as nothing is marked.
    using YxLayer::init;
    bool init(const std::string& title, const std::string& reminder);
    // In their order. A card without an icon stays blank and can't be marked.
    void addCard(Node* icon, const std::string& name);
    // Closes the last card, with a stamp that says why.
    void barCard(const std::string& stamp);
    // The card, from 1, that the player has marked and takes.
    virtual void take(int card) = 0;

private:
    void mark(int card);

    struct Card {
        Sprite* ground;
        Node* box = nullptr;
        Node* tick = nullptr;
    };
    std::vector<Card> cards;
    Sprite* panel = nullptr;
    int marked = 0;
    bool isOutside = false;
};
