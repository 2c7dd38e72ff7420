/*
 * Builds the dialog for buying several of one offer; choose() keeps count, price and buy button in
 * step, and confirming hands the count to the caller and closes the dialog.
 */
#include "screens/activity_hub/DiscountShopBuyLayer.h"

#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Stepper.h"

bool DiscountShopBuyLayer::init(const ActiveElemGoodsData& offer, int bought, const Confirmed& confirmed) {
    if (!YxLayer::init()) return false;
    if (!offer.consume.empty()) cost = offer.consume.front();
    // With a limit of 5 and 3 bought, 2 remain. The minimum of 1 keeps the range of std::clamp in
    // choose() valid.
    most = std::max(offer.time - bought, 1);
    addPanel(0, nullptr);
    addTitle(offer.title);
    const auto [frame, strip] = addShowcase();
    addCentred(frame, itemSprite(offer.img));
    addLabel(strip, LF("goumaicishudd", bought, offer.time), {.size = 16}, middleOf(strip));
    addQuestion(158);
    countLabel = addStepper(panel, {middleOf(panel).x, 120}, [this](int step) { choose(count + step); });
    addCloseButton(151);
    Sprite* currency = itemSprite(cost.goodID);
    currency->setScale(0.7f);
    buyButton = addPriceButton("goumai", 317, currency, "", [this, confirmed] {
        // Confirming and closing may release the layer while its own callback still runs; this
        // holds it until the end.
        const RefPtr<Node> keep(this);
        confirmed(count);
        removeFromParent();
    });
    closeOnTapOutside(this, panel, [this] { removeFromParent(); });
    // Has to follow the creation of countLabel and buyButton, which it writes to.
    choose(1);
    return true;
}

void DiscountShopBuyLayer::choose(int wanted) {
    count = std::clamp(wanted, 1, most);
    // Widened before multiplying, so that a large price does not overflow int.
    const int64_t price = static_cast<int64_t>(cost.count) * count;
    countLabel->setString(std::to_string(count));
    buyButton.price->setString(std::to_string(price));
    buyButton.button->setEnabled(history->getGoodsCount(cost.goodID) >= price);
}
