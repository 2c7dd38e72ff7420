#pragma once

#include "core/YxLayer.h"
#include "screens/event_wars/ActivitiesWarBaseData.h"

// Tells of the current stage of the event war against other players' teams, and leads to its fight or, for gold, to
// another opponent.
class ActivityPvpInfoLayer : public YxLayer {
public:
    // Null for a stage that the tables lack.
    static ActivityPvpInfoLayer* create(const EventWarRecord& event, int warId) {
        return createRef<ActivityPvpInfoLayer>(event, warId);
    }
    const char* className() const override { return "ActivityPvpInfoLayer"; }
    using YxLayer::init;
    bool init(const EventWarRecord& event, int warId);

private:
    void addMapPicture(Sprite* side, int number) const;
    void addButtons(Sprite* panel, const EventWarRecord& event, const NetWarInfo& war);

    Sprite* effectBox = nullptr;
};
