#pragma once

#include "ui/goods/LotteryLayer.h"

// A calmer version of the chest's show: the cards lie still, each needs a tap of its own,
// and only rare goods are kept for the last.
class LottoGoodShow : public LotteryLayer {
public:
    static LottoGoodShow* create(std::map<int, std::map<int, int>> goods) {
        return createRef<LottoGoodShow>(std::move(goods));
    }
    ~LottoGoodShow() override;
    const char* className() const override { return "LottoGoodShow"; }

    void onTouchMoved(Touch*, Event*) override {}

private:
    void showBestCardLast() override;
    Vec2 placeAmongOthers(int card) const override;
    void lureToTouch(Node*) override {}
};
