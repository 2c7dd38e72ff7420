#pragma once

#include "core/YxLayer.h"

// Tells about an open war of the guild: what it is, whom it takes, and what each of its bosses has
// left. Its button starts a fight, which the boss war's screen hears of.
class GuildFBInfoLayer : public YxLayer {
public:
    // index: of the war's card. hp: what the bosses have left, by their place.
    static GuildFBInfoLayer* create(int index, int warId, EventDelegate* delegate, std::map<int, int> hp) {
        return createRef<GuildFBInfoLayer>(index, warId, delegate, std::move(hp));
    }
    const char* className() const override { return "GuildFBInfoLayer"; }
    using YxLayer::init;
    bool init(int index, int warId, EventDelegate* opener, const std::map<int, int>& hp);

private:
    void addBoss(Node* frame, int place, const Vec2& corner, int heroId, double share);
    void clickConfirmMenu();

    int cardIndex = 0;
    Weak<EventDelegate> delegate;
};
