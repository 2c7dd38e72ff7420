/*
 * Builds a pop-up that lists goods and their counts above one button. init stores both flags
 * before anything else is made, because the title, the caption, the press effect and the grey face
 * are chosen by them, and it creates panelSp before the list and the button that are placed on it.
 * The pop-up sends no request: in claim mode, unless locked, the button posts kClaimed and then
 * closes, and otherwise it just closes.
 */
#include "screens/welfare/AccumulateShowReward.h"

#include "core/SpriteGray.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kFrame{370, 200}, kList{340, 190}, kRow{340, 70};
constexpr Vec2 kListPlace{15, 5}, kSlotPlace{15, 61};
constexpr float kIconScale = 0.8f;
constexpr Color4B kCountGround{28, 23, 19, 255};
constexpr float kCountHeight = 17;
constexpr float kCaptionSpacing = 8;

// On a dark strip, since the icon's stars lie in the same place.
void addCount(Node* slot, int count) {
    const float width = slot->getContentSize().width;
    // Added before the label, so that the number is drawn on top of the strip.
    slot->addChild(LayerColor::create(kCountGround, width, kCountHeight));
    addLabel(slot, std::to_string(count), {.size = 12, .outline = Color4B::BLACK, .anchor = kAtBottom}, {width / 2, 1});
}

// Returns a Widget, as the ListView takes only widgets for its items. The name hangs on the slot
// but lies 30 to the right of it, so it stays level with the icon.
Widget* makeRow(int goodsId, int count, const std::string& name) {
    Widget* row = Layout::create();
    row->setContentSize(kRow);
    Sprite* slot = addPicture(row, "img_ui/recharge/fuli/icon3_2.png", kSlotPlace, kAtTopLeft);
    GoodsElemSprite* icon = addCentred(slot, GoodsElemSprite::create(goodsId, 1, kIconScale, true));
    icon->updateSprite(goodsId, 1, 0);
    icon->setSupDrag(true);
    icon->setCallback([icon](Ref*) { icon->addGoodsInfoLayer(); });
    const Size size = slot->getContentSize();
    // A single item gets no number. The strip is added after the icon, since it has to cover the
    // icon's lower edge.
    if (count > 1) addCount(slot, count);
    addLabel(slot, name, {.anchor = kAtLeft}, {size.width + 30, size.height / 2});
    addPicture(row, "img_ui/actor_info/line2.png", {kRow.width / 2, 1});
    return row;
}

} // namespace

bool AccumulateShowReward::init(const std::map<int, int>& goods, bool claims, bool locked) {
    if (!YxLayer::init()) return false;
    claimMode = claims;
    claimLocked = locked;
    addChild(LayerColor::create(kDialogVeil));
    panelSp = addPicture(this, "img_ui/recharge/fuli/pannel_reward.png", uiScreenCentre());
    addPicture(panelSp, claimMode ? "img_ui/yz/text_title.png" : "img_ui/recharge/fuli/text_3.png",
               {middleOf(panelSp).x, panelSp->getContentSize().height - 9}, kAtTop);
    addList(goods);
    addCloseButton();
    closeOnTapOutside(this, panelSp);
    return true;
}

void AccumulateShowReward::addList(const std::map<int, int>& goods) {
    Scale9Sprite* frame = Scale9Sprite::create(getRespath("img_ui/general/frame1.png", 0, 0));
    // The rectangle that stretches starts 5 inside the picture, which keeps the border at its own
    // width when the frame is set to 370 by 200.
    frame->setCapInsets({5, 5, 50, 50});
    frame->setContentSize(kFrame);
    frame->setCascadeOpacityEnabled(true);
    uiAdd(panelSp, frame, {middleOf(panelSp).x, panelSp->getContentSize().height - 52}, kAtTop);

    ListView* list = uiAdd(frame, ListView::create(), kListPlace, kAtBottomLeft);
    list->setName("rewards");
    list->setContentSize(kList);
    list->setScrollBarEnabled(false);
    // The rows come in rising order of goods id, as the map sorts them. An id without an entry in
    // the table gets no row.
    for (const auto& [goodsId, count] : goods)
        if (const GoodsItem* item = vxData->m_mGoodsItem[goodsId])
            list->pushBackCustomItem(makeRow(goodsId, count, item->name));
}

void AccumulateShowReward::addCloseButton() {
    const ButtonLook look{.picture = "img_ui/city_battle/btn_4_1.png",
                          .caption = claimMode ? LL("lqjl") : LL("queding"),
                          .text = {.size = 16},
                          .captionShift = {kCaptionSpacing / 2, 0},
                          .press = claimLocked ? Press::none : Press::shrink,
                          .anchor = kAtBottom,
                          .sound = kCloseSound};
    PictureButton* button = addButton(panelSp, "confirm", look, {middleOf(panelSp).x, 14}, [this] { clickButton(); });
    // The caption is shifted by half of this spacing, 4 of 8, so the two have to change together.
    button->getCaption()->setLetterSpacing(kCaptionSpacing);
    // Only the look is locked: the button still takes taps, because it has to close the pop-up.
    if (claimLocked) addSpriteGray(button->getFace());
}

void AccumulateShowReward::clickButton() {
    // Posted before the removal, since observers receive this pop-up as the object and
    // removeFromParent may destroy it.
    if (claimMode && !claimLocked) NotificationCenter::getInstance()->postNotification(kClaimed, this);
    removeFromParent();
}
