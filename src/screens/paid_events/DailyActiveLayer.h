#pragma once

#include "screens/activity_hub/HubPanel.h"

// The day's tasks and their boxes in a window of their own, which the city opens.
class DailyActiveLayer : public YxLayer, public PanelHost {
public:
    // result: of "getScoreActivity".
    static DailyActiveLayer* create(const Json::Value& result) { return createRef<DailyActiveLayer>(result); }
    const char* className() const override { return "DailyActiveLayer"; }

    using YxLayer::init;
    bool init(const Json::Value& result);
    // The window stays for a moment, until the screen that a task has led to is there.
    void closeHub() override;
};
