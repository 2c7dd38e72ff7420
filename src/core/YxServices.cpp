/*
 * Gives screens and panels their registration, their fades and their list effects. On entering the
 * scene the node is registered before the tutorial hears of it, and on leaving the order is
 * reversed. The fades rely on cascading opacity, which has to be switched on down the tree before
 * a parent's opacity reaches its children. The list effects work from the position of the inner
 * container, which changes as the list scrolls.
 */
#include "core/YxServices.h"

#include "core/LayerManager.h"

namespace {

constexpr float kOpaque = 255;

LayerManager* layerManager() {
    return VxGameArchitecture::MakeSureArchitecture()->getContainer().getInstance<LayerManager>();
}

// Pictures at opacity 0 hold visible children: they do not pass it on.
void fadeAsOne(Node* node) {
    node->setCascadeOpacityEnabled(true);
    for (Node* child : node->getChildren())
        if (child->getOpacity() > 0) fadeAsOne(child);
}

// Measures how far each item sticks out of the view at either end. With rate 5, margin 10 and a
// view 400 high, an item whose top is at 430 is 20 points beyond the margin and gets 255 - 5 * 20
// = 155. One whose bottom is at -30 gets the same.
void fadeByOverhang(ListView* list, float rate, float margin) {
    const bool row = list->getDirection() == ScrollWidget::Direction::HORIZONTAL;
    // Item boundaries are relative to the inner container; adding its position makes them relative
    // to the view.
    const Vec2 shift = list->getInnerContainerPosition();
    const Size view = list->getContentSize();
    for (Widget* item : list->getItems()) {
        const float low = row ? item->getLeftBoundary() + shift.x : item->getBottomBoundary() + shift.y;
        const float high = row ? item->getRightBoundary() + shift.x : item->getTopBoundary() + shift.y;
        const float beyond = high - (row ? view.width : view.height) - margin;
        float opacity = kOpaque;
        // An item that sticks out at both ends is faded by its lower or left end alone.
        if (low < -margin)
            opacity += rate * (low + margin);
        else if (beyond > 0)
            opacity -= rate * beyond;
        // The item's own cascade flag marks it as prepared, so its tree is walked once, when it
        // first has to fade, and not at every scroll event.
        if (opacity < kOpaque && !item->isCascadeOpacityEnabled()) fadeAsOne(item);
        // Clamped before the cast, because converting a negative float to uint8_t is undefined.
        item->setOpacity(static_cast<uint8_t>(std::clamp(opacity, 0.f, kOpaque)));
    }
}

} // namespace

void YxServices::registerToManager() { layerManager()->registerLayer(this); }

void YxServices::logoutFromManager() { layerManager()->logoutLayer(this); }

// The tutorial finds the screen's widgets through the manager, so that comes first and
// goes last.
void YxServices::enteredScene() {
    registerToManager();
    doGuide("onEnter");
}

void YxServices::leftScene() {
    doGuide("onExit");
    logoutFromManager();
}

// Unlike fadeAsOne, this also goes into children at opacity 0, so whatever they hold becomes
// invisible with them.
void YxServices::enableNodeAndChildrenOpacity(Node* node) {
    if (!node) return;
    node->setCascadeOpacityEnabled(true);
    for (Node* child : node->getChildren()) enableNodeAndChildrenOpacity(child);
}

void YxServices::runFadeChangeAction(Node* node, std::function<void()> callback, float seconds) {
    if (!node) return;
    enableNodeAndChildrenOpacity(node);
    // The fade-out still takes its time on the invisible node. With 0.3 seconds the callback comes
    // at 0.3 and the node is fully back at 0.6.
    if (callback) node->setOpacity(0);
    std::vector<Action*> steps{FadeOut::create(seconds)};
    if (callback) steps.push_back(CallFunc::create(std::move(callback)));
    steps.push_back(FadeIn::create(seconds));
    node->runAction(Sequence::create(steps));
}

void YxServices::listViewScrollEvent(ListView* list, Direction direction, float seconds) {
    if (!list) return;
    const bool upright = direction == Direction::UP || direction == Direction::DOWN;
    const bool onwards = direction == Direction::DOWN || direction == Direction::RIGHT;
    const Size inner = list->getInnerContainerSize(), view = list->getContentSize();
    const Vec2 position = list->getInnerContainerPosition();
    const float page = upright ? view.height : view.width;
    const float range = (upright ? inner.height : inner.width) - page;
    // Everything fits, so there is nothing to scroll, and the division below would have no valid
    // range.
    if (range <= 0) return;
    // The inner container's y runs from -range at the top to 0 at the bottom, its x from 0 at the
    // left to -range. With 1000 points in a view of 400 the range is 600. At the top, DOWN gives
    // 400 * 100 / 600, about 67 percent; a second one gives 133, clamped to 100.
    const float passed = upright ? range + position.y : -position.x;
    const float percent = std::clamp((passed + (onwards ? page : -page)) * 100 / range, 0.f, 100.f);
    if (upright)
        list->scrollToPercentVertical(percent, seconds, true);
    else
        list->scrollToPercentHorizontal(percent, seconds, true);
}

void YxServices::setListViewChildrenFadeOpacity(ListView* list, float rate, float margin) {
    if (!list) return;
    const auto direction = list->getDirection();
    if (direction == ScrollWidget::Direction::HORIZONTAL || direction == ScrollWidget::Direction::VERTICAL)
        fadeByOverhang(list, rate, margin);
}

void YxServices::addListViewFadeBound(ListView* list, float rate, float margin) {
    if (!list) return;
    // Sets the opacities for the present position, before any scroll event has come.
    setListViewChildrenFadeOpacity(list, rate, margin);
    // The list may outlive the screen, so the listener knows only the list.
    list->addEventListener([rate, margin](Ref* sender, ScrollWidget::EventType) {
        fadeByOverhang(static_cast<ListView*>(sender), rate, margin);
    });
}
