#include "server/Guilds.h"

#include "core/Calendar.h"
#include "data/Bounds.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/GuildWars.h"
#include "server/SampleGuilds.h"
#include "server/SamplePlayers.h"
#include "server/Secrets.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kList = "guilds";
constexpr const char* kVeteranCode = "veteran";
constexpr const char* kNoGuild = "您尚未加入军团。";
constexpr const char* kNotReadable = "军团存档暂时无法读取，请稍后再试。";
constexpr size_t kCodeBytes = 3; // two digits each
constexpr long kStep = 60;       // at least so much time passes in a guild at once
constexpr int kMostDays = 30;
constexpr Json::ArrayIndex kMostRecords = 100;

std::string recordName(const std::string& code) { return "guild_" + code; }

// --- the list -------------------------------------------------------------------

// As the players' own records tell it, some have left since, and others have come.
void foundSampleGuild(World& world, const Json::Value& row) {
    const std::string code = jsonText(row, "code");
    const bool hasVeteran = world.findPlayer(kVeteranCode) != nullptr;
    Json::Value& guild = world.shared(recordName(code)) = sampleGuild(row, hasVeteran, world.getNow());
    Json::Value& members = guild["members"];
    for (const Json::Value* player : world.players()) {
        const std::string member = jsonText(*player, "code");
        if (jsonText(*player, "guild") != code)
            members.removeMember(member);
        else if (!members.isMember(member))
            members[member]["position"] = static_cast<int>(kGuildMember);
    }
}

// Where the list was lost, the guilds are still there.
Json::Value listGuilds(World& world) {
    std::set<std::string> present;
    for (const std::string& name : world.sharedNames(recordName("")))
        if (const Json::Value* guild = world.findShared(name); !guild || !guild->empty())
            present.insert(name.substr(recordName("").size()));
    Json::Value codes(Json::arrayValue);
    for (const std::string& code : present) codes.append(code);
    if (!world.findPlayer(rivalCode(0))) return codes; // nobody is seeded there
    for (const Json::Value& row : serverTable("server_guilds")) {
        if (present.contains(jsonText(row, "code"))) continue;
        foundSampleGuild(world, row);
        codes.append(row["code"]);
    }
    return codes;
}

const Json::Value& guildCodes(World& world) {
    const Json::Value* list = world.findShared(kList);
    if (!list) return Json::Value::nullSingleton();
    if (!list->isMember("codes")) world.shared(kList)["codes"] = listGuilds(world);
    return (*list)["codes"];
}

bool isListed(World& world, const std::string& code) {
    return std::ranges::any_of(guildCodes(world), [&](const Json::Value& known) { return known == code; });
}

// --- time -----------------------------------------------------------------------

std::vector<void (*)(World&, Json::Value&, const Round&)>& lives() {
    static std::vector<void (*)(World&, Json::Value&, const Round&)> all;
    return all;
}

// Whoever has deleted his account is no member any more, and the next in rank takes the lead.
void forgetLostMembers(World& world, Json::Value& members) {
    Json::Value* next = nullptr;
    for (const std::string& code : members.getMemberNames()) {
        if (!isRival(code) && world.hasDeletedAccount(code))
            members.removeMember(code);
        else if (!next || jsonInt(members[code], "position") < jsonInt(*next, "position"))
            next = &members[code];
    }
    if (next) (*next)["position"] = kGuildLeader;
}

// The mark is set first: what happens there may ask for the guild.
void bringUpToDate(World& world, Json::Value& guild) {
    const long now = world.getNow();
    long from = std::max(takeUp(guild, "livedTo", now), startOfDay(now) - kMostDays * kDay);
    forgetLostMembers(world, guild["members"]);
    if (guild["members"].empty()) return dissolveGuild(world, guild);
    while (from < now) {
        const Round day = roundOf(kDay, from);
        const Round part{day.number, from, std::min(day.end, now)};
        if (from == day.start) guild["dayLv"] = guild["lv"];
        for (const auto live : lives()) live(world, guild, part);
        from = part.end;
    }
}

const LivesInGuilds rivalsDeeds([](World&, Json::Value& guild, const Round& part) {
    for (const std::string& member : guild["members"].getMemberNames())
        for (int deed = 0; deed < kGuildDeeds && isRival(member); ++deed)
            if (doesGuildDeed(member, static_cast<GuildDeed>(deed), part)) addGuildVitality(guild, kVitalityOfADeed);
});

// Before now.
long lastDeed(const std::string& rival, long now) {
    long last = startOfDay(now) - kDay;
    for (long day = dayOf(now) - 1; day <= dayOf(now); ++day)
        for (int deed = 0; deed < kGuildDeeds; ++deed)
            if (const auto time = timeOfGuildDeed(rival, static_cast<GuildDeed>(deed), day); time && *time <= now)
                last = std::max(last, *time);
    return last;
}

