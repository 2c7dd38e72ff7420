#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/ActiveElemData.h"

class HumbleGoodsSprite;

// Asks how often the player makes an exchange, as far as his goods and its limit go.
class OperateWelfarePopLayer : public YxLayer {
public:
    using Confirmed = std::function<void(int times)>;

    // done: how often he has made it already.
    static OperateWelfarePopLayer* create(const ActiveElemGoodsData& row, int done, Confirmed confirmed) {
        return createRef<OperateWelfarePopLayer>(row, done, std::move(confirmed));
    }
    const char* className() const override { return "OperateWelfarePopLayer"; }
    using YxLayer::init;
    bool init(const ActiveElemGoodsData& row, int done, const Confirmed& confirmed);

    // By what he owns and by the limit; below 1 when not even one is possible.
    static int mostExchanges(const ActiveElemGoodsData& row, int done);

private:
    struct Shown {
        ActiveGoods goods;
        HumbleGoodsSprite* icon;
    };

    // Outwards from the arrow: direction -1 to the left.
    void addIcon(std::vector<Shown>& row, const ActiveGoods& goods, float direction);
    void addButtons(const Confirmed& confirmed);
    void choose(int times);

    Sprite* panel = nullptr;
    Label* count = nullptr;
    std::vector<Shown> costs, rewards;
    int exchangeCount = 1;
    int maxExchange = 1;
};
