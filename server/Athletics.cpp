// The athletics arena: one ladder for the server, on which a challenge is three rounds between
// line-ups. The stronger line-up takes a round, and who takes two takes the other's rank.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Equipment.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kKind = "blood";
constexpr int kRounds = 3, kOffered = 3;
constexpr int kChallengesADay = 5;
constexpr int kChangePrice = 200, kChangePause = 180;
constexpr int kStrides = 3; // by which the offered opponents lie apart, in turn
constexpr int kPercentALevel = 1;
constexpr unsigned kFightsKept = 20;
constexpr int kWon = 1, kLost = -1;
constexpr int kDefenceRecords = 2;
constexpr const char* kBadLineUps = "三个阵容各须一至五名己方武将，且不能重复。";

using LineUps = std::array<LineUp, kRounds>;

const Json::Value& athleticsOf(const Json::Value& player) { return jsonMember(player, "athletics"); }

std::string key(int index) { return std::to_string(index + 1); }

// --- line-ups -------------------------------------------------------------

LineUps readLineUps(const Json::Value& teams, const Json::Value& formations) {
    LineUps lineUps;
    std::map<int, int> formationOf = jsonIds(formations);
    for (int round = 0; round < kRounds; ++round)
        lineUps[round] = {heroIdsOf(jsonMember(teams, key(round).c_str())), formationOf[round]};
    return lineUps;
}

void writeLineUps(const LineUps& lineUps, Json::Value& teams, Json::Value& formations) {
    for (int round = 0; round < kRounds; ++round) {
        teams[key(round)] = teamArray(lineUps[round].heroIds);
        formations[round] = lineUps[round].formation;
    }
}

// Until he has chosen, his strongest generals are dealt out in turn.
LineUps defencesOf(const Json::Value& player) {
    const Json::Value& saved = athleticsOf(player);
    if (jsonMember(saved, "heroObj").isObject()) {
        LineUps chosen = readLineUps(saved["heroObj"], saved["formation"]);
        for (LineUp& lineUp : chosen) leaveOutVices(player, lineUp.heroIds);
        return chosen;
    }
    LineUps dealt;
    size_t turn = 0;
    for (const int heroId : strongestGenerals(player, kRounds * LineUp::kPlaces))
        dealt[turn++ % kRounds].heroIds.push_back(heroId);
    const int formations = std::max<int>(serverTable("pvp_formation").size(), 1);
    for (int round = 0; round < kRounds; ++round)
        dealt[round].formation = 1 + (jsonInt(player, "LV") + round) % formations;
    return dealt;
}

Json::Value saveDefences(Json::Value& player, const LineUps& lineUps) {
    Json::Value result;
    writeLineUps(lineUps, result["heroObj"], result["formation"]);
    for (const char* member : {"heroObj", "formation"}) player["athletics"][member] = result[member];
    return result;
}

bool mayAttackWith(const Json::Value& player, const LineUps& lineUps) {
    std::vector<int> everybody;
    for (const LineUp& lineUp : lineUps) {
        if (!isOwnTeam(player, lineUp.heroIds, LineUp::kPlaces)) return false;
        if (serverRow("pvp_formation", "id", lineUp.formation).isNull()) return false;
        everybody.insert(everybody.end(), lineUp.heroIds.begin(), lineUp.heroIds.end());
    }
    return mayFight(player, everybody, everybody.size());
}

int strengthOf(const Json::Value& player, const LineUp& lineUp) {
    const int64_t power = jsonInt(describeSide(player, lineUp, kKind), "CE");
    return static_cast<int>(power * (100 + kPercentALevel * formationLevel(player, lineUp.formation)) / 100);
}

int strengthOf(const Json::Value& player, const LineUps& lineUps) {
    int strength = 0;
    for (const LineUp& lineUp : lineUps) strength += strengthOf(player, lineUp);
    return strength;
}

// --- the ladder -----------------------------------------------------------

// Codes from the first rank down. It is founded by strength; who comes later begins at its foot.
Json::Value& ladderOf(ServerCall& call) {
    Json::Value& ladder = call.world.shared("athletics")["ladder"];
    const Json::Value& code = call.player["code"];
    if (ladder.empty()) {
        std::multimap<int, Json::Value, std::greater<>> byPower;
        for (const Json::Value* player : call.world.players())
            if ((*player)["code"] != code) byPower.emplace(totalPower(*player), (*player)["code"]);
        for (const auto& [power, founder] : byPower) ladder.append(founder);
    }
    if (std::find(ladder.begin(), ladder.end(), code) == ladder.end()) ladder.append(code);
    return ladder;
}

int rankOf(const Json::Value& ladder, const Json::Value& code) {
    return 1 + static_cast<int>(std::distance(ladder.begin(), std::find(ladder.begin(), ladder.end(), code)));
}

