/*
 * Runs WebsocketServer, the client end of the channel, against a relay inside the test. say()
 * sends a frame in base64 through the channel, the relay sends it back decoded, and the channel's
 * answers land in the relay's record. answers() ends such an exchange with a marker, so that
 * silence can be told from delay. The tests call open() first, because a closed channel sends
 * nothing. The heartbeat is driven by calling OnTimer() directly, without waiting for real time.
 */
#include "net/WebsocketServer.h"

#include "net/NetData.h"
#include "tests/GameTest.h"
#include "tests/engine/TestServer.h"

namespace {

using Lines = std::vector<std::string>;

constexpr int kHeartbeat = 1799; // frames until the first ping

// A relay that says what the test gives it and writes down what it hears.
class Relay {
public:
    Relay() : server([this](Peer& peer) { serve(peer); }) {}

    Lines heard() {
        const std::lock_guard guard(lock);
        return lines;
    }
    std::string url(const std::string& scheme = "ws", const std::string& path = "/") const {
        return server.url(scheme, path);
    }
    // Answers every "say X" with X, and ends the connection at "cut".
    std::atomic<int> openings{0};

private:
    void serve(Peer& peer) {
        // A connection that fails the handshake is not counted, so `openings` stands for completed
        // openings.
        if (!peer.openWebSocket()) return;
        ++openings;
        for (std::string text; !(text = peer.readFrame()).empty();) {
            if (text.find("\"cut\"") != std::string::npos) return;
            const size_t said = text.find("\"say\":\"");
            if (said == std::string::npos) {
                const std::lock_guard guard(lock);
                lines.push_back(text);
            } else {
                // The 7 is the length of "say":" with its quotes. Base64 holds no quote, so the
                // last quote in the text ends the value even when the frame itself is JSON.
                peer.writeFrame(engine::base64Decode(text.substr(said + 7, text.rfind('"') - said - 7)));
            }
        }
    }

    std::mutex lock;
    Lines lines;
    // Members are destroyed in reverse order: the server goes first, while the mutex and the lines
    // that its handler uses still exist.
    TestServer server;
};

class WebsocketServerTest : public GameTest {
protected:
    void open(const std::string& url) {
        // Counting from here keeps an earlier connection from passing for the new one. The relay
        // may finish the handshake before the channel knows of it, hence the probe too.
        const int before = relay.openings;
        channel.openWebsocketServer(url);
        ASSERT_TRUE(stepUntil([&] { return relay.openings > before && isOpen(); }));
    }
    // Only an open channel sends.
    bool isOpen() {
        // Each call leaves a probe in the record when the channel is open, which is why said()
        // filters them out.
        const size_t before = relay.heard().size();
        channel.sendMessage(R"({"funcname":"probe"})", "", nullptr);
        return stepUntil([&] { return relay.heard().size() > before; }, 0.05);
    }
    // The relay sends the frame; true once the channel has answered `answer`.
    void say(const std::string& frame) {
        channel.sendMessage(R"({"funcname":"x","say":")" + engine::base64Encode(frame) + "\"}", "", nullptr);
    }
    // What the relay hears in answer to the frame, without the probes.
    Lines answers(const std::string& frame, size_t count) {
        const size_t before = said().size();
        say(frame);
        // The reply to this marker, "end&1", comes after the replies to the frame. With a count of
        // 0 its arrival proves that the frame was met with silence; a surplus answer stays in the
        // list and fails the comparison.
        say(R"({"funcname":"end","functype":"5","maId":"end"})");
        EXPECT_TRUE(stepUntil([&] { return said().size() >= before + count + 1; })) << frame;
        Lines lines = said();
        // What was said before this exchange is dropped, so that cases can follow each other on
        // one connection.
        lines.erase(lines.begin(), lines.begin() + std::ptrdiff_t(before));
        EXPECT_EQ(lines.back(), "end&1") << frame;
        lines.pop_back();
        return lines;
    }
    Lines said() {
        Lines lines = relay.heard();
        std::erase_if(lines, [](const std::string& line) { return line.find("probe") != std::string::npos; });
        return lines;
    }
    void timerFrames(int count) {
        for (int i = 0; i < count; ++i) channel.OnTimer();
    }

    Relay relay;
    WebsocketServer channel;
};

