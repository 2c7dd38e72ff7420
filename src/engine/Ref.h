// Counted objects, and handles that know when their object is gone.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

// What a Weak handle watches. An interface whose implementers are kept for later
// (openers, reply targets) derives from it.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    ~Tracked() { end(); }

    const std::shared_ptr<bool>& lifetime() const {
        if (!alive) alive = std::make_shared<bool>(!ended);
        return alive;
    }
    void end() {
        ended = true;
        if (alive) *alive = false;
    }

private:
    mutable std::shared_ptr<bool> alive;
    bool ended = false;
};

// An object that lives as long as somebody retains it. A new one is retained once
// by its maker; `create` functions hand that count to the end of the frame.
// While the destructor runs, retain and release do nothing.
class Ref {
public:
    virtual ~Ref();
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;

    void retain();
    void release();
    // Releases the object at the end of the frame.
    Ref* autorelease();
    unsigned getReferenceCount() const { return count; }
    const std::shared_ptr<bool>& lifetime() const { return tracked.lifetime(); }

    // Releases all that is due; called by the Director after every frame, and by
    // tests that make objects without one.
    static void releasePool();

protected:
    Ref() = default;

private:
    unsigned count = 1;
    bool destroying = false;
    Tracked tracked;
};

// Retains its object.
template <class T>
class RefPtr {
public:
    RefPtr() = default;
    RefPtr(T* object) : object(object) {
        if (object) object->retain();
    }
    RefPtr(const RefPtr& o) : RefPtr(o.object) {}
    RefPtr(RefPtr&& o) noexcept : object(std::exchange(o.object, nullptr)) {}
    ~RefPtr() {
        if (object) object->release();
    }
    RefPtr& operator=(RefPtr o) noexcept {
        std::swap(object, o.object);
        return *this;
    }

    T* get() const { return object; }
    T* operator->() const { return object; }
    T& operator*() const { return *object; }
    operator T*() const { return object; }

private:
    T* object = nullptr;
};

// Reads null once its object is gone; does not keep it alive. Works for counted
// objects and for interfaces that derive from Tracked.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(T* object) : object(object), alive(object ? lifetimeOf(object) : nullptr) {}

    T* get() const { return alive && *alive ? object : nullptr; }
    T* operator->() const { return get(); }
    operator T*() const { return get(); }

private:
    static std::shared_ptr<bool> lifetimeOf(T* object) {
        if constexpr (std::is_convertible_v<T*, const Ref*>)
            return static_cast<const Ref*>(object)->lifetime();
        else
            return static_cast<const Tracked*>(object)->lifetime();
    }

    T* object = nullptr;
    std::shared_ptr<bool> alive;
};

// The usual factory: new, init(...), auto-release; null when init fails.
template <class T, class... Args>
T* createRef(Args&&... args) {
    T* object = new T();
    if (object->init(std::forward<Args>(args)...)) {
        object->autorelease();
        return object;
    }
    object->release();
    return nullptr;
}

} // namespace engine
