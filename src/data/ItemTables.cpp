/*
 * Loads items, item types and the tables around them, and answers simple questions about an item.
 * getDicItem does the most: it stores the items, groups their ids, then sorts plain gear by kind
 * and reads the handbook. Records are found by the ids written in the files, with faces as the
 * exception, which go by row position. getItemType also numbers the types that jobs are checked
 * against, and JobTables::getDicJobItem needs that list filled before it runs.
 */
#include "data/ItemTables.h"

#include "data/CellText.h"
#include "data/TableLoader.h"

namespace {

// The item type that isConsume tests for when its flag is set.
constexpr int kBattleItemType = 999;
// Used in two ways: as the last slot that counts for the job list in getItemType, and as the exact
// slot of a used-up item in isConsume.
constexpr int kConsumedSlot = 3;

// The ids good_id and itid are stored as written, without the 1 taken off that generals and jobs
// have, because the maps below are looked up with the written numbers.
const Fields<GoodsItem> kItemFields = {
    {"good_id", &GoodsItem::good_id},
    {"name", &GoodsItem::name},
    {"image_id", &GoodsItem::image_id},
    {"itid", &GoodsItem::itid},
    {"type", &GoodsItem::type},
    {"seid", &GoodsItem::seid, seidData},
    {"se_seid", &GoodsItem::se_seid},
    {"power", &GoodsItem::power},
    {"price", &GoodsItem::price},
    {"up_val", &GoodsItem::up_val},
    {"ueid", &GoodsItem::ueid},
    {"isOnlyOne", &GoodsItem::isOnlyOne},
    {"ueid_txt", &GoodsItem::ueid_txt},
    {"info", &GoodsItem::info},
    {"suit_id", &GoodsItem::suit_id, mapData},
    {"hid", &GoodsItem::hid, mapData},
    {"no_hid", &GoodsItem::no_hid, mapData},
    {"job_limit", &GoodsItem::job_limit, mapDataOrNone},
    {"itid_xz", &GoodsItem::itid_xz, mapData},
    {"heroid", &GoodsItem::heroid},
    {"dianfeng", &GoodsItem::dianfeng},
    {"shizhuang", &GoodsItem::shizhuang},
    {"shenqi", &GoodsItem::shenqi, ifInt},
    {"lingwei", &GoodsItem::lingwei, ifInt},
    {"canUse", &GoodsItem::canUse, ifInt},
    {"compose", &GoodsItem::compose, ifInt},
    {"newgood", &GoodsItem::newgood, ifInt},
    {"buff_id", &GoodsItem::buff_id, mapData, ifText},
    {"recover_type", &GoodsItem::recover_type, mapData, ifText},
    {"star", &GoodsItem::star},
    {"fit_lv", &GoodsItem::fit_lv},
    {"max_lv", &GoodsItem::max_lv},
    {"nextgood", &GoodsItem::nextgood},
    {"nextgood2", &GoodsItem::nextgood2},
    {"nextgood3", &GoodsItem::nextgood3},
    {"hp_up", &GoodsItem::hp_up},
    {"mp_up", &GoodsItem::mp_up},
    {"atk_up", &GoodsItem::atk_up},
    {"def_up", &GoodsItem::def_up},
    {"ints_up", &GoodsItem::ints_up},
    // Burst and fortune grow by as much as they begin with.
    {"burst", &GoodsItem::burst_up},
    {"fortune", &GoodsItem::fortune_up},
    {"treasure", &GoodsItem::treasure},
    {"stage", &GoodsItem::stage},
    {"wuxing", &GoodsItem::wuxing},
    {"stone_colour", &GoodsItem::stone_colour, ifInt},
    {"stone_lv", &GoodsItem::stone_lv, ifInt},
    {"hp", &GoodsItem::hp},
    {"mp", &GoodsItem::mp},
    {"atk", &GoodsItem::atk},
    {"def", &GoodsItem::def},
    {"ints", &GoodsItem::ints},
    {"burst", &GoodsItem::burst},
    {"fortune", &GoodsItem::fortune},
    {"nomal", &GoodsItem::nomal, seidData, ifPresent},
};

// The member is typeid_ because typeid is a C++ keyword; the column has the plain name.
const Fields<ItemType> kTypeFields = {
    {"itid", &ItemType::itid},   {"typeid", &ItemType::typeid_}, {"itfun", &ItemType::itfun},
    {"itpos", &ItemType::itpos}, {"itname", &ItemType::itname},  {"itpos_name", &ItemType::itpos_name},
};

} // namespace

