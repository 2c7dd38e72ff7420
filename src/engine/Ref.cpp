/*
 * Deletes counted objects when their last holder lets go, and keeps a pool of releases that are
 * due later.
 */
#include "engine/Ref.h"

#include <vector>

namespace engine {

namespace {

// Never destroyed: objects are still released while the program ends.
std::vector<Ref*>& pool() {
    static auto* objects = new std::vector<Ref*>();
    return *objects;
}

} // namespace

Ref::~Ref() = default;

void Ref::retain() {
    if (!destroying) ++count;
}

void Ref::release() {
    if (destroying || --count > 0) return;
    destroying = true;
    // Weak handles read null before the destructor starts.
    tracked.end();
    delete this;
}

Ref* Ref::autorelease() {
    if (!destroying) pool().push_back(this);
    return this;
}

void Ref::releasePool() {
    std::vector<Ref*> due;
    while (!pool().empty()) {
        // Releasing may add to the pool, so the batch is swapped out and the loop goes on until
        // nothing new came.
        due.swap(pool());
        for (Ref* object : due) object->release();
        due.clear();
    }
}

} // namespace engine
