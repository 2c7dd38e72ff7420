#pragma once

#include "model/AcLevelData.h"
#include "model/EventEnemies.h"

// The month event's breaking of battle arrays. The server opens its tabs one by one, and names the enemies of the
// current war, with effects that last through it. The player can pay for others.
class AcBreakData : public AcLevelData {
public:
    AcBreakData() : AcLevelData(AC_BREAK, vxData->m_mBreakTabTitle, vxData->m_mBreakTabWarIds) {}

    // What the data leaves out stays.
    void loadEffect(const Json::Value& data);

    EventEnemies enemies;
    int warSeidId = 0;     // the effect that the panel shows
    int warSeidCamp = 0;   // as in History::warSeids
    int consumeGoodId = 0; // the price of a reset
    int consumeCount = 0;

protected:
    void loadTab(const Json::Value& tabData, int tab) override;
};
