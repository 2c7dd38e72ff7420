#pragma once

#include "data/ChessData.h"

// The job classes that a war of the arms challenge asks for, as "步兵&枪兵".
inline std::string demandedClassNames(const NetWarInfo& war) {
    std::string names;
    for (const auto& [index, cid] : war.armsLimitList)
        for (const auto& jobClass : vxData->m_mOccupationType)
            if (jobClass.second->cid == cid) names += (names.empty() ? "" : "&") + jobClass.second->name;
    return names;
}
