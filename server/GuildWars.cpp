// The guild's boss war. A war is opened with the guild's vitality and lasts until Monday. Its bosses
// keep their wounds; when one falls, and at the end of the week, everybody who has struck him is paid
// for his place.
#include "server/GuildWars.h"

#include "data/Bounds.h"
#include "data/CellText.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/AccountFunctions.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/Guilds.h"
#include "server/Mail.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "server/Wars.h"

namespace {

constexpr const char* kWarTable = "net_war_jtfb";
constexpr long kLongestFight = 900; // seconds
constexpr int kStandsNoMore = -1;

// --- the design ---------------------------------------------------------------

std::vector<int> fullHp(int warId) {
    std::vector<int> hp;
    for (const auto& [_, boss] : CellText::getMapJsonData(jsonText(serverRow(kWarTable, "warid", warId), "bossid")))
        hp.push_back(boss[1]);
    return hp;
}

std::map<int, int> rewardOfPlace(int warId, int rank) {
    std::string usual;
    for (const Json::Value& row : serverTable("net_jtfb_reward")) {
        if (jsonInt(row, "warid") != warId) continue;
        if (jsonInt(row, "rank") == rank) return goodsOfText(jsonText(row, "reward"));
        if (jsonInt(row, "rank") == 0) usual = jsonText(row, "reward");
    }
    return goodsOfText(usual);
}

// --- a guild's wars -------------------------------------------------------------

// Null while it is closed.
const Json::Value& warOf(const Json::Value& guild, int warId) {
    return jsonMember(jsonMember(guild, "wars"), std::to_string(warId).c_str());
}

int firstStanding(const Json::Value& war) {
    const Json::Value& hp = jsonMember(war, "hp");
    for (Json::ArrayIndex place = 0; place < hp.size(); ++place)
        if (hp[place].asInt() > 0) return static_cast<int>(place);
    return kStandsNoMore;
}

// A boss has another name each week.
std::string bossName(int warId, const Json::Value& war, int place) {
    return Fmt("%d_%d_%d", warId, jsonInt(war, "week"), place + 1);
}

// Who is to be asked for when all have fallen is the last.
std::string presentBoss(int warId, const Json::Value& war) {
    const int standing = firstStanding(war);
    return bossName(warId, war, standing == kStandsNoMore ? static_cast<int>(war["hp"].size()) - 1 : standing);
}

struct Striker {
    std::string code;
    int damage = 0;
};

// The best first. Whoever has deleted his account leaves his place to the next.
std::vector<Striker> rankStrikers(World& world, const Json::Value& hurt) {
    std::vector<Striker> strikers;
    if (hurt.isObject())
        for (const std::string& code : hurt.getMemberNames())
            if (world.findPlayer(code)) strikers.push_back({code, hurt[code].asInt()});
    std::ranges::stable_sort(strikers, std::greater(), &Striker::damage);
    return strikers;
}

// --- rewards --------------------------------------------------------------------

constexpr const char* kMailTitle = "军团讨伐奖励";
constexpr const char* kMailText = "主公离团之前参与讨伐的奖励，特此补发。";

void payStriker(World& world, Json::Value& guild, int warId, const std::string& code, int rank, long now) {
    std::map<int, int> goods = rewardOfPlace(warId, rank);
    const bool isMember = positionIn(guild, code) > 0;
    if (const auto experience = goods.extract(kGuildExperience); isMember && !experience.empty())
        addGuildExperience(guild, experience.mapped());
    if (isRival(code)) return;
    Json::Value* player = world.changePlayer(code);
    if (!player) return;
    if (!isMember) {
        sendMail(*player, {kMailTitle, kMailText, goods}, now);
        return;
    }
    Json::Value& owed = (*player)["bossGoods"][std::to_string(warId)];
    for (const auto& [goodsId, count] : goods) {
        Json::Value& sum = owed[std::to_string(goodsId)];
        sum = boundedCount(sum.asInt() + count);
    }
}

// Once for each boss. The list of who has hurt him stays, to be looked at.
void payStrikers(World& world, Json::Value& guild, int warId, int place, long now) {
    Json::Value& war = guild["wars"][std::to_string(warId)];
    if (std::exchange(war["paid"][place], true).asBool()) return;
    int rank = 0;
    for (const Striker& striker : rankStrikers(world, war["hurt"][place]))
        payStriker(world, guild, warId, striker.code, ++rank, now);
}

void closeWarOf(World& world, Json::Value& guild, const std::string& warId, long now) {
    const int bosses = static_cast<int>(guild["wars"][warId]["hp"].size());
    for (int place = 0; place < bosses; ++place) payStrikers(world, guild, std::atoi(warId.c_str()), place, now);
    guild["wars"].removeMember(warId);
}

// Answers what he had left to lose of that.
int strike(World& world, Json::Value& guild, int warId, int place, const std::string& player, int damage, long now) {
    Json::Value& war = guild["wars"][std::to_string(warId)];
    Json::Value& hp = war["hp"][place];
    const int counted = std::clamp(damage, 0, hp.asInt());
    if (counted == 0) return 0;
    Json::Value& hurt = war["hurt"][place];
    hurt[player] = hurt[player].asInt() + counted;
    hp = hp.asInt() - counted;
    if (hp.asInt() > 0) return counted;
    war["fellAt"][place] = Json::Int64(now);
    payStrikers(world, guild, warId, place, now);
    return counted;
}

// Whoever was still fighting when the boss fell stands behind all others, and is paid like that.
int strikeLate(World& world, Json::Value& guild, int warId, int place, const std::string& player, int damage,
               long now) {
    Json::Value& hurt = guild["wars"][std::to_string(warId)]["hurt"][place];
    if (damage <= 0 || hurt.isMember(player)) return std::max(damage, 0); // he was paid with the others
    const std::vector<Striker> others = rankStrikers(world, hurt);
    const int counted = others.empty() ? damage : std::min(damage, others.back().damage);
    hurt[player] = counted;
    payStriker(world, guild, warId, player, static_cast<int>(others.size()) + 1, now);
    return counted;
}

// --- fights ---------------------------------------------------------------------

std::string whyWarIsClosed(ServerCall& call, const War& war) {
    const Json::Value& guild = guildOf(call.world, call.player);
    if (guild.empty()) return "您尚未加入军团。";
    const Json::Value& open = warOf(guild, war.id);
    if (open.isNull()) return "此战尚未开启。";
    if (firstStanding(open) == kStandsNoMore) return "首领均已阵亡，下周再战。";
    const std::string id = std::to_string(war.id);
    const int fought = jsonInt(jsonMember(jsonMember(call.player, "today"), "guildWars"), id.c_str());
    return fought < jsonInt(*war.row, "number_battle") ? "" : "今日的挑战次数已用完。";
}

std::string whyTeamIsTooWeak(const Json::Value& player, const War& war, const std::vector<int>& team) {
    const int needed = jsonInt(*war.row, "allow_lv");
    const bool isFit = std::ranges::all_of(team, [&](int heroId) {
        const Json::Value* general = findGeneral(player, heroId);
        return general && jsonInt(*general, "lv") >= needed;
    });
    return isFit ? "" : Fmt("出战武将须达到%d级。", needed);
}

// A try is spent with the start, or the worse fights would never be reported.
void beginFight(ServerCall& call, const War& war, Json::Value&) {
    // The roster asks once more for the bosses then, and takes only them.
    call.player["openWar"]["asksForBosses"] = true;
    const Json::Value& guild = guildOf(call.world, call.player);
    if (warOf(guild, war.id).isNull()) return; // only tried out
    const std::string id = std::to_string(war.id);
    Json::Value& fought = call.player["today"]["guildWars"][id];
    fought = fought.asInt() + 1;
    changeGuild(call.world, guild)["wars"][id]["fights"][jsonText(call.player, "code")] = Json::Int64(call.now);
}

// Nothing counts for who was expelled meanwhile, nor when the week has ended: the fight is not noted there.
void endFight(ServerCall& call, const War& war, bool, Json::Value&) {
    const std::string player = jsonText(call.player, "code");
    const Json::Value& own = guildOf(call.world, call.player);
    if (jsonMember(jsonMember(warOf(own, war.id), "fights"), player.c_str()).isNull()) return;
    Json::Value& guild = changeGuild(call.world, own);
    Json::Value& open = guild["wars"][std::to_string(war.id)];
    Json::Value began;
    open["fights"].removeMember(player, &began);
    int dealt = 0;
    const int bosses = static_cast<int>(fullHp(war.id).size());
    for (const auto& [place, damage] : jsonIds(jsonMember(call.fields, "hurtHP"))) {
        if (place < 0 || place >= bosses) continue;
        const Json::Value& fellAt = open["fellAt"][place];
        const bool isLate = !fellAt.isNull() && fellAt.asInt64() >= began.asInt64();
        dealt += (isLate ? strikeLate : strike)(call.world, guild, war.id, place, player, damage, call.now);
    }
    if (dealt == 0) return;
    countDeed(call.player, "strikeGuildBoss");
    countGuildDeed(guild, call.player, kBossDeed);
}

const ExtendsWars
    kRules(kWarTable,
           {.refusal = whyWarIsClosed, .onStart = beginFight, .onEnd = endFight, .teamRefusal = whyTeamIsTooWeak});

// --- what the seeded players do ---------------------------------------------------

// In thousandths of the boss's full HP: they wound him, and need people to bring him down in a week.
int rivalDamage(int fullHp, int level) {
    constexpr int kLeast = 30, kSpread = 40;
    return static_cast<int>(int64_t{fullHp} * (kLeast + level % kSpread) / 1000);
}

// Each goes for the hardest war that is open to him.
void strikeAsRival(World& world, Json::Value& guild, const std::string& rival, long now) {
    const Json::Value* player = world.findPlayer(rival);
    const int level = player ? jsonInt(*player, "LV") : 0;
    int chosen = 0;
    for (const Json::Value& row : serverTable(kWarTable)) {
        const int warId = jsonInt(row, "warid");
        const Json::Value& war = warOf(guild, warId);
        if (level >= jsonInt(row, "allow_lv") && !war.isNull() && firstStanding(war) != kStandsNoMore) chosen = warId;
    }
    if (!chosen) return;
    const int place = firstStanding(warOf(guild, chosen));
    strike(world, guild, chosen, place, rival, rivalDamage(fullHp(chosen)[place], level), now);
}

// Where one of them leads, he opens what he can fight himself.
void openAsRival(World& world, Json::Value& guild, long now) {
    const std::string code = leaderOf(guild);
    const Json::Value* leader = isRival(code) ? world.findPlayer(code) : nullptr;
    for (const Json::Value& row : serverTable(kWarTable)) {
        const int warId = jsonInt(row, "warid");
        const bool wants = leader && jsonInt(*leader, "LV") >= jsonInt(row, "allow_lv") && warOf(guild, warId).isNull();
        if (wants && takeGuildVitality(guild, jsonInt(row, "active"))) openGuildWar(guild, warId, now);
    }
}

const LivesInGuilds wars([](World& world, Json::Value& guild, const Round& part) {
    const Json::Value open = jsonMember(guild, "wars");
    if (open.isObject())
        for (const std::string& warId : open.getMemberNames()) {
            // Also a later one, where the clock was ahead; but not by some hours at the end of the week.
            const long week = jsonLong(open[warId], "week");
            if (week < weekOf(part.start) || week > weekOf(world.getNow() + kDay))
                closeWarOf(world, guild, warId, part.start);
        }
    openAsRival(world, guild, part.start);
    for (const std::string& member : guild["members"].getMemberNames())
        if (isRival(member) && doesGuildDeed(member, kBossDeed, part)) strikeAsRival(world, guild, member, part.end);
});

// So that the end of the week pays everybody, also where nobody looks at the guild.
const SettlesRounds weeks("guildWars", kWeek, [](World& world, const Round&, long) { allGuilds(world); });

// --- the functions ----------------------------------------------------------------

Json::Value fightsOf(World& world, const Json::Value& guild, long now) {
    Json::Value list(Json::arrayValue);
    const Json::Value& wars = jsonMember(guild, "wars");
    for (const std::string& warId : wars.isObject() ? wars.getMemberNames() : std::vector<std::string>()) {
        const Json::Value& fights = jsonMember(wars[warId], "fights");
        for (const std::string& code : fights.isObject() ? fights.getMemberNames() : std::vector<std::string>()) {
            const Json::Value* player = world.findPlayer(code);
            if (!player || fights[code].asInt64() + kLongestFight <= now) continue;
            Json::Value& fight = list.append(Json::objectValue);
            fight["warID"] = std::atoi(warId.c_str());
            fight["challangeName"] = (*player)["nickname"];
            fight["fightTime"] = fights[code];
        }
    }
    return list;
}

// A record for each goods of each war; null when nothing waits for him.
Json::Value handOutBossGoods(Json::Value& player) {
    Json::Value owed, told;
    player.removeMember("bossGoods", &owed);
    if (!owed.isObject()) return told;
    for (const std::string& warId : owed.getMemberNames()) {
        Json::Value unused;
        giveGoods(player, jsonIds(owed[warId]), unused);
        told[warId] = goodsRecords(jsonIds(owed[warId]));
    }
    return told;
}

const ServesFunction info("getGuildBossInfo", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    Json::Value result;
    result["bosses"] = Json::arrayValue;
    for (const Json::Value& row : serverTable(kWarTable)) {
        const int warId = jsonInt(row, "warid");
        const Json::Value& war = warOf(*guild, warId);
        if (war.isNull()) continue;
        Json::Value& told = result["bosses"].append(Json::objectValue);
        told["warID"] = warId;
        told["bossID"] = presentBoss(warId, war);
        told["cur_boss_hp"] = war["hp"];
    }
    result["fightInfo"] = fightsOf(call.world, *guild, call.now);
    if (jsonMember(jsonMember(call.player, "openWar"), "asksForBosses").isNull()) {
        if (const Json::Value goods = handOutBossGoods(call.player); !goods.isNull()) result["bossGoods"] = goods;
    } else {
        call.player["openWar"].removeMember("asksForBosses");
    }
    return result;
});

