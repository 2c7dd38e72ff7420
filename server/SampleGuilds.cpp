#include "server/SampleGuilds.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/GuildWars.h"
#include "server/Guilds.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"

namespace {

constexpr int kAloneEach = 6;
constexpr const char* kVeteranCode = "veteran";

bool belongsTo(const Json::Value& row, int index) {
    return index >= jsonInt(row, "firstRival") && index <= jsonInt(row, "lastRival") && index % kAloneEach != 0;
}

// The strongest first.
std::vector<std::string> membersOf(const Json::Value& row, bool hasVeteran) {
    std::vector<std::string> codes;
    if (hasVeteran && jsonBool(row, "isVeterans")) codes.emplace_back(kVeteranCode);
    for (int index = kRivals - 1; index >= 0; --index)
        if (belongsTo(row, index)) codes.push_back(rivalCode(index));
    return codes;
}

} // namespace

std::string guildCodeOfRival(int index) {
    for (const Json::Value& row : serverTable("server_guilds"))
        if (belongsTo(row, index)) return jsonText(row, "code");
    return "";
}

std::string veteransGuildCode() {
    for (const Json::Value& row : serverTable("server_guilds"))
        if (jsonBool(row, "isVeterans")) return jsonText(row, "code");
    return "";
}

Json::Value sampleGuild(const Json::Value& row, bool hasVeteran, long now) {
    Json::Value guild;
    for (const char* member :
         {"name", "badge", "code", "notice", "lv", "exp", "condition", "conditionNotice", "guildVit"})
        guild[member] = row[member];
    int position = kGuildLeader;
    for (const std::string& code : membersOf(row, hasVeteran)) {
        guild["members"][code]["position"] = position;
        position = std::min<int>(position + 1, kGuildMember);
    }
    // The veteran has opened one for his guild, whatever day it is.
    if (hasVeteran && jsonBool(row, "isVeterans")) openGuildWar(guild, kFirstGuildWar, now);
    const long founded = startOfDay(now) - 2 * kDay;
    guild["livedTo"] = Json::Int64(founded);
    giveToGuild(guild, goodsOfText(jsonText(row, "storehouse")), jsonText(row, "name"), founded);
    return guild;
}
