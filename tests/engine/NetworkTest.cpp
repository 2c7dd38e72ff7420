/*
 * Runs the HTTP client, the downloader, web sockets and the task pool against small servers that
 * live inside the test. Each server is given a function that reads from and writes to one
 * connection, and a broken peer is just a function that stops early or writes nonsense. Results
 * reach the test only while it steps frames, so it sends, steps until a callback has changed some
 * local state, and then checks that state. The HTTP client is a shared instance, so whatever a
 * test sets on it has to be put back.
 */
#include "TestFolder.h"
#include "TestServer.h"

namespace {

struct Answer {
    // Stays 0 if no callback came at all, which differs from the -1 expected of a failed
    // connection.
    long status = 0;
    bool succeeded = false;
    std::string body;
};

// Turns the callback style into a plain call: it sends, steps frames until the callback has filled
// the optional, and returns the copy. The hook runs after the URL is set and before sending, so it
// can add a type, headers or data. If stepping gives up first, the expectation fails and an empty
// Answer is returned.
Answer ask(const std::string& url, const std::function<void(HttpRequest*)>& prepare = nullptr) {
    std::optional<Answer> answer;
    HttpRequest* request = HttpRequest::create();
    request->setUrl(url);
    if (prepare) prepare(request);
    request->setResponseCallback([&](HttpClient*, HttpResponse* r) {
        answer = {r->getResponseCode(), r->isSucceed(), r->getResponseData()};
    });
    HttpClient::getInstance()->send(request);
    EXPECT_TRUE(stepUntil([&] { return answer.has_value(); }));
    return answer.value_or(Answer());
}

// Sends each request back as the body of its reply, so a test can read in the answer exactly what
// the client put on the wire. The loop serves one request after another on the same connection and
// ends when an empty request is read.
void echo(Peer& peer) {
    for (std::string request; !(request = peer.readRequest()).empty();) {
        peer.write(httpReply(request, request.starts_with("GET /none") ? 404 : 200));
    }
}

} // namespace

TEST(Http, CarriesRequestsAndAnswers) {
    TestServer server(echo);
    const Answer get = ask(server.url("http", "/a?b=1"));
    EXPECT_EQ(get.status, 200);
    EXPECT_TRUE(get.succeeded);
    EXPECT_TRUE(get.body.starts_with("GET /a?b=1 HTTP/1.1\r\n"));

    // The explicit length 3 keeps the zero byte, at which a plain C string would end. With 2 << 20
    // letters behind it the data is 2,097,155 bytes long, too much to count on a single read or
    // write.
    const std::string data = std::string("a\0b", 3) + std::string(2 << 20, 'x');
    const Answer post = ask(server.url("http"), [&](HttpRequest* request) {
        request->setRequestType(HttpRequest::Type::POST);
        request->setHeaders({"Content-Type: application/json", "X-Mark: 7"});
        request->setRequestData(data);
    });
    EXPECT_TRUE(post.body.starts_with("POST / "));
    EXPECT_NE(post.body.find("Content-Type: application/json\r\n"), std::string::npos);
    EXPECT_NE(post.body.find("X-Mark: 7\r\n"), std::string::npos);
    // The blank line ends the head, so this compares the whole data from its first byte on, zero
    // byte included.
    EXPECT_TRUE(post.body.ends_with("\r\n\r\n" + data));

    const Answer none = ask(server.url("http", "/none"));
    EXPECT_EQ(none.status, 404);
    // An answer with an error status is still an answer: it keeps its 404, whereas a broken
    // connection reads -1.
    EXPECT_FALSE(none.succeeded);
}

TEST(Http, FaultsAreNoConnection) {
    // Every one of these must end as status -1 with an empty body. That includes the second, where
    // a good status line and 4 of the 100 promised bytes had already arrived: neither the 200 nor
    // the "half" may get through.
    const std::pair<const char*, TestServer::Serve> servers[] = {
        {"cut before the answer", [](Peer& peer) { peer.readRequest(); }},
        {"cut in the answer",
         [](Peer& peer) {
             peer.readRequest();
             peer.write("HTTP/1.1 200 x\r\nContent-Length: 100\r\n\r\nhalf");
         }},
        {"no web server",
         [](Peer& peer) {
             peer.readRequest();
             peer.write("hello\r\n\r\n");
         }},
        {"an endless head",
         [](Peer& peer) {
             peer.readRequest();
             // Each line adds 10,005 bytes and the head never ends. The loop stops only when a
             // write fails, so the client must give up by itself.
             while (peer.write(std::string(10000, 'a') + ": b\r\n")) {
             }
         }},
    };
    for (const auto& [name, serve] : servers) {
        TestServer server(serve);
        const Answer answer = ask(server.url("http"));
        EXPECT_EQ(answer.status, -1) << name;
        EXPECT_EQ(answer.body, "") << name;
    }
    // The server is a temporary that ends with the statement, so its URL outlives it and names a
    // port it has left.
    std::string gone;
    { gone = TestServer(echo).url("http"); }
    for (const std::string& url : {gone, std::string(), std::string("no address"), std::string("file:///etc/passwd")}) {
        EXPECT_EQ(ask(url).status, -1) << url;
    }
}

