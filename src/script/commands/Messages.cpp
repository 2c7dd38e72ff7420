/*
 * Helpers for the message command: they cut its text arguments into pieces, turn corners or area
 * ids into lists of cells, and give or show buffs. The rectangle helpers all end in cellsBetween,
 * which keeps the cells inside the map.
 */
#include "script/commands/Messages.h"

#include "battle/view/BattleScreen.h"
#include "core/NumberText.h"
#include "script/ScriptVariables.h"

namespace messages {

Lines split(std::string_view text, char separator) {
    Lines pieces;
    if (text.empty()) return pieces;
    // The <= lets a separator at the end give a last empty piece: "a," becomes "a" and "", and
    // "a,,b" becomes three pieces.
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        pieces.emplace_back(text.substr(start, end - start));
        start = end + 1;
    }
    return pieces;
}

int integer(const std::string& text) { return StringToInt(text.c_str()); }

std::vector<Cell> cellsBetween(Cell first, Cell last) {
    std::vector<Cell> cells;
    // Both corners are included and clipped to the map. Corners in the wrong order give no cells.
    for (int x = std::max(first.first, 0); x <= last.first && x < history->mapWidth; ++x)
        for (int y = std::max(first.second, 0); y <= last.second && y < history->mapHeight; ++y)
            cells.emplace_back(x, y);
    return cells;
}

std::vector<Cell> cellsOf(const GroupMap& rectangle, bool anyCorners) {
    Cell first{rectangle[0][0], rectangle[0][1]}, last{rectangle[1][0], rectangle[1][1]};
    // Each axis is swapped by itself, so any two opposite corners will do: (5,2) and (3,8) become
    // (3,2) and (5,8).
    if (anyCorners && first.first > last.first) std::swap(first.first, last.first);
    if (anyCorners && first.second > last.second) std::swap(first.second, last.second);
    return cellsBetween(first, last);
}

bool isWholeMap(int areaId) { return vxData->getRange(areaId - 1).count == -1; }

// The points are offsets stored as x, y in turn. Cells beyond the map's edge are kept, and an area
// of the whole map, with its count of -1, gives an empty list.
std::vector<Cell> cellsAround(Cell centre, int areaId) {
    const RangeData& area = vxData->getRange(areaId - 1);
    std::vector<Cell> cells;
    for (int i = 0; i < area.count; ++i)
        cells.emplace_back(centre.first + area.points[2 * i], centre.second + area.points[2 * i + 1]);
    return cells;
}

std::vector<Cell> innerCells() {
    constexpr int kNearMargin = 2, kFarMargin = 4;
    // The last cell is included, hence the extra 1: a width of 20 gives columns 2 to 15 and leaves
    // 16 to 19 free.
    return cellsBetween({kNearMargin, kNearMargin},
                        {history->mapWidth - kFarMargin - 1, history->mapHeight - kFarMargin - 1});
}

Cell cellInVariables(const IntMap& variables) { return {scriptVariable(variables[0]), scriptVariable(variables[1])}; }

void giveBuffs(HistoryActor& general, const IntMap& buffIds) {
    std::map<int, int> stacks;
    // Only the keys count; the value beside each id is ignored.
    for (const auto& [buffId, place] : buffIds) stacks[buffId] = 1;
    general.updateActorBuff(stacks, nullptr, nullptr, false);
}

void playBuffs(HistoryActor& general) {
    if (BattleScreen* const screen = BattleScreen::current())
        for (const auto& [place, buffId] : general.GetRunActionBuffList()) screen->addArmBuff(&general, buffId, false);
}

} // namespace messages
