// Replies that bring or take goods.
#include "core/EventDelegate.h"
#include "model/PlayerInfo.h"
#include "tests/model/ModelTest.h"

namespace {

using Amounts = std::map<int, int>;

// EXPECT rather than ASSERT, since ASSERT cannot be used in a function that returns a value. A bad
// text fails the test, but the caller still runs on with what was parsed.
Json::Value json(const std::string& text) {
    Json::Value value;
    EXPECT_TRUE(Json::Reader().parse(text, value)) << text;
    return value;
}

class Rewards : public ModelTest {
protected:
    // The balances all start at different amounts, so that a gain booked to the wrong one shows in
    // the figures.
    Rewards() {
        history->loadUserData();
        history->setMoney(1000);
        history->setGold(100);
        history->setPvpCoin(10);
        history->setGlory(20);
        history->countryCoin = 30;
        history->consumableCounts = {{5012, 5}};
    }
};

TEST_F(Rewards, AreBookedOnceAndNamed) {
    enum { plain, nested, added }; // what the caller asks for
    // A "silver" member is the new total, while a count in "goods" is a gain. From 1000, a total
    // of 1500 yields a gain of 500 under 5002, and a lower total yields none. With total 1600 and
    // 600 listed, the 600 must be booked once, not twice.
    const struct {
        const char* reply;
        // One of the enum's values, not a mask. Listed silver without a total is only named when
        // plain, and is put on the balance when added: 1000 stays 1000 or becomes 1600.
        int flags;
        Amounts gained;
        int silver, pvpCoin, glory;
    } cases[] = {
        {R"({})", plain, {}, 1000, 10, 20},
        {R"({"silver": 1500})", plain, {{5002, 500}}, 1500, 10, 20},
        {R"({"silver": 400})", plain, {}, 400, 10, 20}, // paid
        {R"({"silver": "x", "goods": 3})", plain, {}, 1000, 10, 20},
        // The total holds what the list names.
        {R"({"silver": 1600, "goods": [{"goodID": 5002, "count": 600}]})", plain, {{5002, 600}}, 1600, 10, 20},
        {R"({"silver": 1600, "goods": [{"goodID": 5002, "count": 600}]})", added, {{5002, 600}}, 1600, 10, 20},
        {R"({"goods": [{"goodID": 5002, "count": 600}]})", plain, {{5002, 600}}, 1000, 10, 20},
        {R"({"goods": [{"goodID": 5002, "count": 600}]})", added, {{5002, 600}}, 1600, 10, 20},
        {R"({"goods": [{"goodID": 5205, "count": 7}]})", plain, {{5205, 7}}, 1000, 10, 27},
        // Other replies count things of theirs under the arena coin's name.
        {R"({"arenaCoin": 99})", plain, {}, 1000, 10, 20},
        {R"({"arenaCoin": 15, "goods": [{"goodID": 5010, "count": 5}]})", plain, {{5010, 5}}, 1000, 15, 20},
        {R"({"goods": [[{"goodID": 5013, "count": 2}], [{"goodID": 5013, "count": 1}]]})",
         nested,
         {{5013, 3}},
         1000,
         10,
         20},
        {R"({"goods": [{"goodID": 999999, "count": 2}, {"goodID": 5012, "count": 4}]})",
         plain,
         {{5012, 4}},
         1000,
         10,
         20},
        {R"({"curCount": {"5014": 8}, "goods": [{"goodID": 5014, "count": 3}]})", plain, {{5014, 3}}, 1000, 10, 20},
        {R"({"curMakeGood": {"goodID": 101, "id": "n1"}})", plain, {{101, 1}}, 1000, 10, 20},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.reply);
        // These three start afresh in each row, but the consumables do not: what the rows bring of
        // them adds up until the check after the loop.
        history->setMoney(1000);
        history->setPvpCoin(10);
        history->setGlory(20);
        EXPECT_EQ(history->onHttpGoodsAdd(json(c.reply), true, c.flags == nested, c.flags == added), c.gained);
        EXPECT_EQ(history->getMoney(), c.silver);
        EXPECT_EQ(history->getPvpCoin(), c.pvpCoin);
        EXPECT_EQ(history->getGlory(), c.glory);
    }
    // 5012 had 5 and got 4; 5013 got 2 and 1 from the two nested lists; 5014 stands at the 8 that
    // curCount gives as its total, without the listed 3 on top. The unknown 999999 leaves no
    // entry.
    EXPECT_EQ(history->consumableCounts, (Amounts{{5012, 9}, {5013, 3}, {5014, 8}}));
}

