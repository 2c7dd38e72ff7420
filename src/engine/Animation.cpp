// Picture frames, and the action that shows them.
#include <algorithm>

#include "engine/Action.h"
#include "engine/Director.h"
#include "engine/Sprite.h"

namespace engine {

// Null entries in the list are dropped by addSpriteFrame, so the animation may hold fewer frames
// than were passed.
Animation* Animation::create(const std::vector<SpriteFrame*>& frames, float delayPerUnit, unsigned loops) {
    Animation* animation = create();
    for (SpriteFrame* frame : frames) animation->addSpriteFrame(frame);
    animation->delayPerUnit = delayPerUnit;
    animation->loops = loops;
    return animation;
}

Animation* Animation::create() {
    auto* animation = new Animation();
    animation->autorelease();
    return animation;
}

Animation::~Animation() = default;

void Animation::addSpriteFrame(SpriteFrame* frame) {
    if (frame) frames.push_back(frame);
}

void Animation::addSpriteFrameWithFile(const std::string& path) {
    Texture2D* texture = Director::getInstance()->getTextureCache()->addImage(path);
    addSpriteFrame(SpriteFrame::createWithTexture(texture, Rect({}, texture->getContentSize())));
}

// The duration is fixed here: 4 frames at 0.1 s with 2 loops make 0.8 s. Frames added to the
// animation later do not lengthen an action already made.
Animate* Animate::create(Animation* animation) {
    auto* action = new Animate();
    action->autorelease();
    action->animation = animation;
    const float rounds = static_cast<float>(animation->getFrames().size() * animation->getLoops());
    action->duration = animation->getDelayPerUnit() * rounds;
    return action;
}

Animate::~Animate() = default;

Action* Animate::clone() const { return create(animation); }

void Animate::start(Node* node) {
    ActionInterval::start(node);
    // No step equals -1, so the first apply sets a frame even when it falls on step 0.
    shown = -1;
    original = animation->isRestoreOriginalFrame() ? static_cast<Sprite*>(node)->getSpriteFrame() : nullptr;
}

void Animate::apply(float part) {
    const int count = static_cast<int>(animation->getFrames().size());
    const int steps = count * static_cast<int>(animation->getLoops());
    if (steps == 0) return;
    // With 4 frames and 2 loops, part 0.625 gives step 5, which is frame 1. The small addend keeps
    // rounding from landing one step short. Part 1 gives 8 and is held to 7, so the action ends on
    // frame 3 instead of wrapping to frame 0.
    const int step = std::min(static_cast<int>(part * static_cast<float>(steps) + 1e-4f), steps - 1) % count;
    if (step == shown) return;
    shown = step;
    static_cast<Sprite*>(getTarget())->setSpriteFrame(animation->getFrames()[static_cast<size_t>(step)]);
}

void Animate::stop() {
    if (original && getTarget()) static_cast<Sprite*>(getTarget())->setSpriteFrame(original);
    original = nullptr;
    ActionInterval::stop();
}

} // namespace engine
