#include "server/SamplePlayers.h"

#include "core/Fmt.h"
#include "data/CellText.h"
#include "data/JourneyRules.h"
#include "data/MakingRules.h"
#include "data/TreasureRules.h"
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/DaySums.h"
#include "server/Deeds.h"
#include "server/Dispatch.h"
#include "server/GeneralRoles.h"
#include "server/HangUp.h"
#include "server/Ladders.h"
#include "server/LineUps.h"
#include "server/LuckyWheel.h"
#include "server/Mail.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/RivalAttacks.h"
#include "server/Roles.h"
#include "server/SampleGuilds.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr int kShownGenerals = 5;
constexpr int kLevelsAStrengthening = 8;
constexpr const char* kTreasureKinds[] = {"weapon_itid", "armour_itid", "assist_itid"};
constexpr int kFirstComposed = 241; // no sample player has come so far as to wear these

// How far a player has come.
struct Career {
    int level;        // the lord's, and that of his best general
    size_t generals;  // how many he has
    size_t equipped;  // how many of them wear treasures
    size_t firstPick; // where in the list of generals his choice begins
};

std::vector<int> recruitableGenerals() {
    std::vector<int> heroIds;
    for (const Json::Value& row : serverTable("dic_hero"))
        if (jsonInt(row, "recruit") == 1) heroIds.push_back(jsonInt(row, "hid"));
    return heroIds;
}

Json::Value& addItem(Json::Value& player, int goodsId) {
    Json::Value item;
    item["id"] = Fmt("%s-%d", jsonText(player, "code").c_str(), static_cast<int>(player["goods"].size()));
    item["goodID"] = goodsId;
    item["count"] = 1;
    return player["goods"].append(item);
}

// The treasures of a type that ask for the highest level that he has reached.
std::vector<int> bestTreasures(int itemType, int level) {
    std::map<int, std::vector<int>> byLevel;
    for (const Json::Value& item : serverTable("dic_item"))
        if (jsonInt(item, "itid") == itemType && jsonInt(item, "treasure") > 0 && jsonInt(item, "dianfeng") == 0 &&
            jsonInt(item, "fit_lv") <= level && jsonInt(item, "good_id") < kFirstComposed)
            byLevel[jsonInt(item, "fit_lv")].push_back(jsonInt(item, "good_id"));
    return byLevel.empty() ? std::vector<int>() : byLevel.rbegin()->second;
}

// With the first kinds of treasures, the best that he could have had since that level.
void equip(Json::Value& player, const Json::Value& general, int treasureLevel, size_t most = 3) {
    const int heroId = jsonInt(general, "heroID"), level = jsonInt(general, "lv");
    for (const char* itemType : std::span(kTreasureKinds).first(most)) {
        const std::vector<int> choice = bestTreasures(jsonInt(jobClassOf(general), itemType), treasureLevel);
        if (choice.empty()) continue;
        Json::Value& item = addItem(player, choice[static_cast<size_t>(heroId) % choice.size()]);
        item["heroID"] = heroId;
        item["goodSTlv"] = level / kLevelsAStrengthening;
    }
}

// His last general has half the level of his first.
void live(Json::Value& player, const Career& career) {
    player["LV"] = career.level;
    const std::vector<int> heroIds = recruitableGenerals();
    const size_t count = std::min(career.generals, heroIds.size());
    for (size_t i = 0; i < count; ++i) {
        const int heroId = heroIds[(career.firstPick + i) % heroIds.size()];
        addGeneral(player, heroId, career.level - career.level * static_cast<int>(i) / static_cast<int>(2 * count));
        Json::Value& general = *findGeneral(player, heroId);
        promoteToHisLevel(general);
        if (i < career.equipped) equip(player, general, jsonInt(general, "lv"));
        if (i < kShownGenerals) player["fiveHeroes"].append(heroId);
    }
    finishTutorial(player);
}

// The numbers of a table's rows; those of one price as they stand there.
std::multimap<int, int> byPrice(const char* table, const char* price, const char* id) {
    std::multimap<int, int> rows;
    for (const Json::Value& row : serverTable(table))
        rows.emplace(std::atoi(jsonMember(row, price).asString().c_str()), jsonInt(row, id));
    return rows;
}

