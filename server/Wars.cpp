// Which wars there are, who may fight them, and their start.
#include "server/Wars.h"

#include "data/CellText.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/Comments.h"
#include "server/FormOrder.h"
#include "server/GeneralRoles.h"
#include "server/Journey.h"
#include "server/Registry.h"
#include "server/Secrets.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kStages = "net_map_war";
// War::find goes through these in order, so an id that stands in two tables belongs to the earlier
// one.
constexpr const char* kWarTables[] = {kStages,
                                      "dic_activity_war",
                                      "net_story_war",
                                      "thousand_miles_walk",
                                      "net_wujin_war",
                                      "net_war_jtfb",
                                      "net_def_war",
                                      "gauntlet_map_war",
                                      "net_bosswar",
                                      "net_chuangguan_war",
                                      "net_jushachengta_war",
                                      "dic_huangtian_war",
                                      "dic_yellowsky_preBossWar",
                                      "dic_yellowsky_bossWar"};

// The values are those of "maptype"; after 5, the hard chapters are 6 and the hard side stages 7.
enum MapKind { kChapter = 1, kSideStages, kRepeatable = 5, kHardChapter, kHardSideStages };
constexpr int kStarsForHardChapter = 15;
constexpr size_t kBattleIdBytes = 8;

std::multimap<std::string, WarRules>& extensions() {
    // Created at the first use, because ExtendsWars objects in other files may register before the
    // globals of this file exist.
    static std::multimap<std::string, WarRules> rules;
    return rules;
}

// A cell such as "1,2,3"; a lone 0 stands for none.
std::set<int> numbersOf(const Json::Value& row, const char* column) {
    std::set<int> numbers;
    for (const auto& [number, _] : CellText::getNonZeroData(jsonText(row, column))) numbers.insert(number);
    return numbers;
}

// The sum of what `value` says of each stage of the map, by its war id as a text.
int sumOfMap(int mapId, const std::function<int(const char*)>& value) {
    int sum = 0;
    for (const Json::Value& stage : serverTable(kStages))
        if (jsonInt(stage, "mapid") == mapId) sum += value(std::to_string(jsonInt(stage, "warid")).c_str());
    return sum;
}

// Looks for the ordinary map of the chapter, even when asked on behalf of the hard one. A chapter
// without such a map has 0 stars.
int starsOfChapter(const Json::Value& player, int chapter) {
    for (const Json::Value& map : serverTable("net_map_name"))
        if (jsonInt(map, "maptype") == kChapter && jsonInt(map, "chapterid") == chapter)
            return sumOfMap(jsonInt(map, "mapid"), [&](const char* war) { return jsonInt(player["warStar"], war); });
    return 0;
}

// A stage of the campaign is won once a day; a daily map has tries that its stages share.
bool hasTriesLeft(const Json::Value& player, const War& war) {
    const Json::Value& today = player["todayPlayNumObj"];
    // "num" is what bookVictory counts up after a victory.
    const auto played = [&](const char* stage) { return jsonInt(jsonMember(today, stage), "num"); };
    const auto bought = [&](const char* stage) { return jsonInt(jsonMember(today, "dailyBuyNum"), stage); };
    const int kind = jsonInt(war.map(), "maptype"), tries = jsonInt(war.map(), "startWarCnt");
    // These kinds look at the one stage alone; the count of its neighbours does not matter.
    if (kind == kChapter || kind == kSideStages || kind == kHardChapter || kind == kHardSideStages)
        return played(std::to_string(war.id).c_str()) == 0;
    const int mapId = jsonInt(war.map(), "mapid");
    // Repeatable maps and those with "startWarCnt" 0 have no limit. Otherwise tries and plays are
    // summed over the map: with 2 tries and one more bought on each of two stages, the map can be
    // played 4 times in all.
    return kind == kRepeatable || tries == 0 || sumOfMap(mapId, played) < tries + sumOfMap(mapId, bought);
}

// Gives the first reason found, or an empty text when the stage is open; the callers test only for
// the empty text.
std::string whyStageIsClosed(const ServerCall& call, const War& war) {
    const Json::Value& player = call.player;
    const std::set<int> days = numbersOf(*war.row, "week");
    if (const int level = jsonInt(*war.row, "rank"); jsonInt(player, "LV") < level)
        return Fmt("君主等级达到%d级方可挑战。", level);
    const int opener = openerOf(war);
    // Opener 0 means that no earlier war is asked for.
    if (opener != 0 && !jsonIdSet(player["firstKillArr"]).count(opener)) return "请先通关前置关卡。";
    // The hard chapter is tied to the ordinary one by the same "chapterid" and asks for 15 stars
    // there.
    if (jsonInt(war.map(), "maptype") == kHardChapter &&
        starsOfChapter(player, jsonInt(war.map(), "chapterid")) < kStarsForHardChapter)
        return "普通模式的星数不足。";
    // A stage that names no days is open on all of them.
    if (!days.empty() && !days.count(weekdayOf(call.now))) return "此关卡今日未开放。";
    return hasTriesLeft(player, war) ? "" : "今日的挑战次数已用完。";
}

