#pragma once

#include "core/DList.h"

class ActorBattleGainData;
class BattleTitleLayer;
class EventDelegate;
class HistoryActor;
class HistoryGoods;
class LoginInfo;
class MapElem;
class PlayerInfo;
class VxImage;
struct ActorJoinOwnDate;
struct BattleBarrageInfo;
struct ConsumeElem;
struct GoodsElem;
struct HeroElem;

// Places in History::settingFlags and in their file. Nothing reads the others.
enum { kMusicSetting, kSoundSetting, kBarSetting, kMiniMapSetting, kWalkSetting = 6, kSpeedSetting = 8 };

// The logged-in player's game: what he owns, how far he is, and the battle that he
// fights. One object for the whole run. The screens, the rules and the scripts read
// and write its members directly; what others must hear of has a setter.
//
// Generals are numbered in two ways: actor ids count from 0, hero ids, which the server
// uses, from 1. Each map says which it holds.
class History {
public:
    using Ids = std::map<int, int>;
    using IdGroups = std::map<int, Ids>;

    History();
    virtual ~History();
    History(const History&) = delete;
    History& operator=(const History&) = delete;

    // --- life cycle -------------------------------------------------------
    void loadInitialData(); // once, after the design tables
    void initActorsByDictionaries();
    void InitNoHisData();
    void loadUserData(); // at login: forgets the former player
    void initNetDate();  // then takes over the player record
    void initNetHeroList();
    void clearSceneData(); // at the end of a battle or story scene

    // --- balances, level, guild -------------------------------------------
    // Setters take totals. Listeners hear most of them by name.
    int getGold() const { return gold; }
    void setGold(int total);
    int getMoney() const { return money; }
    void setMoney(int total);
    int getJadeSeal() const { return jadeSeal; }
    void setJadeSeal(int total);
    int getGuildCoin() const { return guildCoin; }
    void setGuildCoin(int total) { guildCoin = total; }
    int getPvpCoin() const { return pvpCoin; }
    void setPvpCoin(int total);
    int getGlory() const { return glory; }
    void setGlory(int total);
    void setVipExp(int total);
    int getMasterLv() const { return masterLv; }
    void setMasterLv(int level);
    int getMasterExp() const { return masterExp; }
    void setMasterExp(int exp) { masterExp = exp; }
    int getVipSweepWarNum() const { return vipSweepWarNum; }
    void setVipSweepWarNum(int count) { vipSweepWarNum = count; }
    int getGuildBadge() const { return guildBadge; }
    void setGuildBadge(int badge);
    int getGuildLv() const { return guildLv; }
    void setGuildLv(int level) { guildLv = level; }
    std::string getCurGuildName() const { return curGuildName; }
    virtual void setCurGuildName(std::string name) { curGuildName = std::move(name); }
    bool getEmailState() const { return emailState; }
    void setEmailState(bool unread);
    int getTotalCE() const;
    void addMoneyShow(EventDelegate* listener);
    void removeMonyShow(EventDelegate* listener);
    void updateMoneyShow(std::string key);
    void updateChannelData(std::string event, std::string id, int value);

    int countryCoin = 0; // nobody hears of it
    int unreadEmailCount = 0;

    // --- generals ---------------------------------------------------------
    std::map<int, HistoryActor*> actorMap; // by actor id; owned: every general of the game, and reserved copies
    Ids ownHeroIndexList;                  // the roster: position to actor id
    IdGroups qualityIndex;                 // quality to own hero ids
    Ids heroCEMap;                         // hero id to the combat power last shown
    IdGroups heroTaskMap;                  // hero id: 0 task type, 1 progress up to 70
    std::map<int, std::map<int, std::map<int, std::string>>> quickEquipPlans; // job class, plan, slot: net id
    Ids trainings;                                                            // training to level

    bool isOwnActor(int heroId) const;
    std::map<int, int> getOwnHeroList() const; // hero ids
    void updateGeneralEffects();               // after a change that counts for all of his generals
    // A position of -1 appends. A copy leaves bag, outfit and statistics of the real
    // general alone; without an actor the general of the record's hero id is filled.
    void initNetHeroElem(HeroElem* elem, bool join, int position, HistoryActor* actor, bool copy);
    void NewActorJoinOwn(ActorJoinOwnDate* date, bool join, int position, HistoryActor* actor, bool copy);
    void setGeneralSeid(Json::Value result);
    std::map<int, std::map<int, int>> getGeneralSeidDataList(HistoryActor* main);
    void initShowActorData(std::map<int, int> heroToDisplayId, Json::Value card);
    std::map<int, int> getIntensiveBookGoodsId();