// --- stock ----------------------------------------------------------------------

void noteGoods(Json::Value& guild, GuildStoreRecord type, int goodsId, int count, const std::string& nickname,
               long now) {
    Json::Value entry;
    entry["date"] = guildRecordTime(now);
    entry["type"] = type;
    entry["goodID"] = goodsId;
    entry["count"] = count;
    entry["nickname"] = nickname;
    guild["record"].insert(0, entry);
    if (guild["record"].size() > kMostRecords) guild["record"].resize(kMostRecords);
}

constexpr long kSeenEvery = 300; // no write for each call

// What costs nothing counts as soon as it is done, whatever call did it.
const FollowsDeeds freeDeeds([](ServerCall& call) {
    // Also before he has a guild: the one that takes him in later shows it.
    if (std::abs(call.now - jsonLong(call.player, "seenAt")) >= kSeenEvery)
        call.player["seenAt"] = Json::Int64(call.now);
    if (jsonText(call.player, "guild").empty()) return;
    static const std::pair<GuildDeed, Json::Value> kFree[] = {{kVictoryDeed, parseJson(R"({"deed": "victories"})")},
                                                              {kDuelDeed, parseJson(R"({"deed": "duel"})")}};
    for (const auto& [deed, row] : kFree) {
        if (jsonMember(call.player["today"], "guildDeeds").isMember(std::to_string(deed))) continue;
        if (deedsDone(call.player, row, roundOf(kDay, call.now)) == 0) continue;
        if (guildOf(call.world, call.player).empty()) return;
        countGuildDeed(changeGuild(call.world, guildOf(call.world, call.player)), call.player, deed);
    }
});

// While nobody has looked at the guilds there are none yet, and none is founded for that.
std::vector<std::string> guildsAppliedFor(World& world, const std::string& playerCode) {
    std::vector<std::string> codes;
    const Json::Value* list = world.findShared(kList);
    for (const Json::Value& code : list ? jsonMember(*list, "codes") : Json::Value::nullSingleton())
        if (const Json::Value* guild = world.findShared(recordName(code.asString())))
            for (const Json::Value& apply : jsonMember(*guild, "applies"))
                if (jsonText(apply, "playerID") == playerCode) codes.push_back(code.asString());
    return codes;
}

// A sample guild is founded again; what a player has founded is lost, and its members are free.
void replaceLostGuild(World& world, const std::string& code) {
    if (const Json::Value& row = serverRowNamed("server_guilds", "code", code); !row.isNull())
        return foundSampleGuild(world, row);
    Json::Value& guild = world.shared(recordName(code));
    guild["code"] = code;
    dissolveGuild(world, guild);
}

} // namespace

// --- reading --------------------------------------------------------------------

const Json::Value* findGuild(World& world, const std::string& code) {
    const std::string name = recordName(code);
    const Json::Value* guild = isListed(world, code) ? world.findShared(name) : nullptr;
    if (!guild) return nullptr;
    if (guild->empty()) replaceLostGuild(world, code); // a dissolved one isn't listed
    if (!guild->empty() && jsonLong(*guild, "livedTo") / kStep != world.getNow() / kStep)
        bringUpToDate(world, world.shared(name));
    return guild->empty() ? nullptr : guild;
}

std::vector<const Json::Value*> allGuilds(World& world) {
    std::vector<std::string> codes;
    for (const Json::Value& code : guildCodes(world)) codes.push_back(code.asString());
    std::vector<const Json::Value*> guilds;
    for (const std::string& code : codes)
        if (const Json::Value* guild = findGuild(world, code)) guilds.push_back(guild);
    return guilds;
}

const Json::Value& guildOf(World& world, const Json::Value& player) {
    static const Json::Value none(Json::objectValue);
    const std::string code = jsonText(player, "guild");
    const Json::Value* guild = code.empty() ? nullptr : findGuild(world, code);
    return guild && positionIn(*guild, jsonText(player, "code")) > 0 ? *guild : none;
}

bool hasGuild(World& world, const Json::Value& player) {
    const std::string code = jsonText(player, "guild");
    if (code.empty()) return false;
    const bool isReadable = world.findShared(kList) && (!isListed(world, code) || world.findShared(recordName(code)));
    return !isReadable || !guildOf(world, player).empty();
}

int positionIn(const Json::Value& guild, const std::string& playerCode) {
    return jsonInt(jsonMember(jsonMember(guild, "members"), playerCode.c_str()), "position");
}

std::string leaderOf(const Json::Value& guild) {
    for (const std::string& code : jsonMember(guild, "members").getMemberNames())
        if (positionIn(guild, code) == kGuildLeader) return code;
    return "";
}

