/*
 * Has two sides fight in the referee's process and turns its answer into a Fight. letFight
 * describes both sides in the record, sends that with a seed as one line of JSON, and takes the
 * winner, the fallen and the steps from the reply. Without a usable reply it refuses the call, a
 * refusal that goOnWithoutReferee wipes out for callers who can do without the fight.
 */
#include "server/Referee.h"

#include <random>

#include "core/JsonText.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/LineUps.h"
#include "server/RefereeProcess.h"
#include "server/ServerOptions.h"

namespace {

// The camp is compared as well as the id, since the same general may stand on both sides.
std::set<int> fallenOf(const Json::Value& ends, int camp, const Json::Value& team) {
    const std::vector<int> heroIds = heroIdsOf(team); // machines that a skill has brought are in nobody's team
    std::set<int> fallen;
    for (const Json::Value& end : ends) {
        const int heroId = jsonInt(end, "heroID");
        if (jsonInt(end, "camp") == camp && jsonInt(end, "hp") < 1 && std::ranges::count(heroIds, heroId))
            fallen.insert(heroId);
    }
    return fallen;
}

} // namespace

std::optional<Fight> letFight(ServerCall& call, const Json::Value& attacker, const Json::Value& defender, int warId,
                              int card) {
    Fight fight;
    describeBattle(attacker, defender, fight.record);
    fight.record["warID"] = warId;
    if (card > 0) fight.record["enemyIndex"] = card;
    // The shift drops one bit, so that the largest 32-bit value becomes 2147483647 and still fits
    // a non-negative int.
    fight.record["seed"] = static_cast<int>(std::random_device{}() >> 1);
    const std::optional<std::string> answer = call.options.referee->ask(jsonToText(fight.record));
    fight.record.removeMember("seed");
    const Json::Value outcome = answer ? parseJson(*answer) : Json::Value();
    // A missing reply has become a null value, so this one test covers that and a reply without a
    // verdict.
    if (!outcome["won"].isBool()) {
        call.refuse("战斗未能进行，请稍后再试。");
        return std::nullopt;
    }
    fight.won = outcome["won"].asBool();
    fight.fallen = fallenOf(outcome["ends"], kOwnCamp, attacker["pos"]);
    fight.fallenDefenders = fallenOf(outcome["ends"], kEnemyCamp, defender["pos"]);
    fight.record["zdhf"] = outcome["zdhf"];
    fight.record["status"] = fight.won ? 1 : -1;
    return fight;
}

void goOnWithoutReferee(ServerCall& call) {
    call.refusalCode = 0;
    call.refusalText.clear();
}
