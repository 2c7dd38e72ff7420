/*
 * Plays a battle between two players by handing the screen the server's messages and watching what
 * it does with them. hear parses a message and passes it straight to the screen, so no connection
 * is needed; the tests then run the battle until a state is reached. A message is not always acted
 * on at once, since steps still being shown hold up later ones. The outer part of a message names
 * generals by actor id, while the steps of a battle record use hero ids, one higher.
 */
#include "battle/records/BattleRepelTool.h"
#include "battle/view/ActionLayer.h"
#include "model/Loans.h"
#include "net/PVPDataManager.h"
#include "net/ServerTool.h"
#include "server/LineUps.h"
#include "server/SamplePlayers.h"
#include "tests/battle/flow/FlowTest.h"

namespace {

using enum BattleControler::State;

// The values are the codes that the screen tells messages apart by, so their order matters.
enum { kStep, kLeft, kAuto, kCountdown };

// Own general 3 (actor id 2) and enemy 2 (actor id 1); the player is the first side.
class Room : public FlowTest {
protected:
    void SetUp() override {
        FlowTest::SetUp();
        history->netBattleData = Json::objectValue;
        // The codes of both players are in place before the field opens.
        history->netBattleData["fighterF"]["code"] = ownCode();
        history->netBattleData["stepF"]["code"] = "other";
        openPlain(kRoomBattle);
        own(3, 3, 5), enemy(2, 6, 5);
    }
    static std::string ownCode() { return ServerTool::getInstance()->getCurCode(); }
    static void hear(int code, const std::string& message) {
        const Json::Value parsed = parseJson(message);
        // A message that does not parse stops here and never reaches the screen.
        ASSERT_TRUE(parsed.isObject()) << message;
        screen().onHttpReqSucceed(code, parsed);
    }
    // The button and the hint have to appear and vanish together, which is checked at each call.
    static bool offersActions() {
        const Node* standBy = find("clickBtn_5", screen().infoLayer);
        const Node* hint = find("hintTitle", screen().infoLayer);
        EXPECT_EQ(standBy->isVisibleInTree(), hint->isVisibleInTree());
        return standBy->isVisibleInTree();
    }
    // Joins the texts of a branch in the order of its nodes, a space after each, so a search can
    // span several labels. A hidden node leaves out everything below it.
    static std::string shownTexts(const Node* node) {
        if (!node->isVisible()) return "";
        const auto* label = dynamic_cast<const Label*>(node);
        std::string texts = label ? label->getString() + " " : "";
        for (const Node* child : node->getChildren()) texts += shownTexts(child);
        return texts;
    }
};

// General 3 walks to (5, 5) and strikes 2 for 70 HP, who is pushed to (7, 5). The outer curActorId
// 2 and the inner 3 are the same man.
constexpr const char* kBlow = R"({"doActionCode":"other","data":{"battle_state":5,"curActorId":2,
    "curDestination":{"pointX":5,"pointY":5},"battleRecord":[
    {"state":2,"curActorId":3,"move_x":5,"move_y":5,"gain":[{"index":1,"hitActorId":2,"gain_hp":-70,"probability":100}]},
    {"state":5,"curActorId":2,"move_x":7,"move_y":5}, {"state":3,"curActorId":3}]}})";

TEST_F(Room, AClickShowsRegionsAndForecastsAndAnotherGeneralTakesTheWalkBack) {
    // Coordinates come as text or as numbers, and both have to be read.
    hear(kStep,
         R"({"data":{"battle_state":20,"curActorId":2,"movePoint":[{"x":"4","y":5}],"atk_are_point":[{"x":-1,"y":0}],
        "mostGain":[{"actorId":1,"gain_hp":-30,"gain_special_hp":-5,"probability":80},{"actorId":1,"gain_hp":-99}]}})");
    EXPECT_EQ(history->curActor, &hero(3));
    EXPECT_EQ(screen().onlineMoveRegion, (BattleScreen::CellSet{{4, {5}}}));
    EXPECT_EQ(screen().onlineAttackRegion, (BattleScreen::CellSet{{-1, {0}}}));
    // -30 and the special -5 are added. The second entry for the same general, with -99, does not
    // count.
    EXPECT_EQ(unitOf(hero(2)).hpPreview, -35);
    EXPECT_EQ(unitOf(hero(2)).hitRate, 80);

    hear(kStep, R"({"data":{"battle_state":8,"curActorId":2,"curDestination":{"pointX":5,"pointY":5}}})");
    EXPECT_EQ(controler().state, kWalking);
    awaitState(kChoosingTarget);
    EXPECT_TRUE(standsOn(&hero(3), 5, 5));

    // Choosing another general before 3 has acted puts him back on (3, 5), where his walk began.
    hear(kStep, R"({"data":{"battle_state":20,"curActorId":1}})");
    hear(kStep, R"({"data":{"battle_state":20,"curActorId":2}})");
    EXPECT_TRUE(standsOn(&hero(3), 3, 5));
    EXPECT_TRUE(standsOn(&hero(2), 6, 5));
}

