// Buys in every shop over a line that breaks before or after the server has granted the purchase.
#include "core/GameSettings.h"
#include "model/JsonFields.h"
#include "tests/engine/TestServer.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

using Amounts = ShopTest::Amounts;

struct Purchase {
    const char* function; // the request that pays
    // Opens the shop and taps until that request leaves. Is called four times, and answers how
    // the player's holdings are to change: the price below zero, the goods above.
    std::function<Amounts(ShopTest&)> order;
    // The goods are a matter of luck: `order` answers the price, and the server's first reply the rest.
    bool isDrawn = false;
};

// Up to two units of the first goods that are left, of that currency where one is named.
std::function<Amounts(ShopTest&)> inCurrencyShop(int type, int currency = 0) {
    return [=](ShopTest& test) {
        test.openShop(type);
        const AllShopGoodsData goods = test.pick([currency](const AllShopGoodsData& each) {
            return !each.isSoldOut() && (currency == 0 || each.currency == currency);
        });
        const int units = std::min(goods.mostToBuy(), 2);
        test.order(units);
        return test.changeOfBuying(goods, units);
    };
}

Amounts refreshDayShop(ShopTest& test) {
    test.openShop(kDayShop);
    test.tapOn("refreshItem");
    const int price = test.askedRefreshPrice();
    test.tapOn("sure", test.opened("DJPopLayer"));
    return {{kGold, -price}};
}

const Purchase kPurchases[] = {
    {"dayShopBuy", inCurrencyShop(kDayShop)},
    {"dayShopRefresh", refreshDayShop},
    {"arenaBuyOne", inCurrencyShop(kArenaShop)},
    {"gloriousBuyOne", inCurrencyShop(kGloriousShop)},
    {"gloriousBuyOne", inCurrencyShop(kGloriousShop, kGloryMedal)},
    {"buyCrystalShop", inCurrencyShop(kCrystalShop)},
    {"highShopBuy", inCurrencyShop(kCrossServerShop)},
    {"highShopBuy", inCurrencyShop(kCrossServerShop, 5210)},
    {"buyShopOne", inCurrencyShop(kSilverShop)},
    {"cityBuyOne", inCurrencyShop(kCityShop)},
    {"buyGuildShopOne", inCurrencyShop(kGuildShop)},
};

enum class Cut { beforeTheServer, afterTheServer };

// Stands between the game and its server, and hangs up on the calls of one function.
class BreakingLine {
public:
    BreakingLine(int serverPort, const ServerOptions& options) : serverPort(serverPort), options(options) {
        GameSettings::getInstance().set("cloudHost", Fmt("http://127.0.0.1:%d", relay.port));
    }
    void cut(const std::string& function, Cut where) {
        const std::lock_guard lock(guard);
        cutPath = "/functions/" + function + " ";
        place = where;
        isCut = true;
        firstResult = Json::Value();
    }
    void mend() {
        const std::lock_guard lock(guard);
        isCut = false;
    }
    // Of the first call of that function that reached the server.
    Json::Value grantedResult() {
        const std::lock_guard lock(guard);
        return firstResult;
    }

private:
    void serve(Peer& game) {
        for (std::string request; !(request = game.readRequest()).empty();) {
            const std::lock_guard lock(guard);
            const bool isWatched = request.find(cutPath) != std::string::npos;
            if (isWatched && isCut && place == Cut::beforeTheServer) return;
            const CloudClient::Reply reply = CloudClient(serverPort, options).send(request);
            if (isWatched && firstResult.isNull()) firstResult = reply.result;
            if (isWatched && isCut) return;
            game.write(httpReply(reply.text, reply.status));
        }
    }

    const int serverPort;
    const ServerOptions options;
    std::mutex guard;
    std::string cutPath;
    Cut place = Cut::beforeTheServer;
    bool isCut = false;
    Json::Value firstResult;
    TestServer relay{[this](Peer& game) { serve(game); }};
};

class CutConnectionTest : public ShopTest {
protected:
    void buyOverBrokenLine(BreakingLine& line, const Purchase& purchase, Cut where, bool sendsAgain) {
        const Amounts before = holdings();
        line.cut(purchase.function, where);
        Amounts expected = purchase.order(*this);
        ASSERT_TRUE(until([&] { return opened("PopLayer") != nullptr; })) << "no offer to send again";
        EXPECT_EQ(changeSince(before), Amounts()) << "booked without a reply";

        line.mend();
        if (sendsAgain)
            tapOn("sure", opened("PopLayer"));
        else
            close("PopLayer"); // as when he ends the game
        untilAnswered();
        const Json::Value granted = line.grantedResult();
        if (purchase.isDrawn)
            for (const Json::Value& goods : granted["goods"])
                expected[jsonInt(goods, "goodID")] += jsonInt(goods, "count");
        if (where == Cut::beforeTheServer && !sendsAgain) expected.clear();
        std::erase_if(expected, [](const auto& entry) { return entry.second == 0; });
        if (sendsAgain) EXPECT_EQ(changeSince(before), expected) << "as the client counts";

        closeScreens();
        logInVeteran();
        EXPECT_EQ(changeSince(before), expected) << "after the next login";
    }
};

TEST_F(CutConnectionTest, NothingIsPaidOrGivenTwiceAndNothingPaidIsMissing) {
    BreakingLine line(server->getPort(), options);
    for (const Purchase& purchase : kPurchases)
        for (const Cut where : {Cut::beforeTheServer, Cut::afterTheServer})
            for (const bool sendsAgain : {true, false}) {
                SCOPED_TRACE(Fmt("%s, cut %s the server, %s", purchase.function,
                                 where == Cut::beforeTheServer ? "before" : "after",
                                 sendsAgain ? "sent again" : "not sent again"));
                ASSERT_NO_FATAL_FAILURE(buyOverBrokenLine(line, purchase, where, sendsAgain));
            }
}

} // namespace
