// A battle of each challenge that is lost or given up: it leads back to its mode and can be tried again.
#include "model/BattleField.h"
#include "model/TrialData.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/challenges/BattleTowerLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "server/Clock.h"
#include "tests/battle/BattleTest.h"
#include "ui/kit/Kit.h"

namespace {

struct Challenge {
    const char* name;
    int battleType;
    std::vector<const char*> taps; // from its screen to the roster
    std::map<int, int> team;       // none where the war names it
    const char* returnsTo;
};

void PrintTo(const Challenge& challenge, std::ostream* out) { *out << challenge.name; }

const std::map<int, int> kBrothers{{0, 1}, {1, 2}, {2, 3}};
const Challenge kChallenges[] = {
    {"Journey", kJourneyBattle, {"cityPathS2", "battle"}, kBrothers, "ThousandMilesWalkLayer"},
    {"Trial", kTrialBattle, {"challenge"}, {}, "TrialLayer"},
    {"Chapter", kFirstChapterBattle, {"chapter1", "battleBtn"}, kBrothers, "YellowSkyMainLayer"},
    {"Guard", kFirstChapterBattle + 1, {"chapter2", "battleBtn"}, kBrothers, "YellowSkyMainLayer"},
    {"TrialTower", kTrialTowerBattle, {"challenge", "choice1", "take"}, {{0, 2801}}, "GameBattleTrailTowerLayer"},
    {"BattleTower", kTowerBattle, {"FightBtn"}, kBrothers, "ThousandMilesWalkLayer"},
};

class LostChallenge : public BattleTest, public testing::WithParamInterface<Challenge> {
protected:
    // On a Monday the battle tower's round is the open one.
    void SetUp() override {
        ServerTest::SetUp();
        options.clock->advance(leftOf(kWeek, options.clock->now()) + kHour);
        logInVeteran();
    }
    void settle() {
        ASSERT_TRUE(untilAnswered());
        run(40);
        frames();
    }
    void openMode() {
        GetNetDateTool* requests = GetNetDateTool::getInstance();
        const CloudClient::Fields player{{"gameToken", ServerTool::getInstance()->getGameToken()}};
        switch (GetParam().battleType) {
        case kJourneyBattle: return requests->sendExpeditionRequestByTag(1);
        case kTrialBattle: return TrialData::getInstance()->SendNetRequest();
        case kTrialTowerBattle: return requests->sendGetTrailTowerRequestInfo();
        case kTowerBattle: return openScreen(BattleTowerLayer::create(client().call("getMyNounInfo", player).result));
        default: return requests->sendYellowSkyRequest();
        }
    }
    void enterBattle(const Challenge& way) {
        settle();
        for (const char* button : way.taps) {
            tapOn(button);
            settle();
        }
        auto* roster = static_cast<ActorListLayer*>(opened("ActorListLayer"));
        ASSERT_TRUE(roster);
        // The second time it begins with the last team.
        if (roster->getActorList().empty()) roster->addHangUpActorListData(way.team);
        tapOn("battleBtn", roster);
        ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
        skipStory();
        ASSERT_TRUE(runUntil(awaitsPlayer));
        ASSERT_EQ(history->battleType, GetParam().battleType);
    }
    void leaveDefeated() {
        ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 5000));
        ASSERT_TRUE(until([this] { return isShown("fail_Bg"); }));
        settle();
        tapOn("confirm", find("fail_Bg"));
        ASSERT_TRUE(runUntil([] { return !BattleScreen::current(); }, 100));
        settle();
        ASSERT_TRUE(opened("GameMainPage") && opened(GetParam().returnsTo));
    }
};

TEST_P(LostChallenge, LeadsBackAndIsTriedAgain) {
    const int silver = history->getMoney();
    openMode();
    ASSERT_NO_FATAL_FAILURE(enterBattle(GetParam()));
    const int warId = history->curWarId;
    screen().ExitBattleFunc();
    ASSERT_NO_FATAL_FAILURE(leaveDefeated());

    Challenge again = GetParam();
    if (again.battleType == kTrialTowerBattle) again.taps.resize(1); // the floor's card is taken
    if (again.battleType == kTowerBattle) {
        again.team.clear(); // it is remembered
        openMode();
    }
    ASSERT_NO_FATAL_FAILURE(enterBattle(again));
    EXPECT_EQ(history->curWarId, warId);
    for (HistoryActor* general : armyOf(kOwnCamp)) general->curHp = 0;
    screen().RunFunction(1); // ends the turn
    ASSERT_NO_FATAL_FAILURE(leaveDefeated());
    EXPECT_EQ(history->getMoney(), silver);
}
INSTANTIATE_TEST_SUITE_P(Modes, LostChallenge, testing::ValuesIn(kChallenges), testing::PrintToStringParamName());

} // namespace
