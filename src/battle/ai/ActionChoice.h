#pragma once

#include "battle/ai/ActionRanking.h"
#include "battle/ai/SkillForecasts.h"

// One choice of the computer for the AI's actor: where he walks and what he does there.
// BattleAI makes it after the move search and drops it with the answer.
class ActionChoice {
public:
    // HistoryActor::aiType, which armies and scripts set.
    enum Order {
        kFightsInReach = 0,
        kSeeksFight = 1,
        kHoldsPosition = 2,
        kHuntsGeneral = 3,
        kFightsOnWayToGoal = 4,
        kApproachesGeneral = 5,
        kFleesToGoal = 6,
        kFollowsGeneral = 7,
    };

    explicit ActionChoice(BattleAI& ai);

    // Each answers an action whose pointIndex is -1 when nothing was found.
    GainPtr GenerateMostGain_old(); // by his order, which changes once it is done or void
    GainPtr bestBreakingBlow(const ActionGain::Ids& excludedActorIds);
    GainPtr bestBlowInPlace(const ActionGain::Ids* excludedHeroIds);

private:
    // Who stands on a cell, as the chooser sees it.
    struct Cell {
        HistoryActor* anyone = nullptr;
        HistoryActor* comrade = nullptr;
        HistoryActor* target = nullptr; // an opponent who can be targeted
    };
    // The best action from one point, while it is sought.
    struct Point {
        int index;
        DPoint cell;
        int nearId;
        ActionGain best;
    };

    // --- orders ---------------------------------------------------------------
    void obey();
    void fightOrApproach(int nearId);
    void hunt();
    void approach();
    void follow();
    void headFor(DPoint goal);
    void holdPosition();
    void tryPoint(int pointIndex, int nearId = 0);
    void tryPointIfFound(int pointIndex, int nearId = 0);
    void walkTo(int pointIndex);
    bool foundNothing() const { return chosen->pointIndex == ActionGain::kNothingFound; }

    HistoryActor* nearestOpponent(bool needsGuess) const;
    int getMostNearActorId() const; // hero id, 0 for none
    void GenerateMostNearPos();
    int GenerateMostNearPos(DPoint goal) const;

    // --- one point --------------------------------------------------------------
    ActionGain GeneratePointMostGain(int pointIndex, int nearId);
    ActionGain GeneratePointMostGainOnlyAddHp(int pointIndex);
    Point pointAt(int pointIndex, int nearId) const;
    std::vector<SkillAttr*> castableAmong(const ActionGain::Ids& imitated) const;
    void trySkills(Point& point);
    void trySkill(Point& point, SkillAttr& skill, bool isImitated);
    void trySkillInReach(Point& point, SkillAttr& skill, const RangeData& reach);
    void tryCast(Point& point, SkillAttr& skill, DPoint hit, HistoryActor* mayAnswer = nullptr);
    void tryPlacing(Point& point, SkillAttr& skill);
    void tryBlows(Point& point, const std::function<bool(const HistoryActor&)>& isPassedOver = nullptr);
    const Cell& at(DPoint cell) const;
    bool isTaken(DPoint cell) const;

    BattleAI& ai;
    HistoryActor& actor;
    ActionRanking ranking;
    SkillForecasts forecasts;
    std::vector<Cell> cells;
    std::vector<DPoint> attackOffsets;
    std::optional<std::vector<SkillAttr*>> ownSkills; // those he can cast now
    GainPtr chosen;
};
