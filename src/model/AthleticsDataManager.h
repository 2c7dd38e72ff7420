#pragma once

struct NetData;

// The athletics arena's line-ups and requests, and the gear that generals wear in any stored
// line-up. Its screens hear of the replies by custom events, whose NetData holds the result.
//
// While a roster edits such a line-up the generals wear its gear in place of their own (Loans.h):
// loadMirrorGoods(), then loadActorEquips() as often as it changes, then restoreMirrorGoods().
class AthleticsDataManager : public Ref {
public:
    using Lineups = std::map<int, std::vector<int>>; // number from 1 to hero ids by place
    static constexpr int kLineups = 3;
    static constexpr int kFightOverlayTag = 666;

    enum Request {
        kOpenRecords = 0,
        kStartFight = 1,
        kDeployDefence = 3,
        kChangeEnemies = 4,
        kUpdateInfo = 5,
        kOpenShop = 6,
        kReorderDefence = 7,
        kAttackRecords = 8,
        kDefenceRecords = 9,
        kUpdateGear = 10, // of the defences, and their combat power
    };

    static AthleticsDataManager* getInstance();

    // What a request says travels in the rooms' NetData. So those that say something have a function of their own;
    // the others need no data.
    void onHttpRequest(int kind, const NetData* data);
    // Against the one who is offered at that place. The server refuses when somebody else stands there by now.
    void startFight(int place, const std::string& name, const std::string& lineups, const std::string& formations);
    void deployDefence(int lineup, int formation, const std::string& team);
    void reorderDefence(const std::string& places); // the new one of each line-up
    void changeEnemies();

    void loadData(Json::Value result); // of "getMyBloodInfo"
    void loadFormationLv(Json::Value result);
    void loadNetActorEquip(Json::Value equips);      // {slot: {item: hero id}}
    void loadNetActorEquipArrey(Json::Value equips); // [{"id", "heroID", "type"}]

    // Remembers the player's real gear. Until that is given back, further calls do nothing:
    // they would take the line-up's gear for the real one.
    void loadMirrorGoods();
    void loadActorEquips(int mode);
    void restoreMirrorGoods();
    bool isLendingGear() const { return mirrorGoods.has_value(); }

    int freshTime = 0; // seconds until the opponents may be changed
    int fightTime = 0; // and until the next challenge
    Lineups defenceLineups;
    std::vector<int> defenceFormations;
    Lineups attackLineups;
    std::vector<int> attackFormations;
    std::map<int, int> formationLevels;
    int attackLineupNo = 1; // the ones being edited
    int defenceLineupNo = 1;
    int enemyIndex = 1;
    std::map<int, std::map<std::string, int>> lineupEquips; // hero id, item to its slot from 1

private:
    void onHttpRequestCompleted(int kind, const Json::Value& result);
    void takeLineups(const Json::Value& result);
    void takeFight(const Json::Value& result);
    std::set<HistoryActor*> undressAll();

    std::optional<std::vector<HistoryGoods>> mirrorGoods;
    std::set<int> dressedHeroes; // a line-up may name generals who are not on the roster
};

// The better an opponent is placed, the more of his line-ups are secret, from the first on.
int concealedLineups(int rank);
// "formationLv" of the server's records: formation id to level.
std::map<int, int> formationLevelsOf(const Json::Value& record);
// The numbers of an array in their order.
std::vector<int> numbersOf(const Json::Value& array);
