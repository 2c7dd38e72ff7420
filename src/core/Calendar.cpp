/*
 * Writes a count of seconds since the start of 1970 as text. The calendar is worked out in 64
 * bits, and the system is asked only for the zone's offset, so late dates work even where time_t
 * is short.
 */
#include "core/Calendar.h"

#include <chrono>
#include <ctime>

namespace {

constexpr int64_t kLastSecond = 253'402'300'799; // of the year 9999

// Where a time_t doesn't reach, the clocks are as far ahead as at its end.
int64_t zoneOffset(int64_t seconds) {
    using Limits = std::numeric_limits<time_t>;
    const auto moment = static_cast<time_t>(std::clamp<int64_t>(seconds, Limits::min(), Limits::max()));
    tm parts{};
    localtime_r(&moment, &parts);
    return parts.tm_gmtoff;
}

} // namespace

std::string dateText(int64_t seconds, const char* format, bool local) {
    using namespace std::chrono;
    seconds = std::clamp<int64_t>(seconds, 0, kLastSecond);
    // The offset is added before the day is split off, so 23:00 with one hour ahead becomes 0:00
    // of the next day.
    const sys_seconds moment{std::chrono::seconds(local ? seconds + zoneOffset(seconds) : seconds)};
    const sys_days day = floor<days>(moment);
    const year_month_day date(day);
    const hh_mm_ss time(moment - day);
    tm parts{};
    parts.tm_year = static_cast<int>(date.year()) - 1900;
    // tm counts months from 0 but days of the month from 1.
    parts.tm_mon = static_cast<int>(static_cast<unsigned>(date.month())) - 1;
    parts.tm_mday = static_cast<int>(static_cast<unsigned>(date.day()));
    parts.tm_hour = static_cast<int>(time.hours().count());
    parts.tm_min = static_cast<int>(time.minutes().count());
    parts.tm_sec = static_cast<int>(time.seconds().count());
    parts.tm_wday = static_cast<int>(weekday(day).c_encoding());
    parts.tm_yday = static_cast<int>((day - sys_days(date.year() / January / 1)).count());
    char text[80];
    // strftime returns 0 when the text doesn't fit, which gives an empty string.
    return std::string(text, std::strftime(text, sizeof text, format, &parts));
}