TEST_F(WebsocketServerTest, AnswersWhatTheRelaySends) {
    open(relay.url());
    // The "&" inside the data is also the separator of the frame, so a reader that cuts at every
    // "&" would break the payload.
    const std::string payload = R"({"functype":"5","funcname":"f","maId":"m7","messageData":{"a":"x&y"}})";
    const struct {
        const char* name;
        std::string frame;
        // A frame that is understood is answered with its maId and 1, as in "m7&1". A damaged one
        // is answered with the number from its head and 0, as in "7&0". An empty list means that
        // no answer may come.
        Lines answers;
    } cases[] = {
        {"whole frame", "H&7&" + payload + "&H", {"m7&1"}},
        {"bare payload", R"({"functype":"5","funcname":"f","maId":"m8"})", {"m8&1"}},
        {"damaged tail", "H&7&" + payload + "&X", {"7&0"}},
        {"cut off", "H&7", {"7&0"}},
        {"no JSON", "H&7&oops&H", {}},
        {"no members", "H&7&{}&H", {}},
        {"no members either", "H&7&12&H", {}},
        {"pong", R"(H&7&{"funcname":"ws-pong","maId":"m9"}&H)", {}},
        {"without an id", R"({"functype":"5","funcname":"f"})", {"&1"}},
    };
    for (const auto& c : cases) EXPECT_EQ(answers(c.frame, c.answers.size()), c.answers) << c.name;

    const Lines announced = answers(R"({"funcname":"ws-listening"})", 1);
    ASSERT_EQ(announced.size(), 1u);
    // The token differs from login to login, so the comparison stops where it begins.
    EXPECT_TRUE(announced[0].starts_with(R"({"functype":"1","funcname":"reconnect","gameToken":")")) << announced[0];
}

TEST_F(WebsocketServerTest, HandsMessagesToTheirListeners) {
    open(relay.url());
    Lines heard;
    const auto hear = [&](void* data, Json::Value& message) {
        heard.push_back(*static_cast<std::string*>(data) + " " + message.asString());
    };
    channel.registerCallback("room", "first", hear);
    // The second registration under a name replaces the first: "a" is heard once, by "second".
    channel.registerCallback("room", "second", hear);
    RefPtr<CustomListener> listener =
        director->getEventDispatcher()->addCustomListener("push", [&](EventCustom* event) {
            heard.push_back("event " + static_cast<NetData*>(event->getUserData())->payload.asString());
        });
    answers(R"({"functype":"1","funcname":"room","maId":"1","messageData":"a"})", 1);
    // A message without a listener is still answered, but "b" reaches nobody.
    answers(R"({"functype":"1","funcname":"nobody","maId":"1","messageData":"b"})", 1);
    answers(R"({"functype":"0","funcname":"push","maId":"1","messageData":"c"})", 1);
    answers(R"({"functype":"2","funcname":"push","maId":"1","messageData":"d"})", 1);
    // The type may also be a number instead of a string.
    answers(R"({"functype":5,"funcname":"push","maId":"1","messageData":"e"})", 1);
    // The listener writes to the local `heard`, so it has to go before the test returns.
    director->getEventDispatcher()->removeListener(listener);
    EXPECT_EQ(heard, (Lines{"second a", "event c", "event d", "event e"}));
}

TEST_F(WebsocketServerTest, ReconnectsOnceAfterEachLossAndNeverAfterClosing) {
    open(relay.url());
    // The relay drops the connection at this word, and the second opening must follow without
    // another call of openWebsocketServer().
    channel.sendMessage(R"({"funcname":"cut"})", "", nullptr);
    ASSERT_TRUE(stepUntil([&] { return relay.openings == 2 && isOpen(); }));
    channel.closeWebsocketServer();
    frames(30);
    // Neither plain frames nor three full heartbeats may bring a closed channel back.
    timerFrames(3 * kHeartbeat);
    frames(30);
    EXPECT_EQ(relay.openings, 2);
    EXPECT_EQ(said(), Lines());

    // An empty address changes nothing; one that nobody answers is not tried for ever.
    open(relay.url());
    channel.openWebsocketServer("");
    EXPECT_TRUE(isOpen());
    std::atomic<int> tries{0};
    {
        // Takes the connection and leaves without a handshake. Two tries are expected: the first
        // and one repetition.
        TestServer deaf([&](Peer&) { ++tries; });
        WebsocketServer other;
        other.openWebsocketServer(deaf.url("ws"));
        stepUntil([&] { return tries == 2; });
        // Gives a third try the time to show itself.
        stepUntil([&] { return tries > 2; }, 0.2);
    }
    EXPECT_EQ(tries, 2);
}

TEST_F(WebsocketServerTest, PingsInSilenceAndGivesUpAfterTwo) {
    open(relay.url());
    // 1798 frames pass in silence, and the 1799th brings the ping.
    timerFrames(kHeartbeat - 1);
    EXPECT_EQ(said(), Lines());
    timerFrames(1);
    EXPECT_TRUE(stepUntil([&] { return said() == Lines{"ws-ping"}; }));
    // The pong settles the first ping. After it two more heartbeats go by unanswered on the same
    // connection, and the third one opens a new one.
    answers(R"({"funcname":"ws-pong"})", 0);
    timerFrames(2 * kHeartbeat);
    EXPECT_EQ(relay.openings, 1);
    timerFrames(kHeartbeat);
    EXPECT_TRUE(stepUntil([&] { return relay.openings == 2; }));
}

// The login's token travels on the channel: a server that is safe to call stays so.
TEST_F(WebsocketServerTest, KeepsASecureAddressSecure) {
    const struct {
        // A TLS handshake record begins with the bytes 16 03, a plain opening with "GET". The
        // paths "/https" and "/http" show that the scheme is read from the start of the address
        // and not found somewhere within it.
        const char *scheme, *path, *begin;
    } cases[] = {{"https", "/", "\x16\x03"},
                 {"wss", "/", "\x16\x03"},
                 {"http", "/https", "GET /https "},
                 {"ws", "/http", "GET /http "}};
    for (const auto& c : cases) {
        std::mutex lock;
        std::string first;
        TestServer server([&](Peer& peer) {
            const std::string bytes = peer.read();
            const std::lock_guard guard(lock);
            // A repeated connection must not overwrite the bytes of the first.
            if (first.empty()) first = bytes;
        });
        WebsocketServer other;
        other.openWebsocketServer(server.url(c.scheme, c.path));
        EXPECT_TRUE(stepUntil([&] {
            const std::lock_guard guard(lock);
            return !first.empty();
        }));
        // Being declared last, the guard is released before `other` and the server are destroyed,
        // so a handler that waits for the lock can finish.
        const std::lock_guard guard(lock);
        EXPECT_TRUE(first.starts_with(c.begin)) << c.scheme << c.path;
    }
}

} // namespace
