/*
 * Builds one row of the list with placeholder pictures and empty texts, and fills it when show
 * names a row. The row number leads to a goods id and the id to an amount, both read from the
 * owning list, which must therefore outlive the cell.
 */
#include "ui/goods/TakeGoodsCell.h"

#include "core/NumberText.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "data/GoodsItem.h"
#include "model/History.h"
#include "model/LordLevel.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/goods/TakeGoodsTableView.h"

namespace {

constexpr Vec2 kFramePlace{12, 10};
constexpr float kTextGap = 12;
constexpr float kNameSize = 16;
constexpr float kCountSize = 14;
constexpr Color3B kNameColor{255, 123, 0};

std::string amountText(int goodsId, int amount) {
    return goodsId == kLordExp ? lordExpText(amount) : IntToString(amount);
}

} // namespace

bool TakeGoodsCell::init(const TakeGoodsTableView* owner) {
    list = owner;
    frame = addPicture(this, "img_ui/bg_frame/eq_frame48w.png", kFramePlace, kAtBottomLeft);
    const Size size = frame->getContentSize();
    icon = addCentred(frame, itemSprite(0));
    icon->setScale(0.8f);
    stars = addPicture(frame, starPicture(1), {size.width / 2, 2}, kAtBottom);
    stars->setScale(0.8f);

    const float textX = kFramePlace.x + size.width + kTextGap;
    // Both texts are placed by the frame's height: for a frame 50 high the name lies at 10 + 40 -
    // 5 = 45, the amount at 10 + 12.5 - 3 = 19.5.
    nameLabel = addLabel(this, "", {.size = kNameSize, .color = kNameColor, .anchor = kAtLeft},
                         {textX, kFramePlace.y + size.height / 5 * 4 - 5});
    countLabel =
        addLabel(this, "", {.size = kCountSize, .anchor = kAtLeft}, {textX, kFramePlace.y + size.height / 4 - 3});
    addPicture(this, "img_ui/bg/bg37.png", {2, 0}, kAtBottomLeft);
    return true;
}

// An item that no table knows shows the question mark and its amount.
void TakeGoodsCell::show(int row) {
    // Row and id must exist in the list's maps, as at() throws otherwise.
    const int goodsId = list->getmyGoodIdList().at(row);
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    showItem(icon, goodsId);
    nameLabel->setString(item ? item->name : "");
    countLabel->setString(amountText(goodsId, list->getmyGoodsList().at(goodsId)));
    showQuality(item);
}

void TakeGoodsCell::showQuality(const GoodsItem* item) {
    // Sets the stars and the frame in both cases, so nothing of an earlier row remains. It also
    // covers a null item, which keeps the calls below from reaching one.
    const bool hasStars = item && item->star >= 1;
    stars->setVisible(hasStars);
    if (hasStars) uiSetPicture(stars, starPicture(item->GetUIStar()));
    uiSetPicture(frame, Fmt("img_ui/bg_frame/new_48/eq_frame48w_%d.png", hasStars ? item->GetUIBgFrame() : 0));
}
