// Placeholder
#pragma once

// The one purchase flow.
class PaymentTool {
public:
    static PaymentTool* getInstance() {
        static PaymentTool instance;
        return &instance;
    }

    // The purchase in progress; empty when there is none.
    std::string getOrderId() const { return {}; }
    void setIOSReceipt(std::string, std::string) {}
    void onPayResult(int, const char*, int, const char*, bool) {}
    void onGooglePayResult(int, const char*, int, const char*, const char*, const char*) {}
    void onHuaWeiPayResult(int, int, const char*, const char*, const char*, int, const char*, const char*) {}
};
