// Actions from the player's tap to the figures on the real battle screen.

#include "battle/view/ActionGainSprite.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "script/commands/ActorStateCommands.h"
#include "tests/battle/flow/FlowTest.h"
#include "tests/script/Assembled.h"
#include "ui/generals/ActorLevelIncrease.h"
#include "ui/generals/LevelOrTacticsIncrease.h"

namespace {

enum Hero { kGuanYu = 2, kZhangFei = 3, kZhouYu = 19, kHuaTuo = 27, kHuangYueying = 29, kStone = 902, kBronze, kGiant };
enum Skill {
    kFireSea = 3,
    kPoisoning = 29,
    kHealing = 32,
    kLeap = 65,
    kBuildsStone = 96,
    kMerges,
    kSplits,
    kBuildsBronze = 112
};

class ActionsOnScreen : public FlowTest {
protected:
    void SetUp() override {
        FlowTest::SetUp();
        openEmptyField();
        for (auto& row : history->terrainGrid) std::fill(row.begin(), row.end(), 0);
        BattleControler::auto_run = 0;
        seedDice();
        idler = &plain(5, kOwnCamp, 1, 1); // keeps the turn from ending
    }

    static void openMenuOf(HistoryActor& general) {
        general.set_action_finished(0);
        history->CenterActor(&general);
        select(general);
    }
    void aimAt(int x, int y) {
        // The dice are not what is tried here.
        for (const auto& candidate : controler().ai.gainList)
            for (const auto& entry : candidate->singleGains) entry->probability = entry->buffProbability = 100;
        for (int taps = 0; taps < 2 && controler().state == BattleControler::kChoosingTarget; ++taps) tapCell(x, y);
    }
    void attack(HistoryActor& general, const HistoryActor& target) {
        openMenuOf(general);
        controler().SelectAction(BattleControler::kAttack);
        aimAt(target.cellX, target.cellY);
    }
    void cast(HistoryActor& general, int skillId, int x, int y) {
        openMenuOf(general);
        controler().SelectSkill(skill(skillId), 0);
        aimAt(x, y);
    }

    // Plays on until that is so, and keeps a picture a little later.
    [[nodiscard]] bool see(const std::string& name, const std::function<bool()>& holds, int later = 6) {
        for (int i = 0; i < 1500 && !holds(); ++i) run();
        if (!holds()) return false;
        run(later);
        frames();
        picture("playing-" + name);
        return true;
    }
    static bool showsFigure() { return find("gainFigure") != nullptr; }
    static bool showsPanel() { return screen().gainSprite->isVisible(); }
    template <class PopUp>
    static bool isOpen(Node* root = Director::getInstance()->getRunningScene()) {
        const auto& children = root->getChildren();
        return dynamic_cast<PopUp*>(root) ||
               std::any_of(children.begin(), children.end(), [](Node* child) { return isOpen<PopUp>(child); });
    }
    [[nodiscard]] bool finish() { return runUntil(awaitsPlayer, 3000); }

    // The figures that the running list will float up from him, a gain positive.
    static std::vector<int> figuresOver(const HistoryActor& general) {
        std::vector<int> figures;
        for (const auto& command : *controler().scripts.commandList)
            if (auto* pose = dynamic_cast<ScriptBattleActorAction*>(command.get()))
                if (pose->actorId == general.actorId && pose->hpFigure) figures.push_back(-pose->hpFigure);
        return figures;
    }

