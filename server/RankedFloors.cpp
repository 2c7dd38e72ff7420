// The event war of ranked floors. Wounds and fallen last for the round. The floors close a day before it ends; on
// that last day whoever asks for the ranking is paid for his place, and all others are by mail when it is over.
#include "data/CellText.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/EventWars.h"
#include "server/RankRewards.h"
#include "server/SamplePlayers.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "server/Wounds.h"

namespace {

constexpr const char* kFloors = "net_jushachengta_war";
constexpr const char* kRanks = "server_floorRanks";
constexpr const char* kRankRewards = "1"; // their number among the wars
constexpr int kOnlyLine = 1;
constexpr int kRevivalPrice = 1000, kResetPrice = 1000;
constexpr int kNotRanked = 9999;
constexpr size_t kListedClimbers = 50;
constexpr int kMostRounds = 99; // of a battle
constexpr const char* kClosed = "本轮的楼层已经关闭。";

int floorsWon(const Json::Value& progress) { return jsonInt(progress, "won"); }
// One beyond the last when all are won.
int nextWarOf(const Json::Value& progress) { return jsonInt(serverTable(kFloors)[0], "warid") + floorsWon(progress); }
bool areFloorsClosed(long now) { return now >= eventRound(now).end - kDay; }

// Others after each victory and each reset.
Json::Value effectsOf(const Json::Value& progress) {
    return eventEffects(jsonLong(progress, "round") + floorsWon(progress) + jsonInt(progress, "resets"));
}

void tellWounds(const Json::Value& progress, Json::Value& told) {
    told["hero_hp"] = progress.get("heroHpArr", Json::objectValue);
    told["hero_mp"] = progress.get("heroMpArr", Json::objectValue);
    told["hero_die"] = progress.get("dealHeroArr", Json::arrayValue);
}

// --- the climb ----------------------------------------------------------------------

std::string whyFloorIsClosed(ServerCall& call, const War& war) {
    if (!hasOpened(call.player, CityFunction::eventWars)) return "君主等级不足。";
    if (areFloorsClosed(call.now)) return kClosed;
    return war.id == nextWarOf(eventProgress(call, kRankEvent)) ? "" : "请挑战当前所在的一层。";
}

// `whyFloorIsClosed` has brought the progress up to this round.
std::string whyTeamIsRefused(const Json::Value& player, const War& war, const std::vector<int>& team) {
    const Json::Value& progress = jsonMember(jsonMember(player, "eventWars"), std::to_string(kRankEvent).c_str());
    const std::map<int, int> fallen = jsonIdSet(jsonMember(progress, "dealHeroArr"));
    if (std::ranges::any_of(team, [&](int heroId) { return fallen.count(heroId) != 0; }))
        return "阵亡的武将须复活后才能出战。";
    return hasGeneralFor(player, war) ? "" : "没有达到等级要求的武将。";
}

// A fight that began before the floors closed still counts, but not in another round.
void endFloor(ServerCall& call, const War& war, bool won, Json::Value& result) {
    Json::Value& progress = eventProgress(call, kRankEvent);
    if (war.id != nextWarOf(progress)) return;
    noteWounds(call, progress);
    if (!won) return;
    giveGoods(call.player, goodsOfText(jsonText(*war.row, "reward")), result);
    progress["won"] = floorsWon(progress) + 1;
    countUp(progress, "rounds", std::clamp(jsonInt(call.fields, "round"), 1, kMostRounds));
}

const ExtendsWars
    floors(kFloors,
           {.refusal = whyFloorIsClosed, .onEnd = endFloor, .teamRefusal = whyTeamIsRefused, .paysItself = true});

// Null while there is a floor to win.
const char* whyNoneIsLeft(const ServerCall& call, const Json::Value& progress) {
    if (areFloorsClosed(call.now)) return kClosed;
    return War::find(nextWarOf(progress)) ? nullptr : "本轮的楼层已经全部通过。";
}

const ServesFunction revive("resetActivitiesHeroDie", [](ServerCall& call) {
    Json::Value& progress = eventProgress(call, kRankEvent);
    const int heroId = jsonInt(call.fields, "heroID");
    if (jsonInt(call.fields, "aid") != kRankEvent || !jsonIdSet(progress["dealHeroArr"]).count(heroId))
        return call.refuse("此武将没有阵亡。");
    if (const char* reason = whyNoneIsLeft(call, progress)) return call.refuse(reason);
    Json::Value result;
    if (!payGoods(call.player, {{kGold, kRevivalPrice}}, result)) return call.refuse("元宝不足。");
    for (const char* left : {"heroHpArr", "heroMpArr"}) progress[left].removeMember(std::to_string(heroId));
    Json::Value fallen(Json::arrayValue);
    for (const Json::Value& one : progress["dealHeroArr"])
        if (one != heroId) fallen.append(one);
    progress["dealHeroArr"] = fallen;
    tellWounds(progress, result);
    return result;
});

Json::Value changeEffects(ServerCall& call) {
    Json::Value& progress = eventProgress(call, kRankEvent);
    if (const char* reason = whyNoneIsLeft(call, progress)) return call.refuse(reason);
    Json::Value result;
    if (!payGoods(call.player, {{kGold, kResetPrice}}, result)) return call.refuse("元宝不足。");
    countUp(progress, "resets");
    result["seid_war"] = effectsOf(progress);
    return result;
}

// --- the ranking ----------------------------------------------------------------------

struct Climber {
    const Json::Value* player = nullptr;
    int floors = 0;
    int rounds = 0;
    bool isPaid = false;
};

// The rivals never play: each has come as far in every round as his level lets him.
Climber rivalAsClimber(const Json::Value& rival) {
    constexpr int kStrengthPercent = 60, kQuickest = 4, kScatter = 5;
    const int level = jsonInt(rival, "LV"), strength = level * kStrengthPercent / 100;
    Climber climber{&rival};
    if (!hasOpened(rival, CityFunction::eventWars)) return climber;
    for (const Json::Value& floor : serverTable(kFloors))
        climber.floors += std::atoi(jsonText(floor, "enemy_lv").c_str()) <= strength;
    climber.rounds = climber.floors * (kQuickest + level % kScatter);
    return climber;
}

// Of equal floors, fewer rounds come first.
std::vector<Climber> rankClimbers(World& world, long round) {
    std::vector<Climber> climbers;
    for (const Json::Value* player : world.players()) {
        if (isRival(jsonText(*player, "code"))) {
            climbers.push_back(rivalAsClimber(*player));
            continue;
        }
        const Json::Value& progress = jsonMember(jsonMember(*player, "eventWars"), std::to_string(kRankEvent).c_str());
        if (jsonLong(progress, "round") == round)
            climbers.push_back(
                {player, floorsWon(progress), jsonInt(progress, "rounds"), jsonInt(progress, "paidRank") > 0});
    }
    std::erase_if(climbers, [](const Climber& one) { return one.floors == 0; });
    std::ranges::stable_sort(climbers, {}, [](const Climber& one) { return std::pair(-one.floors, one.rounds); });
    return climbers;
}

const SettlesRounds payday("rankedFloors", kWeek, [](World& world, const Round& over, long now) {
    std::vector<std::string> codes;
    for (const Climber& climber : rankClimbers(world, over.number))
        codes.push_back(climber.isPaid ? kAlreadyPaid : jsonText(*climber.player, "code"));
    mailRankRewards(world, codes, {"聚沙成塔排名奖励", "主公在聚沙成塔中名列第%d，特此犒赏。", kRanks, "reward"}, now);
});

Json::Value rankRow(const Json::Value& player, int rank, int floorsPassed, int rounds) {
    Json::Value row;
    row["nickname"] = player["nickname"];
    row["serverID"] = std::to_string(jsonInt(player, "originServerID"));
    row["IDCard"] = player["IDCard"];
    row["rank"] = rank;
    row["layer"] = floorsPassed;
    row["round"] = rounds;
    return row;
}

const ServesFunction ranking("getActivitiesRank", [](ServerCall& call) {
    if (jsonInt(call.fields, "aid") != kRankEvent) return call.refuse("此活动没有排行。");
    Json::Value& progress = eventProgress(call, kRankEvent);
    Json::Value result;
    result["arr"] = Json::arrayValue;
    int place = 0, ownPlace = kNotRanked;
    for (const Climber& climber : rankClimbers(call.world, eventRound(call.now).number)) {
        ++place;
        if (result["arr"].size() < kListedClimbers)
            result["arr"].append(rankRow(*climber.player, place, climber.floors, climber.rounds));
        if (jsonText(*climber.player, "code") == jsonText(call.player, "code")) ownPlace = place;
    }
    result["myRank"] = rankRow(call.player, ownPlace, floorsWon(progress), jsonInt(progress, "rounds"));
    if (areFloorsClosed(call.now) && ownPlace != kNotRanked && !progress.isMember("paidRank")) {
        progress["paidRank"] = ownPlace;
        giveGoods(call.player, rewardOfRank(kRanks, "reward", ownPlace), result);
    }
    result["rank"] = jsonInt(progress, "paidRank");
    return result;
});

// --- in the list ------------------------------------------------------------------------

Json::Value rankRewards() {
    Json::Value rewards;
    for (const Json::Value& tier : serverTable(kRanks)) {
        Json::Value& told = rewards["rankGoods"].append(Json::objectValue);
        for (const int rank : CellText::getNumbers(jsonText(tier, "rank"))) told["rank"].append(rank);
        told["goods"] = goodsRecords(goodsOfText(jsonText(tier, "reward")));
    }
    return rewards;
}

void describe(ServerCall& call, Json::Value& event) {
    const Json::Value& progress = eventProgress(call, kRankEvent);
    event["max_war"] = nextWarOf(progress);
    event["rank"] = jsonInt(progress, "paidRank");
    event["seid_war"] = effectsOf(progress);
    tellWounds(progress, event);
    for (const Json::Value& floor : serverTable(kFloors)) {
        const War war{jsonInt(floor, "warid"), kFloors, &floor};
        event["goods"][std::to_string(war.id)] = describeStage(war, kOnlyLine);
    }
    event["goods"][kRankRewards] = rankRewards();
}

const ServesEventWar
    event({.aid = kRankEvent, .kind = 4, .title = "聚沙成塔", .describe = describe, .resetEnemy = changeEffects});

} // namespace
