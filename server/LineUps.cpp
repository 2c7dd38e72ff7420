#include "server/LineUps.h"

#include "data/GameIds.h"
#include "model/GeneralLimits.h"
#include "model/JsonFields.h"
#include "model/TeamCost.h"
#include "server/Belongings.h"
#include "server/Equipment.h"
#include "server/GeneralRoles.h"
#include "server/Growth.h"
#include "server/ServerTables.h"

namespace {

constexpr size_t kSteps = 3;

bool isSamePlayer(const Json::Value& one, const Json::Value& other) { return one["code"] == other["code"]; }

bool limitsGrades(const std::string& kind) { return kind == "glorious" || kind == "high"; }

std::vector<int> withinCost(const Json::Value& player, const std::vector<int>& heroIds) {
    return affordableTeam(heroIds, LineUp::kPlaces, [&player](int heroId) {
        return jsonInt(serverRow("dic_hero", "hid", heroId), "cost") +
               gradeCost(jsonInt(*findGeneral(player, heroId), "quality"));
    });
}

// Item id to the general who wears it in that kind of line-up.
std::map<std::string, int> wearers(const Json::Value& player, const std::string& kind) {
    std::map<std::string, int> byItem;
    for (const Json::Value& slot : lineUpGoods(player, kind.c_str()))
        for (const std::string& id : slot.getMemberNames()) byItem[id] = slot[id].asInt();
    return byItem;
}

// The generals and what they wear.
Json::Value forcesOf(const Json::Value& player, const LineUp& lineUp, const std::string& kind) {
    Json::Value side;
    side["heroes"] = side["goods"] = Json::arrayValue;
    for (const int heroId : lineUp.heroIds)
        if (const Json::Value* general = findGeneral(player, heroId)) side["heroes"].append(*general);
    for (Json::Value& general : side["heroes"]) {
        for (const auto& [post, holder] : jsonIds(jsonMember(player, "postInfo")))
            if (holder == jsonInt(general, "heroID")) general["postID"] = post;
        general["outfits"] = outfitsOf(player, jsonInt(general, "heroID"));
    }
    std::map<std::string, int> wearerOf = wearers(player, kind);
    for (const Json::Value& item : player["goods"]) {
        const int wearer = outfitOwner(item) > 0 ? jsonInt(item, "heroID") : wearerOf[jsonText(item, "id")];
        if (std::count(lineUp.heroIds.begin(), lineUp.heroIds.end(), wearer))
            side["goods"].append(item)["heroID"] = wearer;
    }
    tellPower(side);
    return side;
}

// A formation has one level, wherever it is used.
const ServesFunction arenaUpFormation("arenaUpFormation", [](ServerCall& call) {
    const int formation = jsonInt(call.fields, "type");
    if (serverRow("pvp_formation", "id", formation).isNull()) return call.refuse("没有此阵法。");
    const int level = formationLevel(call.player, formation) + 1;
    const Json::Value& step = serverRow("formation_lvup", "lv", level);
    if (step.isNull()) return call.refuse("阵法已达最高等级。");
    if (!takeGoods(call.player, goodsOfText(jsonText(step, "consume")))) return call.refuse("阵法书或银两不足。");
    call.player["formationLv"][std::to_string(formation)]["lv"] = level;
    Json::Value result;
    result["type"] = formation;
    result["lv"] = level;
    result["silver"] = countOf(call.player, kSilver);
    return result;
});

} // namespace

Json::Value teamArray(const std::vector<int>& heroIds) {
    Json::Value array(Json::arrayValue);
    for (const int heroId : heroIds) array.append(heroId);
    return array;
}

std::vector<int> heroIdsOf(const Json::Value& team) {
    std::vector<int> heroIds;
    for (const auto& [place, heroId] : jsonIds(team)) heroIds.push_back(heroId);
    return heroIds;
}

bool isOwnTeam(const Json::Value& player, const std::vector<int>& team, size_t most) {
    const auto isHisOnce = [&](int heroId) {
        return findGeneral(player, heroId) && std::count(team.begin(), team.end(), heroId) == 1;
    };
    return !team.empty() && team.size() <= most && std::all_of(team.begin(), team.end(), isHisOnce);
}

bool mayFight(const Json::Value& player, const std::vector<int>& team, size_t most) {
    return isOwnTeam(player, team, most) &&
           std::ranges::none_of(team, [&](int heroId) { return servesAsVice(*findGeneral(player, heroId)); });
}

void leaveOutVices(const Json::Value& player, std::vector<int>& team) {
    std::erase_if(team, [&player](int heroId) {
        const Json::Value* general = findGeneral(player, heroId);
        return general && servesAsVice(*general);
    });
}

std::vector<int> strongestGenerals(const Json::Value& player, size_t most) {
    std::multimap<int, int, std::greater<>> byPower;
    for (const Json::Value& general : player["heroes"])
        if (!servesAsVice(general)) byPower.emplace(combatPower(general), jsonInt(general, "heroID"));
    std::vector<int> heroIds;
    for (const auto& [power, heroId] : byPower)
        if (heroIds.size() < most) heroIds.push_back(heroId);
    return heroIds;
}