    // --- goods ------------------------------------------------------------
    DList<HistoryGoods> bagGoods{true};   // what no general wears
    DList<HistoryGoods> eventGoods{true}; // lent for an event battle, instead of the bag
    Ids consumableCounts;
    Ids weekLimitGoods; // bought this week
    Ids highShopBought; // in the cross-server shop

    int getGoodsCount(int goodsId); // balances too
    int getConsumeNum(int goodsId) const;
    int getGoodsNum(int itemId) const;
    // Books a reward reply; the result names what was gained.
    std::map<int, int> onHttpGoodsAdd(Json::Value result, bool collect, bool nested, bool addBalances);
    void onHttpConsumeReduce(Json::Value result);
    std::string packGoodsAdd(ConsumeElem* record, bool withBalances);
    void packGoodsReduce(int goodsId, std::string netId, int count);
    bool ReduceNetGoods(std::map<int, int> cost, int); // false, and nothing paid, when anything lacks
    bool ActorEnableEquipGoods(HistoryGoods*, int) { return true; }
    bool isOwnFashionGood(int goodsId);
    Texture2D* getGoodsTexture(int goodsId); // a placeholder for unknown items
    Sprite* getGoodsSprite(int goodsId);
    std::string GetGoodsImagePath(int goodsId);
    VxImage* GetGoodImage(unsigned short imageId);

    // --- the coming battle ------------------------------------------------
    int battleType = 0;
    int curWarId = 0;
    int battleWarDifficulty = 0;
    int dailyMapId = 0;
    int towerWarId = 0;
    Ids teamSlots; // slot to actor id
    Json::Value netBattleData;
    Json::Value defTeamJson{Json::objectValue};
    Ids pvpEnemyTeam;  // hero ids
    Ids pvpOwnTeam;    // hero ids
    IdGroups warSeids; // side (1 own, 2 enemy, 3 both) to effects
    Ids warSeidSet;
    std::map<int, std::vector<BattleBarrageInfo*>> barrageMap; // by round; owned
    Ids boxSlotMap;                                            // slot from 1 to box, 0 empty
    IdGroups boxGoodsMap;                                      // box to its goods
    Json::Value guildBossData;
    Ids outfitGoodsMap; // hero id to outfit
    int experienceBonus = 0;
    Ids warConditionList;
    ActorBattleGainData* battleStats = nullptr; // owned
    int battleBaseLevel = 0;

    std::string getCurWarStringId() const { return curWarStringId; }
    void setCurWarStringId(std::string id) { curWarStringId = std::move(id); }
    int getActivityWarId() const { return activityWarId; }
    void setActivityWarId(int id) { activityWarId = id; }
    // Starts the battle with that team (slot to hero id). Removes all screens, the
    // caller's too.
    void dispatchFunction(std::map<int, int> team);
    int getBattleEnemyLevel(int warId);
    int getBoosWarID(int warId);
    int CalcBaseLevel();
    int AddBattleOwn(short actorId);
    void ArmyCome(short actorId, short levelOffset, bool flag);
    void ArmyLeave(short actorId, int returnItems);
    void setDispatchPlasticVariable(HistoryActor* actor, int n);
    void initPvpBattleActor();
    void initWorldPvpBattleActor();
    void initPvpBattleTowerActor();
    void initTrailTowerBattleActor();
    void initActPvpBattleActor();
    void setQianLiMap(Json::Value progress);

    // --- the running battle -----------------------------------------------
    enum { kOwnLimit = 500, kFriendLimit = 20, kEnemyLimit = 200 };

