#pragma once

#include "core/YxLayer.h"
#include "model/ItemDataCount.h"

// The pack that is offered for less than an hour. It closes by itself when the time is over.
class PopGiftLayer : public YxLayer {
public:
    // Shows the gift that the player record holds now.
    static PopGiftLayer* create() { return createRef<PopGiftLayer>(); }
    const char* className() const override { return "PopGiftLayer"; }
    bool init() override;
    void RunFunction(int payOutcome) override;

    static std::string clockText(int seconds);

private:
    void setUI();
    void reloadList();
    void endOffer();

    Json::Value gift;
};
