/*
 * Opens recorded duels and looks at the generals before anything has happened: where they stand
 * and what their formation, research, posts and outfits add. The sides are described by the
 * server's code, joined into a record, given an empty list of steps and opened as a replay. The
 * generals are read once the map is shown. Bonuses are measured as the difference between two
 * sides that are alike in all else, which leaves the generals' own values out of the sums.
 */
#include "battle/flow/Armies.h"
#include "server/LineUps.h"
#include "server/SamplePlayers.h"
#include "tests/battle/BattleTest.h"

namespace {

using LineUpFields = BattleTest;
using Cells = std::vector<std::pair<int, int>>;

// Keeps the order of the army, so a comparison with placesOf also checks who stands on which
// place.
Cells cellsOf(int camp) {
    Cells cells;
    for (const HistoryActor* general : armyOf(camp)) cells.emplace_back(general->cellX, general->cellY);
    return cells;
}

// Drops the numbers of the places but keeps their order.
Cells placesOf(const GroupMap& places) {
    Cells cells;
    for (const auto& [_, cell] : places) cells.emplace_back(cell[0], cell[1]);
    return cells;
}

TEST_F(LineUpFields, BothSidesStartWhereTheirFormationsSay) {
    Json::Value veteran = veteranRecord(1, 0);
    const auto sideOn = [&](int formation) {
        LineUp lineUp{strongestGenerals(veteran, LineUp::kPlaces)};
        lineUp.formation = formation;
        return describeSide(veteran, lineUp, "");
    };
    const int formations = static_cast<int>(vxData->m_mPvpFormation.size());
    int own = 0;
    for (const int field : {4000, 4001, 4002, 4003, 4004, 4005, 50000}) {
        // Walks through the formation ids from 1 to the last and starts over, with the opponents
        // one ahead. With three formations the pairs are 1 and 2, 2 and 3, 3 and 1.
        own = own % formations + 1;
        const int opponents = own % formations + 1;
        Json::Value record;
        describeBattle(sideOn(own), sideOn(opponents), record);
        // With no steps to play, the generals are still where they started.
        record["zdhf"] = Json::arrayValue;
        openRecordedBattle(kAthleticsReplay, field, record);
        ASSERT_TRUE(runUntil([] { return history->battleMapShown != 0; }));
        EXPECT_EQ(cellsOf(kOwnCamp), placesOf(vxData->m_mPvpFormation[own]->position)) << field;
        // The opponents' cells come from the enemy places of their formation, not from mirroring
        // the own ones.
        EXPECT_EQ(cellsOf(kEnemyCamp), placesOf(vxData->m_mPvpFormation[opponents]->enemy_position)) << field;
    }
}

TEST_F(LineUpFields, AFormationsEffectGrowsWithItsLevel) {
    constexpr int kArrow = 1, kLevel = 20; // attack
    const NetPvpFormation& arrow = *vxData->m_mPvpFormation[kArrow];
    const Seid& effect = *vxData->m_mSeid[arrow.seid[0]];
    Json::Value veteran = veteranRecord(1, 0);
    veteran["formationLv"][std::to_string(kArrow)]["lv"] = kLevel;
    const LineUp lineUp{strongestGenerals(veteran, LineUp::kPlaces), kArrow};
    Json::Value without = describeSide(veteran, lineUp, "");
    // Taken from the finished description, so the generals are the same and the formation alone is
    // gone.
    without["type"] = 0;
    Json::Value record;
    describeBattle(describeSide(veteran, lineUp, ""), without, record);
    record["zdhf"] = Json::arrayValue;
    openRecordedBattle(kAthleticsReplay, 4000, record);
    ASSERT_TRUE(runUntil([] { return history->battleMapShown != 0; }));

    // The same generals, but for the formation.
    const std::vector<HistoryActor*> formed = armyOf(kOwnCamp), loose = armyOf(kEnemyCamp);
    // The loop indexes both armies with one counter.
    ASSERT_EQ(formed.size(), loose.size());
    // The gain is the effect's first parameter plus the growth, multiplied before it is divided:
    // with a base of 5 and a growth of 1 in 4 levels, level 20 would give 5 + 20 * 1 / 4 = 10.
    for (size_t i = 0; i < formed.size(); ++i)
        EXPECT_EQ(formed[i]->getSpecialInt(effect.type) - loose[i]->getSpecialInt(effect.type),
                  effect.para.front() + kLevel * arrow.level_up[0] / arrow.level_up[1]);
    EXPECT_EQ(std::set<int>({loose[0]->cellX, loose[4]->cellX}).size(), 1u) << "in a column";
}

TEST_F(LineUpFields, ASideHasItsOwnResearchPostsAndOutfits) {
    constexpr int kHolder = 2, kOther = 4;
    const LineUp lineUp{{kHolder, kOther}};
    Json::Value player = veteranRecord(1, 0);
    player["interiorArr"] = parseJson("[101, 102]");       // 4 percent more HP
    player["postInfo"] = parseJson(R"({"1": 0, "2": 2})"); // 3 percent more attack for all, 8 for the holder
    // Described before the members are removed below, so this side keeps them.
    const Json::Value raised = describeSide(player, lineUp, "");
    for (const char* member : {"interiorArr", "postInfo"}) player.removeMember(member);
    Json::Value plain = describeSide(player, lineUp, "");
    for (Json::Value& general : plain["heroes"])
        general.removeMember("outfits"); // the holder has some: 200 more HP, 8 percent more attack
    // The stronger side is tried in both camps, since a bonus read from the wrong side would go
    // unnoticed in one of them.
    for (const int camp : {kOwnCamp, kEnemyCamp}) {
        Json::Value record;
        describeBattle(camp == kOwnCamp ? raised : plain, camp == kOwnCamp ? plain : raised, record);
        record["zdhf"] = Json::arrayValue;
        openRecordedBattle(kAthleticsReplay, 4000, record);
        ASSERT_TRUE(runUntil([] { return history->battleMapShown != 0; }));
        // The difference gives the other camp because the own one is 0.
        const std::vector<HistoryActor*> stronger = armyOf(camp), weaker = armyOf(kEnemyCamp - camp);
        ASSERT_EQ(stronger.size(), 2u);
        ASSERT_EQ(weaker.size(), 2u);
        for (size_t i = 0; i < stronger.size(); ++i) {
            const auto more = [&](int ability) {
                return stronger[i]->effectPercent[ability] - weaker[i]->effectPercent[ability];
            };
            EXPECT_EQ(more(kHpAbility), 4) << camp;
            // Flat HP come from the outfit, which the holder alone has.
            EXPECT_EQ(stronger[i]->effectFlat[kHpAbility] - weaker[i]->effectFlat[kHpAbility],
                      stronger[i]->pvpCopyActorId == kHolder ? 200 : 0)
                << camp;
            // For the holder the posts give 3 + 8 = 11 and the outfit 8 more, 19 in all; the other
            // general has just the 3 for everyone.
            EXPECT_EQ(more(kPower), stronger[i]->pvpCopyActorId == kHolder ? 11 + 8 : 3) << camp;
        }
    }
}

} // namespace
