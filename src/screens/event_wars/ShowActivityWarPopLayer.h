/*
 * Declares a dialog that keeps a chosen count from 0 up to a given maximum and reports it once, on
 * confirmation.
 */
#pragma once

#include "core/YxLayer.h"

// Asks how many of the missing stars the player buys.
class ShowActivityWarPopLayer : public YxLayer {
public:
    static ShowActivityWarPopLayer* create(int maxCount, int unitPrice, std::function<void(int count)> confirmed) {
        return createRef<ShowActivityWarPopLayer>(maxCount, unitPrice, std::move(confirmed));
    }
    const char* className() const override { return "ShowActivityWarPopLayer"; }
    using YxLayer::init;
    bool init(int most, int price, std::function<void(int)> confirmed);

private:
    void change(int step);

    // Starts at 0, the number init() writes into slideLab, and is changed in change() alone, so
    // label and value agree.
    int buyCount = 0;
    int maxCount = 0;
    int unitPrice = 0;
    Label* infoLab = nullptr;
    Label* slideLab = nullptr;
};
