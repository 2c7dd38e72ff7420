#pragma once

#include "battle/rules/ActionGain.h"

class BattleAI;

// Says which of two candidates of the AI's actor is the better one. It lives for one choice,
// during which nobody moves or changes.
//
// nearId is the hero id of the nearest opponent, 0 for none; only battles between players mind him.
class ActionRanking {
public:
    explicit ActionRanking(BattleAI& ai);

    // A better candidate is moved into best, which then starts from that point.
    void UpdateMostGain(ActionGain& best, ActionGain&& candidate, int pointIndex, int nearId = 0);
    // The same for a candidate that is needed again.
    void UpdateMostGain(ActionGain& best, const ActionGain& candidate, int pointIndex, int nearId = 0);

private:
    // The two actions and what is asked about them again and again.
    struct Pair {
        const ActionGain& best;
        const ActionGain& candidate;
        bool touchesWeak = false; // it changes the HP of somebody who is nearly beaten
        const HistoryActor* nearest = nullptr;
    };

    std::optional<bool> settledAtOnce(const ActionGain& best, const ActionGain& candidate) const;
    bool winsOnFigures(const Pair& pair, int nearId);
    bool winsInWar(const Pair& pair);
    bool winsAsSafer(const Pair& pair);
    bool winsDespiteAnswer(const Pair& pair, bool isAhead);

    bool winsInPvp(const Pair& pair);
    bool winsAsSaferInPvp(const Pair& pair);
    bool isAheadForCaster(const Pair& pair) const;
    bool winsForFighter(const Pair& pair) const;
    bool isFarFrom(const HistoryActor* opponent) const;

    int answerOf(HistoryActor& opponent);

    BattleAI& ai;
    HistoryActor& actor;
    const bool isPvp;
    const bool isCaster;
    const bool isActorWeak;
    std::map<const HistoryActor*, int> answers; // the damage of his blow on the actor
};