const ServesFunction openWar("openGuildBoss", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call, kGuildDeputy);
    if (!guild) return Json::Value();
    const int warId = jsonInt(call.fields, "warID");
    const Json::Value& row = serverRow(kWarTable, "warid", warId);
    if (row.isNull()) return call.refuse("没有此关卡。");
    if (!warOf(*guild, warId).isNull()) return call.refuse("此战已经开启。");
    if (!takeGuildVitality(*guild, jsonInt(row, "active"))) return call.refuse("军团活跃度不足。");
    openGuildWar(*guild, warId, call.now);
    Json::Value result;
    for (const std::string& open : (*guild)["wars"].getMemberNames())
        result["bosses"][open] = presentBoss(std::atoi(open.c_str()), (*guild)["wars"][open]);
    result["guildVit"] = (*guild)["guildVit"];
    return result;
});

const ServesFunction ranking("getGuildBossAtkRank", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    const std::string wanted = jsonText(call.fields, "bossID");
    for (const Json::Value& row : serverTable(kWarTable)) {
        const int warId = jsonInt(row, "warid");
        const Json::Value& war = warOf(*guild, warId);
        for (int place = 0; place < static_cast<int>(jsonMember(war, "hp").size()); ++place) {
            if (bossName(warId, war, place) != wanted) continue;
            Json::Value result;
            result["ranks"] = Json::arrayValue;
            for (const Striker& striker : rankStrikers(call.world, war["hurt"][place])) {
                Json::Value& rank = result["ranks"].append(Json::objectValue);
                rank["rank"] = result["ranks"].size();
                rank["hurtHP"] = striker.damage;
                rank["nickname"] = (*call.world.findPlayer(striker.code))["nickname"];
            }
            return result;
        }
    }
    return call.refuse("首领已经更替。");
});

