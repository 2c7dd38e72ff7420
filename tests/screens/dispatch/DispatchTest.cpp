/*
 * Sends generals out on daily tasks and checks that each task is paid once, however the days pass
 * and whichever way it is collected. Some tests tap through the screens and others call the server
 * directly, with two extra server functions that exist only for them. The clock is shared by all
 * of it: tests move it over midnight, where today's tasks become old ones, and log in again when
 * the client has to follow. The last test needs no server calls and checks the terms of a task
 * alone.
 */
#include "server/Dispatch.h"
#include "data/DispatchRules.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"
#include "screens/dispatch/DispatchLayer.h"
#include "screens/dispatch/DispatchTask.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

using Amounts = ShopTest::Amounts;

constexpr int kPatrol = 1, kCalm = 3; // for one general each, the second not for everybody

// Being constructed makes the function callable by this name. It writes the level straight into
// the stored player, taken from the table, so a changed opening level needs no change here. The
// empty object keeps the answer from being null, which would look like a refusal.
const ServesFunction reachLevel("reachLevelForDispatchTest", [](ServerCall& call) {
    call.player["LV"] = jsonInt(serverRow("dic_openlevel", "id", CityFunction::dispatch), "openlevel");
    return Json::Value(Json::objectValue);
});

// How many generals are on each of the veteran's tasks that aren't collected, if he is made so many days from now.
const ServesFunction lookAhead("veteransTasksForTest", [](ServerCall& call) {
    // Earlier tasks are removed first, so that each call makes the samples afresh for its own day.
    call.player.removeMember("dispatch");
    sendOnSampleTasks(call.player, call.now + jsonInt(call.fields, "days") * kDay);
    Json::Value result;
    for (const char* list : {"old", "today"})
        for (const Json::Value& task : call.player["dispatch"][list])
            if (task.isMember("end") && !jsonBool(task, "isCollected")) result["sent"].append(task["heroes"].size());
    return result;
});

class Dispatching : public ServerTest {
protected:
    // The login sets the client's clock too.
    void passTime(long span) {
        // The clock moves before the login, which then carries the new time to the client. A span
        // of 0 is just a new login.
        options.clock->advance(span);
        application->removeAllFunctionLayer();
        logIn();
    }
    void openTasks() {
        application->removeAllFunctionLayer();
        GetNetDateTool::getInstance()->sendDispatchRequest();
        ASSERT_TRUE(until([&] { return opened("DispatchLayer"); }));
        frames(2);
    }
    void choose(int taskId, int heroId) {
        tapOn(Fmt("task%d", taskId));
        tapOn("place0");
        tapOn(Fmt("general%d", heroId), opened("DispatchActorLayer"));
    }
    void send(int taskId, int heroId) {
        choose(taskId, heroId);
        tapOn("dispatch", opened("DispatchActorLayer"));
        ASSERT_TRUE(untilAnswered());
        EXPECT_FALSE(opened("DispatchActorLayer"));
        EXPECT_TRUE(says(LL("dispatchrenwu"), find(Fmt("task%d", taskId))));
    }
    // Past the screens; null when it is refused.
    Json::Value ask(const char* function, CloudClient::Fields fields = {}) {
        // The fields are taken by value, so the token is added to a copy and callers can use
        // theirs again.
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return client().call(function, fields).result;
    }
    Json::Value askToSend(int taskId, const char* heroIds) {
        return ask("explore_dispatch", {{"taskId", taskId}, {"heroArr", parseJson(heroIds)}});
    }
    // The sum passed in is the start, so rewards can be chained: rewardOf(kCalm,
    // rewardOf(kPatrol)) is the pay of both.
    static Amounts rewardOf(int taskId, Amounts sum = {}) {
        for (const auto& [_, goods] : vxData->m_mDispatchDate[taskId]->reward) sum[goods[0]] += goods[1];
        return sum;
    }
};

