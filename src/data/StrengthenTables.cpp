/*
 * Loads the costs, odds and gains of equipment growth, and answers how many percent an item has
 * gained at its level. Most tables are keyed by a number from the row, such as star, level or
 * step. The strengthen levels also carry running totals, summed once while loading, so that
 * getAllPlus needs no loop over the lower levels.
 */
#include "data/StrengthenTables.h"

#include "data/CellText.h"
#include "data/ChessData.h"
#include "data/TableLoader.h"

// The extra total counts only for an item whose dianfeng is above 0. With totals of 30 and 5 such
// an item has gained 35 percent, any other 30. An unknown item id gets the plain total.
int NetStrengthen::getAllPlus(int itemId) const {
    const GoodsItem* item = vxData->m_mGoodsItem[itemId];
    return item && item->dianfeng > 0 ? allPlus + allExtraPlus : allPlus;
}

void StrengthenTables::getDicEuqUpStarDatas() {
    for (const TableRow& row : TableFile("json/dic_risingstar_expend.json")) {
        // Each text holds a goods id at place 0 and its amount at place 1.
        const IntMap first = CellText::getSeidData(row.text("consume1"));
        const IntMap second = CellText::getSeidData(row.text("consume2"));
        // The order is that of the struct's members. All are ints, so a mix-up would compile
        // unnoticed.
        auto* cost =
            new EquUpStarConsumeData{first[0], first[1], second[0], second[1], row.number("star"), row.number("type")};
        m_mEquUpStarConsume.slot(cost->star).slot(cost->type) = cost;
    }
}

void StrengthenTables::getNetEquipUpSealConsume() {
    loadPairs("json/net_equipup.json", m_mEquipUpSealConsume, "lv", "consume");
}

void StrengthenTables::getNetStrengthen() {
    using Level = NetStrengthen;
    const Fields<Level> fields = {
        {"str_lv", &Level::str_lv},
        {"consume", &Level::consume},
        {"special_consume", &Level::special_consume, seidData},
        {"extra_consume", &Level::extra_consume},
        {"pct", &Level::pct},
        {"maintain_pct", &Level::maintain_pct},
        {"down_pct", &Level::down_pct},
        {"lock_pct", &Level::lock_pct},
        {"fail", &Level::fail, seidDataOrNone, ifPresent},
        {"plus", &Level::plus},
        {"extra_plus", &Level::extra_plus},
    };
    // The totals run in the order of the rows, whatever their levels.
    int allPlus = 0, allExtraPlus = 0;
    for (const TableRow& row : TableFile("json/net_str.json")) {
        Level* level = row.record(fields);
        // The total already includes the level's own share: rows that add 3, 2 and 4 get 3, 5 and
        // 9.
        level->allPlus = allPlus += level->plus;
        level->allExtraPlus = allExtraPlus += level->extra_plus;
        m_mNetStrengthen.slot(level->str_lv) = level;
    }
}

void StrengthenTables::getNetRefining() {
    using Step = NetRefiningData;
    const Fields<Step> fields = {
        {"no", &Step::no, ifPresent},           {"good_id", &Step::good_id, ifPresent},
        {"consume", &Step::consume, ifPresent}, {"refining_lv", &Step::refining_lv, ifPresent},
        {"name", &Step::name, ifPresent},
    };
    for (const TableRow& row : TableFile("json/net_refining.json")) {
        Step* step = row.record(fields);
        m_mNetRefining.slot(step->no) = step;
        // This is the way back from an item to its step. If an item stands in several rows, the
        // last one wins.
        m_mRefiningNoByGoods.slot(step->good_id) = step->no;
    }
}

void StrengthenTables::getStarData() {
    for (const TableRow& row : TableFile("json/dic_star_level.json")) {
        const int star = row.number("star");
        // Four tables share the star as their key, so each row has to fill all of them.
        m_mStarExpList.slot(star) = CellText::getSeidData(row.text("exp_list"));
        m_mStarAttrList.slot(star) = CellText::getSeidData(row.text("attr_list"));
        m_mStarExpValue.slot(star) = row.number("exp_value");
        m_mStarStrengthenLimit.slot(star) = row.number("strengthen_limit");
    }
}
