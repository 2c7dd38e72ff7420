// Placeholder
#pragma once

// The event of the month.
class LimitedLoopDataModel {
public:
    static LimitedLoopDataModel* getInstance() {
        static LimitedLoopDataModel instance;
        return &instance;
    }
    int getCoinGoodId() const { return 0; }
    void setCoinNum(int) {}
};
