// A player finds the guilds of others, founds his own, and lives in it; the second person is a client without
// the game. The line breaks whenever something is paid.
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/guild/GuildFBListLayer.h"
#include "screens/mail/MailLayer.h"
#include "server/GuildWars.h"
#include "server/Guilds.h"
#include "tests/battle/ModeTest.h"
#include "tests/screens/shops/ShopTest.h"
#include "tests/server/BreakingLine.h"

namespace {

const ServesFunction earn("test_earnGold", [](ServerCall& call) {
    call.player["gold"] = jsonInt(call.player, "gold") + 4000;
    return Json::Value();
});
// As from missions and wars, which take a guild days.
const ServesFunction fill("test_fillGuild", [](ServerCall& call) {
    Json::Value& guild = *ownGuild(call);
    addGuildVitality(guild, kMostGuildVitality);
    giveToGuild(guild, {{kGuildCoin, 11}}, "军团任务", call.now);
    return Json::Value();
});

class GuildJourney : public ModeTest {
protected:
    using Amounts = ShopTest::Amounts;

    void SetUp() override {
        ModeTest::SetUp();
        line = std::make_unique<BreakingLine>(server->getPort(), options);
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
    // His first reply gets lost.
    Json::Value payAsFriend(const char* function, CloudClient::Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", friendly->gameToken});
        const std::string headers = friendly->headers() + Fmt("Idempotency-Key: %s\r\n", function);
        friendly->post(function, friendly->bodyOf(fields), headers);
        return friendly->post(function, friendly->bodyOf(fields), headers).result;
    }
    // The line breaks before the server has heard of it, and again before its answer arrives; each time he sends it
    // again. Answers what that has changed of his holdings.
    Amounts overBrokenLine(const char* function, const std::function<void()>& act) {
        const Amounts before = ShopTest::holdings();
        const auto untilCut = [this] {
            until([this] { return HttpClient::getInstance()->getOpenRequests() == 0 && opened("PopLayer"); });
        };
        line->cut(function, Cut::beforeTheServer);
        act();
        untilCut();
        line->cut(function, Cut::afterTheServer);
        tapOn("sure", opened("PopLayer"));
        untilCut();
        line->mend();
        tapOn("sure", opened("PopLayer"));
        untilAnswered();
        frames(2);
        return ShopTest::changeSince(before);
    }

    void found(const std::string& name) {
        ask("dissolveGuild");
        openGuild();
        tapOn("create", waitFor("UnionTableView"));
        Node* dialog = waitFor("CreateUnionLayer");
        static_cast<EditBox*>(findIf(dialog, [](Node* node) {
            return dynamic_cast<EditBox*>(node) != nullptr;
        }))->setText(name);
        tapOn("confirm", dialog);
        EXPECT_EQ(overBrokenLine("createGuild", [this] { tapOn("confirm", waitFor("GuildPopLayer")); }),
                  (Amounts{{kGold, -3000}}));
        waitFor("UnionMainLayer");
    }
    void admitFriend(Node* hall) {
        tapOn("manage", hall);
        tapOn("condition", waitFor("GuildOperationLayer"));
        tapOn("addTypeMenu2", waitFor("SetJoinConditionLayer"));
        tapOn("confirm", opened("SetJoinConditionLayer"));
        untilAnswered();
        const std::string code = jsonText(static_cast<YxLayer*>(hall)->getDelegateData(0), "guildId");
        EXPECT_EQ(asFriend("applyJoinGuild", {{"code", code}}).result["status"], 0);

        tapOn("members", hall);
        Node* members = waitFor("GuildMemberTableView");
        tapOn("applications", members);
        tapOn("agree", waitFor("GuildApplyTableView"));
        untilAnswered();
        tapOn("close", opened("GuildApplyTableView"));
        untilAnswered();
        ASSERT_TRUE(says("关云长", members));
        EXPECT_TRUE(says("2/6", members));

        tapOn(friendCode, members);
        tapOn("appoint", members);
        tapOn("position2", waitFor("AppointmentLayer"));
        tapOn("confirm", opened("AppointmentLayer"));
        untilAnswered();
        EXPECT_EQ(asFriend("getMyGuildInfo").result["position"], 2);
        tapOn("close", members);
        untilAnswered();
    }
    void payTributes(Node* hall) {
        EXPECT_EQ(payAsFriend("guildTribute", {{"level", 2}})["guildCoin"], 50);
        tapOn("tribute", hall);
        Node* tributes = waitFor("GuildTributeLayer");
        tapOn("gMenuItem3", tributes);
        EXPECT_EQ(overBrokenLine("guildTribute", [this] { tapOn("confirm", opened("GuildPopLayer")); }),
                  (Amounts{{kGold, -300}, {kGuildCoin, 100}}));
        close("TakeGoodsLayer");
        tapOn("close", tributes);
    }
    CloudClient::Reply startAsFriend() {
        return asFriend("VerificationWar", {{"warID", kFirstGuildWar}, {"heroes", parseJson("[1, 2, 3]")}});
    }
    // The friend leaves him little of the first boss.
    void bringDownBoss(Node* hall) {
        EXPECT_EQ(asFriend("openGuildBoss", {{"warID", kFirstGuildWar}}).status, 200) << "as a deputy";
        payAsFriend("warSuccess",
                    {{"id", startAsFriend().result["id"]}, {"s", 1}, {"hurtHP", parseJson("[11990, 0]")}});

        tapOn("bossWar", hall);
        tapOn("card0", waitFor("GuildFBListLayer"));
        tapOn("fight", opened("GuildFBInfoLayer"));
        enterBattle({{0, 1}, {1, 2}, {2, 3}});
        history->autoBattle = 1;
        overBrokenLine("warSuccess",
                       [this] { ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 100000)); });
        until([this] { return opened("BattleSuccessOrDefeatLayer"); });
        const Amounts earned = overBrokenLine("getGuildBossInfo", [this] {
            tapOn("confirm", opened("BattleSuccessOrDefeatLayer"));
            ASSERT_TRUE(runUntil([] { return !BattleScreen::current(); }, 100));
        });
        Amounts told;
        const Json::Value result = line->grantedResult();
        for (const Json::Value& ofWar : result["bossGoods"])
            for (const Json::Value& goods : ofWar) told[jsonInt(goods, "goodID")] += jsonInt(goods, "count");
        EXPECT_EQ(earned, told);
        EXPECT_GE(told[kGuildCoin], 80) << "of the second place";
        close("GuildBossWarRewardLayer", true);
        tapOn("close", waitFor("GuildFBListLayer"));
        EXPECT_EQ(payAsFriend("getGuildBossInfo")["bossGoods"][std::to_string(kFirstGuildWar)][0]["count"], 100);
    }
    void shareOut(Node* hall) {
        tapOn("storehouse", hall);
        Node* storehouse = waitFor("GuildMaterialTableView");
        // The longer this has taken, the more missions have paid into it.
        share = jsonInt(ask("guildStorehouse")["storehouse"], std::to_string(kGuildCoin).c_str()) / 2;
        EXPECT_GE(share, 5);
        tapOn(Fmt("goods%d", kGuildCoin), storehouse);
        tapOn("reward", waitFor("GuildDialogGoodsLayer"));
        tapOn("evenly", waitFor("GuildDistributionTableView"));
        tapOn("confirm", opened("GuildPopLayer"));
        tapOn("allocate", opened("GuildDistributionTableView"));
        EXPECT_EQ(overBrokenLine("allocate", [this] { tapOn("confirm", opened("GuildPopLayer")); }), Amounts());
        tapOn("close", storehouse);

        const std::string mail = jsonText(ask("getAllEmail")["allEmail"][0], "objID");
        openScreen(createRef<MailLayer>());
        untilAnswered();
        frames(2);
        tapOn("mail" + mail);
        EXPECT_EQ(overBrokenLine("setEmailStatu", [this] { tapOn("myTakeGoodsMenu"); }),
                  (Amounts{{kGuildCoin, share}}));
        close("TakeGoodsLayer");
        close("MailLayer");
        payAsFriend("setEmailStatu", {{"objID", asFriend("getAllEmail").result["allEmail"][0]["objID"]}});
    }

