// A player opens a room of his own, and another person, who has only a web socket, fights him there.
#include "battle/flow/Armies.h"
#include "net/ServerTool.h"
#include "net/WebsocketServer.h"
#include "screens/pvp/PVPEnterLayer.h"
#include "tests/battle/BattleTest.h"
#include "tests/server/RoomMember.h"

namespace {

// The player acts through the real screens, while the opponent speaks to the relay directly and
// can ask for the referee's field. The tests set what the one shows against what the other is
// told.
class RoomJourney : public BattleTest {
protected:
    void SetUp() override {
        // This goes straight to ServerTest's set-up and logs in; no battle is prepared here, since
        // the room starts its own.
        ServerTest::SetUp();
        logIn();
    }
    void TearDown() override {
        // The channel is a singleton, so it is closed before the base tears down and does not
        // reach into the next test.
        WebsocketServer::getInstance()->closeWebsocketServer();
        BattleTest::TearDown();
    }

    // From the entrance into a room of his own.
    void openRoom() {
        openScreen(PVPEnterLayer::create());
        until([&] {
            if (!opened("PVPListLayer")) tapOn("enter"); // until the channel stands
            return opened("PVPListLayer") != nullptr;
        });
        tapOn("custom");
        tapOn("confirm", opened("PVPCreateRoomLayer"));
        until([&] { return opened("PVPRoomLayer") != nullptr; });
    }
    // The newest stands last in the list.
    std::string ownRoom() {
        // The other person asks for the list, so opponent has to be set and the room open before
        // this is called.
        const Json::Value list = opponent->ask("getPVPBattleRoomData");
        return jsonText(list["allRoom"][list["allRoom"].size() - 1], "id");
    }

    // A rival is the challenger, and the other person watches.
    void enterRoomWithWatcher() {
        // The person comes first because second() and ownRoom() both speak through opponent.
        opponent = newPerson();
        openRoom();
        // These 24 seconds let a rival take the challenger's place. The type 2 in the reply below
        // then confirms that the newcomer got a watcher's.
        for (int i = 0; i < 24; ++i) second();
        EXPECT_EQ(opponent->ask("joinPVPRoom", {{"roomID", ownRoom()}})["type"], 2);
        tapOn("start", opened("PVPRoomLayer"));
        until([] { return BattleScreen::current() != nullptr; });
    }
    void breakLine() {
        WebsocketServer::getInstance()->reconnect();
        // The battle is built anew after the line returns, so the wait ends at its opening and not
        // at the first sign of a connection.
        until([] { return controler().state == BattleControler::kOpening; });
    }
    std::unique_ptr<RoomMember> newPerson() {
        return std::make_unique<RoomMember>(*server, client(), "caocao01", "曹孟德",
                                            ServerTool::getInstance()->getCurServer());
    }

    // A second for the relay, and enough frames for what it says.
    void second() {
        // The relay goes by the test's clock. Messages on one line keep their order, so what it
        // sent before the pong has arrived by then too.
        options.clock->advance(1);
        opponent->sendRaw("ws-ping");
        ASSERT_TRUE(opponent->hears("ws-pong"));
        run(64);
    }
    Json::Value refereesField() {
        // Proving who he is once more makes the relay send the whole field as it stands, which is
        // how the referee's view is read at any moment.
        opponent->prove();
        EXPECT_TRUE(opponent->hears("pvpReconnect"));
        return opponent->heard["pvpData"]["pvpReconnect"];
    }
    // Null means that no move is half made: nothing has been told yet, or the last message was a
    // battle record or a new round. Otherwise the click is returned, and nextTap carries on from
    // it.
    Json::Value lastClick() const {
        const Json::Value click = opponent->battle.empty() ? Json::Value() : opponent->battle.back()["data"];
        return click.isMember("battleRecord") || click.isMember("roundReset") ? Json::Value() : click;
    }
    // Builds the same shape as plain(), so that the two can be compared as whole values and a
    // failure prints both.
    static Json::Value shownField() {
        Json::Value field;
        field["air"] = history->getCurAir();
        field["curRound"] = history->GetCurRound();
        for (const HistoryActor* general : allArmies()) {
            Json::Value& entry = field["generals"][std::to_string(general->actorId)];
            entry["hp"] = isOnField(general) ? general->GetCurHp() : 0;
            // Of a fallen general only the 0 HP is kept. What the screen still holds of his MP and
            // cell need not match the referee's.
            if (!isOnField(general)) continue;
            entry["mp"] = general->GetCurMp();
            entry["cell"] = Fmt("%d_%d", general->cellX, general->cellY);
        }
        return field;
    }
    // Picks from the referee's fuller answer just what shownField() has. A general with curHp 0
    // becomes {"hp": 0} on both sides, without mp and cell.
    static Json::Value plain(const Json::Value& refereed) {
        Json::Value field;
        field["air"] = refereed["air"];
        field["curRound"] = refereed["curRound"];
        for (const Json::Value& general : refereed["actorInfo"]) {
            Json::Value& entry = field["generals"][general["actorId"].asString()];
            entry["hp"] = general["curHp"];
            if (general["curHp"].asInt() < 1) continue;
            entry["mp"] = general["curMp"];
            entry["cell"] = Fmt("%d_%d", general["pointX"].asInt(), general["pointY"].asInt());
        }
        return field;
    }

