/*
 * Sends calls through ITools to a test server whose answers each test scripts, and watches the
 * requests, the caller's handler, the wait overlay and the retry dialogs. A reply is checked
 * against the check value inside it before the handler gets it; a lost one opens a dialog from
 * which the same call can go out again. Waits are counted in state that the calls share, so a call
 * has to end its own wait and no other. Replies arrive later, so the tests step until the effect
 * they look for is there.
 */
#include "NetTest.h"

#include <zlib.h>

#include "battle/hud/ShortcutFunctionLayer.h"

namespace {

class CallsTest : public NetTest {
protected:
    void SetUp() override {
        NetTest::SetUp();
        // The scene holds the caller. A test that removes it or replaces the scene needs a
        // reference of its own to look at it afterwards.
        caller = Caller::create();
        scene->addChild(caller);
    }
    Caller* caller = nullptr;
};

std::string headerOf(const std::string& request, const std::string& name) {
    // The line break in front keeps the name from matching the tail of a longer header name. The 4
    // added below skips that break and the colon with its space. A missing header yields an empty
    // string.
    const size_t start = request.find("\r\n" + name + ": ");
    if (start == std::string::npos) return "";
    const size_t value = start + name.size() + 4;
    return request.substr(value, request.find("\r\n", value) - value);
}

// The request must contain the blank line that ends its head.
std::string bodyOf(const std::string& request) { return request.substr(request.find("\r\n\r\n") + 4); }

// Small on the way, and larger than any answer once it is unpacked.
std::string hugeReply() {
    const std::string megabyte(1 << 20, ' ');
    // Repeated spaces pack so tightly that 65 MiB of them fit well within this one MiB, so deflate
    // does not run out of room.
    std::string packed(1 << 20, '\0');
    z_stream stream{};
    // Adding 16 to the window bits makes zlib write a gzip wrapper, which the Content-Encoding
    // header announces.
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY);
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    for (int left = 65; left > 0; --left) {
        // Every round feeds the same megabyte again. zlib only reads its input, so casting the
        // const away changes nothing.
        stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(megabyte.data()));
        stream.avail_in = static_cast<uInt>(megabyte.size());
        // Only the last round finishes the stream, which flushes what is pending and writes the
        // gzip trailer.
        deflate(&stream, left > 1 ? Z_NO_FLUSH : Z_FINISH);
    }
    // Cut to what was written, so that Content-Length matches the body.
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return "HTTP/1.1 200 x\r\nContent-Encoding: gzip\r\nContent-Length: " + std::to_string(packed.size()) + "\r\n\r\n" +
           packed;
}

std::string good() { return checkedReply(R"("a":1)"); }

} // namespace

TEST_F(CallsTest, ACallIsSignedForItsServerAndCarriesTheCheckValueOfItsFields) {
    serve([](auto&) { return httpReply(good()); });
    ServerTool::getInstance()->initData(parseJson(R"([{"id":41,"url":"","appId":"app","appkey":"secret"}])"));
    // One field of each kind: text that needs escaping, JSON that goes in as it is, and a number
    // sent as a string.
    const NetForm form = NetForm().add("name", "刘\"/\n").add("list", "[1,2]", kRawJson).add("id", 7, kQuoted);
    ITools::getInstance()->call("getShopOne", form, caller, &Caller::onReply, {.serverId = 41});
    ASSERT_TRUE(stepUntil([&] { return !caller->heard.empty(); }));
    EXPECT_EQ(caller->heard.front(), "getShopOne " + good());

    const std::string request = received().at(0);
    EXPECT_EQ(request.substr(0, request.find("\r\n")), "POST /1.1/functions/getShopOne HTTP/1.1");
    EXPECT_EQ(headerOf(request, "X-LC-Id"), "app");
    EXPECT_EQ(headerOf(request, "Content-Type"), "application/json");
    const std::string sign = headerOf(request, "X-LC-Sign");
    const std::string time = sign.substr(sign.find(',') + 1);
    // The header holds the digest of time and key, then the time itself, so the expected digest
    // can be worked out from what was sent.
    EXPECT_EQ(sign, MD5Digest().ToNETMD5(time + "secret") + "," + time);
    // The check value covers the fields as name=value pairs joined by & in the order they were
    // added, with the text before JSON escaping: a real quote and line break, where the body has
    // backslashes.
    EXPECT_EQ(bodyOf(request), R"({"name":"刘\"/\n","list":[1,2],"id":"7","validateCode":")" +
                                   MD5Digest().ToMD5("name=刘\"/\n&list=[1,2]&id=7") + "\"}");
}

