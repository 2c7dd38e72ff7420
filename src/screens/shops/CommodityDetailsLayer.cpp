/*
 * Builds the pop-up for one offer of the mall. A package shows its contents as a grid of tappable
 * pictures, other offers a single picture with an amount or a token cost. Below that stands either
 * an exchange button or a pair to close and to buy.
 */
#include "screens/shops/CommodityDetailsLayer.h"

#include "screens/items/ConsumeInfoLayer.h"
#include "screens/shops/ShoppingMallData.h"
#include "ui/goods/ItemIconParts.h"

namespace {

// A line of contents holds (width - 120) / 80 pictures: a panel 440 wide has room for 4.
constexpr int kContentStep = 80, kContentMargins = 120;

void addAmount(Node* strip, const ShoppingMallData& goods) {
    const Vec2 middle = middleOf(strip);
    addPicture(strip, goods.amountIcon(), {16, middle.y});
    const std::string amount = std::to_string(goods.num);
    // With a bonus, both numbers grow away from the plus sign, so 60 and 6 read "60 + 6" whatever
    // their lengths.
    if (goods.bonus() < 1) {
        addLabel(strip, amount, {}, middle);
        return;
    }
    addLabel(strip, amount, {.anchor = kAtRight}, middle - Vec2(10, 0));
    addLabel(strip, "+", {}, middle);
    addLabel(strip, std::to_string(goods.bonus()), {.color = kBonusYellow, .anchor = kAtLeft}, middle + Vec2(10, 0));
}

} // namespace

bool CommodityDetailsLayer::init(const ShoppingMallData* goods, EventDelegate* opener) {
    if (!goods || !YxLayer::init()) return false;
    addPanel(goods->id, opener);
    addTitle(goods->title);
    if (goods->shopType == kPackageTab) {
        addContents(goods->goods);
    } else {
        addGoodsPicture(*goods);
        addQuestion(158);
    }
    if (goods->isExchanged()) {
        addExchangeButton(340, goods->num);
    } else {
        addCloseButton(151);
        addBuyButton(317, goods->payName, goods->price, goods->typeBtn == ShoppingMallData::kMoneyPrice);
    }
    closeOnTapOutside(this, panel, [this] { removeFromParent(); });
    return true;
}

void CommodityDetailsLayer::addGoodsPicture(const ShoppingMallData& goods) {
    const auto [frame, strip] = addShowcase();
    addPicture(frame, goods.picture(), {middleOf(frame).x, -10}, kAtBottom);
    if (goods.typeStr == ShoppingMallData::kTokenCost)
        addExchangeCost(strip, goods.num);
    else
        addAmount(strip, goods);
}

void CommodityDetailsLayer::addContents(const std::map<int, int>& contents) {
    const int width = static_cast<int>(panel->getContentSize().width);
    addLabel(panel, LL("djtbkckxq"), {.size = 15, .color = Color3B::GREEN}, {middleOf(panel).x, 360});
    // At least 1, because the loop below divides by it, and a panel under 200 wide would give 0.
    const int inLine = std::max(1, std::min<int>(std::ssize(contents), (width - kContentMargins) / kContentStep));
    // Centres a full line: 3 pictures on a width of 400 start at (400 - 160) / 2 = 120 and stand
    // at 120, 200 and 280.
    const int firstX = (width - kContentStep * (inLine - 1)) / 2;
    int index = 0;
    for (const auto& [goodsId, count] : contents) {
        // Integer division picks the line: with 4 in a line, index 5 is in column 1 of the second
        // line, at height 230.
        addContent(goodsId, count, Vec2(firstX + index % inLine * kContentStep, 310 - index / inLine * kContentStep));
        ++index;
    }
}

void CommodityDetailsLayer::addContent(int goodsId, int count, const Vec2& place) {
    const ButtonLook look{.picture = "img_ui/bg_frame/eq_frame60/eq_frame60_0.png", .sound = kSilent};
    PictureButton* button = addButton(panel, Fmt("content%d", goodsId), look, place,
                                      [goodsId] { openScreen(ConsumeInfoLayer::create(goodsId, true)); });
    const Size size = button->getContentSize();
    addCentred(button, itemSprite(goodsId));
    // Goods that the table does not know get no stars.
    if (const GoodsItem* item = vxData->m_mGoodsItem[goodsId])
        showStars(addPicture(button, starPicture(1), {size.width / 2, 12}), *item);
    addLabel(button, std::to_string(count), {.size = 12, .outline = Color4B::BLACK, .anchor = kAtTopRight},
             {size.width - 8, size.height - 8});
}