    std::unique_ptr<BreakingLine> line;
    std::unique_ptr<CloudClient> friendly;
    std::string friendCode;
    int share = 0; // of the storehouse, for each of the two
};

TEST_F(GuildJourney, JoinsTheGuildsOfTheRivals) {
    logIn("刘玄德");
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

// By the client's own words. Whoever has no guild is told so before anything else.
constexpr const char* kForMembers[] = {"getGuildMemberVitalityNum",
                                       "getGuildApplyList",
                                       "agreeApplyOP",
                                       "changeGuildPosition",
                                       "kickMember",
                                       "quitGuild",
                                       "dissolveGuild",
                                       "changeBadge",
                                       "changeNotice",
                                       "changeCondition",
                                       "getMyGuildTributeInfo",
                                       "guildTribute",
                                       "getVitalityChest",
                                       "guildTributeRecord",
                                       "getGuildMission",
                                       "getGuildBossInfo",
                                       "openGuildBoss",
                                       "guildStorehouse",
                                       "getGuildBossAtkRank",
                                       "allocateRecord",
                                       "allocateView",
                                       "averageAllocate",
                                       "allocate"};

TEST_F(GuildJourney, TwoLiveInAGuildOfTheirOwnUntilOneIsExpelled) {
    found("蜀汉义军");
    Node* hall = opened("UnionMainLayer");
    ASSERT_TRUE(hall && says("蜀汉义军", hall));
    ASSERT_NO_FATAL_FAILURE(admitFriend(hall));
    payTributes(hall);
    ask("test_fillGuild");
    bringDownBoss(hall);
    hall = waitFor("UnionMainLayer");
    shareOut(hall);

    tapOn("members", hall);
    Node* members = waitFor("GuildMemberTableView");
    tapOn(friendCode, members);
    tapOn("expel", members);
    tapOn("confirm", waitFor("GuildPopLayer"));
    untilAnswered();
    EXPECT_FALSE(says("关云长", members));
    tapOn("close", members);
    untilAnswered();
    for (const char* function : kForMembers) EXPECT_NE(asFriend(function).status, 200) << function;
    EXPECT_NE(asFriend("buyGuildShopOne", {{"gid", 5013}, {"num", 1}}).status, 200);
    EXPECT_NE(startAsFriend().status, 200);
    EXPECT_EQ(asFriend("getMyGuildInfo").result["guildCoin"], 50 + 100 + share);

    tapOn("manage", hall);
    tapOn("badge", waitFor("GuildOperationLayer"));
    tapOn("badge7", waitFor("SetGuildBadgeLayer"));
    tapOn("confirm", opened("SetGuildBadgeLayer"));
    EXPECT_EQ(overBrokenLine("changeBadge", [this] { tapOn("confirm", waitFor("GuildPopLayer")); }),
              (Amounts{{kGold, -1000}}));
    EXPECT_EQ(history->getGuildBadge(), 7);

    tapOn("manage", hall);
    tapOn("dissolve", waitFor("GuildOperationLayer"));
    tapOn("confirm", waitFor("GuildPopLayer"));
    until([this] { return !opened("UnionMainLayer"); });
    EXPECT_EQ(history->getCurGuildName(), "");
    openGuild();
    waitFor("UnionTableView");
}

// Each time the server refuses him once.
TEST_F(GuildJourney, ShowsWhatOthersHaveChangedAfterARefusal) {
    ask("dissolveGuild");
    openGuild();
    Node* list = waitFor("UnionTableView");
    const auto search = [&](const std::string& code) {
        static_cast<EditBox*>(findIf(list, [](Node* node) {
            return dynamic_cast<EditBox*>(node) != nullptr;
        }))->setText(code);
        tapOn("search", list);
        untilAnswered();
        return find<PictureButton>("apply", list)->isEnabled();
    };
    EXPECT_FALSE(search("100007")) << "which takes nobody";
    const auto foundAsFriend = [&] {
        asFriend("test_earnGold");
        const Json::Value guild = asFriend("createGuild", {{"name", "荆州水军"}, {"badge", 2}}).result["guild"];
        EXPECT_TRUE(search(jsonText(guild, "code")));
        return "guild" + jsonText(guild, "code");
    };
    const std::string dissolved = foundAsFriend();
    EXPECT_TRUE(isShown(dissolved, list));
    asFriend("dissolveGuild");
    tapOn("apply", list);
    untilAnswered();
    EXPECT_FALSE(isShown(dissolved, list));

    foundAsFriend();
    asFriend("changeCondition", {{"type", 1}, {"min", 0}, {"notice", ""}});
    const std::string own = ServerTool::getInstance()->getCurCode();
    tapOn("apply", list);
    tapOn("confirm", waitFor("ApplyGuildLayer"));
    frames(2);
    asFriend("agreeApplyOP", {{"playerID", own}, {"agree", 1}});
    tapOn("apply", list);
    Node* hall = waitFor("UnionMainLayer");

    asFriend("changeGuildPosition", {{"playerID", own}, {"position", 1}});
    tapOn("manage", hall);
    EXPECT_FALSE(opened("GuildOperationLayer"));
    untilAnswered();
    tapOn("manage", hall);
    EXPECT_TRUE(close("GuildOperationLayer"));

    ask("test_fillGuild");
    tapOn("bossWar", hall);
    tapOn("card0", waitFor("GuildFBListLayer"));
    asFriend("openGuildBoss", {{"warID", kFirstGuildWar}});
    tapOn("confirm", opened("GuildPopLayer"));
    untilAnswered();
    const auto* wars = static_cast<GuildFBListLayer*>(waitFor("GuildFBListLayer"));
    EXPECT_TRUE(wars->getWars().at(0).getIsOpen());
    tapOn("card0");
    tapOn("fight", opened("GuildFBInfoLayer"));
    for (const char* general : {"general1", "general2"}) tapOn(general, opened("ActorListLayer"));
    payAsFriend("warSuccess",
                {{"id", startAsFriend().result["id"]}, {"s", 1}, {"hurtHP", parseJson("[99999, 99999]")}});
    tapOn("battleBtn", opened("ActorListLayer"));
    untilAnswered();
    for (const auto& [_, hp] : wars->getWars().at(0).bossHp) EXPECT_EQ(hp, 0) << "all have fallen";
    EXPECT_TRUE(close("ActorListLayer")) << "with the team that he has picked";
    tapOn("card0");
    tapOn("fight", opened("GuildFBInfoLayer"));
    EXPECT_FALSE(opened("ActorListLayer")) << "nobody is left to be fought";
    tapOn("close", opened("GuildFBListLayer"));

    tapOn("storehouse", hall);
    Node* storehouse = waitFor("GuildMaterialTableView");
    const std::string coins = Fmt("goods%d", kGuildCoin);
    tapOn(coins, storehouse);
    tapOn("reward", waitFor("GuildDialogGoodsLayer"));
    tapOn("plus", waitFor("GuildDistributionTableView"));
    Json::Value quotas;
    quotas["关云长"] = 6;
    quotas[history->playerInfo->getName()] = 5;
    EXPECT_EQ(asFriend("allocate", {{"goodID", kGuildCoin}, {"allocateObj", quotas}}).status, 200);
    tapOn("allocate", opened("GuildDistributionTableView"));
    tapOn("confirm", opened("GuildPopLayer"));
    untilAnswered();
    EXPECT_FALSE(opened("GuildDistributionTableView"));
    EXPECT_FALSE(isShown(coins, storehouse)) << "nothing is left of them";
}

TEST_F(GuildJourney, WhoIsExpelledMeanwhileLosesHisHall) {
    ask("dissolveGuild");
    asFriend("test_earnGold");
    const std::string code =
        jsonText(asFriend("createGuild", {{"name", "荆州水军"}, {"badge", 2}}).result["guild"], "code");
    ask("applyJoinGuild", NetForm::ofPlayer().add("code", code));
    openGuild();
    tapOn("members", waitFor("UnionMainLayer"));
    Node* members = waitFor("GuildMemberTableView");
    asFriend("kickMember", {{"playerID", ServerTool::getInstance()->getCurCode()}});
    tapOn("applications", members);
    until([this] { return !opened("UnionMainLayer"); });
    for (const char* room : {"GuildMemberTableView", "GuildApplyTableView"}) EXPECT_FALSE(opened(room)) << room;
    EXPECT_EQ(history->getGuildBadge(), 0);
}

} // namespace
