#pragma once

#include "model/AcLevelData.h"

// The month event's defence. Within a tab wounds and the fallen last from war to war, as in the cities of the
// defensive war; the game's state keeps them there, under the tab's number.
class AcDefenceData : public AcLevelData {
public:
    AcDefenceData() : AcLevelData(AC_DEFENCE, vxData->m_mDefenceTabTitle, vxData->m_mDefenceTabWarIds) {}

    // Another form of the progress: only the current war of each tab. No reply has it.
    void loadCurWarId(const Json::Value& data);

protected:
    void loadTab(const Json::Value& tabData, int tab) override;
};
