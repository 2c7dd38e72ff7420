#include "screens/welfare/OperateWelfareLayer.h"

#include "ui/kit/Kit.h"

namespace {

enum RedPoints { kWelfareRedPoints = 1, kWishRedPoint, kScoreRedPoint };

constexpr HubLook kLook{.kind = kWelfareHub,
                        .frame = "img_ui/recharge/fuli/bg.png",
                        .listPlace = {99, 45},
                        .panelPlace = {249, 35},
                        .closePlace = {75, 91}};

// Days from their VIP level on bring twice as much. The server pays so, but lists them plain.
std::vector<ActiveGoods> calendarOf(const Json::Value& days) {
    std::vector<ActiveGoods> calendar;
    for (const Json::Value& day : jsonNumbered(days)) {
        const int vip = jsonInt(day, "vip");
        const int times = vip != 0 && history->playerInfo->getVIP() >= vip ? 2 : 1;
        calendar.push_back({.goodID = jsonInt(day, "goodID"), .count = jsonCount(day, "count") * times, .level = vip});
    }
    return calendar;
}

ActiveElemData signIn(const Json::Value& result) {
    ActiveElemData entry;
    entry.type = kSignInEntry;
    entry.titleStr = LL("qiandaofuli");
    entry.num = jsonCount(result, "signNum");
    entry.calendar = calendarOf(jsonMember(result, "dicSign"));
    const Json::Value& today = jsonMember(result, "today");
    if (today.isArray())
        for (const Json::Value& goods : today)
            entry.today.push_back({.goodID = jsonInt(goods, "goodID"), .count = jsonCount(goods, "count")});
    return entry;
}

ActiveElemData ownEntry(ActiveType type, const char* caption, int redPointKind) {
    ActiveElemData entry;
    entry.type = type;
    entry.titleStr = LL(caption);
    entry.redPointKind = redPointKind;
    entry.redPointId = 1;
    return entry;
}

ActiveElemData sevenLogins(const Json::Value& days) {
    Json::Value activity;
    activity["type"] = activity["aid"] = kSevenLoginsActive;
    activity["titleSTR"] = LL("qrdl");
    activity["goods"]["1"]["goods"] = days;
    return readActivity(activity, true);
}

bool isOpen(const char* function) {
    const FunctionIsOpen* row = vxData->m_mFunctionIsOpen[function];
    return row && row->isopen == 1;
}

std::vector<ActiveElemData> entriesOf(const Json::Value& result) {
    if (result.isNull()) return {};
    std::vector<ActiveElemData> entries{signIn(result)};
    if (isOpen("jifen")) entries.push_back(ownEntry(kScoreEntry, "meirihuoyue", kScoreRedPoint));
    if (isOpen("xuyuan")) entries.push_back(ownEntry(kWishEntry, "xuyuanchi", kWishRedPoint));
    const auto add = [&entries](ActiveElemData entry) {
        entry.redPointKind = kWelfareRedPoints;
        entries.push_back(std::move(entry));
    };
    for (const Json::Value& activity : activitiesByRedPoint(jsonMember(result, "activities"), kWelfareRedPoints)) {
        ActiveElemData entry = readActivity(activity, true);
        // The activity hub has a lucky draw of its own.
        if (entry.type != kLuckyDrawActive || entry.specialType >= 1) add(std::move(entry));
    }
    const Json::Value& days = jsonMember(result, "sevenLoginActivitie");
    if (!days.empty()) add(sevenLogins(days));
    return entries;
}

} // namespace

bool OperateWelfareLayer::init(const Json::Value& result) {
    if (!HubLayer::init(kLook, entriesOf(result))) return false;
    addPicture(frame, "img_ui/recharge/fuli/title.png", {middleOf(frame).x, frame->getContentSize().height - 65});
    return true;
}

// An activity counts as seen when its state has come, until the next poll finds something.
void OperateWelfareLayer::beforeShow(ActiveElemData& entry, const StateRequest& request) {
    const bool isSeen = request.function || entry.type == kBoxActive;
    if (entry.redPointKind == kWelfareRedPoints && isSeen) setClaimable(false);
}
