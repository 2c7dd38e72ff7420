/*
 * Puts a header with the activity's text above a list of tiers, and leaves the tiers' data and
 * taps to BountyPanel. init builds the empty parts; updateShow fills them from entry.
 */
#include "screens/welfare/OfferRewardWelfareLayer.h"

#include "screens/welfare/OfferRewardBuyLayer.h"
#include "screens/welfare/OfferRewardCell.h"
#include "ui/kit/Kit.h"

bool OfferRewardWelfareLayer::init() {
    if (!ListLayer::init()) return false;
    Sprite* header = addHeader(57);
    titleLab = addLabel(header, "", {.size = 16, .anchor = kAtTopLeft, .width = 260}, {170, 60});
    // The entry is read at the tap, so init does not need it to be set.
    addButton(header, "iconItem", {.picture = "img_ui/guide/explain_hero_sign.png", .anchor = kAtBottomRight},
              {600, 33}, [this] { openScreen(OfferRewardTipsLayer::create(entry->specialType)); });
    Sprite* body = addPicture(this, "img_ui/recharge/cont_1.png", {3, 0}, kAtBottomLeft);
    addList(body, {.view = {594, 262}, .cell = {592, 98}}, {8, 8});
    return true;
}

void OfferRewardWelfareLayer::updateShow() {
    titleLab->setString(entry->contentSTR);
    BountyPanel::updateShow();
}

ListCell* OfferRewardWelfareLayer::makeCell() { return createRef<OfferRewardCell>(this); }
