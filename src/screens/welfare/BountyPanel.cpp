/*
 * Does what the bounty's panels have in common: the header, the merging of results, and the taps
 * on tiers. Each refresh and each claim's reply goes into bounty, from which updateShow redraws
 * and tells the host whether something can be claimed. A derived panel has to call addHeader
 * before the first refresh, which writes to the header's nodes, and refresh sets the entry that
 * the tiers are read from.
 */
#include "screens/welfare/BountyPanel.h"

#include "screens/welfare/OfferRewardBuyLayer.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/dialogs/Question.h"
#include "ui/kit/Kit.h"

Sprite* BountyPanel::addHeader(float plateRight) {
    Sprite* header = addPicture(this, "img_ui/recharge/cont_13.png", {3, 284}, kAtBottomLeft);
    const Size size = header->getContentSize();
    menuItem = addButton(
        header, "buyPass",
        {.picture = "img_ui/recharge/icon_6.png", .disabledPicture = "img_ui/recharge/icon_6_1.png", .anchor = kAtLeft},
        {0, size.height / 2}, [this] { offerPass(); });
    Sprite* plate =
        addPicture(header, "img_ui/recharge/cont_17.png", {size.width - plateRight, size.height - 4}, kAtTopRight);
    scoreLab = addLabel(plate, "", {.size = 14}, middleOf(plate));
    endTimeLab =
        addLabel(header, "",
                 {.size = 14, .color = {240, 240, 240}, .outline = Color4B(17, 17, 17, 200), .anchor = kAtBottomRight},
                 {size.width - 20, 4});
    return header;
}

void BountyPanel::refresh(ActiveElemData& shown, const HubState& state) {
    // take keeps what a result leaves out, so without this the claims of one entry would carry
    // over to another.
    if (entry != &shown) bounty = {};
    entry = &shown;
    // Stored before countToEnd reads the entry; a result without a positive end time leaves the
    // known one.
    if (const int64_t end = jsonLong(state.result, "endTime"); end > 0) shown.endTime = end;
    bounty.take(state.result);
    countToEnd(endTimeLab, shown);
    updateShow();
}

void BountyPanel::claimed(int, const Json::Value& result) {
    bounty.take(result);
    updateShow();
}

void BountyPanel::updateShow() {
    host->setClaimable(std::ranges::any_of(entry->rows, [this](const auto& tier) { return bounty.isClaimable(tier); }));
    scoreLab->setString(Fmt(LL("xuanshangling"), bounty.score));
    menuItem->setEnabled(!bounty.hasPass);
    reloadKeepingPlace();
}

// A locked or fully received tier matches neither condition, so a tap on it does nothing.
void BountyPanel::tapTier(int row) {
    const ActiveElemGoodsData& tier = getTier(row);
    if (bounty.isClaimable(tier)) host->claim(tier.gid);
    if (bounty.stateOf(tier) != TierState::needsPass) return;
    DJPopLayer* question = askQuestion(this, LL("kqgjxsl"), [this] { offerPass(); });
    // The question is a child of this panel, so the screen's corner is converted to the panel's
    // space: for an unscaled panel at (100, 50) that is (-100, -50).
    question->setPosition(convertToNodeSpace({})); // over the whole screen
}

void BountyPanel::offerPass() {
    // The callback may run after this panel is gone, hence the weak pointer. The purchase goes
    // under the gid of the first tier, so the entry needs at least one row.
    openScreen(OfferRewardBuyLayer::create(entry->rows, [panel = Weak<BountyPanel>(this)] {
        if (panel) panel->host->buy(panel->entry->rows.front().gid);
    }));
}
