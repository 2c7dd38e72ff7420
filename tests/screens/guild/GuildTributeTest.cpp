// A new player's first evening in a guild: he pays a tribute, opens a chest, is paid for a mission, and spends
// the coins that all this has brought.
#include "data/GuildTributeRules.h"
#include "net/GetNetDateTool.h"
#include "server/Clock.h"
#include "tests/ServerTest.h"

namespace {

class GuildEvening : public ServerTest {
protected:
    Node* waitFor(const char* className) {
        until([&] { return opened(className) != nullptr; });
        untilAnswered();
        frames(2);
        return opened(className);
    }
    Json::Value ask(const char* function, const NetForm& form = NetForm::ofPlayer()) {
        Json::Value answer;
        ITools::getInstance()->call(function, form, scene, [&](const Json::Value& result) { answer = result; });
        untilAnswered();
        return answer;
    }
};

TEST_F(GuildEvening, EarnsCoinsThatTheShopTakes) {
    constexpr const char* kOpenGuild = "100001";
    const long now = options.clock->now();
    options.clock->advance(startOfDay(now) + kDay - kHour / 2 - now);
    logIn("刘玄德");
    ASSERT_GE(history->getGold(), kGuildTributes[1].price) << "he can pay one";
    ask("applyJoinGuild", NetForm::ofPlayer().add("code", kOpenGuild));
    GetNetDateTool::getInstance()->sendUnionRequest(false, false);
    Node* hall = waitFor("UnionMainLayer");

    tapOn("tribute", hall);
    Node* tributes = waitFor("GuildTributeLayer");
    tapOn("xMenuItem4", tributes);
    close("GuildTributeBoxLayer");
    tapOn("gMenuItem2", tributes);
    tapOn("confirm", opened("GuildPopLayer"));
    untilAnswered();
    EXPECT_TRUE(isShown("completedSp2", tributes));
    EXPECT_FALSE(isShown("gMenuItem1", tributes)) << "one a day";
    EXPECT_EQ(history->getGuildCoin(), 50);
    close("TakeGoodsLayer");

    tapOn("xMenuItem1", tributes);
    untilAnswered();
    EXPECT_EQ(history->getGuildCoin(), 70);
    close("TakeGoodsLayer");
    tapOn("record", tributes);
    EXPECT_TRUE(says("刘玄德进行了高级供奉", waitFor("GuildRecordLayer")));

    ask("getGuildMission");
    const Json::Value mail = ask("getAllEmail")["allEmail"][0];
    EXPECT_EQ(mail["title"], "军团任务") << "his was the fourth tribute of the day";

    tapOn("close", opened("GuildRecordLayer"));
    tapOn("close", tributes);
    tapOn("shop", hall);
    Node* shop = waitFor("AllShopLayer");
    for (const char* button : {"plus", "buy"}) tapOn(button, shop);
    tapOn("confirm", opened("GuildPopLayer"));
    untilAnswered();
    EXPECT_EQ(history->getGuildCoin(), 50);
}

} // namespace
