// The head-up display and the intelligence panel, in battles that go on from there.

#include "battle/hud/BattleIntelligenceLayer.h"
#include "battle/hud/BattlefieldInfoLayer.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/MapView.h"
#include "data/GameIds.h"
#include "gallery/Gallery.h"
#include "gallery/OpenWar.h"

namespace {

constexpr int kBossWar = 16001;

// then runs once the war is open and is skipped if openWar returns no screen. It is a plain
// function pointer, so a lambda passed here cannot capture anything.
Gallery::State inWar(const char* caption, int warId, int battleType, void (*then)(BattleScreen&) = nullptr) {
    return Gallery::action(caption, [=] {
        BattleScreen* screen = openWar(warId, battleType);
        if (screen && then) then(*screen);
    });
}

void selectGeneral(BattleScreen& screen) {
    HistoryActor* general = history->ownBattleActors[0];
    history->CenterActor(general);
    const DPoint corner = cellCorner(general->cellX, general->cellY);
    // Half a cell is added on both axes to move from the corner to the middle, so the click falls
    // on the general's own cell.
    screen.autopointClicked(corner.x + kHalfCell, corner.y + kHalfCell);
}

void showWarEffect() {
    // The effects are set before the war opens, which is why inWar does not fit here: its function
    // runs only afterwards.
    history->warSeids = {{kEnemyCamp, {{0, history->actorMap.at(1)->showSeidList[0]}}}};
    openWar(kPlainWar, kRankBattle);
}

const Gallery::Page hud(
    "BattlefieldInfoLayer",
    {inWar("全局", kPlainWar, kCampaignBattle), inWar("武将", kPlainWar, kCampaignBattle, selectGeneral),
     inWar("首领", kBossWar, kBossBattle, [](BattleScreen& screen) { screen.infoLayer->hurtBossHp(128450); }),
     Gallery::action("战场特性", showWarEffect),
     inWar("回放", kPlainWar, kCampaignBattle, [](BattleScreen& screen) { screen.infoLayer->setReplayMenuState(); })});

// The plain war's script names no objectives.
void showIntelligence(BattleScreen& screen) {
    // Both lists are filled before the panel is created from this screen.
    screen.winTexts = {{0, "击败所有敌军"}, {1, "或守住村庄，直到援军赶到"}};
    screen.loseTexts = {{0, "我军全部撤退"}, {1, "超过回合上限"}};
    openScreen(BattleIntelligenceLayer::create(&screen, false));
}

// The tower's own battles need its defenders from the server.
void showTowerIntelligence(BattleScreen& screen) {
    constexpr int kTowerWar = 9001, kHeavyRain = 4;
    // Each exchange puts in the tower's value and hands back the old one. The running battle is
    // still the plain war, so id and type are tower values only while the panel is being created.
    const int warId = std::exchange(history->curWarId, kTowerWar);
    const int type = std::exchange(history->battleType, kTrialTowerBattle);
    history->updateWeather(kHeavyRain, false);
    // The row number is not needed; each effect is merely marked as present.
    for (const auto& [row, effect] : history->actorMap.at(1)->showSeidList) history->warSeidSet[effect] = 1;
    showIntelligence(screen);
    // Put back so the battle goes on under its own id and type. The rain and the marked effects
    // stay.
    history->curWarId = warId;
    history->battleType = type;
}

const Gallery::Page intelligence("BattleIntelligenceLayer",
                                 {inWar("战役", kPlainWar, kCampaignBattle, showIntelligence),
                                  inWar("试炼塔", kPlainWar, kCampaignBattle, showTowerIntelligence)});

} // namespace
