// The architecture: long-lived systems, models and utilities, one of each kind, and
// typed events between them and the screens. A class says by its bases what it may
// reach. Systems keep the game's rules going, models hold its data, utilities know
// nothing of either; screens are controllers.
#pragma once

#include "core/TypeEventSystem.h"
#include "core/WIOCContainer.h"

class ISystem;
class IModel;
class IUtility;

class IArchitecture {
public:
    IArchitecture() = default;
    virtual ~IArchitecture() = default;
    IArchitecture(const IArchitecture&) = delete;
    IArchitecture& operator=(const IArchitecture&) = delete;

    virtual void init() = 0;

    // All three hand over the object. Models and systems that come before
    // initALLBelong() are initialised there, later ones at once.
    void RegisterModel(IModel* model);
    void RegisterSystem(ISystem* system);
    void RegisterUtility(IUtility* utility);
    void initALLBelong();

    void UnRegisterEvent(const std::string& eventName, CustomListener* listener) {
        events.unRegisterEvent(eventName, listener);
    }

    WIOCContainer& getContainer() { return container; }
    TypeEventSystem& getEventSystem() { return events; }

private:
    template <class T>
    void take(T* object, std::vector<T*>& pending);

    WIOCContainer container;
    TypeEventSystem events;
    std::vector<IModel*> pendingModels;
    std::vector<ISystem*> pendingSystems;
    bool initialised = false;
};

class IBelongToArchitecture {
public:
    virtual ~IBelongToArchitecture() = default;
    virtual IArchitecture* GetArchitecture() = 0;
};

class ICanGetModel : public virtual IBelongToArchitecture {
public:
    template <class T>
    T* GetModel() {
        return GetArchitecture()->getContainer().template getInstance<T>();
    }
};

class ICanGetSystem : public virtual IBelongToArchitecture {
public:
    template <class T>
    T* GetSystem() {
        return GetArchitecture()->getContainer().template getInstance<T>();
    }
};

class ICanGetUtility : public virtual IBelongToArchitecture {
public:
    template <class T>
    T* GetUtility() {
        return GetArchitecture()->getContainer().template getInstance<T>();
    }
};

class ICanSendEvent : public virtual IBelongToArchitecture {
public:
    template <class T>
    void SendEvent(T* event, bool autoDelete) {
        GetArchitecture()->getEventSystem().sendEvent(event, autoDelete);
    }
};

class ICanSendCommand : public virtual IBelongToArchitecture {
public:
    // Makes the command, has it done, and deletes it.
    template <class T, class... Args>
    void SendCommand(Args&&... args) {
        T command(std::forward<Args>(args)...);
        command.setArchitecture(GetArchitecture());
        command.Execute();
        command.setArchitecture(nullptr);
    }
};

class ICanRegisterEvent : public virtual IBelongToArchitecture {
public:
    template <class T>
    void EventRegister(std::function<void(T*)> handler) {
        CustomListener* listener = GetArchitecture()->getEventSystem().eventRegister(std::move(handler));
        if (listener) registered[TypeEventSystem::nameOf<T>()].push_back(listener);
    }

    void UnRegisterAllEvent();

private:
    std::map<std::string, std::vector<RefPtr<CustomListener>>> registered;
};

// What models and systems share: they belong to the architecture that they were
// registered with, and reach everything in it.
class ArchitecturePart : public ICanGetSystem,
                         public ICanGetModel,
                         public ICanGetUtility,
                         public ICanSendEvent,
                         public ICanRegisterEvent {
public:
    IArchitecture* GetArchitecture() override { return architecture; }
    void setArchitecture(IArchitecture* owner) { architecture = owner; }

private:
    IArchitecture* architecture = nullptr;
};

class ISystem : public ArchitecturePart {
public:
    void init() { onSystemInit(); }

protected:
    virtual void onSystemInit() {}
};

class IModel : public ArchitecturePart {
public:
    void init() { onModelInit(); }

protected:
    virtual void onModelInit() {}
};

class IUtility {
public:
    virtual ~IUtility() = default;
};

// Something to be done once, with access to everything: see SendCommand.
class WICommand : public ICanGetModel,
                  public ICanGetSystem,
                  public ICanGetUtility,
                  public ICanSendEvent,
                  public ICanSendCommand {
public:
    virtual void Execute() {}
};

class AbstractCommand : public WICommand {
public:
    IArchitecture* GetArchitecture() override { return architecture; }
    void setArchitecture(IArchitecture* owner) { architecture = owner; }
    void Execute() override { OnExecute(); }

protected:
    virtual void OnExecute() {}

private:
    IArchitecture* architecture = nullptr;
};

class IController : public ICanRegisterEvent,
                    public ICanGetModel,
                    public ICanGetSystem,
                    public ICanGetUtility,
                    public ICanSendCommand,
                    public ICanSendEvent {};
