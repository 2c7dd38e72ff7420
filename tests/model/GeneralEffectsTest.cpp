/*
 * Checks how effects gather on a general, from single rows up to gear, sets, outfits, passives,
 * trainings, terrain and medicine. addSpecialEffect merges the parameters of a row into the map of
 * its type by the rules in m_mSeidType. UpdataGoodEffect works out anew what his sources give, so
 * the later tests change a source, call it and compare. Nothing that is changed on a source shows
 * before that call.
 */
#include "tests/model/ModelTest.h"

namespace {

using Ids = HistoryActor::Ids;

class Effects : public ModelTest {
protected:
    // A row of a type that merges so; both last as long as the tables.
    static int addRow(int type, const IntMap& rules, std::vector<int> parameters, int addPosition = 1) {
        static int rowId = 900000;
        // Rows of one type share this entry, so a second call with the same type overwrites the
        // rules and keeps the object.
        if (!vxData->m_mSeidType[type]) vxData->m_mSeidType.slot(type) = new SeidType;
        SeidType* merging = vxData->m_mSeidType[type];
        merging->type = type;
        merging->add_type = rules;
        merging->add_pos = addPosition;
        // The widest row sets the width, and shorter groups are filled up with zeros: {5, 60}
        // behind {4, 50, 1} becomes 5, 60, 0. Both rows have to exist before the first is added to
        // a general.
        merging->groupWidth = std::max(merging->groupWidth, static_cast<int>(parameters.size()));
        Seid* row = new Seid;
        row->seid = ++rowId;
        row->type = static_cast<int16_t>(type);
        row->para = std::move(parameters);
        vxData->m_mSeid.slot(row->seid) = row;
        return row->seid;
    }

    // Flattens a parameter map for comparing and checks on the way that its positions run from 0
    // without a gap.
    static std::vector<int> values(const Ids& map) {
        std::vector<int> list;
        for (const auto& [place, value] : map) {
            EXPECT_EQ(place, static_cast<int>(list.size()));
            list.push_back(value);
        }
        return list;
    }

    static bool shows(const HistoryActor& general, int seid) {
        const Ids shown = general.getShowActorSeidList();
        return std::any_of(shown.begin(), shown.end(), [seid](const auto& entry) { return entry.second == seid; });
    }
};

TEST_F(Effects, MergeByTheRulesOfTheirType) {
    using List = std::vector<int>;
    // The rules map a position to a code: 2 adds, 3 replaces, 4 takes the larger, 5 the smaller, 7
    // keeps the old. {1, 2, 3, 4, 5} met by {10, 20, 1, 1, 50} thus gives 11, 20, 3, 1, 5. At
    // position 0, 99 appends a group unless it is there already, 98 appends it regardless, and 1
    // makes the value a key: 900 with 10 and 5 sums to 15, while 901 opens a group of its own.
    const struct {
        const char* what;
        IntMap rules;
        List first, second, merged;
    } cases[] = {
        {"sum, replace, larger, smaller, keep",
         {{0, 2}, {1, 3}, {2, 4}, {3, 5}, {4, 7}},
         {1, 2, 3, 4, 5},
         {10, 20, 1, 1, 50},
         {11, 20, 3, 1, 5}},
        {"a new group", {{0, 99}}, {4, 50}, {5, 50}, {4, 50, 5, 50}},
        {"the same group", {{0, 99}}, {4, 50}, {4, 50}, {4, 50}},
        {"a shorter group keeps its place", {{0, 99}}, {4, 50, 1}, {5, 60}, {4, 50, 1, 5, 60, 0}},
        {"always appended", {{0, 98}}, {7}, {7}, {7, 7}},
        {"a known key", {{0, 1}, {1, 2}}, {900, 10}, {900, 5}, {900, 15}},
        {"an unknown key", {{0, 1}, {1, 2}}, {900, 10}, {901, 5}, {900, 10, 901, 5}},
    };
    // Every case gets a new type, so neither rules nor widths carry over from the one before.
    int type = 30000;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const int first = addRow(++type, c.rules, c.first), second = addRow(type, c.rules, c.second);
        HistoryActor& general = fresh(1);
        EXPECT_TRUE(general.addSpecialEffect(first, 0, 0).empty());
        // The call returns the map as it stood before the merge, which is why the first call
        // returns an empty one.
        EXPECT_EQ(values(general.addSpecialEffect(second, 0, 0)), c.first);
        EXPECT_EQ(values(general.getSpecialMap(type)), c.merged);
    }
    HistoryActor& general = fresh(1);
    EXPECT_TRUE(general.addSpecialEffect(123456789, 0, 0).empty());
}

TEST_F(Effects, TakeValuesFromCallersAndJewels) {
    HistoryActor& general = fresh(1);
    // The 99999 is not kept as a value: the jewel's number for this row takes its place, 12 from
    // jewel 0 and 13 from jewel 1. The caller's 30 goes to the second parameter, where addPosition
    // 2 puts it, and rule 3 lets both new values replace the old.
    const int row = addRow(30100, {{0, 3}, {1, 3}}, {99999, 5}, 2);
    general.jewels[0].numbers[row] = 12;
    general.jewels[1].numbers[row] = 13;
    general.addSpecialEffect(row, 0, 0);
    EXPECT_EQ(values(general.getSpecialMap(30100)), (std::vector{12, 5}));
    general.addSpecialEffect(row, true, 1, 30, 0);
    EXPECT_EQ(values(general.getSpecialMap(30100)), (std::vector{13, 30}));
}

