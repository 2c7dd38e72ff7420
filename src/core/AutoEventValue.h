#pragma once

#include "core/KroEvents.h"
#include "core/VxGameArchitecture.h"

// A value whose change is sent to all who registered for its event.
template <class T, class E>
class AutoEventValue : public ICanSendEvent {
public:
    explicit AutoEventValue(T value = {}) : value(std::move(value)) {}

    IArchitecture* GetArchitecture() override { return VxGameArchitecture::MakeSureArchitecture(); }
    virtual operator T() { return getValue(); }
    virtual void onValueChanged(T changed) {
        E event(changed);
        SendEvent(&event, false);
    }
    virtual void setValue(T changed) { value = std::move(changed); }
    virtual T getValue() { return value; }

private:
    T value;
};
