#pragma once

#include "net/NetData.h"

// Hears what the relay pushes under these names, for as long as it lives.
class RoomEvents {
public:
    using Handler = std::function<void(const std::string& name, const Json::Value& message)>;

    RoomEvents(std::initializer_list<const char*> names, const Handler& handler) {
        for (const char* name : names)
            listeners.emplace_back(dispatcher()->addCustomListener(name, [handler](EventCustom* event) {
                // Copies: the handler may close the screen that holds it.
                const Handler call = handler;
                const Json::Value message = static_cast<const NetData*>(event->getUserData())->payload;
                call(event->getEventName(), message);
            }));
    }
    ~RoomEvents() {
        for (const auto& listener : listeners) dispatcher()->removeListener(listener.get());
    }
    RoomEvents(const RoomEvents&) = delete;

private:
    static EventDispatcher* dispatcher() { return Director::getInstance()->getEventDispatcher(); }

    std::vector<RefPtr<CustomListener>> listeners;
};
