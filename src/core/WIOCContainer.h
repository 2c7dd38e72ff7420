#pragma once

#include <typeinfo>

// One object of each type, made when it is first asked for. What is replaced is
// deleted; all else lives as long as the container.
class WIOCContainer {
public:
    // Stores the object under its own class, whatever base it comes as.
    template <class T>
    void Register(T* object) {
        void* whole = dynamic_cast<void*>(object);
        std::shared_ptr<void>& slot = objects[typeid(*object).name()];
        if (slot.get() != whole) slot = std::shared_ptr<void>(whole, [object](void*) { delete object; });
    }

    template <class T>
    T* getInstance() {
        const auto found = objects.find(typeid(T).name());
        if (found != objects.end()) return static_cast<T*>(found->second.get());
        T* object = new T;
        Register(object);
        return object;
    }

private:
    std::map<std::string, std::shared_ptr<void>> objects;
};
