#pragma once

#include <string>

// A readable script as the scene file that the game decodes. Faults are thrown as a
// Failure with `origin` and the line.
std::string assembleScenes(const std::string& script, const std::string& origin);
