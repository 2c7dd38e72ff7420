// The arena and the glorious war, by their rules alone.
#include "model/JsonFields.h"
#include "server/Clock.h"
#include "server/Duels.h"
#include "server/LineUps.h"
#include "server/Referee.h"
#include "server/SamplePlayers.h"
#include "tests/server/LocalServer.h"

namespace {

// The caller's strongest against the one on his last card, as often as told.
const ServesFunction tryLastCard("tryLastCardForTest", [](ServerCall& call) {
    const Json::Value codes = call.player["duels"]["arena"]["offer"]["codes"];
    const Json::Value& opponent = *call.world.findPlayer(codes[2].asString());
    const auto sideOf = [](const Json::Value& player) { return describeSide(player, defenceOf(player, "arena"), ""); };
    Json::Value result;
    result["won"] = 0;
    for (int fight = 0; fight < jsonInt(call.fields, "fights"); ++fight)
        if (const auto fought = letFight(call, sideOf(call.player), sideOf(opponent), 4000, 3))
            result["won"] = result["won"].asInt() + fought->won;
    return result;
});

const ServesFunction setScore("setScoreForTest", [](ServerCall& call) {
    call.player["ladders"][jsonText(call.fields, "ladder")]["score"] = jsonInt(call.fields, "score");
    call.player["gloriousIsOpen"] = true;
    call.player["gold"] = 9999;
    Json::Value result;
    result["ok"] = true;
    return result;
});

class Arena : public LocalServer {
protected:
    struct Player : CloudClient {
        using CloudClient::CloudClient;
        Reply ask(const std::string& function, Fields fields = {}) {
            fields.insert(fields.begin(), {"gameToken", gameToken});
            return call(function, fields);
        }
        Json::Value info(const char* function = "arenaGetInfo") { return ask(function).result; }
        Reply begin(const Json::Value& info, int card, const char* function = "arenaVerificationWar") {
            return ask(function, {{"id", jsonText(info, "id")},
                                  {"step", card},
                                  {"fightHeroes", parseJson(R"({"1":1,"2":2,"3":3})")},
                                  {"fightUseType", 1}});
        }
        Reply report(const Json::Value& begun, int outcome, const char* function = "arenaWarSuccess") {
            return ask(function, {{"id", jsonText(begun, "id")}, {"s", outcome}});
        }
        int mailsTitled(const std::string& title) {
            const Json::Value mails = ask("getAllEmail").result["allEmail"];
            int count = 0;
            for (const Json::Value& mail : mails) count += jsonText(mail, "title") == title;
            return count;
        }
    };
    Player newcomer(const char* name, const char* nickname) {
        Player player(server->getPort(), options);
        player.enter(name, nickname);
        return player;
    }
    // From midnight in China on.
    void goToHour(int hour) {
        const long now = options.clock->now();
        options.clock->advance(startOfDay(now) + kDay + hour * kHour - now);
    }
    static int cardOf(const Json::Value& info, const std::string& nickname) {
        for (int card = 1; card <= 3; ++card)
            if (jsonText(info[Fmt("step%d", card)], "nickname") == nickname) return card;
        return 0;
    }
};

bool isRefused(const CloudClient::Reply& reply) { return reply.status != 200; }

TEST_F(Arena, AChallengeMovesBothScoresStandsInBothRecordsAndIsPaidTheNextDay) {
    goToHour(9);
    Player one = newcomer("player01", "刘玄德"), other = newcomer("player02", "曹孟德");
    const Json::Value info = one.info();
    const int card = cardOf(info, "曹孟德");
    ASSERT_GT(card, 0) << "as strong as he is";
    EXPECT_TRUE(isRefused(one.begin(parseJson(R"({"id": "guess"})"), card)));
    EXPECT_EQ(one.info()["id"], info["id"]) << "the same three until he has fought";

    const Json::Value begun = one.begin(info, card).result;
    EXPECT_EQ(jsonText(begun["stepF"], "nickname"), "曹孟德");
    const Json::Value won = one.report(begun, 1).result;
    const int gain = jsonInt(info, Fmt("stepScore%d", card).c_str());
    EXPECT_EQ(jsonInt(won, "winScore"), gain);
    EXPECT_EQ(jsonInt(won, "score"), 1000 + gain);
    EXPECT_TRUE(isRefused(one.report(begun, 1)));
    const int loss = card == 1 ? 5 : card == 2 ? 3 : 0;
    EXPECT_EQ(jsonInt(other.info(), "myScore"), 1000 - loss);
    EXPECT_EQ(cardOf(one.info(), "曹孟德"), 0) << "not at once again";

    for (Player* player : {&one, &other}) {
        const Json::Value fights = player->ask("arenaGetFightRecord").result;
        ASSERT_EQ(fights["list"].size(), 1u);
        const Json::Value& fight = fights["list"][0];
        EXPECT_EQ(jsonBool(fight, "fighterIsMe"), player == &one);
        EXPECT_EQ(jsonText(fight["fighterF"], "nickname"), "刘玄德");
        EXPECT_EQ(jsonInt(fight, "winScore"), gain);
        EXPECT_EQ(jsonInt(fight, "failScore"), -loss);
        EXPECT_EQ(player->mailsTitled("竞技场奖励"), 0);
    }

    goToHour(1);
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_GE(one.mailsTitled("竞技场奖励"), 1);
        EXPECT_LE(one.mailsTitled("竞技场奖励"), 2) << "on Monday also for his rank";
        EXPECT_EQ(other.mailsTitled("竞技场奖励"), 0) << "he has not fought";
    }
}

