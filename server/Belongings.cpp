#include "server/Belongings.h"

#include "data/Bounds.h"
#include "data/GameIds.h"
#include "data/TreasureRules.h"
#include "model/JsonFields.h"
#include "model/ViceGenerals.h"
#include "server/Deeds.h"
#include "server/Growth.h"
#include "server/Levels.h"
#include "server/LimitedLoop.h"
#include "server/Secrets.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr int kRecruitLevel = 3;
constexpr int kCountedPlace = 3; // of an item type: such goods are a number, not an item
constexpr int kChestType = 995;
constexpr int kSoulStone = 5172, kStonesOfGeneral = 5; // for a general who is won again
constexpr size_t kItemIdBytes = 8;
constexpr int kLevelsForDouble = 10; // a general is worth twice as much then
constexpr int kItemPoint = 5;        // what an item's point is worth
constexpr int kEffectPoint = 20;     // for each step of an effect's rating
constexpr int kGrowthForDouble = 20; // an item's levels and strengthen levels together
constexpr int kHpOfPoint = 10;
constexpr int kWornEffectPower = 100;

const std::map<int, const char*> kBalances = {
    {5001, "gold"},      {5002, "silver"},    {5003, "jadeSeal"},    {5004, "vip"},          {kLordExp, "EXP"},
    {5008, "guildCoin"}, {5010, "arenaCoin"}, {5087, "countryCoin"}, {5205, "gloriousCoin"},
};

// The client reads no more.
int sumOf(int owned, int gained) { return boundedCount(boundedCount(owned) + boundedCount(gained)); }

void raiseLordLevel(Json::Value& player) {
    while (true) {
        const int needed = jsonInt(serverRow("rank_exp", "rank_lv", jsonInt(player, "LV") + 1), "exp");
        if (needed <= 0 || jsonInt(player, "EXP") < needed) return;
        player["EXP"] = jsonInt(player, "EXP") - needed;
        countUp(player, "LV");
    }
}

// The levels of the stages behind it count on, so that advancing never looks like a loss.
int gearSteps(const Json::Value& gear) {
    const Json::Value& design = serverRow("dic_item", "good_id", jsonInt(gear, "goodID"));
    return (jsonInt(design, "stage", 1) - 1) * jsonInt(design, "max_lv") + jsonInt(gear, "lv");
}

int wornEffects(const Json::Value& general) {
    int worn = 0;
    if (jsonInt(general, "type") == kMainGeneral)
        for (const auto& [slot, placed] : jsonIdGroups(jsonMember(general, "ownSeid")))
            worn += placed.size() > placed.count(0);
    else
        for (const auto& [slot, openId] : jsonIds(jsonMember(general, "equipPassive"))) worn += openId > 0;
    return worn;
}

int abilitiesOf(const Json::Value& design) {
    int sum = 0;
    for (const char* ability : {"atk", "def", "ints", "burst", "fortune"}) sum += jsonInt(design, ability);
    return sum;
}

// Those of strengthen levels that it has lost are kept, but do nothing.
Json::Value activeCastEffects(const Json::Value& item) {
    Json::Value active(Json::arrayValue);
    for (const auto& [row, effect] : jsonIds(jsonMember(item, "sts")))
        if (row < reachedCastingRows(jsonInt(item, "goodSTlv"))) active.append(effect);
    return active;
}

void recruit(Json::Value& player, int heroId, Json::Value& result) {
    addGeneral(player, heroId, kRecruitLevel);
    if (const Json::Value* general = findGeneral(player, heroId))
        result["hero"].append(*general)["CE"] = combatPower(*general);
}

// A chest that is opened at the claim offers every treasure of its own class; of the peak
// treasures only the divine ones.
bool isOfferedBy(const Json::Value& chest, const Json::Value& item) {
    const int peak = jsonInt(chest, "dianfeng");
    return jsonInt(item, "treasure") > 0 && jsonInt(item, "star") == shownStar(chest) &&
           jsonInt(item, "dianfeng") == peak && (peak < 1 || jsonInt(item, "shenqi") == 1);
}

} // namespace

