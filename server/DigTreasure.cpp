// Digging for treasure: floors of covered cells, each of which hides goods of the player's choice
// and the door to the next floor. Behind the last door stands the big box.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Treasures.h"

namespace {

constexpr int kCells = 25;
constexpr int kDoor = 0; // in a cell; the chosen goods follow from 1 on

// What the player has done on a floor: "chosen" has the numbers of his goods in their order, "found"
// the door and goods by their cells, "common" what the other dug cells gave.
const Json::Value& floorOf(const ServerCall& call, const Activity& activity, int gid) {
    return jsonMember(progressOf(call, activity), std::to_string(gid).c_str());
}

int boxRowOf(const Activity& activity) { return static_cast<int>(jsonMember(*activity.design, "rows").size()); }

bool isReached(const ServerCall& call, const ActivityRow& row) {
    if (row.id == 1) return true;
    const Json::Value& found = jsonMember(floorOf(call, row.activity, row.id - 1), "found");
    return std::ranges::find(found, Json::Value(kDoor)) != found.end();
}

// The goods that the player may choose from, group by group.
std::vector<std::pair<int, int>> candidatesOf(const Json::Value& design) {
    std::vector<std::pair<int, int>> candidates;
    for (const Json::Value& group : jsonMember(design, "groups"))
        std::ranges::copy(goodsOfText(jsonText(group, "goods")), std::back_inserter(candidates));
    return candidates;
}

Json::Value recordOf(const std::pair<int, int>& goods) { return goodsRecords({goods})[0]; }

// --- what the panel is told -------------------------------------------------------

// Only what has been dug up.
void tellProgress(const ServerCall& call, const Activity& activity, Json::Value& result) {
    for (const ActivityRow& row : rowsOf(activity)) {
        const std::string gid = std::to_string(row.id);
        const Json::Value& floor = floorOf(call, activity, row.id);
        Json::Value& dug = result["rank"][gid];
        dug["initPos"] = dug["normal"] = Json::objectValue;
        dug["status"] = Json::arrayValue;
        for (const auto& [member, told] : {std::pair{"found", "initPos"}, {"common", "normal"}})
            for (const std::string& cell : jsonMember(floor, member).getMemberNames()) {
                dug[told][cell] = floor[member][cell];
                dug["status"].append(std::atoi(cell.c_str()));
            }
        if (row.id == boxRowOf(activity) && timesClaimed(call.player, row) > 0) dug["status"].append(row.id);

        result["task"][gid]["goods"] = Json::arrayValue;
        const std::vector<std::pair<int, int>> candidates = candidatesOf(row.design);
        for (const Json::Value& number : jsonMember(floor, "chosen"))
            result["task"][gid]["goods"].append(recordOf(candidates.at(number.asInt() - 1)));
    }
}

void tellFloors(ServerCall& call, const Activity& activity, Json::Value& result) {
    for (const ActivityRow& row : rowsOf(activity)) {
        const std::string gid = std::to_string(row.id);
        Json::Value& floor = result["reward"][gid];
        floor["str"] = row.design["str"];
        floor["consume"] = goodsRecords(goodsOfText(jsonText(row.design, "consume")));
        floor["goods"] = Json::arrayValue;
        for (const auto& goods : candidatesOf(row.design)) floor["goods"].append(recordOf(goods));
        result["total"][gid] = Json::arrayValue;
        for (const Json::Value& group : jsonMember(row.design, "groups")) {
            Json::Value& told = result["total"][gid].append(Json::objectValue);
            told["total"] = static_cast<int>(goodsOfText(jsonText(group, "goods")).size());
            told["num"] = group["num"];
        }
    }
    tellProgress(call, activity, result);
}

// --- claims -----------------------------------------------------------------------

// As many of each group as it asks for, none twice.
bool isFullChoice(const Json::Value& design, const std::vector<int>& numbers) {
    const std::set<int> chosen(numbers.begin(), numbers.end());
    int first = 1, wanted = 0;
    for (const Json::Value& group : jsonMember(design, "groups")) {
        const int next = first + static_cast<int>(goodsOfText(jsonText(group, "goods")).size());
        const auto picked = std::distance(chosen.lower_bound(first), chosen.lower_bound(next));
        if (picked != jsonInt(group, "num")) return false;
        wanted += jsonInt(group, "num");
        first = next;
    }
    return std::ssize(numbers) == wanted && std::ssize(chosen) == wanted;
}

void chooseGoods(ServerCall& call, const ActivityRow& row, Json::Value& floor) {
    const std::vector<int> numbers = chestChoicesOf(call.fields);
    if (floor.isMember("chosen") || !isFullChoice(row.design, numbers)) {
        call.refuse("所选物品有误。");
        return;
    }
    for (const int number : numbers) floor["chosen"].append(number);
}

// Each covered cell is as likely as any other to hide one of the things that are still to be found.
std::optional<int> rollFind(const Json::Value& floor) {
    const Json::Value &found = jsonMember(floor, "found"), &common = jsonMember(floor, "common");
    std::vector<int> hidden;
    for (int item = kDoor; item <= static_cast<int>(floor["chosen"].size()); ++item)
        if (std::ranges::find(found, Json::Value(item)) == found.end()) hidden.push_back(item);
    const int roll = rollBelow(kCells - static_cast<int>(found.size() + common.size()));
    return roll < std::ssize(hidden) ? std::optional(hidden[roll]) : std::nullopt;
}

void digCell(ServerCall& call, const ActivityRow& row, Json::Value& floor, Json::Value& result) {
    const int number = jsonInt(call.fields, "goodID", -1);
    const std::string cell = std::to_string(number);
    const bool isDug = jsonMember(floor, "found").isMember(cell) || jsonMember(floor, "common").isMember(cell);
    if (!floor.isMember("chosen") || number < 0 || number >= kCells || isDug) {
        call.refuse("此处不能挖掘。");
        return;
    }
    if (!payGoods(call.player, goodsOfText(jsonText(row.design, "consume")), result)) {
        call.refuse("所需物品不足。");
        return;
    }
    const std::optional<int> item = rollFind(floor);
    if (item) {
        floor["found"][cell] = *item;
        if (*item == kDoor) return;
        const int chosen = floor["chosen"][*item - 1].asInt();
        giveGoods(call.player, {candidatesOf(row.design).at(chosen - 1)}, result);
        return;
    }
    const std::map<int, int> common = goodsOfText(jsonText(row.design, "common"));
    const auto& goods = *std::next(common.begin(), rollBelow(static_cast<int>(common.size())));
    floor["common"][cell] = recordOf(goods);
    giveGoods(call.player, {goods}, result);
}

void openBox(ServerCall& call, const ActivityRow& row, Json::Value& result) {
    if (timesClaimed(call.player, row) > 0) {
        call.refuse("宝箱已经开启。");
        return;
    }
    giveGoods(call.player, goodsOfText(jsonText(row.design, "goods")), result);
}

// The box counts as opened with the call.
void tellBoxOpened(const ActivityRow& row, Json::Value& result) {
    result["rank"][std::to_string(row.id)]["status"].append(row.id);
}

Json::Value claimOnFloor(ServerCall& call, const ActivityRow& row) {
    if (!isReached(call, row)) return call.refuse("尚未找到通往此层的门。");
    Json::Value result;
    const bool isBox = row.id == boxRowOf(row.activity);
    if (isBox) {
        openBox(call, row, result);
    } else {
        Json::Value& floor = progressOf(call, row.activity)[std::to_string(row.id)];
        if (call.fields.isMember("idArr"))
            chooseGoods(call, row, floor);
        else
            digCell(call, row, floor, result);
    }
    if (call.refusalCode != 0) return {};
    tellProgress(call, row.activity, result);
    if (isBox) tellBoxOpened(row, result);
    return result;
}

const ServesActivity digging(ActivityType::digging,
                             {.earned =
                                  [](const ServerCall& call, const ActivityRow& row) {
                                      return row.id == boxRowOf(row.activity) && isReached(call, row) ? 1 : 0;
                                  },
                              .state = tellFloors,
                              .claim = claimOnFloor});

} // namespace
