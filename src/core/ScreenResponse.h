#pragma once

using RESPONSE_TYPE = int;
inline constexpr RESPONSE_TYPE kPaymentResponse = 0;

// The outcome of something that was started outside the game, such as a payment.
class ScreenResponse {
public:
    explicit ScreenResponse(RESPONSE_TYPE type) : type(type) {}
    virtual ~ScreenResponse() = default;

    std::string purchaseId;
    bool ok = false;
    std::string message;
    RESPONSE_TYPE type;
};
