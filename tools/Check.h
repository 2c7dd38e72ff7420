#pragma once

#include "Plan.h"

// Names what the game's code looks for and the resources lack: layouts, nodes
// in them, and pictures that code or layouts name in full. True when nothing is
// missing.
bool checkAgainstCode(const Plan& plan, const fs::path& code);

// Blanks out remarks, so that what they mention is not taken for code; lines stay.
std::string withoutRemarks(const std::string& text);
// The text between a call's parentheses.
std::string argumentsAt(const std::string& code, size_t open);
