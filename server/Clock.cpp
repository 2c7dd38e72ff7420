#include "server/Clock.h"

#include "data/JourneyRules.h"
#include "model/JsonFields.h"

#include <span>

namespace {

// The first of each list holds the counts that the client does not read from the record.
constexpr const char* kDaily[] = {"today", "todayPlayNumObj", "vipPrivilege", "dayGive"};
constexpr const char* kWeekly[] = {"thisWeek",         "weekPlayNumObj",      "weekLimitGoodObj",
                                   "weekLotteryCount", "weekLotteryChestArr", "heroEntryNumObj"};
constexpr const char* kMonthly[] = {"thisMonth"};

template <size_t count>
void reset(Json::Value& player, const char* const (&members)[count], const char* stamp, long period) {
    if (jsonLong(player, stamp) == period) return;
    player[stamp] = Json::Int64(period);
    for (const char* member : members) player[member] = Json::Value(player[member].type());
}

// The journey's victories of the week before can be swept; older ones cannot.
void keepLastWeeksWars(Json::Value& player, long week) {
    const long recorded = jsonLong(player, "resetWeek");
    if (recorded == week) return;
    Json::Value& wars = player["preWeekPlayArr"] = Json::arrayValue;
    if (recorded != week - 1) return;
    for (const std::string& name : player["weekPlayNumObj"].getMemberNames())
        if (const int warId = std::atoi(name.c_str()); journeyDifficultyOf(warId) >= 0) wars.append(warId);
}

// Has the time that counts while the clock stands behind the usual one.
std::string whileBehind(const char* member) { return std::string(member) + "WhileBehind"; }

} // namespace

long dayOf(long time) { return roundOf(kDay, time).number; }

long weekOf(long time) { return roundOf(kWeek, time).number; }

long monthOf(long time) {
    const std::time_t shown = inChina(time);
    std::tm date{};
    gmtime_r(&shown, &date);
    return date.tm_year * 12L + date.tm_mon;
}

int weekdayOf(long time) { return static_cast<int>(dayOf(time) % (kWeek / kDay)) + 1; }

int leftOf(long span, long now) { return static_cast<int>(roundOf(span, now).end - now); }

Round roundOf(long span, long now, long first) {
    const long number = (now - first) / span;
    return {number, first + number * span, first + (number + 1) * span};
}

long startOfDay(long time) { return roundOf(kDay, time).start; }

long endOfWait(Json::Value& record, const char* member, long span, long now) {
    const long end = jsonLong(record, member);
    const std::string other = whileBehind(member);
    if (now >= end - span) {
        if (record.isMember(other)) record.removeMember(other);
        return end;
    }
    Json::Value& instead = record[other];
    if (instead.isNull() || instead.asInt64() > now + span) instead = Json::Int64(now + span);
    return instead.asInt64();
}

long seenTo(const Json::Value& record, const char* member, long now) {
    const long usual = jsonLong(record, member);
    const std::string other = whileBehind(member);
    return now < usual && record.isMember(other) ? jsonLong(record, other.c_str()) : usual;
}

long takeUp(Json::Value& record, const char* member, long now) {
    const long former = seenTo(record, member, now);
    const std::string other = whileBehind(member);
    const bool isBehind = now < jsonLong(record, member);
    if (!isBehind && record.isMember(other)) record.removeMember(other);
    Json::Value& seen = record[isBehind ? other : member];
    if (seen.isNull() || seen.asInt64() < now) seen = Json::Int64(now);
    return std::min(former, now);
}

void tellCounts(const Json::Value& player, Json::Value& told) {
    const std::span<const char* const> lists[] = {kDaily, kWeekly};
    for (const auto& members : lists)
        for (const char* member : members.subspan(1)) told[member] = player[member];
    told["preWeekPlayArr"] = player["preWeekPlayArr"];
}

void applyResets(Json::Value& player, long now) {
    reset(player, kDaily, "resetDay", dayOf(now));
    keepLastWeeksWars(player, weekOf(now));
    reset(player, kMonthly, "resetMonth", monthOf(now));
    reset(player, kWeekly, "resetWeek", weekOf(now));
}
