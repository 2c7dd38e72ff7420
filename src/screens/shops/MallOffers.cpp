/*
 * Gives shops their price texts, the order of their offers, the check before an offer and the
 * pop-up that asks for the player's choice. The pop-up's buy and exchange buttons end in choose,
 * which reports the offer's id and the choice to the opener and closes the pop-up. If the opener
 * then starts a payment, announcePayment turns the outcome into a message and a yes or no. One
 * flag, GoogleChannel, decides the currency, the decimals and the source of a price alike, so
 * those functions have to change together.
 */
#include "screens/shops/MallOffers.h"

#include "core/NumberText.h"
#include "data/FunctionConst.h"
#include "model/LoginInfo.h"
#include "screens/login/RealNameAuthenticationLayer.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 150};
constexpr float kButtonY = 60;

// Only the login kinds account and guest are held to this; with another kind the missing
// verification does not matter.
bool needsRealName() {
    const LoginInfo& login = *history->loginInfo;
    const int kind = login.getLoginId();
    return (kind == LoginInfo::account || kind == LoginInfo::guest) && !login.getVerification();
}

} // namespace

// An outcome other than these two gives no message and counts as not paid.
bool announcePayment(int outcome, News whenPaid) {
    if (outcome == kNotPaid) toast(LL("zhifuweiwancheng"));
    if (outcome == kPaidAndBooked) toast(LL("zhifuchenggong"), whenPaid);
    return outcome == kPaidAndBooked;
}

std::string moneyText(int hundredths, const char* gap) {
    return Fmt("%s%s%s", LL(funConst->GoogleChannel ? "dollar" : "rmb"), gap, amountText(hundredths));
}

// 600 becomes "6" without GoogleChannel, where the whole division drops any rest, and "6.00" with
// it.
std::string amountText(int hundredths) {
    if (!funConst->GoogleChannel) return std::to_string(hundredths / 100);
    return Fmt("%.2f", static_cast<double>(static_cast<float>(hundredths) / 100));
}

// The product's own record is looked up for GoogleChannel alone; without a record the price passed
// in is used.
std::string productPriceText(const std::string& product, int fen, const char* gap) {
    const PurchaseData* sold = funConst->GoogleChannel ? vxData->m_mVxPayData[product] : nullptr;
    return moneyText(sold ? sold->haiwai_price : fen, gap);
}

std::vector<Json::Value> offersInOrder(const Json::Value& offers) {
    if (!offers.isObject()) return {};
    std::map<int, Json::Value> byId;
    // The names are text, in which "10" sorts before "2"; as int keys they come out as 2, 10.
    // Names that give the same number share one place, and the later one stays.
    for (const std::string& name : offers.getMemberNames()) byId[StringToInt(name.c_str())] = offers[name];
    std::vector<Json::Value> ordered;
    for (auto& [id, offer] : byId) ordered.push_back(std::move(offer));
    return ordered;
}

bool mayOpenOffer(bool isForMoney, EventDelegate* list) {
    // Comes first and stops offers for gold too, whereas the real name is asked for money alone.
    if (const FunctionIsOpen* test = vxData->m_mFunctionIsOpen["test"]; test && test->isopen == 1) {
        toast(LL("lirrazhuce"));
        return false;
    }
    if (!isForMoney || !needsRealName()) return true;
    openScreen(RealNameAuthenticationLayer::create(list));
    return false;
}

Label* addExchangeCost(Node* strip, int tokens) {
    const float y = middleOf(strip).y;
    const Label* word = addLabel(strip, LL("jiaohuanfeiyong"), {.anchor = kAtLeft}, {12, y});
    // The icon follows the width of the word, which changes with the language: a word 80 wide puts
    // the icon at 116 and the number at 202.
    const float iconX = word->getContentSize().width + 36;
    addPicture(strip, kTokenPicture, {iconX, y});
    return addLabel(strip, std::to_string(tokens), {.size = 16, .anchor = kAtLeft}, {iconX + 86, y});
}

