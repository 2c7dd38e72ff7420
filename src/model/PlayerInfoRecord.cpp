// Fills the player from the one record that the server sends at login.
#include "data/Bounds.h"
#include "data/GameIds.h"
#include "model/GuideDataModel.h"
#include "model/JsonFields.h"
#include "model/PayActivityDataModel.h"
#include "model/PlayerInfo.h"
#include "model/QuickPlans.h"
#include "net/ServerTool.h"

namespace {

constexpr int kMaxStrengthenLevel = 40;

template <class Function>
void forEachMember(const Json::Value& object, Function function) {
    if (!object.isObject()) return;
    for (auto member = object.begin(); member != object.end(); ++member) function(member.name(), *member);
}

template <class Function>
void forEachItem(const Json::Value& array, Function function) {
    if (!array.isArray()) return;
    for (const Json::Value& item : array) function(item);
}

// Names as texts, for products.
std::map<std::string, int> countsByName(const Json::Value& object) {
    std::map<std::string, int> counts;
    forEachMember(object, [&](const std::string& name, const Json::Value& count) {
        if (count.isInt()) counts[name] = boundedCount(count.asInt());
    });
    return counts;
}

// The record tells how long an event goes on, the player keeps when it ends on the server's
// clock: that stays right during battles and in the background.
int64_t endOf(const Json::Value& event) {
    const int left = jsonInt(event, "endTime");
    return left < 1 ? 0 : ServerTool::getInstance()->getServerTime() + left;
}

template <class Elem>
void loadItems(const Json::Value& array, std::vector<Elem*>& items) {
    forEachItem(array, [&](const Json::Value& item) { items.emplace_back(new Elem)->loadJson(item); });
}

} // namespace

void PlayerInfo::loadJson(const Json::Value& record) {
    reset();
    loadProfile(record);
    loadPlayer(record);
    loadHero(record);
    loadGoods(record);
    loadPurchaseRecode(record);
    loadYKTimeData(jsonMember(record, "ykTime"));
    loadActivityData(jsonMember(record, "conditionalPackageList"));
    loadEvents(record);
    loadFirstRechargeData(record);
    loadWarGetItemData(jsonMember(record, "warAwardObj"));
    loadStationActorData(record);
    loadOpenFeatures(record);
    GuideDataModel::getInstance()->initPlayListData(jsonMember(record, "guide_complete"));
}

void PlayerInfo::loadProfile(const Json::Value& record) {
    name = jsonText(record, "nickname");
    uniqueCode = jsonText(record, "uniqueCode");
    faceID = jsonInt(jsonMember(record, "IDCard"), "faceID", 1);
    faceCircleID = jsonInt(jsonMember(record, "IDCard"), "faceBG", 1);
    setVipExpAddLv(jsonCount(record, "vip"));
    isNoob = jsonInt(jsonMember(record, "newPlayer"), "status");
    jzTimeAt = jsonText(jsonMember(record, "newPlayer"), "jzTime");
    loginNum = jsonCount(record, "signNum");
    challengeCard = jsonCount(record, "challengeCard");
    vipGiftLevels = jsonIdSet(jsonMember(record, "vipGifts"));
    luck = jsonCount(record, "luck");
    for (const auto& [slot, heroId] : jsonIds(jsonMember(record, "fiveHeroes"))) {
        if (heroId <= 0) continue;
        fiveHeroesMap[slot] = heroId;
        fiveHeroesSet[heroId] = 1;
    }
}

