// The shared requests: each is answered by the local server and ends where it should.
#include "model/AcAnswerData.h"
#include "model/AcFlipCardData.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "model/LoginInfo.h"
#include "model/PayActivityDataModel.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "server/Registry.h"
#include "tests/ServerTest.h"
#include "tests/Settings.h"
#include "tests/net/DamagedJson.h"
#include "ui/dialogs/PopLayer.h"
#include "ui/kit/GlobalPrompt.h"
#include "ui/kit/WaitingLayer.h"

namespace {

using Names = std::vector<std::string>;

// Runs the client's shared requests against the local server. A test may replace the server's
// answer to a function with serve, sends through opened, and compares the names of the screens
// that stand open afterwards with those it expects.
class RouterTest : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        // The registry is shared by the whole process, so its answers are copied before the test
        // changes them.
        formerAnswers = Registry::getInstance().features;
        grantUnserved();
        logIn();
        changesOneSide(); // its answers are made up
    }
    void TearDown() override {
        ServerTest::TearDown();
        // Besides sparing later tests, this drops the answers made by serve, which hold this
        // fixture's address and must not outlive it.
        Registry::getInstance().features = formerAnswers;
    }

    // What the server says to a function from now on.
    void serve(const char* function, const char* result) {
        // The JSON is parsed once, when the answer is set up. Each call also leaves its fields in
        // asked, so asked holds what the latest call to a served function sent; functions answered
        // by the registry's own entries leave it alone.
        Registry::getInstance().features[function] = [this, answer = parseJson(result)](ServerCall& call) {
            asked = call.fields;
            return answer;
        };
    }
    // Sends, and waits for the reply and for what it asks in turn. Names what is open then.
    Names opened(const std::function<void()>& send) {
        // Starts from an empty container, so that screens from an earlier request are not counted.
        application->removeAllFunctionLayer();
        frames();
        send();
        // A reply may send a further request, so this waits until none is open instead of counting
        // replies. The two frames after it let the screens be put up.
        EXPECT_TRUE(until([] { return HttpClient::getInstance()->getOpenRequests() == 0; }));
        frames(2);
        Names names;
        // Names follow the order of the children, so a screen opened above another comes after it.
        // Children that are not a YxLayer are left out.
        for (Node* child : container->getChildren())
            if (const auto* screen = dynamic_cast<YxLayer*>(child)) names.push_back(screen->className());
        return names;
    }
    template <class T>
    size_t countOf() const {
        // Looks at the scene's direct children, where waits, prompts and dialogs stand, and not at
        // the screens in the container. What opened clears therefore does not lower this count.
        size_t count = 0;
        for (Node* child : scene->getChildren()) count += dynamic_cast<T*>(child) != nullptr;
        return count;
    }

    GetNetDateTool* const tool = GetNetDateTool::getInstance();
    Json::Value asked;

private:
    std::map<std::string, ServerFunction> formerAnswers;
};

// Hears what became of a purchase.
class Buyer : public EventDelegate {
public:
    // Keeps each result, so a test can check both what was said and how often.
    void childCallBack(Json::Value result) override { heard.push_back(result); }
    std::vector<Json::Value> heard;
};

