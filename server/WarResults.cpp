// What a reported battle brings. A mode that answers its report itself deletes its line at
// the end, and builds on closeWar and settleWar.
#include "data/CellText.h"
#include "data/GameIds.h"
#include "data/StageRules.h"
#include "model/GeneralLimits.h"
#include "model/JsonFields.h"
#include "server/Achievements.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/FormOrder.h"
#include "server/GeneralRoles.h"
#include "server/Levels.h"
#include "server/LimitedLoop.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr int kMostStars = 3;
constexpr int kPercent = 100;

// --- experience -------------------------------------------------------------

constexpr int kBlowExperience = 20; // beside the war's own "hExp"
constexpr int kBlowsForVictory = 2; // what it is worth to those who never struck
constexpr int kMostBlows = 100, kMostBonus = 5000;

// Wars of these three tables give neither experience nor exercise for the gear, though the
// generals are still told to the client.
bool teaches(const War& war) {
    return war.table != "thousand_miles_walk" && war.table != "net_bosswar" && war.table != "net_jushachengta_war";
}

// The counts come from the client and are held to the range: -5 becomes 0 and 250 becomes 100.
int blowsOf(const Json::Value& report, const char* kind) { return std::clamp(jsonInt(report, kind), 0, kMostBlows); }

// With "hExp" 5, ten blows and a bonus of 300 give (2 + 10) * (20 + 5) + 300 = 600. A general who
// never struck gets 2 * 25 = 50.
int experienceOf(const Json::Value& report, const War& war) {
    const int blows = kBlowsForVictory + blowsOf(report, "atkNum");
    return blows * (kBlowExperience + jsonInt(*war.row, "hExp")) + std::clamp(jsonInt(report, "exp"), 0, kMostBonus);
}

// The boss chapter's start names no team and its report no blows, only where each general's effects come from.
bool namesNoTeam(const War& war) { return war.table == "dic_yellowsky_preBossWar"; }

std::set<int> reportedTeam(const ServerCall& call) {
    std::set<int> team;
    // The actor ids in the report are one below the hero ids, so actor 4 is general 5. The set
    // keeps a general who is listed twice from being taught twice.
    for (const Json::Value& general : jsonMember(jsonMember(call.fields, "seidList"), "actor_info_list"))
        if (jsonInt(general, "relation", -1) == kOwnCamp) team.insert(jsonInt(general, "actor_id") + 1);
    return team;
}

// Also after a defeat, so that the client forgets what they learned in it.
void tellGenerals(ServerCall& call, const FoughtWar& fought, Json::Value& result) {
    const Json::Value& reports = jsonMember(call.fields, "arr");
    const bool isUncounted = namesNoTeam(fought.war);
    for (const int heroId : isUncounted ? reportedTeam(call) : std::set(fought.team.begin(), fought.team.end())) {
        Json::Value* general = findGeneral(call.player, heroId);
        // A team can hold generals whom the player does not own; they learn nothing and are not
        // told.
        if (!general) continue;
        const Json::Value& report = jsonMember(reports, std::to_string(heroId).c_str());
        // Without a line of his own in the report a general learns nothing, save where the report
        // has no blows at all. There the empty line gives the two blows of a victory.
        if (fought.won && teaches(fought.war) && (isUncounted || !report.isNull())) {
            // Training doubles the whole sum, the bonus included: 600 becomes 1200.
            teachGeneral(*general, experienceOf(report, fought.war) * (isInTraining(call, heroId) ? 2 : 1));
            exerciseGear(*general, blowsOf(report, "atkNum"), blowsOf(report, "beAtkNum"));
        }
        Json::Value& told = result["newHeroes"].append(Json::objectValue);
        for (const char* member : {"heroID", "lv", "EXP", "gear"}) told[member] = (*general)[member];
    }
}

// --- items --------------------------------------------------------------------