Json::Value& changeGuild(World& world, const Json::Value& guild) {
    return world.shared(recordName(jsonText(guild, "code")));
}

int memberCap(const Json::Value& guild) { return memberCap(jsonInt(guild, "lv")); }

int memberCap(int level) {
    const Json::Value* highest = &Json::Value::nullSingleton();
    for (const Json::Value& row : serverTable("net_guild_exp")) {
        if (jsonInt(row, "lv") == level) return jsonInt(row, "member_qty");
        if (jsonInt(row, "lv") > jsonInt(*highest, "lv")) highest = &row;
    }
    return jsonInt(*highest, "member_qty");
}

int levelOfDay(const Json::Value& guild) { return jsonInt(guild, "dayLv", jsonInt(guild, "lv")); }

Json::Value listMembers(World& world, const Json::Value& guild) {
    Json::Value members(Json::arrayValue);
    for (const std::string& code : jsonMember(guild, "members").getMemberNames()) {
        const Json::Value* player = world.findPlayer(code);
        if (!player) continue;
        Json::Value& member = members.append(Json::objectValue);
        member["playerID"] = member["playerCode"] = code;
        member["nickname"] = (*player)["nickname"];
        member["lv"] = jsonInt(*player, "LV");
        member["vip"] = vipLevel(*player);
        member["position"] = positionIn(guild, code);
        member["updatedAt"] = Json::Int64(isRival(code) ? lastDeed(code, world.getNow()) : jsonLong(*player, "seenAt"));
    }
    return members;
}

// --- the caller's own guild -------------------------------------------------------

const Json::Value* readOwnGuild(ServerCall& call) {
    const Json::Value& guild = guildOf(call.world, call.player);
    if (!guild.empty()) return &guild;
    call.refuse(hasGuild(call.world, call.player) ? kNotReadable : kNoGuild);
    return nullptr;
}

Json::Value* ownGuild(ServerCall& call, int lowest) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return nullptr;
    if (positionIn(*guild, jsonText(call.player, "code")) <= lowest) return &changeGuild(call.world, *guild);
    call.refuse(lowest == kGuildLeader ? "只有团长才能这样做。" : "只有团长和副团长才能这样做。");
    return nullptr;
}

// --- the stock --------------------------------------------------------------------

void addGuildVitality(Json::Value& guild, int amount) {
    guild["guildVit"] = std::clamp(jsonInt(guild, "guildVit") + amount, 0, kMostGuildVitality);
}

bool takeGuildVitality(Json::Value& guild, int amount) {
    if (amount < 0 || jsonInt(guild, "guildVit") < amount) return false;
    guild["guildVit"] = jsonInt(guild, "guildVit") - amount;
    return true;
}

void addGuildExperience(Json::Value& guild, int amount) {
    const int experience = boundedCount(jsonInt(guild, "exp") + std::max(amount, 0));
    guild["exp"] = experience;
    for (const Json::Value& row : serverTable("net_guild_exp"))
        if (jsonInt(row, "exp") <= experience && jsonInt(row, "lv") > jsonInt(guild, "lv")) guild["lv"] = row["lv"];
}

void giveToGuild(Json::Value& guild, const std::map<int, int>& goods, const std::string& from, long now) {
    for (const auto& [goodsId, count] : goods) {
        if (count <= 0) continue;
        if (goodsId == kGuildExperience) {
            addGuildExperience(guild, count);
            continue;
        }
        Json::Value& stock = guild["storehouse"][std::to_string(goodsId)];
        stock = boundedCount(stock.asInt() + count);
        noteGoods(guild, kStoreGained, goodsId, count, from, now);
    }
}

bool takeFromStorehouse(Json::Value& guild, int goodsId, int count, const std::string& to, long now) {
    const std::string id = std::to_string(goodsId);
    const int stock = jsonInt(jsonMember(guild, "storehouse"), id.c_str());
    if (count <= 0 || count > stock) return false;
    if (count == stock)
        guild["storehouse"].removeMember(id);
    else
        guild["storehouse"][id] = stock - count;
    noteGoods(guild, kStoreHandedOut, goodsId, count, to, now);
    return true;
}

std::string guildRecordTime(long time) { return dateText(inChina(time), "%m-%d %H:%M", false); }

// --- the members' deeds -------------------------------------------------------------

void countGuildDeed(Json::Value& guild, Json::Value& player, GuildDeed deed) {
    Json::Value& done = player["today"]["guildDeeds"][std::to_string(deed)];
    if (!done.isNull()) return;
    done = 1;
    addGuildVitality(guild, kVitalityOfADeed);
}

