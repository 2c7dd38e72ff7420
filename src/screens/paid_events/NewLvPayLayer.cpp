#include "screens/paid_events/NewLvPayLayer.h"

#include "core/Texts.h"
#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "platform/PaymentTool.h"
#include "ui/goods/HumbleGoodsSprite.h"
#include "ui/kit/PictureButton.h"

namespace {

constexpr Color4B kVeil{0, 0, 0, 200};
constexpr Color4B kTimeEdge{17, 17, 17, 200};
const Color3B kTimeColor{240, 240, 240};
const Color3B kNameColor{251, 235, 200};
constexpr int kDay = 86400, kHour = 3600, kMinute = 60;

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
    panel =
        uiAdd(this, uiPicture(Fmt("img_ui/main/activitybg/pannel_%d.png", jsonInt(offer, "img"))), uiScreenCentre());
    addGoods(jsonMember(offer, "goods"));
    addButtons(jsonText(offer, "key"));

    endTimeLabel = uiAdd(panel, uiLabel("", 14), {panel->getContentSize().width - 20, 14}, {1, 0});
    endTimeLabel->setColor(kTimeColor);
    endTimeLabel->enableOutline(kTimeEdge, 1);
    time = jsonInt(offer, "time");
    updateEndTime(0);
    schedule(&NewLvPayLayer::updateEndTime, kMinute);
}

void NewLvPayLayer::addGoods(const Json::Value& goods) {
    if (!goods.isArray()) return;
    const int count = static_cast<int>(goods.size());
    float x = count <= kCentredGoods ? kGoodsMiddle - kGoodsStep / 2 * static_cast<float>(count) : kGoodsLeft;
    for (const Json::Value& good : goods) {
        const int id = jsonInt(good, "goodID");
        uiAdd(panel, HumbleGoodsSprite::create(id, jsonInt(good, "count"), 1, false, false), {x, kGoodsTop}, {0, 1});
        const GoodsItem* item = vxData->m_mGoodsItem[id];
        uiAdd(panel, uiLabel(item ? item->name : "", 14), {x + 36, kGoodsTop - 85})->setColor(kNameColor);
        x += kGoodsStep;
    }
}

void NewLvPayLayer::addButtons(const std::string& key) {
    const Size size = panel->getContentSize();
    MenuItemSprite* close = uiShrinkingButton("img_ui/button/button6.png", [this](Ref*) { removeFromParent(); });
    close->setName("close");
    uiAddMenu(panel, close, {size.width - 30, size.height - 30});

    const PurchaseData* product = vxData->m_mVxPayData[key];
    auto* price = engine::Button::create(getRespath("img_ui/city_battle/btn_2.png", 0, 1));
    price->setName("price");
    price->setTitleText(product ? product->getPrePriceStr() : LL("queding"));
    price->setTitleFontName(getRespath("fonts/SourceHanSansCN-Regular.ttf", 0, 1));
    price->setTitleFontSize(18);
    price->setZoomScale(-0.1f);
    price->addClickEventListener([this, key](Ref*) { buy(key); });
    uiAdd(panel, price, {170, 50}, {0, 1});
}

void NewLvPayLayer::buy(const std::string& key) {
    removeFromParent();
    const PurchaseData* product = vxData->m_mVxPayData[key];
    if (!product) return ITools::getInstance()->createGlobalPrompt(LL("jfxxyw"), false);
    PaymentTool::getInstance()->startPay(key, product->subject, nullptr, 0);
}

void NewLvPayLayer::updateEndTime(float seconds) {
    time = std::max(time - static_cast<int>(seconds), 0);
    endTimeLabel->setString(Fmt("%s:%d%s%02d%s%02d%s", LL("shengyushijian1"), time / kDay, LL("tian"),
                                time % kDay / kHour, LL("shizhong1"), time % kHour / kMinute, LL("fenzhong1")));
    if (time == 0) unschedule(&NewLvPayLayer::updateEndTime);
}
