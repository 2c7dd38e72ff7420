// Placeholder
#pragma once

#include <map>

// The statistics of one battle.
class ActorBattleGainData {
public:
    void clearData() { gainList.clear(); }
    // kind: 1 damage dealt and 2 damage taken, both given as losses below 0; 3 regained.
    void setActorGainList(int actorKey, int kind, int value) { gainList[actorKey][kind] += kind == 3 ? value : -value; }
    std::map<int, std::map<int, int>> getActorGainList() const { return gainList; }

    using Seids = std::map<int, int>; // as HistoryActor::getTriggeredSeid gives them
    void setActorGetExpData(int, int, int) {}
    void setBattleFunData(int, int, int) {}
    void setPveKillByActor(int, int, int) {}
    void setBossHurtByActor(int, int, int) {}
    void setGuildHurtByActor(int, int) {}
    int getBossHurt() const { return 0; }
    void setPvpHurtByActor(int, int, int, int, int) {}
    void setPvpHurtMoreInfoByActor(int, int, const Seids&, int, int, const Seids&, int, int, int, int, int) {}
    void setTowerHPByActor(int, int, int, int, int) {}
    void setTowerMPByActor(int, int, int, int, int) {}
    void setDefBattleHPByActor(int, int, int, int) {}
    void setDefBattleMPByActor(int, int, int, int) {}

private:
    std::map<int, std::map<int, int>> gainList; // general, kind
};
