#pragma once

// When the fights of a round of the cross-server war begin and end, by the server's clock.
class WorldPvpClock {
public:
    // Of a reply that has just come. What it does not tell stays.
    void load(const Json::Value& season);

    int untilStart() const { return secondsUntil(start); }
    int untilEnd() const { return secondsUntil(end); }
    int64_t endsAt() const { return end; }
    // How long until the next of the two, or that all is over.
    std::string text() const;

private:
    static int secondsUntil(int64_t time);

    int64_t start = 0, end = 0;
};

// "距开战:25时07分09秒", the title by its key. Hours go on beyond a day.
std::string longHoursText(const char* titleKey, int seconds);
