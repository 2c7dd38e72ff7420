// Two people who challenge each other in every mode that is fought against line-ups, and what they are paid.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "tests/server/LocalServer.h"

namespace {

const ServesFunction rise("riseForTest", [](ServerCall& call) {
    for (Json::Value& general : call.player["heroes"]) {
        general["lv"] = jsonInt(call.fields, "level");
        promoteToHisLevel(general);
    }
    call.player["gloriousIsOpen"] = call.player["isHighOpen"] = true;
    return Json::Value(Json::objectValue);
});

struct Person : CloudClient {
    Person(const CloudClient& client, const char* nickname) : CloudClient(client), nickname(nickname) {}
    Json::Value ask(const std::string& function, Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", gameToken});
        const Reply reply = call(function, fields);
        EXPECT_EQ(reply.status, 200) << function << reply.text;
        return reply.result;
    }
    void riseTo(int level) { ask("riseForTest", {{"level", level}}); }
    int mailsSaying(const std::string& words) {
        const Json::Value mails = ask("getAllEmail")["allEmail"];
        return static_cast<int>(std::ranges::count_if(mails, [&](const Json::Value& mail) {
            return jsonText(mail, "content").find(words) != std::string::npos;
        }));
    }

    std::string nickname;
};

const Json::Value kTeam = parseJson(R"({"1": 1, "2": 2, "3": 3})");

struct Mode {
    const char* records;
    std::function<int(Person&)> standing; // the higher the better
    std::function<void(Person&, const Person& opponent)> beat;
};

Mode ladder(const char* info, const char* start, const char* report, const char* records) {
    return {records, [=](Person& who) { return jsonInt(who.ask(info), "myScore"); },
            [=](Person& who, const Person& opponent) {
                const Json::Value offer = who.ask(info);
                int card = 1;
                while (card < 3 && jsonText(offer[Fmt("step%d", card)], "nickname") != opponent.nickname) ++card;
                const Json::Value battle =
                    who.ask(start, {{"id", offer["id"]}, {"step", card}, {"fightHeroes", kTeam}, {"fightUseType", 1}});
                ASSERT_EQ(jsonText(battle["stepF"], "nickname"), opponent.nickname);
                who.ask(report, {{"id", battle["id"]}, {"s", 1}});
            }};
}

const Mode kArena = ladder("arenaGetInfo", "arenaVerificationWar", "arenaWarSuccess", "arenaGetFightRecord");
const Mode kGlorious = ladder("gloriousGetInfo", "gloriousEnterWar", "gloriousWarSuccess", "gloriousGetFightRecord");
const Mode kCrossServer{"highGetFightRecord",
                        [](Person& who) {
                            const Json::Value season = who.ask("highGetInfo");
                            return jsonInt(season, "winCount") - jsonInt(season, "failCount");
                        },
                        [](Person& who, const Person& opponent) {
                            const Json::Value battle = who.ask("highEnterWar", {{"id", who.ask("highGetInfo")["id"]},
                                                                                {"nickname", opponent.nickname},
                                                                                {"fightHeroes", kTeam},
                                                                                {"fightUseType", 1}});
                            who.ask("highWarSuccess", {{"id", battle["id"]}, {"s", 1}, {"round", 7}, {"time", 200}});
                        }};

class TwoPlayers : public LocalServer {
protected:
    void goTo(long sinceMonday) { options.clock->advance(leftOf(kWeek, options.clock->now()) + sinceMonday); }
    void later(long seconds) { options.clock->advance(seconds); }

    void beatEachOther(const Mode& mode) {
        for (const auto& [attacker, defender] : {std::pair{&me, &other}, {&other, &me}}) {
            const int before = mode.standing(*attacker), others = mode.standing(*defender);
            mode.beat(*attacker, *defender);
            EXPECT_GT(mode.standing(*attacker), before) << mode.records;
            EXPECT_LT(mode.standing(*defender), others) << mode.records;
            for (Person* reader : {attacker, defender}) {
                const Json::Value fight = reader->ask(mode.records)["list"][0];
                EXPECT_EQ(jsonText(fight["fighterF"], "nickname"), attacker->nickname) << mode.records;
                EXPECT_EQ(jsonBool(fight, "fighterIsMe"), reader == attacker) << mode.records;
                EXPECT_GT(jsonInt(fight, "statu"), 0) << mode.records;
            }
        }
    }
    // The athletics have no report: the server decides them.
    static void takeRank(Person& attacker, Person& defender) {
        const auto rankOf = [](Person& who) { return jsonInt(who.ask("getMyBloodInfo", {{"flag", 0}}), "myRank"); };
        const int rank = rankOf(attacker);
        const Json::Value fight =
            attacker.ask("startBloodF", {{"pos", 3},
                                         {"nickname", defender.nickname},
                                         {"fightHeroObj", parseJson(R"({"1":[1],"2":[2],"3":[3]})")},
                                         {"fightFormation", parseJson("[1,2,3]")}});
        ASSERT_EQ(fight["status"], 1) << fight;
        EXPECT_EQ(rankOf(attacker), rank - 1);
        EXPECT_EQ(rankOf(defender), rank);
        EXPECT_EQ(attacker.ask("myBloodRecord", {{"type", 1}})["list"][0]["id"], fight["id"]);
        EXPECT_EQ(defender.ask("myBloodRecord", {{"type", 2}})["list"][0]["id"], fight["id"]);
    }
    // The first call after a deadline pays. The game sends it again when its reply is lost.
    void expectPaidOnce(std::initializer_list<const char*> mails) {
        for (int sent = 0; sent < 2; ++sent)
            me.post("arenaGetInfo", me.bodyOf({{"gameToken", me.gameToken}}),
                    me.headers() + "Idempotency-Key: " + std::to_string(options.clock->now() / kHour) + "\r\n");
        for (Person* who : {&me, &other})
            for (const char* words : mails) EXPECT_EQ(who->mailsSaying(words), 1) << who->nickname << words;
    }

    Person me{client(), "刘玄德"}, other{client(), "曹孟德"};
};

TEST_F(TwoPlayers, BeatEachOtherInEveryModeAndArePaidOnceForEach) {
    goTo(12 * kHour + kHour / 2);
    other.enter("caocao01", other.nickname);
    other.ask("getMyBloodInfo", {{"flag", 0}}); // joins the athletics' ladder first
    me.enter("liubei01", me.nickname);
    for (const auto& [attacker, defender, level] : {std::tuple{&me, &other, 30}, {&other, &me, 60}}) {
        attacker->riseTo(level);
        takeRank(*attacker, *defender);
    }
    me.riseTo(60);
    other.riseTo(61); // next to each other on the arena's cards
    for (Person* who : {&me, &other}) who->ask("highSaveFormation", {{"type", 1}, {"posObj", kTeam}});
    later(9 * kHour);
    expectPaidOnce({"比武场名列"});

    later(15 * kHour);
    beatEachOther(kCrossServer);
    later(6 * kHour);
    beatEachOther(kGlorious);
    later(2 * kHour);
    beatEachOther(kArena);
    later(4 * kHour);
    expectPaidOnce({"竞技场的段位", "荣耀竞技的段位"});
    goTo(kHour);
    expectPaidOnce({"竞技场名列", "荣耀竞技名列", "跨服对弈已经结束"});
}

} // namespace
