/*
 * Fills the tables of the side modes from their JSON files. A loader either hands a column list to
 * loadTable or, where a record needs more than its columns, goes through the rows itself and puts
 * each record in its slot. The event tabs have no records: loadTabs splits each of their files
 * into a map of titles and a map of war ids, which share their keys.
 */
#include "data/ChallengeTables.h"

#include "data/ChapterTables.h"

namespace {

void loadTabs(const char* file, TextMap& titles, GroupMap& wars) {
    for (const TableRow& row : TableFile(file)) {
        titles.slot(row.position) = row.text("title");
        // The slot is made before the ids are read, so a tab without wars still has an empty list
        // under the key of its title.
        IntMap& ids = wars.slot(row.position);
        // The size before the insertion is the next free key, so the ids are numbered from 0 in
        // the order of the cell.
        for (const TableCell& id : row.cell("warId").items()) ids.slot(static_cast<int>(ids.size())) = id.number();
    }
}

} // namespace

void ChallengeTables::getNetWuJin() {
    const Fields<TrialBase> fields = {
        {"floor", &TrialBase::floor},       {"id", &TrialBase::id},
        {"img", &TrialBase::img},           {"mapid", &TrialBase::mapid},
        {"name", &TrialBase::name, ifText}, {"open_hero", &TrialBase::open_hero, seidData},
    };
    for (const TableRow& row : TableFile("json/net_wujin.json")) {
        TrialBase* trial = row.record(fields);
        // The place is no column, so it is set by hand once the record is filled.
        trial->order = row.position;
        m_mTrialBase.slot(trial->id) = trial;
        // The second map leads from a place to an id, and m_mTrialBase from there to the record.
        // If two rows had the same id, both places would lead to the later one.
        m_mTrialOrder.slot(trial->order) = trial->id;
    }
}

// Stands outside the unnamed namespace because the loaders of guards use it too. It returns a
// value, so the caller decides where the boss is kept; fields that the row does not fill keep the
// defaults of the struct.
NetQianLiBoss readBoss(const TableRow& row) {
    // Built at the first call and shared by the later ones, as this runs once for each row.
    static const Fields<NetQianLiBoss> fields = {
        {"hero_id", &NetQianLiBoss::hero_id},         {"copy_id", &NetQianLiBoss::copy_id, ifInt},
        {"seid", &NetQianLiBoss::seid, ifText},       {"equip", &NetQianLiBoss::equip, ifText},
        {"shuxing", &NetQianLiBoss::shuxing, ifText},
    };
    NetQianLiBoss boss;
    row.fill(boss, fields);
    return boss;
}

void ChallengeTables::getNetQianliBoss() {
    // The key comes from a column that the record itself does not keep, so a boss cannot tell his
    // own number: it has to be known from the lookup.
    for (const TableRow& row : TableFile("json/net_qianli_boss.json"))
        m_mQianLiBoss.slot(row.number("No")) = new NetQianLiBoss(readBoss(row));
}

void ChallengeTables::getDicExpedition() {
    using Tower = ExpeditionTowerData;
    // The member named after the map supplies the key, here the war id. Where a call names none,
    // as for the city battle, the records are kept by their place in the file.
    loadTable("json/dic_zhumota.json", m_mExpeditionTower, &Tower::warid,
              {{"warid", &Tower::warid, ifInt},
               {"lv", &Tower::lv, ifInt},
               {"mapid", &Tower::mapid, ifInt},
               {"reward", &Tower::reward, goodsMapData, ifPresent}});
}

void ChallengeTables::getDefensiveMapData() {
    using City = NetDefensiveMap;
    const Fields<City> fields = {
        {"mapid", &City::mapid, ifInt}, {"map_img", &City::map_img, ifInt},   {"text_img", &City::text_img, ifInt},
        {"rank", &City::rank, ifInt},   {"ownpoint", &City::ownpoint, ifInt}, {"ratio", &City::ratio, ifInt},
        {"name", &City::name, ifText},
    };
    for (const TableRow& row : TableFile("json/net_def_name.json")) {
        City* city = row.record(fields);
        // Requests name a city by this place, so moving rows in the file changes which city a
        // request means.
        city->order = row.position;
        m_mDefensiveMap.slot(city->mapid) = city;
    }
}

