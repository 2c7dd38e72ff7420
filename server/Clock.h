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

// The machine's clock may be set back, by hand or after a start with a wrong date, and what a record's `member` says
// lies ahead then. What these two need to know beside it, they keep in members of similar names.
//
// When a wait that takes so long is over. Where the clock stands before its beginning, it begins anew, so that nobody
// waits for a date to come again; once the clock is set on, it ends as it would have.
long endOfWait(Json::Value& record, const char* member, long span, long now);
// For what goes on by itself, such as a yield: answers from when until now the caller has to make up for it, and notes
// that he has. Nothing is repeated for a clock that is set back and on again. What it passes while it is behind counts
// once more, since it may have been ahead before and be right now; but only once.
long takeUp(Json::Value& record, const char* member, long now);

// Empties what a player's record counts by the day, the week or the month, once that is over. Done
// before any handler sees the record.
void applyResets(Json::Value& player, long now);
// The counts of the day and the week that the client reads from its login's record.
void tellCounts(const Json::Value& player, Json::Value& told);
