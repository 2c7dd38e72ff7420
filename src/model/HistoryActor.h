#pragma once

#include "model/ServerRecords.h"

class ActorBuff;
class HistoryGoods;
class SkillAttr;
struct OccupationType;

// One general of the game, the player's or not. The game state makes one for every row
// of the hero table at start-up and keeps them all for the run; the line-ups of
// opponents get copies under reserved ids.
//
// Generals are numbered in two ways: the actor id counts from 0, the hero id, which the
// server and the screens use, from 1. Camps: 0 own, 1 friendly, 2 enemy. Abilities:
// 0 power, 1 intelligence, 2 defence, 3 explosion, 4 fortune, 5 move, 6 HP, 7 MP.
//
// Setters with two arguments store the first, or add the second when the first is
// negative.
class HistoryActor {
public:
    using Ids = std::map<int, int>;
    using IdGroups = std::map<int, Ids>;
    using Cells = std::map<int, std::pair<int, int>>;

    enum { kNotPlaced = 65535, kEquipSlots = 7, kOutfitSlot = 6 };

    // An aura: an effect that reaches the cells around its holder.
    struct RangeEffect {
        int area = 0; // as an effect parameter, from 1
        int value = 0;
        int rate = 100;
        int id = 0;
    };

    HistoryActor();
    ~HistoryActor();
    HistoryActor(const HistoryActor&) = delete;
    HistoryActor& operator=(const HistoryActor&) = delete;

    // --- set-up -----------------------------------------------------------
    void init(int row);
    void SetDefaultGood(int slotMask, bool fullExp);
    void InitAbilityForRevive();
    void SetNullGood();
    void CopyActorPracGrown(HistoryActor* other);
    void recoverState(); // as before a battle

    // --- identity, place, side --------------------------------------------
    unsigned short actorId = 0;
    short sourceHeroId = -1; // hero id that a copied or displayed general stands for
    short copyId = -1;       // actor id whose outfit pictures he wears
    int pvpCopyActorId = 0;  // hero id that a line-up's copy stands for, 0 none
    short face = 0;          // from 0
    signed char camp = 0;    // 5 for generals that are only displayed
    unsigned short cellX = kNotPlaced;
    unsigned short cellY = 0;
    short facing = 0;            // 0 up, 1 right, 2 down, 3 left
    short hidden = 0;            // 1 off the field
    int stateBlock = 0;          // not 0 once he has fallen or left
    signed char battleState = 0; // how he is drawn
    short assistFlag = 0;        // an enemy's assist unit
    short bossMarker = 0;        // boss number
    int bossSkillsShown = 0;
    int controlRounds = 0; // that a captured enemy stays on the own side
    int controlRoundCount = 0;
    int controlPercent = 0; // of his power meanwhile
    int summonerId = 0;
    short unitWord = 0;
    bool ownFlag = false; // the player's own, not lent

    int getPvpCopyActorId() const { return pvpCopyActorId; }
    void setPvpCopyActorId(int heroId) { pvpCopyActorId = heroId; }
    bool isSameCamp(HistoryActor* other) const { return (camp == 2) == (other->camp == 2); }

    // --- level, job -------------------------------------------------------
    int level = 1;
    int oldLevel = 0; // before a level-up or forced change that is still pending
    int exp = 0;
    unsigned short grade = 1; // quality stage
    int oldJobGrade = 0;
    int oldJob = 0;
    int jobId = 0;
    short initialJob = 0;
    int jobLock = 0; // 0 lets scripts set the job
    int actorStrengLv = 0;
    int heroCE = 0;
    int soulBox = 0;
    int generalType = 0; // 1 main, 2 vice general

    int GetActorLv() const { return level; }
    void SetActorLv(int value, int delta) { put(level, value, delta); }
    int GetActorOldLv() const { return oldLevel; }
    void SetActorOldLv(int value, int delta) { put(oldLevel, value, delta); }
    void battleUpdateExp(int gained);
    int getJobId() const { return jobId; }
    void setJobId(int job);   // and his base speed
    int GetActorInitialJob(); // the first of his present job's class
    void updateJobId(int grade);
    OccupationType* getOccupationType();
    int getActorJobType();
    int getJobHitEffectId();
    int GetActorJobImgId();
    int getActorCost();
    int getGeneralType() const { return generalType; }
    void setGeneralType(int type) { generalType = type; }
    int getHeroCE() const { return heroCE; }
    void setHeroCE(int power) { heroCE = power; }
    int getActorStrengLv() const { return actorStrengLv; }
    void setActorStrengLv(int stage) { actorStrengLv = stage; }

