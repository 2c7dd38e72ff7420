// The city war as a player meets it: from his first team to the strongpoint that he leaves.
#include "battle/flow/WayBack.h"
#include "core/GameSettings.h"
#include "data/GameIds.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/city_war/CityBattleMainLayer.h"
#include "screens/city_war/CityInfo.h"
#include "screens/roster/ActorListLayer.h"
#include "tests/engine/TestServer.h"
#include "tests/screens/mail/ClaimTest.h"
#include "tests/server/CityWarPlayers.h"

namespace {

// Each test starts on a morning, logged in as a player whom growForCityWar has prepared on the
// server. The tapping helpers go through the game's own screens, while client() speaks to the
// server past them.
class CityWarScreens : public ClaimTest {
protected:
    void SetUp() override {
        // Goes straight to ServerTest, past any SetUp of ClaimTest. The clock is moved before the
        // login, so that the session begins in the morning. The token is read after it, since me
        // acts as the same player only with the token of that session.
        ServerTest::SetUp();
        awaitMorning(*options.clock);
        logIn();
        CloudClient me = client();
        me.gameToken = ServerTool::getInstance()->getGameToken();
        growForCityWar(me, false);
        catchUp();
    }
    void tapAndWait(const std::string& name, Node* root = nullptr) {
        tapOn(name, root);
        // A failed ASSERT leaves only this helper; the calling test goes on with its next line.
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
    void openMap() {
        GetNetDateTool::getInstance()->sendDataWithGametoken("getMyCityInfo");
        ASSERT_TRUE(untilAnswered());
        ASSERT_TRUE(opened("CityBattleMainLayer"));
        frames(2);
    }
    void openCity() {
        tapAndWait("city10");
        ASSERT_TRUE(opened("CityInfo"));
    }
    // Up to the choice of a team, which the server has already.
    void chooseTarget() {
        // Stored past the client, so it has to come before openMap asks for the player's city
        // data. With a team in place, "action" leads on to the attack without the roster.
        client().call("addPlayerCityNoun", {{"gameToken", ServerTool::getInstance()->getGameToken()},
                                            {"heroArr", parseJson("[1,2,3,4,5]")},
                                            {"formationId", 1},
                                            {"pos", 0}});
        openMap();
        openCity();
        tapAndWait("action");
    }
    void formTeam() {
        tapAndWait("buttonYellow0");
        auto* roster = dynamic_cast<ActorListLayer*>(opened("ActorListLayer"));
        ASSERT_TRUE(roster);
        // The order of picking counts: the first test expects general 1 in slot 0 and general 5 in
        // slot 4.
        for (const int heroId : {1, 2, 3, 4, 5}) roster->pickGeneral(heroId);
        tapAndWait("battleBtn", roster);
        ASSERT_FALSE(opened("ActorListLayer"));
    }
};

TEST_F(CityWarScreens, AStrongpointWhoseHolderCantBeReadLeavesTheOthersInTheirRows) {
    Json::Value city;
    // Places count from 1 and rows from 0. Places 1 and 4 are left out, so rows 0 and 3 have no
    // holder to show, and the first row that can be selected is 1, which is place 2.
    for (const int place : {2, 3, 5, 6, 7, 8, 9, 10})
        city["info"][std::to_string(place)]["nickname"] = std::string(Fmt("lord%d", place));
    auto* screen = CityInfo::create(CityData(*vxData->m_mCityBattle[9]), city, nullptr);
    openScreen(screen);
    frames(2);
    EXPECT_EQ(screen->selectedIndex(), 1) << "the first that is there";
    // Row 3 is place 4, which has no data, so the tap must leave the selection where it was.
    tap(screen->cellOf(3));
    EXPECT_EQ(screen->selectedIndex(), 1);
    screen->scrollToItem(9);
    frames();
    ASSERT_TRUE(says("lord10"));
    tap(screen->cellOf(9));
    EXPECT_EQ(screen->selectedIndex(), 9);
}

TEST_F(CityWarScreens, FromTheFirstTeamToAStrongpointThatIsLostAndTakenAgain) {
    openMap();
    tapAndWait("records");
    EXPECT_TRUE(says(LL("wujilu")));
    close("CityBattleRecordsLayer");
    openCity();
    tapAndWait("action");
    tapAndWait("sure", opened("DJPopLayer")); // there is no team yet
    ASSERT_TRUE(opened("QuicklyPrepareAndFight"));
    formTeam();
    EXPECT_TRUE(says(LL("xiugai")));
    close("QuicklyPrepareAndFight");

    openCity();
    tapAndWait("action");
    tapOn("buttonBlue0");
    // Waits for the records screen itself, not just for the server's answer as tapAndWait does.
    until([this] { return opened("CityBattleRecordsLayer") != nullptr; });
    EXPECT_TRUE(close("CityBattleRecordsLayer"));
    EXPECT_FALSE(opened("CityInfo"));
    EXPECT_EQ(history->usedHero, (std::map<int, int>{{0, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}}));
    EXPECT_TRUE(says(LF("yijingpaiqianduiwu", 1, 5)));

    // The poll brings coins.
    options.clock->advance(5 * 60);
    // Read after the clock has moved but before the poll, so the difference is what the poll alone
    // brings: 5 coins and 5 * 5 = 25 silver.
    const int silver = history->getMoney();
    poll();
    EXPECT_EQ(history->countryCoin, 5);
    EXPECT_EQ(history->getMoney(), silver + 5 * 5);
    history->setMoney(9876); // the map shows more than that in ten thousands
    EXPECT_TRUE(says("9876", opened("CityBattleMainLayer")));
    // The 9876 was set on the client only, to see how it is written; this puts the earned amount
    // back.
    history->setMoney(silver + 5 * 5);

    // Another player takes it, and he strikes back from the notice.
    CloudClient other = client();
    // A second player with a token of his own, entered on the same server as the first, since the
    // two must meet in one city.
    other.enter("caocao01", "曹孟德", ServerTool::getInstance()->getCurServer());
    growForCityWar(other, true);
    const CloudClient::Fields attack = {
        {"gameToken", other.gameToken},        {"cityID", 10},        {"strongpoint", 1},
        {"heroArr", parseJson("[1,2,3,4,5]")}, {"fightFormation", 1}, {"name", history->playerInfo->getName()}};
    const CloudClient::Reply taken = other.call("startCityWar", attack);
    ASSERT_EQ(taken.result["status"], 1) << taken.text;
    // The attack went past the first player's client, which learns of the loss only by asking.
    // After that his five generals are no longer in use.
    poll();
    EXPECT_TRUE(history->usedHero.empty()) << "the map does not know";
    ASSERT_TRUE(NetPromptTool::getInstance()->showCityAttack());
    tapAndWait("confirm", opened("CityBattleNoticeLayer"));
    ASSERT_TRUE(opened("CityBattleMainLayer"));
    // The count was 1 of 5 after his own attack; with the strongpoint lost it is back to 0.
    EXPECT_TRUE(says(LF("yijingpaiqianduiwu", 0, 5)));
    openCity();
    EXPECT_TRUE(says("曹孟德"));
    tapAndWait("action");
    tapOn("buttonBlue0");
    until([this] { return opened("CityBattleRecordsLayer") != nullptr; });
    EXPECT_TRUE(isShown("videoBtn"));
    tapAndWait("videoBtn");
    EXPECT_EQ(history->battleType, kCityWarReplay);
}

TEST_F(CityWarScreens, AFightWhoseReplyWasLostIsFoughtOnce) {
    chooseTarget();
    // Atomic because the handler below counts while the test goes on, and the test reads the
    // number at the end.
    std::atomic<int> attacks{0};
    // Stands between the game and the server and passes each request on. An empty request ends the
    // connection's loop.
    TestServer line([&](Peer& peer) {
        CloudClient onward = client();
        for (std::string request; !(request = peer.readRequest()).empty();) {
            const CloudClient::Reply reply = onward.send(request);
            // The request has already been sent onward, so the server has fought the battle when
            // its reply is dropped. attacks++ runs only for startCityWar: the first sees 0 and
            // hangs up, the second sees 1 and is answered.
            if (request.find("/startCityWar ") != std::string::npos && attacks++ == 0) return;
            peer.write(httpReply(reply.text, reply.status));
        }
    });
    // Set only after chooseTarget, so that the attack is the first startCityWar to pass through
    // the line.
    GameSettings::getInstance().set("cloudHost", line.url("http", ""));
    tapOn("buttonBlue0");
    until([this] { return opened("PopLayer") != nullptr; });
    EXPECT_TRUE(history->usedHero.empty());
    tapOn("sure", opened("PopLayer"));
    until([this] { return opened("CityBattleRecordsLayer") != nullptr; });
    EXPECT_EQ(attacks, 2);
    EXPECT_EQ(history->usedHero.size(), 5u);
    // Two requests reached the server, but it keeps one record: the repeated one was answered
    // without a second battle.
    EXPECT_EQ(ask("getCityWarRecord")["list"].size(), 1u);
    restartServer();
}

// What the player saw of the city holds no more, so it opens anew and alone.
TEST_F(CityWarScreens, ARefusedAttackLeadsBackToTheCity) {
    chooseTarget();
    options.clock->advance(15 * kHour); // the war is closed by now
    tapAndWait("buttonBlue0");
    EXPECT_FALSE(opened("QuicklyPrepareAndFight"));
    EXPECT_FALSE(opened("CityBattleResultLayer"));
    // Closing succeeds once and then no CityInfo is left, which shows that there was just one and
    // not a second beneath it.
    EXPECT_TRUE(close("CityInfo"));
    EXPECT_FALSE(opened("CityInfo"));
}

TEST_F(CityWarScreens, AfterAReplayTheRecordsLieAboveTheMap) {
    // Set by hand in place of a watched replay, so that the way back can be tried without a
    // battle.
    history->battleType = kCityWarReplay;
    leadBackFromReplay();
    until([this] { return opened("CityBattleRecordsLayer") != nullptr; });
    // Later children lie above earlier ones, so the last is the top screen and the one before it
    // lies directly beneath.
    const auto& screens = container->getChildren();
    EXPECT_EQ(screens.back(), opened("CityBattleRecordsLayer"));
    EXPECT_EQ(screens[screens.size() - 2], opened("CityBattleMainLayer"));
}

} // namespace
