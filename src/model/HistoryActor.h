// Placeholder
// One general.
#pragma once

#include <map>
#include <string>

struct OccupationType;

class HistoryActor {
public:
    void init(int actorId) { this->actorId = static_cast<unsigned short>(actorId); }

    bool isHadSpecial(int type) { return seidMap.count(type) != 0; }
    std::map<int, int> getSpecialMap(int type) { return isHadSpecial(type) ? seidMap[type] : std::map<int, int>(); }
    int getSpecialInt(int type) { return getSpecialMap(type)[0]; }
    int findJewelSeidVariableParameter(int, int) { return 0; }

    int GetCurHp() { return curHp; }
    int GetCurMp() { return curMp; }
    int GetBaseHp() { return baseHp; }
    int GetBaseMp() { return baseMp; }
    int getTotalAbility(int kind) { return kind == 1 ? maxHp : kind == 2 ? maxMp : 0; }
    OccupationType* getOccupationType() { return occupationType; }

    unsigned short actorId = 0;
    short sourceHeroId = -1;
    short copyId = -1;
    int pvpCopyActorId = 0;
    signed char camp = 0;
    short hidden = 0;
    int curHp = 0;
    int curMp = 0;
    int baseHp = 0;
    int baseMp = 0;
    int maxHp = 0;
    int maxMp = 0;
    int lockedSkillId = 0;
    std::map<int, std::map<int, int>> seidMap;
    std::map<int, int> skillCastCounts;
    std::string skillMarks;
    OccupationType* occupationType = nullptr;
};
