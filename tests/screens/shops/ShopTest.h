// The veteran in the currency shops.
#pragma once

#include "core/ChessApplication.h"
#include "model/Balances.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "screens/shops/AllShopLayer.h"
#include "screens/shops/AllShopTableView.h"
#include "server/SamplePlayers.h"
#include "tests/ServerTest.h"

// A test opens a shop with openShop, selects goods with pick and buys them with order. It takes
// holdings beforehand and then compares changeSince with changeOfBuying, which works out the same
// change from the goods' own data.
class ShopTest : public ServerTest {
public:
    using Amounts = std::map<int, int>; // by goods id

    // For the rows of tables, which are no members.
    using ServerTest::close;
    using ServerTest::container;
    using ServerTest::find;
    using ServerTest::frames;
    using ServerTest::isShown;
    using ServerTest::opened;
    using ServerTest::seconds;
    using ServerTest::tap;
    using ServerTest::tapOn;
    using ServerTest::untilAnswered;

    // With its goods from the server, as the game opens it.
    void openShop(int type) {
        closeScreens();
        history->setGuildLv(kVeteranGuildLevel);
        ServerTool::getInstance()->sendConsumeShopList();
        Json::Value result;
        // A kind of shop without a function of its own asks nothing more, and the screen is then
        // built from a null result.
        if (const char* function = shopKind(type).getFunction)
            ITools::getInstance()->call(function, NetForm::ofPlayer(), scene,
                                        [&result](const Json::Value& answer) { result = answer; });
        // The callback writes into the local result, so it must have run before the shop is built
        // and before this method returns.
        untilAnswered();
        openScreen(AllShopLayer::create(result, type));
        frames(2);
    }
    void closeScreens() {
        container->removeAllChildren();
        frames();
    }
    // The login sets the client's clock too.
    void passTime(long span) {
        options.clock->advance(span);
        logInVeteran();
    }
    long now() const { return options.clock->now(); }
    // Past the screens; null when it is refused.
    Json::Value ask(const char* function, CloudClient::Fields fields = {}) {
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return client().call(function, fields).result;
    }
    AllShopLayer* shop() const { return static_cast<AllShopLayer*>(opened("AllShopLayer")); }

    // Taps the first goods that fit.
    AllShopGoodsData pick(const std::function<bool(const AllShopGoodsData&)>& fits) {
        // The list belongs to the open shop, while the goods are returned as a copy, so a test can
        // still read their price after the shop has changed.
        const ShopGoodsList& list = shop()->getGoods();
        const int index = static_cast<int>(std::find_if(list.begin(), list.end(), fits) - list.begin());
        if (index == std::ssize(list)) throw std::logic_error("the shop has no such goods");
        // The goods may lie outside the visible part of the table, and just a node that is visible
        // gets tapped, so the table is scrolled and given a frame first.
        static_cast<AllShopTableView*>(opened("AllShopTableView"))->scrollToItem(index);
        frames();
        tap(findIf(shop(), [&](Node* node) {
            return node->getName() == Fmt("shopGoods%d", index) && node->isVisibleInTree();
        }));
        return list[index];
    }
    AllShopGoodsData pick(int goodsId) {
        return pick([goodsId](const AllShopGoodsData& goods) { return goods.goodId == goodsId; });
    }
    // Of the selected goods, up to the request.
    void order(int units) {
        // One tap on plus for each unit, as the count starts at 0. The method does not wait for
        // the answer, so the caller has to.
        for (int unit = 0; unit < units; ++unit) tapOn("plus");
        tapOn("buy");
        tapOn("confirm", opened("GuildPopLayer"));
    }

    // As the open question names it; 0 without one.
    int askedRefreshPrice() const {
        const std::string start = LL("shoprefresh1");
        const Node* question = findIf(scene, [&start](Node* node) {
            const auto* label = dynamic_cast<Label*>(node);
            return label && label->getString().starts_with(start);
        });
        // The price follows directly on the opening words, and atoi stops at the first character
        // after the digits.
        return question ? std::atoi(static_cast<const Label*>(question)->getString().c_str() + start.size()) : 0;
    }

    // What the client counts: balances, goods in numbers and the items in the bag.
    static Amounts holdings() {
        Amounts all = history->consumableCounts;
        // A balance replaces what was counted under the same id, while the items in the bag below
        // are added one by one.
        for (const Balance& balance : allBalances()) all[balance.goodsId] = balance.get(*history);
        for (int i = 0; i < history->bagGoods.size(); ++i) ++all[history->bagGoods.elementAt(i)->getGoodsId()];
        return all;
    }
    static Amounts changeSince(const Amounts& before) {
        Amounts change = holdings();
        // Goods that are gone since then get an entry of 0 here before the subtraction, so 3 that
        // were used up show as -3.
        for (const auto& [goodsId, count] : before) change[goodsId] -= count;
        // Unchanged goods are dropped, so the result can be compared as a whole with the expected
        // change.
        std::erase_if(change, [](const auto& entry) { return entry.second == 0; });
        return change;
    }
    Amounts changeOfBuying(const AllShopGoodsData& goods, int units) const {
        // Goods with a currency of their own are paid in it, the others in that of their shop. Two
        // units at 20 that hold 5 each give -40 and +10; a count of 0 is taken as 1.
        const int currency = goods.currency > 0 ? goods.currency : shopKind(shop()->getShopType()).currency;
        return {{currency, -goods.iConsume * units}, {goods.goodId, std::max(goods.count, 1) * units}};
    }

protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
    }
};