// The call names no server, and the seeded guilds stand on each: of these it is the one with a fight.
const ServesAccountFunction status("getGuildBossFightStatus", [](AccountCall& call) {
    Json::Value result;
    for (const Json::Value& server : serverTable("server_area")) {
        World world = call.worldOf(std::to_string(jsonInt(server, "id")));
        const Json::Value* guild = findGuild(world, jsonText(call.fields, "code"));
        if (guild && result["fightInfo"].empty()) result["fightInfo"] = fightsOf(world, *guild, call.now);
    }
    return result.isNull() ? call.refuse("没有此军团。") : result;
});

} // namespace

void openGuildWar(Json::Value& guild, int warId, long now) {
    Json::Value& war = guild["wars"][std::to_string(warId)] = Json::objectValue;
    war["week"] = Json::Int64(weekOf(now));
    war["fights"] = Json::objectValue;
    for (const int hp : fullHp(warId)) {
        war["hp"].append(hp);
        war["hurt"].append(Json::objectValue);
        war["paid"].append(false);
    }
}

void closeGuildWars(World& world, Json::Value& guild, long now) {
    const Json::Value open = jsonMember(guild, "wars");
    if (!open.isObject()) return;
    for (const std::string& warId : open.getMemberNames()) closeWarOf(world, guild, warId, now);
}

void mailBossGoods(Json::Value& player, long now) {
    Json::Value owed;
    player.removeMember("bossGoods", &owed);
    std::map<int, int> goods;
    for (const Json::Value& ofWar : owed)
        for (const auto& [goodsId, count] : jsonIds(ofWar)) goods[goodsId] += count;
    if (!goods.empty()) sendMail(player, {kMailTitle, kMailText, goods}, now);
}