void PlayerInfo::loadPlayer(const Json::Value& record) {
    holdings = Holdings();
    holdings.level = jsonLevel(record, "LV");
    holdings.exp = jsonCount(record, "EXP");
    holdings.silver = jsonCount(record, "silver");
    holdings.gold = jsonCount(record, "gold");
    holdings.jadeSeal = jsonCount(record, "jadeSeal");
    holdings.guildCoin = jsonCount(record, "guildCoin");
    holdings.countryCoin = jsonCount(record, "countryCoin");
    holdings.postExp = jsonCount(record, "postEXP");
    holdings.postHeroes = jsonIds(jsonMember(record, "postInfo"));
    holdings.interiors = jsonIdSet(jsonMember(record, "interiorArr"));
    holdings.weekLimitGoods = jsonIds(jsonMember(record, "weekLimitGoodObj"));
    holdings.highShopBought = jsonIds(jsonMember(record, "highShopObj"));
    forEachMember(jsonMember(record, "trainInfo"), [&](const std::string& id, const Json::Value& training) {
        holdings.trainings[std::atoi(id.c_str())] =
            training.isInt() ? boundedLevel(training.asInt()) : jsonLevel(training, "lv");
    });
    forEachMember(jsonMember(record, "quickGoods"), [&](const std::string& jobClass, const Json::Value& plans) {
        holdings.quickEquipPlans[std::atoi(jobClass.c_str())] = readQuickPlans(plans);
    });
}

void PlayerInfo::loadHero(const Json::Value& record) {
    forEachItem(jsonMember(record, "heroes"), [&](const Json::Value& hero) { addHero(hero); });
}

HeroElem* PlayerInfo::addHero(const Json::Value& record) {
    HeroElem read;
    read.loadJson(record);
    HeroElem*& hero = heroes[read.HeroID];
    if (hero)
        generalTypeIndex[hero->type][read.HeroID] = 0;
    else
        hero = new HeroElem;
    *hero = read;
    generalTypeIndex[read.type][read.HeroID] = 1;
    return hero;
}

void PlayerInfo::loadGoods(const Json::Value& record) {
    loadItems(jsonMember(record, "goods"), goods);
    loadItems(jsonMember(record, "consumes"), consumes);
    // Counts in all, whatever the list says.
    for (const auto& [goodsId, count] : jsonIds(jsonMember(record, "specialGoods"))) {
        if (goodsId == 0 || (goodsId >= kGold && goodsId <= kArenaCoin)) continue;
        auto known = std::find_if(consumes.begin(), consumes.end(),
                                  [id = goodsId](const ConsumeElem* elem) { return elem->goodID == id; });
        if (known == consumes.end()) known = consumes.insert(known, new ConsumeElem);
        (*known)->goodID = goodsId;
        (*known)->count = boundedCount(count);
    }
}

void PlayerInfo::loadPurchaseRecode(const Json::Value& record) {
    purchaseRecord = countsByName(jsonMember(record, "record"));
}

void PlayerInfo::loadYKTimeData(const Json::Value& times) {
    cardTimes.clear();
    forEachMember(times, [&](const std::string& product, const Json::Value&) {
        cardTimes[product] = jsonLong(times, product.c_str());
    });
}

void PlayerInfo::loadActivityData(const Json::Value& packs) {
    conditionalPackages.clear();
    forEachMember(packs, [&](const std::string& id, const Json::Value& claimed) {
        Ids& conditions = conditionalPackages[id];
        for (const auto& [condition, set] : jsonIdSet(claimed)) conditions[condition] = condition;
    });
}

void PlayerInfo::loadOperateActiveData(const Json::Value& record) {
    activityCounters.clear();
    activityRowSets.clear();
    forEachMember(jsonMember(record, "activities"), [&](const std::string& id, const Json::Value& rows) {
        const int activity = std::atoi(id.c_str());
        if (rows.isArray()) activityRowSets[activity] = jsonIdSet(rows);
        forEachMember(rows, [&](const std::string& row, const Json::Value& value) {
            if (value.isInt()) activityCounters[activity][std::atoi(row.c_str())] = boundedCount(value.asInt());
            if (value.isArray()) activityRowSets[activity].merge(jsonIdSet(value));
        });
    });
    activitySignCounts = jsonIds(jsonMember(record, "activitySignObj"));
}

