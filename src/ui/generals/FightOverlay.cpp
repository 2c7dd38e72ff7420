#include "ui/generals/FightOverlay.h"

#include "ui/kit/Kit.h"
#include "ui/kit/LoopingFigure.h"

namespace {

constexpr int kFighterId = 432;
constexpr int kLastStrikeFrame = 10;
constexpr float kStrikeFrameSeconds = 0.1f, kFighterSide = 112;

Sprite* strikingFighter() {
    const auto general = history->actorMap.find(kFighterId);
    if (general == history->actorMap.end()) return Sprite::create();
    Sprite* fighter =
        loopingFigure(general->second->getActorSImgPath("atk", -1, true), 0, kLastStrikeFrame, kStrikeFrameSeconds);
    if (const float width = fighter->getContentSize().width; width > 0) fighter->setScale(kFighterSide / width);
    return fighter;
}

} // namespace

void FightOverlay::showFighting() {
    addChild(LayerColor::create(kGuideVeil));
    waiting = Node::create();
    addChild(waiting);
    const Vec2 centre = uiScreenCentre();
    uiAdd(waiting, fighting.play(), centre);
    uiAdd(waiting, strikingFighter(), centre - Vec2(100, 0), kAtRight);
}

void FightOverlay::showOutcome(bool isWon, std::function<void()> onShown) {
    if (!waiting) return;
    std::exchange(waiting, nullptr)->removeFromParent();
    Armature* shown = outcome.play(isWon ? "chenggong" : "shibai");
    shown->getAnimation()->setMovementEventCallFunc(
        [this, onShown = std::move(onShown)](Armature*, MovementEventType type, const std::string&) {
            if (type != MovementEventType::COMPLETE) return;
            const RefPtr<Node> alive(this);
            onShown();
            removeFromParent();
        });
    uiAdd(this, shown, {uiScreenCentre().x, uiScreenCentre().y * 3 / 2});
}

void FightOverlay::listenTo(const char* event, std::function<void(EventCustom*)> hear) {
    Director::getInstance()->getEventDispatcher()->addListener(CustomListener::create(event, std::move(hear)), this);
}
