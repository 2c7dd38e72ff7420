#include "screens/shops/SjtbLayer.h"

#include "core/Texts.h"
#include "screens/shops/FashionShopPage.h"
#include "screens/shops/LotteryWheel.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

namespace {

constexpr int kPageSound = 147;

} // namespace

bool SjtbLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    bgSp = addPicture(this, "img_ui/shop/new/frame_1.png", uiScreenCentre() - Vec2(29, 20));
    const Size size = bgSp->getContentSize();
    addPicture(bgSp, "img_ui/shop/new/text_sjtb.png", {-36, size.height + 50}, kAtTopLeft);
    const ButtonLook close{
        .picture = "img_ui/shop/new/btn_close.png", .press = Press::tint, .anchor = kAtTopRight, .sound = kBackSound};
    addButton(bgSp, "close", close, {size.width + 100, size.height + 40}, [this] { removeFromParent(); });
    addPageMenu();
    return true;
}

void SjtbLayer::addPageMenu() {
    const TabLook look{.picture = "img_ui/shop/new/btn_1.png",
                       .chosenPicture = "img_ui/shop/new/btn1_selected.png",
                       .step = {0, -62},
                       .sound = kPageSound};
    TabBar* menu = TabBar::create(look, [this](int page) { switchShow(page); });
    for (const int page : {kWheelPage, kShopPage})
        menu->addPictureTab(Fmt("switchMenu%d", page), Fmt("img_ui/shop/new/sjtb_tag_text_%d_1.png", page),
                            Fmt("img_ui/shop/new/sjtb_tag_text_%d_2.png", page));
    const Vec2 half = middleOf(menu->getTab(kWheelPage));
    menu->setPosition({768 + half.x, 420 - half.y});
    bgSp->addChild(menu, 1);
    menu->choose(kWheelPage);
}

void SjtbLayer::switchShow(int page) {
    if (wheel) wheel->setVisible(false);
    if (shopLayer) shopLayer->hide();
    page == kShopPage ? showShopLayer() : showWheel();
}

void SjtbLayer::showWheel() {
    if (!wheel) {
        wheel = LotteryWheel::create(bgSp->getContentSize(),
                                     {.chestLine = "img_ui/shop/cont_12.png",
                                      .chestLineX = 467,
                                      .chestStep = 130,
                                      .lacksPoints = [](int needed) { toast(Fmt(LL("jifenbuzu"), needed)); }});
        bgSp->addChild(wheel);
    }
    wheel->show();
}

void SjtbLayer::showShopLayer() {
    if (!shopLayer) shopLayer = uiAdd(bgSp, createRef<FashionShopPage>(), middleOf(bgSp), kAtBottomLeft);
    shopLayer->show();
}