void countUp(Json::Value& record, const std::string& name, int by) {
    record[name] = jsonInt(record, name.c_str()) + by;
}

bool isCounted(const Json::Value& item) {
    return jsonInt(serverRow("dic_itemType", "itid", jsonInt(item, "itid")), "itpos") == kCountedPlace;
}

int countOf(const Json::Value& player, int goodsId) {
    const auto balance = kBalances.find(goodsId);
    if (balance != kBalances.end()) return jsonInt(player, balance->second);
    return jsonInt(jsonMember(player, "specialGoods"), std::to_string(goodsId).c_str());
}

std::optional<int> firstLacking(const Json::Value& player, const std::map<int, int>& goods) {
    for (const auto& [goodsId, count] : goods)
        if (count < 0 || countOf(player, goodsId) < count) return goodsId;
    return std::nullopt;
}

bool takeGoods(Json::Value& player, const std::map<int, int>& goods) {
    if (firstLacking(player, goods)) return false;
    for (const auto& [goodsId, count] : goods) {
        const auto balance = kBalances.find(goodsId);
        const int left = countOf(player, goodsId) - count;
        if (goodsId == kGold && count > 0) countDeed(player, "spendGold", count);
        if (goodsId == kJadeSeal && count > 0) countDeed(player, "spendJade", count);
        if (balance != kBalances.end())
            player[balance->second] = left;
        else
            player["specialGoods"][std::to_string(goodsId)] = left;
    }
    return true;
}

bool payGoods(Json::Value& player, const std::map<int, int>& goods, Json::Value& result, const std::set<int>& untold) {
    if (!takeGoods(player, goods)) return false;
    for (const auto& [goodsId, count] : goods) {
        if (const auto balance = kBalances.find(goodsId); balance != kBalances.end()) {
            result[balance->second] = countOf(player, goodsId);
            continue;
        }
        if (count == 0 || untold.contains(goodsId)) continue;
        Json::Value& consumed = result["consume"].append(Json::objectValue);
        consumed["goodID"] = goodsId;
        consumed["count"] = count;
    }
    return true;
}

void tellCount(const Json::Value& player, int goodsId, Json::Value& result) {
    Json::Value& list = result["activityCoin"]["list"];
    const auto told = std::ranges::find_if(list, [&](const Json::Value& one) { return one["goodID"] == goodsId; });
    Json::Value& record = told == list.end() ? list.append(Json::objectValue) : *told;
    record["goodID"] = goodsId;
    record["count"] = countOf(player, goodsId);
}

Json::Value goodsRecords(const std::map<int, int>& goods) {
    Json::Value records(Json::arrayValue);
    for (const auto& [goodsId, count] : goods) {
        Json::Value& record = records.append(Json::objectValue);
        record["goodID"] = goodsId;
        record["count"] = count;
    }
    return records;
}

void giveGoods(Json::Value& player, const std::map<int, int>& goods, Json::Value& result) {
    for (const auto& [goodsId, count] : goods) {
        const Json::Value& item = serverRow("dic_item", "good_id", goodsId);
        if (item.isNull() || count <= 0) continue;
        Json::Value given;
        given["goodID"] = goodsId;
        given["count"] = count;
        const auto balance = kBalances.find(goodsId);
        if (balance != kBalances.end()) {
            player[balance->second] = sumOf(countOf(player, goodsId), count);
            if (goodsId == kLordExp) raiseLordLevel(player);
            result[balance->second] = player[balance->second];
            if (goodsId == kLordExp) result["LV"] = player["LV"];
        } else if (const int heroId = jsonInt(item, "heroid"); heroId > 0) {
            const int joining = findGeneral(player, heroId) ? 0 : 1;
            giveGoods(player, {{kSoulStone, (count - joining) * kStonesOfGeneral}}, result);
            if (joining == 0) continue;
            given["count"] = 1;
            recruit(player, heroId, result);
        } else if (isCounted(item)) {
            player["specialGoods"][std::to_string(goodsId)] = sumOf(countOf(player, goodsId), count);
            if (goodsId == kMonthCoin) tellCount(player, goodsId, result);
        } else {
            given["count"] = 1;
            given["CE"] = itemPower(given);
            for (int i = 0; i < count; ++i) {
                given["id"] = randomHex(kItemIdBytes);
                player["goods"].append(given);
                result["goods"].append(given);
            }
            continue;
        }
        result["goods"].append(given);
    }
}

