#include "ui/dialogs/DJPopLayer.h"

#include "core/Texts.h"
#include "net/ServerTool.h"
#include "ui/kit/DialogParts.h"

namespace {

constexpr const char* kCancelPicture = "img_ui/actor_info/menu_btn28.png";
constexpr const char* kConfirmPicture = "img_ui/actor_info/menu_btn27.png";
constexpr float kPressedScale = 0.9f;
constexpr float kTextMargin = 40;
constexpr float kButtonsY = 47;
constexpr float kButtonShift = 130;
constexpr float kButtonShiftOfThree = 170;
constexpr Color4B kNoteColor{223, 210, 139, 255};

} // namespace

DJPopLayer* DJPopLayer::create() { return createRef<DJPopLayer>(); }

bool DJPopLayer::init() {
    if (!YxLayer::init()) return false;
    addFrame();
    const Size size = bgSprite->getContentSize();
    const float middle = size.width / 2;
    titleLabel = uiAdd(bgSprite, uiLabel(LL("tishi"), 22), {middle, size.height - 40});
    titleLabel->setLetterSpacing(15);
    contentLabel = uiAdd(bgSprite, uiLabel(LL("sfjxzdqxzsb"), 18), {middle, size.height / 2 + 44});
    contentLabel->setMaxLineWidth(size.width - 2 * kTextMargin); // some texts come from the server
    addCloseButton();

    cancelItem = addButton(kCancelPicture, {middle - kButtonShift, kButtonsY}, "cancel");
    cancelLabel = addCaption(cancelItem, "cancel", 10, 5, &cancelPressedLabel);
    confirmItem = addButton(kConfirmPicture, {middle + kButtonShift, kButtonsY}, "sure");
    confirmLabel = addCaption(confirmItem, "confirm", 10, 5, &confirmPressedLabel);
    uploadItem = addButton(kCancelPicture, {middle, kButtonsY});
    addCaption(uploadItem, "shangchuancundang", 0, 0, nullptr);
    uploadItem->setVisible(false);
    return true;
}

void DJPopLayer::addFrame() {
    addChild(LayerColor::create(kDialogVeil));
    bgSprite = addCentred(this, uiPicture("img_ui/actor_info/bg51.png"));
    bgSprite->setCascadeOpacityEnabled(true);
}

// Alone in its menu, a little smaller while it is pressed.
MenuItemSprite* DJPopLayer::addButton(const char* picture, const Vec2& place, const std::string& name) {
    Sprite* pressed = uiPicture(picture);
    auto* item = MenuItemSprite::create(uiPicture(picture), pressed, [this](Ref*) { removeFromParent(); });
    pressed->setAnchorPoint(0.5f, 0.5f);
    pressed->setPosition(middleOf(item));
    pressed->setScale(kPressedScale);
    Menu* menu = Menu::createWithItem(item);
    menu->setPosition(place);
    bgSprite->addChild(menu);
    if (!name.empty()) namedNodes[name] = menu;
    return item;
}

Label* DJPopLayer::addCaption(MenuItemSprite* item, const char* key, float spacing, float shift, Label** pressed) {
    const Size size = cancelItem->getContentSize();
    const Vec2 place(std::trunc(std::trunc(size.width) / 2) + shift, std::trunc(std::trunc(size.height) / 2));
    Label* labels[2] = {};
    Node* const looks[2] = {item->getNormalImage(), item->getSelectedImage()};
    for (int i = 0; i < 2; ++i) {
        labels[i] = uiAdd(looks[i], uiLabel(LL(key), 20), place);
        labels[i]->setLetterSpacing(spacing);
    }
    if (pressed) *pressed = labels[1];
    return labels[0];
}

void DJPopLayer::addCloseButton() {
    const Size size = bgSprite->getContentSize();
    closeItem = addButton("img_ui/button/button9.png", {size.width - 43, size.height - 43});
    closeItem->setVisible(false);
}

void DJPopLayer::setTitle(std::string text) { contentLabel->setString(text); }

void DJPopLayer::setTitle(std::string text, std::string note) {
    contentLabel->setString(text);
    const Vec2 below(10, -5 - contentLabel->getContentSize().height);
    uiAdd(bgSprite, uiLabel(note, 18, kNoteColor), contentLabel->getPosition() + below);
}

void DJPopLayer::setTitleColor(std::string text, Color3B color, int kerning) {
    titleLabel->setString(text);
    titleLabel->setTextColor(Color4B(color));
    titleLabel->setLetterSpacing(static_cast<float>(kerning));
}

void DJPopLayer::setTitleSize(int width) {
    contentLabel->setWidth(static_cast<float>(width));
    contentLabel->setHorizontalAlignment(TextHAlignment::CENTER);
}

void DJPopLayer::setCancelTxt(std::string text) {
    cancelLabel->setString(text);
    cancelPressedLabel->setString(text);
}

void DJPopLayer::setConfirmlTxt(std::string text) {
    confirmLabel->setString(text);
    confirmPressedLabel->setString(text);
}

void DJPopLayer::setConfirmVisible() {
    cancelItem->setVisible(false);
    namedNodes["sure"]->setPositionX(bgSprite->getContentSize().width / 2);
}

void DJPopLayer::setUploadFileMenu(bool show) {
    if (!ServerTool::getInstance()->getUploadAuthority()) return;
    uploadItem->setVisible(show);
    const float middle = bgSprite->getContentSize().width / 2;
    const float shift = show ? kButtonShiftOfThree : kButtonShift;
    namedNodes["cancel"]->setPositionX(middle - shift);
    namedNodes["sure"]->setPositionX(middle + shift);
}

void DJPopLayer::setCancelCallBack(Callback callback) { cancelItem->setCallback(std::move(callback)); }
void DJPopLayer::setConfirmCallBack(Callback callback) { confirmItem->setCallback(std::move(callback)); }
void DJPopLayer::setUploadFileCallBack(Callback callback) { uploadItem->setCallback(std::move(callback)); }