std::string whyOwnTeamIsRefused(const Json::Value& player, const War& war, const std::vector<int>& team) {
    const std::set<int> barred = numbersOf(*war.row, "avoid_hid");
    const int limit = jsonInt(*war.row, "number_limit");
    // A "number_limit" of 0 sets no upper bound, but an empty team is still refused.
    if (team.empty() || (limit > 0 && std::ssize(team) > limit)) return "出战人数不对。";
    for (const int heroId : team) {
        const Json::Value* general = findGeneral(player, heroId);
        // findGeneral comes first, so a general whom the player does not have is refused before
        // anything is read from him.
        if (!general || barred.count(heroId)) return "此武将不能出战。";
        if (servesAsVice(*general)) return "副将随主将出战，不能单独上阵。";
    }
    return "";
}

// Other modes lend generals, or take the team from an earlier call.
std::string whyTeamIsRefused(const Json::Value& player, const War& war, const std::vector<int>& team, bool isDrill) {
    // Holds for every war, also in a drill: the set drops doubles, so a smaller set means that
    // someone is named twice.
    if (std::set<int>(team.begin(), team.end()).size() != team.size()) return "同一武将不能重复上阵。";
    std::vector<const WarRules*> modes = rulesOf(war);
    // Keeps just the modes that have a word on the team. Whether any is left decides below if the
    // team must be the player's own.
    std::erase_if(modes, [](const WarRules* rules) { return !rules->teamRefusal; });
    std::string refusal;
    if (war.table == kStages || !modes.empty()) refusal = whyOwnTeamIsRefused(player, war, team);
    for (const WarRules* rules : modes)
        if (refusal.empty() && !isDrill) refusal = rules->teamRefusal(player, war, team);
    return refusal;
}

// "arms_limit" is how many of the team must be of certain job classes, and then those.
std::string whyArmsAreLacking(const Json::Value& player, const War& war, const std::vector<int>& team) {
    const IntMap limit = CellText::getSeidData(jsonText(*war.row, "arms_limit"));
    // Place 0 is the number wanted and the later places are the classes. With 2 at place 0 and
    // classes 1 and 4 after it, one general of each class brings the count to 0. More than enough
    // makes it negative, which is fine too.
    int lacking = limit[0];
    for (const int heroId : team) {
        const Json::Value* general = findGeneral(player, heroId);
        for (const auto& [place, jobClass] : limit)
            if (general && place > 0 && jobClass == jsonInt(jobClassOf(*general), "cid")) --lacking;
    }
    return lacking > 0 ? "指定兵种的武将不足。" : "";
}

// The gallery shows every war on the veteran's account, however far he has come.
bool isDrill(const ServerCall& call) { return jsonBool(call.fields, "drill") && call.player["code"] == "veteran"; }

// Checks the war, then the team, then its classes, and changes the player only in beginWar, once
// nothing has been refused.
Json::Value startWar(ServerCall& call) {
    const War war = War::find(jsonInt(call.fields, "warID"));
    // What stands there without a map is begun by its own mode: towers' floors, the fields of duels.
    const bool isHidden = war.table == kStages && war.map().isNull() && !isDrill(call);
    if (!war || isHidden) return call.refuse("没有此关卡。");
    std::vector<int> team;
    for (const auto& [_, heroId] : jsonIds(jsonMember(call.fields, "heroes"))) team.push_back(heroId);
    // A drill passes over all that closes a war, such as level, day and tries.
    std::string refusal = isDrill(call) ? "" : whyClosed(call, war);
    if (refusal.empty()) refusal = whyTeamIsRefused(call.player, war, team, isDrill(call));
    if (refusal.empty() && !isDrill(call)) refusal = whyArmsAreLacking(call.player, war, team);
    if (!refusal.empty()) return call.refuse(refusal);
    Json::Value result = beginWar(call, war, team);
    // Must follow beginWar, which replaces "openWar". The mark lets closeWar accept the battle
    // from a call that would otherwise not be the right one to settle it.
    if (isDrill(call)) call.player["openWar"]["isDrill"] = true;
    return result;
}

const FormOrder startForm("VerificationWar", "gameToken&warID&heroes");
const ServesFunction kStarts[] = {{"VerificationWar", startWar},
                                  {"activityVerificationWar", startWar},
                                  {"breakVerificationWar", startWar},
                                  {"playerBossWarVerification", startWar}};

} // namespace

// For modes that have no objection of their own. Setting it still has an effect: whyTeamIsRefused
// then demands that the team is made of the player's own generals.
std::string admitAnyTeam(const Json::Value&, const War&, const std::vector<int>&) { return ""; }

// An unknown id gives an empty War, which callers must test before they use `row`. The row is not
// copied; the War points into the server's table.
War War::find(int warId) {
    for (const char* table : kWarTables)
        if (const Json::Value& row = serverRow(table, "warid", warId); !row.isNull()) return {warId, table, &row};
    return {};
}

