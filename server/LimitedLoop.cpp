#include "server/LimitedLoop.h"

#include "core/Calendar.h"
#include "data/CellText.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr const char* kActivities = "server_monthActivities";
constexpr long kSpan = 28 * kDay;

using Describe = Json::Value (*)(ServerCall&);

std::map<LimitedLoopAcType, Describe>& served() {
    static std::map<LimitedLoopAcType, Describe> activities;
    return activities;
}

Round daysOf(const Json::Value& activity, long now) {
    const Round round = monthRound(now);
    return {round.number, round.start + (jsonInt(activity, "first_day") - 1) * kDay,
            round.start + jsonInt(activity, "last_day") * kDay};
}

AcData::Status statusOf(const Round& days, long now) {
    if (now < days.start) return AcData::kComing;
    return now < days.end ? AcData::kOpen : AcData::kOver;
}

std::string dateOf(long time) { return dateText(inChina(time), "%Y-%m-%d %H:%M:%S", false); }

Json::Value recordOf(const Json::Value& activity, long now) {
    constexpr int kMillis = 1000;
    const Round days = daysOf(activity, now);
    Json::Value record;
    for (const char* name : {"id", "type", "title", "icon", "tipIcon"}) record[name] = activity[name];
    for (const int shift : CellText::getNumbers(jsonText(activity, "place"))) record["icon_pos"].append(shift);
    record["startTime"] = dateOf(days.start);
    record["endTime"] = dateOf(days.end - 1);
    record["timeZone"] = Json::Int64(days.start * kMillis);
    record["status"] = statusOf(days, now);
    return record;
}

const ServesFunction configuration("getAllMonthActivity", [](ServerCall& call) {
    if (!hasOpened(call.player, CityFunction::monthEvent)) return call.refuse("君主等级不足。");
    beginMonthRound(call.player, call.now);
    Json::Value result;
    result["acId"] = Json::Int64(monthRound(call.now).number);
    result["bg_img"] = "month_ground";
    result["FrontImg"] = "month_front";
    result["title_img"] = "month_title";
    for (const int shift : {-310, 222}) result["title_pos"].append(shift);
    result["coin_goodId"] = kMonthCoin;
    result["coin_num"] = countOf(call.player, kMonthCoin);
    result["activityCoin"]["list"] = goodsRecords({{kMonthCoin, countOf(call.player, kMonthCoin)}});
    for (const Json::Value& activity : serverTable(kActivities)) {
        result["activityAll"].append(recordOf(activity, call.now));
        const auto describe = served().find(static_cast<LimitedLoopAcType>(jsonInt(activity, "type")));
        if (describe != served().end()) result["activity_data"][activity["id"].asString()] = describe->second(call);
    }
    return result;
});

// All that it shows stands in the list.
const ServesMonthActivity calendar(AC_CALENDAR, [](ServerCall&) { return Json::Value(Json::objectValue); });

} // namespace

ServesMonthActivity::ServesMonthActivity(LimitedLoopAcType kind, Json::Value (*describe)(ServerCall&)) {
    served()[kind] = describe;
}

Round monthRound(long now) { return roundOf(kSpan, now); }

Round monthDaysOf(LimitedLoopAcType kind, long now) { return daysOf(serverRow(kActivities, "type", kind), now); }

std::string whyMonthActivityIsClosed(const ServerCall& call, LimitedLoopAcType kind) {
    if (!hasOpened(call.player, CityFunction::monthEvent)) return "君主等级不足。";
    return statusOf(monthDaysOf(kind, call.now), call.now) == AcData::kOpen ? "" : "活动未开启。";
}

bool admitsMonthCall(ServerCall& call, LimitedLoopAcType kind) {
    const bool isOver = jsonInt(call.fields, "aid") != monthRound(call.now).number;
    const std::string reason = isOver ? "本期活动已经结束。" : whyMonthActivityIsClosed(call, kind);
    if (!reason.empty()) call.refuse(reason);
    return reason.empty();
}

Json::Value& monthProgress(ServerCall& call, LimitedLoopAcType kind) {
    beginMonthRound(call.player, call.now);
    return call.player["monthEvent"][std::to_string(kind)];
}

const Json::Value& readMonthProgress(const ServerCall& call, LimitedLoopAcType kind) {
    const Json::Value& event = jsonMember(call.player, "monthEvent");
    const bool isOver = jsonLong(event, "round") != monthRound(call.now).number;
    return isOver ? Json::Value::nullSingleton() : jsonMember(event, std::to_string(kind).c_str());
}

// A clock that was wrong for one login takes nothing from him: what he had comes back with its round.
void beginMonthRound(Json::Value& player, long now) {
    const long round = monthRound(now).number;
    Json::Value& event = player["monthEvent"];
    if (jsonLong(event, "round") == round) return;
    Json::Value& coins = player["specialGoods"][std::to_string(kMonthCoin)];
    event["coins"] = coins;
    std::swap(event, player["formerMonthEvent"]);
    if (jsonLong(event, "round") != round) event = Json::objectValue;
    event["round"] = Json::Int64(round);
    coins = jsonInt(event, "coins");
}
