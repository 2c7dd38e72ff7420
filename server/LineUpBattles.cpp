// The starts of the battles that have a call of their own. Each is begun by the rule of
// Wars.h; what its result changes belongs to its mode.
#include "server/LineUpBattles.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Ladders.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"
#include "server/Wounds.h"

namespace {

constexpr int kArenaWar = 4000;
constexpr const char* kNoWar = "没有此关卡。";

} // namespace

War openWarOf(ServerCall& call, const char* table) {
    const int warId = jsonInt(call.fields, "warID");
    const War war = War::find(warId);
    const std::string refusal = war && !serverRow(table, "warid", warId).isNull() ? whyClosed(call, war) : kNoWar;
    if (refusal.empty()) return war;
    call.refuse(refusal);
    return {};
}

void listSide(const Json::Value& side, const std::string& prefix, Json::Value& result) {
    result[prefix + "HeroArr"] = side["heroes"];
    result[prefix + "GoodArr"] = side["goods"];
    result[prefix + "Type"] = side["type"];
    result[prefix + "Lv"] = side["lv"];
    tellDuties(side, prefix, result);
}

namespace {

// --- against another player's defence ---------------------------------------

// ladder: the function that reports the battle.
Json::Value challenge(ServerCall& call, const Json::Value* opponent, const std::string& kind, const char* ladder) {
    const std::optional<LineUp> lineUp = readLineUp(call, "fightHeroes", "fightUseType");
    if (!lineUp) return Json::Value();
    if (!opponent || opponent == &call.player) return call.refuse(kNoOpponent);
    Json::Value& fought = call.player["today"]["duels"][ladder];
    if (fought.asInt() >= kDuelsADay) return call.refuse("今日的挑战次数已用完。");
    fought = fought.asInt() + 1;
    Json::Value result = beginWar(call, War::find(kArenaWar), lineUp->heroIds);
    call.player["openWar"]["opponent"] = (*opponent)["code"];
    call.player["openWar"]["ladder"] = ladder;
    describeBattle(describeSide(call.player, *lineUp, kind), describeSide(*opponent, defenceOf(*opponent, kind), kind),
                   result);
    result["firstRandom"] = jsonInt(result["fighterF"], "CE") <= jsonInt(result["stepF"], "CE"); // the weaker opens
    return result;
}

ServerFunction challengesByStep(const char* kind, const char* ladder) {
    return [=](ServerCall& call) {
        const std::vector<const Json::Value*> offered = opponentsOf(call.player, call.world.players());
        const int step = jsonInt(call.fields, "step");
        return challenge(call, step >= 1 && step <= std::ssize(offered) ? offered[step - 1] : nullptr, kind, ladder);
    };
}

const ServesFunction arenaVerificationWar("arenaVerificationWar", challengesByStep("arena", kArenaLadder));
const ServesFunction gloriousEnterWar("gloriousEnterWar", challengesByStep("glorious", kGloriousLadder));

// --- the defensive war -------------------------------------------------------

const ServesFunction enterGuardWar("enterGuardWar", [](ServerCall& call) {
    const War war = openWarOf(call, "net_def_war");
    if (!war) return Json::Value();
    const std::vector<int> team = heroIdsOf(call.fields["heros"]);
    if (!mayFight(call.player, team, jsonInt(*war.row, "number_limit"))) return call.refuse("阵容中有无法出战的武将。");
    Json::Value result = beginWar(call, war, team);
    const std::string city = std::to_string(jsonInt(call.fields, "id"));
    carryWounds(call, jsonMember(jsonMember(call.player, "guardWars"), city.c_str()), team, result);
    return result;
});

} // namespace
