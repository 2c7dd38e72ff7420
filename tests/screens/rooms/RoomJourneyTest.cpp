// A player opens a room of his own, and another person, who has only a web socket, fights him there.
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "battle/flow/Armies.h"
#include "core/GameSettings.h"
#include "net/PVPDataManager.h"
#include "net/ServerTool.h"
#include "net/WebsocketServer.h"
#include "screens/rooms/PVPEnterLayer.h"
#include "tests/battle/BattleTest.h"
#include "tests/server/RoomMember.h"

namespace {

// Between the game and the relay. While it is down, what the game sends ends the line, and no other opens.
class Cable {
public:
    // The handler serves one connection of the game: it opens its own socket to the relay, copies
    // the game's bytes there, and lets a second thread copy the answers back. Both directions
    // block while they wait, which is why one thread would not do.
    explicit Cable(int relayPort)
        : port(relayPort), server([this](Peer& game) {
              const int relay = isDown ? -1 : connect();
              if (relay < 0) return;
              std::thread answers([&game, relay] {
                  std::array<char, 4096> bytes;
                  for (ssize_t count; (count = ::recv(relay, bytes.data(), bytes.size(), 0)) > 0;)
                      game.write({bytes.data(), static_cast<size_t>(count)});
              });
              // isDown is looked at only after a read has returned. A silent line therefore stays
              // open until the game sends something, which is what cutLine() provides. An empty
              // read means that the game has hung up.
              for (std::string bytes; !(bytes = game.read()).empty() && !isDown;)
                  ::send(relay, bytes.data(), bytes.size(), MSG_NOSIGNAL);
              ::shutdown(relay, SHUT_RDWR);
              // The shutdown before this wakes the thread from recv, which could otherwise wait
              // without end. The socket is closed after the join, so its number cannot be given to
              // another while the thread still reads from it.
              answers.join();
              ::close(relay);
          }) {}
    std::string url() const { return server.url("ws"); }

    // Set by the test's thread and read by the handler's, hence atomic, like the port.
    std::atomic<bool> isDown = false;
    // Read anew for each connection, so a change counts from the next one on.
    std::atomic<int> port; // the relay's

private:
    // Gives a socket that the caller has to close, or -1 with nothing left open when the relay
    // does not answer.
    int connect() const {
        const int relay = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        if (::connect(relay, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) return relay;
        ::close(relay);
        return -1;
    }

    // Declared last on purpose of order: it is built after isDown and port, which its handler
    // reads, and destroyed before them.
    TestServer server;
};

// The game reaches the relay through the cable and the other person reaches it directly. So the
// player's line can be cut while the opponent goes on hearing the referee.
class RoomJourney : public BattleTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logIn();
    }
    void TearDown() override {
        // With the game's end closed, the cable's handler reads nothing more and can finish before
        // the fixture destroys the cable.
        WebsocketServer::getInstance()->closeWebsocketServer();
        BattleTest::TearDown();
    }

    // From the entrance into a room of his own.
    void openRoom() {
        // The cable and its address have to stand before the entrance opens, because the channel
        // is set up from there.
        cable = std::make_unique<Cable>(server->getPort());
        GameSettings::getInstance().set("channelHost", cable->url());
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
        const Json::Value list = opponent->ask("getPVPBattleRoomData");
        return jsonText(list["allRoom"][list["allRoom"].size() - 1], "id");
    }

    // A rival is the challenger, and the other person watches.
    void enterRoomWithWatcher() {
        // Has to come before openRoom() and second(), as the latter speaks through opponent.
        opponent = newPerson();
        openRoom();
        // The rival needs this time to step in as challenger; only then does joining give the
        // watcher's type, 2.
        for (int i = 0; i < 24; ++i) second();
        EXPECT_EQ(opponent->ask("joinPVPRoom", {{"roomID", ownRoom()}})["type"], 2);
        tapOn("start", opened("PVPRoomLayer"));
        until([] { return BattleScreen::current() != nullptr; });
    }
    void cutLine() {
        WebsocketServer* channel = WebsocketServer::getInstance();
        cable->isDown = true;
        // The cable notices that it is down only when bytes pass, so a message is sent just to end
        // the line. The wait then lasts until the game itself has seen the loss.
        channel->sendMessage(R"({"funcname":"probe"})", "", nullptr);
        until([channel] { return channel->isLost(); });
    }
    // For some seconds.
    void breakLine() {
        cutLine();
        // For 200 frames each new attempt to connect is turned away, so the game has to keep
        // trying and not succeed at once.
        run(200);
        cable->isDown = false;
        until([] { return controler().state == BattleControler::kOpening; });
    }
    std::unique_ptr<RoomMember> newPerson() {
        return std::make_unique<RoomMember>(*server, client(), "caocao01", "曹孟德",
                                            ServerTool::getInstance()->getCurServer());
    }

