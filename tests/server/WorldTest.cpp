// What handlers stand on: the clock, other players, shared records, mail, and their own faults.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/FormOrder.h"
#include "server/Mail.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "tests/server/LocalServer.h"

namespace {

namespace fs = std::filesystem;

std::function<Json::Value(ServerCall&)> handler;
const ServesFunction testHandler("test_handler", [](ServerCall& call) { return handler(call); });

class ServerWorld : public LocalServer {
protected:
    void SetUp() override { code = jsonText(enter("liubei01", "刘玄德"), "code"); }

    Json::Value enter(const std::string& name, const std::string& nickname, int area = 1) {
        CloudClient game = client();
        const Json::Value record = game.enter(name, nickname, area);
        token = game.gameToken;
        return record;
    }
    // As who entered last.
    CloudClient::Reply call(const char* function, CloudClient::Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", token});
        return client().call(function, fields);
    }
    CloudClient::Reply run(const std::function<void(ServerCall&)>& body) {
        handler = [&](ServerCall& call) { return body(call), Json::Value(); };
        return call("test_handler");
    }
    // One call that counts in the caller's record, in a shared one and in a rival's.
    CloudClient::Reply countThrice(const std::function<void(ServerCall&)>& then = [](ServerCall&) {}) {
        return run([&](ServerCall& call) {
            for (Json::Value* record :
                 {&call.player, &call.world.shared("tally"), call.world.changePlayer(rivalCode(3))})
                (*record)["count"] = jsonInt(*record, "count") + 1;
            then(call);
        });
    }
    std::vector<int> counts() {
        std::vector<int> found;
        run([&](ServerCall& call) {
            found = {jsonInt(call.player, "count"), jsonInt(call.world.shared("tally"), "count"),
                     jsonInt(*call.world.findPlayer(rivalCode(3)), "count")};
        });
        return found;
    }
    static std::vector<int> thrice(int count) { return {count, count, count}; }

