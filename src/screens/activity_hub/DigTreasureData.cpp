/*
 * Turns replies about the treasure dig into floors and answers what the player has found on them.
 * DigFloors::read builds the floors from "reward", then lays "rank", "total" and "task" over them
 * by gid, so a reply without "reward" updates the floors already there. The queries join two
 * records, what a cell hides and whether it has been dug, and an item counts as found when both
 * agree.
 */
#include "screens/activity_hub/DigTreasureData.h"

#include "core/NumberText.h"

namespace {

// What is told of single floors, by their row ids.
template <class Read>
void readEach(const Json::Value& result, const char* name, Read read) {
    const Json::Value& told = jsonMember(result, name);
    if (!told.isObject()) return;
    for (const std::string& gid : told.getMemberNames()) read(StringToInt(gid.c_str()), told[gid]);
}

DigTreasureData readFloor(int gid, const Json::Value& reward) {
    DigTreasureData floor;
    floor.gid = gid;
    floor.floorTitle = jsonText(reward, "str");
    floor.rewardGoods = readActiveGoods(reward, "goods");
    const std::vector<ActiveGoods> cost = readActiveGoods(reward, "consume");
    // The first cost is taken as the price of a dig; with none told, digCost keeps its default.
    if (!cost.empty()) floor.digCost = cost.front();
    return floor;
}

// A list has the cell of each item, the door's first; an object the item in each cell.
std::map<int, int> placementOf(const Json::Value& told) {
    const std::map<int, int> read = jsonIds(told);
    if (!told.isArray()) return read;
    std::map<int, int> byCell;
    // A list read as {0: 5, 1: 2} has the door in cell 5 and the first chosen good in cell 2;
    // turned round, it becomes {5: 0, 2: 1}.
    for (const auto& [item, cell] : read) byCell[cell] = item;
    return byCell;
}

void readDug(DigTreasureData& floor, const Json::Value& rank) {
    if (const Json::Value& placement = jsonMember(rank, "initPos"); !placement.isNull())
        floor.placement = placementOf(placement);
    // Adds to the cells already known and removes none, so a reply may name just the new ones.
    for (const auto& [cell, one] : jsonIdSet(jsonMember(rank, "status"))) floor.dugCells.insert(cell);
    // The keys here are cells, not floors.
    readEach(rank, "normal", [&floor](int cell, const Json::Value& goods) {
        floor.normalGoods[cell] = {.goodID = jsonInt(goods, "goodID"), .count = jsonCount(goods, "count")};
    });
}

std::vector<DigGroup> readGroups(const Json::Value& groups) {
    std::vector<DigGroup> read;
    if (groups.isArray())
        for (const Json::Value& group : groups) read.push_back({jsonCount(group, "total"), jsonCount(group, "num")});
    return read;
}

} // namespace

bool DigTreasureData::isFound(int item) const {
    return std::ranges::any_of(
        placement, [&](const auto& place) { return place.second == item && dugCells.contains(place.first); });
}

bool DigTreasureData::isAllFound() const {
    // Counts from 1, so the door is not needed for this; without a choice the answer is false.
    for (int item = 1; item <= std::ssize(chosenGoods); ++item)
        if (!isFound(item)) return false;
    return !chosenGoods.empty();
}

bool DigTreasureData::isDoor(int cell) const {
    const auto placed = placement.find(cell);
    return placed != placement.end() && placed->second == kDoor && dugCells.contains(cell);
}

std::optional<ActiveGoods> DigTreasureData::goodsIn(int cell) const {
    if (!dugCells.contains(cell)) return std::nullopt;
    const auto placed = placement.find(cell);
    // Number 3 is chosenGoods[2]. The upper bound guards that index when more goods are placed
    // than chosen; such numbers, like the door, fall through to normalGoods.
    if (placed != placement.end() && placed->second > kDoor && placed->second <= std::ssize(chosenGoods))
        return chosenGoods[placed->second - 1];
    const auto common = normalGoods.find(cell);
    return common == normalGoods.end() ? std::nullopt : std::optional(common->second);
}

void DigFloors::read(const Json::Value& result) {
    if (result.isMember("reward")) floors.clear();
    readEach(result, "reward", [this](int gid, const Json::Value& told) { floors.push_back(readFloor(gid, told)); });
    // Member names are text, with "10" before "2", while isReached and isBox go by position.
    std::ranges::sort(floors, {}, &DigTreasureData::gid);

    // Wraps a reader so that it gets the floor with the told gid; a gid without a floor is passed
    // over.
    const auto change = [this](auto read) {
        return [this, read](int gid, const Json::Value& told) {
            const auto floor = std::ranges::find(floors, gid, &DigTreasureData::gid);
            if (floor != floors.end()) read(*floor, told);
        };
    };
    readEach(result, "rank", change(readDug));
    readEach(result, "total",
             change([](DigTreasureData& floor, const Json::Value& told) { floor.totalGroups = readGroups(told); }));
    readEach(result, "task", change([](DigTreasureData& floor, const Json::Value& told) {
                 floor.chosenGoods = readActiveGoods(told, "goods");
             }));
}
