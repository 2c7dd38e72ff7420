#include "screens/campaign/MainQuestDialogLayer.h"
#include "screens/campaign/WarSelectMap.h"
#include "screens/main_page/GameMainPage.h"
#include "tests/screens/campaign/CampaignTest.h"

namespace {

constexpr int kArrowTag = 999;

class StageSelection : public CampaignTest {
protected:
    std::pair<CurrentTab, int> place() const { return {campaign->getMode(), campaign->getChapterIndex()}; }
    static std::pair<CurrentTab, int> normal(int index) { return {kNormalTab, index}; }
    static std::pair<CurrentTab, int> hard(int index) { return {kHardTab, index}; }

    // The dialog's buttons that can be tapped; it is closed again.
    std::string offersOf(int warId) {
        tapOn(std::to_string(warId));
        std::string offers = opened("MainQuestDialogLayer") ? "" : "no dialog";
        for (const std::string name : {"sweep", "enter", "battle"})
            if (const auto* button = find<MenuItem>(name + "Btn"); button && button->isEnabled()) offers += name + ' ';
        close("MainQuestDialogLayer");
        return offers;
    }
    std::string figureOf(int warId) const {
        const auto& parts = find(std::to_string(warId))->getChildren();
        if (parts.empty()) return "none";
        if (!parts.front()->isVisible()) return "hidden";
        return parts.front()->getColor() == Color3B::WHITE ? "white" : "grey";
    }
};

class Opener final : public EventDelegate {
public:
    void childCallBack(Json::Value report, Node*) override { tags.push_back(MainQuestDialogLayer::tagOf(report)); }
    std::vector<int> tags;
};

} // namespace

TEST_F(StageSelection, LeadsFromTheCityThroughChaptersAndModesToTheRoster) {
    GameMainPage::setMapOffsetXNull();
    GameMainPage* city = GameMainPage::create(false, false);
    openScreen(city);
    ASSERT_NO_FATAL_FAILURE(closeOffers());
    tapOn("building2");
    ASSERT_TRUE(until([&] { return opened("WarSelectLayer"); }));
    campaign = static_cast<WarSelectLayer*>(opened("WarSelectLayer"));
    seconds(0.3f);

    tapOn("btn_left");
    EXPECT_EQ(place(), normal(0));
    for (int i = 0; i < 3; ++i) tapOn("btn_right");
    EXPECT_EQ(place(), normal(2));
    EXPECT_TRUE(says("官渡决战"));

    tapOn("mapName");
    tap(find<ListView>("normalList")->getItem(1));
    EXPECT_EQ(place(), normal(1));
    EXPECT_TRUE(isShown("Image_3", find<ListView>("normalList")->getItem(1)));
    picture("campaign-chapter-list");
    tapOn("btn_Diff");
    EXPECT_EQ(place(), hard(0)) << "where the mode's next stage is";
    EXPECT_TRUE(isShown("hardList"));
    for (const char* name : {"normalList", "img_getItems", "StationList"}) EXPECT_FALSE(isShown(name)) << name;
    tapOn("mapName");
    EXPECT_FALSE(isShown("hardList"));

    tapOn("201");
    picture("campaign-stage-dialog");
    tapOn("enterBtn");
    EXPECT_FALSE(opened("MainQuestDialogLayer"));
    EXPECT_EQ(history->battleType, kCampaignBattle);
    EXPECT_EQ(history->curWarId, 201);
    EXPECT_TRUE(close("ActorListLayer"));

    tapOn("btn_close", campaign);
    seconds(0.3f);
    EXPECT_FALSE(opened("WarSelectLayer"));
}

TEST_F(StageSelection, OpensWhereThePlayerIs) {
    const auto opensAt = [this](int warId) { return openCampaign(warId), place(); };
    EXPECT_EQ(opensAt(802), hard(2));
    EXPECT_EQ(opensAt(402), hard(0)) << "a side stage";
    EXPECT_EQ(opensAt(1101), normal(0)) << "no stage of the campaign";
    clear({301, 302, 303});
    EXPECT_EQ(opensAt(kNoWarId), normal(1));
    EXPECT_TRUE(find("501")->getChildByTag(kArrowTag));
    clear({501, 502, 503, 504, 505, 506, 901, 601, 602, 603, 604, 605, 606, 1001, 201, 202, 203, 401, 402});
    EXPECT_EQ(opensAt(kNoWarId), hard(1));
    tapOn("btn_Normal");
    EXPECT_EQ(place(), normal(1)) << "a finished mode keeps the position";
    clear({701, 702, 703, 801, 802, 803});
    EXPECT_EQ(opensAt(kNoWarId), normal(0));
}

TEST_F(StageSelection, OffersWhatTheProgressAllows) {
    forgetSideStages();
    progress->addDayWarData(102, 1);
    openCampaign();
    EXPECT_EQ(offersOf(101), "sweep enter ");
    EXPECT_EQ(offersOf(107), "enter ");
    EXPECT_EQ(offersOf(102), "") << "played today";
    EXPECT_EQ(offersOf(301), "battle ");
    EXPECT_EQ(offersOf(303), "no dialog") << "hidden";
    EXPECT_FALSE(says(LL("qtgqzgk")));
    EXPECT_EQ(offersOf(302), "");
    EXPECT_TRUE(says(LL("qtgqzgk")));

    history->setMasterLv(5);
    EXPECT_EQ(offersOf(107), "enter ");
    EXPECT_FALSE(says(LL("junzhudengjibuzu")));
    EXPECT_EQ(offersOf(108), "enter ");
    EXPECT_TRUE(says(LL("junzhudengjibuzu")));

    clear({402, 501, 502, 503, 504});
    clear({505}, 2);
    openCampaign(701);
    EXPECT_EQ(offersOf(701), "no dialog");
    EXPECT_TRUE(says(LL("ptmsswkqjy")));
    clear({506}, 1);
    EXPECT_EQ(offersOf(701), "enter ");
    EXPECT_EQ(offersOf(702), "");
}

