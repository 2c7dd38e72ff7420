#include "server/CityWar.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/FightRecords.h"
#include "server/Referee.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr long kMinute = 60;
constexpr long kClosedFrom = 23 * kHour; // of the day
constexpr long kFirstAttack = 5 * kHour; // after a capture
constexpr int kMostMissed = 5;           // attacks of a long absence are made up for, and then today's
constexpr long kMostYield = 30 * kDay;   // at once, since the clock may be ahead
constexpr int kFirstField = 4000;        // of six, by the city's terrain from 1

const Json::Value& designOf(int city) { return serverRow("net_city_battle", "no", city); }

// What players and rivals have taken, by city and place: "code", "heroArr", "formation", "since", and how many
// attacks have "failed". And "attacks", by player when the next one is "due".
Json::Value& cityWar(World& world) { return world.shared("cityWar"); }

const Json::Value& takenPlace(World& world, const Strongpoint& strongpoint) {
    const Json::Value& taken = jsonMember(cityWar(world), "taken");
    const Json::Value& city = jsonMember(taken, std::to_string(strongpoint.city).c_str());
    return jsonMember(city, std::to_string(strongpoint.place).c_str());
}

Json::Value& changePlace(World& world, const Strongpoint& strongpoint) {
    return cityWar(world)["taken"][std::to_string(strongpoint.city)][std::to_string(strongpoint.place)];
}

bool isPlayed(const std::string& code) { return !code.empty() && !isRival(code); }

// --- rivals -------------------------------------------------------------------

// By the city's size from 1, the smallest. Whoever comes when it opens to him can take a first place.
constexpr struct { int weakest, strongest; } kHolders[] = {{8, 18}, {16, 30}, {22, 37}};

std::string usualHolder(const Strongpoint& strongpoint) {
    const int size = std::clamp<int>(jsonInt(designOf(strongpoint.city), "spec"), 1, std::size(kHolders));
    const auto& [weakest, strongest] = kHolders[size - 1];
    const int step = (strongest - weakest) * (strongpoint.place - 1) / (kStrongpoints - 1);
    return rivalCode(weakest + step + strongpoint.city % 3);
}

LineUp rivalTeam(const Json::Value& rival) { return defenceOf(rival, "city"); }

// Who may take nothing more there: as a player, nobody holds two strongpoints in a city, or more than five in all.
std::set<std::string> satisfiedLords(World& world, int city, long now) {
    std::map<std::string, int> held;
    std::set<std::string> satisfied;
    for (const Json::Value& design : serverTable("net_city_battle"))
        for (int place = 1; place <= kStrongpoints; ++place) {
            const Strongpoint strongpoint{jsonInt(design, "no"), place};
            const Json::Value* holder = holderOf(world, strongpoint, now);
            const std::string code = holder ? jsonText(*holder, "code") : "";
            if (strongpoint.city == city || ++held[code] >= kCityTeams) satisfied.insert(code);
        }
    return satisfied;
}

// The next stronger one, or one stronger still for each of them who has failed there.
Garrison nextAttacker(World& world, const Garrison& defender, int failed, const std::set<std::string>& satisfied) {
    std::multimap<int, const Json::Value*> byPower;
    for (int index = 0; index < kRivals; ++index)
        if (const Json::Value* rival = world.findPlayer(rivalCode(index));
            rival && !satisfied.contains(rivalCode(index)))
            byPower.emplace(powerOf(*rival, rivalTeam(*rival)), rival);
    if (byPower.empty()) return {};
    auto next = byPower.upper_bound(powerOf(*defender.player, defender.lineUp));
    while (failed-- > 0 && next != byPower.end()) ++next;
    const Json::Value* rival = next == byPower.end() ? byPower.rbegin()->second : next->second;
    return {rival, rivalTeam(*rival)};
}

// --- time -----------------------------------------------------------------------

long whenOpen(long time) { return cityWarLeft(time) > 0 ? time : startOfDay(time) + kDay; }

