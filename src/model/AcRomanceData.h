#pragma once

#include "model/AcLevelData.h"

// The month event's romance: scenes of the story hall, some only for those who have the generals of their chapter.
class AcRomanceData : public AcLevelData {
public:
    AcRomanceData() : AcLevelData(AC_ROMANCE, vxData->m_mRomanceTabTitle, vxData->m_mRomanceTabWarIds) {}
};
