// Placeholder
#pragma once

#include "model/AcLevelData.h"

// The star search of the month event.
class AcStarData : public AcLevelData {};
