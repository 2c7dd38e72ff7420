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
};
