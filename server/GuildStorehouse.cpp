// The guild's storehouse: what it holds, who has received what, and how the leaders share it out. Nobody
// gets more than half of what there is of a kind in a week. Where a seeded player leads, he shares out
// all of it as each week begins.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Guilds.h"
#include "server/Mail.h"
#include "server/SamplePlayers.h"

namespace {

// What members have received this week, by goods id and then by player; a new week begins without.
const Json::Value& receivedOf(const Json::Value& guild, int goodsId, long now) {
    const Json::Value& received = jsonMember(guild, "received");
    if (jsonLong(received, "week") != weekOf(now)) return Json::Value::nullSingleton();
    return jsonMember(received, std::to_string(goodsId).c_str());
}

int receivedBy(const Json::Value& guild, int goodsId, const std::string& player, long now) {
    return jsonInt(receivedOf(guild, goodsId, now), player.c_str());
}

int stockOf(const Json::Value& guild, int goodsId) {
    return jsonInt(jsonMember(guild, "storehouse"), std::to_string(goodsId).c_str());
}

// Nobody gets more than half of what there is in a week.
int limitOf(const Json::Value& guild, int goodsId, long now) {
    int64_t whole = stockOf(guild, goodsId);
    for (const auto& count : receivedOf(guild, goodsId, now)) whole += count.asInt();
    return static_cast<int>((whole + 1) / 2);
}

// By mail. False when the stock or his limit is too small.
bool handOut(World& world, Json::Value& guild, int goodsId, const std::string& code, int count, long now) {
    const int had = receivedBy(guild, goodsId, code, now);
    const int limit = limitOf(guild, goodsId, now);
    Json::Value* member = world.changePlayer(code);
    if (!member || positionIn(guild, code) == 0 || count > limit - had) return false;
    if (!takeFromStorehouse(guild, goodsId, count, jsonText(*member, "nickname"), now)) return false;
    Json::Value& received = guild["received"];
    if (jsonLong(received, "week") != weekOf(now)) received = Json::objectValue;
    received["week"] = Json::Int64(weekOf(now));
    received[std::to_string(goodsId)][code] = had + count;
    if (!isRival(code))
        sendMail(*member,
                 {"军团物资", "军团“" + jsonText(guild, "name") + "”分配给您的物资，请查收。", {{goodsId, count}}},
                 now);
    return true;
}

// False when there is too little for all.
bool shareEvenly(World& world, Json::Value& guild, int goodsId, long now) {
    const std::vector<std::string> members = guild["members"].getMemberNames();
    const int share = stockOf(guild, goodsId) / static_cast<int>(members.size());
    if (share == 0) return false;
    for (const std::string& code : members) {
        const int room = limitOf(guild, goodsId, now) - receivedBy(guild, goodsId, code, now);
        if (room > 0) handOut(world, guild, goodsId, code, std::min(share, room), now);
    }
    return true;
}

const LivesInGuilds rivalsShare([](World& world, Json::Value& guild, const Round& part) {
    if (part.start != roundOf(kWeek, part.start).start || !isRival(leaderOf(guild))) return;
    for (const std::string& goodsId : jsonMember(guild, "storehouse").getMemberNames())
        shareEvenly(world, guild, std::atoi(goodsId.c_str()), part.end);
});

const ServesFunction storehouse("guildStorehouse", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    Json::Value result;
    result["record"] = (*guild)["record"].isArray() ? (*guild)["record"] : Json::Value(Json::arrayValue);
    result["storehouse"] = (*guild)["storehouse"].isObject() ? (*guild)["storehouse"] : Json::Value(Json::objectValue);
    return result;
});

const ServesFunction receivers("allocateRecord", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    Json::Value result;
    result["record"] = Json::arrayValue;
    for (const Json::Value& entry : jsonMember(*guild, "record"))
        if (jsonInt(entry, "type") == kStoreHandedOut && jsonInt(entry, "goodID") == jsonInt(call.fields, "goodID"))
            result["record"].append(entry);
    return result;
});

const ServesFunction view("allocateView", [](ServerCall& call) {
    const Json::Value* guild = ownGuild(call, kGuildDeputy);
    if (!guild) return Json::Value();
    const int goodsId = jsonInt(call.fields, "goodID");
    Json::Value result;
    result["info"] = Json::arrayValue;
    for (const Json::Value& member : listMembers(call.world, *guild)) {
        Json::Value& row = result["info"].append(Json::objectValue);
        row["nickname"] = member["nickname"];
        row["min"] = receivedBy(*guild, goodsId, jsonText(member, "playerID"), call.now);
        row["max"] = limitOf(*guild, goodsId, call.now);
    }
    return result;
});

const ServesFunction evenly("averageAllocate", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call, kGuildDeputy);
    if (!guild) return Json::Value();
    if (!shareEvenly(call.world, *guild, jsonInt(call.fields, "goodID"), call.now)) return call.refuse("库存不足。");
    return Json::Value(Json::objectValue);
});

// All quotas or none: a refusal undoes those before it.
const ServesFunction byQuotas("allocate", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call, kGuildDeputy);
    if (!guild) return Json::Value();
    const Json::Value& quotas = jsonMember(call.fields, "allocateObj");
    if (!quotas.isObject() || quotas.empty()) return call.refuse("请先设定分配的数量。");
    for (const std::string& nickname : quotas.getMemberNames()) {
        const Json::Value* member = call.world.findByNickname(nickname);
        const int count = jsonInt(quotas, nickname.c_str());
        if (!member ||
            !handOut(call.world, *guild, jsonInt(call.fields, "goodID"), jsonText(*member, "code"), count, call.now))
            return call.refuse("库存或成员已有变动，请重新分配。");
    }
    return Json::Value(Json::objectValue);
});

} // namespace