// All that is going on and offered, which a new day changes. What the record doesn't name is over.
void PlayerInfo::loadEvents(const Json::Value& record) {
    loadOperateActiveData(record);
    loadStrengthDayData(record);
    loadOffers(record);

    armsChallengeTime = endOf(jsonMember(record, "armsChallenge"));
    isArmsOpen = armsChallengeTime >= 1;
    const Json::Value& monthEvent = jsonMember(record, "mainStartActivity");
    limitedLoopTime = endOf(monthEvent);
    isLimitedLoopOpen = limitedLoopTime >= 1;
    limitedLoopBtnImgStr = jsonText(monthEvent, "img");
    const Json::Value& luckyWheel = jsonMember(record, "luckyTurntable");
    luckyTurntableTime = jsonLong(luckyWheel, "endTime");
    isLuckyTurntableOpen = luckyTurntableTime >= 1;
    luckyTurntableBtnImgStr = jsonText(luckyWheel, "img");
    const Json::Value& sevenDays = jsonMember(record, "newPlayerWeekActivityVerb");
    sevenDaysActivityOpen = jsonInt(sevenDays, "statu");
    sevenDaysActivityTime = endOf(sevenDays);
    if (sevenDaysActivityOpen != 0) return;
    sevenDaysActivityOld = jsonInt(sevenDays, "old");
    sevenDaysActivityDayStatu = jsonInt(sevenDays, "heroStatu");
}

void PlayerInfo::loadFirstRechargeData(const Json::Value& record) {
    firstRechargeConfig = jsonMember(record, "sure_activities");
    firstRechargeTiers = jsonIdGroups(jsonMember(record, "is_activities"));
}

void PlayerInfo::loadWarGetItemData(const Json::Value& warAwardObj) {
    awardClaims.clear();
    forEachMember(jsonMember(warAwardObj, "received"), [&](const std::string& award, const Json::Value& kinds) {
        awardClaims[std::atoi(award.c_str())] = jsonIdSet(kinds);
    });
}

void PlayerInfo::loadStrengthDayData(const Json::Value& record) {
    const Json::Value& day = jsonMember(record, "strengthDay");
    strengthDay = day.isObject();
    if (!strengthDay) return;
    strengthDayPop = jsonInt(day, "isPop", jsonMember(day, "isPop").isBool() ? jsonBool(day, "isPop") : 1);
    strengthDayText = jsonText(day, "content");
    strengthDayMap.clear();
    forEachItem(jsonMember(day, "strengthUP"), [&](const Json::Value& step) {
        const Ids range = jsonIds(jsonMember(step, "range"));
        if (!range.count(0) || !range.count(1)) return;
        const int last = std::min(range.at(1), kMaxStrengthenLevel);
        for (int level = std::max(range.at(0), 0); level <= last; ++level)
            strengthDayMap[level] = jsonCount(step, "number");
    });
}

void PlayerInfo::loadStationActorData(const Json::Value& record) {
    stationActors.clear();
    const Json::Value& garrisons = jsonMember(jsonMember(record, "collection"), "mapGarrison");
    forEachMember(garrisons, [&](const std::string& mapId, const Json::Value& generals) {
        std::vector<int>& stationed = stationActors[std::atoi(mapId.c_str())];
        forEachItem(generals, [&](const Json::Value& heroId) {
            if (heroId.isInt()) stationed.push_back(heroId.asInt());
        });
    });
}

void PlayerInfo::loadOffers(const Json::Value& record) {
    const Json::Value& gifts = jsonMember(record, "popupGift");
    PayActivityDataModel* activities = PayActivityDataModel::getInstance();
    for (const auto& [name, type] :
         {std::pair("201", ActivityType::newPlayerWarGift), {"200", ActivityType::newPlayerLoginGift}}) {
        const Json::Value& gift = jsonMember(gifts, name);
        // What another player was offered is not on sale for this one.
        gift.isNull() ? activities->forget(type) : activities->loadJsonByType(type, gift);
    }
}

void PlayerInfo::loadOpenFeatures(const Json::Value& record) {
    rechargeSwitch = jsonInt(record, "rechargeSwitch");
    gloryIsOpen = jsonBool(record, "gloriousIsOpen");
    isHighOpen = jsonBool(record, "isHighOpen");
    cityBattleTime = jsonInt(record, "cityT");
    czjjTime = jsonInt(jsonMember(record, "newPlayerGrowthFund"), "time");
}
