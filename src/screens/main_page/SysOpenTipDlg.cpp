#include "screens/main_page/SysOpenTipDlg.h"

#include "core/ChessSound.h"
#include "ui/kit/DialogParts.h"

bool SysOpenTipDlg::init(const char* title, const char* text) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 200}));
    Sprite* frame = uiAdd(this, uiPicture("img_ui/main/frame_1.png"), uiScreenCentre());
    const Size size = frame->getContentSize();
    lblTitle = uiAdd(frame, uiLabel(title, 18), {size.width / 2, size.height - 18}, {0.5f, 1});
    lblTitle->setColor({223, 210, 139});
    Label* body = uiAdd(frame, uiLabel(text, 16, size.width - 40), {20, size.height - 60}, {0, 1});
    body->setTextColor({233, 247, 255, 255});
    return true;
}

// Letters take the label's colour with their own, so that the others are dyed instead.
void SysOpenTipDlg::whitenTitle(int first, int count) {
    const Color3B color = lblTitle->getColor();
    lblTitle->setColor(Color3B::WHITE);
    for (int i = 0; i < lblTitle->getStringLength(); ++i)
        if (i < first || i >= first + count) lblTitle->getLetter(i)->setColor(color);
}

bool SysOpenTipDlg::onTouchBegan(Touch*, Event*) { return touchBegan = true; }

void SysOpenTipDlg::onTouchEnded(Touch*, Event*) {
    if (!touchBegan) return;
    PlayEffect(kCloseSound);
    runAction(RemoveSelf::create());
}
