/*
 * Offers one pack of goods for money until a countdown ends. init builds the banner, the pack and
 * its button; refresh fills them from the first row of the entry and keeps a pointer to that row
 * in pack. The progress in the hub's state decides between the buy button and the bought stamp. A
 * click goes to clickBuyMenu, which asks first if the player owns part of the pack, and then to
 * the host, which does the buying.
 */
#include "screens/activity_hub/OperateTimelimitGiftLayer.h"

#include "screens/activity_hub/PanelBanner.h"
#include "screens/shops/MallOffers.h"
#include "ui/dialogs/Question.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/GoodsStrip.h"

namespace {

constexpr float kMargin = 20;

// What the player has of it already; empty when nothing. A general comes before an outfit.
std::string ownedPartOf(const ActiveElemGoodsData& pack) {
    // A general who is owned ends the search at once, even after an outfit has been found. Of
    // several outfits the first is kept, while the loop goes on in case a general follows.
    std::string owned;
    for (const ActiveGoods& each : pack.goods) {
        const GoodsItem* item = vxData->m_mGoodsItem[each.goodID];
        if (!item) continue;
        if (item->heroid > 0 && history->isOwnActor(item->heroid)) return Fmt("%s:%s", LL("wujiang"), item->name);
        if (item->shizhuang > 0 && owned.empty() && history->isOwnFashionGood(each.goodID))
            owned = Fmt("%s:%s", LL("shizhuang"), item->name);
    }
    return owned;
}

const SignsInPanel<OperateTimelimitGiftLayer> kPanel("GiftLayer",
                                                     {{kActivityHub, ActivityType::timedGift, kStatusRequest}});

} // namespace

bool OperateTimelimitGiftLayer::init() {
    if (!YxLayer::init()) return false;
    Sprite* banner = addPanelBanner(this, "img_ui/recharge/text_16.png");
    title = addLabel(
        banner, "",
        {.size = 16, .color = {242, 242, 242}, .outline = Color4B(51, 51, 51, 255), .anchor = kAtBottomLeft}, {28, 6});
    timeLeft = addBannerTime(banner);
    addPack();
    return true;
}

void OperateTimelimitGiftLayer::addPack() {
    Sprite* ground = addPicture(this, "img_ui/recharge/cont_14.png", {3, 276}, kAtTopLeft);
    const Size size = ground->getContentSize();
    description = addLabel(ground, "", {.size = 16, .anchor = kAtTopLeft, .width = size.width - 2 * kMargin},
                           {kMargin, size.height - 14});
    addLabel(ground, LL("jianglineirong"), {.size = 16, .color = {255, 255, 166}, .anchor = kAtTopLeft},
             {kMargin, size.height - 112});
    goods = uiAdd(ground, GoodsStrip::create({.view = {size.width - 2 * kMargin, 56}}), {kMargin, size.height - 198},
                  kAtBottomLeft);

    Sprite* foot = addPicture(ground, "img_ui/recharge/cont_12.png", {size.width / 2, 2}, kAtBottom);
    buyButton = addButton(foot, "menuItem", {.picture = "img_ui/actor_info/0_0007_btn6.png"}, middleOf(foot),
                          [this] { clickBuyMenu(); });
    const Vec2 middle = middleOf(buyButton);
    // The word, the line and the price are children of the button, so they vanish with it when
    // setElemReceived hides it.
    addLabel(buyButton, LL("goumai"), {.anchor = kAtRight}, middle - Vec2(10, 0));
    addPicture(buyButton, "img_ui/activity/line.png", middle);
    price = addLabel(buyButton, "", {.anchor = kAtLeft}, middle + Vec2(8, 0));
    boughtStamp = addPicture(foot, "img_ui/recharge/text_17.png", middleOf(foot));
}

void OperateTimelimitGiftLayer::refresh(ActiveElemData& entry, const HubState& state) {
    title->setString(entry.contentSTR);
    // Undoes the end of an earlier countdown, whose callback has disabled the button.
    buyButton->setEnabled(true);
    countToEnd(timeLeft, entry, [this] { buyButton->setEnabled(false); });
    host->setClaimable(false); // it has been seen
    pack = entry.rows.empty() ? nullptr : &entry.rows.front();
    // Cleared before the early return, so that no goods of an earlier pack stay behind.
    goods->clear();
    // Without a pack the buy button is hidden, as its click reads pack unchecked.
    if (!pack) return setElemReceived(true);
    description->setString(pack->msg);
    for (const ActiveGoods& each : pack->goods) goods->add(each.goodID, each.count);
    price->setString(productPriceText(pack->payName, pack->price, " "));
    // The purchases are counted under key 1. A missing key and a count of 0 both mean not bought;
    // a count of 1 shows the stamp.
    const auto bought = state.progress.find(1);
    setElemReceived(bought != state.progress.end() && bought->second != 0);
}

void OperateTimelimitGiftLayer::setElemReceived(bool isBought) {
    buyButton->setVisible(!isBought);
    boughtStamp->setVisible(isBought);
}

void OperateTimelimitGiftLayer::clickBuyMenu() {
    const std::string owned = ownedPartOf(*pack);
    // With nothing owned the purchase starts without a question; otherwise the text names the part
    // he has, and only his consent leads to buy.
    if (owned.empty()) return host->buy(pack->gid);
    Node* const hub = getParent()->getParent(); // a question lies on the whole screen
    askQuestion(hub, Fmt("%s%s%s", LL("yyy"), owned, LL("yyygm")), [this] { host->buy(pack->gid); });
}