void planAttack(World& world, const std::string& code, long time) {
    Json::Value& attack = cityWar(world)["attacks"][code] = Json::objectValue;
    attack["due"] = Json::Int64(whenOpen(time));
}

// 0 for who holds nothing.
long nextAttackOn(World& world, const std::string& code) {
    if (!jsonMember(cityWar(world), "attacks").isMember(code)) return 0;
    Json::Value& attack = cityWar(world)["attacks"][code];
    if (!attack.isObject()) planAttack(world, code, attack.asInt64()); // of a former version, which kept the time alone
    const long now = world.getNow(), due = whenOpen(endOfWait(attack, "due", kDay, now));
    if (due > now) return due;
    // What he has been paid for is past, also where the clock has been behind since then.
    const Json::Value* owner = world.findPlayer(code);
    const long paidTo = owner ? jsonLong(jsonMember(*owner, "cityIncome"), "untilLatest") : 0;
    return paidTo > now ? due : whenOpen(std::max(due, paidTo));
}

// --- yields -----------------------------------------------------------------------

constexpr struct {
    int goodsId;
    const char *column, *output, *due, *told;
} kYields[] = {{kCountryCoin, "output_gold", "outputGold", "dueCoins", "getGold"},
               {kSilver, "output_silver", "outputSilver", "dueSilver", "getSilver"}};

// Adds what his strongpoints have yielded since this was last done, which has to be before he takes or loses one. It
// becomes his when he is told of it.
void countYields(World& world, Json::Value& player, long until) {
    const std::vector<Strongpoint> held = strongpointsOf(world, player);
    if (held.empty()) return;
    // An attack that is due may have taken one from him.
    if (const long attack = nextAttackOn(world, jsonText(player, "code")); attack != 0) until = std::min(until, attack);
    Json::Value& income = player["cityIncome"];
    const long from = std::max(takeUp(income, "until", until), until - kMostYield);
    const int minutes = static_cast<int>(until / kMinute - from / kMinute);
    for (const Strongpoint& strongpoint : held)
        for (const auto& yield : kYields)
            income[yield.due] =
                jsonInt(income, yield.due) + minutes * jsonInt(designOf(strongpoint.city), yield.column);
}

template <class Yield>
void pay(Json::Value& player, const Yield& yield) {
    Json::Value& income = player["cityIncome"];
    const int due = jsonInt(income, yield.due);
    if (due == 0) return;
    Json::Value untold;
    giveGoods(player, {{yield.goodsId, due}}, untold);
    income[yield.due] = 0;
    income[yield.told] = jsonInt(income, yield.told) + due;
}

template <class Yield>
void tellYield(ServerCall& call, const Yield& yield, Json::Value& result) {
    int output = 0;
    for (const Strongpoint& strongpoint : strongpointsOf(call.world, call.player))
        output += jsonInt(designOf(strongpoint.city), yield.column);
    pay(call.player, yield);
    result[yield.output] = output;
    result[yield.told] = jsonInt(call.player["cityIncome"], yield.told);
}

// --- who holds what ---------------------------------------------------------------

// For a holder whom somebody plays: he gets what it has yielded until then, and hears that it is lost.
void loseStrongpoint(World& world, const Strongpoint& strongpoint, long at) {
    const std::string code = jsonText(takenPlace(world, strongpoint), "code");
    if (!isPlayed(code)) return;
    Json::Value* owner = world.changePlayer(code);
    if (!owner) return;
    countYields(world, *owner, at);
    (*owner)["lostCities"].append(strongpoint.city);
}

void putThere(World& world, const Strongpoint& strongpoint, const Garrison& garrison, long at) {
    Json::Value& place = changePlace(world, strongpoint) = Json::objectValue;
    place["code"] = (*garrison.player)["code"];
    place["heroArr"] = teamArray(garrison.lineUp.heroIds);
    place["formation"] = garrison.lineUp.formation;
    place["since"] = Json::Int64(at);
}

// --- a rival's attack ---------------------------------------------------------------

