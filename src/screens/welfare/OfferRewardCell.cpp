/*
 * Draws one tier of a bounty as a list row that is built once and refilled for each tier it shows.
 * showTier asks the panel for the tier and its state, and from these sets the texts, the button or
 * stamp, and through showRewards the icons. The cell stores no tier data; it reads the panel anew
 * each time. A tap goes back to the panel, which decides what it means.
 */
#include "screens/welfare/OfferRewardCell.h"

#include "screens/welfare/BountyPanel.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/GoodsStrip.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kPale{242, 242, 242}, kRed{224, 27, 11}, kYellow{255, 215, 0};

} // namespace

bool OfferRewardCell::init(BountyPanel* owner, const TierStrip& wanted) {
    // A plain pointer, used at each show and tap, so the panel must outlive its cells.
    panel = owner;
    look = wanted;
    ground = addPicture(this, "img_ui/recharge/cont_2.png", {0, 4}, kAtBottomLeft);
    const Size size = ground->getContentSize();
    const float middle = size.height / 2;
    title = addLabel(ground, "", {.size = 16, .color = kYellow, .anchor = kAtBottomLeft}, {15, 64});
    rewards = uiAdd(ground, GoodsStrip::create({.view = {330, 60}, .margin = look.margin, .foldsCounts = true}),
                    {40, 5}, kAtBottomLeft);
    // Ticks and locks are placed by the icons' own positions, so their node stands at the strip's
    // origin. The higher z-order draws them over the icons.
    marks = uiAdd(rewards, Node::create(), {});
    marks->setLocalZOrder(1);
    progress = addLabel(ground, "", {.size = 14}, {410, middle});
    // The index is asked for at the tap and not captured, since the cell may show another row by
    // then.
    button = addButton(ground, "menuItem",
                       {.picture = "img_ui/recharge/btn_clickable.png",
                        .caption = LL("lingqu"),
                        .text = {.size = 20},
                        .anchor = kAtRight},
                       {size.width - 21, middle}, [this] { panel->tapTier(getIndex()); });
    stamp = addPicture(ground, "img_ui/text/text70.png", {size.width - 22, middle}, kAtRight);
    return ListCell::init();
}

void OfferRewardCell::showTier(int row) {
    // A derived cell can pass kNoTier to hide all of this. The return has to precede getTier, for
    // which -1 is no row.
    ground->setVisible(row != kNoTier);
    if (row == kNoTier) return;
    const ActiveElemGoodsData& shown = panel->getTier(row);
    const Bounty& bounty = panel->getBounty();
    const TierState state = bounty.stateOf(shown);
    title->setString(shown.title);
    progress->setString(Fmt("%d/%d", bounty.score, shown.price));
    progress->setTextColor(Color4B(state == TierState::locked ? kRed : kPale));
    // Both states concern the pass, so they share the second button picture and caption. needsPass
    // leaves the button enabled, so its tap still reaches tapTier.
    const bool isForPass = state == TierState::needsPass || state == TierState::claimableWithPass;
    button->setPicture(Fmt("img_ui/recharge/btn_clickable%s.png", isForPass ? "_2" : ""));
    button->setCaption(LL(isForPass ? "gaojilingqu" : "lingqu"));
    button->setEnabled(state != TierState::locked);
    button->setVisible(state != TierState::received);
    stamp->setVisible(state == TierState::received);
    showRewards(row);
}

// The free reward, and after a gap that of the pass.
void OfferRewardCell::showRewards(int row) {
    const TierState state = panel->getBounty().stateOf(panel->getTier(row));
    // Icons and marks live in separate nodes and must be emptied together, or old ticks would lie
    // over new goods.
    rewards->clear();
    marks->removeAllChildren();
    bool isInGap = true;
    for (const ActiveGoods& goods : panel->getTier(row).goods) {
        const bool isForPass = goods.type > 0;
        // The exchange lets the gap in once, before the first goods of the pass. This counts on
        // the free goods coming first in the tier.
        if (isForPass && std::exchange(isInGap, false)) rewards->addGap(look.gap);
        HumbleGoodsSprite* icon = rewards->add(goods.goodID, goods.count);
        if (isForPass && look.setsPassApart) icon->setSpecialShow(true);
        // The icon's position is the middle of its left edge, so half its width leads to its
        // centre.
        const Vec2 middle = icon->getPosition() + Vec2(icon->getContentSize().width / 2, 0);
        // Relies on the order of TierState: past claimable the free goods are ticked, past
        // claimableWithPass those of the pass too. New or moved values change the ticks.
        if (state > (isForPass ? TierState::claimableWithPass : TierState::claimable))
            addPicture(marks, "img_ui/recharge/fuli/true.png", middle);
        // The lock depends on the pass alone, so it shows on tiers not yet reached as well.
        if (!isForPass || panel->getBounty().hasPass) continue;
        Sprite* lock = addPicture(marks, "img_ui/bg_frame/lock_frame48.png", middle);
        if (!look.setsPassApart) continue;
        lock->setScale(0.3f);
        lock->setAnchorPoint(kAtTopRight);
        // Half the icon's size leads from its centre to the upper right corner. For an icon of 60
        // by 60 the lock's corner lies 28 right and 28 up.
        lock->setPosition(middle + middleOf(icon) - Vec2(2, 2));
    }
}