    // --- abilities --------------------------------------------------------
    int basePower = 0;
    int baseDefence = 0;
    int baseIntelligence = 0;
    int baseExplosion = 0;
    int baseFortune = 0;
    int baseSpeed = 0;
    int baseHp = 0;
    int baseMp = 0;
    int curPower = 0;
    int curDefence = 0;
    int curIntelligence = 0;
    int curExplosion = 0;
    int curFortune = 0;
    int curHp = 0;
    int curMp = 0;
    int maxHp = 0;
    int maxMp = 0;
    int pvpHp = 0; // maxima that a line-up fixes instead, 0 none
    int pvpMp = 0;
    int trainingBooks[5] = {};
    IdGroups practiceGrowth;

    // Bonuses by ability.
    int equipBonus[8] = {};
    int effectFlat[8] = {};
    int effectPercent[8] = {};
    int effectTenths[8] = {};
    int extraGrowth[8] = {}; // hundredths for each level above the first
    int scriptPercent[8] = {};
    int scriptFlat[8] = {};
    Ids pvpAdditions; // 0 to 4 percent, 99 an effect, 100 what is added to it

    int GetCurHp() const { return curHp; }
    int GetCurMp() const { return curMp; }
    int GetCurpower() const { return curPower; }
    int GetCurDefence() const { return curDefence; }
    int GetCurIntellegence() const { return curIntelligence; }
    int GetCurExplosion() const { return curExplosion; }
    int GetCurFortune() const { return curFortune; }
    void SetCurHp(int value, int delta) { put(curHp, value, delta); }
    void SetCurMp(int value, int delta) { put(curMp, value, delta); }
    void SetCurpower(int value, int delta) { put(curPower, value, delta); }
    void SetCurDefence(int value, int delta) { put(curDefence, value, delta); }
    void SetCurIntellegence(int value, int delta) { put(curIntelligence, value, delta); }
    void SetCurExplosion(int value, int delta) { put(curExplosion, value, delta); }
    void SetCurFortune(int value, int delta) { put(curFortune, value, delta); }
    int GetBasepower() const { return basePower; }
    int GetBaseDefence() const { return baseDefence; }
    int GetBaseIntellegence() const { return baseIntelligence; }
    int GetBaseExplosion() const { return baseExplosion; }
    int GetBaseFortune() const { return baseFortune; }
    int GetBaseSpeed() const { return baseSpeed; }
    int GetBaseHp() const { return baseHp; }
    int GetBaseMp() const { return baseMp; }
    void SetBasepower(int value, int delta) { put(basePower, value, delta); }
    void SetBaseDefence(int value, int delta) { put(baseDefence, value, delta); }
    void SetBaseIntellegence(int value, int delta) { put(baseIntelligence, value, delta); }
    void SetBaseExplosion(int value, int delta) { put(baseExplosion, value, delta); }
    void SetBaseFortune(int value, int delta) { put(baseFortune, value, delta); }
    void SetBaseSpeed(int value, int delta) { put(baseSpeed, value, delta); }
    void SetBaseHp(int value, int delta) { put(baseHp, value, delta); }
    void SetBaseMp(int value, int delta) { put(baseMp, value, delta); }
    void SetTrainingBook(int ability, int value, int delta) { put(trainingBooks[ability], value, delta); }

    int GetTrainingBookNum(int ability) const { return ability >= 0 && ability < 5 ? trainingBooks[ability] : 0; }
    int GetAllBaseAbility(int ability); // with training books
    int GetRealBaseFiveAbility(int ability);
    float getGrownValue(int kind); // gained with each level
    int getPracGrown(int ability, int kind);
    void setPracGrown(int ability, int kind, int value);
    int getActorSelfAbility(int kind);
    void InitFiveBaseAbility();
    void InitHPAndMPAbility();
    void InitAbility();
    void InitFiveAllAbility();
    void resetHpOrMp(int which, bool refill); // 1 HP, 2 MP, 3 both
    void setDynamicTotalHpOrMp(int);
    int getTotalAbility(int kind); // 1 HP, 2 MP, 3 move points
    int getRealAbility(int ability, bool states, bool effects, int terrain, int attackerId, int targetId, bool, bool);
    int getRealBaseAbility(int ability);
    int getAbilityType(int code);
    int GetActorSpeed(int mode); // 1 with states, 2 without
    int getLandAbilityGain(int terrain);
    void setPvpAddition(int kind, int value) { pvpAdditions[kind] += value; }
    int getPvpAdditionByType(int kind) const { return valueOf(pvpAdditions, kind); }
    void AddGoodAttr(HistoryGoods* item);
    void clearGoodEffect();
    void UpdataGoodEffect(int);
    void scriptAddAbility(std::map<int, int> abilities, int type, bool);
    void setTowerAddAbility();
    void setSpecialAddAbility();
    void SetFashionAddAbility();
    void GetSeidAddSkill();
    void setSeidAddAbility(int ability, int delta, int mode); // 1 flat, 2 percent
    void setSeidAddThouAbility(int ability, int delta, int mode);
    void addExtraGrowEffect(int code, int value);