using Tool = GetNetDateTool;
// One row per request: the name for the trace, the call, and the screens that should stand open
// afterwards, lowest first. An empty list means that the reply opens no screen. Two tests run
// through the table, so a request added here is also tried with damaged replies.
const struct SharedRequest {
    const char* name;
    std::function<void(Tool*)> send;
    Names screens;
} kSharedRequests[] = {
    {"mall", [](Tool* t) { t->sendShoppingMallRequest(2, nullptr); }, {"ShoppingMallLayer"}},
    {"VIP shop", &Tool::sendVipShopRequest, {"VipShopLayer"}},
    {"daily shop", &Tool::sendDayShopRequest, {"AllShopLayer"}},
    {"peak shop", &Tool::SendDianFengShopNetRequest, {"AllShopLayer"}},
    {"guild shop", &Tool::sendGuildShopRequest, {"AllShopLayer"}},
    {"peerless shop", &Tool::sendUnparalleledShopRequest, {"UnparalleledShopLayer"}},
    {"first top-up", &Tool::sendFirstRecodeRequest, {"ChargeActivitiesLayer"}},
    {"level gift", [](Tool* t) { t->sendLvVxPayRequest(true); }, {}},
    {"custom gift",
     [](Tool* t) {
         // This request takes its activity from the model, so one has to be loaded before it is
         // sent.
         PayActivityDataModel::getInstance()->loadSingleBaseData(parseJson(R"({"type": 26, "aid": 7})"));
         t->sendCustomGiftRequest();
     },
     {}},
    {"continuous top-up", &Tool::sendTimeLimitedContinuousRechargeRequest, {}},
    {"fund", &Tool::sendTimeLimitedFundRequest, {}},
    {"lucky wheel", &Tool::sendLuckyTurntableRequest, {"LuckyTurntableLayer"}},
    {"mail", &Tool::sendMailRequest, {}},
    {"welfare", &Tool::sendSignRequest, {"OperateWelfareLayer", "CompleteSign"}},
    {"activities", &Tool::sendActiveRequest, {"OperateActiveLayer"}},
    {"seven days", &Tool::sendSevenDaysRequest, {"NewPlayerSevenDayLayer"}},
    {"score", &Tool::scoreActivityRequest, {"DailyActiveLayer"}},
    {"daily points", &Tool::SendDailyActiveNetRequest, {"DailyActiveLayer"}},
    {"dispatch", &Tool::sendDispatchRequest, {"DispatchLayer"}},
    {"idle rewards", [](Tool* t) { t->sendHangUpRequest(nullptr, 1); }, {"HangUpMachineLayer"}},
    {"guide", &Tool::sendSaveGuideRequest, {}},
    {"targets", &Tool::sendTargetDataRequest, {}},
    {"targets' screen", &Tool::sendTargetDataOpenRequest, {"TargetSystemLayer"}},
    {"task guide", [](Tool* t) { t->sendModelTaskRequest(1); }, {"OperateManualLayer"}},
    {"training", &Tool::sendTrainingRequest, {"TrainingMainLayer"}},
    {"general's task", &Tool::sendServantInfoRequest, {}},
    {"combat power", &Tool::sendSaveCERequest, {}},
    {"real name", [](Tool* t) { t->sendCertInfoRequest(0, 1); }, {}},
    {"expedition", &Tool::sendExpeditionRequest, {"ExpeditionMainLayer"}},
    {"journey", [](Tool* t) { t->sendExpeditionRequestByTag(1); }, {"ThousandMilesWalkLayer"}},
    {"trial tower", &Tool::sendGetTrailTowerRequestInfo, {"GameBattleTrailTowerLayer"}},
    {"chapter challenge", &Tool::sendYellowSkyRequest, {"YellowSkyMainLayer"}},
    {"its boss war", &Tool::sendYellowSkyBossRequest, {}},
    {"event wars", [](Tool* t) { t->sendActivityWarRequest(0); }, {"SecretMainLayer"}},
    {"defensive war", [](Tool* t) { t->sendDefensiveBattleMapRequest(false); }, {"DefensiveBattleMainLayer"}},
    {"boss war", &Tool::sendBossWarRequest, {"DefensiveBattleMainLayer"}},
    {"PvP choice", &Tool::sendCurPvpRequest, {"PvpChooseMainLayer"}},
    {"arena", [](Tool* t) { t->sendPvpRequest(0); }, {"PvpMainLayer"}},
    {"glorious war", [](Tool* t) { t->sendPvpRequest(1); }, {"PvpMainLayer"}},
    {"cross-server war", &Tool::sendEnterPVPRequest, {}},
    {"its menu", &Tool::sendUpdatePVPGameMainRequest, {}},
    {"athletics", &Tool::sendAthleticsRequest, {"AthleticsMainLayer"}},
    {"city war", [](Tool* t) { t->sendDataWithGametoken("getMyCityInfo"); }, {"CityBattleMainLayer"}},
    {"city ranks", [](Tool* t) { t->sendDataWithGametoken("getCityRank"); }, {"DefendRankBgLayer"}},
    {"rankings", [](Tool* t) { t->sendDataWithGametoken("getAllRankingList"); }, {"AllRankBgLayer"}},
    {"city records", &Tool::sendBattleRecordsRequest, {"CityBattleRecordsLayer"}},
    {"city teams", &Tool::sendCityBattlePrepareRequest, {"QuicklyPrepareAndFight"}},
    {"guilds", [](Tool* t) { t->sendUnionRequest(false, false); }, {"UnionTableView"}},
    {"guild badge", [](Tool* t) { t->sendUnionRequest(true, false); }, {}},
    {"guild boss", [](Tool* t) { t->sendGuildBossRequest(nullptr); }, {"GuildFBListLayer"}},
    {"month event", &Tool::sendLimitedLoopRequest, {}}, // not at his level
};

} // namespace

