#pragma once

class ActionGain;
class HistoryActor;
struct NetWarCondition;

// The conditions of a war, by which its stars are earned. The tool hears what happens in
// the battle and tells which are reached; victory and defeat are the script's to decide.
// What it has heard stays until the next battle is set up, for the result screen.
class WinConditionTool {
public:
    using Ids = std::map<int, int>;

    static WinConditionTool* getInstance();

    // --- set-up -----------------------------------------------------------
    void GetWinCondition(int warId); // fills History::warConditionList
    void InitBattleCondition();
    void SetWinConditionEnable(); // switches every condition off
    void ClearAllMap();
    void StartBattleSetCondition(); // once the own army stands

    // --- what happens -----------------------------------------------------
    // Before the resolved action has changed anyone's HP.
    void BattleSetCondition(ActionGain* gain, HistoryActor* actor);
    void BattleRoundEndSetCon(); // at every end of the own turn
    void BattleEndSetCondition();
    void ActorRetreatCondition(int actorId);
    void AddBattleConsumes(int goodsId, int count) { consumedGoods[goodsId] += count; }
    void AddScriptCodeElem(int code) { scriptCodes.insert(code); }
    void AddScriptActorElem(int key, int value) { scriptActors[key] = value; }
    void SetListOfSoldiersEnemyNum(int count) { enemyCount = count; }
    // Where the server does not hear of the used items.
    void giveBackConsumes();
    // After a defeat: gives the used items back and takes the script's gifts, once a battle.
    void BattleFailedSetDate();

    // --- what came of it --------------------------------------------------
    // By the condition's place in its table: 1 reached, 0 not. Some are reached only at the end.
    std::map<int, int> ReachConditionResult(bool atEnd) const;
    std::map<int, int> GetConsumesList() const { return consumedGoods; }
    std::vector<int> GetScriptCodeList() const { return {scriptCodes.begin(), scriptCodes.end()}; }
    std::vector<int> GetScriptActorList() const;
    std::vector<int> GetSeckillEnemy() const { return {quickKills.begin(), quickKills.end()}; }

    Ids scriptGoods; // that the script has put into the player's bag
    Ids openedBoxes; // place of a chest to the times that it was opened; the server hands out what it holds
    bool battleWon = false;

private:
    static constexpr int kOff = -1;

    // The most falls within some rounds, of the rounds in which the counted generals acted.
    struct Streak {
        void add(int fallen, int round);

        int window = 0;
        int target = 0;
        int lastRound = 0;
        int best = 0;
        std::vector<int> falls;
    };
    struct Cell {
        int x = 0;
        int y = 0;
        bool reached = false;
    };
    // What the war asks for. A code that it lists twice shares its members. Sets hold hero
    // ids and job numbers, both from 1.
    struct Demands {
        int kills = kOff;
        std::set<int> uncounted; // among the kills
        bool countsRetreats = false;
        int ownLosses = kOff;
        int friendLosses = kOff;
        int armySize = kOff;
        int lastRound = kOff;
        bool mindsArmy = false;
        std::set<int> requiredJobs;
        std::set<int> forbiddenJobs;
        std::set<int> forbiddenGenerals;
        int cellsByRound = kOff;
        int targetCount = 0;
        std::set<int> targets;
        std::set<int> slayers; // who may fell the targets; anyone when empty
        int listedByRound = kOff;
        std::set<int> listed;
        bool wipesOut = false;
    };
    struct Progress {
        std::set<int> fallenEnemies;
        std::set<int> retreatedEnemies;
        std::set<int> fallenOwn;
        std::set<int> fallenFriends;
        int fallenUncounted = 0;
        int fallenTargets = 0;
        int fallenListed = 0;
        std::vector<Cell> cells;
        std::map<int, Streak> streaks; // by hero id
        std::optional<Streak> sharedStreak;
        bool hasRequiredJobs = false;
        bool avoidsJobs = false;
        bool avoidsGenerals = false;
        bool isSmallEnough = false;
        bool wonInTime = false;
        bool itemUsed = false;
    };

    void readCondition(const NetWarCondition& condition);
    void noteFall(const HistoryActor& fallen, const HistoryActor& slayer);
    std::optional<bool> isReached(const NetWarCondition& condition, bool atEnd) const;

    Demands demands;
    Progress progress;
    int enemyCount = kOff; // that the script has sent in
    Ids consumedGoods;
    bool isUndone = false;
    bool areConsumesBack = false;
    std::set<int> scriptCodes;
    Ids scriptActors;
    std::set<int> quickKills;
};
