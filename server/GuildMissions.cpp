// The guild's missions of the day: what all members do together. A mission names its deed as the day's
// tasks do, and pays as soon as the members have done enough, whoever looks.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/Guilds.h"
#include "server/Mail.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kTable = "net_guild_mission";

// A seeded member works evenly while he is awake, at some missions more than at others, each day anew.
// His tributes are those of the guild's record.
int rivalsWork(const std::string& rival, const Json::Value& mission, const Round& day, long time) {
    if (jsonText(mission, "deed") == "tribute")
        return doesGuildDeed(rival, kTributeDeed, {day.number, day.start, time});
    constexpr long kRises = 7 * kHour, kAwake = 16 * kHour, kMostShare = 4;
    const long index = std::atoi(rival.substr(rival.size() - 2).c_str());
    const long share = (2 * index + 3 * day.number + jsonInt(mission, "no")) % (kMostShare + 1);
    const long whole = jsonInt(mission, "usual") * share * 2 / kMostShare;
    return static_cast<int>(whole * std::clamp(time - day.start - kRises, 0L, kAwake) / kAwake);
}

// What each member has done for it that day, by his code; nobody who has done nothing.
std::map<std::string, int> workFor(World& world, const Json::Value& guild, const Json::Value& mission, const Round& day,
                                   long time) {
    std::map<std::string, int> work;
    const bool isPossible = jsonText(mission, "deed") != "strikeGuildBoss" || !jsonMember(guild, "wars").empty();
    for (const std::string& code : jsonMember(guild, "members").getMemberNames()) {
        const Json::Value* player = isRival(code) ? nullptr : world.findPlayer(code);
        const int done = player                        ? deedsDone(*player, mission, day)
                         : isRival(code) && isPossible ? rivalsWork(code, mission, day, time)
                                                       : 0;
        if (done > 0) work[code] = done;
    }
    return work;
}

int targetOf(const Json::Value& guild, const Json::Value& mission) {
    const int perMember = jsonInt(mission, "per_member");
    return jsonInt(mission, "no") == kSharedGuildMission ? perMember : perMember * memberCap(levelOfDay(guild));
}

// A member who has changed his guild may have been paid for the same deeds by the former one.
bool isPaidFor(Json::Value& player, const Json::Value& mission, const Round& day) {
    Json::Value& lastDay = player["guildMissionDays"][std::to_string(jsonInt(mission, "no"))];
    return std::exchange(lastDay, Json::Int64(day.number)) == Json::Int64(day.number);
}

// By mail, each once a day.
void payHelpers(World& world, const Json::Value& mission, const std::map<std::string, int>& work, Json::Value& paid,
                const Round& day, long time) {
    for (const auto& [code, done] : work) {
        if (paid.isMember(code)) continue;
        paid[code] = done;
        Json::Value* player = isRival(code) ? nullptr : world.changePlayer(code);
        if (!player || isPaidFor(*player, mission, day)) continue;
        countDeed(*player, "guildMission");
        sendMail(*player,
                 {"军团任务", Fmt("军团完成了任务“%s”，主公出力有功，特发此赏。", jsonText(mission, "name")),
                  goodsOfText(jsonText(mission, "personal_reward"))},
                 time);
    }
}

// The guild once a day. Whoever does his share when the others have already done enough is paid, too.
void payReached(World& world, Json::Value& guild, const Round& day, long time) {
    Json::Value& missions = guild["missions"];
    // Those of the day before come back with a clock that is set back, which so pays nothing twice.
    if (jsonLong(missions, "day") != day.number) std::swap(missions, guild["formerMissions"]);
    if (jsonLong(missions, "day") != day.number) missions = Json::objectValue;
    missions["day"] = Json::Int64(day.number);
    for (const Json::Value& mission : serverTable(kTable)) {
        Json::Value& paid = missions["paid"][std::to_string(jsonInt(mission, "no"))];
        if (paid.isBool()) continue; // by a former version, which did not keep whom
        const std::map<std::string, int> work = workFor(world, guild, mission, day, time);
        if (paid.isNull()) {
            int done = 0;
            for (const auto& [code, count] : work) done += count;
            if (done < targetOf(guild, mission)) continue;
            std::map<int, int> goods = goodsOfText(jsonText(mission, "guild_reward"));
            goods[kGuildExperience] += jsonInt(mission, "guild_exp");
            giveToGuild(guild, goods, "军团任务", time);
        }
        payHelpers(world, mission, work, paid, day, time);
    }
}

const LivesInGuilds missions([](World& world, Json::Value& guild, const Round& part) {
    payReached(world, guild, roundOf(kDay, part.start), part.end);
});

// With what those had done who have left since it was paid: what is finished stays finished.
std::map<std::string, int> workToShow(ServerCall& call, const Json::Value& guild, const Json::Value& mission) {
    std::map<std::string, int> work = workFor(call.world, guild, mission, roundOf(kDay, call.now), call.now);
    const Json::Value& helpers = guild["missions"]["paid"][std::to_string(jsonInt(mission, "no"))];
    if (helpers.isObject())
        for (const std::string& code : helpers.getMemberNames()) work.emplace(code, helpers[code].asInt());
    return work;
}

const ServesFunction getGuildMission("getGuildMission", [](ServerCall& call) {
    Json::Value* guild = ownGuild(call);
    if (!guild) return Json::Value();
    payReached(call.world, *guild, roundOf(kDay, call.now), call.now);
    Json::Value result;
    result["dayLv"] = levelOfDay(*guild);
    result["userMissionOps"] = Json::arrayValue;
    for (const Json::Value& mission : serverTable(kTable)) {
        const std::string number = std::to_string(jsonInt(mission, "no"));
        result["missions"][number] = mission["per_member"];
        for (const auto& [code, done] : workToShow(call, *guild, mission)) {
            const Json::Value* player = call.world.findPlayer(code);
            Json::Value& share = result["userMissionOps"].append(Json::objectValue);
            share["no"] = number;
            share["num"] = done;
            share["playerCode"] = code;
            share["nickName"] = player ? jsonText(*player, "nickname") : "";
        }
    }
    return result;
});

} // namespace
