// Reads the tables of the sample game as they stand in resources/ and follows
// every number that names a row of another table.

#include "tests/data/SampleGame.h"
#include "data/GameIds.h"
#include "model/GeneralLimits.h"
#include "model/JsonFields.h"
#include "model/TeamCost.h"
#include "screens/roster/RosterMode.h"
#include "server/Deeds.h"

namespace {

namespace fs = std::filesystem;

struct Reference {
    const char* table;
    const char* column;
    Reads reads;
    const char* target;
    const char* key;
};

// 0 and less always mean nobody and nothing.
const Reference kReferences[] = {
    // generals
    {"dic_actor_view", "actor_id", each, "dic_hero", "hid"},
    {"dic_actor_view", "viewid", each, "dic_atk_se", "atk_id"},
    {"dic_shizhuang", "hid", each, "dic_hero", "hid"},
    {"dic_shizhuang_seid", "hid", each, "dic_hero", "hid"},
    {"net_adjutant", "cid", each, "dic_job_class", "cid"},
    {"net_hero_seid", "currency", each, "dic_item", "good_id"},
    {"net_jobclass_seid", "currency", each, "dic_item", "good_id"},
    {"net_hero_gradeup", "currency", each, "dic_item", "good_id"},
    {"dic_hero", "jobid", each, "dic_job", "jobid"},
    {"dic_hero", "seid", each, "dic_seid", "seid"},
    {"dic_hero", "talent_seid", each, "dic_seid", "seid"},
    {"dic_hero", "skill", each, "net_hero_skill", "skillid"},
    {"dic_hero", "killid", each, "dic_kill_txt", "killid"},
    {"dic_turn", "hid", each, "dic_hero", "hid"},
    {"net_hero_skill", "skid", each, "dic_skill", "skid"},
    {"net_hero_grown", "cid", each, "dic_job_class", "cid"},
    {"net_hero_seid", "hid", each, "dic_hero", "hid"},
    {"net_hero_seid", "seid", each, "dic_seid", "seid"},
    {"net_jobclass_seid", "cid", each, "dic_job_class", "cid"},
    {"net_jobclass_seid", "seid", each, "dic_seid", "seid"},
    {"net_interior_seid", "seid", each, "dic_seid", "seid"},
    {"net_post_actors", "effect", each, "dic_seid", "seid"},
    {"net_post_actors", "effectAdd", each, "dic_seid", "seid"},
    {"dic_shizhuang", "item", each, "dic_item", "good_id"},
    {"dic_shizhuang_seid", "seid1", each, "dic_seid", "seid"},
    {"dic_shizhuang_seid", "seid2", each, "dic_seid", "seid"},
    {"dic_shizhuang_seid", "cam_seid", each, "dic_seid", "seid"},
    {"dic_adjutant_open", "hid", each, "dic_hero", "hid"},
    {"dic_train", "cid", each, "dic_job_class", "cid"},
    {"dic_train_levelup", "seid", heads, "dic_seid", "seid"},
    {"net_recruit", "hid", each, "dic_hero", "hid"},
    {"net_recruit", "warID", each, "net_map_war", "warid"},
    {"net_pedigree", "main_hero", each, "dic_hero", "hid"},
    {"net_pedigree", "hero_list", each, "dic_hero", "hid"},
    {"net_pedigree", "warID", each, "net_map_war", "warid"},
    {"net_exp_item", "good_id", each, "dic_item", "good_id"},
    {"dic_strengthen_item", "good_id", each, "dic_item", "good_id"},
    {"dic_traintype", "good", each, "dic_item", "good_id"},
    {"net_general_compose", "item", heads, "dic_item", "good_id"},
    {"net_suipian_make", "before", each, "dic_item", "good_id"},
    {"net_suipian_make", "after", each, "dic_item", "good_id"},
    // players against players
    {"pvp_shop", "currency", each, "dic_item", "good_id"},
    {"guogong_shop", "currency", each, "dic_item", "good_id"},
    {"net_honor_shop", "currency", each, "dic_item", "good_id"},
    {"pvp_formation", "seid", each, "dic_seid", "seid"},
    {"formation_lvup", "consume", heads, "dic_item", "good_id"},
    {"net_guild_mission", "personal_reward", heads, "dic_item", "good_id"},
    {"net_guild_mission", "guild_reward", heads, "dic_item", "good_id"},
    {"rank_reward", "reward", heads, "dic_item", "good_id"},
    {"rank_honor", "reward", heads, "dic_item", "good_id"},
    {"ladder_reward", "reward", heads, "dic_item", "good_id"},
    {"honor_reward", "reward", heads, "dic_item", "good_id"},
    {"world_pvprank_reward", "reward", heads, "dic_item", "good_id"},
    {"pvp_shop", "good_id", each, "dic_item", "good_id"},
    {"guogong_shop", "good_id", each, "dic_item", "good_id"},
    {"net_honor_shop", "good_id", each, "dic_item", "good_id"},
    {"server_formerGoods", "now", each, "dic_item", "good_id"},
    {"net_duiyishop", "goodID", each, "dic_item", "good_id"},
    {"net_duiyishop", "consume", each, "dic_item", "good_id"},
    // jobs, skills, effects
    {"map_terrain", "default_skilltype", each, "map_weather", "id"},
    {"map_terrain", "weather_allow", each, "map_weather", "id"},
    {"dic_job", "atkid", each, "dic_atk_se", "atk_id"},
    {"dic_job", "viewid", each, "dic_atk_se", "atk_id"},
    {"dic_job", "seid", each, "dic_seid", "seid"},
    {"dic_job_class", "jobid", each, "dic_job", "jobid"},
    {"dic_job_class", "weapon_itid", each, "dic_itemType", "itid"},
    {"dic_job_class", "armour_itid", each, "dic_itemType", "itid"},
    {"dic_job_class", "assist_itid", each, "dic_itemType", "itid"},
    {"dic_job_class", "adjutant", each, "dic_job_class", "cid"},
    {"movedown_weather", "cid", each, "dic_job_class", "cid"},
    {"map_terrain", "buff", each, "net_buff", "buff_id"},
    {"dic_skill", "atkid", each, "dic_atk_se", "atk_id"},
    {"dic_skill", "mpid", each, "dic_mp_se", "atk_id"},
    {"dic_skill", "control_atkid", each, "dic_atk_se", "atk_id"},
    {"dic_skill", "buff_id", each, "net_buff", "buff_id"},
    {"dic_skill", "skill_type", each, "map_weather", "id"},
    {"dic_seid", "type", each, "net_seid_add", "type"},
    {"net_buff", "seid", each, "dic_seid", "seid"},
    {"net_buff", "next_id", each, "net_buff", "buff_id"},
    {"net_buff", "oppo_id", each, "net_buff", "buff_id"},
    // items
    {"dic_item", "hid", each, "dic_hero", "hid"},
    {"dic_item", "no_hid", each, "dic_hero", "hid"},
    {"dic_item", "job_limit", each, "dic_job_class", "cid"},
    {"dic_goodsSelect_item", "good_id", each, "dic_item", "good_id"},
    {"dic_item", "itid", each, "dic_itemType", "itid"},
    {"dic_item", "nextgood", each, "dic_item", "good_id"},
    {"dic_item", "nextgood2", each, "dic_item", "good_id"},
    {"dic_item", "nextgood3", each, "dic_item", "good_id"},
    {"dic_item", "heroid", each, "dic_hero", "hid"},
    {"dic_item", "shizhuang", each, "dic_hero", "hid"},
    {"dic_item", "buff_id", each, "net_buff", "buff_id"},
    {"dic_handbook", "good_id", each, "dic_item", "good_id"},
    {"dic_bagList", "goodId", each, "dic_item", "good_id"},
    {"dic_bagList", "list", each, "dic_item", "good_id"},
    {"dic_face", "hero", each, "dic_hero", "hid"},
    {"dic_facebg", "itid", each, "dic_item", "good_id"},
    {"dic_goodsSelect_item", "goods", heads, "dic_item", "good_id"},
    {"net_jewelry_item", "good_id", each, "dic_item", "good_id"},
    {"dic_jewelry_add_attr", "attr_plus_seid", each, "dic_seid", "seid"},
    // wars
    {"net_story_war", "condition_war", each, "net_story_war", "warid"},
    {"thousand_miles_walk", "condition_war", each, "thousand_miles_walk", "warid"},
    {"net_wujin_war", "condition_war", each, "net_wujin_war", "warid"},
    {"net_def_war", "condition_war", each, "net_def_war", "warid"},
    {"gauntlet_map_war", "condition_war", each, "gauntlet_map_war", "warid"},
    {"net_chuangguan_war", "condition_war", each, "net_chuangguan_war", "warid"},
    {"net_jushachengta_war", "condition_war", each, "net_jushachengta_war", "warid"},
    {"net_story_war", "reward", heads, "dic_item", "good_id"},
    {"thousand_miles_walk", "reward", heads, "dic_item", "good_id"},
    {"net_wujin_war", "reward", heads, "dic_item", "good_id"},
    {"net_def_war", "reward", heads, "dic_item", "good_id"},
    {"gauntlet_map_war", "reward", heads, "dic_item", "good_id"},
    {"net_bosswar_rank", "reward", heads, "dic_item", "good_id"},
    {"net_trailtower_rank", "reward", heads, "dic_item", "good_id"},
    {"dic_activity_war", "first_reward", heads, "dic_item", "good_id"},
    {"net_story_war", "first_reward", heads, "dic_item", "good_id"},
    {"net_def_war", "first_reward", heads, "dic_item", "good_id"},
    {"net_chuangguan_war", "reward", heads, "dic_item", "good_id"},
    {"net_trailtower_rank", "dreward", heads, "dic_item", "good_id"},
    {"net_wujin_war", "fix_hid", each, "dic_hero", "hid"},
    {"net_story_war", "avoid_hid", each, "dic_hero", "hid"},
    {"net_story", "hero_con", each, "dic_hero", "hid"},
    {"dic_paiqian", "heroid", each, "dic_hero", "hid"},
    {"net_map_war", "reward", heads, "dic_item", "good_id"},
    {"net_map_war", "first_reward", heads, "dic_item", "good_id"},
    {"net_map_war", "condition_war", each, "net_map_war", "warid"},
    {"net_map_war", "avoid_hid", each, "dic_hero", "hid"},
    {"dic_activity_war", "reward", heads, "dic_item", "good_id"},
    {"net_jushachengta_war", "reward", heads, "dic_item", "good_id"},
    {"server_floorRanks", "reward", heads, "dic_item", "good_id"},
    {"server_eventEffects", "seids", each, "dic_seid", "seid"},
    {"server_starChests", "goods", heads, "dic_item", "good_id"},
    {"server_monthShop", "goodID", each, "dic_item", "good_id"},
    {"server_monthMine", "goods", heads, "dic_item", "good_id"},
    {"server_monthMine", "common", heads, "dic_item", "good_id"},
    {"server_monthMine", "consume", heads, "dic_item", "good_id"},
    {"server_trackLevels", "normal", heads, "dic_item", "good_id"},
    {"server_trackLevels", "hight", heads, "dic_item", "good_id"},
    {"server_trackChests", "goods", heads, "dic_item", "good_id"},
    {"dic_activity_war", "lent", each, "dic_hero", "hid"},
    {"dic_activity_war", "lentGoods", heads, "dic_item", "good_id"},
    {"server_monthChests", "goods", heads, "dic_item", "good_id"},
    {"net_story_war", "mapid", each, "net_story", "mapid"},
    {"net_story_war", "fix_hid", each, "dic_hero", "hid"},
    {"net_story", "warid_con", each, "net_story_war", "warid"},
    {"net_story", "map_con", each, "net_story", "mapid"},
    {"thousand_miles_walk", "mapid", each, "net_map_name", "mapid"},
    {"net_qianli_boss", "hero_id", each, "dic_hero", "hid"},
    {"net_qianli_boss", "seid", each, "dic_seid", "seid"},
    {"net_wujin", "open_hero", each, "dic_hero", "hid"},
    {"net_wujin_war", "mapid", each, "net_wujin", "mapid"},
    {"net_def_war", "mapid", each, "net_def_name", "mapid"},
    {"net_war_jtfb", "bossid", heads, "dic_hero", "hid"},
    {"net_jtfb_reward", "warid", each, "net_war_jtfb", "warid"},
    {"net_jtfb_reward", "reward", heads, "dic_item", "good_id"},
    {"net_bosswar", "bossid", heads, "dic_hero", "hid"},
    {"net_bosswar", "boss_skill", each, "dic_seid", "seid"},
    {"net_bosswar", "great_hero", each, "net_pedigree", "id"},
    {"dic_zhumota", "reward", heads, "dic_item", "good_id"},
    {"net_defence_tab", "warId", each, "dic_activity_war", "warid"},
    {"net_starSearch_tab", "warId", each, "dic_activity_war", "warid"},
    {"net_romance_tab", "warId", each, "net_story_war", "warid"},
    {"net_break_tab", "warId", each, "dic_activity_war", "warid"},
    {"net_armChallenge_tab", "warId", each, "net_map_war", "warid"},
    {"dic_paiqian", "reward", heads, "dic_item", "good_id"},
    {"dic_paiqian", "cid", each, "dic_job_class", "cid"},
    {"net_map_name", "items", each, "dic_item", "good_id"},
    // the chapter challenge
    {"dic_huangtian_module", "chapter_id", each, "dic_huangtian_chapter", "chapter_id"},
    {"dic_huangtian_module", "warId_list", each, "dic_huangtian_war", "warid"},
    {"dic_huangtian_war", "condition_war", each, "dic_huangtian_war", "warid"},
    {"dic_huangtian_war", "reward", heads, "dic_item", "good_id"},
    {"dic_huangtian_war", "first_reward", heads, "dic_item", "good_id"},
    {"dic_huangtian_war", "forbid_skill", each, "dic_skill", "skid"},
    {"dic_yellowsky_preBossWar", "reward", heads, "dic_item", "good_id"},
    {"dic_yellowsky_preBossWar", "first_reward", heads, "dic_item", "good_id"},
    {"dic_yellowsky_preBoss", "hero_id", each, "dic_hero", "hid"},
    {"dic_yellowsky_preBoss", "seid", each, "dic_seid", "seid"},
    {"dic_yellowsky_bossWar", "bossid", heads, "dic_hero", "hid"},
    {"dic_yellowsky_bossWar", "boss_skill", each, "dic_seid", "seid"},
    {"dic_yellowsky_bossWar", "great_hero", each, "net_pedigree", "id"},
    // the workshop
    {"dic_risingstar_expend", "consume1", heads, "dic_item", "good_id"},
    {"dic_risingstar_expend", "consume2", heads, "dic_item", "good_id"},
    {"net_str", "consume", heads, "dic_item", "good_id"},
    {"net_str", "special_consume", pairs, "dic_item", "good_id"},
    {"net_str", "extra_consume", heads, "dic_item", "good_id"},
    {"net_refining", "good_id", each, "dic_item", "good_id"},
    {"net_fumo_show", "seid", each, "dic_seid", "seid"},
    {"net_synthesis", "paper_id", each, "dic_item", "good_id"},
    {"net_synthesis", "good_id", each, "dic_item", "good_id"},
    {"net_synthesis", "need", heads, "dic_item", "good_id"},
    {"dic_compose_expend", "consume", heads, "dic_item", "good_id"},
    {"dic_canLevelUp", "good_id", each, "dic_item", "good_id"},
    {"dic_wjhc", "heroid", each, "dic_hero", "hid"},
    {"dic_wjhc", "target_hero", each, "dic_hero", "hid"},
    {"dic_wjhc", "target_item_id_1", each, "dic_item", "good_id"},
    {"dic_wjhc", "target_item_id_2", each, "dic_item", "good_id"},
    {"dic_strengthen_add_hp", "hp_plus_seid", each, "dic_seid", "seid"},
    {"dic_ActorEffect_GoldTicket", "good_id", each, "dic_item", "good_id"},
    {"dic_strengthen_silverTicket", "good_id", each, "dic_item", "good_id"},
    {"dic_promotion_silverTicket", "good_id", each, "dic_item", "good_id"},
    {"dic_cast_silverTicket", "good_id", each, "dic_item", "good_id"},
    {"dic_compose_silverTicket", "good_id", each, "dic_item", "good_id"},
    {"dic_enchant_silverTicket", "good_id", each, "dic_item", "good_id"},
    // shops
    {"dic_shuijin", "good_id", each, "dic_item", "good_id"},
    {"dic_shuijin", "currency", each, "dic_item", "good_id"},
    {"dic_shuijin", "currency2", each, "dic_item", "good_id"},
    {"net_vip", "reword", heads, "dic_item", "good_id"},
    {"net_vip", "buyList", heads, "dic_item", "good_id"},
    {"net_zhuanpan_xiangzi", "goods", heads, "dic_item", "good_id"},
    {"server_monthRewards", "goods", heads, "dic_item", "good_id"},
    {"server_monthSignIn", "goods", heads, "dic_item", "good_id"},
    {"server_luckyWheel", "goodid", heads, "dic_item", "good_id"},
    {"server_luckyWheelChests", "goods", heads, "dic_item", "good_id"},
    {"dic_flipCard", "goodId", each, "dic_item", "good_id"},
    // activities
    {"net_upgift", "mapid", each, "net_map_name", "mapid"},
    {"net_achievement", "reward", heads, "dic_item", "good_id"},
    {"net_achievement_type", "typelist", each, "net_achievement", "type"},
    {"dic_manual", "goods", heads, "dic_item", "good_id"},
    {"dic_manual_good", "goods", each, "dic_item", "good_id"},
    {"dic_manual_good", "taskType", each, "dic_manual_good_type", "id"},
    {"net_guide_active", "ImgGoodId", each, "dic_item", "image_id"},
    {"net_guide_active", "Goods", heads, "dic_item", "good_id"},
    {"net_guide_active_old", "ImgGoodId", each, "dic_item", "image_id"},
    {"net_guide_active_old", "Goods", heads, "dic_item", "good_id"},
    {"dic_novice_seven_main", "id", each, "dic_novice_seven", "id"},
    {"dic_novice_seven_main", "reward", pairs, "dic_item", "good_id"},
    {"dic_novice_seven_main", "spreward", pairs, "dic_item", "good_id"},
    {"dic_novice_seven", "Goods", pairs, "dic_item", "good_id"},
    // growth targets and the tutorial
    {"dic_target_main", "reward", heads, "dic_item", "good_id"},
    {"dic_target_branch", "road_id", each, "dic_target_road", "id"},
    {"dic_target_branch_hero", "reward", heads, "dic_item", "good_id"},
    {"dic_target_branch_treasure", "reward", heads, "dic_item", "good_id"},
    {"dic_target_branch_war", "reward", heads, "dic_item", "good_id"},
    {"net_guide", "father_guide", each, "net_guide", "guide_id"},
    {"net_guide", "trigger_warId", each, "net_map_war", "warid"},
};

TEST_F(SampleGame, EveryReferenceLeadsSomewhere) {
    for (const Reference& reference : kReferences) {
        const std::set<int> ids = keys(reference.target, reference.key);
        int row = 0;
        for (const Json::Value& cells : table(reference.table)) {
            ++row;
            for (const int id : numbers(cells[reference.column], reference.reads))
                EXPECT_TRUE(id <= 0 || ids.count(id)) << reference.table << " row " << row << ", " << reference.column
                                                      << ": " << reference.target << " has no " << id;
        }
    }
}

// The same for rows that stand within rows, and for what several tables share.
TEST_F(SampleGame, NestedReferencesLeadSomewhere) {
    const std::set<int> goods = keys("dic_item", "good_id"), functions = keys("dic_openlevel", "id"),
                        stages = keys("net_map_war", "warid");
    for (const Json::Value& place : table("net_MainPageBtn"))
        for (const Json::Value& button : place["children"])
            EXPECT_TRUE(functions.count(button["type"].asInt())) << button;
    for (const Json::Value& pack : table("net_active_elem"))
        for (const Json::Value& row : pack["goods"]) EXPECT_TRUE(goods.count(row["goodID"].asInt())) << row;
    for (const Json::Value& chapter : table("war_getitem_award"))
        for (const Json::Value& stage : chapter["stage"])
            for (const Json::Value& award : stage["award"]) {
                EXPECT_TRUE(stages.count(award["warId"].asInt())) << award;
                for (const char* good : {"normal_good", "luxury_good"})
                    EXPECT_TRUE(goods.count(award[good]["good_id"].asInt())) << award;
            }

    std::map<int, int> conditions; // of each war
    for (const Json::Value& row : table("net_war_conditions")) ++conditions[row["warid"].asInt()];
    std::set<int> wars;
    for (const auto& [name, rows] : tables)
        for (const Json::Value& row : rows) {
            if (!row.isObject() || !row.isMember("scenes")) continue;
            const int warId = row["warid"].asInt();
            wars.insert(warId);
            for (const auto& [_, needed] : CellText::getSeidData(row["star_limit"].asString()))
                EXPECT_LE(needed, conditions[warId]) << "stars that nobody can win in " << row;
        }
    for (const auto& [warId, _] : conditions) EXPECT_TRUE(wars.count(warId)) << "conditions of war " << warId;

    constexpr size_t kIconsOfAStage = 4; // the panels of the daily battles and the arms challenge have no room for more
    std::map<int, int> kindOfMap;
    for (const Json::Value& map : table("net_map_name")) kindOfMap[map["mapid"].asInt()] = map["maptype"].asInt();
    for (const Json::Value& war : table("net_map_war"))
        if (const int kind = kindOfMap[war["mapid"].asInt()]; kind == 3 || kind == 9)
            EXPECT_LE(CellText::getMapJsonData(war["reward"].asString()).size(), kIconsOfAStage) << war["name"];
}

TEST_F(SampleGame, AsksOnlyForDeedsThatSomethingFurthers) {
    for (const auto& [name, rows] : tables)
        for (const Json::Value& row : rows)
            if (row.isObject() && row.isMember("deed")) EXPECT_TRUE(isDeed(row["deed"].asString())) << name << row;
}

TEST_F(SampleGame, HasTheRowsThatCodeNames) {
    const struct {
        const char* table;
        const char* key;
        std::vector<std::pair<int, int>> ranges;
    } cases[] = {
        {"dic_hero", "hid", {{1, 1}, {433, 433}, {901, 904}}},
        {"dic_seid", "seid", {{1, 2}, {1094, 1094}}},
        {"dic_item",
         "good_id",
         {{1, 1},
          {4016, 4016},
          {4022, 4022},
          {5001, 5213},
          {5257, 5257},
          {5391, 5391},
          {5393, 5393},
          {5397, 5397},
          {5407, 5407},
          {5450, 5450},
          {5477, 5477}}},
        {"net_buff", "buff_id", {{1, 152}}},
        {"map_terrain", "mapid", {{1, 27}}},
        {"net_map_name", "mapid", {{2001, 2004}}},
        {"net_map_war", "warid", {{100, 100}, {4000, 4005}, {50000, 50000}}},
        {"thousand_miles_walk", "warid", {{3001, 3018}, {3201, 3218}, {3301, 3318}}},
        {"net_jushachengta_war", "warid", {{50401, 50508}}},
        {"net_guide_active", "id", {{2, 2}, {23, 23}, {45, 45}, {60, 60}, {82, 82}, {99, 99}, {121, 121}}},
        {"dic_compose_expend", "star", {{1, 8}}},
        {"dic_risingstar_expend", "star", {{1, 4}, {8, 8}}},
        {"dic_star_level", "star", {{1, 9}}},
        {"dic_novice_seven_main", "Lv", {{1, 1}}},
    };
    for (const auto& c : cases) {
        const std::set<int> ids = keys(c.table, c.key);
        for (const auto& [first, last] : c.ranges)
            for (int id = first; id <= last; ++id) EXPECT_TRUE(ids.count(id)) << c.table << " lacks " << id;
    }
}

// Each stage raises the lord once a day: fought for the first time, or swept.
TEST_F(SampleGame, OpensSomethingOnEachOfTheFirstTenDays) {
    std::map<int, int> needed, kinds;
    for (const Json::Value& row : table("rank_exp")) needed[jsonInt(row, "rank_lv")] = jsonInt(row, "exp");
    for (const Json::Value& map : table("net_map_name")) kinds[jsonInt(map, "mapid")] = jsonInt(map, "maptype");
    std::vector<Json::Value> stages;
    for (const Json::Value& war : table("net_map_war"))
        if (std::set{1, 2, 6, 7}.contains(kinds[jsonInt(war, "mapid")])) stages.push_back(war);
    std::set<int> won = {0};
    int level = 1, experience = 0;
    for (int day = 1; day <= 10; ++day) {
        const size_t wonBefore = won.size();
        std::set<int> today;
        const auto fights = [&](const Json::Value& war) {
            const int id = jsonInt(war, "warid");
            if (jsonInt(war, "rank") > level || !won.contains(numbers(war["condition_war"], each)[0]) ||
                !today.insert(id).second)
                return false;
            won.insert(id);
            for (const auto& [_, goods] : CellText::getMapJsonData(jsonText(war, "reward")))
                if (goods[0] == kLordExp) experience += goods[1];
            while (experience >= needed[level + 1]) experience -= needed[++level];
            return true;
        };
        while (std::ranges::any_of(stages, fights)) {
        }
        EXPECT_GT(won.size(), wonBefore) << "day " << day;
    }
    EXPECT_EQ(won.size(), stages.size() + 1);
    for (const Json::Value& feature : table("dic_openlevel"))
        EXPECT_LE(jsonInt(feature, "openlevel"), level) << feature;
}

// The one closes registration and the shops, the other brings back the old replies.
TEST_F(SampleGame, OpensFeaturesWithoutTheSwitchesThatClose) {
    for (const Json::Value& row : table("dic_open")) {
        EXPECT_EQ(row["isopen"].asInt(), 1) << row["name"];
        EXPECT_NE(row["name"].asString(), "test");
        EXPECT_NE(row["name"].asString(), "newrescode");
    }
}

TEST_F(SampleGame, CountedTablesHaveNoGaps) {
    for (const auto& [name, key] : {std::pair("dic_skill", "skid"),
                                    {"dic_job", "jobid"},
                                    {"dic_job_class", "cid"},
                                    {"map_terrain", "mapid"},
                                    {"dic_atk_se", "atk_id"},
                                    {"dic_mp_se", "atk_id"},
                                    {"dic_jobItem", "jobid"},
                                    {"dic_jobWalk", "cid"},
                                    {"dic_jobTerrain", "cid"},
                                    {"net_str", "str_lv"},
                                    {"net_refining", "no"},
                                    {"dic_strengthen_add_hp", "protect_lv"},
                                    {"net_treasure_compose", "id"},
                                    {"net_dailyAnswer_question", "id"},
                                    {"net_shoplist", "id"}}) {
        int expected = 0;
        for (const Json::Value& row : table(name)) EXPECT_EQ(row[key].asInt(), ++expected) << name;
    }
}

// Several features list activities; of two with one id the second could never be claimed.
TEST_F(SampleGame, ActivitiesHaveIdsOfTheirOwn) {
    std::set<int> ids;
    for (const Json::Value& row : table("server_activities"))
        EXPECT_TRUE(ids.insert(row["id"].asInt()).second) << row["id"] << " twice";
}

// Generals whom the player has can't be chosen, and in time he has them all.
TEST_F(SampleGame, RewardsToChooseFromHaveOneThatIsNoGeneral) {
    std::set<int> generals;
    for (const Json::Value& item : table("dic_item"))
        if (item["heroid"].asInt() > 0) generals.insert(item["good_id"].asInt());
    for (const Json::Value& activity : table("server_activities"))
        for (const Json::Value& row : activity["rows"])
            if (const std::vector<int> choice = numbers(row["selectOne"], heads); !choice.empty())
                EXPECT_FALSE(std::ranges::all_of(choice, [&](int id) { return generals.contains(id); })) << row["str"];
}

// What is sold for real money, wherever it is named.
TEST_F(SampleGame, ProductsHaveTheirPrice) {
    std::set<std::string> products;
    for (const Json::Value& row : table("vxpay")) {
        EXPECT_GT(row["price"].asInt(), 0);
        EXPECT_TRUE(products.insert(row["charge_id"].asString()).second) << row["charge_id"] << " twice";
    }
    const auto expect = [&](const Json::Value& id) {
        EXPECT_TRUE(products.count(id.asString())) << "no product " << id;
    };
    for (const Json::Value& row : table("dic_novice_seven_main")) expect(row["Vxid"]);
    for (const Json::Value& row : table("net_active_elem"))
        if (row["price"].asInt()) expect(row["id"]);
    for (const Json::Value& chapter : table("war_getitem_award"))
        for (const Json::Value& stage : chapter["stage"]) expect(stage["charge_id"]);
}

// The title's fanfare ends whatever played before it.
TEST_F(SampleGame, BattlesHaveMusicAfterTheirTitle) {
    for (const auto& file : fs::recursive_directory_iterator(root)) {
        if (file.path().parent_path().filename() != "scenes" || file.path().filename().string()[0] != 'S') continue;
        std::ifstream script(file.path());
        std::string line, former;
        while (former != "begin_battle" && script >> line) former = line;
        script >> line;
        EXPECT_EQ(line, "music") << file.path();
    }
}

// The odds of strengthening are told as what is left of a hundred percent.
TEST_F(SampleGame, StrengtheningHasWholeOdds) {
    for (const Json::Value& row : table("net_str"))
        EXPECT_EQ(row["pct"].asInt() + row["maintain_pct"].asInt() + row["down_pct"].asInt() + row["lock_pct"].asInt(),
                  100)
            << row["str_lv"];
}

// The states that the rules keep stacks of stand in the slot of their own number.
TEST_F(SampleGame, StackedStatesStandInTheirSlots) {
    std::map<int, int> types;
    for (const Json::Value& row : table("dic_seid")) types[row["seid"].asInt()] = row["type"].asInt();
    for (const Json::Value& row : table("net_buff")) {
        const int id = row["buff_id"].asInt();
        if (id < 17 || id > 20) continue;
        EXPECT_EQ(types[row["seid"].asInt()], id);
    }
}

// But for those whom the last lineage brings.
TEST_F(SampleGame, AnyFiveOrdinaryGeneralsMarchTogetherAtTheHighestGrade) {
    std::set<int> rare;
    const Json::Value& last = table("net_pedigree")[table("net_pedigree").size() - 1];
    for (const char* column : {"main_hero", "hero_list"})
        for (const int heroId : numbers(last[column], each)) rare.insert(heroId);
    std::multiset<int, std::greater<>> costs;
    for (const Json::Value& hero : table("dic_hero"))
        if (hero["recruit"].asInt() && !rare.contains(hero["hid"].asInt())) costs.insert(hero["cost"].asInt());
    int total = 0;
    for (auto cost = costs.begin(); cost != std::next(costs.begin(), 5); ++cost) total += *cost + kGradeCosts[5];
    EXPECT_LE(total, kMostTeamCost);
}

// The roster's tab goes when nobody of its line is missing, and the boss wars favour who is in the list.
TEST_F(SampleGame, LinesListTheirFirstGeneralAndTheRostersAllWhoCanBeRecruited) {
    for (const Json::Value& line : table("net_pedigree")) {
        const std::vector<int> heroes = numbers(line["hero_list"], each);
        EXPECT_EQ(std::ranges::count(heroes, line["main_hero"].asInt()), 1) << line;
        if (line["id"].asInt() == kOrdinaryPedigree)
            EXPECT_EQ(std::set(heroes.begin(), heroes.end()), keys("net_recruit", "hid"));
    }
}

TEST_F(SampleGame, EachLevelOfPlainGearGivesMore) {
    for (const Json::Value& item : table("dic_item"))
        for (const std::string ability : {"atk", "ints", "def"})
            if (item["star"].asInt() == 0 && item["max_lv"].asInt() > 1 && item[ability].asInt() > 0)
                EXPECT_GE(item[ability + "_up"].asFloat(), 1) << item;
}

// A general's details show what he was born with beside what effects raise.
TEST_F(SampleGame, EffectsPromiseWhatTheyRaise) {
    const std::set<int> readInborn = {455, 560};
    for (const Json::Value& row : table("dic_seid"))
        for (const char* inborn : {"武力", "智力", "幸运"})
            if (!readInborn.contains(row["type"].asInt()))
                EXPECT_EQ((row["sename"].asString() + row["Info"].asString()).find(inborn), std::string::npos) << row;
}

// Every war has its map and its army, and everybody on it a cell of his own that he
// can stand on. Wars without an army of their own are fought against their script's.
TEST_F(SampleGame, ArmiesStandOnTheirMaps) {
    static const std::string kLetters = ".,T:^oX*=-%@~W|#+GCPxvchKOfSAU";
    static const std::string kBetweenPlayers = "S4000"; // both sides come from the server
    std::map<int, int> jobClass, heroClass;
    for (const Json::Value& row : table("dic_job_class"))
        for (int i = 0; i < row["cval"].asInt(); ++i) jobClass[row["jobid"].asInt() + i] = row["cid"].asInt();
    for (const Json::Value& row : table("dic_hero")) heroClass[row["hid"].asInt()] = jobClass[row["jobid"].asInt()];
    for (int hid = 2995; hid <= 2999; ++hid) heroClass[hid] = 1; // stand for another player's generals
    const Json::Value costs = table("dic_jobWalk");

    std::map<std::string, fs::path> armies;
    for (const auto& file : fs::recursive_directory_iterator(root))
        if (file.path().parent_path().filename() == "warheroes") armies[file.path().stem()] = file.path();

    for (const auto& [name, rows] : tables) {
        for (const Json::Value& war : rows) {
            if (!war.isObject() || !war.isMember("scenes")) continue;
            const std::string id = war["warid"].asString(), scenes = war["scenes"].asString();
            SCOPED_TRACE(name + " " + id);
            std::ifstream map(root / "wars" / "maps" / (war["map"].asString() + ".txt"));
            ASSERT_TRUE(map.good()) << "no map " << war["map"];
            const std::vector<std::string> cells{std::istream_iterator<std::string>(map), {}};

            std::set<std::pair<int, int>> taken;
            std::set<int> present;
            if (scenes == kBetweenPlayers) continue;
            const std::string army = armies.count(id) ? id : scenes.substr(scenes.rfind('S') + 1);
            ASSERT_TRUE(armies.count(army)) << "no army for " << scenes;
            for (const Json::Value& unit : readJson(armies[army])) {
                const int x = unit["coordinates_x"].asInt(), y = unit["coordinates_y"].asInt(),
                          hid = unit["hero_id"].asInt();
                ASSERT_TRUE(heroClass[hid]) << "no general " << hid;
                ASSERT_LT(y, static_cast<int>(cells.size()));
                ASSERT_LT(x, static_cast<int>(cells[y].size()));
                EXPECT_TRUE(taken.emplace(x, y).second) << "two on " << x << ", " << y;
                EXPECT_TRUE(present.insert(hid).second) << hid << " twice";
                const std::string terrain = std::to_string(kLetters.find(cells[y][x]) + 1);
                EXPECT_LT(costs[heroClass[hid] - 1][terrain].asInt(), 255) << hid << " at " << x << ", " << y;
            }

            // Whomever the player brings.
            std::ifstream script(root / "wars" / "scenes" / (scenes.substr(scenes.rfind('S')) + ".txt"));
            for (std::string line; std::getline(script, line);) {
                int x = 0, y = 0;
                if (std::sscanf(line.c_str(), " place_own %*d %d %d", &x, &y) != 2) continue;
                EXPECT_TRUE(taken.emplace(x, y).second) << "two on " << x << ", " << y;
                const std::string terrain = std::to_string(kLetters.find(cells.at(y).at(x)) + 1);
                for (const Json::Value& job : costs) EXPECT_LT(job[terrain].asInt(), 255) << x << ", " << y;
            }
        }
    }
}

} // namespace
