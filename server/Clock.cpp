#include "server/Clock.h"

#include "model/JsonFields.h"

namespace {

// Time began on a Thursday, at eight in China.
constexpr long kSinceMonday = 3 * kDay + 8 * kHour;

// "today" and "thisWeek" hold the counts that the client does not read from the record.
constexpr const char* kDaily[] = {"today", "todayPlayNumObj", "vipPrivilege"};
constexpr const char* kWeekly[] = {"thisWeek",         "weekPlayNumObj",      "weekLimitGoodObj",
                                   "weekLotteryCount", "weekLotteryChestArr", "heroEntryNumObj"};

template <size_t count>
void reset(Json::Value& player, const char* const (&members)[count], const char* stamp, long period) {
    if (jsonLong(player, stamp) == period) return;
    player[stamp] = Json::Int64(period);
    for (const char* member : members) player[member] = Json::Value(player[member].type());
}

} // namespace

long dayOf(long time) { return (time + kSinceMonday) / kDay; }

long weekOf(long time) { return (time + kSinceMonday) / kWeek; }

int weekdayOf(long time) { return static_cast<int>(dayOf(time) % (kWeek / kDay)) + 1; }

int leftOf(long span, long now) { return static_cast<int>(span - (now + kSinceMonday) % span); }

void applyResets(Json::Value& player, long now) {
    reset(player, kDaily, "resetDay", dayOf(now));
    reset(player, kWeekly, "resetWeek", weekOf(now));
}