TEST_F(Rewards, TreasuresKeepWhatMakesThemSpecial) {
    history->onHttpGoodsAdd(json(R"({"goods": [{"goodID": 101, "id": "n7", "CE": 50, "m_iReworkedNum": 2, "boxID": 4040,
        "goodSTlv": 12, "sts": [3201, 3211], "attach": [0, 3221], "RandomAttr": {"atk": 3, "fortune": 4}}]})"),
                            true, false, false);
    ASSERT_EQ(history->bagGoods.size(), 1);
    // Only reached when the bag holds exactly one item, because the ASSERT above leaves the test
    // otherwise.
    const HistoryGoods* item = history->bagGoods.elementAt(0);
    EXPECT_EQ(item->getNetIdS(), "n7");
    EXPECT_EQ(item->getGoodCE(), 50);
    EXPECT_EQ(item->getReworkedNum(), 2);
    EXPECT_EQ(item->getBoxId(), 4040);
    EXPECT_EQ(item->getStrengLv(), 12);
    // The place in the list decides the key: "sts" counts in steps of 6, so its second entry lands
    // at 12, and "attach" in steps of 10. A 0 keeps its place instead of being dropped.
    EXPECT_EQ(item->getStrSeidArr(), (Amounts{{6, 3201}, {12, 3211}}));
    EXPECT_EQ(item->getEnchantSeidArr(), (Amounts{{10, 0}, {20, 3221}}));
    // The sum of the random attributes, 3 + 4.
    EXPECT_EQ(item->getAllRandomAttr(), 7);
    EXPECT_EQ(history->getGoodsNum(101), 1);
    history->packGoodsReduce(101, "n7", 1);
    EXPECT_EQ(history->getGoodsNum(101), 0);
}

TEST_F(Rewards, GeneralsJoinTheRoster) {
    history->onHttpGoodsAdd(json(R"({"hero": [{"heroID": 5, "lv": 9}, {"heroID": 9999}],
                                     "goods": [{"goodID": 7506, "count": 1}]})"),
                            true, false, false);
    // Good 7506 brings general 6, and the unknown 9999 is passed over. In actorMap a general sits
    // at his number less one, so general 5 is at 4. The one who came as a good, without a level in
    // the reply, starts at 3.
    EXPECT_EQ(history->getOwnHeroList(), (Amounts{{5, 1}, {6, 1}}));
    EXPECT_EQ(history->actorMap[4]->GetActorLv(), 9);
    EXPECT_EQ(history->actorMap[5]->GetActorLv(), 3);
    // Whoever is there already keeps what he has become.
    history->onHttpGoodsAdd(json(R"({"goods": [{"goodID": 7505, "count": 1}]})"), true, false, false);
    // Good 7505 stands for general 5 again; he must neither fall back to level 3 nor be listed a
    // second time.
    EXPECT_EQ(history->actorMap[4]->GetActorLv(), 9);
    EXPECT_EQ(history->ownHeroIndexList.size(), 2u);
}

TEST_F(Rewards, CostsAreTakenWholeOrNotAtAll) {
    history->onHttpConsumeReduce(json(R"({"consume": [{"goodID": 5012, "count": 2}, {"goodID": 5001, "count": 50},
                                                      {"goodID": 5014, "count": 1}]})"));
    // 5 less 2 leaves 3. The 5001 entry does not touch gold here, and 5014, of which there was
    // none, must not appear with a count below zero.
    EXPECT_EQ(history->consumableCounts, (Amounts{{5012, 3}}));
    EXPECT_EQ(history->getGold(), 100);
    // The silver would suffice, but only 3 of 5012 are left. Nothing may be taken before every
    // cost is known to be covered, so silver stays at 1000.
    EXPECT_FALSE(history->ReduceNetGoods({{5002, 400}, {5012, 4}}, 0));
    EXPECT_EQ(history->getMoney(), 1000);
    EXPECT_TRUE(history->ReduceNetGoods({{5002, 400}, {5012, 3}}, 0));
    EXPECT_EQ(history->getMoney(), 600);
    EXPECT_EQ(history->getConsumeNum(5012), 0);
}

// A money bar that may close another one when it hears something.
struct Bar : EventDelegate {
    void updateMoneyShow(std::string key) override {
        heard += key + " ";
        // Runs while the balance is still being announced, so the list of listeners shrinks under
        // the loop that calls them.
        if (closes) history->removeMonyShow(closes);
    }
    std::string heard;
    EventDelegate* closes = nullptr;
};

TEST_F(Rewards, ListenersHearOfBalancesWhileTheyAreThere) {
    Bar first, second;
    history->addMoneyShow(&first);
    history->addMoneyShow(&second);
    {
        // Goes out of scope without being removed; the announcements below must not reach its dead
        // address.
        Bar forgotten;
        history->addMoneyShow(&forgotten);
    }
    history->setMoney(5);
    history->setGuildCoin(5);
    // first hears of gold before second and removes it, so second must miss that very
    // announcement. The guild coin is not announced to either.
    first.closes = &second;
    history->setGold(5);
    EXPECT_EQ(first.heard, "money gold ");
    EXPECT_EQ(second.heard, "money ");
    history->removeMonyShow(&first);
}

} // namespace
