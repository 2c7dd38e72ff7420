/*
 * A scrolling list that lays its widgets out in a row or column and tells which one was tapped.
 * The children are the truth: the item list is brought in line with them when it is next asked
 * for, so items may be added or removed either way. Layout is put off likewise: setters mark it as
 * due, and settle compares the sizes used last with the present ones before it lays out again.
 * Taps arrive in onTapped, which finds the item around the tapped widget and calls the callback.
 */
#include "engine/ListView.h"

#include <unordered_set>

namespace engine {

ListView* ListView::create() { return createRef<ListView>(); }

ListView::~ListView() = default;

// --- items --------------------------------------------------------------------------

// Items that were added or removed as children count too.
void ListView::collectItems() const {
    if (!itemsDirty) return;
    itemsDirty = false;
    // Items that remain keep their order and new ones go to the end in the order of the children:
    // A B C without B and with D becomes A C D.
    std::unordered_set<const Node*> known(items.begin(), items.end());
    std::unordered_set<const Node*> present;
    std::vector<Widget*> added;
    for (Node* child : getChildren()) {
        auto* widget = dynamic_cast<Widget*>(child);
        if (!widget) continue;
        present.insert(widget);
        if (!known.contains(widget)) added.push_back(widget);
    }
    // Compares addresses and looks into no item, as one that was removed may no longer exist.
    std::erase_if(items, [&](const Widget* item) { return !present.contains(item); });
    items.insert(items.end(), added.begin(), added.end());
}

// The reference shows later changes too; code that changes the children while it goes through the
// items needs a copy.
const std::vector<Widget*>& ListView::getItems() const {
    collectItems();
    return items;
}

Widget* ListView::getItem(int index) const {
    const auto& all = getItems();
    return index >= 0 && static_cast<size_t>(index) < all.size() ? all[static_cast<size_t>(index)] : nullptr;
}

int ListView::getIndex(const Widget* item) const {
    const auto& all = getItems();
    const auto found = std::find(all.begin(), all.end(), item);
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

void ListView::setItemModel(Widget* value) { model = value; }

// Does nothing until a model is set; the model itself is not added.
void ListView::pushBackDefaultItem() {
    if (model) pushBackCustomItem(model->clone());
}

void ListView::pushBackCustomItem(Widget* item) { addChild(item); }

void ListView::insertCustomItem(Widget* item, int index) {
    if (!item) return;
    std::vector<Widget*> before = getItems();
    std::erase(before, item); // one that is moved
    // The place is counted without the item itself: moving A in A B C to 1 gives B A C. Indexes
    // out of range go to the nearest end.
    const size_t place = static_cast<size_t>(std::clamp(index, 0, static_cast<int>(before.size())));
    addChild(item);
    // Later items are added anew to the order, so that the children stand as the items.
    for (size_t i = place; i < before.size(); ++i) reorderChild(before[i], before[i]->getLocalZOrder());
    // Set by hand, since collectItems would put a new item last. When that runs next it knows all
    // of these and keeps their order.
    items = before;
    items.insert(items.begin() + static_cast<long>(place), item);
}

void ListView::removeItem(int index) {
    if (Widget* item = getItem(index)) removeChild(item);
}

// On an empty list the index is -1, for which getItem gives null, so nothing happens.
void ListView::removeLastItem() { removeItem(static_cast<int>(getItems().size()) - 1); }

void ListView::removeAllItems() { removeAllChildren(); }

void ListView::setItemsMargin(float points) {
    margin = points;
    layoutDirty = true;
}

void ListView::setGravity(Gravity value) {
    gravity = value;
    layoutDirty = true;
}

void ListView::setPadding(float left, float top, float right, float bottom) {
    // The order is left, top, right, bottom; the layout reads the sides by these indexes.
    padding[0] = left;
    padding[1] = top;
    padding[2] = right;
    padding[3] = bottom;
    layoutDirty = true;
}

// --- layout -------------------------------------------------------------------------

bool ListView::isLaidOut() const {
    const auto& all = getItems();
    // laidOut holds the list's own size first and then one size for each item. Its length is
    // tested before any entry is read, as it is empty before the first layout.
    if (layoutDirty || laidOut.size() != all.size() + 1 || laidOut[0] != getContentSize()) return false;
    for (size_t i = 0; i < all.size(); ++i)
        if (laidOut[i + 1] != all[i]->getContentSize()) return false;
    return true;
}

void ListView::settle() {
    if (!isLaidOut()) forceDoLayout();
}

// The room before an item across the scrolling direction.
float ListView::across(const Size& free) const {
    // y grows upwards, so bottom means no room before the item and top means all of it. A gravity
    // meant for the other direction falls back to top in a row and to left in a column.
    if (motion.horizontal) {
        if (gravity == Gravity::BOTTOM) return 0;
        return gravity == Gravity::CENTER_VERTICAL ? free.height / 2 : free.height;
    }
    if (gravity == Gravity::RIGHT) return free.width;
    return gravity == Gravity::CENTER_HORIZONTAL ? free.width / 2 : 0;
}

void ListView::forceDoLayout() {
    const std::vector<Widget*> all = getItems();
    const Size view = getContentSize();
    const bool row = motion.horizontal;
    layoutDirty = false;
    laidOut.assign(1, view);
    float length = row ? padding[0] + padding[2] : padding[1] + padding[3];
    for (const Widget* item : all) {
        const Size size = item->getContentSize();
        laidOut.push_back(size);
        length += row ? size.width : size.height;
    }
    // Margins lie between items alone; the test keeps size() - 1 from wrapping round when there
    // are none. Three items 50 high with margin 10 and padding 5 make 10 + 150 + 20 = 180.
    if (!all.empty()) length += margin * static_cast<float>(all.size() - 1);
    const Size content =
        row ? Size(std::max(length, view.width), view.height) : Size(view.width, std::max(length, view.height));
    // A column is filled from the top down. In that example with a view 100 high it starts at 175,
    // the items' lower edges come to 125, 65 and 5, and the last leaves just the bottom padding.
    float along = row ? padding[0] : content.height - padding[1];
    for (Widget* item : all) {
        const Size size = item->getContentSize();
        const Vec2 anchor = item->getAnchorPoint();
        const float side = across(Size(view.width - padding[0] - padding[2] - size.width,
                                       view.height - padding[1] - padding[3] - size.height));
        if (!row) along -= size.height;
        const Vec2 corner = row ? Vec2(along, padding[3] + side) : Vec2(padding[0] + side, along);
        // Positions refer to the anchor point, so the lower left corner is moved by the anchor's
        // share of the size.
        item->setPosition(corner + Vec2(anchor.x * size.width, anchor.y * size.height));
        along += row ? size.width + margin : -margin;
    }
    setInnerContainerSize(content);
}

// Brings the item to the list's top or left end, as far as the list goes.
Vec2 ListView::positionOf(int index) const {
    const Widget* item = getItem(index);
    const Vec2 present = getInnerContainerPosition();
    // Without such an item the list stays where it is.
    if (!item) return present;
    const Vec2 anchor = item->getAnchorPoint();
    const Size size = item->getContentSize();
    const float left = item->getPositionX() - anchor.x * size.width;
    const float top = item->getPositionY() + (1 - anchor.y) * size.height;
    // Moves the content so that the item's edge meets the view's: an item with its top at 115 in a
    // view 100 high gives y = -15. The clamp stops at the ends of the content.
    return motion.clamp(motion.horizontal ? Vec2(-left, present.y) : Vec2(present.x, getContentSize().height - top));
}

void ListView::jumpToItem(int index) { setInnerContainerPosition(positionOf(index)); }

void ListView::scrollToItem(int index, float seconds) { glideInner(positionOf(index), seconds, true); }

// --- taps ---------------------------------------------------------------------------

int ListView::indexOf(const Widget* source) const {
    if (source == this) { // beside what takes touches itself
        const auto& all = getItems();
        // From last to first, so that of overlapping items the later one is chosen.
        for (size_t i = all.size(); i-- > 0;)
            if (all[i]->isVisible() && all[i]->hitTest(getTouchEndPosition())) return static_cast<int>(i);
        return -1;
    }
    // The tapped widget may lie deep inside an item; the climb ends at the node directly below
    // inner, or with -1 when there is none.
    const Node* node = source;
    while (node && node->getParent() != inner) node = node->getParent();
    return node ? getIndex(dynamic_cast<const Widget*>(node)) : -1;
}

void ListView::onTapped(Widget* source) {
    // The callback may remove this list, which is still needed for the call to the base class.
    const RefPtr<Node> keep(this);
    // Once, also when what was tapped lets the touch through to the list itself.
    const int index = tapTold ? -1 : indexOf(source);
    if (index >= 0) {
        tapTold = true;
        // Set before the callback, so that it can already ask for the selection.
        selectedIndex = index;
        const auto callback = itemCallback;
        if (callback) callback(this, index);
    }
    ScrollWidget::onTapped(source);
}

void ListView::copyFrom(const Widget* widget) {
    // The widget must be a ListView, as the cast is not checked. The model is shared with the
    // copy, not cloned.
    const auto* other = static_cast<const ListView*>(widget);
    model = other->model;
    margin = other->margin;
    gravity = other->gravity;
    std::copy(std::begin(other->padding), std::end(other->padding), padding);
    itemCallback = other->itemCallback;
    ScrollWidget::copyFrom(other);
}

} // namespace engine