TEST_F(Room, OnlyWhoseTurnItIsMayOrderAndOnlyHisOwnGenerals) {
    // The frames let the buttons follow the message before they are looked at.
    const auto choose = [this](const char* leader, int actorId) {
        hear(kStep, Fmt(R"({"doActionCode":"%s","data":{"battle_state":20,"curActorId":%d}})", leader, actorId));
        frames();
        return offersActions();
    };
    const std::string player = ownCode();
    EXPECT_TRUE(choose(player.c_str(), 2));
    EXPECT_FALSE(choose(player.c_str(), 1)) << "he only looks at the opponent's general";
    EXPECT_FALSE(choose("other", 1));
    EXPECT_FALSE(choose("other", 2));
    // With the sides exchanged, the general of actor id 1 becomes the player's to command.
    screen().firstSideCode = "other"; // he is the challenger
    EXPECT_TRUE(choose(player.c_str(), 1));
    hear(kAuto, R"({"result":1})");
    EXPECT_FALSE(offersActions()) << "the computer leads them";
    hear(kAuto, R"({"result":0})");
    EXPECT_TRUE(offersActions());
    // A spectator is offered nothing, even for the choice that was allowed above.
    screen().roomType = BattleScreen::kWatchingRoom;
    EXPECT_FALSE(choose(player.c_str(), 1));
}

// He was still looking for a strategy when his time ran out.
TEST_F(Room, AnOpenPickerDoesNotHoldUpTheBattle) {
    hear(kStep, R"({"data":{"battle_state":20,"curActorId":2}})");
    // The picker is opened for this general, so he is set by hand first.
    controler().ai.actor = &hero(3);
    screen().infoLayer->clickMenuBack(BattlefieldInfoLayer::kStrategy);
    ASSERT_TRUE(screen().openLayer);
    hear(kStep, kBlow);
    settle();
    EXPECT_EQ(hero(2).GetCurHp(), kHp - 70);
}

TEST_F(Room, AStepIsPlayedWhileLaterMessagesWait) {
    hear(kStep, kBlow);
    EXPECT_FALSE(screen().mayAct);
    hear(kAuto, R"({"result":1})");
    hear(kStep, R"({"data":{"battle_state":1,"status":1}})");
    // Still 0, because the blow is being played and the two messages after it wait.
    EXPECT_EQ(screen().onlineAutoResult, 0);

    // By the time the waiting message takes effect, the blow, the push and the end of the action
    // have all been shown.
    ASSERT_TRUE(runUntil([] { return screen().onlineAutoResult == 1; }));
    EXPECT_EQ(hero(2).GetCurHp(), kHp - 70);
    EXPECT_TRUE(standsOn(&hero(3), 5, 5) && standsOn(&hero(2), 7, 5));
    EXPECT_TRUE(hero(3).action_finished());
    // The message about the end came last and is acted on last.
    awaitState(kVictory);
}

// A slow phone still shows the last step when the next ones come.
TEST_F(Room, WhoHasActedIsNotTakenBackByWhatComesMeanwhile) {
    hear(kStep, kBlow);
    // No step is left to fetch, but the end of the last one may still be on show.
    ASSERT_TRUE(runUntil([] { return !screen().repelTool->getNextRepel(); }));
    hear(kStep, R"({"data":{"battle_state":20,"curActorId":1}})");
    hear(kStep, R"({"data":{"battle_state":1,"curActorId":-1}})");
    hear(kStep, R"({"data":{"battle_state":8,"curActorId":1}})");
    awaitState(kChoosingTarget);
    // A walk is taken back when another general is chosen, but not that of one who has acted.
    EXPECT_TRUE(standsOn(&hero(3), 5, 5));
    EXPECT_EQ(history->curActor, &hero(2));
}

