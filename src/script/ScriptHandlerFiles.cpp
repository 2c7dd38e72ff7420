// Placeholder
#include "script/ScriptHandler.h"

bool ScriptHandler::LoadRFile(int) { return false; }
bool ScriptHandler::LoadRFileName(const char*) { return false; }
bool ScriptHandler::LoadSFile(int) { return false; }
bool ScriptHandler::LoadSFileName(const char*) { return false; }
