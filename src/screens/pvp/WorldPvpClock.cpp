/*
 * Turns the seconds left in a reply into points in server time and counts down to them, so the
 * remaining time can be asked for again without a new reply.
 */
#include "screens/pvp/WorldPvpClock.h"

#include "net/ServerTool.h"

void WorldPvpClock::load(const Json::Value& season) {
    const int64_t now = ServerTool::getInstance()->getServerTime();
    const auto take = [&](const char* member, int64_t& time) {
        // At server time 1000, 300 seconds left are stored as 1300; at 1100, secondsUntil() then
        // gives 200.
        if (const Json::Value& left = jsonMember(season, member); left.isInt()) time = now + left.asInt();
    };
    take("startTime", start);
    take("endTime", end);
}

int WorldPvpClock::secondsUntil(int64_t time) {
    // A time already past gives 0, never a negative count.
    return static_cast<int>(std::max<int64_t>(time - ServerTool::getInstance()->getServerTime(), 0));
}

std::string WorldPvpClock::text() const {
    if (untilStart() > 0) return longHoursText("bskaishishijian", untilStart());
    return untilEnd() > 0 ? longHoursText("bsshengyushijian", untilEnd()) : LL("zhandoujiesu");
}

std::string longHoursText(const char* titleKey, int seconds) {
    constexpr int kMinute = 60, kHour = 3600;
    return Fmt("%s:%d%s%02d%s%02d%s", LL(titleKey), seconds / kHour, LL("shizhong1"), seconds % kHour / kMinute,
               LL("fenzhong1"), seconds % kMinute, LL("miao"));
}
