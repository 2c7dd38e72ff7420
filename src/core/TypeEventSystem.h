#pragma once

#include <typeinfo>

// Events that are told apart by their type. They travel as the engine's custom
// events, under the type's name.
class TypeEventSystem {
public:
    template <class T>
    CustomListener* eventRegister(std::function<void(T*)> handler) {
        return add(nameOf<T>(), [handler](EventCustom* event) { handler(static_cast<T*>(event->getUserData())); });
    }

    // The handlers run before this returns. autoDelete: the event ends here.
    template <class T>
    void sendEvent(T* event, bool autoDelete) {
        const std::unique_ptr<T> owned(autoDelete ? event : nullptr);
        if (hasListeners(nameOf<T>())) dispatch(nameOf<T>(), event);
    }

    void unRegisterEvent(const std::string& eventName, CustomListener* listener);
    bool hasListeners(const std::string& eventName) const;

    template <class T>
    static std::string nameOf() {
        return typeid(T).name();
    }

private:
    CustomListener* add(const std::string& eventName, std::function<void(EventCustom*)> callback);
    void dispatch(const std::string& eventName, void* event);

    std::map<std::string, std::set<CustomListener*>> listeners;
};
