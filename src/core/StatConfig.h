#pragma once

#include "core/DString.h"

// Where the game reports events for statistics. The kernel makes the one object. No
// statistics service listens here, so reports end in it.
class StatConfig : public Ref {
public:
    void onBeginMission(const char*) {}
    void onCompletedMission(const char*) {}
    void onFailedMission(const char*, const char*) {}
    void onEvent(const char*) {}
    void onEvent(const char*, std::map<std::string, std::string>*) {}
    void onPurchaseBuy(int, int) {}
    void onUseBuy(int, int) {}
    void SetAccountConfig(const std::string&, const std::string&, int) {}
    void SetTDLevelAndServerName(int, const std::string&) {}
    void onUserLevelChanged(int) {}

    const DString& getLocalAccountId() const { return localAccountId; }
    DString getIMEIId() const { return ""; }
    // "account_id=…&package_name=…&platform=…&channel_id=…&version_name=…"
    DString getGameAccountInfo() const;

private:
    DString localAccountId = "LC";
    std::string serverName;
};
