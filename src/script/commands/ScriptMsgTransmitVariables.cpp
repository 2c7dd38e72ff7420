// Messages that fill the variables and flags of a scenario, or point out the cells in them.
#include "battle/view/BattleScreen.h"
#include "script/Forces.h"
#include "script/ScriptVariables.h"
#include "script/commands/Messages.h"

namespace messages {

namespace {

enum { kRectangle = 1, kAreas = 2 }; // how cells are pointed out

void storeCell(const HistoryActor& general, int firstVariable, int pair) {
    if (firstVariable >= History::kScriptVariables) return;
    setScriptVariable(firstVariable + 2 * pair, general.cellX);
    setScriptVariable(firstVariable + 2 * pair + 1, general.cellY);
}

void storeDrawnCells(int firstVariable, int wanted) {
    std::vector<HistoryActor*> shown = armyOf(kOwnCamp);
    std::erase_if(shown, [](const HistoryActor* general) { return general->hidden; });
    const int count = static_cast<int>(shown.size());
    std::set<int> drawn;
    while (std::ssize(drawn) < std::min(std::max(wanted, 1), count)) drawn.insert(rand() % count);
    int pair = 0;
    for (const int place : drawn) storeCell(*shown[place], firstVariable, pair++);
}

void addCells(BattleScreen::CellSet& set, const std::vector<Cell>& cells) {
    for (const auto& [x, y] : cells) set[x].insert(y);
}

void addAreas(BattleScreen::CellSet& set, const Cell& centre, const IntMap& areaIds, bool wholeMapReplaces) {
    addCells(set, {centre});
    for (const auto& [place, areaId] : areaIds) {
        if (!isWholeMap(areaId)) {
            addCells(set, cellsAround(centre, areaId));
            continue;
        }
        if (wholeMapReplaces) set.clear();
        return addCells(set, innerCells());
    }
}

// Sides: 1 own, 2 allies, 3 enemies, 4 the first two, 5 all. A captive counts as an enemy.
std::vector<HistoryActor*> shownOfSide(int side) {
    enum { kOwn = 1, kAllies, kEnemies, kOurs, kAll };
    std::vector<HistoryActor*> shown;
    for (const int camp : {kOwnCamp, kFriendCamp, kEnemyCamp})
        for (HistoryActor* general : armyOf(camp)) {
            const int his = camp == kOwnCamp && general->controlRounds > 0 ? kEnemies : kOwn + camp;
            const bool counts = side == his || side == kAll || (side == kOurs && his != kEnemies);
            if (counts && !general->hidden) shown.push_back(general);
        }
    return shown;
}

// Each line names a variable and a side; the variable gets the sum of all lines so far.
void countOverSides(const Lines& lines, int (*countOf)(const HistoryActor&, const IntMap&)) {
    int total = 0;
    for (const std::string& line : lines) {
        const IntMap values = numbers(line);
        for (const HistoryActor* general : shownOfSide(values[1])) total += countOf(*general, values);
        setScriptVariable(values[0], total);
    }
}

} // namespace

// Lines: the mode and the variable of an actor id; where the cells go; how many are drawn.
void storeCells(const Lines& lines) {
    enum { kOfOne = 1, kOfAllOwn, kOfDrawnOwn };
    const IntMap source = numbers(lines[0]), out = numbers(lines[1]);
    if (source[0] == kOfOne) {
        const HistoryActor* const general = scriptGeneral(scriptVariable(source[1]));
        if (!general) return;
        setScriptVariable(out[0], general->cellX);
        setScriptVariable(out[1], general->cellY);
    } else if (source[0] == kOfAllOwn) {
        const auto own = armyOf(kOwnCamp);
        for (int place = 0; place < std::ssize(own); ++place)
            if (!own[place]->hidden) storeCell(*own[place], out[0], place);
    } else if (source[0] == kOfDrawnOwn) {
        storeDrawnCells(out[0], integer(lines[2]));
    }
}

// Lines: the kind; the variables of a cell; columns and rows from there, or area ids.
void flashCells(const Lines& lines) {
    const auto [x, y] = cellInVariables(numbers(lines[1]));
    BattleScreen* const screen = BattleScreen::current();
    if (!screen || (x == 0 && y == 0)) return;
    const IntMap shape = numbers(lines[2]);
    screen->flashTimer = 0;
    if (integer(lines[0]) == kRectangle) {
        const int columns = std::min(shape[0], history->mapWidth), rows = std::min(shape[1], history->mapHeight);
        screen->flashCells.clear();
        addCells(screen->flashCells, cellsBetween({x, y}, {x + columns - 1, y + rows - 1}));
    }
    if (integer(lines[0]) == kAreas) addAreas(screen->flashCells, {x, y}, shape, true);
    history->CheckPos(x, y);
}

// Lines: the kind; one that is not read; a cell; the opposite corner, or area ids.
void markCells(const Lines& lines) {
    const IntMap cell = numbers(lines[2]), shape = numbers(lines[3]);
    const int x = static_cast<short>(cell[0]), y = static_cast<short>(cell[1]);
    BattleScreen* const screen = BattleScreen::current();
    if (!screen || (x == 0 && y == 0)) return;
    screen->markFlag = 1;
    if (integer(lines[0]) == kRectangle) addCells(screen->markCells, cellsBetween({x, y}, {shape[0], shape[1]}));
    if (integer(lines[0]) == kAreas) addAreas(screen->markCells, {x, y}, shape, false);
    history->CheckPos(x, y);
}

// The general in one variable gets the order to go after the one in another.
void setFollowed(const Lines& lines) {
    constexpr short kPursues = 7;
    HistoryActor* const general = scriptGeneral(scriptVariable(integer(lines[0])));
    if (!general) return;
    general->aiTargetActor = scriptVariable(integer(lines[1]));
    general->aiType = kPursues;
}

void clearVariables(const Lines& lines) {
    const int first = integer(lines[0]), count = integer(lines[1]);
    if (first >= 0 && count > 0 && count <= History::kScriptVariables - first)
        std::fill_n(history->scriptShorts + first, count, 0);
}

// Groups of a hero id and a flag.
void flagTheFallen(const Lines& lines) {
    for (const auto& [place, group] : groups(lines[0]))
        if (const HistoryActor* general = scriptGeneral(group[0] - 1)) setScriptFlag(group[1], general->GetCurHp() < 1);
}

void countEquipment(const Lines& lines) {
    countOverSides(lines, [](const HistoryActor& general, const IntMap& values) {
        const int itemType = values[2], itemId = values[3];
        return static_cast<int>(
            std::count_if(general.equipSlots.begin(), general.equipSlots.end(), [=](const auto& slot) {
                const HistoryGoods& item = *slot.second;
                return item.isGoods() && (itemId == 0 ? item.getItId() == itemType : item.getGoodsId() == itemId);
            }));
    });
}

void countGrades(const Lines& lines) {
    countOverSides(
        lines, [](const HistoryActor& general, const IntMap& values) { return general.grade >= values[2] ? 1 : 0; });
}

} // namespace messages
