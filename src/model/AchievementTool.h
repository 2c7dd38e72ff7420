#pragma once

#include "core/EventDelegate.h"

class ActionGain;
class GameMainPage;
class HistoryActor;
class TitleShowSprite;
struct NetAchievement;

// The player's achievements: how far he is in each, which rewards wait for him (the red
// points of the main page and the status bar), and their claims. In a battle it counts
// his feats and adds them when the result is reported.
class AchievementTool : public Ref, public EventDelegate {
public:
    using Ids = std::map<int, int>;

    enum { kVipRewards = 21 }; // the type whose steps are VIP levels

    static AchievementTool* getInstance();

    // --- progress ---------------------------------------------------------
    void loadJson(const Json::Value& achievement);                // ignored in a battle
    std::map<int, std::map<int, int>> getAchievementData() const; // type: 0 progress, 1 last step claimed
    int getAchDataNumByType(int type) const;
    int getAchReceiveIndexByType(int type) const;
    bool AchievementIsNullByType(int type) const { return achievementRecords.count(type) != 0; }
    void setAchievementData(int type, int id);
    void addAchievementNum(int type, int count);

    // --- battles ----------------------------------------------------------
    void resetAchievementRecord();
    void battleInitAchievementData();
    void setBattleAchievementData(int type, int count) { battleCounters[type][0] += count; }
    void setIsDoubleHit(int heroNumber) { doubleHitActor = heroNumber; }
    void BattleAchievementData(ActionGain* gain, HistoryActor* actor); // counts an action
    std::map<int, int> getBattleEndAchievementData(bool win) const;
    void battleEndSetAchievementData(bool win);
    void allowLoading() { loadAllowed = true; } // for a battle that ends without a report

    // --- red points -------------------------------------------------------
    void setAchReceiveState(int type); // -1 looks at all types
    bool getAchievementReceive() const { return achievementReceive; }
    bool getVipReceive() const { return vipReceive; }
    void setGamePageLayer(GameMainPage* page) { gamePageLayer = page; }
    void removeGamePageLayer() { gamePageLayer = nullptr; }
    void setTitleSprite(TitleShowSprite* bar) { titleSprite = bar; }
    void removeTitleSprite() { titleSprite = nullptr; }

    // --- claims -----------------------------------------------------------
    // The delegate hears updateRTDate(type, step) once the reward is booked.
    void sendReceiveRequest(int type, EventDelegate* delegate);
    void sendRequest(int type, int goodsId);
    void connectingCallBack(int goodsId) override { sendRequest(claimType, goodsId); }
    void connectingCallBack(std::map<int, int> choices) override; // of the chests in the reward
    void onHttpRequestCompleted(Node*, void* response);

private:
    struct Progress {
        int num = 0;
        int receive = 0; // id of the last step claimed, 0 none
    };
    struct Strike;

    const NetAchievement* nextStep(int type) const;
    bool isReached(int type) const;
    void countOwnStrike(const Strike& strike);
    void countEnemyStrike(const Strike& strike);
    void countFall(const Strike& strike);
    void count(int type, int slot = 0) { ++battleCounters[type][slot]; }
    int counted(int type, int slot = 0) const;
    void takeReward(const Json::Value& result);

    std::map<int, Progress> achievementRecords;
    int claimType = 0;
    int claimId = 0;
    Weak<EventDelegate> claimDelegate;
    int doubleHitActor = 0; // general whose second strike comes next, 0 none
    int lastActor = 0;      // of the former action
    bool achievementReceive = false;
    std::set<int> lastFallen; // in the former action
    std::set<int> openTypes;  // counted in battles, with steps left
    std::map<int, Ids> battleCounters;
    GameMainPage* gamePageLayer = nullptr; // while shown
    bool loadAllowed = true;
    Ids chestChoices;
    bool vipReceive = false;
    TitleShowSprite* titleSprite = nullptr; // while shown
};