// Those with whom everybody begins, and then whom he can pay first.
std::vector<int> cheapestGenerals(size_t most) {
    std::vector<int> heroIds = CellText::getNumbers(jsonText(serverTable("server_newPlayer")[0], "heroes"));
    for (const auto& [_, heroId] : byPrice("net_recruit", "silver_jadeseal", "hid"))
        if (heroIds.size() < most && !std::ranges::count(heroIds, heroId)) heroIds.push_back(heroId);
    return heroIds;
}

// --- the veteran ------------------------------------------------------------

constexpr int kVeteranGenerals = 26, kVeteranEquipped = 10;
constexpr int kRisingStrength = 9;
constexpr int kOfEachMaterial = 200;
constexpr int kBalanceType = 994, kFrameType = 992;
constexpr int kMostStars = 3;
constexpr const char* kVeteranBalances = "5001,50000|5002,5000000|5003,50000|5004,5000|5008,20000|5010,20000|"
                                         "5087,20000|5205,20000";
constexpr int kVeteranCards[] = {3101, 3102, 3103, 3111};      // of the trial tower
constexpr int kVeteranLastClimb = 15;                          // of the battle tower
constexpr int kVeteranSideStages[] = {301, 302, 303, 1801};    // the last is a daily one
constexpr int kVeteranMain = 8, kVeteranVices[] = {7, 10, 13}; // who serve nobody yet
constexpr const char* kVeteranGift = "5001,100|5002,10000|838,1";
constexpr const char* kVeteranFeats = R"({"1": {"Receive": 101}, "2": {"num": 64, "Receive": 201}, "3": {"num": 420},
    "4": {"num": 37}, "9": {"num": 860, "Receive": 901}, "14": {"Receive": 1405}, "15": {"Receive": 1504},
    "18": {"num": 34}, "52": {"num": 1, "Receive": 5201}, "57": {"num": 1}})";

constexpr const char* kVeteranGoals =
    R"({"goals": [11, 12, 13, 14, 21, 31], "tabs": [1]})"; // claimed in his first week
constexpr const char* kVeteranResearch = "[101, 102, 103, 201, 202, 401]";
constexpr const char* kVeteranPosts = R"({"1": 0, "2": 2, "3": 0, "4": 0, "13": 0, "14": 5})"; // one is vacant
constexpr int kVeteranPrestige = 80;
constexpr const char* kVeteranLineUp = R"({"pos": [4, 5, 6, 11, 14], "type": 2})"; // of the cross-server war
constexpr const char* kVeteranOpponents = "[12, 21, 34]";                          // rivals by their index

const std::set<int> kOutfitsLeftToBuy = {304, 305, 309, 310, 313};

void fillStore(Json::Value& player) {
    std::map<int, int> counted = goodsOfText(kVeteranBalances);
    for (const Json::Value& item : serverTable("dic_item")) {
        const int goodsId = jsonInt(item, "good_id"), type = jsonInt(item, "itid");
        if (kOutfitsLeftToBuy.contains(goodsId)) continue;
        if (jsonInt(item, "treasure") > 0 || jsonInt(item, "shizhuang") > 0)
            addItem(player, goodsId);
        else if (isCounted(item) && type != kBalanceType && jsonInt(item, "heroid") == 0)
            counted[goodsId] = type == kFrameType ? 1 : kOfEachMaterial;
    }
    Json::Value unused;
    giveGoods(player, counted, unused);
}

// Beside one plain treasure of each kind, those that the workshop's functions ask for.
constexpr struct {
    int goodsId, count, strengthLevel;
    bool isFullGrown = false, isBroken = false;
} kWorkshopStock[] = {
    {101, 2, 0, true}, {104, 5, 0, true}, {105, 5, 0, true}, {110, 1, 8, false, true},
    {110, 1, 0},       {115, 1, 12},      {120, 1, 24},      {225, 1, 40},
    {226, 1, 30},      {227, 1, 35},      {234, 1, 20},      {237, 1, 20},
    {239, 1, 20},      {240, 1, 20},      {283, 5, 0, true},
};
constexpr int kFirstCastEffect = 3301;

constexpr int kLevelsAnEnchantment = 10, kFirstEnchantment = 3321, kEnchantments = 8;

// Artifacts bring enchantments to hand on, each its own.
void enchantArtifact(Json::Value& item) {
    const int places = std::min(jsonInt(item, "goodSTlv") / kLevelsAnEnchantment, kInheritedEnchantments);
    for (int place = 0; place < places; ++place)
        item["attach"].append(kFirstEnchantment + (jsonInt(item, "goodID") + place) % kEnchantments);
}