// Those above him, the best first; near the top, those who follow him too.
void offerOpponents(ServerCall& call, const Json::Value& ladder) {
    const int rank = rankOf(ladder, call.player["code"]);
    const int stride = 1 + jsonInt(call.player["today"], "athleticsChanges") % kStrides;
    std::set<int> ranks;
    for (int step = 1; step <= kOffered && rank - step * stride >= 1; ++step) ranks.insert(rank - step * stride);
    for (int other = 1; other <= static_cast<int>(ladder.size()) && ranks.size() < kOffered; ++other)
        if (other != rank) ranks.insert(other);
    Json::Value& offered = call.player["athletics"]["offered"] = Json::arrayValue;
    for (const int other : ranks) {
        Json::Value& offer = offered.append(Json::objectValue);
        offer["code"] = ladder[other - 1];
        offer["rank"] = other;
    }
}

Json::Value describeOpponent(const Json::Value& player, int rank) {
    const LineUps defences = defencesOf(player);
    Json::Value opponent;
    opponent["name"] = player["nickname"];
    opponent["rank"] = rank;
    opponent["CE"] = strengthOf(player, defences);
    opponent["winCount"] = jsonInt(jsonMember(player, "thisWeek"), "athleticsWins");
    writeLineUps(defences, opponent["heroObj"], opponent["formation"]);
    for (int round = 0; round < kRounds; ++round)
        opponent["formationLv"][key(round)]["lv"] = formationLevel(player, defences[round].formation);
    return opponent;
}

int challengesLeft(Json::Value& player) { return kChallengesADay - jsonInt(player["today"], "athleticsFights"); }

int changePauseLeft(const ServerCall& call) {
    return static_cast<int>(std::max<int64_t>(jsonLong(athleticsOf(call.player), "changeFrom") - call.now, 0));
}

// Why he may not have other opponents; null when he has paid for them.
const char* payForChange(ServerCall& call) {
    if (changePauseLeft(call) > 0) return "请稍后再更换对手。";
    const int changes = jsonInt(call.player["today"], "athleticsChanges");
    if (changes > 0 && !takeGoods(call.player, {{kGold, kChangePrice}})) return "元宝不足。";
    call.player["today"]["athleticsChanges"] = changes + 1;
    call.player["athletics"]["changeFrom"] = static_cast<Json::Int64>(call.now + kChangePause);
    return nullptr;
}

const ServesFunction getMyBloodInfo("getMyBloodInfo", [](ServerCall& call) {
    if (const char* reason = jsonInt(call.fields, "flag") == 1 ? payForChange(call) : nullptr)
        return call.refuse(reason);
    const Json::Value& ladder = ladderOf(call);
    offerOpponents(call, ladder);
    const Json::Value& own = athleticsOf(call.player);

    Json::Value result;
    result["goodObj"] = lineUpGoods(call.player, kKind);
    const LineUps defences = defencesOf(call.player);
    writeLineUps(defences, result["heroObj"], result["formation"]);
    for (const char* member : {"fightHeroObj", "fightFormation"}) result[member] = own[member];
    result["formationLv"] = jsonMember(call.player, "formationLv");
    result["myRank"] = rankOf(ladder, call.player["code"]);
    result["CE"] = strengthOf(call.player, defences);
    result["leftCount"] = challengesLeft(call.player);
    result["basicCount"] = kChallengesADay;
    result["freshCount"] = jsonInt(call.player["today"], "athleticsChanges");
    result["freshTime"] = changePauseLeft(call);
    for (int index = 0; index < static_cast<int>(own["offered"].size()); ++index) {
        const Json::Value& offer = own["offered"][index];
        if (const Json::Value* opponent = call.world.findPlayer(jsonText(offer, "code")))
            result["enemy"][key(index)] = describeOpponent(*opponent, jsonInt(offer, "rank"));
    }
    return result;
});

// --- the defence ----------------------------------------------------------

// Who joins this line-up leaves the one that he stood in.
const ServesFunction deployBloodHeroes("deployBloodHeroes", [](ServerCall& call) {
    const int number = jsonInt(call.fields, "no");
    if (number < 1 || number > kRounds) return call.refuse("没有此阵容。");
    const std::optional<LineUp> chosen = readLineUp(call, "arr", "type");
    if (!chosen) return Json::Value();
    LineUps defences = defencesOf(call.player);
    for (LineUp& other : defences)
        for (const int heroId : chosen->heroIds) std::erase(other.heroIds, heroId);
    defences[number - 1] = *chosen;
    return saveDefences(call.player, defences);
});

