/*
 * Checks the posts that generals can hold: opening one costs silver and tokens and strengthens
 * everybody, while holding one strengthens its holder alone. The fixture logs the veteran in and
 * opens the main page, from which a post's page and then the roster are reached. Percentages are
 * compared before and after each step, and again after a new login, so that client and server have
 * to agree.
 */
#include "screens/posts/Posts.h"
#include "data/GameIds.h"
#include "data/PostRules.h"
#include "screens/posts/PositionMainLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "tests/screens/mail/ClaimTest.h"

namespace {

constexpr int kGuanYu = 2, kZhaoYun = 4, kZhugeLiang = 5;
constexpr int kHeldPost = 2, kVacantPost = 4, kClosedPost = 15, kHighPost = 12;

struct Opener : EventDelegate {
    void updateShow(int what) override { heard = what; }
    // Closing the page reports 0, so the start value has to be another number to tell that from
    // silence.
    int heard = -1;
};

class Posts : public ClaimTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
        openScreen(PositionMainLayer::create(&opener));
        frames(2);
    }
    void openInfo(int postId) {
        tapOn(Fmt("post%d", postId));
        ASSERT_TRUE(opened("PositionInfoLayer"));
    }
    // The post must be vacant, because only then does a tap on its holder open the roster. After
    // the server's answer the post's page closes by itself.
    void appoint(int postId, int heroId) {
        openInfo(postId);
        tapOn("holder");
        auto* roster = dynamic_cast<ActorListLayer*>(opened("ActorListLayer"));
        ASSERT_TRUE(roster);
        roster->RunFunction(heroId);
        tapOn("battleBtn", roster);
        ASSERT_TRUE(untilAnswered());
        EXPECT_FALSE(opened("PositionInfoLayer"));
    }
    // This goes past the roster, so it can name generals that the roster might not offer.
    bool isGranted(int postId, int heroId) {
        return !ask("setPostToHero", NetForm::ofPlayer().add("id", postId).add("heroID", heroId)).isNull();
    }
    static HistoryActor& general(int heroId) { return *history->actorMap.at(heroId - 1); }
    static int powerOf(int heroId) { return general(heroId).effectPercent[kPower]; }

    Opener opener;
};

TEST_F(Posts, OpeningOneTakesItsPriceAndStrengthensEverybody) {
    const int silver = history->getMoney(), tokens = history->getConsumeNum(kPostToken);
    const int fortune = general(kZhaoYun).effectPercent[kFortune];
    tapOn("civilianBtn");
    openInfo(kClosedPost);
    EXPECT_TRUE(says("+4%"));
    tapOn("open");
    tapOn("confirm", opened("ActorPopLayer"));
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(history->getMoney(), silver - 20000);
    EXPECT_EQ(history->getConsumeNum(kPostToken), tokens - 10);
    EXPECT_TRUE(says("100/110"));
    // Opening another post must leave those that are already held as they were.
    EXPECT_EQ(postHolder(kHeldPost), kGuanYu);
    tapOn("close", opened("PositionMainLayer"));
    EXPECT_EQ(opener.heard, 0);

    logInAgain();
    EXPECT_EQ(history->postExp, 100);
    EXPECT_EQ(history->getConsumeNum(kPostToken), tokens - 10);
    EXPECT_EQ(general(kZhaoYun).effectPercent[kFortune], fortune + 4);
}

TEST_F(Posts, AGeneralHoldsOneAtATimeAndCanBeSentAway) {
    const int holder = powerOf(kGuanYu), other = powerOf(kZhaoYun);
    appoint(kVacantPost, kGuanYu);
    // An open post without a holder stays in the map with 0; a post that is not open has no entry.
    EXPECT_EQ(history->postHeroMap,
              (std::map<int, int>{{1, 0}, {2, 0}, {3, 0}, {4, kGuanYu}, {13, 0}, {14, kZhugeLiang}}));
    // He loses the 8 of the post he leaves and gains the 12 of the new one, so 4 more in all; both
    // at once would be wrong.
    EXPECT_EQ(powerOf(kGuanYu), holder - 8 + 12);

    // With a holder in place, the same tap asks whether to send him away instead of opening the
    // roster.
    openInfo(kVacantPost);
    tapOn("holder");
    tapOn("sure", opened("DJPopLayer"));
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(powerOf(kGuanYu), holder - 8);
    close("PositionInfoLayer");
    appoint(kVacantPost, kZhaoYun);
    EXPECT_EQ(powerOf(kZhaoYun), other + 12);

    // A copy is needed, since the login fills the map anew.
    const std::map<int, int> posts = history->postHeroMap;
    logInAgain();
    EXPECT_EQ(history->postHeroMap, posts);
    EXPECT_EQ(powerOf(kGuanYu), holder - 8);
    EXPECT_EQ(powerOf(kZhaoYun), other + 12);
}

TEST_F(Posts, TheServerOpensAndFillsOnlyWhatItMay) {
    const auto opens = [this](int postId) { return !ask("openPost", NetForm::ofPlayer().add("id", postId)).isNull(); };
    // One post that is open already, one that is too high and one that does not exist.
    for (const int postId : {kHeldPost, kHighPost, 99}) EXPECT_FALSE(opens(postId)) << postId;
    const struct {
        int postId, heroId;
        const char* reason;
    } cases[] = {{1, kGuanYu, "takes no general"},
                 {kVacantPost, kZhugeLiang, "another class"},
                 {kVacantPost, 999, "nobody"},
                 {kClosedPost, kGuanYu, "not open"}};
    for (const auto& [postId, heroId, reason] : cases) EXPECT_FALSE(isGranted(postId, heroId)) << reason;
    logIn();
    EXPECT_FALSE(opens(1)) << "a new player";
}

TEST_F(Posts, OpenPostsAreSummedUp) {
    tapOn("attributes");
    Node* sums = opened("PositionAttrLayer");
    ASSERT_TRUE(sums);
    // The search is limited to this layer, as the page beneath it may show the same texts.
    for (const char* text : {"攻击力", "精神力", "防御力", "+3%", "+4%"}) EXPECT_TRUE(says(text, sums)) << text;
    EXPECT_FALSE(says("+8%", sums)) << "is for the holder alone";
}

} // namespace
