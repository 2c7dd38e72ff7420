// The battle map: its grid, what part of it the screen shows, and its free cells.
#include "battle/flow/BattleControler.h"
#include "battle/view/ActionLayer.h"
#include "battle/view/MapElem.h"
#include "core/ChessApplication.h"
#include "core/ChessFile.h"
#include "core/ChessViewTool.h"
#include "data/ChessData.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/JsonFields.h"
#include "model/MapScroll.h"

namespace {

// Both sides of a map are cut to this many cells, so a wrong number in the data cannot ask for
// huge grids.
constexpr int kLongestSide = 1000;

// A text that does not parse gives a null value, which the caller has to expect. The unique_ptr
// owns the buffer, so ChessFree releases it on both ways out.
Json::Value readMap(const char* name) {
    unsigned long length = 0;
    const std::unique_ptr<char, void (*)(void*)> text(ChessReadFile(name, 0, 0, &length), ChessFree);
    Json::Value map;
    const char* begin = text ? text.get() : "";
    if (!Json::Reader().parse(begin, begin + length, map, false)) return {};
    return map;
}

// One more cell on each side has to be seen; the left or upper one first.
int shown(int scroll, int cell, int cells, int screen, int coveredFirst, int coveredLast) {
    // The scroll may not pass this value, or the cell before the wanted one slips under what
    // covers the first edge. For cell 0 there is no cell before, so the cell itself counts.
    const int highest = std::max(cell - 1, 0) * History::kCellSize - coveredFirst;
    // The scroll may not stay below this value, or the cell after the wanted one is cut off at the
    // far edge.
    const int lowest = std::min(cell + 2, cells) * History::kCellSize - screen + coveredLast;
    // A scroll that already shows all three cells stays as it is. With nothing covered, cell 5 of
    // 20 and a screen 10 cells long, the range is -3 to 4 cells, so a scroll of 6 cells becomes 4.
    // If the screen is too short for both limits, the first side wins.
    return std::min(std::max(scroll, lowest), highest);
}

// A map smaller than the screen makes the difference negative; taking the maximum last then gives
// 0, so the map starts at the screen's edge.
int insideMap(int scroll, int cells, int screen) {
    return std::max(0, std::min(scroll, cells * History::kCellSize - screen));
}

// The player watches until the first round.
bool opensBattle() {
    const BattleControler* battle = BattleControler::current();
    return battle && (battle->state == BattleControler::kOpening || battle->state == BattleControler::kTitle);
}

int screenWidth() { return static_cast<int>(ChessViewTool::getInstance()->getScreenSize().width); }
int screenHeight() { return static_cast<int>(ChessViewTool::getInstance()->getScreenSize().height); }

} // namespace

// The scroll may go below 0 by what covers the first edge, and beyond the map's end by what covers
// the last, so that border cells can be brought out from under the bars. The upper limit is held
// at 0 or more, which keeps the bounds of clamp in order on a small map.
int scrollWithin(int scroll, int cells, int screen, int coveredFirst, int coveredLast) {
    const int last = std::max(0, cells * History::kCellSize - screen + coveredLast);
    return std::clamp(scroll, -coveredFirst, last);
}

// The whole cell has to be within the screen; touching the edge is enough. Bars that lie over the
// map are not considered here.
bool isCellOnScreen(int x, int y) {
    const int left = x * History::kCellSize - history->mapScrollX, top = y * History::kCellSize - history->mapScrollY;
    return left >= 0 && top >= 0 && left + History::kCellSize <= screenWidth() &&
           top + History::kCellSize <= screenHeight();
}

void centerUnlessOnScreen(HistoryActor& general) {
    if (!isCellOnScreen(general.cellX, general.cellY)) history->CenterActor(&general);
}

// Moves the map only as far as CheckPos needs, where centerUnlessOnScreen puts the general in the
// middle.
void showUnlessOnScreen(HistoryActor& general) {
    if (!isCellOnScreen(general.cellX, general.cellY)) history->CheckPosActor(&general);
}

// Maps are counted from 0 but their files from 1: index 0 reads mape5/1.json.
void History::GenerateMapArray(int index) {
    const std::string name = "mape5/" + std::to_string(index + 1) + ".json";
    const Json::Value map = readMap(name.c_str());
    mapWidth = std::clamp(jsonInt(map, "width"), 0, int{kLongestSide});
    mapHeight = std::clamp(jsonInt(map, "height"), 0, int{kLongestSide});
    if (mapWidth == 0 || mapHeight == 0) log("no map in %s", name.c_str());
    // Rows come first, so a cell is terrainGrid[y][x]. Cells that the file does not name keep
    // terrain 0.
    terrainGrid.assign(mapHeight, std::vector<unsigned char>(mapWidth));
    // Copied while the terrain is still all zeros; after the loop below, the fog would start with
    // terrain numbers in it.
    fogGrid = terrainGrid;
    for (const auto& [y, row] : jsonIdGroups(jsonMember(map, "grid")))
        for (const auto& [x, terrain] : row)
            if (isOnMap(x, y)) terrainGrid[y][x] = static_cast<unsigned char>(terrain);
}

