/*
 * Holds two popups of the bounty: the offer of its pass and a picture that explains it. For the
 * offer, one init sums the pass rewards of all tiers and hands them to the other, which draws any
 * pass from totals and a product name. Its button closes the popup first and then either starts
 * the purchase or shows a message. Both popups also close on a tap outside their panel.
 */
#include "screens/welfare/OfferRewardBuyLayer.h"

#include "data/Bounds.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Kit.h"

bool OfferRewardBuyLayer::init(const std::vector<ActiveElemGoodsData>& tiers, std::function<void()> buy) {
    // Goods of a type above 0 belong to the pass; the free ones are left out. The same goods in
    // several tiers become one entry: 5 in one tier and 10 in another show as 15. The map also
    // sorts the icons by goods id.
    std::map<int, int> totals;
    for (const ActiveElemGoodsData& tier : tiers)
        for (const ActiveGoods& goods : tier.goods)
            if (goods.type > 0) totals[goods.goodID] = boundedCount(totals[goods.goodID] + goods.count);
    // The first tier's product stands for the whole pass, so the tiers are taken to share it.
    return init(totals, tiers.empty() ? "" : tiers.front().payName, std::move(buy));
}

bool OfferRewardBuyLayer::init(const std::map<int, int>& totals, const std::string& payName,
                               std::function<void()> buy) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 150}));
    Sprite* panel = addPicture(this, "img_ui/general/pic_2.png", uiScreenCentre());
    const Size size = panel->getContentSize();
    addLabel(panel, LL("gaojixuanshanglingbuy"), {.size = 24, .color = {255, 210, 129}, .anchor = kAtTop},
             {size.width / 2, size.height - 14});
    addLabel(panel, LL("gaojixuanshanglingbuyinfo"), {.size = 16, .anchor = kAtTop, .width = 340},
             {size.width / 2, size.height - 80});
    addRewards(panel, totals);

    // Null when the product table has no such entry. The button then carries a plain caption in
    // place of the price, and a tap shows a message without calling buy.
    const PurchaseData* product = vxData->m_mVxPayData[payName];
    addButton(panel, "buy",
              {.picture = "img_ui/event/_0021_button2.png",
               .caption = product ? product->getPrePriceStr() : LL("queding"),
               .text = {.size = 20},
               .captionShift = {0, 3},
               .anchor = kAtBottom},
              {size.width / 2, 3}, [this, isSold = product != nullptr, buy = std::move(buy)] {
                  // Leaving the parent can drop the last reference to the layer, and with it the
                  // button and this very function with its captures. The extra reference holds
                  // them until the tap is handled.
                  const RefPtr<Node> keep(this);
                  removeFromParent();
                  isSold ? buy() : toast(LL("jfxxyw"));
              });
    closeOnTapOutside(this, panel);
    return true;
}

// Six in a line, around the middle.
void OfferRewardBuyLayer::addRewards(Node* panel, const std::map<int, int>& totals) {
    constexpr int kColumns = 6, kStep = 60;
    const int widest = std::min(static_cast<int>(totals.size()), kColumns);
    int place = 0;
    for (const auto& [goodsId, count] : totals) {
        // The widest line sets the left edge for all lines. Three goods stand at x -60, 0 and 60;
        // of eight, the last is in the second line at x -90, y -50.
        const int x = kStep * (place % kColumns) - kStep / 2 * (widest - 1), y = 10 - kStep * (place / kColumns);
        auto* icon = HumbleGoodsSprite::create(goodsId, count, 0.8f, false, true);
        // Folding is set before updataShow, so that the count is written again in its folded form.
        icon->setNumIsFold();
        icon->updataShow(goodsId, count);
        uiAdd(panel, icon, middleOf(panel) + Vec2(static_cast<float>(x), static_cast<float>(y)));
        ++place;
    }
}

// The number is part of the file name, so each value passed needs its own sjtext picture.
bool OfferRewardTipsLayer::init(int picture) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kGuideVeil));
    Sprite* panel = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
    addPicture(panel, Fmt("img_ui/recharge/fuli/sjtext_%d.png", picture), middleOf(panel));
    closeOnTapOutside(this, panel);
    return true;
}
