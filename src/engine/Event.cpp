/*
 * Creates listeners and tracks a touch's start, previous and current points, which are converted
 * to top-left coordinates only on request.
 */
#include "engine/Event.h"

#include "engine/Director.h"

namespace engine {

namespace {

// The autorelease pool takes over the first reference, so whoever wants the object for longer must
// retain it.
template <class T>
T* made(T* object) {
    object->autorelease();
    return object;
}

} // namespace

Vec2 Touch::getLocationInView() const { return Director::getInstance()->convertToUI(location); }
Vec2 Touch::getPreviousLocationInView() const { return Director::getInstance()->convertToUI(previous); }
Vec2 Touch::getStartLocationInView() const { return Director::getInstance()->convertToUI(start); }

void Touch::begin(int touchId, const Vec2& point) {
    id = touchId;
    // Equal points make the first getDelta zero.
    start = previous = location = point;
}

void Touch::moveTo(const Vec2& point) {
    // Must come first, or getDelta would lose the movement.
    previous = location;
    location = point;
}

TouchListenerOneByOne* TouchListenerOneByOne::create() { return made(new TouchListenerOneByOne()); }

KeyboardListener* KeyboardListener::create() { return made(new KeyboardListener()); }

CustomListener* CustomListener::create(const std::string& eventName, std::function<void(EventCustom*)> callback) {
    auto* listener = made(new CustomListener());
    listener->name = eventName;
    listener->callback = std::move(callback);
    return listener;
}

} // namespace engine
