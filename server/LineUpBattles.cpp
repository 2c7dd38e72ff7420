// The starts of the battles that have a call of their own. Each is begun by the rule of
// Wars.h; what its result changes belongs to its mode.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr int kArenaWar = 4000;
constexpr const char* kNoOpponent = "没有找到该对手。";
constexpr const char* kNoWar = "没有此关卡。";

// Nothing, and the call is refused, unless it names a war of that table that is open to him.
War openWarOf(ServerCall& call, const char* table) {
    const int warId = jsonInt(call.fields, "warID");
    const War war = War::find(warId);
    const std::string refusal = war && !serverRow(table, "warid", warId).isNull() ? whyClosed(call, war) : kNoWar;
    if (refusal.empty()) return war;
    call.refuse(refusal);
    return {};
}

// Wounds last through a tower or a siege. `progress` is what its results have noted:
// "heroHpArr", "heroMpArr" and the fallen in "dealHeroArr". False when the call was refused.
bool carryWounds(ServerCall& call, const Json::Value& progress, const std::vector<int>& team, Json::Value& result) {
    const std::map<int, int> fallen = jsonIdSet(jsonMember(progress, "dealHeroArr"));
    if (std::any_of(team.begin(), team.end(), [&fallen](int heroId) { return fallen.count(heroId); })) {
        call.refuse("阵亡的武将不能再出战。");
        return false;
    }
    for (const char* member : {"heroHpArr", "heroMpArr"}) {
        const Json::Value& left = jsonMember(progress, member);
        result[member] = left.isObject() ? left : Json::Value(Json::objectValue);
    }
    return true;
}

// The towers' replies list a side under two members of their own.
void listSide(const Json::Value& side, const std::string& prefix, Json::Value& result) {
    result[prefix + "HeroArr"] = side["heroes"];
    result[prefix + "GoodArr"] = side["goods"];
}

// --- against another player's defence ---------------------------------------

Json::Value challenge(ServerCall& call, const Json::Value* opponent, const std::string& kind) {
    const std::optional<LineUp> lineUp = readLineUp(call, "fightHeroes", "fightUseType");
    if (!lineUp) return Json::Value();
    if (!opponent || opponent == &call.player) return call.refuse(kNoOpponent);
    Json::Value result = beginWar(call, War::find(kArenaWar), lineUp->heroIds);
    call.player["openWar"]["opponent"] = (*opponent)["code"];
    result["fighterF"] = describeSide(call.player, *lineUp, kind);
    result["stepF"] = describeSide(*opponent, defenceOf(*opponent, kind), kind);
    result["firstRandom"] = jsonInt(result["fighterF"], "CE") <= jsonInt(result["stepF"], "CE"); // the weaker opens
    for (const auto& [prefix, player] :
         {std::pair<std::string, const Json::Value*>("fighter", &call.player), {"def", opponent}}) {
        result[prefix + "PostInfo"] = (*player)["postInfo"];
        result[prefix + "TrainData"] = (*player)["trainInfo"];
    }
    return result;
}

ServerFunction challengesByStep(const char* kind) {
    return [kind](ServerCall& call) {
        const std::vector<const Json::Value*> offered = opponentsOf(call.player, call.world.players());
        const int step = jsonInt(call.fields, "step");
        return challenge(call, step >= 1 && step <= std::ssize(offered) ? offered[step - 1] : nullptr, kind);
    };
}

const ServesFunction arenaVerificationWar("arenaVerificationWar", challengesByStep("arena"));
const ServesFunction gloriousEnterWar("gloriousEnterWar", challengesByStep("glorious"));
const ServesFunction highEnterWar("highEnterWar", [](ServerCall& call) {
    return challenge(call, call.world.findByNickname(jsonText(call.fields, "nickname")), "high");
});

// --- the battle tower: each floor is held by a player of its level -----------

