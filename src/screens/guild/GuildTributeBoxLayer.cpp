/*
 * Fills one reward box with a sprite for each goods id, in ascending order of the ids.
 */
#include "screens/guild/GuildTributeBoxLayer.h"

#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/goods/RewardBox.h"

bool GuildTributeBoxLayer::init(const std::map<int, int>& goods) {
    if (!YxLayer::init()) return false;
    // The division drops the remainder: three kinds give 1, four give 2, and an empty map still
    // gives 1.
    RewardBox box(this, 14, static_cast<int>(goods.size()) / 4 + 1);
    for (const auto& [goodsId, count] : goods) box.add(HumbleGoodsSprite::create(goodsId, count, 0.8f, false, true));
    return true;
}
