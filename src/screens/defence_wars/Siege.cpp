/*
 * Cuts one city's share out of a reply and keeps it in history under the city's map id.
 */
#include "screens/defence_wars/Siege.h"

#include "model/JsonFields.h"

// The order counts from 0: a city of order 2 is "3" in a reply.
std::string cityNumber(const NetDefensiveMap& city) { return std::to_string(city.order + 1); }

const Json::Value& ofCity(const Json::Value& result, const char* member, const NetDefensiveMap& city) {
    return jsonMember(jsonMember(result, member), cityNumber(city).c_str());
}

void takeWounds(const Json::Value& result, const NetDefensiveMap& city) {
    history->guardHeroHp[city.mapid] = jsonIds(ofCity(result, "heroHpArr", city));
    history->guardHeroMp[city.mapid] = jsonIds(ofCity(result, "heroMpArr", city));
    history->guardDeadHeroes[city.mapid] = jsonIdSet(ofCity(result, "dealHeroArr", city));
}
