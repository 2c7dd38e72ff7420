// Placeholder
#include "script/ScriptHandler.h"

void ScriptHandler::GenerateScriptListFromAI(const BattleAI&, bool) { setScriptListIsNuLL(); }
void ScriptHandler::GenerateScriptListFromRepel(BattleRepelData*) {}
void ScriptHandler::GenerateScriptAttack(ActionGain*, HistoryActor*) {}
void ScriptHandler::GenerateScriptSkill(ActionGain*, HistoryActor*, bool) {}
void ScriptHandler::GenerateScriptGood(ActionGain*, HistoryActor*) {}
void ScriptHandler::GenerateScriptUseGood(ActionGain*) {}
void ScriptHandler::GenerateScriptUpdateGood(HistoryGoods*, int, HistoryActor*) {}
void ScriptHandler::GenerateScriptActorGetExp(ActionGain*, HistoryActor*, int) {}
void ScriptHandler::GenerateScriptState(ActionGain*, HistoryActor*, bool) {}
