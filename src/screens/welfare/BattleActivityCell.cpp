#include "screens/welfare/BattleActivityCell.h"

#include "screens/welfare/NewBattleActivityLayer.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/GoodsStrip.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color3B kPale{242, 242, 242}, kRed{224, 27, 11}, kYellow{255, 215, 0};

} // namespace

bool BattleActivityCell::init(NewBattleActivityLayer* owner) {
    panel = owner;
    buildTier();
    buildTask();
    return true;
}

void BattleActivityCell::buildTier() {
    tier.ground = addPicture(this, "img_ui/recharge/cont_2.png", {0, 4}, kAtBottomLeft);
    const Size size = tier.ground->getContentSize();
    const float middle = size.height / 2;
    tier.title = addLabel(tier.ground, "", {.size = 16, .color = kYellow, .anchor = kAtBottomLeft}, {15, 64});
    tier.rewards = uiAdd(tier.ground, GoodsStrip::create({.view = {330, 60}, .margin = 5}), {40, 5}, kAtBottomLeft);
    tier.marks = uiAdd(tier.rewards, Node::create(), {});
    tier.marks->setLocalZOrder(1);
    tier.progress = addLabel(tier.ground, "", {.size = 14}, {410, middle});
    tier.button = addButton(tier.ground, "menuItem",
                            {.picture = "img_ui/recharge/btn_clickable.png",
                             .caption = LL("lingqu"),
                             .text = {.size = 20},
                             .anchor = kAtRight},
                            {size.width - 21, middle}, [this] { panel->tapTier(getIndex()); });
    tier.stamp = addPicture(tier.ground, "img_ui/text/text70.png", {size.width - 22, middle}, kAtRight);
}

void BattleActivityCell::buildTask() {
    task.ground = addPicture(this, "img_ui/recharge/fuli/pannel1_2.png", {0, 4}, kAtBottomLeft);
    const Size size = task.ground->getContentSize();
    const float middle = size.height / 2;
    addLabel(task.ground, LL("xsl"), {.size = 22, .color = {238, 201, 0}, .outline = Color4B::BLACK, .anchor = kAtLeft},
             {12, 42});
    task.points = addLabel(task.ground, "", {.size = 16, .anchor = kAtLeft}, {20, 18});
    task.title = addLabel(task.ground, "", {.color = kYellow}, {260, 32});
    task.progress =
        addLabel(task.ground, "", {.size = 14, .color = kPale, .anchor = kAtRight}, {size.width - 150, middle});
    task.button = addButton(task.ground, "menuItem",
                            {.picture = "img_ui/city_battle/btn_4_2.png",
                             .caption = LL("quwancheng"),
                             .text = {.size = 16},
                             .anchor = kAtRight},
                            {size.width - 10, middle}, [this] { panel->tapTask(getIndex()); });
    task.stamp = addPicture(task.ground, "img_ui/recharge/fuli/text_2.png", {size.width - 25, middle}, kAtRight);
}

void BattleActivityCell::show(int row) {
    const bool isTier = panel->showsTiers();
    tier.ground->setVisible(isTier);
    task.ground->setVisible(!isTier);
    isTier ? showTier(row) : showTask(row);
}

void BattleActivityCell::showTier(int row) {
    const ActiveElemGoodsData& shown = panel->getTier(row);
    const Bounty& bounty = panel->getBounty();
    const TierState state = bounty.stateOf(shown);
    tier.title->setString(shown.title);
    tier.progress->setString(Fmt("%d/%d", bounty.score, shown.price));
    tier.progress->setTextColor(Color4B(state == TierState::locked ? kRed : kPale));
    const bool isForPass = state == TierState::needsPass || state == TierState::claimableWithPass;
    tier.button->setPicture(Fmt("img_ui/recharge/btn_clickable%s.png", isForPass ? "_2" : ""));
    tier.button->setCaption(LL(isForPass ? "gaojilingqu" : "lingqu"));
    tier.button->setEnabled(state != TierState::locked);
    tier.button->setVisible(state != TierState::received);
    tier.stamp->setVisible(state == TierState::received);
    showRewards(row);
}

// The free reward, and after a gap that of the pass, in frames of its own.
void BattleActivityCell::showRewards(int row) {
    constexpr float kGap = 15;
    const TierState state = panel->getBounty().stateOf(panel->getTier(row));
    tier.rewards->clear();
    tier.marks->removeAllChildren();
    bool isInGap = true;
    for (const ActiveGoods& goods : panel->getTier(row).goods) {
        const bool isForPass = goods.type > 0;
        if (isForPass && std::exchange(isInGap, false)) tier.rewards->addGap(kGap);
        HumbleGoodsSprite* icon = tier.rewards->add(goods.goodID, goods.count);
        icon->setNumIsFold();
        icon->updataShow(goods.goodID, goods.count);
        if (isForPass) icon->setSpecialShow(true);
        const Vec2 middle = icon->getPosition() + Vec2(icon->getContentSize().width / 2, 0);
        if (state > (isForPass ? TierState::claimableWithPass : TierState::claimable))
            addPicture(tier.marks, "img_ui/recharge/fuli/true.png", middle);
        if (isForPass && !panel->getBounty().hasPass)
            addPicture(tier.marks, "img_ui/bg_frame/lock_frame48.png", middle + middleOf(icon) - Vec2(2, 2),
                       kAtTopRight)
                ->setScale(0.3f);
    }
}

void BattleActivityCell::showTask(int row) {
    const BountyTask& shown = panel->getTask(row);
    task.points->setString(Fmt("+%d", shown.points));
    task.title->setString(shown.text);
    task.progress->setString(Fmt("%d/%d", shown.target > 1 ? shown.progress : 0, shown.target));
    task.progress->setVisible(!shown.isDone);
    task.button->setVisible(!shown.isDone);
    task.stamp->setVisible(shown.isDone);
}
