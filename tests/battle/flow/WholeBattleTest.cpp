#include "battle/records/BattleRepelTool.h"
#include "data/EffectTypes.h"
#include "tests/battle/flow/FlowTest.h"

namespace {

using enum BattleControler::State;

constexpr int kWar = 201, kMostFrames = 200000;

class WholeBattle : public FlowTest {
protected:
    void start(const std::vector<int>& team, unsigned seed) {
        startWar(kWar, team);
        skipStory();
        srand(seed);
        ITools::getInstance()->resetHmRand(seed);
        history->battleRecordOn = 1;
        BattleRepelRecord::getInstance()->getStringData(false);
    }
    static bool isDecided() { return controler().state == kVictory || controler().state == kDefeat; }
    // Who has won in which round, and who stands where with what.
    static std::string outcome() {
        std::string told = Fmt("state %d in round %d:", controler().state, history->GetCurRound());
        for (const HistoryActor* general : allArmies())
            told += isOnField(general) ? Fmt(" %d@%d,%d=%d", heroIdOf(general), general->cellX, general->cellY,
                                             general->GetCurHp())
                                       : "";
        return told;
    }
    std::string fightOnAuto() {
        history->autoBattle = 1;
        EXPECT_TRUE(runUntil(isDecided, kMostFrames)) << outcome();
        return outcome();
    }
    void playBack(const Json::Value& record) {
        screen().repelTool->loadJson(record);
        screen().setPlayback(true);
    }
};

TEST_F(WholeBattle, OnAutoItIsWonAndItsRecordPlaysToTheSameEnd) {
    start({1, 2, 3}, 1);
    const std::string fought = fightOnAuto();
    EXPECT_EQ(controler().state, kVictory);
    const Json::Value record = takeRecord();
    awaitState(kLeaving);
    EXPECT_TRUE(history->resultPending);

    start({1, 2, 3}, 2);
    playBack(record);
    ASSERT_TRUE(runUntil(isDecided, kMostFrames)) << outcome();
    EXPECT_EQ(outcome(), fought);
}

TEST_F(WholeBattle, WhoOnlyStandsByLoses) {
    start({26}, 1);
    while (runUntil([] { return awaitsPlayer() || isDecided(); }) && !isDecided()) {
        if (!history->getNextActiveOwn()) {
            run();
            continue;
        }
        select(*history->getNextActiveOwn());
        give(*history->curActor, kBarsAttacks);
        controler().SelectAction(BattleControler::kStandBy);
    }
    EXPECT_EQ(controler().state, kDefeat) << outcome();
}

TEST_F(WholeBattle, ARecordThatEndsEarlyIsDecidedByTheLiving) {
    for (const int enemies : {1, 2}) {
        openPlain();
        for (int i = 0; i < enemies; ++i) enemy(2 + i, 6, 5 + i);
        // The cell lies beyond every way, and the action's end is missing.
        playBack(parseJson(R"([{"index":1,"state":2,"curActorId":20,"move_x":0,"move_y":0}])"));
        ASSERT_TRUE(runUntil(isDecided));
        EXPECT_EQ(controler().state, enemies == 1 ? kVictory : kDefeat);
        EXPECT_TRUE(standsOn(&hero(kBystander), 0, 0));
    }
}

TEST_F(WholeBattle, AReplayWithoutRecordLeadsBack) {
    history->netBattleData = parseJson(R"({"zdhf":"lost"})");
    startWar(kWar, {}, kAthleticsReplay);
    skipStory();
    EXPECT_TRUE(runUntil([] { return !BattleScreen::current(); }, 10));
    EXPECT_EQ(history->battleType, kNoBattle);
}

} // namespace
