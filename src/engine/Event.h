// Touches, keys and named events, and the listeners that hear them.
#pragma once

#include <functional>
#include <string>

#include "engine/Ref.h"
#include "engine/Types.h"

namespace engine {

class Node;

// One finger from its first contact to its release. Points are in design units
// with the origin at the lower left; those "in view" count from the top left.
class Touch : public Ref {
public:
    int getID() const { return id; }
    Vec2 getLocation() const { return location; }
    Vec2 getPreviousLocation() const { return previous; }
    Vec2 getStartLocation() const { return start; }
    Vec2 getDelta() const { return location - previous; }
    Vec2 getLocationInView() const;
    Vec2 getPreviousLocationInView() const;
    Vec2 getStartLocationInView() const;

    void begin(int touchId, const Vec2& point);
    void moveTo(const Vec2& point);

private:
    int id = 0;
    Vec2 start, previous, location;
};

class Event : public Ref {
public:
    // Ends the dispatch of a custom or key event after the present listener.
    void stopPropagation() { stopped = true; }
    bool isStopped() const { return stopped; }
    // The node whose listener is being called; null for listeners without one.
    Node* getCurrentTarget() const { return target; }

private:
    friend class EventDispatcher;
    bool stopped = false;
    Node* target = nullptr;
};

class EventCustom : public Event {
public:
    explicit EventCustom(std::string name, void* userData = nullptr) : name(std::move(name)), userData(userData) {}
    const std::string& getEventName() const { return name; }
    // Valid during the dispatch only: listeners copy what they need.
    void* getUserData() const { return userData; }
    void setUserData(void* data) { userData = data; }

private:
    std::string name;
    void* userData;
};

enum KeyCode {
    KEY_BACK = 6, // the phone's back key, Escape on a desktop
    KEY_RETURN = 35,
};

class EventListener : public Ref {
public:
    void setEnabled(bool on) { enabled = on; }
    bool isEnabled() const { return enabled; }
    bool isRegistered() const { return registered; }
    Node* getNode() const { return node; }

private:
    friend class EventDispatcher;
    bool enabled = true;
    bool registered = false;
    int priority = 0;
    Node* node = nullptr;    // place in the drawing; null: fixed priority
    unsigned long order = 0; // of registration
};

// Claims one touch at a time: `onTouchBegan` answers whether it wants the rest of
// it. Swallowing may be switched at any time, also while a touch is handled.
class TouchListenerOneByOne : public EventListener {
public:
    static TouchListenerOneByOne* create();

    std::function<bool(Touch*, Event*)> onTouchBegan;
    std::function<void(Touch*, Event*)> onTouchMoved;
    std::function<void(Touch*, Event*)> onTouchEnded;
    std::function<void(Touch*, Event*)> onTouchCancelled;

    void setSwallowTouches(bool on) { swallowing = on; }
    bool isSwallowTouches() const { return swallowing; }

private:
    bool swallowing = false;
};

class KeyboardListener : public EventListener {
public:
    static KeyboardListener* create();

    std::function<void(int keyCode, Event*)> onKeyPressed;
    std::function<void(int keyCode, Event*)> onKeyReleased;
};

class CustomListener : public EventListener {
public:
    static CustomListener* create(const std::string& eventName, std::function<void(EventCustom*)> callback);
    const std::string& getEventName() const { return name; }

private:
    friend class EventDispatcher;
    std::string name;
    std::function<void(EventCustom*)> callback;
};

} // namespace engine
