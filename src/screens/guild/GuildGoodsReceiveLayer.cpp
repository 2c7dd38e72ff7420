#include "screens/guild/GuildGoodsReceiveLayer.h"

#include "core/NumberText.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/ListLayer.h"

namespace {

constexpr float kViewHeight = 300, kRowHeight = 34;
constexpr float kIconScale = 0.8f;

} // namespace

bool GuildGoodsReceiveLayer::init(int goodsId, const Json::Value& result) {
    if (!YxLayer::init()) return false;
    Sprite* panel = addPicture(this, "img_ui/guild/supplies/sub_interface/frame_1.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    HumbleGoodsSprite* icon = uiAdd(panel, HumbleGoodsSprite::create(goodsId, 1, kIconScale, false, false),
                                    {19, size.height - 8}, kAtTopLeft);
    icon->closeTouchFun();
    addPicture(panel, "img_ui/guild/supplies/sub_interface/text_3.png",
               {45 + icon->getContentSize().width * kIconScale, size.height - 24}, kAtTopLeft);

    Sprite* header =
        addPicture(panel, "img_ui/guild/supplies/sub_interface/cont_1.png", {size.width / 2, size.height - 70}, kAtTop);
    const TextLook heading{.color = {255, 255, 126}, .anchor = kAtLeft};
    const Label* name = addLabel(header, LL("mingcheng"), heading, {34, middleOf(header).y});
    addLabel(header, LL("shuliang"), heading, {name->getContentSize().width + 158, middleOf(header).y});
    addReceivers(panel, jsonMember(result, "record"));
    closeOnTapOutside(this, panel, [this] { removeFromParent(); });
    return true;
}

void GuildGoodsReceiveLayer::addReceivers(Sprite* panel, const Json::Value& receivers) {
    const float width = panel->getContentSize().width;
    const float height = std::max(static_cast<float>(receivers.size()) * kRowHeight, kViewHeight);
    const TextLook look{.size = 16, .color = {240, 240, 240}};
    Node* content = Layer::create();
    content->setContentSize(Size(width, height));
    float y = height - kRowHeight / 2;
    for (const Json::Value& receiver : receivers) {
        addLabel(content, jsonText(receiver, "nickname"), {.size = 16, .color = look.color, .anchor = kAtLeft},
                 {30, y});
        addLabel(content, IntToStringEx(jsonInt(receiver, "count")), look, {214, y});
        addPicture(content, "img_ui/guild/supplies/sub_interface/line_1.png", {width / 2, y - kRowHeight / 2},
                   kAtBottom);
        y -= kRowHeight;
    }
    ScrollView* view = ScrollView::create({width, kViewHeight}, content);
    view->setDirection(ScrollView::Direction::VERTICAL);
    view->setContentOffset({0, kViewHeight - height});
    panel->addChild(view);
    if (receivers.empty()) addLabel(panel, LL("noReceivers"), {.color = kEmptyColor}, {width / 2, kViewHeight / 2});
}
