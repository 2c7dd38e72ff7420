/*
 * Shows one reward table behind two tabs. Choosing a tab sets the rows anew from the same table,
 * reading dreward for the first tab and reward for the second.
 */
#include "screens/challenges/TrailTowerRankRewardLayer.h"

#include "ui/kit/TabBar.h"

bool TrailTowerRankRewardLayer::init() {
    constexpr float kRoomForTabs = 40;
    if (!ListLayer::init()) return false;
    Sprite* panel = addRewardPanel(LL("paiming"), kRoomForTabs);
    addPictureHeading(panel);

    TabLook look{.picture = "img_ui/guanjie/frame_5_2.png",
                 .chosenPicture = "img_ui/guanjie/frame_5_1.png",
                 .step = {},
                 .text = {.color = {242, 242, 242}}};
    // Tabs stand 6 apart: a picture 120 wide gives a half of 60 and a step of 126.
    const Vec2 half = middleOf(uiPicture(look.picture));
    look.step = {2 * half.x + 6, 0};
    TabBar* tabs = TabBar::create(look, [this](int tab) {
        const auto column = tab == 0 ? &BossWarRankListData::dreward : &BossWarRankListData::reward;
        setRows(rankRewards(vxData->m_mTrailTowerRank, column));
    });
    uiAdd(panel, tabs, {5 + half.x, panel->getContentSize().height - 53 - half.y});
    tabs->addTab("attacheBtn", LL("mrph"));
    tabs->addTab("civilianBtn", LL("mzph"));
    // Comes after both tabs are added, and gives the list its first rows.
    tabs->choose(0);
    return true;
}