// Servers close kept connections when they like. Looking a name up takes sockets too, which
// get the numbers of closed ones.
TEST(Http, GoesOnWhenItsServerClosesRestingConnections) {
    // Serves a single request and returns, so a connection the client has kept is no use for the
    // next round and must be replaced without the caller noticing.
    TestServer server([](Peer& peer) { peer.write(httpReply(peer.readRequest())); });
    for (int i = 0; i < 20; ++i) {
        // Odd rounds use the name, which has to be looked up, and even rounds the number, so
        // lookups fall between the closing of connections.
        const char* host = i % 2 ? "localhost" : "127.0.0.1";
        EXPECT_EQ(ask("http://" + std::string(host) + ":" + std::to_string(server.port)).status, 200) << i;
    }
}

TEST(Http, ChecksItsPeer) {
    TestFolder folder;
    TestServer server(echo, folder / "peer.pem");
    EXPECT_EQ(ask(server.url("https")).status, -1);
    // The file the server was started with now serves the client as authority. The same request
    // that failed one line earlier has to succeed.
    HttpClient::getInstance()->setSSLVerification(folder / "peer.pem");
    EXPECT_EQ(ask(server.url("https")).status, 200);
    // Same server and same authority, but addressed by number: the host in the address must fit as
    // well, not just the certificate's origin.
    EXPECT_EQ(ask("https://127.0.0.1:" + std::to_string(server.port) + "/").status, -1);
    // The client is shared, so the setting would otherwise outlast this test and its folder.
    HttpClient::getInstance()->setSSLVerification("");
}

TEST(Http, ManyAtOnceAndNoneAfterCancelling) {
    // Counted by the server's handlers while the test's thread steps frames, hence atomic. The
    // plain integers below are touched by callbacks that run during stepping.
    std::atomic<int> connections{0};
    TestServer server([&](Peer& peer) { ++connections, echo(peer); });
    HttpClient* client = HttpClient::getInstance();
    int answered = 0, wrong = 0;
    const auto send = [&](int i) {
        HttpRequest* request = HttpRequest::create();
        const std::string path = "/" + std::to_string(i);
        request->setUrl(server.url("http", path));
        // The tag travels with the request and names the path that the echoed body must start
        // with, so swapped answers are noticed. The space after it in the comparison keeps "GET /7
        // " from matching an answer to /70.
        request->setTag(path);
        request->setResponseCallback([&](HttpClient*, HttpResponse* response) {
            ++answered;
            wrong += !response->getResponseData().starts_with("GET " + response->getHttpRequest()->getTag() + " ");
        });
        client->send(request);
    };
    for (int i = 0; i < 500; ++i) send(i);
    // No frame has been stepped since the first send, so all 500 still count as open even if the
    // server has already replied.
    EXPECT_EQ(client->getOpenRequests(), 500);
    EXPECT_TRUE(stepUntil([&] { return answered == 500; }));
    EXPECT_EQ(wrong, 0);
    for (int i = 0; i < 200; ++i) EXPECT_EQ(ask(server.url("http")).status, 200);
    // By now 700 requests have been answered, so 64 connections mean that each served about eleven
    // on average.
    EXPECT_LE(connections, 64) << "connections are kept for the next requests";

    for (int i = 0; i < 50; ++i) send(i);
    client->cancelAll();
    // Waiting for a fresh answer steps frames, which gives late answers to the cancelled requests
    // their chance to show up. The count must still be 500 after it.
    EXPECT_EQ(ask(server.url("http")).status, 200);
    EXPECT_EQ(answered, 500);
}

