#pragma once

#include "core/Geometry.h"

class DMemoryReader;
class DMemoryWriter;
class HistoryActor;

// What an action does to one general: an "entry" of the action. The rules make it as a
// forecast, and the resolution rewrites it into what really happens. A gain is positive,
// damage negative.
class ActionSingleGain {
public:
    using Ids = std::map<int, int>;

    static constexpr uint8_t kNoWeather = 255;

    // Whether addBuff or buffStack give a state of that effect type. The second argument
    // narrows it to states of one "effect_type", counted from 1; 0 takes any.
    bool HadBuffByType(int seidType, int effectTypePlusOne) const;

    // The record of the replay file. What a cut record lacks keeps its value.
    void saveSingleGain(DMemoryWriter* out) const;
    void readSingleGain(DMemoryReader* in);

    HistoryActor* hitActor = nullptr;   // may be null in an entry with noEffect
    HistoryActor* shareActor = nullptr; // takes the damage in his place

    // --- figures ------------------------------------------------------------
    int gain_hp = 0;
    int gain_mp = 0;
    int gain_BShield = 0; // blood, defence and avoid shield
    int gain_DShield = 0;
    int gain_AShield = 0;
    int mpDamage = 0; // this and the next are added into gain_hp by the resolution
    int extraDamage = 0;
    int baseDamage = 0;      // before the percents, negative
    int mpAbsorbed = 0;      // HP loss that a shield moved onto MP
    int bgAttackReplyHp = 0; // regained after the blow
    int attackOtherHp = 0;   // a further change beside the blow
    int armourExp = 0;

    // --- chances and outcome --------------------------------------------------
    int probability = 0;     // percent; 100 or 0 once resolved
    int buffProbability = 0; // percent that the states take hold
    int skillBackBlock = 0;  // percent that he does not answer with a skill
    int deadly_attack = 0;
    int skill_deadly_attack = 0;
    int avoidDeath = 0;   // he was saved: a miss with a spoken line
    uint8_t isGood = 0;   // from an item, which lands without a roll
    uint8_t noEffect = 0; // listed, but not affected
    uint8_t reservedFlag = 0;
    int isExtraGain = 0;    // no hit of its own: the resolution only clamps it
    int isType760 = 0;      // reached by a wider form of the blow
    int specialSkillId = 0; // skill id that he casts back at once
    int subSkillId = 0;     // skill id that a special skill drew
    int skipShow = 0;       // stands for the chain casts to come; not played

    // --- what some kinds of skill do -------------------------------------------
    uint8_t effect21 = 0;               // he may act again
    uint8_t effectParam29 = kNoWeather; // the new weather; 0 is none, too
    uint8_t effect39 = 0;               // he goes to hitPos
    DPoint hitPos{-1, -1};
    uint8_t effect42 = 0; // the general with the actor id effectValue42 is revived
    int effectValue42 = 0;
    uint8_t effectCode = 0; // summon 1 to 5
    int placeX = -1;        // where the revived or summoned one appears
    int placeY = -1;
    int effect303 = 0;     // HP are exchanged
    int inductActorId = 0; // hero id of an enemy won over

    // --- pushing, pulling and charging -------------------------------------------
    int assault = -1;    // 1: he can be pushed one cell on
    int assault105 = -1; // 1: likewise, and the caster takes his cell
    int assault113 = 0;  // the caster passes to the cell behind him
    int drag = 0;        // he can be drawn up to the caster
    int effect130 = 0;   // he is moved next
    int dash = 0;        // the caster charges to dashPos
    DPoint dashPos;
    int dashHitActorId = -1; // who is pushed to dashHitPos by the charge
    DPoint dashHitPos;
    std::map<int, DPoint> dashCells; // beside the way of the charge, keys from 0

    // --- states -------------------------------------------------------------------
    Ids seidValues; // effect type to what a rule noted for a later one
    Ids addBuff;    // this and the next: buff id to stacks
    Ids buffStack;
    Ids eliminateBuff; // this and the next two: effect type to stacks
    Ids eliminatePlusBuff;
    Ids eliminateBuffCount;
};
