// Placeholder
#pragma once

#include "model/AcLevelData.h"

// The break-through stages of the month event.
class AcBreakData : public AcLevelData {};