void ItemTables::getItemType() {
    m_mItemType.clear();
    for (const TableRow& row : TableFile("json/dic_itemType.json")) {
        ItemType* type = row.record(kTypeFields);
        m_mItemType.slot(type->itid) = type;
        // Slots 0 to 3 enter the list and outfits in slot 4 stay out. The current size serves as
        // the next key, so the first type gets 0, the second 1 and so on.
        if (type->itpos <= kConsumedSlot)
            m_mJobItemTypeIds.slot(static_cast<int>(m_mJobItemTypeIds.size())) = type->itid;
    }
}

void ItemTables::getDicItem() {
    const TableFile items("json/dic_item.json");
    // An unreadable item file ends the whole step, so the plain gear sets and the handbook are not
    // touched either.
    if (!items.isRead()) return;
    for (const TableRow& row : items) {
        GoodsItem* item = row.record(kItemFields);
        m_mGoodsItem.slot(item->good_id) = item;
        // The inner map is used as a set: its keys are the goods ids and the 1 just marks
        // membership. Item 50 of type 7 is entered as [7][50] = 1.
        m_mGoodsIdsByItid.slot(item->itid).slot(item->good_id) = 1;
        // A ueid of 0 means no group, so such items are left out instead of being gathered under
        // 0.
        if (item->ueid) m_mGoodsIdsByUeid.slot(item->ueid).slot(item->good_id) = 1;
    }
    // Has to follow the loop, as it goes through the finished item map.
    InitGoodAttrInfo();
    getHandbook();
}

void ItemTables::getHandbook() {
    const Fields<AtlasData> fields = {
        {"type", &AtlasData::type, ifInt},  {"star", &AtlasData::star, ifInt},  {"good_id", &AtlasData::good_id, ifInt},
        {"name", &AtlasData::name, ifText}, {"info", &AtlasData::info, ifText},
    };
    for (const TableRow& row : TableFile("json/dic_handbook.json")) {
        AtlasData* entry = row.record(fields);
        m_mAtlasInfo.slot(entry->good_id) = entry->info;
        m_mAtlasTypeByGoods.slot(entry->good_id).slot(entry->star) = entry->type;
        // Family and star together pick one entry, so a later row with the same pair replaces the
        // earlier one here, while the two maps by goods id still hold both.
        m_mAtlasData.slot(entry->type).slot(entry->star) = entry;
    }
}

void ItemTables::InitGoodAttrInfo() {
    for (const auto& [id, item] : m_mGoodsItem) {
        // Done before the skip below, so that items with effects are set up as well; goodsKind is
        // read further down.
        item->InitGoodsType();
        // An item without effects has an effect 0.
        if (item->seid.slot(0) >= 1) continue;
        // The number in the map's name goes with the kind: 1 for weapons, 2 for armour, 4 for
        // accessories. As above, the 1 stored marks membership.
        if (item->goodsKind == GoodsItem::weapon) m_mPlainGoodsKind1.slot(id) = 1;
        if (item->goodsKind == GoodsItem::armour) m_mPlainGoodsKind2.slot(id) = 1;
        if (item->goodsKind == GoodsItem::accessory) m_mPlainGoodsKind4.slot(id) = 1;
    }
}