TEST_F(Room, ARoundBeginsWithItsRecordOrItsWeather) {
    hear(kStep, R"({"data":{"roundReset":1,"data":[{"index":1,"state":1,"gain":[{"hitActorId":3,"gain_hp":25}]}]}})");
    settle();
    // At the start of a round a positive gain_hp is a loss, the reverse of a blow's.
    EXPECT_EQ(hero(3).GetCurHp(), kHp - 25);

    hero(3).set_action_finished(1);
    // In a step of state 4, curActorId holds the weather and names no general, hence the 3
    // expected below.
    hear(kStep, R"({"data":{"battle_state":5,"battleRecord":[{"state":4,"curActorId":3}]}})");
    settle();
    EXPECT_EQ(history->GetCurRound(), 2);
    EXPECT_EQ(history->getCurAir(), 3);
    // A new round lets those who have acted act again.
    EXPECT_FALSE(hero(3).action_finished());
}

TEST_F(Room, TheBannerTellsWhoseTurnItIsAndTheServersCountdown) {
    screen().setReconnectData(30, ownCode());
    hear(kCountdown, R"({"time":12})");
    // This bars clicks; after the 1.1 seconds that follow they have to be free again.
    screen().setCannotClick();
    seconds(1.1f);
    picture("room-banner");
    // The message tells the time used: 30 - 12 = 18 are left.
    EXPECT_NE(shownTexts(screen().mapLayer).find(Fmt("%s %s 18", LL("hfxdjd"), LL("shengyushijian"))),
              std::string::npos);
    EXPECT_EQ(screen().clickBlock, 0);

    hear(kStep, kBlow);
    settle();
    frames();
    picture("room-turn");
    // After a step the old countdown is gone until the server sends the next, where 30 - 1 = 29
    // are left and the turn is the other side's.
    EXPECT_EQ(shownTexts(screen().mapLayer).find(LL("shengyushijian")), std::string::npos);
    hear(kCountdown, R"({"time":1,"playVideoEnd":true})");
    EXPECT_NE(shownTexts(screen().mapLayer).find(Fmt("%s %s 29", LL("lfxdjd"), LL("shengyushijian"))),
              std::string::npos);
}

TEST_F(Room, AReconnectRestoresTheGenerals) {
    history->netBattleData["pvpReconnect"] = parseJson(R"({"actorInfo":[{"actorId":1,"curHp":0},{"actorId":9999},
        {"actorId":2,"curHp":55,"curMp":7,"actionFinished":1,"pointX":8,"pointY":2,"buffList":[{"iBuffId":1}]}]})");
    // While the battle is opening a message has to wait, so the result is still 0 after it.
    controler().state = kOpening;
    hear(kAuto, R"({"result":1})");
    EXPECT_EQ(screen().onlineAutoResult, 0);
    run();
    // 0 HP means that he had fallen. The entry for actor 9999 belongs to nobody here and is passed
    // over.
    EXPECT_TRUE(hero(2).hidden);
    EXPECT_TRUE(standsOn(&hero(3), 8, 2) && hero(3).action_finished());
    EXPECT_EQ(hero(3).GetCurHp(), 55);
    EXPECT_EQ(hero(3).buffs.size(), 1u);
}

// The line was lost while a strategy was shown. Its effect stands on a general who is made anew.
TEST_F(Room, ABattleIsTakenAwayBeforeItIsBuiltAnew) {
    // A screen that notes, at the moment of its removal, whether the effect still stands on the
    // general.
    struct Witness : Screen {
        explicit Witness(bool& seen) : Screen(kDuelScreen), seesEffect(seen) {}
        void onRemove() override { seesEffect = history->actorMap.at(kFirstLineUpActor)->skillArmature != nullptr; }
        // A reference to the test's own variable, because the screen is gone when the answer is
        // read.
        bool& seesEffect;
    };
    const Json::Value player = veteranRecord(1, 0);
    const Json::Value side = describeSide(player, {strongestGenerals(player, 1)}, "");
    Json::Value message;
    describeBattle(side, side, message["pvpData"]);
    PVPDataManager::getInstance()->pvpReconnect(message);
    awaitState(kFreeCommand);

    HistoryActor* general = history->actorMap.at(kFirstLineUpActor);
    application->GetActionLayer()->RunAction(2, ActionLayer::kUndirected, general, general, "", true);
    ASSERT_TRUE(history->skillActionPlaying);
    bool seesEffect = false;
    // Laid over the running battle, so it is removed along with it.
    kernel->appendScreen(new Witness(seesEffect));
    PVPDataManager::getInstance()->pvpReconnect(message);
    // True if the old screens went while the old generals were still there; built in the other
    // order, the new general would have no effect on him.
    EXPECT_TRUE(seesEffect);
    awaitState(kFreeCommand);
}

