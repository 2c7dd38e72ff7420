// A player finds the guilds of others, founds his own, and leads it; the second person is a client without
// the game.
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "server/ServerFunctions.h"
#include "tests/ServerTest.h"

namespace {

const ServesFunction earn("test_earnGold", [](ServerCall& call) {
    call.player["gold"] = jsonInt(call.player, "gold") + 4000;
    return Json::Value();
});

class GuildJourney : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logIn("刘玄德");
        friendly = std::make_unique<CloudClient>(client());
        friendCode = jsonText(friendly->enter("guanyu01", "关云长", ServerTool::getInstance()->getCurServer()), "code");
    }
    CloudClient::Reply asFriend(const char* function, CloudClient::Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", friendly->gameToken});
        return friendly->call(function, fields);
    }
    Node* waitFor(const char* className) {
        until([&] { return opened(className) != nullptr; });
        untilAnswered();
        return opened(className);
    }
    void openGuild() { GetNetDateTool::getInstance()->sendUnionRequest(false, false); }
    void found(const std::string& name) {
        ITools::getInstance()->call("test_earnGold", NetForm::ofPlayer(), Director::getInstance()->getRunningScene(),
                                    [](const Json::Value&) {});
        untilAnswered();
        catchUp();
        openGuild();
        tapOn("create", waitFor("UnionTableView"));
        Node* dialog = waitFor("CreateUnionLayer");
        static_cast<EditBox*>(findIf(dialog, [](Node* node) {
            return dynamic_cast<EditBox*>(node) != nullptr;
        }))->setText(name);
        tapOn("confirm", dialog);
        tapOn("confirm", waitFor("GuildPopLayer"));
        waitFor("UnionMainLayer");
    }

    std::unique_ptr<CloudClient> friendly;
    std::string friendCode;
};

TEST_F(GuildJourney, JoinsTheGuildsOfTheRivals) {
    openGuild();
    Node* list = waitFor("UnionTableView");
    EXPECT_TRUE(says("桃园义社", list)) << "which answers by letter";
    tapOn("guild100002", list);
    tapOn("apply", list);
    waitFor("ApplyGuildLayer");
    tapOn("confirm", opened("ApplyGuildLayer"));
    frames(2);
    tapOn("guild100001", list);
    tapOn("apply", list);
    Node* hall = waitFor("UnionMainLayer");
    EXPECT_TRUE(says("义勇军", hall)) << "where everybody may join at once";
    EXPECT_FALSE(opened("UnionTableView"));
    EXPECT_EQ(history->getCurGuildName(), "义勇军");
}

TEST_F(GuildJourney, FoundsAndLeadsHisOwn) {
    found("蜀汉义军");
    Node* hall = opened("UnionMainLayer");
    ASSERT_TRUE(hall && says("蜀汉义军", hall));
    const int gold = history->getGold();

    tapOn("function1", hall);
    tapOn("condition", waitFor("GuildOperationLayer"));
    tapOn("addTypeMenu2", waitFor("SetJoinConditionLayer"));
    tapOn("confirm", opened("SetJoinConditionLayer"));
    untilAnswered();
    const std::string code =
        jsonText(hall ? static_cast<YxLayer*>(hall)->getDelegateData(0) : Json::Value(), "guildId");
    EXPECT_EQ(asFriend("applyJoinGuild", {{"code", code}}).result["status"], 0);

    tapOn("function2", hall);
    Node* members = waitFor("GuildMemberTableView");
    tapOn("applications", members);
    tapOn("agree", waitFor("GuildApplyTableView"));
    untilAnswered();
    tapOn("close", opened("GuildApplyTableView"));
    untilAnswered();
    ASSERT_TRUE(says("关云长", members));

    tapOn(friendCode, members);
    tapOn("appoint", members);
    tapOn("position2", waitFor("AppointmentLayer"));
    tapOn("confirm", opened("AppointmentLayer"));
    untilAnswered();
    EXPECT_EQ(asFriend("getMyGuildInfo").result["position"], 2);

    tapOn(friendCode, members);
    tapOn("expel", members);
    tapOn("confirm", waitFor("GuildPopLayer"));
    untilAnswered();
    EXPECT_FALSE(says("关云长", members));
    EXPECT_NE(asFriend("getGuildMemberVitalityNum").status, 200);
    tapOn("close", members);
    untilAnswered();

    tapOn("function1", hall);
    tapOn("badge", waitFor("GuildOperationLayer"));
    tapOn("badge7", waitFor("SetGuildBadgeLayer"));
    tapOn("confirm", opened("SetGuildBadgeLayer"));
    tapOn("confirm", waitFor("GuildPopLayer"));
    untilAnswered();
    EXPECT_EQ(history->getGuildBadge(), 7);
    EXPECT_EQ(history->getGold(), gold - 1000);

    tapOn("function1", hall);
    tapOn("dissolve", waitFor("GuildOperationLayer"));
    tapOn("confirm", waitFor("GuildPopLayer"));
    until([this] { return !opened("UnionMainLayer"); });
    EXPECT_EQ(history->getCurGuildName(), "");
    openGuild();
    waitFor("UnionTableView");
}

TEST_F(GuildJourney, WhoIsExpelledMeanwhileLosesHisHall) {
    asFriend("test_earnGold");
    const std::string code =
        jsonText(asFriend("createGuild", {{"name", "荆州水军"}, {"badge", 2}}).result["guild"], "code");
    ITools::getInstance()->call("applyJoinGuild", NetForm::ofPlayer().add("code", code),
                                Director::getInstance()->getRunningScene(), [](const Json::Value&) {});
    untilAnswered();
    openGuild();
    auto* hall = static_cast<YxLayer*>(waitFor("UnionMainLayer"));
    const std::string own = ServerTool::getInstance()->getCurCode();
    asFriend("kickMember", {{"playerID", own}});
    hall->childCallBack(parseJson(R"({"type": "resetGuild"})"), nullptr);
    until([this] { return !opened("UnionMainLayer"); });
    EXPECT_EQ(history->getGuildBadge(), 0);
}

} // namespace
