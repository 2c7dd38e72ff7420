// The cross-server war. Until Monday noon the last week's ranking stands; until midnight everybody may set
// his line-up, or leave it as it was in an earlier round; then those who have one challenge each other's
// until the week is over. The others watch.
#include "server/CrossServerWar.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Duels.h"
#include "server/Equipment.h"
#include "server/FightRecords.h"
#include "server/FormOrder.h"
#include "server/GeneralRoles.h"
#include "server/Ladders.h"
#include "server/LineUpBattles.h"
#include "server/LineUps.h"
#include "server/RankRewards.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"

namespace {

// Runs a weekly contest whose phase follows from the clock alone. Results of players' fights are
// kept per round and per code under the shared "crossServerWar"; the rivals' unseen fights are
// worked out anew from the time, and crossServerRanking adds both and sorts them whenever a reply
// needs it. A challenge takes two calls: highEnterWar checks it and notes opponent, round and
// formation in "openWar"; highWarSuccess closes that war, books the points with bookFight and
// files the fight with keepRecord. When a round is over, payRound mails rewards from the same
// ranking.
constexpr const char* kKind = "high"; // of line-ups and their gear
constexpr int kField = 4002;
// Offsets from the round's start: with a start on Monday at 0:00, line-ups open at 12:00 and
// fights begin on Tuesday at 0:00.
constexpr long kLineUpsFrom = 12 * kHour, kFightsFrom = kDay;

constexpr int kWinPoints = 15, kFailPoints = -10; // of the challenger
constexpr int kBeatenPoints = -5;                 // of whose line-up he has beaten
// Bounds for what the client reports of a fight; without them one report could distort the sums
// that break ties in the ranking.
constexpr int kMostRounds = 99, kLongestFight = 2 * kHour;

enum class Phase { lastRanking, lineUps, fights };

// A limit belongs to the phase that it opens: at exactly 12:00 line-ups can be set. There is no
// phase for a round that is over, so the round has to be the one that holds now.
Phase phaseOf(const Round& round, long now) {
    if (now < round.start + kLineUpsFrom) return Phase::lastRanking;
    return now < round.start + kFightsFrom ? Phase::lineUps : Phase::fights;
}

// --- teams --------------------------------------------------------------------

bool hasLineUp(const Json::Value& player) {
    // A saved line-up whose places are all empty counts as none.
    return !heroIdsOf(jsonMember(jsonMember(jsonMember(player, "lineUps"), kKind), "pos")).empty();
}

// Rivals take part even without a saved line-up.
bool takesPart(const Json::Value& player) { return isRival(jsonText(player, "code")) || hasLineUp(player); }

LineUp lineUpOf(const Json::Value& player) { return defenceOf(player, kKind); }

// --- the standings ------------------------------------------------------------

// By code. Only this round's and the last one's are kept.
Json::Value& standingsOf(World& world, const Round& round) {
    // This is the access for writing: it creates what is missing and prunes. In round 42 the
    // standings of 41 stay, for Monday's list and the rewards, and those of 40 go. getMemberNames
    // returns a copy, so removing members inside the loop is harmless.
    Json::Value& rounds = world.shared("crossServerWar")["standings"];
    for (const std::string& number : rounds.getMemberNames())
        if (std::atol(number.c_str()) < round.number - 1) rounds.removeMember(number);
    return rounds[std::to_string(round.number)];
}

// The access for reading: it neither creates a round nor prunes old ones.
const Json::Value& knownStandings(World& world, const Round& round) {
    return jsonMember(jsonMember(world.readShared("crossServerWar"), "standings"),
                      std::to_string(round.number).c_str());
}

// The floor of 0 applies after each fight, so the order of fights matters: a loss at 5 points
// leaves 0, not -5, and a victory after it gives 15.
void addFight(CrossServerStanding& standing, bool won, int rounds, int time) {
    ++(won ? standing.wins : standing.losses);
    standing.rounds += rounds;
    standing.time += time;
    standing.score = std::max(standing.score + (won ? kWinPoints : kFailPoints), 0);
}

// Nobody plays the rivals: they fight their challenges of each day from midnight on, each at hours
// of his own, and the stronger win more of them.
void addRivalFights(CrossServerStanding& standing, int index, const Round& round, long now) {
    // Fights start four hours apart, and each rival lags 97 seconds per index: rival 10 begins his
    // first at 0:16:10.
    constexpr long kBetween = 4 * kHour, kApart = 97;
    constexpr long kScatter = 43, kDayStep = 31, kFightStep = 7, kRivalStep = 17;
    constexpr int kFewestRounds = 4, kRoundScatter = 9, kSecondsARound = 38;
    for (long day = round.start + kFightsFrom; day < round.end; day += kDay)
        for (long fight = 0; fight < kDuelsADay; ++fight) {
            // What has not begun yet is left out, so a rival's standing grows in the course of the
            // week.
            if (day + fight * kBetween + index * kApart > now) return;
            // Fixed by day, fight and rival, so each call finds the same results and nothing has
            // to be stored. For day number 100, fight 1 and rival 20: 3100 + 7 + 340 = 3447, and
            // modulo 43 that is 7. As 7 < 20 he wins, in 4 + 7 = 11 rounds and 11 * 38 + 7 = 425
            // seconds.
            const auto luck =
                static_cast<int>((dayOf(day) * kDayStep + fight * kFightStep + index * kRivalStep) % kScatter);
            const int rounds = kFewestRounds + luck % kRoundScatter;
            addFight(standing, luck < index, rounds, rounds * kSecondsARound + luck);
        }
}

// Keeps a pointer to the player, who must outlive the standing. For a rival the unseen fights come
// first and the booked ones are added; for others the sums start at 0.
CrossServerStanding standingOf(const Json::Value& player, const Json::Value& known, const Round& round, long now) {
    CrossServerStanding standing{.player = &player};
    const std::string code = jsonText(player, "code");
    if (isRival(code)) addRivalFights(standing, rivalIndex(code), round, now);
    const Json::Value& fought = jsonMember(known, code.c_str());
    standing.wins += jsonInt(fought, "wins");
    standing.losses += jsonInt(fought, "losses");
    standing.rounds += jsonInt(fought, "rounds");
    standing.time += jsonInt(fought, "time");
    standing.defeats = jsonInt(fought, "defeats");
    // A rival's booked score may be negative: 40 points won unseen and three defeats at -5 make
    // 25. The floor is applied to the sum.
    standing.score = std::max(standing.score + jsonInt(fought, "score"), 0);
    return standing;
}

// Who was beaten but began no fight himself gets nothing. As those without a fight are sorted
// last, leaving them out opens no gap, and a code's place in the list still matches its rank.
void payRound(World& world, const Round& over, long now) {
    std::vector<std::string> codes;
    for (const CrossServerStanding& standing : crossServerRanking(world, over, now))
        if (standing.hasFought()) codes.push_back(jsonText(*standing.player, "code"));
    mailRankRewards(
        world, codes,
        {"跨服对弈奖励", "上周的跨服对弈已经结束，主公排名第%d。奖励请查收。", "world_pvprank_reward", "reward"}, now);
}

const SettlesRounds pay("crossServerPay", kWeek, payRound);

// --- what the replies list --------------------------------------------------------

Json::Value entryOf(const CrossServerStanding& standing) {
    Json::Value entry;
    entry["rank"] = standing.rank;
    entry["nickname"] = (*standing.player)["nickname"];
    entry["serverName"] = homeServer(*standing.player);
    // Shown, but not what decides the rank: that goes by victories first.
    entry["score_total"] = standing.score;
    entry["winCount"] = standing.wins;
    // Defeats of his line-up count here too, so this can be above 0 for somebody who has
    // challenged nobody.
    entry["failCount"] = standing.losses + standing.defeats;
    entry["round_total"] = standing.rounds;
    entry["time_total"] = standing.time;
    return entry;
}

// Writes three members into the record: the heroes under the name given by "team", and beside them
// "type" and "formationLv".
void tellLineUp(const Json::Value& player, const char* team, Json::Value& record) {
    const LineUp lineUp = lineUpOf(player);
    record[team] = teamArray(lineUp.heroIds);
    record["type"] = lineUp.formation;
    record["formationLv"] = jsonMember(player, "formationLv");
}

Json::Value tellLastRanking(ServerCall& call, const Round& round) {
    Json::Value result;
    result["is"] = false;
    // Seconds until line-ups can be set.
    result["endTime"] = static_cast<int>(round.start + kLineUpsFrom - call.now);
    result["arr"] = Json::arrayValue;
    // Stays 0 if the loop doesn't find the caller in last week's ranking.
    result["myRank"]["rank"] = 0;
    // One second before this round's start lies in the previous week, which is how that round is
    // found.
    for (const CrossServerStanding& standing :
         crossServerRanking(call.world, roundOf(kWeek, round.start - 1), call.now)) {
        const Json::Value& entry = result["arr"].append(entryOf(standing));
        if ((*standing.player)["code"] == call.player["code"]) result["myRank"] = entry;
    }
    return result;
}

// The caller's own counts are copied beside the list. Without a line-up he is not in a running
// round's ranking, and the reply has no counts.
void tellPlayers(ServerCall& call, const Round& round, bool withLineUps, Json::Value& result) {
    result["arr"] = Json::arrayValue;
    for (const CrossServerStanding& standing : crossServerRanking(call.world, round, call.now)) {
        Json::Value& entry = result["arr"].append(entryOf(standing));
        if (withLineUps) tellLineUp(*standing.player, "heroes", entry);
        if ((*standing.player)["code"] != call.player["code"]) continue;
        for (const char* count : {"winCount", "failCount"}) result[count] = entry[count];
    }
}

int duelsToday(const ServerCall& call) {
    return jsonInt(jsonMember(jsonMember(call.player, "today"), "duels"), kCrossServerLadder);
}

// --- fights -----------------------------------------------------------------------

// Who is beaten loses points, and can't be challenged again by the same player in this round.
void bookFight(ServerCall& call, const Json::Value& opponent, bool won, int rounds, int time) {
    // Books into the round of call.now, so the caller must have made sure that the fight belongs
    // to it.
    Json::Value& standings = standingsOf(call.world, roundOf(kWeek, call.now));
    Json::Value& own = standings[jsonText(call.player, "code")];
    countUp(own, won ? "wins" : "losses");
    countUp(own, "rounds", rounds);
    countUp(own, "time", time);
    own["score"] = std::max(jsonInt(own, "score") + (won ? kWinPoints : kFailPoints), 0);
    if (!won) return;
    // obstacle reads this list to refuse a second challenge, and highGetInfo to name those already
    // beaten.
    own["beaten"].append(opponent["code"]);
    // Creates an entry for an opponent who has not fought yet; by it he still appears in the
    // ranking after the round is over.
    Json::Value& beaten = standings[jsonText(opponent, "code")];
    countUp(beaten, "defeats");
    countUp(beaten, "score", kBeatenPoints);
    // Only a rival's may fall below 0: it is added to what he has won unseen.
    if (!isRival(jsonText(opponent, "code"))) beaten["score"] = std::max(jsonInt(beaten, "score"), 0);
}

// Filed under both codes, so either side finds it. The challenger's team is the one he sent for
// this fight, the defender's is his saved line-up.
void keepRecord(ServerCall& call, const Json::Value& opponent, const LineUp& team, bool won, int rounds, int time) {
    const std::string attacker = jsonText(call.player, "code"), defender = jsonText(opponent, "code");
    Json::Value shown;
    shown["attacker"] = attacker;
    shown["fighterF"] = shownSide(call.player, team);
    shown["defenderF"] = shownSide(opponent, lineUpOf(opponent));
    shown["statu"] = won ? 1 : -1;
    if (won) shown["winScore"] = kWinPoints;
    // The nominal loss: an opponent who stood at 0 loses nothing, and -5 is shown all the same. A
    // lost challenge carries no points here; highGetFightRecord hands kFailPoints to shownFights
    // instead.
    if (won) shown["failScore"] = kBeatenPoints;
    shown["round"] = rounds;
    shown["seconds"] = time;
    keepFight(call.world, {{kKind, attacker}, {kKind, defender}}, shown, {}, call.now);
}

// The veteran has fought in this round before he first looks, and lost to the stronger.
void bookSampleFights(ServerCall& call, const Round& round) {
    constexpr int kStronger = 30, kRounds = 8, kTime = 312;
    Json::Value opponents;
    // The order matters: removeMember takes the list out of the player, which keeps the fights
    // from being booked twice, and the phase is tested first so that a look before Tuesday doesn't
    // use it up.
    if (phaseOf(round, call.now) != Phase::fights || !call.player.removeMember("sampleFights", &opponents)) return;
    for (const Json::Value& index : opponents) {
        const Json::Value* opponent = call.world.findPlayer(rivalCode(index.asInt()));
        if (!opponent) continue;
        const bool won = index.asInt() < kStronger;
        bookFight(call, *opponent, won, kRounds, kTime);
        keepRecord(call, *opponent, lineUpOf(call.player), won, kRounds, kTime);
    }
}

// --- the round --------------------------------------------------------------------

const ServesFunction highGetInfo("highGetInfo", [](ServerCall& call) {
    if (!jsonBool(call.player, "isHighOpen")) return Json::Value(Json::objectValue);
    loseLeftDuel(call);
    const Round round = roundOf(kWeek, call.now);
    const Phase phase = phaseOf(round, call.now);
    if (phase == Phase::lastRanking) return tellLastRanking(call, round);
    // Before the ranking is told, so that this reply already counts them.
    bookSampleFights(call, round);

    Json::Value result;
    result["is"] = true;
    // 0 once the fights have begun; on Monday at 18:00 it is 21600.
    result["startTime"] = static_cast<int>(std::max(round.start + kFightsFrom - call.now, 0L));
    result["endTime"] = static_cast<int>(round.end - call.now);
    result["heroes"] = Json::arrayValue;
    // Before the fights begin, somebody without a line-up can still set one and is no watcher. A
    // watcher isn't told the others' teams.
    const bool isIn = hasLineUp(call.player), watches = !isIn && phase == Phase::fights;
    result["watcher"] = watches;
    tellPlayers(call, round, !watches, result);
    if (watches) return result;

    if (isIn) {
        tellLineUp(call.player, "heroes", result);
        result["fightHeroes"] = result["heroes"];
    }
    // The client sends this back with a challenge, and obstacle compares it with the running
    // round.
    result["id"] = std::to_string(round.number);
    result["warID"] = kField;
    result["cost"] = false; // a team is limited by its grades
    for (const int grade : kTeamGrades) result["heroLimit"].append(grade);
    result["basicCount"] = kDuelsADay;
    result["fightCount"] = duelsToday(call);
    result["winArr"] = Json::arrayValue;
    const Json::Value& own = jsonMember(knownStandings(call.world, round), jsonText(call.player, "code").c_str());
    // A code whose player is no longer found is skipped.
    for (const Json::Value& code : jsonMember(own, "beaten"))
        if (const Json::Value* beaten = call.world.findPlayer(code.asString()))
            result["winArr"].append((*beaten)["nickname"]);
    return result;
});

// --- the line-up ------------------------------------------------------------------

const ServesFunction highGetFormation("highGetFormation", [](ServerCall& call) {
    Json::Value result;
    result["goodObj"] = lineUpGoods(call.player, kKind);
    if (hasLineUp(call.player)) tellLineUp(call.player, "fightHeroes", result);
    // Told apart from tellLineUp, so that a player without a line-up gets it too.
    result["formationLv"] = jsonMember(call.player, "formationLv");
    return result;
});

const ServesFunction highSaveFormation("highSaveFormation", [](ServerCall& call) {
    if (phaseOf(roundOf(kWeek, call.now), call.now) != Phase::lineUps)
        return call.refuse("每周一中午至午夜可以更改阵容。");
    const std::optional<LineUp> lineUp = readGradedLineUp(call, "posObj", "type");
    return lineUp ? saveDefence(call.player, kKind, *lineUp) : Json::Value();
});

// --- a challenge --------------------------------------------------------------------

// Why he may not challenge that player now; null when he may.
const char* obstacle(ServerCall& call, const Round& round, const Json::Value* opponent) {
    // The id catches a screen left open since an earlier week: its number no longer matches.
    if (phaseOf(round, call.now) != Phase::fights || jsonText(call.fields, "id") != std::to_string(round.number))
        return "本轮对弈尚未开始，或已经结束。";
    if (!hasLineUp(call.player)) return "主公未在开战前布阵，本轮只能观战。";
    // The null test must come first, as the last test reads the opponent. The caller himself is
    // recognised by his address.
    if (!opponent || opponent == &call.player || !takesPart(*opponent)) return kNoOpponent;
    const Json::Value& own = jsonMember(knownStandings(call.world, round), jsonText(call.player, "code").c_str());
    for (const Json::Value& beaten : jsonMember(own, "beaten"))
        if (beaten == (*opponent)["code"]) return "本轮已经战胜过这名对手。";
    return duelsToday(call) < kDuelsADay ? nullptr : "今日的挑战次数已用完。";
}

const ServesFunction highEnterWar("highEnterWar", [](ServerCall& call) {
    const Round round = roundOf(kWeek, call.now);
    const Json::Value* opponent = call.world.findByNickname(jsonText(call.fields, "nickname"));
    if (const char* reason = obstacle(call, round, opponent)) return call.refuse(reason);
    const std::optional<LineUp> team = readGradedLineUp(call, "fightHeroes", "fightUseType");
    if (!team) return Json::Value();

    // Counted at the start, so a fight that is broken off still uses up one of the day's
    // challenges.
    call.player["today"]["duels"][kCrossServerLadder] = duelsToday(call) + 1;
    Json::Value result = beginWar(call, War::find(kField), team->heroIds);
    // highWarSuccess reads these notes back, so the end of a fight doesn't depend on the client
    // naming opponent or round.
    Json::Value& open = call.player["openWar"];
    open["ladder"] = kCrossServerLadder;
    open["round"] = Json::Int64(round.number);
    open["opponent"] = (*opponent)["code"];
    open["type"] = team->formation;
    describeBattle(describeSide(call.player, *team, ""), describeSide(*opponent, lineUpOf(*opponent), kKind), result);
    result["firstRandom"] = jsonInt(result["fighterF"], "CE") <= jsonInt(result["stepF"], "CE"); // the weaker opens
    return result;
});

const FormOrder reportForm("highWarSuccess", "gameToken&id&s&round&time");

const ServesFunction highWarSuccess("highWarSuccess", [](ServerCall& call) {
    // A copy, taken before closeWar, so that the opponent, round and type read below don't depend
    // on what that leaves in the player.
    const Json::Value open = jsonMember(call.player, "openWar");
    const std::optional<FoughtWar> fought = closeWar(call, kCrossServerLadder);
    if (!fought) return Json::Value();

    const Round round = roundOf(kWeek, call.now);
    const Json::Value* opponent = call.world.findPlayer(jsonText(open, "opponent"));
    // What ends after its round counts in none.
    if (opponent && jsonLong(open, "round") == round.number) {
        // A reported 0 becomes 1 round, and 500 become 99.
        const int rounds = std::clamp(jsonInt(call.fields, "round"), 1, kMostRounds);
        const int time = std::clamp(jsonInt(call.fields, "time"), 0, kLongestFight);
        bookFight(call, *opponent, fought->won, rounds, time);
        keepRecord(call, *opponent, {fought->team, jsonInt(open, "type")}, fought->won, rounds, time);
    }
    Json::Value result;
    // Ranked after the booking, so the reply shows the place that this fight has led to.
    for (const CrossServerStanding& standing : crossServerRanking(call.world, round, call.now)) {
        if ((*standing.player)["code"] != call.player["code"]) continue;
        result["rank"] = standing.rank;
        result["winc"] = standing.wins;
        result["lostc"] = standing.losses + standing.defeats;
    }
    // Outside the test of the round: a victory counts for the task even when it came too late for
    // the standings.
    if (fought->won) furtherGeneralTask(call, fought->team, kLadderTaskPoints, result);
    return result;
});

const ServesFunction highGetFightRecord("highGetFightRecord",
                                        [](ServerCall& call) { return shownFights(call, kKind, kFailPoints); });

} // namespace

