#include "ui/dialogs/SmallPopLayer.h"

#include "core/ChessSound.h"
#include "ui/kit/DialogParts.h"

bool SmallPopLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    bgSprite = uiAdd(this, uiPicture("img_ui/recharge/fuli/pannel3.png"), uiScreenCentre());
    const auto addLine = [this](float fromTop) {
        const Vec2 place(36, bgSprite->getContentSize().height - fromTop);
        return uiAdd(bgSprite, uiLabel("", 14, Color4B(251, 255, 248, 255)), place, {0, 1});
    };
    upperLabel = addLine(24);
    lowerLabel = addLine(41);
    return true;
}

void SmallPopLayer::setLabel(std::string upper, std::string lower) {
    upperLabel->setString(upper);
    lowerLabel->setString(lower);
}

bool SmallPopLayer::onTouchBegan(Touch* touch, Event*) {
    touchOutside = !isTouched(bgSprite, touch);
    return true;
}

void SmallPopLayer::onTouchMoved(Touch* touch, Event*) {
    if (isDragged(touch)) touchOutside = false;
}

void SmallPopLayer::onTouchEnded(Touch*, Event*) {
    if (!touchOutside) return;
    PlayEffect(kCloseSound);
    removeFromParent();
}
