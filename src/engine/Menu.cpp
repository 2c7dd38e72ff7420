/*
 * Turns touches into presses and taps of the menu's items, and lays the items out in a row or
 * column around the menu's origin. onTouchBegan stores the item that was hit in begun, follow
 * switches its pressed look as the touch slides off and back on, and letGo clears both fields. The
 * item is activated only if the touch ends while it is pressed.
 */
#include "engine/Menu.h"

#include "engine/Director.h"
#include "engine/EventDispatcher.h"

namespace engine {

namespace {

// The absolute value keeps a mirrored item, with a negative scale, from counting as negative
// width.
float shownWidth(const Node* item) { return item->getContentSize().width * std::abs(item->getScaleX()); }
float shownHeight(const Node* item) { return item->getContentSize().height * std::abs(item->getScaleY()); }

} // namespace

Menu* Menu::create() { return createWithArray({}); }

Menu* Menu::createWithItem(MenuItem* item) { return createWithArray({item}); }

Menu* Menu::createWithArray(const std::vector<MenuItem*>& items) {
    Menu* menu = createRef<Menu>();
    for (MenuItem* item : items) {
        if (item) menu->addChild(item);
    }
    return menu;
}

Menu::Menu() : listener(TouchListenerOneByOne::create()) {
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    listener->onTouchMoved = [this](Touch* touch, Event* event) { onTouchMoved(touch, event); };
    listener->onTouchEnded = [this](Touch* touch, Event* event) { onTouchEnded(touch, event); };
    listener->onTouchCancelled = [this](Touch* touch, Event* event) { onTouchCancelled(touch, event); };
    Director::getInstance()->getEventDispatcher()->addListener(listener, this);
}

Menu::~Menu() = default;

bool Menu::init() { return Layer::init(); }

void Menu::setSwallowTouches(bool on) { listener->setSwallowTouches(on); }

// --- touches ------------------------------------------------------------------

bool Menu::canTake(const MenuItem* item, const Touch* touch) const {
    // Null arrives here for children that are not menu items, as itemForTouch passes on the result
    // of its cast.
    if (!item || !item->isEnabled() || !item->isVisible()) return false;
    return Rect({}, item->getContentSize()).containsPoint(item->convertTouchToNodeSpace(touch));
}

MenuItem* Menu::itemForTouch(const Touch* touch) const {
    const std::vector<Node*>& items = getChildren();
    // Children are in drawing order, so going backwards finds the topmost item first.
    for (auto place = items.rbegin(); place != items.rend(); ++place) {
        auto* item = dynamic_cast<MenuItem*>(*place);
        if (canTake(item, touch)) return item;
    }
    return nullptr;
}

bool Menu::onTouchBegan(Touch* touch, Event*) {
    if (!enabled || !isVisibleInTree()) return false;
    begun = itemForTouch(touch);
    if (!begun) return false;
    follow(touch);
    return true;
}

void Menu::follow(const Touch* touch) {
    const RefPtr<MenuItem> item = begun;
    if (!item) return;
    // Checked anew on every move, because the item may have been taken out, hidden or disabled
    // since the touch began.
    const bool inside = enabled && item->getParent() == this && isVisibleInTree() && canTake(item, touch);
    // Only a change of state reaches the item, so selected and unselected are not repeated while
    // the touch moves within it.
    if (inside == pressed) return;
    pressed = inside;
    if (inside) item->selected();
    // One that was disabled meanwhile shows so already.
    else if (item->isEnabled())
        item->unselected();
}

void Menu::letGo() {
    // Both fields are cleared before unselected is called, so a nested letGo finds nothing left to
    // do.
    const RefPtr<MenuItem> item = std::exchange(begun, nullptr);
    if (std::exchange(pressed, false) && item && item->isEnabled()) item->unselected();
}

void Menu::onTouchMoved(Touch* touch, Event*) { follow(touch); }

void Menu::onTouchEnded(Touch* touch, Event*) {
    // The place of release counts, even if no move was reported there.
    follow(touch);
    const RefPtr<MenuItem> item = begun;
    const bool tapped = pressed;
    // The look is restored before the callback runs. The local reference keeps the item alive, as
    // letGo gives up the one in begun.
    letGo();
    if (tapped) item->activate();
}

void Menu::onTouchCancelled(Touch*, Event*) { letGo(); }

void Menu::onExit() {
    letGo();
    Layer::onExit();
}

// --- rows and columns ---------------------------------------------------------

void Menu::alignItemsHorizontallyWithPadding(float padding) {
    // Starting at minus one padding cancels the one added after the last item. Two items 40 wide
    // with padding 10 give 90, so they are centred at -25 and 25.
    float width = -padding;
    for (const Node* item : getChildren()) width += shownWidth(item) + padding;
    float x = -width / 2;
    for (Node* item : getChildren()) {
        item->setPosition(x + shownWidth(item) / 2, 0);
        x += shownWidth(item) + padding;
    }
}

void Menu::alignItemsVerticallyWithPadding(float padding) {
    float height = -padding;
    for (const Node* item : getChildren()) height += shownHeight(item) + padding;
    // Starts at the top edge and goes down, so the first child stands highest.
    float y = height / 2;
    for (Node* item : getChildren()) {
        item->setPosition(0, y - shownHeight(item) / 2);
        y -= shownHeight(item) + padding;
    }
}

} // namespace engine
