#include "server/Deeds.h"

#include "data/Bounds.h"
#include "model/JsonFields.h"
#include "server/Achievements.h"
#include "server/Belongings.h"
#include "server/DaySums.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

// --- what is counted ----------------------------------------------------------

// By the function that does it whenever it is granted.
const std::map<std::string, const char*> kCalls = {
    // generals
    {"heroUp", "raise"},
    {"qualityUp", "promote"},
    {"openHeroFiveElements", "setJewel"},
    // treasures
    {"treasureUpgrade", "treasureLevel"},
    {"goodStrength", "strengthen"},
    {"goodStrengthStraight", "strengthen"},
    {"treasureCompose", "compose"},
    {"treasureComposeRandom", "compose"},
    {"chipCompose", "compose"},
    {"goodCasting", "cast"},
    {"openGoodsAttachSeid", "enchant"},
    {"goodClear", "wash"},
    {"dfsqQualityUp", "refine"},
    // battles that are begun
    {"arenaVerificationWar", "duel"},
    {"gloriousEnterWar", "duel"},
    {"startCityWar", "cityWar"},
    {"enterGuardWar", "defend"},
    // the rest
    {"guildTribute", "tribute"},
    {"rewardScoreActivity", "openDailyBox"},
};

// Counted by their own rules.
const std::set<std::string> kCounted = {"study",     "victories", "compete",   "guildMission", "strikeGuildBoss",
                                        "fightBoss", "spendGold", "spendJade", "buyInDayShop", "buyInMall"};

std::string countName(const std::string& deed, int of) { return of == 0 ? deed : Fmt("%s-%d", deed.c_str(), of); }

int countedInAll(const Json::Value& player, const std::string& name) {
    return jsonCount(jsonMember(player, "deeds"), name.c_str());
}

int countedIn(const Json::Value& player, const std::string& name, const Round& round) {
    return sumOfDays(jsonMember(jsonMember(player, "deedDays"), name.c_str()), dayOf(round.start),
                     dayOf(round.end) - 1);
}

// --- what the record shows ----------------------------------------------------

template <class Test>
int countIf(const Json::Value& list, Test holds) {
    return static_cast<int>(std::count_if(list.begin(), list.end(), holds));
}

int highest(const Json::Value& list, const char* member) {
    int most = 0;
    for (const Json::Value& one : list) most = std::max(most, jsonInt(one, member));
    return most;
}

int starsOf(const Json::Value& player, int) {
    int stars = 0;
    for (const auto& [_, ofStage] : jsonIds(player["warStar"])) stars += ofStage;
    return stars;
}

int isWon(const Json::Value& player, int warId) {
    return countIf(player["firstKillArr"], [warId](const Json::Value& id) { return id.asInt() == warId; });
}

int stagesWon(const Json::Value& player, int mapKind) {
    return countIf(player["firstKillArr"], [mapKind](const Json::Value& id) {
        const War war = War::find(id.asInt());
        return !war.map().isNull() && jsonInt(war.map(), "maptype") == mapKind;
    });
}

int scenesWon(const Json::Value& player, int) {
    return countIf(player["firstKillArr"],
                   [](const Json::Value& id) { return War::find(id.asInt()).table == "net_story_war"; });
}

int treasuresFrom(const Json::Value& player, int strength) {
    return countIf(player["goods"], [strength](const Json::Value& item) {
        return jsonInt(item, "goodSTlv") >= strength &&
               jsonInt(serverRow("dic_item", "good_id", jsonInt(item, "goodID")), "treasure") > 0;
    });
}

int itemsWorn(const Json::Value& player, int) {
    return countIf(player["goods"], [](const Json::Value& item) { return jsonInt(item, "heroID") > 0; });
}

int generalsFrom(const Json::Value& player, int level) {
    return countIf(player["heroes"], [level](const Json::Value& general) { return jsonInt(general, "lv") >= level; });
}

const std::map<std::string, int (*)(const Json::Value& player, int of)> kShown = {
    {"stage", isWon},
    {"stages", stagesWon},
    {"stars", starsOf},
    {"scenes", scenesWon},
    {"generals", generalsFrom},
    {"treasures", treasuresFrom},
    {"worn", itemsWorn},
    {"research", [](const Json::Value& player, int) { return static_cast<int>(player["interiorArr"].size()); }},
    {"goods", countOf},
    {"level", [](const Json::Value& player, int) { return jsonInt(player, "LV"); }},
    {"power", [](const Json::Value& player, int) { return totalPower(player); }},
    {"generalLevel", [](const Json::Value& player, int) { return highest(player["heroes"], "lv"); }},
    {"grade", [](const Json::Value& player, int) { return highest(player["heroes"], "quality"); }},
    {"strength", [](const Json::Value& player, int) { return highest(player["goods"], "goodSTlv"); }},
    {"feats", achievementProgress},
};

// The sum over what "of" names.
template <class Count>
int sumOf(const Json::Value& player, const Json::Value& row, Count counted) {
    const std::string deed = jsonText(row, "deed");
    if (deed.empty()) return 0;
    const Json::Value& of = jsonMember(row, "of");
    const auto shown = kShown.find(deed);
    const auto one = [&](int number) {
        return shown == kShown.end() ? counted(countName(deed, number)) : shown->second(player, number);
    };
    if (!of.isArray()) return one(jsonInt(row, "of"));
    int sum = 0;
    for (const auto& [number, _] : jsonIdSet(of)) sum += one(number);
    return sum;
}

std::vector<void (*)(ServerCall&)>& followers() {
    static std::vector<void (*)(ServerCall&)> all;
    return all;
}

} // namespace

int deedsDone(const Json::Value& player, const Json::Value& row) {
    return sumOf(player, row, [&](const std::string& name) { return countedInAll(player, name); });
}

int deedsDone(const Json::Value& player, const Json::Value& row, const Round& round) {
    return sumOf(player, row, [&](const std::string& name) { return countedIn(player, name, round); });
}

bool isDeed(const std::string& name) {
    return kShown.contains(name) || kCounted.contains(name) ||
           std::ranges::any_of(kCalls, [&](const auto& call) { return call.second == name; });
}

void countDeed(Json::Value& player, const std::string& deed, int count, int of) {
    if (of != 0) countDeed(player, deed, count);
    const std::string name = countName(deed, of);
    player["deeds"][name] = boundedCount(countedInAll(player, name) + count);
    // He was brought to this day before any handler saw him.
    addToDay(player["deedDays"][name], jsonLong(player, "resetDay"), count);
}

FollowsDeeds::FollowsDeeds(void (*follow)(ServerCall&)) { followers().push_back(follow); }

void noteCall(ServerCall& call) {
    if (const auto deed = kCalls.find(call.function); deed != kCalls.end()) countDeed(call.player, deed->second);
    for (const auto follow : followers()) follow(call);
}