TEST_F(RouterTest, EveryRequestIsAnsweredAndEndsItsWait) {
    // One activity is enough for the hub to open; with an empty list it stays closed and the row
    // for the activities would fail.
    serve("getAllActivities", R"({"activities": {"1": {}}})");
    serve("getGuildBossInfo", "{}"); // only members are answered
    for (const char* notOnTheFirstDay : {"getCustomizedGift", "getRechargeStatus", "getActivitiesFund", "getTurnable"})
        serve(notOnTheFirstDay, "{}");
    for (const SharedRequest& c : kSharedRequests) {
        SCOPED_TRACE(c.name);
        // Compares order as well as names: the welfare row, for instance, needs CompleteSign above
        // OperateWelfareLayer.
        EXPECT_EQ(opened([&] { c.send(tool); }), c.screens);
        // These three tell apart how a request can go wrong: a wait left standing, a refusal shown
        // as a prompt, or a failure shown as a dialog.
        EXPECT_EQ(countOf<WaitingLayer>(), 0u);
        EXPECT_EQ(countOf<GlobalPrompt>(), 0u) << "refused";
        EXPECT_EQ(countOf<PopLayer>(), 0u) << "failed";
    }
}

// Whatever stands in a reply where the screens expect something else. VX_DAMAGES says how often each is tried.
TEST_F(RouterTest, DamagedRepliesNeitherCrashNorHoldThePlayer) {
    logInVeteran(); // his replies have the most in them
    changesOneSide();
    // One generator serves all the wrapped answers, so the damage follows a single sequence that
    // starts from VX_SEED. It is shared by pointer because an answer's own captures are constant
    // when it is called.
    const auto dice = std::make_shared<std::mt19937>(setting("VX_SEED", 1));
    // Each entry is wrapped in place: sound takes a copy of the present answer before the new one
    // replaces it, so the server does its usual work and only the result is spoilt. Refusals pass
    // unchanged.
    for (auto& [_, answer] : Registry::getInstance().features)
        answer = [dice, sound = answer](ServerCall& call) {
            Json::Value result = sound(call);
            if (call.refusalCode == 0) damage(result, *dice);
            return result;
        };
    for (const SharedRequest& request : kSharedRequests) {
        SCOPED_TRACE(request.name);
        for (int left = setting("VX_DAMAGES", 4); left > 0; --left) {
            // Which screens open depends on the damage, so the names are ignored. What must hold
            // is that the client survives and the wait ends.
            opened([&] { request.send(tool); });
            EXPECT_EQ(countOf<WaitingLayer>(), 0u);
        }
    }
}

