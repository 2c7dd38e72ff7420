#pragma once

// Ways to write the seconds that are left. Below zero counts as none.
std::string clockText(int seconds);                            // "5:07:09", from one day on "2:05:07:09"
std::string hoursText(int seconds);                            // "05:07:09", also beyond a day
std::string daysText(int seconds);                             // "2天5时7分"
std::string evenDaysText(int seconds);                         // "2天05时07分"
std::string titledDaysText(const char* titleKey, int seconds); // "剩余时间:2天05时07分"
std::string timeLeftText(int seconds);
std::string claimTimeText(int seconds);
// How long ago it was, in the largest unit that it fills: "5分钟前". Before the first minute "刚刚".
std::string timeAgoText(int64_t seconds);

// Keeps the time that is left in a label, and goes with it. It asks the server's clock
// every time, so it is right after a pause of the game too.
//
//     Countdown::on(label, timeLeftText)->runUntil(activity.endTime);
class Countdown : public Node {
public:
    using Wording = std::function<std::string(int seconds)>;

    // In a Label, or a Text of a layout.
    template <class Shown>
    static Countdown* on(Shown* label, Wording wording) {
        auto* countdown = createRef<Countdown>();
        countdown->show = [label, wording = std::move(wording)](int seconds) { label->setString(wording(seconds)); };
        label->addChild(countdown);
        return countdown;
    }

    // In place of any former end. onEnd is called once, and never before this has returned.
    void runUntil(int64_t serverSeconds, std::function<void()> onEnd = nullptr);
    // For replies that tell how long is left.
    void runFor(int64_t seconds, std::function<void()> onEnd = nullptr);
    void stop();
    int secondsLeft() const;

    void onEnter() override;

private:
    void tick(float);

    std::function<void(int)> show;
    std::function<void()> ended;
    int64_t end = 0;
    bool isCounting = false;
};
