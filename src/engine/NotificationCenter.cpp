/*
 * Keeps a list of registrations and, when a notice is posted, calls the matching handlers at once,
 * in the order they were added. A posting walks a copy of the list, so handlers may add and remove
 * observers meanwhile: a removed one is skipped by its flag, an added one hears the next posting
 * first.
 */
#include "engine/NotificationCenter.h"

namespace engine {

NotificationCenter* NotificationCenter::getInstance() {
    static auto* center = new NotificationCenter();
    return center;
}

void NotificationCenter::addObserver(void* target, Handler handler, const std::string& name, Ref* object) {
    auto observer = std::make_shared<Observer>();
    observer->target = target;
    observer->name = name;
    observer->object = object;
    observer->handler = std::make_shared<Handler>(std::move(handler));
    observers.push_back(std::move(observer));
}

void NotificationCenter::removeObserver(void* target, const std::string& name) {
    removeWhere([&](const Observer& observer) { return observer.target == target && observer.name == name; });
}

void NotificationCenter::removeAllObservers(void* target) {
    removeWhere([&](const Observer& observer) { return observer.target == target; });
}

// What the handlers captured may die here and remove observers of its own.
void NotificationCenter::removeWhere(const std::function<bool(const Observer&)>& matches) {
    // `gone` holds the removed observers until the end, so what their handlers captured dies after
    // the flags are set and the list is whole again.
    std::vector<std::shared_ptr<Observer>> kept, gone;
    for (const auto& observer : observers) (matches(*observer) ? gone : kept).push_back(observer);
    if (gone.empty()) return;
    for (const auto& observer : gone) observer->removed = true;
    observers = std::move(kept);
}

void NotificationCenter::postNotification(const std::string& name, Ref* object) {
    const auto all = observers;
    for (const auto& observer : all) {
        if (observer->removed || observer->name != name) continue;
        if (!observer->object || observer->object == object) (*observer->handler)(object);
    }
}

} // namespace engine
