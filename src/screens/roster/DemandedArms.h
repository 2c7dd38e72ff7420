// The job classes that a war of the arms challenge asks for.
#pragma once

#include "data/ChessData.h"

// As "步兵&枪兵".
inline std::string demandedClassNames(const NetWarInfo& war) {
    std::string names;
    for (const auto& [index, cid] : war.armsLimitList)
        for (const auto& jobClass : vxData->m_mOccupationType)
            if (jobClass.second->cid == cid) names += (names.empty() ? "" : "&") + jobClass.second->name;
    return names;
}

// Members of those classes; one counts as often as the war names his.
inline int demandedArmsIn(const std::map<int, int>& team, const NetWarInfo& war) {
    int met = 0;
    for (const auto& [place, heroId] : team) {
        const ActorAttr* design = vxData->m_mDicHero[heroId - 1];
        const OccupationAttr* job = design ? vxData->m_mOccupationAttr[design->job] : nullptr;
        for (const auto& [index, cid] : war.armsLimitList) met += job && job->jobClass && job->jobClass->cid == cid;
    }
    return met;
}
