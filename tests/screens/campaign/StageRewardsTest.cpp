#include "platform/PaymentTool.h"
#include "screens/campaign/WarGetItemBuyLayer.h"
#include "screens/campaign/WarGetItemsLayer.h"
#include "tests/screens/campaign/CampaignTest.h"

namespace {

class StageRewards : public CampaignTest {
protected:
    Node* cell(int awardId, AwardKind kind) const {
        return find(kind == kNormalAward ? "layout_normal" : "layout_luxury", find(Fmt("award%d", awardId)));
    }
    std::string stateOf(int awardId, AwardKind kind) const {
        std::string marks;
        for (const std::string mark : {"lock", "condition", "can_receive", "has_receive"})
            if (isShown("img_" + mark, cell(awardId, kind))) marks += mark + ' ';
        return marks;
    }
    void claim(int awardId, AwardKind kind) {
        tapOn("animation", cell(awardId, kind));
        EXPECT_TRUE(close("TakeGoodsLayer", true));
    }
    bool awardsWait() const { return isShown("red_point", find("btn_get_item")); }

    // Past the screens, which would not ask for most of these.
    bool isGranted(const char* function, const NetForm& form) {
        changesOneSide();
        std::optional<bool> granted;
        ITools::getInstance()->call(function, form, scene, [&](const Json::Value&) { granted = true; },
                                    {.onFailure = [&] { granted = false; }});
        EXPECT_TRUE(until([&] { return granted.has_value(); }));
        return granted.value_or(false);
    }
};

} // namespace

TEST_F(StageRewards, AStarBoxOpensOnceAndStaysOpen) {
    openCampaign(101);
    const int gold = history->getGold(), stones = history->getGoodsCount(5013);
    EXPECT_TRUE(says("18", find("tex_star"))) << "of 21";
    EXPECT_TRUE(isShown("red_point", find("btn_2")));
    tapOn("btn_2");
    EXPECT_TRUE(says("初级强化石"));
    picture("campaign-star-box");
    tapOn("confirm", opened("AccumulateShowReward"));
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    const auto expectOpened = [&] {
        EXPECT_EQ(history->getGold(), gold + 50);
        EXPECT_EQ(history->getGoodsCount(5013), stones + 5);
        EXPECT_TRUE(isShown("btn_un_2") && !isShown("btn_2") && isShown("btn_1"));
    };
    expectOpened();
    picture("campaign-box-opened");
    logInVeteran();
    openCampaign(101);
    expectOpened();
}

TEST_F(StageRewards, ABoxWithoutItsStarsIsOnlyShown) {
    clear({501, 502});
    openCampaign(501);
    EXPECT_NEAR(find<LoadingBar>("load_jd")->getPercent(), 33.3, 0.4);
    EXPECT_TRUE(isShown("red_point", find("btn_1")));
    EXPECT_FALSE(isShown("red_point", find("btn_2")));
    tapOn("btn_2");
    tapOn("confirm", opened("AccumulateShowReward"));
    EXPECT_FALSE(opened("AccumulateShowReward") || opened("WaitingLayer") || says(LL("xjtjbmz")));
}

TEST_F(StageRewards, AwardsAreClaimedAndThePackUnlocksTheLuxuryOnes) {
    openCampaign();
    EXPECT_TRUE(awardsWait());
    tapOn("btn_get_item");
    EXPECT_EQ(stateOf(1, kNormalAward), "can_receive ");
    EXPECT_EQ(stateOf(1, kLuxuryAward), "lock condition ");
    const int silver = history->getMoney(), gold = history->getGold();
    for (int id = 1; id <= 4; ++id) claim(id, kNormalAward);
    EXPECT_EQ(history->getMoney(), silver + 5000);
    EXPECT_EQ(stateOf(1, kNormalAward), "has_receive ");
    EXPECT_FALSE(awardsWait() || isShown("red_point", find("tab0")));

    tapOn("img_lock", cell(1, kLuxuryAward));
    auto* offer = static_cast<WarGetItemBuyLayer*>(opened("WarGetItemBuyLayer"));
    ASSERT_TRUE(offer);
    offer->RunFunction(-1);
    EXPECT_EQ(stateOf(1, kLuxuryAward), "lock condition ");
    tapOn("Text_3");
    frames(2);
    tap({175, 141}); // the first way to pay, which is a test payment without Java
    ASSERT_TRUE(until([&] { return !opened("WarGetItemBuyLayer"); }));
    EXPECT_FALSE(opened("TakeGoodsLayer")) << "the pack itself holds nothing";
    EXPECT_TRUE(awardsWait() && isShown("red_point", find("tab0")));
    EXPECT_TRUE(says(LL("rmbgiftfinish")));
    claim(1, kLuxuryAward);
    EXPECT_EQ(history->getGold(), gold + 50);
    seconds(3);
    picture("campaign-awards");

    close("WarGetItemsLayer");
    logInVeteran();
    openScreen(WarGetItemsLayer::create(kNormalTab));
    frames();
    EXPECT_EQ(stateOf(1, kLuxuryAward) + stateOf(2, kLuxuryAward), "has_receive can_receive ");
    tapOn("tab1");
    EXPECT_EQ(stateOf(5, kNormalAward) + stateOf(5, kLuxuryAward), "condition lock condition ");
}

TEST_F(StageRewards, TabsEndAtTheFirstUnfinishedGroupAndTheOfferCountsWhatIsReached) {
    const auto& groups = vxData->m_mWarGetItemAward[kNormalTab]->stages;
    groups[0]->awards[3]->warId = 501;
    openScreen(WarGetItemsLayer::create(kNormalTab));
    frames();
    EXPECT_FALSE(find("tab1"));
    tapOn("btn_buy");
    EXPECT_TRUE(says("300", find("allNode")));
    EXPECT_TRUE(says("190", find("nowNode")));
}

TEST_F(StageRewards, TheServerPaysOnlyWhatIsDueAndOnce) {
    const auto box = [](int mapId, int stars) { return NetForm::ofPlayer().add("mapID", mapId).add("star", stars); };
    const auto award = [](int id, int kind) { return NetForm::ofPlayer().add("id", id).add("goodType", kind); };
    EXPECT_TRUE(isGranted("warWorldTreasureBox", box(1, 18)));
    for (const NetForm& form : {box(1, 18), box(1, 7), box(5, 6), box(99, 6)})
        EXPECT_FALSE(isGranted("warWorldTreasureBox", form)) << form.formText();
    EXPECT_TRUE(isGranted("warAward", award(1, kNormalAward)));
    for (const NetForm& form : {award(1, 1), award(1, 2), award(1, 3), award(5, 1), award(11, 1), award(99, 1)})
        EXPECT_FALSE(isGranted("warAward", form)) << form.formText();
}

TEST_F(StageRewards, BoughtTriesCostGoldAndEndForTheDay) {
    const auto buy = [this](int warId) { return isGranted("dailyBuy", NetForm::ofPlayer().add("warID", warId)); };
    const NetMapName& map = *vxData->m_mNetMapName[11];
    const int gold = history->getGold();
    EXPECT_FALSE(buy(101));
    for (int i = 0; i < map.buyCnt; ++i) EXPECT_TRUE(buy(1101));
    EXPECT_FALSE(buy(1101));
    logInVeteran();
    EXPECT_EQ(history->getGold(), gold - map.buyCnt * map.buyGold);
    EXPECT_EQ(progress->getDayBuyWarNum(1101), map.buyCnt);
    options.clock->advance(kDay);
    logInVeteran();
    EXPECT_TRUE(buy(1101));
}
