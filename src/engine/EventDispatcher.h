// Who hears what.
#pragma once

#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Event.h"

namespace engine {

// Hands touches, keys and custom events to their listeners. A listener removed
// earlier in the same dispatch gets no further call; one added starts with the
// next event.
class EventDispatcher : public Ref {
public:
    // Bound to the node's place in the drawing, topmost first; wakes and sleeps
    // with the node and is removed when the node dies.
    void addListener(EventListener* listener, Node* node);
    // Heard by all, lowest number first, in the order of registration.
    void addListener(EventListener* listener, int fixedPriority);
    CustomListener* addCustomListener(const std::string& eventName, std::function<void(EventCustom*)> callback);
    void removeListener(EventListener* listener);
    // For the destructor of a node.
    void removeListenersOf(Node* node);

    void dispatchCustomEvent(const std::string& eventName, void* userData = nullptr);
    void dispatchEvent(EventCustom* event);

    // From the window, or from a test. Only one finger counts at a time.
    void touchBegan(int touchId, const Vec2& point);
    void touchMoved(int touchId, const Vec2& point);
    void touchEnded(int touchId, const Vec2& point);
    void touchCancelled(int touchId);
    void keyPressed(int keyCode);
    void keyReleased(int keyCode);

    // The touch being followed stops for all but `keeper`, who goes on: a list
    // that turns a press into scrolling calls it. Others get a cancel.
    void claimTouch(EventListener* keeper);
    // The same for those alone that swallow the touch inside `scroller`: a menu in a
    // list. What only watches goes on.
    void cancelSwallowersIn(Node* scroller);
    // Nobody hears of the present touch any more.
    void forgetTouch();

private:
    enum class Phase { MOVED, ENDED, CANCELLED };
    using Listeners = std::vector<RefPtr<EventListener>>;
    void insert(EventListener* listener);
    Listeners* listOf(const EventListener* listener);
    // As they stand now, in the order in which they are called.
    Listeners inOrder(Listeners& list) const;
    bool hears(const EventListener* listener) const;
    bool reaches(const Node* node, const Vec2& point) const;
    void begin(int touchId, const Vec2& point);
    void deliver(Phase phase);
    void call(TouchListenerOneByOne* listener, Phase phase);
    void cancel(const Listeners& cutOff);
    void key(int keyCode, bool released);

    Listeners touchListeners;
    Listeners keyListeners;
    std::unordered_map<std::string, Listeners> customListeners;
    Listeners claimers; // of the present touch, topmost first
    RefPtr<Touch> current;
    unsigned long registrations = 0;
};

} // namespace engine
