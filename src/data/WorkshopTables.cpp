/*
 * Fills the workshop's stores from JSON files, each method on its own. Record tables are described
 * to loadTable as pairs of column name and member, some with a reader as a third entry; menus stay
 * raw JSON, and the small lookups are built row by row or pair by pair. getTreasureCanLevel writes
 * into the goods held by vxData, so those have to be loaded before it runs.
 */
#include "data/WorkshopTables.h"

#include "data/CellText.h"
#include "data/ChessData.h"
#include "data/TableLoader.h"

void WorkshopTables::getSpiritWill() {
    // No key member is passed here, unlike for the other record tables. The target_hero cell needs
    // seidData because its member is a map, not a number.
    loadTable("json/dic_wjhc.json", m_mSpiritWill,
              {
                  {"heroid", &SpiritWill::heroid},
                  {"target_hero", &SpiritWill::target_hero, seidData},
                  {"target_item_id_1", &SpiritWill::target_item_id_1},
                  {"target_item_id_2", &SpiritWill::target_item_id_2},
                  {"target_item_count_1", &SpiritWill::target_item_count_1},
                  {"target_item_count_2", &SpiritWill::target_item_count_2},
              });
}

void WorkshopTables::getNetTreasureCompose() {
    using Prices = NetTreasureCompose;
    loadTable("json/net_treasure_compose.json", m_mNetTreasureCompose, &Prices::id,
              {
                  {"id", &Prices::id},
                  {"compose_silver", &Prices::compose_silver},
                  {"decompose_silver", &Prices::decompose_silver},
                  {"exclude_gold", &Prices::exclude_gold},
              });
}

void WorkshopTables::getEnchantListData() {
    using Effect = EnchantListData;
    loadTable("json/net_fumo_show.json", m_mEnchantList, &Effect::no,
              {
                  {"no", &Effect::no, ifInt},
                  {"img", &Effect::img, ifInt},
                  {"lv", &Effect::lv, ifInt},
                  {"seid", &Effect::seid, ifInt},
                  {"name", &Effect::name, ifText},
                  {"description", &Effect::description, ifText},
              });
}

void WorkshopTables::getDrawingData() {
    using Drawing = DrawingSynthesisData;
    // Keyed by paper_id, so a drawing in hand leads straight to its recipe; no is just a member.
    loadTable("json/net_synthesis.json", m_mDrawingData, &Drawing::paper_id,
              {
                  {"no", &Drawing::no, ifInt},
                  {"paper_id", &Drawing::paper_id, ifInt},
                  {"good_id", &Drawing::good_id, ifInt},
                  {"need", &Drawing::need, ifPresent},
              });
}

void WorkshopTables::loadTreasureMenu() { readWholeTable("json/dic_TreasureMenu.json", m_jTreasureMenu); }
void WorkshopTables::loadStrengthenMenu() { readWholeTable("json/dic_StrengthenMenu.json", m_jStrengthenMenu); }
void WorkshopTables::getArtifactProtectMenu() {
    readWholeTable("json/dic_ArtifactProtectTab.json", m_jArtifactProtectMenu);
}

// Only the first row counts; its cells are named by the item types.
void WorkshopTables::getTreasureLevelUp() {
    for (const TableRow& row : TableFile("json/net_treasure_levelUp.json")) {
        if (row.position > 0) return;
        // One cell holds the whole table as an object: {"3": 1} puts attribute 1 into the slot of
        // item type 3. A key that is not a number lands in slot 0, which is what atoi answers for
        // it.
        const TableCell codes = row.cell("type_attr");
        for (const std::string& type : codes.keys())
            m_mTreasureLevelUpAttr.slot(atoi(type.c_str())) = codes.cell(type).number();
    }
}

// Turns a list of goods ids into a flag on the goods themselves. An id without an item is passed
// over and not remembered, and a second run clears no flag.
void WorkshopTables::getTreasureCanLevel() {
    for (const TableRow& row : TableFile("json/dic_canLevelUp.json"))
        if (GoodsItem* item = vxData->m_mGoodsItem[row.number("good_id")]) item->canLevelUp = true;
}

void WorkshopTables::getTreasureComposeCost() {
    for (const TableRow& row : TableFile("json/dic_compose_expend.json"))
        m_mTreasureComposeCost.slot(row.number("star")) = CellText::getSeidData(row.text("consume"));
}

void WorkshopTables::getArtifactProtectData() {
    using Level = StrengthenAddHpData;
    loadTable("json/dic_strengthen_add_hp.json", m_mArtifactProtectData, &Level::protect_lv,
              {
                  {"protect_lv", &Level::protect_lv, ifInt},
                  {"strengthen_lv", &Level::strengthen_lv, ifInt},
                  {"hp_plus_seid", &Level::hp_plus_seid, ifInt},
              });
}

void WorkshopTables::getCoinTicketData() {
    const std::pair<const char*, IntMap*> files[] = {
        {"json/dic_ActorEffect_GoldTicket.json", &m_mGoldTicketReduce},
        {"json/dic_strengthen_silverTicket.json", &m_mStrengthenTicketReduce},
        {"json/dic_promotion_silverTicket.json", &m_mPromotionTicketReduce},
        {"json/dic_cast_silverTicket.json", &m_mCastTicketReduce},
        {"json/dic_compose_silverTicket.json", &m_mComposeTicketReduce},
        {"json/dic_enchant_silverTicket.json", &m_mEnchantTicketReduce},
    };
    // The first file that fails ends the loop, so the order of the list matters: if promotion
    // fails, cast, compose and enchant stay as they were, while gold and strengthen are already
    // filled.
    for (const auto& [file, table] : files)
        if (!loadPairs(file, *table, "good_id", "reduce")) return;
}
