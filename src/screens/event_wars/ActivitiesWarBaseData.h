// The event wars, of which the city's list (SecretMainLayer) opens the first three:
//   for stars            ActivityBoxWarLayer       server/StarBoxWar.cpp
//   against teams        ActivityPvpWarLayer       server/TeamWar.cpp
//   ranked floors        ActivtiesWarRank          server/RankedFloors.cpp
//   star-and-track war   NewActivityBattleLayer    server/StarTrack.cpp; all else of it is called ActivityBattle…
// ActivitiesRanklRewardLayer shows what the floors pay, ActivitiesWarRankRewardLayer what their ranking pays.
#pragma once

#include "model/EventEnemies.h"

// What one war of an event pays. Tables of rewards stand among the wars, under numbers that no war has.
struct ActivityWarGoodsData {
    struct Row {
        int goodsId = 0;
        int count = 0;
        std::optional<int> type; // below 1 for what winning the stage pays
        std::optional<int> star; // the stars that open the chest to which it belongs
    };

    void loadData(const Json::Value& entry);

    int warId = 0;
    int type = 0;         // the line of stages to which it belongs
    int conditionWar = 0; // must be won before it; 0 for the first of its line
    std::string str;
    std::vector<Row> goodsRows;
};

// One event of the list of event wars. The list makes it of the server's reply; the event's screens share it.
class ActivitiesWarBaseData {
public:
    enum Kind { kNotYetOpen, kStarBoxWar = 2, kPvpWar, kRankWar };
    enum WarState { kOpen = 1, kWon };

    explicit ActivitiesWarBaseData(const Json::Value& event) { loadData(event); }

    void loadData(const Json::Value& event);
    // What the next battle starts with: the event names it, and so do the replies that change it. What they leave
    // out stays.
    void loadBattleState(const Json::Value& news);
    // Gives that to the roster and the battle, which ask the game's state. Whichever event was opened last counts.
    void prepareBattle() const;
    void loadRewardStar(const Json::Value& thresholds);

    static constexpr int kClaimSeconds = 86400; // the ranked floors close so long before the end
    int64_t secondsLeft() const;

    int aid = 0;
    int img = kNotYetOpen; // its picture in the list, and the kind of its screen
    int64_t endTime = 0;
    int64_t curTime = 0;
    int titleImg = 0;
    int specialType = 0;
    int curWarid = 0; // which the ranked war fights next
    int rank = 0;     // the place for which the player was paid
    std::string msg;
    std::string title;
    std::map<int, std::map<int, int>> rewardStar; // table of chests to the thresholds that were claimed
    std::map<int, std::map<int, int>> warBox;
    std::map<int, int> warStar; // of the wars that were won
    std::map<int, ActivityWarGoodsData> warGoods;
    std::map<int, std::map<int, int>> warOrder; // line to its wars, by their place from 0
    std::map<int, std::map<int, int>> warState; // line to the WarState of each of its wars
    Json::Value rankRewardJson;

    EventEnemies enemies;
    std::map<int, int> heroHp; // by hero id
    std::map<int, int> heroMp;
    std::map<int, int> heroDie;

private:
    void loadWars(const Json::Value& goods);
};

using EventWarRecord = std::shared_ptr<ActivitiesWarBaseData>;
