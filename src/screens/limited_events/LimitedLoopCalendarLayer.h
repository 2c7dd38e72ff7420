#pragma once

#include "core/YxNode.h"
#include "model/AcData.h"

// The list in the month event's hub that tells when each activity runs.
class LimitedLoopCalendarLayer : public YxNode {
public:
    static LimitedLoopCalendarLayer* create() { return createRef<LimitedLoopCalendarLayer>(); }
    const char* className() const override { return "LimitedLoopCalendarLayer"; }
    bool init() override;

private:
    void loadDataToShow();
    void addActivity(const AcData& activity);

    ListView* list = nullptr;
    Widget* rowModel = nullptr;
};
