// Placeholder
#pragma once

// The offer for the first top-up.
class FirstRechargeModel {
public:
    static FirstRechargeModel* getInstance() {
        static FirstRechargeModel instance;
        return &instance;
    }

    // The reply opens the offer.
    void sendGetNetDataRequest() {}
};
