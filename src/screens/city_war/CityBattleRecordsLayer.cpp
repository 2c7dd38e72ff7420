#include "screens/city_war/CityBattleRecordsLayer.h"

#include "screens/city_war/BattleRecordsTableView.h"
#include "screens/city_war/CityData.h"
#include "ui/kit/Kit.h"

bool CityBattleRecordsLayer::init(const Json::Value& result) {
    if (!YxLayer::init()) return false;
    initControl(result);
    return true;
}

void CityBattleRecordsLayer::initControl(const Json::Value& result) {
    addChild(LayerColor::create(kDialogVeil));
    Sprite* panel = addPicture(this, cityWarPicture("pannel_3"), uiScreenCentre());
    const Size size = panel->getContentSize();
    addPicture(panel, cityWarPicture("text_5"), {size.width / 2, size.height - 14}, kAtTop);
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .sound = kCloseSound},
              {size.width - 26, size.height - 26}, [this] { removeFromParent(); });
    const auto addHeading = [&](const char* key, float x) {
        addLabel(panel, LL(key), {.color = {255, 255, 126}, .anchor = kAtTop}, {x, size.height - 62});
    };
    addHeading("saiguo", 40);
    addHeading("wofangzhenrong", 210);
    addHeading("difangzhenrong", 480);
    addHeading("zhanyixinxi", 670 + BattleRecordsTableView::wordsShift());
    if (history->isRecord) addHeading("luxiang", 810);
    uiAdd(panel, BattleRecordsTableView::create(jsonMember(result, "list")), {0, 10}, kAtBottomLeft);
}