// While a round runs, the present line-up decides who is listed. Afterwards only rivals and those
// with a booked entry are, since a line-up may have been changed since.
std::vector<CrossServerStanding> crossServerRanking(World& world, const Round& round, long now) {
    const Json::Value& known = knownStandings(world, round);
    std::vector<CrossServerStanding> ranking;
    for (const Json::Value* player : world.players()) {
        const std::string code = jsonText(*player, "code");
        const bool wasIn = isRival(code) || known.isMember(code);
        if (now < round.end ? takesPart(*player) : wasIn) ranking.push_back(standingOf(*player, known, round, now));
    }
    // Ascending order, so what should be high is negated, and false puts those who have fought
    // first. With 9 victories each, 80 rounds stand above 95. Level and nickname settle what is
    // still equal.
    std::ranges::sort(ranking, {}, [](const CrossServerStanding& each) {
        return std::tuple(!each.hasFought(), -each.wins, each.rounds, each.time, -jsonInt(*each.player, "LV"),
                          jsonText(*each.player, "nickname"));
    });
    int rank = 0;
    for (CrossServerStanding& standing : ranking) standing.rank = ++rank;
    return ranking;
}

// Two thirds of the rivals have come from other servers.
std::string homeServer(const Json::Value& player) {
    const std::string code = jsonText(player, "code");
    const Json::Value& servers = serverTable("server_area");
    // With a table of 3 rows, rival 7 gets row 1. An empty table must not reach the modulo, which
    // would divide by 0.
    const Json::Value& home = isRival(code) && !servers.empty()
                                  ? servers[static_cast<unsigned>(rivalIndex(code)) % servers.size()]
                                  : serverRow("server_area", "id", jsonInt(player, "originServerID"));
    return jsonText(home, "name");
}
