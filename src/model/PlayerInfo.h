#pragma once

#include "core/EventDelegate.h"
#include "model/ServerRecords.h"

// The logged-in player as the server knows him. The game state owns the one object;
// each player record that arrives fills it anew, and replies change single members.
// Generals are named by hero ids, from 1.
class PlayerInfo final : public EventDelegate {
public:
    using Ids = std::map<int, int>;
    using IdGroups = std::map<int, Ids>;

    PlayerInfo();
    ~PlayerInfo();

    // --- the record -------------------------------------------------------
    void loadJson(const Json::Value& record);
    void reset();
    void loadPlayer(const Json::Value& record);
    void loadHero(const Json::Value& record);
    HeroElem* addHero(const Json::Value& record);
    void loadPurchaseRecode(const Json::Value& record);
    void loadYKTimeData(const Json::Value& times);
    void loadActivityData(const Json::Value& record);
    void loadOperateActiveData(const Json::Value& record);
    void loadEvents(const Json::Value& record);
    void loadFirstRechargeData(const Json::Value& record);
    void loadWarGetItemData(const Json::Value& warAwardObj);
    void loadStrengthDayData(const Json::Value& record);
    void loadStationActorData(const Json::Value& record);

    // What the record says of things that the game state keeps: it takes them over at
    // login, and they are not kept up to date here.
    struct Holdings {
        int level = 0;
        int exp = 0;
        int silver = 0;
        int gold = 0;
        int jadeSeal = 0;
        int guildCoin = 0;
        int countryCoin = 0;
        int postExp = 0;
        Ids postHeroes; // opened post to its holder, 0 vacant
        Ids interiors;
        Ids trainings; // to level
        std::map<int, std::map<int, std::map<int, std::string>>> quickEquipPlans;
        Ids weekLimitGoods;
        Ids highShopBought;
    };
    Holdings holdings;

    // --- who he is --------------------------------------------------------
    std::string getName() const { return name; }
    void setName(std::string text) { name = std::move(text); }
    std::string getuniqueCode() const { return uniqueCode; }
    void setUniqueCode(std::string code) { uniqueCode = std::move(code); }
    int getFaceID() const { return faceID; }
    void setFaceID(int id) { faceID = id; }
    int getFaceCircleID() const { return faceCircleID; }
    void setFaceCircleID(int id) { faceCircleID = id; }
    int getMasterLv() const;
    int getVIP() const { return vip; }
    int getVIPExp() const { return vipExp; }
    int getVIPTotalExp() const { return vipTotalExp; }
    void setVipExpAddLv(int total);
    int getIsNoob() const { return isNoob; }
    void setIsNoob(int value) { isNoob = value; }
    std::string getJzTimeAt() const { return jzTimeAt; }
    void setJzTimeAt(std::string text) { jzTimeAt = std::move(text); }
    int getLoginNum() const { return loginNum; }
    void setLoginNum(int days) { loginNum = days; }

    // --- generals and goods -----------------------------------------------
    std::map<int, HeroElem*> heroes;    // owned
    std::vector<GoodsElem*> goods;      // owned
    std::vector<ConsumeElem*> consumes; // owned
    IdGroups generalTypeIndex;          // type to generals; 1: he has that type
    Ids fiveHeroesMap;                  // the team on his profile, by slot
    Ids fiveHeroesSet;
    IdGroups weekHeroPlayCounts; // 0 campaign, 1 to 3 the weekly journey's levels
    Ids lastWeekWars;
    std::map<int, std::vector<int>> stationActors; // map to generals in their order
    Ids stationGains;                              // map to coin gain in ten-thousandths
    int stationLevels[14];
    int stationGainTable[14];

    int getGainByLv(int level) const;
    void refreshMapStationCoinGain(int mapId);

    // --- events, offers, purchases ----------------------------------------
    IdGroups activityCounters; // activity, row: times claimed
    IdGroups activityRowSets;  // activity: rows already drawn
    Ids activitySignCounts;
    Ids manualStates; // task guide: 0 in progress, 1 claimable, 2 claimed; survives reset()
    std::map<std::string, int> purchaseRecord;
    std::map<std::string, int64_t> cardTimes; // end of monthly cards, ms
    std::map<std::string, Ids> conditionalPackages;
    IdGroups awardClaims; // award, kind (1 normal, 2 luxury)
    Ids vipGiftLevels;
    Json::Value firstRechargeConfig;
    IdGroups firstRechargeTiers;
    Json::Value giftInfo;
    bool strengthDay = false;
    int strengthDayPop = 0; // the notice is wanted
    std::string strengthDayText;
    Ids strengthDayMap; // strengthen level to bonus
    Ids weekLotteryChests;

