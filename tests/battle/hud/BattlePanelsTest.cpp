// The pickers, unit panels and confirmation boxes by themselves, without a battle.

#include "battle/hud/BattleActorInfoLayer.h"
#include "battle/hud/BattleActorNumLayer.h"
#include "battle/hud/BattleActorStateLayer.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/PullBackOrEndLayer.h"
#include "battle/hud/SelectGoodAndSkillLayer.h"
#include "battle/hud/ShortcutFunctionLayer.h"
#include "battle/hud/SysGoodAndSkillLayer.h"
#include "data/EffectTypes.h"
#include "tests/ServerTest.h"

namespace {

using testing::ElementsAre;
using testing::Pair;

// Stands in for whoever opens a panel and writes down each call in the order it comes. One string
// thus shows which overload was called, with what, and whether anything was called twice.
class Opener : public EventDelegate {
public:
    void updateRTDate(int a) override { heard += Fmt("update(%d)", a); }
    void updateRTDate(int a, int b) override { heard += Fmt("update(%d,%d)", a, b); }
    void RunFunction(int a) override { heard += Fmt("run(%d)", a); }
    void childTouchPenetration(Touch*, int a) override { heard += Fmt("touch(%d)", a); }

    std::string heard;
};

class BattlePanels : public ServerTest {
protected:
    // A point outside the boxes and panels, for taps that are meant to miss them.
    static constexpr Vec2 kBeside{900, 520};

    void SetUp() override {
        ServerTest::SetUp();
        logInVeteran();
        // The map of generals is filled by the login, so this has to come after it.
        history->curActor = general = history->actorMap.at(1);
    }

    template <class T>
    Weak<T> show(T* layer) {
        // The panel gets a moment to pop up before it is tapped. The weak pointer returned turns
        // null once the panel is gone, which is how the tests see that it has closed.
        openScreen(layer);
        seconds(0.2f);
        return layer;
    }
    static std::string text(const std::string& name, Node* root = nullptr) {
        return find<Label>(name, root)->getString();
    }
    static bool canUse() { return find<MenuItem>("usedMenuItem")->isEnabled(); }
    static GoodAndSkillList* list() { return find<GoodAndSkillList>("myTableView"); }
    static Vec2 slot(int index) { return centreOf(list()->cellOf(index)); }

    // Ids with their copied flags.
    static std::vector<std::pair<int, int>> listed() {
        std::vector<std::pair<int, int>> elements;
        // The list tells its length only through the null it returns behind the last element, so
        // the index grows with what has been collected.
        while (const GoodAndSkillData* element = list()->getmyElemDataListByIndex(static_cast<int>(elements.size())))
            elements.emplace_back(element->id, element->copied);
        return elements;
    }

    // His group teaches these skills at these levels, and he knows those that he has reached.
    void teach(const IntMap& levels) {
        // The group's table is replaced as a whole, and the general forgets what he knew. With
        // level 999 a skill stays in the group but out of his own skills.
        vxData->m_mHeroSkill[vxData->m_mDicHero[general->actorId]->skill]->skills = levels;
        general->skills.clear();
        general->extraSkills.clear();
        for (const auto& [skillId, level] : levels)
            if (level <= general->level) general->skills[skillId] = 1;
    }
    Weak<SysGoodAndSkillLayer> pick(int kind) {
        // Nodes are found by name, so an earlier picker has to go first, or its list and buttons
        // could be found instead.
        application->removeAllFunctionLayer();
        return show(SysGoodAndSkillLayer::create(nullptr, kind, true, general));
    }

