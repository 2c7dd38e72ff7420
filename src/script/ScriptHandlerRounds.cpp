// Placeholder
#include "script/ScriptHandler.h"

void ScriptHandler::GenerateScriptListActorState(int, History*) { setScriptListIsNuLL(); }
void ScriptHandler::ChangeActorState(HistoryActor*) {}
