/*
 * Finds the division of a score by climbing a table whose limits must rise with the rank.
 */
#include "screens/pvp/Divisions.h"

#include "data/ChessData.h"

const RecordMap<NetPvpRewardData>& divisionsOf(int kind) {
    return kind == 1 ? vxData->m_mGloryRankReward : vxData->m_mPvpRankReward;
}

int coinsOf(const NetPvpRewardData& division) { return division.reward[0][1]; }

Division divisionOf(int kind, int score) {
    Division own;
    for (const auto& [rank, division] : divisionsOf(kind)) {
        // With limits 0, 100 and 300, a score of 150 stops at 300, 150 points short.
        if (division->limit > score) {
            own.toNext = division->limit - score;
            break;
        }
        own.rank = rank;
        own.reward = coinsOf(*division);
    }
    return own;
}
