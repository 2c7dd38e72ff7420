/*
 * Numbers days, weeks and months by China's clock and empties a player's counts when those numbers
 * change. Days and weeks are rounds of fixed length from kFirstMonday on, months come from the
 * calendar. applyResets compares the numbers with stamps in the record, so calling it again on the
 * same day changes nothing. endOfWait and takeUp treat single times in a record and allow for a
 * clock that runs backwards.
 */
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
    // Only the same number is left alone: an earlier one, from a clock set back, empties the
    // counts too. Each member keeps its JSON type, so a number becomes 0 and an object {}.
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

} // namespace

long dayOf(long time) { return roundOf(kDay, time).number; }

long weekOf(long time) { return roundOf(kWeek, time).number; }

long monthOf(long time) {
    const std::time_t shown = inChina(time);
    std::tm date{};
    gmtime_r(&shown, &date);
    return date.tm_year * 12L + date.tm_mon;
}

// Day 0 is a Monday. Time 0 falls on day 3, and 3 % 7 + 1 gives 4, a Thursday.
int weekdayOf(long time) { return static_cast<int>(dayOf(time) % (kWeek / kDay)) + 1; }

int leftOf(long span, long now) { return static_cast<int>(roundOf(span, now).end - now); }

Round roundOf(long span, long now, long first) {
    const long number = (now - first) / span;
    return {number, first + number * span, first + (number + 1) * span};
}

long startOfDay(long time) { return roundOf(kDay, time).start; }

long endOfWait(Json::Value& record, const char* member, long span, long now) {
    const long end = jsonLong(record, member);
    const std::string anew = std::string(member) + "Anew";
    if (now >= end - span) {
        record.removeMember(anew);
        return end;
    }
    // With a span of 3600 and an end of 10000 the wait began at 6400. Asked at 5000 it ends anew
    // at 8600, and asked again at 6000 it still does.
    Json::Value& endAnew = record[anew];
    if (endAnew.isNull() || endAnew.asInt64() > now + span) endAnew = Json::Int64(now + span);
    return endAnew.asInt64();
}

// Beside the last time it keeps the latest of all, and how far the clock has come on while it was behind that.
long takeUp(Json::Value& record, const char* member, long now) {
    Json::Value &last = record[member], &latest = record[std::string(member) + "Latest"],
                &again = record[std::string(member) + "Again"];
    if (latest.isNull()) latest = last;
    const bool isBehind = now < latest.asInt64();
    // Say 1000 is noted and the clock goes back to 400: the answer is 400, so nothing is due. At
    // 500 it is 400 again, and 100 seconds count. Past 1000 it goes on from 1000.
    const long from = isBehind ? std::max(last.asInt64(), again.asInt64()) : latest.asInt64();
    last = Json::Int64(now);
    if (!isBehind)
        latest = last;
    else if (again.asInt64() < now)
        again = last;
    return std::min(from, now);
}

void tellCounts(const Json::Value& player, Json::Value& told) {
    const std::span<const char* const> lists[] = {kDaily, kWeekly};
    for (const auto& members : lists)
        for (const char* member : members.subspan(1)) told[member] = player[member];
    told["preWeekPlayArr"] = player["preWeekPlayArr"];
}

void applyResets(Json::Value& player, long now) {
    reset(player, kDaily, "resetDay", dayOf(now));
    // Has to come before the weekly reset, which empties weekPlayNumObj and moves resetWeek on.
    keepLastWeeksWars(player, weekOf(now));
    reset(player, kMonthly, "resetMonth", monthOf(now));
    reset(player, kWeekly, "resetWeek", weekOf(now));
}
