// The chapter challenge. Each war is won once a week, those of a module in order; a chapter
// opens for good when all wars of the one before it have been won. The boss chapter's four
// guards change with the week, and behind them waits the destiny boss, who ranks the
// week's best battles against him.
#include "data/CellText.h"
#include "model/JsonFields.h"
#include "model/YellowSkyDataModel.h"
#include "server/Belongings.h"
#include "server/BossHunts.h"
#include "server/Clock.h"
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
const SettlesRounds hunt("destinyBoss", kWeek, [](World& world, const Round&, long now) {
    payHunters(world, destinyWarId(), "天命之敌排名奖励", "主公讨伐天命之敌，名列第%d，特此犒赏。", now);
    forgetHunt(world, destinyWarId());
});

void endHunt(ServerCall& call, const War& war, bool won, Json::Value& result) {
    const int damage = jsonCount(call.fields, "hurtBossHp");
    if (damage <= 0 || !holdsAll(wonThisWeek(call.player), warsOfChapter(kBossChapter))) return;
    bookWar(call, war, won, result);
    noteHunt(call, war.id, damage);
    if (jsonBool(call.player["today"], "huntedDestiny")) return;
    call.player["today"]["huntedDestiny"] = true;
    giveGoods(call.player, goodsOfText(kFirstHuntOfDay), result);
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

} // namespace
