#pragma once

#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Rule.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

class ScriptHandler;

// What the turn of the round does to one general while ScriptHandler builds its list.
// His records change at once; his HP and MP only when the appended commands run.
struct RoundTurn {
    RoundTurn(ScriptHandler& scripts, HistoryActor& general);

    Params effectOf(Holder, int type) const { return {general, type}; }
    int hp() const { return general.GetCurHp(); }
    int ofMaxHp(int percent) const { return percentOf(maxHp, percent); }
    int healOfMaxHp(int percent) const { return lessenedHeal(general, ofMaxHp(percent)); }
    // The loss, cut so that he keeps one HP after all that has been appended.
    int survivable(int loss) const { return std::min(loss, std::max(std::min(hp(), hp() + hpAhead) - 1, 0)); }

    // These append commands. A loss is positive.
    void change(int hpLoss, int mpLoss);
    void changeAndShow(int hpLoss, int mpLoss);
    void showStates();
    // Writes the loss into the battle's record, when one is kept.
    void record(int hpLoss, int mpLoss) const;

    // These tell the battle's statistics. A gain is positive.
    void reportHp(int gain) const;
    void reportMp(int gain) const;
    void reportAuraHeal(int gain) const;

    ScriptHandler& scripts;
    HistoryActor& general;
    int maxHp;
    int maxMp;
    int hpAhead = 0; // what the appended commands will add
    int charges = 0; // that he had before his states ticked

    // The figure that a table of rules is working on.
    int hpLoss = 0;
    int hpGain = 0;
    int mpGain = 0;
};

// The stages of a round's start that change HP and MP, in their order.
void regenerateInAuras(RoundTurn& turn);
void sufferAndRecover(RoundTurn& turn);
void rest(RoundTurn& turn);
