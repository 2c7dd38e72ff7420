// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The list of the player's generals.
class ActorListLayer : public PlaceholderPanel {
public:
    static ActorListLayer* create(int, bool, int) { return createRef<ActorListLayer>(); }
    const char* className() const override { return "ActorListLayer"; }
    void setEventDelegate(EventDelegate*) {}
    void setCurTeamListHeroId(int, int) {} // the general chosen at first, and the slot from 1 that he is for
};