    // A second for the relay, and enough frames for what it says.
    void second() {
        // The relay's time is the test's clock. The pong follows whatever it sent earlier on this
        // line, so that has been heard as well.
        options.clock->advance(1);
        opponent->sendRaw("ws-ping");
        ASSERT_TRUE(opponent->hears("ws-pong"));
        run(64);
    }
    bool isDecided() const { return opponent->hasHeard("pvpWarSuccess"); }
    // Null when the battle has been decided meanwhile.
    Json::Value refereesField() {
        opponent->prove();
        // A decided battle may bring no field any more, so either message ends the wait.
        until([this] { return opponent->hasHeard("pvpReconnect") || isDecided(); });
        if (isDecided()) return {};
        opponent->hears("pvpReconnect");
        return opponent->heard["pvpData"]["pvpReconnect"];
    }
    // Null between moves: before the first message, after a battle record and after a new round.
    // Anything else is a move in progress that nextTap continues.
    Json::Value lastClick() const {
        const Json::Value click = opponent->battle.empty() ? Json::Value() : opponent->battle.back()["data"];
        return click.isMember("battleRecord") || click.isMember("roundReset") ? Json::Value() : click;
    }
    // Where the screen and the referee differ; empty when they agree.
    static std::string differences(const Json::Value& refereed) {
        std::string found;
        const auto compare = [&found](const std::string& what, const std::string& shown, const std::string& real) {
            if (shown != real) found += what + ": " + shown + " is shown for " + real + "\n";
        };
        compare("weather", std::to_string(history->getCurAir()), refereed["air"].asString());
        compare("round", std::to_string(history->GetCurRound()), refereed["curRound"].asString());
        for (const Json::Value& entry : refereed["actorInfo"]) {
            const HistoryActor* general = fighterByActorId(entry["actorId"].asInt());
            const auto describe = [](int hp, int mp, int x, int y) {
                // All the fallen read alike: 0 HP at 3,4 and 0 HP at 5,6 are both "fallen" and
                // agree, since MP and cell no longer matter.
                return hp < 1 ? "fallen" : Fmt("%d HP, %d MP at %d,%d", hp, mp, x, y);
            };
            compare("general " + entry["actorId"].asString(),
                    describe(isOnField(general) ? general->GetCurHp() : 0, general->GetCurMp(), general->cellX,
                             general->cellY),
                    describe(entry["curHp"].asInt(), entry["curMp"].asInt(), entry["pointX"].asInt(),
                             entry["pointY"].asInt()));
        }
        return found;
    }

    // A loaded machine may show late what the referee has decided; what is wrong stays so.
    bool agrees(const Json::Value& refereed) {
        constexpr int kMostWrong = 30;
        const std::string found = differences(refereed);
        // One agreement sets the count back, so 29 misses and a match begin again at 0. The
        // thirtieth miss in a row throws, which ends the whole test with the differences as its
        // message, where an ASSERT would leave only this helper.
        wrong = found.empty() ? 0 : wrong + 1;
        if (wrong == kMostWrong) throw std::runtime_error(found);
        return found.empty();
    }

    bool isFighting() const { return BattleScreen::current() && controler().state != BattleControler::kLeaving; }
    // After a break the battle opens anew while a turn runs.
    static bool isAtRest() { return screen().hasCursor() && !BattleControler::auto_run; }

    void tapByHand(const std::string& tap) {
        int x = 0, y = 0, kind = 0;
        // "3_4" yields two numbers and is a cell to tap. Three numbers, as in "3_4_1", or text
        // that does not fit lead to stand-by in the menu.
        if (std::sscanf(tap.c_str(), "%d_%d_%d", &x, &y, &kind) == 2) return tapCell(x, y);
        screen().infoLayer->clickMenuBack(BattlefieldInfoLayer::kStandBy);
    }

    // Made by openRoom(); cutLine() and breakLine() need it.
    std::unique_ptr<Cable> cable;
    std::unique_ptr<RoomMember> opponent;
    int wrong = 0; // looks at the field in a row
};

