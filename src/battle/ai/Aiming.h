// What the builders of candidates share: cells and ranges, whom an action may be aimed at,
// and how an entry is counted into the figures of its candidate.
#pragma once

#include "battle/rules/ActionGain.h"
#include "model/BattleField.h"

namespace aiming {

// The counts that name a shape among the attack ranges.
enum Reach { kAnywhere = -1, kAimless = -5, kOwnCell = -9, kMoveCell = -11, kFarthest = -12 };

// SkillAttr::object; other values mean the caster's side.
enum SkillObject {
    kOnOpponents = 0,
    kPlacesGeneral = 3,
    kMovesCaster = 4,
    kOnOthersOfHisSide = 5,
    kOnAnyCell = 7,
    kPlacesBuilding = 8,
};
constexpr int kMartialType = 1;  // SkillAttr::type; it turns any skill against the opponents
constexpr int kOrdersSkill = 91; // index

bool isBetweenPlayers();

// --- cells ---------------------------------------------------------------------------

constexpr DPoint kSteps[] = {{0, -1}, {0, 1}, {1, 0}, {-1, 0}}; // in the order in which searches try them

inline DPoint cellOf(const HistoryActor& general) { return {general.cellX, general.cellY}; }
inline bool isSame(DPoint a, DPoint b) { return a.x == b.x && a.y == b.y; }
inline bool liesOnMap(DPoint cell) { return isOnMap(cell.x, cell.y); }
// For grids that hold the map row by row.
inline int placeOf(DPoint cell) { return cell.y * history->mapWidth + cell.x; }
inline int stepsBetween(DPoint a, DPoint b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y); }
// Counts a diagonal step as one.
inline int distanceBetween(DPoint a, DPoint b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }
// Each part is -1, 0 or 1.
inline DPoint direction(DPoint from, DPoint to) {
    return {(to.x > from.x) - (to.x < from.x), (to.y > from.y) - (to.y < from.y)};
}
inline DPoint shifted(DPoint cell, DPoint step, int times = 1) {
    return {cell.x + times * step.x, cell.y + times * step.y};
}

// The cells of a range laid around a cell, in the table's order; a shape has none.
class CellsAround {
public:
    struct Iterator {
        DPoint operator*() const { return {centre.x + offset[0], centre.y + offset[1]}; }
        void operator++() { offset += 2; }
        bool operator!=(const int* end) const { return offset != end; }

        const int* offset;
        DPoint centre;
    };

    CellsAround(DPoint centre, const RangeData& range) : centre(centre), range(range) {}

    Iterator begin() const { return {range.points.data(), centre}; }
    const int* end() const { return range.points.data() + 2 * std::max(range.count, 0); }

private:
    DPoint centre;
    const RangeData& range;
};

// The cell of a place in the move list; nothing when there is no such place.
std::optional<DPoint> movePoint(int pointIndex);
int movePointCount();

// --- generals ---------------------------------------------------------------------------

// Null for none.
inline HistoryActor* anyoneOn(DPoint cell) { return generalOnCell(cell.x, cell.y); }
inline HistoryActor* opponentOn(DPoint cell, HistoryActor& of) {
    return history->FindOppoActorPosition(&of, cell.x, cell.y);
}
inline HistoryActor* comradeOn(DPoint cell, HistoryActor& of) {
    return history->FindOwnActorPosition(&of, cell.x, cell.y);
}
bool canBeTargeted(HistoryActor& general);
HistoryActor* targetOn(DPoint cell, HistoryActor& of); // an opponent who can be targeted
bool isHelpless(const HistoryActor& general);          // he neither strikes nor strikes back
bool strikesBackAt(HistoryActor& target, DPoint cell);
// Nobody when all stand on his own cell.
HistoryActor* farthestFrom(const HistoryActor& general, Side side);

// --- skills -------------------------------------------------------------------------------

Side targetSide(const SkillAttr& skill, const HistoryActor& caster);
bool isAimedAtCells(const SkillAttr& skill); // rather than at generals
bool movesSomebody(const SkillAttr& skill);  // pushes, pulls or sends off
HistoryActor* skillTargetOn(DPoint cell, const SkillAttr& skill, HistoryActor& caster);
// Its own, unless an effect of the caster changes them.
int reachRowOf(const SkillAttr& skill, HistoryActor& caster);
int areaRowOf(const SkillAttr& skill, HistoryActor& caster);
// The row, or the one that an effect of the caster gives this very skill.
int lengthenedReach(const SkillAttr& skill, HistoryActor& caster, int row);
// Whether terrain, weather and the general on the cell, who may be null, let the skill act.
bool takesHold(SkillAttr& skill, HistoryActor& caster, DPoint cell, HistoryActor* target);

// --- candidates ----------------------------------------------------------------------------

using EntryPtr = std::unique_ptr<ActionSingleGain>;

GainPtr newCandidate(DPoint move, DPoint hit, SkillAttr* skill = nullptr);
GainPtr nothingFound();
bool reachesSomebody(const ActionGain& gain); // other than one general who cannot be targeted
EntryPtr refusedEntry(HistoryActor* general);
void testKill(ActionGain& gain, int hpGain, const HistoryActor& target);
ActionSingleGain& addCounted(ActionGain& gain, EntryPtr entry);
// Overwrite what his unit shows, for an entry that was changed after its rule.
void showHpGain(const HistoryActor& general, int hpGain);
void showGains(const ActionSingleGain& entry);

} // namespace aiming
