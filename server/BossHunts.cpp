#include "server/BossHunts.h"

#include "model/JsonFields.h"
#include "server/RankRewards.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kDestinyWars = "dic_yellowsky_bossWar";
constexpr const char* kRecord = "bossHunts";
constexpr int kWeakestHunter = 20; // the level from which rivals come this far
constexpr int kListedHunters = 50;

struct Hunter {
    std::string code;
    int damage = 0;
};

// Each player's best damage, by his code.
Json::Value& bestOf(World& world, int bossWarId) { return world.shared(kRecord)[std::to_string(bossWarId)]; }

// About what a usual team of his level does on auto. The destiny boss alone doesn't grow with his hunters.
int rivalDamage(int bossWarId, int level) {
    constexpr int kToGrowing = 80, kToDestinyBoss = 5;
    const bool grows = serverRow(kDestinyWars, "warid", bossWarId).isNull();
    return grows ? kToGrowing * level : kToDestinyBoss * level * level;
}

// The best first. Whoever has deleted his account leaves his place to the next.
std::vector<Hunter> rankHunters(World& world, int bossWarId) {
    std::vector<Hunter> hunters;
    for (int index = 0; index < kRivals; ++index) {
        const Json::Value* rival = world.findPlayer(rivalCode(index));
        const int level = rival ? jsonInt(*rival, "LV") : 0;
        if (level >= kWeakestHunter) hunters.push_back({rivalCode(index), rivalDamage(bossWarId, level)});
    }
    const Json::Value& best = jsonMember(world.readShared(kRecord), std::to_string(bossWarId).c_str());
    for (const std::string& code : best.getMemberNames())
        if (world.findPlayer(code)) hunters.push_back({code, jsonInt(best, code.c_str())});
    std::ranges::stable_sort(hunters, std::greater(), &Hunter::damage);
    return hunters;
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

// Without a war it asks for the destiny boss.
const ServesFunction ranking("getPlayerGuardBossRank", [](ServerCall& call) {
    const int destinyWarId = jsonInt(serverTable(kDestinyWars)[0], "warid");
    const int warId = jsonInt(call.fields, "warID", destinyWarId);
    if (warId != destinyWarId && serverRow("net_bosswar", "warid", warId).isNull())
        return call.refuse("此战没有排行。");
    Json::Value result;
    result["warID"] = warId;
    result["myRank"] = result["myMaxBossHp"] = 0;
    result["rank"] = Json::arrayValue;
    int rank = 0;
    for (const Hunter& hunter : rankHunters(call.world, warId)) {
        ++rank;
        if (rank <= kListedHunters)
            result["rank"].append(rankRow(*call.world.findPlayer(hunter.code), rank, hunter.damage));
        if (hunter.code != jsonText(call.player, "code")) continue;
        result["myRank"] = rank;
        result["myMaxBossHp"] = hunter.damage;
    }
    return result;
});

} // namespace

void noteHunt(ServerCall& call, int bossWarId, int damage) {
    if (damage <= 0) return;
    Json::Value& best = bestOf(call.world, bossWarId);
    const std::string code = jsonText(call.player, "code");
    best[code] = std::max(jsonInt(best, code.c_str()), damage);
}

void payHunters(World& world, int bossWarId, const char* title, const char* text, long now) {
    std::vector<std::string> codes;
    for (const Hunter& hunter : rankHunters(world, bossWarId)) codes.push_back(hunter.code);
    mailRankRewards(world, codes, {title, text, "net_bosswar_rank", "reward"}, now);
}

void forgetHunt(World& world, int bossWarId) { bestOf(world, bossWarId) = Json::objectValue; }