TEST_F(Dispatching, ATaskIsSentOutBeforeMidnightAndAgainAfterItAndPaidOnce) {
    // One hour before midnight. The two hours passed below thus end at one in the morning of the
    // next day.
    options.clock->advance(leftOf(kDay, options.clock->now()) - kHour);
    logIn();
    EXPECT_TRUE(askToSend(kPatrol, "[1]").isNull()) << "the lord's level";
    ask("reachLevelForDispatchTest");
    openTasks();
    EXPECT_EQ(DispatchTask::getInstance()->taskMap.size(), 6u);
    send(kPatrol, 1);
    EXPECT_FALSE(isShown("oneKey") || isShown("collect"));

    passTime(2 * kHour);
    openTasks();
    // Yesterday's patrol has become an old task and today has one of its own, so the same task
    // goes out again, with general 2.
    send(kPatrol, 2);
    tapOn(Fmt("task%d", kCalm));
    picture("dispatch-beginner");
    // General 1 is still bound to yesterday's patrol: its time is up, but it isn't collected.
    // Screen and server both refuse him, and he can go once it has been collected.
    choose(kCalm, 1);
    EXPECT_TRUE(says(LL("dispatchnowar")));
    EXPECT_TRUE(askToSend(kCalm, "[1]").isNull());
    close("DispatchActorLayer");

    Amounts before = ShopTest::holdings();
    tapOn("oldTask1");
    tapOn("collect");
    ASSERT_TRUE(untilAnswered());
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(ShopTest::changeSince(before), rewardOf(kPatrol));
    EXPECT_FALSE(find("oldTask1") && isShown("collect"));
    send(kCalm, 1);

    // Nobody collects these two.
    before = ShopTest::holdings();
    passTime(2 * kDay);
    const Amounts earned = rewardOf(kCalm, rewardOf(kPatrol));
    // Opening the screen pays the two overdue tasks by itself. The first round finds the window
    // with the goods, the second finds none, and the holdings stay the same.
    for (const bool isFirst : {true, false}) {
        openTasks();
        EXPECT_EQ(close("TakeGoodsLayer"), isFirst);
        EXPECT_EQ(ShopTest::changeSince(before), earned);
    }
    tapOn("oneKey");
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(DispatchTask::getInstance()->dispatchedHeroes.size(), 1u);
    // A new login brings the holdings from the server, so the check doesn't rest on the client's
    // own count.
    passTime(0);
    EXPECT_EQ(ShopTest::changeSince(before), earned);
}

// The screen may have been opened a day or two before.
TEST_F(Dispatching, TasksOfEarlierDaysArePaidOnce) {
    options.clock->advance(leftOf(kDay, options.clock->now()) - kHour);
    logIn();
    changesOneSide();
    ask("reachLevelForDispatchTest");
    ask("explore_getInfo");
    EXPECT_FALSE(askToSend(kPatrol, "[2]").isNull() || askToSend(kCalm, "[1]").isNull());
    const auto collect = [&](int taskId) {
        return ask("explore_receiveRewards", {{"taskId", taskId}, {"isOld", taskId}})["goods"];
    };
    // One day on, the calm task is an old one and can be collected once.
    options.clock->advance(kDay);
    EXPECT_FALSE(collect(kCalm).isNull());
    EXPECT_TRUE(collect(kCalm).isNull());
    options.clock->advance(kDay);
    // Two days on, the patrol can still be collected directly, because no explore_getInfo has come
    // in between to pay it. Once it is collected, that call has nothing left to pay.
    EXPECT_FALSE(collect(kPatrol).isNull()) << "nobody has looked since it was overdue";
    EXPECT_TRUE(collect(kPatrol).isNull());
    EXPECT_TRUE(ask("explore_getInfo")["goods"].isNull());
}

TEST_F(Dispatching, TheVeteranHasSentGeneralsOnThreeTasksWhateverTheDay) {
    logInVeteran();
    changesOneSide();
    // Fourteen days in a row meet each weekday twice, in case the samples depend on the day.
    for (int days = 0; days < 14; ++days) {
        const Json::Value sent = ask("veteransTasksForTest", {{"days", days}})["sent"];
        ASSERT_EQ(sent.size(), 3u) << days;
        for (const Json::Value& generals : sent) EXPECT_GT(generals.asInt(), 0) << days;
    }
}

