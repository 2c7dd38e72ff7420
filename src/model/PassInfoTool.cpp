/*
 * Keeps the player's record of wars: stars, first passes, counts of the day and the week, star
 * boxes, and the silver that follows from them. loadMapJson() resets the one shared object and
 * fills it from the server's record; AddBattleWinDate() books a victory on top. The week's counts
 * carry the number of their week, and beginWeek() empties them once it has changed. The
 * expeditions' share of them lies in PlayerInfo, but is cleared and filled along with the rest.
 */
#include "model/PassInfoTool.h"

#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/ServerTool.h"

namespace {

constexpr int kArmsMap = 9;
constexpr int kFirstWeekWar = 3000; // greater keys are wars
constexpr int kFirstExpeditionLevel = 2001;
constexpr int kExpeditionLevels = 3;

// Whether wars of such maps keep stars and a count of the day.
bool countsPlays(int mapType) {
    // Types 5 and 8 are left out.
    return (mapType >= 1 && mapType <= 4) || mapType == 6 || mapType == 7 || mapType == kArmsMap;
}

// Weeks begin on Monday in China; time began there on a Thursday, at eight.
int64_t currentWeek() {
    // The first Monday in China began at second 316800; with the 288000 added here that makes
    // 604800, just one week, so the number turns from 0 to 1 at that midnight.
    constexpr int64_t kDay = 86400, kSinceMonday = 3 * kDay + 8 * 3600;
    return (ServerTool::getInstance()->getServerTime() + kSinceMonday) / (7 * kDay);
}

} // namespace

PassInfoTool* PassInfoTool::getInstance() {
    static PassInfoTool instance;
    return &instance;
}

// The reset comes first because loadStars() adds to the silver sums: a second record would
// otherwise be counted on top of the first.
void PassInfoTool::loadMapJson(const Json::Value& record) {
    *this = PassInfoTool();
    const Json::Value& boxes = jsonMember(record, "warWorldObj");
    if (boxes.isObject())
        for (const std::string& mapId : boxes.getMemberNames())
            if (boxes[mapId].isArray()) starBoxes[std::atoi(mapId.c_str())] = jsonIdSet(boxes[mapId]);
    loadDay(record);
    loadStars(jsonMember(record, "warStar"));
    playedWars = jsonIdSet(jsonMember(record, "playOnlyObj"));
    firstKills = jsonIdSet(jsonMember(record, "firstKillArr"));
    const Json::Value& waiting = jsonMember(jsonMember(record, "waitWarIDs"), "data");
    if (!waiting.isObject()) return;
    for (const std::string& warId : waiting.getMemberNames()) {
        // Status 2 keeps a war off the list even when its count is 0.
        const bool isOver = jsonInt(waiting[warId], "count") == 0 && jsonInt(waiting[warId], "status") != 2;
        if (isOver) todaySweepWars[std::atoi(warId.c_str())] = 1;
    }
}

void PassInfoTool::loadDay(const Json::Value& record) {
    loadToday(jsonMember(record, "todayPlayNumObj"));
    loadWeek(jsonMember(record, "weekPlayNumObj"));
}

void PassInfoTool::loadToday(const Json::Value& today) {
    // Cleared before the check, so a record without a day leaves no counts of yesterday.
    todayPlayNum.clear();
    dayBuyNum.clear();
    if (!today.isObject()) return;
    // dailyBuyNum lies among the war ids but holds a table of its own; atoi() would book it as war
    // 0.
    for (const std::string& warId : today.getMemberNames())
        if (warId != "dailyBuyNum") todayPlayNum[std::atoi(warId.c_str())] = jsonCount(today[warId], "num");
    dayBuyNum = jsonIds(jsonMember(today, "dailyBuyNum"));
}

void PassInfoTool::loadStars(const Json::Value& stars) {
    for (const auto& [warId, count] : jsonIds(stars)) {
        const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
        // Wars unknown to the game's tables are dropped, as they have no silver to add.
        if (!war) continue;
        warStars[warId] = count;
        silverOrigin += war->silverProduce;
        silverStock += war->inventoryCeiling;
    }
}

void PassInfoTool::beginWeek() {
    // The empty value is no object, so loadWeek() clears everything, notes the new week and
    // returns.
    if (currentWeek() != week) loadWeek({});
}

