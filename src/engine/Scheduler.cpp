/*
 * Calls targets back every frame or at intervals, driven by update. A running timer sits in two
 * places: in its target's map, to be found by key, and in one of two vectors, which give the order
 * of calls. Ending a timer flags it and takes it out of the map at once, but the vectors are
 * trimmed only after the calls, so the indices of the running loops stay valid while callbacks
 * schedule and unschedule. Pausing belongs to the target and holds all its timers.
 */
#include "engine/Scheduler.h"

#include <algorithm>

namespace engine {

namespace {

// Sums of frame times miss a whole interval by a hair; the hair counts as nothing.
constexpr double kTimeSlack = 1e-5;

const std::string kUpdateKey = "update of every frame";

} // namespace

// Target and Timer hold each other by shared pointers, so a timer has to leave the map when it
// ends, or neither would be freed.
struct Scheduler::Target {
    bool paused = false;
    std::unordered_map<std::string, std::shared_ptr<Timer>> timers;
};

struct Scheduler::Timer {
    std::shared_ptr<Target> target;
    std::string key;
    Callback callback;
    float interval = 0;
    double due = 0;     // until the next call
    unsigned calls = 0; // left to make
    int priority = 0;
    bool removed = false;
};

// paused counts only for a new entry; a known target keeps the state it has.
Scheduler::Target& Scheduler::targetOf(void* target, bool paused) {
    std::shared_ptr<Target>& entry = targets[target];
    if (!entry) {
        entry = std::make_shared<Target>();
        entry->paused = paused;
    }
    return *entry;
}

void Scheduler::schedule(void* target, const std::string& key, Callback callback, float interval, unsigned repeat,
                         float delay, bool paused) {
    targetOf(target, paused);
    // end and not unschedule: the entry has to survive with its paused state, even if this was its
    // only timer.
    end(target, key);
    auto timer = std::make_shared<Timer>();
    timer->target = targets[target];
    timer->key = key;
    timer->callback = std::move(callback);
    timer->interval = std::max(interval, 0.0f);
    // With an interval of 2 and a delay of 0.5 the calls are due at 0.5, 2.5, 4.5 and so on.
    timer->due = delay > 0 ? delay : timer->interval;
    // A repeat of 2 makes 3 calls; kRepeatForever stays as a marker that is not counted down.
    timer->calls = repeat == kRepeatForever ? kRepeatForever : repeat + 1;
    timer->target->timers[key] = timer;
    timers.push_back(std::move(timer));
}

void Scheduler::scheduleUpdate(void* target, Callback callback, int priority, bool paused) {
    targetOf(target, paused);
    end(target, kUpdateKey);
    auto timer = std::make_shared<Timer>();
    timer->target = targets[target];
    timer->key = kUpdateKey;
    timer->callback = std::move(callback);
    timer->priority = priority;
    timer->target->timers[kUpdateKey] = timer;
    updates.push_back(std::move(timer));
    updatesAdded = true;
}

// Still true during a timer's last call, since the key is erased after the callback returns.
bool Scheduler::isScheduled(void* target, const std::string& key) const {
    const auto found = targets.find(target);
    return found != targets.end() && found->second->timers.count(key) > 0;
}

void Scheduler::end(void* target, const std::string& key) {
    const auto found = targets.find(target);
    if (found == targets.end()) return;
    const auto timer = found->second->timers.find(key);
    if (timer == found->second->timers.end()) return;
    timer->second->removed = true;
    found->second->timers.erase(timer);
}

// When the last timer goes, the target's entry goes too, and with it a pause.
void Scheduler::unschedule(void* target, const std::string& key) {
    end(target, key);
    const auto found = targets.find(target);
    if (found != targets.end() && found->second->timers.empty()) targets.erase(found);
}

void Scheduler::unscheduleUpdate(void* target) { unschedule(target, kUpdateKey); }

// The timers themselves go after the next update, since one of them may be calling.
void Scheduler::endAll(Target& target) {
    for (auto& [key, timer] : target.timers) timer->removed = true;
    target.timers.clear();
}

void Scheduler::unscheduleAll(void* target) {
    const auto found = targets.find(target);
    if (found == targets.end()) return;
    endAll(*found->second);
    targets.erase(found);
}

void Scheduler::clear() {
    for (auto& [pointer, target] : targets) endAll(*target);
    targets.clear();
}

// A target without an entry is not remembered as paused.
void Scheduler::pause(void* target) {
    const auto found = targets.find(target);
    if (found != targets.end()) found->second->paused = true;
}

void Scheduler::resume(void* target) {
    const auto found = targets.find(target);
    if (found != targets.end()) found->second->paused = false;
}

bool Scheduler::isPaused(void* target) const {
    const auto found = targets.find(target);
    return found != targets.end() && found->second->paused;
}

void Scheduler::update(float delta) {
    delta *= timeScale;
    runUpdates(delta);
    runTimers(delta);
    dropRemoved(updates);
    dropRemoved(timers);
}

// What the callbacks captured may die here and schedule again while it does.
void Scheduler::dropRemoved(std::vector<std::shared_ptr<Timer>>& list) {
    // Stable, so that the updates stay sorted by priority.
    const auto firstGone = std::stable_partition(list.begin(), list.end(), [](const auto& t) { return !t->removed; });
    if (firstGone == list.end()) return;
    // Holds the removed timers until the function returns, so their captures die when list is
    // already in order again.
    const std::vector<std::shared_ptr<Timer>> gone(std::make_move_iterator(firstGone),
                                                   std::make_move_iterator(list.end()));
    list.erase(firstGone, list.end());
}

// Whatever is scheduled during the calls waits for the next frame.
void Scheduler::runUpdates(float delta) {
    if (updatesAdded) {
        // Equal priorities keep the order in which they were scheduled.
        std::stable_sort(updates.begin(), updates.end(),
                         [](const auto& a, const auto& b) { return a->priority < b->priority; });
        updatesAdded = false;
    }
    const size_t count = updates.size();
    for (size_t i = 0; i < count; ++i) {
        // A copy, since a callback may add to updates and so move its storage.
        const std::shared_ptr<Timer> timer = updates[i];
        if (!timer->removed && !timer->target->paused) timer->callback(delta);
    }
}

void Scheduler::runTimers(float delta) {
    const size_t count = timers.size();
    for (size_t i = 0; i < count; ++i) {
        if (timers[i]->removed || timers[i]->target->paused) continue;
        timers[i]->due -= delta;
        if (timers[i]->due > kTimeSlack) continue;

        const std::shared_ptr<Timer> timer = timers[i];
        // Catches up after a long frame: with an interval of 0.5 and a delta of 1.2, due falls
        // from 0.5 to -0.7, and two calls bring it to 0.3. A callback that pauses its target ends
        // the loop; the calls still owed come after resume.
        while (timer->due <= kTimeSlack && !timer->removed && !timer->target->paused) {
            const bool last = timer->calls != kRepeatForever && --timer->calls == 0;
            if (timer->interval == 0)
                timer->due = 0;
            else
                timer->due += timer->interval;
            timer->callback(timer->interval == 0 ? delta : timer->interval);
            // If the callback scheduled the same key again, this timer is already removed and the
            // map holds its successor, which the erase would drop.
            if (last && !timer->removed) {
                timer->removed = true;
                timer->target->timers.erase(timer->key);
            }
            // due stays at 0 here, so without the break the loop would go on calling.
            if (timer->interval == 0) break;
        }
    }
}

} // namespace engine
