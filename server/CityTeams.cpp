// The city war's functions: the player's teams, the map and its cities, attacks, records and rankings.
#include "core/Calendar.h"
#include "core/Fmt.h"
#include "model/JsonFields.h"
#include "server/CityWar.h"
#include "server/Clock.h"
#include "server/FightRecords.h"
#include "server/Guilds.h"
#include "server/ServerTables.h"

namespace {

constexpr int kRestSeconds = 60; // between two attacks
constexpr int kLeavesADay = 3;

// --- the teams ------------------------------------------------------------------

bool isAnyIn(const std::vector<int>& team, const std::vector<int>& others) {
    return std::ranges::any_of(team, [&](int heroId) { return std::ranges::count(others, heroId) > 0; });
}

LineUp teamAt(const Json::Value& player, int place) {
    const Json::Value& teams = jsonMember(player, "cityNounArr");
    const Json::Value& saved =
        teams.isArray() ? teams[static_cast<Json::ArrayIndex>(place)] : Json::Value::nullSingleton();
    LineUp team{heroIdsOf(jsonMember(saved, "nounHeroArr")), jsonInt(saved, "formation", 1)};
    leaveOutVices(player, team.heroIds);
    return team;
}

Json::Value describeTeams(ServerCall& call) {
    const std::vector<int> stationed = stationedHeroes(call.world, call.player);
    Json::Value result;
    for (int place = 0; place < kCityTeams; ++place) {
        const LineUp team = teamAt(call.player, place);
        Json::Value& told = result["cityNounArr"][place];
        told["nounHeroArr"] = teamArray(team.heroIds);
        told["formation"] = team.formation;
        told["CE"] = powerOf(call.player, team);
        told["isOwn"] = isAnyIn(team.heroIds, stationed) ? 1 : 0;
    }
    return result;
}

const ServesFunction getPlayerCityNoun("getPlayerCityNoun", describeTeams);

// A general is in one team at a time: who is chosen for this one leaves his old one.
const ServesFunction addPlayerCityNoun("addPlayerCityNoun", [](ServerCall& call) {
    const std::optional<LineUp> lineUp = readLineUp(call, "heroArr", "formationId");
    if (!lineUp) return Json::Value();
    const int index = jsonInt(call.fields, "pos", -1);
    if (index < 0 || index >= kCityTeams) return call.refuse("没有此队伍。");
    if (lineUp->heroIds.size() < LineUp::kPlaces) return call.refuse("城战队伍须有五名武将。");
    const std::vector<int> stationed = stationedHeroes(call.world, call.player);
    if (isAnyIn(lineUp->heroIds, stationed) || isAnyIn(teamAt(call.player, index).heroIds, stationed))
        return call.refuse("驻守据点的武将不能改编。");

    Json::Value teams(Json::arrayValue);
    for (int place = 0; place < kCityTeams; ++place) {
        LineUp team = place == index ? *lineUp : teamAt(call.player, place);
        if (place != index) std::erase_if(team.heroIds, [&](int heroId) { return isAnyIn({heroId}, lineUp->heroIds); });
        teams[place]["nounHeroArr"] = teamArray(team.heroIds);
        teams[place]["formation"] = team.formation;
    }
    call.player["cityNounArr"] = teams;
    return describeTeams(call);
});

// --- the map ----------------------------------------------------------------------

int restLeft(const ServerCall& call) {
    return static_cast<int>(std::max(endOfWait(call.player, "cityRestUntil", kRestSeconds, call.now) - call.now, 0L));
}

const ServesFunction getMyCityInfo("getMyCityInfo", [](ServerCall& call) {
    letRivalsAttack(call);
    Json::Value result;
    tellHeldCities(call, result);
    tellCityCoins(call, result);
    result["usedHero"] = teamArray(stationedHeroes(call.world, call.player));
    result["leaveCityNum"] = jsonInt(call.player["today"], "cityLeaves");
    result["fightTime"] = restLeft(call);
    result["isRecord"] = true;
    result["formationLv"] = jsonMember(call.player, "formationLv");
    return result;
});

const ServesFunction getCityDetails("getCityDetails", [](ServerCall& call) {
    letRivalsAttack(call);
    const int city = jsonInt(call.fields, "cityID");
    if (!Strongpoint{city, 1}.exists()) return call.refuse("没有此城池。");
    const std::string ownGuild = jsonText(guildOf(call.world, call.player), "code");
    Json::Value result;
    for (int place = 1; place <= kStrongpoints; ++place) {
        const Garrison garrison = garrisonOf(call.world, {city, place}, call.now);
        if (!garrison.player) continue;
        const Json::Value& guild = guildOf(call.world, *garrison.player);
        Json::Value& told = result["info"][std::to_string(place)];
        told["nickname"] = (*garrison.player)["nickname"];
        told["CE"] = powerOf(*garrison.player, garrison.lineUp);
        told["guildName"] = jsonText(guild, "name");
        told["isFriend"] = !ownGuild.empty() && jsonText(guild, "code") == ownGuild ? 1 : 0;
    }
    return result;
});

// --- taking and leaving strongpoints ----------------------------------------------

bool holdsIn(const std::vector<Strongpoint>& held, int city) {
    return std::ranges::any_of(held, [city](const Strongpoint& one) { return one.city == city; });
}

// Empty when he may.
std::string whyNoAttack(ServerCall& call, const Strongpoint& target, const LineUp& lineUp) {
    if (!target.exists()) return "没有此据点。";
    if (cityWarLeft(call.now) == 0) return "攻城战已经休战，零时再启。";
    if (jsonInt(call.player, "LV") < jsonInt(serverRow("net_city_battle", "no", target.city), "level"))
        return "君主等级不足。";
    if (const int rest = restLeft(call); rest > 0) return Fmt("部队休整中，%d秒后方可出战。", rest);
    const std::vector<Strongpoint> held = strongpointsOf(call.world, call.player);
    if (holdsIn(held, target.city)) return "我军已在此城驻守。";
    if (held.size() >= kCityTeams) return "五支队伍均已派出。";
    if (isAnyIn(lineUp.heroIds, stationedHeroes(call.world, call.player))) return "阵容中有武将正在驻守。";
    return "";
}

// "name" is whom the player saw there.
const ServesFunction startCityWar("startCityWar", [](ServerCall& call) {
    const std::optional<LineUp> lineUp = readLineUp(call, "heroArr", "fightFormation");
    if (!lineUp) return Json::Value();
    letRivalsAttack(call);
    const Strongpoint target{jsonInt(call.fields, "cityID"), jsonInt(call.fields, "strongpoint")};
    if (const std::string reason = whyNoAttack(call, target, *lineUp); !reason.empty()) return call.refuse(reason);
    const Garrison defender = garrisonOf(call.world, target, call.now);
    if (!defender.player || jsonText(*defender.player, "nickname") != jsonText(call.fields, "name"))
        return call.refuse("据点已经易主，请重新查看。");

    const std::optional<bool> isWon = fightForStrongpoint(call, target, {&call.player, *lineUp}, defender, call.now);
    if (!isWon) return Json::Value();
    call.player["cityRestUntil"] = Json::Int64(call.now + kRestSeconds);
    Json::Value result;
    result["fightTime"] = kRestSeconds;
    result["status"] = *isWon ? 1 : 0;
    if (!*isWon) return result;
    takeStrongpoint(call, target, *lineUp);
    tellHeldCities(call, result);
    tellCityIncome(call, result);
    return result;
});

const ServesFunction leaveCity("leaveCity", [](ServerCall& call) {
    letRivalsAttack(call);
    const Strongpoint target{jsonInt(call.fields, "cityID"), jsonInt(call.fields, "strongpoint")};
    const bool isHeld = std::ranges::any_of(strongpointsOf(call.world, call.player), [&](const Strongpoint& one) {
        return one.city == target.city && one.place == target.place;
    });
    if (!isHeld) return call.refuse("该据点不在我军手中。");
    Json::Value& leaves = call.player["today"]["cityLeaves"];
    if (leaves.asInt() >= kLeavesADay) return call.refuse("今日撤防次数已用完。");
    leaves = leaves.asInt() + 1;
    leaveStrongpoint(call, target);
    Json::Value result;
    tellHeldCities(call, result);
    tellCityIncome(call, result);
    result["usedHero"] = teamArray(stationedHeroes(call.world, call.player));
    result["leaveCityNum"] = leaves;
    return result;
});

// --- records ------------------------------------------------------------------------

FightList fightsOf(const Json::Value& player) { return {"city", jsonText(player, "code")}; }

std::string dateOf(long time) { return dateText(inChina(time), "%m-%d %H:%M", false); }

const ServesFunction getCityWarRecord("getCityWarRecord", [](ServerCall& call) {
    letRivalsAttack(call);
    Json::Value result;
    result["list"] = Json::arrayValue;
    for (const Json::Value& fight : newestFights(call.world, fightsOf(call.player)))
        result["list"].append(fight)["date"] = dateOf(jsonLong(fight, "time"));
    return result;
});

const ServesFunction cityReplay("cityReplay", [](ServerCall& call) {
    Json::Value replay = replayOf(call.world, fightsOf(call.player), jsonText(call.fields, "warid"));
    return replay.isNull() ? call.refuse("战报已经过期。") : replay;
});

// --- rankings -------------------------------------------------------------------------

// How many strongpoints in large, middle and small cities.
using Holdings = std::array<int, 3>;
constexpr int kLargestCity = 3;

Json::Value describeHolder(const std::string& name, const Holdings& holdings, int rank) {
    Json::Value entry;
    entry["rank"] = rank;
    entry["nickname"] = name;
    for (int size = 0; size < std::ssize(holdings); ++size) entry[Fmt("score%d", size + 1)] = holdings[size];
    return entry;
}

// By name. Large cities come first; the own entry has rank 0 while he holds nothing.
void rankHolders(const std::map<std::string, Holdings>& holders, const std::string& own, const std::string& list,
                 Json::Value& result) {
    std::vector<std::pair<std::string, Holdings>> ranking(holders.begin(), holders.end());
    std::ranges::stable_sort(ranking, std::greater(), &std::pair<std::string, Holdings>::second);
    result[list] = Json::arrayValue;
    result[list + "My"] = describeHolder(own, {}, 0);
    for (const auto& [name, holdings] : ranking) {
        const Json::Value entry = describeHolder(name, holdings, static_cast<int>(result[list].size()) + 1);
        result[list].append(entry);
        if (name == own) result[list + "My"] = entry;
    }
}

const ServesFunction getCityRank("getCityRank", [](ServerCall& call) {
    letRivalsAttack(call);
    std::map<const Json::Value*, Holdings> holders;
    for (const Json::Value& city : serverTable("net_city_battle"))
        for (int place = 1; place <= kStrongpoints; ++place)
            if (const Json::Value* holder = holderOf(call.world, {jsonInt(city, "no"), place}, call.now))
                ++holders[holder][std::clamp(kLargestCity - jsonInt(city, "spec"), 0, 2)];
    std::map<std::string, Holdings> players, guilds;
    for (const auto& [holder, holdings] : holders) {
        players[jsonText(*holder, "nickname")] = holdings;
        const std::string guild = jsonText(guildOf(call.world, *holder), "name");
        for (size_t size = 0; !guild.empty() && size < holdings.size(); ++size) guilds[guild][size] += holdings[size];
    }
    Json::Value result;
    rankHolders(players, jsonText(call.player, "nickname"), "playerDefendRank", result);
    rankHolders(guilds, jsonText(guildOf(call.world, call.player), "name"), "guildDefendRank", result);
    return result;
});

} // namespace
