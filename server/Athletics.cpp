// The athletics arena: one ladder for the server, on which a challenge is three rounds between
// line-ups. Whoever wins two takes the other's rank.
#include "server/Athletics.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/Equipment.h"
#include "server/FightRecords.h"
#include "server/Guilds.h"
#include "server/LineUps.h"
#include "server/RankRewards.h"
#include "server/Referee.h"
#include "server/RivalAttacks.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"

namespace {

constexpr const char* kKind = "blood";
constexpr int kRounds = 3, kOffered = 3;
constexpr int kChallengesADay = 5;
constexpr int kChangePrice = 200, kChangePause = 180;
constexpr int kRestAfterDefeat = 120;
constexpr int kStrides = 3; // by which the offered opponents lie apart, in turn
constexpr int kField = 50000;
constexpr int kWon = 1, kLost = -1;
constexpr const char* kOwnGear = ""; // in which everybody attacks
constexpr const char *kAttacks = "bloodAttacks", *kDefences = "bloodDefences";
constexpr const char *kRewardTable = "server_athletics_reward", *kRewardColumn = "reward";
constexpr long kFirstPay = kFirstMonday + 21 * kHour;
constexpr int kDefenceRecords = 2;
constexpr const char* kNoChallengeLeft = "今日挑战次数已用完。";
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

// Until he has chosen, his strongest generals.
LineUps defencesOf(const Json::Value& player) {
    const Json::Value& saved = athleticsOf(player);
    if (jsonMember(saved, "heroObj").isObject()) {
        LineUps chosen = readLineUps(saved["heroObj"], saved["formation"]);
        for (LineUp& lineUp : chosen) leaveOutVices(player, lineUp.heroIds);
        return chosen;
    }
    const std::vector<std::vector<int>> teams = strongestTeams(player, kRounds);
    const int formations = std::max<int>(serverTable("pvp_formation").size(), 1);
    LineUps lineUps;
    for (int round = 0; round < kRounds; ++round)
        lineUps[round] = {teams[round], 1 + (jsonInt(player, "LV") + round) % formations};
    return lineUps;
}

bool hasAttacked(const Json::Value& player) { return jsonMember(athleticsOf(player), "fightHeroObj").isObject(); }

// Those of his last challenge; until then he is offered his defences.
LineUps attacksOf(const Json::Value& player) {
    if (!hasAttacked(player)) return defencesOf(player);
    const Json::Value& saved = athleticsOf(player);
    LineUps attacks = readLineUps(saved["fightHeroObj"], saved["fightFormation"]);
    for (LineUp& lineUp : attacks) leaveOutVices(player, lineUp.heroIds);
    return attacks;
}

int strengthOf(const Json::Value& player, const LineUps& lineUps, const char* gear) {
    int strength = 0;
    for (const LineUp& lineUp : lineUps) strength += jsonInt(describeSide(player, lineUp, gear), "CE");
    return strength;
}

Json::Value saveDefences(Json::Value& player, const LineUps& lineUps) {
    Json::Value result;
    writeLineUps(lineUps, result["heroObj"], result["formation"]);
    for (const char* member : {"heroObj", "formation"}) player["athletics"][member] = result[member];
    if (!hasAttacked(player)) writeLineUps(lineUps, result["fightHeroObj"], result["fightFormation"]);
    result["CE"] = strengthOf(player, lineUps, kKind);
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

// --- the ladder -----------------------------------------------------------

// Codes from the first rank down, without whoever has deleted his account.
Json::Value& ladderOf(World& world) {
    Json::Value& ladder = world.shared("athletics")["ladder"];
    Json::Value kept(Json::arrayValue);
    for (const Json::Value& code : ladder)
        if (!world.hasDeletedAccount(code.asString())) kept.append(code);
    return ladder = kept;
}

// With the caller on it. It is founded by strength; who comes later begins at its foot.
Json::Value& ladderOf(ServerCall& call) {
    Json::Value& ladder = ladderOf(call.world);
    const Json::Value& code = call.player["code"];
    if (ladder.empty()) {
        std::multimap<int, Json::Value, std::greater<>> byPower;
        for (const Json::Value* player : call.world.players())
            if ((*player)["code"] != code) byPower.emplace(totalPower(*player), (*player)["code"]);
        for (const auto& [power, founder] : byPower) ladder.append(founder);
    }
    if (std::find(ladder.begin(), ladder.end(), code) != ladder.end()) return ladder;
    // A sample player may have climbed already.
    const unsigned last = ladder.size(), climbedTo = jsonInt(athleticsOf(call.player), "firstRank");
    ladder.insert(climbedTo > 0 ? std::min(climbedTo - 1, last) : last, code);
    return ladder;
}

int rankOf(const Json::Value& ladder, const Json::Value& code) {
    return 1 + static_cast<int>(std::distance(ladder.begin(), std::find(ladder.begin(), ladder.end(), code)));
}

// Those above him, the best first; near the top, those who follow him too. Each change of a day reaches further.
void offerOpponents(ServerCall& call, const Json::Value& ladder) {
    const int rank = rankOf(ladder, call.player["code"]);
    const int stride = 1 + jsonInt(call.player["today"], "athleticsChanges") % kStrides;
    const int last = static_cast<int>(ladder.size());
    std::set<int> ranks;
    const auto offer = [&](int other) { // whose account can't be read keeps his rank, and is not there
        if (other != rank && call.world.findPlayer(ladder[other - 1].asString())) ranks.insert(other);
    };
    for (int above = rank; above > 1 && ranks.size() < kOffered; above -= stride) offer(std::max(above - stride, 1));
    for (int below = rank + stride; below <= last && ranks.size() < kOffered; below += stride) offer(below);
    for (int other = 1; other <= last && ranks.size() < kOffered; ++other) offer(other);
    Json::Value& offered = call.player["athletics"]["offered"] = Json::arrayValue;
    for (const int other : ranks) {
        Json::Value& offer = offered.append(Json::objectValue);
        offer["code"] = ladder[other - 1];
        offer["rank"] = other;
    }
}

Json::Value describeOpponent(World& world, const Json::Value& player, int rank) {
    const LineUps defences = defencesOf(player);
    Json::Value opponent;
    opponent["name"] = player["nickname"];
    opponent["rank"] = rank;
    opponent["CE"] = strengthOf(player, defences, kKind);
    opponent["guildName"] = jsonText(guildOf(world, player), "name");
    opponent["winCount"] = jsonInt(jsonMember(player, "thisWeek"), "athleticsWins");
    writeLineUps(defences, opponent["heroObj"], opponent["formation"]);
    for (int round = 0; round < kRounds; ++round)
        opponent["formationLv"][key(round)]["lv"] = formationLevel(player, defences[round].formation);
    return opponent;
}

int challengesLeft(Json::Value& player) { return kChallengesADay - jsonInt(player["today"], "athleticsFights"); }

int pauseLeft(const ServerCall& call, const char* member, int pause) {
    return static_cast<int>(std::max(endOfWait(call.player["athletics"], member, pause, call.now) - call.now, 0L));
}

int changePauseLeft(const ServerCall& call) { return pauseLeft(call, "changeFrom", kChangePause); }
int restLeft(const ServerCall& call) { return pauseLeft(call, "fightFrom", kRestAfterDefeat); }

// Why he may not have other opponents; null when he has paid for them.
const char* payForChange(ServerCall& call, Json::Value& result) {
    if (changePauseLeft(call) > 0) return "请稍后再更换对手。";
    if (challengesLeft(call.player) <= 0) return kNoChallengeLeft; // tomorrow he is offered others anyway
    const int changes = jsonInt(call.player["today"], "athleticsChanges");
    if (changes > 0 && !payGoods(call.player, {{kGold, kChangePrice}}, result)) return "元宝不足。";
    call.player["today"]["athleticsChanges"] = changes + 1;
    call.player["athletics"]["changeFrom"] = static_cast<Json::Int64>(call.now + kChangePause);
    return nullptr;
}

// --- a fight ----------------------------------------------------------------

Json::Value describeFighter(const Json::Value& player, const LineUps& lineUps, const char* gear, int rank) {
    Json::Value side;
    side["nickname"] = player["nickname"];
    side["CE"] = strengthOf(player, lineUps, gear);
    side["rank"] = rank;
    writeLineUps(lineUps, side["pos"], side["type"]);
    return side;
}

// Who meets nobody has won without a fight.
std::optional<Fight> fightRound(ServerCall& call, const Json::Value& attacker, const LineUp& attack,
                                const Json::Value& defender, const LineUp& defence) {
    if (!attack.heroIds.empty() && !defence.heroIds.empty())
        return letFight(call, describeSide(attacker, attack, kOwnGear), describeSide(defender, defence, kKind), kField);
    Fight unopposed;
    unopposed.won = !attack.heroIds.empty();
    return unopposed;
}

void tellStanding(const std::set<int>& fallen, const std::string& round, Json::Value& side) {
    Json::Value& standing = side["status"][round] = side["pos"][round];
    for (Json::Value& general : standing) general = fallen.contains(general.asInt()) ? 0 : 1;
}

// Fights, gives the winner the better rank and keeps the record for both. The report is what the attacker
// reads; null when the call is refused.
Json::Value fight(ServerCall& call, Json::Value& ladder, const Json::Value& attacker, const LineUps& attacks,
                  const Json::Value& defender, long time) {
    const int rank = rankOf(ladder, attacker["code"]), defendersRank = rankOf(ladder, defender["code"]);
    const LineUps defences = defencesOf(defender);
    Json::Value report;
    report["fighterF"] = describeFighter(attacker, attacks, kOwnGear, rank);
    report["defenderF"] = describeFighter(defender, defences, kKind, defendersRank);
    int roundsWon = 0;
    std::vector<Json::Value> records;
    for (int round = 0; round < kRounds; ++round) {
        const std::optional<Fight> fought = fightRound(call, attacker, attacks[round], defender, defences[round]);
        if (!fought) return Json::Value();
        roundsWon += fought->won;
        tellStanding(fought->fallen, key(round), report["fighterF"]);
        tellStanding(fought->fallenDefenders, key(round), report["defenderF"]);
        records.push_back(fought->record);
    }
    const bool isWon = 2 * roundsWon > kRounds, rises = isWon && defendersRank < rank;
    report["status"] = isWon ? kWon : kLost;
    report["rankChange"] = rises ? rank - defendersRank : 0;
    if (rises) ladder[rank - 1].swap(ladder[defendersRank - 1]);
    if (isWon && weekOf(time) == weekOf(call.now))
        countUp((*call.world.changePlayer(jsonText(attacker, "code")))["thisWeek"], "athleticsWins");
    report["id"] =
        keepFight(call.world, {{kAttacks, jsonText(attacker, "code")}, {kDefences, jsonText(defender, "code")}}, report,
                  records, time);
    return report;
}

// Rivals from the ranks below him come for his own, as long as there are any.
void meetRivals(ServerCall& call, Json::Value& ladder) {
    constexpr int kReach = 5;
    for (const long time : rivalAttacks(call.player["athletics"]["attacked"], call.now)) {
        const int rank = rankOf(ladder, call.player["code"]), last = static_cast<int>(ladder.size());
        const int first = std::clamp(rank + 1, 1, std::max(last - kReach + 1, 1));
        std::vector<const Json::Value*> near;
        for (int other = first; other <= std::min(first + kReach - 1, last); ++other)
            if (const std::string code = ladder[other - 1].asString(); isRival(code))
                if (const Json::Value* rival = call.world.findPlayer(code)) near.push_back(rival);
        if (near.empty()) continue;
        const Json::Value& attacker = *near[static_cast<size_t>(time) % near.size()];
        if (fight(call, ladder, attacker, defencesOf(attacker), call.player, time).isNull())
            return goOnWithoutReferee(call);
    }
}

// --- what the screen asks ---------------------------------------------------

const ServesFunction getMyBloodInfo("getMyBloodInfo", [](ServerCall& call) {
    Json::Value result;
    if (const char* reason = jsonInt(call.fields, "flag") == 1 ? payForChange(call, result) : nullptr)
        return call.refuse(reason);
    Json::Value& ladder = ladderOf(call);
    meetRivals(call, ladder);
    offerOpponents(call, ladder);
    const Json::Value& own = athleticsOf(call.player);

    result["goodObj"] = lineUpGoods(call.player, kKind);
    const LineUps defences = defencesOf(call.player);
    writeLineUps(defences, result["heroObj"], result["formation"]);
    writeLineUps(attacksOf(call.player), result["fightHeroObj"], result["fightFormation"]);
    result["formationLv"] = jsonMember(call.player, "formationLv");
    result["myRank"] = rankOf(ladder, call.player["code"]);
    result["CE"] = strengthOf(call.player, defences, kKind);
    result["rankRewardCount"] = rewardOfRank(kRewardTable, kRewardColumn, jsonInt(result, "myRank"))[kArenaCoin];
    result["second"] = static_cast<int>(roundOf(kDay, call.now, kFirstPay).end - call.now);
    result["leftCount"] = challengesLeft(call.player);
    result["basicCount"] = kChallengesADay;
    result["freshCount"] = jsonInt(call.player["today"], "athleticsChanges");
    result["freshTime"] = changePauseLeft(call);
    result["fightTime"] = restLeft(call);
    for (int index = 0; index < static_cast<int>(own["offered"].size()); ++index) {
        const Json::Value& offer = own["offered"][index];
        if (const Json::Value* opponent = call.world.findPlayer(jsonText(offer, "code")))
            result["enemy"][key(index)] = describeOpponent(call.world, *opponent, jsonInt(offer, "rank"));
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

// --- a challenge ------------------------------------------------------------

// The one whom he was offered there; null when he or his rank is no longer the same.
const Json::Value* challengedBy(ServerCall& call, const Json::Value& ladder) {
    const Json::Value& offered = athleticsOf(call.player)["offered"];
    const int position = jsonInt(call.fields, "pos");
    if (position < 1 || position > static_cast<int>(offered.size())) return nullptr;
    const Json::Value& offer = offered[position - 1];
    const Json::Value* defender = call.world.findPlayer(jsonText(offer, "code"));
    const bool isSame = defender && rankOf(ladder, offer["code"]) == jsonInt(offer, "rank") &&
                        jsonText(*defender, "nickname") == jsonText(call.fields, "nickname");
    return isSame ? defender : nullptr;
}

const ServesFunction startBloodF("startBloodF", [](ServerCall& call) {
    if (challengesLeft(call.player) <= 0) return call.refuse(kNoChallengeLeft);
    if (restLeft(call) > 0) return call.refuse("部队正在休整，请稍后再战。");
    const LineUps attacks =
        readLineUps(jsonMember(call.fields, "fightHeroObj"), jsonMember(call.fields, "fightFormation"));
    if (!mayAttackWith(call.player, attacks)) return call.refuse(kBadLineUps);
    Json::Value& own = call.player["athletics"];
    writeLineUps(attacks, own["fightHeroObj"], own["fightFormation"]); // also when the opponent has changed

    Json::Value& ladder = ladderOf(call);
    const Json::Value* defender = challengedBy(call, ladder);
    if (!defender) {
        Json::Value stale;
        stale["refresh"] = 1;
        return stale;
    }
    Json::Value report = fight(call, ladder, call.player, attacks, *defender, call.now);
    if (report.isNull()) return report;

    countUp(call.player["today"], "athleticsFights");
    countDeed(call.player, "compete");
    call.world.shared("athletics")["fighters"][jsonText(call.player, "code")] = true;
    if (report["status"] == kWon)
        own.removeMember("changeFrom");
    else
        own["fightFrom"] = static_cast<Json::Int64>(call.now + kRestAfterDefeat);
    report["fightTime"] = restLeft(call);
    report["dayLeftCount"] = challengesLeft(call.player);
    return report;
});

// --- the records ------------------------------------------------------------

const ServesFunction myBloodRecord("myBloodRecord", [](ServerCall& call) {
    const bool listsDefences = jsonInt(call.fields, "type") == kDefenceRecords;
    Json::Value result;
    result["list"] = Json::arrayValue;
    for (Json::Value& fought :
         newestFights(call.world, {listsDefences ? kDefences : kAttacks, jsonText(call.player, "code")})) {
        fought["updatedAt"] = static_cast<int>(call.now - jsonLong(fought, "time"));
        fought.removeMember("time");
        if (listsDefences) fought["rankChange"] = -jsonInt(fought, "rankChange");
        result["list"].append(fought);
    }
    return result;
});

const ServesFunction bloodReplay("bloodReplay", [](ServerCall& call) {
    for (const char* list : {kAttacks, kDefences}) {
        Json::Value record = replayOf(call.world, {list, jsonText(call.player, "code")}, jsonText(call.fields, "warid"),
                                      jsonInt(call.fields, "num"));
        if (!record.isNull()) return record;
    }
    return call.refuse("此战报已不存在。");
});

// --- the pay ----------------------------------------------------------------

// Whoever has never challenged anybody gets nothing.
void payRanks(World& world, const Round&, long now) {
    std::vector<std::string> codes;
    const Json::Value& fighters = jsonMember(world.readShared("athletics"), "fighters");
    for (const Json::Value& code : ladderOf(world))
        codes.push_back(fighters.isMember(code.asString()) ? code.asString() : "");
    mailRankRewards(world, codes,
                    {"比武排名奖励", "主公在比武场名列第%d，特发此赏，请查收。", kRewardTable, kRewardColumn}, now);
}

const SettlesRounds pay("athletics", kDay, payRanks, kFirstPay);

} // namespace

int athleticsPower(const Json::Value& player) { return strengthOf(player, defencesOf(player), kKind); }
