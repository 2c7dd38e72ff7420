#include "ui/kit/MenuListSprite.h"

#include "core/ChessSound.h"
#include "ui/kit/Kit.h"
#include "ui/kit/MenuListData.h"
#include "ui/kit/MenuListLayer.h"

namespace {

constexpr float kFontSize = 16;
constexpr float kCaptionShift = 2.5f;

} // namespace

MenuListSprite* MenuListSprite::create(EventDelegate* screen, MenuListData* data) {
    return createRef<MenuListSprite>(screen, *data);
}

bool MenuListSprite::init(EventDelegate* screen, MenuListData& data) {
    if (!Sprite::init()) return false;
    delegate = screen;
    dropsDown = data.getUpOrDown() < 1;
    bgImagePath = data.getBgSpPath();
    entries = data.items;
    dialogPos = data.getDialogVec();
    tag = data.getTag();
    currentIndex = initialIndex = data.getIndex();

    const ButtonLook look{.picture = data.getMenuSpPath(), .press = Press::tint, .anchor = kAtBottomLeft};
    PictureButton* button = addButton(this, "dropDown", look, {}, [this] { callBackAddSprite(); });
    const Vec2 besideArrow(button->getContentSize().width / 3 + kCaptionShift, middleOf(button).y);
    caption = addLabel(button, "", {.size = kFontSize, .color = data.getLabColor()}, besideArrow);
    caption->setName("textNormalLab");
    setContentSize(button->getContentSize());
    buttonHeight = getContentSize().height;
    caption->setString(entries[currentIndex]);
    return true;
}

void MenuListSprite::resetMenuShow() {
    caption->setString(entries[0]);
    currentIndex = initialIndex;
}

void MenuListSprite::callBackAddSprite() {
    auto* screen = dynamic_cast<Node*>(delegate.get());
    MenuListLayer* list = screen ? MenuListLayer::create(dropsDown, bgImagePath, entries, this) : nullptr;
    if (!list) return;
    list->setPosition(dialogPos + Vec2(0, dropsDown ? 0 : buttonHeight));
    screen->addChild(list);
}

void MenuListSprite::RunFunction(int entry) {
    if (entry == currentIndex) return;
    caption->setString(entries[entry]);
    currentIndex = entry;
    if (EventDelegate* screen = delegate) screen->updateRTDate(tag, entry);
}
