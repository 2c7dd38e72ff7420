// The athletics arena as its player goes through it.
#include "battle/flow/Armies.h"
#include "model/AthleticsDataManager.h"
#include "model/Equipment.h"
#include "net/GetNetDateTool.h"
#include "net/NetData.h"
#include "screens/athletics/AthleticsResultLayer.h"
#include "screens/athletics/AthleticsTableView.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/FormationPage.h"
#include "tests/battle/BattleTest.h"
#include "ui/generals/GearSlotSprite.h"

namespace {

// Shares the steps of the arena's tests and names the survivors of a battle in two ways, from the
// battle on screen and from the server's record, as sets of ids that can be compared directly.
class AthleticsArena : public BattleTest {
protected:
    // Expects the arena's main screen and leaves the roster open on it.
    void challengeLast() {
        tapOn("challenge", find("enemyFrameBg2"));
        ASSERT_TRUE(opened("ActorListLayer"));
    }
    ActorListLayer* roster() { return static_cast<ActorListLayer*>(opened("ActorListLayer")); }
    // The hero ids of one side's living, in the battle on screen.
    static std::set<int> living(int camp) {
        std::set<int> alive;
        // A general with a pvpCopyActorId above 0 is counted under that id, others under their
        // hero id, to match the ids in the record.
        for (const HistoryActor* general : armyOf(camp))
            if (isAlive(general))
                alive.insert(general->pvpCopyActorId > 0 ? general->pvpCopyActorId : heroIdOf(general));
        return alive;
    }
    // "pos" and "status" are parallel lists for each round, and a status of 1 means still
    // standing. With pos [5, 9] and status [1, 0] the result is {5}.
    static std::set<int> standing(const Json::Value& side, const std::string& round) {
        std::set<int> standing;
        for (unsigned place = 0; place < side["pos"][round].size(); ++place)
            if (side["status"][round][place] == 1) standing.insert(side["pos"][round][place].asInt());
        return standing;
    }
};

TEST_F(AthleticsArena, AChallengeIsDecidedToldAndShownAgain) {
    GetNetDateTool::getInstance()->sendAthleticsRequest();
    ASSERT_TRUE(until([&] { return opened("AthleticsMainLayer"); }));
    challengeLast();
    close("ActorListLayer");
    EXPECT_TRUE(says("5/5")) << "turning back costs nothing";

    challengeLast();
    // Each tap settles one of the three line-ups; the question to confirm comes after the third.
    for (int lineup = 1; lineup <= 3; ++lineup) tapOn("menuItem1");
    tapOn("sure", opened("DJPopLayer"));
    EXPECT_TRUE(opened("AthleticsResultLayer"));
    ASSERT_TRUE(until([&] { return opened("AthleticsBattleLayer"); }));
    EXPECT_FALSE(opened("AthleticsResultLayer"));
    ASSERT_TRUE(untilAnswered());
    // Looked for in the main screen below the battle layer: the attempt is booked with the answer,
    // not with the tap.
    EXPECT_TRUE(says("4/5", opened("AthleticsMainLayer")));

    Json::Value fight;
    // The callback writes into fight later, so the test has to stay here until it holds an object.
    ITools::getInstance()->call("myBloodRecord", NetForm::ofPlayer().add("type", 1), scene,
                                [&](const Json::Value& records) { fight = records["list"][0]; });
    ASSERT_TRUE(until([&] { return fight.isObject(); }));
    // Rounds count from 0: this button replays the third, which the record keeps under "2".
    tapOn("replay2");
    ASSERT_TRUE(until([] { return BattleScreen::current(); }));
    const auto isDecided = [] {
        const auto state = controler().state;
        return state == BattleControler::kVictory || state == BattleControler::kDefeat;
    };
    ASSERT_TRUE(runUntil(isDecided, 200000));
    // The client fights the round out anew, so equal survivors on both sides show that it reaches
    // the server's outcome.
    EXPECT_EQ(living(kOwnCamp), standing(fight["fighterF"], "2"));
    EXPECT_EQ(living(kEnemyCamp), standing(fight["defenderF"], "2"));
}

TEST_F(AthleticsArena, ADefeatBeginsNoOtherCountdownAnew) {
    GetNetDateTool::getInstance()->sendAthleticsRequest();
    ASSERT_TRUE(until([&] { return opened("AthleticsMainLayer"); }));
    const auto untilPay = [] { return find<Label>("topTxt3")->getString(); };
    const std::string atFirst = untilPay();
    // The countdown has to move on first: a restart would bring back the first text, which the
    // last check could not tell from a clock that had not yet ticked.
    ASSERT_TRUE(until([&] { return untilPay() != atFirst; }));
    NetData defeat;
    defeat.payload["status"] = -1;
    // The listeners run before this call returns, so a local NetData lives long enough.
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("AthleticsMainLayer_failed", &defeat);
    EXPECT_NE(untilPay(), atFirst);
}

TEST_F(AthleticsArena, AfterADefeatTheNextChallengeBeginsWithTheSameFormations) {
    GetNetDateTool::getInstance()->sendAthleticsRequest();
    ASSERT_TRUE(until([&] { return opened("AthleticsMainLayer"); }));
    AthleticsDataManager::getInstance()->attackFormations = {3, 2, 1}; // as a lost fight leaves them
    challengeLast();
    // The first of the three kept formations belongs to the line-up that is asked for first.
    EXPECT_EQ(roster()->getFormationPage()->getFormation(), 3);
}

TEST_F(AthleticsArena, WhatIsTakenOffBeforeAChallengeIsMissingInTheDefence) {
    constexpr int kGuanYu = 2;
    logInVeteran();
    GetNetDateTool::getInstance()->sendAthleticsRequest();
    ASSERT_TRUE(until([&] { return opened("AthleticsMainLayer"); }));
    const auto power = [] { return find<Label>("topTxt0")->getString(); };
    const std::string before = power();
    challengeLast();
    // Points at the hero's slot rather than at a copy, so it can be asked again after the weapon
    // is gone.
    HistoryGoods* weapon = actorOfHero(kGuanYu)->equipSlots.at(0);
    ASSERT_TRUE(weapon->isGoods());
    roster()->RunFunction(kGuanYu);
    find<GearSlotSprite>("GoodsElem0", roster())->unloadActorGoods(weapon);
    // The figure stands on the arena screen below the roster and may follow later, hence the wait.
    EXPECT_TRUE(until([&] { return power() != before; }));
    close("ActorListLayer");
    tapOn("defence1");
    ASSERT_TRUE(opened("ActorListLayer"));
    // Opening the defence must not put the weapon back into the slot.
    EXPECT_FALSE(weapon->isGoods());
}

TEST_F(AthleticsArena, NobodyIsOfferedOpponentsWhomHeCantChallenge) {
    GetNetDateTool::getInstance()->sendAthleticsRequest();
    ASSERT_TRUE(until([&] { return opened("AthleticsMainLayer"); }));
    NetData defeat;
    // Tells the screen that no challenge is left today; a tap on the switch must then bring up no
    // question.
    defeat.payload["dayLeftCount"] = 0;
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("AthleticsMainLayer_failed", &defeat);
    tapOn("switchItem");
    EXPECT_FALSE(opened("DJPopLayer"));
}

TEST_F(AthleticsArena, ARefusedChallengeLeavesNothingOnTheScreen) {
    // Opponent 0 with empty line-ups is a challenge that gets refused. The result layer is opened
    // while the answer is pending and has to remove itself.
    AthleticsDataManager::getInstance()->startFight(0, "", "{}", "[]");
    openScreen(AthleticsResultLayer::create());
    EXPECT_TRUE(until([&] { return !opened("AthleticsResultLayer"); }));
}

TEST_F(AthleticsArena, FightsAreDatedByTheHourAndForADayAtMost) {
    // Less than a minute, even a negative age, reads as one minute. Otherwise units are cut, not
    // rounded: 3599 / 60 gives 59 minutes and 86399 / 3600 gives 23 hours. Ten days still read as
    // one.
    const struct {
        int seconds;
        const char* text;
    } cases[] = {{-5, "1分钟前"},   {59, "1分钟前"},     {3599, "59分钟前"},
                 {3600, "1小时前"}, {86399, "23小时前"}, {864000, "1天前"}};
    for (const auto& test : cases) EXPECT_EQ(fightAgeText(test.seconds), test.text) << test.seconds;
}

} // namespace
