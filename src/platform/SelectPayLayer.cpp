/*
 * Builds a white page with a product's name and price, two payment buttons and a cross, and
 * reports the player's choice to the opener. init() stores the product and the opener before
 * initControl() runs, because the product's lines are looked up by that id. The layout is a chain:
 * the title's left edge places the product and the first button, and the first button places the
 * second. Each way out tells the opener first and then removes the layer.
 */
#include "platform/SelectPayLayer.h"

#include "core/ChessViewTool.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "platform/PayType.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kFontSize = 17;
constexpr int kMargin = 20;
constexpr int kLineGap = 5;
constexpr int kBarGap = 10; // between the grey bar and the buttons
constexpr int kCrossInset = 23;
constexpr float kPressed = 0.95f;

Size sizeOf(const Node* node) { return node->getContentSize(); }

Label* blackLine(const std::string& text) { return makeLabel(text, {.size = kFontSize, .color = Color3B::BLACK}); }

} // namespace

bool SelectPayLayer::init(std::string product, EventDelegate* opener) {
    if (!Layer::init()) return false;
    productId = std::move(product);
    delegate = opener;
    initControl();
    return true;
}

void SelectPayLayer::initControl() {
    const DSizeF screen = ChessViewTool::getInstance()->getFullSize();
    const int width = static_cast<int>(screen.width), height = static_cast<int>(screen.height);
    // Whole-number arithmetic, multiplied before it is divided: a height of 720 gives 630 for the
    // title and 320 for the bar. With 7 / 8 worked out first, both would be 0.
    const int titleY = height * 7 / 8, barY = height * 4 / 9;
    addChild(LayerColor::create(Color4B::WHITE));
    addPicture(this, "img/pay/form_1.png", Vec2(width / 2, titleY), kAtTop);
    addPicture(this, "img/pay/form_2.png", Vec2(width / 2, barY), kAtTop);
    Sprite* title = uiAdd(this, uiPicture("img/pay/pay_hongtiao.png"), Vec2(width / 2, titleY));
    const Sprite* bar = uiAdd(this, uiPicture("img/pay/pay_huitiao.png"), Vec2(width / 2, barY));

    // The title is centred, so half its width leads back to its left edge: on a screen 1280 wide,
    // a title of 600 gives 640 - 300 + 20 = 360.
    const int left = static_cast<int>(width / 2 - sizeOf(title).width / 2 + kMargin);
    addProduct(Vec2(left, static_cast<int>(titleY - sizeOf(title).height - kMargin)));

    // Added without a place at first, since its place depends on the size of its own picture.
    PictureButton* alipay = addService("zhifubao", kPayAlipay);
    const Size button = sizeOf(alipay);
    const int x = static_cast<int>(left + button.width / 2);
    const int y = static_cast<int>(barY - sizeOf(bar).height - kBarGap - button.height / 2);
    alipay->setPosition(Vec2(x, y));
    // One button's width and a margin further right: with x at 460 and a width of 200, this one
    // stands at 680. The step uses the first button's width.
    addService("wechat", kPayWeChat)->setPosition(Vec2(static_cast<int>(x + button.width + kMargin), y));

    const ButtonLook cross{.picture = "img_ui/button/button6.png", .press = Press::none, .sound = kSilent};
    // The cross is a child of the title, so its place counts from the title's lower left corner
    // and not from the screen's.
    addButton(title, "close", cross, {sizeOf(title).width - kCrossInset, sizeOf(title).height / 2}, [this] {
        close();
    })->setScale(0.5f);
}

void SelectPayLayer::addProduct(const Vec2& corner) {
    const PurchaseData* product = vxData->m_mVxPayData[productId];
    // For a product without data both lines are left out, while the payment buttons are still
    // added.
    if (!product) return;
    const Label* name = uiAdd(this, blackLine(LF("payGood", product->subject)), corner, {0, 1});
    // Both labels hang from their upper left corner, so the price starts below the name's real
    // height: a name at 500 that is 20 high puts it at 475.
    const int priceY = static_cast<int>(corner.y - (sizeOf(name).height + kLineGap));
    uiAdd(this, blackLine(product->getPrePriceStr()), Vec2(corner.x, priceY), {0, 1});
}

PictureButton* SelectPayLayer::addService(const std::string& name, int payType) {
    const ButtonLook look{.picture = "img/pay/pay_" + name + ".png", .pressedScale = kPressed, .sound = kSilent};
    return addButton(this, name, look, {}, [this, payType] { choose(payType); });
}

void SelectPayLayer::choose(int payType) {
    if (delegate) delegate->callBackListClick(payType);
    // Last, because the parent may hold the only reference: after this the layer, and its delegate
    // member, may be gone. If the opener has gone already, the layer just closes.
    removeFromParent();
}

void SelectPayLayer::close() {
    if (delegate) delegate->ChildCloseLayer(0);
    removeFromParent();
}