TEST_F(CallsTest, AReplyCountsWhenItsCheckValueCoversItsTextByteForByte) {
    // Covers the result object as it reads without its validate member. An added space or a member
    // in front of "result" is enough to have the reply refused, though the parsed result would be
    // the same. Replies with no result, a null one or no JSON at all pass, as there is nothing to
    // check in them.
    const std::string value = MD5Digest().ToMD5(R"({"a":1})");
    const std::pair<std::string, bool> cases[] = {
        {good(), true},
        {R"({"result":{"a":2,"validate":")" + value + "\"}}", false},
        {R"({ "result":{"a":1,"validate":")" + value + "\"}}", false},
        {R"({"b":1,"result":{"a":1,"validate":")" + value + "\"}}", false},
        {R"({"result":{"a":1}})", false},
        {R"({"result":{"a":1,"validate":5}})", false},
        {R"({"result":[1]})", false},
        {R"({"validate":"x","result":{}})", false},
        // A genuine reply with something else behind its check value, or around it.
        {R"({"result":{"a":1,"validate":")" + value + R"(","a":2,"gold":9999}})", false},
        {R"({"result":{"a":1,"validate":")" + value + R"("},"result":{"a":2,"validate":")" + value + "\"}}", false},
        {R"({"resulx":{"a":1,"validate":")" + value + R"("},"result":{"a":2,"validate":")" + value + "\"}}", false},
        {R"({"result":null})", true},
        {R"({"code":1})", true},
        {"no json", true},
        {"", true},
        {std::string(5000, '['), true},
    };
    for (const auto& [reply, isGood] : cases) {
        // The notices of earlier rows stay open, so each row compares with the count before it:
        // one more for a refused reply, none for a good one.
        const size_t notices = open<ShortcutFunctionLayer>().size();
        EXPECT_EQ(ITools::getInstance()->VerificationNetData(reply), isGood) << reply;
        EXPECT_EQ(open<ShortcutFunctionLayer>().size(), notices + !isGood) << reply;
    }
}

TEST_F(CallsTest, AForgedReplyReachesNobodyAndEndsTheWait) {
    serve([](auto&) { return httpReply(R"({"result":{"gold":9999,"validate":"x"}})"); });
    caller->ask("getShopOne");
    EXPECT_TRUE(isWaiting());
    // The caller hears nothing of a forged reply, so the notice is the only sign that it has
    // arrived.
    ASSERT_TRUE(stepUntil([&] { return !open<ShortcutFunctionLayer>().empty(); }));
    EXPECT_FALSE(isWaiting());
    EXPECT_TRUE(caller->heard.empty());
}

TEST_F(CallsTest, CallsOfOneTagGetTheirOwnRepliesInWhateverOrderTheyCome) {
    serve([](const std::string& request) {
        const bool isFirst = request.find("functions/first") != std::string::npos;
        // Holds the first answer back so that the second overtakes it. Both calls bear the same
        // tag, so finding the caller by tag alone would hand a reply to the wrong one.
        if (isFirst) std::this_thread::sleep_for(std::chrono::milliseconds(150));
        return httpReply(checkedReply(isFirst ? R"("n":1)" : R"("n":2)"));
    });
    Caller* other = Caller::create();
    scene->addChild(other);
    caller->ask("first", "SAME");
    other->ask("second", "SAME");
    ASSERT_TRUE(stepUntil([&] { return !other->heard.empty(); }));
    EXPECT_TRUE(caller->heard.empty());
    // One of the two waits has ended; the overlay must stay for the other.
    EXPECT_TRUE(isWaiting());
    ASSERT_TRUE(stepUntil([&] { return !caller->heard.empty(); }));
    EXPECT_EQ(caller->heard, std::vector{"SAME " + checkedReply(R"("n":1)")});
    EXPECT_EQ(other->heard, std::vector{"SAME " + checkedReply(R"("n":2)")});
    EXPECT_FALSE(isWaiting());
}

TEST_F(CallsTest, AScreenThatClosedMeanwhileIsNotCalledAndLeavesNoWait) {
    serve([](auto&) { return httpReply(good()); });
    caller->ask("getShopOne");
    // The caller may be destroyed from here on, so the test looks only at the wait and the
    // dialogs.
    caller->removeFromParent();
    frames();
    ASSERT_TRUE(stepUntil([&] { return !isWaiting(); }));
    EXPECT_TRUE(retries().empty());
}

