#include "model/History.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "net/WebsocketServer.h"
#include "server/ServerFunctions.h"
#include "tests/ServerTest.h"

namespace {

TEST_F(ServerTest, BringsANewPlayerIntoTheGame) {
    logIn("诸葛孔明");
    EXPECT_EQ(history->playerInfo->getName(), "诸葛孔明");
    EXPECT_EQ(history->getMasterLv(), 1);
    EXPECT_GT(history->getMoney(), 0);
    EXPECT_EQ(history->getOwnHeroList().size(), 3u);
    EXPECT_GT(history->getGoodsNum(101), 0) << "a treasure";
    EXPECT_GT(history->getGoodsNum(5012), 0) << "counted goods";
    EXPECT_FALSE(ServerTool::getInstance()->getGameToken().empty());
    EXPECT_EQ(ServerTool::getInstance()->getServerNameById(3), "赤壁东风");
}

// What the game asks by itself is taken as it is sent, and its replies can be read: no
// refusal, no offer to send again, no word of forged data.
TEST_F(ServerTest, AnswersWhatManyScreensAsk) {
    using Tool = GetNetDateTool;
    enum { kWaitZ = 994, kFirstDialogZ = 995 };
    grantUnserved();
    logInVeteran(); // a new player is refused some of it
    const std::pair<const char*, std::function<void(Tool&)>> requests[] = {
        {"mall", [](Tool& tool) { tool.sendShoppingMallRequest(1, nullptr); }},
        {"VIP shop", [](Tool& tool) { tool.sendVipShopRequest(); }},
        {"daily shop", [](Tool& tool) { tool.sendDayShopRequest(); }},
        {"daily points", [](Tool& tool) { tool.scoreActivityRequest(); }},
        {"training", [](Tool& tool) { tool.sendTrainingRequest(); }},
        {"continuous top-up", [](Tool& tool) { tool.sendTimeLimitedContinuousRechargeRequest(); }},
        {"fund", [](Tool& tool) { tool.sendTimeLimitedFundRequest(); }},
        {"lucky wheel", [](Tool& tool) { tool.sendLuckyTurntableRequest(); }},
        {"chapter challenge", [](Tool& tool) { tool.sendYellowSkyRequest(); }},
        {"athletics", [](Tool& tool) { tool.sendAthleticsRequest(); }},
        {"city war", [](Tool& tool) { tool.sendDataWithGametoken("getMyCityInfo"); }},
        {"guild shop", [](Tool& tool) { tool.sendGuildShopRequest(); }},
        {"mail", [](Tool& tool) { tool.sendMailRequest(); }},
        {"welfare", [](Tool& tool) { tool.sendSignRequest(); }},
        {"journey", [](Tool& tool) { tool.sendExpeditionRequestByTag(0); }},
        {"defence", [](Tool& tool) { tool.sendDefensiveBattleMapRequest(false); }},
        {"fights", [](Tool& tool) { tool.sendCurPvpRequest(); }},
        {"goals", [](Tool& tool) { tool.sendTargetDataOpenRequest(); }},
        {"guide", [](Tool& tool) { tool.sendSaveGuideRequest(); }},
        {"guild", [](Tool& tool) { tool.sendUnionRequest(false, false); }},
        {"guild's badge", [](Tool& tool) { tool.sendUnionRequest(true, false); }},
        {"arena", [](Tool& tool) { tool.sendPvpRequest(0); }},
        {"missions", [](Tool& tool) { tool.sendDispatchRequest(); }},
    };
    const auto topOf = [this] {
        int top = 0;
        for (const Node* child : scene->getChildren()) top = std::max(top, child->getLocalZOrder());
        return top;
    };
    for (const auto& [what, send] : requests) {
        send(*Tool::getInstance());
        ASSERT_EQ(topOf(), kWaitZ) << what;
        ASSERT_TRUE(until([&] { return topOf() != kWaitZ; })) << what;
        EXPECT_LT(topOf(), kFirstDialogZ) << what;
        application->removeAllFunctionLayer();
    }
}

const ServesFunction echo("test_echo", [](ServerCall& call) {
    Json::Value result;
    result["by"] = call.player["nickname"];
    return result;
});

TEST_F(ServerTest, TalksOnTheChannel) {
    logIn("周公瑾");
    ServerTool* servers = ServerTool::getInstance();
    WebsocketServer channel;
    channel.openWebsocketServer(servers->getUrl(servers->getCurServer()));
    const std::string message =
        NetForm().add("functype", "1").add("funcname", "test_echo").add("gameToken", servers->getGameToken()).body();
    Json::Value heard;
    ASSERT_TRUE(until([&] {
        channel.sendMessage(message, "", [&](void*, Json::Value& said) { heard = said; }); // once it is open
        return !heard.isNull();
    }));
    EXPECT_EQ(heard["by"], "周公瑾");
}

} // namespace