    bool isFighting() const { return BattleScreen::current() && controler().state != BattleControler::kLeaving; }
    // After a break the battle opens anew while a turn runs.
    static bool isAtRest() { return screen().hasCursor() && !BattleControler::auto_run; }

    void tapByHand(const std::string& tap) {
        int x = 0, y = 0, kind = 0;
        // A cell has two numbers: "3_4" fills x and y and is tapped. "3_4_1" gives three and goes
        // to the menu's stand-by instead, as does text that does not fit.
        if (std::sscanf(tap.c_str(), "%d_%d_%d", &x, &y, &kind) == 2) return tapCell(x, y);
        screen().infoLayer->clickMenuBack(BattlefieldInfoLayer::kStandBy);
    }

    // Each test sets this before its first second(); most helpers use it without asking whether it
    // is there.
    std::unique_ptr<RoomMember> opponent;
};

TEST_F(RoomJourney, AnOwnRoomIsFoughtInToTheEndOverALineThatBreaks) {
    opponent = newPerson();
    openRoom();
    const Json::Value room = opponent->ask("joinPVPRoom", {{"roomID", ownRoom()}});
    Json::Value one(Json::arrayValue);
    // The other person takes a single general, the first one the room offers him.
    one.append(room["defenderHeroArr"]["0"][0]);
    opponent->ask("editPVPHeros", {{"heroArr", one}, {"heroSImg", Json::arrayValue}});
    opponent->ask("defenderPlanBattle");
    run(10);
    picture("room-ready");
    tapOn("start", opened("PVPRoomLayer"));
    until([] { return BattleScreen::current() != nullptr; });

    int turns = 0;
    bool wasCut = false;
    // The limit ends a battle that no longer moves on; the wait for the result then shows the
    // failure.
    for (; isFighting() && turns < 600; ++turns) {
        second();
        // Both sides have to be ready: the relay waits for a tap, and the screen has finished
        // showing the last one.
        if (!opponent->turnRuns || !isAtRest()) continue;
        const Json::Value field = refereesField();
        // The fields are compared between moves only. During a half-made move the click is not
        // null and the comparison is left out.
        if (lastClick().isNull()) ASSERT_EQ(shownField(), plain(field)) << "turn " << turns;
        // The cut comes once, after more than five battle messages; exchange is not reached before
        // that, so wasCut stays false until then. The field read above is old after the break,
        // hence the continue.
        if (opponent->battle.size() > 5 && !std::exchange(wasCut, true)) {
            breakLine();
            continue;
        }
        // The side to act is told by its code: if it is not the other person's, it is the
        // player's.
        const bool isOurs = opponent->acting != opponent->code;
        // The count from before the tap lets the wait below see that the relay has passed this
        // very move on, so no turn is tapped twice.
        const size_t told = opponent->battle.size();
        const std::string tap = nextTap(isOurs ? 0 : 1, lastClick(), field);
        if (isOurs && lastClick().isObject()) {
            seconds(0.3f);
            picture("room-way");
        }
        if (isOurs)
            tapByHand(tap);
        else
            opponent->send("battleClick", {{"data", tap}}, "0");
        until([&] { return opponent->battle.size() > told; });
    }
    EXPECT_TRUE(wasCut);
    until([&] { return opened("BattleSuccessOrDefeatLayer") != nullptr; });
    seconds(1.5f);
    picture("room-result");
    tapOn("confirm", opened("BattleSuccessOrDefeatLayer"));
    until([&] { return opened("PVPListLayer") && opened("PVPRoomLayer"); });
    seconds(0.5f);
    picture("room-after");
}

// Strong generals, whose research, posts, gear and states have to count on the screen as they do for the referee.
TEST_F(RoomJourney, ARivalsBattleStandsOnTheScreenAsTheRefereeHasIt) {
    logInVeteran();
    enterRoomWithWatcher();
    int compared = 0;
    // Nobody taps in this loop. The battle goes on by itself and is looked at whenever it rests.
    for (int turns = 0; isFighting() && turns < 1000 && compared < 45; ++turns) {
        second();
        // The battle may have ended during second(), so isFighting() is asked again before
        // isAtRest() touches the screen.
        if (!isFighting() || !opponent->turnRuns || !isAtRest()) continue;
        if (compared == 0) screen().infoLayer->clickAutoMenuBack();
        // If the count has grown by the time the field arrives, screen and field belong to
        // different moments and are not compared.
        const size_t told = opponent->battle.size();
        const Json::Value field = refereesField();
        if (told != opponent->battle.size()) continue; // the next general has acted meanwhile
        ASSERT_EQ(shownField(), plain(field)) << "turn " << turns;
        // The line breaks after 15, 30 and 45 comparisons.
        if (++compared % 15 == 0) breakLine();
    }
    // More than 15 means that at least one comparison held after the first break.
    EXPECT_GT(compared, 15);
}

} // namespace
