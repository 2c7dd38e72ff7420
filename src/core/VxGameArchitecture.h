#pragma once

#include "core/IArchitecture.h"

// Makes sure that there is one architecture of its kind, and only one.
template <class T>
class Architecture : public IArchitecture {
public:
    static T* MakeSureArchitecture() {
        if (_mArchitecture) return _mArchitecture;
        _mArchitecture = new T;
        _mArchitecture->init();
        _mArchitecture->initALLBelong();
        return _mArchitecture;
    }

    void init() override {}

private:
    static inline T* _mArchitecture = nullptr;
};

// The architecture of the game, made on first use.
class VxGameArchitecture : public Architecture<VxGameArchitecture> {
public:
    void init() override;
};

// What makes a screen a controller of the game's architecture. The events that it
// registered for end with it.
class AbstractVxController : public IController {
public:
    ~AbstractVxController() override { UnRegisterAllEvent(); }
    IArchitecture* GetArchitecture() override;
};

// The same for long-lived objects that are no screens.
class IData : public ICanGetSystem,
              public ICanGetModel,
              public ICanGetUtility,
              public ICanSendEvent,
              public ICanRegisterEvent {
public:
    ~IData() override { UnRegisterAllEvent(); }
    IArchitecture* GetArchitecture() override;
};