// On another of his strongpoints each day.
void attackOneOf(ServerCall& call, const std::string& code, long at) {
    Json::Value* owner = call.world.changePlayer(code);
    if (!owner && !call.world.hasDeletedAccount(code)) return planAttack(call.world, code, call.now + kHour);
    const std::vector<Strongpoint> held = owner ? strongpointsOf(call.world, *owner) : std::vector<Strongpoint>();
    if (held.empty()) {
        cityWar(call.world)["attacks"].removeMember(code);
        return;
    }
    planAttack(call.world, code, at); // what he holds has paid until now
    const Strongpoint target = held[static_cast<size_t>(dayOf(at)) % held.size()];
    const Garrison defender = garrisonOf(call.world, target, at);
    const int failed = jsonInt(takenPlace(call.world, target), "failed");
    const Garrison attacker = nextAttacker(call.world, defender, failed, satisfiedLords(call.world, target.city, at));
    const std::optional<bool> isWon =
        attacker.player ? fightForStrongpoint(call, target, attacker, defender, at) : std::nullopt;
    if (!isWon) {
        goOnWithoutReferee(call);
        return planAttack(call.world, code, call.now + kHour);
    }
    if (*isWon) {
        loseStrongpoint(call.world, target, at);
        putThere(call.world, target, attacker, at);
    } else {
        changePlace(call.world, target)["failed"] = failed + 1;
    }
    planAttack(call.world, code, at + kDay);
}

} // namespace

bool Strongpoint::exists() const { return place >= 1 && place <= kStrongpoints && !designOf(city).isNull(); }

int cityWarLeft(long now) { return static_cast<int>(std::max(startOfDay(now) + kClosedFrom - now, 0L)); }

int cityWarLeft(const Json::Value& player, long now) {
    return hasOpened(player, CityFunction::cityWar) ? cityWarLeft(now) : 0;
}

const Json::Value* holderOf(World& world, const Strongpoint& strongpoint, long now) {
    const Json::Value& taken = takenPlace(world, strongpoint);
    const std::string code = jsonText(taken, "code");
    // A rival goes home after a day, so that beginners always find somebody whom they can beat.
    const bool isHeld = isPlayed(code) || (!code.empty() && std::abs(now - jsonLong(taken, "since")) < kDay);
    const Json::Value* holder = isHeld ? world.findPlayer(code) : nullptr;
    const bool isAway = !holder && isHeld && !world.hasDeletedAccount(code); // it stays his until he can be read again
    return holder || isAway ? holder : world.findPlayer(usualHolder(strongpoint));
}

Garrison garrisonOf(World& world, const Strongpoint& strongpoint, long now) {
    const Json::Value* holder = holderOf(world, strongpoint, now);
    if (!holder) return {};
    if (!isPlayed(jsonText(*holder, "code"))) return {holder, rivalTeam(*holder)};
    const Json::Value& taken = takenPlace(world, strongpoint);
    LineUp team{heroIdsOf(taken["heroArr"]), jsonInt(taken, "formation", 1)};
    leaveOutVices(*holder, team.heroIds);
    std::erase_if(team.heroIds, [holder](int heroId) { return !findGeneral(*holder, heroId); });
    return {holder, team.heroIds.empty() ? defenceOf(*holder, "city") : team};
}

std::vector<Strongpoint> strongpointsOf(World& world, const Json::Value& player) {
    std::vector<Strongpoint> held;
    const Json::Value& taken = jsonMember(cityWar(world), "taken");
    if (!taken.isObject()) return held;
    for (const std::string& city : taken.getMemberNames())
        for (const std::string& place : taken[city].getMemberNames())
            if (taken[city][place]["code"] == player["code"])
                held.push_back({std::atoi(city.c_str()), std::atoi(place.c_str())});
    return held;
}

std::vector<int> stationedHeroes(World& world, const Json::Value& player) {
    std::vector<int> heroIds;
    for (const Strongpoint& strongpoint : strongpointsOf(world, player))
        for (const int heroId : heroIdsOf(takenPlace(world, strongpoint)["heroArr"])) heroIds.push_back(heroId);
    return heroIds;
}

