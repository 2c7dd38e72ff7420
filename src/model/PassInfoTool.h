#pragma once

#include <cstdint>
#include <map>

#include <json/json.h>

// How far the player is: the wars he cleared, with how many stars, what he played today
// and bought, and the silver that his wars yield. Each player record replaces all of
// it; in between, won battles and purchases are booked here.
class PassInfoTool {
public:
    using Ids = std::map<int, int>;

    static PassInfoTool* getInstance();

    void loadMapJson(const Json::Value& record);
    // Replaces only the counts of the day and the week.
    void loadDay(const Json::Value& record);
    // Forgets the former week's journey when the game has run on past its end.
    void beginWeek();

    // --- what happened ----------------------------------------------------
    void AddBattleWinDate(int warId, int stars);
    void addFirstPass(int warId) { firstKills[warId] = 1; }
    void addOnlyBattleWar(int warId) { playedWars[warId] = 1; }
    void addWarStarNum(int warId, int stars); // never lowers them
    void addDayWarData(int warId, int count) { todayPlayNum[warId] += count; }
    void eraseDayWarData(int warId) { todayPlayNum.erase(warId); }
    void addDayBuyData(int warId, int count) { dayBuyNum[warId] += count; }
    void setDayBuyData(int warId, int count) { dayBuyNum[warId] = count; }
    void addSpacialWeekEvent(int warId) { weekEvents.emplace(warId, 1); }
    void addWarStarItemRecord(int mapId, int box) { starBoxes[mapId][box] = 1; }
    void setTodaySweepPlayNum(std::map<int, int> wars) { todaySweepWars = std::move(wars); }
    void addSilverCoinProduceNum(int count) { silverOrigin += count; }
    void addSilverCoinStockNum(int count) { silverStock += count; }

    // --- questions about a war --------------------------------------------
    bool isFirstPass(int warId) const { return firstKills.count(warId) != 0; }
    bool enableBattleByWarId(int warId) const { return !nomalWarIsPassWar(warId); }
    bool nomalWarIsPassWar(int warId) const { return playedWars.count(warId) != 0; }
    bool isWarOpen(int warId) const;
    int getWarStarNumByWarId(int warId) const { return valueOf(warStars, warId); }
    int dayWarPassWarNum(int warId) const { return valueOf(todayPlayNum, warId); }
    bool dayWarIsPassWar(int warId) const { return dayWarPassWarNum(warId) > 0 || todaySweepWars.count(warId) != 0; }
    int getDayBuyWarNum(int warId) const { return valueOf(dayBuyNum, warId); }
    bool spacialWeekEvent(int warId) const { return weekEvents.count(warId) != 0; }
    int getspacialWeekPassCount() const { return static_cast<int>(weekEvents.size()); }

    // --- about a map ------------------------------------------------------
    std::map<int, int> getWarStarItemRecord(int mapId) const;
    bool isMapPassWar(int mapId) const;
    int mapDayWarPassWarNum(int mapId) const { return sumOfMap(todayPlayNum, mapId); }
    int getMapAllPassWarStar(int mapId) const { return sumOfMap(warStars, mapId); }
    int getDayBuyMapWarNum(int mapId) const; // tries in all
    int weekWarIsPassWarId(int mapId) const; // the first war played more often than there are cards

    // --- silver -----------------------------------------------------------
    int getSilverOrigin() const { return silverOrigin; }
    int getSilverCoinStockNum() const { return silverStock; }
    int getSilverCoinProduceNum() const; // with the bonuses of VIP level and garrisons

    int receiveGoods = 0;   // the week's reward mark of the thousand-mile journey
    int expeditionType = 0; // 2001, 2002 or 2003
    int expeditionTypePlan = 0;

private:
    static int valueOf(const Ids& ids, int key) {
        const auto found = ids.find(key);
        return found == ids.end() ? 0 : found->second;
    }
    static int sumOfMap(const Ids& counts, int mapId);
    void loadStars(const Json::Value& stars);
    void loadToday(const Json::Value& today);
    void loadWeek(const Json::Value& record);

    Ids todayPlayNum;
    Ids dayBuyNum;
    Ids warStars;
    Ids playedWars;
    Ids firstKills;
    Ids weekEvents;
    std::map<int, Ids> starBoxes; // opened ones
    int silverOrigin = 0;
    int silverStock = 0; // most that can be stored
    Ids todaySweepWars;
    int64_t week = 0; // that of the record
};
