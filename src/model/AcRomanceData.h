// Placeholder
#pragma once

#include "model/AcLevelData.h"

// The romance stages of the month event.
class AcRomanceData : public AcLevelData {};
