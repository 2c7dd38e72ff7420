/*
 * Shows a shop of generals and outfits on two pages of frames, sells them for gold or money and
 * renews the offers by itself. init() ties the frames and the countdown to the layout before
 * takeOffers() fills them. Each answer replaces the whole list of offers, so a purchase under way
 * is remembered by a copy in chosen or by paidId, not by its position. A successful purchase of
 * either kind ends in markBought().
 */
#include "screens/paid_events/UnparalleledShopLayer.h"

#include "net/ServerTool.h"
#include "platform/PaymentTool.h"
#include "screens/campaign/StageParts.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/LayoutParts.h"

namespace {

constexpr int kBought = 1, kKnown = 2; // states of an offer
constexpr int kLookAtGeneral = 2, kLookAtKnownGeneral = 3;
constexpr int kFrontFrame = 6;
constexpr Vec2 kFigurePlace{40, 40};
constexpr int kQuestionSize = 20;
constexpr float kSecondsToAskAgain = 60;
constexpr const char* kRefreshTimer = "refresh";

// Hours aren't wrapped into days: 3725 seconds give 1:02:05, and 90000 give 25:00:00.
std::string timeText(int seconds) {
    return Fmt("%s: %d:%02d:%02d", LL("xcsxsj"), seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

std::string sheetOf(int goodsId, int heroId, bool isOutfit) {
    if (isOutfit) return Fmt("img/UnitS/%d_1_mov.png", vxData->m_mShiZhuangImg[heroId][goodsId]);
    // actorMap is keyed one below the hero id, so hero 12 is sought under 11. The empty path for a
    // missing general makes showGoods() leave out the figure.
    const auto general = history->actorMap.find(heroId - 1);
    return general == history->actorMap.end() ? "" : general->second->getActorSImgPath("mov", -1, true);
}

} // namespace

bool UnparalleledShopLayer::init(Json::Value result) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    initCsbNodeAndAction("UnparalleledShopNode.csb");
    if (!csbRoot) return false;
    initElemShow();
    takeOffers(result);
    return true;
}

void UnparalleledShopLayer::initElemShow() {
    const auto addImageButton = [](Node* root, const char* name, std::function<void(Ref*)> onTap) {
        auto* image = cellPart<Widget>(root, name);
        scaleWhilePressed(image, image);
        image->addClickEventListener(std::move(onTap));
    };
    addImageButton(this, "btn_close", [this](Ref*) { removeFromParent(); });
    // With two pages, both arrows do the same: they turn to the other one.
    for (const char* arrow : {"btn_left_arrow", "btn_right_arrow"})
        addImageButton(this, arrow, [this](Ref*) { switchShow(true); });
    for (int position = 0; position < kFrames; ++position) {
        auto* frame = cellPart<Widget>(this, Fmt("item_bg_%d", position).c_str());
        frames.push_back(frame);
        // The position is captured, not the offer, because the offers are replaced at every
        // refresh while the frames stay.
        addImageButton(frame, "btn_buy", [this, position](Ref*) { buyCallback(position); });
        auto* figure = cellPart<Widget>(frame, "actor_node");
        figure->setTouchEnabled(true);
        figure->addClickEventListener([this, position](Ref*) { showCallback(position); });
    }
    countdown = Countdown::on(cellPart<Text>(this, "last_time"), timeText);
}

// --- the offers -------------------------------------------------------------------

void UnparalleledShopLayer::takeOffers(const Json::Value& result) {
    offers.clear();
    for (const Json::Value& record : jsonMember(result, "curShop"))
        offers.push_back({.id = std::atoi(jsonText(record, "id").c_str()),
                          .goodID = jsonInt(record, "goodID"),
                          .originalGold = jsonInt(record, "originalGold"),
                          .gold = jsonInt(record, "gold"),
                          .type = jsonInt(record, "type"),
                          .key = jsonText(record, "key"),
                          .statu = jsonInt(record, "statu"),
                          .discount = jsonInt(record, "discount")});
    refreshElemShow();
    // The time is divided by 1000 to match the server clock. An end already passed leads to
    // another request after 60 seconds, not at once, so a stale answer can't set off a rapid run
    // of requests.
    const int64_t end = jsonLong(result, "time") / 1000;
    if (end > ServerTool::getInstance()->getServerTime())
        countdown->runUntil(end, [this] { sendNetRefresh(); });
    else
        scheduleOnce(
            kRefreshTimer, [this](float) { sendNetRefresh(); }, kSecondsToAskAgain);
}

// Nobody waits for it. It goes on by itself when the server doesn't answer, or has nothing new yet.
void UnparalleledShopLayer::sendNetRefresh() {
    scheduleOnce(
        kRefreshTimer, [this](float) { sendNetRefresh(); }, kSecondsToAskAgain);
    const auto refreshed = [this](const Json::Value& result) {
        // This must come before takeOffers(), which may set the same timer again; the other order
        // would cancel the new one.
        unschedule(kRefreshTimer);
        takeOffers(result);
    };
    ITools::getInstance()->call("unparalleledGetShop", NetForm::ofPlayer(), this, refreshed,
                                {.tag = "Post_UnparalleledShop", .waits = false});
}

void UnparalleledShopLayer::refreshElemShow() {
    for (size_t position = 0; position < std::min(offers.size(), frames.size()); ++position)
        showOffer(frames[position], offers[position]);
    switchShow(false);
}

void UnparalleledShopLayer::switchShow(bool flip) {
    // The flag toggles when flip is true and stays when it is false. A redraw passes false and so
    // keeps the player's page.
    isSecondPage = isSecondPage != flip;
    // A frame is seen only if it has an offer and lies on the current page; positions from
    // kFramesOfPage on belong to the second.
    for (int position = 0; position < kFrames; ++position)
        frames[position]->setVisible(position < std::ssize(offers) && (position >= kFramesOfPage) == isSecondPage);
}

// Gives a hero id, which is one above the key in m_mDicHero, or 0 for goods the item table doesn't
// know. Outfits have a table of their own.
int UnparalleledShopLayer::generalOf(const Offer& offer) {
    if (offer.type == kOutfit) return vxData->m_mShiZhuangHero[offer.goodID];
    const GoodsItem* item = vxData->m_mGoodsItem[offer.goodID];
    return item ? item->heroid : 0;
}

void UnparalleledShopLayer::showOffer(Node* frame, const Offer& offer) {
    showGoods(frame, offer);
    // A key marks an offer sold for money; without one the price is in gold.
    const bool isForGold = offer.key.empty(), isBought = offer.statu == kBought;
    const auto price = [isForGold](int amount) {
        return isForGold ? std::to_string(amount) : std::to_string(amount) + LL("yuan");
    };
    cellPart<Node>(frame, "img_gold")->setVisible(isForGold);
    cellPart<Node>(frame, "img_gold_0")->setVisible(isForGold && !isBought);
    cellPart<Text>(frame, "origin_price")->setString(price(offer.originalGold));
    cellPart<Text>(frame, "text_buy")->setString(isBought ? LL("yhd") : price(offer.gold));
    cellPart<Text>(frame, "num")->setString(Fmt("%d%%", offer.discount));
}

void UnparalleledShopLayer::showGoods(Node* frame, const Offer& offer) {
    const bool isOutfit = offer.type == kOutfit;
    const int heroId = generalOf(offer);
    ActorAttr* hero = vxData->m_mDicHero[heroId - 1];
    const GoodsItem* item = vxData->m_mGoodsItem[offer.goodID];
    if (!hero || !item) return log("The shop offers %d, which nobody knows", offer.goodID);
    loadPicture(static_cast<ImageView*>(frame), Fmt("img_ui/UnparalleledShop/%d.png", isOutfit ? 4 : 3));
    cellPart<Text>(frame, "item_title")->setString(LL(isOutfit ? "skin" : "wujiang"));
    cellPart<Text>(frame, "actor_name")
        ->setString(isOutfit ? Fmt("%s-%s", item->name, hero->getActorName()) : hero->name);
    auto* place = cellPart<Node>(frame, "actor_node");
    // The frames are used again at every refresh, so the earlier figure has to go or they would
    // pile up.
    place->removeAllChildren();
    const std::string sheet = sheetOf(offer.goodID, heroId, isOutfit);
    if (!sheet.empty()) showUnitFrame(uiAdd(place, Sprite::create(), kFigurePlace), sheet, kFrontFrame);
}

void UnparalleledShopLayer::showCallback(int position) {
    // at() throws for a position without an offer, but switchShow() hides those frames, so they
    // can't be tapped.
    const Offer& offer = offers.at(position);
    if (offer.type == kOutfit) {
        openGeneralOf(HistoryGoods(offer.goodID));
    } else if (offer.type == kGeneral) {
        const int mode = offer.statu == kKnown ? kLookAtKnownGeneral : kLookAtGeneral;
        openScreen(ActorDetailsLayer::create(generalOf(offer), nullptr, {}, true, mode));
    }
}

// --- buying -----------------------------------------------------------------------

void UnparalleledShopLayer::buyCallback(int position) {
    const Offer& offer = offers.at(position);
    if (offer.statu == kBought) return toast(LL("rmbgiftfinish"), News::good);
    if (!offer.key.empty()) {
        // Kept until RunFunction() hears the outcome, since that call brings no offer with it.
        paidId = offer.id;
        return PaymentTool::getInstance()->startPay(offer.key, "", this, 0);
    }
    // A copy, because a refresh can replace the offers while the question is open.
    chosen = offer;
    if (offer.type == kGeneral || offer.type == kOutfit)
        ITools::getInstance()->createConfirmNode(LL(offer.type == kGeneral ? "wssdgmwj" : "wssdgmpf"), kQuestionSize,
                                                 this);
}

void UnparalleledShopLayer::callBackConfirm() {
    // The offer is captured by value too, so the answer marks the one that was asked for even if
    // chosen has changed meanwhile.
    const auto bought = [this, offer = chosen](const Json::Value& result) {
        // A general shows himself.
        offer.type == kOutfit ? void(showRewards(result)) : void(history->onHttpGoodsAdd(result, true, false, false));
        markBought(offer.id);
    };
    ITools::getInstance()->call("unparalleledShopBuy", NetForm::ofPlayer().add("id", chosen.id), this, bought,
                                {.tag = "ACTIVITY_GET"});
}

void UnparalleledShopLayer::RunFunction(int payOutcome) {
    // An outcome other than kPaidAndBooked is only announced and leaves the offer's state as it
    // was.
    payOutcome == kPaidAndBooked ? markBought(paidId) : void(announcePayment(payOutcome));
}

// Goes by id, so after a refresh that dropped the offer nothing is marked.
void UnparalleledShopLayer::markBought(int id) {
    for (Offer& offer : offers)
        if (offer.id == id) offer.statu = kBought;
    refreshElemShow();
}
