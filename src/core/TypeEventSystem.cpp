/*
 * Registers listeners with the engine's dispatcher and keeps a set of them per event name, so that
 * sendEvent can skip a dispatch that nobody would hear. Both records must change together.
 */
#include "core/TypeEventSystem.h"

void TypeEventSystem::unRegisterEvent(const std::string& eventName, CustomListener* listener) {
    listeners[eventName].erase(listener);
    Director::getInstance()->getEventDispatcher()->removeListener(listener);
}

bool TypeEventSystem::hasListeners(const std::string& eventName) const {
    const auto found = listeners.find(eventName);
    // The name alone proves nothing: its entry remains after the last listener has gone.
    return found != listeners.end() && !found->second.empty();
}

CustomListener* TypeEventSystem::add(const std::string& eventName, std::function<void(EventCustom*)> callback) {
    EventDispatcher* dispatcher = Director::getInstance()->getEventDispatcher();
    CustomListener* listener = dispatcher->addCustomListener(eventName, std::move(callback));
    if (listener) listeners[eventName].insert(listener);
    return listener;
}

void TypeEventSystem::dispatch(const std::string& eventName, void* event) {
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(eventName, event);
}
