// Placeholder
#pragma once

// The bridge to the payment services on the Java side.
class AndroidTools {
public:
    static AndroidTools* getInstance() {
        static AndroidTools instance;
        return &instance;
    }

    // Where the payment service reports the payment in progress.
    std::string getNotifyUrl() const { return {}; }
    // The number of the server that the player's role comes from.
    std::string getRealServer() const { return {}; }
};
