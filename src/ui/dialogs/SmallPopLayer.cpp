/*
 * Builds a veil, a centred panel and two text lines that stay empty until setLabel() fills them,
 * which needs init() to have run.
 */
#include "ui/dialogs/SmallPopLayer.h"

#include "core/ChessSound.h"
#include "ui/kit/Kit.h"

bool SmallPopLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    bgSprite = addPicture(this, "img_ui/recharge/fuli/pannel3.png", uiScreenCentre());
    // Heights count from the panel's lower edge, so the distance from the top is subtracted here.
    const auto addLine = [this](float fromTop) {
        const Vec2 place(36, bgSprite->getContentSize().height - fromTop);
        return addLabel(bgSprite, "", {.size = 14, .color = {251, 255, 248}, .anchor = kAtTopLeft}, place);
    };
    upperLabel = addLine(24);
    lowerLabel = addLine(41);
    closeOnTapOutside(this, bgSprite);
    return true;
}

void SmallPopLayer::setLabel(std::string upper, std::string lower) {
    upperLabel->setString(upper);
    lowerLabel->setString(lower);
}
