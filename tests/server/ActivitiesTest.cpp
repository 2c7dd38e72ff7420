#include "server/Activities.h"

#include "model/JsonFields.h"
#include "server/Clock.h"
#include "tests/server/LocalServer.h"

namespace {

using Goods = std::map<int, int>;

class Activities : public LocalServer {
protected:
    Activities() {
        // A Wednesday, so that no round ends while a test runs.
        options.clock->advance(leftOf(kWeek, options.clock->now()) + 2 * kDay);
        player.enter("player01", "刘玄德");
    }

    CloudClient::Reply ask(const char* function, CloudClient::Fields fields = {},
                           const CloudClient::Fields& more = {}) {
        fields.insert(fields.begin(), {"gameToken", player.gameToken});
        return player.call(function, fields, more);
    }
    Json::Value activitiesOf(const char* hub) { return ask(hub).result["activities"]; }
    // An activity of either hub, as the list has it now.
    Json::Value listed(int type) {
        for (const char* hub : {"getAllActivities", "getWelfare"})
            for (const Json::Value& activity : activitiesOf(hub))
                if (jsonInt(activity, "type") == type) return activity;
        ADD_FAILURE() << "no activity of type " << type;
        return {};
    }
    Json::Value claim(int id, int gid, CloudClient::Fields choice = {}, const CloudClient::Fields& more = {}) {
        choice.insert(choice.begin(), {{"aid", id}, {"gid", gid}});
        return ask("activitiesItem", choice, more).result;
    }
    static Goods goodsOf(const Json::Value& records) {
        Goods goods;
        for (const Json::Value& record : records) goods[jsonInt(record, "goodID")] += jsonInt(record, "count");
        return goods;
    }

