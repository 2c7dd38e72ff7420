#include "screens/city_war/CityWarRuleLayer.h"

#include "screens/city_war/CityData.h"
#include "ui/kit/Kit.h"

bool CityWarRuleLayer::init() {
    if (!YxLayer::init()) return false;
    initControl();
    return true;
}

void CityWarRuleLayer::initControl() {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* background = addPicture(this, "img_ui/treasure/Strengthen/cont_6.png", uiScreenCentre());
    addPicture(this, cityWarPicture("text_6"), uiScreenCentre());
    closeOnTapOutside(this, background, [this] { removeFromParent(); });
}