// However the connection fails, the player can send again, and what he gets comes once.
TEST_F(CallsTest, AfterALostReplyTheSameCallGoesOutAgainAndIsHeardOnce) {
    const std::string whole = httpReply(good());
    // Each is the first answer of its round. The cut body promises 500 bytes and ends sooner; the
    // last two are complete HTTP replies, yet a 502 and a web page in place of JSON count as lost
    // too.
    const std::pair<const char*, std::string> faults[] = {
        {"before the reply", ""},
        {"in the head", "HTTP/1.1 200 x\r\nConnection: close\r\nContent-Le"},
        {"in the body", "HTTP/1.1 200 x\r\nConnection: close\r\nContent-Length: 500\r\n\r\n" + good()},
        {"no web server", "Connection: close \1\2\3\r\n\r\n"},
        {"too long", hugeReply()},
        {"a fault of the server", httpReply("<html>busy</html>", 502)},
        {"the page of a public network", httpReply("<html>Wi-Fi</html>")},
    };
    ServerTool::getInstance()->initData(parseJson(R"([{"id":41,"url":"","appId":"app","appkey":"secret"}])"));
    for (const auto& [name, fault] : faults) {
        SCOPED_TRACE(name);
        std::atomic<int> count{0};
        // Only the first request gets the fault. The init capture gives the lambda its own copy,
        // since not every compiler lets it capture a structured binding directly.
        serve([&, fault = fault](auto&) { return count++ == 0 ? fault : whole; });
        // The server's record grows over the rounds, so the requests of this one are found from
        // here.
        const size_t before = received().size();
        caller->heard.clear();
        ITools::getInstance()->call("getReward", NetForm().add("id", 7), caller, &Caller::onReply, {.serverId = 41});
        ASSERT_TRUE(stepUntil([&] { return !retries().empty(); }));
        EXPECT_FALSE(isWaiting());
        EXPECT_TRUE(caller->heard.empty());

        // Confirming closes the dialog and sends the call again, this time with a wait of its own.
        retries().front()->sureMenu(nullptr);
        EXPECT_TRUE(retries().empty());
        EXPECT_TRUE(isWaiting());
        ASSERT_TRUE(stepUntil([&] { return !caller->heard.empty(); }));
        EXPECT_FALSE(isWaiting());
        // Gives a second delivery of the same reply the time to show itself.
        frames(3);
        EXPECT_EQ(caller->heard, std::vector{"getReward " + good()});

        const std::vector<std::string> sent = received();
        ASSERT_EQ(sent.size(), before + 2);
        EXPECT_EQ(bodyOf(sent[before]), bodyOf(sent[before + 1]));
        // The repeated call must still go to the server chosen by serverId, not to a default one.
        EXPECT_EQ(headerOf(sent[before + 1], "X-LC-Id"), "app");
        // By this the server knows that it is no second reward.
        EXPECT_EQ(headerOf(sent[before], "Idempotency-Key"), headerOf(sent[before + 1], "Idempotency-Key"));
        // The signature contains the time of sending, so it is made anew while the body and the
        // key stay the same.
        EXPECT_NE(headerOf(sent[before], "X-LC-Sign"), headerOf(sent[before + 1], "X-LC-Sign"));
    }
}

TEST_F(CallsTest, ARefusalOffersToSendAgainOnceOrNotAtAll) {
    // The number is how many dialogs may open: none for 666, one for the others.
    const std::pair<const char*, size_t> cases[] = {
        {R"({"code":666,"error":"no"})", 0}, {R"({"code":124,"error":"slow"})", 1}, {R"({"code":5,"error":"odd"})", 1}};
    for (const auto& [reply, offers] : cases) {
        serve([reply = reply](auto&) { return httpReply(reply, 400); });
        caller->ask("buy");
        // For 666 no dialog comes, so the end of the wait is the one sign that all rows share.
        ASSERT_TRUE(stepUntil([&] { return !isWaiting(); }));
        EXPECT_EQ(retries().size(), offers) << reply;
        // Otherwise the next row would count this dialog as well.
        for (PopLayer* dialog : retries()) dialog->removeFromParent();
    }
    EXPECT_TRUE(caller->heard.empty());
}

