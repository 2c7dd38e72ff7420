// What the player has and is, and who hears of its changes.
#include "core/EventDelegate.h"
#include "core/JsonText.h"
#include "data/Bounds.h"
#include "model/CombatPower.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "net/ServerTool.h"
#include "platform/JavaCalls.h"

void History::setGold(int total) {
    gold = total;
    updateMoneyShow("gold");
}

void History::setMoney(int total) {
    money = total;
    updateMoneyShow("money");
}

void History::setJadeSeal(int total) {
    jadeSeal = total;
    updateMoneyShow("jadeSeal");
}

void History::setPvpCoin(int total) {
    pvpCoin = total;
    updateMoneyShow("pvpCoin");
}

void History::setGlory(int total) {
    glory = total;
    updateMoneyShow("glory");
}

void History::setVipExp(int total) {
    playerInfo->setVipExpAddLv(total);
    updateMoneyShow("vipExp");
}

void History::setMasterLv(int level) {
    masterLv = level;
    updateMoneyShow("masterLv");
}

void History::setGuildBadge(int badge) {
    guildBadge = badge;
    updateMoneyShow("guildBadge");
}

void History::setEmailState(bool unread) {
    emailState = unread;
    updateMoneyShow("emailState");
}

// Not of what was shown last: his generals grow without being looked at.
int History::getTotalCE() const {
    int total = 0;
    for (const auto& [position, actorId] : ownHeroIndexList)
        total = boundedCount(total + shownCombatPower(*actorMap.at(actorId)));
    return total;
}

void History::addMoneyShow(EventDelegate* listener) { moneyListeners.emplace_back(listener); }

void History::removeMonyShow(EventDelegate* listener) {
    std::erase_if(moneyListeners, [listener](const Weak<EventDelegate>& other) { return !other || other == listener; });
}

void History::updateMoneyShow(std::string key) {
    // Whoever hears it may close screens, and so end others' listening.
    const auto listeners = moneyListeners;
    for (const Weak<EventDelegate>& listener : listeners)
        if (listener && isListening(listener)) listener->updateMoneyShow(key);
}

bool History::isListening(EventDelegate* listener) const {
    return std::any_of(moneyListeners.begin(), moneyListeners.end(),
                       [listener](const Weak<EventDelegate>& other) { return other == listener; });
}

void History::updateChannelData(std::string event, std::string id, int value) {
    Json::Value report;
    report["event"] = event;
    report["id"] = id;
    report["value"] = value;
    report["roleName"] = playerInfo->getName();
    report["roleLevel"] = getMasterLv();
    report["serverID"] = ServerTool::getInstance()->getCurServer();
    savePlayerInfo(jsonToText(report));
}
