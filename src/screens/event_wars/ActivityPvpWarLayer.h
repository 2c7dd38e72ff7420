// Placeholder
#pragma once

#include "screens/event_wars/ActivitiesWarBaseData.h"
#include "ui/kit/PlaceholderPanel.h"

// The event war against the teams of other players.
class ActivityPvpWarLayer : public PlaceholderPanel {
public:
    static ActivityPvpWarLayer* create(EventWarRecord) { return createRef<ActivityPvpWarLayer>(); }
    const char* className() const override { return "ActivityPvpWarLayer"; }
};