void ChallengeTables::getNetBossWarRankData() {
    using Rank = BossWarRankListData;
    // Not const, because the second file is read with the same columns and one more.
    Fields<Rank> fields = {
        {"id", &Rank::id, ifInt},
        {"rank", &Rank::rank, seidData, ifText},
        {"reward", &Rank::reward, ifPresent},
    };
    // If the boss war's file cannot be read, the tower's ranks are not loaded either.
    if (!loadTable("json/net_bosswar_rank.json", m_mBossWarRank, fields)) return;
    // Added only after the first load, so dreward stays empty in the rows of m_mBossWarRank.
    fields.push_back({"dreward", &Rank::dreward, ifPresent});
    loadTable("json/net_trailtower_rank.json", m_mTrailTowerRank, fields);
}

void ChallengeTables::getNetCityBattle() {
    using City = NetCityBattle;
    // Kept by place in the file: no is an ordinary field here, and looking a city up by it may
    // find another one.
    loadTable("json/net_city_battle.json", m_mCityBattle,
              {{"no", &City::no, ifPresent},
               {"name", &City::name, ifPresent},
               {"level", &City::level, ifPresent},
               {"scale", &City::scale, ifPresent},
               {"terrain", &City::terrain, ifPresent},
               {"output_silver", &City::output_silver, ifPresent},
               {"output_gold", &City::output_gold, ifPresent},
               {"coordinate_x", &City::coordinate_x, ifPresent},
               {"coordinate_y", &City::coordinate_y, ifPresent},
               {"terrain_type", &City::terrain_type, ifPresent},
               {"spec", &City::spec, ifPresent}});
}

void ChallengeTables::getDispatchlList() {
    using Mission = DispatchDate;
    // The lists of generals, camps, classes and genders are kept by position, since DispatchTerms
    // looks at position 0 to see whether a list asks for anything.
    loadTable("json/dic_paiqian.json", m_mDispatchDate, &Mission::id,
              {{"id", &Mission::id, ifInt},
               {"star", &Mission::star, ifInt},
               {"imgid", &Mission::imgid, ifInt},
               {"time", &Mission::time, ifInt},
               {"herolevel", &Mission::herolevel, ifInt},
               {"heronumber", &Mission::heronumber, ifInt},
               {"name", &Mission::name, ifText},
               {"heroid", &Mission::heroid, seidData, ifPresent},
               {"camp", &Mission::camp, seidData, ifPresent},
               {"cid", &Mission::cid, seidData, ifPresent},
               {"gender", &Mission::gender, seidData, ifPresent},
               {"reward", &Mission::reward, ifText}});
}

// This loader and the four after it differ only in their file and their pair of maps. Title and
// war ids have to go to maps of the same event, as a tab is found in both by one key.
void ChallengeTables::getDefenceTabData() {
    loadTabs("json/net_defence_tab.json", m_mDefenceTabTitle, m_mDefenceTabWarIds);
}

void ChallengeTables::getStarSearchTabData() {
    loadTabs("json/net_starSearch_tab.json", m_mStarSearchTabTitle, m_mStarSearchTabWarIds);
}

void ChallengeTables::getRomanceTabData() {
    loadTabs("json/net_romance_tab.json", m_mRomanceTabTitle, m_mRomanceTabWarIds);
}

void ChallengeTables::getBreakTabData() { loadTabs("json/net_break_tab.json", m_mBreakTabTitle, m_mBreakTabWarIds); }

void ChallengeTables::getArmsChallengeTabData() {
    loadTabs("json/net_armChallenge_tab.json", m_mArmsChallengeTabTitle, m_mArmsChallengeTabWarIds);
}
