#pragma once

#include "core/ConfirmLayer.h"
#include "model/FirstRechargeModel.h"

// Offers four top-ups and shows the goods that come with the player's first. The last is recommended to
// who chooses another.
class FirstRechargeLayer : public YxLayer {
public:
    // Of what the model holds.
    static FirstRechargeLayer* create() { return createRef<FirstRechargeLayer>(); }
    const char* className() const override { return "FirstRechargeLayer"; }
    bool init() override;
    void onEnter() override;

    void RunFunction(int payOutcome) override;
    void callBackConfirm() override; // takes the recommended one
    void callBackCancel() override;  // keeps to his own choice

private:
    void showTexts();
    void loadControl();
    void loadProductCell(int number);
    void choose(int number);
    void buy(int number);

    Node* bg = nullptr;
    std::map<int, FirstRechargeProductInfo> products; // the model's may change meanwhile
    int chosen = -1;
};

// Recommends a top-up over all screens. Its close button buys nothing.
class SpecialConfirmLayer : public ConfirmLayer {
public:
    static SpecialConfirmLayer* create(const FirstRechargeProductInfo& recommended, EventDelegate* delegate) {
        return createRef<SpecialConfirmLayer>(recommended, delegate);
    }
    const char* className() const override { return "SpecialConfirmLayer"; }
    using ConfirmLayer::init;
    bool init(const FirstRechargeProductInfo& recommended, EventDelegate* delegate);

private:
    void cancel() override;
};
