#include "ui/goods/TakeGoodsCell.h"

#include "core/NumberText.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "data/GoodsItem.h"
#include "model/History.h"
#include "model/PlayerInfo.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/goods/TakeGoodsTableView.h"

namespace {

constexpr Vec2 kFramePlace{12, 10};
constexpr float kTextGap = 12;
constexpr float kNameSize = 16;
constexpr float kCountSize = 14;
constexpr Color4B kNameColor{255, 123, 0, 255};

// What the player's VIP level adds to the lord's experience, in percent.
int experienceBonus(int amount) {
    const VipData* vip = vxData->m_mVipData[history->playerInfo->getVIP()];
    return vip && amount >= 1 ? std::max(0, vip->expDouble - 100) : 0;
}

std::string amountText(int goodsId, int amount) {
    if (goodsId == kLordExp) return Fmt("%d(+%d%%)", amount, experienceBonus(amount));
    return IntToString(amount);
}

} // namespace

TakeGoodsCell* TakeGoodsCell::create(int row, TakeGoodsTableView* view) { return createRef<TakeGoodsCell>(row, view); }

bool TakeGoodsCell::init(int row, TakeGoodsTableView* owner) {
    if (!TableViewCell::init()) return false;
    view = owner;
    initElemShow();
    UpDateCell(row);
    return true;
}

void TakeGoodsCell::initElemShow() {
    Sprite* frame = uiAdd(this, uiPicture("img_ui/bg_frame/eq_frame48w.png"), kFramePlace, {0, 0});
    const Size size = frame->getContentSize();
    Sprite* icon = uiAdd(frame, itemSprite(0), Vec2(size.width / 2, size.height / 2));
    icon->setScale(0.8f);
    Sprite* star = uiAdd(frame, uiPicture(starPicture(1)), Vec2(size.width / 2, 2), {0.5f, 0});
    star->setScale(0.8f);

    const float textX = kFramePlace.x + size.width + kTextGap;
    Label* name = uiAdd(this, uiLabel("", kNameSize), Vec2(textX, kFramePlace.y + size.height / 5 * 4 - 5), {0, 0.5f});
    name->setTextColor(kNameColor);
    Label* count = uiAdd(this, uiLabel("", kCountSize), Vec2(textX, kFramePlace.y + size.height / 4 - 3), {0, 0.5f});
    uiAdd(this, uiPicture("img_ui/bg/bg37.png"), Vec2(2, 0), {0, 0});
    parts = {
        {"goodFrameSp", frame}, {"goodSp", icon}, {"goodNameLab", name}, {"goodCountLab", count}, {"goodStarSp", star}};
}

Sprite* TakeGoodsCell::sprite(const char* name) const { return static_cast<Sprite*>(parts.at(name)); }
Label* TakeGoodsCell::label(const char* name) const { return static_cast<Label*>(parts.at(name)); }

// An item that no table knows shows the question mark and its amount.
void TakeGoodsCell::UpDateCell(int row) {
    const int goodsId = view->getmyGoodIdList()[row];
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    showItem(sprite("goodSp"), goodsId);
    label("goodNameLab")->setString(item ? item->name : "");
    label("goodCountLab")->setString(amountText(goodsId, view->getmyGoodsList()[goodsId]));
    showQuality(item);
}

void TakeGoodsCell::showQuality(const GoodsItem* item) {
    const bool hasStars = item && item->star >= 1;
    sprite("goodStarSp")->setVisible(hasStars);
    if (hasStars) uiSetPicture(sprite("goodStarSp"), starPicture(item->GetUIStar()));
    uiSetPicture(sprite("goodFrameSp"),
                 Fmt("img_ui/bg_frame/new_48/eq_frame48w_%d.png", hasStars ? item->GetUIBgFrame() : 0));
}
