/*
 * Reads the war tables and the war conditions. Most loaders describe their file as a WarFile;
 * readWars turns its column names into fields, makes a record from each row, runs any finishing
 * step and files the record by war id and under its map. All wars share m_mNetWarInfo, so a war id
 * met again, even in another file, points to the record read last. The map orders must already
 * hold their maps when getNetMapWar runs, since it appends only to those it finds.
 */
#include "data/WarTables.h"

#include "data/CellText.h"
#include "data/ChapterTables.h"

namespace {

constexpr char kSceneSeparator = '&';

// Every column that fills the field of its name, whatever the table.
const Fields<NetWarInfo> kWarFields = {
    {"id", &NetWarInfo::id},
    {"warid", &NetWarInfo::warid},
    {"mapid", &NetWarInfo::mapid},
    {"img", &NetWarInfo::img},
    {"number_battle", &NetWarInfo::number_battle},
    {"map", &NetWarInfo::map},
    {"number_limit", &NetWarInfo::number_limit},
    {"number_least", &NetWarInfo::number_least},
    {"gold", &NetWarInfo::gold},
    {"hExp", &NetWarInfo::hExp},
    {"x", &NetWarInfo::x},
    {"y", &NetWarInfo::y},
    {"levels", &NetWarInfo::levels},
    {"round", &NetWarInfo::round},
    {"gk_lv", &NetWarInfo::gk_lv},
    {"star_garde", &NetWarInfo::star_garde},
    {"star_limit", &NetWarInfo::star_limit, seidData},
    {"enemy_lv", &NetWarInfo::enemy_lv, seidData},
    {"name", &NetWarInfo::name},
    {"describe", &NetWarInfo::describe},
    {"explain", &NetWarInfo::explain},
    {"scenes", &NetWarInfo::scenes, kSceneSeparator},
    {"wartype", &NetWarInfo::wartype},
    {"reward", &NetWarInfo::reward},
    {"first_reward", &NetWarInfo::first_reward},
    {"condition_war", &NetWarInfo::condition_war, seidData},
    {"rank", &NetWarInfo::rank},
    {"week", &NetWarInfo::week, mapData},
    {"is_sweep", &NetWarInfo::is_sweep},
    {"text_war_img", &NetWarInfo::text_war_img},
    {"war_name", &NetWarInfo::war_name},
    {"allow_lv", &NetWarInfo::allow_lv},
    {"ignore_cost", &NetWarInfo::ignore_cost},
    {"silverProduce", &NetWarInfo::silverProduce},
    {"inventoryCeiling", &NetWarInfo::inventoryCeiling},
    {"fix_hid", &NetWarInfo::fix_hid, nonZeroData},
    {"avoid_hid", &NetWarInfo::avoid_hid, nonZeroData},
    {"allow_hid", &NetWarInfo::allow_hid, nonZeroData},
    {"ownLvLimit", &NetWarInfo::ownLvLimit},
    {"greatLv", &NetWarInfo::greatLv},
    {"active", &NetWarInfo::active},
    {"bossid", &NetWarInfo::bossid},
    {"floor", &NetWarInfo::floor},
    {"shuxing", &NetWarInfo::shuxing, seidData},
    {"great_hero", &NetWarInfo::great_hero, seidData},
    {"boss_skill", &NetWarInfo::boss_skill, seidData},
    {"great_hero_add", &NetWarInfo::great_hero_add, goodsMapData},
    {"goodpos", &NetWarInfo::goodpos},
    {"reset", &NetWarInfo::reset},
    {"difficulty", &NetWarInfo::difficulty},
    {"forbid_skill", &NetWarInfo::forbid_skill, seidData},
};

// Takes names parted by spaces, copies the entry of each from kWarFields and sets the rule on the
// copy alone. Every name must be a key there; an empty text adds nothing.
void addFields(Fields<NetWarInfo>& fields, const std::string& keys, ReadRule rule) {
    std::istringstream names(keys);
    for (std::string name; names >> name;) {
        const auto field =
            std::find_if(kWarFields.begin(), kWarFields.end(), [&](const auto& f) { return f.key == name; });
        fields.push_back(*field);
        fields.back().rule = rule;
    }
}

// Groups of a number of rounds and their weather.
RoundWeather weatherByRound(const std::string& text) {
    RoundWeather weather;
    for (const auto& [_, group] : CellText::getMapJsonData(text)) weather.add(group[0], group);
    return weather;
}

// Turns bossid around for lookups by a group's first number: with {2: {0: 7001, 1: 50}},
// bossIndex[7001] is 2 and bossValue[7001] is 50. Of two groups with the same first number the
// later wins.
void indexBosses(NetWarInfo& war) {
    for (const auto& [index, group] : war.bossid) {
        war.bossIndex.slot(group[0]) = index;
        war.bossValue.slot(group[0]) = group[1];
    }
}

// One file of wars: what all its rows share, and its columns by the way in which
// they are read. Texts, lists among them, count only where the cell holds text.
struct WarFile {
    const char* file;
    int battleType;
    int mapid;       // of all rows, 0 where each has its own
    bool keepsPlace; // in m_mMapWarIds a war has its place in the file, not 1
    // Keys of kWarFields, parted by spaces. A missing cell reads 0 or empty here, while the next
    // three lists then leave the field as the record starts.
    std::string numbers;
    std::string wholeNumbers; // only when the cell holds one
    std::string givenNumbers; // only when there is a cell
    std::string texts;
    std::function<void(NetWarInfo&, const TableRow&)> finish = nullptr;
};

bool readWars(WarTables& tables, const WarFile& source) {
    Fields<NetWarInfo> fields;
    addFields(fields, source.numbers, always);
    addFields(fields, source.wholeNumbers, ifInt);
    addFields(fields, source.givenNumbers, ifPresent);
    addFields(fields, source.texts, ifText);

    const TableFile rows(source.file);
    for (const TableRow& row : rows) {
        auto* war = new NetWarInfo;
        war->battleType = source.battleType;
        // Set before the fill, so that a mapid column, where the file lists one, can replace it;
        // without such a column every row lands on the file's map.
        war->mapid = source.mapid;
        row.fill(*war, fields);
        war->weather = weatherByRound(row.text("weather"));
        // Comes after the fields and the weather, which it may overrule, and before the filing,
        // which uses the ids as it leaves them.
        if (source.finish) source.finish(*war, row);
        tables.m_mNetWarInfo.slot(war->warid) = war;
        // The position counts through the whole file, not within the map. The first row stores 0,
        // which the subscript also answers for an absent war, so with keepsPlace membership has to
        // be asked with count().
        tables.m_mMapWarIds.slot(war->mapid).slot(war->warid) = source.keepsPlace ? row.position : 1;
    }
    return rows.isRead();
}

WarFile bossWars(const char* file, int mapId) {
    return {file,
            15,
            mapId,
            true,
            "map number_limit",
            "warid img allow_lv gk_lv",
            "",
            "name war_name describe scenes explain enemy_lv bossid great_hero boss_skill great_hero_add",
            [](NetWarInfo& war, const TableRow&) {
                war.ignore_cost = 1;
                war.weather.clear(); // left to the scenes
                indexBosses(war);
            }};
}

// The map is 0 because the rows bring their own. The list before moreNumbers ends in a space, so
// that the added names stay apart from it.
WarFile chapterWars(const char* file, const std::string& moreNumbers) {
    return {
        file,
        24,
        0,
        true,
        "warid mapid map number_limit " + moreNumbers,
        "gk_lv difficulty",
        "ignore_cost",
        "name scenes enemy_lv condition_war first_reward reward forbid_skill fix_hid avoid_hid allow_hid shuxing describe",
        [](NetWarInfo& war, const TableRow& row) {
            // The text "0&" stands for no reward. The check needs the raw cell, as the field
            // already holds what the parser made of it.
            if (row.text("reward") == "0&") war.reward.clear();
        }};
}

} // namespace

