#pragma once

#include "core/YxLayer.h"
#include "screens/event_wars/ActivitiesWarBaseData.h"

// The event war of ranked floors: the floor that the player fights next, with its boss, the effects in force and
// what it pays. The list of event wars opens it, anew after each battle.
class ActivtiesWarRank : public YxLayer {
public:
    // Null when the floor has no army.
    static ActivtiesWarRank* create(const EventWarRecord& event) { return createRef<ActivtiesWarRank>(event); }
    const char* className() const override { return "ActivtiesWarRank"; }
    using YxLayer::init;
    bool init(const EventWarRecord& event);

private:
    void addHeader(Sprite* frame, const NetWarInfo& floor);
    void addBoss(Sprite* frame, int warId, const Json::Value& army) const;
    void addDetails(Sprite* frame, int warId);
    void addButtons(Sprite* frame);
    void explain();
    void clickBattleMenu();
    void askReset();
    void showRanking();

    // 0 from a day before the event's end.
    int secondsOpen() const;
    // The key of the text that tells why there is no floor to fight; null when there is one. Without one there is
    // nothing to pay for.
    const char* whyNoFight() const;

    EventWarRecord warData;
    Sprite* effectBox = nullptr;
};
