#include "core/LayerManager.h"
#include "script/Forces.h"
#include "tests/battle/flow/FlowTest.h"

namespace {

using enum BattleControler::State;

class End : public FlowTest {
protected:
    // As if the player closed the result screen with that advice.
    void leave(int advice = 0) {
        application->removeAllFunctionLayer();
        history->setFailString(advice);
        history->resultPending = 0;
        run();
    }
    std::string openScreens() const {
        std::string names;
        for (Node* child : container->getChildren())
            if (auto* layer = dynamic_cast<YxLayer*>(child))
                names += (names.empty() ? "" : " ") + std::string(layer->className());
        return names;
    }
};

TEST_F(End, BorrowedGeneralsLeaveTheOwnArmyAndTheScreenWaitsForTheResult) {
    openPlain();
    own(1, 1, 1).curHp = 5;
    own(101, 2, 2).controlRounds = 2;
    own(102, 3, 3);
    history->joinedFromFriends = {{102, 1}};
    controler().state = kDefeat;
    run(10);
    EXPECT_EQ(armyOf(kOwnCamp), (std::vector{&hero(kBystander), &hero(1)}));
    EXPECT_EQ(hero(101).camp, kEnemyCamp);
    EXPECT_EQ(hero(1).GetCurHp(), hero(1).getTotalAbility(kTotalHp));
    EXPECT_EQ(controler().state, kLeaving);
    leave();
    EXPECT_EQ(BattleScreen::current(), nullptr);
    EXPECT_EQ(BattleControler::current(), nullptr);
}

TEST_F(End, AWarsOwnLevelAndCampEndWithIt) {
    openEmptyField(101);
    std::vector<std::tuple<HistoryActor*, int, int, int>> former;
    for (const auto& [heroId, camp] : {std::pair{1, kOwnCamp}, {2, kFriendCamp}, {3, kOwnCamp}}) {
        HistoryActor& general = field(heroId, camp, heroId, 1);
        general.SetActorLv(40, 0);
        general.updateJobId(general.grade = 2);
        general.InitFiveAllAbility();
        former.emplace_back(&general, general.GetActorLv(), general.getJobId(), general.getTotalAbility(kTotalHp));
        capLevel(general, 5);
        general.InitFiveAllAbility();
        EXPECT_EQ(general.GetActorLv(), 5);
    }
    discharge(hero(3), kOwnCamp); // he is withdrawn
    controler().state = kAbandoned;
    run(2);
    for (const auto& [general, level, job, hp] : former) {
        EXPECT_EQ(std::pair(general->GetActorLv(), general->getJobId()), std::pair(level, job));
        EXPECT_EQ(std::pair(general->GetCurHp(), +general->camp), std::pair(hp, +kOwnCamp));
    }
}

TEST_F(End, ThePlayerReturnsByModeMapAndAdvice) {
    const struct {
        int type, mapKind, advice;
        const char* screens;
    } cases[] = {
        {kCampaignBattle, 1, 0, "GameMainPage WarSelectLayer"},
        {kCampaignBattle, 1, 2, "GameMainPage ActorListLayer"},
        {kCampaignBattle, 6, 2, "GameMainPage WarSelectLayer"},
        {kCampaignBattle, 3, 7, "GameMainPage WarSelectLayer"},
        {kCampaignBattle, 3, 0, "GameMainPage DailyElemLayer DailyInfoLayer"},
        {kCampaignBattle, 9, 0, "GameMainPage ArmsChallengeLayer ArmsChallengeInfoLayer"},
        {kJourneyBattle, 1, 0, "GameMainPage ThousandMilesWalkLayer"},
        {kJourneyBattle, 1, 6, "GameMainPage TreasureFunLayer"},
        {kTutorialBattle, 1, 5, "GameMainPage"},
    };
    history->dailyMapId = vxData->m_mNetWarInfo[101]->mapid;
    int& mapKind = vxData->m_mNetMapName[history->dailyMapId]->maptype;
    const int formerKind = mapKind;
    for (const auto& given : cases) {
        openEmptyField(101, given.type);
        mapKind = given.mapKind;
        controler().state = kLeaving;
        leave(given.advice);
        EXPECT_TRUE(openScreens().starts_with(given.screens)) << openScreens() << " instead of " << given.screens;
        EXPECT_EQ(history->getFailString(), 0);
    }
    mapKind = formerKind;
}

TEST_F(End, ATrialIsFoughtAgainWithTheSameTeam) {
    openPlain(kTrialBattle);
    own(1, 1, 1);
    const BattleScreen* first = &screen();
    controler().state = kLeaving;
    history->setIsDailyAgain(1);
    leave();
    ASSERT_NE(BattleScreen::current(), nullptr);
    EXPECT_NE(BattleScreen::current(), first);
    EXPECT_EQ(history->teamSlots, (History::Ids{{0, kBystander - 1}, {1, 0}}));
}

TEST_F(End, AWarWithoutScriptIsLoggedAndLeadsBack) {
    history->setIsDailyAgain(1);
    startWar(0, {1}, kTrialBattle);
    ASSERT_TRUE(runUntil([] { return !BattleScreen::current(); }, 10));
    EXPECT_TRUE(openScreens().starts_with("GameMainPage")) << openScreens();
    EXPECT_TRUE(std::ranges::any_of(logged, [](const auto& line) { return line.find("given up") != line.npos; }));
}

} // namespace
