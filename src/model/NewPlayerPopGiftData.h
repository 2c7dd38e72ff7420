#pragma once

#include "model/PayAcSpecialData.h"

// A pack that is offered to new players in a pop-up.
class NewPlayerPopGiftData : public PayAcSpecialData {
public:
    std::map<int, ItemDataCount> goods;
    std::string key;      // the player record knows it once it is bought
    int64_t endTime = 0;  // seconds
    bool needPop = false; // the pop-up is still to be shown

    bool isSold() const;

protected:
    void loadGift(const Json::Value& gift);
};

// Offered after a battle: whoever loads the battle's result asks for the pop-up.
class NewPlayerWarPopGiftData : public NewPlayerPopGiftData {
public:
    void loadJson(const Json::Value& gift) override;
};

// Offered at login.
class NewPlayerLoginPopGiftData : public NewPlayerPopGiftData {
public:
    void loadJson(const Json::Value& gift) override;
};
