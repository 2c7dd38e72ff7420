// Notices by name.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Ref.h"

namespace engine {

// Named notices between objects that do not know each other.
class NotificationCenter {
public:
    using Handler = std::function<void(Ref*)>;
    static NotificationCenter* getInstance();

    // A null `object` in the registration hears every sender.
    void addObserver(void* target, Handler handler, const std::string& name, Ref* object = nullptr);
    void removeObserver(void* target, const std::string& name);
    void removeAllObservers(void* target);
    void postNotification(const std::string& name, Ref* object = nullptr);

private:
    struct Observer {
        void* target;
        std::string name;
        Ref* object;
        std::shared_ptr<Handler> handler;
        bool removed = false;
    };
    void removeWhere(const std::function<bool(const Observer&)>& matches);

    std::vector<std::shared_ptr<Observer>> observers;
};

} // namespace engine
