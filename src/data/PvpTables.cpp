/*
 * Fills the maps of PvpTables from JSON files on guilds, formations, rewards and shops. A field
 * list ties the name of a column to a member of the record, and loadTable() gets it together with
 * the map to fill. Where a member is named after the map, its value is the key; the other calls
 * name none, and their records go by position. Lists that serve two tables stand first. No loader
 * uses what another has read, so they may run in any order.
 */
#include "data/PvpTables.h"

#include "data/TableLoader.h"

namespace {

// Serves rank_reward.json and rank_honor.json, whose records are one type under two names. A
// change to a column here must therefore suit both files.
const Fields<NetPvpRewardData> kDivisionFields = {
    {"rank", &NetPvpRewardData::rank},
    {"name", &NetPvpRewardData::name, ifText},
    {"limit", &NetPvpRewardData::limit},
    {"reward", &NetPvpRewardData::reward},
};

// For ladder_reward.json and honor_reward.json alike. The bracket is a text and not a number, so
// the calls name no key.
const Fields<NetPvpLadderReward> kBracketFields = {
    {"ladder", &NetPvpLadderReward::ladder, ifText},
    {"reward", &NetPvpLadderReward::reward},
};

// Shared by the two shops whose files have the same columns. The glory shop fills the same type
// but names two columns differently, so it has a list of its own.
const Fields<NetPvpShopData> kShopFields = {
    {"id", &NetPvpShopData::id},
    {"good_id", &NetPvpShopData::good_id},
    {"currency", &NetPvpShopData::currency},
    {"consume", &NetPvpShopData::consume},
    {"qty", &NetPvpShopData::qty},
    {"special", &NetPvpShopData::special, ifInt},
    {"week", &NetPvpShopData::week, ifInt},
};

} // namespace

void PvpTables::getNetGuildExp() {
    loadTable("json/net_guild_exp.json", m_mNetGuildExp, &NetGuildExp::lv,
              {
                  {"lv", &NetGuildExp::lv},
                  {"exp", &NetGuildExp::exp},
                  {"member_qty", &NetGuildExp::member_qty},
              });
}

void PvpTables::getNetGuildMission() {
    using Mission = NetGuildMission;
    loadTable("json/net_guild_mission.json", m_mNetGuildMission, &Mission::no,
              {
                  {"no", &Mission::no},
                  {"type", &Mission::type},
                  {"name", &Mission::name, ifText},
                  {"description", &Mission::description, ifText},
                  {"per_member", &Mission::per_member},
                  {"guild_exp", &Mission::guild_exp},
                  {"logic_type", &Mission::logic_type},
                  {"personal_reward", &Mission::personal_reward},
                  {"guild_reward", &Mission::guild_reward},
              });
}

void PvpTables::getNetPvpFormationData() {
    using Formation = NetPvpFormation;
    // level_up and seid are maps that stand in their cells as text, hence the seidData reader
    // beside ifText.
    loadTable("json/pvp_formation.json", m_mPvpFormation, &Formation::id,
              {
                  {"id", &Formation::id},
                  {"name", &Formation::name, ifText},
                  {"total_lv", &Formation::total_lv},
                  {"description", &Formation::description, ifText},
                  {"level_up", &Formation::level_up, seidData, ifText},
                  {"seid", &Formation::seid, seidData, ifText},
                  {"position", &Formation::position},
                  {"enemy_position", &Formation::enemy_position},
              });
}

void PvpTables::getNetPvpShopData() { loadTable("json/pvp_shop.json", m_mPvpShop, &NetPvpShopData::id, kShopFields); }

void PvpTables::getNetGuogongShop() {
    loadTable("json/guogong_shop.json", m_mGuogongShop, &NetPvpShopData::id, kShopFields);
}

void PvpTables::getNetFormationLvUp() {
    loadTable("json/formation_lvup.json", m_mFormationLvUp, &NetPvpFormationLvUp::lv,
              {
                  {"lv", &NetPvpFormationLvUp::lv},
                  {"consume", &NetPvpFormationLvUp::consume},
              });
}

void PvpTables::getNetPvpRewardData() {
    // The world ranking is read only when the divisions could be, so a failure of the first table
    // leaves the second map as it was.
    if (!loadTable("json/rank_reward.json", m_mPvpRankReward, &NetPvpRewardData::rank, kDivisionFields)) return;
    // Its places are numbers or, for a range of places, texts.
    loadTable("json/world_pvprank_reward.json", m_mWorldPvpRankReward,
              {
                  {"ladder", &NetPvpRewardData::rank, ifInt},
                  {"ladder", &NetPvpRewardData::name, ifText},
                  {"reward", &NetPvpRewardData::reward},
              });
}

void PvpTables::getNetPvpLadderReward() { loadTable("json/ladder_reward.json", m_mPvpLadderReward, kBracketFields); }

void PvpTables::getGloryRewardData() { loadTable("json/honor_reward.json", m_mGloryReward, kBracketFields); }

void PvpTables::getGloryPvpRankReward() {
    loadTable("json/rank_honor.json", m_mGloryRankReward, &GloryRankReward::rank, kDivisionFields);
}

void PvpTables::getGloryShopData() {
    // The members keep the names used by the other shops: the key comes from the column "no" and
    // the amount to pay from "price".
    loadTable("json/net_honor_shop.json", m_mGloryShop, &GloryShopData::id,
              {
                  {"no", &GloryShopData::id},
                  {"good_id", &GloryShopData::good_id},
                  {"currency", &GloryShopData::currency},
                  {"price", &GloryShopData::consume},
                  {"qty", &GloryShopData::qty},
                  {"special", &GloryShopData::special, ifInt},
                  {"week", &GloryShopData::week, ifInt},
              });
}

void PvpTables::getWorldPvpShopData() {
    loadTable("json/net_duiyishop.json", m_mWorldPvpShop,
              {
                  {"goodID", &WorldPvpShopData::goodID, ifInt},
                  {"count", &WorldPvpShopData::count, ifInt},
                  {"type", &WorldPvpShopData::type, ifInt},
                  {"consume", &WorldPvpShopData::consume, ifInt},
                  {"consumeNum", &WorldPvpShopData::consumeNum, ifInt},
              });
    // No id is read for these goods, so each record gets its key in the map as its position. This
    // has to follow loadTable(), which creates the records.
    for (const auto& [position, entry] : m_mWorldPvpShop) entry->position = position;
}
