#pragma once

#include "model/AcLevelData.h"

// The month event's arms challenge, whose levels ask for generals of certain classes.
class AcArmsChallengeData : public AcLevelData {
public:
    AcArmsChallengeData()
        : AcLevelData(AC_ARMS_CHALLENGE, vxData->m_mArmsChallengeTabTitle, vxData->m_mArmsChallengeTabWarIds) {}
};