// Puts the centre of the cell at the middle of the screen, then pulls the view back inside the
// map, so a cell near the border ends up off centre.
void History::CenterPos(int x, int y) {
    const int middle = kCellSize / 2;
    mapScrollX = insideMap(x * kCellSize + middle - screenWidth() / 2, mapWidth, screenWidth());
    mapScrollY = insideMap(y * kCellSize + middle - screenHeight() / 2, mapHeight, screenHeight());
}

void History::CenterActor(HistoryActor* actor) { CenterPos(actor->cellX, actor->cellY); }

void History::CheckPos(int x, int y) {
    // The bars are only in the way of the player who is about to tap.
    const bool playersTurn = turnSide == kOwnCamp && !autoBattle && !opensBattle();
    const int top = playersTurn ? kCoveredTop : 0, bottom = playersTurn ? kCoveredBottom : 0;
    // First the neighbourhood of the cell is brought into view, then the result is held within the
    // map's range, which has the last word. That range allows for the bars even when it is not the
    // player's turn.
    mapScrollX =
        scrollWithin(shown(mapScrollX, x, mapWidth, screenWidth(), 0, 0), mapWidth, screenWidth(), kCoveredLeft, 0);
    mapScrollY = scrollWithin(shown(mapScrollY, y, mapHeight, screenHeight(), top, bottom), mapHeight, screenHeight(),
                              kCoveredTop, kCoveredBottom);
    // The layer's position has to follow the new scroll while a skill is being played.
    if (skillActionPlaying) ChessApplication::getInstance()->GetActionLayer()->SetActionPosition();
}

void History::CheckPosActor(HistoryActor* actor) { CheckPos(actor->cellX, actor->cellY); }

const MapElem* History::elementOn(int x, int y) const {
    for (int i = 0; i < mapElems.size(); ++i)
        if (mapElems.elementAt(i)->x == x && mapElems.elementAt(i)->y == y) return mapElems.elementAt(i);
    return nullptr;
}

// An element that the job cannot pass counts as well, because getBarrierMoveSpend reports it as 0.
bool History::HasElem(int x, int y, short jobId) { return elementOn(x, y) && getBarrierMoveSpend(jobId, x, y) == 0; }

// The result 0 has three meanings: no element, an element without cost, or one that is impassable
// for the job. Callers that must tell them apart cannot do it from this number. The job id is used
// as an index unchecked.
int History::getBarrierMoveSpend(int jobId, int x, int y) {
    const MapElem* element = elementOn(x, y);
    if (!element) return 0;
    const int cost = vxData->m_ppJobWalk[jobId][static_cast<int>(element->terrainKind)];
    return cost == JobTables::kImpassable ? 0 : cost;
}

// The coordinates are both the start of the search and its result. They stay unchanged if the
// start is off the map or no cell fits.
void History::FindNearestBlackPos(HistoryActor* who, unsigned short& x, unsigned short& y) {
    findFreeCell(who, x, y, [who](int cellX, int cellY) { return who->MapisMoveable(cellX, cellY) != 0; });
}

// Unlike FindNearestBlackPos, this does not ask whether the general can move there; only other
// generals rule a cell out.
void History::FindNearestBlackPosInit(HistoryActor* who, unsigned short& x, unsigned short& y) {
    findFreeCell(who, x, y, [](int, int) { return true; });
}

// In widening rings around the cell, through occupied and blocked cells too.
void History::findFreeCell(HistoryActor* who, unsigned short& x, unsigned short& y,
                           const std::function<bool(int, int)>& canStand) {
    // This order settles ties between cells equally far away: above, below, right, left.
    static constexpr std::pair<int, int> kNeighbours[] = {{0, -1}, {0, 1}, {1, 0}, {-1, 0}};
    if (!isOnMap(x, y)) return;
    // One flag for each cell, row after row: on a map 20 cells wide, cell (3, 2) is number 43.
    std::vector<bool> seen(mapWidth * mapHeight);
    std::deque<std::pair<int, int>> cells = {{x, y}};
    // Cells are marked when they are queued, not when they are taken out, so none is queued twice
    // and the search ends after at most the whole map.
    seen[y * mapWidth + x] = true;
    while (!cells.empty()) {
        const auto [cellX, cellY] = cells.front();
        cells.pop_front();
        // The starting cell is tested first, so a general who can stand there stays. If (5, 5) is
        // taken, (5, 4) is next, then (5, 6), (6, 5) and (4, 5).
        if (isFreeFor(who, cellX, cellY) && canStand(cellX, cellY)) {
            x = static_cast<unsigned short>(cellX);
            y = static_cast<unsigned short>(cellY);
            return;
        }
        for (const auto& [dx, dy] : kNeighbours) {
            const int nextX = cellX + dx, nextY = cellY + dy;
            if (!isOnMap(nextX, nextY) || seen[nextY * mapWidth + nextX]) continue;
            seen[nextY * mapWidth + nextX] = true;
            cells.emplace_back(nextX, nextY);
        }
    }
}

// The general himself does not block his own cell, and neither do those whose hidden is 1.
bool History::isFreeFor(HistoryActor* who, int x, int y) {
    return !findBattleActor([=](HistoryActor* general) {
        return general && general != who && general->hidden != 1 && general->cellX == x && general->cellY == y;
    });
}
