#pragma once

#include "screens/activity_hub/ActiveElemData.h"
#include "ui/dialogs/ThreeCardsLayer.h"

// The goods of a reward of which the player takes one. Generals whom he has can't be chosen.
class OperateSelectLayer : public ThreeCardsLayer {
public:
    using Chosen = std::function<void(int goodsId)>;

    // The first three of them.
    static OperateSelectLayer* create(const std::vector<ActiveGoods>& goods, Chosen chosen) {
        return createRef<OperateSelectLayer>(goods, std::move(chosen));
    }
    const char* className() const override { return "OperateSelectLayer"; }
    using ThreeCardsLayer::init;
    bool init(const std::vector<ActiveGoods>& goods, Chosen whenChosen);

private:
    void take(int card) override;

    std::vector<ActiveGoods> options;
    Chosen chosen;
};