    // --- equipment --------------------------------------------------------
    // Slots 0 to 2 treasures, 3 weapon, 4 armour, 5 accessory, 6 outfit. Each always
    // holds an instance, an empty one when nothing is worn, and keeps it for good.
    std::map<int, HistoryGoods*> equipSlots;
    Ids slotGoodsTypes;
    Ids outfitItems;      // that he owns, to combat power
    int fashionState = 0; // 0: the outfit shows
    std::map<int, JewelryPos> jewels;
    Ids equippedItemTypes;
    Ids addAbilityGoods; // ability items consumed, to count

    int getFashionState() const { return fashionState; }
    void setFashionState(int state) { fashionState = state; }
    bool isEquipmentByItit(int itemType) const { return equippedItemTypes.count(itemType) != 0; }
    void setAddAbilityGoods(std::map<int, int> counts) { addAbilityGoods = std::move(counts); }

    // --- where his effects come from --------------------------------------
    IdGroups ownSeids;     // a main general's, by slot 1 to 3; the key is the effect
    IdGroups fashionSeids; // the outfit's
    Ids servantMap;        // a main general's vice generals, or a vice general's main general
    Ids servantSeids;
    Ids openPassives;
    Ids equipPassives; // position 1 to 3 to open id
    Ids extraPassives;
    std::vector<short> acquiredSeids; // granted by scripts; 0 ends the list
    int acquiredSeidCount = 0;
    Ids towerSeids;
    int postId = 0; // official post held
    Ids copiedInteriorLevels;

    void OpenPassive(int openId) { openPassives[openId] = 1; }
    void EquipPassive(int position, int openId) { equipPassives[position] = openId; }
    int GetEquipPassiveById(int position) const { return valueOf(equipPassives, position); }
    std::map<int, int> getOpenOrEquipPassive();
    void setExtraPassive(int position, int seid) { extraPassives[position] = seid; }
    std::map<int, int> getExtraPassive() const { return extraPassives; }
    void clearExtraPassive() { extraPassives.clear(); }
    std::map<int, int> getDicHeroSeid(bool);
    std::map<int, int> getDicHeroTalentSeid();
    bool GetSeidIsOpen(int seid);

    // --- special effects --------------------------------------------------
    IdGroups seidMap; // effect type to its merged parameters; a key means that he has it
    Ids seidTypes;
    IdGroups seidsByType;
    Ids showSeidList;
    IdGroups seidComeFrom;
    IdGroups exclusiveGemEffects;
    Ids consultedSeids; // effect types asked for since the last getTriggeredSeid

    void addAllSeidEffect(bool removeMode);
    void removeAllSeidEffect();
    void generateSeidComeFrom();
    std::map<int, int> addSpecialEffect(int rowId, int value, int mode);
    std::map<int, int> addSpecialEffect(int rowId, bool, int position, int value, int mode);
    std::map<int, int> addTempSpecialEffect(int rowId, int value, int mode);
    std::map<int, int> SetAbilityOrRoundSeidEffect(int type, std::map<int, int> parameters, int kind, int mode);
    int findJewelSeidVariableParameter(int position, int rowId);
    int findJewelSeidVariableParameter(int rowId);
    void addSeidXzdd();
    void removeSeidXzdd();
    void setAddAbilityGoodsEffect();
    std::map<int, std::map<int, int>> getExclusiveGemEffect() const { return exclusiveGemEffects; }
    bool isHadSpecial(int type) const { return seidMap.count(type) != 0; }
    int getSpecialInt(int type);
    std::map<int, int> getSpecialMap(int type);
    bool getSpecialMap(int type, std::map<int, int>& parameters);
    std::map<int, int> getTriggeredSeid();
    std::map<int, int> getShowActorSeidList() const { return showSeidList; }

