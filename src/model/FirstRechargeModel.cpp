/*
 * Asks for the offer, keeps it and opens its screen. The reply goes through loadJson before the
 * layer is created, so products is filled by then. end works on the player's flags alone and needs
 * no loaded offer.
 */
#include "model/FirstRechargeModel.h"

#include "screens/paid_events/FirstRechargeLayer.h"

void FirstRechargeProductInfo::loadJson(const Json::Value& record) {
    str = jsonText(record, "str");
    key = jsonText(record, "key");
    price = jsonInt(record, "price");
    warID = jsonInt(record, "warID");
    goods = loadItemCounts(jsonMember(record, "goods"));
}

FirstRechargeModel* FirstRechargeModel::getInstance() {
    static auto* const instance = new FirstRechargeModel;
    return instance;
}

void FirstRechargeModel::sendGetNetDataRequest() {
    const auto answered = [this](const Json::Value& result) {
        loadJson(result);
        // A reply with nothing but the bonus opens no screen either, since only products is asked.
        if (!products.empty()) openScreen(FirstRechargeLayer::create());
    };
    ITools::getInstance()->call("newRecharge", NetForm::ofPlayer(), this, answered);
}

void FirstRechargeModel::loadJson(const Json::Value& result) {
    products.clear();
    const Json::Value& offered = jsonMember(result, "goods");
    if (!offered.isObject()) return;
    for (const std::string& name : offered.getMemberNames()) {
        // "Extra" starts the bonus from a blank record; other names are read as numbers, so "2"
        // fills products[2].
        FirstRechargeProductInfo& product = name == "Extra" ? extra.emplace() : products[std::atoi(name.c_str())];
        product.loadJson(offered[name]);
    }
}

void FirstRechargeModel::end() {
    history->setNewFirstRecharge(false);
    history->setNewFirstRechargePop(false); // he can have topped up in the mall before it was his turn
    // Sent after both flags are down, so that listeners find the new state.
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("GameMainPage_updatePosition");
}
