#pragma once

#include "core/YxLayer.h"
#include "screens/dispatch/DispatchChoice.h"

class DisPatchWaitTableView;

// Where the player chooses who goes on a task, and sends them.
class DispatchActorLayer : public YxLayer {
public:
    // The opener's updateRTDate hears who has left: hero ids, each to 1.
    static DispatchActorLayer* create(int indexId, int taskId, EventDelegate* opener) {
        return createRef<DispatchActorLayer>(indexId, taskId, opener);
    }
    const char* className() const override { return "DispatchActorLayer"; }
    using YxLayer::init;
    bool init(int indexId, int id, EventDelegate* opener);

    // The general at that place of the grid was tapped.
    void updateShow(int place, int chosen) override;
    using YxLayer::updateShow;

private:
    void dispatchFunction();
    void tellOpener(const std::map<int, int>& heroes, const Json::Value& result);

    Weak<EventDelegate> delegate;
    int taskIndexId = 0;
    int taskId = 0;
    std::optional<DispatchChoice> choice;
    DisPatchWaitTableView* waitTable = nullptr;
};