// "newOrder" names the new place of each line-up.
const ServesFunction quickChangeHero("quickChangeHero", [](ServerCall& call) {
    const std::vector<int> places = heroIdsOf(jsonMember(call.fields, "newOrder"));
    if (!std::ranges::is_permutation(places, std::array{1, 2, 3})) return call.refuse("请为三个阵容排定顺序。");
    const LineUps former = defencesOf(call.player);
    LineUps defences;
    for (int round = 0; round < kRounds; ++round) defences[places[round] - 1] = former[round];
    return saveDefences(call.player, defences);
});

// --- a challenge ----------------------------------------------------------

Json::Value describeFighter(const Json::Value& player, const LineUps& lineUps) {
    Json::Value side;
    side["nickname"] = player["nickname"];
    side["CE"] = strengthOf(player, lineUps);
    writeLineUps(lineUps, side["pos"], side["type"]);
    return side;
}

// A round's loser falls to the last man. A tie goes to the defender.
Json::Value fight(const Json::Value& attacker, const LineUps& attacks, const Json::Value& defender) {
    const LineUps defences = defencesOf(defender);
    Json::Value report;
    report["fighterF"] = describeFighter(attacker, attacks);
    report["defenderF"] = describeFighter(defender, defences);
    int roundsWon = 0;
    for (int round = 0; round < kRounds; ++round) {
        const bool isWon = strengthOf(attacker, attacks[round]) > strengthOf(defender, defences[round]);
        roundsWon += isWon;
        for (const auto& [name, stands] : {std::pair{"fighterF", isWon}, {"defenderF", !isWon}}) {
            Json::Value& standing = report[name]["status"][key(round)] = report[name]["pos"][key(round)];
            for (Json::Value& general : standing) general = stands ? 1 : 0;
        }
    }
    report["status"] = 2 * roundsWon > kRounds ? kWon : kLost;
    return report;
}

void keepReport(Json::Value& player, const char* list, Json::Value report, long now) {
    report["time"] = static_cast<Json::Int64>(now);
    Json::Value& reports = player["athletics"][list];
    reports.append(report);
    if (reports.size() > kFightsKept) reports.removeIndex(0, nullptr);
}

void countUp(Json::Value& counts, const char* name) { counts[name] = jsonInt(counts, name) + 1; }

const ServesFunction startBloodF("startBloodF", [](ServerCall& call) {
    if (challengesLeft(call.player) <= 0) return call.refuse("今日挑战次数已用完。");
    const LineUps attacks =
        readLineUps(jsonMember(call.fields, "fightHeroObj"), jsonMember(call.fields, "fightFormation"));
    if (!mayAttackWith(call.player, attacks)) return call.refuse(kBadLineUps);

    Json::Value& ladder = ladderOf(call);
    Json::Value& own = call.player["athletics"];
    const Json::Value offer = own["offered"].get(static_cast<unsigned>(jsonInt(call.fields, "pos")) - 1, {});
    Json::Value* defender = call.world.changePlayer(jsonText(offer, "code"));
    int rank = rankOf(ladder, call.player["code"]), defendersRank = rankOf(ladder, offer["code"]);
    if (!defender || defendersRank != jsonInt(offer, "rank") ||
        jsonText(*defender, "nickname") != jsonText(call.fields, "nickname")) {
        Json::Value stale;
        stale["refresh"] = 1;
        return stale;
    }

    writeLineUps(attacks, own["fightHeroObj"], own["fightFormation"]);
    countUp(call.player["today"], "athleticsFights");
    Json::Value report = fight(call.player, attacks, *defender);
    const bool isWon = report["status"] == kWon, rises = isWon && defendersRank < rank;
    if (isWon) countUp(call.player["thisWeek"], "athleticsWins");
    report["rankChange"] = rises ? rank - defendersRank : 0;
    if (rises) {
        ladder[rank - 1].swap(ladder[defendersRank - 1]);
        std::swap(rank, defendersRank);
    }
    report["fighterF"]["rank"] = rank;
    report["defenderF"]["rank"] = defendersRank;
    keepReport(call.player, "attacks", report, call.now);
    keepReport(*defender, "defences", report, call.now);
    report["dayLeftCount"] = challengesLeft(call.player);
    return report;
});

const ServesFunction myBloodRecord("myBloodRecord", [](ServerCall& call) {
    const Json::Value& reports =
        jsonMember(athleticsOf(call.player), jsonInt(call.fields, "type") == kDefenceRecords ? "defences" : "attacks");
    Json::Value result;
    result["list"] = Json::arrayValue;
    for (int index = static_cast<int>(reports.size()) - 1; index >= 0; --index) {
        Json::Value& listed = result["list"].append(reports[index]);
        listed["updatedAt"] = static_cast<int>(call.now - jsonLong(listed, "time"));
        listed.removeMember("time");
    }
    return result;
});

} // namespace
