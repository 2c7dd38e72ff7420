// The arena and the glorious war: ladders by score, on which a player challenges one of three others. Both
// have the same rules, and their own defences, scores, records and pay; a `Mode` says what differs. The opponents of an
// opening reply are kept until one of them has been challenged, and rivals attack a defence when its owner next looks.
#include "server/Arena.h"

#include "data/ArenaRules.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Achievements.h"
#include "server/Belongings.h"
#include "server/Duels.h"
#include "server/Equipment.h"
#include "server/FightRecords.h"
#include "server/FormOrder.h"
#include "server/GeneralRoles.h"
#include "server/Ladders.h"
#include "server/LineUpBattles.h"
#include "server/Mail.h"
#include "server/RankRewards.h"
#include "server/Referee.h"
#include "server/RivalAttacks.h"
#include "server/SamplePlayers.h"
#include "server/Secrets.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"

namespace {

struct Mode {
    int round; // as "curRound" numbers them
    const char *kind, *ladder;
    const char *divisions, *places; // the tables of their pay
    std::vector<int> fields;        // that take turns by the day
    bool limitsGrades;
    const char *title, *divisionMail, *placeMail;
};
const Mode kArena{0,
                  "arena",
                  kArenaLadder,
                  "rank_reward",
                  "ladder_reward",
                  {4000, 4003, 4004},
                  false,
                  "竞技场奖励",
                  "主公在竞技场的段位为%s，特发今日之赏，请查收。",
                  "上周主公在竞技场名列第%d，特发此赏，请查收。"};
const Mode kGlorious{1,
                     "glorious",
                     kGloriousLadder,
                     "rank_honor",
                     "honor_reward",
                     {4001, 4005},
                     true,
                     "荣耀竞技奖励",
                     "主公在荣耀竞技的段位为%s，特发今日之赏，请查收。",
                     "上周主公在荣耀竞技名列第%d，特发此赏，请查收。"};

constexpr int kCardPoints[kArenaCards] = {20, 15, 10}; // for beating the opponent on each card
constexpr int kVictorySilver = 500;
constexpr int kGloriousDivision = 3;
constexpr int kRivalsCard = 2; // on which a rival has the defender whom he attacks
constexpr long kTurn = 2 * kHour;
constexpr int kMostListed = 100;

// --- what the records hold ------------------------------------------------------

const Json::Value& ladderOf(const Json::Value& player, const Mode& mode) {
    return jsonMember(jsonMember(player, "ladders"), mode.ladder);
}

int scoreOf(const Json::Value& player, const Mode& mode) {
    return jsonInt(ladderOf(player, mode), "score", kFirstScore);
}

// Only being attacked makes nobody a member.
bool hasFought(const Json::Value& player, const Mode& mode) {
    const Json::Value& ladder = ladderOf(player, mode);
    return jsonInt(ladder, "winc") + jsonInt(ladder, "lostc") > 0;
}

int counted(const Json::Value& player, const char* span, const char* what, const Mode& mode) {
    return jsonInt(jsonMember(jsonMember(player, span), what), mode.ladder);
}

int challengesLeft(const Json::Value& player, const Mode& mode) {
    return kDuelsADay + kChallengesSold * counted(player, "today", "duelsBought", mode) -
           counted(player, "today", "duels", mode);
}

void changeScore(Json::Value& player, const Mode& mode, int points) {
    player["ladders"][mode.ladder]["score"] = std::max(scoreOf(player, mode) + points, 0);
}

const Json::Value& divisionOf(const Json::Value& player, const Mode& mode) {
    const Json::Value* reached = nullptr;
    for (const Json::Value& division : serverTable(mode.divisions))
        if (!reached || jsonInt(division, "limit") <= scoreOf(player, mode)) reached = &division;
    return reached ? *reached : Json::Value::nullSingleton();
}

// --- when it is open --------------------------------------------------------------

// They take turns, so that an evening has both.
int openRound(long now) { return static_cast<int>((now - startOfDay(now)) / kTurn % 2); }

const char* whyClosed(const ServerCall& call, const Mode& mode) {
    const bool hasBoth = jsonBool(call.player, "gloriousIsOpen");
    if (!hasBoth) return mode.round == kGlorious.round ? "竞技场达到第三段位后，下次登录时开放荣耀竞技。" : nullptr;
    return openRound(call.now) == mode.round ? nullptr : "竞技场与荣耀竞技每两小时轮换开放，请稍后再来。";
}

const ServesFunction getFightCurRound("getFightCurRound", [](ServerCall& call) {
    Json::Value result;
    result["curRound"] = openRound(call.now);
    return result;
});

// --- line-ups -----------------------------------------------------------------------

std::optional<LineUp> readTeam(ServerCall& call, const Mode& mode, const char* team, const char* formation) {
    return mode.limitsGrades ? readGradedLineUp(call, team, formation) : readLineUp(call, team, formation);
}

ServerFunction tellsDefence(const Mode& mode) {
    return [&mode](ServerCall& call) {
        const LineUp lineUp = defenceOf(call.player, mode.kind);
        Json::Value result;
        result["goodObj"] = lineUpGoods(call.player, mode.kind);
        result["fightHeroes"] = teamArray(lineUp.heroIds);
        result["type"] = lineUp.formation;
        result["formationLv"] = jsonMember(call.player, "formationLv");
        return result;
    };
}

// As the player last attacked.
LineUp attackIn(const Json::Value& player, const Mode& mode) {
    const Json::Value& last = jsonMember(jsonMember(jsonMember(player, "duels"), mode.kind), "attack");
    LineUp lineUp{heroIdsOf(jsonMember(last, "pos")), jsonInt(last, "type", 1)};
    leaveOutVices(player, lineUp.heroIds);
    return lineUp.heroIds.empty() ? defenceOf(player, mode.kind) : lineUp;
}

// With which the next challenge begins.
void tellAttack(const Json::Value& player, const Mode& mode, Json::Value& result) {
    const LineUp attack = attackIn(player, mode);
    result["fightHeroes"] = teamArray(attack.heroIds);
    result["type"] = attack.formation;
}

ServerFunction savesDefence(const Mode& mode) {
    return [&mode](ServerCall& call) {
        const std::optional<LineUp> lineUp = readTeam(call, mode, "posObj", "type");
        if (!lineUp) return Json::Value();
        Json::Value result = saveDefence(call.player, mode.kind, *lineUp);
        tellAttack(call.player, mode, result);
        return result;
    };
}

const ServesFunction arenaGetFormation("arenaGetFormation", tellsDefence(kArena));
const ServesFunction gloriousGetFormation("gloriousGetFormation", tellsDefence(kGlorious));
const ServesFunction arenaSaveFormation("arenaSaveFormation", savesDefence(kArena));
const ServesFunction gloriousSaveFormation("gloriousSaveFormation", savesDefence(kGlorious));

// --- the outcome of a fight -----------------------------------------------------------

struct Duel {
    const Mode& mode;
    int card = 0;
    Json::Value attacker, defender; // as the records show them
    std::string attackerCode, defenderCode;
    bool won = false;
};

// Answers the points that the attacker gains, below 0 after a defeat.
int settle(World& world, const Duel& duel, long time) {
    Json::Value* attacker = world.changePlayer(duel.attackerCode);
    Json::Value* defender = world.changePlayer(duel.defenderCode); // none in a drill
    Json::Value& ladder = (*attacker)["ladders"][duel.mode.ladder];
    const int streak = duel.won ? jsonInt(ladder, "contWin") + 1 : 0;
    const int points = duel.won ? kCardPoints[duel.card - 1] + streakBonus(streak) : kFailScore;
    const int loss = duel.won ? arenaStake(duel.card).defendersLoss : 0;
    ladder["contWin"] = streak;
    countUp(ladder, "winc", duel.won);
    countUp(ladder, "lostc", !duel.won);
    changeScore(*attacker, duel.mode, points);
    countUp((*attacker)["thisWeek"][duel.won ? "duelsWon" : "duelsLost"], duel.mode.ladder);
    if (!defender) return points;
    if (loss > 0) changeScore(*defender, duel.mode, -loss);

    Json::Value shown;
    shown["attacker"] = duel.attackerCode;
    shown["fighterF"] = duel.attacker;
    shown["defenderF"] = duel.defender;
    shown["statu"] = duel.won ? 1 : -1;
    if (duel.won) shown["winScore"] = points;
    if (duel.won) shown["failScore"] = -loss;
    keepFight(world, {{duel.mode.kind, duel.attackerCode}, {duel.mode.kind, duel.defenderCode}}, shown, {}, time);
    return points;
}

// A rival of his strength comes for his defence.
void meetRivals(ServerCall& call, const Mode& mode) {
    for (const long time : rivalAttacks(call.player["duels"][mode.kind]["attacked"], call.now)) {
        std::vector<const Json::Value*> rivals;
        for (const Json::Value* other : opponentsOf(call.player, call.world.players()))
            if (isRival(jsonText(*other, "code"))) rivals.push_back(other);
        if (rivals.empty()) return;
        const Json::Value& rival = *rivals[static_cast<size_t>(time) % rivals.size()];
        const LineUp attack = defenceOf(rival, mode.kind), defence = defenceOf(call.player, mode.kind);
        const std::optional<Fight> fight =
            letFight(call, describeSide(rival, attack, ""), describeSide(call.player, defence, mode.kind),
                     mode.fields.front(), kRivalsCard);
        if (!fight) return goOnWithoutReferee(call);
        settle(call.world,
               {mode, kRivalsCard, shownSide(rival, attack), shownSide(call.player, defence), jsonText(rival, "code"),
                jsonText(call.player, "code"), fight->won},
               time);
    }
}

// --- the three opponents ----------------------------------------------------------------

// They stay until he has challenged one of them. Whom he has just beaten is left out.
const Json::Value& offerOpponents(ServerCall& call, const Mode& mode) {
    Json::Value& duels = call.player["duels"][mode.kind];
    const Json::Value& present = duels["offer"];
    const auto isThere = [&](const Json::Value& code) { return call.world.findPlayer(code.asString()) != nullptr; };
    if (jsonLong(present, "day") == dayOf(call.now) && std::ranges::all_of(jsonMember(present, "codes"), isThere))
        return present;
    std::vector<const Json::Value*> others = call.world.players();
    std::erase_if(others, [&](const Json::Value* other) { return (*other)["code"] == duels["beaten"]; });
    Json::Value& offer = duels["offer"] = Json::objectValue;
    offer["id"] = randomHex(8);
    offer["day"] = Json::Int64(dayOf(call.now));
    offer["warID"] = mode.fields[static_cast<size_t>(dayOf(call.now)) % mode.fields.size()];
    offer["codes"] = Json::arrayValue;
    for (const Json::Value* opponent : opponentsOf(call.player, others)) offer["codes"].append((*opponent)["code"]);
    return offer;
}

ServerFunction tellsInfo(const Mode& mode) {
    return [&mode](ServerCall& call) {
        loseLeftDuel(call);
        meetRivals(call, mode);
        const Json::Value& offer = offerOpponents(call, mode);
        Json::Value result;
        result["id"] = offer["id"];
        result["warID"] = offer["warID"];
        tellAttack(call.player, mode, result);
        result["formationLv"] = jsonMember(call.player, "formationLv");
        if (mode.limitsGrades)
            for (const int grade : kTeamGrades) result["heroLimit"].append(grade);
        result["myScore"] = scoreOf(call.player, mode);
        result["buyCount"] = counted(call.player, "today", "duelsBought", mode);
        result["basicCount"] = kDuelsADay;
        result["dayLeftCount"] = challengesLeft(call.player, mode);
        result["winCount"] = counted(call.player, "thisWeek", "duelsWon", mode);
        result["failCount"] = counted(call.player, "thisWeek", "duelsLost", mode);
        int card = 0;
        for (const Json::Value& code : offer["codes"]) {
            const Json::Value& opponent = *call.world.findPlayer(code.asString());
            const LineUp defence = defenceOf(opponent, mode.kind);
            Json::Value& step = result[Fmt("step%d", ++card)] = shownSide(opponent, defence);
            step["lv"] = formationLevel(opponent, defence.formation);
            result[Fmt("stepScore%d", card)] = kCardPoints[card - 1];
        }
        return result;
    };
}

const ServesFunction arenaGetInfo("arenaGetInfo", tellsInfo(kArena));
const ServesFunction gloriousGetInfo("gloriousGetInfo", tellsInfo(kGlorious));

ServerFunction sellsChallenges(const Mode& mode) {
    return [&mode](ServerCall& call) {
        if (const char* reason = whyClosed(call, mode)) return call.refuse(reason);
        const int bought = counted(call.player, "today", "duelsBought", mode);
        if (!takeGoods(call.player, {{kGold, challengesPrice(bought)}})) return call.refuse("元宝不足。");
        countUp(call.player["today"]["duelsBought"], mode.ladder);
        Json::Value result;
        result["gold"] = countOf(call.player, kGold);
        result["buyCount"] = bought + 1;
        result["dayLeftCount"] = challengesLeft(call.player, mode);
        return result;
    };
}

const ServesFunction arenaBuyCount("arenaBuyCount", sellsChallenges(kArena));
const ServesFunction gloriousBuyCount("gloriousBuyCount", sellsChallenges(kGlorious));

// --- a challenge ---------------------------------------------------------------------------

ServerFunction startsDuel(const Mode& mode) {
    return [&mode](ServerCall& call) {
        if (const char* reason = whyClosed(call, mode)) return call.refuse(reason);
        const std::optional<LineUp> team = readTeam(call, mode, "fightHeroes", "fightUseType");
        if (!team) return Json::Value();
        Json::Value& duels = call.player["duels"][mode.kind];
        const Json::Value offer = duels["offer"], codes = jsonMember(offer, "codes");
        const int card = jsonInt(call.fields, "step");
        if (offer.isNull() || jsonText(offer, "id") != jsonText(call.fields, "id"))
            return call.refuse("对手已更换，请重新选择。");
        const Json::Value* opponent = card >= 1 && card <= static_cast<int>(codes.size())
                                          ? call.world.findPlayer(codes[card - 1].asString())
                                          : nullptr;
        if (!opponent) return call.refuse(kNoOpponent);
        if (challengesLeft(call.player, mode) <= 0) return call.refuse("今日的挑战次数已用完。");

        countUp(call.player["today"]["duels"], mode.ladder);
        duels["attack"]["pos"] = teamArray(team->heroIds);
        duels["attack"]["type"] = team->formation;
        const LineUp defence = defenceOf(*opponent, mode.kind);
        Json::Value result = beginWar(call, War::find(jsonInt(offer, "warID")), team->heroIds);
        Json::Value& open = call.player["openWar"];
        open["ladder"] = mode.ladder;
        open["opponent"] = (*opponent)["code"];
        open["card"] = card;
        open["fighterF"] = shownSide(call.player, *team);
        open["defenderF"] = shownSide(*opponent, defence);
        describeBattle(describeSide(call.player, *team, ""), describeSide(*opponent, defence, mode.kind), result);
        result["firstRandom"] = jsonInt(result["fighterF"], "CE") <= jsonInt(result["stepF"], "CE"); // the weaker opens
        return result;
    };
}

const ServesFunction arenaVerificationWar("arenaVerificationWar", startsDuel(kArena));
const ServesFunction gloriousEnterWar("gloriousEnterWar", startsDuel(kGlorious));

ServerFunction endsDuel(const Mode& mode) {
    return [&mode](ServerCall& call) {
        const Json::Value open = jsonMember(call.player, "openWar");
        const std::optional<FoughtWar> fought = closeWar(call, mode.ladder);
        if (!fought) return Json::Value();

        const int points = settle(call.world,
                                  {mode, jsonInt(open, "card", kArenaCards), jsonMember(open, "fighterF"),
                                   jsonMember(open, "defenderF"), jsonText(call.player, "code"),
                                   jsonText(open, "opponent"), fought->won},
                                  call.now);
        Json::Value& duels = call.player["duels"][mode.kind];
        duels.removeMember("offer");
        if (fought->won) duels["beaten"] = open["opponent"];

        Json::Value result = ladderOf(call.player, mode);
        result[fought->won ? "winScore" : "failScore"] = points;
        if (!fought->won) return result;
        if (mode.round == kArena.round) countAchievement(call.player, kArenaWins, 1);
        giveGoods(call.player, {{kSilver, kVictorySilver}}, result);
        furtherGeneralTask(call, fought->team, kLadderTaskPoints, result);
        return result;
    };
}

const ServesFunction arenaWarSuccess("arenaWarSuccess", endsDuel(kArena));
const ServesFunction gloriousWarSuccess("gloriousWarSuccess", endsDuel(kGlorious));

// --- records and rankings ----------------------------------------------------------------------

ServerFunction tellsRecords(const Mode& mode) {
    return [&mode](ServerCall& call) { return shownFights(call, mode.kind, kFailScore); };
}

const ServesFunction arenaGetFightRecord("arenaGetFightRecord", tellsRecords(kArena));
const ServesFunction gloriousGetFightRecord("gloriousGetFightRecord", tellsRecords(kGlorious));

// Of equal scores the higher level comes first, and then the name decides.
std::vector<const Json::Value*> ranking(World& world, const Mode& mode) {
    std::vector<const Json::Value*> players = world.players();
    std::ranges::sort(players, {}, [&mode](const Json::Value* player) {
        return std::tuple(-scoreOf(*player, mode), -jsonInt(*player, "LV"), jsonText(*player, "nickname"));
    });
    return players;
}

ServerFunction tellsRanking(const Mode& mode) {
    return [&mode](ServerCall& call) {
        const int64_t size = std::clamp(jsonInt(call.fields, "pageSize"), 1, kMostListed);
        const int64_t first = size * (std::max(jsonInt(call.fields, "page"), 1) - 1);
        Json::Value result;
        result["nickname"] = call.player["nickname"];
        result["myScore"] = scoreOf(call.player, mode);
        Json::Value& list = result["lst"]["list"] = Json::arrayValue;
        int rank = 0;
        for (const Json::Value* player : ranking(call.world, mode)) {
            if ((*player)["code"] == call.player["code"]) result["myRank"] = rank + 1;
            if (++rank <= first || rank > first + size) continue;
            Json::Value& entry = list.append(Json::objectValue);
            entry["rank"] = rank;
            entry["score"] = scoreOf(*player, mode);
            entry["name"] = entry["nickname"] = (*player)["nickname"];
            entry["winc"] = jsonInt(ladderOf(*player, mode), "winc");
            entry["losec"] = jsonInt(ladderOf(*player, mode), "lostc");
        }
        return result;
    };
}

const ServesFunction arenaGetRank("arenaGetRank", tellsRanking(kArena));
const ServesFunction gloriousGetRank("gloriousGetRank", tellsRanking(kGlorious));

// --- the pay: for the division by the day, for the rank by the week --------------------------------

void payDivisions(World& world, const Round&, long now) {
    for (const Json::Value* player : world.players())
        for (const Mode* mode : {&kArena, &kGlorious}) {
            const std::string code = jsonText(*player, "code");
            if (isRival(code) || !hasFought(*player, *mode)) continue;
            const Json::Value& division = divisionOf(*player, *mode);
            sendMail(*world.changePlayer(code),
                     {mode->title, Fmt(mode->divisionMail, jsonText(division, "name")),
                      goodsOfText(jsonText(division, "reward"))},
                     now);
        }
}

void payRanks(World& world, const Round&, long now) {
    for (const Mode* mode : {&kArena, &kGlorious}) {
        std::vector<std::string> codes;
        for (const Json::Value* player : ranking(world, *mode))
            codes.push_back(hasFought(*player, *mode) ? jsonText(*player, "code") : "");
        mailRankRewards(world, codes, {mode->title, mode->placeMail, mode->places, "reward"}, now);
    }
}

const SettlesRounds divisions("arenaDivisions", kDay, payDivisions);
const SettlesRounds places("arenaRanks", kWeek, payRanks);

} // namespace

bool hasGloriousWar(const Json::Value& player) {
    return jsonBool(player, "gloriousIsOpen") || jsonInt(divisionOf(player, kArena), "rank") >= kGloriousDivision;
}
