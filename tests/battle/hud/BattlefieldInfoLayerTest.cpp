// The head-up display over a running battle.

#include "battle/hud/BattlefieldInfoLayer.h"

#include "battle/hud/BattleActorInfoLayer.h"
#include "battle/hud/BattleActorNumLayer.h"
#include "battle/hud/BattleIntelligenceLayer.h"
#include "battle/hud/GoodAndSkillList.h"
#include "battle/hud/HudParts.h"
#include "data/EffectTypes.h"
#include "tests/battle/BattleTest.h"

namespace {

// Opens a battle with two generals and works the display by taps, or by the calls that refresh it.
// Fields changed directly show up only after such a call.
class Hud : public BattleTest {
protected:
    enum { kHero = 1, kFoe = 64 };

    // Two who stand side by side; ours is hurt and knows one healing skill.
    void openSkirmish(int battleType = kCampaignBattle) {
        openEmptyField(201, battleType);
        general = &field(kHero, kOwnCamp, 8, 6);
        foe = &field(kFoe, kEnemyCamp, 9, 6);
        foe->InitAbility();
        foe->resetHpOrMp(3, true);
        // Half his HP are gone, so that healing has somebody to help and his skill and food can be
        // used.
        general->curHp /= 2;
        hud().setVisible(true);
        hud().setSettingIsVisible();
        hud().setAutoMenuEnable(true);
        hud().setBattleShow(BattlefieldInfoLayer::kOverview);
        frames();
    }

    static BattlefieldInfoLayer& hud() { return *screen().infoLayer; }
    // The name must belong to a node of the display, since the result of the search is used
    // unchecked. Visible in the tree means that no parent hides it either.
    static bool shows(const std::string& name) { return find(name, &hud())->isVisibleInTree(); }
    static std::string text(const std::string& name) { return find<Label>(name, &hud())->getString(); }
    // The numbers of the action buttons that can be seen.
    static std::string actions() {
        // The digits come in rising order, "2345" for four buttons and an empty string for none.
        std::string numbers;
        for (int number = 1; number <= 5; ++number)
            if (shows(Fmt("clickBtn_%d", number))) numbers += std::to_string(number);
        return numbers;
    }
    template <class T>
    static T* childOf(Node* parent) {
        // Looks only at direct children and returns the first of the type, or null.
        for (Node* child : parent->getChildren())
            if (T* found = dynamic_cast<T*>(child)) return found;
        return nullptr;
    }

