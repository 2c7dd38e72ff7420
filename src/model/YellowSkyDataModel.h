// Placeholder
// The chapter challenge.
#pragma once

struct NetQianLiBoss;

class YellowSkyDataModel {
public:
    static YellowSkyDataModel* getInstance() {
        static YellowSkyDataModel instance;
        return &instance;
    }
    void loadLocalData() {}
    // Who guards that war at present; null when the server has named nobody.
    const NetQianLiBoss* destinyBossOf(int /*warId*/) const { return nullptr; }
    void loadNetData(const Json::Value&) {}
    void loadBossWarNetData(const Json::Value&) {}
};
