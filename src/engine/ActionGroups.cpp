// Actions made of actions.
#include <algorithm>

#include "engine/Action.h"
#include "engine/Log.h"

namespace engine {

namespace {

// Drops nulls once at creation, so the loops of the groups can use each step unchecked. The
// RefPtrs take over ownership from the autorelease pool.
std::vector<RefPtr<Action>> withoutNulls(const std::vector<Action*>& actions) {
    std::vector<RefPtr<Action>> result;
    for (Action* action : actions) {
        if (action) result.push_back(action);
    }
    return result;
}

std::vector<Action*> clones(const std::vector<RefPtr<Action>>& actions) {
    std::vector<Action*> result;
    for (const RefPtr<Action>& action : actions) result.push_back(action->clone());
    return result;
}

} // namespace

// In all groups a step may stop the whole group, by removing its node or otherwise;
// the target is null then, and nothing further runs.

Sequence* Sequence::create(const std::vector<Action*>& steps) {
    auto* action = new Sequence();
    action->autorelease();
    action->steps = withoutNulls(steps);
    // Instant steps add 0: a fade of 0.5, a callback and a move of 1.5 make 2 seconds.
    for (const RefPtr<Action>& step : action->steps) action->duration += step->getDuration();
    return action;
}

Action* Sequence::clone() const { return create(clones(steps)); }

void Sequence::start(Node* node) {
    Action::start(node);
    current = 0;
    // Later steps are started when their turn comes, because start reads the node's values and
    // these depend on the steps before.
    if (!steps.empty()) steps[0]->start(node);
}

// Hands unused time on within the same frame: if a step needs 0.2 of a delta of 0.5, the next one
// gets 0.3. An empty sequence returns the delta untouched.
float Sequence::advance(float delta) {
    while (current < steps.size()) {
        delta = steps[current]->advance(delta);
        // Has to come before anything else is done with the step: after a stop from within, going
        // on would start the next step on a null target.
        if (!getTarget()) return 0;
        if (delta < 0) return -1;
        steps[current]->stop();
        if (++current < steps.size()) steps[current]->start(getTarget());
    }
    return delta;
}

void Sequence::stop() {
    // Just the current step is started and not yet stopped; once all have ended, current equals
    // the size and nothing is left to stop.
    if (current < steps.size()) steps[current]->stop();
    Action::stop();
}

Spawn* Spawn::create(const std::vector<Action*>& parts) {
    auto* action = new Spawn();
    action->autorelease();
    action->parts = withoutNulls(parts);
    for (const RefPtr<Action>& part : action->parts) {
        action->duration = std::max(action->duration, part->getDuration());
    }
    return action;
}

Action* Spawn::clone() const { return create(clones(parts)); }

void Spawn::start(Node* node) {
    Action::start(node);
    finished.assign(parts.size(), false);
    for (const RefPtr<Action>& part : parts) part->start(node);
}

// Each part gets the full delta, and the smallest rest counts, being that of the part that ended
// last. With 0.2 and 0.4 still to go, a delta of 0.5 leaves 0.3 and 0.1, so 0.1 is passed on.
float Spawn::advance(float delta) {
    float left = delta;
    bool goesOn = false;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (finished[i]) continue;
        const float partLeft = parts[i]->advance(delta);
        if (!getTarget()) return 0;
        if (partLeft < 0) {
            goesOn = true;
            continue;
        }
        finished[i] = true;
        parts[i]->stop();
        left = std::min(left, partLeft);
    }
    return goesOn ? -1 : left;
}

void Spawn::stop() {
    for (size_t i = 0; i < parts.size(); ++i) {
        // Parts that ended were stopped in advance already. The size check covers a group that was
        // never started, whose list is still empty.
        if (i < finished.size() && !finished[i]) parts[i]->stop();
    }
    Action::stop();
}

Repeat* Repeat::create(Action* action, unsigned times) {
    auto* repeat = new Repeat();
    repeat->autorelease();
    repeat->action = action;
    repeat->times = times;
    repeat->duration = action->getDuration() * static_cast<float>(times);
    return repeat;
}

Action* Repeat::clone() const { return create(action->clone(), times); }

void Repeat::start(Node* node) {
    Action::start(node);
    done = 0;
    if (times > 0) action->start(node);
}

// Rounds follow each other without losing time: with rounds of 0.2, a delta of 0.5 completes two
// and puts 0.1 into the third. An action without duration does all its rounds in one frame, and 0
// times returns the delta at once.
float Repeat::advance(float delta) {
    while (done < times) {
        delta = action->advance(delta);
        if (!getTarget()) return 0;
        if (delta < 0) return -1;
        action->stop();
        if (++done < times) action->start(getTarget());
    }
    return delta;
}

void Repeat::stop() {
    if (done < times) action->stop();
    Action::stop();
}

// The duration stays 0, as there is no end to count to. In a sequence, no step after this one gets
// its turn.
RepeatForever* RepeatForever::create(Action* action) {
    auto* repeat = new RepeatForever();
    repeat->autorelease();
    repeat->action = action;
    return repeat;
}

Action* RepeatForever::clone() const { return create(action->clone()); }

void RepeatForever::start(Node* node) {
    Action::start(node);
    action->start(node);
}