    bool getisGift() const { return isGift; }
    void setisGift(bool offered) { isGift = offered; }
    int getgiftType() const { return giftType; }
    void setgiftType(int type) { giftType = type; }
    void setGift(int isGift, int type);
    void setIsGift(int state); // 0: the offer is on
    void SendGetGiftInfoRequest();
    void onHttpRequestCompleted(Node*, void* response);
    int getLuck() const { return luck; }
    void setLuck(int value) { luck = value; }
    int getWeekLotteryCount() const { return weekLotteryCount; }
    void setWeekLotteryCount(int count) { weekLotteryCount = count; }
    int getChallengeCard() const { return challengeCard; }
    void setChallengeCard(int count) { challengeCard = count; }
    int getDayGive() const { return dayGive; }
    void setDayGive(int place) { dayGive = place; }
    int getrechargeSwitch() const { return rechargeSwitch; }
    void setRechargeSwitch(int on) { rechargeSwitch = on; }

    // --- features open, and for how long (seconds left unless told) -------
    bool getGeneralIsOpen() const { return generalIsOpen; }
    void setGeneralIsOpen(bool open) { generalIsOpen = open; }
    bool getGloryIsOpen() const { return gloryIsOpen; }
    void setGloryIsOpen(bool open) { gloryIsOpen = open; }
    bool getisHighOpen() const { return isHighOpen; }
    void setisHighOpen(bool open) { isHighOpen = open; }
    bool getisArmsOpen() const { return isArmsOpen; }
    bool getisLimitedLoopOpen() const { return isLimitedLoopOpen; }
    bool getisLuckyTurntableOpen() const { return isLuckyTurntableOpen; }
    int getIsCityBattleTime() const { return cityBattleTime; }
    void setIsCityBattleTime(int seconds) { cityBattleTime = seconds; }
    int getczjjTime() const { return czjjTime; }
    void setczjjTime(int seconds) { czjjTime = seconds; }
    int getNewBuyTime() const { return newBuyTime; }
    void setNewBuyTime(int seconds) { newBuyTime = seconds; }
    // These end so many seconds after 1970 on the server's clock.
    int64_t getDuiyiTime() const { return duiyiTime; }
    void setDuiyiTime(int64_t end) { duiyiTime = end; }
    int64_t getArmsChallengeTime() const { return armsChallengeTime; }
    void setArmsChallengeTime(int64_t end) { armsChallengeTime = end; }
    int64_t getLimitedLoopTime() const { return limitedLoopTime; }
    void setLimitedLoopTime(int64_t end) { limitedLoopTime = end; }
    int64_t getSevenDaysActivityTime() const { return sevenDaysActivityTime; }
    void setSevenDaysActivityTime(int64_t end) { sevenDaysActivityTime = end; }
    int64_t getLuckyTurntableTime() const { return luckyTurntableTime; }
    std::string getLimitedLoopBtnImgStr() const { return limitedLoopBtnImgStr; }
    std::string getLuckyTurntableBtnImgStr() const { return luckyTurntableBtnImgStr; }
    int getSevenDaysActivityOpen() const { return sevenDaysActivityOpen; }
    void setSevenDaysActivityOpen(int state) { sevenDaysActivityOpen = state; }
    int getSevenDaysActivityOld() const { return sevenDaysActivityOld; }
    int getSevenDaysActivityDayStatu() const { return sevenDaysActivityDayStatu; }
    void setSevenDaysActivityDayStatu(int state) { sevenDaysActivityDayStatu = state; }

    void handleGuideStep(int oldLevel, int newLevel, const char* from);

private:
    PlayerInfo(const PlayerInfo&) = delete;
    PlayerInfo& operator=(const PlayerInfo&) = default; // for reset()

    void deleteRecords();
    void loadProfile(const Json::Value& record);
    void loadGoods(const Json::Value& record);
    void loadOffers(const Json::Value& record);
    void loadOpenFeatures(const Json::Value& record);

    std::string name;
    std::string uniqueCode;
    int faceID = 1;
    int faceCircleID = 1;
    int vip = 0;
    int vipExp = 0; // inside the level
    int vipTotalExp = 0;
    int isNoob = 0;
    std::string jzTimeAt; // end of the new player's catch-up time
    int loginNum = 0;
    bool isGift = false;
    int giftType = 0;
    int luck = 0;
    int weekLotteryCount = 0;
    int challengeCard = 0;
    int dayGive = 0;
    int rechargeSwitch = 0;
    bool generalIsOpen = false;
    bool gloryIsOpen = false;
    bool isHighOpen = false;
    bool isArmsOpen = false;
    bool isLimitedLoopOpen = false;
    bool isLuckyTurntableOpen = false;
    int cityBattleTime = 0;
    int czjjTime = 0;
    int newBuyTime = 0;
    int64_t duiyiTime = 0;
    int64_t armsChallengeTime = 0;
    int64_t limitedLoopTime = 0;
    int64_t sevenDaysActivityTime = 0;
    int64_t luckyTurntableTime = 0;
    std::string limitedLoopBtnImgStr;
    std::string luckyTurntableBtnImgStr;
    int sevenDaysActivityOpen = 0;
    int sevenDaysActivityOld = 0;
    int sevenDaysActivityDayStatu = 0;
};
