/*
 * Checks how the battle tables are read from JSON into the game data. Each test writes small
 * tables, calls the loaders that belong together and compares the resulting records, so one test
 * often joins several tables. Many ids count from 1 in the files and from 0 in the data: hero 7 is
 * found at 6 and skill 1 at 0. Effects, states and weather keep their numbers. Rows that are
 * broken, missing or out of range must give empty records or be left out.
 */
#include "tests/data/TableFolder.h"

namespace {

class BattleTables : public TableFolder {};

TEST_F(BattleTables, RangesHoldCellsOrShapes) {
    write("json/dic_atk_se.json", R"([
        {"cname": "beside", "json": "[{\"x\":1,\"y\":0},{\"x\":-1}]"}, {"json": "[{\"x\":999}]"}, {"json": "[{\"x\":995}]"},
        {"json": "[{\"x\":805}]"}, {"json": "[]"}, {"json": "broken"}, {"json": "[{\"x\":2,\"y\":1}]"}])");
    write("json/dic_mp_se.json",
          R"([{"json": "[{\"x\":999}]"}, {"json": "[{\"x\":805}]"}, {"json": "[{\"x\":998}]"}])");
    vxData->getDicMpSe();
    vxData->getDicAtkSe();

    // A positive count is a number of cells, and a negative one stands for a shape. An empty list,
    // broken text and a missing row all give 0. The same number can mean different things in the
    // two tables: 999 gives -1 here but 1 in the other, and 805 gives -11 here but -15 there.
    const int counts[] = {2, -1, -5, -11, 0, 0, 1, 0};
    for (int i = 0; i < 8; ++i) EXPECT_EQ(vxData->m_aAtkRange[i].count, counts[i]) << i;
    EXPECT_EQ(vxData->m_aAtkRange[0].points, (std::vector{1, 0, -1, 0}));
    EXPECT_EQ(vxData->m_aAtkRange[0].cname, "beside");
    // Ranges from 100 on come from the second table.
    EXPECT_EQ(vxData->getRange(100).count, 1);
    EXPECT_EQ(vxData->getRange(101).count, -15);
    EXPECT_EQ(vxData->getRange(102).count, -2);
    for (const int outside : {-1, 200, 5000}) EXPECT_EQ(vxData->getRange(outside).count, 0);

    // The centre is (5, 5). Range 0 holds the offsets (1, 0) and (-1, 0), the missing y being read
    // as 0, so it covers (6, 5) and (4, 5) but not the centre. Range 1 reaches even (90, 3), and
    // range 6 covers (5 + 2, 5 + 1).
    const struct {
        int range, x, y;
        bool covered;
    } cases[] = {{0, 6, 5, true},  {0, 4, 5, true},  {0, 5, 5, false}, {1, 90, 3, true},  {2, 5, 5, false},
                 {3, 5, 5, false}, {4, 5, 5, false}, {6, 7, 6, true},  {99, 5, 5, false}, {-1, 5, 5, false}};
    for (const auto& c : cases)
        EXPECT_EQ(vxData->canRangeEffect(c.range, 5, 5, c.x, c.y), c.covered) << c.range << ": " << c.x << ", " << c.y;
}

TEST_F(BattleTables, TooManyRangesAreLeftOut) {
    std::string rows;
    // The last three of these 103 rows have no place, since number 100 already belongs to the
    // other table. They are reported and dropped.
    for (int i = 0; i < 103; ++i) rows += std::string(i ? "," : "") + R"({"json": "[{\"x\":1,\"y\":2}]"})";
    write("json/dic_atk_se.json", "[" + rows + "]");
    testing::internal::CaptureStderr();
    vxData->getDicAtkSe();
    EXPECT_NE(testing::internal::GetCapturedStderr().find("more than 100"), std::string::npos);
    EXPECT_EQ(vxData->m_aAtkRange.size(), 100);
}

