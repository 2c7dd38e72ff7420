// The chapter challenge. Each war is won once a week, those of a module in order; a chapter
// opens for good when all wars of the one before it have been won. The boss chapter's four
// guards change with the week, and behind them waits the destiny boss, who ranks the
// week's best battles against him.
#include "data/CellText.h"
#include "model/JsonFields.h"
#include "model/YellowSkyDataModel.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/RankRewards.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "server/Wars.h"

namespace {

constexpr const char* kModules = "dic_huangtian_module";
constexpr const char* kGuardedWars = "dic_yellowsky_preBossWar";
constexpr const char* kDestinyWars = "dic_yellowsky_bossWar";
constexpr int kBossChapter = YellowSkyDataModel::kBossChapter;
constexpr int kChallengeFunction = 43;

// --- the progress -------------------------------------------------------------

std::vector<int> warsOfModule(const Json::Value& row) {
    std::vector<int> warIds;
    for (const auto& [_, warId] : CellText::getSeidData(jsonText(row, "warId_list"))) warIds.push_back(warId);
    return warIds;
}

// Of the boss chapter the guarded ones.
std::vector<int> warsOfChapter(int chapter) {
    std::vector<int> warIds;
    if (chapter == kBossChapter)
        for (const Json::Value& war : serverTable(kGuardedWars)) warIds.push_back(jsonInt(war, "warid"));
    for (const Json::Value& row : serverTable(kModules))
        if (jsonInt(row, "chapter_id") == chapter) std::ranges::copy(warsOfModule(row), std::back_inserter(warIds));
    return warIds;
}

int chapterOf(const War& war) {
    for (const Json::Value& row : serverTable(kModules))
        if (std::ranges::count(warsOfModule(row), war.id)) return jsonInt(row, "chapter_id");
    return kBossChapter;
}

int destinyWarId() { return jsonInt(serverTable(kDestinyWars)[0], "warid"); }

bool holdsAll(const Json::Value& won, const std::vector<int>& warIds) {
    const std::map<int, int> held = jsonIdSet(won);
    return std::ranges::all_of(warIds, [&](int warId) { return held.count(warId) != 0; });
}

const Json::Value& wonThisWeek(const Json::Value& player) { return jsonMember(player["thisWeek"], "chapterWars"); }

bool isWonThisWeek(const Json::Value& player, int warId) { return holdsAll(wonThisWeek(player), {warId}); }

bool isOpen(const Json::Value& player, int chapter) {
    return holdsAll(player["firstKillArr"], warsOfChapter(chapter - 1));
}

std::string whyWarIsClosed(ServerCall& call, const War& war) {
    const Json::Value& player = call.player;
    if (!hasOpened(player, kChallengeFunction)) return "君主等级不足。";
    if (!isOpen(player, chapterOf(war))) return "请先通关前一章。";
    if (war.table == kDestinyWars)
        return holdsAll(wonThisWeek(player), warsOfChapter(kBossChapter)) ? "" : "请先攻破四阵。";
    if (isWonThisWeek(player, war.id)) return "该关卡本周已通关。";
    return openerOf(war) == 0 || isWonThisWeek(player, openerOf(war)) ? "" : "请先通关前置关卡。";
}

void bookWar(ServerCall& call, const War& war, bool won, Json::Value&) {
    if (won && !isWonThisWeek(call.player, war.id)) call.player["thisWeek"]["chapterWars"].append(war.id);
}

Json::Value progressIn(const Json::Value& player, int chapter) {
    Json::Value status;
    status["chapter"] = chapter;
    for (const Json::Value& row : serverTable(kModules)) {
        if (jsonInt(row, "chapter_id") != chapter) continue;
        Json::Value& passed = status["passWar"][std::to_string(jsonInt(row, "module_id"))] = Json::arrayValue;
        for (const int warId : warsOfModule(row))
            if (isWonThisWeek(player, warId)) passed.append(warId);
    }
    return status;
}

// --- the destiny boss -----------------------------------------------------------

constexpr const char* kFirstHuntOfDay = "5002,5000|5014,1|5030,2";
constexpr int kWeakestHunter = 20; // the level from which rivals come this far
constexpr int kRivalDamage = 5;    // times the square of his level
constexpr int kListedHunters = 50;

struct Hunter {
    std::string code;
    int damage = 0;
};

// The best first. Rivals hurt him as their levels let them.
std::vector<Hunter> rankHunters(World& world, const Json::Value& best) {
    std::vector<Hunter> hunters;
    for (int index = 0; index < kRivals; ++index) {
        const Json::Value* rival = world.findPlayer(rivalCode(index));
        const int level = rival ? jsonInt(*rival, "LV") : 0;
        if (level >= kWeakestHunter) hunters.push_back({rivalCode(index), kRivalDamage * level * level});
    }
    for (const std::string& code : best.getMemberNames()) hunters.push_back({code, jsonInt(best, code.c_str())});
    std::ranges::stable_sort(hunters, std::greater(), &Hunter::damage);
    return hunters;
}

// Each player's best damage of this week, by his code.
Json::Value& bestOfWeek(World& world) { return world.shared("destinyBoss")["best"]; }

const SettlesRounds hunt("destinyBoss", kWeek, [](World& world, const Round&, long now) {
    Json::Value& best = bestOfWeek(world);
    std::vector<std::string> codes;
    for (const Hunter& hunter : rankHunters(world, best)) codes.push_back(hunter.code);
    mailRankRewards(world, codes,
                    {"天命之敌排名奖励", "主公讨伐天命之敌，名列第%d，特此犒赏。", "net_bosswar_rank", "reward"}, now);
    best = Json::objectValue;
});

void endHunt(ServerCall& call, const War& war, bool won, Json::Value& result) {
    const int damage = jsonCount(call.fields, "hurtBossHp");
    if (damage <= 0 || !holdsAll(wonThisWeek(call.player), warsOfChapter(kBossChapter))) return;
    bookWar(call, war, won, result);
    Json::Value& best = bestOfWeek(call.world);
    const std::string code = jsonText(call.player, "code");
    best[code] = std::max(jsonInt(best, code.c_str()), damage);
    if (jsonBool(call.player["today"], "huntedDestiny")) return;
    call.player["today"]["huntedDestiny"] = true;
    giveGoods(call.player, goodsOfText(kFirstHuntOfDay), result);
}

Json::Value rankRow(const Json::Value& player, int rank, int damage) {
    Json::Value row;
    row["rank"] = rank;
    row["name"] = player["nickname"];
    row["serverID"] = std::to_string(jsonInt(player, "originServerID"));
    row["lv"] = player["LV"];
    row["IDCard"] = player["IDCard"];
    row["maxBossHp"] = damage;
    return row;
}

// --- the functions --------------------------------------------------------------

const ExtendsWars kRules[] = {
    {"dic_huangtian_war", {.refusal = whyWarIsClosed, .onEnd = bookWar, .teamRefusal = admitAnyTeam}},
    {kGuardedWars, {.refusal = whyWarIsClosed, .onEnd = bookWar}},
    {kDestinyWars, {.refusal = whyWarIsClosed, .onEnd = endHunt}}};

const ServesFunction detail("getMysteryDetail", [](ServerCall& call) {
    Json::Value result;
    Json::Value& mystery = result["openPlayerMystery"];
    mystery["weekReceiveTimes"] = wonThisWeek(call.player).size();
    mystery["playerBossWar"] = isOpen(call.player, kBossChapter);
    for (const Json::Value& row : serverTable("dic_huangtian_chapter"))
        if (const int chapter = jsonInt(row, "chapter_id"); chapter != kBossChapter && isOpen(call.player, chapter))
            mystery["warProcess"].append(progressIn(call.player, chapter));
    return result;
});

const ServesFunction bossDetail("getPlayerBossWarDetail", [](ServerCall& call) {
    const Json::Value& guards = serverTable("dic_yellowsky_preBoss");
    Json::Value result;
    Json::Value& passed = result["destinyPassWar"] = Json::objectValue;
    auto turn = static_cast<Json::ArrayIndex>(weekOf(call.now));
    for (const int warId : warsOfChapter(kBossChapter)) {
        result["destinyBossWar"][std::to_string(warId)] = guards[turn++ % std::max(guards.size(), 1u)]["No"];
        if (isWonThisWeek(call.player, warId)) passed[std::to_string(warId)] = 1;
    }
    const std::string destiny = std::to_string(destinyWarId());
    result["destinyBossID"][destiny] = std::atoi(jsonText(serverTable(kDestinyWars)[0], "bossid").c_str());
    if (isWonThisWeek(call.player, destinyWarId())) passed[destiny] = 1;
    return result;
});

const ServesFunction ranking("getPlayerGuardBossRank", [](ServerCall& call) {
    if (jsonInt(call.fields, "warID", destinyWarId()) != destinyWarId()) return call.refuse("此战没有排行。");
    Json::Value result;
    result["warID"] = destinyWarId();
    result["myRank"] = result["myMaxBossHp"] = 0;
    result["rank"] = Json::arrayValue;
    int rank = 0;
    for (const Hunter& hunter : rankHunters(call.world, bestOfWeek(call.world))) {
        ++rank;
        const Json::Value* player = call.world.findPlayer(hunter.code);
        if (player && rank <= kListedHunters) result["rank"].append(rankRow(*player, rank, hunter.damage));
        if (hunter.code != jsonText(call.player, "code")) continue;
        result["myRank"] = rank;
        result["myMaxBossHp"] = hunter.damage;
    }
    return result;
});

} // namespace
