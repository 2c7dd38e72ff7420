#pragma once

// A row of a general's effect slots. A slot that a map lacks counts as 0.
class ActorEffectData {
public:
    int getType() const { return type; }
    void setType(int value) { type = value; }
    int getActorId() const { return actorId; }
    void setActorId(int heroId) { actorId = heroId; }
    bool getOnlyCheck() const { return onlyCheck; }
    void setOnlyCheck(bool value) { onlyCheck = value; }

    std::map<int, int> slotOpen;
    std::map<int, int> slotSeid;
    std::map<int, int> slotOpenOrder; // the quality that opens the slot

private:
    int type = 0; // 0 his own effects, 1 his job's
    int actorId = 0;
    bool onlyCheck = false; // he is another player's
};