    HistoryActor* general = nullptr;
    HistoryActor* foe = nullptr;
};

TEST_F(Hud, OffersWhatTheGeneralMayDo) {
    openSkirmish();
    tapCell(*general);
    ASSERT_EQ(actions(), "2345");

    // Against the usual "2345", silence takes away 3, barred items 4 and barred attacks 2.
    // Confusion and sleep leave nothing.
    const std::pair<int, const char*> byEffect[] = {
        {kSilenced, "245"}, {kBarsItems, "235"}, {kBarsAttacks, "345"}, {kConfused, ""}, {kAsleep, ""}};
    for (const auto& [effect, expected] : byEffect) {
        // The effect is added by inserting its key and erased again at the end of the pass, so
        // that no two effects add up.
        general->seidMap[effect];
        hud().updateActionMenu();
        EXPECT_EQ(actions(), expected) << effect;
        general->seidMap.erase(effect);
    }
    for (const auto& [type, expected] : {std::pair(kArenaBattle, "235"), std::pair(kRoomBattle, "35")}) {
        history->battleType = type;
        hud().updateActionMenu();
        EXPECT_EQ(actions(), expected) << type;
    }
    history->battleType = kCampaignBattle;
    // In this phase just button 5 remains.
    general->moveAgainPhase = 2;
    hud().updateActionMenu();
    EXPECT_EQ(actions(), "5");

    hud().updataActorShow(foe);
    EXPECT_EQ(actions(), "");
    EXPECT_FALSE(shows("hintTitle"));
}

TEST_F(Hud, LeadsThroughThePickerToATarget) {
    openSkirmish();
    tapCell(*general);
    tap(find("clickBtn_3"));
    ASSERT_TRUE(screen().openLayer);
    tap(find("close"));
    EXPECT_FALSE(screen().openLayer);
    ASSERT_EQ(actions(), "2345");

    tap(find("clickBtn_4"));
    // Read before the tap, while the item is still held. The picker opens on the first entry, so
    // this is the one that gets chosen.
    const GoodsItem* food = vxData->m_mGoodsItem[heldBattleItems().front()];
    tap(find("usedMenuItem"));
    EXPECT_FALSE(screen().openLayer);
    // Choosing the food only leads to the choice of a target, and until then the action buttons
    // give way to the item's name.
    EXPECT_EQ(controler().state, BattleControler::kChoosingTarget);
    EXPECT_EQ(controler().selectedGood, food);
    EXPECT_EQ(text("hintTitle"), food->name);
    EXPECT_EQ(actions(), "");
}

TEST_F(Hud, HandsTheChosenStrategyToTheController) {
    openSkirmish();
    tapCell(*general);
    hud().guideClickSkill();
    frames();
    // The picker closes when the skill is used, so the id has to be read beforehand.
    const int skillId = find<GoodAndSkillList>("myTableView")->getmyElemDataListByIndex(0)->id;
    tap(find("usedMenuItem"));
    EXPECT_EQ(controler().selectedSkill, vxData->skillById(skillId));
    EXPECT_EQ(text("hintTitle"), vxData->skillById(skillId)->name);
}

TEST_F(Hud, ShortensLargeHpAndHidesThoseOfABoss) {
    openSkirmish();
    general->pvpHp = general->maxHp = 12000;
    // 9999 is still written out, while 12000 is shortened to whole units of ten thousand and loses
    // its 2000.
    general->curHp = 9999;
    hud().updataActorShow(general);
    EXPECT_EQ(text("hpNum"), "9999/1万");

    history->battleType = kBossBattle;
    foe->curHp = 1;
    hud().updataActorShow(foe);
    EXPECT_EQ(text("hpNum"), "???");
    // With 1 HP left the bar is still drawn at full length; a shorter one would betray what the
    // question marks hide.
    EXPECT_EQ(find("hpBar")->getScaleX(), 1);
}

TEST_F(Hud, OneTapLeadsFromUnitPanelToUnitPanel) {
    openSkirmish();
    tapCell(*general);
    tap(find("unitTab1"));
    EXPECT_TRUE(childOf<BattleActorInfoLayer>(&hud()));
    // This single tap falls on the second tab: it closes the first panel and opens the next, and
    // the marks on the tabs change with it.
    tap(Vec2(300, 30));
    EXPECT_FALSE(childOf<BattleActorInfoLayer>(&hud()));
    EXPECT_TRUE(childOf<BattleActorNumLayer>(&hud()));
    EXPECT_FALSE(find<MenuItem>("unitTab1")->isSelected());
    EXPECT_TRUE(find<MenuItem>("unitTab2")->isSelected());

    // The tap that closes the last one reaches neither the button nor the map below it.
    tap(find("clickBtn_5"));
    EXPECT_FALSE(childOf<UnitPanel>(&hud()));
    EXPECT_FALSE(general->action_finished());
    EXPECT_EQ(controler().state, BattleControler::kChoosingWay);
}

TEST_F(Hud, TheAutoToggleFollowsTurnAndFogAndSilencesTheCommands) {
    openSkirmish();
    screen().openLayer = &hud(); // the computer shall not begin
    tap(find("auto"));
    ASSERT_TRUE(history->autoBattle);
    // While the computer plays, the button for retreat must not open its question.
    tap(find("retreat"));
    EXPECT_FALSE(find("confirm"));

    history->turnSide = kEnemyCamp;
    hud().setBattleShow(BattlefieldInfoLayer::kOverview);
    EXPECT_FALSE(shows("endRound"));
    // In the enemy's turn auto can still be switched off, but once it is off the button disappears
    // and it can't be switched on again.
    tap(find("auto"));
    EXPECT_FALSE(history->autoBattle);
    hud().setBattleShow(BattlefieldInfoLayer::kOverview);
    EXPECT_FALSE(shows("auto"));

    history->turnSide = kOwnCamp;
    for (const bool fog : {true, false}) {
        history->fogOfWar = fog;
        hud().setBattleShow(BattlefieldInfoLayer::kOverview);
        EXPECT_EQ(shows("auto"), !fog);
    }
}

TEST_F(Hud, AReplayKeepsItsLayoutAndWaitsWhileItAsks) {
    openSkirmish();
    hud().setReplayMenuState();
    // Setting the overview decides anew which buttons are shown, and it must not bring back those
    // that a replay goes without.
    hud().setBattleShow(BattlefieldInfoLayer::kOverview);
    EXPECT_FALSE(shows("auto") || shows("endRound") || shows("retreat"));
    tap(find("leaveReplay"));
    EXPECT_TRUE(screen().isPaused());
    tap(find("cancel"));
    EXPECT_FALSE(screen().isPaused());
}

TEST_F(Hud, TheBossBarLightsTheSkillThatTheBossCastsInThisRound) {
    constexpr int kWar = 16001;
    startWar(kWar, {1}, kBossBattle);
    ASSERT_TRUE(runUntil([] { return history->battleMapShown; }));
    HistoryActor* boss = history->enemyBattleActors[0];
    // The open slot is (round - 1) % 3: round 3 gives slot 2, round 4 starts again with slot 0.
    // The bar fills by thirds, so round 5 shows two of them.
    for (const auto& [round, openSlot] : {std::pair(1, 0), std::pair(3, 2), std::pair(4, 0), std::pair(5, 1)}) {
        history->SetCurRound(round, 0);
        hud().updataRoundShow();
        EXPECT_FLOAT_EQ(find("bossBarFill")->getScaleX(), (openSlot + 1) / 3.0f);
        for (int slot = 0; slot < 3; ++slot) EXPECT_EQ(find(Fmt("seidMask%d", slot))->isVisible(), slot != openSlot);

        // The list is emptied so that it holds only what this round draws. ElementsAre then
        // demands exactly one skill, the one named by the unmasked slot.
        boss->roundBossSkills.clear();
        boss->getBossSkillByType(kBossSkills);
        const Seid* shown = vxData->m_mSeid[vxData->m_mNetWarInfo[kWar]->boss_skill[openSlot]];
        EXPECT_THAT(boss->roundBossSkills, testing::ElementsAre(testing::Key(shown->para[0])));
    }
}

TEST_F(Hud, OnlyTheScriptsIntelligenceClosesItselfAndFreesTheBattle) {
    openSkirmish();
    screen().openLayer = BattleIntelligenceLayer::create(&screen(), true);
    openScreen(screen().openLayer);
    // Still open after 230 frames and gone after 20 more, so it closes itself somewhere between.
    run(230);
    EXPECT_TRUE(screen().openLayer);
    run(20);
    EXPECT_FALSE(screen().openLayer);
    EXPECT_FALSE(childOf<BattleIntelligenceLayer>(container));

    tap(find("intelligence"));
    // The display serves as a mark here: 300 frames would have closed the script's layer. This one
    // stays until it is closed by hand, and openLayer must then still hold the mark.
    screen().openLayer = &hud();
    run(300);
    ASSERT_TRUE(childOf<BattleIntelligenceLayer>(container));
    tap(find("close"));
    EXPECT_FALSE(childOf<BattleIntelligenceLayer>(container));
    EXPECT_EQ(screen().openLayer, &hud());
}

} // namespace
