/*
 * Words spans of time and keeps a label up to date until a moment on the server's clock. runUntil
 * stores that moment and starts a timer; each tick works out the rest from the clock instead of
 * counting down, so late or lost ticks do no harm. The first tick that finds nothing left stops
 * the timer and calls the end function.
 */
#include "ui/kit/Countdown.h"

#include "net/ServerTool.h"

namespace {

constexpr int kMinute = 60, kHour = 3600, kDay = 86400;
constexpr float kTickSeconds = 0.2f; // a tick of a whole second would skip one now and then

int64_t now() { return ServerTool::getInstance()->getServerTime(); }

} // namespace

std::string clockText(int seconds) {
    const int left = std::max(seconds, 0);
    const std::string rest = Fmt("%02d:%02d", left % kHour / kMinute, left % kMinute);
    if (left < kDay) return Fmt("%d:%s", left / kHour, rest);
    // For 191229 seconds: 2 days leave 18429, which are 5 hours, 7 minutes and 9 seconds, so
    // "2:05:07:09".
    return Fmt("%d:%02d:%s", left / kDay, left % kDay / kHour, rest);
}

std::string hoursText(int seconds) {
    const int left = std::max(seconds, 0);
    // The hours aren't cut at a day: 191229 seconds give "53:07:09".
    return Fmt("%02d:%02d:%02d", left / kHour, left % kHour / kMinute, left % kMinute);
}

std::string daysText(int seconds) {
    const int left = std::max(seconds, 0);
    return Fmt("%d%s%d%s%d%s", left / kDay, LL("tian"), left % kDay / kHour, LL("shizhong1"), left % kHour / kMinute,
               LL("fenzhong1"));
}

std::string evenDaysText(int seconds) {
    const int left = std::max(seconds, 0);
    return Fmt("%d%s%02d%s%02d%s", left / kDay, LL("tian"), left % kDay / kHour, LL("shizhong1"),
               left % kHour / kMinute, LL("fenzhong1"));
}

std::string titledDaysText(const char* titleKey, int seconds) {
    return Fmt("%s:%s", LL(titleKey), evenDaysText(seconds));
}

std::string timeLeftText(int seconds) { return titledDaysText("shengyushijian1", seconds); }

std::string claimTimeText(int seconds) { return titledDaysText("shengyulingqushijian", seconds); }

std::string timeAgoText(int64_t seconds) {
    // The order from the largest unit down matters, as the first that fits is taken: 7200 seconds
    // miss the day and give 2 hours. Below 60, and for negative values, the line after the loop
    // answers.
    for (const auto& [unit, key] : {std::pair(kDay, "tian"), {kHour, "xiaoshi"}, {kMinute, "fenzhong"}})
        if (seconds >= unit) return Fmt("%d%s%s", static_cast<int>(seconds / unit), LL(key), LL("qian"));
    return LL("ganggang");
}

void Countdown::runUntil(int64_t serverSeconds, std::function<void()> onEnd) {
    end = std::max<int64_t>(serverSeconds, 0);
    ended = std::move(onEnd);
    isCounting = true;
    // The label is right at once, but an end that has already passed is left to the next tick, so
    // the caller can finish its own work first.
    show(secondsLeft());
    if (!isScheduled(&Countdown::tick)) schedule(&Countdown::tick, kTickSeconds);
}

void Countdown::runFor(int64_t seconds, std::function<void()> onEnd) {
    // The limit keeps the sum from overflowing on a huge value.
    runUntil(now() + std::min<int64_t>(seconds, INT_MAX), std::move(onEnd));
}

void Countdown::stop() {
    isCounting = false;
    unschedule(&Countdown::tick);
}

int Countdown::secondsLeft() const { return static_cast<int>(std::clamp<int64_t>(end - now(), 0, INT_MAX)); }

// A label that was out of the scene shows an old time, and may have lost its timers.
void Countdown::onEnter() {
    Node::onEnter();
    // The end function is passed as a copy and so survives the restart. A countdown that was
    // stopped or has run out isn't started again.
    if (isCounting) runUntil(end, ended);
}

void Countdown::tick(float) {
    const int left = secondsLeft();
    show(left);
    if (left > 0) return;
    stop();
    // The function is taken out of the member after the stop and before the call, so it may start
    // this countdown again with a new end, or remove it.
    if (const auto onEnd = std::exchange(ended, nullptr)) onEnd();
}
