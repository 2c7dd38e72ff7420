/*
 * Adds a time label and a rewards button to the ranking that FloorRankLayer builds. The base init
 * has to succeed first, because both are placed on its panel. Each tap on the button reads the
 * player's rank afresh and passes it on with the event's reward table.
 */
#include "screens/event_wars/ActivitiesRankLayer.h"

#include "core/SpriteGray.h"
#include "screens/event_wars/ActivitiesWarRankRewardLayer.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

bool ActivitiesRankLayer::init(const Json::Value& result, const EventWarRecord& event) {
    if (!FloorRankLayer::init(result, true)) return false;
    addClaimTime(*event);
    addRewardButton(event);
    return true;
}

// Since the floors have closed.
void ActivitiesRankLayer::addClaimTime(const ActivitiesWarBaseData& event) const {
    // Negative while the floors are open: with 90000 seconds left it is -3600 and no label
    // appears, with 80000 left the label tells 6400.
    const int64_t sinceClosing = ActivitiesWarBaseData::kClaimSeconds - event.secondsLeft();
    if (sinceClosing > 0)
        addLabel(panel, titledDaysText("paihangbanglingqushijian", static_cast<int>(sinceClosing)),
                 {.size = 16, .color = {227, 213, 165}, .outline = Color4B(26, 19, 5, 255), .anchor = kAtLeft},
                 {190, panel->getContentSize().height - 24});
}

void ActivitiesRankLayer::addRewardButton(const EventWarRecord& event) {
    // The callback holds its own share of the event, so the record lasts as long as the button.
    PictureButton* rewards =
        addButton(panel, "rankRewards", {.picture = "img_ui/recharge/small_icon6.png"},
                  {panel->getContentSize().width - 100, panel->getContentSize().height - 24}, [this, event] {
                      openScreen(ActivitiesWarRankRewardLayer::create(getOwnRank(), event->rankRewardJson));
                  });
    if (event->rank > 0) addSpriteGray(rewards->getFace()); // he has been paid
}