int guildDeedsOf(const Json::Value& player, long now) {
    const std::string code = jsonText(player, "code");
    if (!isRival(code)) return static_cast<int>(jsonMember(jsonMember(player, "today"), "guildDeeds").size());
    int deeds = 0;
    for (int deed = 0; deed < kGuildDeeds; ++deed)
        deeds += doesGuildDeed(code, static_cast<GuildDeed>(deed), {dayOf(now), startOfDay(now), now});
    return deeds;
}

// --- time ---------------------------------------------------------------------------

LivesInGuilds::LivesInGuilds(void (*live)(World&, Json::Value&, const Round&)) { lives().push_back(live); }

std::optional<long> timeOfGuildDeed(const std::string& rival, GuildDeed deed, long day) {
    constexpr long kRises = 7 * kHour, kMinutesAwake = 13 * 60, kLeavesOut = 4, kSpread = 263, kStride = 37;
    const long index = std::atoi(rival.substr(rival.size() - 2).c_str());
    if ((index + day + deed) % kLeavesOut == 0) return std::nullopt;
    const long minute = (index * kSpread + day * kStride + deed * kMinutesAwake / kGuildDeeds) % kMinutesAwake;
    return kFirstMonday + day * kDay + kRises + minute * 60;
}

bool doesGuildDeed(const std::string& rival, GuildDeed deed, const Round& part) {
    const std::optional<long> time = timeOfGuildDeed(rival, deed, part.number);
    return time && *time >= part.start && *time < part.end;
}

// --- founding, joining, leaving -------------------------------------------------------

Json::Value& foundGuild(World& world, Json::Value& leader, const std::string& name, int badge) {
    std::string code = randomHex(kCodeBytes);
    while (isListed(world, code)) code = randomHex(kCodeBytes);
    world.shared(kList)["codes"].append(code);
    Json::Value& guild = world.shared(recordName(code));
    guild = parseJson(R"({"lv": 1, "dayLv": 1, "exp": 0, "notice": "", "conditionNotice": "", "condition": [0, 0, 0],
                          "guildVit": 0})");
    guild["name"] = name;
    guild["badge"] = badge;
    guild["code"] = code;
    guild["livedTo"] = Json::Int64(world.getNow());
    joinGuild(world, guild, leader, kGuildLeader);
    return guild;
}

bool joinGuild(World& world, Json::Value& guild, Json::Value& player, int position) {
    if (hasGuild(world, player)) return false;
    if (static_cast<int>(jsonMember(guild, "members").size()) >= memberCap(guild)) return false;
    const std::string code = jsonText(player, "code");
    for (const std::string& applied : guildsAppliedFor(world, code))
        withdrawApplication(world.shared(recordName(applied)), code);
    guild["members"][code]["position"] = position;
    player["guild"] = guild["code"];
    return true;
}

void leaveGuild(Json::Value& guild, Json::Value& player, long now) {
    mailBossGoods(player, now);
    guild["members"].removeMember(jsonText(player, "code"));
    player.removeMember("guild");
}

void applyForGuild(Json::Value& guild, const std::string& playerCode, long now) {
    Json::Value apply;
    apply["playerID"] = playerCode;
    apply["applyAt"] = Json::Int64(now);
    guild["applies"].append(apply);
}

void withdrawApplication(Json::Value& guild, const std::string& playerCode) {
    Json::Value others(Json::arrayValue);
    for (const Json::Value& apply : guild["applies"])
        if (jsonText(apply, "playerID") != playerCode) others.append(apply);
    guild["applies"] = others;
}

void turnAway(Json::Value& guild, const std::string& playerCode, long now) {
    if (isRival(playerCode)) guild["turnedAway"][playerCode] = Json::Int64(now);
}

bool isTurnedAway(const Json::Value& guild, const std::string& playerCode, long now) {
    const Json::Value& turnedAway = jsonMember(guild, "turnedAway");
    return turnedAway.isMember(playerCode) && std::abs(now - jsonLong(turnedAway, playerCode.c_str())) < kWeek;
}

void hearFromGuilds(ServerCall& call) {
    if (!guildOf(call.world, call.player).empty()) return;
    for (const std::string& code : guildsAppliedFor(call.world, jsonText(call.player, "code")))
        findGuild(call.world, code);
}

void dissolveGuild(World& world, Json::Value& guild) {
    const std::string code = jsonText(guild, "code");
    closeGuildWars(world, guild, world.getNow());
    for (const Json::Value* player : world.players())
        if (jsonText(*player, "guild") == code)
            leaveGuild(guild, *world.changePlayer(jsonText(*player, "code")), world.getNow());
    Json::Value others(Json::arrayValue);
    for (const Json::Value& known : guildCodes(world))
        if (known != code) others.append(known);
    world.shared(kList)["codes"] = others;
    guild = Json::objectValue;
}
