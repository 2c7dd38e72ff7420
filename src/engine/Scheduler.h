// Timers: per-frame updates, intervals, delayed calls.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

inline constexpr unsigned kRepeatForever = ~0u - 1;

// The identity of a member function as a timer's key.
template <class T>
std::string timerKey(void (T::*member)(float)) {
    return {reinterpret_cast<const char*>(&member), sizeof(member)};
}

// Timers belong to a target and a key. Scheduling what already runs replaces it
// whole, also from inside its own last call. The first call comes after one
// interval, and each call is handed exactly the interval; what is left over counts
// for the next call. An interval of 0 is a call every frame with the frame's time.
class Scheduler {
public:
    using Callback = std::function<void(float)>;

    // repeat: calls after the first one.
    void schedule(void* target, const std::string& key, Callback callback, float interval,
                  unsigned repeat = kRepeatForever, float delay = 0, bool paused = false);
    template <class T>
    void schedule(T* target, void (T::*member)(float), float interval, unsigned repeat = kRepeatForever,
                  float delay = 0, bool paused = false) {
        schedule(
            static_cast<void*>(target), timerKey(member), [target, member](float dt) { (target->*member)(dt); },
            interval, repeat, delay, paused);
    }
    bool isScheduled(void* target, const std::string& key) const;
    void unschedule(void* target, const std::string& key);
    template <class T>
    void unschedule(T* target, void (T::*member)(float)) {
        unschedule(static_cast<void*>(target), timerKey(member));
    }

    // The per-frame update; lower priorities run first.
    void scheduleUpdate(void* target, Callback callback, int priority = 0, bool paused = false);
    void unscheduleUpdate(void* target);

    void unscheduleAll(void* target);
    void pause(void* target);
    void resume(void* target);
    bool isPaused(void* target) const;

    // Ends everything that runs.
    void clear();

    // A factor on all times.
    void setTimeScale(float scale) { timeScale = scale; }
    float getTimeScale() const { return timeScale; }

    void update(float delta);

private:
    struct Timer;
    struct Target;
    Target& targetOf(void* target, bool paused);
    void end(void* target, const std::string& key);
    static void endAll(Target& target);
    void runUpdates(float delta);
    void runTimers(float delta);
    static void dropRemoved(std::vector<std::shared_ptr<Timer>>& list);

    std::unordered_map<void*, std::shared_ptr<Target>> targets;
    std::vector<std::shared_ptr<Timer>> timers;
    std::vector<std::shared_ptr<Timer>> updates;
    float timeScale = 1;
    bool updatesAdded = false;
};

} // namespace engine
