// The story hall: its chapters, their scenes, and the way to a scene's battle.
#include <gmock/gmock.h>

#include "screens/story_hall/RomanceContentDialog.h"
#include "screens/story_hall/RomanceContentLayer.h"
#include "screens/story_hall/RomanceTableView.h"
#include "tests/screens/campaign/CampaignTest.h"
#include "ui/generals/HeroListLayer.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kOwned = 1, kAlsoOwned = 2, kMissing = 433, kAlsoMissing = 434;

class StoryHallTest : public CampaignTest {
protected:
    void openHall() {
        openScreen(RomanceTableView::create());
        frames();
    }
    void tapAndWait(const std::string& name, Node* root = nullptr) {
        tapOn(name, root);
        seconds(0.5f);
    }
};

TEST_F(StoryHallTest, AChapterOpensWithItsStageAndAllItsGenerals) {
    changesOneSide();
    const struct {
        int stage;
        IntMap generals;
        bool isOpen;
        std::map<int, int> listed;
    } cases[] = {{0, {}, true, {}},
                 {108, {{0, 0}, {1, kOwned}}, true, {}},
                 {506, {{0, kOwned}}, false, {{0, kOwned}}},
                 {108, {{0, 0}, {1, kOwned}, {2, kMissing}}, false, {{0, kOwned}, {1, kMissing}}}};
    progress->addFirstPass(4401);
    for (const auto& one : cases) {
        NetStory chapter = *vxData->m_mNetStory[44];
        chapter.warid_con = one.stage;
        chapter.hero_con = one.generals;
        const RomanceShowData row = RomanceShowData::of(chapter);
        EXPECT_EQ(row.isOpen, one.isOpen);
        EXPECT_EQ(row.speed, one.isOpen ? 33 : 0);
        EXPECT_EQ(row.mapConName, one.isOpen ? "" : "完成汉室倾颓");
        EXPECT_EQ(row.heroConMap, one.listed);
    }
}

TEST_F(StoryHallTest, MissingGeneralsAreListedFirst) {
    const auto* list = HeroListTableView::create({{0, kOwned}, {1, kAlsoMissing}, {2, kAlsoOwned}, {3, kMissing}});
    EXPECT_THAT(list->getHeroIds(), testing::ElementsAre(kAlsoMissing, kMissing, kOwned, kAlsoOwned));
}

TEST_F(StoryHallTest, RewardsStandSixInARowAboveThoseOfTheFirstVictory) {
    Node* body = RomanceContentWarInfoLayer::create(4304);
    const float caption = uiPicture("img_ui/yyt/text_1.png")->getContentSize().height;
    EXPECT_EQ(find("firstReward5", body)->getPosition(), Vec2(320, 120));
    EXPECT_EQ(find("firstReward6", body)->getPosition(), Vec2(20, 60));
    EXPECT_EQ(find("reward0", body)->getPosition(), Vec2(20, 120 + 8 + caption + 10 + 60 - 6));
}

TEST_F(StoryHallTest, ALockedChapterOnlyNamesItsGeneralsAndHelpComesOnce) {
    openHall();
    EXPECT_TRUE(close("ActorDetailGuideLayer"));
    tapAndWait("right");
    tapAndWait("right");
    Node* locked = find("chapter44");
    ASSERT_TRUE(locked);
    picture("story-hall-locked");
    tap(locked->convertToWorldSpace({110, 30}));
    EXPECT_FALSE(opened("RomanceContentLayer"));
    tapAndWait("menuItem1", locked);
    EXPECT_TRUE(says("曹操", opened("HeroListLayer")));
    tap(Vec2(20, 20));
    seconds(0.5f);
    EXPECT_FALSE(opened("HeroListLayer"));

    tapAndWait("left");
    tapAndWait("chapter41");
    EXPECT_FALSE(opened("RomanceTableView"));
    tapAndWait("close", opened("RomanceContentLayer"));
    EXPECT_FALSE(opened("RomanceContentLayer"));
    EXPECT_FALSE(opened("ActorDetailGuideLayer"));
    tapAndWait("close", opened("RomanceTableView"));
    EXPECT_FALSE(opened("RomanceTableView"));
}

TEST_F(StoryHallTest, OnlyAnOpenSceneLeadsToItsBattle) {
    openScreen(RomanceContentLayer::create(41));
    frames();
    EXPECT_TRUE(isShown("selected", find("4101")));
    tapAndWait("4102");
    EXPECT_FALSE(isShown("selected", find("4101")));
    tapAndWait("battleBtn");
    EXPECT_FALSE(opened("ActorListLayer"));
    tap(Vec2(20, 20));
    EXPECT_FALSE(opened("RomanceContentDialog"));

    tapAndWait("4101");
    tapAndWait("battleBtn");
    Node* roster = opened("ActorListLayer");
    ASSERT_TRUE(roster);
    tapAndWait("general1", roster); // the scene's own general does not go alone
    tapAndWait("battleBtn", roster);
    until([&] { return opened("BattleTitleLayer") != nullptr; });
    EXPECT_TRUE(opened("BattleTitleLayer"));
    EXPECT_EQ(history->battleType, kStoryHallBattle);
    EXPECT_EQ(history->curWarId, 4101);
}

TEST_F(StoryHallTest, TheServerAdmitsOwnGeneralsToOpenScenes) {
    CloudClient other = client();
    other.enter("player01", "刘玄德");
    const struct {
        int warId;
        const char* team;
        bool isAdmitted;
    } cases[] = {{4101, "[1, 2]", true}, {4102, "[1, 2]", false}, {4201, "[1, 2]", false},
                 {4101, "[]", false},    {4101, "[1, 1]", false}, {4101, "[1, 433]", false}};
    for (const auto& [warId, team, isAdmitted] : cases) {
        const CloudClient::Reply reply = other.call(
            "VerificationWar", {{"gameToken", other.gameToken}, {"warID", warId}, {"heroes", parseJson(team)}});
        EXPECT_EQ(jsonMember(reply.result, "id").isString(), isAdmitted) << warId << team << reply.text;
    }
}

} // namespace
