// The waits of the real-time rooms, against a relay that does as it likes.
#include "net/PVPDataManager.h"

#include "net/WebsocketServer.h"
#include "screens/rooms/PVPObserverLayer.h"
#include "tests/GameTest.h"
#include "tests/engine/TestServer.h"
#include "ui/kit/GlobalPrompt.h"
#include "ui/kit/WaitingLayer.h"

namespace {

// Sets the shared channel against a relay that a test steers through isDown and answer. A test
// sets these, connects, asks for the observers and looks at what stands in the scene.
class RoomMessages : public GameTest {
protected:
    // The channel is a singleton and outlives the test, while the relay goes with the fixture, so
    // the line is closed first.
    void TearDown() override {
        channel().closeWebsocketServer();
        GameTest::TearDown();
    }
    static WebsocketServer& channel() { return *WebsocketServer::getInstance(); }
    void connect() {
        channel().openWebsocketServer(relay.url("ws", "/"));
        ASSERT_TRUE(stepUntil(isConnected));
    }
    static void askForObservers() { PVPDataManager::getInstance()->sendMessage(PVPDataManager::kObservers, nullptr); }
    template <class Kind>
    bool isShown(const Node* parent) const {
        return std::ranges::any_of(parent->getChildren(), [](Node* node) { return dynamic_cast<Kind*>(node); });
    }
    bool isWaiting() const { return isShown<WaitingLayer>(scene); }

    // There is a line when a message can be sent. The relay passes over this probe because its
    // text does not contain getObserverInfo, so asking has no effect on the rooms.
    static bool isConnected() { return channel().sendMessage(R"({"funcname":"probe"})", "", nullptr); }

    // Atomic because the test sets it while the relay's connection thread reads it.
    std::atomic<bool> isDown = false;
    std::string answer; // to the question for the observers; empty: none, "cut": the line ends
    // Declared last, so it is destroyed first: its handler reads isDown and answer, which must
    // still exist while a connection runs. Returning from the handler ends the line.
    TestServer relay{[this](Peer& peer) {
        if (isDown || !peer.openWebSocket()) return;
        for (std::string text; !(text = peer.readFrame()).empty();) {
            if (text.find("getObserverInfo") == std::string::npos || answer.empty()) continue;
            if (answer == "cut") return;
            peer.writeFrame(answer);
        }
    }};
};

TEST_F(RoomMessages, AWaitEndsHoweverItGoes) {
    // No connection has been opened yet, so the question cannot be sent: the player gets a prompt,
    // and no wait may start that nothing would end.
    askForObservers();
    EXPECT_FALSE(isWaiting()) << "nothing has left";
    EXPECT_TRUE(isShown<GlobalPrompt>(scene));

    // Left open after functype, so that each case adds its own code and data: "1" brings the
    // observers' screen, "999" a refusal.
    const std::string head = R"({"funcname":"getObserverInfo","maId":"1","functype":)";
    const struct {
        const char* name;
        std::string answer;
        bool opens;
    } cases[] = {
        {"answered", head + R"("1","messageData":{"names":["a"]}})", true},
        {"refused", head + R"("999","messageData":{"result":"no"}})", false},
        {"cut off", "cut", false},
    };
    for (const auto& each : cases) {
        answer = each.answer;
        connect();
        askForObservers();
        EXPECT_TRUE(isWaiting()) << each.name;
        EXPECT_TRUE(stepUntil([this] { return !isWaiting(); })) << each.name;
        EXPECT_EQ(isShown<PVPObserverLayer>(container), each.opens) << each.name;
        // Takes away the screen the answered case opened, or the refused case after it would find
        // it and fail.
        container->removeAllChildren();
    }

    answer = "";
    connect();
    askForObservers();
    // The relay now stays silent, so only the time limit can end the wait. It must fall between
    // 9.5 and 10.5 seconds.
    seconds(9.5f);
    EXPECT_TRUE(isWaiting());
    seconds(1);
    EXPECT_FALSE(isWaiting());
    // By then the player may be anywhere.
    std::string funcname = "getObserverInfo";
    // Hands over an answer after its wait has ended, as a slow relay would. It is well formed, yet
    // it must not open a screen.
    PVPDataManager::getInstance()->onWebsocketCompleted(&funcname, parseJson(R"({"names":[]})"));
    EXPECT_FALSE(isShown<PVPObserverLayer>(container));
}

TEST_F(RoomMessages, ALineThatStaysDownComesBackAsLongAsARoomIsShown) {
    connect();
    Node* room = Node::create();
    container->addChild(room);
    PVPDataManager::keepLine(room);
    // The order matters: isDown is set before the line is cut, so the channel's own attempt to
    // reconnect is turned away too and the channel counts as lost.
    const auto breakLine = [this] {
        isDown = true;
        answer = "cut";
        askForObservers();
        ASSERT_TRUE(stepUntil([] { return channel().isLost(); })) << "with the channel's own attempt";
    };
    breakLine();
    seconds(10);
    EXPECT_FALSE(isConnected());
    isDown = false;
    // Each pass moves the game on by half a second, so the next attempt falls due while the relay
    // is up again.
    EXPECT_TRUE(stepUntil([this] {
        seconds(0.5f);
        return isConnected();
    }));
    breakLine();
    // With the room gone nobody needs the line. The relay is up again, so an attempt made now
    // would succeed and show in the last check.
    room->removeFromParent();
    isDown = false;
    seconds(10);
    // The result is left aside: this only gives a late connection a little more time before the
    // check below.
    stepUntil(isConnected, 0.2);
    EXPECT_FALSE(isConnected());
}

} // namespace