    // --- skills -----------------------------------------------------------
    Ids skills;
    Ids extraSkills; // granted by effects
    Ids skillCastCounts;
    Ids skillHitCounts;
    std::string skillMarks; // a byte a skill; 1 bars a marked skill
    int lockedSkillId = 0;
    Ids roundBossSkills;

    void UpdateSkills(int level);
    std::map<int, int> get_level_up_acquisition_skill(int level);
    bool skillIsNuLL(int skillId) const { return !skills.count(skillId) && !extraSkills.count(skillId); }
    bool AbilityToUseSkills();
    std::map<int, int> getActorImitateSkill(int x, int y);
    bool isSkillBackEnable(int x, int y, SkillAttr* skill);
    void getBossSkillByType(int type);

    // --- states -----------------------------------------------------------
    std::map<int, ActorBuff*> buffs; // by effect type; owned
    IdGroups buffExtraSeids;
    Node* buffEffectNode = nullptr;
    Node* buffIconNode = nullptr;

    void updateActorBuff(std::map<int, int> stacks, SkillAttr* skill, HistoryActor* caster, bool undispellable);
    void LoadBuffExtraSeid(int rowId, int value);
    void UnLoadBuffExtraSeid(int rowId, bool forget);
    void CancleActorDebuff(std::map<int, int> counts); // by effect type
    void CancleActorPlusBuff(std::map<int, int> counts);
    void CancleActorAllDebuff();
    void clearActorBuff();
    bool addEnemyDebuffEffect();
    std::map<int, int> getAllEffectiveBuff(bool typedOnly, bool all);
    std::map<int, int> getAllDownEffectiveBuff();
    std::map<int, int> GetRunActionBuffList();
    ActorBuff* getBuffElem(int type);
    int getBuffAddNum(int key);
    int getBuffAddNumByType(int type);
    int getBuffEffectNum(int type, int parameter);
    void updateBuffDisplay(Layer* container);
    void updateBuffPosition(bool);

    // --- rounds and actions -----------------------------------------------
    // One entry for rules, hooks and scripts alike, by effect type.
    Ids seidCounters;
    IdGroups seidStates;       // [0] on or row, [1] stacks
    IdGroups seidHitRecords;   // [0] round or flag, [1] tally
    IdGroups roundSeidRecords; // a round and a value
    Ids tempSeidValues;
    Ids roundHitCounts; // [0] round, [1] hits
    IdGroups perRoundEffects;
    Ids effectCursors;
    int actionFinished = 0;
    int moveAgainPhase = 0; // 1 granted, 2 walking again
    int postActionMove = 0; // move points of that walk
    int extraActionUsed = 0;
    int seidUseCount = 0;
    int pursuitCount = 0;
    int followUpCount = 0;
    int savedRound = 0;
    int savedHpLoss = 0;
    int evadeUseCount = 0;
    int guardRound = 0;
    int followUpBonusPct = 0;
    int shareCount = 0;
    int castLevel = 0; // while a cast is resolved
    int interceptMark = 0;
    int deathLineCount = 0;
    int bloodShield = 0;
    int defShield = 0; // -1 broken
    int avoidShield = 0;
    int addShield = 0;
    int avoidDead = 0;
    int typeTimes = 0;

    void updateRoundState();
    void RoundStartUpdataBuff();
    int handleActionFinished(); // -1: he had already acted
    int action_finished() const { return actionFinished; }
    void set_action_finished(int acted) { actionFinished = acted; }
    void hurtHpAndShield(int delta);
    int getBloodShield() const { return bloodShield; }
    void setBloodShield(int value) { bloodShield = value; }
    int getDefShield() const { return defShield; }
    void setDefShield(int value) { defShield = value; }
    int getAvoidShield() const { return avoidShield; }
    void setAvoidShield(int value) { avoidShield = value; }
    int getAddShield() const { return addShield; }
    void setAddShield(int value) { addShield = value; }
    int getAvoidDead() const { return avoidDead; }
    void setAvoidDead(int times) { avoidDead = times; }
    int getTypeTimes() const { return typeTimes; }
    void setTypeTimes(int times) { typeTimes = times; }
    void delete_controlled_by_enemy();