void stockWorkshop(Json::Value& player) {
    for (const auto& stock : kWorkshopStock)
        for (int i = 0; i < stock.count; ++i) {
            Json::Value& item = addItem(player, stock.goodsId);
            item["goodSTlv"] = stock.strengthLevel;
            if (jsonInt(treasureDesign(item), "dianfeng") > 0) enchantArtifact(item);
            if (stock.isBroken) item["tatter"] = 1;
            if (stock.isFullGrown) item["goodExpLv"]["lv"] = highestTreasureLevel(item);
            for (int row = 0; row < reachedCastingRows(stock.strengthLevel); ++row)
                item["sts"].append(kFirstCastEffect + row);
        }
}

void clearStage(Json::Value& player, int warId, int stars) {
    player["warStar"][std::to_string(warId)] = stars;
    player["firstKillArr"].append(warId);
    player["playOnlyObj"].append(warId);
}

// Its later stages have stars left to win.
void clearFirstChapter(Json::Value& player) {
    constexpr int kFirstChapter = 1;
    std::vector<int> warIds;
    for (const Json::Value& war : serverTable("net_map_war"))
        if (jsonInt(war, "mapid") == kFirstChapter) warIds.push_back(jsonInt(war, "warid"));
    for (size_t i = 0; i < warIds.size(); ++i)
        clearStage(player, warIds[i], std::min(kMostStars, static_cast<int>(warIds.size() - i)));
}

// Last week he rode the whole of the easiest journey, and in this one he has set out again.
void rideJourney(Json::Value& player) {
    constexpr int kFirstCity = 3001, kCities = 18, kWonAgain = 2;
    Json::Value& week = player["weekPlayNumObj"];
    week["expeditionTypePlan"] = kFirstJourneyMap;
    for (int warId = kFirstCity; warId < kFirstCity + kCities; ++warId) {
        for (const char* list : {"firstKillArr", "preWeekPlayArr"}) player[list].append(warId);
        if (warId < kFirstCity + kWonAgain) week[std::to_string(warId)]["num"] = 1;
    }
}

// In an earlier week: the boss chapter is open to him.
void clearFirstChallengeChapter(Json::Value& player) {
    constexpr int kFirstChallengeMap = 241;
    for (const Json::Value& war : serverTable("dic_huangtian_war"))
        if (jsonInt(war, "mapid") == kFirstChallengeMap) player["firstKillArr"].append(war["warid"]);
}

// This week he stands at different stages of the cities that he defends.
void defendCities(Json::Value& player) {
    player["thisWeek"]["sieges"] = parseJson(R"({
        "62": {"won": [6201, 6202, 6203], "current": 6204, "heroHpArr": {"1": 0, "3": 420}, "dealHeroArr": [1]},
        "63": {"won": [6301, 6302, 6303, 6304, 6305, 6306, 6307, 6308, 6309, 6310], "current": 6311},
        "64": {"won": [6401, 6402, 6403, 6404, 6405, 6406, 6407, 6408], "current": 6408}})");
    player["today"]["sweptStages"]["64"] = player["thisWeek"]["sieges"]["64"]["won"];
}

// He comes every day, and this week he has won, bought and paid. The hubs have something for him in
// each of their entries.
void playEveryDay(Json::Value& player, long now) {
    constexpr int kDays = 34, kThisRound = 4, kVictories = 30, kFen = 9800;
    constexpr int kFenInAll = 50000; // for his VIP level, and what he has bought
    constexpr const char* kGrowthFund = "QDRMB5";
    constexpr int kOfEachDeed = 3, kDrawsTable = 307, kBountyTable = 308, kSpentGold = 1350, kSpentJade = 860;
    constexpr const char* kLoginRewards = "201";
    player["signNum"] = kDays;
    player["today"]["isSigned"] = true;
    for (int day = kThisRound - 1; day >= 0; --day) countSignIn(player, now - day * kDay);
    player["activities"][kLoginRewards] = parseJson(R"({"1": 1, "2": 1, "3": 1, "4": 1})");
    player["wishes"] = parseJson(R"({"order": [109, 107, 102]})");
    player["wishes"]["day"] = Json::Int64(dayOf(now)); // the next comes tomorrow
    countDeed(player, "victories", kVictories);
    for (const char* deed : {"buyInMall", "raise", "study", "promote", "strengthen"})
        countDeed(player, deed, kOfEachDeed);
    player["activities"][std::to_string(activityOf(player, kBountyTable, now).id)] = parseJson(R"({"1": 1, "2": 1})");
    player["activities"][std::to_string(activityOf(player, kDrawsTable, now).id)] = parseJson(R"({"1": 12, "2": 1})");
    player["record"] = parseJson(R"({"QDRMB5": 1, "topup_first": 1, "gold_68": 1, "gold_328": 1})");
    countDeed(player, "spendGold", kSpentGold);
    countDeed(player, "spendJade", kSpentJade);
    player["fenPaid"] = kFenInAll;
    addToDay(player["fenPaidOn"], dayOf(now), kFen);
    countSale(player, kGrowthFund, 0);
    countSale(player, "topup_first", kTopUpRewards);
    player["conditionalPackageList"][kGrowthFund] = parseJson("[5, 10, 15]");
    player["activities"][std::to_string(kTopUpRewards)] = parseJson(R"({"1": 1, "2": 1, "3": 1})");
}