TEST_F(BattleTables, TerrainCostsAJobWhatItCostsItsClass) {
    write("json/dic_job.json", R"([{"jobid": 1, "imgid": 11}, {"jobid": 2, "imgid": 12}, {"jobid": 3}, {"jobid": 4}])");
    // A class covers cval jobs from its jobid on: the first takes jobs 1 and 2. The second claims
    // nine from job 3 on, but only four jobs exist, and none is added for it.
    write("json/dic_job_class.json", R"([{"cid": 2, "jobid": 1, "cval": 2}, {"cid": 1, "jobid": 3, "cval": 9},
                                         {"cid": 7, "jobid": 4, "cval": 1}])");
    write("json/map_terrain.json", R"([{"mapid": 1, "atk_up": "110,90"}, {"mapid": 2}])");
    write("json/dic_jobWalk.json", R"([{"1": 1, "2": 255, "3": 9}, {"1": 300, "2": 3}])");
    write("json/dic_jobTerrain.json", R"([{"1": 100, "2": 80}, {"1": 120, "2": 90}])");
    vxData->getDicJob();
    vxData->getDicLands();
    vxData->getDicJobTerrain();
    vxData->getDicJobWalk();

    // Jobs and terrains count from 0 here, and the row is chosen by the job's class. Job 0 is of
    // class 2, so it reads the second row, where 300 is kept in eight bits as 300 - 256 = 44. Job
    // 2 reads the first row, but its third terrain gives 0, because only two terrains are loaded.
    const struct {
        int job, terrain, cost, gain;
    } cases[] = {{0, 0, 44, 120}, {1, 1, 3, 90}, {2, 0, 1, 100},
                 {2, 1, 255, 80}, {2, 2, 0, 0},  {3, 0, 0, 0}, // his class has no row
                 {4, 0, 0, 0},    {-1, -1, 0, 0}};
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.job) + " on " + std::to_string(c.terrain));
        EXPECT_EQ(vxData->m_ppJobWalk[c.job][c.terrain], c.cost);
        EXPECT_EQ(vxData->m_ppJobTerrain[c.job][c.terrain], c.gain);
    }
    EXPECT_EQ(vxData->m_mOccupationAttr[1]->jobClass->cid, 2);
    EXPECT_EQ(vxData->m_mOccupationAttr[3]->jobClass->cid, 7); // the later class takes it over
    EXPECT_EQ(vxData->m_mOccupationAttr.size(), 4);
    EXPECT_EQ(vxData->m_pJobImgIds[1], 12);
    // Places in the list become keys from 900 on.
    EXPECT_EQ(vxData->m_mLandformAttr[0]->atk_up, (IntMap{{900, 110}, {901, 90}}));
}

TEST_F(BattleTables, ClassesWeatherAndLooks) {
    write("json/dic_jobpk.json", R"([{"ID": 2, "1": 120, "3": 80}, {"ID": 2, "3": 90, "id": 5}])");
    write("json/map_weather.json", R"([{"id": 901, "1": 100, "2": 120, "3": 80, "4": 100, "5": 100}])");
    write("json/movedown_weather.json", R"([{"weatherid": 3, "value": -1, "cid": "2,5"}])");
    write("json/dic_hero.json", R"([{"hid": 7, "name": "a"}])");
    write("json/dic_turn.json", R"([{"hid": 7, "turn": 3, "imgid": 401}, {"hid": 9, "turn": 1, "imgid": 402}])");
    vxData->getDicJobpk();
    vxData->getMapWeather();
    vxData->getWeatherSkillData();
    vxData->getDicHero();
    vxData->getDicTurn();
    // Two rows with the same ID are merged and the later value wins: column 3 ends at 90 while
    // column 1 keeps 120. A column whose name is no number lands at key 0.
    EXPECT_EQ(vxData->m_mJobPk[2], (IntMap{{0, 5}, {1, 120}, {3, 90}}));
    EXPECT_EQ(vxData->m_mSkillTypeWeather[901], (IntMap{{0, 100}, {1, 120}, {2, 80}, {3, 100}, {4, 100}}));
    EXPECT_EQ(vxData->m_mWeatherMoveDown[3], (IntMap{{2, -1}, {5, -1}}));
    // The picture comes from the turn table, which is read after the heroes and fills in those
    // that exist. Hero 9 is not among them and is not added.
    EXPECT_EQ(vxData->m_mDicHero[6]->imageFight, 401);
    EXPECT_EQ(vxData->m_mActorTurn[6]->turn, 3);
    EXPECT_EQ(vxData->m_mDicHero.size(), 1); // nobody is made up for a picture
}

TEST_F(BattleTables, JobsCarryItemsByType) {
    write("json/dic_itemType.json", R"([{"itid": 3, "itpos": 1}, {"itid": 8, "itpos": 4}, {"itid": 1, "itpos": 0}])");
    write("json/dic_jobItem.json", R"([{"1": 1, "3": 0, "8": 1}, {"3": 1}])");
    vxData->getItemType();
    vxData->getDicJobItem();
    // The types keep the order of their rows. Type 8, whose itpos is 4, is not one that a job
    // carries.
    EXPECT_EQ(vxData->m_mJobItemTypeIds, (IntMap{{0, 3}, {1, 1}}));
    EXPECT_EQ(vxData->m_ppJobItem[0].size(), 4);
    EXPECT_EQ(vxData->m_ppJobItem[0][1], 1);
    // The row of this job says 1 for type 8, but that type was left out and the rows end at type
    // 3, so it reads as 0.
    EXPECT_EQ(vxData->m_ppJobItem[0][8], 0);
    EXPECT_EQ(vxData->m_ppJobItem[1][3], 1);
}

