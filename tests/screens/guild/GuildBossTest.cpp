// The guild's boss war as a member plays it: from the cards into the battle and back, and to his pay.
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/rules/Figures.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/guild/GuildBossWarRankTableView.h"
#include "screens/guild/GuildFBListLayer.h"
#include "tests/battle/BattleTest.h"

namespace {

constexpr int kGuildBossMap = 2002;

class GuildBoss : public BattleTest {
protected:
    template <class Screen>
    Screen* shown(const char* className) {
        return dynamic_cast<Screen*>(opened(className));
    }
    static int totalDamage() {
        int sum = 0;
        for (const auto& [_, taken] : history->battleStats->getBattleFunData(ActorBattleGainData::kBossDamage))
            sum += taken;
        return sum;
    }
};

// The battle forgets what is stored above a boss's HP, and hears nothing of what terrain gives him back.
TEST_F(GuildBoss, StandsWithTheHpThatTheTableNamesWhereNothingHealsHim) {
    for (const auto& [warId, _] : vxData->m_mMapWarIds[kGuildBossMap]) {
        ASSERT_TRUE(enterWar(warId, {1, 2, 3}, kGuildBossBattle)) << warId;
        for (const auto& [place, boss] : vxData->m_mNetWarInfo[warId]->bossid) {
            HistoryActor& general = *history->actorMap.at(boss[0] - 1);
            EXPECT_EQ(general.camp, kEnemyCamp) << boss[0];
            EXPECT_EQ(maxHpOf(general), boss[1]) << boss[0];
            const LandformAttr* land = vxData->m_mLandformAttr[terrainUnder(general)];
            EXPECT_TRUE(land && land->int_hp <= 0 && land->percent_hp <= 0) << boss[0];
        }
        kernel->removeAllScreen();
        kernel->OnTimer();
    }
}

TEST_F(GuildBoss, IsFoughtFromHisCardAndRanksWhoHurtHim) {
    GetNetDateTool::getInstance()->sendUnionRequest(false, true);
    ASSERT_TRUE(until([this] { return opened("GuildFBListLayer"); }));
    const auto wars = [this] { return shown<GuildFBListLayer>("GuildFBListLayer")->getWars(); };
    const std::map<int, int> before = wars().at(0).bossHp;
    ASSERT_FALSE(wars().at(1).getIsOpen());
    tapOn("card1");
    tapOn("confirm", opened("GuildPopLayer"));
    EXPECT_TRUE(until([&] { return wars().at(1).getIsOpen(); }));
    EXPECT_TRUE(isShown("ranking1"));

    tapOn("card0");
    tapOn("fight", opened("GuildFBInfoLayer"));
    Node* roster = opened("ActorListLayer");
    ASSERT_TRUE(roster);
    for (const int heroId : {1, 2, 3}) tapOn(Fmt("general%d", heroId), roster);
    tapOn("battleBtn", roster);
    ASSERT_TRUE(until([] { return BattleScreen::current(); }));
    EXPECT_EQ(history->battleType, kGuildBossBattle);
    ASSERT_TRUE(runUntil(awaitsPlayer));
    tapOn("auto");
    ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 100000));
    ASSERT_TRUE(until([this] { return opened("BattleSuccessOrDefeatLayer"); }));
    const int dealt = totalDamage();
    EXPECT_GT(dealt, 0);
    untilAnswered();
    frames(2);
    tapOn("confirm", opened("BattleSuccessOrDefeatLayer"));
    ASSERT_TRUE(runUntil([] { return !BattleScreen::current(); }, 100));
    ASSERT_TRUE(until([this] { return opened("GuildFBListLayer"); })) << "the way back, over the hall";
    EXPECT_TRUE(opened("UnionMainLayer"));

    EXPECT_LT(wars().at(0).bossHp.at(0), before.at(0));
    EXPECT_TRUE(wars().at(1).getIsOpen());
    close("GuildBossWarRewardLayer"); // of a boss who has fallen
    tapOn("ranking0");
    ASSERT_TRUE(until([this] { return opened("GuildBossWarRankTableView"); }));
    EXPECT_TRUE(says(history->playerInfo->getName(), opened("GuildBossWarRankTableView")));
}

} // namespace