TEST_F(CallsTest, ACallThatNobodyWaitsForLeavesOtherWaitsAlone) {
    std::atomic<bool> released{false};
    std::atomic<int> polls{0};
    serve([&](const std::string& request) -> std::string {
        const bool isPoll = request.find("functions/poll") != std::string::npos;
        // The first poll gets an empty answer and is lost, the second is told 124, and the third
        // is lost again. The other branch holds the slow call until released is set.
        if (isPoll) return polls++ == 1 ? httpReply(R"({"code":124,"error":"slow"})", 400) : "";
        while (!released) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return httpReply(good());
    });
    caller->ask("slow");
    frames();
    caller->askQuietly("poll");
    ASSERT_TRUE(stepUntil([&] { return !retries().empty(); }));
    // The failed poll had no wait of its own and must not take away that of the slow call.
    EXPECT_TRUE(isWaiting());
    // While the player is offline, or the server is busy, the polls go on.
    caller->askQuietly("poll");
    caller->askQuietly("poll");
    // Down to one open request means that both later polls have ended and only the slow call is
    // left. They failed too, but no second dialog may pile up.
    ASSERT_TRUE(stepUntil([&] { return HttpClient::getInstance()->getOpenRequests() == 1; }));
    EXPECT_EQ(retries().size(), 1u);
    released = true;
    ASSERT_TRUE(stepUntil([&] { return !caller->heard.empty(); }));
    EXPECT_FALSE(isWaiting());
}

// Its handler knows of no wait; the one that the player sees after sending again ends all the same.
TEST_F(CallsTest, AQuietCallThatIsSentAgainEndsItsWait) {
    std::atomic<int> count{0};
    serve([&](auto&) { return count++ == 0 ? "" : httpReply(good()); });
    caller->askQuietly("poll");
    EXPECT_FALSE(isWaiting());
    ASSERT_TRUE(stepUntil([&] { return !retries().empty(); }));
    // Has the same tag as the real dialog. Confirming both must not leave a wait that the single
    // reply fails to end.
    PopLayer* another = PopLayer::create(PopType::retry, nullptr, 0, 0);
    another->setTag("poll");
    scene->addChild(another);
    for (PopLayer* dialog : retries()) dialog->sureMenu(nullptr);
    EXPECT_TRUE(isWaiting());
    ASSERT_TRUE(stepUntil([&] { return !caller->heard.empty(); }));
    EXPECT_FALSE(isWaiting());
}

TEST_F(CallsTest, ANewSceneBeginsWithoutTheWaitsOfTheFormerOne) {
    std::atomic<bool> released{false};
    serve([&](auto&) {
        while (!released) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return httpReply(good());
    });
    // The old scene gives up its children when it is replaced; this reference keeps the handler's
    // target alive for the late reply.
    const RefPtr<Caller> kept(caller);
    caller->ask("slow");
    director->runWithScene(Scene::create());
    EXPECT_FALSE(isWaiting());
    // One add and one remove must balance in the new scene. Had the old wait still been counted,
    // the overlay would stay.
    ITools::getInstance()->addWaitLayer(true);
    EXPECT_TRUE(isWaiting());
    ITools::getInstance()->removeWaitLayer();
    EXPECT_FALSE(isWaiting());
    released = true;
    ASSERT_TRUE(stepUntil([&] { return !kept->heard.empty(); }));
    EXPECT_FALSE(isWaiting());
}

TEST_F(CallsTest, WaitsAndTouchBlocksAreCounted) {
    ITools* tools = ITools::getInstance();
    tools->addWaitLayer(true);
    tools->addWaitLayer(false);
    EXPECT_EQ(open<WaitingLayer>().size(), 1u);
    tools->removeWaitLayer();
    EXPECT_TRUE(isWaiting());
    tools->removeWaitLayer();
    // One removal too many. The count must stop at zero: at -1, the next add would only bring it
    // back to 0 and show nothing.
    tools->removeWaitLayer();
    EXPECT_FALSE(isWaiting());
    tools->addWaitLayer(true);
    EXPECT_TRUE(isWaiting());
    tools->removeWaitLayer();

    const size_t children = scene->getChildren().size();
    tools->setTouchEnabled(false);
    tools->setTouchEnabled(false);
    // Two blocks and one release leave a single blocking child; the next release takes it away,
    // and the surplus one after that does nothing.
    tools->setTouchEnabled(true);
    EXPECT_EQ(scene->getChildren().size(), children + 1);
    tools->setTouchEnabled(true);
    tools->setTouchEnabled(true);
    EXPECT_EQ(scene->getChildren().size(), children);
}