    int activeScreenId = -1; // 2 story, 3 battle, 4 result, 10 real-time battle, -1 none
    int turnSide = 0;
    HistoryActor* curActor = nullptr;
    HistoryActor* ownBattleActors[kOwnLimit] = {}; // in deployment order; some may have left the field
    int ownBattleCount = 0;
    HistoryActor* friendBattleActors[kFriendLimit] = {};
    int friendBattleCount = 0;
    HistoryActor* enemyBattleActors[kEnemyLimit] = {};
    int enemyBattleCount = 0;
    int battleEntered = 0;
    BattleTitleLayer* battleTitleLayer = nullptr;
    std::string battleName;
    short airType = 0; // row of weatherTable
    int weatherTable[5][6] = {};
    unsigned char autoBattle = 0;
    unsigned char playerInput = 0;
    bool autoRun = false;
    int deathCount = 0;       // of the current action
    short keyEnemyActor = -1; // his fall wins the battle
    short keyOwnActor = -1;   // the own commander
    Ids joinedFromFriends;    // hero ids
    Ids bossSet;              // hero id to boss number
    Ids ratioList;
    unsigned char battleRecordOn = 0;
    short reviveLevelBonus = 0;
    unsigned char resultPending = 0;
    unsigned char tutorialBattle = 0;
    int noShortcutWarId = -1;
    bool showBarrage = false;
    int skillActionPlaying = 0;
    int shakeActor = -1;
    int shakeOn = 0;
    int shakeLatch = 0;
    int shakeOffset = 0;
    int walkStop = 0; // 1: a walk ends before a cell that holds an enemy

    int battleEnemyNum() const { return enemyBattleCount; }
    void setBattleEnemyNum(int value, int delta) { put(enemyBattleCount, value, delta); }
    // Generals on the field, all or those in the rectangle.
    int getBattleOwnNum(int area = 0, int x1 = 0, int y1 = 0, int x2 = 0, int y2 = 0);
    int getBattleFriendNum(int area = 0, int x1 = 0, int y1 = 0, int x2 = 0, int y2 = 0);
    int getBattleEnemyNum(int area = 0, int x1 = 0, int y1 = 0, int x2 = 0, int y2 = 0);
    int getBattleAssistNum(int area = 0, int x1 = 0, int y1 = 0, int x2 = 0, int y2 = 0);
    int getActiveOwnNum();
    HistoryActor* getNextActiveOwn();
    HistoryActor* getNextActiveFriend();
    HistoryActor* getNextActiveEnemy();
    HistoryActor* getNextDeadActor();
    HistoryActor* FindActor(short actorId);
    HistoryActor* FindBattleActor(short actorId);
    HistoryActor* FindBattleRelationActor(HistoryActor* actor, int actorId);
    HistoryActor* FindOppoActor(HistoryActor* actor, int actorId);
    HistoryActor* FindActorPosition(int x, int y);
    HistoryActor* FindOwnActorPosition(HistoryActor* actor, int x, int y);
    HistoryActor* FindOppoActorPosition(HistoryActor* actor, int x, int y);
    int GetCurRound() const { return curRound; }
    void SetCurRound(int value, int delta) { put(curRound, value, delta); }
    int GetMaxRound() const { return maxRound; }
    void SetMaxRound(int value, int delta) { put(maxRound, value, delta); }
    int getCurAir() const { return curAir; }
    void setCurAir(int weather) { curAir = weather; }
    void updateWeather(int id, bool sound);
    void changeAir(int value);
    int GetCurWeather();
    int getCurTimer() const { return curTimer; }
    void setCurTimer(int time) { curTimer = time; }
    int getIsDailyAgain() const { return isDailyAgain; }
    void setIsDailyAgain(int again) { isDailyAgain = again; }
    int getFailString() const { return failString; }
    void setFailString(int destination) { failString = destination; }
    void setFailString(const std::string& destination) { failString = std::atoi(destination.c_str()); }
    bool getShowBarrageLayer() const { return showBarrage; }
    int getCurBarrageColor() const { return curBarrageColor; }
    void setCurBarrageColor(int color) { curBarrageColor = color; }
    std::map<int, int> getRatioListMap() const { return ratioList; }
    void clearRatioList() { ratioList.clear(); }
    void updateGuide();

    // --- the battle map ---------------------------------------------------
    enum { kCellSize = 60 };

    struct Area {
        short flag = 0;
        short x0 = 0;
        short y0 = 0;
        short x1 = 0;
        short y1 = 0;
    };

