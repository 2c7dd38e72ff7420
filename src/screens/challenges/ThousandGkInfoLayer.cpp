/*
 * Puts a scrolled picture into a centred panel over a veil and ties both ways of closing to
 * removeFromParent.
 */
#include "screens/challenges/ThousandGkInfoLayer.h"

#include "screens/challenges/Journey.h"
#include "ui/kit/Kit.h"

bool ThousandGkInfoLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kJourneyPopUpVeil));
    Sprite* panel = addPicture(this, "img_ui/qianlixing/sub_interface/frame_2.png", uiScreenCentre());
    Node* content = Layer::create();
    const Sprite* picture = addPicture(content, "img_ui/qianlixing/sub_interface/pic_1.png", {}, kAtBottomLeft);
    // A Layer starts as large as the screen, so it takes the picture's size to scroll exactly that
    // far.
    content->setContentSize(picture->getContentSize());
    addScrolledContent(panel, content, {690, 392}, {0, 2});
    addJourneyCloseButton(panel, Press::shrink, [this] { removeFromParent(); });
    closeOnTapOutside(this, panel, [this] {
        PlayEffect(kClickSound);
        removeFromParent();
    });
    return true;
}
