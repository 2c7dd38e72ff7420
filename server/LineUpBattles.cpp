// The starts of the battles that have a call of their own. Each is begun by the rule of
// Wars.h; what its result changes belongs to its mode.
#include "server/LineUpBattles.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"
#include "server/Wounds.h"

namespace {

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
