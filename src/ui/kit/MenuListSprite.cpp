#include "ui/kit/MenuListSprite.h"

#include "core/ChessSound.h"
#include "ui/kit/DialogParts.h"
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

    Node* normal = createLook(data, "textNormalLab", data.getLabColor());
    Node* pressed = createLook(data, "textSelectedLab", Color3B::GRAY);
    pressed->setColor(Color3B::GRAY);
    auto* button = MenuItemSprite::create(normal, pressed, [this](Ref* item) { callBackAddSprite(item); });
    button->setAnchorPoint(0, 0);
    addChild(Menu::create(button));
    setContentSize(button->getContentSize());
    buttonHeight = getContentSize().height;
    setCaption(entries[currentIndex]);
    return true;
}

Node* MenuListSprite::createLook(MenuListData& data, const char* labelName, const Color3B& textColor) {
    Sprite* picture = uiPicture(data.getMenuSpPath());
    const Size size = picture->getContentSize();
    Label* caption = uiLabel("", kFontSize);
    caption->setColor(textColor);
    caption->setPosition(size.width / 3 + kCaptionShift, size.height / 2); // beside the arrow
    picture->addChild(caption, 0, labelName);
    labels[labelName] = caption;
    return picture;
}

void MenuListSprite::setCaption(const std::string& text) {
    for (const auto& [name, label] : labels) label->setString(text);
}

void MenuListSprite::resetMenuShow() {
    setCaption(entries[0]);
    currentIndex = initialIndex;
}

void MenuListSprite::callBackAddSprite(Ref*) {
    PlayEffect(kClickSound);
    auto* screen = dynamic_cast<Node*>(delegate.get());
    MenuListLayer* list = screen ? MenuListLayer::create(dropsDown, bgImagePath, entries, this) : nullptr;
    if (!list) return;
    list->setPosition(dialogPos + Vec2(0, dropsDown ? 0 : buttonHeight));
    screen->addChild(list);
}

void MenuListSprite::RunFunction(int entry) {
    if (entry == currentIndex) return;
    setCaption(entries[entry]);
    currentIndex = entry;
    if (EventDelegate* screen = delegate) screen->updateRTDate(tag, entry);
}
