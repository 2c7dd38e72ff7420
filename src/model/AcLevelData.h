// Placeholder
#pragma once

#include "model/AcSpecificData.h"

// What the month event's kinds with stages share: tabs of wars and how far the player is.
class AcLevelData : public AcSpecificData {
public:
    virtual int getTabSelectedIndex() { return 0; }
    virtual void setTabSelectedIndex(int) {}
};
