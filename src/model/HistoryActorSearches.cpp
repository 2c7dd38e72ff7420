// Whom and what a general finds around him on the battle map.
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

// As the count of a range this stands for the whole map, so such a range needs no points of its
// own.
constexpr int kEveryCell = -1;

// Covers the eight cells around and (0, 0) as well, so a caller that must leave out the general
// himself has to compare pointers too.
bool isNear(int dx, int dy) { return std::abs(dx) <= 1 && std::abs(dy) <= 1; }

// What an effect widens the reach with; its parameter counts ranges from 1.
bool effectHolds(HistoryActor& general, int effect, int dx, int dy) {
    // A parameter of 5 tests range 4. The effect is asked for first, so the parameter of a general
    // without it is not read.
    return general.isHadSpecial(effect) && rangeHolds(general.getSpecialInt(effect) - 1, dx, dy);
}

// Gives -1 when the job has no row, and the callers hand that on as the range number.
int attackRangeOf(const HistoryActor& general) {
    const OccupationAttr* job = vxData->m_mOccupationAttr[general.getJobId()];
    return job ? job->atkid : -1;
}

// As a list of offsets; a range of every cell holds those of the map.
std::vector<std::pair<int, int>> offsetsOf(int range, const HistoryActor& general) {
    std::vector<std::pair<int, int>> offsets;
    const RangeData& cells = vxData->getRange(range);
    // The points lie flat as x, y pairs, so cell 3 is at places 6 and 7. A count of -1 makes this
    // loop add nothing.
    for (int i = 0; i < cells.count; ++i) offsets.emplace_back(cells.points[2 * i], cells.points[2 * i + 1]);
    if (cells.count != kEveryCell) return offsets;
    // Offsets run from the general: when he stands on (3, 2), the map's corner (0, 0) becomes (-3,
    // -2). His own cell is among them.
    for (int y = 0; y < history->mapHeight; ++y)
        for (int x = 0; x < history->mapWidth; ++x) offsets.emplace_back(x - general.cellX, y - general.cellY);
    return offsets;
}

// Adds each offset once, so overlapping ranges can be joined. The size serves as the next key,
// which works only while the keys run from 0 without gaps. Each new offset is compared with those
// already held, so a map of 400 cells costs about 80,000 comparisons.
void append(HistoryActor::Cells& cells, const std::vector<std::pair<int, int>>& offsets) {
    for (const auto& offset : offsets) {
        const bool known =
            std::any_of(cells.begin(), cells.end(), [&](const auto& cell) { return cell.second == offset; });
        const int place = static_cast<int>(cells.size());
        if (!known) cells[place] = offset;
    }
}

std::map<int, HistoryActor*> numbered(const std::vector<HistoryActor*>& generals) {
    std::map<int, HistoryActor*> map;
    int place = 0;
    for (HistoryActor* general : generals) map[place++] = general;
    return map;
}

// Null for an empty list. On equal hit points the first one stays, so 80, 30, 30 gives the second
// general.
HistoryActor* weakest(const std::vector<HistoryActor*>& generals) {
    HistoryActor* found = nullptr;
    for (HistoryActor* general : generals)
        if (!found || general->GetCurHp() < found->GetCurHp()) found = general;
    return found;
}

} // namespace

// --- attack and view -------------------------------------------------------

std::map<int, std::pair<int, int>> HistoryActor::getAttackAreaPoint() {
    Cells cells;
    append(cells, offsetsOf(attackRangeOf(*this), *this));
    // The effect adds its range to that of the job and does not replace it. isAttackArea tests the
    // same two ranges without building a list, so a change here belongs there too.
    if (isHadSpecial(kOtherRange)) append(cells, offsetsOf(getSpecialInt(kOtherRange) - 1, *this));
    return cells;
}

std::map<int, std::pair<int, int>> HistoryActor::getViewAreaPoint() {
    const OccupationAttr* job = vxData->m_mOccupationAttr[jobId];
    const auto own = vxData->m_mActorViewId.find(actorId);
    Cells cells;
    // An entry for this very general wins over the range of his job; without either the range is
    // -1.
    append(cells, offsetsOf(own != vxData->m_mActorViewId.end() ? own->second : job ? job->viewid : -1, *this));
    return cells;
}

// The value behind extra is written only when one of the two longer reaches is what brings the
// cell in. Otherwise it stays as it was, so a caller that reads it must set it beforehand.
bool HistoryActor::isAttackArea(int x, int y, bool extended, int* extra) {
    const int dx = x - cellX, dy = y - cellY;
    if (rangeHolds(attackRangeOf(*this), dx, dy) || effectHolds(*this, kOtherRange, dx, dy)) return true;
    if (!extended) return false;
    for (const int effect : {kLongerReach, kLongestReach}) {
        if (!effectHolds(*this, effect, dx, dy)) continue;
        // The raw parameter goes out, one above the range just tested: 7 for range 6. When both
        // effects reach the cell it is that of kLongerReach, which is tried first.
        if (extra) *extra = getSpecialInt(effect);
        return true;
    }
    return false;
}