// The client sets these counts before it adds the rewards.
void takeUsedItems(Json::Value& player, const Json::Value& used, Json::Value& result) {
    for (const auto& [goodsId, count] : jsonIds(used)) {
        const std::string name = std::to_string(goodsId);
        // The const access matters: on a changeable value, the index would add an empty
        // "specialGoods" to the player. Goods that are not listed there are passed over without a
        // word in the reply.
        if (!std::as_const(player)["specialGoods"].isMember(name)) continue;
        // Takes no more than he has, and never a negative count: of 5 reported with 3 left, 3 are
        // taken.
        takeGoods(player, {{goodsId, std::clamp(count, 0, countOf(player, goodsId))}});
        Json::Value& left = result["newGoods"].append(Json::objectValue);
        left["id"] = name;
        left["count"] = countOf(player, goodsId);
    }
}

// --- rewards ------------------------------------------------------------------

std::map<int, int> rewardOfWar(const War& war, int level) {
    std::map<int, int> goods;
    // The first number of "enemy_lv" is the level for the plain reward. An enemy below it does not
    // lessen the reward.
    const int beyond = std::max(level - CellText::getSeidData(jsonText(*war.row, "enemy_lv"))[0], 0);
    for (const auto& [_, group] : CellText::getMapJsonData(jsonText(*war.row, "reward")))
        if (group[0] > 0 && group[1] > 0)
            goods[group[0]] += static_cast<int>(int64_t{group[1]} * (kPercent + group[2] * beyond) / kPercent);
    return goods;
}

// --- progress -----------------------------------------------------------------

// Repeatable maps and those of the week keep neither stars nor a count of the day.
bool keepsPlays(const War& war) {
    constexpr int kRepeatable = 5, kWeekly = 8;
    const int kind = jsonInt(war.map(), "maptype");
    // Kind 0 is also what a war without a map gives.
    return kind != 0 && kind != kRepeatable && kind != kWeekly;
}

bool holds(const Json::Value& list, int warId) { return jsonIdSet(list).count(warId) != 0; }

void addOnce(Json::Value& list, int warId) {
    if (!holds(list, warId)) list.append(warId);
}

Json::Value reportWar(ServerCall& call) {
    // On a mismatch closeWar has already refused the call, so an empty value is enough here.
    const std::optional<FoughtWar> fought = closeWar(call);
    return fought ? settleWar(call, *fought) : Json::Value();
}

const FormOrder warForm("warSuccess",
                        "gameToken&seidList&id&arr&consume&s&star&a_arr&killList&casterSkill&hurtHP&hurtList");

// The names lead to one function, because the war is taken from the player's open battle and not
// from the name of the call.
const ServesFunction kReports[] = {
    {"warSuccess", reportWar},      {"romanceSuccess", reportWar},       {"activityWarSuccess", reportWar},
    {"breakWarSuccess", reportWar}, {"playerBossWarSuccess", reportWar}, {"nounBattleResult", reportWar},
    {"resultGuardWar", reportWar},
};

} // namespace

// Raises the level as often as the pool allows. From level 3 with 50 in the pool, 300 more make
// 350; if levels 4 and 5 need 100 and 200, he ends at level 5 with 50 left.
void teachGeneral(Json::Value& general, int experience) {
    const bool isPeerless = isSpecialGeneral(general);
    // The grade sets the highest level; a general without "quality" counts as grade 1.
    const int cap = jsonInt(general, "quality", 1) * kLevelsOfGrade;
    int level = jsonInt(general, "lv"), pool = jsonInt(general, "EXP") + experience;
    while (true) {
        const int needed = jsonInt(serverRow("net_generalExp", "lv", level + 1), isPeerless ? "sp_exp" : "exp");
        // At the cap the pool stops at one full level, so after a rise in grade the next lesson
        // lifts him. Past the end of the table nothing is needed and the pool drops to 0.
        if (needed <= 0 || level >= cap) pool = std::min(pool, needed);
        if (needed <= 0 || level >= cap || pool < needed) break;
        pool -= needed;
        ++level;
    }
    general["lv"] = level;
    general["EXP"] = pool;
}

