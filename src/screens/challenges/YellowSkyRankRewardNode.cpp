/*
 * Lists the ranking brackets, each with its range of ranks and a row of reward icons. The layout
 * supplies one sample bracket and one sample slot, which are copied for every row and every
 * reward.
 */
#include "screens/challenges/YellowSkyRankRewardNode.h"

#include "screens/rankings/RankRange.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr float kSlotSide = 44;
constexpr size_t kSlotsInSight = 4;

} // namespace

bool YellowSkyRankRewardNode::init() {
    if (!YxLayer::init() || !initElemShow()) return false;
    loadDataToShow();
    return true;
}

bool YellowSkyRankRewardNode::initElemShow() {
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("YellowSkyRankRewardNode.csb");
    Widget *panel = nullptr, *bracket = nullptr, *closeButton = nullptr;
    if (!assignUINode(panel, "pLayout") || !assignUINode(slot, "img_bg") || !assignUINode(brackets, "pList") ||
        !assignUINode(bracket, "pItemCell") || !assignUINode(closeButton, "btn_close"))
        return false;
    // The list retains its model, so the bracket survives the clearing that follows.
    brackets->setItemModel(bracket);
    brackets->removeAllItems();
    brackets->setScrollBarEnabled(false);
    addBtnEvent(closeButton, [this, panel] { runFadeOutAction(panel, true); });
    return true;
}

void YellowSkyRankRewardNode::loadDataToShow() {
    for (const auto& [_, row] : vxData->m_mBossWarRank) {
        brackets->pushBackDefaultItem();
        // The copy of the model was just appended, so it is the last item.
        Widget* bracket = brackets->getItems().back();
        cellPart<Text>(bracket, "tex_rank")->setString(rankRangeText(row->rank));
        showReward(cellPart<ListView>(bracket, "list_reward"), row->reward);
    }
}

// A short list shrinks to its slots, so that they stand in the middle of the column.
void YellowSkyRankRewardNode::showReward(ListView* slots, const GroupMap& reward) const {
    // The copied bracket may bring sample slots along, so its list is emptied first.
    slots->removeAllItems();
    slots->setScrollBarEnabled(false);
    for (const auto& [_, goods] : reward) {
        HumbleGoodsSprite* icon = HumbleGoodsSprite::create(1, 1, 0.7f, false, false);
        icon->updataShow(goods[0], goods[1]);
        uiAdd(appendCopy(slots, slot), icon, {kSlotSide / 2, kSlotSide / 2});
    }
    // Three rewards make the list 3 * 44 = 132 points wide, and none make it 0. From four on, it
    // keeps the width of the layout.
    if (reward.size() < kSlotsInSight)
        slots->setContentSize({kSlotSide * static_cast<float>(reward.size()), slots->getContentSize().height});
}
