/*
 * Books what a reply tells of the city war's yield into history and passes the news on to the map.
 * bookCityOutput rebuilds history->cityOutput and pays the rise of the collected amounts into the
 * balances, so that group doubles as the memory of what has been paid. bookCityHoldings runs it
 * first, because it then asks the rebuilt map whether there is anything to show.
 */
#include "model/CityHoldings.h"

#include "core/Lookup.h"
#include "model/Balances.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "net/NetData.h"

namespace {

enum { kAMinute, kCollected }; // groups of History::cityOutput
// currency also indexes kCurrencies, so both tables have to keep the same order.
constexpr struct {
    int group, currency;
    const char* member;
} kOutputs[] = {{kAMinute, 0, "outputGold"},
                {kAMinute, 1, "outputSilver"},
                {kCollected, 0, "getGold"},
                {kCollected, 1, "getSilver"}};
constexpr int kCurrencies[] = {kCountryCoin, kSilver};

void credit(int goodsId, int amount) {
    const Balance* balance = findBalance(goodsId);
    balance->set(*history, balance->get(*history) + amount);
}

} // namespace

void bookCityOutput(const Json::Value& told) {
    const std::map<int, int> former = history->cityOutput[kCollected];
    history->cityOutput.clear();
    for (const auto& [group, currency, member] : kOutputs) {
        if (!jsonMember(told, member).isInt()) continue;
        int amount = jsonCount(told, member);
        if (group == kCollected) {
            const int booked = entryOf(former, currency);
            // A reply can be overtaken by a later one.
            amount = std::max(amount, booked);
            // With 500 booked, a reply of 620 pays 120 and stores 620. A late 560 is raised to 620
            // above, so it pays nothing and the stored amount does not fall.
            if (amount > booked) credit(kCurrencies[currency], amount - booked);
        }
        history->cityOutput[group][currency] = amount;
    }
}

void stationTeam(const std::map<int, int>& team) {
    for (const auto& [slot, heroId] : team)
        if (heroId > 0) history->usedHero.emplace(history->usedHero.size(), heroId);
}

void bookCityHoldings(const Json::Value& result, EventDelegate* map) {
    bookCityOutput(result);
    if (!jsonMember(result, "myCityNum").isNull()) tellTeamsOut(jsonCount(result, "myCityNum"));
    if (map && !history->cityOutput.empty()) map->updateRTDate(jsonIdSet(jsonMember(result, "myCity")));
}

void tellTeamsOut(int count) {
    NetData news;
    news.observerLimit = count; // the record's second number
    // news lives on the stack and the listeners run before this call returns, so they must not
    // keep its address.
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("CityBattleMainLayer_updateTitle", &news);
}