TEST_F(RouterTest, ClaimsSendWhatTheirGamesHoldAndShowTheRewards) {
    // The same reward answers the three claims below, so each should end in TakeGoodsLayer.
    const char* reward = R"({"goods": [{"goodID": 5012, "count": 3}], "status": {}})";
    LimitedLoopDataModel* event = LimitedLoopDataModel::getInstance();
    // Two activities, of types 52 and 53, with their data under their ids 1 and 2. Loading them
    // creates the quiz and the card game that are looked up next.
    event->loadJson(parseJson(R"({"acId": 9, "activityAll": [{"id": 1, "type": 52}, {"id": 2, "type": 53}],
                                  "activity_data": {"1": {"answer": true}, "2": {"times": 2}}})"));
    auto* quiz = dynamic_cast<AcAnswerData*>(event->acSpecificDataMap[AC_ANSWER]);
    auto* cards = dynamic_cast<AcFlipCardData*>(event->acSpecificDataMap[AC_FLIP_CARD]);
    ASSERT_TRUE(quiz && cards);
    // Questions and answers are keyed by place in the quiz. The answers are counted from 0 here
    // and from 1 in the request, so 0, 2, 1 is sent as 1, 3, 2.
    quiz->questionIdMap = {{0, 4}, {1, 5}, {2, 6}};
    quiz->answerMap = {{0, 0}, {1, 2}, {2, 1}};
    quiz->rightCount = 2;
    // Starts as not answered, so that the check after the claim shows the claim itself set it.
    quiz->answered = false;
    cards->steps = 20;
    cards->times = 2;

    serve("getAnswerReward", reward);
    EXPECT_EQ(opened([&] { tool->sendDailyAnswerRequest(); }), Names{"TakeGoodsLayer"});
    EXPECT_EQ(asked["questionArr"], parseJson("[4,5,6]"));
    EXPECT_EQ(asked["answerArr"], parseJson("[1,3,2]"));
    EXPECT_EQ(asked["aid"], 9);
    EXPECT_TRUE(quiz->answered);

    serve("getCardReward", reward);
    EXPECT_EQ(opened([&] { tool->sendFlipCardRequest(); }), Names{"TakeGoodsLayer"});
    // The field called times carries the steps, 20, and not the game's own times, which goes from
    // 2 to 1 once the reward is taken.
    EXPECT_EQ(asked["times"], 20);
    EXPECT_EQ(cards->times, 1);

    serve("getTaskReward", reward);
    EXPECT_EQ(opened([&] { tool->sendTargetSystemReceiveNetRequest(3, 2); }), Names{"TakeGoodsLayer"});
    // The two numbers travel as text, the task first and its type second.
    EXPECT_EQ(asked["taskID"], "3");
    EXPECT_EQ(asked["taskType"], "2");
    // The model is shared, so the made-up activities are taken out before the next test.
    event->resetData();
}

TEST_F(RouterTest, ABuyerHearsOfHisGiftWhileHeIsThere) {
    serve("buyVipGifts", R"({"vip": 3})");
    Buyer buyer;
    opened([&] { tool->sendVipBuyGiftRequest(&buyer, 3); });
    ASSERT_EQ(buyer.heard.size(), 1u);
    EXPECT_EQ(buyer.heard[0]["vip"], 3);
    // The buyer ends when this function returns, and opened waits for the reply only after that.
    // The reply therefore arrives with nobody to tell, and must not call the address it was sent
    // with.
    opened([&] {
        Buyer gone;
        tool->sendVipBuyGiftRequest(&gone, 3);
    });
}

TEST_F(RouterTest, SigningInBringsTodaysGift) {
    const int before = history->getGoodsCount(5012);
    const int days = history->playerInfo->getLoginNum();
    // An entry the reply does not have, to show that the counts are replaced and not merged.
    history->playerInfo->activitySignCounts = {{9, 1}};
    serve("getWelfare", R"({"today": [{"goodID": 5012, "count": 4}], "activitySignObj": {"3": 2}})");
    // The reply's gift is added to the goods, 4 more than before, and the day is counted once.
    EXPECT_EQ(opened([&] { tool->sendSignRequest(); }), (Names{"OperateWelfareLayer", "CompleteSign"}));
    EXPECT_EQ(history->getGoodsCount(5012), before + 4);
    EXPECT_EQ(history->playerInfo->getLoginNum(), days + 1);
    EXPECT_EQ(history->playerInfo->activitySignCounts, (std::map<int, int>{{3, 2}}));
    // Without today there was no signing in: the number of days stays as it is. The counts by
    // activity are emptied all the same, since this reply brings none.
    serve("getWelfare", R"({"other": 1})");
    opened([&] { tool->sendSignRequest(); });
    EXPECT_EQ(history->playerInfo->getLoginNum(), days + 1);
    EXPECT_TRUE(history->playerInfo->activitySignCounts.empty());
}