TEST_F(Room, OnlyALeaveWithAStatusEndsTheBattle) {
    hear(kLeft, R"({"data":{}})");
    EXPECT_EQ(controler().state, kFreeCommand);
    hear(kLeft, R"({"data":{"status":2}})");
    EXPECT_EQ(controler().state, kDefeat);

    openPlain(); // another battle, while the line is still open
    hear(kLeft, R"({"data":{"status":2}})");
    // This battle is of the ordinary kind, so the same message leaves it alone.
    EXPECT_EQ(controler().state, kFreeCommand);
}

// The last blow is seen before the server's word comes.
TEST_F(Room, AChallengerWinsWhenTheFirstSideHasFallen) {
    // Opened without openPlain, so there is no bystander and the fall of 3 leaves the own side
    // empty.
    openEmptyField(201, kRoomBattle); // whose script tests for victory and defeat
    own(3, 5, 5), enemy(2, 6, 5);
    screen().roomType = 0;
    hear(kStep, R"({"data":{"battle_state":5,"curActorId":1,"battleRecord":[
        {"state":2,"curActorId":2,"move_x":6,"move_y":5,"gain":[{"index":1,"hitActorId":3,"gain_hp":-9999,"probability":100}]},
        {"state":3,"curActorId":2}]}})");
    awaitState(kLeaving);
    // The message brought no status, so this one was worked out from the blow itself.
    EXPECT_EQ(history->netBattleData["status"], 1);
}

// The sanitizer tells.
TEST_F(Room, NoNumberOfAMessageIsTooLarge) {
    // At these limits adding two gains or turning a sign would leave the range of int.
    for (const int number : {INT_MAX, INT_MIN}) {
        hear(kStep, Fmt(R"({"data":{"battle_state":20,"curActorId":2,"movePoint":[{"x":%1$d,"y":%1$d}],
            "atk_are_point":[{"x":%1$d,"y":%1$d}],"mostGain":[{"actorId":1,"gain_hp":%1$d,"gain_special_hp":%1$d}]}})",
                        number));
        frames();
        hear(kStep, Fmt(R"({"data":{"battle_state":5,"curActorId":2,"battleRecord":[{"state":2,"curActorId":3,
            "move_x":3,"move_y":5,"hit_x":%1$d,"hit_y":%1$d,"gain_hp":%1$d,"cur_BShield":%1$d,"cur_DefShield":%1$d,
            "gain":[{"index":1,"hitActorId":2,"gain_hp":%1$d,"gain_DShield":%1$d}]},{"state":3,"curActorId":3}]}})",
                        number));
        // Lets the step play and draws between the stretches, since the numbers are used for
        // showing as well.
        for (int i = 0; i < 8; ++i) run(20), frames();
        openPlain(kRoomBattle);
        own(3, 3, 5), enemy(2, 6, 5);
    }
}

TEST_F(Room, WhatNamesNobodyLeadsBack) {
    // In turn an unknown general, an unknown state, a record that is no list, a cell off the map,
    // an unknown skill and a hero who is not on the field.
    for (const char* message :
         {R"({"data":{"battle_state":8,"curActorId":70000}})", R"({"data":{"battle_state":99}})",
          R"({"data":{"battle_state":5,"battleRecord":"x"}})",
          R"({"data":{"battle_state":5,"battleRecord":[{"state":2,"curActorId":3,"move_x":-1}]}})",
          R"({"data":{"battle_state":5,"battleRecord":[{"state":2,"curActorId":3,"skillId":9999}]}})",
          R"({"data":{"battle_state":5,"battleRecord":[{"state":3,"curActorId":30}]}})"}) {
        hear(kStep, message);
        EXPECT_TRUE(runUntil([] { return !BattleScreen::current(); }, 10)) << message;
        // The battle was left, so the next message needs a new one.
        openPlain(kRoomBattle);
        own(3, 3, 5);
    }
}

} // namespace
