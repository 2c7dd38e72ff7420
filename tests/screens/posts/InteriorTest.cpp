/*
 * Checks research in the interior, where lines of steps are paid with silver and strengthen the
 * generals for good. The screen is used for the steps that are allowed, then a new login shows
 * whether the server has booked the same. Steps out of turn are asked of the server directly.
 */
#include "screens/posts/GameInteriorLayer.h"

#include "data/GameIds.h"
#include "tests/screens/mail/ClaimTest.h"

namespace {

class Interior : public ClaimTest {
protected:
    void select(int line) {
        tap(find(Fmt("line%d", line)));
        frames();
    }
    void research() {
        tapOn("menuItem");
        ASSERT_TRUE(untilAnswered());
    }
    bool isGranted(int id) { return !ask("interior", NetForm::ofPlayer().add("id", id)).isNull(); }
    // The map counts generals from 0, their ids from 1.
    static int hpPercentOf(int heroId) { return history->actorMap.at(heroId - 1)->effectPercent[kHpAbility]; }
};

// It is registered for exactly as long as it lives; without the removal, history would keep a
// pointer to a dead listener.
struct Listener : EventDelegate {
    Listener() { history->addMoneyShow(this); }
    ~Listener() { history->removeMonyShow(this); }
    void updateMoneyShow(std::string key) override { heard.insert(key); }
    std::set<std::string> heard;
};

TEST_F(Interior, ALineIsResearchedToItsEndAndCountsForGood) {
    // The veteran stands two steps before the end of the line, so both prices are paid: 32000 +
    // 50000 = 82000.
    constexpr int kGeneral = 4, kFarming = 1, kLastPrices = 32000 + 50000;
    logInVeteran();
    const int silver = history->getMoney(), percent = hpPercentOf(kGeneral);
    openScreen(createRef<GameInteriorLayer>());
    close("ActorDetailGuideLayer");
    select(kFarming);
    EXPECT_TRUE(says("农桑三级"));
    EXPECT_TRUE(says("6/38"));
    Listener listener;
    research();
    EXPECT_TRUE(listener.heard.contains("updateActor"));
    EXPECT_TRUE(says("农桑四级"));
    EXPECT_TRUE(says("兵力上限共提升8%。"));
    EXPECT_FALSE(isShown("fullLvSp"));
    research();
    EXPECT_TRUE(says("8/38"));
    EXPECT_TRUE(isShown("fullLvSp"));
    EXPECT_FALSE(isShown("menuItem"));
    EXPECT_EQ(history->getMoney(), silver - kLastPrices);

    logInAgain();
    EXPECT_EQ(history->getMoney(), silver - kLastPrices);
    EXPECT_EQ(hpPercentOf(kGeneral), percent + 4);
}

TEST_F(Interior, ResearchWaitsForTheLordForSilverAndForWhatLeadsToIt) {
    logIn();
    EXPECT_FALSE(isGranted(101)) << "his first level";
    openScreen(createRef<GameInteriorLayer>());
    close("ActorDetailGuideLayer");
    research();
    EXPECT_TRUE(history->getInteriorData().empty());

    logInVeteran();
    for (const int id : {103, 105, 701, 999}) EXPECT_FALSE(isGranted(id)) << id;
    EXPECT_TRUE(isGranted(601)) << "follows 101";
    openScreen(createRef<GameInteriorLayer>());
    changesOneSide();
    // Only the client's purse is emptied, and no answer is awaited after the tap: the screen
    // itself has to say that silver is lacking.
    history->setMoney(0);
    tapOn("menuItem");
    EXPECT_TRUE(says(Fmt("%s%s", LL("yinbi"), LL("buzu"))));
}

} // namespace