// His fund is in its fourth day, and of the jackpot's pool he has drawn a third. Nobody has taken all that is due.
void takeHubOffers(Json::Value& player, long now) {
    constexpr const char* kFund = "fund_30";
    constexpr int kFundDays = 7, kJackpotTable = 266, kLoginsTable = 360;
    const long bought = startOfDay(now) - 3 * kDay;
    beginOffer(player, kFund, bought, kFundDays * kDay)["claimed"] = parseJson("[1, 2]");
    countSale(player, kFund, bought);
    Json::Value& progress = player["activityProgress"];
    progress[std::to_string(activityOf(player, kJackpotTable, now).id)]["taken"] =
        parseJson("[2, 4, 7, 8, 12, 15, 16, 21, 24, 30]");
    progress[std::to_string(activityOf(player, kLoginsTable, now).id)]["claimed"] = parseJson("[1, 2]");
}

// He is in the middle of the month event's round; by the kinds of its activities, as their files keep it.
void joinMonthEvent(Json::Value& player) {
    const Json::Value activities = parseJson(R"({
        "1": {"paid": [7101, 7102, 7103], "tabs": {"1": {"won": 3, "heroHpArr": {"9": 60, "12": 0}, "dealHeroArr": [12]}}},
        "2": {"paid": [7111, 7112, 7113, 7114, 7115, 7116],
              "tabs": {"1": {"won": 6, "stars": {"7111": 3, "7112": 3, "7113": 2, "7114": 2, "7115": 2, "7116": 1}}}},
        "3": {"paid": [4301, 4101], "tabs": {"1": {"won": 2}}},
        "4": {"paid": [7131, 7132, 7133, 7134, 7135], "tabs": {"1": {"won": 5}}},
        "5": {"paid": [2501], "tabs": {"1": {"won": 1}}},
        "51": {"1": {"2": "5002,500", "7": "5012,5", "8": "801,1", "13": "", "19": "5002,5000"},
               "2": {"4": "801,2", "12": "5013,5", "21": "5002,1000"}},
        "101": {"days": 5, "claimed": [1, 2, 3]}})");
    for (const std::string& kind : activities.getMemberNames()) player["monthEvent"][kind] = activities[kind];
    Json::Value& training = player["monthEvent"]["104"];
    training["selected"] = player["heroes"][0]["heroID"];
    training["offered"].append(training["selected"]);
}

// A chest of the wheel's present round waits for him, and he has taken another.
void drawOnLuckyWheel(Json::Value& player, long now) {
    constexpr int kDraws = 12, kLuck = 600, kClaimedChest = 1;
    Json::Value& progress = luckyWheelOf(player, now);
    progress["draws"] = kDraws;
    progress["luck"] = kLuck;
    progress["claimed"].append(kClaimedChest);
}

// A rival has attacked his defence since he last looked.
void climbAthleticsLadder(Json::Value& player, long now) {
    constexpr int kRank = 12;
    player["athletics"]["firstRank"] = kRank;
    rivalAttacks(player["athletics"]["attacked"], now - 8 * kHour);
}

// He stands in the fourth division, and a rival has attacked his defence.
void duelOnLadders(Json::Value& player, long now) {
    constexpr const char* kStanding = R"({"score": 1385, "winc": 34, "lostc": 11, "contWin": 2})";
    for (const auto& [ladder, kind] : {std::pair{kArenaLadder, "arena"}, {kGloriousLadder, "glorious"}}) {
        player["ladders"][ladder] = parseJson(kStanding);
        rivalAttacks(player["duels"][kind]["attacked"], now - 8 * kHour);
    }
    player["lineUps"]["arena"] = parseJson(R"({"pos": [2, 5, 9, 12, 25], "type": 3})");
    player["lineUps"]["glorious"] = parseJson(R"({"pos": [2, 5, 1, 6, 11], "type": 4})");
}

