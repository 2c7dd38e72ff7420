/*
 * Lays a dimmed ground, a centred panel, a title and the scrolling notice over the screen. A touch
 * that ends on the panel is ignored; elsewhere it removes the layer.
 */
#include "screens/login/AgeChildrenLayer.h"

#include "core/ChessSound.h"
#include "core/ChessViewTool.h"
#include "core/Texts.h"
#include "screens/login/AgeChildrenTableView.h"
#include "ui/kit/Kit.h"

bool AgeChildrenLayer::init() {
    if (!Layer::init()) return false;
    initControl();
    return true;
}

void AgeChildrenLayer::initControl() {
    const DSizeF& screen = ChessViewTool::getInstance()->getFullSize();
    addChild(LayerColor::create(Color4B(0, 0, 0, 153)));
    panel = addPicture(this, "img_ui/bg/bg14.png", {screen.width / 2, screen.height / 2});
    const Vec2 middle(panel->getContentSize().width / 2, panel->getContentSize().height / 2);
    addLabel(panel, LL("morvaneshilingertts"), {.size = 18, .color = Color3B::YELLOW}, middle + Vec2(0, 188));
    AgeChildrenTableView* text = AgeChildrenTableView::create();
    // The text window is 440 by 360: moving left by 220 centres it, and its top ends 170 above the
    // middle, below the title at 188.
    text->setPosition(middle - Vec2(220, 190));
    panel->addChild(text);
}

void AgeChildrenLayer::onTouchEnded(Touch* touch, Event*) {
    if (isTouched(panel, touch)) return;
    playSound(0);
    removeFromParent();
}
