#pragma once

#include "screens/rankings/RankBoard.h"
#include "screens/rankings/RankDataElem.h"

// The columns of one entry, for the rows of the ranking screen's list and for the player's
// own line below them. Its origin is the left edge of the list, at the height of the texts.
class RankLine : public Node {
public:
    static constexpr float kColumnX[] = {48, 223, 348, 452};
    struct NodeNames {
        const char *rank, *name, *level, *score;
    };

    using Node::init;
    bool init(const NodeNames& names);
    void show(const RankDataElem& entry);
    // Never for a guild, whose badge stands in the face's place.
    bool isFaceTouched(const Touch* touch) const;

private:
    void showOutfits(const std::map<int, int>& counts);

    Label* rankLab = nullptr;
    RankFace avatar;
    Sprite* badgeSp = nullptr;
    Label* nameLab = nullptr;
    Label* levelLab = nullptr;
    Label* numLab = nullptr;
    Node* fashionNode = nullptr;
};
