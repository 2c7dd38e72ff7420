/*
 * Reads the server's JSON for activities into plain records for the hubs' panels. readActivity
 * takes the fields of one activity, has its rows read and sorted, and then adjusts them with what
 * only the whole activity tells: its message, its type and the unit of its prices. Missing or
 * misshapen lists become empty ones, so the readers need no checks of their own.
 * activitiesByRedPoint works earlier, on the raw elements, and only changes their order.
 */
#include "screens/activity_hub/ActiveElemData.h"

#include "core/NumberText.h"
#include "data/Bounds.h"

namespace {

// The list's elements, empty for what is no list.
const Json::Value& listOf(const Json::Value& record, const char* name) {
    // Static because the function returns a reference. In the other case the reference points into
    // record, which must therefore outlive its use.
    static const Json::Value kNone = Json::arrayValue;
    const Json::Value& list = jsonMember(record, name);
    return list.isArray() ? list : kNone;
}

ActiveGoods readGoods(const Json::Value& record) {
    return {.goodID = jsonInt(record, "goodID"),
            .count = jsonCount(record, "count"),
            .id = jsonInt(record, "id"),
            .odd = jsonCount(record, "odd"),
            .level = jsonInt(record, "level"),
            .type = jsonInt(record, "type")};
}

std::vector<int> readNumbers(const Json::Value& row, const char* name) {
    std::vector<int> numbers;
    for (const Json::Value& number : listOf(row, name))
        if (number.isInt()) numbers.push_back(boundedCount(number.asInt()));
    return numbers;
}

std::vector<ActiveRankReward> readRankRewards(const Json::Value& row) {
    std::vector<ActiveRankReward> rewards;
    for (const Json::Value& record : listOf(row, "rankGoods")) {
        const std::vector<int> ranks = readNumbers(record, "rank");
        // The first two numbers are the first and last rank, so 4, 10 covers ranks 4 to 10. An
        // entry with fewer has no range and is dropped.
        if (ranks.size() >= 2) rewards.push_back({ranks[0], ranks[1], readActiveGoods(record, "goods")});
    }
    return rewards;
}

ActiveElemGoodsData readRow(int gid, const Json::Value& record) {
    ActiveElemGoodsData row;
    row.gid = gid;
    row.title = jsonText(record, "str");
    row.payName = jsonText(record, "name");
    row.price = jsonCount(record, "price");
    row.time = jsonCount(record, "time");
    row.number = jsonCount(record, "number");
    row.heroId = jsonInt(record, "hid");
    row.heroLv = jsonLevel(record, "lv");
    row.img = jsonInt(record, "img");
    row.goodID = jsonInt(record, "goodID");
    row.consumeArr = readNumbers(record, "consumeArr");
    row.goods = readActiveGoods(record, "goods");
    row.selectOne = readActiveGoods(record, "selectOne");
    row.consume = readActiveGoods(record, "consume");
    // The same field holds either objects or plain numbers. Each of the two readers skips the
    // other's elements, so a list of one kind fills just one of goods and goodsIds.
    row.goodsIds = readNumbers(record, "goods");
    row.rankGoods = readRankRewards(record);
    return row;
}

std::vector<ActiveElemGoodsData> readRows(const Json::Value& goods) {
    if (!goods.isObject()) return {};
    // Some activities have but one row, which stands there itself.
    if (goods.isMember("goods")) return {readRow(1, goods)};
    std::vector<ActiveElemGoodsData> rows;
    // The rows are members named by their numbers.
    for (const std::string& name : goods.getMemberNames())
        rows.push_back(readRow(StringToInt(name.c_str()), goods[name]));
    // Member names come in the order of text, where "10" stands before "2", so the rows are sorted
    // again by number.
    std::ranges::sort(rows, {}, &ActiveElemGoodsData::gid);
    return rows;
}

// A bounty's product is the pass; the prices of its rows are points.
bool isMoney(int type, const ActiveElemGoodsData& row) {
    return type == ActivityType::topUps || (!row.payName.empty() && type != ActivityType::bounty);
}

} // namespace

std::vector<ActiveGoods> readActiveGoods(const Json::Value& holder, const char* name) {
    std::vector<ActiveGoods> goods;
    for (const Json::Value& record : listOf(holder, name))
        if (record.isObject()) goods.push_back(readGoods(record));
    // Goods with equal ids keep the order in which the server listed them.
    std::ranges::stable_sort(goods, {}, &ActiveGoods::id);
    return goods;
}

// The cap comes before the multiplication: 10,000,000 units give 999,999,900, which still fits a
// 32-bit int.
int hundredthsOf(int units) { return std::min(units, 9'999'999) * 100; }

// The pointer leads into the rows vector and is valid only until rows are added, removed or
// replaced.
ActiveElemGoodsData* ActiveElemData::findRow(int gid) {
    const auto row = std::ranges::find(rows, gid, &ActiveElemGoodsData::gid);
    return row == rows.end() ? nullptr : &*row;
}

ActiveElemData readActivity(const Json::Value& activity, bool inWholeUnits) {
    ActiveElemData entry;
    entry.type = jsonInt(activity, "type");
    // The activity's id also serves as its red point's id, matching the lookup in
    // activitiesByRedPoint. The kind is not known here and stays 0 for the caller to set.
    entry.activeId = entry.redPointId = jsonInt(activity, "aid");
    entry.titleIMG = jsonInt(activity, "titleIMG");
    entry.contentIMG = jsonInt(activity, "contentIMG");
    entry.titleStr = jsonText(activity, "titleSTR");
    entry.contentSTR = jsonText(activity, "contentSTR");
    // The server sends milliseconds; the division drops the fraction, so 1500 becomes 1.
    entry.endTime = jsonLong(activity, "timezone") / 1000;
    entry.specialType = jsonInt(activity, "specialType");
    entry.rows = readRows(jsonMember(activity, "goods"));
    for (ActiveElemGoodsData& row : entry.rows) {
        row.msg = jsonText(activity, "msg");
        // A price of 30 in whole units becomes 3000. Prices in points or other goods stay as sent,
        // and so does money that already comes in hundredths.
        if (inWholeUnits && isMoney(entry.type, row)) row.price = hundredthsOf(row.price);
        // This goes by the product name alone, so a bounty is marked too, although its prices
        // remain points.
        if (!row.payName.empty()) entry.isRmb = true;
    }
    // The wish names itself in its only row.
    if (entry.type == ActivityType::wishGift && !entry.rows.empty()) entry.titleStr = entry.rows.front().title;
    return entry;
}

std::vector<Json::Value> activitiesByRedPoint(const Json::Value& activities, int redPointKind) {
    std::vector<Json::Value> ordered;
    // Anything but an array gives an empty result.
    if (activities.isArray()) ordered.assign(activities.begin(), activities.end());
    const auto points = history->redPointMap.find(redPointKind);
    // Without flags of this kind the server's order stands.
    if (points == history->redPointMap.end()) return ordered;
    // Stable, so that the server's order holds within both groups. With activities 1, 2, 3 and a
    // flag above 0 for 3 alone, the result is 3, 1, 2.
    std::stable_partition(ordered.begin(), ordered.end(), [&points](const Json::Value& activity) {
        const auto flag = points->second.find(jsonInt(activity, "aid"));
        return flag != points->second.end() && flag->second > 0;
    });
    return ordered;
}
