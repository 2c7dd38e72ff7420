#pragma once

#include "Plan.h"

// Names what the game's code looks for and the resources lack: layouts, nodes
// in them, and pictures that code or layouts name in full. True when nothing is
// missing.
bool checkAgainstCode(const Plan& plan, const fs::path& code);