    int mapWidth = 0; // in cells
    int mapHeight = 0;
    std::vector<std::vector<unsigned char>> terrainGrid; // y, x
    std::vector<std::vector<unsigned char>> fogGrid;     // y, x: 0 clear, 1 to 14 the fog's picture
    unsigned char fogOfWar = 0;
    int mapScrollX = 0; // in pixels
    int mapScrollY = 0;
    int storyMapId = -1; // number of the map's picture
    VxImage* storyBackground = nullptr;
    DList<MapElem> mapElems{true};
    unsigned char battleMapShown = 0;
    int landInfoEnabled = 0;
    Area highlightArea;

    void GenerateMapArray(int index);
    void CenterPos(int x, int y);
    void CenterActor(HistoryActor* actor);
    void CheckPos(int x, int y); // scrolls just enough to show the cell
    void CheckPosActor(HistoryActor* actor);
    bool HasElem(int x, int y, short jobId);
    int getBarrierMoveSpend(int jobId, int x, int y);
    // The nearest free cell that the general can stand on.
    void FindNearestBlackPos(HistoryActor* who, unsigned short& x, unsigned short& y);
    void FindNearestBlackPosInit(HistoryActor* who, unsigned short& x, unsigned short& y); // whatever the terrain

    // --- unit pictures ----------------------------------------------------
    std::map<std::string, std::map<int, VxImage*>> unitSheets; // "mov", "atk", "spc"; by image slot
    std::map<int, VxImage*> markImages;
    std::map<int, VxImage*> bloodShieldImages;
    std::map<int, VxImage*> defShieldImages;
    std::map<int, VxImage*> itemImages;

    void LoadBattleActorImage(short actorId);
    int getBattleActorImageId(short actorId);
    void clearSImage();
    VxImage* GetActorScaleImage(short actorId, const char* kind, float scale);
    std::string getActorSImgPathByJobId(const char* kind, int jobIndex, int variant);

    // --- scripts and the story scene --------------------------------------
    enum { kScriptVariables = 9999 };

    unsigned char scriptFlags[kScriptVariables] = {};
    short scriptShorts[kScriptVariables] = {};
    int64_t scriptInts[4096] = {};
    int scriptGauge = 0; // 0 to 100
    std::string scriptText1;
    std::string scriptText2;
    std::string scriptText3;
    Ids scriptSeidList;
    int sceneNumber = 0;
    int scriptMusicId = 0;
    int roundBonus = 0; // on every round limit that a script sets
    int forceMaxCount = 0;
    short requiredGenerals[kOwnLimit];
    short excludedGenerals[kOwnLimit];
    HistoryActor* storyActors[kOwnLimit] = {};
    int storyActorCount = 0;
    int storySceneIndex = -1;
    int storyMenuMode = 0;
    int freeMoveMode = 0; // the player may click generals
    unsigned char choiceMade = 0;
    Ids optionStates; // option from 1; 0 disables it

    // --- progress of the modes --------------------------------------------
    IdGroups qianLiMap; // thousand-mile journey: war, boss number
    Ids expeditionMap;  // 0 battle tower, 1 journey: open
    Ids carriedHeroHp;  // by hero id, into the next battle
    Ids carriedHeroMp;
    Ids deadHeroes; // hero ids
    IdGroups towerTeamMap;
    int guardMapId = 0; // city of the defensive war
    IdGroups guardPassWars;
    IdGroups guardHeroHp;
    IdGroups guardHeroMp;
    IdGroups guardDeadHeroes;
    int towerFloor = 1;
    Ids poolSeidMap; // trial tower: cards to draw, of the war, of the generals
    Ids warSeidMap;
    IdGroups heroSeidMap;
    Ids hangUpStages;
    Ids hangUpHeroMap;
    Ids pvpOpenMap; // 0 arena, 1 glorious war
    bool highCost = false;
    Ids heroLimitList;
    Ids qualityLimitNum;
    Ids defQualityNum;
    Ids fightQualityNum;
    bool isRecord = true; // replays are offered
    IdGroups cityOutput;  // 0 a minute, 1 collected: gold and silver
    Ids usedHero;         // hero ids out in the city war
    Ids cityHeroTeam;     // hero id to team 1 to 5
    int cityEditTeam = 0;
    int fightTime = 0;
    int myCityNum = 0;
    int leaveCityNum = 0;
    int postExp = 0;
    Ids openPosts;
    Ids postHeroMap; // post to hero id, 0 vacant
    Ids campPostMap; // of a displayed player
    int curPostId = 0;
    Ids interiorData;

