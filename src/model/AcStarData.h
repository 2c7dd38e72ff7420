#pragma once

#include "model/AcLevelData.h"

// The month event's star search. The stars of a tab open its three boxes.
class AcStarData : public AcLevelData {
public:
    enum BoxStatus { kNotReached, kClaimable, kClaimed };
    static constexpr int boxStars[] = {10, 20, 30};

    AcStarData() : AcLevelData(AC_STAR, vxData->m_mStarSearchTabTitle, vxData->m_mStarSearchTabWarIds) {}

    // Of the box that was tapped last.
    virtual int getCurrentBoxStar() { return currentBoxStar; }
    virtual void setCurrentBoxStar(int stars) { currentBoxStar = stars; }
    // stars: an array of those whose boxes were claimed.
    void markClaimed(const Json::Value& stars, int tab);

    std::map<int, std::map<int, BoxStatus>> boxStatusMap; // tab to the stars that a box asks for

protected:
    void loadTab(const Json::Value& tabData, int tab) override;

private:
    int currentBoxStar = 0;
};
