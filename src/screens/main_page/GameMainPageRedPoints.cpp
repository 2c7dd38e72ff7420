// What the city's page shows of the news that it is told.
#include "screens/main_page/GameMainPage.h"

#include "model/AchievementTool.h"
#include "model/History.h"
#include "model/TargetSystemModel.h"

namespace {

// The red points that follow what the poll said, by its kinds of news. Some are shown
// while there are any, some by the flag under 1.
struct PolledPoint {
    int kind;
    const char* name;
    bool isFlag;
};

constexpr PolledPoint kPolledPoints[] = {
    {0, "actRedPoint", false},
    {1, "signRedPoint", false},
    {4, "sevendayRedPoint", true},
    {5, "firstRechargeRedPoint", true},
};

constexpr const char* kDailyPoints[] = {"shopRedPoint", "pharmacyRedPoint", "vipShopRedPoint", "duiyiRedPoint",
                                        "actWarRedPoint"};

} // namespace

void GameMainPage::updateMoneyShow() {
    showStock();
    followCityBattle();
    showRedPoints(false);
}

void GameMainPage::updateMoneyShow(std::string key) {
    static const std::map<std::string, std::function<void(GameMainPage*)>> kReactions{
        {"vipExp", [](GameMainPage* page) { page->followVip(); }},
        {"masterLv", [](GameMainPage* page) { page->followLevel(); }},
        {"AllRedPointShow", [](GameMainPage* page) { page->showAllRedPoints(); }},
        {"duiyiMenuOpen", [](GameMainPage* page) { page->showSeasonClock(); }},
        {"duiyiMenuClose", [](GameMainPage* page) { page->showNamed("duiyiTimeSp", false); }},
        {"updateActor", [](GameMainPage* page) { page->updateActors(); }},
    };
    const auto reaction = kReactions.find(key);
    if (reaction != kReactions.end()) reaction->second(this);
    showRedPoints(true);
}

void GameMainPage::followLevel() {
    updateFunMenuState();
    addListedButtons();
    showTopBtns();
}

void GameMainPage::followVip() {
    showNamed("vipMenu", isVipShopOpen());
    paddingHmMenu();
    updateCollection(); // the levy grows with the VIP level
    AchievementTool::getInstance()->setAchReceiveState(-1);
}

void GameMainPage::showAllRedPoints() {
    for (const char* name : kDailyPoints) showNamed(name, true);
}

// Kinds that the last poll left out stay as they are.
void GameMainPage::showRedPoints(bool withFlags) {
    for (const PolledPoint& point : kPolledPoints) {
        const auto news = history->redPointMap.find(point.kind);
        if (news == history->redPointMap.end() || (point.isFlag && !withFlags)) continue;
        const auto flag = news->second.find(1);
        const bool isSet = flag != news->second.end() && flag->second >= 1;
        showNamed(point.name, point.isFlag ? isSet : !news->second.empty());
    }
}

void GameMainPage::showTargetRedPoint() {
    showNamed("targetRedPoint", TargetSystemModel::getInstance()->getEnterRedPoint());
}
