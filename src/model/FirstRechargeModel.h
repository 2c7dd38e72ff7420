// Placeholder
#pragma once

#include "core/ChessApplication.h"
#include "screens/paid_events/FirstRechargeLayer.h"

// The offer for the first top-up.
class FirstRechargeModel {
public:
    static FirstRechargeModel* getInstance() {
        static FirstRechargeModel instance;
        return &instance;
    }

    // The reply opens the offer.
    void sendGetNetDataRequest() { ChessApplication::getInstance()->AddFunctionLayer(FirstRechargeLayer::create()); }
};
