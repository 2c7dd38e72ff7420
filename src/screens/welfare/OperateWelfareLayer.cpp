/*
 * Turns the welfare answer into the list of entries that the hub shows. Sign-in comes first, then
 * two entries made here if their functions are open, then the server's activities, and last the
 * seven logins. All become ActiveElemData, so HubLayer treats them alike. The red point kind given
 * to each entry later decides in beforeShow whether showing it clears the point.
 */
#include "screens/welfare/OperateWelfareLayer.h"

#include "net/GetNetDateTool.h"
#include "screens/welfare/SignDay.h"
#include "ui/kit/Kit.h"

namespace {

// The kinds are 1, 2 and 3. The first also selects the activities that belong to this hub.
enum RedPoints { kWelfareRedPoints = 1, kWishRedPoint, kScoreRedPoint };

ActiveElemData ownEntry(int type, const char* caption, int redPointKind) {
    ActiveElemData entry;
    entry.type = type;
    entry.titleStr = LL(caption);
    entry.redPointKind = redPointKind;
    entry.redPointId = 1;
    return entry;
}

// The answer holds the days alone, so they are wrapped as the one goods group of an ordinary
// activity, which readActivity can then parse.
ActiveElemData sevenLogins(const Json::Value& days) {
    Json::Value activity;
    activity["type"] = activity["aid"] = ActivityType::sevenLogins;
    activity["titleSTR"] = LL("qrdl");
    activity["goods"]["1"]["goods"] = days;
    return readActivity(activity, true);
}

// A function without a row counts as closed, as does a value other than 1.
bool isOpen(const char* function) {
    const FunctionIsOpen* row = vxData->m_mFunctionIsOpen[function];
    return row && row->isopen == 1;
}

std::vector<ActiveElemData> entriesOf(const Json::Value& result) {
    if (result.isNull()) return {};
    std::vector<ActiveElemData> entries{readSignIn(result)};
    if (isOpen("jifen")) entries.push_back(ownEntry(ActivityType::dailyScore, "meirihuoyue", kScoreRedPoint));
    if (isOpen("xuyuan")) entries.push_back(ownEntry(ActivityType::wishPool, "xuyuanchi", kWishRedPoint));
    // These entries share one kind, whatever the activity said; the entries made by ownEntry keep
    // their own.
    const auto add = [&entries](ActiveElemData entry) {
        entry.redPointKind = kWelfareRedPoints;
        entries.push_back(std::move(entry));
    };
    for (const Json::Value& activity : activitiesByRedPoint(jsonMember(result, "activities"), kWelfareRedPoints)) {
        // A lucky draw with a specialType below 1 is left out; from 1 on it is listed here.
        ActiveElemData entry = readActivity(activity, true);
        // The activity hub has a lucky draw of its own.
        if (entry.type != ActivityType::luckyDraw || entry.specialType >= 1) add(std::move(entry));
    }
    const Json::Value& days = jsonMember(result, "sevenLoginActivitie");
    if (!days.empty()) add(sevenLogins(days));
    return entries;
}

} // namespace

bool OperateWelfareLayer::init(const Json::Value& result) {
    if (!HubLayer::init(kWelfareLook, entriesOf(result))) return false;
    // Needs the frame, so it follows HubLayer::init.
    addPicture(frame, "img_ui/recharge/fuli/title.png", {middleOf(frame).x, frame->getContentSize().height - 65});
    reopenWith(&GetNetDateTool::sendSignRequest);
    return true;
}

// An activity counts as seen when its state has come, until the next poll finds something.
void OperateWelfareLayer::beforeShow(ActiveElemData& entry, const StateRequest& request) {
    // An entry that requests no state keeps its red point, except for the box, which counts as
    // seen at once. The score and wish entries are untouched by this, as their kinds differ.
    const bool isSeen = request.function || entry.type == ActivityType::box;
    if (entry.redPointKind == kWelfareRedPoints && isSeen) setClaimable(false);
}