    // --- orders and looks given by scripts --------------------------------
    short aiType = 1;
    short aiTargetActor = 0;
    short aiTargetX = 0;
    short aiTargetY = 0;
    int actionPose = 0; // from 1
    int scriptImageId = 0;
    int imageVariant = -1; // -1 and 0 by camp
    int imageChanged = 0;
    int headState = 0;
    int scriptValue1 = 0;
    int scriptValue2 = 0;
    int scriptChanged = 0;
    std::vector<short> scriptIdList;
    short scriptRectScene = 0;
    short scriptRectMinX = 0;
    short scriptRectMinY = 0;
    short scriptRectMaxX = 0;
    short scriptRectMaxY = 0;

    // --- pictures ---------------------------------------------------------
    int image = 0;
    int imageFight = 0;
    int border = 0;
    Node* skillArmature = nullptr; // the running effect

    int xx() const { return cellX * 60; }
    int yy() const { return cellY * 60 - 6; }
    int real_yy() const { return cellY * 60; }
    std::string getBigFacePath();
    int getHistoryImageFight(bool outfit);
    void setHistoryImageFight(int id) { imageFight = id; }
    int getIIHistoryImageFight() const { return imageFight; }
    std::string getActorSImgPath(const char* kind, int variant, bool check);
    std::string getThousandActorSImgPath(const char* kind, int variant);
    std::string getTowerActorSImgPath(const char* kind, int variant, bool outfit);

    // --- areas and searches -----------------------------------------------
    // Arguments named parameter are an effect's: they count areas from 1.
    std::map<int, std::pair<int, int>> getAttackAreaPoint();
    std::map<int, std::pair<int, int>> getViewAreaPoint();
    bool isAttackArea(int x, int y, bool extended, int* extra);
    bool isPursuitAttackArea(int x, int y);
    bool isAreaByAttackId(int area, int x, int y);
    bool inAttackArea_PK(int x, int y);
    bool inArea(int x1, int y1, int x2, int y2);
    std::vector<HistoryActor*> getNearActor(int area, bool same);
    std::map<int, HistoryActor*> getAroundActor(int area, bool same);
    std::map<int, HistoryActor*> getAroundActor();
    std::map<int, HistoryActor*> isMapRectSizeWithMapType(int parameter, bool, bool same);
    std::map<int, HistoryActor*> isMapRectSizeWithMapTypeUnState(int parameter);
    std::map<int, int> isAroundActorByType(int type, bool same);
    int getDistance(HistoryActor* other);
    bool isAdjacent(HistoryActor* other, int parameter);
    bool isBackAttack(HistoryActor* target);
    int getActionDirect(int x, int y);
    bool SeparateState(int parameter);
    bool get775SeidEffect(); // he cannot be targeted
    bool HasEnemyAside(int x, int y, bool alive);
    HistoryActor* RangeOfEnemy(unsigned short id);
    HistoryActor* RangeOfHPMinEnemy(int id);
    int RangeOfNumbers();
    HistoryActor* getActorByType(int type);

    // --- ways -------------------------------------------------------------
    int MapisMoveable(int x, int y); // cost of the cell, 0 for none that he can enter
    int getMoveSpeedUsed(int x, int y, int kind);
    int GenerateNearMove(int x1, int y1, int x2, int y2);
    int GenerateDefaultMove(int x1, int y1, int x2, int y2, int flag);
    bool needAssault(HistoryActor* striker, int& x, int& y);
    bool needAssaultRev(HistoryActor* striker, int& x, int& y);
    bool needAssault(int x, int y, HistoryActor* striker);
    bool CanDrag(int x, int y, HistoryActor* other, bool);
    int getHitbackStep(int x1, int y1, int x2, int y2);

    // --- auras ------------------------------------------------------------
    std::map<int, std::vector<RangeEffect>> rangeEffects; // keys 35 and 36 carry states
    int nextRangeEffectId = 0;

    std::map<int, int> getTotalRangeEffectDataList(int type, bool, int x, int y);
    int getTotalRangeEffectTotalNum(int type, bool, int x, int y);
    int getEnemyRangeEffect(int type, bool);
    std::pair<int, int> GetRangeBuffEffect(int type, bool same, bool);
    std::map<int, int> getRangeBuffActorAndNum(int type, bool same);
    std::vector<int> getRangeEffectListForMaxActor();
    std::map<int, std::map<int, int>> getRangeAddBuffIdList(int x, int y);
    void clearRangeEffect() { rangeEffects.clear(); }

private:
    static void put(int& member, int value, int delta) { member = value >= 0 ? value : member + delta; }
    static int valueOf(const Ids& ids, int key) {
        const auto found = ids.find(key);
        return found == ids.end() ? 0 : found->second;
    }
};
