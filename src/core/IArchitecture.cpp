#include "core/IArchitecture.h"

void IArchitecture::RegisterModel(IModel* model) {
    model->setArchitecture(this);
    container.Register(model);
    if (initialised) model->init();
    else pendingModels.push_back(model);
}

void IArchitecture::RegisterSystem(ISystem* system) {
    system->setArchitecture(this);
    container.Register(system);
    if (initialised) system->init();
    else pendingSystems.push_back(system);
}

void IArchitecture::RegisterUtility(IUtility* utility) { container.Register(utility); }

void IArchitecture::initALLBelong() {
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
