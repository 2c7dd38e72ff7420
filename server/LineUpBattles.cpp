#include "server/LineUpBattles.h"

#include "model/JsonFields.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"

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
