#pragma once

#include "ui/kit/ListLayer.h"

struct FloorClimber {
    void loadJson(const Json::Value& entry);

    std::string name;
    std::string serverId;
    int rankId = 0;
    int face = 1;
    int faceBg = 1;
    int num = 0;   // the floors that he has passed
    int round = 0; // in which he did so
};

// How far the players have climbed floors, with the player's own standing below the list. A tap on a face shows
// that player's card. Each mode's ranking derives from it.
class FloorRankLayer : public ListLayer {
public:
    static constexpr int kNotRanked = 9999;

    // Null where there is none.
    const FloorClimber* cellUpdateByIndex(int row) const;

protected:
    // result: "arr" and "myRank" of a reply. Where rounds count they have a column of their own.
    bool init(const Json::Value& result, bool countsRounds);
    int getOwnRank() const { return myRank ? myRank->rankId : kNotRanked; }

    Sprite* panel = nullptr;

private:
    int itemCount() const override { return static_cast<int>(ranks.size()); }
    ListCell* makeCell() override;
    void itemTapped(int row) override;

    void initBaseData(const Json::Value& result);
    void initBaseShow();
    void addOwnRow(Node* strip);

    std::vector<FloorClimber> ranks;
    std::optional<FloorClimber> myRank;
    bool hasRounds = false;
};
