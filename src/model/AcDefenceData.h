// Placeholder
#pragma once

#include "model/AcLevelData.h"

// The city defence of the month event.
class AcDefenceData : public AcLevelData {};
