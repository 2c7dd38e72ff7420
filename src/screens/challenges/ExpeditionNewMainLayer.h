#pragma once

#include "core/YxLayer.h"

// The choice of the journey's difficulty, a card for each. The journey's screen opens it and
// hears of a plan that the server has taken. A tap beside the cards closes it.
class ExpeditionNewMainLayer : public YxLayer {
public:
    static ExpeditionNewMainLayer* create() { return createRef<ExpeditionNewMainLayer>(); }
    const char* className() const override { return "ExpeditionNewMainLayer"; }

    bool init() override;
    void onTouchEnded(Touch*, Event*) override { removeFromParent(); }
    // The chosen journey is confirmed.
    void callBackConfirm() override;

private:
    void initList();
    void fillCard(Node* card, int position);
    void choose(int position);
    void sendRequest(int type);

    std::vector<const NetMapName*> mMapNameMap;
    int iSelectIdx = 0;
};
