#include "model/AcMineData.h"

#include "model/JsonFields.h"

namespace {

// Of an object whose members are numbered from 1; the number counts from 0.
template <class Take>
void forEachFloor(const Json::Value& object, Take take) {
    if (!object.isObject()) return;
    for (const std::string& name : object.getMemberNames())
        if (const int number = std::atoi(name.c_str()); number > 0) take(number - 1, object[name]);
}

} // namespace

void AcMineData::loadJson(const Json::Value& mine) {
    loadRewards(jsonMember(mine, "reward"));
    loadCells(jsonMember(mine, "rank"));
    loadCosts(jsonMember(mine, "consume"));
}

void AcMineData::loadRewards(const Json::Value& floors) {
    if (floors.isNull()) return;
    floorRewards.clear();
    forEachFloor(floors, [this](int floor, const Json::Value& record) {
        AcMineShowRewardData& shown = floorRewards[floor];
        shown.title = jsonText(record, "str");
        shown.rank = jsonInt(record, "rank");
        for (const char* list : {"goods", "normal"})
            for (const Json::Value& goods : jsonMember(record, list))
                shown.rewards[jsonInt(goods, "goodID")] = jsonCount(goods, "count");
    });
}

void AcMineData::loadCells(const Json::Value& floors) {
    if (floors.isNull()) return;
    floorCells.clear();
    forEachFloor(floors, [this](int floor, const Json::Value& record) {
        maxFloor = std::max(maxFloor, floor + 1);
        forEachFloor(jsonMember(record, "getGoods"), [&](int cell, const Json::Value& content) {
            if (!content.isArray() || content.size() > 1) return;
            if (content.empty())
                floorCells[floor][cell] = {kDoor, 0};
            else
                floorCells[floor][cell] = {jsonInt(content[0], "goodID"), jsonCount(content[0], "count")};
        });
    });
}

void AcMineData::loadCosts(const Json::Value& floors) {
    forEachFloor(floors, [this](int floor, const Json::Value& price) {
        floorRewards[floor].costGoodsId = jsonInt(price, "goodID");
        floorRewards[floor].costCount = jsonCount(price, "count");
    });
}

std::pair<int, int> AcMineData::contentOf(int floor, int cell) const {
    const auto cells = floorCells.find(floor);
    if (cells == floorCells.end()) return {};
    const auto content = cells->second.find(cell);
    return content == cells->second.end() ? std::pair(0, 0) : content->second;
}

bool AcMineData::isLastRewardTaken() const {
    const auto cells = floorCells.find(kLastStage);
    return cells != floorCells.end() && !cells->second.empty();
}
