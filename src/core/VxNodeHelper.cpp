#include "core/VxNodeHelper.h"

#include "core/ChessSound.h"
#include "core/SpriteGray.h"
#include "data/GameIds.h"

namespace {

constexpr float kPressedScale = 0.95f;
constexpr float kScaleSeconds = 0.05f;
constexpr float kTintSeconds = 0.2f;
constexpr Color3B kPressedTint{166, 166, 166};

// Absolute scales: a button laid out at another one stands at 1 after its first press.
void showPress(Node* button, ButtonClickEffect effect, bool pressed) {
    if (effect == ButtonClickEffect::SCALE)
        button->runAction(ScaleTo::create(kScaleSeconds, pressed ? kPressedScale : 1));
    if (effect == ButtonClickEffect::GREY)
        button->runAction(TintTo::create(kTintSeconds, pressed ? kPressedTint : Color3B::WHITE));
}

} // namespace

Node* findChildNode(const std::string& name, Node* root) {
    if (!root || root->getName() == name) return root;
    for (Node* child : root->getChildren())
        if (Node* found = findChildNode(name, child)) return found;
    return nullptr;
}

void VxNodeHelper::initCsbNodeAndAction(const std::string& layoutFile) {
    csbRoot = LayoutLoader::createNode(layoutFile);
    csbTimeline = Timeline::create(layoutFile);
    if (!csbRoot) return;
    placeLayout(csbRoot);
    helpedNode()->addChild(csbRoot);
    if (!csbTimeline) return;
    csbRoot->runAction(csbTimeline);
    csbTimeline->gotoFrameAndPlay(0, true);
}

void VxNodeHelper::placeLayout(Node* root) {
    root->setAnchorPoint(0, 0);
    root->setNormalizedPosition({0.5f, 0.5f});
}

void VxNodeHelper::addBtnEvent(Widget* widget, ButtonClickEffect effect, std::function<void()> callback) {
    if (!widget) return;
    widget->setTouchEnabled(true);
    // The button's own way to show a press would mix with this one.
    if (auto* button = dynamic_cast<Button*>(widget)) button->setZoomScale(0);
    if (effect == ButtonClickEffect::SCALE || effect == ButtonClickEffect::GREY) {
        widget->addTouchEventListener([effect](Ref* sender, TouchEventType type) {
            if (type != TouchEventType::MOVED)
                showPress(static_cast<Widget*>(sender), effect, type == TouchEventType::BEGAN);
        });
    }
    widget->addClickEventListener([callback = std::move(callback)](Ref*) {
        playSound(kClickSound);
        if (callback) callback();
    });
}

void VxNodeHelper::setBtnTouchStatus(Widget* widget, bool enabled) {
    if (!widget) return;
    widget->setTouchEnabled(enabled);
    if (enabled)
        removeSpriteGray(widget);
    else
        addSpriteGrayAndChild(widget, -1);
}
