// Tributes to the guild, one a day from each member, and the chests that all members' deeds of the day open. A chest
// asks for a share of the deeds that a full guild could do: it gets harder with every place that a level brings.
#include "data/GuildTributeRules.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Guilds.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kPaid = "guildTribute";     // today's kind
constexpr const char* kOpened = "vitalityChests"; // today's, by their numbers
constexpr int kRecordedDays = 3;

int deedsOfDay(World& world, const Json::Value& guild, long now) {
    int deeds = 0;
    for (const std::string& code : jsonMember(guild, "members").getMemberNames())
        if (const Json::Value* member = world.findPlayer(code)) deeds += guildDeedsOf(*member, now);
    return std::min(deeds, mostDeeds(memberCap(levelOfDay(guild)))); // it may have more members than places
}

std::map<int, int> goodsOfChest(int chest) {
    return goodsOfText(jsonText(serverRow("server_guildChests", "chest", chest), "goods"));
}

// What every reply but the record tells.
void tellTributes(ServerCall& call, const Json::Value& guild, Json::Value& result) {
    const Json::Value& today = jsonMember(call.player, "today");
    result["vitalityNum"] = deedsOfDay(call.world, guild, call.now);
    result["dayLv"] = levelOfDay(guild);
    result["tributeType"] = jsonInt(today, kPaid);
    result["vitalityChestArr"] = Json::arrayValue;
    for (int chest = 1; chest <= kDeedChests; ++chest) {
        const std::string number = std::to_string(chest);
        if (jsonMember(today, kOpened).isMember(number)) result["vitalityChestArr"].append(chest);
        for (const auto& [goodsId, count] : goodsOfChest(chest)) {
            Json::Value& goods = result["VitalityChestGood"][number].append(Json::objectValue);
            goods["goodID"] = goodsId;
            goods["count"] = count;
        }
    }
}

// --- the record -------------------------------------------------------------------

void recordTribute(Json::Value& guild, const std::string& nickname, int kind, long time) {
    Json::Value kept(Json::arrayValue);
    for (const Json::Value& tribute : guild["tributes"])
        if (jsonLong(tribute, "day") > dayOf(time) - kRecordedDays) kept.append(tribute);
    Json::Value& tribute = kept.append(Json::objectValue);
    tribute["day"] = Json::Int64(dayOf(time));
    tribute["date"] = guildRecordTime(time);
    tribute["nickname"] = nickname;
    tribute["level"] = kind;
    guild["tributes"] = kept;
}

// Seeded members pay in silver, and now and then in gold.
const LivesInGuilds rivalsPay([](World& world, Json::Value& guild, const Round& part) {
    constexpr int kGoldEvery = 5;
    std::map<long, std::string> payers;
    for (const std::string& code : guild["members"].getMemberNames())
        if (isRival(code) && doesGuildDeed(code, kTributeDeed, part))
            payers[*timeOfGuildDeed(code, kTributeDeed, part.number)] = code;
    for (const auto& [time, code] : payers) {
        const int kind = time / 60 % kGoldEvery == 0 ? 2 : 1;
        addGuildExperience(guild, kGuildTributes[kind - 1].experience);
        recordTribute(guild, jsonText(*world.findPlayer(code), "nickname"), kind, time);
    }
});

const ServesFunction guildTributeRecord("guildTributeRecord", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    Json::Value result;
    long day = dayOf(call.now);
    for (const char* name : {"today", "yesterday", "bfyday"}) {
        result[name] = Json::arrayValue;
        for (const Json::Value& tribute : jsonMember(*guild, "tributes"))
            if (jsonLong(tribute, "day") == day) result[name].append(tribute);
        --day;
    }
    return result;
});

// --- paying and opening -------------------------------------------------------------

const ServesFunction getMyGuildTributeInfo("getMyGuildTributeInfo", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    Json::Value result;
    tellTributes(call, *guild, result);
    return result;
});

const ServesFunction guildTribute("guildTribute", [](ServerCall& call) {
    const int kind = jsonInt(call.fields, "level");
    Json::Value* guild = ownGuild(call);
    if (!guild) return Json::Value();
    if (kind < 1 || kind > std::ssize(kGuildTributes)) return call.refuse("没有此种供奉。");
    if (jsonInt(call.player["today"], kPaid) > 0) return call.refuse("今日已供奉过了。");
    const GuildTribute& tribute = kGuildTributes[kind - 1];
    Json::Value result;
    if (!payGoods(call.player, {{tribute.currency, tribute.price}}, result))
        return call.refuse(tribute.currency == kGold ? "元宝不足。" : "银两不足。");
    call.player["today"][kPaid] = kind;
    giveGoods(call.player, {{tribute.goodsId, tribute.count}}, result);
    addGuildExperience(*guild, tribute.experience);
    addGuildVitality(*guild, tribute.vitality - kVitalityOfADeed);
    countGuildDeed(*guild, call.player, kTributeDeed);
    recordTribute(*guild, jsonText(call.player, "nickname"), kind, call.now);
    tellTributes(call, *guild, result);
    for (const char* fact : {"guildVit", "exp", "lv"}) result[fact] = jsonInt(*guild, fact);
    return result;
});

const ServesFunction getVitalityChest("getVitalityChest", [](ServerCall& call) {
    const int chest = jsonInt(call.fields, "level");
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    if (chest < 1 || chest > kDeedChests) return call.refuse("没有此宝箱。");
    if (deedsOfDay(call.world, *guild, call.now) < chestThreshold(chest, memberCap(levelOfDay(*guild))))
        return call.refuse("军团今日的出力不足。");
    Json::Value& isOpened = call.player["today"][kOpened][std::to_string(chest)];
    if (isOpened.isBool()) return call.refuse("今日已领取过此宝箱。");
    isOpened = true;
    Json::Value result;
    giveGoods(call.player, goodsOfChest(chest), result);
    tellTributes(call, *guild, result);
    return result;
});

} // namespace
