/*
 * Measures how long the finger stays and picks the answer on release. onTouchBegan notes the time
 * once the base class has taken the touch, and onTouchEnded compares it with kLongPress: a shorter
 * press runs clickCallback, a longer one holdCallback or, without one, showInfo.
 */
#include "ui/goods/HoldPressEnableGoodsElemSprite.h"

#include "core/ChessSound.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int64_t kLongPress = 200; // milliseconds
constexpr int kAboveChoice = 13;    // choices lie there too

} // namespace

HoldPressEnableGoodsElemSprite* HoldPressEnableGoodsElemSprite::create(int id, int count, float scale, bool warItem) {
    return createRef<HoldPressEnableGoodsElemSprite>(id, count, scale, warItem);
}

HoldPressEnableGoodsElemSprite* HoldPressEnableGoodsElemSprite::create(HistoryGoods* item, float scale) {
    return createRef<HoldPressEnableGoodsElemSprite>(item, scale);
}

bool HoldPressEnableGoodsElemSprite::onTouchBegan(Touch* touch, Event* event) {
    if (!GoodsElemSprite::onTouchBegan(touch, event)) return false;
    pressTimeMs = ITools::getInstance()->getcurrTimemSec();
    return true;
}

void HoldPressEnableGoodsElemSprite::onTouchEnded(Touch*, Event*) {
    if (!std::exchange(pressed, false)) return;
    const bool held = ITools::getInstance()->getcurrTimemSec() - pressTimeMs >= kLongPress;
    // 199 ms is a tap, 200 a long press. The callback runs from a copy, so it stays whole even if
    // it replaces the stored one. A tap without a callback does nothing.
    if (const auto answer = held ? holdCallback : clickCallback) return answer(this);
    if (held) showInfo();
}

void HoldPressEnableGoodsElemSprite::showInfo() {
    if (goodsId < 1) return;
    const HistoryGoods plain(goodsId);
    if (plain.isConsume())
        openConsumeInfo(goodsId, kAboveChoice);
    else
        openItemInfo(goods ? *goods : plain, kAboveChoice);
}