TEST_F(Arena, ItsTriesEndWithTheDayOrForGold) {
    goToHour(9);
    Player player = newcomer("player01", "刘玄德");
    for (int fought = 0; fought < 5; ++fought) EXPECT_FALSE(isRefused(player.begin(player.info(), 3)));
    EXPECT_TRUE(isRefused(player.begin(player.info(), 3)));
    EXPECT_EQ(jsonInt(player.info(), "dayLeftCount"), 0);
    EXPECT_TRUE(isRefused(player.ask("arenaBuyCount"))) << "a newcomer has no thousand";
    goToHour(9);
    EXPECT_EQ(jsonInt(player.info(), "dayLeftCount"), 5);
}

TEST_F(Arena, ADuelThatIsLeftIsLost) {
    goToHour(9);
    Player player = newcomer("player01", "刘玄德");
    const Json::Value begun = player.begin(player.info(), 3).result;
    EXPECT_EQ(jsonInt(player.info(), "myScore"), 990);
    EXPECT_TRUE(isRefused(player.report(begun, 1)));

    EXPECT_FALSE(isRefused(player.begin(player.info(), 3)));
    EXPECT_FALSE(isRefused(player.ask("VerificationWar", {{"warID", 101}, {"heroes", parseJson("[1,2,3]")}})));
    const Json::Value after = player.info();
    EXPECT_EQ(jsonInt(after, "myScore"), 980);
    EXPECT_EQ(jsonInt(after, "failCount"), 2);
    EXPECT_EQ(player.ask("arenaGetFightRecord").result["list"].size(), 2u);
}

TEST_F(Arena, ANewPlayerBeatsTheLastCardOnHisFirstEvening) {
    constexpr int kFights = 6;
    Player player = newcomer("player01", "刘玄德");
    player.info();
    EXPECT_GE(jsonInt(player.ask("tryLastCardForTest", {{"fights", kFights}}).result, "won"), kFights / 2);
}

TEST_F(Arena, RivalsAttackTheDefenceAFewTimesADayAndNoMoreAfterALongAbsence) {
    Player player = newcomer("player01", "刘玄德");
    player.info();
    const auto attacks = [&] {
        player.info();
        return player.ask("arenaGetFightRecord").result["list"].size();
    };
    EXPECT_EQ(attacks(), 0u);
    options.clock->advance(kDay);
    EXPECT_EQ(attacks(), 3u);
    EXPECT_EQ(attacks(), 3u);
    options.clock->advance(20 * kDay);
    EXPECT_EQ(attacks(), 6u);
}

TEST_F(Arena, TheGloriousWarOpensWithTheThirdDivisionTakesTurnsAndLimitsTheGrades) {
    Player player = newcomer("player01", "刘玄德");
    goToHour(18);
    const Json::Value closed = player.info("gloriousGetInfo");
    EXPECT_TRUE(isRefused(player.begin(closed, 3, "gloriousEnterWar")));
    EXPECT_FALSE(isRefused(player.begin(player.info(), 3))) << "without it the arena is always open";

    player.ask("setScoreForTest", {{"ladder", "arenaWarSuccess"}, {"score", 1200}});
    for (const auto& [hour, isGlorious] : {std::pair{18, true}, {20, false}}) {
        goToHour(hour);
        EXPECT_EQ(jsonInt(player.ask("getFightCurRound").result, "curRound"), isGlorious);
        EXPECT_EQ(isRefused(player.begin(player.info(), 3)), isGlorious);
        EXPECT_NE(isRefused(player.begin(player.info("gloriousGetInfo"), 3, "gloriousEnterWar")), isGlorious);
        EXPECT_EQ(isRefused(player.ask("arenaBuyCount")), isGlorious) << "he could fight none of what he buys";
        EXPECT_NE(isRefused(player.ask("gloriousBuyCount")), isGlorious);
    }
    // 关羽, 张飞 and 赵云 have the highest grade, and 刘备 and 黄忠 the next.
    EXPECT_EQ(withinGrades({2, 1, 3, 4, 6}), (std::vector<int>{2, 1, 3, 6}));
    EXPECT_EQ(withinGrades({16}), std::vector<int>()) << "a grade that is not named";
}

} // namespace
