#include "server/Duels.h"

#include "model/JsonFields.h"
#include "server/FightRecords.h"

std::optional<LineUp> readGradedLineUp(ServerCall& call, const char* teamField, const char* formationField) {
    const std::optional<LineUp> lineUp = readLineUp(call, teamField, formationField);
    if (!lineUp || withinGrades(lineUp->heroIds) == lineUp->heroIds) return lineUp;
    call.refuse("阵容中有武将的品质超出了限制。");
    return std::nullopt;
}

Json::Value shownSide(const Json::Value& player, const LineUp& lineUp) {
    Json::Value side;
    side["nickname"] = player["nickname"];
    side["type"] = lineUp.formation;
    side["pos"] = teamArray(lineUp.heroIds);
    return side;
}

Json::Value shownFights(ServerCall& call, const std::string& kind, int failPoints) {
    Json::Value result;
    result["failBasicScore"] = failPoints;
    result["list"] = Json::arrayValue;
    for (Json::Value& fight : newestFights(call.world, {kind, jsonText(call.player, "code")})) {
        fight["indx"] = result["list"].size();
        fight["updatedAt"] = static_cast<int>(call.now - jsonLong(fight, "time"));
        fight["fighterIsMe"] = fight["attacker"] == call.player["code"];
        fight["time"] = jsonInt(fight, "seconds");
        for (const char* member : {"attacker", "seconds"}) fight.removeMember(member);
        result["list"].append(fight);
    }
    return result;
}
