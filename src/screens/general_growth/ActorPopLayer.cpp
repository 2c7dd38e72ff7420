/*
 * Builds a confirmation dialog whose title, question, content and buttons depend on its kind, and
 * handles the answer. paramMap carries the amounts: prices under the currency keys for most kinds,
 * but needed counts by goods id for kAscendPop. On confirmation a lacking balance leads to a
 * second dialog of kind kShortagePop; otherwise the opener is called back. A chosen ticket can
 * lower the gold price while the dialog is open, so prices are read through price() and not
 * straight from the map.
 */
#include "screens/general_growth/ActorPopLayer.h"

#include "core/ChessApplication.h"
#include "core/Lookup.h"
#include "data/ChessData.h"
#include "model/History.h"
#include "net/GetNetDateTool.h"
#include "ui/goods/GoodsSelectElem.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr const char* kTicketChosen = "GOODSSELECT_UPDATE";
constexpr int kMallFirstPage = 1;

constexpr float kQuestionY = 194, kPriceY = 146, kMaterialY = 206, kButtonY = 58;
constexpr float kButtonShift = 96, kPriceShift = 95;
constexpr float kTicketShift = 50; // makes room for the ticket left of the price
constexpr float kMaterialStep = 92;

// The numbers of the pictures of words.
constexpr int kChange = 31, kSure = 32, kCancel = 35, kHint = 40, kPayment = 99;

struct Wording {
    int title;
    const char* question;
    int confirm;
};

// Gives the picture numbers of the title and the confirm caption, and the text key of the
// question; a null question means no line of text. The switch has no default label, so a compiler
// can warn when a new kind is not handled.
Wording wordingOf(ActorPopTypeEnum kind) {
    switch (kind) {
    case kBuyEffectPop: return {36, "sfzfyxfy", kChange};
    case kGradeUpPop: return {38, "sfzfyxfy", 37};
    case kLevelUpPop:
    case kItemLevelUpPop: return {49, "sfzfyxfy", kSure};
    case kPostPop: return {68, "sfzfyxfy", kSure};
    case kAscendPop: return {41, nullptr, kSure};
    case kMakePop:
    case kRecruitPop: return {kPayment, "sfzfyxfy", kSure};
    case kShortagePop: return {kHint, nullptr, 100};
    case kDecomposePop: return {kHint, "sffjcsq", kSure};
    case kTakeEffectPop: return {36, "sfghdqtj", kChange};
    case kComposePop: return {kHint, "sfxhdfsqhc", kSure};
    case kPayGoodsPop: return {kHint, "sfzfyxfy", kSure};
    case kWorkshopPop:
    case kCrystalShopPop: break;
    }
    return {kHint, nullptr, kSure};
}

struct Currency {
    ActorPopLayer::Key key;
    int goodsId;
    const char* name;
    const char* icon;
};
// In the order in which they are checked.
constexpr Currency kCurrencies[] = {
    {ActorPopLayer::kGoldPrice, kGold, "jinbi", "img_ui/event/_0004_icon_gold.png"},
    {ActorPopLayer::kSilverPrice, kSilver, "yinbi", "img_ui/event/_0007_icon_sliver.png"},
    {ActorPopLayer::kJadeSealPrice, kJadeSeal, "yuxi", "img_ui/event/_0002_icon_yuxi.png"},
};

// Uses the key as an index, so the price keys must be consecutive from kGoldPrice and in the order
// of the table: gold 0, silver 1, jade seals 2.
const Currency& currencyOf(ActorPopLayer::Key key) { return kCurrencies[key - ActorPopLayer::kGoldPrice]; }

std::string words(int number) { return Fmt("img_ui/text/text%d.png", number); }

ButtonLook buttonLook(const char* picture, int caption) {
    return {.picture = picture, .captionPicture = words(caption), .press = Press::tint};
}