TEST_F(Effects, ALoneJewelCountsAtAnyPosition) {
    HistoryActor& general = fresh(1);
    const int row = addRow(30101, {{0, 3}}, {99999}, 1);
    // Jewel 3 alone carries the row, so its number is found without the position having to match,
    // unlike above, where two jewels hold a number.
    general.jewels[3].seids[0] = row;
    general.jewels[3].numbers[row] = 12;
    general.addAllSeidEffect(false);
    EXPECT_EQ(general.getSpecialInt(30101), 12);
    EXPECT_EQ(general.findJewelSeidVariableParameter(row), 12);
}

TEST_F(Effects, AurasAreMadeAndTakenBack) {
    HistoryActor& general = fresh(1);
    // In form 2 the value stands at position 1 and the aura types follow it. The result maps each
    // type to the id of the entry made there, and the ids run on from one type to the next.
    const Ids made = general.SetAbilityOrRoundSeidEffect(2901, {{0, 3}, {1, 10}, {2, 35}, {3, 36}}, 2, 0);
    ASSERT_EQ(made.size(), 2u);
    EXPECT_EQ(made.at(36), made.at(35) + 1);
    general.SetAbilityOrRoundSeidEffect(2901, {{0, 3}, {1, 99}, {2, 35}}, 2, 0);
    // Mode 2 takes back the entries with these ids. The later entry with value 99 has the same
    // effect and type and must stay.
    general.SetAbilityOrRoundSeidEffect(2901, made, 2, 2);
    ASSERT_EQ(general.rangeEffects[35].size(), 1u);
    EXPECT_EQ(general.rangeEffects[35][0].value, 99);
    EXPECT_TRUE(general.rangeEffects[36].empty());

    // A general who spreads stronger states.
    general.seidMap[925] = {{0, 1}};
    // In form 3 the type stands before the value. Effect 925 turns the state 102 into 114.
    general.SetAbilityOrRoundSeidEffect(2902, {{0, 2}, {1, 35}, {2, 102}}, 3, 0);
    EXPECT_EQ(general.rangeEffects[35].back().value, 114);
}

TEST_F(Effects, FollowWhatHeWears) {
    HistoryActor& general = fresh(2, 60);
    const int attack = general.getRealBaseAbility(0);
    HistoryGoods* weapon = general.equipSlots[0];
    constexpr int kItsEffects = 3504; // 3111 (power +15%) and 251
    weapon->setGoods(104);
    weapon->setStrSeidArr({{6, 321}, {12, 322}});
    weapon->setEnchantSeidArr({{6, 341}});
    // What the percentage is reckoned from: his own ability and the attack of the weapon, before
    // any effect.
    const int own = general.getActorSelfAbility(0) + weapon->GetGoodsAtk();

    const struct {
        int strengthened;
        bool first, second, enchanted;
    } cases[] = {{5, false, false, false}, {6, true, false, true}, {12, true, true, true}};
    // The rows added by strengthening and enchanting open at level 6, so 5 shows neither. Effect
    // 251 belongs to the item itself and is there at all three levels.
    for (const auto& c : cases) {
        SCOPED_TRACE("strengthened to " + std::to_string(c.strengthened));
        weapon->setStrengLv(c.strengthened);
        general.UpdataGoodEffect(1);
        EXPECT_TRUE(general.isHadSpecial(251));
        EXPECT_EQ(general.isHadSpecial(321), c.first);
        EXPECT_EQ(general.isHadSpecial(341), c.enchanted);
    }
    // The sum in own was taken before the weapon was strengthened, so the level goes back to 0
    // before the two are compared.
    weapon->setStrengLv(0);
    general.UpdataGoodEffect(1);
    EXPECT_TRUE(shows(general, kItsEffects));
    EXPECT_TRUE(general.isEquipmentByItit(1));
    EXPECT_EQ(general.getRealBaseAbility(0), own + own * general.effectPercent[0] / 100 + general.effectFlat[0]);

    general.SetNullGood();
    EXPECT_FALSE(shows(general, kItsEffects));
    EXPECT_FALSE(general.isEquipmentByItit(1));
    EXPECT_EQ(general.getRealBaseAbility(0), attack);
}

