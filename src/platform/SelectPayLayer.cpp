#include "platform/SelectPayLayer.h"

#include "core/ChessViewTool.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "platform/PayType.h"
#include "ui/kit/PictureButton.h"

namespace {

constexpr float kFontSize = 17;
constexpr int kMargin = 20;
constexpr int kLineGap = 5;
constexpr int kBarGap = 10; // between the grey bar and the buttons
constexpr int kCrossInset = 23;
constexpr float kPressed = 0.95f;

Size sizeOf(const Node* node) { return node->getContentSize(); }

Label* blackLine(const std::string& text) {
    Label* line = uiLabel(text, kFontSize);
    line->setColor(Color3B::BLACK);
    return line;
}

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
    const int titleY = height * 7 / 8, barY = height * 4 / 9;
    addChild(LayerColor::create(Color4B::WHITE));
    Sprite* title = uiAdd(this, uiPicture("img/pay/pay_hongtiao.png"), Vec2(width / 2, titleY));
    const Sprite* bar = uiAdd(this, uiPicture("img/pay/pay_huitiao.png"), Vec2(width / 2, barY));

    const int left = static_cast<int>(width / 2 - sizeOf(title).width / 2 + kMargin);
    addProduct(Vec2(left, static_cast<int>(titleY - sizeOf(title).height - kMargin)));

    MenuItemSprite* alipay = serviceButton("img/pay/pay_zhifubao.png", kPayAlipay);
    const Size button = sizeOf(alipay);
    const int x = static_cast<int>(left + button.width / 2);
    const int y = static_cast<int>(barY - sizeOf(bar).height - kBarGap - button.height / 2);
    uiAddMenu(this, alipay, Vec2(x, y));
    uiAddMenu(this, serviceButton("img/pay/pay_wechat.png", kPayWeChat),
              Vec2(static_cast<int>(x + button.width + kMargin), y));

    const std::string cross = "img_ui/button/button6.png";
    auto* leave = MenuItemSprite::create(uiPicture(cross), uiPicture(cross), [this](Ref*) { close(); });
    leave->setScale(0.5f);
    uiAddMenu(title, leave, Vec2(sizeOf(title).width - kCrossInset, sizeOf(title).height / 2));
}

void SelectPayLayer::addProduct(const Vec2& corner) {
    const PurchaseData* product = vxData->m_mVxPayData[productId];
    if (!product) return;
    const Label* name = uiAdd(this, blackLine(LF("payGood", product->subject)), corner, {0, 1});
    const int priceY = static_cast<int>(corner.y - (sizeOf(name).height + kLineGap));
    uiAdd(this, blackLine(product->getPrePriceStr()), Vec2(corner.x, priceY), {0, 1});
}

MenuItemSprite* SelectPayLayer::serviceButton(const std::string& name, int payType) {
    auto* button = MenuItemSprite::create(uiPicture(name), uiPicture(name), [this, payType](Ref*) { choose(payType); });
    uiShrinkPressed(button, kPressed);
    return button;
}

void SelectPayLayer::choose(int payType) {
    if (delegate) delegate->callBackListClick(payType);
    removeFromParent();
}

void SelectPayLayer::close() {
    if (delegate) delegate->ChildCloseLayer(0);
    removeFromParent();
}