const ServesFunction nounBattleEnter("nounBattleEnter", [](ServerCall& call) {
    const std::optional<LineUp> lineUp = readLineUp(call, "heros", "formationId");
    const War war = lineUp ? openWarOf(call, "dic_zhumota") : War();
    if (!war) return Json::Value();
    const int level = jsonInt(serverRow("dic_zhumota", "warid", war.id), "lv");
    const Json::Value* holder = opponentOfLevel(call.player, call.world.players(), level);
    if (!holder) return call.refuse(kNoOpponent);

    Json::Value result = beginWar(call, war, lineUp->heroIds);
    if (!carryWounds(call, jsonMember(call.player, "battleTower"), lineUp->heroIds, result)) return Json::Value();
    result["warID"] = war.id;
    listSide(describeSide(call.player, *lineUp, ""), "fighter", result);
    listSide(describeSide(*holder, defenceOf(*holder, "arena"), ""), "def", result);
    return result;
});

// --- the defensive war -------------------------------------------------------

const ServesFunction enterGuardWar("enterGuardWar", [](ServerCall& call) {
    const War war = openWarOf(call, "net_def_war");
    if (!war) return Json::Value();
    const std::vector<int> team = heroIdsOf(call.fields["heros"]);
    if (!isOwnTeam(call.player, team, jsonInt(*war.row, "number_limit")))
        return call.refuse("阵容中有无法出战的武将。");
    Json::Value result = beginWar(call, war, team);
    const std::string city = std::to_string(jsonInt(call.fields, "id"));
    carryWounds(call, jsonMember(jsonMember(call.player, "guardWars"), city.c_str()), team, result);
    return result;
});

// --- the trial tower: it lends any general, at the level of the floor --------

const ServesFunction enteryGauntletWars("enteryGauntletWars", [](ServerCall& call) {
    const War war = openWarOf(call, "gauntlet_map_war");
    if (!war) return Json::Value();
    const int level = std::atoi(jsonText(*war.row, "enemy_lv").c_str());
    const LineUp lineUp{heroIdsOf(call.fields["heroes"])};
    Json::Value withLent = call.player;
    for (const int heroId : lineUp.heroIds)
        if (!serverRow("net_recruit", "hid", heroId).isNull()) addGeneral(withLent, heroId, level);
    if (!isOwnTeam(withLent, lineUp.heroIds, LineUp::kPlaces)) return call.refuse("阵容中有无法出战的武将。");
    const Json::Value* holder = opponentOfLevel(call.player, call.world.players(), level);
    if (!holder) return call.refuse(kNoOpponent);

    Json::Value result = beginWar(call, war, lineUp.heroIds);
    listSide(describeSide(withLent, lineUp, "gauntlet"), "fighter", result);
    listSide(describeSide(*holder, defenceOf(*holder, "arena"), ""), "defender", result);
    return result;
});

// A card goes from the pool into a general's slot, and the one that was there goes back.
const ServesFunction addGauntletHeroSeid("addGauntletHeroSeid", [](ServerCall& call) {
    constexpr int kCardSlots = 3;
    const int heroId = jsonInt(call.fields, "heroID"), slot = jsonInt(call.fields, "pos", -1);
    if (slot < 0 || slot >= kCardSlots || serverRow("dic_hero", "hid", heroId).isNull())
        return call.refuse("该武将不存在。");
    Json::Value& tower = call.player["trialTower"];
    Json::Value& pool = tower["poolSeids"];
    const auto found = std::find(pool.begin(), pool.end(), Json::Value(jsonInt(call.fields, "seid")));
    if (found == pool.end()) return call.refuse("牌池中没有这张技能牌。");

    Json::Value card;
    pool.removeIndex(found.index(), &card);
    card.swap(tower["heroSeids"][std::to_string(heroId)][std::to_string(slot)]);
    if (card.isInt()) pool.append(card);
    Json::Value result;
    result["poolSeids"] = pool;
    result["heroSeids"] = tower["heroSeids"];
    return result;
});

// --- the guild's boss --------------------------------------------------------

// A boss whom "bosses" does not list is unhurt.
const ServesFunction getGuildBossInfo("getGuildBossInfo", [](ServerCall& call) {
    const Json::Value& guilds = call.world.shared("guildBosses");
    const Json::Value& wounded = jsonMember(guilds, jsonText(call.player, "unionName").c_str());
    const Json::Value& fights = jsonMember(call.player["today"], "guildBossFights");
    Json::Value result;
    result["bosses"] = wounded.isArray() ? wounded : Json::Value(Json::arrayValue);
    result["fightInfo"] = fights.isArray() ? fights : Json::Value(Json::arrayValue);
    return result;
});

} // namespace