std::map<int, int> goodsOfText(const std::string& text) {
    std::map<int, int> goods;
    std::istringstream entries(text);
    for (std::string entry; std::getline(entries, entry, '|');) {
        int goodsId = 0, count = 0;
        if (std::sscanf(entry.c_str(), "%d,%d", &goodsId, &count) == 2) goods[goodsId] += count;
    }
    return goods;
}

std::vector<int> chestChoicesOf(const Json::Value& fields) {
    std::vector<int> choices;
    for (const auto& [place, goodsId] : jsonIds(jsonMember(fields, "idArr"))) choices.push_back(goodsId);
    if (choices.empty() && jsonInt(fields, "goodID") > 0) choices.push_back(jsonInt(fields, "goodID"));
    return choices;
}

bool openChoiceChests(std::map<int, int>& goods, const std::vector<int>& choices) {
    std::map<int, int> opened;
    auto choice = choices.begin();
    for (const auto& [goodsId, count] : goods) {
        const Json::Value& item = serverRow("dic_item", "good_id", goodsId);
        if (jsonInt(item, "type") != kChestType || jsonInt(item, "canUse") != 0) {
            opened[goodsId] += count;
            continue;
        }
        for (int i = 0; i < count; ++i, ++choice) {
            if (choice == choices.end() || !isOfferedBy(item, serverRow("dic_item", "good_id", *choice))) return false;
            ++opened[*choice];
        }
    }
    goods = std::move(opened);
    return true;
}

const Json::Value* findGeneral(const Json::Value& player, int heroId) {
    for (const Json::Value& general : player["heroes"])
        if (jsonInt(general, "heroID") == heroId) return &general;
    return nullptr;
}

Json::Value* findGeneral(Json::Value& player, int heroId) {
    return const_cast<Json::Value*>(findGeneral(std::as_const(player), heroId));
}

void addGeneral(Json::Value& player, int heroId, int level) {
    const Json::Value& row = serverRow("dic_hero", "hid", heroId);
    if (row.isNull() || findGeneral(player, heroId)) return;
    Json::Value general;
    general["heroID"] = heroId;
    general["lv"] = level;
    general["EXP"] = 0;
    general["STlv"] = 1;
    general["jobID"] = jsonInt(row, "jobid");
    general["quality"] = 1; // he rises by promotions, whatever his rank
    giveGear(general);
    player["heroes"].append(general);
}

bool isSpecialGeneral(const Json::Value& general) {
    return jsonInt(serverRow("dic_hero", "hid", jsonInt(general, "heroID")), "hero_type") != 0;
}

const Json::Value& jobClassOf(const Json::Value& general) {
    const int job = jsonInt(general, "jobID");
    for (const Json::Value& jobs : serverTable("dic_job_class"))
        if (const int first = jsonInt(jobs, "jobid"); job >= first && job < first + jsonInt(jobs, "cval")) return jobs;
    return Json::Value::nullSingleton();
}