TEST_F(Dispatching, AClockThatIsMovedNeitherPaysATaskEarlyNorKeepsAnybodyAway) {
    logIn();
    changesOneSide();
    ask("reachLevelForDispatchTest");
    ask("explore_getInfo");
    EXPECT_FALSE(askToSend(kPatrol, "[2]").isNull());
    // The steps add up: the clock stands at -1, 0, -40, 0 and -40 days from the start. At each
    // stop the task must still be there as an old one, and unpaid.
    for (const long days : {-1, 1, -40, 40, -40}) {
        options.clock->advance(days * kDay);
        const Json::Value tasks = ask("explore_getInfo");
        EXPECT_FALSE(tasks.isMember("goods")) << days;
        EXPECT_EQ(tasks["oldTaskList"].size(), 1u) << days;
    }
    // This is day -39, long before the day of sending, and yet the task is paid: one day after the
    // clock was last set back is enough.
    options.clock->advance(kDay);
    EXPECT_TRUE(ask("explore_getInfo").isMember("goods")) << "he need not wait for that day to come again";
}

TEST_F(Dispatching, TheCollectButtonComesWhenTheTimeIsUp) {
    // Stands in the place of a server's answer: task 1 not sent, 2 with ten minutes to go, 3
    // finished and 4 with more than a day left.
    openScreen(DispatchLayer::create(parseJson(R"({"todayTaskList": [
        {"taskId": 1, "endTime": -1, "remainingTime": -1}, {"taskId": 2, "endTime": 9, "remainingTime": 600, "heroArr": [3]},
        {"taskId": 3, "endTime": 0, "remainingTime": 0}, {"taskId": 4, "endTime": 9, "remainingTime": 90000}]})")));
    frames(2);
    const auto& tasks = DispatchTask::getInstance()->taskMap;
    std::vector<int> order;
    for (const auto& [_, task] : tasks) order.push_back(task.taskId);
    // Finished tasks come first, then the running ones by the time left, 600 before 90000, and the
    // unsent one last.
    EXPECT_EQ(order, (std::vector{3, 2, 4, 1}));
    // 90000 seconds are one day of 86400 and one hour of 3600, hence 1:01:00:00.
    EXPECT_TRUE(isShown("oneKey") && isShown("place0") && says("1:01:00:00"));
    tapOn("task1");
    EXPECT_FALSE(isShown("place0")) << "nobody can be sent there any more";
    tapOn("task2");
    EXPECT_FALSE(isShown("collect"));
    changesOneSide();
    Json::Value later;
    // One second more than the 600 that task 2 had left. Only the client's idea of the server's
    // time moves, and the screen gets a little over a second to notice.
    later["serverTime"] = Json::Int64(ServerTool::getInstance()->getServerTime() + 601);
    ServerTool::getInstance()->loadPlayerInitData(later, false);
    seconds(1.1f);
    EXPECT_TRUE(isShown("collect"));
}

TEST_F(Dispatching, ATaskAdmitsWhomItsListsName) {
    // The first number is the general's level, which must reach that of the terms: 20 passes for
    // 20 but not for 21. The others are looked up in the lists in turn, so 2 is found in {1, 2}
    // and 4 is missing from {5, 6}. An empty list asks for nothing.
    const DispatchTerms::Traits general{20, 2, 4, 1};
    const struct {
        DispatchTerms terms;
        bool admits;
    } kCases[] = {{{20, {}, {}, {}, {}}, true},
                  {{21, {}, {}, {}, {}}, false},
                  {{1, {{0, 1}, {1, 2}}, {{0, 4}}, {{0, 1}}, {}}, true},
                  {{1, {{0, 1}}, {}, {}, {}}, false},
                  {{1, {}, {{0, 5}, {1, 6}}, {}, {}}, false},
                  {{1, {{0, 0}, {1, 1}}, {}, {}, {}}, true}, // begins with 0: asks for nothing
                  {{1, {}, {}, {{0, 2}}, {}}, false},
                  {{1, {}, {}, {{0, 2}, {1, 3}}, {}}, true}}; // two genders are all
    // The distance from the start of the array is the number of the failed case, counted from 0.
    for (const auto& test : kCases) EXPECT_EQ(test.terms.admits(general), test.admits) << &test - kCases;
}

} // namespace
