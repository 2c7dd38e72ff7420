/*
 * A message with a title and a text over a dark veil, closed by a touch anywhere. whitenTitle can
 * be called after init to make part of the title stand out.
 */
#include "screens/main_page/SysOpenTipDlg.h"

#include "core/ChessSound.h"
#include "ui/kit/Kit.h"

bool SysOpenTipDlg::init(const char* title, const char* text) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 200}));
    Sprite* frame = addPicture(this, "img_ui/main/frame_1.png", uiScreenCentre());
    const Size size = frame->getContentSize();
    lblTitle = addLabel(frame, title, {.size = 18, .anchor = kAtTop}, {size.width / 2, size.height - 18});
    // Set on the label itself because whitenTitle reads this colour back with getColor.
    lblTitle->setColor({223, 210, 139});
    addLabel(frame, text, {.size = 16, .color = {233, 247, 255}, .anchor = kAtTopLeft, .width = size.width - 40},
             {20, size.height - 60});
    return true;
}

// Letters take the label's colour with their own, so that the others are dyed instead.
void SysOpenTipDlg::whitenTitle(int first, int count) {
    const Color3B color = lblTitle->getColor();
    lblTitle->setColor(Color3B::WHITE);
    // The range is half open: first 2 and count 3 leave letters 2, 3 and 4 white.
    for (int i = 0; i < lblTitle->getStringLength(); ++i)
        if (i < first || i >= first + count) lblTitle->getLetter(i)->setColor(color);
}

// Returning true claims the touch, without which onTouchEnded would not be called.
bool SysOpenTipDlg::onTouchBegan(Touch*, Event*) { return touchBegan = true; }

void SysOpenTipDlg::onTouchEnded(Touch*, Event*) {
    if (!touchBegan) return;
    PlayEffect(kCloseSound);
    // As an action, the removal runs with the next update and not inside the touch handler.
    runAction(RemoveSelf::create());
}
