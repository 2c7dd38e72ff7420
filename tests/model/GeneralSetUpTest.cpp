/*
 * Drives generals through revival, recovery, outfits, skills by level and round, answering and
 * copying skills, and the signs shown above a unit. Most tests take a general from the ModelTest
 * fixture through fresh or field, set his public fields directly and then call the method under
 * test. Expected values come partly from the tables in vxData. The tests also write to the shared
 * history, so a value set there reaches beyond the one general.
 */
#include "model/ActorBuff.h"
#include "tests/Fixture.h"
#include "tests/model/ModelTest.h"

namespace {

using SetUpOfGenerals = ModelTest;

TEST_F(SetUpOfGenerals, RevivedOnesAreLevelledAnew) {
    constexpr int kSwitch = 5010;
    // The level passed to fresh, 30, stays when the switch is 0 or the camp is 0. An enemy gets
    // the base level plus 5, and a bonus of -300 is stopped at 1.
    const struct {
        const char* what;
        int on, camp, bonus, level;
    } cases[] = {
        {"switched off", 0, 2, 5, 30},
        {"an own general", 1, 0, 5, 30},
        {"an enemy", 1, 2, 5, history->CalcBaseLevel() + 5},
        {"never below the first level", 1, 2, -300, 1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        HistoryActor& general = fresh(2, 30);
        general.camp = static_cast<signed char>(c.camp);
        // Slot 0 is filled before the revival, so the checks below show that he keeps what he
        // wears and that slot 3 is empty.
        general.equipSlots[0]->setGoods(102);
        history->scriptShorts[kSwitch] = static_cast<short>(c.on);
        history->reviveLevelBonus = static_cast<short>(c.bonus);
        general.InitAbilityForRevive();
        EXPECT_EQ(general.GetActorLv(), c.level);
        EXPECT_TRUE(general.equipSlots[0]->isGoods());
        EXPECT_FALSE(general.equipSlots[3]->isGoods());
    }
    // Both values live in history and not in the general, so they are put back after the last
    // case.
    history->scriptShorts[kSwitch] = history->reviveLevelBonus = 0;
}

TEST_F(SetUpOfGenerals, RecoveryForgetsTheBattle) {
    HistoryActor& general = field(2, 0, 3, 3);
    // Read before anything changes, because recovery has to lead from 0 back to exactly this
    // value, whatever pvpHp held.
    const int maxHp = general.getTotalAbility(1);
    general.updateActorBuff({{101, 1}, {2, 1}}, nullptr, nullptr, false);
    // Writing entry 27 creates it, so the later check for an empty map needs the entry removed,
    // not just set to 0.
    general.seidCounters[27] = general.seidUseCount = general.defShield = general.stateBlock = general.hidden = 1;
    general.pvpHp = 5000;
    general.aiType = 3;
    general.SetCurHp(0, 0);
    general.recoverState();
    EXPECT_TRUE(general.buffs.empty() && general.seidCounters.empty());
    EXPECT_FALSE(general.isHadSpecial(2));
    EXPECT_EQ(general.seidUseCount + general.defShield + general.stateBlock + general.hidden, 0);
    EXPECT_EQ(general.GetCurHp(), maxHp);
    EXPECT_EQ(general.aiType, 3); // orders outlast a revival
}

TEST_F(SetUpOfGenerals, ShowsWhatHeWears) {
    HistoryActor& general = fresh(2);
    const int own = general.getIIHistoryImageFight();
    EXPECT_EQ(own, 402);
    EXPECT_EQ(general.getActorSImgPath("mov", -1, true), "img/UnitS/402_1_mov.png");
    EXPECT_EQ(general.getActorSImgPath("mov", 6, true), "img/UnitS/402_1_mov.png"); // there is no such look
    general.equipSlots[HistoryActor::kOutfitSlot]->setGoods(302);
    // Looked up by general 2 and item 302. It has to be positive before it can serve as the
    // expected picture.
    const int outfit = vxData->m_mShiZhuangImg[2][302];
    ASSERT_GT(outfit, 0);
    // The argument decides whether the outfit counts. Fashion state 1 hides the outfit even when
    // it is asked for, and 0 shows it again.
    EXPECT_EQ(general.getHistoryImageFight(true), outfit);
    EXPECT_EQ(general.getHistoryImageFight(false), own);
    general.setFashionState(1);
    EXPECT_EQ(general.getHistoryImageFight(true), own);
    general.setFashionState(0);
    general.copyId = 0; // he stands for somebody who has no such outfit
    EXPECT_EQ(general.getHistoryImageFight(true), own);
    general.copyId = -1;
}

TEST_F(SetUpOfGenerals, SkillsComeWithTheLevels) {
    HistoryActor& general = fresh(2, 1);
    // General 2 is entry 1 of this table. The group maps a skill to the level at which it is
    // learned.
    const IntMap& group = vxData->m_mHeroSkill[vxData->m_mDicHero[1]->skill]->skills;
    // At the largest of these levels the whole group is learned, so the general lacks exactly the
    // skills he did not know before.
    const int highest = std::max_element(group.begin(), group.end(), [](const auto& a, const auto& b) {
                            return a.second < b.second;
                        })->second;
    const size_t known = general.skills.size();
    EXPECT_EQ(general.get_level_up_acquisition_skill(highest).size(), group.size() - known);
    general.UpdateSkills(highest);
    EXPECT_EQ(general.skills.size(), group.size());
    EXPECT_TRUE(general.get_level_up_acquisition_skill(highest).empty());

    // Boss skills by their first round and period.
    general.seidMap[1100] = {{0, 5}, {1, 4}, {2, 3}, {3, 6}, {4, 1}, {5, 0}, {6, 7}, {7, 9}, {8, -1}};
    // The values go in threes. Skill 5 starts in round 4 with period 3, so it is due in 4 and 7;
    // skill 6 with period 0 is due in round 1 alone; skill 7 with period -1 is due in all four
    // rounds, although its first round is 9.
    const std::map<int, std::vector<int>> due = {{1, {6, 7}}, {2, {7}}, {4, {5, 7}}, {7, {5, 7}}};
    for (const auto& [round, skills] : due) {
        history->SetCurRound(round, 0);
        general.updateRoundState();
        // The lists must match exactly, so skill 6 from round 1 has to be gone again in round 2.
        std::vector<int> ready;
        for (const auto& [skill, _] : general.roundBossSkills) ready.push_back(skill);
        EXPECT_EQ(ready, skills) << "round " << round;
    }
}

TEST_F(SetUpOfGenerals, AnswerAndCopySkills) {
    HistoryActor& general = field(2, 0, 5, 5);
    HistoryActor& mage = field(5, 2, 5, 6);
    SkillAttr fire;
    fire.skill_type = 900;
    // An effect equal to this class answers a skill of type 900 too, while 901 does not.
    const int anyKind = vxData->m_mSeidType[238]->seidClass;
    const struct {
        int effect, object, y;
        bool answers;
    } cases[] = {{900, 0, 6, true}, {901, 0, 6, false}, {anyKind, 0, 6, true}, {900, 1, 6, false}, {900, 0, 9, false}};
    for (const auto& c : cases) {
        general.seidMap[238] = {{0, c.effect}};
        fire.object = c.object;
        EXPECT_EQ(general.isSkillBackEnable(5, c.y, &fire), c.answers) << c.effect << ", " << c.object << ", " << c.y;
    }
    mage.UpdateSkills(1000);
    ASSERT_FALSE(mage.skills.empty());
    EXPECT_TRUE(general.getActorImitateSkill(-1, -1).empty());
    // Without this entry nothing was copied, although the mage stood on the next cell.
    general.seidMap[425] = {{0, 1}};
    const std::map<int, int> copied = general.getActorImitateSkill(-1, -1);
    for (const auto& [skill, _] : mage.skills)
        EXPECT_EQ(copied.count(skill), vxData->skillById(skill)->no_copy ? 0u : 1u);
    // Seen from 9, 9 the mage at 5, 6 is not reached, while -1, -1 did find the skills.
    EXPECT_TRUE(general.getActorImitateSkill(9, 9).empty());
}

class StatesAboveUnits : public Fixture {};

TEST_F(StatesAboveUnits, OutliveTheirScreen) {
    HistoryActor general;
    general.cellX = general.cellY = 3;
    BuffElem row;
    row.img = 1;
    row.is_play = 1;
    row.animation1 = "buff_poison";
    auto* buff = general.buffs[1] = new ActorBuff;
    buff->stacks = 1;
    // The buff keeps a pointer to this local, so the row must live as long as the states are
    // drawn.
    buff->row = &row;

    Layer* map = Layer::create();
    scene->addChild(map);
    general.updateBuffDisplay(map);
    frames(2);
    EXPECT_EQ(map->getChildrenCount(), 2);
    general.updateBuffPosition(false);
    EXPECT_FALSE(general.buffIconNode->isVisible());
    general.updateBuffPosition(true);
    picture("states_above_unit");
    // The map goes while the general still holds his icon node. The update without a map and with
    // no stacks must then clear the pointer.
    scene->removeChild(map);
    frames(2);
    buff->stacks = 0;
    general.updateBuffDisplay(nullptr);
    EXPECT_EQ(general.buffIconNode, nullptr);
}

TEST_F(SetUpOfGenerals, AGeneralsFirstJobFollowsHisClass) {
    HistoryActor& general = fresh(1);
    general.setJobId(8);
    // The current job is 8, so the answer 5 cannot simply be the job he has now.
    EXPECT_EQ(general.GetActorInitialJob(), 5);
}

} // namespace