bool loadChapterWars(WarTables& tables) { return readWars(tables, chapterWars("json/dic_huangtian_war.json", "")); }

bool loadGuardedWars(WarTables& tables) {
    return readWars(tables, chapterWars("json/dic_yellowsky_preBossWar.json", "allow_lv"));
}

// Not among the bosses of the boss war.
bool loadDestinyWars(WarTables& tables) {
    constexpr int kDestinyMap = 244;
    return readWars(tables, bossWars("json/dic_yellowsky_bossWar.json", kDestinyMap));
}

// The next key is the present size, so a list filled only here has no gaps: after three wars the
// fourth gets key 3. A map without an order gets one; callers that must not open it ask count
// first.
void WarTables::appendToOrder(const NetWarInfo& war) {
    IntMap& order = m_mMapWarOrder.slot(war.mapid);
    order.slot(static_cast<int>(order.size())) = war.warid;
}

void WarTables::getNetWuJinWar() {
    readWars(*this,
             {"json/net_wujin_war.json", 9, 0, true, "warid mapid map number_limit floor", "gk_lv", "ignore_cost",
              "war_name scenes enemy_lv condition_war reward fix_hid avoid_hid allow_hid shuxing"});
}

// Reads the map wars and then the event wars. finishMapWar serves the first file alone: event wars
// enter no map order, and their first_reward is read as an ordinary text column.
void WarTables::getNetMapWar() {
    // first_reward is kept out of the column lists of this file because a "0" there must leave the
    // field untouched.
    const auto finishMapWar = [this](NetWarInfo& war, const TableRow& row) {
        // A placeholder stands where there is no reward for the first victory.
        if (row.hasText("first_reward") && row.text("first_reward") != "0")
            war.first_reward = CellText::getMapJsonData(row.text("first_reward"));
        // Key 0 goes to armsLimit, and the others move down by one into the list: {0: 3, 1: 2, 2:
        // 5} gives armsLimit 3, armsLimitList[0] = 2 and armsLimitList[1] = 5.
        if (row.hasText("arms_limit"))
            for (const auto& [place, value] : CellText::getSeidData(row.text("arms_limit")))
                (place ? war.armsLimitList.slot(place - 1) : war.armsLimit) = value;
        // Only the maps of the map table keep an order.
        if (m_mMapWarOrder.count(war.mapid)) appendToOrder(war);
    };
    const bool read = readWars(
        *this,
        {"json/net_map_war.json", 1, 0, true,
         "id mapid warid img x y levels round gold hExp map number_limit number_battle wartype rank is_sweep text_war_img allow_lv",
         "gk_lv", "ignore_cost star_garde silverProduce inventoryCeiling ownLvLimit",
         "name scenes star_limit war_name describe enemy_lv reward condition_war week fix_hid avoid_hid allow_hid shuxing",
         finishMapWar});
    // When the map wars cannot be read, the event wars are left out as well.
    if (!read) return;
    constexpr int kEventMap = 9998;
    readWars(*this,
             {"json/dic_activity_war.json", 17, kEventMap, true, "",
              "id warid img levels round gold hExp map number_limit number_battle gk_lv allow_lv greatLv",
              "ignore_cost star_garde ownLvLimit",
              "name scenes star_limit war_name describe enemy_lv reward first_reward condition_war fix_hid avoid_hid "
              "allow_hid shuxing goodpos"});
}

