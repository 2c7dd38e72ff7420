// A reward whose reply gets lost on the way.
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "server/ServerFunctions.h"
#include "tests/ServerTest.h"
#include "tests/engine/TestServer.h"
#include "tests/net/NetTest.h"

namespace {

const ServesFunction reward("takeTestReward", [](ServerCall& call) {
    Json::Value result;
    result["taken"] = call.player["taken"] = jsonInt(call.player, "taken") + 1;
    return result;
});

int takenIn(const std::string& heard) { return jsonInt(parseJson(heard.substr(heard.find(' ')))["result"], "taken"); }

PopLayer* retryOf(Scene* scene) {
    for (Node* child : scene->getChildren())
        if (auto* dialog = dynamic_cast<PopLayer*>(child)) return dialog;
    return nullptr;
}

} // namespace

TEST_F(ServerTest, GivesARewardOnceWhenItsReplyWasLost) {
    logIn();
    // Between the game and its server; the first reply goes no further.
    std::atomic<int> passed{0};
    TestServer line([&](Peer& peer) {
        CloudClient onward = client();
        for (std::string request; !(request = peer.readRequest()).empty();) {
            const CloudClient::Reply reply = onward.send(request);
            if (passed++ == 0) return;
            peer.write(httpReply(reply.text, reply.status));
        }
    });
    GameSettings::getInstance().set("cloudHost", line.url("http", ""));

    const RefPtr<Caller> caller(Caller::create());
    const auto take = [&] {
        ITools::getInstance()->call("takeTestReward", NetForm::ofPlayer(), caller.get(), &Caller::onReply);
    };
    take();
    ASSERT_TRUE(until([&] { return retryOf(scene) != nullptr; }));
    EXPECT_TRUE(caller->heard.empty());
    retryOf(scene)->sureMenu(nullptr);
    ASSERT_TRUE(until([&] { return caller->heard.size() == 1; }));
    EXPECT_EQ(takenIn(caller->heard[0]), 1);
    // Another tap is another reward.
    take();
    ASSERT_TRUE(until([&] { return caller->heard.size() == 2; }));
    EXPECT_EQ(takenIn(caller->heard[1]), 2);
}
