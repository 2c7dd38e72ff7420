#pragma once

#include "model/ItemDataCount.h"

// What the screen of one paid activity shows. The model makes a new one for each reply,
// so nobody keeps it.
class PayAcSpecialData {
public:
    virtual ~PayAcSpecialData() = default;
    virtual void loadJson(const Json::Value&) {}
    virtual void resetData() {} // before it goes
};

// The server's state of a reward (1 claimable, 2 claimed) as the screens show it:
// 0 not yet, 2 claimable, 3 claimed.
constexpr int claimState(int status) { return status == 1 ? 2 : status == 2 ? 3 : 0; }