void WarTables::getNetStoryWar() {
    readWars(*this,
             {"json/net_story_war.json", 4, 0, false, "mapid warid img x y number_limit map allow_lv", "gk_lv",
              "ignore_cost ownLvLimit",
              "enemy_lv name describe scenes fix_hid avoid_hid allow_hid condition_war reward first_reward war_name"});
}

void WarTables::getThousandMilesWalk() {
    const Fields<NetWarInfo> fields = [] {
        Fields<NetWarInfo> f;
        addFields(f, "id mapid warid img map number_limit allow_lv number_least", always);
        addFields(f, "gk_lv", ifInt);
        addFields(f, "ownLvLimit", ifPresent);
        addFields(f, "name scenes war_name describe enemy_lv reward condition_war", ifText);
        return f;
    }();
    // The journey has its own lists of wars.
    for (const TableRow& row : TableFile("json/thousand_miles_walk.json")) {
        NetWarInfo* war = row.record(fields);
        war->battleType = 6;
        war->ignore_cost = 1;
        war->weather = weatherByRound(row.text("weather"));
        m_mNetWarInfo.slot(war->warid) = war;
        // id counts from 1 and the list from 0: id 3 with warid 610 becomes m_mThousandWarIds[2] =
        // {0: 610}. These wars get no entry in m_mMapWarIds.
        m_mThousandWarIds.slot(war->id - 1) = IntMap{{0, war->warid}};
        // Done without asking whether the map has an order, so this may open one; getNetMapWar, if
        // run later, would then append its own wars of that map too.
        appendToOrder(*war);
    }
}