void takeStrongpoint(ServerCall& call, const Strongpoint& strongpoint, const LineUp& lineUp) {
    const bool isFirst = strongpointsOf(call.world, call.player).empty();
    if (isFirst)
        takeUp(call.player["cityIncome"], "until", call.now); // nothing has paid him since the last one was lost
    else
        countYields(call.world, call.player, call.now);
    loseStrongpoint(call.world, strongpoint, call.now);
    putThere(call.world, strongpoint, {&call.player, lineUp}, call.now);
    if (isFirst) planAttack(call.world, jsonText(call.player, "code"), call.now + kFirstAttack);
}

void leaveStrongpoint(ServerCall& call, const Strongpoint& strongpoint) {
    countYields(call.world, call.player, call.now);
    cityWar(call.world)["taken"][std::to_string(strongpoint.city)].removeMember(std::to_string(strongpoint.place));
}

std::optional<bool> fightForStrongpoint(ServerCall& call, const Strongpoint& strongpoint, const Garrison& attacker,
                                        const Garrison& defender, long at) {
    const Json::Value sides[] = {describeSide(*attacker.player, attacker.lineUp, ""),
                                 describeSide(*defender.player, defender.lineUp, "")};
    const int field = kFirstField + jsonInt(designOf(strongpoint.city), "terrain_type") - 1;
    const std::optional<Fight> fight = letFight(call, sides[0], sides[1], field);
    if (!fight) return std::nullopt;
    const auto shownSide = [](const Json::Value& side, const std::set<int>& fallen) {
        Json::Value shown;
        shown["nickname"] = side["nickname"];
        shown["pos"] = side["pos"];
        for (const Json::Value& heroId : side["pos"]) shown["status"].append(fallen.contains(heroId.asInt()) ? 0 : 1);
        return shown;
    };
    Json::Value shown;
    shown["status"] = fight->won ? 1 : -1;
    shown["cityID"] = strongpoint.city;
    shown["fighterF"] = shownSide(sides[0], fight->fallen);
    shown["defenderF"] = shownSide(sides[1], fight->fallenDefenders);
    keepFight(call.world, {{"city", jsonText(*attacker.player, "code")}, {"city", jsonText(*defender.player, "code")}},
              shown, {fight->record}, at);
    return fight->won;
}

void letRivalsAttack(ServerCall& call) {
    const Json::Value attacks = jsonMember(cityWar(call.world), "attacks");
    if (!attacks.isObject()) return;
    for (const std::string& code : attacks.getMemberNames())
        for (int missed = 0;; ++missed) {
            const long due = nextAttackOn(call.world, code);
            if (due == 0 || due > call.now) break;
            attackOneOf(call, code, missed < kMostMissed ? due : std::max(due, startOfDay(call.now)));
        }
}

void beginCityIncome(Json::Value& player, World& world, long now) {
    if (!player.isMember("cityIncome")) return;
    countYields(world, player, now);
    for (const auto& yield : kYields) {
        pay(player, yield);
        player["cityIncome"][yield.told] = 0;
    }
}

void tellCityIncome(ServerCall& call, Json::Value& result) {
    countYields(call.world, call.player, call.now);
    for (const auto& yield : kYields) tellYield(call, yield, result);
    result["myCityNum"] = static_cast<int>(strongpointsOf(call.world, call.player).size());
}

void tellCityCoins(ServerCall& call, Json::Value& result) {
    countYields(call.world, call.player, call.now);
    tellYield(call, kYields[0], result);
    result["countryCoin"] = countOf(call.player, kCountryCoin);
    result["myCityNum"] = static_cast<int>(strongpointsOf(call.world, call.player).size());
}

void tellHeldCities(ServerCall& call, Json::Value& result) {
    result["myCity"] = Json::arrayValue;
    for (const Strongpoint& strongpoint : strongpointsOf(call.world, call.player))
        result["myCity"].append(strongpoint.city);
}
