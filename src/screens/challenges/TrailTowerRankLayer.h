#pragma once

#include "ui/kit/ListLayer.h"

struct TrailTowerRankData {
    static constexpr int kNotRanked = 9999;
    void loadJson(const Json::Value& entry);

    std::string Name;
    std::string ServerId;
    int RankId = 0;
    int Face = 1;
    int FaceBg = 1;
    int Num = 0; // the floor reached
};

// How far the players have climbed the trial tower, with the player's own standing below the list.
// A tap on a face shows that player's card.
class TrailTowerRankLayer : public ListLayer {
public:
    // Of the reply to "getGauntletRank".
    static TrailTowerRankLayer* create(Json::Value result) { return createRef<TrailTowerRankLayer>(std::move(result)); }
    const char* className() const override { return "TrailTowerRankLayer"; }
    using ListLayer::init;
    bool init(Json::Value result);

    // Null where there is none.
    const TrailTowerRankData* cellUpdateByIndex(int row) const;

private:
    int itemCount() const override { return static_cast<int>(ranks.size()); }
    ListCell* makeCell() override;
    void itemTapped(int row) override;

    void initBaseData(const Json::Value& result);
    void initBaseShow();
    void addOwnRow(Node* strip);

    std::vector<TrailTowerRankData> ranks;
    std::optional<TrailTowerRankData> myRank;
};