TEST_F(RoomJourney, AnOwnRoomIsFoughtInToTheEndOverALineThatBreaks) {
    opponent = newPerson();
    openRoom();
    const Json::Value room = opponent->ask("joinPVPRoom", {{"roomID", ownRoom()}});
    Json::Value one(Json::arrayValue);
    one.append(room["defenderHeroArr"]["0"][0]);
    opponent->ask("editPVPHeros", {{"heroArr", one}, {"heroSImg", Json::arrayValue}});
    opponent->ask("defenderPlanBattle");
    run(10);
    picture("room-ready");
    tapOn("start", opened("PVPRoomLayer"));
    until([] { return BattleScreen::current() != nullptr; });

    int turns = 0;
    bool wasCut = false;
    for (; isFighting() && turns < 600; ++turns) {
        second();
        if (!opponent->turnRuns || !isAtRest()) continue;
        const Json::Value field = refereesField();
        // A difference is no failure yet: the turn is left alone and looked at again a second
        // later, until agrees() gives up.
        if (lastClick().isNull() && !agrees(field)) continue;
        // The size is tested first, so wasCut turns true only when the line is really about to be
        // cut, and that happens once.
        if (opponent->battle.size() > 5 && !std::exchange(wasCut, true)) {
            breakLine();
            const auto isCovered = [this] { return isShown("firstSidesTurn") || isShown("secondSidesTurn"); };
            // After the break the battle is built anew and a side's banner may lie over the field.
            // It has up to 30 of the relay's seconds to go.
            for (int seconds = 0; seconds < 30 && (!isAtRest() || isCovered()); ++seconds) second();
            EXPECT_FALSE(isCovered()) << "over the field for good";
            continue;
        }
        const bool isOurs = opponent->acting != opponent->code;
        // If the count has not grown within the 100 frames below, the tap was lost. The next pass
        // reads the field and works out the tap afresh.
        const size_t told = opponent->battle.size();
        const std::string tap = nextTap(isOurs ? 0 : 1, lastClick(), field);
        // A move of the player's is under way here, so the picture shows the field in the middle
        // of it.
        if (isOurs && lastClick().isObject()) {
            seconds(0.3f);
            picture("room-way");
        }
        if (isOurs)
            tapByHand(tap);
        else
            opponent->send("battleClick", {{"data", tap}}, "0");
        // A tap that was too early is made again.
        for (int i = 0; i < 50 && opponent->battle.size() == told; ++i) frames(2);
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
    constexpr int kCompared = 16;
    int compared = 0;
    bool isOnAuto = false;
    while (!isDecided() && compared < kCompared) {
        second();
        // second() may have brought the decision, so it is asked for again before the screen is
        // used.
        if (isDecided() || !opponent->turnRuns || !isAtRest()) continue;
        // Clicked once only, as exchange makes the flag true at the first rest; from then on the
        // battle runs without taps.
        if (!std::exchange(isOnAuto, true)) screen().infoLayer->clickAutoMenuBack();
        const Json::Value field = refereesField();
        // The order matters: a null field means that the battle is decided and is not compared,
        // and only an agreement counts. The eighth one breaks the line.
        if (!field.isNull() && agrees(field) && ++compared == kCompared / 2) breakLine();
    }
    // More than 8 means that the screen agreed again after the break.
    EXPECT_GT(compared, kCompared / 2);
}

TEST_F(RoomJourney, NobodyStaysInABattleThatHasEndedWithTheServer) {
    opponent = newPerson();
    openRoom();
    opponent->ask("joinPVPRoom", {{"roomID", ownRoom()}});
    opponent->ask("defenderPlanBattle");
    tapOn("start", opened("PVPRoomLayer"));
    until([] { return BattleScreen::current() != nullptr; });
    ASSERT_TRUE(runUntil(isAtRest));
    // Only its side effect is wanted: the referee's answer stays in opponent->heard and is handed
    // to the game below.
    refereesField();
    // The answer comes when the battle is being built anew.
    PVPDataManager::getInstance()->sendMessage(PVPDataManager::kObservers, nullptr);
    // Starts the rebuilding by hand, with the request for the observers still unanswered.
    PVPDataManager::getInstance()->pvpReconnect(opponent->heard);
    ASSERT_TRUE(runUntil(isAtRest));
    // The late answer belongs to the battle before the rebuilding and must not open a layer over
    // the new one.
    EXPECT_FALSE(opened("PVPObserverLayer"));

    cutLine();
    restartServer();
    // The new server may listen on another port. It is set while the cable is still down, so that
    // no attempt goes to the old one.
    cable->port = server->getPort();
    cable->isDown = false;
    // The new server knows nothing of the battle, so the game has to find its way back to the list
    // of rooms.
    until([this] { return opened("PVPListLayer") != nullptr; });
}

} // namespace
