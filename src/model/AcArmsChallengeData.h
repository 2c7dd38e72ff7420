// Placeholder
#pragma once

#include "model/AcLevelData.h"

// The arms challenge of the month event.
class AcArmsChallengeData : public AcLevelData {};
