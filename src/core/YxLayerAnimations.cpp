/*
 * Plays the opening and closing animations of a layer on a node that the caller names. The opening
 * ones make the node invisible first and then bring it in. The fading and scaling closers share
 * runCloseAction, which counts them in closeActionCount, so that a layer told to remove itself
 * waits for the others. The move-out stands outside that count.
 */
#include "core/YxLayer.h"

#include "ui/kit/TouchVeil.h"

namespace {

constexpr float kFadeInSeconds = 0.2f;
constexpr float kFadeOutSeconds = 0.1f;
constexpr float kScaleSeconds = 0.2f;
constexpr float kMoveSeconds = 0.5f;
constexpr float kEaseRate = 2;

Vec2 offsetOf(Direction direction, float distance) {
    switch (direction) {
    case Direction::UP: return {0, distance};
    case Direction::DOWN: return {0, -distance};
    case Direction::LEFT: return {-distance, 0};
    case Direction::RIGHT: return {distance, 0};
    }
    return {};
}

// EaseOut at rate 2 follows the square root of time: after 0.05 of the 0.2 seconds the scale is
// already halfway.
Action* scaleTo(float scale) { return EaseOut::create(ScaleTo::create(kScaleSeconds, scale), kEaseRate); }

} // namespace

void YxLayer::runFadeInAction(Node* node, std::function<void()> callback) {
    if (!node) return;
    enableNodeAndChildrenOpacity(node);
    // FadeIn climbs from the present opacity, so without this a visible node would show no fade.
    node->setOpacity(0);
    std::vector<Action*> steps{FadeIn::create(kFadeInSeconds)};
    if (callback) steps.push_back(CallFunc::create(std::move(callback)));
    node->runAction(Sequence::create(steps));
}

void YxLayer::runFadeOutAction(Node* node, bool removeSelf, std::function<void()> callback) {
    runCloseAction(node, FadeOut::create(kFadeOutSeconds), removeSelf, std::move(callback));
}

void YxLayer::runFadeScaleInAction(Node* node) {
    if (!node) return;
    enableNodeAndChildrenOpacity(node);
    // The form with two arguments matters for a YxMenuSprite: its setScale with one argument
    // stores the pressed size and leaves the node as large as it was.
    node->setScale(0, 0);
    node->setOpacity(0);
    node->runAction(Spawn::create(scaleTo(1), FadeIn::create(kScaleSeconds)));
}

void YxLayer::runFadeScaleOutAction(Node* node, bool removeSelf, std::function<void()> callback) {
    runCloseAction(node, Spawn::create(scaleTo(0), FadeOut::create(kScaleSeconds)), removeSelf, std::move(callback));
}

// The node need not be in this layer, which may be gone when the animation ends.
void YxLayer::runCloseAction(Node* node, Action* action, bool removeSelf, std::function<void()> callback) {
    if (!node) return;
    enableNodeAndChildrenOpacity(node);
    if (removeSelf) TouchVeil::cover(this);
    // Counted with or without removeSelf, so a closing animation that does not remove the layer
    // still holds back one that does.
    ++closeActionCount;
    const auto finish = [self = Weak<YxLayer>(this), removeSelf, callback = std::move(callback)] {
        // The strong reference keeps the layer alive through the callback, which may take it off
        // its parent. If the layer is already gone, the callback is dropped as well.
        const RefPtr<YxLayer> layer(self.get());
        if (!layer) return;
        // Lowered before the callback runs. A callback that starts another closing animation
        // raises the count to 1 again, and the check below then leaves the layer in place.
        --layer->closeActionCount;
        if (callback) callback();
        if (removeSelf) layer->actionCheckRemoveSelf();
    };
    node->runAction(Sequence::create(action, CallFunc::create(finish)));
}

// With two animations running, the first to end finds a count of 1 and does nothing; the second
// finds 0 and removes the layer. Called when none is running, it removes the layer at once.
void YxLayer::actionCheckRemoveSelf() {
    if (closeActionCount < 1) removeFromParent();
}

void YxLayer::runMoveInAction(Node* node, const Vec2& position, float distance, Direction direction) {
    if (!node) return;
    enableNodeAndChildrenOpacity(node);
    const Vec2 offset = offsetOf(direction, distance);
    // Moving UP by 100 to (320, 480) starts at (320, 380), and MoveBy then adds the same offset
    // back.
    node->setPosition(position - offset);
    node->setOpacity(0);
    node->runAction(Spawn::create(MoveBy::create(kMoveSeconds, offset), FadeIn::create(kMoveSeconds)));
}

// The counted closers do not wait for this one either: a fade-out with removeSelf takes the layer
// away after 0.1 seconds, while this motion needs 0.5.
void YxLayer::runMoveOutAction(Node* node, bool removeSelf, std::function<void()> callback, float distance,
                               Direction direction) {
    if (!node) return;
    enableNodeAndChildrenOpacity(node);
    if (removeSelf) TouchVeil::cover(this);
    const auto finish = [self = Weak<YxLayer>(this), removeSelf, callback = std::move(callback)] {
        const RefPtr<YxLayer> layer(self.get());
        if (!layer) return;
        if (callback) callback();
        if (removeSelf) layer->removeFromParent();
    };
    Action* motion =
        Spawn::create(MoveBy::create(kMoveSeconds, offsetOf(direction, distance)), FadeOut::create(kMoveSeconds));
    node->runAction(Sequence::create(motion, CallFunc::create(finish)));
}
