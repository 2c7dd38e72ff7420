/*
 * Feeds hits and changes to an ActorBattleGainData and compares the JSON text it gives back.
 * Figures stay in the object until clearData, so later calls in a test build on earlier ones. The
 * last test reads the generals standing on a field instead.
 */
#include "battle/records/ActorBattleGainData.h"

#include "model/JsonFields.h"
#include "tests/battle/Battlefield.h"

namespace {

TEST(BattleGainRecords, HitsAreNumberedForEachAttacker) {
    ActorBattleGainData stats;
    // Ids come out one higher here: attacker 4 and target 9 are written as cur_5 and 10. The
    // suffix counts the hits, so 10_1 is 100 and 10_2 is 50.
    stats.setPveKillByActor(4, 9, 100);
    stats.setPveKillByActor(4, 9, 50);
    stats.setPveKillByActor(10, 11, 70);
    EXPECT_EQ(stats.getPveKillByActor(), R"({"cur_11":{"12_1":70},"cur_5":{"10_1":100,"10_2":50}})");

    stats.setGuildHurtByActor(5, 120);
    stats.setGuildHurtByActor(5, 80);
    EXPECT_EQ(stats.getGuildHurtList(), R"({"5":{"1":120,"2":80}})");

    const ActorBattleGainData::Seids seids{{0, 701}, {1, 702}};
    stats.setPvpHurtMoreInfoByActor(3, 0, seids, 8, 2, {}, 2, 5, 0, 0, -150);
    // This plain entry uses up number 2 of attacker 3_0, so the next detailed hit is number 3 and
    // the one on himself number 4.
    stats.setPvpHurtByActor(3, 0, 8, 2, -1);
    stats.setPvpHurtMoreInfoByActor(3, 0, {}, 8, 2, seids, 2, 5, 12, 4, -2);
    stats.setPvpHurtMoreInfoByActor(3, 0, {}, 3, 0, seids, 2, 0, 0, 0, 3);
    EXPECT_EQ(stats.getPvpHurtList(), R"({"3_0":{"8_2_2_1_0_5_701.702_0":-150,"8_2_2":-1,)"
                                      R"("8_2_2_3_12_4_0_701.702":-2,"3_0_2_4_-1_0_0_0":3}})");

    stats.setBossHurtByActor(0, 1, 30);
    EXPECT_EQ(stats.getBossHurt(), 30);
    stats.clearData();
    EXPECT_EQ(stats.getBossHurt(), 0);
    EXPECT_EQ(stats.getPvpHurtList(), "{}");
}

TEST(BattleGainRecords, TheLowestFigureStays) {
    ActorBattleGainData stats;
    stats.setTowerHPByActor(100, 2988, 1, -10, 100);
    stats.setTowerHPByActor(100, 2989, 2, -50, 100);
    // 50 + 30 gives 80, which does not replace the 50 reached before. The next call stops 10 - 30
    // at 0.
    stats.setTowerHPByActor(50, 2989, 2, 30, 100);
    stats.setTowerHPByActor(10, 2993, 10, -30, 100);
    EXPECT_EQ(stats.getTowerHPList(), R"({"2":50,"10":0})");
    stats.setDefBattleMPByActor(7, 90, 30, 100);
    EXPECT_EQ(stats.getDefBattleMPList(), R"({"8":100})");
}

using LineUpText = Battlefield;

TEST_F(LineUpText, NamesAlliesThenOwnGenerals) {
    const ActorBattleGainData stats;
    EXPECT_EQ(stats.generateSeidString(), R"({"actor_info_list":null})");
    own(1, 1);
    ally(2, 1);
    enemy(3, 1);
    // The enemy is left out, and the ally, with relation 1, comes before the own general though he
    // was placed after him.
    const Json::Value generals = parseJson(stats.generateSeidString())["actor_info_list"];
    ASSERT_EQ(generals.size(), 2u);
    EXPECT_EQ(generals[0]["actor_id"], 1);
    EXPECT_EQ(jsonInt(generals[0], "relation"), 1);
    EXPECT_EQ(generals[1]["actor_id"], 0);
}

} // namespace