bool HistoryActor::isPursuitAttackArea(int x, int y) {
    return isAttackArea(x, y, false, nullptr) || effectHolds(*this, kPursuitReach, x - cellX, y - cellY);
}

// The number is used as it stands. Parameters that count from 1 must have 1 taken off before they
// come here.
bool HistoryActor::isAreaByAttackId(int area, int x, int y) { return rangeHolds(area, x - cellX, y - cellY); }

// Tests the rectangle around the attack offsets, not the offsets themselves: with (0, -2), (0, 2),
// (2, 0) and (-2, 0) the corner (2, 2) counts too. Starting from zeros keeps his own cell inside.
bool HistoryActor::inAttackArea_PK(int x, int y) {
    int minX = 0, maxX = 0, minY = 0, maxY = 0;
    for (const auto& [_, offset] : getAttackAreaPoint()) {
        minX = std::min(minX, offset.first);
        maxX = std::max(maxX, offset.first);
        minY = std::min(minY, offset.second);
        maxY = std::max(maxY, offset.second);
    }
    const int dx = x - cellX, dy = y - cellY;
    return dx >= minX && dx <= maxX && dy >= minY && dy <= maxY;
}

// The corners may come in either order, and the edges belong to the area.
bool HistoryActor::inArea(int x1, int y1, int x2, int y2) {
    return cellX >= std::min(x1, x2) && cellX <= std::max(x1, x2) && cellY >= std::min(y1, y2) &&
           cellY <= std::max(y1, y2);
}

// --- generals around -------------------------------------------------------

// Who has fallen stays on the field until the action ends, but counts for nothing there.
std::vector<HistoryActor*> HistoryActor::getNearActor(int area, bool same) {
    std::vector<HistoryActor*> found = generalsOnField(same ? sideOfCamp(camp) : opponentsOfCamp(camp));
    std::erase_if(found, [&](HistoryActor* other) {
        return other == this || other->GetCurHp() <= 0 || !isAreaByAttackId(area, other->cellX, other->cellY);
    });
    return found;
}

std::map<int, HistoryActor*> HistoryActor::getAroundActor(int area, bool same) {
    return numbered(getNearActor(area, same));
}

// Takes both camps and, unlike getNearActor, does not look at hit points. Callers that want
// friends only sort them out by camp.
std::map<int, HistoryActor*> HistoryActor::getAroundActor() {
    std::vector<HistoryActor*> found = generalsOnField(Side::both);
    std::erase_if(found, [&](HistoryActor* other) {
        return other == this || !isNear(other->cellX - cellX, other->cellY - cellY);
    });
    return numbered(found);
}

std::map<int, HistoryActor*> HistoryActor::isMapRectSizeWithMapType(int parameter, bool, bool same) {
    return getAroundActor(parameter - 1, same);
}

std::map<int, HistoryActor*> HistoryActor::isMapRectSizeWithMapTypeUnState(int parameter) {
    std::vector<HistoryActor*> found = getNearActor(parameter - 1, true);
    std::erase_if(found, [](HistoryActor* other) {
        return other->isHadSpecial(kConfused) || other->isHadSpecial(kAsleep) || other->isHadSpecial(kDisarmed);
    });
    return numbered(found);
}

// Gathers the parameters of this effect from others who hold it and whose range covers this
// general. Each group starts with its range. With a width of 2 and parameters 0, 40, 5, 60, a
// general who is beside the holder but outside range 4 gets 0, 40. The groups are joined end to
// end, so the reader must step by the same width.
std::map<int, int> HistoryActor::isAroundActorByType(int type, bool same) {
    Ids groups;
    int place = 0;
    forEachGeneral(same ? sideOfCamp(camp) : opponentsOfCamp(camp), [&](HistoryActor* holder) {
        if (holder == this || holder->hidden != 0 || !holder->isHadSpecial(type)) return;
        const SeidType* rules = vxData->m_mSeidType[type];
        // At least 1, because a step of 0 would keep the loop below from ending.
        const int width = rules ? std::max(rules->groupWidth, 1) : 1;
        const IntMap parameters = holder->getSpecialMap(type);
        for (int start = 0; start < static_cast<int>(parameters.size()); start += width) {
            if (!isAdjacent(holder, parameters[start])) continue;
            for (int i = 0; i < width; ++i) groups[place++] = parameters[start + i];
        }
    });
    return groups;
}

