// Placeholder
#pragma once

class ReceiptInfo {
public:
    std::string getOrderID() const { return {}; }
};

// The receipts of purchases that are not booked yet.
class UserDate {
public:
    static UserDate* getInstance() {
        static UserDate instance;
        return &instance;
    }

    ReceiptInfo* getPayInfo() { return nullptr; }
    void addReceipt(std::string, std::string, std::string) {}
    void deleteReceipt(std::string) {}
};