void WarTables::getExtraWarData() {
    constexpr int kGuildBossMap = 2002;
    readWars(*this, {"json/net_war_jtfb.json", 8, kGuildBossMap, true, "warid img map number_limit active allow_lv",
                     "gk_lv", "", "name scenes enemy_lv bossid", [](NetWarInfo& war, const TableRow& row) {
                         war.war_name = war.name;
                         if (row.hasText("explain")) war.describe = row.text("explain");
                         // Goes to a field of its own: number_battle is in none of the column
                         // lists here, so the record's number_battle keeps its start.
                         war.bossNumberBattle = row.number("number_battle");
                         war.ignore_cost = 1;
                         war.weather.clear(); // left to the scenes
                         indexBosses(war);
                     }});
}

// Each number counts only when its cell holds a whole number. A row without one for mapid is filed
// under map 0, which readWars has set.
void WarTables::getDefensiveWarData() {
    readWars(
        *this,
        {"json/net_def_war.json", 13, 0, false, "",
         "mapid warid img x y ignore_cost map number_limit gk_lv ownLvLimit allow_lv", "",
         "name war_name describe condition_war scenes enemy_lv fix_hid avoid_hid allow_hid reward first_reward shuxing"});
}

void WarTables::getGauntWarData() {
    readWars(*this,
             {"json/gauntlet_map_war.json", 19, 0, false, "", "mapid warid ignore_cost map number_limit gk_lv", "",
              "name war_name describe condition_war scenes enemy_lv fix_hid avoid_hid allow_hid reward first_reward"});
}

void WarTables::getNetBossWar() {
    constexpr int kBossMap = 160;
    readWars(*this, bossWars("json/net_bosswar.json", kBossMap));
}

// The two event wars fought like those between players share a map and most columns.
constexpr int kEventPvpMap = 50000;
// mapid is not among the columns, so the rows keep kEventPvpMap. A name appended to either text
// must begin with a space, or it would merge with the last one into an unknown key.
const std::string kEventPvpNumbers = "warid img x y ignore_cost map number_limit gk_lv ownLvLimit allow_lv reset";
const std::string kEventPvpTexts =
    "name war_name describe condition_war scenes enemy_lv fix_hid avoid_hid allow_hid shuxing";

void WarTables::getActPvpWarData() {
    readWars(*this, {"json/net_chuangguan_war.json", 21, kEventPvpMap, false, "", kEventPvpNumbers, "",
                     kEventPvpTexts + " first_reward"});
}

// These wars land in the same group of m_mMapWarIds as those of getActPvpWarData; battleType, 22
// against 21, tells them apart.
void WarTables::getActPvpRankData() {
    readWars(*this, {"json/net_jushachengta_war.json", 22, kEventPvpMap, false, "", kEventPvpNumbers + " id", "",
                     kEventPvpTexts});
}

void WarTables::getNetWarCondition() {
    const Fields<NetWarCondition> fields = {
        {"warid", &NetWarCondition::warid},
        {"c_type", &NetWarCondition::c_type},
        {"data", &NetWarCondition::data},
        {"describe", &NetWarCondition::describe},
    };
    for (const TableRow& row : TableFile("json/net_war_conditions.json")) {
        NetWarCondition* condition = row.record(fields);
        condition->dataCount = static_cast<int>(condition->data.size());
        // The key is a running number, not warid, so one war can have several conditions. The
        // counter goes on from earlier calls: reading the table twice appends its rows again.
        m_pWarConditions.slot(m_nWarConditionNum++) = condition;
    }
}
