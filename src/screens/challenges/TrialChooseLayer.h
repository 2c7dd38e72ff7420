#pragma once

#include "core/YxLayer.h"

// The trials as a row of cards. An open one leads to the trial screen, a locked one lists
// its generals. Nothing in the game opens it.
class TrialChooseLayer : public YxLayer {
public:
    static TrialChooseLayer* create() { return createRef<TrialChooseLayer>(); }
    const char* className() const override { return "TrialChooseLayer"; }
    bool init() override;

private:
    void initShow();
    void addCard(const TrialBase& trial);
    void initTouch();

    ScrollView* scrollView = nullptr;
    std::vector<Sprite*> cards; // each has its trial's id as its tag
};
