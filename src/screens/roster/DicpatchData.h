#pragma once

// The team that is being picked: who holds which slot, within a size and a total cost.
class DicpatchData {
public:
    // What AddActorList answers in place of a slot.
    static constexpr int kTakenOut = 0, kFull = -1, kTooDear = -2;

    struct Result {
        int slot = kTakenOut;
        int freedSlot = 0; // with kTakenOut
    };

    // Gives him the lowest free slot, from 1; takes him out when he is in the team.
    Result AddActorList(int heroId);
    // kFull or kTooDear for one who is not in the team; 0 when he may join.
    int refusalOf(int heroId) const;
    // For those whom the war demands: no limit keeps them out.
    void force(int heroId, int slot) { m_mapActorList[heroId] = slot; }
    void clear() { m_mapActorList.clear(); }

    std::map<int, int> getTeam() const; // slot to hero id
    bool holds(int heroId) const { return m_mapActorList.count(heroId) != 0; }
    bool isFull() const { return std::ssize(m_mapActorList) >= m_iMaxActorNum; }

    int getMaxActorNum() const { return m_iMaxActorNum; }
    void setMaxActorNum(int count) { m_iMaxActorNum = count; }
    int getIgnoreCost() const { return m_iIgnoreCost; }
    void setIgnoreCost(int ignore) { m_iIgnoreCost = ignore; }

private:
    std::map<int, int> m_mapActorList; // hero id to slot
    int m_iMaxActorNum = 0;
    int m_iIgnoreCost = 0;
};

// In the glorious and the cross-server war a team has so many places for each grade.
// The key of the text that refuses him, or null.
const char* gradeRefusal(int mode, int heroId);
void takeGradePlace(int mode, int heroId);
void returnGradePlace(int mode, int heroId);
