#pragma once

class HistoryActor;

// A row of a general's effect slots. A slot that a map lacks counts as 0.
class ActorEffectData {
public:
    enum Type { kOfGeneral, kOfJob, kOfEquipment, kOfSkill, kOfTalents };
    static constexpr int kSlots = 3; // that a screen shows
    static constexpr int kTalentSlots = 4;

    // heroId: whose openings he has, which for a lent general is another's.
    static ActorEffectData ofGeneral(HistoryActor& general, int heroId, std::map<int, int> openOrder);
    // The same with only what he has really put there.
    static ActorEffectData ofPassives(HistoryActor& general, int heroId);
    static ActorEffectData ofJob(HistoryActor& general);
    static ActorEffectData ofEquipment(HistoryActor& general);
    // Of special generals. The skill's slot holds a skill id.
    static ActorEffectData ofSkill(HistoryActor& general);
    static ActorEffectData ofTalents(HistoryActor& general);

    int getType() const { return type; }
    void setType(int value) { type = value; }
    int getActorId() const { return actorId; }
    void setActorId(int heroId) { actorId = heroId; }
    bool getOnlyCheck() const { return onlyCheck; }
    void setOnlyCheck(bool value) { onlyCheck = value; }

    // What a tap on a closed slot tells.
    std::string conditionOf(int slot) const;

    std::map<int, int> slotOpen;
    std::map<int, int> slotSeid;
    std::map<int, int> slotOpenOrder; // the quality that opens the slot

private:
    int type = kOfGeneral;
    int actorId = 0;
    bool onlyCheck = false; // he is another player's
};

// Null for an empty slot too, although the table has a blank record under 0.
inline const Seid* effectInSlot(int effectId) { return effectId != 0 ? vxData->m_mSeid[effectId] : nullptr; }
