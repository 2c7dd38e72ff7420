// Who hears what.
#pragma once

#include <functional>
#include <string>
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

private:
    struct Entry;
    void deliver(Touch* touch, int phase);
    std::vector<TouchListenerOneByOne*> sortedTouchListeners() const;

    std::vector<RefPtr<EventListener>> listeners;
    std::vector<RefPtr<TouchListenerOneByOne>> claimers;
    RefPtr<Touch> current;
    EventListener* claimedBy = nullptr;
};

} // namespace engine