TEST_F(Effects, SetsAndOutfitsOpenTierByTier) {
    // Three items strengthened together; the rows ask for 12, 24, 36.
    const struct {
        int levels[3];
        int effect;
    } sets[] = {{{3, 4, 4}, 0}, {{3, 4, 5}, 3161}, {{12, 12, 11}, 3162}};
    HistoryActor& general = fresh(2, 60);
    // The levels are summed over the three slots: 11 opens nothing, 12 opens 3161, and 35 is one
    // short of the last tier and shows 3162. A higher tier takes the place of the lower one, so no
    // two of the rows show together.
    for (const auto& c : sets) {
        for (int slot = 0; slot < 3; ++slot) {
            general.equipSlots[slot]->setGoods(102);
            general.equipSlots[slot]->setStrengLv(c.levels[slot]);
        }
        general.UpdataGoodEffect(1);
        for (const int row : {3161, 3162, 3163}) EXPECT_EQ(shows(general, row), row == c.effect) << c.levels[2];
    }
    // One outfit opens the first tier, a second one the next.
    general.SetNullGood();
    // The first tier brings hit points through 3136 and leaves the power percentage alone; the
    // second adds 8 percent.
    general.outfitItems = {{301, 0}};
    general.UpdataGoodEffect(1);
    EXPECT_TRUE(shows(general, 3136));
    EXPECT_EQ(general.effectPercent[0], fresh(2, 60).effectPercent[0]);
    general.outfitItems = {{301, 0}, {302, 0}};
    const int percent = general.effectPercent[0];
    general.UpdataGoodEffect(1);
    EXPECT_EQ(general.effectPercent[0], percent + 8);
}

TEST_F(Effects, PassivesStepInForEachOther) {
    HistoryActor& general = fresh(2, 60);
    const auto& open = vxData->m_mHeroOpenSeid[2];
    ASSERT_FALSE(open.empty());
    const int openId = open.begin()->first, worn = open.begin()->second->seid;
    constexpr int kExtra = 703, kOwn = 704;
    // The extra passive fills position 1 while nothing is equipped there, and gives way to the one
    // equipped.
    general.setExtraPassive(1, kExtra);
    general.UpdataGoodEffect(1);
    EXPECT_TRUE(shows(general, kExtra));
    general.EquipPassive(1, openId);
    general.UpdataGoodEffect(1);
    EXPECT_TRUE(shows(general, worn));
    EXPECT_FALSE(shows(general, kExtra));
    history->battleType = 17; // here the player's own generals fight beside copies
    general.UpdataGoodEffect(1);
    EXPECT_TRUE(shows(general, worn));
    // As a copy he takes his passives from ownSeids, and the extra one shows again beside them.
    general.setGeneralType(1);
    general.ownSeids[1] = {{kOwn, 1}};
    general.UpdataGoodEffect(1);
    EXPECT_TRUE(shows(general, kOwn) && shows(general, kExtra));

    // What the war itself suppresses in an event battle.
    const int suppresses = addRow(674, {{0, 3}}, {1});
    history->battleType = 21;
    // The war's row takes away his own passive and leaves the extra one, the single entry under
    // source 100. The war's effects are shared by all, so they are cleared at the end.
    history->warSeids = {{1, {{0, suppresses}}}};
    general.UpdataGoodEffect(1);
    EXPECT_FALSE(shows(general, kOwn));
    general.generateSeidComeFrom();
    EXPECT_EQ(values(general.seidComeFrom[100]), std::vector{kExtra});
    history->warSeids.clear();
}

TEST_F(Effects, TrainingsServeTheirClasses) {
    HistoryActor& general = fresh(2, 60); // a rider, whom only the first one serves
    for (const auto& [position, training] : vxData->m_mTrainingList) {
        const bool isHis = training->id == 1;
        history->trainings = {{training->id, 3}};
        general.UpdataGoodEffect(1);
        // Measured with the training and again without it, so that the difference is free of
        // whatever else raises him. Three levels give 2 percent power and 1 percent defence.
        const int power = general.effectPercent[0], defence = general.effectPercent[2];
        history->trainings.clear();
        general.UpdataGoodEffect(1);
        // Its first levels raise power, defence, power by a percent each.
        EXPECT_EQ(power - general.effectPercent[0], isHis ? 2 : 0) << training->name;
        EXPECT_EQ(defence - general.effectPercent[2], isHis ? 1 : 0) << training->name;
    }
}

TEST_F(Effects, TerrainAndMedicineAddTheirOwn) {
    constexpr int kAtHome = 507;
    HistoryActor& general = field(2, 0, 1, 0);
    // At x 1 he stands on terrain 4, at x 0 on terrain 3. Effect 507 needs 1091 and the first of
    // these. The call is made twice, since the value must not add up, and after he moves the call
    // has to remove the effect again.
    history->terrainGrid[0] = {3, 4};
    general.addSeidXzdd();
    EXPECT_FALSE(general.isHadSpecial(kAtHome));
    general.seidMap[1091] = {{0, 1}};
    general.addSeidXzdd();
    general.addSeidXzdd();
    EXPECT_EQ(general.getSpecialInt(kAtHome), vxData->m_mSeid[1094]->para[0]);
    general.cellX = 0;
    general.addSeidXzdd();
    EXPECT_FALSE(general.isHadSpecial(kAtHome));

    constexpr int kItem = 102; // power +15%
    const int percent = general.effectPercent[0];
    general.setAddAbilityGoods({{kItem, 3}});
    general.UpdataGoodEffect(1);
    // Three of the item count three times, 45 percent in all.
    EXPECT_EQ(general.effectPercent[0], percent + 3 * 15);
}

} // namespace