// Looks from the other side: the opponent's own attack range must cover this general. The first
// match in field order is returned, not the nearest or weakest.
HistoryActor* HistoryActor::RangeOfEnemy(unsigned short id) {
    for (HistoryActor* other : generalsOnField(opponentsOfCamp(camp)))
        if (other->GetCurHp() > 0 && !other->action_finished() && other->actorId != id &&
            other->getActorJobType() == kRangedJobs && other->isAttackArea(cellX, cellY, false, nullptr))
            return other;
    return nullptr;
}

// Here it is this general's range that counts, and the opponent with this id is passed over. Null
// when nobody is left.
HistoryActor* HistoryActor::RangeOfHPMinEnemy(int id) {
    std::vector<HistoryActor*> found = generalsOnField(opponentsOfCamp(camp));
    std::erase_if(found, [&](HistoryActor* other) {
        return other->GetCurHp() <= 0 || other->actorId == id ||
               !isAttackArea(other->cellX, other->cellY, false, nullptr);
    });
    return weakest(found);
}

int HistoryActor::RangeOfNumbers() { return static_cast<int>(getAroundActor().size()); }

HistoryActor* HistoryActor::getActorByType(int type) {
    constexpr int kWeakestNeighbour = 2014;
    if (type != kWeakestNeighbour) return nullptr;
    std::vector<HistoryActor*> friends;
    for (const auto& [_, other] : getAroundActor())
        if (isSameCamp(other)) friends.push_back(other);
    return weakest(friends);
}

// Looks at the four straight neighbours of the given cell, not the diagonal ones. The cell need
// not be his own, but the camp is. Without alive, fallen opponents count as well.
bool HistoryActor::HasEnemyAside(int x, int y, bool alive) {
    for (const auto& [dx, dy] : {std::pair(0, -1), {0, 1}, {1, 0}, {-1, 0}}) {
        HistoryActor* other = generalOnCell(x + dx, y + dy, opponentsOfCamp(camp));
        if (other && !other->isHadSpecial(kUnseen) && (!alive || other->GetCurHp() > 0)) return true;
    }
    return false;
}

// --- how two generals stand ------------------------------------------------

int HistoryActor::getDistance(HistoryActor* other) {
    // A diagonal step counts as one: from (2, 3) to (5, 4) the distance is 3.
    return std::max(std::abs(cellX - other->cellX), std::abs(cellY - other->cellY));
}

// The range is centred on the other general, not on this one, which matters for ranges that are
// not symmetrical. A parameter of 0 or less means the eight cells around.
bool HistoryActor::isAdjacent(HistoryActor* other, int parameter) {
    const int dx = cellX - other->cellX, dy = cellY - other->cellY;
    return parameter <= 0 ? isNear(dx, dy) : rangeHolds(parameter - 1, dx, dy);
}

// A target that looks the way the striker must look to face it has its back to him: from (2, 5)
// against (3, 5), that is a target facing right.
bool HistoryActor::isBackAttack(HistoryActor* target) {
    return target->facing == getActionDirect(target->cellX, target->cellY);
}

// Any difference in x decides before y, so from (4, 4) towards (5, 9) he faces right. Smaller y is
// up, and his own cell leaves the facing as it is.
int HistoryActor::getActionDirect(int x, int y) {
    if (x != cellX) return x > cellX ? kFacingRight : kFacingLeft;
    if (y != cellY) return y < cellY ? kFacingUp : kFacingDown;
    return facing;
}

// The opponent asks, so the range is centred on this general. With no opponents on the field the
// answer is true.
bool HistoryActor::SeparateState(int parameter) {
    const std::vector<HistoryActor*> opponents = generalsOnField(opponentsOfCamp(camp));
    return std::none_of(opponents.begin(), opponents.end(),
                        [&](HistoryActor* other) { return other->isAdjacent(this, parameter); });
}

bool HistoryActor::get775SeidEffect() {
    // Multiplying instead of dividing avoids rounding, and the wide type avoids overflow. At 40
    // percent of 250, 99 hit points are low enough and 100 are not. A friend beside him only
    // defeats this first way; the stacks below can still apply.
    if (isHadSpecial(kHiddenWhenWeak) &&
        curHp * 100LL < static_cast<long long>(getSpecialInt(kHiddenWhenWeak)) * getTotalAbility(kTotalHp)) {
        const auto around = getAroundActor();
        if (std::none_of(around.begin(), around.end(), [&](const auto& other) { return isSameCamp(other.second); }))
            return true;
    }
    if (!isHadSpecial(kHiddenByStacks)) return false;
    const IntMap needed = getSpecialMap(kHiddenByStacks);
    // Parameter 1 names a buff row and parameter 0 the stacks needed. The row only leads to an
    // effect type, and the stacks are then counted by that type.
    const BuffElem* row = vxData->m_mBuffElem[needed[1]];
    const Seid* effect = row ? vxData->m_mSeid[row->seid] : nullptr;
    return effect && getBuffElem(effect->type) && getBuffAddNumByType(effect->type) >= needed[0];
}
