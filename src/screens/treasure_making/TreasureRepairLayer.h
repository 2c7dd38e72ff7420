#pragma once

#include "core/YxLayer.h"
#include "screens/items/TreasureTransformData.h"

class TreasureBoxSprite;

// Opens in place of the strengthening for a broken treasure: the player gives up another
// one of its stars to mend it.
class TreasureRepairLayer : public YxLayer {
public:
    static TreasureRepairLayer* create(const HistoryGoods* broken) { return createRef<TreasureRepairLayer>(broken); }
    const char* className() const override { return "TreasureRepairLayer"; }
    using YxLayer::init;
    bool init(const HistoryGoods* broken);

    // The picker's answer.
    void updateRTDate(std::map<int, std::map<int, int>> picked) override;
    using YxLayer::updateRTDate;
    const TreasureGroups& getCandidates() const { return materialMap; }

private:
    void initData();
    void touchTreasureBoxCallBack();
    void sendNetRequest();
    void onHttpRequestCompleted(const std::string& givenUpId);

    TreasureBoxSprite* treasureBox = nullptr;
    TreasureGroups materialMap;
    int pickStar = 1;
    std::map<int, int> pickedMap;
    std::string brokenId;
    std::string chosenId; // empty while the slot is
};