    HistoryActor* idler = nullptr;
};

TEST_F(ActionsOnScreen, ABlowAndItsCounterTakeWhatTheirFiguresSay) {
    HistoryActor& general = plain(kGuanYu, kOwnCamp, 6, 5);
    HistoryActor& foe = plain(kZhangFei, kEnemyCamp, 7, 5);
    foe.curExplosion = 3000; // his counter cannot miss
    general.facing = kFacingUp;
    attack(general, foe);
    ASSERT_TRUE(see("blow", showsFigure));
    EXPECT_EQ(general.facing, kFacingRight);
    EXPECT_EQ(foe.curHp, kHp);
    const std::vector<int> blow = figuresOver(foe);
    ASSERT_THAT(blow, testing::ElementsAre(testing::Lt(0)));
    ASSERT_TRUE(see("panel", showsPanel, 10));
    ASSERT_TRUE(runUntil([&] { return foe.curHp != kHp; }));
    EXPECT_EQ(foe.curHp, kHp + blow[0]);

    ASSERT_TRUE(see("counter", [&] { return general.battleState == BattleActor::kStruck; }));
    const std::vector<int> counter = figuresOver(general);
    ASSERT_TRUE(runUntil([&] { return general.curHp != kHp; }));
    EXPECT_THAT(counter, testing::ElementsAre(general.curHp - kHp));
    EXPECT_TRUE(finish());
    EXPECT_TRUE(general.action_finished());
}

TEST_F(ActionsOnScreen, SkillsHurtHealAndLayStates) {
    HistoryActor& caster = plain(kZhouYu, kOwnCamp, 5, 5);
    HistoryActor& first = plain(kGuanYu, kEnemyCamp, 7, 5);
    HistoryActor& second = plain(kZhangFei, kEnemyCamp, 7, 6);
    cast(caster, kFireSea, 7, 5);
    ASSERT_TRUE(see("banner", [] { return screen().tipBox->isVisible(); }));
    ASSERT_TRUE(see("fire", showsFigure, 8));
    ASSERT_TRUE(finish());
    EXPECT_LT(first.curHp, kHp);
    EXPECT_LT(second.curHp, kHp);
    EXPECT_EQ(caster.curMp, kMp - skill(kFireSea)->mp_consume);

    cast(caster, kPoisoning, 7, 5);
    ASSERT_TRUE(see(
        "state", [] { return screen().buffAnimation != nullptr; }, 14));
    ASSERT_TRUE(finish());
    ASSERT_EQ(first.buffs.size(), 1u);
    EXPECT_EQ(first.buffs.begin()->second->state, ActorBuff::shown);

    HistoryActor& wounded = plain(kHuaTuo, kOwnCamp, 5, 6);
    wounded.curHp = 100;
    cast(caster, kHealing, 5, 6);
    ASSERT_TRUE(see("heal", showsFigure, 8));
    const std::vector<int> heal = figuresOver(wounded);
    ASSERT_TRUE(finish());
    EXPECT_THAT(heal, testing::ElementsAre(wounded.curHp - 100));

    caster.curMp = kMp;
    cast(caster, kLeap, 4, 3);
    ASSERT_TRUE(finish());
    EXPECT_EQ(generalOnCell(4, 3), &caster);
}

TEST_F(ActionsOnScreen, AnItemIsHeldUpAndUsedUp) {
    constexpr int kRations = 802; // 500 HP
    HistoryActor& user = plain(kGuanYu, kOwnCamp, 6, 5);
    HistoryActor& wounded = plain(kZhangFei, kOwnCamp, 7, 5);
    plain(kZhouYu, kEnemyCamp, 10, 8);
    wounded.curHp = 100;
    history->consumableCounts[kRations] = 2;
    openMenuOf(user);
    controler().SelectGood(vxData->m_mGoodsItem[kRations]);
    aimAt(7, 5);
    ASSERT_TRUE(see(
        "item", [&] { return user.battleState == BattleActor::kUsingItem; }, 10));
    EXPECT_NE(BattleActor::goodImg, nullptr);
    ASSERT_TRUE(finish());
    EXPECT_EQ(wounded.curHp, 600);
    EXPECT_EQ(history->consumableCounts[kRations], 1);
}

TEST_F(ActionsOnScreen, MachinesAreBuiltMergedAndSplit) {
    HistoryActor& builder = plain(kHuangYueying, kOwnCamp, 6, 5);
    plain(kZhouYu, kEnemyCamp, 10, 8);
    builder.level = 30;
    const int units = controler().units.size();
    cast(builder, kBuildsStone, 7, 5);
    ASSERT_TRUE(finish());
    cast(builder, kBuildsBronze, 7, 6);
    ASSERT_TRUE(see("summon", awaitsPlayer));
    EXPECT_EQ(generalOnCell(7, 5, Side::own), &hero(kStone));
    EXPECT_EQ(generalOnCell(7, 6, Side::own), &hero(kBronze));
    EXPECT_EQ(controler().units.size(), units + 2);
    EXPECT_EQ(hero(kStone).level, 30);
    EXPECT_EQ(hero(kStone).curHp, hero(kStone).maxHp);
    EXPECT_EQ(hero(kStone).summonerId, kHuangYueying);

    hero(kStone).curHp = 130;
    hero(kBronze).curHp = 50;
    builder.curMp = kMp;
    cast(builder, kMerges, 5, 5);
    ASSERT_TRUE(see("merge", awaitsPlayer));
    EXPECT_EQ(generalOnCell(7, 5), nullptr);
    ASSERT_EQ(generalOnCell(7, 6), &hero(kGiant));
    EXPECT_EQ(hero(kGiant).curHp, 130);
    EXPECT_TRUE(hero(kGiant).action_finished());

    hero(kGiant).curHp = (hero(kGiant).maxHp + 1) / 2;
    cast(builder, kSplits, 5, 5);
    ASSERT_TRUE(see("split", awaitsPlayer));
    EXPECT_EQ(hero(kGiant).hidden, 1);
    EXPECT_EQ(generalOnCell(7, 6), &hero(kBronze));
    EXPECT_EQ(hero(kStone).getDistance(&hero(kBronze)), 1);
    for (const int part : {kStone, kBronze}) {
        EXPECT_EQ(hero(part).curHp, hero(part).maxHp / 2);
        EXPECT_EQ(hero(part).hidden, 0);
    }
    EXPECT_EQ(controler().units.size(), units + 3);
}

TEST_F(ActionsOnScreen, AKillRaisesWeaponAndGeneral) {
    HistoryActor& general = plain(kZhouYu, kOwnCamp, 6, 5);
    HistoryActor& foe = plain(kZhangFei, kEnemyCamp, 7, 5);
    plain(kGuanYu, kEnemyCamp, 10, 8);
    foe.curHp = 1;
    general.grade = 5;
    general.level = 10;
    general.skills.clear(); // so that there is something to learn
    general.exp = vxData->getHeroGeneraExpData(kZhouYu, 10).exp - 1;
    HistoryGoods& weapon = *general.equipSlots[3];
    weapon.setGoods(21);
    weapon.setLevel(1);
    weapon.setGoodsExp(99);
    attack(general, foe);
    ASSERT_TRUE(see(
        "weapon", [] { return isOpen<LevelOrTacticsIncrease>(); }, 20));
    EXPECT_EQ(weapon.getLevel(), 2);
    ASSERT_TRUE(see(
        "level", [] { return isOpen<ActorLevelIncrease>(); }, 20));
    EXPECT_GT(general.level, 10);
    ASSERT_TRUE(see(
        "learned", [] { return isOpen<LevelOrTacticsIncrease>(); }, 20));
    ASSERT_TRUE(finish());
    EXPECT_EQ(foe.hidden, 1);
    EXPECT_FALSE(isOpen<GrowthTipLayer>());
}

TEST_F(ActionsOnScreen, ScriptsSendGeneralsAwayAndWalkThemBeside) {
    HistoryActor& anchor = plain(kGuanYu, kOwnCamp, 8, 5);
    HistoryActor& upper = plain(kZhangFei, kEnemyCamp, 7, 3);
    HistoryActor& lower = plain(kZhouYu, kEnemyCamp, 6, 4);
    ScriptHandler scripts;
    ASSERT_TRUE(scripts.DecodeScenes(
        assembled(oneScene("retreat_area 0 0 9 9 enemies\nmove_beside 5 2 45 1 facing=left")), true));
    scripts.SetScriptList(0);
    std::vector<const HistoryActor*> gone;
    for (int frame = 0; frame < 500 && scripts.RunScript(); ++frame) {
        run();
        for (const HistoryActor* general : {&lower, &upper})
            if (general->hidden && !std::count(gone.begin(), gone.end(), general)) gone.push_back(general);
    }
    EXPECT_THAT(gone, testing::ElementsAre(&upper, &lower));
    EXPECT_EQ(anchor.hidden, 0);
    EXPECT_EQ(generalOnCell(3, 6), idler);
    EXPECT_EQ(idler->facing, kFacingLeft);
}

} // namespace
