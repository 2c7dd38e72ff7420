#pragma once

// The statistics of one battle: hits, kills, experience, the lowest HP and MP. The builders
// of command lists record them; the result screen reports them and the damage table shows
// them. They stay until the next battle is set up. The texts are JSON objects.
class ActorBattleGainData {
public:
    using Ids = std::map<int, int>;
    using Seids = std::map<int, int>; // as HistoryActor::getTriggeredSeid gives them

    // Counters of setBattleFunData: by job type, by skill, by the boss's hero id.
    enum { kKillsByJob = 5, kSkillHits, kBossDamage };

    void clearData() { *this = ActorBattleGainData(); }

    // --- counts -----------------------------------------------------------
    // kind: 0 the general's own, 1 and 3 his weapon's, 2 and 4 his armour's.
    void setActorGetExpData(int heroId, int kind, int amount) { actorExpData[heroId][kind] += amount; }
    std::map<int, int> getActorExp() const { return expOf({0}); }
    std::map<int, int> getWeaponExp() const { return expOf({1, 3}); }
    std::map<int, int> getCoatExp() const { return expOf({2, 4}); }
    void setBattleFunData(int counter, int key, int amount) { battleFunData[counter][key] += amount; }
    std::map<int, int> getBattleFunData(int counter) const;
    // kind: 1 damage dealt and 2 damage taken, both given as losses below 0; 3 regained.
    void setActorGainList(int key, int kind, int value) { actorGainList[key][kind] += kind == 3 ? value : -value; }
    std::map<int, std::map<int, int>> getActorGainList() const { return actorGainList; }

    // --- hits, numbered for each attacker ---------------------------------
    ActorBattleGainData& setBossHurt(int amount);
    int getBossHurt() const { return bossHurt; }
    void setBossHurtByActor(int attackerId, int targetId, int amount); // actor ids
    std::string getBossHurtByActor() const;
    void setPveKillByActor(int attackerId, int targetId, int amount);
    std::string getPveKillByActor() const;
    void setGuildHurtByActor(int heroId, int hurt);
    std::string getGuildHurtList() const;
    void setPvpHurtByActor(int attacker, int camp, int target, int round, int hpChange); // hero ids
    // blow tells the normal attack, skillId and skillValue the skill; 0 for none.
    void setPvpHurtMoreInfoByActor(int attacker, int camp, const Seids& attackerSeids, int target, int targetCamp,
                                   const Seids& targetSeids, int round, int blow, int skillId, int skillValue,
                                   int hpChange);
    std::string getPvpHurtList() const;

    // --- the lowest HP and MP, which some modes carry into the next battle --
    // The tower minds only one side of its copies.
    void setTowerHPByActor(int current, int actorId, int key, int change, int maximum);
    void setTowerMPByActor(int current, int actorId, int key, int change, int maximum);
    void setDefBattleHPByActor(int actorId, int current, int change, int maximum);
    void setDefBattleMPByActor(int actorId, int current, int change, int maximum);
    std::string getTowerHPList() const { return idsToText(towerHpList); }
    std::string getTowerMPList() const { return idsToText(towerMpList); }
    std::string getDefBattleHPList() const { return idsToText(defBattleHpList); }
    std::string getDefBattleMPList() const { return idsToText(defBattleMpList); }

    // What the own generals knew when the battle began, by hero id. In it they go on learning.
    struct Progress {
        int level, exp;
    };
    std::map<int, Progress> atStart;

    // Where the effects of the allied and own generals come from, for the server.
    std::string generateSeidString() const;

    // A JSON object in the order of the numbers.
    static std::string idsToText(const Ids& ids);

private:
    // One attacker's hits, in the order in which they came.
    struct Hits {
        int next() const { return count + 1; }
        void add(const std::string& name, int amount);

        int count = 0;
        std::string members;
    };

    Ids expOf(std::initializer_list<int> kinds) const;
    static void addHitOn(std::map<std::string, Hits>& lists, int attackerId, int targetId, int amount);

    std::map<int, Ids> actorExpData;
    std::map<int, Ids> battleFunData;
    std::map<int, Ids> actorGainList; // general, kind
    std::map<int, Hits> guildHits;
    std::map<std::string, Hits> pvpHits;
    std::map<std::string, Hits> pveKills;
    std::map<std::string, Hits> bossHits;
    int bossHurt = 0;
    Ids towerHpList;
    Ids towerMpList;
    Ids defBattleHpList;
    Ids defBattleMpList;
};
