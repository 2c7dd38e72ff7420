/*
 * Puts two pages into one mall frame and switches between them by tabs. A page is made when it is
 * first shown and is afterwards only hidden, so coming back to it uses the same object.
 */
#include "screens/shops/SjtbLayer.h"

#include "core/Texts.h"
#include "screens/shops/FashionShopPage.h"
#include "screens/shops/LotteryWheel.h"
#include "screens/shops/MallFrame.h"
#include "ui/kit/Kit.h"
#include "ui/kit/TabBar.h"

bool SjtbLayer::init() {
    if (!YxLayer::init()) return false;
    bgSp = addMallFrame(this, "img_ui/shop/new/text_sjtb.png", [this] { removeFromParent(); });
    addPageMenu();
    return true;
}

void SjtbLayer::addPageMenu() {
    TabBar* menu = addMallTabs(bgSp, [this](int page) { switchShow(page); });
    // The page number is part of the names: kShopPage, which is 1, gives "switchMenu1" and the
    // pictures "sjtb_tag_text_1_1.png" and "sjtb_tag_text_1_2.png". Changing the enum's order
    // means renaming the pictures.
    for (const int page : {kWheelPage, kShopPage})
        menu->addPictureTab(Fmt("switchMenu%d", page), Fmt("img_ui/shop/new/sjtb_tag_text_%d_1.png", page),
                            Fmt("img_ui/shop/new/sjtb_tag_text_%d_2.png", page));
    menu->choose(kWheelPage);
}

// Hides both pages before showing one; either may still be null if it was not opened yet.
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