TEST_F(RouterTest, TheCrossServerWarLetsInWhomItsSeasonTakes) {
    history->loginInfo->setCurGuideState(50); // he knows its rules
    // Here entered is what the request opens when the player asks for the war, and atStart what
    // openInvitation opens. The list of heroes decides for a player who is let in: empty brings
    // the tips, [3] the main screen, and a reply without the list opens nothing.
    const struct {
        const char* reply;
        Names entered, atStart;
    } cases[] = {
        {R"({"is": null})", {}, {}},
        {R"({"is": false})", {"WorldPvpRankShowLayer"}, {}},
        {R"({"is": true, "watcher": true, "heroes": []})", {"WorldPvpRankShowLayer"}, {}},
        {R"({"is": true, "watcher": false, "heroes": []})", {"WorldPvpTipsLayer"}, {"WorldPvpTipsLayer"}},
        {R"({"is": true, "cost": true, "heroes": [3]})", {"WorldPvpMainLayer"}, {}},
        {R"({"is": true})", {}, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.reply);
        serve("highGetInfo", c.reply);
        EXPECT_EQ(opened([&] { tool->sendEnterPVPRequest(); }), c.entered);
        // This request opens nothing itself; openInvitation on the next line acts on what its
        // reply left behind, so the two must stay in this order.
        EXPECT_TRUE(opened([&] { tool->sendUpdatePVPGameMainRequest(); }).empty()); // it waits for the city
        EXPECT_EQ(opened([&] { tool->openInvitation(); }), c.atStart);
    }
    // Set by the fifth reply, the one with a cost; the sixth, which does not mention it, leaves it
    // standing.
    EXPECT_TRUE(history->highCost);
    // The fourth case has already shown the invitation, so a reply with an empty list of heroes
    // must not bring it up again.
    serve("highGetInfo", R"({"is": true, "heroes": []})");
    tool->sendUpdatePVPGameMainRequest();
    EXPECT_TRUE(untilAnswered());
    EXPECT_FALSE(tool->openInvitation()) << "once a login is enough";
}

