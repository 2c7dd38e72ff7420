#pragma once

#include "model/AcData.h"

// What the screen of one kind of month activity shows. The month event's model makes it
// anew with each configuration.
class AcSpecificData {
public:
    virtual ~AcSpecificData() = default;
    virtual void loadJson(const Json::Value&) {}
    virtual void resetData() {}
    virtual LimitedLoopAcType getLevelType() { return levelType; }
    virtual void setLevelType(LimitedLoopAcType type) { levelType = type; }
    // A game whose tables are too short for a round counts as not open.
    virtual bool isPlayable() const { return true; }

protected:
    LimitedLoopAcType levelType = AC_NONE; // set by the kinds that have stages
};