    int getPostLv();
    int getPostMaxExp();
    void handlePostData();
    std::map<int, int> getInteriorData() const { return interiorData; }
    bool getInteriorOpenState(int id) const { return interiorData.count(id) != 0; }
    void openInteriorById(int id) { interiorData[id] = 1; }

    // --- red points and offers --------------------------------------------
    IdGroups redPointMap;

    bool getNewFirstRecharge() const { return newFirstRecharge; }
    void setNewFirstRecharge(bool available) { newFirstRecharge = available; }
    int getNewFirstRechargeIcon() const { return newFirstRechargeIcon; }
    void setNewFirstRechargeIcon(int icon) { newFirstRechargeIcon = icon; }
    bool getNewFirstRechargePop() const { return newFirstRechargePop; }
    void setNewFirstRechargePop(bool wanted) { newFirstRechargePop = wanted; }

    // --- settings and what belongs to the player --------------------------
    signed char settingFlags[9] = {1, 1, 1, 1, 1, 1, 1, 1, 1};
    int curMusicId = 0;
    int patchNumber = 0;
    bool guideActive = false;
    bool guideOnMainPage = false;
    LoginInfo* loginInfo = nullptr;   // owned; null before loadInitialData()
    PlayerInfo* playerInfo = nullptr; // owned; null before loadInitialData()

    // Tells the player why the server refused.
    void parseErrorMsg(Json::Value reply, std::string tag);

private:
    static void put(int& member, int value, int delta) { member = value >= 0 ? value : member + delta; }
    bool isListening(EventDelegate* listener) const;
    Ids takeTotals(const Json::Value& result, const std::vector<ConsumeElem>& goods);
    void takeGenerals(const Json::Value& heroes);
    void takeActivityCoins(const Json::Value& coins);
    void welcomeGeneral(int heroId);
    void rememberOutfit(const HistoryGoods& item);
    // The general of a hero id, made when the design has him and he is new; else null.
    HistoryActor* generalOf(int heroId);
    void joinRoster(int heroId, int position);
    // Puts the item into the slot of its kind; false when there is none.
    bool wear(HistoryActor* general, GoodsElem& record);
    // All of the records that the hero wears.
    void wearGoods(HistoryActor* general, const Json::Value& goods, int heroId);
    void forgetGenerals();
    void initNetGoods();
    void freeForce();

    struct PvpTeam;
    void takeTeam(const std::map<int, int>& team);
    void forgetLastBattle();
    void openBattle(bool withStory);
    void returnGear(HistoryActor* general);
    static PvpTeam listedTeam(int firstSlot, const Json::Value& data, const char* heroes, const char* goods);
    void setUpPvpTeams(const PvpTeam& own, const PvpTeam& opponents);
    void setUpCopy(const PvpTeam& team, int position, int heroId);
    void takeWarSeids(const Json::Value& heroes);

    HistoryActor* findBattleActor(const std::function<bool(HistoryActor*)>& condition);
    const MapElem* elementOn(int x, int y) const;
    bool isFreeFor(HistoryActor* who, int x, int y);
    void findFreeCell(HistoryActor* who, unsigned short& x, unsigned short& y,
                      const std::function<bool(int, int)>& canStand);
    void loadSheets(HistoryActor* general, int variant, int slot);

    int gold = 0;
    int money = 0;
    int jadeSeal = 0;
    int guildCoin = 0;
    int pvpCoin = 0;
    int glory = 0;
    int masterLv = 0;
    int masterExp = 0;
    int vipSweepWarNum = 0; // today's, on the VIP allowance
    int guildBadge = 0;
    int guildLv = 0;
    std::string curGuildName;
    bool emailState = false;
    std::vector<Weak<EventDelegate>> moneyListeners; // in the order in which they came

    std::string curWarStringId; // the server's name of the battle
    int activityWarId = 0;
    int curRound = 0;
    int maxRound = 0;
    int curAir = 0; // weather 1 to 5
    int curTimer = 0;
    int isDailyAgain = 0;
    int failString = 0; // screen to open after the battle
    int curBarrageColor = 1;

    bool newFirstRecharge = false;
    int newFirstRechargeIcon = 0;
    bool newFirstRechargePop = false;
};

extern History* history;