int ticketReduction() {
    auto* tickets =
        dynamic_cast<GoodsSelectDataSet*>(DataSetTool::getInstance()->getDataSet(DataSetType::ACTOR_EFFECT));
    // Without a data set, or with one of another type, the cast gives null and nothing is taken
    // off.
    return tickets ? vxData->m_mGoldTicketReduce[tickets->getUsedGoodId()] : 0;
}

} // namespace

ActorPopLayer::ActorPopLayer() {
    NotificationCenter::getInstance()->addObserver(
        this, [this](Ref*) { updateCurrNumShow(); }, kTicketChosen);
}

// The observer's callback holds a bare this, so it must go before the dialog does.
ActorPopLayer::~ActorPopLayer() { NotificationCenter::getInstance()->removeObserver(this, kTicketChosen); }

bool ActorPopLayer::init(ActorPopTypeEnum wanted, EventDelegate* opener, std::map<int, int> params) {
    if (!YxLayer::init()) return false;
    // The three fields must be set before initControl, which reads them to decide what to build.
    kind = wanted;
    delegate = opener;
    paramMap = std::move(params);
    initControl();
    return true;
}

void ActorPopLayer::onEnter() {
    YxLayer::onEnter();
    if (kind == kRecruitPop) history->updateGuide();
}

// --- prices ---------------------------------------------------------------

int ActorPopLayer::param(int key) const { return entryOf(paramMap, key); }

ActorPopLayer::Key ActorPopLayer::shownCurrency() const {
    // Gold comes before silver, and jade seals are the answer when neither has an entry, even if
    // they have none themselves. Callers to whom that matters check paramMap as well.
    return paramMap.count(kGoldPrice) ? kGoldPrice : paramMap.count(kSilverPrice) ? kSilverPrice : kJadeSealPrice;
}

int ActorPopLayer::price(Key currency) const {
    if (currency != kGoldPrice || !offersTicket()) return param(currency);
    // A ticket can make the price free but not negative: 100 gold less 30 is 70, less 120 is 0.
    return std::max(0, param(kGoldPrice) - ticketReduction());
}

bool ActorPopLayer::hasMaterials() const {
    return std::all_of(paramMap.begin(), paramMap.end(), [](const auto& need) {
        // Here the keys are goods ids. Silver is passed over, as it is a price on the button and
        // not a material, so the button's state depends on materials alone.
        return need.first == kSilver || history->getConsumeNum(need.first) >= need.second;
    });
}

std::optional<ActorPopLayer::Key> ActorPopLayer::shortBalance() const {
    // These kinds are not checked against a balance here: kAscendPop has goods ids for keys,
    // kPayGoodsPop is paid in goods, and kTakeEffectPop shows no price.
    if (kind == kAscendPop || kind == kTakeEffectPop || kind == kPayGoodsPop) return std::nullopt;
    for (const Currency& currency : kCurrencies) {
        // Stops at the first currency that falls short, so a player who lacks both gold and silver
        // is told of gold. The gold due already has the ticket taken off.
        const int due = price(currency.key);
        if (due != 0 && history->getGoodsCount(currency.goodsId) < due) return currency.key;
    }
    return std::nullopt;
}

void ActorPopLayer::updateCurrNumShow() {
    // The label exists only in dialogs with a single price, but the ticket notice reaches the
    // others too.
    if (costLabel) costLabel->setString(std::to_string(price(shownCurrency())));
}

// --- building -------------------------------------------------------------

void ActorPopLayer::initControl() {
    // The veil goes in first so that it lies under the dialog.
    addChild(LayerColor::create(kDialogVeil));
    background = addPicture(this, kind == kAscendPop ? "img_ui/actor_info/bg52.png" : "img_ui/actor_info/bg51.png",
                            uiScreenCentre());
    addContent();
    addQuestion();
    titleSprite = addPicture(background, words(wordingOf(kind).title),
                             {middleOf(background).x, background->getContentSize().height - 42});
    addButtons();
}

