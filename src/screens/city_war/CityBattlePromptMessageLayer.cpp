#include "screens/city_war/CityBattlePromptMessageLayer.h"

#include "core/NumberText.h"
#include "screens/city_war/CityWarNotice.h"
#include "ui/kit/Kit.h"

namespace {

// Five, unless the player was busy when it was due.
int minutesToLastHalfHour() {
    constexpr int kLastHalfHour = 1800;
    return std::clamp((history->playerInfo->getIsCityBattleTime() - kLastHalfHour) / 60, 1, 5);
}

} // namespace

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
    addLabel(panel, Fmt("%s%s", IntToCN(minutesToLastHalfHour()), LL("fenzhong")),
             {.color = {255, 255, 166}, .anchor = kAtTopLeft}, {336, top});
}
