#include "screens/city_war/CityBattlePromptMessageLayer.h"

#include "screens/city_war/CityWarNotice.h"
#include "ui/kit/Kit.h"

bool CityBattlePromptMessageLayer::init() {
    if (!YxLayer::init()) return false;
    initShow();
    return true;
}

void CityBattlePromptMessageLayer::initShow() {
    Sprite* panel = addCityWarNotice(
        this, {.veil = 155, .title = "text_1", .cancel = "quxiao", .confirm = "queding", .captions = {.spacing = 10}},
        requestCityWarMap);
    const float top = panel->getContentSize().height - 84;
    addLabel(panel, LL("citybattlePromptMessage"), {.anchor = kAtTopLeft, .width = 300}, {192, top});
    // In a gap of the message's first line.
    addLabel(panel, Fmt("%s%s", LL("cn5"), LL("fenzhong")), {.color = {255, 255, 166}, .anchor = kAtTopLeft},
             {336, top});
}
