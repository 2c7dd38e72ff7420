/*
 * Builds the offer's window in code from the server's JSON and sells the one product it names.
 * initControl makes the panel first, because the goods, buttons and countdown are all placed on
 * it. A tap on the price closes the window and then starts the payment, which therefore gets no
 * delegate to report to.
 */
#include "screens/paid_events/NewLvPayLayer.h"

#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "platform/PaymentTool.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 200};
constexpr Color4B kTimeEdge{17, 17, 17, 200};
const Color3B kTimeColor{240, 240, 240};
const Color3B kNameColor{251, 235, 200};

// Up to four stand in the middle.
constexpr int kCentredGoods = 4;
constexpr float kGoodsMiddle = 217, kGoodsLeft = 33, kGoodsStep = 92, kGoodsTop = 186;

} // namespace

bool NewLvPayLayer::init(Json::Value offer) {
    if (!Layer::init()) return false;
    initControl(std::move(offer));
    return true;
}

void NewLvPayLayer::initControl(Json::Value offer) {
    addChild(LayerColor::create(kVeil));
    panel = addPicture(this, Fmt("img_ui/main/activitybg/pannel_%d.png", jsonInt(offer, "img")), uiScreenCentre());
    addGoods(jsonMember(offer, "goods"));
    addButtons(jsonText(offer, "key"));

    const TextLook time{.size = 14, .color = kTimeColor, .outline = kTimeEdge, .anchor = kAtBottomRight};
    Countdown::on(addLabel(panel, "", time, {panel->getContentSize().width - 20, 14}), timeLeftText)
        ->runFor(jsonInt(offer, "time"));
}

void NewLvPayLayer::addGoods(const Json::Value& goods) {
    if (!goods.isArray()) return;
    const int count = static_cast<int>(goods.size());
    // Few goods are centred on 217: two start at 217 - 46 * 2 = 125 and take up 92 each, thus
    // reaching 309. Four start at 33, which is also the fixed start for five or more, so the row
    // does not jump between the two cases.
    float x = count <= kCentredGoods ? kGoodsMiddle - kGoodsStep / 2 * static_cast<float>(count) : kGoodsLeft;
    for (const Json::Value& good : goods) {
        const int id = jsonInt(good, "goodID");
        uiAdd(panel, HumbleGoodsSprite::create(id, jsonInt(good, "count"), 1, false, false), {x, kGoodsTop},
              kAtTopLeft);
        const GoodsItem* item = vxData->m_mGoodsItem[id];
        addLabel(panel, item ? item->name : "", {.size = 14, .color = kNameColor}, {x + 36, kGoodsTop - 85});
        x += kGoodsStep;
    }
}

void NewLvPayLayer::addButtons(const std::string& key) {
    const Size size = panel->getContentSize();
    addButton(panel, "close", {.picture = "img_ui/button/button6.png", .sound = kSilent},
              {size.width - 30, size.height - 30}, [this] { removeFromParent(); });

    const PurchaseData* product = vxData->m_mVxPayData[key];
    // Without a row for the product the button still appears, with a plain caption in place of the
    // price; buy looks the product up again and then tells the player.
    const ButtonLook price{.picture = "img_ui/city_battle/btn_2.png",
                           .caption = product ? product->getPrePriceStr() : LL("queding"),
                           .anchor = kAtTopLeft,
                           .sound = kSilent};
    // The key is captured by value, as the button outlives the parsed offer.
    addButton(panel, "price", price, {170, 50}, [this, key] { buy(key); });
}

void NewLvPayLayer::buy(const std::string& key) {
    removeFromParent();
    const PurchaseData* product = vxData->m_mVxPayData[key];
    // An unknown product ends in a message and no payment, though the offer is already closed by
    // then.
    if (!product) return toast(LL("jfxxyw"));
    PaymentTool::getInstance()->startPay(key, product->subject, nullptr, 0);
}