TEST_F(StageSelection, MapShowsStarsMarksAndTheEventsAhead) {
    forgetSideStages();
    openCampaign();
    const auto& places = find("p_star", find("107"))->getChildren();
    EXPECT_TRUE(isShown("img_star", places[1]));
    EXPECT_FALSE(isShown("img_star", places[2]));
    EXPECT_EQ(figureOf(301) + figureOf(302) + figureOf(303), "whitegreyhidden");
    EXPECT_TRUE(find("301")->getChildByTag(kArrowTag));

    progress->addDayWarData(103, 1);
    static_cast<WarSelectMap*>(find("showLayer")->getChildren().front())->reloadItems();
    EXPECT_TRUE(isShown("spr_end", find("103")));
    EXPECT_FALSE(isShown("spr_end", find("104")));

    clear({301});
    openCampaign();
    EXPECT_EQ(figureOf(301) + figureOf(302) + figureOf(303), "nonewhitegrey");
    progress->addFirstPass(303);
    openCampaign(101);
    EXPECT_EQ(figureOf(302), "none") << "it lies before the next stage";
}

TEST_F(StageSelection, OrderFollowsThePrerequisitesAndSurvivesACircle) {
    vxData->m_mNetWarInfo[104]->condition_war = {{0, 302}};
    vxData->m_mNetWarInfo[301]->condition_war = {{0, 102}};
    vxData->m_mNetWarInfo[101]->condition_war = {{0, 108}};
    std::vector<int> order = Chapters::ofTables().campaignOrder();
    EXPECT_EQ(order.back(), 803);
    order.resize(10);
    EXPECT_EQ(order, (std::vector{101, 102, 301, 302, 104, 105, 106, 107, 108, 501}));
}

TEST_F(StageSelection, EveryStageOfTheSampleHasItsPlaceOnAMap) {
    const Chapters chapters = Chapters::ofTables();
    int stages = 0;
    for (const auto& [warId, war] : vxData->m_mNetWarInfo) {
        if (!chapters.placeOf(warId)) continue;
        const Chapters::Place at = *chapters.placeOf(warId);
        WarSelectMap* map = WarSelectMap::create(chapters.chaptersOf(at.mode)[at.index], kNoWarId);
        EXPECT_TRUE(find(std::to_string(warId), map)) << warId;
        ++stages;
    }
    EXPECT_GT(stages, 0);
}

TEST_F(StageSelection, ADeclinedSweepClosesTheDialog) {
    openCampaign(101);
    tapOn("101");
    tapOn("sweepBtn");
    EXPECT_TRUE(close("SweepPromptLayer"));
    EXPECT_TRUE(opened("MainQuestDialogLayer"));
    campaign->updateRTDate(0);
    EXPECT_FALSE(opened("MainQuestDialogLayer"));
}

TEST_F(StageSelection, DialogTellsLevelsAndDays) {
    const struct {
        int kind, rank, levels;
        IntMap week;
        std::string text;
        bool isSaid = true;
    } cases[] = {{2, 0, 2, {}, "等级30-35"},
                 {2, 0, 1, {}, "等级30"},
                 {2, 0, 0, {}, "等级MAX"},
                 {3, 0, 1, {{7, 1}}, "1.开放时间: 星期日"},
                 {5, 9, 1, {{3, 1}}, "2.开放时间: 星期三"},
                 {2, 0, 1, {{3, 1}}, "1.开放时间: 星期三", false},
                 {3, 0, 1, {{3, 1}, {4, 1}}, "1.开放时间: 星期三", false},
                 {3, 0, 1, {{0, 1}}, "1.开放时间: 星期零", false}};
    NetWarInfo& war = *vxData->m_mNetWarInfo[101];
    war.enemy_lv = {{0, 30}, {1, 35}};
    for (const auto& one : cases) {
        war.rank = one.rank, war.gk_lv = one.levels, war.week = one.week;
        openScreen(MainQuestDialogLayer::create(101, one.kind, nullptr, true, true));
        EXPECT_EQ(says(one.text), one.isSaid) << one.text;
        close("MainQuestDialogLayer");
    }
    EXPECT_FALSE(MainQuestDialogLayer::create(99999, 2, nullptr, true, true));
}

TEST_F(StageSelection, DialogReportsShowsItsGoodsAndClosesOnlyFromOutside) {
    vxData->m_mNetWarInfo[101]->reward = {{0, {{0, kSilver}, {1, 300}, {2, 1}}}};
    vxData->m_mNetWarInfo[101]->first_reward = {{0, {{0, 101}, {1, 1}}}};
    Opener opener;
    auto* dialog = MainQuestDialogLayer::create(101, MainQuestDialogLayer::kEventStage, &opener, false, true);
    openScreen(dialog);
    frames();
    tapOn("battleBtn");
    dialog->childCallBack(parseJson(R"({"type": "guide"})"));
    dialog->childCallBack(parseJson(R"({"type": "other"})"));
    EXPECT_EQ(opener.tags, (std::vector{3, 2}));

    EXPECT_TRUE(says("300+"));
    tapOn("reward0");
    EXPECT_TRUE(close("ConsumeInfoLayer"));
    tapOn("reward1");
    EXPECT_TRUE(close("GoodsInfoDialogLayer"));

    drag({100, 300}, {860, 300});
    drag({480, 420}, {100, 420});
    EXPECT_TRUE(opened("MainQuestDialogLayer"));
    drag({100, 300}, {100, 100});
    EXPECT_FALSE(opened("MainQuestDialogLayer"));
}
