/*
 * Checks the rankings from three sides: how entries are read from JSON, what the open window
 * shows, and what the server answers when asked directly. The window tests log in, open the layer
 * through a request or with a reply of their own, and choose tabs by button name, waiting for the
 * answer after each tap. What they expect is worked out from the sample players' records and not
 * from the server's lists. Praise is followed through the buttons and through plain requests,
 * where the clock decides what is allowed.
 */
#include "core/ChessApplication.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/rankings/AllRankBgLayer.h"
#include "screens/rankings/AllRankTableView.h"
#include "server/Clock.h"
#include "server/SamplePlayers.h"
#include "server/Treasures.h"
#include "tests/ServerTest.h"

namespace {

class Rankings : public ServerTest {
protected:
    void open() {
        GetNetDateTool::getInstance()->sendDataWithGametoken("getAllRankingList");
        ASSERT_TRUE(until([this] { return opened("AllRankBgLayer") != nullptr; }));
        frames(2);
    }
    // For buttons that ask the server: the answer has to be in and the list given a moment before
    // a test reads it.
    void choose(const std::string& button) {
        tapOn(button);
        ASSERT_TRUE(untilAnswered());
        seconds(0.2f);
    }
    void openChampions() {
        // The group is opened before its entry is tapped, as the entries belong to it.
        open();
        choose("rankGroup1");
        choose("rankEntry1_2");
    }
    AllRankTableView* list() const { return static_cast<AllRankTableView*>(opened("AllRankTableView")); }
    static std::string text(const std::string& label, Node* root = nullptr) {
        return find<Label>(label, root)->getString();
    }
    CloudClient::Reply ask(const char* function, CloudClient::Fields fields = {},
                           const CloudClient::Fields& bodyOnly = {}) {
        // The token of the current login goes in front of the caller's fields, so a test has to
        // log in first. fields is a copy, and the caller's own stays as it was.
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return client().call(function, fields, bodyOnly);
    }
};

} // namespace

// Four inputs leave two entries. The rank "7" is text and not taken, so that entry stands under 0;
// the bare 5 adds nothing; the later rank 4 replaces "early". In fashionObj the key "x" counts as
// 0, and "12" is dropped because its count is text.
TEST(RankEntries, TakeOnlyMembersOfTheRightType) {
    RankList list;
    addRankEntries(list, parseJson(R"([{"rank": 4, "nickname": "early"}, {"rank": "7", "faceBG": 3}, 5,
        {"rank": 4, "nickname": "lord", "guildname": "guild", "fashionObj": {"3": 2, "x": 7, "12": "5"}}])"),
                   kGuildRanking);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0]->getFace(), 1);
    // In a guild ranking the guild's name takes the place of the nickname, though the entry has
    // both.
    EXPECT_EQ(list[4]->getNickName(), "guild");
    EXPECT_EQ(list[4]->getType(), kGuildRanking);
    EXPECT_EQ(list[4]->fashionCounts, (std::map<int, int>{{0, 7}, {3, 2}}));
}

TEST_F(Rankings, EveryTabHasThePlayerAmongTheRivalsInTheOrderOfTheRecords) {
    logInVeteran();
    open();
    choose("rankGroup1");
    // The expected records are kept by nickname, the one thing by which a shown row can be matched
    // to its player.
    std::map<std::string, const Json::Value> records{{history->playerInfo->getName(), veteranRecord(1, 0)}};
    for (int index = 0; index < kRivals; ++index) records.emplace(rivalNickname(index), rivalRecord(index, 1, 0));
    // With a ladder the score is read from the record, 1000 if there is none yet. Without one it
    // is the number of goods that show exactly the wanted stars.
    const auto scoreOf = [](const Json::Value& player, int stars, const char* ladder) {
        if (ladder) return jsonInt(player["ladders"][ladder], "score", 1000);
        int count = 0;
        for (const Json::Value& item : player["goods"]) count += shownStar(treasureDesign(item)) == stars;
        return count;
    };
    // Each tab uses either stars or ladder; a null ladder makes scoreOf count goods.
    const struct {
        const char* button;
        int stars;
        const char* ladder;
    } tabs[] = {{"rankEntry0_0", 7, nullptr},
                {"rankEntry0_1", 8, nullptr},
                {"rankEntry0_2", 9, nullptr},
                {"rankEntry1_0", 0, "arenaWarSuccess"},
                {"rankEntry1_1", 0, "gloriousWarSuccess"}};
    for (const auto& tab : tabs) {
        SCOPED_TRACE(tab.button);
        choose(tab.button);
        // One row more than there are rivals, since the player stands among them. The loop below
        // counts on it.
        ASSERT_TRUE(list()->getShowElem(kRivals + 1));
        for (int rank = 1; rank <= kRivals + 1; ++rank) {
            const RankDataElem& row = *list()->getShowElem(rank);
            EXPECT_EQ(row.getScore(), scoreOf(records.at(row.getNickName()), tab.stars, tab.ladder));
            // Each row is held against the one above, and equal scores may follow each other. For
            // rank 1 the max gives 1 again, so it meets itself.
            EXPECT_LE(row.getScore(), list()->getShowElem(std::max(rank - 1, 1))->getScore());
            if (row.getNickName() != history->playerInfo->getName()) continue;
            // The player's own line shows the first three places as letters: rank 2 is "b", rank 4
            // is "4".
            EXPECT_EQ(text("downTxt1"), rank <= 3 ? std::string(1, "abc"[rank - 1]) : std::to_string(rank));
            EXPECT_EQ(text("downTxt4"), std::to_string(row.getScore()));
        }
        // Equal scores throughout would pass the order check above, so the list has to fall
        // somewhere.
        EXPECT_GT(list()->getShowElem(2)->getScore(), list()->getShowElem(kRivals)->getScore());
    }
}

