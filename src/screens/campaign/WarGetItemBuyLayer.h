#pragma once

#include "core/YxLayer.h"

// Sells the pack that unlocks the luxury rewards of a group of awards: it shows what they
// come to in all, and how much of that could be claimed at once. It closes when it is paid.
class WarGetItemBuyLayer : public YxLayer {
public:
    // Null for a group without awards, or whose pack is not on sale.
    static WarGetItemBuyLayer* create(const WarGetItemStageData* stage) { return createRef<WarGetItemBuyLayer>(stage); }
    const char* className() const override { return "WarGetItemBuyLayer"; }
    using YxLayer::init;
    bool init(const WarGetItemStageData* offered);

    // The purchase has ended: 1 when it was paid.
    void RunFunction(int result) override;

private:
    void initElemShow(const PurchaseData& pack);
    void showTotals();

    Node* bg = nullptr;
    const WarGetItemStageData* stage = nullptr;
};