// --- the rivals -------------------------------------------------------------

constexpr int kBeginners = 6; // whom a new player can beat on his first evening
constexpr int kWeakestLevel = 5, kStrongestLevel = 95;
constexpr int kFewestGenerals = 5;
constexpr int kLevelsAFloor = 4; // of the trial tower
constexpr int kFamilyNames = 1, kGivenNames = 2;
constexpr size_t kStride = 7; // no divisor of the lists' lengths, so that the picks spread over them

std::string pickName(int listId, size_t pick) {
    std::vector<std::string> names;
    std::istringstream list(jsonText(serverRow("net_hero_name", "id", listId), "name"));
    for (std::string name; std::getline(list, name, ',');) names.push_back(name);
    return names.empty() ? std::to_string(pick) : names[pick % names.size()];
}

// The stronger ones mostly have more, with exceptions that differ from one ranking to the next.
int rivalShare(int index, int most, int ranking) {
    constexpr int kScatter = 13;
    const int luck = (index * static_cast<int>(kStride) + ranking * (index + 1)) % kScatter;
    return most * index * (kScatter + luck) / (kRivals * 2 * kScatter);
}

// They lie in his bag, and add nothing to his power.
void collectRareTreasures(Json::Value& player, int index) {
    constexpr std::pair<int, int> kMostByStars[] = {{7, 24}, {8, 14}, {9, 6}};
    for (const auto& [stars, most] : kMostByStars) {
        std::vector<int> choice;
        for (const Json::Value& item : serverTable("dic_item"))
            if (jsonInt(item, "treasure") > 0 && shownStar(item) == stars) choice.push_back(jsonInt(item, "good_id"));
        for (int i = 0; !choice.empty() && i < rivalShare(index, most, stars); ++i)
            addItem(player, choice[static_cast<size_t>(index + i) % choice.size()]);
    }
}

constexpr int kLastPlace = kRivals - kBeginners - 1;

Career careerOf(int index) {
    const size_t pick = static_cast<size_t>(index) * kStride;
    if (index < kBeginners) return {1 + index * 3 / (kBeginners - 1), 2 + static_cast<size_t>(index) / 3, 0, pick};
    const int place = index - kBeginners;
    const auto grown = static_cast<size_t>(place);
    return {kWeakestLevel + (kStrongestLevel - kWeakestLevel) * place / kLastPlace, kFewestGenerals + grown * 2 / 3,
            1 + grown / 3, pick};
}

void fightOnLadders(Json::Value& player, int index) {
    constexpr int kMostWins = 80, kFewestLosses = 2, kLossScatter = 9;
    int ranking = 0;
    for (const char* name : {kArenaLadder, kGloriousLadder}) {
        const int wins = rivalShare(index, kMostWins, ++ranking);
        const int losses = kFewestLosses + (index * (ranking + 1) + ranking) % kLossScatter;
        Json::Value& ladder = player["ladders"][name];
        ladder["winc"] = wins;
        ladder["lostc"] = losses;
        ladder["score"] = kFirstScore + wins * kWinScore + losses * kFailScore;
    }
}

// His strongest generals, in two of the city war's five teams.
void formCityTeams(Json::Value& player) {
    for (const std::vector<int>& heroIds : strongestTeams(player, 2)) {
        Json::Value& team = player["cityNounArr"].append(Json::objectValue);
        team["nounHeroArr"] = teamArray(heroIds);
        team["formation"] = static_cast<int>(player["cityNounArr"].size());
    }
}

} // namespace

