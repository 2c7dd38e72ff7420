#pragma once

#include "model/ItemDataCount.h"

// A top-up of the offer, or the bonus that comes with the first.
struct FirstRechargeProductInfo {
    void loadJson(const Json::Value& record);

    std::string str; // its title
    std::string key; // of the product
    int price = 0;   // in hundredths
    int warID = 0;
    std::map<int, ItemDataCount> goods; // by position
};

// The offer for the first top-up, asked for anew each time that it is to be shown.
class FirstRechargeModel : public Ref {
public:
    static FirstRechargeModel* getInstance();

    // The reply opens the offer.
    void sendGetNetDataRequest();
    void loadJson(const Json::Value& result);
    const std::map<int, FirstRechargeProductInfo>& getProducts() const { return products; } // from 1
    const std::optional<FirstRechargeProductInfo>& getExtraGoods() const { return extra; }

    // The player has topped up: the city's button goes.
    static void end();

private:
    std::map<int, FirstRechargeProductInfo> products;
    std::optional<FirstRechargeProductInfo> extra;
};
