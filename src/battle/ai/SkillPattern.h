#pragma once

#include "battle/ai/Aiming.h"

class BattleAI;

// Whom one cast of the AI's actor reaches. It is made for a candidate whose skill, move and
// hit are set, and appends an entry for each general reached. Whatever lies around the caster lies
// around the move cell, since the computer carries a cast out as it was weighed before his walk.
class SkillPattern {
public:
    // The counts that name a shape among the effect areas.
    enum Shape {
        kWholeMap = -2,
        kLineOfFive = -3,
        kLineOfTwo = -4,
        kSmallFan = -10,
        kLargeFan = -11,
        kLineOfThree = -12,
        kCharge = -13,
        kRowAndColumn = -15,
        kAroundCaster = -16,
        kAroundTarget = -17,
        kWholeSide = -18,
    };

    SkillPattern(const BattleAI& ai, ActionGain& gain);

    void GetSkillGain_Nomal();
    // A special skill strikes with skills drawn from its list.
    void GetSkillGain_Special();
    // A boss's skill asks neither terrain nor target whether it may act.
    void GetSkillGain_BossSkill();

    // These count their entries and the kills.
    void castOn(HistoryActor& target);
    void castOnSide(Side side);
    void strikeAsBoss(HistoryActor& target);
    // The cast goes on to the comrades around its first target, if the caster has that effect.
    void spread();

    // What the skill does to him, or a refused entry; it is not appended.
    aiming::EntryPtr entryFor(HistoryActor& target);

private:
    using EntryPtr = aiming::EntryPtr;

    EntryPtr weigh(HistoryActor& target);
    EntryPtr weigh(HistoryActor& target, SkillAttr& as, bool show);
    EntryPtr weighAsBoss(HistoryActor& target);
    HistoryActor* generalOn(DPoint cell) const;

    void strikeArea(int row);
    int widenedArea(int row);
    void strikeCell(DPoint cell, bool isFirst, bool isArea = false);
    EntryPtr hitEntry(HistoryActor& target, EntryPtr entry, const SkillAttr& as, bool isFirst);
    EntryPtr placingEntry(DPoint cell);
    EntryPtr buildingEntry(DPoint cell);
    void addLeap(DPoint cell);
    void strikeLine(int length);
    void strikeFan(int cells);
    void strikeWholeMap();
    std::vector<DPoint> occupiedCells() const;
    void strikeUncounted(int shape, bool asBoss);
    void charge();
    EntryPtr chargeEntry(DPoint step, int length, HistoryActor*& met);
    void strikeBesideCharge(const std::map<int, DPoint>& cells);

    EntryPtr drawnEntry(HistoryActor& target, bool show, bool isFirst);
    void strikeEachWithDrawnSkill();
    void strikeOneAtRandom();

    const BattleAI& ai;
    HistoryActor& caster;
    ActionGain& gain;
    SkillAttr& skill;
};
