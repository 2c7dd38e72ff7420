// A player's state over tables of a test's own.
#pragma once

#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "tests/data/TableFolder.h"
#include "tests/engine/TestFolder.h"

inline Json::Value json(const std::string& text) {
    const Json::Value value = parseJson(text);
    EXPECT_FALSE(value.isNull()) << text;
    return value;
}

class PlayerTest : public TableFolder {
protected:
    PlayerTest() { history->playerInfo = new PlayerInfo; }
    ~PlayerTest() override {
        HttpClient::getInstance()->cancelAll(); // or a later test is offered to send them again
        NotificationCenter::getInstance()->removeAllObservers(this);
        delete std::exchange(history, formerHistory);
    }

    // From now on `notices` holds those of these names, in their order.
    void listen(const std::vector<std::string>& names) {
        for (const std::string& name : names)
            NotificationCenter::getInstance()->addObserver(
                this, [this, name](Ref*) { notices.push_back(name); }, name);
    }
    std::vector<std::string> takeNotices() { return std::exchange(notices, {}); }

    LogLines log;

private:
    History* const formerHistory = std::exchange(history, new History);
    std::vector<std::string> notices;
};