// --- the pop-up ---------------------------------------------------------------

Sprite* OfferPopUp::addPanel(int offerId, EventDelegate* opener) {
    // Has to run before the other add methods, because they place their parts on the panel, which
    // is null until then.
    recordId = offerId;
    delegate = opener;
    addChild(LayerColor::create(kVeil));
    return panel = addPicture(this, "img_ui/shop/shop_bg6.png", uiScreenCentre());
}

void OfferPopUp::addTitle(const std::string& text) {
    addLabel(panel, text, {.size = 24, .outline = Color4B(39, 145, 199, 100)}, {middleOf(panel).x, 408});
}

OfferPopUp::Showcase OfferPopUp::addShowcase() {
    Sprite* frame = addPicture(panel, "img_ui/shop/shop_bg8.png", {middleOf(panel).x, 344}, kAtTop);
    const Vec2 middle = middleOf(frame);
    addPicture(frame, "img_ui/shop/shop_bg8_light.png", middle - Vec2(0, 1));
    Sprite* strip = addPicture(frame, kAmountStrip, {middle.x, 0}, kAtBottom);
    // Keeps the strip above a goods picture that is added to the frame afterwards at order 0.
    strip->setLocalZOrder(1);
    return {frame, strip};
}

Label* OfferPopUp::addQuestion(float y) { return addLabel(panel, LL("qwygmm"), {}, {middleOf(panel).x, y}); }

void OfferPopUp::addCloseButton(float x) {
    const ButtonLook look{
        .picture = kBronzeButton, .captionPicture = "img_ui/text/text13.png", .anchor = kAtLeft, .sound = kCancelSound};
    addButton(panel, "close", look, {x, kButtonY}, [this] { removeFromParent(); });
}

void OfferPopUp::addBuyButton(float x, const std::string& product, int price, bool isMoney) {
    // A money price carries its currency sign in the text, so it gets no icon; a gold price is a
    // bare number beside the gold picture.
    addPriceButton("goumai", x, isMoney ? nullptr : uiPicture(kGoldPicture),
                   isMoney ? productPriceText(product, price, " ") : std::to_string(price),
                   [this] { choose(kBuyOffer); });
}

void OfferPopUp::addExchangeButton(float x, int tokens) {
    addPriceButton("jiaohuan", x, uiPicture(kTokenPicture), std::to_string(tokens), [this, tokens] {
        // Checked before choose, so with too few tokens the pop-up stays open and the opener hears
        // nothing.
        if (history->getConsumeNum(kExchangeToken) < tokens) return toast(LL("daojubuzu"));
        choose(kExchangeOffer);
    });
}

OfferPopUp::PriceButton OfferPopUp::addPriceButton(const char* key, float x, Sprite* icon, const std::string& price,
                                                   std::function<void()> onTap) {
    constexpr float kWordX = 32, kIconX = 72;
    PictureButton* button = addButton(panel, key, {.picture = "img_ui/button/button12.png", .anchor = kAtLeft},
                                      {x, kButtonY}, std::move(onTap));
    const float y = middleOf(button).y;
    addLabel(button, LL(key), {.size = 16}, {kWordX, y});
    if (icon) uiAdd(button, icon, {kIconX, y});
    // The price starts at 72 + 42 = 114 beside an icon, and moves left to 93 without one.
    return {button, addLabel(button, price, {.size = 16}, {kIconX + (icon ? 42 : 21), y})};
}

void OfferPopUp::choose(OfferChoice choice) {
    // Removal can drop the last reference to the pop-up, and the opener may remove it during the
    // call; this one keeps it alive to the end of the method.
    const RefPtr<Node> keep(this);
    // The opener is held weakly: if it is gone, the choice is lost and the pop-up still closes.
    if (delegate) delegate->updateRTDate(recordId, choice);
    removeFromParent();
}
