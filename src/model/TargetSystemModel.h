// Placeholder
// The goal road.
#pragma once

class TargetSystemModel {
public:
    static TargetSystemModel* getInstance() {
        static TargetSystemModel instance;
        return &instance;
    }
    void loadLocalData() {}
};
