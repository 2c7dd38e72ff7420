/*
 * Offers the first top-ups for sale and takes the player's choice through to payment. init copies
 * the products and fills the cells and bonus panels from them. A tap on a buy button goes to
 * choose, which either buys at once or first puts a SpecialConfirmLayer over the scene. That layer
 * answers through callBackConfirm or callBackCancel, and both end in buy. The outcome of the
 * payment comes back in RunFunction, which closes the offer if the payment went through.
 */
#include "screens/paid_events/FirstRechargeLayer.h"

#include "platform/PaymentTool.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr int kRecommended = 4;
constexpr int kShownBonus = 4;
constexpr int kQuestionSize = 20;

// Prices are held in hundredths of a yuan: 600 becomes 6.0.
double yuanOf(const FirstRechargeProductInfo& product) { return product.price / 100.0; }

std::string nameOf(int goodsId) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item ? item->name : "";
}

// A product without goods gives a default ItemDataCount, so that callers can read goodID and count
// without a check of their own.
ItemDataCount firstGoods(const FirstRechargeProductInfo& product) {
    return product.goods.empty() ? ItemDataCount() : product.goods.begin()->second;
}

} // namespace

bool FirstRechargeLayer::init() {
    if (!YxLayer::init()) return false;
    products = FirstRechargeModel::getInstance()->getProducts();
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("FirstRechargeLayer.csb");
    if (!assignUINode(bg, "bg")) return false;
    cellPart<Widget>(bg, "btn_close")->addClickEventListener([this](Ref*) { removeFromParent(); });
    showTexts();
    loadControl();
    return true;
}

void FirstRechargeLayer::onEnter() {
    YxLayer::onEnter();
    // Set before the event goes out, so that a listener that reads the flag finds it already
    // changed.
    history->setNewFirstRecharge(true);
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("GameMainPage_updatePosition");
    runFadeInAction(this);
}

// The pieces of the second line differ in colour, and follow each other.
void FirstRechargeLayer::showTexts() {
    cellPart<Text>(bg, "Text_13")->setString(LL("cyrysckhd"));
    constexpr const char* kLine[][2] = {{"Text_12", "shouchumiaoshu1"},
                                        {"Text_14", "shouchumiaoshu2"},
                                        {"Text_12_0", "shouchumiaoshu3"},
                                        {"Text_14_0", "shouchumiaoshu4"},
                                        {"Text_12_1", "shouchumiaoshu5"}};
    // A piece starts at the right edge of the one before: after one at 100 that is 80 wide, the
    // next stands at 180. The text must be set before its width is read, and the sum is right for
    // pieces anchored at their left side. The first stays where the layout puts it.
    const Text* before = nullptr;
    for (const auto& [name, key] : kLine) {
        auto* text = cellPart<Text>(bg, name);
        text->setString(LL(key));
        if (before) text->setPositionX(before->getPositionX() + before->getContentSize().width);
        before = text;
    }
}

void FirstRechargeLayer::loadControl() {
    for (const auto& [number, product] : products) loadProductCell(number);
    const std::optional<FirstRechargeProductInfo>& bonus = FirstRechargeModel::getInstance()->getExtraGoods();
    // Panels are numbered from 1 but the bonus goods from 0, so place 2 fills panel_reward3.
    // Without a bonus, or without goods at a place, the panel is hidden.
    for (int place = 0; place < kShownBonus; ++place) {
        auto* panel = cellPart<Widget>(bg, Fmt("panel_reward%d", place + 1).c_str());
        const bool isThere = bonus && bonus->goods.contains(place);
        panel->setVisible(isThere);
        if (!isThere) continue;
        const ItemDataCount& goods = bonus->goods.at(place);
        cellPart<ImageView>(panel, "img_item")->loadTexture(itemPicture(goods.goodID));
        cellPart<Text>(panel, "tex_num")->setString(std::to_string(goods.count));
        addBtnEvent(panel, ButtonClickEffect::NONE, [id = goods.goodID] { openGoodsInfo(id); });
    }
}

void FirstRechargeLayer::loadProductCell(int number) {
    auto* cell = cellPart<Widget>(bg, Fmt("panel_cell%d", number).c_str());
    // A product whose number has no cell in the layout is not shown.
    if (!cell) return;
    const FirstRechargeProductInfo& product = products.at(number);
    const ItemDataCount goods = firstGoods(product);
    cellPart<Text>(cell, "tex_goldNum")->setString(Fmt("%s*%d", nameOf(goods.goodID), goods.count));
    cellPart<Text>(cell, "tex_price")->setString(Fmt(LL("shouchujiage"), yuanOf(product)));
    addBtnEvent(cellPart<Widget>(cell, "btn_buy"), [this, number] { choose(number); });
}

// Remembers the choice before asking, since callBackCancel has to buy it later. With product 4 on
// offer, a tap on 2 asks first, while a tap on 4 buys straight away; without product 4 there is
// nothing to recommend and 2 is bought directly.
void FirstRechargeLayer::choose(int number) {
    chosen = number;
    if (number == kRecommended || !products.contains(kRecommended)) return buy(number);
    Director::getInstance()->getRunningScene()->addChild(SpecialConfirmLayer::create(products.at(kRecommended), this));
}

void FirstRechargeLayer::callBackConfirm() { buy(kRecommended); }

void FirstRechargeLayer::callBackCancel() { buy(chosen); }

void FirstRechargeLayer::buy(int number) {
    const auto product = products.find(number);
    if (product == products.end()) return;
    PaymentTool::getInstance()->startPay(product->second.key, product->second.str, this, 0);
}

void FirstRechargeLayer::RunFunction(int payOutcome) {
    // After a payment that did not succeed the layer stays open, so the player can try again.
    if (!announcePayment(payOutcome)) return;
    FirstRechargeModel::end();
    removeFromParent();
}

// --- the recommendation ---------------------------------------------------------

bool SpecialConfirmLayer::init(const FirstRechargeProductInfo& recommended, EventDelegate* opener) {
    // The question has to be ready before ConfirmLayer::init, which takes it; the title and
    // captions belong to the finished layout and are set afterwards.
    const ItemDataCount goods = firstGoods(recommended);
    const std::string question = Fmt(LL("chuzhitishi"), goods.count, nameOf(goods.goodID), yuanOf(recommended));
    if (!ConfirmLayer::init(question, kQuestionSize, opener)) return false;
    cellPart<Text>(this, "title")->setString(LL("chuzhitishibiaoti"));
    setCaptions(Fmt(LL("chuzhituijian"), yuanOf(recommended)), LL("renyaochuzhi"));
    auto* close = cellPart<Widget>(this, "btn_close");
    close->setVisible(true);
    addBtnEvent(close, [this] { removeFromParent(); });
    return true;
}

void SpecialConfirmLayer::cancel() {
    // The callback may drop the last other reference to this layer. The extra one keeps it alive
    // until removeFromParent has run.
    const RefPtr<Node> keep(this);
    if (delegate) delegate->callBackCancel();
    removeFromParent();
}