    CloudClient player = client();
};

TEST_F(Activities, SigningInPaysADayOfTheCalendarOnceADay) {
    const Json::Value first = ask("getWelfare").result;
    EXPECT_EQ(first["dicSign"].size(), 28u);
    EXPECT_EQ(first["today"][0]["goodID"], first["dicSign"]["1"]["goodID"]);
    EXPECT_EQ(jsonInt(first, "signNum"), 1);
    EXPECT_FALSE(ask("getWelfare").result.isMember("today"));
    options.clock->advance(kDay);
    const Json::Value second = ask("getWelfare").result;
    EXPECT_EQ(second["today"][0]["goodID"], second["dicSign"]["2"]["goodID"]);
    EXPECT_EQ(jsonInt(second, "signNum"), 2);
}

// Whatever is listed: the red point shines while a claim without a choice or a price would be granted.
TEST_F(Activities, ThePollNamesWhatCanBeClaimed) {
    ask("getWelfare");
    for (const auto& [hub, poll] : {std::pair{"getAllActivities", "activities"}, {"getWelfare", "welfare"}})
        for (const Json::Value& activity : activitiesOf(hub)) {
            SCOPED_TRACE(jsonText(activity, "titleSTR"));
            const int id = jsonInt(activity, "aid");
            const auto isNamed = [&, name = poll] { return jsonIdSet(ask("GameTimer").result[name]).contains(id); };
            const bool wasNamed = isNamed();
            bool isGranted = false;
            for (const std::string& gid : activity["goods"].getMemberNames()) {
                const Json::Value& row = activity["goods"][gid];
                if (row.isMember("consume")) continue;
                CloudClient::Fields choice;
                if (row.isMember("selectOne")) choice = {{"goodID", row["selectOne"][0]["goodID"]}};
                isGranted |= !claim(id, std::atoi(gid.c_str()), choice).isNull();
            }
            EXPECT_EQ(wasNamed, isGranted);
            EXPECT_FALSE(isNamed()) << "all is claimed";
        }
}

TEST_F(Activities, WhatHasBeenHadIsListedLast) {
    options.skipsTutorial = true; // proves his name, too
    restart();
    player = client();
    player.enter("player02", "张翼德");
    const int id = jsonInt(listed(16), "aid");
    const auto isLast = [this, id] {
        const Json::Value activities = activitiesOf("getAllActivities");
        return jsonInt(activities[activities.size() - 1], "aid") == id;
    };
    EXPECT_FALSE(isLast());
    ASSERT_FALSE(claim(id, 1).isNull());
    EXPECT_TRUE(isLast());
}

TEST_F(Activities, OneOfThreeIsThePlayersChoice) {
    for (int day = 0; day < 3; ++day) {
        ask("getWelfare");
        options.clock->advance(kDay);
    }
    const Json::Value logins = listed(6);
    const int id = jsonInt(logins, "aid");
    const Json::Value& options = logins["goods"]["3"]["selectOne"];
    ASSERT_EQ(options.size(), 3u);
    EXPECT_TRUE(claim(id, 3).isNull());
    EXPECT_TRUE(claim(id, 3, {{"goodID", 840}}).isNull());
    const Json::Value won = claim(id, 3, {{"goodID", options[1]["goodID"]}});
    Goods expected = goodsOf(logins["goods"]["3"]["goods"]);
    expected[jsonInt(options[1], "goodID")] = jsonInt(options[1], "count");
    EXPECT_EQ(goodsOf(won["goods"]), expected);
    EXPECT_TRUE(claim(id, 3, {{"goodID", options[0]["goodID"]}}).isNull()) << "once";
}

TEST_F(Activities, AnExchangeIsLimitedByTheWeekAndPaidForEachTime) {
    const int id = jsonInt(listed(8), "aid");
    EXPECT_TRUE(claim(id, 1, {}, {{"time", 3}}).isNull()) << "he has five of which each takes two";
    const Json::Value traded = claim(id, 1, {}, {{"time", 2}});
    EXPECT_EQ(goodsOf(traded["consume"]), (Goods{{801, 4}}));
    EXPECT_EQ(goodsOf(traded["goods"]), (Goods{{5013, 2}}));
    EXPECT_TRUE(claim(id, 1, {}, {{"time", 1 << 30}}).isNull());

    options.clock->advance(kWeek);
    EXPECT_TRUE(claim(id, 1).isNull()) << "that round is over";
    EXPECT_NE(jsonInt(listed(8), "aid"), id);
}

TEST_F(Activities, TheSevenDaysBeginWithThePlayerAndLeaveTwoForClaims) {
    ask("getWelfare");
    const int id = jsonInt(listed(15), "aid");
    options.clock->advance(4 * kDay); // into the next week
    ask("getWelfare");
    EXPECT_EQ(jsonInt(ask("getWelfare").result["activitySignObj"], std::to_string(id).c_str()), 2);
    EXPECT_FALSE(claim(id, 1).isNull());
    options.clock->advance(4 * kDay);
    const Json::Value after = ask("getWelfare").result["activitySignObj"];
    EXPECT_EQ(jsonInt(after, std::to_string(id).c_str()), 2) << "the seven days are over";
    EXPECT_FALSE(claim(id, 2).isNull());
    options.clock->advance(kDay);
    const Json::Value next = ask("getWelfare").result["activitySignObj"];
    EXPECT_TRUE(next.isMember(std::to_string(jsonInt(listed(15), "aid"))));
    EXPECT_FALSE(next.isMember(std::to_string(id)));
    EXPECT_NE(jsonInt(listed(15), "aid"), id);
    EXPECT_TRUE(claim(id, 2).isNull());
}

TEST_F(Activities, TheSevenDaysGoOnWhereTheClockStands) {
    const auto daysOf = [this](int id) {
        return jsonInt(ask("getWelfare").result["activitySignObj"], std::to_string(id).c_str());
    };
    ask("getWelfare");
    const int id = jsonInt(listed(15), "aid");
    int signedIn = 1;
    for (const int days : {-300, 1, 300, 1}) {
        options.clock->advance(days * kDay);
        EXPECT_EQ(daysOf(id), ++signedIn) << days;
    }
    options.clock->advance(300 * kDay);
    player.enter("player01", "刘玄德"); // without a look at them
    options.clock->advance(-300 * kDay);
    EXPECT_GE(daysOf(id), signedIn);
    options.clock->advance(300 * kDay);
    ask("getWelfare");
    const int next = jsonInt(listed(15), "aid");
    EXPECT_NE(next, id);
    options.clock->advance(-300 * kDay);
    EXPECT_EQ(daysOf(next), 2);
    options.clock->advance(9 * kDay);
    ask("getWelfare");
    EXPECT_NE(jsonInt(listed(15), "aid"), next) << "that round doesn't last until its date has come again";
}

// The activity hub reads money in fen, the welfare hub in yuan.
TEST_F(Activities, TopUpsCountForTheWeekAndPacksAreSoldInEach) {
    constexpr const char* kPack = "gift_strengthen";
    const auto order = [this](const char* product) {
        return jsonText(ask("createOrder", {{"payType", "ALIPAY"}, {"id", product}}).result, "payID");
    };
    const auto pay = [&](const char* product) {
        return ask("newIOSPay", {{"payID", order(product)}, {"receipt", "receipt"}, {"tid", "1"}}).result["goods"];
    };
    const int topUps = jsonInt(listed(2), "aid"), packs = jsonInt(listed(9), "aid");
    EXPECT_EQ(listed(9)["goods"]["1"]["price"], 3000);
    EXPECT_TRUE(claim(topUps, 2).isNull());
    EXPECT_TRUE(claim(packs, 1).isNull()) << "it is sold for money alone";

    EXPECT_EQ(goodsOf(pay(kPack)), goodsOf(listed(9)["goods"]["1"]["goods"]));
    EXPECT_EQ(order(kPack), "") << "once a week";
    EXPECT_EQ(ask("getActivitiesStatu", {{"aid", packs}}).result["obj"]["1"], 1);
    EXPECT_EQ(ask("getActivitiesStatu", {{"aid", topUps}}).result["money"], 3000);
    EXPECT_FALSE(claim(topUps, 2).isNull());

    for (const int days : {7, 14, 21, -7, 3000, -3000}) {
        options.clock->advance(days * kDay);
        ask("getWelfare");
        options.clock->advance(-days * kDay);
        ask("getWelfare");
        EXPECT_EQ(order(kPack), "") << "after a login on a date that was wrong by " << days;
        EXPECT_EQ(ask("getActivitiesStatu", {{"aid", topUps}}).result["money"], 3000);
        EXPECT_TRUE(claim(topUps, 2).isNull());
    }

    options.clock->advance(kWeek);
    const int next = jsonInt(listed(2), "aid");
    EXPECT_EQ(ask("getActivitiesStatu", {{"aid", next}}).result["money"], 0);
    EXPECT_TRUE(claim(next, 1).isNull());
    EXPECT_NE(order(kPack), "");
}

TEST_F(Activities, AGiftCodeWorksOnceForAPlayer) {
    EXPECT_TRUE(ask("duihuan", {{"code", "TAOYUAN"}}).result.isNull());
    EXPECT_FALSE(goodsOf(ask("duihuan", {{"code", "taoyuan3"}}).result["goods"]).empty());
    EXPECT_TRUE(ask("duihuan", {{"code", "TAOYUAN3"}}).result.isNull());
}

} // namespace