void PassInfoTool::loadWeek(const Json::Value& record) {
    week = currentWeek();
    weekEvents.clear();
    receiveGoods = expeditionType = expeditionTypePlan = 0;
    PlayerInfo::IdGroups& playCounts = history->playerInfo->weekHeroPlayCounts;
    for (int level = 1; level <= kExpeditionLevels; ++level) playCounts[level].clear();
    if (!record.isObject()) return;
    receiveGoods = jsonInt(record, "receiveGoods");
    expeditionType = jsonInt(record, "expeditionType");
    expeditionTypePlan = jsonInt(record, "expeditionTypePlan");
    for (const std::string& name : record.getMemberNames()) {
        const int key = std::atoi(name.c_str());
        // Keys 2001 to 2003 become levels 1 to 3. Names such as receiveGoods turn into 0 and so
        // fall outside both ranges below.
        const int level = key - kFirstExpeditionLevel + 1;
        if (key > kFirstWeekWar)
            weekEvents[key] = jsonCount(record[name], "num");
        else if (level >= 1 && level <= kExpeditionLevels)
            playCounts[level] = jsonIds(record[name]);
    }
}

void PassInfoTool::AddBattleWinDate(int warId, int stars) {
    addFirstPass(warId);
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    const NetMapName* map = war ? vxData->m_mNetMapName[war->mapid] : nullptr;
    if (!map) return;
    // The guild bosses stand on a map of the journey, too.
    if (war->battleType == kJourneyBattle) addSpacialWeekEvent(warId);
    if (!countsPlays(map->maptype)) return;
    addOnlyBattleWar(warId);
    if (stars > 0) addWarStarNum(warId, stars);
    addDayWarData(warId, 1);
}

void PassInfoTool::addWarStarNum(int warId, int stars) {
    // emplace() leaves an existing entry alone, so the best result stays: 3 stars followed by 1
    // remain 3.
    const auto [entry, isNew] = warStars.emplace(warId, stars);
    if (!isNew) entry->second = std::max(entry->second, stars);
}

bool PassInfoTool::isWarOpen(int warId) const {
    const NetWarInfo* war = vxData->m_mNetWarInfo[warId];
    if (!war) return false;
    // 0 means open from the start, a positive number names the war that must have been passed
    // before, and a negative one keeps the war closed.
    const int condition = war->condition_war[0];
    return condition == 0 || (condition > 0 && isFirstPass(condition));
}

std::map<int, int> PassInfoTool::getWarStarItemRecord(int mapId) const {
    const auto found = starBoxes.find(mapId);
    return found == starBoxes.end() ? Ids() : found->second;
}

bool PassInfoTool::isMapPassWar(int mapId) const {
    const IntMap& wars = vxData->m_mMapWarOrder[mapId];
    // A map without wars counts as passed, since all_of() is true for an empty list.
    return std::all_of(wars.begin(), wars.end(), [this](const auto& war) { return isFirstPass(war.second); });
}

int PassInfoTool::sumOfMap(const Ids& counts, int mapId) {
    int sum = 0;
    for (const auto& [place, warId] : vxData->m_mMapWarOrder[mapId]) sum += valueOf(counts, warId);
    return sum;
}

int PassInfoTool::getDayBuyMapWarNum(int mapId) const {
    const NetMapName* map = vxData->m_mNetMapName[mapId];
    // With 5 plays to start with and 2 bought for wars of this map, the answer is 7; an unknown
    // map adds nothing of its own.
    return (map ? map->startWarCnt : 0) + sumOfMap(dayBuyNum, mapId);
}

// Answers the first of the map's wars that was played today and whose dayWarPassWarNum() exceeds
// the player's challenge cards, or 0 when there is none.
int PassInfoTool::weekWarIsPassWarId(int mapId) const {
    const int cards = history->playerInfo->getChallengeCard();
    for (const auto& [warId, set] : vxData->m_mMapWarIds[mapId])
        if (todayPlayNum.count(warId) && dayWarPassWarNum(warId) > cards) return warId;
    return 0;
}

int PassInfoTool::getSilverCoinProduceNum() const {
    PlayerInfo* player = history->playerInfo;
    float garrisons = 0;
    // The gains must be refreshed before they are added up, or the sum would rest on old values.
    for (const auto& [mapId, generals] : player->stationActors) player->refreshMapStationCoinGain(mapId);
    for (const auto& [mapId, gain] : player->stationGains) garrisons += static_cast<float>(gain);
    const VipData* level = vxData->m_mVipData[player->getVIP()];
    const int bonus = level ? level->silverProduce : 0; // percent
    // The VIP bonus is in percent, the garrisons' gain in hundredths of a percent. A bonus of 20
    // and gains of 500 make 12500 / 10000 = 1.25, so 200 silver become 250; a fraction of a coin
    // is cut off.
    const float factor = static_cast<float>((bonus * 100 + 10000 + garrisons) / 10000.0);
    return static_cast<int>(silverOrigin * factor);
}
