#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/paid_events/SevenDaysData.h"
#include "screens/paid_events/SevenDaysMainLayer.h"
#include "server/Clock.h"
#include "server/OlderGoals.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

class FirstWeek : public ShopTest {
protected:
    void SetUp() override { ServerTest::SetUp(); }

    void openGoals() {
        closeScreens();
        GetNetDateTool::getInstance()->sendSevenDaysRequest();
        untilAnswered();
        frames(2);
    }
    Amounts tapAndSeeChange(const std::string& button, Node* root = nullptr) {
        const Amounts before = holdings();
        tapOn(button, root);
        if (Node* question = opened("DJPopLayer")) tapOn("sure", question);
        untilAnswered();
        close("TakeGoodsLayer");
        frames(2);
        return changeSince(before);
    }
    Json::Value claim(int goal, int tab, int type) {
        return ask("newPlayerWeekActivityGet", {{"id", goal}, {"mid", tab}, {"mtype", type}});
    }
    std::vector<Json::Value> treasureMails() {
        std::vector<Json::Value> found;
        const Json::Value mails = ask("getAllEmail")["allEmail"];
        for (const Json::Value& mail : mails)
            if (mail["title"] == "七日秘藏") found.push_back(mail);
        return found;
    }
};

// He has three generals from the start. Of the treasures only the first is due at his level, until the week ends.
TEST_F(FirstWeek, PaysGoalsOnceAndMailsTheTreasuresThatWerePaidFor) {
    constexpr int kThreeGenerals = 13;
    logIn();
    EXPECT_TRUE(ask("GameTimer")["weekLimitActivityHot"].asBool());
    openGoals();
    EXPECT_EQ(tapAndSeeChange("btn", find("quest13")), (Amounts{{kJadeSeal, 30}}));
    EXPECT_TRUE(claim(kThreeGenerals, -1, 1).isNull()) << "once";
    EXPECT_TRUE(claim(-1, 1, 1).isNull()) << "one goal is not enough";
    EXPECT_TRUE(claim(-1, 1, 2).isNull()) << "nothing is paid yet";
    EXPECT_FALSE(ask("GameTimer")["weekLimitActivityHot"].asBool());

    tapOn("btn_buy");
    EXPECT_EQ(tapAndSeeChange("zhifubao"), (Amounts{{kVipExp, 300}}));
    EXPECT_TRUE(says(LL("rmbgiftfinish")));
    EXPECT_TRUE(isShown("text_receive", find("treasure1")));
    EXPECT_FALSE(isShown("text_receive", find("treasure2"))) << "from the second level on";
    EXPECT_TRUE(ask("createOrder", {{"payType", "ALIPAY"}, {"id", "novice_seven"}}).isNull());

    closeScreens();
    options.clock->advance(kWeek);
    for (int login = 0; login < 2; ++login) {
        logIn();
        const std::vector<Json::Value> mails = treasureMails();
        ASSERT_EQ(mails.size(), 1u);
        EXPECT_EQ(mails[0]["goods"].size(), 7u);
    }
    EXPECT_TRUE(ask("newPlayerWeekActivityData").isNull());
    EXPECT_EQ(history->playerInfo->getSevenDaysActivityOpen(), 1);
}

TEST(OlderGoals, ReadTheirTargetByTheirKind) {
    const struct {
        int type;
        IntMap need;
        int target;
    } cases[] = {{6, {{0, 300}}, 0},
                 {3, {{0, 105}}, 1},
                 {10, {{0, 4}, {1, 10}}, 4},
                 {2, {{0, 7}}, 7},
                 {19, {{0, 5}, {1, 6}, {2, 9}}, 3},
                 {7, {{0, 4}, {1, 10}}, 10}};
    for (const auto& [type, need, target] : cases) {
        SevenDaysNetActivityData row;
        row.Type = type;
        row.Need = need;
        EXPECT_EQ(goalTarget(row), target) << type;
    }
}

TEST_F(FirstWeek, TheOlderGoalsPayAndSellOnceADay) {
    logInVeteran();
    const Json::Value reply = ask("newPlayerWeekActivityData", {{kOlderGoalsField, 1}});
    openScreen(SevenDaysMainLayer::create(reply));
    frames(2);
    EXPECT_EQ(tapAndSeeChange("claim1"), (Amounts{{kSilver, 1000}, {kJadeSeal, 5}}));
    EXPECT_FALSE(find("claim1"));
    tapOn("type4");
    frames(2);
    picture("older-goals-pack");
    EXPECT_EQ(tapAndSeeChange("buy"), (Amounts{{kGold, -60}, {kSilver, 10000}, {kJadeSeal, 80}}));
    EXPECT_TRUE(ask("newPlayerWeekActivityBuy", {{"id", 10}}).isNull()) << "once";
    EXPECT_TRUE(ask("newPlayerWeekActivityBuy", {{"id", 31}}).isNull()) << "tomorrow's";
    EXPECT_TRUE(ask("newPlayerWeekActivityGet", {{"id", 22}}).isNull()) << "tomorrow's";
}

} // namespace
