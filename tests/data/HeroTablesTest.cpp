/*
 * Checks how generals, their copies for battle, names, costumes and skills are read. Most tests
 * write small tables, call the loaders and look at the store; the copying tests go on from three
 * generals that loadHeroes provides. Table numbers count from 1 and the store's from 0, so general
 * 5 is found under 4. Line-ups turn such records into copies under reserved ids and add battle
 * actors to the global history, which the fixture replaces for the length of a test.
 */
#include "data/HeroTables.h"

#include "data/SkillAttr.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "tests/data/TableFolder.h"

namespace {

class HeroTablesTest : public TableFolder {
protected:
    HeroTablesTest() { history = new History; }
    // The test's own history goes first, then the global pointer returns to the one that stood
    // before.
    ~HeroTablesTest() override {
        delete history;
        history = former;
    }

    void loadHeroes() {
        write("json/dic_hero.json", R"([
            {"hid": 5, "name": "Ab3cd", "atk": 50, "seid": "0", "face_id": 5, "jobid": 1, "killid": 2, "camp": "1"},
            {"hid": 12, "name": "Plain", "atk": 70, "hero_type": 2, "border_color": 3, "quality": 4, "seid": "7,8"},
            {"hid": 7, "name": "Third", "atk": 90, "border_color": null, "talent_seid": "9"}
        ])");
        vxData->getDicHero();
    }

private:
    // Initialised before the constructor's body runs, so it still catches the old pointer.
    History* former = history;
};

TEST_F(HeroTablesTest, ReadsGeneralsByTheirRules) {
    loadHeroes();
    ActorAttr* first = vxData->m_mDicHero[4];
    ASSERT_TRUE(first);
    // The name is shown only up to the digit; "Plain" stays whole.
    EXPECT_STREQ(first->getActorName(), "Ab");
    EXPECT_STREQ(vxData->m_mDicHero[11]->getActorName(), "Plain");
    // A missing border_color falls back to 1, whereas a missing quality becomes 0.
    EXPECT_EQ(first->border_color, 1);
    EXPECT_EQ(first->quality, 0); // read always, so a missing cell is 0
    EXPECT_EQ(first->camp, 0);
    // killid is shifted like the generals' own numbers: 2 becomes 1, and a missing cell becomes
    // -1.
    EXPECT_EQ(first->killid, 1);
    EXPECT_EQ(vxData->m_mDicHero[6]->killid, -1);
    EXPECT_EQ(first->seid, (IntMap{{0, 0}}));
    EXPECT_TRUE(first->talent_seid.empty());
    EXPECT_EQ(vxData->m_mDicHeroRow[6], 2);
    EXPECT_TRUE(vxData->isExHero(12));
    EXPECT_FALSE(vxData->isExHero(5));
    // Looking up an unknown general must not leave an entry behind, which the size of 3 below
    // confirms.
    EXPECT_FALSE(vxData->isExHero(99)); // unknown, and not remembered
    EXPECT_EQ(vxData->m_mDicHero.size(), 3);
}

TEST_F(HeroTablesTest, CopiesLineUpsToReservedIds) {
    loadHeroes();
    // Neither value comes from dic_hero.json. They show that a copy is made from the live record
    // and its turn entry, not from the table.
    vxData->m_mDicHero[4]->imageFight = 405;
    vxData->m_mActorTurn.slot(4) = new ActorTurn{4, 3};
    // Slot n goes to id 2989 + n, so slots 0 and 3 become 2989 and 2992. With the three generals
    // loaded that makes five.
    vxData->initPvpActorDicData({{0, 5}, {1, 0}, {2, 99}, {3, 12}, {10, 7}});
    EXPECT_EQ(vxData->m_mDicHero.size(), 5); // the empty, the unknown and the surplus slot are left out
    EXPECT_EQ(history->actorMap.size(), 2u);
    ActorAttr* copy = vxData->m_mDicHero[2989];
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->id, 2989);
    EXPECT_EQ(copy->atk, 50);
    EXPECT_EQ(copy->imageFight, 405);
    EXPECT_EQ(vxData->m_mActorTurn[2989]->turn, 3);
    EXPECT_EQ(history->actorMap[2992]->actorId, 2992);
    EXPECT_EQ(history->actorMap[2992]->sourceHeroId, 12);
    // copyId is the store's id of the original, 11, while sourceHeroId is the table's number, 12.
    EXPECT_EQ(history->actorMap[2992]->copyId, 11);

    // The next line-up comes while the lists of the last battle still stand.
    history->enemyBattleActors[1] = history->curActor = history->actorMap[2989];
    HistoryActor* const remaining = history->enemyBattleActors[0] = history->actorMap[2992];
    // Only slot 0 is filled anew. Pointers to the old actor 2989 are cleared, both in the enemy
    // list and in curActor, as they would otherwise outlive it; actor 2992 and its record stay.
    vxData->initPvpActorDicData({{0, 7}});
    EXPECT_EQ(history->enemyBattleActors[0], remaining);
    EXPECT_EQ(history->enemyBattleActors[1], nullptr);
    EXPECT_EQ(history->curActor, nullptr);
    EXPECT_EQ(vxData->m_mDicHero[2989]->atk, 90);
    EXPECT_EQ(vxData->m_mDicHero[2992]->atk, 70);

    // Activity line-ups use ids from 2800 on, and slot 12 is accepted here.
    vxData->initActivityActorDicData({{2, 7}, {12, 5}});
    EXPECT_EQ(vxData->m_mDicHero[2802]->atk, 90);
    EXPECT_EQ(vxData->m_mDicHero[2812]->atk, 50);
}

