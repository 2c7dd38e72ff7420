#pragma once

#include "core/YxLayer.h"

class WorkshopPage;

// The treasure workshop. It holds one of its two pages, at first the transform page; only
// links from other screens lead to the older strengthen page.
class TreasureFunLayer : public YxLayer {
public:
    static TreasureFunLayer* create() { return createRef<TreasureFunLayer>(); }
    const char* className() const override { return "TreasureFunLayer"; }
    ~TreasureFunLayer() override;
    bool init() override;
    void onEnter() override;

    // A fresh page: 1 the strengthen page, all else the transform page.
    void chooseFunMenu(int tab);
    // A link into the page that is shown, by that page's own numbers.
    void setStrengthMenuState(int state);
    WorkshopPage* getCurPage() const { return curPage; }

private:
    WorkshopPage* curPage = nullptr;
};
