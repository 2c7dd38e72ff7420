/*
 * Joins the table's rows with the progress from a reply, and sorts the goals by day and tab.
 * goalOf copies what the table knows of a goal and takeProgress adds what the reply tells; a goal
 * that the reply leaves out stays unfinished with a count of 0. The red numbers are counted afresh
 * from the statuses on each call, so a changed status shows at once.
 */
#include "screens/paid_events/SevenDaysData.h"

#include "data/ChessData.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"

namespace {

enum Kind { kOnce = 3, kPack = 6, kListed = 19 };
const std::set<int> kFirstNumberCounts = {8, 10, 21, 25};

OneKindData goalOf(const SevenDaysNetActivityData& row) {
    OneKindData goal{.name = row.Text,
                     .info = row.Info,
                     .id = row.id,
                     .img = row.ImgGoodId,
                     .dayType = row.Daytype,
                     .maxNum = goalTarget(row),
                     .goods = {row.Goods.begin(), row.Goods.end()}};
    if (row.Type == kPack && !row.Need.empty()) goal.price = row.Need.rbegin()->second;
    return goal;
}

void takeProgress(OneKindData& goal, const Json::Value& told) {
    goal.status = jsonInt(told, "status");
    goal.curNum = jsonCount(told, "curNum");
    goal.payName = jsonText(told, "Trid");
}

} // namespace

// If Need maps 1 to 3 and 2 to 10, kind 8 gives 3, kListed gives 2, kOnce gives 1, and a kind
// without a rule here gives 10. The check for an empty Need comes first because begin and rbegin
// need an entry.
int goalTarget(const SevenDaysNetActivityData& row) {
    if (row.Type == kPack || row.Need.empty()) return 0;
    if (row.Type == kOnce) return 1;
    if (row.Type == kListed) return static_cast<int>(row.Need.size());
    return kFirstNumberCounts.contains(row.Type) ? row.Need.begin()->second : row.Need.rbegin()->second;
}

std::string OneDayData::typeName(int tab) const {
    const auto goals = typeKinds.find(tab);
    return goals == typeKinds.end() ? "" : goals->second.back().name;
}

int OneDayData::redNum() const {
    int count = 0;
    for (const auto& [tab, _] : typeKinds) count += redNum(tab);
    return count;
}

int OneDayData::redNum(int tab) const {
    const auto goals = typeKinds.find(tab);
    if (goals == typeKinds.end()) return 0;
    return static_cast<int>(std::ranges::count(goals->second, OneKindData::kClaimable, &OneKindData::status));
}

SevenDaysData::SevenDaysData(const Json::Value& reply) {
    const Json::Value& told = jsonMember(jsonMember(reply, "weekLimitActivity"), "data");
    signNum = jsonInt(reply, "signNum", history->playerInfo->getLoginNum());
    lastTime = jsonInt(reply, "time");

    std::map<std::pair<int, int>, const Json::Value*> progress; // by day and goal
    // The pointers lead into the reply, so this map must not outlive it.
    for (const Json::Value& goal : told) progress[{jsonInt(goal, "Day"), jsonInt(goal, "id")}] = &goal;
    // The number of goals told decides which table is meant: only an equal count selects the
    // current one.
    const bool isCurrent = vxData->m_mSevenDaysActivity.size() == static_cast<int>(told.size());
    for (const auto& [id, row] : isCurrent ? vxData->m_mSevenDaysActivity : vxData->m_mSevenDaysActivityOld) {
        OneKindData goal = goalOf(*row);
        if (const auto found = progress.find({row->Day, id}); found != progress.end())
            takeProgress(goal, *found->second);
        OneDayData& day = dayMap[row->Day];
        day.imgId = goal.img;
        // On day 3, days 1 to 3 are open.
        day.isOpen = row->Day <= signNum;
        // Moves the goal away, so whatever still reads it has to come before.
        day.typeKinds[goal.dayType].push_back(std::move(goal));
    }
}

OneKindData* SevenDaysData::packOf(int day) {
    std::vector<OneKindData>& packs = dayMap[day].typeKinds[kPackTab];
    return packs.empty() ? nullptr : &packs.front();
}
