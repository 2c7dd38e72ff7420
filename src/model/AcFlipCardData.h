#pragma once

#include "model/AcSpecificData.h"
#include "model/RewardTiers.h"

// The month event's flip cards: sixteen cards with eight pairs among them. A new game is dealt whenever the screen
// opens or a game has ended.
class AcFlipCardData : public AcSpecificData {
public:
    static constexpr int kCards = 16;

    void loadJson(const Json::Value& game) override;
    bool isPlayable() const override;

    void initData();
    int goodsAt(int position) const;
    bool isMatched(int position) const { return matched.contains(position); }
    // A card lies face up now. Every second one closes a pair.
    void flipCard(int position);
    // A matched card has left the board; the last one ends the game.
    void cardActionCompleted();

    int times = 0; // games left today
    int steps = 0; // cards turned in the present one
    std::vector<RewardTier> rewardTiers;

private:
    void randomCards();

    std::vector<int> cards;     // position to kind
    std::vector<int> flipOrder; // positions
    std::set<int> matched;      // positions
    int removedCount = 0;
};
