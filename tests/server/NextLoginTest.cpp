// What the client booked while it played is what the next login brings.
#include "data/ChessData.h"
#include "model/HistoryActor.h"
#include "net/ITools.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "tests/PlayerFacts.h"
#include "tests/ServerTest.h"
#include "tests/net/NetTest.h"

namespace {

// Of each kind one: balances, counted goods, items of their own, an outfit, a general and his
// fragments, as which he comes the second time.
constexpr const char* kGains = "5001,7|5002,300|5003,5|5008,4|5010,6|5087,3|5205,2|5012,4|1,2|801,1|301,1|7504,2";

const ServesFunction gains("test_gains", [](ServerCall& call) {
    Json::Value result;
    giveGoods(call.player, goodsOfText(kGains), result);
    return result;
});

TEST_F(ServerTest, BringsAtTheNextLoginWhatWasGained) {
    logIn();
    EXPECT_GT(history->getTotalCE(), 0);
    const PlayerFacts before = playerFacts();
    const RefPtr<Caller> caller(Caller::create());
    ITools::getInstance()->call("test_gains", NetForm::ofPlayer(), caller.get(), &Caller::onReply);
    until([&] { return !caller->heard.empty(); });
    const std::string& heard = caller->heard[0];
    history->onHttpGoodsAdd(parseJson(heard.substr(heard.find(' ')))["result"], true, false, false);
    EXPECT_GE(std::ranges::count(differences(before, playerFacts()), '\n'), 12) << "one for each gain";
}

// What every test's end relies on.
TEST_F(ServerTest, NamesWhatTheServerDoesNotKnow) {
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
