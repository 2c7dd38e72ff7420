// The rankings of the city. The lists are worked out from the records whenever they are asked
// for; only the best of each finished round of the cross-server war are kept, with their praises.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/CrossServerWar.h"
#include "server/FormOrder.h"
#include "server/Growth.h"
#include "server/Guilds.h"
#include "server/Ladders.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "server/Treasures.h"

namespace {

constexpr int kListed = 100;
constexpr int kSevenStars = 7, kPeakStars = 8, kSpiritStars = 9;
constexpr int kTeamSize = 5;

using Entries = std::vector<Json::Value>;
// Writes into a player's entry his "score", and what else the ranking shows of him.
using Measure = std::function<void(const Json::Value& player, Json::Value& entry)>;

// --- what is measured -----------------------------------------------------------

void measurePower(const Json::Value& player, Json::Value& entry) { entry["score"] = totalPower(player); }

std::multimap<int, int, std::greater<>> generalsByPower(const Json::Value& player) {
    std::multimap<int, int, std::greater<>> heroIds;
    for (const Json::Value& general : player["heroes"])
        heroIds.emplace(combatPower(general), jsonInt(general, "heroID"));
    return heroIds;
}

void measureBestTeam(const Json::Value& player, Json::Value& entry) {
    int sum = 0, counted = 0;
    for (const auto& [power, heroId] : generalsByPower(player))
        if (counted++ < kTeamSize) sum += power;
    entry["score"] = sum;
}

// Worn or in the bag.
Measure treasuresOf(int stars) {
    return [stars](const Json::Value& player, Json::Value& entry) {
        entry["score"] = static_cast<int>(std::ranges::count_if(player["goods"], [stars](const Json::Value& item) {
            const Json::Value& design = treasureDesign(item);
            return jsonInt(design, "treasure") > 0 && shownStar(design) == stars;
        }));
    };
}

// An outfit's category is its stars.
void measureOutfits(const Json::Value& player, Json::Value& entry) {
    int total = 0;
    for (const Json::Value& item : player["goods"]) {
        if (outfitOwner(item) <= 0) continue;
        Json::Value& count = entry["fashionObj"][std::to_string(jsonInt(treasureDesign(item), "star"))];
        count = count.asInt() + 1;
        ++total;
    }
    entry["score"] = total;
}

const Json::Value& ladderOf(const Json::Value& player, const char* name) {
    return jsonMember(jsonMember(player, "ladders"), name);
}

Measure standingOn(const char* name) {
    return [name](const Json::Value& player, Json::Value& entry) {
        const Json::Value& ladder = ladderOf(player, name);
        entry["score"] = jsonInt(ladder, "score", kFirstScore);
        entry["winc"] = jsonInt(ladder, "winc");
        entry["losec"] = jsonInt(ladder, "lostc");
    };
}

// --- the lists ------------------------------------------------------------------

Json::Value entryOf(const Json::Value& player, const Measure& measure) {
    Json::Value entry;
    entry["nickname"] = player["nickname"];
    entry["serverID"] = std::to_string(jsonInt(player, "originServerID"));
    entry["lv"] = jsonInt(player, "LV");
    for (const char* part : {"faceID", "faceBG"}) entry[part] = jsonInt(player["IDCard"], part, 1);
    measure(player, entry);
    return entry;
}

// Of equal scores the higher level comes first, and then the name decides.
Entries ranked(Entries entries, const char* name) {
    std::ranges::sort(entries, {}, [name](const Json::Value& entry) {
        return std::tuple(-jsonLong(entry, "score"), -jsonInt(entry, "lv"), jsonText(entry, name));
    });
    int rank = 0;
    for (Json::Value& entry : entries) entry["rank"] = ++rank;
    return entries;
}

Entries rankPlayers(World& world, const Measure& measure) {
    Entries entries;
    for (const Json::Value* player : world.players()) entries.push_back(entryOf(*player, measure));
    return ranked(std::move(entries), "nickname");
}

// A guild is as strong as its members together.
Entries rankGuilds(World& world) {
    Entries entries;
    for (const Json::Value* guild : allGuilds(world)) {
        Json::Value& entry = entries.emplace_back();
        entry["guildname"] = (*guild)["name"];
        for (const char* shown : {"lv", "badge"}) entry[shown] = (*guild)[shown];
        int power = 0;
        for (const std::string& code : (*guild)["members"].getMemberNames())
            if (const Json::Value* member = world.findPlayer(code)) power += totalPower(*member);
        entry["score"] = power;
    }
    return ranked(std::move(entries), "guildname");
}

// The caller learns his own place however far down it is.
void tell(const Entries& entries, const char* name, const std::string& ownName, Json::Value& list, Json::Value& own) {
    list = Json::arrayValue;
    own = Json::objectValue;
    for (const Json::Value& entry : entries) {
        if (jsonInt(entry, "rank") <= kListed) list.append(entry);
        if (jsonText(entry, name) == ownName) own = entry;
    }
}

// --- the best of the cross-server war ---------------------------------------------

constexpr int kPlaces = 3;
constexpr int kRoundsBeforeOpening = 3;
constexpr int kPraiseSilver = 2000;

// The first general of his card stands for him, or else his strongest, in the outfit that he wears.
void measureChampion(const Json::Value& player, Json::Value& entry) {
    entry["serverName"] = homeServer(player);
    entry["CE"] = totalPower(player);
    entry["give_total"] = 0;
    const auto generals = generalsByPower(player);
    if (generals.empty()) return;
    const int shown = jsonIds(jsonMember(player, "fiveHeroes"))[0];
    const int heroId = findGeneral(player, shown) ? shown : generals.begin()->second;
    entry["heroID"] = heroId;
    for (const Json::Value& item : player["goods"])
        if (jsonInt(item, "heroID") == heroId && outfitOwner(item) == heroId) entry["goodID"] = item["goodID"];
}

Json::Value podiumOf(World& world, const Round& round, long now) {
    Json::Value podium(Json::arrayValue);
    for (const CrossServerStanding& standing : crossServerRanking(world, round, now)) {
        if (standing.rank > kPlaces || !standing.hasFought()) break;
        Json::Value& entry = podium.append(entryOf(*standing.player, measureChampion));
        entry["rank"] = standing.rank;
        entry["score"] = standing.score;
    }
    return podium;
}

// Those before the present round, from the first on; never none. A new server has a past, in which the
// rivals have fought.
Json::Value& finishedRounds(World& world, const Round& present, long now) {
    Json::Value& rounds = world.shared("crossServerRounds")["rounds"];
    if (!rounds.empty()) return rounds;
    for (int before = kRoundsBeforeOpening; before > 0; --before)
        rounds.append(podiumOf(world, roundOf(kWeek, present.start - before * kWeek), now));
    return rounds;
}

Json::Value& finishedRounds(ServerCall& call) { return finishedRounds(call.world, roundOf(kWeek, call.now), call.now); }

Json::Value& latestRound(ServerCall& call) {
    Json::Value& rounds = finishedRounds(call);
    return rounds[rounds.size() - 1];
}

const SettlesRounds crossServerWar("crossServerWar", kWeek, [](World& world, const Round& over, long now) {
    finishedRounds(world, over, now).append(podiumOf(world, over, now));
});

// --- the functions --------------------------------------------------------------

const struct {
    const char *listKey, *ownKey;
    Measure measure;
} kPlayerRankings[] = {
    {"playerCERank", "playerCERankMy", measurePower},
    {"playerCERank2", "playerCERankMy2", measureBestTeam},
    {"sevenStarCountRank", "sevenStarCountRankMy", treasuresOf(kSevenStars)},
    {"dfsqCountRank", "dfsqCountRankMy", treasuresOf(kPeakStars)},
    {"lwsqCountRank", "lwsqCountRankMy", treasuresOf(kSpiritStars)},
    {"arenaRank", "arenaRankMy", standingOn(kArenaLadder)},
    {"gloriousRank", "gloriousRankMy", standingOn(kGloriousLadder)},
    {"fashionCountRank", "fashionCountRankMy", measureOutfits},
};

const ServesFunction getAllRankingList("getAllRankingList", [](ServerCall& call) {
    Json::Value result;
    for (const auto& ranking : kPlayerRankings)
        tell(rankPlayers(call.world, ranking.measure), "nickname", jsonText(call.player, "nickname"),
             result[ranking.listKey], result[ranking.ownKey]);
    tell(rankGuilds(call.world), "guildname", jsonText(guildOf(call.world, call.player), "name"), result["guildCERank"],
         result["guildCERankMy"]);
    result["highRank"] = latestRound(call);
    return result;
});

const FormOrder roundForm("highGetMothInfo", "gameToken");

// The round in "needRound", or else the latest.
const ServesFunction highGetMothInfo("highGetMothInfo", [](ServerCall& call) {
    const Json::Value& rounds = finishedRounds(call);
    const int latest = static_cast<int>(rounds.size()), round = jsonInt(call.fields, "needRound", latest);
    if (round < 1 || round > latest) return call.refuse("没有此赛季的记录。");
    Json::Value result;
    result["curRound"] = latest + 1;
    result["info"][std::to_string(round)] = rounds[round - 1];
    return result;
});

const ServesFunction giveHighPlayer("giveHighPlayer", [](ServerCall& call) {
    if (jsonInt(call.player, "dayGive") > 0) return call.refuse("今日已经点过赞了。");
    Json::Value& podium = latestRound(call);
    const int rank = jsonInt(call.fields, "rank");
    if (rank < 1 || rank > static_cast<int>(podium.size()) ||
        jsonText(podium[rank - 1], "nickname") != jsonText(call.fields, "nickname"))
        return call.refuse("榜单已更新，请重新打开排行榜。");
    countUp(podium[rank - 1], "give_total");
    Json::Value result;
    result["dayGive"] = call.player["dayGive"] = rank;
    giveGoods(call.player, {{kSilver, kPraiseSilver}}, result);
    return result;
});

} // namespace
