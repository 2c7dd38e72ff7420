/*
 * Follows chat messages from the Java bridge through QdAVKit's queue to the "NET_MESSAGE_EVENT"
 * listeners, and commands the other way as JSON text. Messages enter through
 * ITools::javaCallCppBridge() and wait in the queue until frames hand them out as events or a test
 * removes them. Their objects come from employ() and go back by employRelease(). The kit is shared
 * between the tests, so the fixture empties its queue at the end.
 */
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "platform/QdAVKit.h"
#include "tests/ServerTest.h"
#include "tests/platform/JavaRecorder.h"

namespace {

class ChatKitTest : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        java.answer = true; // he has agreed
        listener = director->getEventDispatcher()->addCustomListener("NET_MESSAGE_EVENT", [this](EventCustom* event) {
            // The text is copied, because the message object can be used again for another
            // message.
            heard.push_back(static_cast<NetMessage*>(event->getUserData())->content);
        });
    }
    void TearDown() override {
        // The listener refers to this fixture and must not outlive it.
        director->getEventDispatcher()->removeListener(listener);
        while (NetMessage* message = kit->removeNetMessage()) kit->employRelease(message);
        ServerTest::TearDown();
    }

    JavaRecorder java{{"VxGame", "VxUtils"}};
    QdAVKit* kit = QdAVKit::getInstance();
    std::vector<std::string> heard;
    CustomListener* listener = nullptr;
};

} // namespace

TEST_F(ChatKitTest, ABurstOfMessagesLosesItsOldestAndReusesTheirMemory) {
    const auto send = [](int number) {
        ITools::getInstance()->javaCallCppBridge(
            Fmt(R"({"name":"onMessagesCallBack","content":"%d","from":"1_a","timestamp":5})", number).c_str());
    };
    // The queue keeps 100 messages, so of 150 the first 50 are dropped and 51 to 150 remain.
    for (int i = 1; i <= 150; ++i) send(i);
    EXPECT_EQ(kit->getNetMessageLength(), 100);
    frames(101);
    ASSERT_EQ(heard.size(), 100u);
    EXPECT_EQ(heard.front(), "51");
    EXPECT_EQ(heard.back(), "150");

    NetMessage* first = kit->employ();
    EXPECT_TRUE(first->content.empty() && first->timestamp == 0);
    // An object in use is not given out twice; once released, it is the next to be employed.
    EXPECT_NE(kit->employ(), first);
    kit->employRelease(first);
    EXPECT_EQ(kit->employ(), first);
}

TEST_F(ChatKitTest, TakesTheHistoryOfARoom) {
    // "msgs" has to be an array; a single object adds nothing.
    ITools::getInstance()->javaCallCppBridge(R"({"name":"fetchMessagesCallBack","msgs":{"content":"a"}})");
    EXPECT_EQ(kit->getNetMessageLength(), 0);
    // The second message has neither sender nor time and is taken all the same, so one is left
    // after the first is removed.
    ITools::getInstance()->javaCallCppBridge(
        R"({"name":"fetchMessagesCallBack","msgs":[{"content":"你好","from":"1_a","timestamp":7},{"content":"b"}]})");
    NetMessage* message = kit->removeNetMessage();
    ASSERT_TRUE(message);
    EXPECT_TRUE(message->isFromHistory && message->content == "你好" && message->from == "1_a" &&
                message->timestamp == 7);
    kit->employRelease(message);
    EXPECT_EQ(kit->getNetMessageLength(), 1);
}

TEST_F(ChatKitTest, CommandsAreNumbered) {
    kit->init("id", "key");
    kit->open("1_a");
    kit->close();
    kit->createChatRoom("r");
    kit->sendRoomTextMessage("r", "你\"好\"");
    kit->getConversationHistory("r");
    kit->uploadFileByPath("/p", "n");
    const char* expected[] = {R"({"appID":"id","appKey":"key"})",
                              R"({"clientId":"1_a"})",
                              "{}",
                              R"({"roomName":"r"})",
                              R"({"roomName":"r","text":"你\"好\""})",
                              R"({"convname":"r"})",
                              R"({"filePath":"/p","fileName":"n"})"};
    ASSERT_EQ(java.calls.size(), std::size(expected));
    for (size_t i = 0; i < java.calls.size(); ++i) {
        Json::Value command = parseJson(expected[i]);
        command["name"] = "qdav";
        // "func" is the position in the list: 0 for init() up to 6 for uploadFileByPath().
        command["func"] = static_cast<int>(i);
        // The argument starts at the first space of the recorded line. Parsing both sides makes
        // the order of the members irrelevant.
        EXPECT_EQ(parseJson(java.calls[i].substr(java.calls[i].find(' '))), command);
    }
    EXPECT_TRUE(kit->isInRoom());
    EXPECT_EQ(java.calls.back(), "VxUtils.vxBridgeGetBool(Ljava/lang/String;)Z isInRoom");
}