TEST_F(Rankings, ListsKeepTheirPlacesAndFacesOpenCards) {
    logIn();
    open();
    EXPECT_FALSE(find("rankEntry1_1")) << "a beginner has only the arena";
    // Scrolled away from the top, so that the place found again later differs from the 0 of a
    // freshly chosen tab.
    list()->scrollToItem(20);
    const float place = list()->getScrolled();
    choose("rankEntry0_1");
    EXPECT_EQ(list()->getScrolled(), 0);
    choose("rankEntry0_0");
    EXPECT_EQ(list()->getScrolled(), place);

    // Only the face opens a card; a tap on the name must do nothing, even after the server had
    // time to answer.
    tapOn("nameLab", list()->cellOf(22));
    untilAnswered();
    EXPECT_FALSE(opened("PlayerLayer"));
    // Cells count from 0 and ranks from 1, so cell 22 holds rank 23. The second line is the
    // player's own below the list.
    const std::pair<Node*, std::string> faces[] = {{list()->cellOf(22), list()->getShowElem(23)->getNickName()},
                                                   {find("downBgSp"), "刘玄德"}};
    for (const auto& [line, nickname] : faces) {
        tapOn("topBottomBg", line);
        ASSERT_TRUE(until([this] { return opened("PlayerLayer") != nullptr; }));
        EXPECT_TRUE(findIf(opened("PlayerLayer"), [name = nickname](Node* node) {
            const auto* label = dynamic_cast<Label*>(node);
            // The card may put something in front of the name, so only the end of the label is
            // compared.
            return label && label->getString().ends_with(name);
        })) << nickname;
        close("PlayerLayer");
    }
    tapOn("close", opened("AllRankBgLayer"));
    EXPECT_FALSE(opened("AllRankBgLayer"));
}

TEST_F(Rankings, ThePraiseGoesToThePlayerWhoIsShown) {
    logInVeteran();
    // The opening reply names somebody else than the round that is fetched.
    openScreen(AllRankBgLayer::create(parseJson(R"({"highRank": [{"rank": 2, "nickname": "nobody"}]})")));
    frames(2);
    choose("rankGroup1");
    choose("rankEntry1_2");
    choose("btn1");
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(history->playerInfo->getDayGive(), 2);
    // Once praised, the button gives way to its inactive twin, and the two are not shown together.
    EXPECT_FALSE(isShown("btn0"));
    EXPECT_TRUE(isShown("btnNoS0"));

    // The three rounds form a ring, and the latest, 3, is shown first. Next leads from 3 to 1 and
    // on to 2, previous back to 1 and from there to 3. Only round 3 carries the praise given
    // above.
    for (const auto& [arrow, round] :
         {std::pair{"nextRound", 1}, {"nextRound", 2}, {"previousRound", 1}, {"previousRound", 3}}) {
        choose(arrow);
        EXPECT_EQ(text("titleLab"), Fmt(LL("ddsj"), round));
        EXPECT_EQ(text("btnLab1"), round == 3 ? "+1" : "+0");
    }
    close("AllRankBgLayer");
    // Opened afresh, the window has the praise from the server and not from what it remembered.
    openChampions();
    EXPECT_EQ(text("btnLab1"), "+1");
}

TEST_F(Rankings, OnePraiseADayForTheLatestRoundsBest) {
    // The beginning of a week fixes which round is the latest, whatever the time at which the test
    // starts.
    options.clock->advance(leftOf(kWeek, options.clock->now()) + kHour);
    logInVeteran();
    const Json::Value best = ask("highGetMothInfo").result["info"]["3"][0]["nickname"];
    const auto praise = [&](int rank) { return ask("giveHighPlayer", {{"nickname", best}, {"rank", rank}}); };
    // The name is right each time and only the rank is wrong; these refusals must not use up the
    // day's praise, as the next request shows.
    for (const int wrongRank : {0, 2, 4}) EXPECT_EQ(praise(wrongRank).body["code"], 666) << wrongRank;
    const int silver = jsonInt(praise(1).result, "silver");
    // The second praise of the same day is refused, and the silver stays as it was. A day later it
    // is granted and adds 2000.
    EXPECT_EQ(praise(1).body["code"], 666);
    options.clock->advance(kDay);
    EXPECT_EQ(jsonInt(praise(1).result, "silver"), silver + 2000);
    // Round 4 is still running at this time and cannot be looked up yet.
    EXPECT_EQ(ask("highGetMothInfo", {}, {{"needRound", 4}}).body["code"], 666);

    // With the day above this makes seven, so the week turns and the current round goes from 4 to
    // 5.
    options.clock->advance(6 * kDay);
    logInVeteran();
    const Json::Value past = ask("highGetMothInfo", {}, {{"needRound", 3}}).result;
    EXPECT_EQ(past["curRound"], 5);
    // Two praises were granted, one on each day; the refused ones have left no trace in the total.
    EXPECT_EQ(past["info"]["3"][0]["give_total"], 2);
}
