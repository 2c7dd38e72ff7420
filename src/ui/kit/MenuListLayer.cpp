#include "ui/kit/MenuListLayer.h"

#include "core/ChessSound.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kFontSize = 18;
constexpr float kMargins = 8;
constexpr float kTopMargin = 6;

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
    bg = addPicture(this, background, {}, {0, dropsDown ? 1.0f : 0.0f});

    const Size size = bg->getContentSize();
    rowHeight = (size.height - kMargins) / static_cast<float>(std::max(entryCount, 1));
    for (const auto& [row, text] : entries) {
        const float fromTop = kTopMargin + rowHeight * (static_cast<float>(row) + 0.5f);
        addLabel(bg, text, {.size = kFontSize}, {size.width / 2, size.height - fromTop});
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
    if (isDragged(touch)) touchedSlot = kNoSlot;
}

void MenuListLayer::onTouchEnded(Touch*, Event*) {
    const int entry = entryCount - touchedSlot;
    const bool chosen = touchedSlot != kNoSlot && entry >= 0 && entry < entryCount;
    if (EventDelegate* button = chosen ? delegate.get() : nullptr) button->RunFunction(entry);
    removeFromParent();
}
