// Every mode of the roster that starts a battle, from its state in the gallery to the first turn.
#include "core/LayerManager.h"
#include "host/gallery/Gallery.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/roster/ActorListLayer.h"
#include "server/Clock.h"
#include "tests/battle/BattleTest.h"

namespace {

class RosterBattles : public BattleTest, public testing::WithParamInterface<const char*> {
protected:
    // Only then does the server let anybody at the destiny boss.
    void beatTheGuards() {
        const std::string token = ServerTool::getInstance()->getGameToken();
        for (const int warId : {24201, 24202, 24203, 24204}) {
            const auto begun = client().call("playerBossWarVerification", {{"gameToken", token}, {"warID", warId}});
            client().call("playerBossWarSuccess", {{"gameToken", token}, {"id", begun.result["id"]}, {"s", 1}});
        }
    }
    // Whose opponents are the server's own, in the hours of that war.
    void openArena(int kind) {
        const long now = options.clock->now();
        options.clock->advance(startOfDay(now) + kDay + (kind == 1 ? 18 : 20) * kHour - now);
        GetNetDateTool::getInstance()->sendPvpRequest(kind);
        ASSERT_TRUE(until([this] { return opened("PvpMainLayer") != nullptr; }));
        tapOn("challenge", opened("PvpMainLayer"));
    }
};

TEST_P(RosterBattles, TheChosenTeamMeetsAnEnemy) {
    const std::string mode = GetParam();
    if (mode == "天命首领") beatTheGuards();
    if (mode == "竞技挑战" || mode == "荣耀挑战")
        openArena(mode == "荣耀挑战");
    else
        openScreen(Gallery::create("ActorListLayer/" + mode));
    frames(2);
    LayerManager* manager = VxGameArchitecture::MakeSureArchitecture()->getContainer().getInstance<LayerManager>();
    auto* roster = dynamic_cast<ActorListLayer*>(manager->getLayerWithClassName("ActorListLayer"));
    ASSERT_TRUE(roster);
    const int chosen = static_cast<int>(roster->getActorList().size());
    ASSERT_GE(chosen, 2);
    roster->onHttpRequest(roster->rules().request);
    ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
    skipStory();
    ASSERT_TRUE(runUntil([] { return history->battleEntered != 0; }));
    EXPECT_EQ(history->getBattleOwnNum(), chosen);
    EXPECT_GT(history->getBattleEnemyNum(), 0);
}

// Those that the server has opened. The cross-server war's own test fights its battle.
INSTANTIATE_TEST_SUITE_P(Modes, RosterBattles,
                         testing::Values("关卡", "竞技挑战", "荣耀挑战", "诛魔塔", "试炼塔", "兵种演武", "章节首领",
                                         "天命首领", "军团首领", "保卫战", "强敌"));

} // namespace