TEST_F(RouterTest, AfterABattleItsModeOpensAgainWhileItRuns) {
    // The same number means different things: in battle type 7 a round of 0 still opens the arena
    // and only a missing round keeps it shut, while in type 14 a round of 0 keeps it shut and 1
    // opens it.
    const struct {
        int battleType;
        const char* round;
        Names pvp;
    } cases[] = {
        {7, R"({"curRound": 0})", {"PvpMainLayer"}},
        {7, R"({"other": 0})", {}},
        {14, R"({"curRound": 1})", {"PvpMainLayer"}},
        {14, R"({"curRound": 0})", {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.round);
        history->battleType = c.battleType;
        serve("getFightCurRound", c.round);
        EXPECT_EQ(opened([&] { tool->sendCurPvpRequeByNext(); }), c.pvp);
        // Exactly one of the two happens: either the screen opens, or a prompt tells the player
        // why not.
        EXPECT_EQ(countOf<GlobalPrompt>() > 0, c.pvp.empty());
        // Prompts stand in the scene, which opened does not clear, so this one gets time to go
        // before the next case counts.
        seconds(5);
    }

    history->battleType = 6;
    serve("getMyNounInfo", R"({"curRound": 2})");
    // Battle type 6 leads back to the journey, which is put above the expedition's main screen, so
    // closing it leaves the player there.
    EXPECT_EQ(opened([&] { tool->sendExpeditionRequestByNext(); }),
              (Names{"ExpeditionMainLayer", "ThousandMilesWalkLayer"}));
    // These battle types have no way back through this request: no screen opens.
    for (const int type : {12, 1}) {
        history->battleType = type;
        EXPECT_TRUE(opened([&] { tool->sendExpeditionRequestByNext(); }).empty()) << type;
    }
}

TEST_F(RouterTest, AGuildOpensItsHallAndItsBossWarAboveIt) {
    serve("getMyGuildInfo", R"({"hasGuild": true, "guild": {"badge": 3, "lv": 2, "name": "桃园"}})");
    serve("getGuildBossInfo", "{}");
    // With the second flag set, the boss war follows the hall and stands above it. That takes a
    // second request, which opened waits for as well.
    EXPECT_EQ(opened([&] { tool->sendUnionRequest(false, true); }), (Names{"UnionMainLayer", "GuildFBListLayer"}));
    // With the first flag set, the reply only refreshes what is known of the guild, such as the
    // badge and name checked below, and opens no screen.
    EXPECT_TRUE(opened([&] { tool->sendUnionRequest(true, false); }).empty());
    EXPECT_EQ(history->getGuildBadge(), 3);
    EXPECT_EQ(history->getCurGuildName(), "桃园");
    EXPECT_EQ(opened([&] { tool->sendActivityWarRequest(1); }),
              (Names{"SecretMainLayer", "GameBattleTrailTowerLayer"}));
}

TEST_F(RouterTest, WithoutActivitiesTheHubStaysClosed) {
    // The list comes as an empty array, where a filled one is an object. The player gets one
    // prompt instead of an empty hub.
    serve("getAllActivities", R"({"activities": []})");
    EXPECT_TRUE(opened([&] { tool->sendActiveRequest(); }).empty());
    EXPECT_EQ(countOf<GlobalPrompt>(), 1u);
}

TEST_F(RouterTest, OffersWaitForTheirLevel) {
    serve("getPlayerGift", R"({"isOk": true, "time": 77})");
    serve("getAllMonthActivity", R"({"acId": 5})");
    EXPECT_TRUE(opened([&] { tool->sendLvVxPayRequest(true); }).empty());
    EXPECT_TRUE(opened([&] { tool->sendLimitedLoopRequest(); }).empty());
    // No call with an aid has reached a served function, although the reply prepared for the
    // month's event is ready.
    EXPECT_TRUE(asked["aid"].isNull());
    // High enough for both offers, so the same two requests now have an effect.
    history->setMasterLv(60);
    EXPECT_TRUE(opened([&] { tool->sendLvVxPayRequest(true); }).empty()); // it waits for the city
    // The reply's time is kept at once, while the screen waits until openLevelPack is called.
    EXPECT_EQ(history->playerInfo->getNewBuyTime(), 77);
    EXPECT_EQ(opened([&] { EXPECT_TRUE(tool->openLevelPack()); }), Names{"NewLvPayLayer"});
    // The first call used the offer up, so the second has nothing to open and returns false.
    EXPECT_FALSE(tool->openLevelPack());
    opened([&] {
        // Sent with false, unlike above, and followed by the map of the defensive war: this leaves
        // no offer waiting.
        tool->sendLvVxPayRequest(false);
        tool->sendDefensiveBattleMapRequest(true); // as on the way back from its battle
    });
    EXPECT_FALSE(tool->openLevelPack());
    // This reply names the pack, so the offer can be matched against the purchases on record.
    serve("getPlayerGift", R"({"isOk": true, "time": 77, "key": "pack_level_5"})");
    opened([&] { tool->sendLvVxPayRequest(true); });
    // The purchase arrives between the reply and the moment of opening, so openLevelPack has to
    // look at the record itself and not rely on the reply.
    history->playerInfo->purchaseRecord["pack_level_5"] = 1; // a payment that was late
    EXPECT_FALSE(tool->openLevelPack());
    EXPECT_EQ(opened([&] { tool->sendLimitedLoopRequest(); }), Names{"LimitedLoopLayer"});
}

TEST_F(RouterTest, ARecordedBattleIsFoughtAgain) {
    const char* record = R"({"warID": 4001, "zdhf": [], "fighterF": {"pos": [1, 2]}, "stepF": {"pos": [4]}})";
    serve("cityReplay", record);
    // The quotation mark in the id shows whether it is escaped on its way: written into the JSON
    // as it is, it would end the string early.
    opened([&] { tool->sendCityRepelRequest("w\"1"); });
    EXPECT_EQ(asked["warid"], "w\"1");
    EXPECT_EQ(history->battleType, 11);
    EXPECT_EQ(history->curWarId, 4001);
    // The record is kept as the battle's data, from which the fight is run again in place of a new
    // result.
    EXPECT_EQ(history->netBattleData["stepF"]["pos"][0], 4);
    EXPECT_EQ(countOf<WaitingLayer>(), 0u);
}
