// Placeholder
// The chapter challenge.
#pragma once

class YellowSkyDataModel {
public:
    static YellowSkyDataModel* getInstance() {
        static YellowSkyDataModel instance;
        return &instance;
    }
    void loadLocalData() {}
    void loadNetData(const Json::Value&) {}
    void loadBossWarNetData(const Json::Value&) {}
};
