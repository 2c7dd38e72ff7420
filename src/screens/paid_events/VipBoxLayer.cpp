/*
 * Lists the goods of one VIP level's free reward in a box, four to a row, each with its amount; a
 * level without data gives an empty box.
 */
#include "screens/paid_events/VipBoxLayer.h"

#include "ui/goods/GoodsElemSprite.h"
#include "ui/goods/RewardBox.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kCountEdge{17, 17, 17, 255};

} // namespace

bool VipBoxLayer::init(int level) {
    if (!YxLayer::init()) return false;
    const VipData* design = vxData->m_mVipData[level];
    const IntMap goods = design ? design->reword : IntMap();
    // Adding 3 before dividing rounds the rows up: 4 goods make 1 row, 5 make 2.
    RewardBox box(this, 18, (static_cast<int>(goods.size()) + 3) / 4);
    for (const auto& [goodsId, count] : goods) {
        GoodsElemSprite* icon = GoodsElemSprite::create(goodsId, 1, 0.8f, false);
        icon->setSupDrag(true);
        box.add(icon);
        icon->updateSprite(goodsId, 1, 0);
        // Amounts below 1 get no number.
        if (count < 1) continue;
        addLabel(icon, std::to_string(count),
                 {.size = 12, .color = {240, 240, 240}, .outline = kCountEdge, .anchor = kAtBottom},
                 {middleOf(icon).x, 14});
    }
    return true;
}
