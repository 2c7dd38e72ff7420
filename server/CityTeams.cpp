// The teams that a player keeps ready for the city war, and their attacks on strongpoints.
#include "core/Fmt.h"
#include "model/JsonFields.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"

namespace {

constexpr int kTeams = 5;
constexpr int kStrongpoints = 10; // of a city
constexpr int kRestSeconds = 60;  // between two attacks

// A general is in one team at a time: who is chosen for this one leaves his old one.
const ServesFunction addPlayerCityNoun("addPlayerCityNoun", [](ServerCall& call) {
    const std::optional<LineUp> lineUp = readLineUp(call, "heroArr", "formationId");
    if (!lineUp) return Json::Value();
    const int index = jsonInt(call.fields, "pos", -1);
    if (index < 0 || index >= kTeams) return call.refuse("没有此队伍。");
    if (lineUp->heroIds.size() < LineUp::kPlaces) return call.refuse("城战队伍须有五名武将。");

    Json::Value& teams = call.player["cityNounArr"];
    for (int place = 0; place < kTeams; ++place) {
        Json::Value& team = teams[place];
        LineUp members{heroIdsOf(team["nounHeroArr"]), jsonInt(team, "formation", 1)};
        leaveOutVices(call.player, members.heroIds);
        for (const int heroId : lineUp->heroIds) std::erase(members.heroIds, heroId);
        if (place == index) members = *lineUp;
        team["nounHeroArr"] = teamArray(members.heroIds);
        team["formation"] = members.formation;
        team["CE"] = powerOf(call.player, members);
    }
    Json::Value result;
    result["cityNounArr"] = teams;
    return result;
});

// Cities by number, their strongpoints by number: "code", "heroArr" and "CE" of who holds it.
Json::Value& cities(ServerCall& call) { return call.world.shared("cityStrongpoints"); }

void forEachHeld(ServerCall& call, const std::function<void(int city, const Json::Value& strongpoint)>& visit) {
    for (const std::string& city : cities(call).getMemberNames())
        for (const Json::Value& strongpoint : cities(call)[city])
            if (strongpoint["code"] == call.player["code"]) visit(std::atoi(city.c_str()), strongpoint);
}

bool isAnyOut(ServerCall& call, const LineUp& lineUp) {
    bool isOut = false;
    forEachHeld(call, [&](int, const Json::Value& strongpoint) {
        const std::map<int, int> garrison = jsonIdSet(strongpoint["heroArr"]);
        for (const int heroId : lineUp.heroIds) isOut = isOut || garrison.count(heroId);
    });
    return isOut;
}

void tellHoldings(ServerCall& call, Json::Value& result) {
    int gold = 0, silver = 0;
    forEachHeld(call, [&](int city, const Json::Value&) {
        result["myCity"].append(city);
        gold += jsonInt(serverRow("net_city_battle", "no", city), "output_gold");
        silver += jsonInt(serverRow("net_city_battle", "no", city), "output_silver");
    });
    result["myCityNum"] = result["myCity"].size();
    result["outputGold"] = gold;
    result["outputSilver"] = silver;
}

// The stronger team has the strongpoint; where nobody holds it, the named player defends it.
const ServesFunction startCityWar("startCityWar", [](ServerCall& call) {
    const std::optional<LineUp> lineUp = readLineUp(call, "heroArr", "fightFormation");
    if (!lineUp) return Json::Value();
    const int city = jsonInt(call.fields, "cityID"), place = jsonInt(call.fields, "strongpoint");
    if (serverRow("net_city_battle", "no", city).isNull() || place < 1 || place > kStrongpoints)
        return call.refuse("没有此据点。");
    const long rest = jsonLong(call.player, "cityRestUntil") - call.now;
    if (rest > 0) return call.refuse(Fmt("部队休整中，%d秒后方可出战。", rest));
    if (isAnyOut(call, *lineUp)) return call.refuse("阵容中有武将正在驻守。");
    Json::Value& strongpoint = cities(call)[std::to_string(city)][std::to_string(place)];
    if (strongpoint["code"] == call.player["code"]) return call.refuse("该据点已由我军驻守。");

    const Json::Value* named = call.world.findByNickname(jsonText(call.fields, "name"));
    const int defence = jsonInt(strongpoint, "CE", named ? powerOf(*named, defenceOf(*named, "arena")) : 0);
    const int attack = powerOf(call.player, *lineUp);
    call.player["cityRestUntil"] = Json::Int64(call.now + kRestSeconds);
    Json::Value result;
    result["fightTime"] = kRestSeconds;
    result["status"] = attack > defence ? 1 : 0;
    if (attack <= defence) return result;
    strongpoint["code"] = call.player["code"];
    strongpoint["heroArr"] = teamArray(lineUp->heroIds);
    strongpoint["CE"] = attack;
    tellHoldings(call, result);
    return result;
});

} // namespace
