/*
 * Shows the rules picture centred on a panel over the darkened screen, and closes when the player
 * taps outside that panel.
 */
#include "screens/dispatch/HangUpMachineRuleLayer.h"

#include "ui/kit/Kit.h"

bool HangUpMachineRuleLayer::init() {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create({0, 0, 0, 155}));
    Sprite* ruleBg = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
    addCentred(ruleBg, uiPicture("img_ui/event/paiqian/pic_1.png"));
    closeOnTapOutside(this, ruleBg);
    return true;
}
