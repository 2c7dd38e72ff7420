/*
 * Lays out one stage on a single panel: map and description at the side, effects and rewards in
 * the middle, and two buttons. A stage that the tables lack ends init before anything is built.
 * The effect box is kept as a member because a reset of the opponent draws the effects in it
 * again.
 */
#include "screens/event_wars/ActivityPvpInfoLayer.h"

#include "screens/defence_wars/FightInfo.h"
#include "screens/event_wars/EventFight.h"
#include "screens/roster/RosterMode.h"

namespace {

constexpr int kUsualResetPrice = 1000;

} // namespace

bool ActivityPvpInfoLayer::init(const EventWarRecord& event, int warId) {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war || !YxLayer::init()) return false;
    Sprite* panel = addFightPanel(this, war->name);
    Sprite* side = addFightSide(panel, war->name);
    addMapPicture(side, war->map);
    addFightDescription(side, war->describe);
    const FightDetails details =
        addFightDetails(panel, {239, panel->getContentSize().height - 57}, LL("zctx"), LL("stjl"));
    effectBox = details.effectBox;
    showFightEffects(effectBox, effectsOfEventWar(), true);
    // An event without goods for this stage adds nothing to the lower box.
    if (const auto goods = event->warGoods.find(warId); goods != event->warGoods.end())
        showFightRewards(details.lowerBox, goods->second);
    addButtons(panel, event, *war);
    return true;
}

void ActivityPvpInfoLayer::addMapPicture(Sprite* side, int number) const {
    constexpr Size kShown{210, 119};
    constexpr float kRim = 120; // of the map, which is left out
    const Vec2 place(middleOf(side).x, side->getContentSize().height - 44 - kShown.height / 2);
    Sprite* map = addPicture(side, Fmt("img/HM/%d.jpg", number), place);
    const Size whole = map->getContentSize();
    // Cuts the rim off on all four sides, after which the content size is that of the cut. The
    // scales below must therefore come later: a map of 600 by 400 is cut to 360 by 160 and then
    // scaled by 210/360 and 119/160.
    map->setTextureRect({kRim, kRim, whole.width - 2 * kRim, whole.height - 2 * kRim});
    map->setScaleX(kShown.width / map->getContentSize().width);
    map->setScaleY(kShown.height / map->getContentSize().height);
    map->setOpacity(153);
    Sprite* frame = addPicture(side, "img_ui/pvp/map_frame.png", place);
    frame->setScaleX(kShown.width / frame->getContentSize().width);
    frame->setScaleY(kShown.height / frame->getContentSize().height);
}

void ActivityPvpInfoLayer::addButtons(Sprite* panel, const EventWarRecord& event, const NetWarInfo& war) {
    Sprite* box = addFightButtons(panel);
    const auto look = [](const char* picture, const char* caption) {
        return ButtonLook{
            .picture = picture, .caption = LL(caption), .text = {.size = 20, .spacing = 10}, .captionShift = {5, 0}};
    };
    // The price is settled when the button is made: the stage's own if it is above 0, otherwise
    // 1000.
    addButton(box, "revewMenu", look(kBronzeButton, "chongzhi"), middleOf(box) - Vec2(80, 0),
              [this, event, price = war.reset > 0 ? war.reset : kUsualResetPrice] {
                  askEnemyReset(this, event, "sfxzxhcz", price,
                                [this] { showFightEffects(effectBox, effectsOfEventWar(), true); });
              });
    addButton(box, "fightMenu", look(kBrownButton, "fight"), middleOf(box) + Vec2(80, 0), [event, warId = war.warid] {
        // Stored first, so that the fight that follows belongs to this event.
        history->setActivityWarId(event->aid);
        chooseFighters(warId, kEventPvpBattle, kStageRoster);
    });
}