    std::string token, code;
};

TEST_F(ServerWorld, CountsBeginAgainAtMidnightInChinaAndOnMonday) {
    constexpr long kSaturdayNoon = 1704513600; // 6 January 2024
    options.clock->advance(kSaturdayNoon - options.clock->now());
    const struct {
        long later;
        int weekday, today, thisWeek;
    } steps[] = {{0, 6, 1, 1}, {12 * kHour - 60, 6, 2, 2}, {120, 7, 1, 3}, {kDay, 1, 1, 1}, {kWeek, 1, 1, 1}};
    for (const auto& step : steps) {
        options.clock->advance(step.later);
        restart();
        run([&](ServerCall& call) {
            Json::Value &today = call.player["today"]["calls"], &thisWeek = call.player["weekLotteryCount"];
            EXPECT_EQ(weekdayOf(call.now), step.weekday);
            EXPECT_EQ(today = today.asInt() + 1, step.today) << step.later;
            EXPECT_EQ(thisWeek = thisWeek.asInt() + 1, step.thisWeek) << step.later;
        });
    }
    options.clock->advance(kWeek);
    EXPECT_EQ(enter("liubei01", "刘玄德")["weekLotteryCount"], 0) << "also for a login";
}

std::function<void(World&, const Round&)> settleDay;
const SettlesRounds testDays("test_days", kDay, [](World& world, const Round& over, long) {
    if (settleDay) settleDay(world, over);
});

TEST_F(ServerWorld, SettlesEachRoundOnceBeforeAnythingElseAndWhateverBecomesOfTheCall) {
    bool isBroken = false;
    settleDay = [&](World& world, const Round& over) {
        (*world.changePlayer(code))["paid"].append(Json::Int64(over.number));
        if (isBroken) throw std::runtime_error("no reward");
    };
    const auto paid = [&] {
        size_t days = 0;
        EXPECT_EQ(run([&](ServerCall& call) { days = call.player["paid"].size(); }).status, 200);
        return days;
    };
    EXPECT_EQ(paid(), 0u);
    options.clock->advance(kDay);
    enter("guanyu01", "关云长");
    run([](ServerCall& call) { call.refuse("no"); });
    restart();
    enter("liubei01", "刘玄德");
    EXPECT_EQ(paid(), 1u) << "another's call has settled it";

    options.clock->advance(2 * kDay);
    isBroken = true;
    EXPECT_EQ(paid(), 1u);
    EXPECT_EQ(lastLine(), "test_days can't be settled: no reward");
    isBroken = false;
    EXPECT_EQ(paid(), 3u) << "also for a day without a call";
    run([](ServerCall& call) {
        const Json::Value& days = call.player["paid"];
        EXPECT_EQ(days[2].asInt64(), dayOf(call.now) - 1);
        EXPECT_EQ(days[1].asInt64(), dayOf(call.now) - 2);
        call.world.shared("openRounds")["test_days"] = Json::Int64(dayOf(call.now));
    });
    options.clock->advance(kDay);
    EXPECT_EQ(paid(), 4u) << "also after what a former version has noted";
    settleDay = nullptr;
}

// Each moves the clock, and tells how much of what goes on has to be made up for, and how long a wait of 8 still takes.
TEST(ServerTimes, GoOnWhereTheClockStands) {
    constexpr long kWait = 8;
    const struct {
        long now, missed, left;
    } moves[] = {{100, 0, 8},
                 {102, 2, 6},
                 {500, 398, 0},
                 // set back behind the beginning of the wait
                 {60, 0, 8},
                 {63, 3, 5},
                 {50, 0, 8},
                 {65, 2, 0},
                 {102, 37, 6},
                 {510, 10, 0}};
    Json::Value record;
    record["seen"] = 100;
    record["end"] = Json::Int64(100 + kWait);
    for (const auto& [now, missed, left] : moves) {
        EXPECT_EQ(now - takeUp(record, "seen", now), missed) << now;
        EXPECT_EQ(std::max(endOfWait(record, "end", kWait, now) - now, 0L), left) << now;
    }
}

// How many days are paid when the clock is moved by so many.
TEST_F(ServerWorld, SettlesNoRoundTwiceForAClockThatIsSetBackAndNoneLessForOneThatWasAhead) {
    int settled = 0;
    settleDay = [&](World&, const Round&) { ++settled; };
    std::vector<std::pair<int, int>> aYearAhead{{365, 30}, {-365, 0}};
    aYearAhead.insert(aYearAhead.end(), 20, {1, 1});
    const struct {
        const char* what;
        std::vector<std::pair<int, int>> moves;
    } clocks[] = {
        {"one day back and on, or ahead and back", {{1, 1}, {-1, 0}, {1, 0}, {-1, 0}, {1, 0}, {1, 1}}},
        {"forty days back and on", {{-40, 0}, {40, 0}, {1, 1}, {-40, 0}, {43, 3}}},
        {"back, and on day by day", {{3, 3}, {-3, 0}, {1, 1}, {2, 0}, {-3, 0}, {1, 0}, {2, 0}}},
        {"a year ahead and back", aYearAhead},
        {"a year ahead and back, and only some days played", {{365, 30}, {-365, 0}, {1, 1}, {3, 3}, {3, 3}}},
    };
    for (const auto& clock : clocks) {
        options.store = folder / clock.what;
        restart();
        enter("liubei01", "刘玄德");
        for (const auto& [days, paid] : clock.moves) {
            settled = 0;
            options.clock->advance(days * kDay);
            call("GameTimer");
            EXPECT_EQ(settled, paid) << clock.what << ": " << days;
        }
    }
    settleDay = nullptr;
}

TEST_F(ServerWorld, HoldsThePeopleOfOneServerAndRivalsOfAllStrengths) {
    enter("caocao01", "曹孟德", 2);
    enter("guanyu01", "关云长");
    std::map<std::string, int> powers;
    run([&](ServerCall& call) {
        for (const Json::Value* player : call.world.players())
            powers[jsonText(*player, "nickname")] = totalPower(*player);
        EXPECT_EQ(jsonText(*call.world.findPlayer(code), "nickname"), "刘玄德");
        EXPECT_EQ(call.world.changePlayer("nobody"), nullptr);
    });
    EXPECT_EQ(powers.size(), kRivals + 2u);
    EXPECT_FALSE(powers.contains("曹孟德"));
    const int veteran = totalPower(veteranRecord(1, 0));
    EXPECT_LT(powers[rivalNickname(0)], veteran / 10);
    EXPECT_GT(powers[rivalNickname(kRivals - 1)], veteran);

    const Json::Value card =
        client().call("getPlayerFaceInfo", {{"serverID", "1"}, {"nickname", rivalNickname(20)}}).result;
    EXPECT_EQ(card["ce"], powers[rivalNickname(20)]);
    EXPECT_EQ(card["heroes"].size(), 5u);
    EXPECT_EQ(card["goods"].size(), 15u);
    EXPECT_TRUE(enter("impostor", rivalNickname(7)).isNull());
}

TEST_F(ServerWorld, KeepsAllOfACallOrNothing) {
    EXPECT_EQ(countThrice().status, 200);
    EXPECT_EQ(countThrice([](ServerCall& call) { call.refuse("no"); }).body["error"], "no");
    EXPECT_EQ(countThrice([](ServerCall& call) { call.player["nickname"].append(1); }).body["code"], 666);
    EXPECT_TRUE(lastLine().starts_with("test_handler failed: ")) << lastLine();
    EXPECT_EQ(countThrice([](ServerCall& call) { call.world.shared("../elsewhere"); }).body["code"], 666);
    fs::create_directory(inStore("journal")); // in the way of the write
    EXPECT_EQ(countThrice().body["code"], 500);
    fs::remove(inStore("journal"));
    EXPECT_EQ(counts(), thrice(1));
    restart();
    EXPECT_EQ(counts(), thrice(1));
}

// A folder in the place of one file stops the write where a kill might.
TEST_F(ServerWorld, CompletesAWriteThatWasCutOff) {
    EXPECT_EQ(counts(), thrice(0));
    fs::create_directory(inStore("1-tally.shared"));
    EXPECT_EQ(countThrice().status, 200);
    server.reset();
    fs::remove(inStore("1-tally.shared"));
    const std::string halfWritten = inStore("1-tally.shared.999999999-0.part");
    std::ofstream(halfWritten) << "{\"cou";
    restart();
    EXPECT_EQ(counts(), thrice(1));
    EXPECT_FALSE(fs::exists(halfWritten));
    EXPECT_EQ(call("saveGuideData", {{"guideId", 1}}).status, 200);
    restart();
    run([](ServerCall& call) { EXPECT_EQ(call.player["guide_complete"].size(), 1u) << "the journal is done with"; });
}

TEST_F(ServerWorld, ADamagedRecordRefusesItsOwnersLoginOnly) {
    run([](ServerCall& call) { call.player["heroes"] = parseJson("[5]"); });
    EXPECT_TRUE(enter("liubei01", "刘玄德").isNull());
    EXPECT_TRUE(lastLine().starts_with("playerInit failed: ")) << lastLine();
    EXPECT_EQ(enter("guanyu01", "关云长")["heroes"].size(), 3u);
}

TEST_F(ServerWorld, KeepsADamagedSharedRecordAsideAndBeginsItAnew) {
    countThrice();
    for (const char* copy : {".damaged", ".damaged2"}) {
        server.reset();
        const std::string record = inStore("1-tally.shared");
        std::ofstream(record) << copy;
        restart();
        EXPECT_EQ(countThrice().status, 200);
        run([](ServerCall& call) { EXPECT_EQ(jsonInt(call.world.shared("tally"), "count"), 1); });
        std::string kept;
        std::ifstream(record + copy) >> kept;
        EXPECT_EQ(kept, copy) << "the first one stays";
    }
}

TEST_F(ServerWorld, NeverWritesOverARecordThatCantBeRead) {
    countThrice();
    server.reset();
    {
        const Unreadable tally(inStore("1-tally.shared")), rival(inStore("1-" + rivalCode(3) + ".rival"));
        restart();
        EXPECT_EQ(countThrice().body["code"], 666);
        run([](ServerCall& call) {
            EXPECT_EQ(call.world.findShared("tally"), nullptr);
            EXPECT_THROW(call.world.shared("tally")["count"] = 7, std::runtime_error);
            (*call.world.changePlayer(rivalCode(3)))["count"] = 7;
        });
        EXPECT_EQ(call("getAllRankingList").status, 200) << "nobody can do without the rivals";
    }
    EXPECT_EQ(counts(), thrice(1)) << "as soon as they can be read again";
    server.reset();
    {
        const Unreadable account(accountFile("liubei01"));
        restart();
        enter("guanyu01", "关云长");
        run([&](ServerCall& call) {
            EXPECT_EQ(call.world.findPlayer(code), nullptr);
            EXPECT_FALSE(call.world.hasDeletedAccount(code));
        });
    }
    enter("liubei01", "刘玄德");
    EXPECT_EQ(counts(), thrice(1)) << "he can log in again without a new start";
    run([](ServerCall& call) { EXPECT_TRUE(call.world.hasDeletedAccount("nobody")); });
}

TEST_F(ServerWorld, AsksAgainForATableThatCantBeRead) {
    const TestFolder tables;
    tables.write("wares.json", R"([{"id": 1, "price": 300}])");
    ServerTables::use(tables.path);
    {
        const Unreadable wares(tables / "wares.json");
        EXPECT_THROW(serverTable("wares"), std::runtime_error);
    }
    EXPECT_EQ(jsonInt(serverRow("wares", "id", 1), "price"), 300);
    EXPECT_TRUE(serverTable("none").empty());
    ServerTables::use(options.tables);
}

TEST_F(ServerWorld, RefusesAndNamesWhatNobodyServes) {
    EXPECT_EQ(call("isPopupGift").status, 200);
    const Json::Value refusal = call("aFunctionOfTomorrow").body;
    EXPECT_EQ(refusal["code"], 666);
    EXPECT_FALSE(jsonText(refusal, "error").empty());
    EXPECT_EQ(server->getUnserved(), std::set<std::string>{"aFunctionOfTomorrow"});
}

const FormOrder twoForms("test_twoForms", "gameToken&hurtHP&hurtList");
const ServesFunction takesTwoForms("test_twoForms", [](ServerCall&) { return Json::Value(); });

TEST_F(ServerWorld, OneOrderServesTwoForms) {
    const auto status = [&](const CloudClient::Fields& covered, const CloudClient::Fields& bodyOnly) {
        return client().call("test_twoForms", covered, bodyOnly).status;
    };
    EXPECT_EQ(status({{"gameToken", token}, {"hurtHP", 5}, {"hurtList", 7}}, {}), 200);
    EXPECT_EQ(status({{"gameToken", token}, {"hurtList", 7}}, {{"box", 1}}), 200);
    EXPECT_EQ(status({{"gameToken", token}, {"hurtList", 7}}, {{"hurtHP", 5}}), 400) << "slipped in";
}

TEST_F(ServerWorld, CarriesMailWhoseGoodsAreTakenOnce) {
    constexpr int kChest = 838, kSword = 103;
    const auto dropWelcome = [](ServerCall& call) { call.player["mails"].clear(); };
    run(dropWelcome);
    enter("guanyu01", "关云长");
    run(dropWelcome);
    run([&](ServerCall& call) {
        sendMail(*call.world.changePlayer(code), {"old", ""}, call.now - 29 * kDay);
        sendMail(*call.world.changePlayer(code), {"gift", "for you", {{kSilver, 70}, {kChest, 2}}}, call.now);
    });
    EXPECT_EQ(call("GameTimer").result["hasEmail"], false);
    restart();
    const int silver = jsonInt(enter("liubei01", "刘玄德"), "silver");
    EXPECT_EQ(call("getAllEmail").result["allEmail"].size(), 2u);
    options.clock->advance(2 * kDay);
    EXPECT_EQ(call("GameTimer").result["hasEmail"], true);
    const Json::Value mails = call("getAllEmail").result["allEmail"];
    ASSERT_EQ(mails.size(), 1u);
    EXPECT_EQ(mails[0]["title"], "gift");
    EXPECT_NEAR(mails[0]["unix"].asDouble(), 28 * kDay * 1000.0, 60000);

    const auto take = [&](const char* choices) {
        return call("setEmailStatu", {{"objID", mails[0]["objID"]}, {"idArr", parseJson(choices)}});
    };
    EXPECT_EQ(take("[103,104]").status, 400) << "a star too many";
    EXPECT_EQ(take("[]").status, 400) << "such chests can't be opened later";
    EXPECT_EQ(take("[103]").status, 400) << "two chests";
    EXPECT_EQ(take("[103,103]").result["silver"], silver + 70);
    EXPECT_EQ(take("[103,103]").status, 400);
    EXPECT_EQ(call("GameTimer").result["hasEmail"], false);
    run([&](ServerCall& call) {
        int swords = 0;
        for (const Json::Value& item : call.player["goods"]) swords += jsonInt(item, "goodID") == kSword;
        EXPECT_EQ(swords, 2);
        EXPECT_EQ(countOf(call.player, kChest), 0);
    });
}

} // namespace