float RepeatForever::advance(float delta) {
    while (true) {
        const float left = action->advance(delta);
        if (!getTarget()) return 0;
        if (left < 0) return -1;
        action->stop();
        action->start(getTarget());
        // A round that takes no time would never end: once a frame is enough.
        if (left >= delta) return -1;
        // The rest shrinks with each round, so the loop ends: rounds of 0.3 in a delta of 0.7
        // leave 0.4, then 0.1, which the third round uses up.
        delta = left;
    }
}

void RepeatForever::stop() {
    action->stop();
    Action::stop();
}

// --- manager ------------------------------------------------------------------

Action* ActionManager::addAction(Action* action, Node* target, bool paused) {
    // The target is set as soon as an action is added, so adding it twice before its first frame
    // makes a copy too.
    if (action->getTarget()) {
        log("An action that still runs was run again: a copy of it runs");
        action = action->clone();
    }
    // Starts for good with its first frame, from what the node looks like then.
    action->Action::start(target);
    auto entry = std::make_shared<Entry>(Entry{action, target, paused});
    // Both lists share one entry, so a flag set through the node's list is seen by update.
    byTarget[target].push_back(entry);
    entries.push_back(std::move(entry));
    return action;
}

void ActionManager::end(const std::shared_ptr<Entry>& entry) {
    if (entry->removed) return;
    // Set before anything is stopped, so that a nested call for the same entry returns at once.
    // The entry stays in entries until dropRemoved, since update may be walking that list.
    entry->removed = true;
    const auto found = byTarget.find(entry->target);
    if (found != byTarget.end()) {
        std::erase(found->second, entry);
        if (found->second.empty()) byTarget.erase(found);
    }
    // An action that had no first frame skips its own stop, which would otherwise reach into steps
    // that were not started.
    if (entry->started)
        entry->action->stop();
    else
        entry->action->Action::stop();
}

void ActionManager::endWhere(const Node* target, const std::function<bool(const Entry&)>& matches) {
    const auto found = byTarget.find(target);
    if (found == byTarget.end()) return;
    // Works on a copy, because end takes entries out of the node's list and erases the list itself
    // when it is empty.
    const Entries all = found->second;
    for (const auto& entry : all) {
        if (matches(*entry)) end(entry);
    }
}

void ActionManager::removeAction(Action* action) {
    if (action && action->getTarget()) {
        // Finds what was added to the manager itself; a step inside a group has a target but no
        // entry, so nothing happens for it.
        endWhere(action->getTarget(), [action](const Entry& entry) { return entry.action.get() == action; });
    }
}

void ActionManager::removeAllActions(Node* target) {
    endWhere(target, [](const Entry&) { return true; });
}

void ActionManager::removeActionByTag(int tag, Node* target) { removeAction(getActionByTag(tag, target)); }

Action* ActionManager::getActionByTag(int tag, const Node* target) const {
    const auto found = byTarget.find(target);
    if (found == byTarget.end()) return nullptr;
    for (const auto& entry : found->second) {
        // If several share the tag, the one added first is the answer, and removeActionByTag ends
        // just that one.
        if (entry->action->getTag() == tag) return entry->action;
    }
    return nullptr;
}

int ActionManager::getNumberOfRunningActions(const Node* target) const {
    const auto found = byTarget.find(target);
    // A group counts as one, and paused actions count too.
    return found == byTarget.end() ? 0 : static_cast<int>(found->second.size());
}

void ActionManager::pause(Node* target) {
    const auto found = byTarget.find(target);
    if (found == byTarget.end()) return;
    for (const auto& entry : found->second) entry->paused = true;
}

void ActionManager::resume(Node* target) {
    const auto found = byTarget.find(target);
    if (found == byTarget.end()) return;
    for (const auto& entry : found->second) entry->paused = false;
}

void ActionManager::update(float delta) {
    // Actions added during the loop wait for the next frame. Going by index matters, as adding may
    // move the vector's storage.
    const size_t count = entries.size();
    for (size_t i = 0; i < count; ++i) {
        if (entries[i]->removed || entries[i]->paused) continue;
        // These two references keep action and node alive while the step runs, even if it removes
        // both.
        const std::shared_ptr<Entry> entry = entries[i];
        const RefPtr<Node> keep(entry->target);
        if (!entry->started) {
            entry->started = true;
            entry->action->start(entry->target);
        }
        if (entry->action->advance(delta) >= 0) end(entry);
    }
    dropRemoved();
}

// What the actions captured may die here and run others while it does.
void ActionManager::dropRemoved() {
    // Stable, because the order of the entries decides which of two actions on one property wins.
    const auto firstGone =
        std::stable_partition(entries.begin(), entries.end(), [](const auto& entry) { return !entry->removed; });
    if (firstGone == entries.end()) return;
    // The dropped entries move to a local list and die when the function returns, after entries is
    // whole again; a destructor that adds an action then finds a consistent list.
    const Entries gone(std::make_move_iterator(firstGone), std::make_move_iterator(entries.end()));
    entries.erase(firstGone, entries.end());
}

void ActionManager::forget(Node* target) {
    const auto found = byTarget.find(target);
    if (found == byTarget.end()) return;
    for (const auto& entry : found->second) {
        entry->removed = true;
        // Calls the base version on purpose: an override could still write to the node that is
        // being destroyed. The removed flag makes update skip the entry before it uses the target.
        entry->action->Action::stop();
    }
    byTarget.erase(found);
}

void ActionManager::clear() {
    // Walks a copy, since stopping an action may change the list.
    for (const auto& entry : Entries(entries)) end(entry);
    dropRemoved();
}

} // namespace engine
