#include "ui/dialogs/GuildPopLayer.h"

#include "core/ChessSound.h"
#include "ui/kit/DialogParts.h"

namespace {

enum { kCancel = 1, kConfirm = 2 };

constexpr Color4B kVeil{0, 0, 0, 180};
constexpr float kButtonFromMiddle = 98;
constexpr float kButtonHeight = 52;
constexpr float kPressedScale = 0.9f;

Sprite* buttonLook(const char* name, const char* caption) {
    Sprite* look = uiPicture(name);
    addCentred(look, uiPicture(caption));
    return look;
}

} // namespace

GuildPopLayer* GuildPopLayer::create(EventDelegate* delegate, std::string background) {
    return createRef<GuildPopLayer>(delegate, std::move(background));
}

bool GuildPopLayer::init(EventDelegate* opener, std::string background) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    addChild(LayerColor::create(kVeil));
    panel = uiAdd(this, uiPicture(background.empty() ? "img_ui/actor_info/bg52.png" : background), uiScreenCentre());
    if (opener) opener->SetPopLayerElement(panel);

    Menu* menu = Menu::create();
    panel->addChild(menu);
    const float middle = panel->getContentSize().width / 2;
    addButton(menu, kCancel, "img_ui/actor_info/menu_btn27.png", "img_ui/text/text13.png", middle - kButtonFromMiddle);
    addButton(menu, kConfirm, "img_ui/actor_info/menu_btn28.png", "img_ui/text/text14.png", middle + kButtonFromMiddle);
    return true;
}

void GuildPopLayer::addButton(Menu* menu, int tag, const char* name, const char* caption, float x) {
    Sprite* pressed = buttonLook(name, caption);
    auto* button =
        MenuItemSprite::create(buttonLook(name, caption), pressed, [this](Ref* sender) { clickMenuCallBack(sender); });
    button->setPosition(x, kButtonHeight);
    menu->addChild(button, 0, tag);
    pressed->setScale(kPressedScale);
    pressed->setAnchorPoint(0.5f, 0.5f);
    pressed->setPosition(middleOf(pressed));
}

void GuildPopLayer::clickMenuCallBack(Ref* sender) {
    const auto* button = dynamic_cast<Node*>(sender);
    const bool confirmed = button && button->getTag() == kConfirm;
    PlayEffect(confirmed ? kClickSound : kCancelSound);
    if (EventDelegate* opener = confirmed ? delegate.get() : nullptr) opener->RunFunction(1);
    removeFromParent();
}

bool GuildPopLayer::onTouchBegan(Touch* touch, Event*) {
    beganOutside = !isTouched(panel, touch);
    return true;
}

void GuildPopLayer::onTouchMoved(Touch* touch, Event*) {
    if (isDragged(touch)) beganOutside = false;
}

void GuildPopLayer::onTouchEnded(Touch*, Event*) {
    if (!beganOutside) return;
    PlayEffect(kCloseSound);
    removeFromParent();
}
