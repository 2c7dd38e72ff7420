// The boss war: each week another boss is open, to be hurt as often as one likes.
#include "model/JsonFields.h"
#include "server/BossHunts.h"
#include "server/Deeds.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "server/Wars.h"

namespace {

constexpr const char* kBosses = "net_bosswar";

int bossOfRound(long week) {
    const Json::Value& bosses = serverTable(kBosses);
    return jsonInt(bosses[static_cast<Json::ArrayIndex>(week % std::max<long>(bosses.size(), 1))], "warid");
}

// A boss's ranking can be looked at until he opens anew.
const SettlesRounds hunts("bossWar", kWeek, [](World& world, const Round& over, long now) {
    payHunters(world, bossOfRound(over.number), "强敌排名奖励", "上周主公讨伐强敌，名列第%d，特此犒赏。", now);
    forgetHunt(world, bossOfRound(over.number + 1));
});

std::string whyBossIsClosed(ServerCall& call, const War& war) {
    if (war.id != bossOfWeek(call.now)) return "此强敌本周未开放。";
    return hasGeneralFor(call.player, war) ? "" : "没有达到要求等级的武将。";
}

void beginHunt(ServerCall& call, const War&, Json::Value&) { countDeed(call.player, "fightBoss"); }

// Each general's hits, by whom they struck.
int damageOf(const Json::Value& hurtList) {
    long damage = 0;
    for (const Json::Value& hits : hurtList)
        for (const Json::Value& hit : hits) damage += hit.isInt() ? std::max(hit.asInt(), 0) : 0;
    return static_cast<int>(std::min<long>(damage, std::numeric_limits<int>::max()));
}

// The week may have ended during the battle.
void endHunt(ServerCall& call, const War& war, bool, Json::Value&) {
    if (war.id == bossOfWeek(call.now)) noteHunt(call, war.id, damageOf(jsonMember(call.fields, "hurtList")));
}

const ExtendsWars
    bosses(kBosses, {.refusal = whyBossIsClosed, .onStart = beginHunt, .onEnd = endHunt, .teamRefusal = admitAnyTeam});

const ServesFunction getPlayerGuardBoss("getPlayerGuardBoss", [](ServerCall& call) {
    Json::Value result;
    result["curWarID"] = bossOfWeek(call.now);
    return result;
});

} // namespace

int bossOfWeek(long now) { return bossOfRound(weekOf(now)); }
