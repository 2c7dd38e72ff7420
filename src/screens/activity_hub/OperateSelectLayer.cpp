/*
 * Fills up to three cards with goods and hands the id of the one taken to the callback.
 */
#include "screens/activity_hub/OperateSelectLayer.h"

#include "ui/goods/HumbleGoodsSprite.h"

bool OperateSelectLayer::init(const std::vector<ActiveGoods>& goods, Chosen whenChosen) {
    if (!init(LL("zyxwpzrxyg"), LL("qxzwp"))) return false;
    options = goods;
    chosen = std::move(whenChosen);
    options.resize(std::min<size_t>(options.size(), kCards));
    for (const ActiveGoods& option : options) {
        const GoodsItem* item = vxData->m_mGoodsItem[option.goodID];
        if (!item) {
            // Unknown goods still get an empty card, so that card numbers and options stay in
            // step.
            addCard(nullptr, "");
            continue;
        }
        auto* icon = HumbleGoodsSprite::create(option.goodID, option.count, 1, false, true);
        icon->setThisSwallow(true);
        addCard(icon, item->name);
        if (item->heroid > 0 && history->isOwnActor(item->heroid)) barCard("img_ui/recharge/text_10.png");
    }
    return true;
}

void OperateSelectLayer::take(int card) {
    // Cards count from 1, so card 2 is options[1]. The callback runs before the layer is removed,
    // which may destroy it.
    chosen(options[card - 1].goodID);
    removeFromParent();
}
