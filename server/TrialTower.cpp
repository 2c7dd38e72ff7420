// The trial tower: thirty floors a week, a skill card before each, and a ranking that pays by the day
// and by the week, in which the rivals stand on a fixed floor. Its result screen books nothing, so all rewards come by
// mail.
#include <random>

#include "data/GameIds.h"
#include "data/TowerCards.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Equipment.h"
#include "server/GeneralRoles.h"
#include "server/LineUpBattles.h"
#include "server/LineUps.h"
#include "server/Mail.h"
#include "server/RankRewards.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"

namespace {

constexpr const char* kFloors = "gauntlet_map_war";
constexpr int kOffers = 3, kCardSlots = 3;
constexpr size_t kLentGenerals = 5, kListedRanks = 50;
// Lent generals wear no treasures and may all be healers, so they stand above the floor's level.
constexpr int kLentLead = 10, kHighestLentLevel = 99;
constexpr int kNotRanked = 9999;
constexpr std::pair<int, int> kCardRanges[] = {{3001, 3006}, {3101, 3107}, {3111, 3117}, {3121, 3127}, {3131, 3138}};
constexpr const char* kNoCard = "牌池中没有这张技能牌。";

int floorCount() { return static_cast<int>(serverTable(kFloors).size()); }
int floorsWon(const Json::Value& tower) { return jsonInt(tower, "won"); }
// On top of the tower he stays on its last floor.
int floorOf(const Json::Value& tower) { return std::min(floorsWon(tower) + 1, floorCount()); }
const Json::Value& floorRow(const Json::Value& tower) { return serverTable(kFloors)[floorOf(tower) - 1]; }
int levelOf(const Json::Value& tower) { return std::atoi(jsonText(floorRow(tower), "enemy_lv").c_str()); }

// --- the ranking ------------------------------------------------------------

// The rivals never play: they reach their "usual" floor every week.
int floorsInWeek(const Json::Value& player, long week) {
    const Json::Value& tower = jsonMember(player, "trialTower");
    if (tower.isMember("usual")) return jsonInt(tower, "usual");
    return jsonLong(tower, "week") == week ? floorsWon(tower) : 0;
}

// Of two on the same floor, he who came first leads.
std::vector<const Json::Value*> rankingOf(World& world, long week) {
    std::vector<const Json::Value*> climbers = world.players();
    std::erase_if(climbers, [week](const Json::Value* one) { return floorsInWeek(*one, week) == 0; });
    std::ranges::stable_sort(climbers, {}, [week](const Json::Value* one) {
        return std::pair(-floorsInWeek(*one, week), jsonLong(jsonMember(*one, "trialTower"), "wonAt"));
    });
    return climbers;
}

int rankOf(const Json::Value& player, const std::vector<const Json::Value*>& ranking) {
    const auto found =
        std::ranges::find(ranking, player["code"], [](const Json::Value* one) { return (*one)["code"]; });
    return found == ranking.end() ? kNotRanked : static_cast<int>(found - ranking.begin()) + 1;
}

std::vector<std::string> codesOf(const std::vector<const Json::Value*>& players) {
    std::vector<std::string> codes;
    for (const Json::Value* player : players) codes.push_back(jsonText(*player, "code"));
    return codes;
}

void payRanks(World& world, const Round& over, long now, const char* title, const char* column) {
    mailRankRewards(world, codesOf(rankingOf(world, weekOf(over.start))),
                    {title, "主公在试炼塔名列第%d，奖励请查收。", "net_trailtower_rank", column}, now);
}

const SettlesRounds days("trialTowerDay", kDay, [](World& world, const Round& over, long now) {
    payRanks(world, over, now, "试炼塔每日排名", "dreward");
});
const SettlesRounds weeks("trialTowerWeek", kWeek, [](World& world, const Round& over, long now) {
    payRanks(world, over, now, "试炼塔每周排名", "reward");
});

// --- the cards --------------------------------------------------------------

std::set<int> heldCards(const Json::Value& tower) {
    std::set<int> held;
    for (const auto& [place, card] : jsonIds(jsonMember(tower, "poolSeids"))) held.insert(card);
    for (const auto& [heroId, slots] : jsonIdGroups(jsonMember(tower, "heroSeids")))
        for (const auto& [slot, card] : slots) held.insert(card);
    return held;
}

// Of those that he lacks; none when too few are left.
void offerCards(Json::Value& tower, long week) {
    const std::set<int> held = heldCards(tower);
    std::vector<int> lacking;
    for (const auto& [first, last] : kCardRanges)
        for (int card = first; card <= last; ++card)
            if (!held.count(card)) lacking.push_back(card);
    std::ranges::shuffle(lacking, std::mt19937(static_cast<unsigned>(week * floorCount() + floorsWon(tower))));
    Json::Value& offered = tower["selectSeid"] = Json::objectValue;
    if (std::ssize(lacking) < kOffers || floorsWon(tower) >= floorCount()) return;
    for (int offer = 1; offer <= kOffers; ++offer) offered[std::to_string(offer)] = lacking[offer - 1];
}

// The climb begins anew, and what he held becomes the war cards, of which he chooses his new pool.
void beginWeek(Json::Value& tower) {
    for (const int card : heldCards(tower)) tower["warSeids"][std::to_string(card)] = card;
    tower["resetPools"] = true;
    for (const char* member : {"won", "poolSeids", "heroSeids", "selectSeid"}) tower.removeMember(member);
}

// His climb, brought up to the server's time.
Json::Value& towerOf(ServerCall& call) {
    Json::Value& tower = call.player["trialTower"];
    const long week = weekOf(call.now);
    if (!tower.isMember("week"))
        offerCards(tower, week);
    else if (jsonLong(tower, "week") != week)
        beginWeek(tower);
    tower["week"] = Json::Int64(week);
    return tower;
}

Json::Value describeCards(const Json::Value& tower) {
    Json::Value result;
    result["resetPools"] = jsonBool(tower, "resetPools");
    result["addPool"] = !jsonMember(tower, "selectSeid").empty();
    result["poolSeids"] = tower.get("poolSeids", Json::arrayValue);
    for (const char* member : {"warSeids", "selectSeid"}) result[member] = tower.get(member, Json::objectValue);
    return result;
}

bool takeFromPool(Json::Value& tower, int card) {
    Json::Value& pool = tower["poolSeids"];
    const auto found = std::find(pool.begin(), pool.end(), Json::Value(card));
    Json::Value taken;
    return found != pool.end() && pool.removeIndex(found.index(), &taken);
}

const ServesFunction selectGauntletSeid("selectGauntletSeid", [](ServerCall& call) {
    Json::Value& tower = towerOf(call);
    const int card = jsonInt(jsonMember(tower, "selectSeid"), std::to_string(jsonInt(call.fields, "id")).c_str());
    if (card == 0) return call.refuse("没有可领取的技能牌。");
    if (static_cast<int>(tower["poolSeids"].size()) >= kFullCardPool &&
        !takeFromPool(tower, jsonInt(call.fields, "seid")))
        return call.refuse(kNoCard);
    tower["poolSeids"].append(card);
    tower.removeMember("selectSeid");
    return describeCards(tower);
});

const ServesFunction resetGauntletSeid("resetGauntletSeid", [](ServerCall& call) {
    Json::Value& tower = towerOf(call);
    const std::map<int, int> kept = jsonIdSet(jsonMember(call.fields, "ids"));
    if (!jsonBool(tower, "resetPools")) return call.refuse("本周的牌池已经选定。");
    if (std::ssize(kept) > kFullCardPool) return call.refuse("所选的技能牌太多了。");
    for (const auto& [card, _] : kept) {
        if (!jsonMember(tower, "warSeids").isMember(std::to_string(card))) return call.refuse(kNoCard);
        tower["poolSeids"].append(card);
    }
    for (const char* member : {"resetPools", "warSeids"}) tower.removeMember(member);
    return describeCards(tower);
});

// A card goes from the pool into a general's slot, and the one that was there goes back.
const ServesFunction addGauntletHeroSeid("addGauntletHeroSeid", [](ServerCall& call) {
    const int heroId = jsonInt(call.fields, "heroID"), slot = jsonInt(call.fields, "pos", -1);
    if (slot < 0 || slot >= kCardSlots || serverRow("dic_hero", "hid", heroId).isNull())
        return call.refuse("该武将不存在。");
    Json::Value& tower = towerOf(call);
    Json::Value card = jsonInt(call.fields, "seid");
    if (!takeFromPool(tower, card.asInt())) return call.refuse(kNoCard);
    card.swap(tower["heroSeids"][std::to_string(heroId)][std::to_string(slot)]);
    if (card.isInt()) tower["poolSeids"].append(card);
    Json::Value result;
    for (const char* member : {"poolSeids", "heroSeids"}) result[member] = tower[member];
    return result;
});

// --- the floor --------------------------------------------------------------

// His record with the generals whom the tower lends him: others each week. The whole list is
// shuffled, so that recruiting somebody does not send away those who hold his cards.
Json::Value withLentGenerals(const ServerCall& call, const Json::Value& tower) {
    std::vector<int> strangers;
    for (const Json::Value& row : serverTable("net_recruit")) strangers.push_back(jsonInt(row, "hid"));
    std::ranges::shuffle(strangers, std::mt19937(static_cast<unsigned>(weekOf(call.now))));
    std::erase_if(strangers, [&call](int heroId) { return findGeneral(call.player, heroId) != nullptr; });
    strangers.resize(std::min(strangers.size(), kLentGenerals));
    Json::Value player = call.player;
    for (const int heroId : strangers) {
        addGeneral(player, heroId, std::min(levelOf(tower) + kLentLead, kHighestLentLevel));
        if (Json::Value* general = findGeneral(player, heroId)) promoteToHisLevel(*general);
    }
    return player;
}

// The defence of the player whose level is nearest to the floor's.
Json::Value defendersOf(ServerCall& call, const Json::Value& tower) {
    const Json::Value* holder = opponentOfLevel(call.player, call.world.players(), levelOf(tower));
    return holder ? describeSide(*holder, defenceOf(*holder, "arena"), "") : Json::Value();
}

void describeLineUp(ServerCall& call, const Json::Value& tower, Json::Value& result) {
    const Json::Value gear = lineUpGoods(call.player, "gauntlet");
    const Json::Value player = withLentGenerals(call, tower);
    LineUp everybody;
    for (const Json::Value& general : player["heroes"])
        if (!servesAsVice(general)) everybody.heroIds.push_back(jsonInt(general, "heroID"));
    const Json::Value side = describeSide(player, everybody, "gauntlet");
    for (const Json::Value& general : side["heroes"])
        result["ownHeroArr"].append(general)["own"] = findGeneral(call.player, jsonInt(general, "heroID")) != nullptr;
    result["ownGoods"] = Json::arrayValue;
    for (const Json::Value& item : side["goods"])
        for (const std::string& slot : gear.getMemberNames())
            if (gear[slot].isMember(jsonText(item, "id"))) result["ownGoods"].append(item)["type"] = std::stoi(slot);
}

const ServesFunction playerGauntletInfo("playerGauntletInfo", [](ServerCall& call) {
    const Json::Value& tower = towerOf(call);
    const Json::Value defenders = defendersOf(call, tower);
    Json::Value result = describeCards(tower);
    result["layer"] = floorOf(tower);
    result["warID"] = floorRow(tower)["warid"];
    result["heroSeid"] = tower.get("heroSeids", Json::objectValue);
    result["enemyHeroArr"] = defenders["heroes"];
    result["enemyGoodArr"] = defenders["goods"];
    describeLineUp(call, tower, result);
    return result;
});

std::string whyFloorIsClosed(ServerCall& call, const War& war) {
    if (!hasOpened(call.player, CityFunction::trialTower)) return "君主等级不足。";
    const Json::Value& tower = towerOf(call);
    if (floorsWon(tower) >= floorCount()) return "本周已登顶试炼塔。";
    return war.id == jsonInt(floorRow(tower), "warid") ? "" : "请挑战当前所在的一层。";
}

const ExtendsWars floors(kFloors, {.refusal = whyFloorIsClosed, .paysLater = true});

const ServesFunction enteryGauntletWars("enteryGauntletWars", [](ServerCall& call) {
    const War war = openWarOf(call, kFloors);
    if (!war) return Json::Value();
    const Json::Value& tower = towerOf(call);
    const LineUp lineUp{heroIdsOf(call.fields["heroes"])};
    const Json::Value player = withLentGenerals(call, tower);
    if (!mayFight(player, lineUp.heroIds, LineUp::kPlaces)) return call.refuse("阵容中有无法出战的武将。");
    const Json::Value defenders = defendersOf(call, tower);
    if (defenders.isNull()) return call.refuse(kNoOpponent);

    Json::Value result = beginWar(call, war, lineUp.heroIds);
    listSide(describeSide(player, lineUp, "gauntlet"), "fighter", result);
    listSide(defenders, "defender", result);
    return result;
});

const ServesFunction successGauntletWars("successGauntletWars", [](ServerCall& call) {
    const std::optional<FoughtWar> fought = closeWar(call);
    if (!fought) return Json::Value();
    Json::Value& tower = towerOf(call);
    // The week may have ended during the battle.
    if (fought->won && floorsWon(tower) < floorCount() && fought->war.id == jsonInt(floorRow(tower), "warid")) {
        const std::map<int, int> reward = goodsOfText(jsonText(floorRow(tower), "reward"));
        sendMail(call.player, {"试炼塔通关", Fmt("主公已攻克试炼塔第%d层，奖励请查收。", floorOf(tower)), reward},
                 call.now);
        tower["won"] = floorsWon(tower) + 1;
        tower["wonAt"] = Json::Int64(call.now);
        if (!jsonBool(tower, "resetPools")) offerCards(tower, weekOf(call.now));
    }
    Json::Value result;
    result["layer"] = floorOf(tower);
    return result;
});

const ServesFunction getGauntletRank("getGauntletRank", [](ServerCall& call) {
    const long week = jsonLong(towerOf(call), "week");
    const std::vector<const Json::Value*> ranking = rankingOf(call.world, week);
    const auto entryOf = [&](const Json::Value& player) {
        Json::Value entry;
        for (const char* shown : {"nickname", "IDCard"}) entry[shown] = player[shown];
        entry["serverID"] = call.world.serverId();
        entry["rank"] = rankOf(player, ranking);
        entry["layer"] = floorsInWeek(player, week);
        return entry;
    };
    Json::Value result;
    result["arr"] = Json::arrayValue;
    for (size_t i = 0; i < std::min(ranking.size(), kListedRanks); ++i) result["arr"].append(entryOf(*ranking[i]));
    result["myRank"] = entryOf(call.player);
    return result;
});

} // namespace