void ActorPopLayer::addContent() {
    switch (kind) {
    case kTakeEffectPop: return;
    case kAscendPop: return addMaterials();
    case kMakePop: return addTwoPrices(kSilverPrice, kGoldPrice);
    // A recruit has either a gold price, shown alone, or one in silver and jade seals.
    case kRecruitPop: return param(kGoldPrice) > 0 ? addOnePrice() : addTwoPrices(kSilverPrice, kJadeSealPrice);
    case kWorkshopPop:
    case kCrystalShopPop:
    case kDecomposePop:
    case kComposePop:
        // These kinds have contents of the opener's making; without an opener the middle stays
        // empty.
        if (EventDelegate* opener = delegate) opener->SetPopLayerElement(background);
        return;
    default: return addOnePrice();
    }
}

void ActorPopLayer::addQuestion() {
    std::string question;
    if (const char* key = wordingOf(kind).question) question = LL(key);
    // A shortage names the currency that is lacking instead of asking. Without an entry for it the
    // text stays empty and no label is added.
    if (kind == kShortagePop && paramMap.count(shownCurrency()))
        question = Fmt("%s%s", LL(currencyOf(shownCurrency()).name), LL("buzu"));
    if (question.empty()) return;
    addLabel(background, question, {.size = 20, .width = 490, .align = TextHAlignment::CENTER},
             {middleOf(background).x + (offersTicket() ? kTicketShift : 0), kQuestionY});
}

Label* ActorPopLayer::addPrice(Key currency, float x) {
    Sprite* cell = addPicture(background, "img_ui/actor_info/cont12.png", {x, kPriceY});
    // When goods are the payment, their picture replaces the currency's, while the number still
    // comes from the currency key.
    const bool paysGoods = kind == kPayGoodsPop && paramMap.count(kPaidGoods);
    uiAdd(cell, paysGoods ? itemSprite(param(kPaidGoods)) : uiPicture(currencyOf(currency).icon),
          {0, middleOf(cell).y});
    return addLabel(cell, std::to_string(price(currency)), {.size = 16}, middleOf(cell));
}

void ActorPopLayer::addOnePrice() {
    costLabel = addPrice(shownCurrency(), middleOf(background).x + (offersTicket() ? kTicketShift : 0));
    if (kind == kShortagePop) costLabel->setTextColor(Color4B::RED);
    if (!offersTicket()) return;
    // addPrice returns the label, whose parent is the cell that the ticket selector belongs in.
    Node* cell = costLabel->getParent();
    if (Node* ticket = GoodsSelectElem::create(DataSetType::ACTOR_EFFECT))
        addPart(cell, ticket, middleOf(cell) + Vec2(-150, 10));
    // The price was written before the selector existed, so it is brought in line with the ticket
    // chosen now.
    updateCurrNumShow();
}

void ActorPopLayer::addTwoPrices(Key left, Key right) {
    addPrice(left, middleOf(background).x - kPriceShift);
    addPrice(right, middleOf(background).x + kPriceShift);
}

void ActorPopLayer::addMaterials() {
    std::map<int, int> materials = paramMap;
    materials.erase(kSilver);
    // Centres the row: three materials start 92 left of the middle, two start 46 left. The cast
    // comes before the subtraction because size() is unsigned and would wrap for an empty map.
    float x = middleOf(background).x - kMaterialStep * (static_cast<float>(materials.size()) - 1) / 2;
    for (const auto& [goodsId, needed] : materials) {
        addMaterial(goodsId, needed, x);
        x += kMaterialStep;
    }
}

