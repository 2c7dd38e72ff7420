/*
 * Shows a reduced map with markers in a frame that slides in and out. loadBg prepares it for the
 * current map: it sets the picture, the frame's size and the slide distance, then places the
 * markers; later moves need updateActorSprite. The markers are children of the map picture, so
 * they are placed in full map units and shrink with it. slide clears `idle` while it runs, and
 * onTouchBegan takes no closing tap until it is set again.
 */
#include "battle/hud/BattleMiniMap.h"

#include "core/ChessFile.h"
#include "data/GameIds.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Vec2 kHome{-3, -3};
constexpr float kMapScale = 0.1f, kFrameEdge = 3;
constexpr float kSlideSeconds = 0.2f;

std::string pathOfMap() { return Fmt("img/HM/%d.jpg", history->storyMapId); }

} // namespace

bool BattleMiniMap::init() {
    if (!YxLayer::init()) return false;
    frame = uiAdd(this, Scale9Sprite::create(getRespath("img_ui/war_ui/warmap_box6.png", 0, 1), Rect(3, 3, 12, 12)),
                  kHome, kAtTopRight);
    mapPicture = addCentred(frame, Sprite::create());
    mapPicture->setScale(kMapScale);
    // Whoever begins a battle knows its map, which is then decoded before the title ends.
    if (history->storyMapId > 0) mapPicture->setTexture(ITools::getInstance()->getTextureWithPath(pathOfMap()));
    // The fade runs on the frame alone; both flags are needed for it to reach the map and the
    // markers on it.
    frame->setCascadeOpacityEnabled(true);
    mapPicture->setCascadeOpacityEnabled(true);
    toggleButton = addButton(
        this, "miniMap",
        {.picture = "img_ui/war_ui/MiniMap.png", .press = Press::tint, .anchor = kAtTopRight, .sound = kSilent}, kHome,
        [this] { clickMiniMapMenu(); });
    onClickFadeOut();
    return true;
}

void BattleMiniMap::loadBg() {
    // A map already loaded ends here, so its markers are not refreshed either.
    if (loadedMapId == history->storyMapId) return;
    loadedMapId = history->storyMapId;
    uiSetTexture(mapPicture, ITools::getInstance()->getTextureWithPath(pathOfMap()));
    const Size map = mapPicture->getContentSize();
    // A map of 1200 by 800 gives a frame of 126 by 86. The divisor 10 has to agree with kMapScale.
    frame->setContentSize(Size(map.width / 10 + 2 * kFrameEdge, map.height / 10 + 2 * kFrameEdge));
    mapPicture->setPosition(middleOf(frame));
    slideDistance = frame->getContentSize().width;
    updateActorSprite();
}

void BattleMiniMap::updateActorSprite() {
    addActorSprite(history->ownBattleActors, history->ownBattleCount, kOwnCamp);
    addActorSprite(history->friendBattleActors, history->friendBattleCount, kFriendCamp);
    addActorSprite(history->enemyBattleActors, history->enemyBattleCount, kEnemyCamp);
}

void BattleMiniMap::addActorSprite(HistoryActor* const* army, int count, int camp) {
    // The old markers are set aside and those of generals still shown are taken back, so only
    // newcomers need a new sprite.
    std::map<int, Sprite*> former = std::exchange(markers[camp], {});
    for (int i = 0; i < count; ++i) {
        const HistoryActor* general = army[i];
        if (!general || general->hidden) continue;
        Sprite*& marker = markers[camp][general->actorId];
        if (auto kept = former.extract(general->actorId)) marker = kept.mapped();
        if (!marker) marker = addPicture(mapPicture, Fmt("img_ui/war_ui/map_bz%d.png", camp + 1), {}, kAtTopLeft);
        // Map rows count downwards, the picture's y upwards: on a map 800 high, 240 becomes 560.
        marker->setPosition(static_cast<float>(general->xx()),
                            mapPicture->getContentSize().height - static_cast<float>(general->real_yy()));
    }
    // What is left belongs to generals now hidden or no longer in the army.
    for (const auto& [actorId, marker] : former) marker->removeFromParent();
}

void BattleMiniMap::clickMiniMapMenu(Ref*) {
    PlayEffect(kClickSound);
    if (history->fogOfWar) return;
    toggleButton->setVisible(false);
    slide(true);
}

void BattleMiniMap::onClickFadeOut() { slide(false); }

void BattleMiniMap::slide(bool in) {
    const Vec2 outside = kHome + Vec2(slideDistance, 0);
    idle = false;
    // This also drops the callback of an unfinished slide, which would otherwise set the button
    // and `idle` for the wrong direction.
    frame->stopAllActions();
    frame->setPosition(in ? outside : kHome);
    frame->runAction(Sequence::create(
        Spawn::create(MoveTo::create(kSlideSeconds, in ? kHome : outside), FadeTo::create(kSlideSeconds, in ? 255 : 0)),
        CallFunc::create([this, in] {
            toggleButton->setVisible(!in);
            idle = true;
        })));
}

bool BattleMiniMap::onTouchBegan(Touch* touch, Event*) {
    touchInside = idle && isVisibleInTree() && !toggleButton->isVisible() && isTouched(frame, touch);
    return touchInside || history->autoBattle;
}

void BattleMiniMap::onTouchEnded(Touch*, Event*) {
    if (touchInside) onClickFadeOut();
}