// Wars of other tables have no map and get the null value, so their "maptype" reads as 0.
const Json::Value& War::map() const {
    if (table != kStages && table != kJourneyStages) return Json::Value::nullSingleton();
    return serverRow("net_map_name", "mapid", jsonInt(*row, "mapid"));
}

// Meant for global objects of the modes, which register by being constructed. A table can have
// several sets of rules, hence the multimap.
ExtendsWars::ExtendsWars(const char* table, WarRules rules) { extensions().emplace(table, std::move(rules)); }

std::vector<const WarRules*> rulesOf(const War& war) {
    std::vector<const WarRules*> found;
    for (auto [rules, end] = extensions().equal_range(war.table); rules != end; ++rules)
        if (!rules->second.holds || rules->second.holds(war)) found.push_back(&rules->second);
    return found;
}

bool hasOpened(const Json::Value& player, int functionId) {
    return jsonInt(player, "LV") >= jsonInt(serverRow("dic_openlevel", "id", functionId), "openlevel");
}

bool hasGeneralFor(const Json::Value& player, const War& war) {
    const int level = jsonInt(*war.row, "allow_lv");
    // One general of the level is enough; a level of 0 asks for none.
    return level <= 0 || std::ranges::any_of(player["heroes"], [level](const Json::Value& general) {
               return jsonInt(general, "lv") >= level;
           });
}

// An empty cell reads as 0, which stands for no opener.
int openerOf(const War& war) { return std::atoi(jsonText(*war.row, "condition_war").c_str()); }

std::string whyClosed(ServerCall& call, const War& war) {
    const std::vector<const WarRules*> modes = rulesOf(war);
    // A war is open only if some mode has registered rules that hold for it; a row in a table
    // alone is not enough.
    if (modes.empty()) return "此战尚未开放。";
    std::string refusal = war.table == kStages ? whyStageIsClosed(call, war) : "";
    for (const WarRules* rules : modes)
        if (refusal.empty() && rules->refusal) refusal = rules->refusal(call, war);
    return refusal;
}

Json::Value beginWar(ServerCall& call, const War& war, const std::vector<int>& team) {
    // Must come first, since it reads the old "openWar" that the next line overwrites.
    loseLeftDuel(call);
    Json::Value& open = call.player["openWar"] = Json::objectValue;
    // A new random id for each start ties the report to this very battle; closeWar turns away a
    // report with an older id.
    open["id"] = randomHex(kBattleIdBytes);
    open["warID"] = war.id;
    for (const int heroId : team) open["heroes"].append(heroId);

    Json::Value result;
    result["id"] = open["id"];
    result["barrage"] = commentsOfWar(call.world, war.id);
    for (const WarRules* rules : rulesOf(war))
        if (rules->onStart) rules->onStart(call, war, result);
    return result;
}

// Checks that the report belongs to the battle that was begun, and ends that battle. `ladder`
// names the call that is allowed to settle it and must match what was stored at the start.
std::optional<FoughtWar> closeWar(ServerCall& call, const std::string& ladder) {
    // A copy, because the member is removed below while the team is still needed from it.
    const Json::Value open = jsonMember(call.player, "openWar");
    const Json::Value& battleId = jsonMember(call.fields, "id");
    const int warId = jsonInt(call.fields, "warID", jsonInt(call.fields, "warId"));
    FoughtWar fought{War::find(jsonInt(open, "warID")), {}, jsonInt(call.fields, "s") > 0};
    // A report with a battle id must match that id. Only one without it is matched by the war's
    // id, under either spelling of the field.
    if (!fought.war || (battleId.isString() ? battleId != open["id"] : warId != fought.war.id)) {
        call.refuse("这场战斗已经结算，或尚未开始。");
        return std::nullopt;
    }
    // A drill can be closed from anywhere; otherwise a battle with a ladder is settled only by
    // that ladder's call.
    if (jsonText(open, "ladder") != ladder && !jsonBool(open, "isDrill")) {
        call.refuse("这场战斗不由此结算。");
        return std::nullopt;
    }
    for (const auto& [_, heroId] : jsonIds(open["heroes"])) fought.team.push_back(heroId);
    // Removed only after both checks, so a refused report leaves the battle open. Once it is gone,
    // the same report sent again finds nothing to settle and is not paid twice.
    call.player.removeMember("openWar");
    return fought;
}

// By the report that he would have sent.
void loseLeftDuel(ServerCall& call) {
    // Copied, since the call below works on the same player and can remove the original.
    const Json::Value open = jsonMember(call.player, "openWar");
    const std::string ladder = jsonText(open, "ladder");
    if (ladder.empty()) return;
    Json::Value report;
    // The right id lets the report pass closeWar. The field "s" is left out, so the battle counts
    // as lost.
    report["id"] = open["id"];
    report["round"] = (*War::find(jsonInt(open, "warID")).row)["round"];
    ServerCall defeat{ladder, report, call.player, call.world, call.now, call.account, call.options, 0, ""};
    // The stored ladder is also the name of the function that settles it, so the defeat takes the
    // same path as a reported one. What that function returns is dropped.
    Registry::getInstance().features.at(ladder)(defeat);
}
