/*
 * Sorts the research table into lines by group and finds how far the player has come in each; the
 * other functions look up a line's levels and check what a level requires.
 */
#include "screens/posts/GameInteriorElemData.h"

#include "data/ChessData.h"
#include "model/History.h"

std::map<int, GameInteriorElemData> GameInteriorElemData::linesOfPlayer() {
    std::map<int, GameInteriorElemData> lines;
    for (const auto& [id, level] : vxData->m_mInteriorSeid) {
        GameInteriorElemData& line = lines[level->group];
        line.levels[level->index] = id;
        // The maximum makes the result independent of the table's order: with levels 1 and 3 open,
        // it is 3.
        if (history->getInteriorOpenState(id)) line.setCurIndex(std::max(line.getCurIndex(), level->index));
    }
    return lines;
}

const NetInteriorSeid* GameInteriorElemData::firstLevel() const {
    return levels.empty() ? nullptr : vxData->m_mInteriorSeid[levels.begin()->second];
}

const NetInteriorSeid* GameInteriorElemData::shownLevel() const {
    const auto current = levels.find(curIndex);
    // Index 0 is no level, so a line not yet begun shows its first.
    return current == levels.end() ? firstLevel() : vxData->m_mInteriorSeid[current->second];
}

const NetInteriorSeid* GameInteriorElemData::nextLevel() const {
    // Finds the next higher index even across a gap.
    const auto next = levels.upper_bound(curIndex);
    return next == levels.end() ? nullptr : vxData->m_mInteriorSeid[next->second];
}

bool hasLordLevelFor(const NetInteriorSeid& level) { return history->getMasterLv() >= level.rank; }

bool hasResearchFor(const NetInteriorSeid& level) {
    // A condition of 0 asks for no earlier research.
    return level.condition == 0 || history->getInteriorOpenState(level.condition);
}
