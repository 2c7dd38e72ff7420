/*
 * Shows a list of texts on one background picture and reports the one that was tapped. init()
 * divides the picture's height into equal rows; a touch becomes a slot counted from the bottom,
 * and a drag drops it. Lifting the finger turns the slot into an entry counted from the top for
 * RunFunction(), and removes the layer whether an entry was hit or not.
 */
#include "ui/MenuListLayer.h"

#include "core/ChessFile.h"
#include "core/ChessSound.h"

namespace {

constexpr const char* kFont = "fonts/SourceHanSansCN-Regular.ttf";
constexpr float kFontSize = 18;
constexpr float kMargins = 8;
constexpr float kTopMargin = 6;
constexpr float kTapSlop = 4;
constexpr int kClickSound = 0;

} // namespace

MenuListLayer* MenuListLayer::create(bool dropsDown, std::string background, std::map<int, std::string> entries,
                                     EventDelegate* button) {
    return createRef<MenuListLayer>(dropsDown, background, entries, button);
}

bool MenuListLayer::init(bool dropsDown, const std::string& background, const std::map<int, std::string>& entries,
                         EventDelegate* button) {
    if (!YxLayer::init()) return false;
    delegate = button;
    entryCount = static_cast<int>(entries.size());
    bg = Sprite::create(getRespath(background.c_str(), 0, 1));
    // By its upper left corner the picture hangs below the layer's origin, by its lower left
    // corner it rises above it.
    bg->setAnchorPoint(0, dropsDown ? 1 : 0);
    addChild(bg);

    const Size size = bg->getContentSize();
    // An empty list counts as one row, which avoids a division by zero.
    rowHeight = (size.height - kMargins) / static_cast<float>(std::max(entryCount, 1));
    for (const auto& [row, text] : entries) {
        Label* label = Label::createWithTTF(text, getRespath(kFont, 0, 1), kFontSize);
        // The key sets the row, not the order in the map. Keys must run from 0 to entryCount - 1,
        // or the text would not stand where onTouchEnded() expects its entry.
        label->setPosition(size.width / 2, size.height - kTopMargin - rowHeight * (static_cast<float>(row) + 0.5f));
        bg->addChild(label);
    }
    return true;
}

bool MenuListLayer::onTouchBegan(Touch* touch, Event*) {
    touchedSlot = kNoSlot;
    const Vec2 point = bg->convertTouchToNodeSpace(touch);
    if (!Rect(Vec2(), bg->getContentSize()).containsPoint(point)) return true;
    PlayEffect(kClickSound);
    touchedSlot = static_cast<int>(std::ceil(point.y / rowHeight));
    return true;
}

void MenuListLayer::onTouchMoved(Touch* touch, Event*) {
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    if (std::abs(way.x) > kTapSlop || std::abs(way.y) > kTapSlop) touchedSlot = kNoSlot;
}

void MenuListLayer::onTouchEnded(Touch*, Event*) {
    // With 3 entries slot 3 at the top is entry 0 and slot 1 is entry 2. The margins make the
    // picture higher than its rows, so a touch near the top edge can give slot 4, entry -1, and
    // one at height 0 gives entry 3; the range check rejects both.
    const int entry = entryCount - touchedSlot;
    const bool chosen = touchedSlot != kNoSlot && entry >= 0 && entry < entryCount;
    if (EventDelegate* button = chosen ? delegate.get() : nullptr) button->RunFunction(entry);
    removeFromParent();
}
