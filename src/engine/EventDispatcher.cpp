/*
 * Keeps listeners in separate lists for touches, keys and custom event names, and calls them from
 * a sorted copy, so that callbacks may add or remove listeners while an event is under way. A
 * press goes through onTouchBegan of the listeners in order; those that accept it become claimers,
 * and the later moves, end or cancel go to these alone. The present touch and its claimers are
 * shared state that a callback can change, so the loops look at both again after calls. The order
 * of registration both settles ties and lets removal search a list quickly.
 */
#include "engine/EventDispatcher.h"

#include <algorithm>

#include "engine/Director.h"
#include "engine/Node.h"
#include "engine/Scene.h"

namespace engine {

// --- registration -------------------------------------------------------------

void EventDispatcher::addListener(EventListener* listener, Node* node) {
    // Without a node nothing is registered; the overload with a number is the one for listeners
    // that belong to no node.
    if (!listener || !node) return;
    // Removing a listener that is already registered may drop the last reference to it, so one is
    // held until insert() has stored it again.
    const RefPtr<EventListener> keep(listener);
    removeListener(listener);
    listener->node = node;
    listener->priority = 0;
    // Set with each listener bound to the node, but cleared only in removeListenersOf(), so it can
    // stay true after the last one was removed singly.
    node->hasListeners = true;
    insert(listener);
}

void EventDispatcher::addListener(EventListener* listener, int fixedPriority) {
    if (!listener) return;
    const RefPtr<EventListener> keep(listener);
    removeListener(listener);
    listener->node = nullptr;
    listener->priority = fixedPriority;
    insert(listener);
}

CustomListener* EventDispatcher::addCustomListener(const std::string& eventName,
                                                   std::function<void(EventCustom*)> callback) {
    CustomListener* listener = CustomListener::create(eventName, std::move(callback));
    // Priority 1 puts it behind the listeners bound to nodes. The list holds the reference, so the
    // returned pointer is good for as long as the listener stays registered.
    addListener(listener, 1);
    return listener;
}

void EventDispatcher::insert(EventListener* listener) {
    listener->registered = true;
    // Numbers only grow and new entries go to the end, so each list stays sorted by order;
    // removeListener() relies on it. A listener that is added again gets a new number and moves to
    // the end.
    listener->order = ++registrations;
    listOf(listener)->push_back(listener);
}

EventDispatcher::Listeners* EventDispatcher::listOf(const EventListener* listener) {
    if (dynamic_cast<const TouchListenerOneByOne*>(listener)) return &touchListeners;
    // Creates the list when the name is new. The name has to be the same at removal, or another
    // list would be searched.
    if (const auto* custom = dynamic_cast<const CustomListener*>(listener)) return &customListeners[custom->name];
    // Whatever is neither touch nor custom lands here, and key() casts it to KeyboardListener
    // without asking, so a new kind of listener needs its own branch above.
    return &keyListeners;
}

void EventDispatcher::removeListener(EventListener* listener) {
    if (!listener || !listener->registered) return;
    // The lists may hold the last references, and the listener is still compared with the claimers
    // after it has left its list.
    const RefPtr<EventListener> keep(listener);
    listener->registered = false;
    listener->node = nullptr;
    // Registered in this order, so the place can be found fast.
    Listeners* list = listOf(listener);
    const auto place = std::lower_bound(list->begin(), list->end(), listener->order,
                                        [](const auto& entry, unsigned long order) { return entry->order < order; });
    if (place != list->end() && place->get() == listener) list->erase(place);
    std::erase_if(claimers, [listener](const auto& entry) { return entry.get() == listener; });
}

// Gathers first and removes afterwards, since removeListener() erases from the very lists that are
// being walked.
void EventDispatcher::removeListenersOf(Node* node) {
    Listeners gone;
    const auto collect = [&](const Listeners& list) {
        for (const auto& listener : list) {
            if (listener->node == node) gone.push_back(listener);
        }
    };
    collect(touchListeners);
    collect(keyListeners);
    for (const auto& [name, list] : customListeners) collect(list);
    for (const auto& listener : gone) removeListener(listener);
    node->hasListeners = false;
}

// Asked twice for each listener: when the call order is made, and again right before the call,
// because an earlier callback may have removed it, disabled it or stopped its node.
bool EventDispatcher::hears(const EventListener* listener) const {
    return listener->registered && listener->enabled && (!listener->node || listener->node->isRunning());
}

// Fixed priorities below 0, then the nodes with the topmost first, then the rest.
EventDispatcher::Listeners EventDispatcher::inOrder(Listeners& list) const {
    Listeners result;
    int placed = 0;
    for (const auto& listener : list) {
        if (!hears(listener)) continue;
        result.push_back(listener);
        if (listener->node) ++placed;
    }
    Scene* scene = Director::getInstance()->getRunningScene();
    unsigned next = 0;
    // Numbers are needed only to compare two nodes, so the walk through the scene is spared when
    // at most one listener has a node.
    if (scene && placed > 1) scene->numberInDrawingOrder(next);
    // Stable, so equal entries keep the order of registration. Priorities 1, 0 and -1 with nodes
    // numbered 3 and 7 come out as -1, node 7, node 3, 0, 1.
    std::stable_sort(result.begin(), result.end(), [](const auto& a, const auto& b) {
        if (a->node && b->node) return a->node->drawingNumber > b->node->drawingNumber;
        if (!a->node && !b->node) return a->priority < b->priority;
        return a->node ? b->priority >= 0 : a->priority < 0;
    });
    return result;
}

// --- custom events and keys ---------------------------------------------------

void EventDispatcher::dispatchCustomEvent(const std::string& eventName, void* userData) {
    // The event lives only for this call, so a listener must not keep the pointer to it.
    EventCustom event(eventName, userData);
    dispatchEvent(&event);
}

void EventDispatcher::dispatchEvent(EventCustom* event) {
    const auto found = customListeners.find(event->getEventName());
    // Looks the name up with find(), so sending an event that nobody listens to does not create an
    // empty list.
    if (found == customListeners.end() || found->second.empty()) return;
    for (const auto& listener : inOrder(found->second)) {
        if (event->stopped) return;
        if (!hears(listener)) continue;
        // The callback may remove its own node; this keeps the node, and with it the event's
        // target, alive until the callback returns.
        const RefPtr<Node> keep(listener->node);
        event->target = listener->node;
        static_cast<CustomListener*>(listener.get())->callback(event);
    }
}

void EventDispatcher::keyPressed(int keyCode) { key(keyCode, false); }

void EventDispatcher::keyReleased(int keyCode) { key(keyCode, true); }

void EventDispatcher::key(int keyCode, bool released) {
    Event event;
    for (const auto& entry : inOrder(keyListeners)) {
        if (event.stopped) return;
        if (!hears(entry)) continue;
        const RefPtr<Node> keep(entry->node);
        event.target = entry->node;
        const auto* listener = static_cast<KeyboardListener*>(entry.get());
        // A copy, so the callback may replace or clear the listener's function while it runs.
        const auto callback = released ? listener->onKeyReleased : listener->onKeyPressed;
        if (callback) callback(keyCode, &event);
    }
}

// --- touches ------------------------------------------------------------------

bool EventDispatcher::reaches(const Node* node, const Vec2& point) const {
    if (!node) return true;
    // Starts at the parent: only the nodes around the listener's own can close it off, and one
    // that does not open at the point is enough.
    for (const Node* outer = node->getParent(); outer; outer = outer->getParent()) {
        if (!outer->opensTouchesAt(point)) return false;
    }
    return true;
}

void EventDispatcher::touchBegan(int touchId, const Vec2& point) {
    // A second finger is ignored while another is followed.
    if (current && current->getID() != touchId) return;
    // The same finger again: its release was lost on the way.
    if (current) touchCancelled(touchId);
    begin(touchId, point);
}

void EventDispatcher::begin(int touchId, const Vec2& point) {
    const RefPtr<Touch> touch(new Touch());
    // RefPtr holds a reference of its own, so the one that came with new is given back.
    touch->release();
    touch->begin(touchId, point);
    current = touch;
    claimers.clear();
    Event event;
    for (const auto& entry : inOrder(touchListeners)) {
        // A callback may have forgotten this touch or begun another; the rest of this order then
        // no longer applies.
        if (current != touch) return;
        if (!hears(entry) || !reaches(entry->node, point)) continue;
        const RefPtr<Node> keep(entry->node);
        auto* listener = static_cast<TouchListenerOneByOne*>(entry.get());
        const auto callback = listener->onTouchBegan;
        event.target = listener->node;
        if (!callback || !callback(touch, &event)) continue;
        // A dialog that closes at once still keeps the touch from what lies below it.
        const bool isKnown = std::find(claimers.begin(), claimers.end(), entry) != claimers.end();
        if (hears(entry) && !isKnown) claimers.push_back(entry);
        if (listener->isSwallowTouches()) return;
    }
}

void EventDispatcher::touchMoved(int touchId, const Vec2& point) {
    if (!current || current->getID() != touchId) return;
    current->moveTo(point);
    deliver(Phase::MOVED);
}

void EventDispatcher::touchEnded(int touchId, const Vec2& point) {
    if (!current || current->getID() != touchId) return;
    current->moveTo(point);
    deliver(Phase::ENDED);
}

void EventDispatcher::touchCancelled(int touchId) {
    if (!current || current->getID() != touchId) return;
    deliver(Phase::CANCELLED);
}

// Walks a copy of the claimers, since callbacks can shorten or extend the list, and asks before
// each call whether the entry still has its claim. The local reference to the touch keeps it alive
// and shows whether a callback has replaced it.
void EventDispatcher::deliver(Phase phase) {
    const RefPtr<Touch> touch = current;
    const Listeners all = claimers;
    for (size_t i = 0; i < all.size(); ++i) {
        const auto claims = [&](const auto& entry) {
            return std::find(claimers.begin(), claimers.end(), entry) != claimers.end();
        };
        if (!claims(all[i])) continue;
        auto* listener = static_cast<TouchListenerOneByOne*>(all[i].get());
        call(listener, phase);
        if (current != touch) return;
        if (phase == Phase::CANCELLED || !listener->isSwallowTouches() || !listener->registered) continue;
        // Swallowing was switched on meanwhile: whatever lies below is cut off.
        Listeners below;
        // With claimers A, B and C, if A swallows by now, A gets the move or the end, while B and
        // C get a cancel instead and lose their claim.
        std::copy_if(all.begin() + static_cast<long>(i) + 1, all.end(), std::back_inserter(below), claims);
        cancel(below);
        break;
    }
    // A move leaves the claims for the next call. If a callback has begun another touch, clearing
    // here would wipe out the new one.
    if (phase == Phase::MOVED || current != touch) return;
    current = nullptr;
    claimers.clear();
}

void EventDispatcher::call(TouchListenerOneByOne* listener, Phase phase) {
    if (!hears(listener)) return;
    const RefPtr<Node> keep(listener->node);
    // The callback may call forgetTouch(), which drops the dispatcher's own reference.
    const RefPtr<Touch> touch = current;
    const auto callback = phase == Phase::MOVED   ? listener->onTouchMoved
                          : phase == Phase::ENDED ? listener->onTouchEnded
                                                  : listener->onTouchCancelled;
    Event event;
    event.target = listener->node;
    if (callback) callback(touch, &event);
}

void EventDispatcher::cancel(const Listeners& cutOff) {
    for (const auto& entry : cutOff) {
        // The claim goes before the call, so nothing the callback sets off can reach this listener
        // again through its old claim. One that lost its claim to an earlier callback gets no
        // second cancel.
        if (std::erase(claimers, entry) > 0) call(static_cast<TouchListenerOneByOne*>(entry.get()), Phase::CANCELLED);
    }
}

void EventDispatcher::forgetTouch() {
    // Sends no cancel. A delivery under way sees that the touch has changed and stops.
    current = nullptr;
    claimers.clear();
}

void EventDispatcher::cancelSwallowersIn(Node* scroller) {
    Listeners cutOff;
    for (const auto& entry : claimers) {
        if (!entry->node || !static_cast<TouchListenerOneByOne*>(entry.get())->isSwallowTouches()) continue;
        // Begins above the listener's node, so listeners on the scroller itself are not cut off.
        const Node* outer = entry->node->getParent();
        while (outer && outer != scroller) outer = outer->getParent();
        if (outer) cutOff.push_back(entry);
    }
    cancel(cutOff);
}

void EventDispatcher::claimTouch(EventListener* keeper) {
    if (!current) return;
    const RefPtr<EventListener> keep(keeper);
    Listeners others = claimers;
    std::erase(others, keep);
    // Equal sizes mean that the keeper had no claim yet, so it gets one. With claimers A and B,
    // keeper C joins and both are cancelled; keeper B stays and only A is. A null keeper leaves
    // nobody.
    if (others.size() == claimers.size() && keeper) claimers.push_back(keep);
    cancel(others);
}

} // namespace engine
