// The poll and the message channel against the local server.
#include "core/EventDelegate.h"
#include "net/NetForm.h"
#include "net/NetPromptLayer.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "net/WebsocketServer.h"
#include "tests/ServerTest.h"
#include "ui/kit/GlobalPrompt.h"

namespace {

// Counts its calls, so the test can tell the poll's first round from the one a minute later.
struct StockShow : EventDelegate {
    void updateMoneyShow() override { ++calls; }
    int calls = 0;
};

TEST_F(ServerTest, ThePollAsksEveryMinuteAndShowsNotices) {
    logIn();
    StockShow show;
    NetPromptTool* poll = NetPromptTool::getInstance();
    poll->setStockElem(&show);
    poll->startGetTimes();
    ASSERT_TRUE(until([&] { return show.calls == 1; }));
    const auto banner = std::find_if(scene->getChildren().begin(), scene->getChildren().end(),
                                     [](Node* node) { return dynamic_cast<NetPromptLayer*>(node) != nullptr; });
    ASSERT_NE(banner, scene->getChildren().end());
    EXPECT_TRUE((*banner)->getChildren()[1]->isVisible()) << "the strip of notices";
    // Stepping just past 60 seconds makes the second round due. Its answer still has to come back
    // from the server, so the count is waited for rather than read at once.
    seconds(60.1f);
    EXPECT_TRUE(until([&] { return show.calls == 2; }));
    // The poll was handed the address of show, which ends with this test, so it is stopped while
    // show still exists.
    poll->StopGetNetPrompt();
}

TEST_F(ServerTest, TheChannelTellsWhatTheRelayRefuses) {
    logIn();
    ServerTool* servers = ServerTool::getInstance();
    WebsocketServer channel;
    channel.openWebsocketServer(servers->getUrl(servers->getCurServer()));
    // The token is the real one and only the check value is wrong, so a refusal here is about
    // validateCode and not about the login.
    const std::string forged = R"({"functype":"1","funcname":"GameTimer","gameToken":")" + servers->getGameToken() +
                               R"(","validateCode":"0"})";
    bool isAnswered = false;
    // The channel opens in its own time, so the message is sent again on each pass until the
    // relay's refusal appears as a prompt.
    EXPECT_TRUE(until([&] {
        channel.sendMessage(forged, "", [&](void*, Json::Value&) { isAnswered = true; }); // once it is open
        const std::vector<Node*>& shown = scene->getChildren();
        return std::any_of(shown.begin(), shown.end(), [](Node* node) { return dynamic_cast<GlobalPrompt*>(node); });
    }));
    // A refusal goes to the player as a prompt and must not reach the sender's callback as if it
    // were an answer.
    EXPECT_FALSE(isAnswered);
}

} // namespace