void ItemTables::getJewelLimitData() {
    // The order is the key of JewelSeidLimitData::limits, so a new name belongs at the end. A
    // "def" of 40 is stored as limit 3.
    static constexpr const char* kLimits[] = {"hp", "atk", "int", "def", "burst", "fortune"};
    for (const TableRow& row : TableFile("json/dic_max_jewel.json")) {
        auto* limit = row.record<JewelSeidLimitData>({{"no", &JewelSeidLimitData::no, ifInt}});
        // A column without a whole number adds no entry, which keeps "no limit given" apart from a
        // limit of 0.
        for (int i = 0; i < static_cast<int>(std::size(kLimits)); ++i)
            if (row.hasInt(kLimits[i])) limit->limits.slot(i) = row.number(kLimits[i]);
        m_mJewelSeidLimit.slot(limit->no) = limit;
    }
}

// Loads three files in a row: uses of bag items, faces, and face frames. If one of the first two
// can't be read, those after it are not loaded.
void ItemTables::getCanUseItem() {
    const TableFile uses("json/dic_bagList.json");
    for (const TableRow& row : uses) {
        auto* use = row.record<BagUseList>({{"goodId", &BagUseList::goodId, ifInt},
                                            {"list", &BagUseList::list, seidData, ifPresent},
                                            {"level_to", &BagUseList::level_to, ifInt}});
        const IntMap range = CellText::getSeidData(row.text("level_range"));
        // The range counts only as a full pair: 10 and 20 give levelMin 10 and levelMax 20. With
        // any other number of values both stay 0.
        if (range.size() == 2) {
            use->levelMin = range[0];
            use->levelMax = range[1];
        }
        m_mBagUseList.slot(use->goodId) = use;
    }
    if (!uses.isRead()) return;

    const TableFile faces("json/dic_face.json");
    for (const TableRow& row : faces) {
        auto* face = row.record<FaceData>({{"hero", &FaceData::hero, ifInt}, {"info", &FaceData::info, ifText}});
        m_mFaceData.slot(row.position) = face;
        // Leads from a general to the row of his face; if he has several, the last one is found.
        m_mFacePosByHero.slot(face->hero) = row.position;
    }
    if (!faces.isRead()) return;

    loadTable("json/dic_facebg.json", m_mFaceBgData, &FaceBgData::facebg,
              {{"facebg", &FaceBgData::facebg, ifInt},
               {"itid", &FaceBgData::itid, ifInt},
               {"info", &FaceBgData::info, ifText}});
}

void ItemTables::getJewelryData() {
    // Emptied first, so that a second load keeps no items that have left the file.
    m_mJewelryItem.clear();
    loadTable("json/net_jewelry_item.json", m_mJewelryItem, &JewelryItem::good_id,
              {{"good_id", &JewelryItem::good_id},
               {"jewelry_lv", &JewelryItem::jewelry_lv},
               {"consume", &JewelryItem::consume}});
}

void ItemTables::getJewelryProtectData() {
    // Keyed by protect_lv, so there is one record for a protection level and jewelry_lv is plain
    // data in it.
    loadTable("json/dic_jewelry_add_attr.json", m_mJewelryAddAttr, &JewelryAddAttrData::protect_lv,
              {{"protect_lv", &JewelryAddAttrData::protect_lv, ifInt},
               {"jewelry_lv", &JewelryAddAttrData::jewelry_lv, ifInt},
               {"attr_plus_seid", &JewelryAddAttrData::attr_plus_seid, seidData}});
}

void ItemTables::getGoodsSelectData() {
    for (const TableRow& row : TableFile("json/dic_goodsSelect_item.json"))
        m_mGoodsSelect.slot(row.number("good_id")) = CellText::getGoodsMapData(row.text("goods"));
}

// The two modes look at different things. With the flag the item's own type number decides and the
// type table isn't asked; without it the type must be known and its slot must be 3. An unknown
// item is false in both.
bool ItemTables::isConsume(int itemId, bool anyType999) const {
    const GoodsItem* item = m_mGoodsItem[itemId];
    if (!item) return false;
    if (anyType999) return item->itid == kBattleItemType;
    const ItemType* type = m_mItemType[item->itid];
    return type && type->itpos == kConsumedSlot;
}

std::string ItemTables::getItemImgTexture(int itemId) const {
    const GoodsItem* item = m_mGoodsItem[itemId];
    // An unknown item gives an empty text, so callers need no check of their own before the call.
    return item ? item->getImgTexture() : "";
}
