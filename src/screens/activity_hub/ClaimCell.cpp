/*
 * Builds the common part of a reward row, which is a strip of goods with a button and a stamp at
 * the right edge, and fills it for a given state. A derived row calls init once with its ground
 * and then showReward whenever it shows another reward.
 */
#include "screens/activity_hub/ClaimCell.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/GoodsStrip.h"
#include "ui/kit/Kit.h"

bool ClaimCell::init(Sprite* ground, const Vec2& goodsPlace, std::function<void()> claim) {
    constexpr Size kGoods{260, 56};
    // The strip hangs by its lower left corner, so half its height, 28, is taken off to centre it
    // on goodsPlace.
    strip = uiAdd(ground, GoodsStrip::create({.view = kGoods, .foldsCounts = true}),
                  goodsPlace - Vec2(0, kGoods.height / 2), kAtBottomLeft);
    const Vec2 right(ground->getContentSize().width - 21, middleOf(ground).y);
    button = addButton(ground, "menuItem",
                       {.picture = "img_ui/recharge/btn_clickable.png",
                        .captionPicture = "img_ui/recharge/text_6.png",
                        .anchor = kAtRight},
                       right, std::move(claim));
    stamp = addPicture(ground, "img_ui/text/text70.png", right - Vec2(1, 0), kAtRight);
    stamp->setName("receiveSp");
    return ListCell::init();
}

void ClaimCell::showReward(const std::vector<ActiveGoods>& goods, State state) {
    // Cleared first, or goods shown earlier would stay in the strip.
    strip->clear();
    for (const ActiveGoods& each : goods) strip->add(each.goodID, each.count);
    // Button and stamp share one place, so just one of them shows. A locked row keeps its button,
    // but disabled.
    button->setVisible(state != State::received);
    button->setEnabled(state == State::claimable);
    stamp->setVisible(state == State::received);
}
