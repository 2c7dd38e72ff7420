/*
 * Lays the dimming veil first and the picture after it, so that the picture is drawn on top.
 */
#include "screens/general_growth/PopShowInfoLayer.h"

#include "ui/kit/Kit.h"

bool PopShowInfoLayer::init(const std::string& path) {
    if (!YxLayer::init()) return false;
    addChild(LayerColor::create(kDialogVeil));
    addPicture(this, path, uiScreenCentre());
    return true;
}