std::vector<std::vector<int>> strongestTeams(const Json::Value& player, size_t count) {
    std::vector<std::vector<int>> teams(count);
    size_t turn = 0;
    for (const int heroId : strongestGenerals(player, SIZE_MAX)) teams[turn++ % count].push_back(heroId);
    for (std::vector<int>& team : teams) team = withinCost(player, team);
    return teams;
}

std::vector<int> withinGrades(const std::vector<int>& heroIds) {
    std::multiset<int> places(std::begin(kTeamGrades), std::end(kTeamGrades));
    std::vector<int> team;
    for (const int heroId : heroIds) {
        const auto place = places.find(jsonInt(serverRow("dic_hero", "hid", heroId), "quality"));
        if (place == places.end()) continue;
        places.erase(place);
        team.push_back(heroId);
    }
    return team;
}

std::optional<LineUp> readLineUp(ServerCall& call, const char* teamField, const char* formationField) {
    const LineUp lineUp{heroIdsOf(jsonMember(call.fields, teamField)), jsonInt(call.fields, formationField)};
    if (!mayFight(call.player, lineUp.heroIds, LineUp::kPlaces))
        call.refuse("请选择一至五名己方武将。");
    else if (serverRow("pvp_formation", "id", lineUp.formation).isNull())
        call.refuse("没有此阵法。");
    else
        return lineUp;
    return std::nullopt;
}

LineUp defenceOf(const Json::Value& player, const std::string& kind) {
    const Json::Value& saved = jsonMember(jsonMember(player, "lineUps"), kind.c_str());
    LineUp chosen{heroIdsOf(jsonMember(saved, "pos")), jsonInt(saved, "type")};
    leaveOutVices(player, chosen.heroIds);
    if (!chosen.heroIds.empty()) return chosen;
    const std::vector<int> everybody = strongestGenerals(player, SIZE_MAX);
    LineUp strongest{limitsGrades(kind) ? withinGrades(everybody) : withinCost(player, everybody)};
    // So that those who never choose do not all stand alike.
    strongest.formation =
        1 + jsonInt(player, "LV") % static_cast<int>(std::max(1u, serverTable("pvp_formation").size()));
    return strongest;
}

Json::Value saveDefence(Json::Value& player, const std::string& kind, const LineUp& lineUp) {
    Json::Value& saved = player["lineUps"][kind];
    saved["pos"] = teamArray(lineUp.heroIds);
    saved["type"] = lineUp.formation;
    Json::Value result;
    result["isTrue"] = "ok";
    return result;
}

int formationLevel(const Json::Value& player, int formation) {
    return jsonInt(jsonMember(jsonMember(player, "formationLv"), std::to_string(formation).c_str()), "lv");
}

int powerOf(const Json::Value& player, const LineUp& lineUp) { return totalPower(forcesOf(player, lineUp, "")); }

Json::Value describeSide(const Json::Value& player, const LineUp& lineUp, const std::string& kind) {
    Json::Value side = forcesOf(player, lineUp, kind);
    for (const char* shown : {"nickname", "code", "interiorArr", "formationLv", "postInfo", "trainInfo"})
        side[shown] = player[shown];
    side["pos"] = teamArray(lineUp.heroIds);
    side["type"] = lineUp.formation;
    side["lv"] = formationLevel(player, lineUp.formation);
    side["CE"] = totalPower(side);
    return side;
}

void tellDuties(const Json::Value& side, const std::string& prefix, Json::Value& result) {
    result[prefix + "PostInfo"] = side["postInfo"];
    result[prefix + "TrainData"] = side["trainInfo"];
}

void describeBattle(const Json::Value& attacker, const Json::Value& defender, Json::Value& result) {
    result["fighterF"] = attacker;
    result["stepF"] = defender;
    tellDuties(attacker, "fighter", result);
    tellDuties(defender, "def", result);
}

std::vector<const Json::Value*> opponentsOf(const Json::Value& player, std::vector<const Json::Value*> others) {
    const auto strength = [](const Json::Value& one) { return powerOf(one, defenceOf(one, "arena")); };
    std::multimap<int, const Json::Value*> ladder;
    for (const Json::Value* other : others)
        if (!isSamePlayer(*other, player)) ladder.emplace(strength(*other), other);
    others.clear();
    for (const auto& [power, other] : ladder) others.push_back(other);
    const size_t weaker = std::distance(ladder.begin(), ladder.upper_bound(strength(player)));
    others.resize(std::min(others.size(), std::max(weaker + 1, kSteps)));
    std::reverse(others.begin(), others.end());
    others.resize(std::min(others.size(), kSteps));
    return others;
}

const Json::Value* opponentOfLevel(const Json::Value& player, const std::vector<const Json::Value*>& others,
                                   int level) {
    const auto distance = [level](const Json::Value* one) { return std::abs(jsonInt(*one, "LV") - level); };
    const Json::Value* nearest = nullptr;
    for (const Json::Value* other : others)
        if (!isSamePlayer(*other, player) && (!nearest || distance(other) < distance(nearest))) nearest = other;
    return nearest;
}
