// Whom a message acts on.
#include "script/Forces.h"
#include "script/commands/Messages.h"

using namespace messages;

namespace {

// Those on the field whom a scripted skill can strike; it never strikes allies.
class Candidates {
public:
    // Another kind adds nobody, and the message then strikes no one.
    explicit Candidates(int kind) {
        enum { kBoth = 1, kOwn, kEnemy };
        if (kind == kBoth || kind == kOwn) add(kOwnCamp);
        if (kind == kBoth || kind == kEnemy) add(kEnemyCamp);
    }

    // Adds without looking for duplicates, which is how one general comes to be struck several
    // times.
    void pick(const Cell& cell, std::vector<HistoryActor*>& targets) const {
        const auto found = byCell.find(cell);
        if (found != byCell.end()) targets.push_back(found->second);
    }

    // One general per cell: a later one on the same cell replaces the earlier, and enemies are
    // added after own.
    std::map<Cell, HistoryActor*> byCell;

private:
    void add(int camp) {
        for (HistoryActor* general : armyOf(camp))
            if (general->hidden != 1) byCell[{general->cellX, general->cellY}] = general;
    }
};

} // namespace

int ScriptMsgTransmit::GetActorOrPoint(std::string_view list) {
    // Pieces are added to those already there, and the result counts them all.
    for (std::string& piece : split(list, subCommand == kSetRectangle ? ',' : '|')) parts.push_back(std::move(piece));
    return static_cast<int>(parts.size());
}

HistoryActor* ScriptMsgTransmit::SelectActor() {
    enum { kByHeroId = 1, kByCell = 2 };
    if (partIndex < 0 || partIndex >= std::ssize(parts)) return nullptr;
    if (subCommand != kByHeroId && subCommand != kByCell) return nullptr;
    // Once found, the general is kept: later calls return him even if partIndex has moved on to
    // another piece.
    if (selectedActor) return selectedActor;

    const Lines values = split(parts[partIndex], ',');
    const Cell cell = values.size() > 1 ? Cell{integer(values[0]), integer(values[1])} : Cell{-1, -1};
    for (HistoryActor* general : armiesOf({kEnemyCamp, kFriendCamp, kOwnCamp})) {
        const bool isMeant = subCommand == kByHeroId ? general->actorId + 1 == integer(parts[partIndex])
                                                     : cell == Cell{general->cellX, general->cellY};
        if (isMeant && general->hidden != 1) return selectedActor = general;
    }
    return nullptr;
}

// The bounds are inclusive and compared with actor ids directly, not with hero ids.
void ScriptMsgTransmit::get400ActorList() {
    for (const auto& [x, y] : cellsOf(change.rectangle)) {
        HistoryActor* const general = history->FindActorPosition(x, y);
        if (general && general->actorId >= change.idMin && general->actorId <= change.idMax) targets.push_back(general);
    }
}

// The area is one cell or a rectangle.
void ScriptMsgTransmit::getAreaActor() {
    const Candidates candidates(hurtData.kind);
    const GroupMap& area = hurtData.area;
    // A single cell is the area's first entry, x then y.
    if (area.size() < 2) return candidates.pick({area[0][0], area[0][1]}, targets);
    for (const Cell& cell : cellsOf(area)) candidates.pick(cell, targets);
}

// The area is a centre in two variables, then the ids of the shapes around it. Who stands
// at the centre is struck once more by each shape that covers it.
void ScriptMsgTransmit::getRangeActor() {
    const Candidates candidates(hurtData.kind);
    const Cell centre = cellInVariables(hurtData.area[0]);
    candidates.pick(centre, targets);
    if (hurtData.area.size() < 2) return;

    hurtData.cells = {centre};
    for (const auto& [place, areaId] : hurtData.area[1]) {
        if (isWholeMap(areaId)) {
            // Picks of earlier shapes are dropped. Then whoever is at the centre is added once by
            // himself and once with all the others, so he is struck twice and the rest once. Later
            // area ids are not looked at.
            targets.clear();
            candidates.pick(centre, targets);
            for (const auto& [cell, general] : candidates.byCell) targets.push_back(general);
            for (const Cell& cell : innerCells()) hurtData.cells.insert(cell);
            return;
        }
        for (const Cell& cell : cellsAround(centre, areaId)) {
            // The set keeps each cell once for the picture, while a general under two shapes is
            // listed twice.
            hurtData.cells.insert(cell);
            candidates.pick(cell, targets);
        }
    }
}
