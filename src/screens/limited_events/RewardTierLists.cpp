/*
 * Gives tier n the title and goods list numbered n in the layout, counting from 0. The panel must
 * have parts for as many tiers as it is given; the hidden cell serves each list.
 */
#include "screens/limited_events/RewardTierLists.h"

#include "screens/limited_events/GoodsCells.h"
#include "ui/kit/LayoutParts.h"

void showRewardTiers(Node* panel, const std::vector<RewardTier>& tiers) {
    auto* cell = cellPart<Widget>(panel, "rewardCell");
    cell->setVisible(false);
    for (int tier = 0; tier < std::ssize(tiers); ++tier) {
        cellPart<Text>(panel, Fmt("text_rewardTitle_%d", tier).c_str())->setString(tiers[tier].title);
        Node* ground = cellPart(panel, Fmt("img_rewardBg_%d", tier).c_str());
        showGoodsCells(cellPart<ListView>(ground, "list_rewardList"), cell, tiers[tier].rewards,
                       {.holder = "iconNode", .iconScale = 0.7f});
    }
}
