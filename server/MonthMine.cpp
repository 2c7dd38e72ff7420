// The month event's mine. Each floor hides its prizes and the door to the next among 25 cells; what a cell holds
// is rolled when it is dug. Behind the last door waits the final reward.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/LimitedLoop.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr const char* kFloors = "server_monthMine"; // the last row is the final reward
constexpr int kCells = 25;

int finalFloor() { return static_cast<int>(serverTable(kFloors).size()); }
const Json::Value& designOf(int floor) { return serverRow(kFloors, "id", floor); }
std::map<int, int> priceOf(int floor) { return goodsOfText(jsonText(designOf(floor), "consume")); }

// --- what the player has dug ------------------------------------------------------

// By floor and cell: the found goods as "id,count", nothing for the door.
const Json::Value& cellsOf(const ServerCall& call, int floor) {
    return jsonMember(readMonthProgress(call, AC_MINE), std::to_string(floor).c_str());
}

bool hasFound(const Json::Value& cells, const std::string& content) {
    return std::ranges::find(cells, Json::Value(content)) != cells.end();
}

bool isReached(const ServerCall& call, int floor) {
    return floor == 1 || (floor > 1 && floor <= finalFloor() && hasFound(cellsOf(call, floor - 1), ""));
}

void tellCells(const ServerCall& call, Json::Value& told) {
    for (int floor = 1; isReached(call, floor); ++floor) {
        Json::Value& found = told["rank"][std::to_string(floor)]["getGoods"] = Json::objectValue;
        const Json::Value& cells = cellsOf(call, floor);
        for (const std::string& cell : cells.getMemberNames())
            found[cell] = goodsRecords(goodsOfText(cells[cell].asString()));
    }
}

const ServesMonthActivity mine(AC_MINE, [](ServerCall& call) {
    Json::Value told;
    for (const Json::Value& floor : serverTable(kFloors)) {
        const std::string id = floor["id"].asString();
        Json::Value& shown = told["reward"][id];
        shown["str"] = floor["str"];
        shown["rank"] = floor["id"];
        shown["goods"] = goodsRecords(goodsOfText(jsonText(floor, "goods")));
        for (const Json::Value& price : goodsRecords(priceOf(jsonInt(floor, "id")))) told["consume"][id] = price;
    }
    tellCells(call, told);
    return told;
});

// --- digging ------------------------------------------------------------------------

std::vector<std::string> piecesOf(const std::string& goods) {
    std::vector<std::string> pieces;
    std::istringstream entries(goods);
    for (std::string entry; std::getline(entries, entry, '|');) pieces.push_back(entry);
    return pieces;
}

// Each covered cell is as likely as any other to hide one of the things that are still to be found.
std::string rollFind(const Json::Value& design, const Json::Value& cells) {
    std::vector<std::string> hidden = piecesOf(jsonText(design, "goods"));
    hidden.emplace_back(); // the door
    std::erase_if(hidden, [&](const std::string& one) { return hasFound(cells, one); });
    const int roll = rollBelow(kCells - static_cast<int>(cells.size()));
    if (roll < std::ssize(hidden)) return hidden[roll];
    const std::vector<std::string> common = piecesOf(jsonText(design, "common"));
    return common.at(rollBelow(static_cast<int>(common.size())));
}

const ServesFunction dig("treasureMine", [](ServerCall& call) {
    if (!admitsMonthCall(call, AC_MINE)) return Json::Value();
    const int floor = jsonInt(call.fields, "gid"), cell = jsonInt(call.fields, "goodID");
    if (!isReached(call, floor)) return call.refuse("尚未找到通往此层的门。");
    const bool isFinal = floor == finalFloor();
    const Json::Value& design = designOf(floor);
    Json::Value& cells = monthProgress(call, AC_MINE)[std::to_string(floor)];
    if (isFinal && !cells.empty()) return call.refuse("奖励已经领取。");
    if (cell < 1 || cell > kCells || cells.isMember(std::to_string(cell))) return call.refuse("此处不能挖掘。");
    if (!takeGoods(call.player, priceOf(floor))) return call.refuse("所需物品不足。");

    const std::string found = isFinal ? jsonText(design, "goods") : rollFind(design, cells);
    cells[std::to_string(cell)] = found;
    Json::Value result;
    giveGoods(call.player, goodsOfText(found), result);
    result["consumeGood"] = goodsRecords(priceOf(floor));
    tellCells(call, result);
    return result;
});

} // namespace
