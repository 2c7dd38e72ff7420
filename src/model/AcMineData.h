#pragma once

#include "model/AcSpecificData.h"

// The mine of the month event: what each floor holds and costs, and what the player has dug up.
class AcMineData : public AcSpecificData {
public:
    static constexpr int kDoor = 999; // in a cell, in place of goods
    static constexpr int kLastStage = 5;

    struct AcMineShowRewardData {
        std::string title;
        int rank = 0;
        int costGoodsId = 0; // of one dig
        int costCount = 0;
        std::map<int, int> rewards; // goods id to count
    };
    using Cells = std::map<int, std::pair<int, int>>; // index to goods id and count

    // Of the configuration, or of a dig's reply, which names only what has changed.
    void loadJson(const Json::Value& mine) override;
    // The goods id, 0 for a covered cell, and the count.
    std::pair<int, int> contentOf(int floor, int cell) const;
    bool isLastRewardTaken() const;

    std::map<int, AcMineShowRewardData> floorRewards; // floors count from 0
    std::map<int, Cells> floorCells;
    int maxFloor = 1; // the highest reached, from 1

private:
    void loadRewards(const Json::Value& floors);
    void loadCells(const Json::Value& floors);
    void loadCosts(const Json::Value& floors);
};