TEST_F(BattleTables, SkillsStandByTheirId) {
    write("json/dic_skill.json", R"([
        {"skid": 1, "imgid": 5, "atkid": 2, "mpid": 1, "animation": "0,3", "buff_id": "9,12", "atk_type": "0", "name": "火攻"},
        {"skid": 2, "buff_id": 9, "boss_limit": "3", "skill_limit": 6}])");
    vxData->getDicSkill();
    ASSERT_EQ(vxData->m_nSkillNum, 2);
    const SkillAttr* skill = vxData->m_pSkillAttr[0];
    EXPECT_EQ(skill->skid, 0);
    EXPECT_EQ(skill->atkid, 1);
    // The list is read from text. The second skill has a plain number in the same column, and its
    // list stays empty.
    EXPECT_EQ(skill->buff_id, (IntMap{{0, 9}, {1, 12}}));
    EXPECT_TRUE(skill->atk_type.empty());
    // Two numbers are given, and the rest of the six places are filled with 0.
    EXPECT_EQ(skill->animation, (std::vector{0, 3, 0, 0, 0, 0}));
    EXPECT_TRUE(vxData->m_pSkillAttr[1]->buff_id.empty());
    // Reading past either end gives null, so a caller can test the record instead of the index.
    EXPECT_EQ(vxData->m_pSkillAttr[2], nullptr);
    EXPECT_EQ(vxData->m_pSkillAttr[-1], nullptr);
}

TEST_F(BattleTables, EffectGroupsAreAsWideAsTheWidestEffect) {
    write("json/dic_seid.json",
          R"([{"seid": 5, "type": 7, "special_effe": "1,2"}, {"seid": 6, "type": 7, "special_effe": "1,2,3,4"},
                                    {"seid": 7, "type": 7, "special_effe": "1"}, {"seid": 8, "type": 9, "special_effe": "1"}])");
    write("json/net_seid_add.json", R"([{"type": 7, "class": 99}, {"type": 8}])");
    vxData->getdicseid();
    // The effects of type 7 hold 2, 4 and 1 numbers, so the group is 4 wide. Type 8 has no effect
    // and stays at 0.
    EXPECT_EQ(vxData->m_mSeidType[7]->groupWidth, 4);
    EXPECT_EQ(vxData->m_mSeidType[8]->groupWidth, 0);
    EXPECT_EQ(vxData->m_mSeid[5]->para, (std::vector{1, 2}));
    // Four effects were written, and a record at 0 is added to them, which makes five. When no
    // effects are loaded, the next test finds none at 0 either.
    ASSERT_NE(vxData->m_mSeid[0], nullptr);
    EXPECT_EQ(vxData->m_mSeid.size(), 5);
}

TEST_F(BattleTables, EffectTypesLoadWithoutEffects) {
    write("json/net_seid_add.json", R"([{"type": 7}])");
    vxData->getdicseid();
    EXPECT_TRUE(vxData->m_mSeid.empty());
    EXPECT_EQ(vxData->m_mSeidType.size(), 1);
}

TEST_F(BattleTables, EffectTextsShowHundredths) {
    Seid seid;
    seid.Info = "99999点，99999%";
    // The value is in hundredths and replaces each 99999 in the text. -5 must keep its sign
    // although -5 / 100 is 0 in whole numbers. The text for 9999999 contains 99999 itself and must
    // not be replaced a second time.
    const std::pair<int, const char*> cases[] = {{250, "2.50"},     {0, "0.00"},   {7, "0.07"},          {42, "0.42"},
                                                 {10000, "100.00"}, {-5, "-0.05"}, {9999999, "99999.99"}};
    for (const auto& [value, text] : cases)
        EXPECT_EQ(seid.getInfoReplacePara(value), std::string(text) + "点，" + text + "%");
    EXPECT_EQ(seid.getInfo(1, 0), seid.Info);
}

TEST_F(BattleTables, StatesAndShouts) {
    write("json/net_buff.json",
          R"([{"buff_id": 1, "debuff": 1, "name": 12}, {"buff_id": 2, "debuff": 1}, {"buff_id": 3}])");
    write("json/dic_kill_txt.json",
          R"([{"killid": 3, "1": "a", "3": "c"}, {"killid": 101, "1": "x"}, {"killid": 0, "1": "x"}])");
    vxData->getNetBuff();
    // The kill texts have 100 places, for the ids 1 to 100. Of the two ids outside, 101 must be
    // named in the log.
    testing::internal::CaptureStderr();
    vxData->getDicKillTxt();
    EXPECT_NE(testing::internal::GetCapturedStderr().find("101"), std::string::npos);
    // A state without the debuff column counts as 0. Both groups number their states from 0 in the
    // order of the rows.
    EXPECT_EQ(vxData->m_mBuffIdsByDebuff[0], (IntMap{{0, 3}}));
    EXPECT_EQ(vxData->m_mBuffIdsByDebuff[1], (IntMap{{0, 1}, {1, 2}}));
    EXPECT_EQ(vxData->m_mBuffElem[1]->name, "12");
    EXPECT_EQ(vxData->m_aKillTxt[2].txt3, "c");
    EXPECT_EQ(vxData->m_aKillTxt.size(), 100);
}

} // namespace
