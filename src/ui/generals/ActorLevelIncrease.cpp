/*
 * Fills the tip with the general's name from the design table and his current level from the saved
 * game, then leaves the closing to closeSoon().
 */
#include "ui/generals/ActorLevelIncrease.h"

#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kLevelColor{239, 179, 79, 255};
constexpr Color4B kLevelOutline{42, 27, 3, 255};

} // namespace

bool ActorLevelIncrease::init(int general) {
    if (!YxLayer::init()) return false;
    actorId = general;
    initControl();
    return true;
}

void ActorLevelIncrease::initControl() {
    addPanel("img_ui/war_ui/war_hero_bg11.png");
    // The id counts from 1, the design table and the actor map from 0. Without a design entry the
    // title is left without a name.
    ActorAttr* design = vxData->m_mDicHero[actorId - 1];
    addTitle(std::string(design ? design->getActorName() : "") + LL("dengjitisheng"), 25);
    addPicture(bgSprite, "img_ui/war_ui/war_decorate1.png", place(0, 35));
    const auto general = history->actorMap.find(actorId - 1);
    // A general who is missing from the map gets no level line; the rest of the tip still appears.
    if (general != history->actorMap.end() && general->second) {
        Label* level = addText(Fmt("%s%d", LL("dengji"), general->second->GetActorLv()), 14, place(0, 30));
        level->setTextColor(kLevelColor);
        level->enableOutline(kLevelOutline, 1);
    }
    closeSoon();
}
