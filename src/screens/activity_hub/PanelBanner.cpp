#include "screens/activity_hub/PanelBanner.h"

#include "ui/kit/Kit.h"

Sprite* addPanelBanner(Node* panel, const std::string& titlePicture) {
    addPicture(panel, "img_ui/recharge/cont_1.png", {3, 0}, kAtBottomLeft);
    Sprite* banner = addPicture(panel, "img_ui/recharge/cont_13.png", {3, 284}, kAtBottomLeft);
    const float height = banner->getContentSize().height;
    addPicture(banner, titlePicture, {28, height - 11}, kAtTopLeft);
    addPicture(banner, "img_ui/recharge/icon_5.png", {469, height + 46}, kAtTopLeft);
    return banner;
}

Label* addBannerTime(Sprite* banner) {
    return addLabel(banner, "", {.size = 14, .outline = Color4B(17, 17, 17, 200), .anchor = kAtBottomRight}, {462, 6});
}

PanelHeader addPanelHeader(Node* panel) {
    constexpr TextLook kText{
        .size = 16, .color = {242, 242, 242}, .outline = Color4B(51, 51, 51, 255), .anchor = kAtTopLeft, .width = 570};
    constexpr TextLook kTime{.size = 14, .outline = Color4B(17, 17, 17, 200), .anchor = kAtBottomRight};
    addPicture(panel, "img_ui/recharge/cont_1.png", {3, 0}, kAtBottomLeft);
    Sprite* strip = addPicture(panel, "img_ui/recharge/bg_3.png", {3, 284}, kAtBottomLeft);
    const Size size = strip->getContentSize();
    return {addLabel(strip, "", kText, {22, size.height - 8}), addLabel(strip, "", kTime, {size.width - 20, 4})};
}

PanelHeader addDrawHeader(Node* panel, const std::string& stripPicture) {
    constexpr TextLook kTime{
        .size = 14, .color = Color3B::RED, .outline = Color4B(17, 17, 17, 200), .anchor = kAtBottomRight};
    addPicture(panel, "img_ui/recharge/cont_1.png", {3, 0}, kAtBottomLeft);
    Sprite* strip = addPicture(panel, stripPicture, {3, 284}, kAtBottomLeft);
    const Size size = strip->getContentSize();
    const TextLook text{.color = {245, 230, 177}, .anchor = kAtTopLeft, .width = size.width - 34};
    return {addLabel(strip, "", text, {17, size.height - 4}), addLabel(strip, "", kTime, {size.width - 20, 4})};
}

EditBox* addPanelField(Node* panel, const std::string& name, const std::string& hint, const Vec2& place) {
    constexpr int kMostLetters = 20;
    Scale9Sprite* ground = Scale9Sprite::create(getRespath("img_ui/recharge/cont_3.png", 0, 1));
    EditBox* field = uiAdd(panel, EditBox::create(ground->getOriginalSize(), ground), place);
    field->setName(name);
    field->setFontSize(18);
    field->setFontColor({51, 51, 51, 255});
    field->setPlaceholderFont(uiFont(), 16);
    field->setPlaceholderFontColor({91, 91, 91, 255});
    field->setPlaceHolder(hint.c_str());
    field->setMaxLength(kMostLetters);
    return field;
}