TEST(Downloader, LeavesWholeFilesOrNone) {
    TestFolder folder;
    const std::string content(3 << 20, 'z');
    TestServer server([&](Peer& peer) {
        const std::string request = peer.readRequest();
        std::string reply = httpReply(content, request.starts_with("GET /none") ? 404 : 200);
        // Half of the reply is about one and a half megabytes, so the transfer breaks off well
        // inside the body and not in the head.
        if (request.starts_with("GET /cut")) reply.resize(reply.size() / 2);
        peer.write(reply);
    });
    struct Case {
        const char* path;
        std::string target;
        bool whole;
    };
    // The last case gets a complete answer from the server but names a folder that does not exist,
    // so the failure comes from writing the file.
    for (const Case& c : {Case{"/file", folder / "whole", true},
                          {"/cut", folder / "cut", false},
                          {"/none", folder / "none", false},
                          {"/file", folder / "no folder/x", false}}) {
        auto downloader = std::make_unique<Downloader>();
        int ends = 0, progress = 0;
        bool succeeded = false;
        downloader->onTaskProgress = [&](const Downloader::Task& task) {
            ++progress;
            EXPECT_EQ(task.expected, int(content.size()));
        };
        // Both may end the downloader.
        downloader->onFileTaskSuccess = [&](const Downloader::Task&) {
            // The reset stands last because it destroys the downloader that owns this very
            // callback. The counters have to be set before that.
            ++ends, succeeded = true, downloader = nullptr;
        };
        downloader->onTaskError = [&](const Downloader::Task&, const std::string& reason) {
            EXPECT_NE(reason, "");
            ++ends, downloader = nullptr;
        };
        downloader->createDownloadFileTask(server.url("http", c.path), c.target);
        EXPECT_TRUE(stepUntil([&] { return ends > 0; })) << c.path;
        EXPECT_EQ(succeeded, c.whole) << c.path;
        // For the failing cases the target must not hold the content, and the listing after the
        // loop checks that no other file was left either.
        EXPECT_EQ(FileUtils::getInstance()->getStringFromFile(c.target) == content, c.whole) << c.path;
        // Progress is required only of the download that succeeds; a failing one may end before it
        // reports any.
        EXPECT_TRUE(progress > 0 || !c.whole);
    }
    // Three of the four targets failed, so a half-written or temporary file left in the folder
    // would appear here as a further name.
    EXPECT_EQ(FileUtils::getInstance()->listFiles(folder.path), std::vector<std::string>{"whole"});
}

namespace {

// Keeps all events in one list in the order of their arrival, with message texts standing beside
// the words "open", "close" and "error". A test should therefore not send those words as messages.
// The hook runs after the event is noted, so it may destroy the socket and the record is still
// complete.
struct Listener : WebSocket::Delegate {
    std::vector<std::string> heard;
    std::function<void()> closed;

    bool has(const std::string& report) const { return std::find(heard.begin(), heard.end(), report) != heard.end(); }
    void onOpen(WebSocket*) override { heard.push_back("open"); }
    void onMessage(WebSocket*, const WebSocket::Data& data) override {
        heard.emplace_back(data.bytes, size_t(data.len));
    }
    void onClose(WebSocket*) override {
        heard.push_back("close");
        if (closed) closed();
    }
    void onError(WebSocket*, const WebSocket::ErrorCode&) override {
        heard.push_back("error");
        if (closed) closed();
    }
};

// Gives up if the handshake fails. An empty text ends the loop, and "cut" makes the function
// return without a reply, which the client sees as a lost connection.
void echoFrames(Peer& peer) {
    if (!peer.openWebSocket()) return;
    for (std::string text; !(text = peer.readFrame()).empty();) {
        if (text == "cut") return;
        peer.writeFrame(text);
    }
}

} // namespace

TEST(WebSocket, CarriesTextsBothWays) {
    TestServer server(echoFrames);
    Listener listener;
    WebSocket socket;
    ASSERT_TRUE(socket.init(listener, server.url("ws", "/room?x=1")));
    // The call returns before the connection stands, and the opening is reported only during a
    // later step.
    EXPECT_EQ(socket.getReadyState(), WebSocket::State::CONNECTING);
    ASSERT_TRUE(stepUntil([&] { return listener.has("open"); }));
    EXPECT_EQ(socket.getReadyState(), WebSocket::State::OPEN);
    // Longer than 125 bytes but below 65,536, so the frame needs the 16-bit form of the length,
    // while the short text before it fits the one-byte form.
    const std::string large(60000, 'g');
    socket.send("关羽");
    socket.send(large);
    ASSERT_TRUE(stepUntil([&] { return listener.heard.size() == 3; }));
    EXPECT_EQ(listener.heard, (std::vector<std::string>{"open", "关羽", large}));
    socket.close();
    EXPECT_EQ(socket.getReadyState(), WebSocket::State::CLOSING);
    ASSERT_TRUE(stepUntil([&] { return listener.has("close"); }));
    EXPECT_EQ(socket.getReadyState(), WebSocket::State::CLOSED);
    // Open, two echoes and one close: the end that the test asked for is reported exactly once.
    EXPECT_EQ(listener.heard.size(), 4u);

    // All of these are refused at once, without a report to wait for: among them a wrong scheme, a
    // missing host, a port that is no number, one above 65,535, a space in the host, and a name
    // with password.
    for (const char* address : {"", "http://localhost/", "ws://", "ws://localhost:x/", "ws://localhost:99999/",
                                "ws://a b/", "ws://u:p@localhost/"}) {
        EXPECT_FALSE(socket.init(listener, address)) << address;
    }
}