void promoteToHisLevel(Json::Value& general) {
    const int jobs = jsonInt(jobClassOf(general), "cval", 1);
    for (const Json::Value& promotion : serverTable("net_hero_gradeup")) {
        if (jsonInt(promotion, "lv") >= jsonInt(general, "lv")) break;
        general["quality"] = jsonInt(promotion, "grade");
        general["STlv"] = std::max(jsonInt(promotion, "stage"), 1);
    }
    general["jobID"] = jsonInt(general, "jobID") + std::min(jsonInt(general, "quality"), jobs) - 1;
}

int combatPower(const Json::Value& general) {
    int abilities = abilitiesOf(serverRow("dic_hero", "hid", jsonInt(general, "heroID")));
    for (const auto& [ability, books] : jsonIds(jsonMember(general, "trainBook"))) abilities += books;
    int power = abilities * (kLevelsForDouble + jsonLevel(general, "lv")) / kLevelsForDouble;
    for (const Json::Value& gear : jsonMember(general, "gear")) power += kItemPoint * gearSteps(gear);
    for (const Json::Value& jewel : jsonMember(general, "jewelry"))
        power +=
            kEffectPoint * jsonInt(serverRow("net_jewelry_item", "good_id", jsonInt(jewel, "goodID")), "jewelry_lv");
    return power + kWornEffectPower * wornEffects(general) +
           kEffectPoint * ratingOf(jsonMember(general, "servantSeid"));
}

std::map<int, int> combatPowers(const Json::Value& player) {
    std::map<int, int> powers;
    for (const Json::Value& general : player["heroes"]) powers[jsonInt(general, "heroID")] = combatPower(general);
    return powers;
}

void tellChangedPowers(const Json::Value& player, const std::map<int, int>& former, Json::Value& result) {
    for (const auto& [heroId, power] : combatPowers(player)) {
        if (!former.contains(heroId) || former.at(heroId) == power) continue;
        Json::Value& told = result["adminInfo"].append(Json::objectValue);
        told["heroID"] = heroId;
        told["CE"] = power;
    }
}

int ratingOf(const Json::Value& effects) {
    int sum = 0;
    for (const auto& [level, effect] : jsonIds(effects)) sum += jsonInt(serverRow("dic_seid", "seid", effect), "ratg");
    return sum;
}

int itemPower(const Json::Value& item) {
    const Json::Value& design = serverRow("dic_item", "good_id", jsonInt(item, "goodID"));
    const int growth = jsonLevel(item, "goodSTlv") + jsonLevel(jsonMember(item, "goodExpLv"), "lv");
    const int plain = kItemPoint * (abilitiesOf(design) + jsonInt(design, "hp") / kHpOfPoint);
    const int rating = ratingOf(activeCastEffects(item)) + ratingOf(jsonMember(item, "attach"));
    return plain * (kGrowthForDouble + growth) / kGrowthForDouble + kEffectPoint * rating;
}

int totalPower(const Json::Value& player) {
    int total = 0;
    std::map<int, int> outfits; // by goods id: each counts once, worn or not
    for (const Json::Value& general : player["heroes"]) {
        total += combatPower(general);
        outfits.merge(jsonIds(jsonMember(general, "outfits"))); // those of a battle's side, whose bag stays at home
    }
    for (const Json::Value& item : player["goods"]) {
        const int owner = outfitOwner(item);
        if (owner == 0 && jsonInt(item, "heroID") > 0) total += itemPower(item);
        if (owner > 0 && findGeneral(player, owner)) outfits[jsonInt(item, "goodID")] = itemPower(item);
    }
    for (const auto& [goodsId, power] : outfits) total += power;
    return total;
}

void tellPower(Json::Value& record) {
    for (Json::Value& general : record["heroes"]) general["CE"] = combatPower(general);
    for (Json::Value& item : record["goods"]) item["CE"] = itemPower(item);
}

int vipLevel(const Json::Value& player) {
    int level = 0;
    for (const Json::Value& row : serverTable("net_vip"))
        if (jsonInt(row, "exp") <= jsonInt(player, "vip")) level = std::max(level, jsonInt(row, "vip_vl"));
    return level;
}
