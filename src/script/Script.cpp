/*
 * Runs the plain block commands and keeps the one test depth that all commands share, with the
 * last outcome at each depth held in test_res.
 */
#include "script/Script.h"

#include "battle/view/BattleScreen.h"
#include "core/Chess.h"

Script::Script(int code) : code(static_cast<short>(code)), chess(Chess::getInstance()) {}

int Script::HandleScript() {
    // The limit keeps test_index inside test_res: at index 9999 a further start leaves it there.
    if (code == kBlockStart && test_index < kTestLevels - 1) ++test_index;
    if (code == kBlockEnd && test_index > 0) --test_index;
    return kDone;
}

int Script::HandleRScript(RedeScreen*) { return HandleScript(); }

void Script::initPara(ScriptReader&) {}

int Script::get_test_result() {
    const int outcome = test_res[test_index];
    if (outcome == 0 && test_index > 0) --test_index;
    return outcome;
}

int Script::conclude(bool holds) {
    test_res[test_index] = holds;
    return get_test_result() ? kDone : kFailed;
}

BattleScreen* Script::battleScreen() const { return dynamic_cast<BattleScreen*>(chess->getScreenByID(kBattleScreen)); }
