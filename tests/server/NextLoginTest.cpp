// What the client booked while it played is what the next login brings.
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/HistoryActor.h"
#include "net/ITools.h"
#include "server/Belongings.h"
#include "server/Mail.h"
#include "server/ServerFunctions.h"
#include "tests/PlayerFacts.h"
#include "tests/ServerTest.h"
#include "tests/net/NetTest.h"

namespace {

// Of each kind one: balances, counted goods, items of their own, an outfit, a general and the
// stones as which he comes the second time.
constexpr const char* kGains = "5001,7|5002,300|5003,5|5008,4|5010,6|5087,3|5205,2|5012,4|1,2|801,1|301,1|7504,2";

const ServesFunction gains("test_gains", [](ServerCall& call) {
    Json::Value result;
    giveGoods(call.player, goodsOfText(kGains), result);
    return result;
});

class NextLogin : public ServerTest {
protected:
    Json::Value ask(const char* function) {
        const RefPtr<Caller> caller(Caller::create());
        ITools::getInstance()->call(function, NetForm::ofPlayer(), caller.get(), &Caller::onReply);
        until([&] { return !caller->heard.empty(); });
        const std::string& heard = caller->heard[0];
        return parseJson(heard.substr(heard.find(' ')))["result"];
    }
};

TEST_F(NextLogin, BringsWhatWasGained) {
    logIn();
    EXPECT_GT(history->getTotalCE(), 0);
    const PlayerFacts before = playerFacts();
    history->onHttpGoodsAdd(ask("test_gains"), true, false, false);
    EXPECT_GE(std::ranges::count(differences(before, playerFacts()), '\n'), 12) << "one for each gain";
}

// As a record and its mails still had them when nothing took them any more.
const ServesFunction ages("test_ages", [](ServerCall& call) {
    call.player.removeMember("formerGoods");
    call.player["specialGoods"] = parseJson(R"({"5011": 3, "5012": 7, "7005": 40, "7012": 21})");
    call.player["gloriousCoin"] = 60;
    sendMail(call.player, {"荣耀战周榜", "", {{5031, 2}, {kGlory, 140}, {5213, 3}}}, call.now);
    return Json::Value(Json::objectValue);
});

TEST_F(NextLogin, BringsWhatHasBecomeOfGoodsThatNothingTakes) {
    constexpr int kSoulStone = 5172, kIron = 5031;
    logIn();
    ask("test_ages");
    for (int login = 0; login < 2; ++login) {
        catchUp();
        EXPECT_EQ(history->consumableCounts, (std::map<int, int>{{5012, 7}, {5035, 3}, {kSoulStone, 16}}));
        EXPECT_EQ(history->getPvpCoin(), 60);
        EXPECT_EQ(history->getGlory(), 0);
    }
    EXPECT_EQ(ask("getAllEmail")["allEmail"][0]["goods"], goodsRecords({{kArenaCoin, 140 + 3 * 45}, {kIron, 2}}));
}

// What every test's end relies on.
TEST_F(NextLogin, NamesWhatTheServerDoesNotKnow) {
    logIn();
    const PlayerFacts sent = playerFacts();
    history->setMoney(history->getMoney() + 7);
    history->consumableCounts[5012] = 0;
    history->actorMap.at(0)->level = 9;
    const std::string changes = differences(playerFacts(), sent);
    for (const char* named : {"silver: 20007 before, 20000 after", "5012", "general 1 刘备, level: 9 before, 1 after"})
        EXPECT_NE(changes.find(named), std::string::npos) << changes;
    EXPECT_EQ(std::ranges::count(changes, '\n'), 3) << changes;
    changesOneSide();
}

} // namespace
