#pragma once

#include <atomic>

// The server's time, in seconds. Days begin at midnight in China and weeks on Monday, as
// the client counts them.

constexpr long kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;
// For dates that are shown: read as UTC, it tells what a clock in China says.
constexpr long inChina(long time) { return time + 8 * kHour; }
constexpr long kFirstMonday = -(3 * kDay + 8 * kHour); // time began on a Thursday, at eight in China

// The machine's clock until a test moves it, from any thread.
class ServerClock {
public:
    long now() const { return std::time(nullptr) + ahead; }
    void advance(long seconds) { ahead += seconds; }

private:
    std::atomic<long> ahead{0};
};

long dayOf(long time);
long weekOf(long time);
long monthOf(long time);
int weekdayOf(long time); // 1 for Monday
// What is left of a span that repeats: of the day with kDay, of the week with kWeek.
int leftOf(long span, long now);

// One of the rounds of an event that begins anew again and again.
struct Round {
    long number = 0; // 0 for the first
    long start = 0, end = 0;
};
// The round that runs now. The first began on a Monday long ago, so that everybody shares them; for
// rounds of a player's own it is the startOfDay of his first day.
Round roundOf(long span, long now, long first = kFirstMonday);
long startOfDay(long time);

// Times that a record keeps may lie ahead, where the clock was set back. Nobody has to wait then until it has come
// there again, and when it is set on again, nothing is paid twice. For both functions the record's `member` has the
// time.
//
// When a wait that takes so long is over.
long endOfWait(Json::Value& record, const char* member, long span, long now);
// Until when somebody has seen to what goes on all the time, such as a yield.
long seenTo(const Json::Value& record, const char* member, long now);
// The same; from then until now it is the caller's to see to.
long takeUp(Json::Value& record, const char* member, long now);

// Empties what a player's record counts by the day, the week or the month, once that is over. Done
// before any handler sees the record.
void applyResets(Json::Value& player, long now);
// The counts of the day and the week that the client reads from its login's record.
void tellCounts(const Json::Value& player, Json::Value& told);