// An empty team stands for all of the player's generals.
int enemyLevel(const Json::Value& player, const War& war, const std::vector<int>& team) {
    const IntMap bounds = CellText::getSeidData(jsonText(*war.row, "enemy_lv"));
    std::vector<int> levels;
    for (const Json::Value& general : player["heroes"])
        if (team.empty() || std::ranges::count(team, jsonInt(general, "heroID")))
            levels.push_back(jsonInt(general, "lv"));
    return enemyLevelFor(jsonInt(*war.row, "gk_lv"), bounds[0], bounds[1], levels);
}

void payWar(Json::Value& player, const War& war, int level, Json::Value& result, int percent) {
    // A mode with paysItself gets nothing from here. One with paysLater leaves out the usual
    // reward, but the first victory's reward is still paid below.
    if (std::ranges::any_of(rulesOf(war), &WarRules::paysItself)) return;
    std::map<int, int> goods;
    if (std::ranges::none_of(rulesOf(war), &WarRules::paysLater)) goods = rewardOfWar(war, level);
    // Scales the usual reward only, as the first victory's is added afterwards. Half of 7 is 3,
    // and half of 1 is still 1.
    for (auto& [_, count] : goods) count = std::max(count * percent / 100, 1);
    // Must run before bookVictory, which enters the war in "firstKillArr"; in the other order the
    // first reward would never be paid.
    if (!holds(player["firstKillArr"], war.id))
        for (const auto& [goodsId, count] : goodsOfText(jsonText(*war.row, "first_reward"))) goods[goodsId] += count;
    if (const auto experience = goods.find(kLordExp); experience != goods.end()) {
        // Applies to the lord's experience from both rewards together. An "expDouble" of 150 turns
        // 200 into 300, and a value below 100 takes nothing away.
        const int percent = jsonInt(serverRow("net_vip", "vip_vl", vipLevel(player)), "expDouble");
        experience->second = experience->second * std::max(percent, 100) / 100;
    }
    giveGoods(player, goods, result);
}

void bookVictory(Json::Value& player, const War& war, int stars) {
    addOnce(player["firstKillArr"], war.id);
    // Counted before the return below, so repeatable and weekly maps add to the victories too.
    countDeed(player, "victories", 1, jsonInt(war.map(), "maptype"));
    if (!keepsPlays(war)) return;
    const std::string name = std::to_string(war.id);
    addOnce(player["playOnlyObj"], war.id);
    // A worse result leaves the old stars, and a reported 9 is stored as 3.
    if (stars > jsonInt(player["warStar"], name.c_str())) player["warStar"][name] = std::min(stars, kMostStars);
    Json::Value& today = player["todayPlayNumObj"][name];
    // hasTriesLeft reads this count when the next battle is to start.
    countUp(today, "num");
}

// Expects a war that closeWar has just closed. The steps depend on their order: the enemy's level
// comes before the lessons, and the payment before the victory is booked.
Json::Value settleWar(ServerCall& call, const FoughtWar& fought) {
    Json::Value result(Json::objectValue);
    const int level = enemyLevel(call.player, fought.war, fought.team); // before the battle has taught them
    // Feats count after a defeat as well.
    countFeats(call.player, jsonMember(call.fields, "a_arr"));
    tellGenerals(call, fought, result);
    if (fought.won) {
        takeUsedItems(call.player, jsonMember(call.fields, "consume"), result);
        payWar(call.player, fought.war, level, result);
        bookVictory(call.player, fought.war, jsonInt(call.fields, "star"));
        if (fought.war.table == "net_map_war") furtherGeneralTask(call, fought.team, kStageTaskPoints, result);
    }
    // The modes come last, when pay and progress are already in the player's record. For each,
    // onVictory runs before onEnd, and onEnd also hears of a defeat and can add to the reply.
    for (const WarRules* rules : rulesOf(fought.war)) {
        if (rules->onVictory && fought.won) rules->onVictory(call, fought);
        if (rules->onEnd) rules->onEnd(call, fought.war, fought.won, result);
    }
    return result;
}
