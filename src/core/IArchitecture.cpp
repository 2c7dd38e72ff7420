/*
 * Takes in the parts of the architecture and starts them up. Models and systems that come early
 * wait in pending lists; initALLBelong() initialises the waiting models before the systems, so a
 * system's init() can rely on them.
 */
#include "core/IArchitecture.h"

// One of the same kind that still waits is replaced, and thereby deleted.
template <class T>
void IArchitecture::take(T* object, std::vector<T*>& pending) {
    object->setArchitecture(this);
    // Has to precede Register(): typeid reads the replaced object, which is deleted there.
    std::erase_if(pending, [object](const T* other) { return typeid(*other) == typeid(*object); });
    container.Register(object);
    if (initialised)
        object->init();
    else
        pending.push_back(object);
}

void IArchitecture::RegisterModel(IModel* model) { take(model, pendingModels); }

void IArchitecture::RegisterSystem(ISystem* system) { take(system, pendingSystems); }

void IArchitecture::RegisterUtility(IUtility* utility) { container.Register(utility); }

void IArchitecture::initALLBelong() {
    // By index, since an init() may register another model and so make the list grow, which would
    // invalidate iterators.
    for (size_t i = 0; i < pendingModels.size(); ++i) pendingModels[i]->init();
    pendingModels.clear();
    for (size_t i = 0; i < pendingSystems.size(); ++i) pendingSystems[i]->init();
    pendingSystems.clear();
    initialised = true;
}

void ICanRegisterEvent::UnRegisterAllEvent() {
    for (const auto& [eventName, listeners] : registered)
        for (CustomListener* listener : listeners) GetArchitecture()->UnRegisterEvent(eventName, listener);
    registered.clear();
}