TEST(WebSocket, LateReportsNeverReachANewSocket) {
    TestServer talker([](Peer& peer) {
        if (!peer.openWebSocket()) return;
        for (int i = 0; i < 1000; ++i) peer.writeFrame("old");
    });
    TestServer server(echoFrames);
    Listener listener;
    auto socket = std::make_unique<WebSocket>();
    // Each round opens a connection that pours out up to 1000 texts, waits 0 to 19 milliseconds
    // without stepping a frame, and abandons it. Even rounds reuse the same object for the next
    // connection and odd rounds replace it, so both ways of leaving reports behind are tried.
    for (int i = 0; i < 20; ++i) {
        ASSERT_TRUE(socket->init(listener, talker.url("ws")));
        // The old connection's reports wait for the next frame, or are on their way.
        std::this_thread::sleep_for(std::chrono::milliseconds(i));
        if (i % 2) socket = std::make_unique<WebSocket>();
    }
    listener.heard.clear();
    ASSERT_TRUE(socket->init(listener, server.url("ws")));
    ASSERT_TRUE(stepUntil([&] { return listener.has("open"); }));
    socket->send("new");
    ASSERT_TRUE(stepUntil([&] { return listener.has("new"); }));
    // A single "old" in this list would be a report from one of the twenty abandoned connections.
    EXPECT_EQ(listener.heard, (std::vector<std::string>{"open", "new"}));

    // A lost connection is told once, and the listener may end the socket there.
    listener.closed = [&] { socket = nullptr; };
    socket->send("cut");
    // The hook clears the pointer, so the pointer itself tells that the end was reported.
    ASSERT_TRUE(stepUntil([&] { return !socket; }));
    EXPECT_EQ(listener.heard.back(), "close");
    socket = std::make_unique<WebSocket>();
    std::string gone;
    { gone = TestServer(echoFrames).url("ws"); }
    ASSERT_TRUE(socket->init(listener, gone));
    ASSERT_TRUE(stepUntil([&] { return !socket; }));
    EXPECT_EQ(listener.heard.back(), "error");
    // Open, new, close and error. The hook is still set for the second socket, so the failed
    // connection ends that one in the same way.
    EXPECT_EQ(listener.heard.size(), 4u);
}

TEST(WebSocket, ChecksItsPeer) {
    TestFolder folder;
    TestServer server(echoFrames, folder / "peer.pem");
    const std::string byNumber = "wss://127.0.0.1:" + std::to_string(server.port);
    // The authority file alone is not enough: with it the address by name opens, but the address
    // by number of the same server ends in an error.
    const std::tuple<std::string, std::string, const char*> cases[] = {{server.url("wss"), "", "error"},
                                                                       {server.url("wss"), folder / "peer.pem", "open"},
                                                                       {byNumber, folder / "peer.pem", "error"}};
    for (const auto& [url, authority, report] : cases) {
        Listener listener;
        WebSocket socket;
        ASSERT_TRUE(socket.init(listener, url, {}, authority));
        EXPECT_TRUE(stepUntil([&] { return !listener.heard.empty(); }));
        EXPECT_EQ(listener.heard, std::vector<std::string>{report}) << url << " " << authority;
    }
}

TEST(AsyncTaskPool, CompletesOnTheMainThread) {
    const auto main = std::this_thread::get_id();
    std::atomic<int> worked{0};
    int done = 0;
    for (int i = 0; i < 100; ++i) {
        // The first function counts only if it runs off the main thread, the second only if it
        // runs on it, so a call on the wrong thread leaves a sum below 100.
        AsyncTaskPool::getInstance()->enqueue([&] { worked += std::this_thread::get_id() != main; },
                                              [&] { done += std::this_thread::get_id() == main; });
    }
    AsyncTaskPool::getInstance()->wait();
    EXPECT_EQ(worked, 100);
    // Waiting covers the work but not the completions. These are held back until a frame is
    // stepped, which is why the plain integer needs no lock.
    EXPECT_EQ(done, 0);
    Director::getInstance()->step(1 / 60.0f);
    EXPECT_EQ(done, 100);
}
