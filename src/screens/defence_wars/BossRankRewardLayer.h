#pragma once

#include "screens/rankings/RankRewardLayer.h"

// What the ranks of the boss war bring when the week is over. It only shows the table.
class BossRankRewardLayer : public RankRewardLayer {
public:
    static BossRankRewardLayer* create() { return createRef<BossRankRewardLayer>(); }
    const char* className() const override { return "BossRankRewardLayer"; }
    bool init() override {
        if (!ListLayer::init()) return false;
        addPictureHeading(addRewardPanel(LL("paiming")));
        setRows(rankRewards(vxData->m_mBossWarRank, &BossWarRankListData::reward));
        return true;
    }
};
