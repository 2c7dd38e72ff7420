#pragma once

// One war of the guild's boss war, as its card shows it. A war is a fixed sequence of bosses.
class GuildFBElem {
public:
    int getIndex() const { return index; } // of its card, from 0
    void setIndex(int value) { index = value; }
    int getSurplusHp() const { return surplusHp; } // of the current boss
    void setSurplusHp(int value) { surplusHp = value; }
    int getBossTotalHp() const { return bossTotalHp; }
    void setBossTotalHp(int value) { bossTotalHp = value; }
    int getCurBossIdx() const { return curBossIdx; } // the first who still stands
    void setCurBossIdx(int value) { curBossIdx = value; }
    int getIsOpen() const { return isOpen; }
    void setIsOpen(int value) { isOpen = value; }
    int getConActive() const { return conActive; } // the vitality that an opening costs the guild
    void setConActive(int value) { conActive = value; }
    int getWarId() const { return warId; }
    void setWarId(int value) { warId = value; }
    // Who fights it now; empty when nobody does.
    const std::string& getBattleActorName() const { return battleActorName; }
    void setBattleActorName(std::string value) { battleActorName = std::move(value); }
    int64_t getBattleTime() const { return battleTime; } // when that fight began
    void setBattleTime(int64_t value) { battleTime = value; }
    int getSurplusTime() const { return surplusTime; } // seconds left of it
    void setSurplusTime(int value) { surplusTime = value; }
    // The server's name for the current boss; empty while the war is closed.
    const std::string& getBossIdStr() const { return bossIdStr; }
    void setBossIdStr(std::string value) { bossIdStr = std::move(value); }

    std::map<int, int> bossHp; // what each boss has left, by his place

private:
    int index = 0;
    int surplusHp = 0;
    int bossTotalHp = 0;
    int curBossIdx = 0;
    int isOpen = 0;
    int conActive = 0;
    int warId = 0;
    std::string battleActorName;
    int64_t battleTime = 0;
    int surplusTime = 0;
    std::string bossIdStr;
};