void ActorPopLayer::addMaterial(int goodsId, int needed, float x) {
    const ButtonLook ground{.picture = "img_ui/bg_frame/eq_frame60.png", .press = Press::none};
    PictureButton* frame = addButton(background, Fmt("material%d", goodsId), ground, {x, kMaterialY},
                                     [goodsId] { openGoodsInfo(goodsId); });
    addCentred(frame, itemSprite(goodsId));
    addCentred(frame, uiPicture("img_ui/bg_frame/eq_frame60w.png"));
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    const int owned = history->getConsumeNum(goodsId);
    const Color3B color = owned < needed ? Color3B::RED : Color3B::WHITE;
    const float middle = middleOf(frame).x;
    // Four less than the step, so that long names of neighbours do not touch.
    shrinkToWidth(addLabel(frame, item ? item->name : "", {.size = 16, .color = color}, {middle, -16}),
                  kMaterialStep - 4);
    addLabel(frame, Fmt("(%d/%d)", owned, needed), {.size = 14, .color = color}, {middle, -34});
}

void ActorPopLayer::addButtons() {
    const Vec2 middle(middleOf(background).x, kButtonY), shift(kButtonShift, 0);
    const auto cancel = [this] { clickCancleMenu(); };
    // The mall sells no jade seals.
    if (kind == kShortagePop && shownCurrency() == kJadeSealPrice && paramMap.count(kJadeSealPrice)) {
        // The only button has the confirm caption but runs the cancel handler, because confirming
        // a shortage would open the mall. confirmItem is left unset.
        addButton(background, "cancel", buttonLook(kBrownButton, kSure), middle, cancel);
        return;
    }
    addButton(background, "cancel", buttonLook(kBronzeButton, kCancel), middle - shift, cancel);
    if (kind == kAscendPop) return addAscendButton(middle + shift);
    confirmItem = addButton(background, "confirm", buttonLook(kBrownButton, wordingOf(kind).confirm), middle + shift,
                            [this] { clickSureMenu(); });
}

void ActorPopLayer::addAscendButton(const Vec2& place) {
    ButtonLook look = buttonLook("img_ui/actor_info/menu_btn33.png", kSure);
    // Moves the caption left to make room for the silver icon and amount beside it.
    look.captionShift = {-46, 0};
    confirmItem = addButton(background, "confirm", look, place, [this] { clickSureMenu(); });
    const float y = middleOf(confirmItem).y;
    addPicture(confirmItem, currencyOf(kSilverPrice).icon, {78, y});
    addLabel(confirmItem, std::to_string(param(kSilver)), {.size = 14}, {118, y});
    confirmItem->setEnabled(hasMaterials());
}

// --- answers --------------------------------------------------------------

void ActorPopLayer::setSureMenCallback(std::function<void(Ref*)> confirmed) {
    // The callback takes over the whole confirmation: clickSureMenu then skips the balance check
    // and the opener, and does not close the dialog, which is left to the callback.
    uiSetPicture(titleSprite, words(kPayment));
    ownAction = std::move(confirmed);
}

void ActorPopLayer::clickSureMenu() {
    // Holds a reference until the method returns, so the object is still alive for
    // removeFromParent even if the callback has already removed it.
    const RefPtr<Node> keep(this); // the opener may close all screens
    if (ownAction) return ownAction(confirmItem);
    if (kind == kShortagePop)
        GetNetDateTool::getInstance()->sendShoppingMallRequest(kMallFirstPage, nullptr);
    else if (const std::optional<Key> lacking = shortBalance())
        openScreen(create(kShortagePop, nullptr, {{*lacking, price(*lacking)}}));
    else if (EventDelegate* opener = delegate)
        opener->popLayerCallBack(kind, kind == kTakeEffectPop ? 1 : 0);
    removeFromParent();
}

bool ActorPopLayer::onTouchBegan(Touch* touch, Event*) {
    // Only where the touch starts counts: a drag from inside the dialog to the outside does not
    // close it. Returning true claims the touch, without which onTouchEnded would not be called.
    closeOnRelease = !isTouched(background, touch);
    return true;
}

void ActorPopLayer::onTouchEnded(Touch*, Event*) {
    if (closeOnRelease) removeFromParent();
}
