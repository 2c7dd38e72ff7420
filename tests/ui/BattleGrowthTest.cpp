/*
 * Shows the growth tips, the damage statistics and the reference tables of the played game, and
 * checks their texts, positions and closing. The tests put a layer on the screen through the
 * fixture, touch it or let time pass, then count the open layers of its type or read its labels.
 * The statistics tests first fill the battle records in the shared history, as the damage layer
 * takes no numbers of its own.
 */
#include "tests/ui/PlayedGameTest.h"

#include "battle/records/ActorBattleGainData.h"
#include "ui/generals/ActorLevelIncrease.h"
#include "ui/generals/ActorListHurtLayer.h"
#include "ui/generals/JobWalkOrPkOrTerrainLayer.h"
#include "ui/generals/LevelOrTacticsIncrease.h"

namespace {

using BattleGrowth = PlayedGameTest;

class BattleStatistics : public PlayedGameTest {
protected:
    // The damage of the first generals.
    ActorListHurtLayer* showHurt(const std::vector<int>& dealt) {
        // Cleared first, so a second call in the same test shows just its own numbers. Damage is
        // recorded as a negative gain: 5 dealt goes in as -5 and is shown as 5.
        history->battleStats->clearData();
        for (size_t i = 0; i < dealt.size(); ++i)
            history->battleStats->setActorGainList(static_cast<int>(i), 1, -dealt[i]);
        return show(ActorListHurtLayer::create());
    }
    bool isOpen() const { return !open<ActorListHurtLayer>().empty(); }
};

} // namespace

TEST_F(BattleGrowth, ClosesByItselfAndKeepsTouches) {
    // Holds functions rather than layers, so a tip is created just before it is shown and the
    // previous one is already gone.
    const std::vector<std::function<Layer*()>> tips{
        [] { return ActorLevelIncrease::create(1); },
        [] { return ActorLevelIncrease::create(0); },
        [] { return LevelOrTacticsIncrease::create(101, 5); },
        [] { return LevelOrTacticsIncrease::create(-1, 5); },
        [] { return LevelOrTacticsIncrease::createSkill(1, 5); },
        [] { return LevelOrTacticsIncrease::createSkill(0, -3); },
    };
    for (size_t i = 0; i < tips.size(); ++i) {
        SCOPED_TRACE(i);
        show(tips[i]());
        tap({480, 270});
        EXPECT_EQ(open<GrowthTipLayer>().size(), 1u);
        // The tip must outlast the tap and 0.8 seconds, but be gone after 0.3 more, so it lives
        // for roughly one second.
        seconds(0.8f);
        EXPECT_EQ(open<GrowthTipLayer>().size(), 1u);
        seconds(0.3f);
        EXPECT_EQ(open<GrowthTipLayer>().size(), 0u);
    }
}

TEST_F(BattleGrowth, SaysWhoLearnedWhatAndWhichLevelCame) {
    // Both arguments below are one higher than the places read here: 5 leads to hero 4, and 1 to
    // skill 0.
    const std::string general = vxData->m_mDicHero[4]->getActorName();
    EXPECT_EQ(texts(show(LevelOrTacticsIncrease::createSkill(1, 5))),
              (std::vector<std::string>{LF("xidecelue", general), vxData->m_pSkillAttr[0]->name}));
    const std::vector<std::string> item = texts(show(LevelOrTacticsIncrease::create(101, 5)));
    EXPECT_EQ(item.front(), std::string(LL("wuqi")) + LL("dengjitisheng"));
    // The new level 5 is passed in, and the old one is shown as one less.
    EXPECT_EQ(item[item.size() - 2], "4    >>");
    EXPECT_EQ(item.back(), "5");
}

TEST_F(BattleStatistics, ListsTheHardestHitterFirst) {
    Node* layer = showHurt({5, 3, 8, 1});
    // Starts higher than any point of the screen. The y axis points upwards, so a smaller y on
    // each round means a lower row.
    float above = 1000;
    for (const int damage : {8, 5, 3, 1}) {
        const Label* value = label(std::to_string(damage), layer);
        ASSERT_TRUE(value) << damage;
        EXPECT_LT(centreOf(value).y, above);
        above = centreOf(value).y;
        const Node* bar = value->getParent()->getChildren()[0];
        // Bars are measured against the greatest damage, 8: a general with 3 has a bar scaled to
        // 0.375.
        EXPECT_FLOAT_EQ(bar->getScaleX(), static_cast<float>(damage) / 8);
    }
    const Node* none = label("0", layer)->getParent()->getChildren()[0];
    EXPECT_EQ(none->getScaleX(), 0);
}

TEST_F(BattleStatistics, ClosesByATapBesideThePanelOrItsButton) {
    showHurt({5});
    // Ten points of movement are no tap, nor is a touch that begins on the panel and ends beside
    // it. The third touch moves about four points and still counts.
    drag({60, 60}, {70, 60});
    EXPECT_TRUE(isOpen());
    drag({480, 270}, {60, 60});
    EXPECT_TRUE(isOpen());
    drag({60, 60}, {63, 63});
    EXPECT_FALSE(isOpen());
    Node* layer = showHurt({});
    tap(open<MenuItem>(layer)[0]);
    EXPECT_FALSE(isOpen());
}

TEST_F(BattleGrowth, TheReferenceOpensWithItsFirstRow) {
    for (const int kind : {1, 2, 3}) {
        SCOPED_TRACE(kind);
        Node* layer = show(JobWalkOrPkOrTerrainLayer::create(kind));
        ScrollView* view = open<ScrollView>(layer)[0];
        // The rows are stored from the bottom up: the last child is the top row. More than seven
        // are needed for the first child to lie outside the window.
        const std::vector<Node*>& rows = view->getContainer()->getChildren();
        ASSERT_GT(rows.size(), 7u);
        const Rect window = view->getViewRect();
        EXPECT_TRUE(window.containsPoint(centreOf(rows.back())));
        EXPECT_FALSE(window.containsPoint(centreOf(rows.front())));
        tap(open<MenuItem>(layer)[0]);
        EXPECT_TRUE(open<JobWalkOrPkOrTerrainLayer>().empty());
    }
    Node* layer = show(JobWalkOrPkOrTerrainLayer::create(3));
    const std::vector<Node*>& rows = open<ScrollView>(layer)[0]->getContainer()->getChildren();
    // Counted from the end this is the third row from the top, and the index picks the second text
    // in it.
    EXPECT_EQ(texts(rows[rows.size() - 3])[1], "125"); // horse against archers
    EXPECT_EQ(texts(rows[rows.size() - 2])[2], "85");  // archers against horse
}
