// What the client booked while it played is what the next login brings.
#include "data/ChessData.h"
#include "model/Balances.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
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

std::multiset<std::string> belongings() {
    std::multiset<std::string> lines;
    for (const Balance& balance : allBalances()) lines.insert(Fmt("%s %d", balance.member, balance.get(*history)));
    for (const auto& [goodsId, count] : history->consumableCounts)
        if (count != 0) lines.insert(Fmt("%d x %d", count, goodsId));
    for (int i = 0; i < history->bagGoods.size(); ++i) {
        HistoryGoods* item = history->bagGoods.elementAt(i);
        lines.insert(Fmt("item %d %s power %d", item->getGoodsId(), item->getNetIdS(), item->getGoodCE()));
    }
    for (const auto& [position, actorId] : history->ownHeroIndexList) {
        const HistoryActor& general = *history->actorMap[actorId];
        lines.insert(Fmt("general %d level %d job %d grade %d stars %d outfits %d", actorId + 1, general.level,
                         general.jobId, static_cast<int>(general.grade), general.actorStrengLv,
                         static_cast<int>(general.outfitItems.size())));
    }
    return lines;
}

TEST_F(ServerTest, BringsAtTheNextLoginWhatWasGained) {
    logIn();
    EXPECT_GT(history->getTotalCE(), 0);
    const std::multiset<std::string> before = belongings();
    const RefPtr<Caller> caller(Caller::create());
    ITools::getInstance()->call("test_gains", NetForm::ofPlayer(), caller.get(), &Caller::onReply);
    ASSERT_TRUE(until([&] { return !caller->heard.empty(); }));
    const std::string& heard = caller->heard[0];
    history->onHttpGoodsAdd(parseJson(heard.substr(heard.find(' ')))["result"], true, false, false);
    const std::multiset<std::string> gained = belongings();
    EXPECT_GE(gained.size(), before.size() + 4);

    logIn();
    EXPECT_EQ(belongings(), gained);
}

} // namespace
