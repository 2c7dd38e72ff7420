#pragma once

#include "battle/rules/ActionGain.h"
#include "battle/rules/ActionMarks.h"

class BattleRepelData;
class SkillForecasts;

// The controller's way to the rules. It finds where a general can go, weighs what he
// could do there, chooses for the computer's generals and has the chosen action rolled
// and resolved. The controller holds one for the whole battle; it needs no screen.
//
// A "point" is a place in BattleActor::moveList, which must stay as it is from the move
// search to the end of the choice.
class BattleAI : public ActionMarks {
public:
    enum CellKind { kClosedCell, kLastCell, kOpenCell }; // in a last cell an enemy beside it ends the walk

    HistoryActor* actor = nullptr; // whom it works for; differs from History::curActor during follow-ups
    GainPtr mostGain;              // the current action
    std::vector<GainPtr> gainList; // the candidates that the player picks from
    GainPtr curMostGain;           // a copy kept while somebody answers the action

    void ClearGain() { mostGain.reset(); }
    void ClearGainList(); // and the units' previews
    void setCurMostGain(const ActionGain* gain);
    GainPtr getCurMostGain() const; // a new copy, or null

    // --- ways: both searches fill the move list and set the actor -----------------------------
    void GenerateMoveList(HistoryActor* mover, bool deadDontBlock);
    void GenerateDispatchMoveList(HistoryActor* mover);
    int GetMoveAttr(int x, int y, short jobId, bool deadDontBlock) const;

    // --- candidates of the actor, into gainList; all but the first empty it before --------------
    void GenerateAttackGainList(int pointIndex, bool clear);
    void GenerateSkillGainList(SkillAttr* skill, int pointIndex);
    void GenerateGoodGainList(GoodsItem* good, int pointIndex);
    void GenerateBossSkillGainList(SkillAttr* skill, HistoryActor* boss); // one at most; sets the actor

    // --- one candidate ---------------------------------------------------------------------------
    // attacker: null for the actor. show: the units get the forecast as their preview.
    GainPtr GetAttackGain(int moveX, int moveY, int hitX, int hitY, HistoryActor* attacker, bool show, int pointIndex);
    void GeneratePincerAttackGain(ActionGain* gain);
    GainPtr GetSkillGain(SkillAttr* skill, int moveX, int moveY, int hitX, int hitY);
    GainPtr GetAimlessSkillActionGain(SkillAttr* skill, int x, int y); // null when it would reach nobody
    GainPtr GetBossSkillGain(SkillAttr* skill, int moveX, int moveY, int hitX, int hitY);
    // Whether the building of that skill may be put up on (x, y) from the move cell.
    bool GetTowerEnable(int skillIndex, int x, int y, int moveX, int moveY) const;

    // --- the computer's choice, into mostGain; its pointIndex is -1 when he only waits -------------
    void GenerateMostGain();
    // The best blow from any point on an opponent whose actor id is no key of excluded.
    void GeneratePoZhenAttackMostGain(const Ids& excluded);

    // --- rolls for mostGain; the first of them runs its whenChosen -----------------------------------
    void GenerateAttackType(bool isMainBlow);
    void GenerateSkillType(SkillAttr* skill, HistoryActor* caster); // the second cast
    void GenerateSkillType(ActionGain* gain);                       // who is moved, and the chain casts
    float GetAttackTwiceProbably(HistoryActor* target, bool isMainBlow);
    float GetSkillTwiceProbably(HistoryActor* caster, SkillAttr* skill, bool);

    // Resolves mostGain, after its whenChosen if no roll came before. A replay gives its next action instead.
    void GenerateRealGain();

    // --- weigh from his own cell and resolve at once: these replace actor and mostGain ------------------
    void GenerateGain_AttackType(HistoryActor* attacker, int x, int y, int kind, bool rollDouble);
    // An aimless cast that reaches nobody leaves an action with no entry but the caster's own.
    void GenerateGain_SkillType(SkillAttr* skill, HistoryActor* caster, int x, int y, int kind);
    void GenerateGain_AimlessSkillType(SkillAttr* skill, HistoryActor* caster, int kind);
    // His best blow on an opponent whose hero id is no key of excluded, which may be null.
    // False, and no new action, when there is none.
    bool GenerateAttackHighestGain(HistoryActor* attacker, int kind, const Ids* excluded);

    // --- records -------------------------------------------------------------------------------------------
    void GenerateMostGainRepel(BattleRepelData* step); // mostGain as a recorded battle has it
    void saveBattleAI(DMemoryWriter* out) const;
    void readBattleAI(DMemoryReader* in);

    SkillForecasts* forecasts = nullptr; // while the computer chooses

private:
    void rollDoubleAttack(HistoryActor& target, bool isMainBlow);
    void notePush();
    // The opponents around a cell, but for one, lose a fixed amount when the striker's blows shake the ground.
    void addShockWave(ActionGain& gain, HistoryActor& striker, DPoint centre, const HistoryActor* spared);
    void listAimedSkill(SkillAttr* skill, DPoint move, int reachRow);
    void listSkillOnWholeMap(SkillAttr* skill, DPoint move);
    void listSkillAimedAt(SkillAttr* skill, DPoint move, DPoint hit, HistoryActor* mayAnswer = nullptr);
};

// What a cell is to a general who walks past enemies and through fog.
int GetShockMoveAttr(int x, int y, int camp, short jobId);

// What an item does to a general; his unit shows it.
std::unique_ptr<ActionSingleGain> CalcGoodSingleGain(HistoryActor* user, HistoryActor* target, GoodsItem* good,
                                                     ActionGain* gain);