Json::Value veteranRecord(int serverId, long now) {
    Json::Value player = emptyPlayer("百战老将", "veteran", serverId, now);
    live(player, {kVeteranLevel, kVeteranGenerals, kVeteranEquipped, 0});
    if (Json::Value* general = findGeneral(player, kVeteranRising)) (*general)["STlv"] = kRisingStrength;
    fillStore(player);
    stockWorkshop(player);
    giveRole(*findGeneral(player, kVeteranMain), kMainGeneral);
    for (const int heroId : kVeteranVices) giveRole(*findGeneral(player, heroId), kViceGeneral);
    clearFirstChapter(player);
    rideJourney(player);
    clearFirstChallengeChapter(player);
    for (const int warId : kVeteranSideStages) clearStage(player, warId, kMostStars);
    player["achievement"] = parseJson(kVeteranFeats);
    player["interiorArr"] = parseJson(kVeteranResearch);
    player["postInfo"] = parseJson(kVeteranPosts);
    player["postEXP"] = kVeteranPrestige;
    player["firstWeek"] = parseJson(kVeteranGoals);
    playEveryDay(player, now);
    defendCities(player);
    takeHubOffers(player, now);
    sendMail(player, {"军情通报", "黄巾已平，余党仍在各地作乱，望主公早日出兵。"}, now);
    sendMail(player, {"犒赏三军", "主公连战连捷，特备薄礼，请查收。", goodsOfText(kVeteranGift)}, now);
    for (const int card : kVeteranCards) player["trialTower"]["poolSeids"].append(card);
    player["guild"] = veteransGuildCode();
    player["trialTower"]["won"] = static_cast<int>(std::size(kVeteranCards));
    player["battleTower"]["week"] = Json::Int64(weekOf(now));
    player["battleTower"]["lastWeek"] = kVeteranLastClimb;
    player["gloriousIsOpen"] = player["isHighOpen"] = true;
    joinMonthEvent(player);
    climbAthleticsLadder(player, now);
    drawOnLuckyWheel(player, now);
    formCityTeams(player);
    player["lineUps"]["high"] = parseJson(kVeteranLineUp);
    player["sampleFights"] = parseJson(kVeteranOpponents);
    duelOnLadders(player, now);
    sendOnSampleTasks(player, now);
    leaveOnSampleStages(player, now);
    return player;
}

// As ten evenings leave him: his generals are soon ahead of their lord, and their treasures behind.
Json::Value usualRecord(int level, int serverId, long now) {
    constexpr int kEvenUntil = 14, kMostAhead = 16, kHighestLevel = 99;
    Json::Value player = emptyPlayer("平常将", "usual", serverId, now);
    player["LV"] = level;
    const int ahead = std::clamp((level - kEvenUntil) * 2 / 5, 0, kMostAhead);
    for (const int heroId : cheapestGenerals(kFewestGenerals + level / 5)) {
        addGeneral(player, heroId, std::min(level + ahead, kHighestLevel));
        Json::Value& general = *findGeneral(player, heroId);
        promoteToHisLevel(general);
        equip(player, general, level / 2, 2);
    }
    for (const auto& [_, id] : byPrice("net_interior_seid", "consume", "id"))
        if (std::ssize(player["interiorArr"]) < level - kEvenUntil) player["interiorArr"].append(id);
    finishTutorial(player);
    return player;
}

std::string rivalCode(int index) { return Fmt("rival%02d", index); }

bool isRival(const std::string& code) { return code.starts_with("rival"); }

int rivalIndex(const std::string& code) { return std::atoi(code.substr(code.size() - 2).c_str()); }

std::string rivalNickname(int index) {
    const size_t pick = static_cast<size_t>(index) * kStride;
    return pickName(kFamilyNames, pick) + pickName(kGivenNames, pick);
}

int rivalSpending(const std::string& code, int event, const Round& round, long now) {
    constexpr long kScatter = 23, kStep = 8, kShift = 17;
    const long index = rivalIndex(code);
    long spent = 0;
    for (long day = dayOf(round.start); day <= dayOf(std::min(now, round.end - 1)); ++day)
        spent += index * ((day * kStep + index * kShift + event) % kScatter);
    return static_cast<int>(spent);
}

Json::Value rivalRecord(int index, int serverId, long now) {
    const Career career = careerOf(index);
    Json::Value player = emptyPlayer(rivalNickname(index), rivalCode(index), serverId, now);
    live(player, career);
    collectRareTreasures(player, index);
    fightOnLadders(player, index);
    player["trialTower"]["usual"] = std::max(career.level / kLevelsAFloor, 1);
    if (const std::string guild = guildCodeOfRival(index); !guild.empty()) player["guild"] = guild;
    const Json::Value& vipLevels = serverTable("net_vip");
    player["vip"] = jsonInt(vipLevels[vipLevels.size() * static_cast<unsigned>(index) / kRivals], "exp");
    if (const Json::Value& faces = serverTable("dic_face"); !faces.empty()) {
        const int heroId = jsonInt(faces[static_cast<unsigned>(career.firstPick % faces.size())], "hero");
        player["IDCard"]["faceID"] = jsonInt(serverRow("dic_hero", "hid", heroId), "face_id");
    }
    return player;
}