    HistoryActor* general = nullptr;
    Opener opener;
};

TEST_F(BattlePanels, TheBoxesAnswerByTheirKindAndClose) {
    struct Case {
        bool shortcut;
        int kind;
        const char* confirmed; // null: there is no such button
        const char* cancelled;
    };
    // For kind 0 of the first sort, confirming gives "update(1,0)", while cancelling and tapping
    // beside both give "update(0,0)". An empty string means that the box closes without telling
    // its opener.
    const Case cases[] = {
        {true, 0, "update(1,0)", "update(0,0)"},
        {true, 1, "update(1,1)", "update(0,1)"},
        {true, 2, nullptr, "update(0,2)"},
        {true, 3, "run(1)", "run(0)"},
        {true, 4, "update(1)", ""},
        {true, 6, "update(1)", "update(2)"},
        {false, 1, "update(1,1)", ""},
        {false, 2, "", ""},
        {false, 3, "run(1)", "run(0)"},
        {false, 4, "update(1)", ""},
    };
    for (const Case& c : cases) {
        for (const std::string way : {"confirm", "cancel", "beside"}) {
            SCOPED_TRACE(Fmt("%d %d %s", c.shortcut, c.kind, way));
            const char* expected = way == "confirm" ? c.confirmed : c.cancelled;
            // Left out are buttons that a kind doesn't have, and taps beside the second sort of
            // box.
            if (!expected || (way == "beside" && !c.shortcut)) continue;
            opener.heard.clear();
            const Weak<Layer> box = c.shortcut ? show<Layer>(ShortcutFunctionLayer::create(&opener, c.kind, 0, 0))
                                               : show<Layer>(PullBackOrEndLayer::create(&opener, c.kind));
            tap(way == "beside" ? kBeside : centreOf(find(way)));
            EXPECT_EQ(opener.heard, expected);
            // Checked apart from the call, because a box that answers nothing must still close.
            EXPECT_FALSE(box);
        }
    }
}

TEST_F(BattlePanels, OnlyTheButtonOfTheInvalidDataNoticeEndsTheGame) {
    EXPECT_TRUE(show(ShortcutFunctionLayer::create(nullptr, ShortcutFunctionLayer::kInvalidData, 0, 0)));
    tap(kBeside);
    EXPECT_FALSE(find("confirm"));
    EXPECT_FALSE(director->isEnded());
    // The tap beside has closed the first notice without ending the game, so the button needs a
    // new one.
    show(ShortcutFunctionLayer::create(nullptr, ShortcutFunctionLayer::kInvalidData, 0, 0));
    tap(find("confirm"));
    EXPECT_TRUE(director->isEnded());
}

TEST_F(BattlePanels, KnownAndCopiedStrategiesAreListedOnceByTheirIds) {
    changesOneSide();
    teach({{5, 1}, {12, 1}, {14, 999}});
    HistoryActor* neighbour = history->actorMap.at(2);
    neighbour->skills = {{9, 1}, {12, 1}};
    history->ownBattleCount = 0;
    for (HistoryActor* fighter : {general, neighbour}) {
        // The count serves as place and as index: the general stands at (0,0) in slot 0, his
        // neighbour at (1,1) in slot 1.
        fighter->cellX = fighter->cellY = history->ownBattleCount;
        fighter->hidden = 0;
        history->ownBattleActors[history->ownBattleCount++] = fighter;
    }
    // The bare subscript inserts an empty entry, and its presence is enough for the effect to
    // count.
    general->seidMap[kImitates];

    pick(kPicksStrategies);
    // 9 comes from the neighbour and is marked as copied. 12 is known to both and appears once, as
    // his own. 14 is missing because he hasn't reached its level.
    EXPECT_THAT(listed(), ElementsAre(Pair(5, 0), Pair(9, 1), Pair(12, 0)));

    application->removeAllFunctionLayer();
    show(SysGoodAndSkillLayer::create(general));
    // Opened with the general alone, the layer lists his whole group: 14 is included, the
    // neighbour's 9 is not. Tapping 14 shows the level at which he learns it.
    EXPECT_THAT(listed(), ElementsAre(Pair(5, 0), Pair(12, 0), Pair(14, 0)));
    EXPECT_FALSE(find("actorLvLab")->isVisible());
    tap(slot(2));
    EXPECT_TRUE(find("actorLvLab")->isVisible());
    EXPECT_EQ(text("actorLvLab"), "习得等级999");
}

TEST_F(BattlePanels, WhatHeCannotCastOrTheWarForbidsCannotBeUsed) {
    constexpr int kCheap = 31, kDear = 33;
    teach({{kCheap, 1}, {kDear, 1}});
    // Exactly the cost of the cheaper skill: having just enough must do, while the dearer one
    // stays out of reach.
    general->curMp = vxData->skillById(kCheap)->mp_consume;
    pick(kPicksStrategies);
    EXPECT_EQ(text("myMpBarLab"), Fmt("%d/%d", general->curMp, general->getTotalAbility(kTotalMp)));
    EXPECT_TRUE(canUse());
    tap(slot(1));
    EXPECT_EQ(text("nameLab"), vxData->skillById(kDear)->name);
    EXPECT_FALSE(canUse());

    history->curWarId = 101;
    // The war forbids the cheap skill, which is the one selected on opening. The ban takes effect
    // in a first chapter battle but not in a campaign battle.
    vxData->m_mNetWarInfo[101]->forbid_skill = {{0, kCheap}};
    for (const int type : {kCampaignBattle, kFirstChapterBattle}) {
        history->battleType = type;
        pick(kPicksStrategies);
        EXPECT_EQ(canUse(), type == kCampaignBattle);
    }
}

TEST_F(BattlePanels, ASlotIsSelectedByAFingerThatKeepsToOneAxisOrByTheTutorial) {
    pick(kPicksItems);
    ASSERT_GT(list()->itemCount(), 7);
    // Ten units along both axes are taken as no choice, ten along one with two across still as a
    // tap on the slot.
    drag(slot(1), slot(1) + Vec2(10, 10));
    EXPECT_EQ(list()->selectedIndex(), 0);
    drag(slot(1), slot(1) + Vec2(10, 2));
    EXPECT_EQ(list()->selectedIndex(), 1);
    director->getEventDispatcher()->dispatchCustomEvent(SysGoodAndSkillLayer::kGuideEvent);
    EXPECT_EQ(text("nameLab"), vxData->m_mGoodsItem[listed().back().first]->name);

    application->removeAllFunctionLayer();
    frames();
    // No picker is left to hear the event. The frame before lets the removal finish, and the test
    // passes if nothing breaks.
    director->getEventDispatcher()->dispatchCustomEvent(SysGoodAndSkillLayer::kGuideEvent);
}

TEST_F(BattlePanels, AnEmptyPickerOffersNothingButAWayOut) {
    changesOneSide();
    history->consumableCounts.clear();
    const Weak<SysGoodAndSkillLayer> picker = pick(kPicksItems);
    // With an empty list the event finds no last slot to select, and it has to leave the picker as
    // it is.
    director->getEventDispatcher()->dispatchCustomEvent(SysGoodAndSkillLayer::kGuideEvent);
    EXPECT_FALSE(canUse());
    tap(find("close"));
    EXPECT_FALSE(picker);

    const Weak<SelectGoodAndSkillLayer> plain = show(SelectGoodAndSkillLayer::create(nullptr, kPicksItems, false));
    tap(find("confirm"));
    EXPECT_FALSE(plain);
}

// Needs no fixture, for barOf works out the bar from its arguments alone.
TEST(AbilityBars, StandForTheNextMultipleAboveTheValue) {
    struct Case {
        int row, value, byStates;
        float filled, marked;
    };
    // In row 5 a value of 260 is measured against 400, the next multiple of 200; in row 10 the
    // step is 10, so 12 fills 12/20. Row 0 keeps to 200 and is full above it. A loss by states
    // counts towards the scale: 190 after losing 30 was 220, so the bar stands for 400. The marked
    // part is then the filled part times 30/220.
    const Case cases[] = {
        {0, 250, 0, 1, 0},
        {0, 50, 0, 0.25f, 0},
        {5, 260, 40, 260.0f / 400, 40.0f / 400},
        {7, 150, -30, 0.75f, 0.75f * 30 / 180},
        {7, 190, -30, 190.0f / 400, 190.0f / 400 * 30 / 220},
        {10, 4, 0, 0.4f, 0},
        {10, 12, 0, 0.6f, 0},
        {10, 0, 0, 0, 0},
    };
    for (const Case& c : cases) {
        const BattleActorInfoLayer::Bar bar = BattleActorInfoLayer::barOf(c.row, c.value, c.byStates);
        EXPECT_FLOAT_EQ(bar.filled, c.filled) << c.value;
        EXPECT_FLOAT_EQ(bar.marked, c.marked) << c.value;
    }
}

TEST_F(BattlePanels, TheCountsHideABossesHealthAndCloseAtAnyTap) {
    history->battleType = kBossBattle;
    for (const int camp : {kOwnCamp, kEnemyCamp}) {
        general->camp = static_cast<signed char>(camp);
        const Weak<BattleActorNumLayer> panel = show(BattleActorNumLayer::create(general, &opener));
        EXPECT_EQ(text("counter0") == "MAX", camp == kEnemyCamp);
        // The tap falls on a counter inside the panel, which closes it just as a tap beside would.
        tap(find("counter0"));
        EXPECT_FALSE(panel);
        // exchange empties the string as it is read, so the second pass starts with nothing heard.
        EXPECT_EQ(std::exchange(opener.heard, ""), "run(2)touch(2)");
    }
}

TEST_F(BattlePanels, OneRowOfBothStateListsIsDescribed) {
    constexpr int kPoisoned = 1;
    general->updateActorBuff({{kPoisoned, 1}}, nullptr, nullptr, false);
    const Weak<BattleActorStateLayer> panel = show(BattleActorStateLayer::create(general, &opener));
    auto *effects = find<ListLayer>("effects"), *buffs = find<ListLayer>("buffs");
    // At first the row of the effects is described and that of the buffs hidden. Tapping a buff
    // turns this round and takes the selection from the other list.
    EXPECT_EQ(text("stateName", effects), vxData->m_mSeid[general->showSeidList.at(0)]->sename);
    EXPECT_FALSE(find("stateName", buffs)->isVisibleInTree());

    tap(buffs->cellOf(0));
    EXPECT_EQ(text("stateName", buffs), vxData->m_mBuffElem[kPoisoned]->name);
    EXPECT_EQ(effects->selectedIndex(), ListLayer::kNoItem);
    EXPECT_FALSE(find("stateName", effects)->isVisibleInTree());

    // Gone while its box pops up, it leaves no touches blocked.
    panel->removeFromParent();
    // Without effects the selection falls to the first buff. The panel removed before told its
    // opener nothing, so only the second one's closing is heard at the end.
    general->showSeidList.clear();
    const Weak<BattleActorStateLayer> next = show(BattleActorStateLayer::create(general, &opener));
    EXPECT_EQ(find<ListLayer>("buffs")->selectedIndex(), 0);
    tap(kBeside);
    EXPECT_FALSE(next);
    EXPECT_EQ(opener.heard, "run(3)touch(3)");
}

} // namespace
