#include "screens/mail/SysMailInfoLayer.h"

#include "data/ChessData.h"
#include "model/HistoryGoods.h"
#include "screens/items/SelectTreasureLayer.h"
#include "screens/mail/MailParts.h"
#include "ui/generals/SmallFaceSprite.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kMostGoods = 9;
constexpr float kFirstGoodsX = 80, kGoodsStep = 49;
constexpr TextLook kCaption{.size = 16, .color = kMailTextColor, .anchor = kAtLeft};

bool isConsumable(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item && item->consumable;
}

void describe(int goodsId) {
    if (isConsumable(goodsId)) return openConsumeInfo(goodsId);
    HistoryGoods goods;
    goods.setGoods(goodsId);
    openItemInfo(goods);
}

} // namespace

bool SysMailInfoLayer::init(SysMailData* shown, EventDelegate* delegate) {
    if (!shown || !YxLayer::init()) return false;
    mail = shown;
    listWindow = delegate;
    initShowElem();
    return true;
}

void SysMailInfoLayer::initShowElem() {
    background = addPicture(this, "img_ui/bg/bg27.png", {}, kAtBottomLeft);
    addMailTitle(background);
    addHeader();

    Sprite* sheet = addPicture(background, "img_ui/bg/bg32.png", {19, 312}, kAtTopLeft);
    addGoods(addPicture(sheet, "img_ui/bg/bg31.png", {0, 243}, kAtTopLeft));
    addLabel(sheet, mail->getMailContent(), {.size = 16, .color = kMailTextColor, .anchor = kAtTopLeft, .width = 634},
             {30, 160});

    addTakeButton(background, {640, 274});
    allowTaking(mail->getMailIsRead() != MailData::kRead);
    addButton(background, "back",
              {.picture = "img_ui/button/button11.png",
               .captionPicture = "img_ui/text/text76.png",
               .press = Press::tint,
               .anchor = kAtBottomLeft},
              {16, 10}, [this] { removeFromParent(); });
}

void SysMailInfoLayer::addHeader() {
    Sprite* header = addPicture(background, "img_ui/bg/bg30.png", {13, 316}, kAtBottomLeft);
    uiAdd(header, SmallFaceSprite::create(mail->getSenderId(), 2, false), {38, middleOf(header).y});
    addLabel(header, LL("jijianren"), kCaption, {75, 58});
    addLabel(header, mail->getMailSender(), {.color = kMailSenderColor, .anchor = kAtLeft}, {140, 58});
    addLabel(header, LL("biaoti"), kCaption, {75, 26});
    shrinkToWidth(addLabel(header, mail->getMailTitle(), {.color = kMailTitleColor, .anchor = kAtLeft}, {125, 26}),
                  440);
    addLabel(header, mail->getMailTime(), {.size = 16, .color = kMailTextColor, .anchor = kAtRight}, {700, 66});
    addDeletionLabel(header, 20, kAtRight, {700, 27})->setString(mail->getMailDelTime());
}

void SysMailInfoLayer::addGoods(Node* strip) {
    addLabel(strip, LL("fujian"), kCaption, {30, middleOf(strip).y});
    int shown = 0;
    for (const auto& [goodsId, count] : mail->goods) {
        if (shown == kMostGoods) break;
        const Vec2 place(kFirstGoodsX + kGoodsStep * static_cast<float>(shown++), strip->getContentSize().height - 7);
        Sprite* frame = addPicture(strip, "img_ui/bg_frame/eq_frame42.png", place, kAtTopLeft);
        frame->setName("goods" + std::to_string(goodsId));
        listenToTaps(frame, [frame, id = goodsId](Touch* touch) {
            if (isTouched(frame, touch)) describe(id);
        });
        addCentred(frame, itemSprite(goodsId))->setScale(0.7f);
        if (count > 1 || isConsumable(goodsId))
            addLabel(frame, "x" + std::to_string(count),
                     {.size = 11, .outline = Color4B(0, 0, 0, 255), .anchor = kAtRight}, {44, 37});
    }
}

void SysMailInfoLayer::connectingCallBack(int goodId) {
    if (goodId > 0) allowTaking(false);
    MailTakingLayer::connectingCallBack(goodId);
}

// The chooser fills the screen, whose corner lies that far from this window's.
void SysMailInfoLayer::addSelecteGoodsLayer(int star, int peak) {
    if (Layer* chooser = SelectTreasureLayer::create(star, peak, this))
        uiAdd(background, chooser, {-112, -40}, kAtBottomLeft);
}

void SysMailInfoLayer::showTaken() {
    allowTaking(false);
    if (listWindow) listWindow->updateShow(0);
}