TEST_F(HeroTablesTest, CopiesADesignOntoAnotherGeneral) {
    loadHeroes();
    // The first argument is the one that changes. It takes over attack and effects but keeps its
    // id, type and name.
    vxData->CopyActor2toActor1(vxData->m_mDicHero[4], vxData->m_mDicHero[11]);
    EXPECT_EQ(vxData->m_mDicHero[4]->atk, 70);
    EXPECT_EQ(vxData->m_mDicHero[4]->seid, (IntMap{{0, 7}, {1, 8}}));
    EXPECT_EQ(vxData->m_mDicHero[4]->id, 4);
    EXPECT_EQ(vxData->m_mDicHero[4]->hero_type, 0);
    EXPECT_EQ(vxData->m_mDicHero[4]->name, "Ab3cd");
}

TEST_F(HeroTablesTest, ReadsNamesAndCostumes) {
    write("json/net_hero_name.json", R"([{"id": 1, "name": "a,b"}, {"id": 1, "name": "c"}, {"id": 3, "name": "d"}])");
    write("json/net_hero_name_forbid.json", R"(["ab", "cd"])");
    write("json/dic_shizhuang.json", R"([{"hid": 1, "item": 301, "imgid": 501, "view": 1}, {"hid": 1, "item": 302}])");
    write("json/dic_shizhuang_seid.json", R"([
        {"hid": 1, "seid1": "5", "seid3": "6,7", "cam_seid": "0|8"},
        {"hid": 2, "seid1": "5", "seid": "1,2|3"}
    ])");
    vxData->getNetHeroName();
    vxData->getNetHeroNameForbid();
    vxData->getDicShiZhuang();
    vxData->getFashionSeidData();
    // The second row with id 1 replaces the first, so "a,b" is gone. The row with id 3 reaches
    // neither list.
    EXPECT_EQ(vxData->m_mRandNameFront, (TextMap{{0, "c"}}));
    EXPECT_TRUE(vxData->m_mRandNameBack.empty());
    EXPECT_EQ(vxData->m_mHeroNameForbid, (TextMap{{0, "ab"}, {1, "cd"}}));
    EXPECT_EQ(vxData->m_mShiZhuangImg[1][301], 501);
    EXPECT_EQ(vxData->m_mShiZhuangView[1].count(302), 0u);
    EXPECT_EQ(vxData->m_mShiZhuangHero[302], 1);
    // Column seid3 lands at index 2. For general 2 the combined column seid wins over seid1, so
    // index 0 holds 1 and 2 instead of 5.
    EXPECT_EQ(vxData->m_mFashionSeid[1]->seid[2], (IntMap{{0, 6}, {1, 7}}));
    EXPECT_EQ(vxData->m_mFashionSeid[1]->cam_seid[1][0], 8);
    EXPECT_EQ(vxData->m_mFashionSeid[2]->seid[0], (IntMap{{0, 1}, {1, 2}}));
}

TEST_F(HeroTablesTest, GroupsSkillsWithTheirLevels) {
    write("json/dic_skill.json", R"([{"skid": 1, "name": ""}, {"skid": 2, "name": "", "skill_limit": 5}])");
    write("json/net_hero_skill.json",
          R"([{"skillid": 4, "skid": "1,2,13", "lv_up": "1,20"}, {"skillid": 5, "skid": "", "lv_up": "3"}])");
    vxData->getDicSkill();
    vxData->getNetHeroSkill();
    // Skills and levels are paired by position; 13 has no third level beside it and gets 0. The
    // limit list needs skill_limit, so the skills are loaded before the groups.
    EXPECT_EQ(vxData->m_mHeroSkill[4]->skills, (IntMap{{1, 1}, {2, 20}, {13, 0}}));
    EXPECT_EQ(vxData->m_mHeroSkillLimit5[4], (IntMap{{2, 1}}));
    EXPECT_TRUE(vxData->m_mHeroSkill[5]->skills.empty());
}

} // namespace
